#include "game/stage/sequence/battle_sequence_manager.h"
#include "engine/core/log.h"
#include "engine/scene/timeline.h"
#include "engine/scene/tween.h"
#include "engine/view/camera.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/helpers/action_extensions.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_hits.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/sequence/device_overlay.h"

namespace game {
FIELDS(BattleSequenceManager)

void BattleSequenceManager::playDevice(BattleActorControl& actor, Callback callback) {
    if (isPlaying_ || run(play(&actor, callback)) == 0) Call(callback); // one at a time, and seen
}
Task BattleSequenceManager::play(Ptr<BattleActorControl> actor, Callback callback) {
    isPlaying_ = true;
    actor_ = actor;
    auto& perf = *actor->performance();
    auto record = actor->get<ActorMotions>()->ActionData();
    auto targets = record ? orEmpty(record->GetDamageTargets(-1)) : Ids::empty();
    singleTarget_ = targets.size() == 1 ? perf.getServantGameObject(targets[0]) : nullptr;
    isDemo_ = !record;
    FadeBattleUI(0.3f, 0);
    co_await load(actor);
    auto sequence = seqObject_ ? seqObject_->getBelow<Timeline>() : nullptr;
    if (actor) showName();
    if (sequence && actor) {
        overlay_ = createObject("Battle/Prefab/Device", perf.cutinRootTr->parent())->get<DeviceOverlay>();
        bind(*sequence);
        seqObject_->isActive(true);
        sequence->play();
        co_await until([timeline = Ptr(sequence)] { return !timeline || timeline->isComplete(); });
    } else if (actor) {
        co_await strikeAlone();
    }
    restore();
    Call(callback);
}

// ---- getting ready: the show, and the figure of who comes forward in it
Task BattleSequenceManager::load(Ptr<BattleActorControl> actor) {
    struct Loaded {
        bool isOver = false;
        Ptr<GameObject> sequence;
    };
    auto loaded = std::make_shared<Loaded>();
    auto owner = actor->BattleSvtData();
    ServantAssetLoadManager::LoadUltimar(&gameObject(), owner->getActorSvtId(), owner->getDispLimitCount(),
                                         owner->TreasureDvcId(), owner->TreasureDvcLevel(),
                                         [loaded](GameObject* sequence) {
                                             loaded->isOver = true;
                                             loaded->sequence = sequence;
                                         });
    co_await actor->performance()->get<BattleCutIns>()->prepareDeviceCutIn(owner);
    co_await until([loaded] { return loaded->isOver; });
    seqObject_ = loaded->sequence;
}
void BattleSequenceManager::bind(Timeline& sequence) {
    static constexpr std::string_view ACTORS = "/BattleActors/";
    auto& perf = *actor_->performance();
    auto record = actor_->get<ActorMotions>()->ActionData();
    auto targets = record ? orEmpty(record->GetDamageTargets(-1)) : Ids::empty();
    for (auto track : sequence.tracks()) {
        GameObject* whom = &gameObject();
        if (track->path.starts_with("/Actor")) whom = &actor_->gameObject();
        if (track->path.starts_with("/BattleCamera") && perf.actorcamera()) whom = &perf.actorcamera()->gameObject();
        if (track->path.starts_with(ACTORS)) {
            auto place = size_t(track->path.back() - '1');
            whom = place < targets.size() ? perf.getServantGameObject(targets[int32_t(place)]) : nullptr;
        }
        track->target(whom);
    }
}
void BattleSequenceManager::showName() {
    if (isDemo_) return;
    auto owner = actor_->BattleSvtData();
    actor_->performance()->infoComp->showUltimarInfo({.treasureDeviceId = owner->TreasureDvcId(),
                                                      .level = owner->TreasureDvcLevel(),
                                                      .percent = 100,
                                                      .overrideName = owner->getTreasureDvcName()});
}

// ---- without a sequence
Task BattleSequenceManager::strikeAlone() {
    constexpr double CUT_IN = 1.3, RAISED = 0.5, ONLY_SEEN = 2;
    auto& perf = *actor_->performance();
    auto& cutIns = *perf.get<BattleCutIns>();
    cutIns.beginDeviceCutIn();
    co_await seconds(CUT_IN);
    cutIns.endDeviceCutIn();
    perf.sendCameraEvent("RESET_CAMERA_BAT"); // all whom it strikes are seen
    if (!actor_) co_return;
    auto record = actor_->get<ActorMotions>()->ActionData();
    actor_->get<ActorMotions>()->playAnimation("treasureArms1_a");
    co_await seconds(record ? RAISED : ONLY_SEEN);
    if (record) co_await perf.get<BattleHits>()->showAllHits(record);
}

// ---- its end
void BattleSequenceManager::skip() {
    auto sequence = seqObject_ ? seqObject_->getBelow<Timeline>() : nullptr;
    if (sequence && sequence->isPlaying()) sequence->time(sequence->duration());
}
void BattleSequenceManager::restore() {
    auto perf = actor_ ? actor_->performance() : world().find<BattlePerformance>();
    if (auto sequence = seqObject_ ? seqObject_->getBelow<Timeline>() : nullptr; sequence && !sequence->isComplete())
        sequence->stop();
    if (overlay_) destroy(&overlay_->gameObject());
    destroy(seqObject_.get());
    if (auto assets = ServantAssetLoadManager::Instance()) assets->releaseUltimar();
    if (perf) {
        perf->get<BattleCutIns>()->forgetDeviceCutIn();
        perf->sendCameraEvent("RESET_CAMERA_BAT");
    }
    FadeBattleUI(0.3f, 1);
    isPlaying_ = isDemo_ = false;
    actor_ = nullptr;
    singleTarget_ = nullptr;
}
void BattleSequenceManager::FadeBattleUI(float time, float targetAlpha) {
    nowTargetAlpha_ = targetAlpha;
    auto perf = world().find<BattlePerformance>();
    if (!perf) return;
    for (auto panel : {&perf->statusPerf->gameObject(), &perf->commandPerf->gameObject()})
        AlphaTween::begin(*panel, time, targetAlpha);
}
}
