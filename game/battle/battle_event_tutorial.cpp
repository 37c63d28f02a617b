/*
 * Picks the event's tutorials that fit the current point of a battle and opens them one at a time.
 * A check for a phase asks the master table and overwrites tutList; the questions and calls that
 * follow read that same list, so a check has to come first. A call takes its row out of the list
 * before opening it, so one row is opened at most once for each check.
 */
#include "game/battle/battle_event_tutorial.h"
#include "game/battle/data/battle_entity.h"

namespace game {
namespace {
using OpenType = EventTutorialMaster::OpenType;
const std::vector<OpenType> Tactical = {OpenType::BATTLE_START, OpenType::BATTLE_WAVE, OpenType::BATTLE_TURN,
                                        OpenType::BATTLE_BREAK_GAUGE_CHARACTER};
const std::vector<OpenType> Result = {OpenType::BATTLE_RESULT, OpenType::BATTLE_RESULT_WIN,
                                      OpenType::BATTLE_RESULT_LOSE};
const std::vector<OpenType> Gimmick = {OpenType::BATTLE_GIMMICK};

List<Ref<EventTutorialEntity>> available(const BattleEntity& battle, const std::vector<OpenType>& types, int32_t wave,
                                         int32_t turn) {
    return List(EventTutorialMaster::GetAvailableEventTutorialEntitys(battle.eventId, types,
                                                                      {battle.questId, battle.questPhase, wave, turn}));
}
}
bool BattleEventTutorial::CheckHasTacticalPhaseTutorial(int32_t wave, int32_t turn) {
    tutList = available(*battle_ent, Tactical, wave, turn);
    return !tutList.isEmpty();
}
bool BattleEventTutorial::CheckHasResultPhaseTutorial() {
    tutList = available(*battle_ent, Result, 0, 0);
    return !tutList.isEmpty();
}
bool BattleEventTutorial::CheckHasGimmickPhaseTutorial() {
    tutList = available(*battle_ent, Gimmick, 0, 0);
    return !tutList.isEmpty();
}
bool BattleEventTutorial::has(OpenType type) const {
    return tutList && std::ranges::any_of(tutList, [&](auto& row) { return type == row->GetOpenType(); });
}
bool BattleEventTutorial::isTacticalPhase() const {
    return std::ranges::any_of(Tactical, [&](OpenType type) { return has(type); });
}
void BattleEventTutorial::callBreakGauge(Callback after) {
    // The flag is spent even if no row is waiting, so a second call does nothing until the enemy
    // is announced again.
    if (std::exchange(isBreakGuageEnemyAppeared, false))
        popAndCallNextTutorial(OpenType::BATTLE_BREAK_GAUGE_CHARACTER, std::move(after));
}
void BattleEventTutorial::popAndCallNextTutorial(OpenType type, Callback after) {
    if (!tutList) return;
    auto& rows = tutList.own();
    auto row = std::ranges::find_if(rows, [&](auto& each) { return type == each->GetOpenType(); });
    if (row == rows.end()) return;
    // This copy is what opens the tutorial, because erase makes row invalid. Erasing first also
    // means that a callback asking for the next tutorial can't find this one again.
    auto tutorial = *row;
    rows.erase(row);
    tutorial->OpenTutorial(std::move(after));
}
}
