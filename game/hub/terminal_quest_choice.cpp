// From the tap on a quest to its start: what the player lacks, what the quest says beforehand, and what he confirms.
#include "game/common/signed_in.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scroll_confirm_dialog.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/net/requests/top_login_request.h"
#include "game/quest/quest_check.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/movie_confirm_dialog.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"
#include <algorithm>
#include <charconv>

namespace game {
using Flag = QuestEntity::Flag;
using Consume = QuestEntity::ConsumeType;
// Leads a tapped quest through a row of gates, each of which either stops with a dialog or passes
// on to the next, until the event evGO_SELECT starts it. CheckQuestPlayable tests price, time,
// storage and cost, OpenConfirmDialogList shows the quest's messages, and CheckQuestStartDialog
// runs the tutorials and the last confirmation. Every wait for the player is a callback, so the
// path continues in the closing handler of a dialog and not after the call that opened it. After a
// price change or a recovery the checks begin again from the top. The chosen quest is shared
// through the static fields of TerminalPramsManager.
static void notice(const std::string& title, const std::string& message, std::function<void()> closed = {}) {
    if (auto ui = CommonUI::Instance())
        ui->OpenNotificationDialog(title, message, std::move(closed), {.canMaskTouchClose = true});
}

void ScrTerminalListTop::Click_Quest(const Ref<QuestInfo>& questInfo, int32_t listIndex) {
    // A row that carries an area board is no quest; it is handed on before any quest state is
    // touched.
    if (auto& board = questInfo->AreaBoardInfo()) {
        Click_Area(board, listIndex, false);
        return;
    }
    // Remembered even if the checks then refuse the quest.
    if (showingFolderWar) TerminalPramsManager::SetFolderLastClickedIdx(showingFolderWar->warId, listIndex);
    CheckQuestPlayable(questInfo);
}

// ---- what the player lacks
bool ScrTerminalListTop::IsQuestValid(QuestInfo& questInfo) {
    auto quest = questInfo.GetMine();
    // A forced quest skips every time check, including its own end.
    if (QuestEntity::enForceOperation::FORCE_OPEN == quest->getForceOperation()) return true;
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), quest->id);
    // Any one of three is enough: a play record that has not expired, no end time (below 1), or an
    // end still ahead. An end of 1000 at server time 1000 is already over.
    return (played && played->IsNotExpired()) || questInfo.GetEndTime() < 1 || questInfo.GetEndTime() > serverTime();
}
void ScrTerminalListTop::OpenQuestTimeOverNoticeDialog(Callback callback) {
    notice("", text("QUEST_TIME_OVER"), std::move(callback));
}
void ScrTerminalListTop::RefreshTerminalScene() {
    TopLoginRequest::ResetAccesTime();
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
}

