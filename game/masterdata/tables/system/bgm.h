#pragma once
// All music, with the file that the sound service plays.
#include "game/masterdata/master_table.h"

namespace game {
struct BgmEntity : DataEntityBase {
    enum class Flag : int32_t { IS_NOT_RELEASE = 1 };
    int32_t id = 0;
    std::string fileName, name;
    int32_t priority = 0;
    std::string detail;
    int64_t flag = 0;
    int32_t shopId = 0, logoId = 0; // for the sound player

    Key getPrimarykey() const override { return key(id); }
    bool HasFlag(Flag bit) const { return flag & int64_t(bit); }
    bool isRelease() const { return !HasFlag(Flag::IS_NOT_RELEASE); }
    REFLECTED(BgmEntity)
};

class BgmMaster : public MasterTable<BgmEntity> {
public:
    // File names in the order of the ids; unknown ids are skipped. Absent when no ids are given.
    List<std::string> GetBgmNameListWithIds(const List<int32_t>& ids) const;
};
}
