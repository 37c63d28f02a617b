#pragma once
// Command codes, which the player attaches to a servant's command cards.
#include "game/masterdata/master_table.h"

namespace game {
struct CommandCodeEntity : DataEntityBase {
    int32_t id = 0;
    int32_t collectionNo = 0; // 0 or less: not in the collection
    std::string name, ruby;
    int32_t rarity = 0, sellQp = 0, sellMana = 0, sellRarePri = 0;

    Key getPrimarykey() const override { return key(id); }
    const std::string& GetName() const { return name; }
    void GetSkillInfo(List<int32_t>& idList, List<std::string>& titleList, List<std::string>& explanationList) const;
    REFLECTED(CommandCodeEntity)
};

class CommandCodeMaster : public MasterTable<CommandCodeEntity> {
public:
    List<int32_t> GetCollectionList() const;
};

// A code on one of the cards of another player's support servant.
struct CommandCodeStatus : Record {
    int32_t idx = 0; // the card's place, from 0
    int64_t userCommandCodeId = 0;
    int32_t commandCodeId = 0;
    REFLECTED(CommandCodeStatus)
};
}
