#pragma once
// What the player's few command spells can be spent on: strong effects in battle, or action points outside of it.
#include "game/masterdata/master_table.h"
#include "game/masterdata/tables/battle/value_string.h"

namespace game {
struct CommandSpellEntity : DataEntityBase {
    int32_t id = 0, consume = 0;
    int32_t type = 0; // 1 and 2 in battle; 3 and 4 recover action points, by a share and by an amount
    int32_t motion = 0;
    std::string name, detail;
    List<int32_t> funcId;
    List<std::string> svals; // one value string per function
    int32_t priority = 0;    // higher ones are listed first
    Value script;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    const std::string& getName() const { return name; }
    bool isUseBattle() const { return type == 1 || type == 2; }
    List<List<int32_t>> getValues() const;                        // for value strings of plain numbers; others throw
    List<Ref<DataVals>> getDataValsList() const;                  // fresh ones; a single empty one for an absent list
    bool checkScript(std::string_view key, int32_t& value) const; // whether it is there; its number, or 0
    bool checkUseTreasure(int32_t followerType) const;            // a Follower::Type
    std::optional<std::string> getVoiceAssetName() const;
    std::optional<std::string> getPlayVoiceNo() const;
    bool isPlayVoiceWait() const;
    bool IsVoiceVolume() const;
    float getVoiceVolume() const;
    REFLECTED(CommandSpellEntity)

private:
    ValueStrings parsed_;
};

class CommandSpellMaster : public MasterTable<CommandSpellEntity> {};
}
