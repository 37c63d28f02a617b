#pragma once
// Ways to refill the player's points: command spells, stones, items.
#include "game/common/kinds/shop_kinds.h"
#include "game/masterdata/master_table.h"

namespace game {
struct CommandSpellEntity;
struct ItemEntity;

struct RecoverEntity : DataEntityBase {
    enum class RecoverTarget : int32_t { AP = 1, RP };
    int32_t id = 0;
    int32_t target = 0; // a RecoverTarget
    int32_t priority = 0;
    int32_t recoverType = 0; // a RecoverType::Type
    int32_t targetId = 0;    // what is spent; for stones the stone shop's row with the price
    int32_t num = 0;

    Key getPrimarykey() const override { return key(id); }
    Ref<ItemEntity> getRecvItemData() const;
    Ref<CommandSpellEntity> getRecvCmdSpellData() const;
    REFLECTED(RecoverEntity)
};
class RecoverMaster : public MasterTable<RecoverEntity> {
public:
    std::vector<Ref<RecoverEntity>> getRecvEntityList(int32_t target) const; // the highest priority first
};
}
