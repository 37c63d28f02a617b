// The director's set-up, its share of the player's turn, and the way from the rules to the rooms.
#include "game/stage/director/battle_performance.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/scene/graph.h"
#include "engine/scene/tween.h"
#include "engine/view/camera.h"
#include "engine/view/collider.h"
#include "game/assets/asset_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_entity.h"
#include "game/effect/bill_board.h"
#include "game/effect/grab_pass.h"
#include "game/figure/flat_figure.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_turn_request.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/actor_death.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/actor_swaps.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/cards/card_choice.h"
#include "game/stage/cards/card_stars.h"
#include "game/stage/cards/hand_marks.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_banners.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_devices.h"
#include "game/stage/director/battle_drops.h"
#include "game/stage/director/battle_endings.h"
#include "game/stage/director/battle_fades.h"
#include "game/stage/director/battle_ground.h"
#include "game/stage/director/battle_hits.h"
#include "game/stage/director/battle_records.h"
#include "game/stage/director/battle_reports.h"
#include "game/stage/director/battle_root_component.h"
#include "game/stage/director/battle_voices.h"
#include "game/stage/effects/battle_effect_control.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/stage/field/battle_action_camera.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/panels/battle_performance_continue.h"
#include "game/stage/panels/battle_performance_enemy.h"
#include "game/stage/panels/battle_performance_master.h"
#include "game/stage/panels/battle_performance_player.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/master_buff_effect.h"
#include "game/stage/panels/skill_targets.h"
#include "game/ui/common/uncovered.h"

