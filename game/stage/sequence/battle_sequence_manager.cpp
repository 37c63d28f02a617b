/*
 * Plays a treasure device's show over the battle and puts the battle back afterwards. The calls
 * come in the order init, loadSequence, setup and play; play ends with restore, which also clears
 * actor_ and the targets. Since restore can run while something is still being awaited, the
 * coroutines check their pointers again after waiting. Without a loaded sequence, play falls back
 * to a cut-in, an animation and the hits. skip, hold and goOn steer the show meanwhile, and a demo
 * has no targets and no hits.
 */
#include "game/stage/sequence/battle_sequence_manager.h"
#include "engine/core/answer.h"
#include "engine/scene/timeline.h"
#include "engine/scene/tween.h"
#include "engine/view/camera.h"
#include "engine/view/graphics.h"
#include "engine/view/renderer.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/figure/cut_out_figure.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_devices.h"
#include "game/stage/director/battle_drops.h"
#include "game/stage/director/battle_hits.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/field/battle_action_camera.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/sequence/device_shows.h"
#include "game/stage/sequence/device_sounds.h"
#include "game/stage/sequence/vdr_sequence_manager.h"

namespace game {
FIELDS(BattleSequenceManager)
CALLABLE(BattleSequenceManager, ShowNobleInfo)

DeviceSounds& BattleSequenceManager::sounds() const { return *get<DeviceSounds>(); }
Timeline* BattleSequenceManager::sequence() const { return seqObject_ ? seqObject_->getBelow<Timeline>() : nullptr; }

// ---- getting ready: the show, and the figure of who comes forward in it
void BattleSequenceManager::init(BattleActorControl& actor) {
    isPlaying_ = true;
    isSkipped_ = isDemo_ = false;
    holds_ = 0;
    actor_ = &actor;
    performance_ = actor.performance();
    // Needs performance_, which is set just above, and hides the drops along with the panels.
    FadeBattleUI(0.3f, 0);
}
Task BattleSequenceManager::loadSequence(Wanted wanted) {
    // Kept beyond this call, because create() needs the device and limit when it looks for effects
    // during binding.
    wanted_ = wanted;
    seqObject_ = co_await answer<Ptr<GameObject>>([&](auto tell) {
        ServantAssetLoadManager::LoadUltimar(&gameObject(), wanted.chrId, wanted.limitCount, wanted.treasureDeviceId,
                                             wanted.treasureDeviceLv, tell);
    });
    // The actor may have been let go while the load was awaited; then there is nothing left to
    // prepare.
    if (!actor_) co_return;
    co_await sounds().load(actor_, wanted_.overwriteSvtVoiceId, seqObject_);
    auto cutIn = seqObject_ ? seqObject_->getBelow<USVDRPlayCutInBase>(true) : nullptr;
    // A sequence without a cut-in of its own needs no figure. Without any sequence the actor's
    // usual figure is prepared, for strikeAlone().
    if (!actor_ || (seqObject_ && !cutIn)) co_return;
    BattleCutIns::DeviceFigure usual{actor_->getActorSvtId(), actor_->LimitImageIndex()};
    co_await performance_->get<BattleCutIns>()->prepareDeviceCutIn(cutIn ? cutIn->figure() : usual, actor_->IsEnemy());
}
void BattleSequenceManager::setup(bool isDemoMode) {
    isDemo_ = isDemoMode;
    if (!actor_) return;
    // Has to exist before bind(), which looks up places and the camera in it.
    scene_ = createObject("Battle/Prefab/VDRSequenceManager", performance_->cutinRootTr->parent())
                 ->get<VDRSequenceManager>();
    scene_->setup(*performance_);
    if (!isDemo_) {
        // Goes before the shader change and before bind(), as both use the list of targets that it
        // fills.
        SetupTargetInfo();
        SetShaderUltimarMode(true);
    }
    if (sequence()) bind(*sequence());
}

// ---- it plays
Task BattleSequenceManager::play() {
    constexpr double NAME = 0.7;
    if (actor_) {
        // Notes everybody's place before SearchTargetAndModifyPositions() moves or hides them; the
        // other way round, restore() would bring back the changed places.
        remember();
        performance_->actioncamera->setSpecialMode();
        if (!isDemo_) {
            callLater("ShowNobleInfo", NAME);
            SearchTargetAndModifyPositions();
        }
        sounds().lower();
    }
    if (sequence() && actor_) {
        seqObject_->isActive(true);
        sequence()->play();
        // A skip that came before the sequence played has only set the flag, so the jump to the
        // end is made now.
        if (isSkipped_) skip();
        co_await until([this] {
            keepLooks();
            return !sequence() || sequence()->isComplete();
        });
        // A change of background may outlast the sequence, and restore() releases its assets only
        // when it isn't busy.
        co_await until([this] { return !performance_ || !performance_->bgPerf->IsBusy(); });
    } else if (actor_) {
        co_await strikeAlone();
    }
    restore();
}
void BattleSequenceManager::ShowNobleInfo() {
    if (!actor_) return;
    auto owner = actor_->BattleSvtData();
    auto record = actor_->get<ActorMotions>()->ActionData();
    auto name = owner->getOverrideTDName(), ruby = owner->getOverrideTDRuby(); // an enemy's own
    auto& look = owner->SvtLimitAddEnt();
    // A servant's overwritten name goes before the override above it, but only while his true name
    // may be shown.
    if (look && look->ExistOverwriteTDInfo() && owner->isNameTrue()) {
        name = look->GetOverwriteTDName();
        ruby = look->GetOverwriteTDRuby();
    }
    performance_->infoComp->showUltimarInfo({.treasureDeviceId = owner->TreasureDvcId(),
                                             .level = owner->TreasureDvcLevel(),
                                             .percent = record ? record->npPer : owner->getNpPer(),
                                             .isHideInfo = owner->isEnemy && !owner->IsEnableNpInfo(),
                                             .overrideName = name,
                                             .overrideRuby = ruby});
}
void BattleSequenceManager::skip() {
    // The sounds are hushed by the first call only, while the jump to the end may be repeated by
    // play() and goOn().
    if (!std::exchange(isSkipped_, true)) sounds().hush();
    if (sequence() && sequence()->isPlaying()) sequence()->time(sequence()->duration());
}
void BattleSequenceManager::hold() {
    // Holds are counted, so two of them need two calls of goOn() before the sequence moves again.
    ++holds_;
    if (sequence()) sequence()->pause();
}
void BattleSequenceManager::goOn() {
    // The count goes down within the condition, and only the last release gets past it. A call
    // without a hold changes nothing, and a finished sequence isn't started again.
    if (holds_ == 0 || --holds_ > 0 || !sequence() || sequence()->isComplete()) return;
    sequence()->play();
    // Makes up for a skip that was asked for during the hold.
    if (isSkipped_) skip();
}

// ---- without a sequence
Task BattleSequenceManager::watch(double seconds) {
    double end = world().clock.time + seconds;
    // The flag stays set until restore(), so after a skip the later waits end at once as well.
    co_await until([this, end] { return isSkipped_ || world().clock.time >= end; });
}
Task BattleSequenceManager::strikeAlone() {
    constexpr double CUT_IN = 1.3, RAISED = 0.5, ONLY_SEEN = 2;
    auto& perf = *performance_;
    auto& cutIns = *perf.get<BattleCutIns>();
    cutIns.beginDeviceCutIn();
    co_await watch(CUT_IN);
    cutIns.endDeviceCutIn();
    perf.sendCameraEvent("RESET_CAMERA_BAT"); // all whom it strikes are seen
    if (!actor_) co_return;
    // A demo has no record: the pose is then held for 2 seconds, and no hits follow. With one, the
    // hits begin after 0.5 seconds.
    auto record = isDemo_ ? nullptr : actor_->get<ActorMotions>()->ActionData();
    actor_->get<ActorMotions>()->playAnimation("treasureArms1_a");
    co_await watch(record ? RAISED : ONLY_SEEN);
    if (record) co_await perf.get<BattleHits>()->showAllHits(record);
}

// ---- as it was before
void BattleSequenceManager::remember() {
    before_.clear();
    looks_ = performance_->get<BattleCutIns>()->deviceLooks();
    for (auto actor : performance_->get<BattleActors>()->all()) {
        auto& object = actor->gameObject();
        bool isAside = actor->IsEnemy() && actor->BattleSvtData()->isDeadWaitNotAlive();
        // The visibility is noted before an enemy who is dead and waiting is hidden below, so
        // restore() gives back the earlier state.
        before_.push_back({actor, object.position(), object.localPosition(), object.localScale(),
                           object.localRotation(), object.isActive(), isAside});
        if (isAside) object.isActive(false);
        for (auto figure : object.allBelow<CutOutFigure>(false)) looks_.push_back(figure->picture);
        actor->get<ActorMotions>()->SetTempDefaultAnimation();
    }
}
// Whoever is hidden now stands there again in the film's last moment, and nobody should see him come late.
void BattleSequenceManager::keepLooks() {
    // Asked at each check while the sequence plays; without open graphics there is nothing to do.
    if (!graphics().isOpen()) return;
    for (auto& look : looks_)
        if (look) look->handle();
}
bool BattleSequenceManager::isAside(const GameObject& object) const {
    return std::ranges::any_of(
        before_, [&](auto& one) { return one.isAside && one.actor && &one.actor->gameObject() == &object; });
}
void BattleSequenceManager::stands(BattleActorControl& actor) { // as if nothing had been
    auto& motions = *actor.get<ActorMotions>();
    auto& combatant = *actor.BattleSvtData();
    motions.RevertDefaultAnimation();
    // The dead who stay on the field in a stance of their own keep it; everybody else goes back to
    // waiting.
    if (!combatant.isDead() || !(combatant.isDeadStand() || combatant.isDeadWait())) motions.playAnimation("wait");
    if (!isDemo_) actor.get<ActorLooks>()->ChangeShadowColor(Colour(0), 0.3f);
    actor.get<ActorLooks>()->SetMaterialColor(Colour(0), 0);
}
void BattleSequenceManager::restore() {
    // A second call, or one without init(), does nothing.
    if (!isPlaying_) return;
    // The name is due 0.7 seconds after the start; if the show ends sooner, it mustn't appear over
    // the battle or in the next show.
    cancelCalls("ShowNobleInfo");
    // Read before stopping and looking back, which may change it, and set again after both.
    auto left = scene_ ? scene_->colour() : Colour(0);
    if (sequence()) sequence()->stop(); // what its events have changed goes back
    if (scene_) scene_->lookBack();
    if (scene_) scene_->colour(left); // white remains, and fades when the battle is back
    // This and the auras need actor_ and the target list, so they come before those are cleared at
    // the end.
    SetShaderUltimarMode(false);
    SetBattleTargetAuraFilip(true);
    // The members are emptied first, so nothing that runs during the destruction finds the old
    // objects through them.
    destroy(std::exchange(seqObject_, nullptr).get());
    for (auto& object : std::exchange(createdObjects_, {})) destroy(object.get());
    for (auto& [actor, position, localPosition, scale, rotation, isActive, isAside] : std::exchange(before_, {})) {
        // Actors who are gone meanwhile have nothing to be put back.
        if (!actor) continue;
        auto& object = actor->gameObject();
        // What hangs on another figure moves with it, whose pose is another one now.
        actor->isPartOfAnother() ? object.localPosition(localPosition) : object.position(position);
        object.localScale(scale);
        object.localRotation(rotation);
        object.isActive(isActive);
        actor->fbxcomponent().changeActiveEffect(isActive);
        stands(*actor);
    }
    if (performance_) {
        performance_->infoComp->hideUltimarInfo();
        performance_->get<BattleCutIns>()->forgetDeviceCutIn();
        performance_->get<BattleCutIns>()->deviceColours({});
        performance_->get<BattleDevices>()->FlipAll(false);
        performance_->get<BattleDrops>()->resetOriginalPos();
        performance_->sendCameraEvent("RESET_CAMERA_BAT");
        performance_->actioncamera->setNormalMode();
        if (!performance_->bgPerf->IsBusy()) performance_->bgPerf->ReleaseChangeBgAssets();
    }
    sounds().restore();
    isPlaying_ = isDemo_ = isSkipped_ = false;
    actor_ = nullptr;
    singleTarget_ = nullptr;
    battleTargetList_.clear();
    looks_.clear();
}

// ---- how it all looks meanwhile
void BattleSequenceManager::FadeBattleUI(float time, float targetAlpha) {
    nowTargetAlpha_ = targetAlpha;
    // Without a performance of its own it looks for one in the world, so the panels can be faded
    // before init() too.
    auto perf = performance_ ? performance_.get() : world().find<BattlePerformance>();
    if (!perf) return;
    for (auto panel :
         {&perf->statusPerf->gameObject(), &perf->commandPerf->gameObject(), perf->eventInfoPointGaugeRoot.get()}) {
        if (panel) AlphaTween::begin(*panel, time, targetAlpha);
    }
    // Drops are either there or not: they show only at a full alpha of 1, and are hidden at once
    // at the start of a fade to anything else.
    perf->root_drop->isActive(targetAlpha == 1);
}
// Some models fade above a height: not now, when they fly.
void BattleSequenceManager::SetShaderUltimarMode(bool isStart) {
    constexpr float ULTIMAR_MODE_SHADER_VALUE = 5000;
    // A copy, so that the actor gets the same treatment without becoming one of the targets.
    auto models = battleTargetList_;
    models.push_back(actor_);
    for (auto& actor : models) {
        if (!actor || !actor->fbxcomponent().IsYTransparenceShader()) continue;
        // Raises the height "_y0" to 5000 for the show, far above where the models fly; the end
        // puts the old value back.
        isStart ? actor->fbxcomponent().SetTempShaderFloatProperty(ULTIMAR_MODE_SHADER_VALUE, "_y0")
                : actor->fbxcomponent().RevertShaderFloatProperty();
    }
}
void BattleSequenceManager::SetBattleTargetAuraFilip(bool isReset) {
    for (auto& target : battleTargetList_) {
        if (!target) continue;
        auto auras = target->get<ActorAuras>();
        // Setting turns only the targets' auras, according to their side, while resetting includes
        // the actor's own.
        isReset ? auras->resetAuraFlip() : auras->setAuraFlip(target->IsEnemy());
    }
    if (isReset && actor_) actor_->get<ActorAuras>()->resetAuraFlip();
}
}