bool ScrTerminalListTop::isStorageFull() {
    using Refusal = clsQuestCheck::Refusal;
    // Only the first full storage is told, in the order servants, equips, command codes; if two
    // are full, the second shows up at the next tap.
    auto& servants = table<UserServantMaster>();
    auto full = servants.CheckServantAdd(1)                             ? Refusal::SERVANTS_FULL
                : servants.CheckEquipAdd(1, true)                       ? Refusal::EQUIPS_FULL
                : table<UserCommandCodeMaster>().CheckCommandCodeAdd(0) ? Refusal::COMMAND_CODES_FULL
                                                                        : Refusal::NONE;
    if (full == Refusal::NONE) return false;
    // The answer is the same without a UI: the quest is refused, only silently.
    if (CommonUI::Instance()) clsQuestCheck::openFull(full);
    return true;
}
bool ScrTerminalListTop::isCostMissing(const Ref<QuestInfo>& questInfo, int32_t cost) {
    auto player = UserGameMaster::getSelfUserGame();
    auto kind = Consume(questInfo->GetMine()->GetConsumeType());
    auto ui = CommonUI::Instance();
    if (kind == Consume::ITEM || kind == Consume::AP_AND_ITEM) {
        // Items come before AP, so a quest that needs both offers no AP recovery while an item is
        // missing.
        if (auto missing = clsQuestCheck::Instance().missingItems(questInfo); !missing.empty()) {
            notice("", LocalizationManager::Format("QUEST_ITEM_COST_OVER", missing));
            return true;
        }
    }
    auto recovered =
        whileAlive([this, questInfo](AnyKind result) { EndRecoverUserGameRecover(result.value(), questInfo); });
    // Having exactly the cost is enough: 20 AP pay for a cost of 20, 19 open the recovery list.
    bool lacksAp = (kind == Consume::AP || kind == Consume::AP_AND_ITEM) && player->getAct() < cost;
    bool lacksRp = kind == Consume::RP && player->getRp() < cost;
    if (lacksAp && ui) ui->OpenApRecoverItemListDialog(cost, recovered, true);
    if (lacksRp && ui) ui->OpenRpRecoverItemListDialog(cost, recovered, true);
    // True even when no UI could open a list, so the quest never starts unpaid.
    return lacksAp || lacksRp;
}
void ScrTerminalListTop::EndRecoverUserGameRecover(int32_t result, const Ref<QuestInfo>& questInfo) {
    constexpr int32_t RECOVER = 2;
    // Closed for every result; only RECOVER goes on to try the quest again.
    if (auto ui = CommonUI::Instance()) ui->CloseRecoverItemListDialog();
    if (result != RECOVER) return;
    mPlayerStatus->mfInitUserData();
    mQuestBoardListViewManager->SetupDisp();
    // All checks run again, since one recovery may not be enough: going from 5 to 15 AP at a cost
    // of 20 opens the list once more. The quest may also have ended while the list was open.
    CheckQuestPlayable(questInfo);
}

void ScrTerminalListTop::CheckQuestPlayable(Ref<QuestInfo> questInfo) {
    auto quest = questInfo->GetMine();
    auto kind = Consume(quest->GetConsumeType());
    // The shown price must be read before priceAnew, which updates the quest info in place;
    // afterwards the old one is gone.
    auto told = clsQuestCheck::costOf(questInfo);
    clsQuestCheck::priceAnew(*questInfo);
    auto cost = clsQuestCheck::costOf(questInfo);
    // With 20 shown and 10 now due, the notice names both and its closing calls this method again.
    // By then the info holds 10, both readings agree and the checks go on, unless the price has
    // moved once more.
    if (told != cost) // a campaign has begun or ended since the board was drawn
        return notice("", LocalizationManager::Format("QUEST_COST_CHANGED", told, cost), whileAlive([this, questInfo] {
                          mQuestBoardListViewManager->SetupDisp();
                          CheckQuestPlayable(questInfo);
                      }));
    if (!IsQuestValid(*questInfo)) return OpenQuestTimeOverNoticeDialog(whileAlive([this] { RefreshTerminalScene(); }));
    bool usesAp = kind == Consume::AP || kind == Consume::AP_AND_ITEM;
    // Measured against the maximum, not the current amount: with a maximum of 50 a quest for 60 is
    // refused even to a player who holds 70.
    if (usesAp && cost > UserGameMaster::getSelfUserGame()->getActMax())
        return notice(text("SHORT_DLG_TITLE"), text("QUEST_AP_MAX_OVER"));
    // Written before the last two checks, so these fields name the tapped quest even if it is then
    // refused for storage or cost.
    TerminalPramsManager::QuestId = quest->id;
    TerminalPramsManager::EndTime = questInfo->GetEndTime();
    TerminalPramsManager::lastPlayQuestConsumeAp = cost;
    TerminalPramsManager::LastPlayQuestConsumeApSave_SaveData();
    // Storage comes first, so nobody is asked to recover AP for a quest he has no room to start.
    if (isStorageFull() || isCostMissing(questInfo, cost)) return;

    // Reached only once all checks have passed; a refused tap leaves no start behind.
    clsQuestCheck::rememberStart(questInfo);

    // The phase to be played next, held at the last one: with 1 of 3 done it is 2, with all 3 done
    // it stays 3.
    auto phase = std::min(questInfo->GetQuestPhase() + 1, questInfo->GetPhaseMax());
    auto messages = table<QuestMessageMaster>().GetValidMessageList(quest->id, phase, MessageType::DIALOG);
    auto movies = table<QuestMessageMaster>().GetValidMessageList(quest->id, phase, MessageType::MOVIE_DIALOG);
    messages.insert(messages.end(), movies.begin(), movies.end());
    // Both kinds are merged by idx. The sort is stable and dialogs were put in first, so with
    // dialogs 1, 3 and movies 2, 3 the order is dialog 1, movie 2, dialog 3, movie 3.
    std::ranges::stable_sort(messages, {}, [](auto& message) { return message->idx; });
    OpenConfirmDialogList(std::move(messages), whileAlive([this, questInfo] { CheckQuestStartDialog(questInfo); }));
}

