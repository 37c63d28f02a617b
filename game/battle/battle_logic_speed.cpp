// The battle's speed, and drops that fly to the counter. Each change of speed remembers the one before, and its own
// reset brings that back.
#include "engine/core/world.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/battle/data/battle_deck_servant_data.h"

namespace game {
static double& scale() { return world().clock.scale; }

// A skip that is already on returns at once. Otherwise a second call would save the doubled speed,
// say 4, as the one to go back to, and the reset would never slow down again.
void BattleLogic::setTimeAcceleration(bool skip) {
    if (skip && std::exchange(skipflg, true)) return;
    if (skip)
        prevSkipScaleTime = float(scale());
    else
        prevScaleTime = std::min(float(scale()), 1.0f); // a button may be held: it hurries no turn of the player's
    int32_t setting = data->systemflg_acceleration;
    if ((data->tutorialId == 2 && data->turnCount >= 3) || data->tutorialId >= 3) setting = 2;
    // The setting counts up to 2 and a skip doubles it: a setting of 3 gives 2, or 4 while
    // skipping.
    scale() = std::min(setting, 2) * (skip ? 2 : 1);
}
// The skip's reset does nothing unless a skip is on, so a stray call cannot bring back an old
// speed. The plain reset has no such guard and needs a set before it.
void BattleLogic::resetTimeAcceleration(bool skip) {
    if (!skip)
        scale() = prevScaleTime;
    else if (std::exchange(skipflg, false))
        scale() = prevSkipScaleTime;
}
// The else branch also overwrites prevScaleTime, capped at 1. The speed saved here is not capped:
// from 2, the fix's own reset returns to 2.
void BattleLogic::SetTimeAccelerationFix() {
    prevFixScaleTime = float(scale());
    auto actor = perf->devicePlayer();
    if (actor && actor->IsNpEffectSpeedFix())
        scale() = actor->IsNpDoubleSpeed() ? 2 : 1;
    else
        setTimeAcceleration(false);
}
void BattleLogic::resetTimeFixAcceleration() { scale() = prevFixScaleTime; }
void BattleLogic::SetTimeAccelerationFirst() {
    prevFirstScaleTime = float(scale());
    scale() = 1;
}
void BattleLogic::resetTimeFirstAcceleration() { scale() = prevFirstScaleTime; }
bool BattleLogic::IsTimeAccelerationFirst() const { return scale() == 1; }
bool BattleLogic::isTimeAcceleration() const { return scale() <= data->systemflg_acceleration; }
void BattleLogic::SavePartActiontTimeAcceleration() {
    prevPartActiontScaleTime = float(scale());
    scale() = 1;
}
void BattleLogic::ResetPartActiontTimeAcceleration() { scale() = prevPartActiontScaleTime; }
// The player's own wish holds for what comes back, too.
void BattleLogic::setBattleSpeed(float speed) {
    // prevScaleTime is left out on purpose of the rule above: resetTimeAcceleration(false) still
    // returns to its own saved speed, which is never above 1.
    scale() = prevSkipScaleTime = prevFixScaleTime = prevFirstScaleTime = prevPartActiontScaleTime = speed;
}
bool BattleLogic::isTutorial() const { return data->isTutorial(); }

// ---- drops
static bool dropsAnyway(const BattleData& battle, BattleServantData& enemy) {
    // The deck entry is tested before it is read, since an enemy may have none. IsAlreadyDrop
    // keeps an enemy from dropping twice.
    return battle.isEndBattle() && !battle.isLoseBattle() && !enemy.isDead() && enemy.deckSvt &&
           enemy.deckSvt->getIsForceDropItem() && !enemy.IsAlreadyDrop;
}
bool BattleLogic::CheckEnemyDropItemAll() const {
    return std::ranges::any_of(data->getFieldEnemyServantList(),
                               [&](auto& enemy) { return dropsAnyway(*data, *enemy); });
}
// The callback is taken by value because the coroutine outlives the call that started it.
Task BattleLogic::dropForced(std::function<void()> callback) {
    scale() = data->systemflg_acceleration;
    perf->sendCameraEvent("SKILL_E_ALL_PLAYER");
    co_await seconds(0.5);
    for (auto& enemy : data->getFieldEnemyServantList()) {
        // Tested again after the wait, as the enemies may have changed since forceDropItem asked.
        if (!dropsAnyway(*data, *enemy)) continue;
        perf->scatterDrops(enemy->uniqueId);
        perf->dropItems(*enemy);
    }
    co_await seconds(2);
    if (perf->IsItemDrop()) {
        perf->startMovePopObject();
        co_await seconds(0.5);
    }
    callback();
}
// With nothing to drop "NG" goes out at once. Otherwise "OK" follows after 0.5 + 2 seconds, and
// 0.5 more when drops fly.
void BattleLogic::forceDropItem() {
    if (!CheckEnemyDropItemAll()) return sendFsmEvent("NG");
    run(answering(dropForced([this] { sendFsmEvent("OK"); }), "OK")); // the result comes after them
}
void BattleLogic::DropItemCollection() { run(collectDrops()); }
// END_PROC is sent with or without drops, so the state machine gets its answer either way.
Task BattleLogic::collectDrops() {
    if (perf->IsItemDrop()) {
        perf->startMovePopObject();
        co_await seconds(0.5);
    }
    sendFsmEvent("END_PROC");
}
}
