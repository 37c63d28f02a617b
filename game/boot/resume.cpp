/*
 * Decides where a player lands after the login, looking for an open battle first, then a story,
 * then a reserved battle, and opening the hub if there is none. Requests and dialogs answer
 * through callbacks that fill a shared value, and the tasks wait until it is filled. An
 * interrupted battle is resumed or given up with the server's knowledge before the scene changes.
 */
#include "game/boot/resume.h"
#include "game/battle/battle_data.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_command_spell_request.h"
#include "game/net/requests/battle_result_request.h"
#include "game/net/requests/battle_resume_request.h"
#include "game/net/requests/battle_use_continue_request.h"
#include "game/publisher/accounting_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/story/script_manager.h"
#include "game/story/talk_script_info.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/triple_button_dlg_component.h"

namespace game {
using Text = std::string;
static constexpr int32_t Retreat = 3; // how a battle ended

static bool isInTutorial() { return !TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END); }

// Sends what `begin` begins and waits for its result.
template<class Request, class Begin> static Task send(std::shared_ptr<Text> result, Begin begin) {
    // Emptiness means that no answer is there yet. A former result has to go first, and an empty
    // reply is turned into ng, or the wait would end too early or not at all.
    result->clear();
    begin(*NetworkManager::getRequest<Request>([result](auto& text) { *result = text.empty() ? "ng" : text; }));
    co_await until([result] { return !result->empty(); });
}

static void enterHub() {
    // Clears the note of a pending continue, so that it is not repeated in a later battle.
    BattleData::setContinueBattleFlg(0, true);
    MeridelSceneManager::transitionScene(SceneList::Type::Terminal);
}

// A continue that was being paid for when the game ended: the server carries it out once.
static Task repeatContinue(std::shared_ptr<Text> result) {
    auto kind = BattleData::getContinueBattleFlg();
    auto battle = BattleData::getResumeBattleId();
    auto turns = BattleData::getWaveClearTurn();
    // At least 1 is sent, even if no count was saved.
    auto count = std::max(BattleData::loadContinueCount(), 1);
    // Kind 2 takes the spell from the constants; otherwise the one saved with the battle is used,
    // which matters for kind 3 alone.
    auto spell =
        kind == 2 ? ConstantMaster::getValue("GAME_OVER_COMMAND_SPELL_ID") : BattleData::getCommandSpellIdBattle();
    // The reply to the resume is still in here. If no request fits the kind, the empty text leads
    // to the return below instead of an old ok.
    result->clear();
    if (kind == 1)
        co_await send<BattleUseContinueRequest>(result, [&](auto& r) { r.beginRequest(battle, turns, count); });
    else if (kind == 2 || (kind == 3 && battle > 0 && spell > 0))
        co_await send<BattleCommandSpellRequest>(result,
                                                 [&](auto& r) { r.beginRequest(battle, spell, turns, count, true); });
    // On any other answer the flag and the saved spell stay, so the continue remains noted as
    // pending.
    if (*result != "ok") co_return;
    BattleData::setCommandSpellIdBattle(0, false);
    BattleData::setContinueBattleFlg(0, true);
    BattleData::saveContinueCount(BattleData::loadContinueCount() + 1);
}

static Task resumeBattle(int64_t battleId) {
    auto ui = CommonUI::Instance();
    auto result = std::make_shared<Text>();
    AccountingManager::SetEnableStore(true);
    if (ui) ui->SetLoadMode(ConnectMark::Mode::LOAD_TIP);
    co_await send<BattleResumeRequest>(result, [&](auto& request) {
        request.beginRequest(battleId, BattleData::getSavedQuestId(), BattleData::getSavedQuestPhase(),
                             BattleData::getWaveClearTurn());
    });
    // The reservation is used up whatever the server answered, so a refused battle is not tried
    // again at each login.
    BattleData::setReserveResumeBattle(false, 0, 0);
    // Without the server's consent or without a local save there is no battle to go back to, and
    // the hub opens.
    if (*result == "ng" || !BattleData::isSaved()) {
        if (ui) ui->SetLoadMode(ConnectMark::Mode::DEFAULT);
        enterHub();
        co_return;
    }
    // Comes after the resume was accepted and before the battle scene, which opens even if the
    // continue fails.
    if (BattleData::getContinueBattleFlg() > 0) co_await repeatContinue(result);
    MeridelSceneManager::transitionScene(SceneList::Type::Battle);
}