namespace game {
FIELDS(BattlePerformance, attackButton, bgPerf, effectcontrol, statusPerf, infoComp, commandPerf, contPerf, root_field,
       root_drop, popupTr, fadeoverTr, uibackeffectCamera, gimmickRoot, turnEffectRoot, cutinRootTr, cutinTargetTr,
       fadeObject, eventInfoPointGaugeRoot, tutorialDialogMask, actorTemplate)
CALLABLE(BattlePerformance, endSelectAbilityButton, clickTarget, clickTargetBody, longPressTarget, sendEventFieldMotion,
         endProc, loadUIEffect, setUIEffectCamera)

using Loader = ServantAssetLoadManager;

// ---- getting ready
void BattlePerformance::loadStorageObject(const Ref<AssetData>& common) {
    // The battle cannot be seen without its cameras, so a missing prefab is an error, not
    // something to skip. This has to run before Initialize, which uses actioncamera and the
    // over-gauge template.
    auto rig = createObject(common->GetObject<GameObject>("RootCameraPrefab"), &bgPerf->gameObject());
    if (!rig) throwMissing("RootCameraPrefab");
    rig->name("RootCameraPrefab");
    camerafsm = rig->get<StateMachine>();
    actioncamera = rig->get<BattleActionCamera>();
    actioncamera->Initialize(*this);
    bgPerf->actionCamera = actioncamera;
    Pass::SetCamera(actioncamera->actorcamera);
    commonMotionTemplate = common->GetObject<GameObject>("CommonMotion");
    overGaugeTemplate_ = common->GetObject<GameObject>("ef_overgauge01");
    effectcontrol->SetSpecialInvincibleObject(common->GetObject<GameObject>("ef_special_invincible"));
}
// Makes the field's graphs, the common ones in place 0 and the quest's motion in place 1. A
// missing bundle or prefab leaves its place null, and the manager is made all the same. Initialize
// needs that manager, so this comes before it.
void BattlePerformance::loadFieldMotion(const Ref<AssetData>& common, const Ref<AssetData>& motion) {
    FieldMotionManager::Motions fields;
    auto make = [&](const Ref<AssetData>& entry, const char* name) -> BattleFieldMotionComponent* {
        auto object = entry ? createObject(entry->GetObject<GameObject>("FieldMotionPrefab"), root_field) : nullptr;
        if (!object) return nullptr;
        object->name(name);
        return object->get<BattleFieldMotionComponent>();
    };
    fields[0] = make(common, "FieldMotionPrefab(common)");
    fields[1] = make(motion, "FieldMotionPrefab(motion)");
    fmManager = engine::make<FieldMotionManager>(fields, *this);
}
// Joins what loadStorageObject and loadFieldMotion have made, then sets up the panels. Both must
// have run, since neither the manager nor the action camera is checked here. Actors and the
// loader's list are emptied at this point, so initQuest, which fills them again, has to follow.
void BattlePerformance::Initialize() {
    fmManager->SetVariables("CameraFsm", camerafsm ? &camerafsm->gameObject() : nullptr);
    fmManager->SetVariables("BattleFSM", logic->fsm ? &logic->fsm->gameObject() : nullptr);
    if (camerafsm) camerafsm->set("FadeObject", fadeObject.get());
    if (auto middle = actioncamera->middleCamera.get()) bgPerf->bgRootCamera = &middle->gameObject();
    actioncamera->setNormalMode();
    statusPerf->Initialize(*this);
    infoComp->Initialize(*this, overGaugeTemplate_);
    contPerf->Initialize(*this);
    commandPerf->Initialize(*this);
    // The cards are created after commandPerf has been set up with this director, and before
    // initQuest prepares them for the quest.
    commandPerf->createCommandCard();
    if (attackButton) attackButton->isActive(false); // until it is the player's turn
    get<BattleActors>()->clear();
    get<BattleHits>()->initRandomVector();
    Loader::clearServantlist();
}
// Null until loadStorageObject has made the camera rig.
Camera* BattlePerformance::actorcamera() const { return actioncamera ? actioncamera->actorcamera.get() : nullptr; }
// Starts the loading for the quest but waits for none of it; isReady tells when it is through.
// What is loaded here for the master's skills and the command spells is given back in
// procEndQuest, so the two must be changed together.
void BattlePerformance::initQuest() {
    statusPerf->initQuest();
    commandPerf->initQuest();
    get<BattleReports>()->SetupEventInfoPointGauge();
    for (int32_t slot = 0; slot < int32_t(BattleActors::SLOTS); ++slot) loadPlayerActor(slot);
    for (auto& skill : data->getMasterSkillInfos()) skill->PreLoad();
    Loader::preloadCommandSpellAnyVoice();
    get<BattleGround>()->showFirst();
    // A negative id means that the quest has no machine; 0 is an id like others.
    if (int32_t gimmick = data->GetGimmickId(); gimmick >= 0) get<BattleGround>()->LoadGimmickData(gimmick);
}
// Returns at once. The rules hear endEventStr only when the coroutine has fetched everything and
// the screen is uncovered.
void BattlePerformance::LoadBattleAsset(const std::string& endEventStr) { run(LoadBattleSubAsset(endEventStr)); }
// Those in reserve are fetched now, so that nobody waits when they come.
Task BattlePerformance::LoadBattleSubAsset(std::string endEventStr) {
    // Both have to be idle: the loader of servants and the asset manager each keep work of their
    // own.
    auto isQuiet = [] { return !Loader::checkLoad() && !AssetManager::LoadIsBusy(); };
    auto pictures = UIMasterFigureRenderOld::GetAssetNameList(data->battleGenderType, data->getMasterEquipId());
    for (auto& combatant : data->getPlayerServantList()) {
        // Gathered for all of the party, also for those already on the field, before the check
        // below passes over the latter.
        for (int32_t id : orEmpty(combatant->GetHasSideEffectSkillEffectIds())) // marks on the panels
            pictures.push_back(BattleEffectUtility::GetSideEffectPath(id));
        if (combatant->isEntry) continue;
        preLoadServantSet(combatant);
        // One at a time: load, wait, release. The files are then in storage, while memory never
        // has to hold the whole reserve together. Releasing before the wait would give up what is
        // still loading.
        co_await until(isQuiet);
        unloadServantSet(combatant, false);
    }
    // Paths that the storage doesn't know are taken out first, and if nothing remains no download
    // is asked for.
    std::erase_if(pictures, [](auto& path) { return !AssetManager::isExistAssetStorage(path); });
    if (!pictures.empty()) AssetManager::downloadAssetStorage(pictures, {});
    co_await until(isQuiet);
    if (auto movie = data->getBattleFinishMovie()) {
        // Turns the download's callback into something to wait for, so the battle doesn't begin
        // before its closing movie is there.
        co_await engine::answer<Told>(
            [&](auto tell) { AssetManager::downloadAssetStorage("Movie/" + *movie, [tell](auto&) { tell(); }); });
    }
    co_await uncovered(); // until then the tip stays, and nobody misses how the battle begins
    // Comes last, because the rules go on as soon as they hear it.
    answer(endEventStr);
}
// Undoes what initQuest and the battle have loaded. Objects, actors and the ground go first and
// the bundles they were made from afterwards, with the loader's general release at the very end.
void BattlePerformance::procEndQuest() {
    get<BattleEndings>()->ClearObjForceDestroy();
    get<BattleReports>()->releaseAsset();
    get<BattleDevices>()->release();
    get<BattleActors>()->clear();
    bgPerf->ReleaseBg();
    bgPerf->ReleaseChangeBgAssets();
    get<BattleGround>()->releaseGimmickData();
    for (auto& skill : data->getMasterSkillInfos()) skill->UnLoad();
    Loader::unloadCommandSpellAnyVoice();
    auto effects = orEmpty(data->getLoadedCommonEffectPath(true));
    Loader::unloadTargetPathAssets({effects.begin(), effects.end()});
    Loader::unloadAssets();
}
// Does nothing when the director doesn't stand below a battle's root.
void BattlePerformance::leaveBattle() {
    if (auto scene = gameObject().getAbove<BattleRootComponent>()) scene->endQuest();
}
// True only when no room, panel or loader has work under way. endSelectAbilityButton refuses the
// button until then, so a room that gains waiting work of its own has to be added here, or the
// player could go on in the middle of it.
bool BattlePerformance::isReady() const {
    return !get<BattleActors>()->isBusy() && !get<BattleBanners>()->isBusy() && !get<BattleEndings>()->isBusy() &&
           !get<BattleReports>()->isBusy() && !get<BattleGround>()->isBusy() && !bgPerf->IsBusy() &&
           !IsStep4FieldMotion() && !Loader::checkLoad() && !commandPerf->isHandingOver() &&
           !statusPerf->masterPerf->isRetiring();
}

// ---- records
void BattlePerformance::perform(const Ref<BattleActionData>& record) { get<BattleRecords>()->play(record); }
void BattlePerformance::recordEnds(BattleActionData& record) { get<BattleRecords>()->ends(record); }

// ---- the player's turn
void BattlePerformance::startTac(Event event) {
    updateView();
    // The notice about the last turns belongs to a new turn. Whoever returns from the cards has
    // seen it, which isTacticalBackward records until the cards are chosen.
    if (!isTacticalBackward && data->checkLimitTurn()) get<BattleReports>()->playLimitTurnEffect();
    fmManager->SetTacticBg(true);
    istactical = true;
    reViewTargetMarks();
    // With no enemy left alive there are no cards to lay out, and the event is answered at once.
    // Otherwise the routine answers it once the cards are open.
    data->checkAliveEnemys() ? void(run(StartTacRoutine(event))) : answer(event);
}
Task BattlePerformance::StartTacRoutine(Event event) {
    co_await nextFrame();
    bool isNewTurn = data->IsCalcStar(); // else he has only come back from the cards
    // The stars are spread before the cards are registered, and the critical labels are reset
    // after it. On a return from the cards all three are left out, so the stars keep their places.
    if (isNewTurn) {
        spreadStars();
        registCommandCard(data->draw_commandlist);
        commandPerf->stars().ResetCardCriticalLabel();
    }
    // The same flag tells the cards whether to open with their stars, which they do only on a new
    // turn.
    openCommandCard(isNewTurn);
    co_await nextFrame();
    statusPerf->updateCriticalPoint();
    answer(event);
}
void BattlePerformance::playerTactics() {
    get<BattleFades>()->hide();
    reViewTargetMarks();
    statusPerf->modeTactical();
}
void BattlePerformance::endSelectAbilityButton() {
    auto state = logic->fsm->state();
    // A touch during loading or a running show is dropped, not kept for later.
    if (!isReady() || (state != "Faze_Tactical" && state != "wait_tuto")) return; // also where a guide allows no skills
    if (data->testMode) { // no card is to be chosen
        statusPerf->startSkill();
        statusPerf->modeAction();
    } else {
        commandPerf->setAtkButtonFlg(true);
        run(ActiveRoutine());
    }
    // Told in both cases; in test mode the panels have already changed to the action, and the
    // rules take it from there.
    logic->endSelectSkillFaze();
}
// The button that leads to the cards, whether it can be touched, and the small hand beside it.
void BattlePerformance::changeAttackButton(bool flg, bool use, bool card) {
    // The button stays active even when it fades out to 0, so the caller has to pass false for use
    // as well, or a button that nobody sees could still be touched.
    if (attackButton) {
        attackButton->isActive(true);
        AlphaTween::begin(*attackButton, 0.3f, flg ? 1 : 0);
        if (auto touch = attackButton->getBelow<Collider>(true)) touch->isEnabled(use);
    }
    commandPerf->hideCommandCard(card);
}
Task BattlePerformance::ActiveRoutine() {
    // As long as the fade in changeAttackButton, so the labels come when the button has finished
    // fading.
    co_await seconds(0.3);
    commandPerf->marks().SetLabelActive(true);
}
// The stage keeps its own account of the cards and must be told as well; the panel shows only what
// it is given here.
void BattlePerformance::registCommandCard(const Cards& cards) {
    BattleStage::registCommandCard(cards);
    commandPerf->registCommandCard(cards);
}
// The panels change to the command view before the cards are set, and the opening begins last,
// when the hand is complete.
void BattlePerformance::setCommandCard(const Cards& cards, int32_t maxCommand) {
    BattleStage::setCommandCard(cards, maxCommand);
    statusPerf->modeCommand();
    commandPerf->setCommandCard(cards, maxCommand);
    commandPerf->initOpen();
}
void BattlePerformance::openCommandCard(bool isWithStars) { commandPerf->openCommandCard(isWithStars); }
void BattlePerformance::updateCommandCard() {
    commandPerf->marks().updateCard();
    commandPerf->marks().updateBuffIcon();
    commandPerf->marks().updateCardMag();
}
void BattlePerformance::updateCardMag() { commandPerf->marks().updateCardMag(); }
void BattlePerformance::fadeOutAllCard() { commandPerf->fadeOutAllCard(); }
void BattlePerformance::UpdateRemainingCardBuff(int32_t playedCard) {
    commandPerf->marks().UpdateRemainingCardBuff(playedCard);
}
void BattlePerformance::playStarDirection(int32_t type) { commandPerf->stars().PlayStarDirection(type); }
void BattlePerformance::SetMasterBuffEffectData(const std::string& label, int32_t color, const Ids& effects) {
    statusPerf->masterPerf->get<MasterBuffEffect>()->setMasterBuffEffectData(label, color, effects);
}
void BattlePerformance::setRefreshStarsFlg(bool flg) { commandPerf->stars().setPrevStarsFlg(flg); }
GameObject* BattlePerformance::commandObject() { return &commandPerf->gameObject(); }
GameObject* BattlePerformance::statusObject() { return &statusPerf->gameObject(); }
void BattlePerformance::setBattleSpeed(float time) {
    // Outside the state in which records play, the request is ignored and the speed stays as it
    // was.
    if (logic->fsm->state() == "ActionBattle") logic->setBattleSpeed(time);
}
float BattlePerformance::getShowClassMagnification(In<BattleCommandData> command, In<BattleServantData> selfSvt,
                                                   In<BattleServantData> targetSvt) const {
    return logic->getClassMagnification(command, selfSvt, targetSvt, false);
}
void BattlePerformance::beginAttacks(const Ids& places) {
    statusPerf->modeAction();
    handOverCards(places);
}
// The flag is set first and stays until endSelectCommand, so the startTac that follows knows that
// this is the same turn and doesn't show the turn limit again.
void BattlePerformance::backTacticalMode() {
    isTacticalBackward = true;
    BattleStage::backTacticalMode();
    statusPerf->updateCriticalPoint();
    statusPerf->modeTactical();
    commandPerf->marks().SetLabelActive(false);
}
// The cards are chosen. In a raid the server is told of every turn; the battle doesn't wait for its answer.
void BattlePerformance::endSelectCommand() {
    fmManager->SetTacticBg(false);
    // From now on clickTarget refuses a change of target, and the next startTac counts as a new
    // turn.
    isTacticalBackward = istactical = false;
    // whileAlive guards against an answer that arrives when the director is gone. A result of "ng"
    // is dropped, and the panels keep the raid's last known state.
    if (data->isBattleTurnRequest() && hasServer())
        NetworkManager::getRequest<BattleTurnRequest>(whileAlive([this](const std::string& result) {
            if (result != "ng") EndRequestBattleTurn(result);
        }))->beginRequest(data->battle_ent->id);
}

void BattlePerformance::EndRequestBattleTurn(const std::string& result) {
    // A reply that isn't a dictionary, or whose raidInfo is absent or no array, changes nothing.
    auto reply = json::parse(result);
    auto list = reply.isDictionary() ? reply.find("raidInfo") : nullptr;
    if (!list || list->kind() != Value::Array) return;
    statusPerf->enemyPref->updateRaidInfos(JsonManager::DeserializeArray<BattleRaidInfo>(*list), false);
}

// ---- whom to aim at
void BattlePerformance::reViewTargetMarks() { statusPerf->setTargetParam(data->getServantData(data->globaltargetId)); }
void BattlePerformance::setOffTarget() { statusPerf->setOffTarget(); }
// A touch on the figure itself. It clears the mark of the name plate, so that clickTarget doesn't
// open the details, and counts only while isTargetChange allows it; a call to clickTarget itself
// isn't held to that.
void BattlePerformance::clickTargetBody(int32_t index) {
    IsCalledByEnemyNameUI = false;
    if (isTargetChange) clickTarget(index);
}
void BattlePerformance::clickTarget(int32_t index) {
    // Read and reset before the returns below, so that a refused touch on a plate isn't taken for
    // the origin of the next touch.
    bool isPlate = std::exchange(IsCalledByEnemyNameUI, false);
    // While details of an enemy or a servant are open, a touch is not meant for the field.
    if (!statusPerf->masterPerf->isCloseEnemyConf() || statusPerf->playerPerf->isOpenSvtConf()) return;
    if (!istactical || data->isTutorialclickTarget()) return; // a card is chosen already
    // The old target must be read first, as setTargetIndex may replace it. The declarations are
    // carried out from left to right, so they should not be swapped.
    int32_t before = logic->getTargetId(), rc = logic->setTargetIndex(index);
    if (rc == 1 && !data->isMultiTargetBattle) return; // nobody to aim at
    if (rc == 0) logic->checkSelectEnemyClick(index);
    // With rc 0 nothing has changed if the target's id is the same as before; otherwise the old id
    // is compared with the one that stands at this index.
    bool isSame = rc == 0 ? before == logic->getTargetId() : before == logic->getTargetIndex(index);
    // A second touch on the plate of whoever is already aimed at opens his details, like a long
    // press, and then the sound of a changed target is left out.
    if (isPlate && isSame) return longPressTarget(index);
    SoundManager::playSe("Battle", "ba18");
}
void BattlePerformance::longPressTarget(int32_t index) { statusPerf->masterPerf->showEnemyServant(index); }

// ---- questions
int32_t BattlePerformance::getQuestPhaseScript(const std::string& key, int32_t defaultValue) const {
    return data->getQuestPhaseScript(key, defaultValue);
}
// The record that the actor's own motion plays comes first, then the director's current one.
// Graphs of different actors can run at once, so the current record alone could be somebody
// else's. The result may be null.
Ref<BattleActionData> BattlePerformance::recordOf(GameObject* actObj) const {
    auto motions = actObj ? actObj->get<ActorMotions>() : nullptr;
    return motions && motions->ActionData() ? motions->ActionData() : currentAction();
}
// Without a record the list is empty, not null, so a graph can go through it unchecked.
Ids BattlePerformance::getFunctionList(GameObject* actObj) const {
    auto record = recordOf(actObj);
    return record ? record->getListFunctionIndex() : Ids::empty();
}
Ids BattlePerformance::getFunctionListEx(GameObject* actObj) const {
    auto record = recordOf(actObj);
    return record ? record->getListFunctionIndexEx() : Ids::empty();
}
// Goes through the enemies only. For an enemy these are his companions; for somebody on the
// player's side none is left out, as no id matches. Empty places are skipped.
std::vector<GameObject*> BattlePerformance::getOtherActorObjectList(const BattleActorControl& self) const {
    std::vector<GameObject*> others;
    for (auto& object : get<BattleActors>()->EnemyActorList()) {
        if (object && !object->get<BattleActorControl>()->checkID(self.uniqueID())) others.push_back(object);
    }
    return others;
}
GameObject* BattlePerformance::getFieldMotionObject(const std::string& name) const {
    return fmManager->GetGameObject(name);
}
GameObject* BattlePerformance::loadUIEffect(int32_t id) {
    auto effect = BattleEffectUtility::getEffectObject(id, &gameObject(), true);
    if (!effect) return nullptr;
    // Hung below the camera that draws it and given that camera's layer, with place and size reset
    // after the change of parent. It is shown only when all this is done.
    effect->parent(uibackeffectCamera);
    effect->localPosition({});
    effect->eulerAngles({});
    effect->localScale(Vec3(1));
    effect->layerOfAll(uibackeffectCamera->layer());
    effect->isActive(true);
    return effect;
}
void BattlePerformance::setStateString(int32_t uniqueId, const std::string& infotext) {
    auto combatant = data->getServantData(uniqueId);
    if (!combatant) return;
    combatant->setStateString(infotext);
    statusPerf->enemyPref->updateStateString();
}

// ---- events
void BattlePerformance::sendEventFieldMotion(const std::string& str) { fmManager->SendEvent(str); }
void BattlePerformance::sendLocalEventFieldMotion(const std::string& str) {
    // Graphs may send events before the field's motions are loaded; there is nobody to hear them
    // then, and they are dropped.
    if (fmManager) fmManager->SendEvent2ActiveFM(str);
}
void BattlePerformance::sendCameraEvent(const std::string& name) {
    if (actioncamera) actioncamera->sendMainEvent(name);
}

// ---- actors, for the rules
BattleActorControl* BattlePerformance::getServantActor(int32_t uniqueId) const {
    auto object = get<BattleActors>()->getServantObject(uniqueId);
    return object ? object->get<BattleActorControl>() : nullptr;
}
GameObject* BattlePerformance::getServantGameObject(int32_t uniqueId) {
    return get<BattleActors>()->getServantObject(uniqueId);
}
// Loads what a combatant needs before his actor is made: figure, voice, motions, camera, skills
// and devices. unloadServantSet gives back the figure, motions and skills with the same keys, so a
// change to one of them belongs in both.
void BattlePerformance::preLoadServantSet(In<BattleServantData> combatant) {
    if (!combatant) return;
    Loader::preloadServant(combatant->getActorSvtId(), combatant->getDispLimitCount(), combatant->overwriteSvtVoiceId,
                           combatant->getAppearanceId(), combatant->GetCommandCodeIds());
    Loader::preloadActorMotion(combatant->getWeaponGroup(false));
    Loader::preloadCameraAction(combatant->getCameraActionId());
    for (auto& skill : orEmpty(combatant->skillInfoList)) skill->PreLoad();
    get<BattleDevices>()->prepare(combatant);
}
void BattlePerformance::unloadServantSet(In<BattleServantData> combatant, bool isKept) {
    if (!combatant) return;
    // With isKept the loader may decide to hold on to a servant's figure. LoadBattleSubAsset
    // passes false, because it wants memory back at once; unloadDeckActor passes true.
    Loader::unloadServant(combatant->getActorSvtId(), combatant->getDispLimitCount(), combatant->overwriteSvtVoiceId, 0,
                          isKept && Loader::IsIgnoreUnloadServant(*combatant));
    Loader::unloadActorMotion(combatant->getWeaponGroup(false));
    for (auto& skill : orEmpty(combatant->skillInfoList)) skill->UnLoad();
    if (actioncamera) actioncamera->deleteCamera(combatant->getUniqueID(), combatant->getCameraActionId());
    Loader::unloadWeaponGroupEffect(combatant->getWeaponGroup(true), combatant->getEffectFolder());
}
// For somebody who has changed his form. It works from the values saved in the record, since the
// combatant himself may already carry the new ones, and releasing by those would hit the wrong
// assets.
void BattlePerformance::unloadServantSet(const BattleActionData::ShiftServant& before) {
    Loader::unloadServant(before.svtId, before.limit, before.overwriteSvtVoiceId);
    Loader::unloadActorMotion(before.weapon);
    if (actioncamera) actioncamera->deleteCamera(before.uniqueId, before.cameraId);
    Loader::unloadWeaponGroupEffect(before.weapon, before.effectFolder);
}
void BattlePerformance::reloadActor(int32_t uniqueId) {
    if (auto actor = getServantActor(uniqueId)) actor->get<ActorSwaps>()->reload();
}
void BattlePerformance::loadPlayerActor(int32_t slot) { get<BattleActors>()->loadActor(slot, false); }
void BattlePerformance::loadEnemyActor(int32_t slot) { get<BattleActors>()->loadActor(slot, true); }
void BattlePerformance::deletePlayerActor(int32_t slot) { get<BattleActors>()->deleteActor(slot, false); }
void BattlePerformance::deleteEnemyActor(int32_t slot) { get<BattleActors>()->deleteActor(slot, true); }
// The player's newcomer enters at his tactical place, an enemy at his place in battle;
// replaceEnemyActor differs in nothing else but the side.
void BattlePerformance::replacePlayerActor(int32_t slot) {
    get<BattleActors>()->enter(slot, false, entryPlace(false, slot, true), "MOTION_CHANGE");
}
void BattlePerformance::replaceEnemyActor(int32_t slot) {
    get<BattleActors>()->enter(slot, true, entryPlace(true, slot, false), "MOTION_CHANGE");
}
// isTactical picks the place and the motion together, so the actor recovers in the way that suits
// where he stands.
void BattlePerformance::continuePlayerActor(int32_t slot, bool isTactical) {
    get<BattleActors>()->enter(slot, false, entryPlace(false, slot, isTactical),
                               isTactical ? "MOTION_RECOVER_TAC" : "MOTION_RECOVER");
}
void BattlePerformance::unloadDeckActor(int32_t slot, In<BattleServantData> combatant) {
    // Those who remain on the field after death keep their actor and assets, and a missing
    // combatant leaves nothing to release. The servant whose id stands in the constants as
    // FOUR_PILLARS is kept as well.
    bool isStaying = !combatant || combatant->isDeadStand() || combatant->isDeadWait();
    if (isStaying || combatant->getSvtId() == ConstantMaster::getValue("FOUR_PILLARS")) return;
    // The actor goes before its assets, so that nothing on the field still uses what is released.
    get<BattleActors>()->deleteActor(slot, combatant->isEnemy);
    unloadServantSet(combatant, true);
}
void BattlePerformance::setCallMotion(int32_t slot, int32_t, int32_t callerId, const std::string& motion) {
    get<BattleActors>()->call(slot, getServantGameObject(callerId), motion);
}
GameObject* BattlePerformance::entryPlace(bool isEnemy, int32_t slot, bool isTactical) {
    return get<BattleActors>()->placeOf(slot, isEnemy, isTactical);
}
void BattlePerformance::partJoined(GameObject& part) {
    // A part that joins another body gives up its own shadow; otherwise the assembled figure would
    // cast one for each part.
    if (auto shadow = part.get<ActorLooks>()->ShadowObj()) shadow->isActive(false);
}
void BattlePerformance::bodyAssembled(GameObject& core) {
    if (auto billBoard = core.get<BillBoard>()) billBoard->isEnabled(true);
}
void BattlePerformance::playBackStepMotion(int32_t uniqueId) {
    if (auto actor = getServantActor(uniqueId))
        actor->get<ActorMotions>()->playNoActionDataMotion("MOTION_BACK", AFTER_BACK_STEP_INTERVAL);
}
// Only an enemy on the field can break; for others nothing is started and the answer is false, so
// the caller knows that no motion will follow.
bool BattlePerformance::playBreakOnBattle(int32_t uniqueId) {
    auto actor = getServantActor(uniqueId);
    if (!actor || !actor->IsEnemy()) return false;
    actor->get<ActorMotions>()->motion_BackStep(
        {.target = fmManager->GetTransform(FieldMotionManager::GET_TYPE::POP_ENEMY),
         .hight = 0.5f,
         .pos = BattleActorControl::POS::CENTER});
    return true;
}
void BattlePerformance::AddReservedEffectBuffIconId(int32_t uniqueId, int32_t iconId) {
    if (auto actor = getServantActor(uniqueId)) actor->get<ActorAuras>()->AddReservedEffectBuffIconId(iconId);
}
// The number of the wave isn't used; the room of the actors loads the wave without it.
void BattlePerformance::loadNStage(int32_t) { run(get<BattleActors>()->loadWave()); }
void BattlePerformance::setInitpos() { get<BattleActors>()->setInitpos(); }
void BattlePerformance::updateFov() { get<BattleActors>()->setupCameraFov(get<BattleActors>()->GetMaxFov()); }

// ---- shows, for the rules
void BattlePerformance::play(Effect effect, Event event) {
    auto& banners = *get<BattleBanners>();
    auto& endings = *get<BattleEndings>();
    auto& actors = *get<BattleActors>();
    switch (effect) {
    case Effect::QUEST_START: return banners.effectStartQuest();
    case Effect::QUEST_OVER: return banners.effectOverQuest();
    case Effect::RAIDATTACK: return get<BattleReports>()->startRaidDamage(event);
    case Effect::CHECK_RAIDATTACK: return get<BattleReports>()->checkRaidDamage(event);
    case Effect::BATTLE_START: banners.effectStartBattle(); break;
    case Effect::BATTLE_WIN: return endings.playWinMotion(event);
    case Effect::BATTLE_LOSE: return endings.playLoseMotion(event);
    case Effect::MOVE_NEXTBATTLE: return endings.moveNextBattle(event);
    case Effect::MOVE_ACTION: actors.movePositionToBattle(); break;
    case Effect::MOVE_TACTICAL: actors.movePositionToTactical(); break;
    case Effect::END_SELECTCOMMAND: endSelectCommand(); break;
    case Effect::UPDATE_VIEW: updateView(); break;
    case Effect::UPDATE_FOV: updateFov(); break;
    case Effect::PLAY_SHIFTSERVANT: return actors.playShiftServant();
    case Effect::PLAY_CHANGESERVANT: return actors.playChangeServant();
    case Effect::PLAY_CHANGEBG: return get<BattleGround>()->playChangeBg();
    case Effect::PLAY_SHIFTEFFECT: actors.playShiftEffect(); break;
    case Effect::PLAY_SHIFTGAUGECHANGE: return actors.PlayShiftGaugeChange(event);
    case Effect::PLAY_SHIFTGAUGECHANGE_SERVANT: return actors.PlayShiftGaugeChangeServant(event);
    case Effect::DOWNLOAD_ASSETBUNDLE: return LoadBattleAsset(event);
    default: break;
    }
    // Also reached by effects that have no case here.
    BattleStage::play(effect, event);
}
void BattlePerformance::endStartWave(Event event) { get<BattleBanners>()->endStartWave(event); }
void BattlePerformance::setFadeAnimationSpeed() { get<BattleBanners>()->setFadeAnimationSpeed(); }
void BattlePerformance::effectWinBattle() { get<BattleEndings>()->effectWinBattle(); }
void BattlePerformance::updateView() { statusPerf->updateView(); }
void BattlePerformance::updateStatus() { statusPerf->updateView(); }
void BattlePerformance::updateCriticalPoint() { statusPerf->updateCriticalPoint(-1, true); }
void BattlePerformance::playBgm(const std::string& name) {
    if (fmManager) fmManager->SetVariables("BgmName", logic->CurrentBgmName());
    // An empty name only tells the field's graphs which music the rules hold as current. Music
    // that is already playing isn't started again from its beginning.
    if (!name.empty() && SoundManager::getBgmName() != name) SoundManager::playBgm(name);
}
bool BattlePerformance::isAnyVoiceFinish() const { return get<BattleVoices>()->hasFinished(); }
// Null unless the current record is one for which isTypeTA holds.
Ref<BattleServantData> BattlePerformance::devicePlayer() {
    auto& record = currentAction();
    return record && record->isTypeTA() ? data->getServantData(record->actorId) : nullptr;
}
bool BattlePerformance::IsItemDrop() const { return get<BattleDrops>()->hasPopObjects(); }
void BattlePerformance::startMovePopObject() {
    get<BattleDrops>()->startMovePopObjects();
    statusPerf->updateView();
}
void BattlePerformance::scatterDrops(int32_t uniqueId) {
    if (auto actor = getServantActor(uniqueId)) actor->get<ActorDeath>()->startDropItem(true);
}
void BattlePerformance::changeBg(int32_t bgNo, int32_t bgType) {
    get<BattleGround>()->change({.bgNo = bgNo, .tp = bgType});
}
Value BattlePerformance::getBgSaveData() { return bgPerf->getSaveData(); }
void BattlePerformance::setBgSaveData(const Value& saved) { bgPerf->setSaveData(saved); }
void BattlePerformance::playActionSkill(In<BattleSkillInfoData>) { statusPerf->startSkill(); }
void BattlePerformance::endActionSkill() { statusPerf->endSkill(); }
void BattlePerformance::closeSelectWindows() { statusPerf->targets->close(); }
void BattlePerformance::playMasterCutIn() { get<BattleCutIns>()->playMasterCutIn(); }
void BattlePerformance::playAddition() { statusPerf->enemyPref->playAddition(); }
// There is nothing left to decide, and everybody is seen.
void BattlePerformance::lineUpBeaten() {
    statusPerf->startSkill();
    statusPerf->showParty(false);
    for (int32_t slot = 0; slot < int32_t(BattleActors::SLOTS); ++slot) {
        auto actor = get<BattleActors>()->getServantObjectFromIndex(slot, false);
        // Only x changes: slots 0, 1 and 2 stand at 1.75, 3.15 and 4.55, each keeping its height
        // and depth. An empty slot leaves a gap, since the place follows the slot and not the
        // number of those present.
        if (actor)
            actor->localPosition({1.75f + 1.4f * float(slot), actor->localPosition().y, actor->localPosition().z});
    }
}
void BattlePerformance::hideOverKillMessage() { infoComp->hideOverKillMessage(); }
void BattlePerformance::playEnemyMasterCutIn(const std::string& voice) {
    get<BattleCutIns>()->playEnemyMasterCutIn(voice);
}
void BattlePerformance::SetActiveTutorialDialogMask(bool isActive) {
    if (tutorialDialogMask) tutorialDialogMask->isActive(isActive);
}

// ---- after the battle
void BattlePerformance::setResultData(const std::string& reply, Event event) {
    TerminalPramsManager::ReceiveQuestEndReply(reply, data->isResultWin()); // the hub shows it afterwards
    using Flag = QuestEntity::Flag;
    auto& quest = data->getQuestEntity();
    // Notices of missions are let through again unless this phase of the quest forbids it. A quest
    // that isn't found counts as one that allows them.
    if (!quest || !quest->HasFlag(Flag::NO_DISPLAY_MISSION_NOTIFY, data->battle_ent->questPhase))
        MissionNotifyManager::Instance().EndPause(); // what the battle has fulfilled
    commandPerf->InitResult();
    commandPerf->fadeOutAllCard();
    statusPerf->modeAction();
    AlphaTween::begin(statusPerf->gameObject(), 0.3f, 0); // it is over
    // Without a result screen the event is answered right here. Otherwise the room of the endings
    // takes the reply and isn't given the event.
    data->isNoResult() ? answer(event) : get<BattleEndings>()->showResult(reply);
}
bool BattlePerformance::holdLimitTurnEffect() { return get<BattleReports>()->holdLimitTurnEffect(); }
void BattlePerformance::resumeLimitTurnEffect() { get<BattleReports>()->resumeLimitTurnEffect(); }
void BattlePerformance::playEventPoint(int32_t point) { get<BattleReports>()->PlayEventInfoPointGaugeEffect(point); }
void BattlePerformance::startContinue(bool isProgress) { contPerf->StartContinue(isProgress); }
void BattlePerformance::ask(const std::string& textKey, std::function<void(bool)> answered) {
    auto hub = CommonUI::Instance();
    // With no common interface there is nobody to ask, and the answer is no, given before this
    // call returns. Callers must be ready for that.
    if (!hub) return answered(false);
    hub->OpenConfirmDialog("", text(textKey), [answered](bool isYes) {
        // Closed before the answer is passed on, so that whoever receives it can ask the next
        // question. The interface is fetched anew, since it may have gone while the dialog was
        // open.
        if (auto ui = CommonUI::Instance()) ui->CloseConfirmDialog();
        answered(isYes);
    });
}
}