// ---- what the quest says beforehand: one after the other, and every one must be accepted
void ScrTerminalListTop::OpenConfirmDialogList(Messages questMessages, Callback allDecideCallback) {
    auto ui = CommonUI::Instance();
    // The end of the chain, and also the way on when there is no UI: the messages then count as
    // accepted.
    if (questMessages.empty() || !ui) return allDecideCallback();
    auto message = questMessages.front();
    // The shortened list is what the answer handler copies, so each round has one message less and
    // the chain must end.
    questMessages.erase(questMessages.begin());
    bool isMovie = int32_t(MessageType::MOVIE_DIALOG) == message->displayType;
    std::function<void(bool)> answered = whileAlive([=, this](bool isDecide) {
        Callback next = whileAlive([=, this] {
            // A refusal does nothing more: allDecideCallback is not called and the start ends
            // here, with the player still in the list.
            if (isDecide) OpenConfirmDialogList(questMessages, allDecideCallback);
        });
        // The next step waits for the close, so two dialogs are not open at once, and the close
        // must match the kind that was opened.
        isMovie ? ui->CloseMovieConfirmDialog(next) : ui->CloseConfirmDialog(next);
    });
    auto decide = text("QUEST_MESSAGE_DLG_DECIDE"), cancel = text("QUEST_MESSAGE_DLG_CANCEL");
    if (isMovie) {
        using Mode = MovieConfirmDialog::Mode;
        // The condition of the message decides here: a movie not yet downloaded gets the download
        // title and mode, any other is offered for play.
        bool isMissing = int32_t(CondType::Kind::MOVIE_NOT_DOWNLOAD) == message->condType;
        return ui->OpenMovieConfirmDialog(
            text(isMissing ? "QUEST_MESSAGE_DLG_MOVIE_DOWNLOAD_TITLE" : "QUEST_MESSAGE_DLG_MOVIE_PLAY_TITLE"),
            message->message, isMissing ? Mode::Download : Mode::Play, answered);
    }
    auto detail = table<QuestPhaseDetailMaster>().getEntityFromId(message->questId, message->phase);
    // A phase without a detail row counts as having no flags, so its message gets the plain dialog
    // below.
    auto has = [&](Flag flag) { return detail && detail->HasFlag(int64_t(flag)); };
    if (has(Flag::BATTLE_RETREAT_QUEST_CLEAR) || has(Flag::BATTLE_RESULT_LOSE_QUEST_CLEAR)) {
        // True only for a quest cleared by losing, not by retreat, with support chosen after the
        // script. If the retreat flag is set as well, the text stays at 44.
        bool isHigh = !has(Flag::BATTLE_RETREAT_QUEST_CLEAR) && has(Flag::SUPPORT_SELECT_AFTER_SCRIPT);
        ui->OpenConfirmDecideDlg(
            "", message->message, decide, cancel, answered,
            {.messageSize = {700, 310}, .fontSize = 28, .messageY = isHigh ? 30.0f : 44.0f, .canMaskTouchClose = true});
    } else {
        ui->OpenConfirmDialog("", message->message, decide, cancel, answered,
                              {.fontSize = BalanceConfig::DefaultFontSize, .canMaskTouchClose = true});
    }
}

