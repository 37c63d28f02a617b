#pragma once
// The outfits of the player's own figure. They rise in level and bring up to three skills to a battle.
#include "game/masterdata/master_table.h"

namespace game {
struct EquipEntity : DataEntityBase {
    int32_t id = 0;
    std::string name, detail;
    int32_t condUserLv = 0, maxLv = 0;
    int32_t maleImageId = 0, femaleImageId = 0, imageId = 0;
    int32_t maleSpellId = 0, femaleSpellId = 0; // the marks of the command spells
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(EquipEntity)
};

class EquipMaster : public MasterTable<EquipEntity> {
public:
    static std::optional<std::string> getEquipName(int32_t equipId);
};
}
