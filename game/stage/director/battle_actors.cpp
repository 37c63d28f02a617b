/*
 * Fills the three slots of each side with actors and empties them again, moves the field between
 * its two layouts, sets the fields of view and plays a combatant's change of form or bars. The two
 * slot arrays are the shared state: loadActor() and deleteActor() write them, and the lookups,
 * motions and shadows read them. A wave or a returning party runs as a coroutine that clears
 * slots, waits for assets, builds actors and only then lets the battle go on. Shifts and bar
 * changes take their data from the director's current action and end by sending an event to the
 * actor's graph.
 */
#include "game/stage/director/battle_actors.h"
#include "engine/scene/graph.h"
#include "engine/scene/resources.h"
#include "engine/view/camera.h"
#include "engine/view/screen.h"
#include "game/assets/asset_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_logic.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/actor_swaps.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/director/battle_banners.h"
#include "game/stage/director/battle_drops.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_reports.h"
#include "game/stage/field/battle_action_camera.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/ui/common/busy_sign.h"

namespace game {
using Gauge = BattleActionData::BaseShiftGaugeData;
// The field's graph calls initActionBattle by name, so it has to be registered here.
FIELDS(BattleActors)
CALLABLE(BattleActors, initActionBattle)

using Place = FieldMotionManager::GET_TYPE;

// ---- looking up
static BattleActorControl* actorOn(GameObject* object) { return object ? object->get<BattleActorControl>() : nullptr; }
// Empty slots, and objects without a BattleActorControl, are left out, so a position in the result
// is not a slot number. The result is a snapshot: deleting an actor afterwards doesn't take him
// out of it.
std::vector<BattleActorControl*> BattleActors::all() const {
    std::vector<BattleActorControl*> found;
    for (auto slots : {&p_actorlist, &e_actorlist}) {
        for (auto& object : *slots) {
            if (auto actor = actorOn(object)) found.push_back(actor);
        }
    }
    return found;
}
GameObject* BattleActors::getServantObject(int32_t uniqueId) const {
    for (auto actor : all()) {
        if (actor->checkID(uniqueId)) return &actor->gameObject();
    }
    return nullptr;
}
// An index outside 0 to 2 gives null just as an empty slot does, so callers need one test for
// both.
GameObject* BattleActors::getServantObjectFromIndex(int32_t index, bool isEnemy) const {
    auto& slots = isEnemy ? e_actorlist : p_actorlist;
    return index >= 0 && size_t(index) < SLOTS ? slots[size_t(index)].get() : nullptr;
}
int32_t BattleActors::getServantIndex(const GameObject* searchObj, bool isEnemy) const {
    // The test of searchObj ends the loop at once for null. Without it null would equal the first
    // empty slot, and nobody would be found standing there.
    for (int32_t slot = 0; searchObj && slot < int32_t(SLOTS); ++slot) {
        if (getServantObjectFromIndex(slot, isEnemy) == searchObj) return slot;
    }
    return -1;
}
int32_t BattleActors::getServantPosIndex(int32_t uniqueId) const {
    auto object = getServantObject(uniqueId);
    // He stands on one side at most, so at least one of the two lookups gives -1 and the larger is
    // his slot. An enemy in slot 2 gives max(0, -1, 2) = 2; somebody unknown gives 0, which can't
    // be told from slot 0.
    return std::max({0, getServantIndex(object, false), getServantIndex(object, true)});
}
GameObject* BattleActors::getDefaultTargetPosObject(int32_t index, bool isEnemy) const {
    return perf().fmManager->GetTransform(isEnemy ? Place::ENEMY_POP_POINT : Place::PLAYER_POP_POINT, index);
}
// The place of the same slot in one of the two layouts: the tactical one while cards are chosen,
// else the default one.
GameObject* BattleActors::placeOf(int32_t slot, bool isEnemy, bool isTactical) const {
    if (!isTactical) return getDefaultTargetPosObject(slot, isEnemy);
    return perf().fmManager->GetTransform(isEnemy ? Place::ENEMY_TACTOCAL : Place::PLAYER_TACTICAL, slot);
}

// ---- slots
bool BattleActors::loadActor(int32_t slot, bool isEnemy) {
    auto& director = perf();
    // The slot is emptied before anything else, so loading into an occupied slot replaces the
    // actor, and a slot whose entry is gone ends up empty although false is returned.
    deleteActor(slot, isEnemy);
    if (slot < 0 || size_t(slot) >= SLOTS) return false;
    // A negative entry means that nobody stands in the slot.
    int32_t id = data().getEntryIdArray(isEnemy)[size_t(slot)];
    auto combatant = id < 0 ? nullptr : data().getServantData(id);
    if (!combatant) return false;
    auto& fields = *director.fmManager;
    // He is made at his side's pop point and not at his slot's place. Getting him there is left to
    // enter() or to the field's motion.
    auto object = createObject(director.actorTemplate, director.root_field,
                               fields.GetTransform(isEnemy ? Place::POP_ENEMY : Place::POP_PLAYER));
    auto actor = actorOn(object);
    if (!actor) throwMissing("actor template");
    // From here on the lookups find him, also for what the calls below may ask of this class.
    side(isEnemy)[size_t(slot)] = object;
    object->layerOfAll(layerOf("Battle2D"));
    actor->setPerformance(director);
    isEnemy ? actor->setTypeEnemy() : actor->setTypePlayer();
    actor->setID(id);
    actor->setServantData(combatant);
    isEnemy ? actor->setDirRight() : actor->setDirLeft();
    object->get<ActorAuras>()->setAddAura(combatant);
    actor->setCriteriaPos();
    actor->setCamera(director.actorcamera());
    auto camera = director.actorcamera();
    // The motions get the camera and its state machine as objects, and null where the director has
    // none.
    object->get<ActorMotions>()->setMotionlist(camera ? &camera->gameObject() : nullptr,
                                               director.camerafsm ? &director.camerafsm->gameObject() : nullptr,
                                               director.commonMotionTemplate);
    actor->setMyStage(isEnemy ? fields.GetEnemyStage() : fields.GetPlayerStage());
    actor->setEnemyStage(isEnemy ? fields.GetPlayerStage() : fields.GetEnemyStage());
    actor->SetBillBoardGroup(combatant->GetBillBoardGroup());
    // Graphs count from 1: slot 0 of the enemies is the variable ENEMY1. deleteActor() builds the
    // same name to clear it, so the two must change together.
    fields.SetVariables((isEnemy ? "ENEMY" : "PLAYER") + std::to_string(slot + 1), object);
    if (combatant->deckSvt) // else he is only to be looked at
        isEnemy ? director.statusPerf->setEnemyParam(slot, combatant, object)
                : director.statusPerf->setPlayerParam(slot, combatant);
    if (isEnemy && combatant->isShiftServant() && logic().eventTutorial)
        logic().eventTutorial->OnBreakGuageEnemyAppeared();
    return true;
}
// The status panel is cleared first and in any case, even if no actor stands in the slot. The
// result tells only whether there was an actor to destroy.
bool BattleActors::deleteActor(int32_t slot, bool isEnemy) {
    isEnemy ? perf().statusPerf->deleteEnemyStatus(slot) : perf().statusPerf->deletePlayerStatus(slot);
    if (slot < 0 || size_t(slot) >= SLOTS) return false;
    // The slot is emptied before the object is destroyed, so no lookup finds an actor who is on
    // his way out.
    auto gone = std::exchange(side(isEnemy)[size_t(slot)], nullptr);
    if (!gone) return false;
    // The graph's variable is set to null too, else the field's motions would still point at the
    // destroyed object.
    perf().fmManager->SetVariables((isEnemy ? "ENEMY" : "PLAYER") + std::to_string(slot + 1), (GameObject*)nullptr);
    destroy(gone.get());
    return true;
}
void BattleActors::clear() {
    // Unloading needs the servant data that the actors hold, so it is done for both sides before
    // the first slot is emptied.
    for (auto actor : all()) perf().unloadServantSet(actor->BattleSvtData(), true);
    for (int32_t slot = 0; slot < int32_t(SLOTS); ++slot) deleteActor(slot, false), deleteActor(slot, true);
}
void BattleActors::leaveBody(BattleActorControl& body) {
    for (int32_t slot = 0; slot < int32_t(SLOTS); ++slot) {
        auto part = actorOn(getServantObjectFromIndex(slot, body.IsEnemy()));
        // Only living parts on the fallen body's own side are freed. Dead ones stay attached to
        // it.
        if (!part || !part->isPartOfAnother() || !part->BattleSvtData()->isAlive()) continue;
        auto& object = part->gameObject();
        // The position is read before the parent changes and written back after, so that he starts
        // his step back from where he hung and doesn't jump.
        auto place = object.position();
        object.parent(perf().root_field); // its size and the way it looks are its own again
        object.position(place);
        if (auto shadow = part->get<ActorLooks>()->ShadowObj()) shadow->isActive(true);
        // He steps back to the default place of his own slot, not to that of the body.
        part->get<ActorMotions>()->motion_BackStep({.target = getDefaultTargetPosObject(slot, body.IsEnemy()),
                                                    .hight = 0.2f,
                                                    .pos = BattleActorControl::POS::CENTER});
    }
}
// Target and home are both set to the place before the motion starts, so the motion already finds
// where it leads. With an empty slot or no place nothing happens, and no motion is played.
void BattleActors::enter(int32_t slot, bool isEnemy, GameObject* place, const std::string& motion) {
    auto actor = actorOn(getServantObjectFromIndex(slot, isEnemy));
    if (!actor || !place) return;
    actor->setTargetObject(place);
    actor->setCriteriaPos(place);
    actor->get<ActorMotions>()->playMotion(motion);
}
void BattleActors::call(int32_t slot, GameObject* master, const std::string& motion) {
    auto object = getServantObjectFromIndex(slot, true);
    // The caller is put into the motion graph before enter() starts the motion, which may read it
    // from its first step.
    if (object) object->get<ActorMotions>()->setVariable("SummonMasterObject", master);
    // The layout is asked for at the moment of the call, so the newcomer goes to where the others
    // stand now.
    enter(slot, true, placeOf(slot, true, perf().isPositionTactical()), motion);
}
// This only starts the motions. The slots stay filled until loadPt() empties them, and nothing
// here waits for the steps to end.
void BattleActors::stepOutPT() {
    auto exit = perf().fmManager->GetTransform(Place::POP_PLAYER);
    for (auto& object : p_actorlist) {
        if (object)
            object->get<ActorMotions>()->motion_BackStep(
                {.target = exit, .hight = 0.2f, .pos = BattleActorControl::POS::CENTER});
    }
}
void BattleActors::loadPt(std::function<void()> callback) { run(reloadParty(std::move(callback))); }
Task BattleActors::reloadParty(std::function<void()> callback) {
    // The old party goes first, and each one's assets are let go while his actor can still tell
    // whose they are.
    for (int32_t slot = 0; slot < int32_t(SLOTS); ++slot) {
        if (auto actor = actorOn(p_actorlist[size_t(slot)])) perf().unloadServantSet(actor->BattleSvtData(), false);
        deleteActor(slot, false);
    }
    // The entries are read anew, so whoever has changed places in the meantime comes in with the
    // right assets.
    for (int32_t id : data().getEntryIdArray(false)) {
        if (id != -1) perf().preLoadServantSet(data().getPlayerServantData(id));
    }
    // checkLoad() is true while something is still loading. Without this wait the actors would be
    // built before their assets are there.
    co_await until([] { return !ServantAssetLoadManager::checkLoad(); });
    for (int32_t slot = 0; slot < int32_t(SLOTS); ++slot) {
        // Only filled slots walk in, and to the tactical places, since cards are dealt next.
        if (loadActor(slot, false)) enter(slot, false, placeOf(slot, false, true), "MOTION_CHANGE");
    }
    // The cards are drawn once the whole party stands, and the callback comes last, so it finds
    // both ready.
    logic().setDrawCard();
    Call(callback);
}

// ---- waves
Task BattleActors::loadWave() {
    // Both flags go up before the first wait, so isBusy() is true from the start. The one for
    // enemies falls as soon as they stand, the other when everything for the wave is there.
    isBusyLoadNStage = isBusyLoadEnemyActor = true;
    auto busy = data().isFirstStage() ? BusySign() : BusySign(ConnectMark::Mode::LOAD); // the first has tips to read
    for (int32_t slot = 0; slot < int32_t(data().getEntryIdArray(true).size()); ++slot) {
        // A frame is given up only for an actor really made; empty entries cost none.
        if (loadActor(slot, true)) co_await nextFrame(); // one a frame
    }
    // A wave may list fewer enemies than there are slots. With two entries slot 2 is emptied here,
    // else somebody from the wave before would stay in it.
    for (int32_t slot = int32_t(data().getEntryIdArray(true).size()); slot < int32_t(SLOTS); ++slot)
        deleteActor(slot, true);
    isBusyLoadEnemyActor = false;
    if (perf().statusPerf) perf().statusPerf->loadEnemyMaster();
    // Waits for the panels to finish loading; without a status panel the wait ends at once.
    co_await until([status = perf().statusPerf] { return !status || !status->isLoading(); });
    // Game speed is raised only for a wave whose start may be cut short. Otherwise it goes back to
    // 1, whatever the player has chosen.
    world().clock.scale = room<BattleBanners>().isEnableSkipStartQuest() ? data().systemflg_acceleration : 1;
    perf().updateFov();
    perf().updateView();
    // An id of 0 or less keeps the present background. A new one also changes the individuality
    // that goes with it.
    if (data().changeBgId > 0) {
        perf().changeBg(data().changeBgId, data().changeBgType);
        data().updateOverwriteBgIndividuality(data().changeBgId, data().changeBgType);
    }
    UpdateAllShadow();
    room<BattleBanners>().LoadStartBattleAsset();
    if (data().checkLimitTurn()) room<BattleReports>().loadLimitTurnAsset(data().turnEffectType);
    perf().reViewTargetMarks();
    // The banner's asset was asked for above. The wave counts as loaded only when it has come, so
    // that effectStartQuest() can show it at once.
    co_await until([this] { return !room<BattleBanners>().isBusy(); });
    isBusyLoadNStage = false;
}

// ---- the two layouts
// An enemy of several parts is seen from where the one stands that the player aims at.
std::string BattleActors::positionEvent(const std::string& event, bool isTactical) {
    if (!data().isMultiTargetBattle) return event;
    // The tactical view needs a part to look at, so a target is chosen first if there is none. The
    // index is read again below because this call may change it.
    if (isTactical && data().GetPositionIndex() == -1) logic().logictarget->updateGlobalTarget();
    static constexpr std::array PARTS{"_UP", "_CENTER", "_UNDER"};
    // An index of -1 becomes a huge size_t and fails the range test, so the plain event is sent.
    // With index 0 "ACTION_START" becomes "ACTION_START_UP", with 2 "ACTION_START_UNDER".
    auto part = size_t(data().GetPositionIndex());
    return part < PARTS.size() ? event + PARTS[part] : event;
}
void BattleActors::movePositionToBattle() {
    perf().sendEventFieldMotion(positionEvent("ACTION_START", false));
    perf().bgPerf->playBgAnimationOut();
    perf().setPositionModeBattle();
}
void BattleActors::InitActorPosition() { perf().sendEventFieldMotion(positionEvent("END_NP", false)); }
// The cards are reset before the field begins to move.
void BattleActors::movePositionToTactical() {
    perf().commandPerf->resetCommandCard();
    perf().sendEventFieldMotion(positionEvent("TACTICAL_START", true));
    perf().bgPerf->playBgAnimationIn();
    perf().setPositionModeTac();
}
void BattleActors::setInitpos() {
    for (auto actor : all()) actor->setCriteriaPos();
}
// Homes are taken from where everybody stands at that moment, so the graph must call this only
// when they have arrived.
void BattleActors::initActionBattle() {
    setInitpos();
    room<BattleDrops>().resetPopObject();
}

// ---- from how far
float BattleActors::GetMaxFov() const {
    // Indexed by npcSvtType: 0 to 2 give 40, 3 gives 50, and anything beyond the table is held to
    // the last entry.
    static constexpr std::array<float, 4> BY_SIZE{40, 40, 40, 50};
    auto stage = data().getStageEntity();
    // A value of the stage's own wins outright, even if it is smaller than what the combatants
    // would need.
    if (stage && stage->getCustomFOV() > 0) return stage->getCustomFOV();
    float most = BattlePerformance::DefaultFov;
    // The dead don't count, so once the last one of type 3 has fallen the next call may give a
    // narrower view. DefaultFov is the least that comes out here.
    for (auto& combatant : data().getServantList()) {
        if (!combatant->isDead())
            most = std::max(most, BY_SIZE[std::min(size_t(combatant->npcSvtType), BY_SIZE.size() - 1)]);
    }
    return most;
}
void BattleActors::setupCameraFov(float degrees) {
    // The value is kept before the rig is looked for, so currentFov() answers even when there is
    // no camera to set.
    currentFov_ = degrees;
    auto rig = perf().actioncamera;
    if (!rig || !rig->actorcamera) return;
    for (auto camera : {rig->actorcamera.get(), rig->middleCamera.get()}) {
        if (camera) camera->fieldOfView(degrees);
    }
    // The front camera stays at the default whatever is asked for, so what it shows keeps its
    // size.
    if (rig->frontcamera) rig->frontcamera->fieldOfView(BattlePerformance::DefaultFov);
}
void BattleActors::UpdateAllShadow() {
    for (auto actor : all()) actor->get<ActorLooks>()->UpdateShadow();
}

// ---- a combatant changes
void BattleActors::shift(bool isShift, const std::string& eventName) {
    auto record = perf().currentAction();
    auto before = record ? record->getShiftServant() : nullptr;
    // The actor is looked up by the servant recorded for the shift if there is one, else by the
    // one who acts. If he isn't found nothing is sent, not even END_LOAD.
    auto object = record ? getServantObject(before ? before->uniqueId : record->actorId) : nullptr;
    if (!object) return;
    // A change without a recorded servant has nothing to swap, so the graph is told END_LOAD at
    // once and can go on. A shift goes through the swap even without one.
    if (isShift || before)
        run(object->get<ActorSwaps>()->colShiftServant(before, isShift, record->ShiftGauge(), eventName));
    else
        object->get<ActorMotions>()->sendEventFSM("END_LOAD");
}
// Gives null for a shift by skill and where no servant is recorded; callers then leave out the
// panel's effect and do the rest.
static BattleServantParamComponent* panelOfShift(BattlePerformance& perf) { // a skill shows another way
    auto record = perf.currentAction();
    auto before = record && !record->isSkillShift ? record->getShiftServant() : nullptr;
    return before ? perf.statusPerf->GetSvtParamComponent(before->uniqueId) : nullptr;
}
void BattleActors::playShiftEffect() {
    if (auto panel = panelOfShift(perf())) panel->playShiftEffectBefore();
    perf().infoComp->hideOverGaugeMessage();
}
void BattleActors::playShiftServant() {
    if (auto panel = panelOfShift(perf())) panel->playShiftEffect();
    shift(true);
}
void BattleActors::playChangeServant() { shift(false); }

// ---- an enemy's bars rise or break
void BattleActors::PlayShiftGaugeChange(const std::string& eventName) {
    auto record = perf().currentAction();
    auto gauge = record ? record->ShiftGauge() : nullptr;
    if (!gauge) return;
    // The flag is up before the coroutine starts and falls at its end, so the gauge shows as
    // playing for the whole time.
    gauge->OnState(Gauge::PlayedStateFlag::SHIFT_GAUGE_MAIN);
    run(changeGauge(gauge, eventName));
}
// Gauge and event name are taken by value because the coroutine outlives the call that starts it;
// references could be gone after the first wait.
Task BattleActors::changeGauge(Ref<Gauge> gauge, std::string eventName) {
    constexpr double RISES = 1.5, BREAKS = 0.533;
    auto panel = Ptr<BattleServantParamComponent>(perf().statusPerf->GetSvtParamComponent(gauge->TargetId));
    gauge->InitShiftHpPos();
    bool isRise = gauge.as<BattleActionData::UpShiftGaugeData>() != nullptr;
    // The next bar is asked for after each one, and null ends the loop. The panel may vanish
    // during any wait, hence the tests of it here and after the pause.
    for (auto bar = gauge->GetHpData(); bar && panel; bar = gauge->GetHpData()) {
        BattleServantHpShiftComponent::EffectData effect{gauge->MainEffectPrefix()};
        panel->InitNextTdGauge();
        gauge->OnNotUpdateState(Gauge::NotUpdateFlag::TD_GAUGE);
        if (isRise)
            panel->PlayUpShiftEffect(bar->PlayGaugeIndex, float(RISES), effect);
        else
            panel->PlayShiftEffectGeneral(bar->PlayGaugeIndex, {Gauge::BeforeEffectPrefix});
        // The pause lets the first effect play out before the HP move. A rise waits the same 1.5
        // seconds that its effect was given, a break about half a second.
        co_await seconds(isRise ? RISES : BREAKS);
        if (!panel) break;
        isRise ? panel->ShowShiftIcon(bar->MaxGaugeIconIndex) : panel->PlayDownShiftEffect(bar->PlayGaugeIndex, effect);
        SoundManager::playSe("Battle", "ba30");
        co_await runHp(panel, bar);
    }
    // Reached also when the panel was missing or went away, so the flag never stays up and the
    // graph still hears its event.
    gauge->OffState(Gauge::PlayedStateFlag::SHIFT_GAUGE_MAIN);
    auto actor = eventName.empty() ? nullptr : perf().getServantActor(gauge->TargetId);
    if (actor) actor->get<ActorMotions>()->sendEventFSM(eventName);
}
// All the ways within one bar's change take a second and a half together.
Task BattleActors::runHp(Ptr<BattleServantParamComponent> panel, Ref<ShiftHpData> bar) {
    constexpr double TOGETHER = 1.5;
    double whole = 0;
    // The sum is needed first, since each way gets its share of the time by its part of the whole.
    // MovePer of 1 and 3 gives 0.375 and 1.125 seconds.
    for (auto& way : bar->HpDetailList) whole += double(way.MovePer());
    for (auto& way : bar->HpDetailList) {
        if (way.IsHpChange && panel) panel->UpdateShiftChange(bar->CurGaugeIndex);
        double time = whole > 0 ? TOGETHER * double(way.MovePer()) / whole : 0, begun = world().clock.realTime;
        for (double part = 0; part < 1 && panel;) {
            // A way without time is finished in one step, which also avoids dividing by zero. The
            // cap at 1 keeps a slow frame from running past the end.
            part = time > 0 ? std::min(1.0, (world().clock.realTime - begun) / time) : 1;
            // From 1000 to 400 HP, half the time shows 1000 - 300 = 700. The last step has part 1
            // and so lands exactly on EndHp.
            panel->UpdateShiftGaugeChangeHp(way.StartHp + int32_t(std::lround(part * (way.EndHp - way.StartHp))),
                                            way.MaxHp);
            // No frame is given up after the last step, so the next way begins in the same frame.
            if (part < 1) co_await nextFrame();
        }
    }
}
void BattleActors::PlayShiftGaugeChangeServant(const std::string& eventName) { shift(true, eventName); }
}
