#pragma once
// Reports how a battle ended. The reply says what it brought, which the result screens show.
#include "game/net/requests/quest_end_report.h"

namespace game {
class BattleResultRequest : public QuestEndReport<wire::action::BattleResult> {
public:
    struct RaidResult {
        int32_t uniqueId, day, addDamage;
    };
    struct SuperBossResult {
        int32_t uniqueId, superBossId, addDamage;
    };
    using IntDict = engine::Dict<int32_t, int32_t>;

    // `scores`, `action` and the played treasure devices are passed on as they are.
    void beginRequest(int64_t battleId, int32_t battleResult, int32_t winResult, const std::string& scores,
                      const std::string& action, const engine::List<engine::List<int32_t>>& voicePlayedArray,
                      const engine::List<int32_t>& aliveUniqueIds, const std::vector<RaidResult>& raidResult,
                      const std::vector<SuperBossResult>& superBossResult, int32_t elapsedTurn,
                      const engine::List<int32_t>& usedTurnArray, int32_t recordType, const engine::Value& recordJson,
                      const engine::Value& firstNpPlayList, const IntDict& usedEquipSkillDict,
                      const IntDict& svtCommonFlagDict);
    void requestCompleted(const ResponseList& responses) override;
    bool isWon() const;
};
}
