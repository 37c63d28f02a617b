// How a battle ends: won, lost, given up or out of time, and what the server hears of it.
#include "engine/core/world.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/format_text.h"
#include "game/common/kinds/shop_kinds.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_result_request.h"
#include "game/publisher/ad_manager.h"
#include "game/sound/se_manager.h"
#include "game/story/script_manager.h"
#include "game/story/talk_script_info.h"
#include "game/ui/common/common_ui.h"

namespace game {

// Decides whether a battle is over and steers its end through events to the state machine; while
// it goes on, the caller's own event is answered instead. The win, lose and retire steps write the
// outcome into data, which connectBattleResult then reads to build the report. The reply comes
// back through callbackRequest, which keeps it in resultstring for StartShowResult. Defeats can
// also lead to an offer to continue or to a closing dialog, and the callbacks of those dialogs
// carry the flow on.
void BattleLogic::checkEndBattle(std::string endproc, bool checkTurn) {
    perf->SetActiveTutorialDialogMask(false);
    resetTimeAcceleration(false);
    perf->setTargetChangeActive(true);
    if (data->testMode) { // both have shown what they can, or nobody is left to see it
        bool isOver = checkTurn || data->isEndBattle() || !data->checkAlivePlayers() || !data->checkAliveEnemys();
        return isOver ? sendFsmEvent("BACK_TO_TEST") : perf->answer(endproc);
    }
    // Comes before any look at who stands, so such a win counts even with the whole party down.
    if (data->isWinBattleNotRelatedSurvivalStatus()) return sendWinBattleEvent(getForceEndWinReason());
    if (!data->checkAlivePlayers()) {
        // When both sides are down it is a defeat, except against a super boss.
        if (!data->checkAliveEnemys() && data->isSuperBossBattle()) return sendWinBattleEvent(WinResult::Normal);
        auto lose = [this] {
            data->isBattleResultLoseQuestClear() ? sendLoseRetireClearEvent() : sendFsmEvent("EVENT_LOSE");
        };
        // If there are enemy drops to deal with, the defeat is handed to dropForced to follow
        // them; otherwise it is sent at once.
        return CheckEnemyDropItemAll() ? void(run(answering(dropForced(lose), "EVENT_LOSE"))) : lose();
    }
    if (data->isEndBattle())
        return data->isLoseBattle() ? sendFsmEvent("EVENT_LOSE") : sendWinBattleEvent(getForceEndWinReason());
    if (!data->checkAliveEnemys()) return sendWinBattleEvent(WinResult::Normal);
    if (checkTurn && data->isTimeOver()) {
        // Set before the choice below, so it is in place for both outcomes. With a limitAct other
        // than 1 or 2 the battle goes on past its time.
        data->isTurnElapsedEndBattle = data->turnElapsedEndBattleFlag;
        if (data->limitAct == 1) return sendWinBattleEvent(WinResult::TimeLimit);
        if (data->limitAct == 2) return sendFsmEvent("EVENT_LOSE");
    }
    perf->answer(endproc);
}
WinResult BattleLogic::getForceEndWinReason() const {
    // Reasons for a battle that was ended as a win. A fallen leader or no enemy left is a normal
    // win; otherwise the forced flag among the player's entries decides between Lose and
    // TimeLimit. A win can therefore carry the reason Lose.
    if (data->isDeadLeader() || !data->checkAliveAllEnemy()) return WinResult::Normal;
    return data->isAliveEntriesByForcedFlag(data->p_entryid) ? WinResult::Lose : WinResult::TimeLimit;
}
void BattleLogic::sendWinBattleEvent(WinResult reason) {
    // Stored before the event goes out, so that whatever the event sets off finds the reason in
    // place.
    data->winResult = reason;
    sendFsmEvent("EVENT_WIN");
}
void BattleLogic::checkNextBattle(std::string) {
    // Done before the branch, so that the last wave is recorded like the ones before it.
    data->saveKnockdownEachWave();
    data->RenewTurnDamageRecord(); // a skill may win before the turn ends
    if (!data->existsNextBattle()) return sendFsmEvent("EVENT_ENDBATTLE");
    sendFsmEvent("EVENT_NEXTBATTLE");
}

// ---- giving up, and quests that a defeat ends well
void BattleLogic::playRetire() {
    // Where retreating clears the quest, this takes the same way as a defeat that does, and
    // PROC_RETIRE is not sent.
    data->isBattleRetreatQuestClear() ? sendLoseRetireClearEvent() : sendFsmEvent("PROC_RETIRE");
}
void BattleLogic::sendLoseRetireClearEvent() {
    perf->lineUpBeaten();
    data->isItemResultSkip = data->isLoseRetireClear = true;
    data->winResult = WinResult::Lose;
    sendFsmEvent("LOSE_RETIRE_CLEAR");
}
void BattleLogic::procRetire() {
    // The report reads the outcome and the turns from data, so both are set before it is sent.
    data->setResultRetire();
    data->SetUsedTurn();
    connectBattleResult();
}
void BattleLogic::procWin() {
    data->SetUsedTurn();
    data->setResultWin();
    world().clock.scale = data->systemflg_acceleration;
}
void BattleLogic::procLose() { data->setResultLose(); }
// The step for a defeat that gets a result screen. It uses the effect of a win and sets the clock
// as procWin does, which procLose leaves alone.
void BattleLogic::procLosePerformance() {
    perf->effectWinBattle();
    world().clock.scale = data->systemflg_acceleration;
}
void BattleLogic::procEndBattle() { // after the server has heard of it
    SeManager::StopSeAll(0.8f);
    BattleData::deleteSaveData();
}

// ---- the report
void BattleLogic::connectBattleResult() {
    // A copy, as the reason may be changed for the report while data keeps the one that was
    // decided.
    auto winResult = WinResult(data->getWinResult());
    auto& battle = *data->battle_ent;
    // Saved before the request goes out, and with the reason as decided, not with the None it may
    // become below.
    if (data->isResultWin()) {
        ScriptManager::SaveTalkResumeInfo(TalkScriptInfo(QuestMaster::GetWarIdByQuestId(battle.questId), battle.questId,
                                                         battle.questPhase, TalkType::BATTLE_AFTER,
                                                         QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO, 1, winResult));
    }
    // Without a server an empty reply is made up, and the flow goes on as if it had answered OK.
    if (!perf->hasServer()) return callbackRequest("{}");
    std::vector<BattleResultRequest::RaidResult> raids;
    std::vector<BattleResultRequest::SuperBossResult> bosses;
    for (auto& enemy : data->enemy_datalist) {
        int64_t hp = enemy->getNowHp(), maxHp = enemy->getMaxHp();
        if (enemy->isRaid) raids.push_back({enemy->uniqueId, data->getRaidDay(enemy->uniqueId), int32_t(maxHp - hp)});
        if (enemy->isSuperBoss) {
            // The boss may have started below its full hp, so the damage is counted from what was
            // left of it, and at most from maxHp. With 800 left of 1000 and 500 now, 300 is
            // reported.
            int64_t rest = std::min(maxHp, data->battle_info->getSuperBossNokoriHp(enemy->superBossId));
            bosses.push_back({enemy->uniqueId, enemy->superBossId, int32_t(rest - hp)});
        }
    }
    bool isDefeatWell = data->isBattleResultLoseQuestClear() || data->isBattleRetreatQuestClear();
    // A quest that is cleared by losing or retreating must not be reported as won with the reason
    // Lose.
    if (isDefeatWell && data->isResultWin() && winResult == WinResult::Lose) winResult = WinResult::None;
    auto record = Value::dictionary(), played = Value::array();
    for (auto& [name, value] : data->getQuestRecordJson()) record.set(name, value);
    for (auto& play : data->firstNpPlayList)
        played.add(Value::dictionary({{"userSvtId", play.userSvtId}, {"seqId", play.seqId}}));
    // The reply may come after this object is gone, hence whileAlive.
    NetworkManager::getRequest<BattleResultRequest>(
        whileAlive([this](const std::string& reply) { callbackRequest(reply); }))
        ->beginRequest(battle.id, data->win_lose, int32_t(winResult), "", data->getActionList(),
                       data->VoicePlayedList(), data->getAliveEnemys(), raids, bosses, data->turnCount,
                       data->waveClearNeedTurn, data->getQuestRecordType(), record, played,
                       data->getUsedEventMasterSkillDict(), BattleData::GetSavedServantCommonFlagDict());
}
void BattleLogic::callbackRequest(std::string reply) {
    // A failed request leaves resultstring as it was. Otherwise the reply is stored before OK is
    // sent, since the result screen needs it.
    if (reply == "ng") return sendFsmEvent("NG");
    resultstring = std::move(reply);
    sendFsmEvent("OK");
}
void BattleLogic::responseResultBattle() {
    BattleData::deleteSaveData();
    sendFsmEvent("END_PROC");
}
void BattleLogic::connectResultErrorDialog() {
    auto hub = CommonUI::Instance();
    // Without the shared UI nobody could close the dialog, so the event that closing it would send
    // goes out at once.
    if (!hub) return sendFsmEvent("END_PROC");
    // Some battles end behind the mask.
    hub->OpenNotificationDialogOnFade(text("BATTLE_DIALOG_RESULT_ERROR_TITLE"), text("BATTLE_DIALOG_RESULT_ERROR_CONF"),
                                      std::function<void()>(whileAlive([this] { sendFsmEvent("END_PROC"); })));
}
void BattleLogic::StartResultRequest(std::string) {
    if (data->getQuestId() == ConstantMaster::getValue("TUTORIAL_QUEST_ID1"))
        AdManager::DoEvent(AdstoreAction::EndSimulationBattle);
    sendFsmEvent("END_PROC");
}
void BattleLogic::StartShowResult(std::string endEvent) {
    bool isWithout = data->tutorialId == 1 || (!data->isResultWin() && !data->isDispLoseResult());
    // Nothing to show, so the event is answered here; otherwise it is passed on with the result
    // data.
    if (isWithout) return perf->answer(endEvent);
    perf->setResultData(resultstring, endEvent);
}

// ---- going on after a defeat
// Nobody pays for a battle that is lost whoever stands: its time is up, or it was ended.
void BattleLogic::startContinue(bool isProgress) {
    // Time being up counts only when isProgress is false; a battle ended as lost counts either
    // way.
    bool isLostAnyway =
        (!isProgress && data->limitAct == 2 && data->isTimeOver()) || (data->isEndBattle() && data->isLoseBattle());
    isLostAnyway || data->isNgContinue() ? ngContinueBattleLoseInfomation("NG") : perf->startContinue(isProgress);
}
void BattleLogic::ngContinueBattleLoseInfomation(std::string endEvent) {
    // With a result screen to come, that takes the place of the dialog, and endEvent is not used.
    if (data->isDispLoseResult()) return sendFsmEvent("LOSE_PERFORMANCE");
    OpenBattleLoseDlg(false, false, whileAlive([this, endEvent] { perf->answer(endEvent); }));
}
void BattleLogic::OpenBattleLoseDlg(bool isContinueable, bool isSelf, std::function<void()> callback) {
    auto hub = CommonUI::Instance();
    // The callback still has to run without a UI, or the battle would wait for good.
    if (!hub) return callback();
    auto title = text(isContinueable ? "BATTLE_DIALOG_RETIRE_TITLE" : "BATTLE_RAID_DIALOG_RETIRE_TITLE");
    auto message = text("BATTLE_DIALOG_RETIRE_CONF");
    // The first match wins: a deck without the user's own servants goes before the raid text, and
    // that before the one for time running out.
    if (data->IsDeckNoUserSvt())
        message = text("BATTLE_DIALOG_RETIRE_ONLY_NPC");
    else if ((!isContinueable || isSelf) && data->isRaidBattle())
        message = formatText(text("BATTLE_RAID_DIALOG_RETIRE_CONF"), raidBossName());
    else if (!isContinueable && data->isTimeOver() && data->checkAlivePlayers())
        message = text("BATTLE_DIALOG_TIME_OVER_CONF");
    if (auto assets = ServantAssetLoadManager::Instance()) assets->EndRetryTransition();
    hub->OpenNotificationDialog(title, message, std::move(callback), {.canMaskTouchClose = true});
}
std::string BattleLogic::raidBossName() const {
    for (auto& enemy : data->getFieldEnemyServantList()) {
        // The first raid enemy on the field gives the name; with none there, or one without a
        // name, the text gets an empty string.
        if (enemy->isRaid) return enemy->svtName.value_or("");
    }
    return "";
}
}
