/*
 * Runs a treasure device's film in the battle and puts the battlefield back afterwards. prepare()
 * may load a film ahead; play() starts playWhole(), which lets show() load and play it and then
 * restores the camera, the positions, the speed, the shadows and the sleepers, also when the film
 * failed. giveWay() and wakeTargets() are called with true before the film and with false after
 * it, and startUltimar() notes in speed_ what endUltimar() has to undo. The caller's callback
 * comes last, or at once when no film can start.
 */
#include "game/stage/director/battle_devices.h"
#include "engine/view/camera.h"
#include "game/assets/asset_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_logic.h"
#include "game/common/option_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/actor_death.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/actor_swaps.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_pop_ups.h"
#include "game/stage/director/battle_voices.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/device_sounds.h"
#include "game/stage/sequence/vdr_sequence_manager.h"
#include "game/ui/common/busy_sign.h"

namespace game {
FIELDS(BattleDevices)
CALLABLE(BattleDevices, TdDelayEnd, SetCameraFlip, playUltimar)

// ---- shows that stand ready
void BattleDevices::prepare(In<BattleServantData> combatant) {
    auto device = table<TreasureDvcMaster>().getEntityFromId(combatant->TreasureDvcId());
    if (!device || device->IsRandomTD()) return; // that one is drawn when it plays
    auto name = "Ultimar/Sequence/" + std::to_string(device->getSeqId(combatant->getDispLimitCount()));
    // The existence is asked first, so the set holds only bundles that were really ordered. Two
    // combatants with the same film load it once, and release() gives it back once.
    if (AssetManager::isExistAssetStorage(name) && loaded_.insert(name).second)
        AssetManager::loadAssetStorage(name, [](auto&) {});
}
void BattleDevices::release() {
    for (auto& name : std::exchange(loaded_, {})) AssetManager::releaseAssetStorage(name);
}

// ---- from its loading to its end
void BattleDevices::play(BattleActorControl& owner, Callback callback, bool isWhiteIn) {
    isUltimarWhiteInFlg = isWhiteIn;
    auto player = BattleSequenceManager::Instance();
    // A coroutine that didn't start answers 0. The callback is then called here, since playWhole()
    // won't do it, and the battle goes on without the film.
    if (!player || player->IsPlaying() || run(playWhole(&owner, callback)) == 0) Call(callback);
}
Task BattleDevices::playWhole(Ptr<BattleActorControl> owner, Callback callback) {
    struct Silence { // marks in clips mean nothing meanwhile
        Silence() { BattleFBXComponent::EnableEvent = false; }
        ~Silence() { BattleFBXComponent::EnableEvent = true; }
    };
    auto player = BattleSequenceManager::Instance();
    // show() sets the default angle for the film, so the present one is remembered before.
    float fov = room<BattleActors>().currentFov();
    try {
        // It ends with the try block, also by an exception; marks in clips count again before the
        // field is restored below.
        Silence silence;
        co_await show(owner);
    } catch (...) { // what can't be shown costs itself, not the battle
        world().report(this, "play", std::current_exception());
    }
    // From here on the steps are the same after a film and after a failure.
    player->restore();
    room<BattleActors>().InitActorPosition();
    room<BattleActors>().setupCameraFov(fov);
    endUltimar();
    // The owner may have gone during the film; what concerns only him is then left out, the rest
    // still happens.
    if (owner) {
        giveWay(*owner, false);
        wakeTargets(*owner, false);
        if (owner->BattleSvtData()->IsTDAppearance()) co_await owner->get<ActorSwaps>()->collChangeAppearance();
    }
    if (auto loader = ServantAssetLoadManager::Instance()) loader->releaseUltimar();
    ultimarWhiteInFade(0.2f, 0.3f);
    // It comes last, so whoever goes on finds the field and the speed as they were before the
    // film.
    Call(callback);
}
Task BattleDevices::show(Ptr<BattleActorControl> owner) {
    constexpr int32_t FRAMES = 3; // in which everything finds its place
    auto& player = *BattleSequenceManager::Instance();
    auto combatant = owner->BattleSvtData();
    giveWay(*owner, true);
    // One with several films draws anew each time. Which it was is known until the next one plays.
    auto device = table<TreasureDvcMaster>().getEntityFromId(combatant->TreasureDvcId());
    if (device) device->resetCacheRandomSeqId();
    player.init(*owner);
    perf().infoComp->hideOverKillMessage(); // the film's own blows bring them anew
    perf().infoComp->hideOverGaugeMessage();
    BusySign busy(ConnectMark::Mode::LOAD);
    co_await player.loadSequence({combatant->getActorSvtId(), combatant->TreasureDvcId(),
                                  combatant->getDispLimitCount(), combatant->overwriteSvtVoiceId,
                                  combatant->TreasureDvcLevel()});
    // The busy sign is given up as soon as the film is loaded, otherwise it would lie over it.
    busy = {};
    // Each wait may outlast the owner, hence the check here and again after the frames below.
    if (!owner) co_return;
    // The speed changes only after the loading. If that fails, speed_ is still USUAL and
    // endUltimar() has nothing to undo.
    startUltimar(*owner);
    player.setup(false);
    auto looks = device ? device->getFixAppearanceInfoArray(combatant->getDispLimitCount()) : Ids();
    // The film may demand a certain look, given as exactly two values: appearance and dress. A
    // pair like {0, 5} is ignored, as its first value isn't above 0.
    if (looks && looks.size() == 2 && looks[0] > 0) {
        combatant->orderAppearanceId(looks[0]);
        combatant->setDressId(looks[1]);
        combatant->SetForceAppearance(true);
        co_await owner->get<ActorSwaps>()->collChangeAppearance();
    }
    for (int32_t i = 0; i < FRAMES; ++i) co_await nextFrame();
    if (!owner) co_return;
    if (combatant->IsTDAppearance()) {
        // The order for the look is taken back before the film plays, although the look stays on.
        // playWhole() calls the same swap again at the end, which then no longer finds it forced.
        combatant->setDressId(-1);
        combatant->SetForceAppearance(false);
    }
    // giveWay() had turned these voices off for the loading; they come on just before the film,
    // whose blows need them.
    room<BattleVoices>().setDamageVoiceFlg(true);
    FlipAll(owner->IsEnemy());
    room<BattleActors>().setupCameraFov(BattlePerformance::DefaultFov);
    wakeTargets(*owner, true);
    room<BattlePopUps>().clear();
    co_await player.play();
}
void BattleDevices::giveWay(BattleActorControl& owner, bool isGiving) {
    auto& actors = room<BattleActors>();
    perf().bgPerf->setCutNodeNoble(isGiving);
    // The two directions aren't mirror images: the beginning silences the damage voices, which
    // show() turns on again, while the end turns off those of the targets.
    isGiving ? room<BattleVoices>().setDamageVoiceFlg(false) : room<BattleVoices>().setDamageTargetVoiceFlg(false);
    owner.fbxcomponent().changeActiveEffect(!isGiving);
    owner.get<ActorAuras>()->LoopEffectSwitchInUltimar(!isGiving);
    if (isGiving) perf().fmManager->SetVariables("NPACTOR", &owner.gameObject());
    // Each actor's kind of shadow changes first, then all shadows are brought up to date together.
    for (auto actor : actors.all()) actor->get<ActorLooks>()->changeShadowType(isGiving);
    actors.UpdateAllShadow();
}
// The devices of some wake those who sleep, as long as they play.
void BattleDevices::wakeTargets(BattleActorControl& owner, bool isAwake) {
    auto combatant = owner.BattleSvtData();
    if (!isAwake) combatant->isSleepWaitMode = combatant->isSleepWaitModeReady;
    auto record = owner.get<ActorMotions>()->ActionData();
    int32_t svt = isAwake ? combatant->getSvtId() : owner.getActorSvtId();
    // The constants are numbered from 1 and read until one holds -1, so ids behind that mark don't
    // count. Without a record there are no targets and the loop isn't entered.
    for (int32_t i = 1, id; record; ++i) {
        id = ConstantMaster::getValue("TEMPORARY_IGNORE_SLEEP_MODE_FOR_TREASURE_DEVICE_SVT_ID_" + std::to_string(i));
        if (id == -1) return;
        if (id != svt) continue;
        for (int32_t target : record->getTargetIds()) {
            auto actor = perf().getServantActor(target);
            auto sleeper = actor ? actor->BattleSvtData() : nullptr;
            // On the way in it takes targets that sleep now, on the way out those that carry the
            // mark set below. That mark is how the end knows whom the device woke, so others
            // aren't put to sleep.
            if (!sleeper || !(isAwake ? sleeper->isSleepWaitMode : sleeper->isSleepWaitModeReady)) continue;
            sleeper->isSleepWaitMode = !isAwake;
            if (isAwake) sleeper->isSleepWaitModeReady = true;
            actor->get<ActorMotions>()->playAnimation("wait");
        }
    }
}
// The events of an enemy's device change the sides by themselves; the field hears of it, and auras keep their side.
void BattleDevices::FlipAll(bool isFlip) {
    // The camera is unmirrored for both sides; isFlip only chooses the field's event and, for an
    // enemy, the call for the auras.
    SetCameraFlip(false);
    perf().sendEventFieldMotion(isFlip ? "START_NP_ENEMY" : "START_NP_PLAYER");
    if (auto player = BattleSequenceManager::Instance(); player && isFlip) player->SetBattleTargetAuraFilip(false);
}
void BattleDevices::SetCameraFlip(bool flg) {
    if (auto camera = perf().actorcamera()) camera->isMirrored(flg);
}
void BattleDevices::ultimarWhiteInFade(float fadeTime, float uiFadeTime) {
    auto player = BattleSequenceManager::Instance();
    if (auto scene = player ? player->scene() : nullptr)
        scene->leave(scene->colour(), isUltimarWhiteInFlg ? fadeTime : 0);
    if (player) player->FadeBattleUI(uiFadeTime, 1);
}

// ---- speed
void BattleDevices::startUltimar(BattleActorControl& owner) {
    auto& combatant = *owner.BattleSvtData();
    speed_ = Speed::USUAL;
    // The first case that fits wins: somebody who plays his device for the first time and also has
    // a fixed speed gets the first-time speed. Unless it is forced, that one needs the option to
    // be off. When none fits, the speed stays as it is.
    if (combatant.IsOnlyFirstForcedOneSpeed() ||
        (!OptionManager::GetTDPlaySpeed() && combatant.CheckFirstNpPlay(data()))) {
        speed_ = Speed::FIRST_TIME;
        logic().SetTimeAccelerationFirst();
    } else if (combatant.IsNpEffectSpeedFix()) {
        speed_ = Speed::FIXED;
        logic().SetTimeAccelerationFix();
    } else if (data().systemflg_TdConstantvelocity) {
        speed_ = Speed::CONSTANT;
        logic().resetTimeAcceleration(false);
    }
}
void BattleDevices::endUltimar() {
    // Reading the mark also resets it, so a second call changes nothing. Each case takes back just
    // what startUltimar() did for it.
    switch (std::exchange(speed_, Speed::USUAL)) {
    case Speed::FIRST_TIME: logic().resetTimeFirstAcceleration(); break;
    case Speed::FIXED: logic().resetTimeFixAcceleration(); break;
    case Speed::CONSTANT: logic().setTimeAcceleration(false); break;
    case Speed::USUAL: break;
    }
}
void BattleDevices::SelfDeadInUltimar(BattleActorControl& actor) {
    auto& combatant = *actor.BattleSvtData();
    // Whoever lives or has guts left is shown again; only when both fail does he die silently.
    combatant.isAlive() || combatant.isGuts() ? actor.gameObject().isActive(true)
                                              : actor.get<ActorDeath>()->setSlientDead();
}
bool BattleDevices::checkTimeScaleTreasureDevice(In<BattleServantData> svt) const {
    return svt && svt->checkScriptValue("speed1_treasure_device", 1);
}
bool BattleDevices::checkTimeScaleDead(In<BattleServantData> svt) const {
    return svt && svt->checkScriptValue("speed1_dead", 1);
}
void BattleDevices::TdDelayEnd() {
    if (auto player = BattleSequenceManager::Instance()) player->sounds().TdDelayEnd();
}
void BattleDevices::playUltimar() {
    // No film is started here: the field's motion gets both events, ACTION_START first, and what
    // follows is up to it.
    perf().sendEventFieldMotion("ACTION_START");
    perf().sendEventFieldMotion("TEST_ULTIMAR");
}
void BattleDevices::startSkipDeadTemp() {
    data().systemflg_skipDeadtemp = true;
    logic().setTimeAcceleration(true);
}
}
