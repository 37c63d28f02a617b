#pragma once
// What the battle shows as text when an enemy speaks a line in one phase of a quest.
#include "game/masterdata/master_table.h"

namespace game {
struct BattleVoiceMsgEntity : DataEntityBase {
    int32_t id = 0;        // the speaking servant
    int32_t voiceType = 0; // a Voice::BATTLE
    int32_t questId = 0, phase = 0;
    std::string voiceMsg;

    Key getPrimarykey() const override { return key(id, voiceType, questId, phase); }
    REFLECTED(BattleVoiceMsgEntity)
};

class BattleVoiceMsgMaster : public MasterTable<BattleVoiceMsgEntity> {};
}
