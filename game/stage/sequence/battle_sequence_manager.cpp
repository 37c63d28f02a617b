#include "game/stage/sequence/battle_sequence_manager.h"
#include "engine/scene/timeline.h"
#include "engine/scene/tween.h"
#include "engine/view/camera.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/helpers/action_extensions.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_hits.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/sequence/device_overlay.h"
#include "game/stage/sequence/device_shows.h"
#include "game/stage/sequence/device_sounds.h"

namespace game {
FIELDS(BattleSequenceManager)

DeviceSounds& BattleSequenceManager::sounds() const { return *get<DeviceSounds>(); }
Timeline* BattleSequenceManager::sequence() const { return seqObject_ ? seqObject_->getBelow<Timeline>() : nullptr; }

void BattleSequenceManager::playDevice(BattleActorControl& actor, Callback callback) {
    if (isPlaying_ || run(play(&actor, callback)) == 0) Call(callback); // one at a time, and seen
}
Task BattleSequenceManager::play(Ptr<BattleActorControl> actor, Callback callback) {
    isPlaying_ = true;
    isSkipped_ = false;
    holds_ = 0;
    actor_ = actor;
    isDemo_ = !actor->get<ActorMotions>()->ActionData();
    takeTargets();
    FadeBattleUI(0.3f, 0);
    co_await load(actor);
    if (actor) {
        remember();
        showName();
    }
    if (sequence() && actor) {
        overlay_ =
            createObject("Battle/Prefab/Device", actor->performance()->cutinRootTr->parent())->get<DeviceOverlay>();
        bind(*sequence());
        bringToMiddle();
        sounds().lower();
        seqObject_->isActive(true);
        sequence()->play();
        co_await until([this] { return !sequence() || sequence()->isComplete(); });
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
    co_await until([loaded] { return loaded->isOver; });
    seqObject_ = loaded->sequence;
    if (!actor) co_return;
    co_await sounds().load(actor, seqObject_);
    auto cutIn = seqObject_ ? seqObject_->getBelow<USVDRPlayCutInBase>() : nullptr;
    int32_t svt = owner->getActorSvtId();
    BattleCutIns::DeviceFigure usual{svt, ImageLimitCount::GetImageLimitCount(svt, owner->getDispLimitCount())};
    if (actor && (cutIn || !seqObject_))
        co_await actor->performance()->get<BattleCutIns>()->prepareDeviceCutIn(cutIn ? cutIn->figure() : usual,
                                                                               owner->isEnemy);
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

// ---- on the way
void BattleSequenceManager::skip() {
    isSkipped_ = true;
    if (sequence() && sequence()->isPlaying()) sequence()->time(sequence()->duration());
}
void BattleSequenceManager::hold() {
    ++holds_;
    if (sequence()) sequence()->pause();
}
void BattleSequenceManager::goOn() {
    if (holds_ == 0 || --holds_ > 0 || !sequence() || sequence()->isComplete()) return;
    sequence()->play();
    if (isSkipped_) skip();
}

// ---- its end
void BattleSequenceManager::remember() {
    before_.clear();
    for (auto actor : actor_->performance()->get<BattleActors>()->all()) {
        auto& object = actor->gameObject();
        before_.push_back({actor, object.position(), object.localScale(), object.localRotation(), object.isActive()});
    }
}
void BattleSequenceManager::restore() {
    auto perf = actor_ ? actor_->performance() : world().find<BattlePerformance>();
    auto left = overlay_ ? overlay_->colour() : Colour(0);
    if (sequence()) sequence()->stop(); // what its events have changed goes back
    if (overlay_) overlay_->leave(left);
    destroy(seqObject_.get());
    for (auto& object : std::exchange(created_, {})) destroy(object.get());
    for (auto& [actor, position, scale, rotation, isActive] : std::exchange(before_, {})) {
        if (!actor) continue;
        auto& object = actor->gameObject();
        object.position(position);
        object.localScale(scale);
        object.localRotation(rotation);
        object.isActive(isActive);
    }
    if (auto assets = ServantAssetLoadManager::Instance()) assets->releaseUltimar();
    if (perf) {
        perf->get<BattleCutIns>()->forgetDeviceCutIn();
        perf->sendCameraEvent("RESET_CAMERA_BAT");
    }
    sounds().restore();
    FadeBattleUI(0.3f, 1);
    isPlaying_ = isDemo_ = isSkipped_ = false;
    actor_ = nullptr;
    singleTarget_ = nullptr;
    targets_.clear();
}
void BattleSequenceManager::FadeBattleUI(float time, float targetAlpha) {
    nowTargetAlpha_ = targetAlpha;
    auto perf = world().find<BattlePerformance>();
    if (!perf) return;
    for (auto panel : {&perf->statusPerf->gameObject(), &perf->commandPerf->gameObject()})
        AlphaTween::begin(*panel, time, targetAlpha);
}
}
