#pragma once
// The effects that the battle shows by number: where each is found, what it sounds like, where it is attached.
#include "game/masterdata/master_table.h"

namespace game {
struct EffectEntity : DataEntityBase {
    int32_t id = 0;
    // 1 built in, 2 of the treasure device, 3 of the weapon, 4 of the battle's effects, 5 of the common ones
    int32_t folderType = 0;
    int32_t num = 0;
    std::string se, name, nodeName, comment;
    int32_t delayTime = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    bool isSe() const { return !se.empty(); }
    REFLECTED(EffectEntity)
};

class EffectMaster : public MasterTable<EffectEntity> {
public:
    uint32_t WaitCount() const override { return 10'000; }
};
}
