/*
 * Keeps a story's place around a quest: which story it is, which step comes next and how the
 * battle ended. A place is built from ids, a battle's setup or a saved record, moves on through
 * ProceedQuestTalkPhase, and goes back into a record through GetInfoForSave. When a saved place is
 * taken up again, IsRestorable tells whether it can still be told, and SetJump chooses between the
 * line read last and an earlier beginning. The line and the resume info are held by ScriptManager,
 * so moving on or refusing to restore changes its data too.
 */
#include "game/story/talk_script_info.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/sound/bgm_manager.h"
#include "game/story/script_manager.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(TalkScriptSaveInfo, resumeVer, wId, qId, pId, talkType, talkPhase, winLoseInfo, bSetupInfo)

TalkScriptInfo::TalkScriptInfo(const TalkScriptSaveInfo& saved)
    : wId(saved.wId),
      qId(saved.qId),
      pId(saved.pId),
      talkType(TalkType(saved.talkType)),
      talkPhase(QuestTalkPhase(saved.talkPhase)),
      winLoseInfo(saved.winLoseInfo) {
    // The setup is rebuilt as an object of its own; a record without one leaves the field null.
    if (saved.bSetupInfo) bSetupInfo = make<BattleSetupInfo>(*saved.bSetupInfo);
}
TalkScriptInfo::TalkScriptInfo(int32_t warId, int32_t questId, int32_t phase, TalkType type, QuestTalkPhase talkPhase,
                               int32_t winLose, WinResult winResult)
    : wId(warId),
      qId(questId),
      pId(phase),
      talkType(type),
      talkPhase(talkPhase) {
    setWinLoseInfo(winLose, winResult);
}
TalkScriptInfo::TalkScriptInfo(int32_t warId, int32_t questId, int32_t phase, TalkType type, int32_t winLose,
                               WinResult winResult, bool isPlayedScript)
    : TalkScriptInfo(warId, questId, phase, type, QuestTalkPhase::NONE, winLose, winResult) {
    SetBasePhaseOfType(type, isPlayedScript);
}
TalkScriptInfo::TalkScriptInfo(Ref<BattleSetupInfo> setup, TalkType type, int32_t winLose, WinResult winResult,
                               bool isPlayedScript)
    : TalkScriptInfo(setup->warId, setup->questId, setup->questPhase, type, winLose, winResult, isPlayedScript) {
    // The delegated constructor reads the ids through setup, which therefore must not be null and
    // is moved only afterwards.
    bSetupInfo = std::move(setup);
}

// ---- how the battle ended
void TalkScriptInfo::setWinLoseInfo(int32_t winLose, WinResult winResult) {
    if (winLose != 1) {
        winLoseInfo %= WinResultMultiplicationValue;
        return;
    }
    bool isSpecial = winResult == WinResult::TimeLimit || winResult == WinResult::Lose;
    // Two facts share one integer: the remainder by 100 says that it was won, the quotient says
    // how. A result numbered 3 would be stored as 301; 301 % 100 gives back 1, and 301 / 100 gives
    // 3.
    winLoseInfo = int32_t(isSpecial ? winResult : WinResult::Normal) * WinResultMultiplicationValue + 1;
}
WinResult TalkScriptInfo::winResult() const {
    if (isLose()) return WinResult::None;
    auto result = WinResult(winLoseInfo / WinResultMultiplicationValue);
    return result == WinResult::Lose || result == WinResult::TimeLimit ? result : WinResult::Normal;
}