// ---- what the player confirms
void ScrTerminalListTop::CheckQuestStartDialog(Ref<QuestInfo> questInfo) {
    auto quest = questInfo->GetMine();
    auto phase = questInfo->GetQuestPhase() + 1;
    // The movie lookup takes the capped phase, while the tutorial moment below gets the uncapped
    // one: after 3 of 3 phases they are 3 and 4.
    bool isMovie = table<QuestPhaseMaster>().IsMoviePhase(quest->id, std::min(phase, questInfo->GetPhaseMax()));
    auto eventId = table<QuestGroupMaster>().GetEventId(quest->id);
    // A quest outside any event group takes the event of the current war; this may still be 0,
    // which the test for the first tutorial allows for.
    if (eventId == 0) eventId = WarMaster::getEventID(TerminalPramsManager::WarId);

    // Built first but run last: the tutorial for the selected quest comes first, then the one
    // about costs, and each gets the following step as its callback.
    Callback start = whileAlive([this, questInfo, quest, isMovie] {
        callOnce(mQuestClickAct);
        // A quest with a battle or a movie starts without further question. Only one with neither
        // asks, and a vote has its own form.
        if (!quest->HasFlag(Flag::NO_BATTLE) || isMovie)
            mfCallFsmEvent("evGO_SELECT");
        else if (quest->HasFlag(Flag::VOTE))
            confirmVote(quest->getQuestName());
        else
            confirmWithoutBattle(questInfo);
    });
    auto tellCosts = [=] {
        constexpr auto Kind = EventTutorialMaster::OpenType::NO_COST_AT_DEFEAT;
        // The tutorial on costs needs both a quest that takes its AP on winning and a tutorial
        // still available; otherwise start runs directly.
        bool isDue =
            quest->HasFlag(Flag::ACT_CONSUME_BATTLE_WIN) && EventTutorialMaster::IsTutorialAvailable(eventId, Kind);
        isDue ? EventTutorialMaster::CheckTutorial(eventId, Kind, start) : start();
    };
    constexpr auto Kind = EventTutorialMaster::OpenType::ON_QUEST_SELECT;
    // The same moment goes into the question and into the showing, so both speak of the same quest
    // and phase.
    EventTutorialMoment moment{quest->id, phase};
    if (eventId > 0 && EventTutorialMaster::IsTutorialAvailable(eventId, Kind, moment))
        EventTutorialMaster::CheckTutorial(eventId, Kind, tellCosts, moment);
    else
        tellCosts();
}
void ScrTerminalListTop::confirmWithoutBattle(const Ref<QuestInfo>& questInfo) {
    auto quest = questInfo->GetMine();
    // Null either because the quest hides its cost or because it takes no items; both lead to the
    // text without a cost.
    auto cost = quest->HasFlag(Flag::NO_DISPLAY_CONSUME) ? nullptr : quest->getItemConsumeEntity();
    auto message = cost ? LocalizationManager::Format("QUEST_CONFIRM_NO_BATTLE_CONSUME", cost->GetItemConsumeString())
                        : text("QUEST_CONFIRM_NO_BATTLE_NO_CONSUME");
    auto more = GetQuestConfirmDialogString(*questInfo);
    if (!message.empty() && !more.empty()) message += "\n\n" + more;
    // Without the dialog the quest starts as if confirmed; confirmVote does the opposite and
    // stops.
    if (!scrollConfirmDialog) return mfCallFsmEvent("evGO_SELECT");
    scrollConfirmDialog->OpenDecideDlg(quest->getQuestName(), message, text("QUEST_CONFIRM_NO_BATTLE_CONFIRM"),
                                       text("QUEST_CONFIRM_START"), text("QUEST_CONFIRM_CANCEL"),
                                       whileAlive([this](bool isDecide) {
                                           scrollConfirmDialog->Close(whileAlive([this, isDecide] {
                                               // Sent only after the dialog has closed, and not at
                                               // all when the player cancels.
                                               if (isDecide) mfCallFsmEvent("evGO_SELECT");
                                           }));
                                       }),
                                       SystemSeKind::DECIDE2, 0);
}
// The form comes as one text: "0 or 1,words or picture,foot,button,font size".
void ScrTerminalListTop::confirmVote(const std::string& questName) {
    std::vector<std::string> form;
    auto whole = text("VOTE_QUEST_CONFIRM_INFO");
    // The last part has no comma, so find gives npos and min turns it into the length.
    // "1,pic,foot" has length 10: the parts start at 0, 2 and 6, then from becomes 11 and the loop
    // ends. Since from may equal the length, an empty part after a final comma is kept.
    for (size_t from = 0, to; from <= whole.size(); from = to + 1) {
        to = std::min(whole.find(',', from), whole.size());
        form.push_back(whole.substr(from, to - from));
    }
    // Missing parts become empty and surplus ones are dropped, so indexes 0 to 4 are valid below,
    // whatever the text holds.
    form.resize(5);
    auto number = [](const std::string& word) {
        int32_t value = 0;
        // On failure from_chars leaves value alone, so an empty or wordy part reads as 0; it stops
        // at the first other character, so "28px" reads as 28.
        std::from_chars(word.data(), word.data() + word.size(), value);
        return value;
    };
    std::function<void(bool)> answered = whileAlive([this, questName](bool isDecide) {
        scrollConfirmDialog->Close(whileAlive([this, questName, isDecide] {
            if (!isDecide) return;
            // A vote has one step more than other quests without battle: a notice naming the
            // quest, and the start follows when that is closed.
            CommonUI::Instance()->OpenNotificationDialog(
                "", LocalizationManager::Format("VOTE_QUEST_CONFIRM_RESULT_MESSAGE", questName),
                Callback(whileAlive([this] { mfCallFsmEvent("evGO_SELECT"); })));
        }));
    });
    if (!scrollConfirmDialog) return;
    auto cancel = text("QUEST_CONFIRM_CANCEL");
    // The first part chooses the form: anything but 0 takes the second part as a picture, and the
    // label settings below do not apply.
    if (number(form[0]) != 0) {
        scrollConfirmDialog->OpenImageDlg(questName, form[1], form[2], form[3], cancel, answered,
                                          SystemSeKind::DECIDE2);
        return;
    }
    scrollConfirmDialog->OpenDecideDlg(questName, form[1], form[2], form[3], cancel, answered, SystemSeKind::DECIDE2,
                                       0);
    auto label = scrollConfirmDialog->ScrollLabel();
    if (!label) return;
    label->width(VOTE_QUEST_CONFIRM_MESSAGE_WIDTH);
    // A missing or unreadable size reads as 0 and leaves the label's own size in place.
    if (number(form[4]) > 0) label->fontSize(number(form[4]));
    // Must follow both changes, because width and font size decide how high the text is.
    scrollConfirmDialog->ResetScrollPosition(0); // it may be longer now
}
std::string ScrTerminalListTop::GetQuestConfirmDialogString(QuestInfo& questInfo) {
    std::string names, message;
    if (auto& others = questInfo.GetSameGroupQuestIds()) {
        for (auto id : others) {
            auto other = QuestTree::Instance().GetQuestInfo(id);
            // Only quests the tree knows and shows normally are named. Each name brings its own
            // line break in front, so A and B give "\nA\nB", and an empty result means there is
            // nothing to warn of.
            if (other && other->GetDispType() == QuestInfo::DispType::Normal)
                names += "\n" + other->GetMine()->getQuestName();
        }
    }
    if (!names.empty()) message = LocalizationManager::Format("QUEST_CONFIRM_DELETE_MSG", names);
    auto reset = table<QuestResetMaster>().getEntityFromId(questInfo.GetQuestID());
    // Without a reset row the result is the warning alone, or empty, and then confirmWithoutBattle
    // adds nothing.
    if (!reset) return message;
    // The blank line goes in only between two texts, so a reset message standing alone does not
    // begin with a gap.
    if (!message.empty()) message += "\n\n";
    constexpr int32_t PlainWordsEvent = 80285; // its texts are whole sentences
    // A quest without war info is never plain, so its reset message goes through the common
    // format.
    bool isPlain = questInfo.WarInfo() && questInfo.WarInfo()->GetEventId() == PlainWordsEvent;
    return message + (isPlain ? reset->startMessage
                              : LocalizationManager::Format("QUEST_CONFIRM_RESET_MSG", reset->startMessage));
}
}
