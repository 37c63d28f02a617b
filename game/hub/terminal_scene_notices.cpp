// What the hub tells the player who comes back, its part of the opening tutorial, daily points, and wars' openings.
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "engine/scene/graph.h"
#include "game/boot/opening_movie_data.h"
#include "game/header/title_info_control.h"
#include "game/hub/event_daily_point.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/masterdata/tables/system/dialog_message.h"
#include "game/mission/master_mission_list_view_manager.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/event_daily_point_request.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/story/talk_script_info.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/quest_information_component.h"
#include "game/userdata/user_account.h"
#include <charconv>

namespace game {
using Flag = TutorialFlag::Id;
using DisplayScene = QuestInformationComponent::DisplayScene;
static bool isTutorialEnded() { return TutorialFlag::Get(Flag::TUTORIAL_LABEL_END); }

// ---- the opening tutorial: what comes next
bool TerminalSceneComponent::CheckTutorial() {
    using Progress = TutorialFlag::Progress;
    // True means the player is being sent on, to the first quest or to another scene. False leaves
    // him in the hub, and mTutorialKind then tells PlayTutorial what to point at; NONE, set here
    // first, is what it finds once the tutorial has ended.
    mTutorialKind = TUTORIAL_KIND::NONE;
    if (isTutorialEnded()) {
        if (TutorialFlag::GetProgress() == int32_t(Progress::COMPLETE)) return false;
        if (auto ui = CommonUI::Instance()) ui->CloseTutorialNotificationDialogArrow();
        isTutorialAfter = true;
        TutorialFlag::CompleteProgress();
        return false;
    }
    if (auto ui = CommonUI::Instance()) ui->SaveLoginResultHavingBonusDuringTutorial(); // he may leave before its end
    // The old value of IsAutoResume has to be read before the next line sets it, or the flag would
    // come out false each time.
    mIsStart_LoginBonusWhiteBg = !TerminalPramsManager::IsAutoResume;
    TerminalPramsManager::IsAutoResume = true;
    TerminalPramsManager::DispState = TerminalPramsManager::eDispState::Map;
    TerminalPramsManager::WarId = OpeningMovieData::GetFirstWarId();
    TerminalPramsManager::SpotId = -1;
    mTitleInfo->setBackBtnEnable(false); // what can't be used is grey
    MainMenuBar::SetMenuBtnColliderEnable(false, true);
    mPlayerStatus->DisableAllBtn();

    auto& check = clsQuestCheck::Instance();
    auto quest = [](const char* key) { return ConstantMaster::getValue(key); };
    auto isCleared = [&](const char* key) { return check.IsQuestClear(quest(key), false); };
    auto pointAt = [this](TUTORIAL_KIND kind) {
        mTutorialKind = kind;
        return false;
    };
    // Stays in force on the three paths below that return true; those that return false replace it
    // through pointAt. So a player sent to the summons leaves with _5, not with NONE.
    mTutorialKind = TUTORIAL_KIND::_5;
    if (!isCleared("TUTORIAL_QUEST_ID1")) {
        TerminalPramsManager::QuestId = quest("TUTORIAL_QUEST_ID1");
        mTerminalList->SelectedQuest();
        return true;
    }
    // The first step not yet done decides, so these checks must keep the tutorial's order. With
    // quests 1 and 2 cleared and 3 not, the kind is _2 and PlayTutorial opens
    // TUTORIAL2_SPOT_ARROW.
    if (!isCleared("TUTORIAL_QUEST_ID2")) return pointAt(TUTORIAL_KIND::_1);
    if (!isCleared("TUTORIAL_QUEST_ID3")) return pointAt(TUTORIAL_KIND::_2);
    if (!TutorialFlag::IsProgressDone(Progress::_1)) return pointAt(TUTORIAL_KIND::_3);
    if (!TutorialFlag::Get(Flag::TUTORIAL_LABEL_STONE_GACHA) || !TutorialFlag::IsProgressDone(Progress::_2)) {
        TerminalPramsManager::SummonType = 1;
        MeridelSceneManager::transitionScene(SceneList::Type::Summon, MeridelSceneManager::FadeType::BLACK);
        return true;
    }
    if (!TutorialFlag::IsProgressDone(Progress::_3)) {
        MeridelSceneManager::transitionScene(SceneList::Type::PartyOrganization, MeridelSceneManager::FadeType::BLACK);
        return true;
    }
    // A fourth quest that has been begun counts like a cleared one: at phase 0 the kind is _4 and
    // the arrow goes to the place, from phase 1 on it is _5 and the menu is next.
    bool isBegun = check.mfGetQuestPhaseByQuestID(quest("TUTORIAL_QUEST_ID4")) >= 1;
    return pointAt(isCleared("TUTORIAL_QUEST_ID4") || isBegun ? TUTORIAL_KIND::_5 : TUTORIAL_KIND::_4);
}
void TerminalSceneComponent::PlayTutorial() {
    if (mTutorialKind != TUTORIAL_KIND::NONE) { // the map's fade allowed them
        mTitleInfo->setBackBtnEnable(false);
        MainMenuBar::SetMenuBtnColliderEnable(false, true);
    }
    switch (mTutorialKind) {
    case TUTORIAL_KIND::NONE: break;
    case TUTORIAL_KIND::_1: return SetState(STATE::TUTORIAL1_SPOT_ARROW);
    case TUTORIAL_KIND::_2: return SetState(STATE::TUTORIAL2_SPOT_ARROW);
    case TUTORIAL_KIND::_3: return SetState(STATE::TUTORIAL3_MENU_ARROW);
    case TUTORIAL_KIND::_4: return SetState(STATE::TUTORIAL4_SPOT_ARROW);
    case TUTORIAL_KIND::_5: return SetState(STATE::TUTORIAL5_MENU_ARROW);
    }
}

// ---- tutorials of events
void TerminalSceneComponent::PlayEventTutorial() {
    auto eventId = WarMaster::getEventID(TerminalPramsManager::WarId);
    if (eventId <= 0) return;
    EventTutorialMoment moment;
    if (auto& map = mTerminalMap->mfGetMapEnt()) moment.qId = map->id;
    // Switched on before the check because the callback switches it off: in the other order, a
    // callback that came at once would leave it on.
    SetActionBGColl(true);
    EventTutorialMaster::CheckTutorial(eventId, EventTutorialMaster::OpenType::ON_MAP,
                                       whileAlive([this] { SetActionBGColl(false); }), moment);
}
void TerminalSceneComponent::CheckTutorialOnTerminal(Callback callback) {
    if (mTerminalMap->getDispRoot()->isActive()) return Call(callback);
    EventTutorialMaster::CheckTutorial(0, EventTutorialMaster::OpenType::ON_TERMINAL, std::move(callback));
}
void TerminalSceneComponent::CheckSpecialAscensionTutorial(Callback callback) {
    constexpr auto Kind = EventTutorialMaster::OpenType::ON_TERMINAL_WITH_SVT_COMBINE_LIMIT_SPECIAL;
    if (!isTutorialAfter && mTerminalMap->getDispRoot()->isActive()) return Call(callback);
    auto privilege = ConstantMaster::getValue("COMBINE_LIMIT_SPECIAL_PRIVILEGE_ID");
    if (!table<UserPrivilegeMaster>().IsValid(privilege)) return Call(callback); // it isn't open to the player
    // Lowered after both checks above, so a player without the privilege keeps this way past the
    // map check for a later call.
    isTutorialAfter = false;
    EventTutorialMaster::CheckTutorial(0, Kind, std::move(callback));
}

// ---- notices, one after the other
void TerminalSceneComponent::CheckRewardPopupChain(Callback afterChain, bool checkTutorialEnded) {
    // The player meets them in this order: rewards for cleared wars, login dialogs, servants
    // joining or leaving, the hub's messages, login messages, bonuses, the special ascension
    // tutorial, the hub's tutorials, friend points, the master missions' reset, and then
    // afterChain.
    auto ui = CommonUI::Instance();
    if (!ui || (checkTutorialEnded && !isTutorialEnded())) {
        Call(afterChain);
        return TerminalPramsManager::DeleteClearDatas();
    }
    // Read from below: each step is what the one before it leads to.
    Callback next = whileAlive([=, this] { CheckMasterMissionReset(afterChain); });
    auto before = [&](std::function<void(Callback next)> step) {
        next = whileAlive([step = std::move(step), next] {
            // Copies of then share one Callback through the pointer, so the step and the catch
            // below use up the same one. With a copy for each, a step that went on and then threw
            // could run the rest of the chain twice.
            Callback then = [next = std::make_shared<Callback>(next)] { callOnce(*next); };
            try {
                step(then);
            } catch (const std::exception& failure) { // of odd news nobody stays outside
                log::error(std::string("the hub's news: ") + failure.what());
                then();
            }
        });
    };
    // The login result is set up at the front of the chain, before the login dialogs, and dropped
    // here near its end, so the steps between still have it.
    before([=](Callback then) {
        ui->StartFriendPointNotification(then);
        ui->ClearLoginResultData();
    });
    before([this](Callback then) { CheckTutorialOnTerminal(then); });
    before([this](Callback then) { CheckSpecialAscensionTutorial(then); });
    before([=, this](Callback then) {
        ui->StartLoginAndCampaignBonus(then, whileAlive([this] { mPlayerStatus->mfInitUserData(); }));
    });
    before([=](Callback then) { ui->StartLoginMessages(then); });
    before([this](Callback then) { mTerminalList->ShowTerminalMessagesDialogue(then); });
    before([=](Callback then) { ui->StartServantEventJoinLeaveNotification(then); });
    before([=, this](Callback then) {
        ui->SetupLoginResultData(mTerminalList->PopEventSvtGets());
        table<DialogMessageMaster>().ShowAvailables(DialogMessageMaster::OpenType::LOGIN, then, 0, 0, 0, 0);
    });
    mTerminalList->StartShowWarClearReward(next);
    // Happens as soon as the rewards have been started, not when the chain is through. The early
    // return above deletes the same data, so neither path leaves it behind.
    TerminalPramsManager::DeleteClearDatas();
}

// Compares the mission start the player was last told of with the one his status reports now. Told
// 1000 and now 2000 opens the dialog, 2000 and 2000 passes on in silence, and 0 and 2000 stores
// 2000 without a word.
void TerminalSceneComponent::CheckMasterMissionReset(Callback callback) {
    auto& preferences = engine::Preferences::plain();
    auto text = preferences.getText(MASTER_MISSION_RESET_KEY, "0");
    int64_t told = 0;
    // Text that doesn't begin with a number leaves told at 0, so a spoilt entry is treated like a
    // first visit.
    std::from_chars(text.data(), text.data() + text.size(), told);
    auto now = mPlayerStatus->GetMstMissionStarts();
    if (now == 0 || now == told) return Call(callback);
    auto keep = [now] {
        engine::Preferences::plain().setText(MASTER_MISSION_RESET_KEY, std::to_string(now));
        engine::Preferences::plain().save(); // or a killed game would tell it again
    };
    auto ui = CommonUI::Instance();
    if (told == 0 || !ui) { // the first ones are no news
        keep();
        return Call(callback);
    }
    constexpr auto Weekly = int32_t(MasterMissionListViewItem::Tab::WEEKLY); // it is their news
    auto open = whileAlive([=, this] { mPlayerStatus->OpenMasterMission(callback, Weekly); });
    // Either answer stores the start, so a player who declines isn't asked again until it changes,
    // while a game ended with the dialog still open asks once more. The callback or the fade waits
    // until the dialog has closed.
    auto answered = [=](bool isDecide) {
        keep();
        ui->CloseConfirmDialog([=] {
            if (!isDecide) return Call(callback);
            ui->maskFadeout(MaskFade::Kind::BLACK, MeridelSceneManager::DEFAULT_FADE_TIME, open);
        });
    };
    ui->OpenConfirmDecideDlg("", game::text("MST_MISSION_CHANGE_MSG"), game::text("MST_MISSION_CHANGE_DECIDE"),
                             game::text("COMMON_CONFIRM_CLOSE"), answered,
                             {.fontSize = BalanceConfig::DefaultFontSize, .canMaskTouchClose = true});
}

// ---- daily points
bool TerminalSceneComponent::CheckEventDailyPoint(int32_t eventId) {
    auto event = table<EventDetailMaster>().getEntityFromId(eventId);
    if (!event || !event->IsEventDailyPoint()) return false;
    // A single event is remembered, not a list, so points taken for another event since then make
    // this one due again.
    if (TerminalPramsManager::BeforeTimeEventDailyPoint <= 0 || TerminalPramsManager::EventDailyPointEventId != eventId)
        return true;
    using std::chrono::days, std::chrono::hours;
    // Finds the last reset that isn't after now. If the reset were at 4 o'clock and it is 02:00 on
    // the 10th, today's is still ahead, so 04:00 on the 9th counts: points taken at 03:00 on the
    // 9th are due again, those taken at 05:00 aren't.
    auto now = NetworkManager::getServerDateTime();
    auto reset = std::chrono::floor<days>(now) + hours(BalanceConfig::EventDailyPointResetAt);
    if (now < reset) reset -= days(1);
    return NetworkManager::getServerDateTime(TerminalPramsManager::BeforeTimeEventDailyPoint) <= reset;
}
void TerminalSceneComponent::StartEventDailyPoint(int32_t eventId, Callback callback) {
    if (!CheckEventDailyPoint(eventId)) return Call(callback);
    // Kept for endEventDailyPoint, which also ends the pause begun on the next line. Both are in
    // place before the request, whose answer will need them.
    afterEventDailyPoint = std::move(callback);
    MissionNotifyManager::Instance().StartPause();
    auto request = NetworkManager::getRequest<EventDailyPointRequest>(
        whileAlive([this](const std::string& result) { callbackEventDailyPoint(result); }));
    request->beginRequest(eventId);
}
void TerminalSceneComponent::callbackEventDailyPoint(const std::string& result) {
    if (result == "ng") return mfCallFsmEvent("REQUEST_NG");
    auto event = table<EventDetailMaster>().getEntityFromId(shownEventId());
    Ref<EventDailyPoint> points;
    try {
        // An empty object means no points to show. Like damaged data it leaves points null, and
        // endEventDailyPoint follows without a window.
        if (result != "{}") points = JsonManager::Deserialize<EventDailyPoint>(result);
    } catch (const std::exception& damaged) { // the map comes all the same
        engine::log::warn(std::string("daily points cannot be read: ") + damaged.what());
    }
    if (points && event) {
        TerminalPramsManager::eventDailyPoint = points;
        TerminalPramsManager::EventDailyPointItem = event->pointImageId;
        // This time and the event id below are what CheckEventDailyPoint compares. They are stored
        // before the window opens, so a player who leaves while it is shown has still had his
        // points.
        TerminalPramsManager::BeforeTimeEventDailyPoint = serverTime();
        TerminalPramsManager::EventDailyPointEventId = event->eventId;
        TerminalPramsManager::EventDailyPointSave_SaveData();
        mTitleInfo->UpdateEventInfo();
        // IsMapTouchEnabled asks the title too, so the map takes no touch while the points are
        // shown. Touch comes back before endEventDailyPoint, since the callback run there may go
        // on to something else.
        mTitleInfo->SetTouchEnable(false);
        return mTitleInfo->EventDailyPointOpen(mTerminalList->mActionPanel, whileAlive([this] {
                                                   mTitleInfo->SetTouchEnable(true);
                                                   endEventDailyPoint();
                                               }));
    }
    endEventDailyPoint();
}
void TerminalSceneComponent::endEventDailyPoint() {
    MissionNotifyManager::Instance().EndPause();
    callOnce(afterEventDailyPoint);
}

// ---- a war's opening
bool TerminalSceneComponent::IsPlayChapterStart() const {
    auto war = QuestTree::Instance().mfGetWarEntityByWarID(TerminalPramsManager::WarId);
    if (!war) return false;
    auto isTargetClear = [&] { return clsQuestCheck::Instance().IsQuestClear(int32_t(war->targetId), false); };
    bool isAsked = IsWarStartAnim || mTutorialKind == TUTORIAL_KIND::_1;
    bool isBought = war->IsMainInterlude() && war->IsPurchasedByRarePrism() && war->IsStartTypeQuest();
    // An opening has to be asked for, by IsWarStartAnim or by the tutorial's first place. A
    // purchased interlude that starts with a quest gets past here unasked, as long as that quest
    // isn't cleared.
    if (!isAsked && !(isBought && !isTargetClear())) return false;
    // A script goes by the war ids noted as started, a quest by its clear state. So an opening
    // quest left unfinished can bring the opening back, while a noted script doesn't.
    switch (WarEntity::StartType(war->startType)) {
    case WarEntity::StartType::SCRIPT: return !TerminalPramsManager::IsWarStartedId(war->id);
    case WarEntity::StartType::QUEST: return !isTargetClear();
    default: return false;
    }
}
void TerminalSceneComponent::PlayChapterStart(PlayChapterStartCallback end_act) {
    if (!IsPlayChapterStart()) return Call(end_act, false);
    OnResumeFromChapterStart = std::move(end_act);
    // Can't be null here: IsPlayChapterStart looked up the same war id and answers false without a
    // war.
    auto war = QuestTree::Instance().mfGetWarEntityByWarID(TerminalPramsManager::WarId);
    auto quest = war->IsStartTypeQuest() ? int32_t(war->targetId) : 0;
    auto story = make<TalkScriptInfo>(war->id, quest, 0, TalkType::WAR_PROLOGUE, 0, WinResult::None, false);
    if (war->HasFlag(WarEntity::Flag::DISP_FIRST_QUEST)) { // the first quest follows at once
        TerminalPramsManager::QuestId = TerminalPramsManager::LastPlayedQuestId = int32_t(war->targetId);
        TerminalPramsManager::PlayQuestSave_SaveData();
        MissionNotifyManager::Instance().StartPause();
        MeridelSceneManager::transitionScene(SceneList::Type::BattleScript, MeridelSceneManager::FadeType::WHITE,
                                             story);
    } else {
        // Set before the push, so that the hub finds on its return that it is resuming from the
        // story.
        TerminalPramsManager::mfSetSceneStatus(TerminalPramsManager::enSceneStatus::enResumeFromScript);
        MeridelSceneManager::pushScene(SceneList::Type::BattleScript, MeridelSceneManager::FadeType::WHITE, story);
    }
}

// ---- may the player touch the map
bool TerminalSceneComponent::IsMapTouchEnabled() const {
    // One refusal below is enough. ui and actions may be null, and their checks are then skipped,
    // but a map without its state machine refuses.
    auto ui = CommonUI::Instance();
    auto map = mTerminalMap->mfGetMyFsmP();
    auto actions = QuestAfterAction::getInstance();
    if (IsTutorialActive() || mTerminalList->mActionBgColl->isActive()) return false;
    // The state is known by a piece of its name, so renaming it would shut the map without a
    // compile error. IsTerminalListAreaWait depends on a name in the same way.
    if (!map || map->state().find("Map Touch Enable") == std::string::npos) return false;
    if (MainMenuBar::IsEnableOutSideCollider()) return false;
    if (ui &&
        (ui->IsActive_UserPresentBoxWindow() || ui->IsActive_ApRecvDlgComp() || ui->IsActive_EventItemSelectDlgComp() ||
         ui->IsActive_NotifiDialog() || ui->IsActive_TutorialBigDialog() || ui->IsActive_MasterMission() ||
         ui->IsActive_MasterProfile() || ui->IsActive_MissionListDialog()))
        return false;
    if (mPlayerStatus->IsLocationBusy() || mPlayerStatus->IsCommandSpellActive() || mPlayerStatus->IsNextExpOpen())
        return false;
    if (actions && actions->IsPlaying()) return false;
    if (MissionNotifyManager::Instance().IsPress()) return false; // the finger is on a banner
    return mTitleInfo->IsTouchEnable();
}
bool TerminalSceneComponent::IsTerminalListAreaWait() const {
    return mTerminalList->stateName().find("AREA WAIT") != std::string::npos;
}

// ---- the window that tells about a quest
void TerminalSceneComponent::CallQuestInformation(int32_t questId, int32_t itemIndex) {
    // When Setup refuses, the method ends before InfoSettedUp, so the list isn't told of a window
    // that was not opened.
    if (!mQuestInformation->Setup(questId, DisplayScene::TERMINAL)) { // nor does another quest's page speak for it
        SetQuestBoardInfoOff();
        if (QuestInfoShowing() > 0) CallQuestInformationClose();
        return;
    }
    mQuestInformation->Open();
    mTerminalList->InfoSettedUp(itemIndex);
}
bool TerminalSceneComponent::CallQuestInfoAutoOpen(int32_t questId) {
    return mQuestInformation->AutoOpen(questId, DisplayScene::TERMINAL);
}
void TerminalSceneComponent::CallQuestInformationClose() { mQuestInformation->Close(); }
void TerminalSceneComponent::CallQuestInformationCloseAtAll(bool isPlaySe) { mQuestInformation->CloseWindow(isPlaySe); }
int32_t TerminalSceneComponent::QuestInfoShowing() const { return mQuestInformation->Showing(); }
bool TerminalSceneComponent::QuestInfoBusy() const {
    return mQuestInformation->isMoving() || mQuestInformation->isListBuilding();
}
void TerminalSceneComponent::SetQuestInfoResetReady() { mQuestInformation->SetResetReady(true); }
void TerminalSceneComponent::SetQuestBoardInfoOff() { mTerminalList->ShowingInfoAllOff(); }
void TerminalSceneComponent::UpdateQuestBoardList() { mTerminalList->GetQuestBoardListViewManager()->SetupDisp(); }
void TerminalSceneComponent::UpdateTitleEventInfo() { mTitleInfo->UpdateEventInfo(); }
}