// ---- steps
void TalkScriptInfo::SetBasePhaseOfType(TalkType type, bool isPlayedScript) {
    switch (type) {
    case TalkType::BATTLE_BEFORE:
    case TalkType::NOBATTLE_QUEST:
        // A script that was already played lets the story start at BEFORE_BATTLE_BATTLE_DEMO, past
        // the two phases before it.
        talkPhase =
            isPlayedScript ? QuestTalkPhase::BEFORE_BATTLE_BATTLE_DEMO : QuestTalkPhase::BEFORE_BATTLE_QUEST_START;
        break;
    case TalkType::BATTLE_AFTER: talkPhase = QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO; break;
    case TalkType::NOTMEETS_COND: talkPhase = QuestTalkPhase::BEFORE_BATTLE_QUEST_START; break;
    // Wars' openings and endings and the two kinds told over the map land here;
    // ProceedQuestTalkPhase leaves NONE as it is.
    default: talkPhase = QuestTalkPhase::NONE;
    }
}
// Both ends count, and the order in which QuestTalkPhase is declared decides what lies between.
static bool isBetween(QuestTalkPhase phase, QuestTalkPhase first, QuestTalkPhase last) {
    return phase >= first && phase <= last;
}
bool TalkScriptInfo::isPhaseBeforeBattle() const {
    return isBetween(talkPhase, QuestTalkPhase::BEFORE_BATTLE_QUEST_START, QuestTalkPhase::BEFORE_BATTLE_AFTER_DEMO);
}
bool TalkScriptInfo::IsConsumeAfterBattleWin() const {
    return QuestMaster::HasFlag(qId, QuestEntity::Flag::ACT_CONSUME_BATTLE_WIN);
}
static bool isAfterBattle(QuestTalkPhase phase) {
    return isBetween(phase, QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO, QuestTalkPhase::AFTER_BATTLE_BATTLE_DEMO2);
}
void TalkScriptInfo::ProceedQuestTalkPhase() {
    // The remembered line belongs to the step that is ending. With restoreLine off as well,
    // GetJumpLine gives -1 for the next one.
    ScriptManager::DeleteLineInfo();
    BgmManager::SetMute(false);
    restoreLine = false;
    // GO_TO_BATTLE and GO_TO_TERMINAL lie outside both ranges, so the count halts there: 4 becomes
    // 5, and a further call keeps 5.
    if (isPhaseBeforeBattle() || isAfterBattle(talkPhase)) talkPhase = QuestTalkPhase(int32_t(talkPhase) + 1);
}
bool TalkScriptInfo::isOnJumpablePhase() const {
    return talkPhase == QuestTalkPhase::BEFORE_BATTLE_BEFORE_DEMO ||
           talkPhase == QuestTalkPhase::BEFORE_BATTLE_AFTER_DEMO ||
           talkPhase == QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO ||
           talkPhase == QuestTalkPhase::AFTER_BATTLE_AFTER_DEMO;
}

// ---- going on
int32_t TalkScriptInfo::GetJumpLine() const { return restoreLine ? ScriptManager::GetLastLineInfo() : -1; }
void TalkScriptInfo::SetJump(bool isJump) {
    restoreLine = isJump;
    if (isJump) {
        isTitleResume = true;
        return;
    }
    if (talkType == TalkType::WAR_PROLOGUE) pId = 0;
    // The story goes back to the first step of the half it was in, before or after the battle.
    if (isPhaseBeforeBattle()) talkPhase = QuestTalkPhase::BEFORE_BATTLE_QUEST_START;
    if (isAfterBattle(talkPhase)) talkPhase = QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO;
}
bool TalkScriptInfo::IsRestorable() const {
    auto& quests = table<QuestMaster>();
    // The scripts' names may come from a branch quest, while the checks of clearing and opening
    // times still use qId.
    auto story = quests.getScriptQuestId(ScriptManager::GetCachedSelectedBranchQuestId(qId, pId));
    auto isThere = [](const std::string& label) { return ScriptManager::IsExistScriptFile(label); };
    bool hasScript = true;
    if (talkType == TalkType::BATTLE_AFTER) // kept before the server has agreed that it was won
        hasScript = CondType::IsQuestPhaseClear(userId(), qId, pId, -1, false) &&
                    (isThere(ScriptManager::GetScriptName_BattleEnd2(story, pId, winResult())) ||
                     isThere(ScriptManager::GetScriptName_BattleEnd(story, pId, winResult())));
    if (talkType == TalkType::BATTLE_BEFORE)
        hasScript = isThere(ScriptManager::GetScriptName_BattleStart(story, pId)) ||
                    isThere(ScriptManager::GetScriptName_BattleStart2(story, pId));
    auto quest = quests.getEntityFromId(qId);
    if (hasScript && quest && quest->IsOpenByTime(false)) return true;
    // A refusal lasts, although the method is const: what was kept for going on is deleted.
    ScriptManager::DeleteTalkResumeInfo();
    return false;
}
Ref<TalkScriptSaveInfo> TalkScriptInfo::GetInfoForSave() const {
    auto saved = make<TalkScriptSaveInfo>();
    saved->resumeVer = TalkResumeVersion;
    saved->wId = wId;
    saved->qId = qId;
    saved->pId = pId;
    // Both enums are saved as numbers, so inserting a value before others would change what
    // existing records mean.
    saved->talkType = int32_t(talkType);
    saved->talkPhase = int32_t(talkPhase);
    saved->winLoseInfo = winLoseInfo;
    if (bSetupInfo) saved->bSetupInfo = bSetupInfo->GetInfoForSave();
    return saved;
}
}
