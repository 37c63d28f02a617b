// The player's time before he chooses cards: skills and command spells. And passive skills, wherever the battle asks
// for them.
#include "engine/core/log.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/graph.h"
#include "game/assets/asset_manager.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/enemy_mst_battle.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_command_spell_request.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"

namespace game {
static std::string digits(int32_t number, size_t count) {
    auto text = std::to_string(number);
    return std::string(count - std::min(count, text.size()), '0') + text;
}
void BattleLogic::destroyed() {
    releaseSpellEffects();
}

// ---- the player's time
void BattleLogic::selectTactical(std::string endproc) {
    perf->setPositionModeTac();
    bool hasTutorial =
        eventTutorial && eventTutorial->CheckHasTacticalPhaseTutorial(data->getDispWaveCount(), data->turnCount);
    if (hasTutorial || data->isTutorial()) endproc = "TUTORIAL";
    // Who comes back from the cards, or from a closed game, is in the same turn: its skills may be avenged.
    bool isSameTurn = bool(data->getCommandCriticals());
    for (auto& combatant : data->getFieldServantList())
        isSameTurn ? combatant->setOverKillTargetId(-1) : combatant->initTacticalFaze();
    aimAtTheLiving();

    bool isAfterDefeat = std::exchange(data->initturn, 0) == 1;
    bool isOver = isAfterDefeat && !data->checkAliveEnemys();
    if (isOver) endproc = "RESUME_CONT"; // whoever closes the game now finds the battle as the defeat left it
    if (data->tutorialId != 1 && !isOver) data->SaveTurnData();
    perf->startTac(endproc);
}
void BattleLogic::aimAtTheLiving() {
    updateEnemyTargetLogic(); // who came since may draw the attacks from the first
    auto target = data->getServantData(data->globaltargetId);
    if (!target || !target->isAlive(false)) logictarget->updateGlobalTarget();
}
void BattleLogic::goOnTactical() {
    aimAtTheLiving();
    perf->reViewTargetMarks();
    if (!std::ranges::equal(perf->GetBaseCommandCardData(), data->draw_commandlist)) {
        setDrawCard();
        perf->openCommandCard(false);
    }
    if (data->tutorialId != 1) data->SaveTurnData();
    sendFsmEvent("END_PROC");
}
void BattleLogic::endSelectSkillFaze() {
    int32_t tutorial = data->tutorialId, state = data->tutorialState;
    bool isScriptGoingOn = (tutorial == 1 && data->turnCount == 5 && state == -1) ||
                           (tutorial == 2 && data->turnCount == 2 && state == -1) ||
                           (tutorial == 3 && data->wavecount == 1 && data->turnCount == 1 && state == 0);
    if (!isScriptGoingOn) sendFsmEvent(data->testMode ? "PLAY_TREASUREARMS" : "END_ABILITYFAZE");
}
bool BattleLogic::isTimingUseSkill() {
    if (!perf->isReady() || (data->tutorialId == 3 && data->wavecount == 1 && data->turnCount == 1)) return false;
    return fsm->state() == "wait_tuto" || fsm->state() == "Faze_Tactical";
}

// ---- skills
void BattleLogic::wantUseSkill(In<BattleSkillInfoData> skill, int32_t ptTarget, int32_t subTarget) {
    if (auto hub = CommonUI::Instance()) hub->CloseTutorialArrowMark();
    tmp_useSkill = UseSkillObject{skill, subTarget == -1 ? Ids{ptTarget} : Ids{ptTarget, subTarget}};
    sendFsmEvent("SELECT_SKILL");
}
void BattleLogic::checkSkillTarget() {
    act_useSkill = tmp_useSkill;
    data->ResetPerformedVals();
    data->ResetFreshBuffList();
    sendFsmEvent("END_PROC");
}
void BattleLogic::useSkill() {
    auto skill = act_useSkill.value().skillInfo;
    if (auto owner = data->getPlayerServantData(skill->svtUniqueId)) {
        owner->useSkill(skill);
    } else {
        data->useMasterSkill(skill);
        if (data->IsShowMasterSkillCutIn()) perf->playMasterCutIn();
    }
    perf->playActionSkill(skill);
    setTimeAcceleration(false);
    perf->setTargetChangeActive(false);
    auto tasks = logicSkill->taskSkill(skill, act_useSkill->ptTarget, {}, false).copy();
    auto entries = make<BattleLogicTask>();
    entries->setCheckEntryFunction();
    tasks.add(entries);
    actOneBattleTask(tasks);
}
// How the stars on the cards change after the skill.
void BattleLogic::checkStarDirection() {
    using Type = FuncList::TYPE;
    auto& skills = table<SkillMaster>();
    if (!act_useSkill || !skills.getEntityFromId(act_useSkill->skillInfo->skillId())) return sendFsmEvent("SKIP");
    auto did = [this](Type type) { return data->CheckPerformedFuncType(type); };
    auto types = table<ConstantStrMaster>().GetValueArray("STAR_REFRESH_BUFF_TYPE");
    const char* event = "SKIP";
    if (did(Type::REPLACE_MEMBER) || did(Type::PT_SHUFFLE) || did(Type::CARD_RESET) ||
        data->CheckFreshBuffDataList(orEmpty(types)))
        event = "REFRESH_DIRECTION";
    else if (did(Type::GAIN_STAR))
        event = "ADD_DIRECTION";
    else if (did(Type::LOSS_STAR))
        event = "RECOVERY_DIRECTION";
    else
        return sendFsmEvent(event);
    perf->setRefreshStarsFlg(false);
    sendFsmEvent(event);
}
void BattleLogic::endSkill() {
    updateEnemyTarget(false);
    perf->updateCommandCard();
    perf->checkRedrawCommandCard();
    perf->endActionSkill();
    resetTimeAcceleration(false);
    perf->setTargetChangeActive(true);
    data->SaveTurnData();
    bool isTutorial = data->tutorialId == 2 && data->tutorialState == 5;
    if (isTutorial) data->tutorialState = 10;
    sendFsmEvent(isTutorial ? "TUTORIAL" : "END_PROC");
}

// ---- command spells
std::string BattleLogic::GetCommandSpellAssetName(int32_t id) const {
    return "CommandSpellEffect/" + GetCommandSpellPrefabName(id);
}
std::string BattleLogic::GetCommandSpellPrefabName(int32_t id) const { return "ef_commandspell" + digits(id, 4); }

// Goes on when the effect has begun; at once where it can't be shown.
void BattleLogic::playSpellEffect(int32_t imageId, int32_t count, std::function<void()> shown) {
    auto name = GetCommandSpellAssetName(imageId);
    auto begin = whileAlive([this, imageId, count, shown](const Ref<AssetData>& entry) {
        auto seed = entry ? entry->GetObject<GameObject>(GetCommandSpellPrefabName(imageId)) : nullptr;
        if (auto effect = createObject(seed, perf->popupParent())) {
            if (auto player = effect->getBelow<ClipPlayer>()) player->play("ef_commandspell_" + digits(count, 2));
        }
        shown();
    });
    bool isLoading = perf->popupParent() && AssetManager::isExistAssetStorage(name) &&
                     AssetManager::loadAssetStorage(name, AssetManager::LoadEndDataHandler(begin));
    if (isLoading)
        spellEffects_.push_back(name);
    else
        shown();
}
void BattleLogic::releaseSpellEffects() {
    for (auto& name : std::exchange(spellEffects_, {})) AssetManager::releaseAssetStorage(name);
}
void BattleLogic::useCommandSpell(int32_t commandSkillId, int32_t ptTargetId) {
    tmp_usecommandspell = CommandSpellData{commandSkillId, ptTargetId};
    sendFsmEvent("SELECT_COMMANDSPELL");
}
void BattleLogic::actCommandSpell() {
    actData = tmp_usecommandspell;
    perf->playActionSkill(nullptr);
    auto player = UserGameMaster::getSelfUserGame();
    playSpellEffect(player->SpellImageIdBattle(), player->getCommandSpell(), [this] {
        perf->playMasterCommandSpellCutIn();
        setTimeAcceleration(false);
        perf->setTargetChangeActive(false);
        Tasks tasks;
        try {
            tasks = logicSkill->taskCommandSpell(actData->commandSkillId, 1, {actData->ptTargetId});
        } catch (const std::exception& failure) { // without an effect
            engine::log::error(std::string("a command spell: ") + failure.what());
        }
        if (tasks.isEmpty()) sendFsmEvent("END_PROC"); // its beginning, which no task tells
        actOneBattleTask(tasks);
    });
}
// Until the server has heard of it, the device remembers what it was going to be told.
void BattleLogic::connectCommandSpell() {
    resetTimeAcceleration(false);
    BattleData::setContinueBattleFlg(3, false);
    BattleData::setCommandSpellIdBattle(actData->commandSkillId, false);
    data->SaveTurnData();
    if (!perf->hasServer()) return callBackCommandSpell("ok");
    auto request = NetworkManager::getRequest<BattleCommandSpellRequest>(
        whileAlive([this](const std::string& reply) { callBackCommandSpell(reply); }));
    if (connCammdSpellRetryFlg && request->beginRetryRequest(false)) return;
    request->beginRequest(data->battle_ent->id, actData->commandSkillId, data->waveClearNeedTurn,
                          data->GetContinueCount(), true);
}
void BattleLogic::callBackCommandSpell(const std::string& reply) {
    if (reply == "ng") {
        connCammdSpellRetryFlg = true;
        sendFsmEvent("NG");
    } else if (reply == "ok") {
        data->SuccessContinue();
        connCammdSpellRetryFlg = false;
        BattleData::setCommandSpellIdBattle(0, false);
        BattleData::setContinueBattleFlg(0, true);
        sendFsmEvent("OK");
    }
}
void BattleLogic::openConnectErrorDialog() {
    auto hub = CommonUI::Instance();
    if (!hub) return sendFsmEvent("END_PROC");
    hub->OpenNotificationDialog(text("BATTLE_DIALOG_USECOMMANDSPELL_ERROR_TITLE"),
                                text("BATTLE_DIALOG_USECOMMANDSPELL_ERROR_CONF"),
                                std::function<void()>(whileAlive([this] { sendFsmEvent("END_PROC"); })));
}
void BattleLogic::endCommandSpell() { run(answering(finishCommandSpell(), "END_PROC")); }
Task BattleLogic::finishCommandSpell() {
    data->SaveTurnData();
    while (!perf->isAnyVoiceFinish()) co_await nextFrame();
    perf->updateCommandCard();
    perf->checkRedrawCommandCard();
    perf->setTargetChangeActive(true);
    releaseSpellEffects();
    perf->endCommandSpell();
    sendFsmEvent("END_PROC");
}
void BattleLogic::StartEnemyCommandSpellEffect() {
    playSpellEffect(data->enemyMasterInfo->commandSpellIconId, data->getEnemyMasterCommandSpellCnt(), [this] {
        ++data->enemyMasterCommandSpellUseCnt;
        auto record = perf->currentAction();
        perf->playEnemyMasterCutIn(record ? record->motionname : "");
    });
}

// ---- whom the player aims at
int32_t BattleLogic::setTargetIndex(int32_t index) { return data->setTargetIndex(index); }
int32_t BattleLogic::getTargetId() const { return data->GetTargetId(); }
int32_t BattleLogic::getTargetIndex(int32_t index) const {
    auto& slots = data->e_entryid;
    return index >= 0 && size_t(index) < slots.size() ? slots[size_t(index)] : -1;
}
void BattleLogic::updateEnemyTarget(bool isTargetChange) {
    updateEnemyTargetLogic();
    if (isTargetChange) updateGlobalTarget();
    perf->reViewTargetMarks();
}

// ---- passive skills: those of the lowest priority first, equal ones as they were collected
void BattleLogic::runPassives(Skills skills, bool isShift) {
    if (skills.isEmpty()) return;
    std::stable_sort(skills.own().begin(), skills.own().end(),
                     [](auto& a, auto& b) { return a->priority < b->priority; });
    for (auto& skill : skills) logicSkill->actPassiveSkill(skill, isShift);
}
static Skills passivesOf(const Servants& combatants) {
    Skills skills = Skills::empty();
    for (auto& combatant : combatants) {
        for (auto& skill : combatant->getPassiveSkills()) skills.add(skill);
    }
    return skills;
}
// What came before anything is shown is shown from the start.
static void forgetUnshownBuffs(const Servants& combatants) {
    for (auto& combatant : combatants) combatant->BuffData()->unfixedBuffList = Ids::empty();
}
void BattleLogic::actPtPassiveSkill() {
    runPassives(passivesOf(data->player_datalist), false);
    forgetUnshownBuffs(data->player_datalist);
    forgetUnshownBuffs(data->enemy_datalist);
}
void BattleLogic::actEnemyPtPassiveSkill(int32_t actUniqueId, bool isShift) {
    auto combatants = data->enemy_datalist.copy();
    if (actUniqueId != 0) {
        auto one = data->getServantData(actUniqueId);
        combatants = one ? Servants{one} : Servants::empty();
    }
    runPassives(passivesOf(combatants), isShift);
    forgetUnshownBuffs(combatants);
    forgetUnshownBuffs(data->player_datalist);
}
void BattleLogic::actEnemyPassiveSkill(int32_t uniqueId) {
    if (auto combatant = data->getServantData(uniqueId)) runPassives(combatant->getPassiveSkills(), false);
}
void BattleLogic::actClassPassiveSkill(int32_t uniqueId) {
    auto combatant = data->getServantData(uniqueId);
    if (!combatant) return;
    Skills skills = Skills::empty();
    for (auto& skill : combatant->getPassiveSkills()) {
        if (skill->type == BattleSkillInfoData::TYPE::SERVANT_CLASS) skills.add(skill);
    }
    runPassives(skills, false);
}
}