static Task giveBattleUp() {
    auto result = std::make_shared<Text>();
    co_await send<BattleResultRequest>(result, [](auto& request) {
        auto none = List<int32_t>::empty();
        request.beginRequest(BattleData::getResumeBattleId(), Retreat, 0, "", "", {}, none, {}, {}, 0,
                             BattleData::getWaveClearTurn(), 0, {}, {}, {},
                             BattleData::GetSavedServantCommonFlagDict());
    });
    // Deleted only when an answer has come: if the game ends during the wait, the next login still
    // finds the battle. The answer itself is not looked at, so an ng ends in the hub as well.
    BattleData::deleteSaveData();
    enterHub();
}

static Task resumeTalk(Ref<TalkScriptInfo> talk) {
    using Clicked = TripleButtonDlgComponent::ResultClicked;
    auto ui = CommonUI::Instance();
    // Stays false when nobody is asked, as in the tutorial: the story then begins without a jump.
    bool isGoingOn = false;
    if (ui && !isInTutorial()) {
        // Shared with the callback, so it stays valid for as long as either side holds it.
        auto answer = std::make_shared<std::optional<Clicked>>();
        ui->OpenTripleButtonDlg("", LocalizationManager::Get("TALKRESUME_CONFIRM_MESSAGE"),
                                LocalizationManager::Get("TALKRESUME_CONFIRM_CANCEL"),
                                LocalizationManager::Get("TALKRESUME_CONFIRM_RESTART"),
                                LocalizationManager::Get("TALKRESUME_CONFIRM_LINE"),
                                [answer](Clicked c) { *answer = c; });
        co_await until([answer] { return answer->has_value(); });
        ui->CloseTripleButtonDlg();
        if (**answer == Clicked::CANCEL) {
            // Without this the same question would return at the next login.
            ScriptManager::DeleteContinueData();
            enterHub();
            co_return;
        }
        // Only RIGHT asks for the jump; the remaining button plays the story from its beginning.
        isGoingOn = **answer == Clicked::RIGHT;
    }
    talk->SetJump(isGoingOn);
    bool isOverMap =
        talk->talkType == TalkType::BATTLE_BEFORE_WITH_MAP || talk->talkType == TalkType::NOBATTLE_QUEST_WITH_MAP;
    // Stories over the map are left with TerminalPramsManager and played by way of the hub, so the
    // talk has to be stored before the scene changes. Others go directly to their own scene.
    if (isOverMap) {
        TerminalPramsManager::TalkScriptInfo = talk;
        enterHub();
    } else {
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::BattleScript, MeridelSceneManager::FadeType::WHITE,
                                                    talk);
    }
}

Task resumeOrEnterHub() {
    auto ui = CommonUI::Instance();
    // A battle goes before a story, and the return at the end of this block keeps the story from
    // being looked at.
    if (auto battle = BattleData::getResumeBattleId(); battle > 0) {
        auto isResumed = std::make_shared<std::optional<bool>>();
        if (ui && !isInTutorial()) {
            ui->OpenConfirmDialog("", LocalizationManager::Get("BATTLERESUME_CONFIRM_MESSAGE"),
                                  LocalizationManager::Get("BATTLERESUME_CONFIRM_DECIDE"),
                                  LocalizationManager::Get("BATTLERESUME_CONFIRM_CANCEL"),
                                  [isResumed](bool isDecide) { *isResumed = isDecide; });
            co_await until([isResumed] { return isResumed->has_value(); });
            ui->CloseConfirmDialog();
        }
        // No value means that no dialog was opened: in the tutorial, or without a ui, the battle
        // is resumed unasked.
        if (isResumed->value_or(true))
            co_await resumeBattle(battle);
        else
            co_await giveBattleUp();
        co_return;
    }
    // A story that cannot be restored counts as none. The reserved battle after it is resumed with
    // -1, because no battle id was found above.
    auto talk = ScriptManager::GetTalkResumeInfo();
    if (talk && talk->IsRestorable())
        co_await resumeTalk(talk);
    else if (BattleData::isReserveResumeBattle())
        co_await resumeBattle(-1);
    else
        enterHub();
}
}
