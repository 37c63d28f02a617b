#pragma once
// What an AI looks at, and what it remembers: the think group that an enemy or a field entry follows, and its counters.
#include "game/battle/conditions_information.h"
#include "game/common/kinds/ai.h"

namespace game {
class AiState : public Record {
public:
    struct SaveData : Record {
        int32_t firstAiGroupId = 0, aiGroupId = 0, baseTurn = 0, actCount = 0, beforeActType = 0, beforeActId = 0,
                fieldTurn = 0;
        REFLECTED(SaveData)
    };
    int32_t firstAiGroupId = 0; // the group it started with
    int32_t aiGroupId = 0;      // the one it follows now
    int32_t baseTurn = 0;       // subtracted from the battle's turn before conditions see it
    int32_t actCount = 0;       // normal actions since the group was chosen
    int32_t fieldTurn = 0;      // turns spent on the field
    AiAct::TYPE beforeActType = AiAct::TYPE::NONE;
    int32_t beforeActId = -1;

    void Initialize(int32_t groupId); // keeps the last action
    void changeThinking(int32_t groupId);
    void setBeforeAction(AiAct::TYPE type, int32_t actId);
    void fieldTurnProgressing() { ++fieldTurn; }
    Ref<SaveData> getSaveData() const;
    void setSaveData(In<SaveData> saved);
};
}
