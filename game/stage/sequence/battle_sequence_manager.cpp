#include "game/stage/sequence/battle_sequence_manager.h"
#include "engine/core/log.h"
#include "engine/scene/tween.h"
#include "game/common/helpers/action_extensions.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_hits.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_status.h"

namespace game {
FIELDS(BattleSequenceManager)

void BattleSequenceManager::playDevice(BattleActorControl& actor, Callback callback) {
    if (isPlaying_ || run(play(&actor, callback)) == 0) Call(callback); // one at a time, and seen
}
// Until sequences can be played: the device's owner comes before the battlefield, then strikes as it strikes.
Task BattleSequenceManager::play(Ptr<BattleActorControl> actor, Callback callback) {
    notBuilt("BattleSequenceManager.loadSequence");
    isPlaying_ = true;
    actor_ = actor;
    auto& perf = *actor->performance();
    auto record = actor->get<ActorMotions>()->ActionData();
    auto targets = record ? orEmpty(record->GetDamageTargets(-1)) : Ids::empty();
    singleTarget_ = targets.size() == 1 ? perf.getServantGameObject(targets[0]) : nullptr;
    co_await perf.get<BattleCutIns>()->showDeviceCutIn(actor->BattleSvtData());
    perf.sendCameraEvent("RESET_CAMERA_BAT"); // all whom it strikes are seen
    if (actor) {
        actor->get<ActorMotions>()->playAnimation("treasureArms1_a");
        co_await seconds(record ? 0.5 : 2); // without a record it is only to be looked at
        if (actor && record) co_await perf.get<BattleHits>()->showAllHits(record);
    }
    isPlaying_ = false;
    actor_ = nullptr;
    Call(callback);
}
void BattleSequenceManager::FadeBattleUI(float time, float targetAlpha) {
    nowTargetAlpha_ = targetAlpha;
    auto perf = world().find<BattlePerformance>();
    if (perf) AlphaTween::begin(perf->statusPerf->gameObject(), time, targetAlpha);
}
}
