/*
 * Reads a battle wave's options out of its script, with fallbacks for what the script leaves out.
 * The typed getters go through the small script readers here, and a few add rules of their own for
 * turns, enemy actions and attack cards.
 */
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/script.h"
#include <algorithm>

namespace game {
REFLECT(StageEntity, questId, questPhase, name, wave, npcDeckId, bgmId, startEffectId, enemyInfo, script)
TABLE(StageMaster, "mstStage")
REFLECT(ReprintStageEntity, questId, questPhase, wave, remapQuestId, remapPhase, remapWave)
TABLE(ReprintStageMaster, "mstStageRemap")

int32_t StageEntity::getScript(std::string_view option, int32_t fallback) const {
    return script::number(script, option, fallback);
}
float StageEntity::getCustomFOV() const { return script::fraction(script, "fov", 0); }
List<int32_t> StageEntity::getScriptIntArrayParam(std::string_view option, const List<int32_t>& fallback) const {
    return script::numbers(script, option, fallback);
}
// A value that is not an array gives an absent list too.
List<Value> StageEntity::getScriptList(std::string_view option) const {
    auto value = script::find(script, option);
    return value && value->isArray() ? List<Value>(value->items()) : List<Value>();
}
// Entry i is the step shown in turn i + 1. The script's turns must ascend: with [4, 2] the step
// rises after turn 4 and then waits for a turn 2 that has passed.
List<int32_t> StageEntity::getTurnEffect(int32_t limitTurn) const {
    auto turns = getScriptIntArrayParam("turnEffect", {});
    std::vector<int32_t> steps;
    int32_t step = 0;
    for (int32_t turn = 1; turns && turn <= limitTurn; ++turn) {
        // Stored before the step rises, so a change shows from the following turn.
        steps.push_back(step);
        if (size_t(step) < turns.size() && turns[size_t(step)] == turn) ++step;
    }
    return List<int32_t>(std::move(steps));
}
int32_t StageEntity::getEnemyActCount() const {
    auto count = getScript("EnemyActCount", 0);
    return count > 0 ? count : DEFAULT_ENEMY_ACTION_COUNT;
}
int32_t StageEntity::GetAiActTypeAttackCommandCardType(int64_t npcServantId) const {
    auto cards = GetAiActTypeAttackCommandCard();
    if (!cards) return 0;
    // Ids given as text do not match, and an entry without cardType does not end the search.
    for (auto& card : cards) {
        auto id = script::find(card, "npcServantId");
        if (id && id->kind() == Value::Int && id->asInt() == npcServantId && script::has(card, "cardType"))
            return script::number(card, "cardType");
    }
    return 0;
}
}
