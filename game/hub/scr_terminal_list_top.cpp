/*
 * Takes the hub from the last quest's results to the list of areas, or back to the board where the
 * player was. mcbfAreaInit runs through StartScene and StartSceneFadeIn to the event evGO_EVENT.
 * mcbfAreaWait then either reopens the kept board or passes a callback along news, notices and a
 * tutorial message until StartQuestBoardListIn_Area brings the list in. The static values of
 * TerminalPramsManager choose the branches and are changed on the way, so the order of reading,
 * copying and clearing them matters. Members such as mIsFadedBuffer carry a wish from one step to
 * a later one, which uses it up.
 */
#include "game/hub/scr_terminal_list_top.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "engine/device/web_request.h"
#include "engine/scene/graph.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/boot/opening_movie_data.h"
#include "game/common/tutorial_flag.h"
#include "game/header/event_info_ui_base.h"
#include "game/header/title_info_control.h"
#include "game/hub/base_core.h"
#include "game/hub/costume_open_confirm_dialog.h"
#include "game/hub/map_camera.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/quest_after_action_dialog.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/quest_board_list_view_object.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/scroll_confirm_dialog.h"
#include "game/hub/stand_figure_slide_component.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/map/war_add.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/masterdata/tables/shop/gacha.h"
#include "game/mission/mission_notify_manager.h"
#include "game/movie/cri_movie_player.h"
#include "game/net/network_manager.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/publisher/accounting_manager.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/web_view_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ScrTerminalListTop, mTerminalScene, mTerminalMap, mPlayerStatus, mTerminalServant, mQuestBoardListViewManager,
       mapCamera, mActionBgColl, helpButton, scrollConfirmDialog, questOpenConfirmDialog, costumeOpenConfirmDialog,
       questAfterDialog)
CALLABLE(ScrTerminalListTop, mcbfCheckSceneStatus, cbfInit_List, mcbfAreaInit, mcbfAreaWait, mcbfVorsaGateInit,
         mcbfVorsaGateWait, mcbfSpotSelectWait, cbfCapter_Create, mcbfCapterInit, mcbfCapterWait, cbfCapter_Select,
         cbfEvent_Map, cbfEvent_VorsaGate, PlayOpeningMovie, ResetLists, OnClickHelp, cbfTitleInfoBtnBack_Click)
using Disp = TerminalPramsManager::eDispState;
using Status = TerminalPramsManager::enSceneStatus;
using Board = MapControl::AreaBoardInfo;
using BoardType = Board::enQBoardL1Type;
using ScreenFlag = EventItemDisplayEntity::ScreenFlag;
using Title = TitleInfoControl::TitleKind;
using Id = TutorialFlag::Id;
static const std::string battleSounds = "Battle"; // of the presentations
static constexpr int32_t GATE = 9999, FRIEND_STORIES = 1003;
// Looks the war up anew at each call, because WarId changes while the hub runs. The result can be
// null, and callers test it.
static Ref<WarEntity> chosenWar() { return table<WarMaster>().getEntityFromId(TerminalPramsManager::WarId); }

void ScrTerminalListTop::start() {
    mTitleInfo->SetBackBtnAct(whileAlive([this] { cbfTitleInfoBtnBack_Click(true); }));
}

// ---- the graph
StateMachine* ScrTerminalListTop::mfGetMyFsmP() {
    // Looked up on first use and then kept. While none is found the pointer stays null, so the
    // next call tries again.
    if (!mTargetFsm) mTargetFsm = get<StateMachine>();
    return mTargetFsm;
}
std::string ScrTerminalListTop::stateName() { return mfGetMyFsmP() ? mTargetFsm->state() : ""; }
void ScrTerminalListTop::mfCallFsmEvent(const std::string& eventName) {
    if (mfGetMyFsmP()) mTargetFsm->send(eventName);
}
void ScrTerminalListTop::mfSetFsmValueInt(const std::string& keyName, int32_t value) {
    if (mfGetMyFsmP()) mTargetFsm->set(keyName, value);
}
int32_t ScrTerminalListTop::mfGetFsmValueInt(const std::string& keyName) {
    return mfGetMyFsmP() ? mTargetFsm->get<int32_t>(keyName) : 0;
}
void ScrTerminalListTop::mfSetFsmValueStr(const std::string& keyName, const std::string& value) {
    if (mfGetMyFsmP()) mTargetFsm->set(keyName, value);
}

// ---- the way to the hub
void ScrTerminalListTop::mcbfCheckSceneStatus() {
    // Without a war the status counts as enNone, so the first branch, which reads the war, can't
    // be reached with a null one.
    auto war = chosenWar();
    auto status = war ? TerminalPramsManager::mfGetSceneStatus() : Status::enNone;
    bool isResumed = status == Status::enResume || status == Status::enResumeFromScript;
    if (isResumed && war->IsFolder()) {
        // Only ever switched on here. StartQuestBoardListIn_Area takes it back when it has chosen
        // the fade.
        mIsFadedBuffer = mIsFadedBuffer || status == Status::enResumeFromScript;
        mfCallFsmEvent("evGO_VORSA");
    } else if (!war || mTerminalMap->isAway()) {
        mfCallFsmEvent("EV_SCENE_STATUS_INIT");
    } else { // the map may have gone on already, behind the war's opening
        // Reached with a war whose map isn't away, whatever the status: each one but enResume
        // sends the script event, even enNone.
        mfCallFsmEvent(status == Status::enResume ? "EV_SCENE_STATUS_RESUME" : "EV_SCENE_STATUS_RESUME_FROM_SCRIPT");
    }
}
void ScrTerminalListTop::cbfInit_List() {
    InitStoryQuestInfoList();
    InitVorsaFolderInfoList();
    InitAreaQuestInfoList();
    if (auto globe = mTerminalScene->EarthCore())
        globe->Setup(QuestTree::Instance().GetWarInfoAll_OrderReverse(), !TerminalPramsManager::IsDispUIStandFigure);
    auto atlases = AtlasManager::Instance();
    // This load is only started: its callback is empty and EVENT_INIT doesn't wait for it.
    if (atlases && !atlases->isLoadedSkinData(AtlasManager::SkinType::DIALOG))
        AtlasManager::LoadUISkin({}, AtlasManager::SkinType::DIALOG);
    // Two loads in a row, the list's own assets and then those of events. EVENT_INIT is sent when
    // the second has ended.
    mQuestBoardListViewManager->LoadAsset(
        whileAlive([this] { LoadEventAsset(whileAlive([this] { mfCallFsmEvent("EVENT_INIT"); })); }));
}
void ScrTerminalListTop::mcbfAreaInit() {
    // Touches stay blocked while results are shown. StartSceneFadeIn lifts this once it is past
    // its first two exits.
    mActionBgColl->isActive(true);
    enableHelp(false);
    mQuestBoardListViewManager->ResetBG();
    // Notices are held until mcbfAreaWait cancels the pause, or IsResume does so for a folder.
    MissionNotifyManager::Instance().StartPause();
    TerminalPramsManager::LoadClearDatas();
    // The results wait for their sounds. IsScriptDisp is read when the load has ended, not now: if
    // it is set the windows are left out and StartScene comes at once.
    SoundManager::loadAudioAssetStorage(
        battleSounds, whileAlive([this] { TerminalPramsManager::IsScriptDisp ? StartScene() : StartWindowMessage(); }),
        SoundManager::CueType::ALL);
}
void ScrTerminalListTop::PlayOpeningMovie() {
    auto goOn = whileAlive([this] { OpenigMovieAfter(); });
    // The graph's file name only answers whether the movie is there. The path that is played comes
    // from OpeningMovieData. With no such asset the next step follows immediately.
    auto file = mfGetMyFsmP() ? mTargetFsm->get<std::string>(FSM_VAR_MOVIE_FILE_NAME) : "";
    if (!AssetManager::isExistAssetStorage("Movie/" + file)) return goOn();
    OpeningMovieData(TerminalPramsManager::WarId, true)
        .OnStart(whileAlive([goOn](const std::string& path, bool isCanSkip) {
            CRIMoviePlayer::Play(path, {.isCanSkip = isCanSkip}, goOn);
        }));
}
void ScrTerminalListTop::StartScene() {
    if (questClearItemEndAction) { // the hub is there, and goes on where the quest was told
        // The results are dropped before the action runs, so it already finds them empty unless a
        // script plays with the map.
        ResetTerminalParams();
        return callOnce(questClearItemEndAction);
    }
    mTerminalScene->CallAfterTopHome(whileAlive([this] { StartSceneFadeIn(); }));
}
void ScrTerminalListTop::StartSceneFadeIn() {
    TerminalPramsManager::lastPlayBgmName.clear();
    TerminalPramsManager::LastPlayBgmNameSave_SaveData();
    if (TerminalPramsManager::IsDispOnly) return StartSceneFadeIn_End();
    // Copied now because ResetTerminalParams sets IsPhaseClear to false, while
    // CheckFolderBGChangeEffect is called only after the fade.
    ClearCheckForBGChanges = TerminalPramsManager::IsPhaseClear;
    // Whoever set this action takes over: the touch blocker, the battle sounds and evGO_EVENT are
    // left as they are here.
    if (mCallBeforeFadein) {
        ResetTerminalParams();
        return callOnce(mCallBeforeFadein);
    }
    // Has to come before the reset, since it does nothing more than note the quest once
    // IsQuestClear is false.
    SetFocusVorsaGateQuest();
    ResetTerminalParams();
    SoundManager::releaseAudioAssetStorage(battleSounds);
    mActionBgColl->isActive(false);
    // If this returns true the method ends without evGO_EVENT.
    if (mTerminalScene->CheckTutorial()) return;
    // No fade for a player who is led back: resumeBoard decides later whether the world has to be
    // faded in.
    if (TerminalPramsManager::IsAutoResume) return StartSceneFadeIn_End();
    mTerminalScene->Fadein_WorldDisp(whileAlive([this] {
        CheckFolderBGChangeEffect();
        StartSceneFadeIn_End();
    }));
}
void ScrTerminalListTop::StartSceneFadeIn_End() {
    // What mcbfAreaInit loaded is either written again, when a reward is still set, or removed, so
    // that it isn't loaded at the next start.
    TerminalPramsManager::isQuestRewardSetted ? TerminalPramsManager::SaveClearDatas()
                                              : TerminalPramsManager::DeleteClearDatas();
    mfCallFsmEvent("evGO_EVENT");
}
void ScrTerminalListTop::ResetTerminalParams() { // it was shown
    // With a script over the map the results are kept, so every caller may find them unchanged
    // afterwards.
    if (TerminalPramsManager::IsPlayScriptWithMap) return;
    TerminalPramsManager::mQuestClearHeroineInfo = nullptr;
    TerminalPramsManager::mQuestClearReward_Skill = {};
    TerminalPramsManager::mQuestClearReward_Treasure = {};
    TerminalPramsManager::mQuestRewardInfos = TerminalPramsManager::mQuestPhaseRewardInfos = {};
    TerminalPramsManager::IsQuestClear = TerminalPramsManager::IsPhaseClear = false;
}

// The next list comes to the quest that the last one has opened.
void ScrTerminalListTop::SetFocusVorsaGateQuest() {
    // Noted before QuestId can move on below, and also when nothing was cleared.
    mTerminalMap->BeforeClearQuestIdForAction = TerminalPramsManager::QuestId;
    if (!TerminalPramsManager::IsQuestClear) return;
    auto cleared = table<QuestMaster>().getEntityFromId(TerminalPramsManager::QuestId);
    // A quest that is no longer in the table can't be focused, so the focus is given up.
    if (!cleared) {
        TerminalPramsManager::QuestId = 0;
        return;
    }
    auto war = chosenWar();
    // For a folder QuestId stays on the cleared quest.
    if (!war || war->IsFolder()) return;
    // The first quest that fits wins: normal display, same war, same type as the cleared one. If
    // quest 100 opens 201 in another war and 101 in this one, 201 is skipped and QuestId becomes
    // 101. If none fits, it stays 100.
    for (auto id : table<QuestReleaseMaster>().GetQuestIdList(int32_t(CondType::Kind::QUEST_CLEAR), cleared->id, -1)) {
        auto quest = QuestTree::Instance().GetQuestInfo(id);
        if (!quest || quest->GetDispType() != QuestInfo::DispType::Normal ||
            quest->GetWarID() != TerminalPramsManager::WarId || quest->GetQuestType() != cleared->type)
            continue;
        TerminalPramsManager::QuestId = id;
        return;
    }
}

// ---- the list of areas
void ScrTerminalListTop::mcbfAreaWait() {
    mTitleInfo->setBackBtn_Terminal(false);
    bool isBack = TerminalPramsManager::IsAutoResume;
    // True means that another list is coming, so nothing below may reset the place. After a failed
    // attempt the player gets the list of areas like anyone else.
    if (isBack && resumeBoard()) return;
    MissionNotifyManager::Instance().CancelPause(); // whatever has held them back is over
    TerminalPramsManager::DispState = Disp::Top;
    TerminalPramsManager::IsDoneShortcut = false;
    // A negative id stands for no chosen place; ResetLists tests for it.
    TerminalPramsManager::SpotId = -1;
    TerminalPramsManager::SummonType = table<GachaMaster>().getVaildPayType();
    showNews(whileAlive([this] { mcbfAreaWaitNext(); }));
}
bool ScrTerminalListTop::resumeBoard() {
    // Read before the next line clears the flag, as the fade at the end depends on it.
    bool comesFromMap = TerminalPramsManager::IsMapReturnFolder, isReturn = false, isFound = false;
    if (!TerminalPramsManager::IsDispOnly) TerminalPramsManager::IsMapReturnFolder = false;
    // Stops at the first board that IsResume accepts, even if opening it failed. Entries without a
    // board are passed over.
    auto seek = [&](const Quests& list) {
        for (size_t i = 0; !isFound && i < list.size(); ++i) {
            if (auto board = list[i]->AreaBoardInfo()) isFound = IsResume(isReturn, board);
        }
    };
    seek(areaQuestInfoList);
    // A copy, so the loop stays valid if opening a board rebuilds the folder list.
    auto folders = vorsaFolderInfoList;
    for (size_t i = 0; !isFound && i < folders.size(); ++i) seek(folders[i]->questInfoList);
    if (!isReturn) QuestAfterAction::Forget(); // their map is closed
    // Makes up for the fade that StartSceneFadeIn left out. It is needed when the list of areas
    // follows, or when the player comes from a map; other returns get none here.
    if (!isReturn || comesFromMap) mTerminalScene->Fadein_WorldDisp({});
    return isReturn;
}
// Whether it is the kept place's board. Then it was tapped, and `isReturn` tells whether that leads anywhere.
bool ScrTerminalListTop::IsResume(bool& isReturn, Ref<Board> board) {
    // Two answers: the return value ends the search, `isReturn` says whether a list opens. A board
    // that was found but refused gives true and false.
    isReturn = false;
    auto type = board->questBoardType;
    bool isFolder = type == BoardType::enVorsaGate;
    switch (TerminalPramsManager::DispState) {
    case Disp::Story:
        if (type != BoardType::enStory) return false;
        // A story board is handled like a folder from here on. For both kinds the war isn't
        // compared, because the board is exchanged below for the one that belongs to WarId.
        isFolder = true;
        break;
    case Disp::Vorsa:
        if (!isFolder) return false;
        break;
    case Disp::Map:
        if (board->warId != TerminalPramsManager::WarId || (type != BoardType::enCapter && !isFolder)) return false;
        break;
    default: return false; // the first list itself
    }
    // The board found in the list may be just the entrance. If WarId has a board itself, that one
    // is opened. If not, a war under 9999 opens the board of 9999, and a war with parent 0 lets
    // the search go on. With another parent the found board is kept.
    if (isFolder) {
        if (auto inFolder = GetAreaBoardInfoFromFolder(TerminalPramsManager::WarId)) {
            board = inFolder;
        } else if (auto war = chosenWar()) {
            if (war->parentWarId == 0) return false;
            auto gate = war->parentWarId == GATE ? GetAreaBoardInfoFromFolder(GATE) : nullptr;
            if (gate) board = gate;
        }
    }
    // With no stories to list, the gate's board is opened instead, if there is one.
    if (board->warId == FRIEND_STORIES && storyQuestInfoList.empty()) {
        if (auto gate = GetAreaBoardInfoFromFolder(GATE)) board = gate;
    }
    // -1 because no row was tapped.
    isReturn = Click_Area(board, -1, true);
    if (isReturn) {
        // mcbfAreaWait returns before its own CancelPause when a list opens, so a folder must end
        // the pause here. For a chapter it isn't ended here.
        if (isFolder) MissionNotifyManager::Instance().CancelPause();
        return true;
    }
    // The tap led nowhere and may have changed the header or background, so both are set back to
    // those of the first list. True still ends the search.
    mTitleInfo->SetActiveEventInfo(true, ScreenFlag::TERMINAL, 0, 0);
    mTitleInfo->setTitleImg(Title::TERMINAL, true);
    mTitleInfo->setHeaderBgImg(0);
    mQuestBoardListViewManager->ResetBG();
    return true;
}

// The news open by themselves once in a run, when their page has changed since he read them.
void ScrTerminalListTop::showNews(Callback next) {
    if (TerminalPramsManager::IsDispDone_AutoWebView || BalanceConfig::IsIOS_Examination) return next();
    // The flag is set only after the page has answered, so a second visit can come while the first
    // request is waiting. Stopping that one keeps a single task.
    stop("news");
    run(openNews(std::move(next)), "news");
}
Task ScrTerminalListTop::openNews(Callback next) {
    constexpr double Patience = 3; // seconds; who can't be asked may have news
    WebRequest page(
        {.url = NetworkManager::getWebViewAddress(NetworkManager::WebViewAddressType::NEWS), .silence = Patience});
    // Also waits for a running scene change, so that the page doesn't open in the middle of it.
    co_await until([&page] { return page.isDone() && !MeridelSceneManager::isBusy(); });
    TerminalPramsManager::IsDispDone_AutoWebView = true; // who has left the hub meanwhile reads them on his return
    auto& changed = TerminalPramsManager::NoticeLastModified = page.header("Last-Modified");
    auto& kept = Preferences::plain();
    // An empty header counts as changed. With "A" kept, "A" goes straight on, while "B" or an
    // empty text is stored and the page opens.
    if (!changed.empty() && changed == kept.getText(NOTICE_LAST_MODIFIED_KEY)) co_return next();
    kept.setText(NOTICE_LAST_MODIFIED_KEY, changed);
    // If the page can't be opened nobody would call `next`, and the list would never come; so it
    // is called here.
    if (!WebViewManager::OpenWebView(text("WEB_VIEW_TITLE_INFOMATION"), next)) next();
}
void ScrTerminalListTop::mcbfAreaWaitNext() {
    auto notices = whileAlive(
        [this] { mTerminalScene->CheckRewardPopupChain(whileAlive([this] { StartFavoriteTutorial(); }), false); });
    // Notices wait for the mask to fade, 0.2 seconds, only if the background was faded for a
    // folder. Otherwise they start at once.
    if (!mQuestBoardListViewManager->IsFadedForFolderBG() || !CommonUI::Instance()) return notices();
    mQuestBoardListViewManager->ClearFadeIn();
    CommonUI::Instance()->maskFadein(0.2f, notices);
}
void ScrTerminalListTop::StartFavoriteTutorial() {
    Callback open = whileAlive([this] { StartQuestBoardListIn_Area(); });
    // Due between two flags: the first is set and the second, which the request below asks for,
    // isn't yet.
    bool isDue = TutorialFlag::Get(Id::TUTORIAL_LABEL_FAVORITE1) && !TutorialFlag::Get(Id::TUTORIAL_LABEL_FAVORITE2);
    if (!isDue || !CommonUI::Instance()) return open();
    CommonUI::Instance()->OpenNotificationDialog(
        "", text("TUTORIAL_MESSAGE_TERMINAL_FAVORITE"),
        [open] {
            // The list opens when the request has ended. Its result isn't looked at, so a failure
            // doesn't hold the player up.
            NetworkManager::getRequest<TutorialSetRequest>([open](const std::string&) {
                open();
            })->beginRequest(int32_t(Id::TUTORIAL_LABEL_FAVORITE2));
        },
        {.canMaskTouchClose = true});
}

void ScrTerminalListTop::frameIn() {
    MainMenuBar::FrameIn(false);
    mPlayerStatus->FrameIn(false);
    SlideIn_TerminalServant();
}
void ScrTerminalListTop::SlideIn_TerminalServant() {
    mTerminalServant->SetEnable(true);
    if (TerminalPramsManager::IsDispUIStandFigure) mTerminalServant->SlideIn(); // also when it was still leaving
}
void ScrTerminalListTop::createAreaList() {
    mQuestBoardListViewManager->CreateList(QuestBoardListViewManager::InfoKind::AREA, areaQuestInfoList,
                                           QuestBoardListViewItemDraw::POS_Y_ITVL_AREA,
                                           QuestBoardListViewItemDraw::CLIP_W_AREA);
}
void ScrTerminalListTop::StartQuestBoardListIn_Area() {
    AccountingManager::SetEnableStore(true); // a payment whose end was unclear goes on
    // Straight on into a folder. IsAutoFolder is cleared first, so that the next visit shows the
    // areas. showingFolderWar is null if the war has no folder entry.
    if (TerminalPramsManager::IsAutoResume && TerminalPramsManager::IsAutoFolder) {
        TerminalPramsManager::IsAutoFolder = false;
        mQuestBoardListViewManager->SetMode(QuestBoardListViewManager::InitMode::EXIT);
        showingFolderWar = GetVorsaFolderInfoByWarID(TerminalPramsManager::WarId);
        return mfCallFsmEvent("evGO_VORSA");
    }
    mTitleInfo->FrameIn(false);
    frameIn();
    mTitleInfo->setBackBtn_Terminal(false);
    // Each flag is read and cleared in one go, so it counts for a single showing.
    if (!std::exchange(mIsRecreatedQuestBoard, false)) createAreaList();
    // The menu's buttons take touches again only when the list reports that its movement is over.
    mQuestBoardListViewManager->SetMode(std::exchange(mIsFadedBuffer, false)
                                            ? QuestBoardListViewManager::InitMode::FADE_IN
                                            : QuestBoardListViewManager::InitMode::INTO,
                                        [] { MainMenuBar::SetMenuBtnColliderEnable(true, false); });
    mTitleInfo->setTitleImg(Title::TERMINAL, true);
    // Must precede the clamp, which then covers both a searched row and a remembered one.
    if (std::exchange(TerminalPramsManager::IsTopLastIdxNextBoardRequest, false))
        topLastIdx = GetTopLastIndexNextBoard();
    // Row 5 of a list that now has 3 rows becomes 2. For an empty list the inner max turns -1 into
    // 0, since std::clamp is undefined when its upper bound is below the lower.
    topLastIdx =
        std::clamp(topLastIdx, 0, std::max(int32_t(areaQuestInfoList.size()) - 1, 0)); // an event may have gone
    // Comes after the list has been created, as the index refers to its rows.
    mQuestBoardListViewManager->SetFocusItem(topLastIdx);
}

// ---- the present list, anew
void ScrTerminalListTop::ResetLists() {
    // Done in every case, even if no list is shown again below.
    InitStoryQuestInfoList();
    auto kind = QuestBoardListViewManager::InfoKind::MAP;
    // Points at the member, so the assignment below is seen through it.
    const Quests* list = &mapQuestInfoList;
    if (TerminalPramsManager::DispState == Disp::Map) {
        if (TerminalPramsManager::SpotId < 0) return;
        mapQuestInfoList = questsAt(TerminalPramsManager::WarId, TerminalPramsManager::SpotId);
    } else {
        auto war = chosenWar();
        if (!war || !war->IsFolder()) return;
        // Tested before the gate, so a war with this flag shows the stories whatever its id.
        // Folders that fit neither case keep the list they have.
        if (war->HasFlag(WarEntity::Flag::STORY_SHORTCUT)) {
            kind = QuestBoardListViewManager::InfoKind::STORY;
            list = &storyQuestInfoList;
        } else if (war->id == GATE && showingFolderWar) {
            kind = QuestBoardListViewManager::InfoKind::VORSA;
            list = &showingFolderWar->questInfoList;
        } else {
            return;
        }
    }
    mQuestBoardListViewManager->CreateList(kind, *list, QuestBoardListViewItemDraw::POS_Y_ITVL_QUEST,
                                           QuestBoardListViewItemDraw::CLIP_W_DEFAULT);
    mQuestBoardListViewManager->SetMode(QuestBoardListViewManager::InitMode::INTO);
}

// ---- asked and told by the hub's other parts
std::string ScrTerminalListTop::GetShowingFolderBGM() const {
    // Each step may find nothing; the result is then an empty name.
    auto map = showingFolderWar ? QuestTree::Instance().mfGetMapInfoByMapID(showingFolderWar->mapId) : nullptr;
    auto row = map ? map->GetMine() : nullptr;
    return row ? row->GetPrioredBgmName().value_or("") : "";
}
ListViewObject* ScrTerminalListTop::GetFocusQuest() const {
    auto rows = mQuestBoardListViewManager->ObjectList();
    return rows.empty() ? nullptr : rows[0];
}
void ScrTerminalListTop::ShowingInfoAllOff() { mQuestBoardListViewManager->SetShowingInfoAllOff(); }
void ScrTerminalListTop::InfoSettedUp(int32_t itemIndex) {
    // In a folder the row is remembered for its war and QuestId stays. Elsewhere the row's quest
    // becomes QuestId, unless the row is of another kind or has no quest.
    if (showingFolderWar) return TerminalPramsManager::SetFolderLastClickedIdx(showingFolderWar->warId, itemIndex);
    auto item = dynamic_cast<QuestBoardListViewItem*>(mQuestBoardListViewManager->GetItem(itemIndex).get());
    if (item && item->quest_info) TerminalPramsManager::QuestId = item->quest_info->GetQuestID();
}
bool ScrTerminalListTop::IsListSliding() const { return mQuestBoardListViewManager->IsSliding(); }
void ScrTerminalListTop::ReleaseAsset() { mQuestBoardListViewManager->ReleaseAsset(); }
int32_t ScrTerminalListTop::GetPrioredParentId() const {
    auto& war = mTerminalMap->mfGetWarEnt();
    return war ? war->GetPrioredParentId() : 0;
}
int32_t ScrTerminalListTop::GetTopLastIndexNextBoard() const {
    for (size_t i = 0; i < areaQuestInfoList.size(); ++i) {
        if (areaQuestInfoList[i]->AreaBoardInfo()->isNext) return int32_t(i);
    }
    // The same answer as for a mark on the first row, so callers can't tell the two apart.
    return 0;
}
void ScrTerminalListTop::SetTopLastIndexNextBoard() {
    // isInState looks for a part of the name, so longer state names containing these words match
    // too. In other states only the remembered row changes.
    if (isInState("CAPTER WAIT")) mQuestBoardListViewManager->SetMode(QuestBoardListViewManager::InitMode::EXIT);
    topLastIdx = GetTopLastIndexNextBoard();
}
void ScrTerminalListTop::OnEventActionPlay(Callback callback) {
    if (!mTitleInfo->CheckActiveEventConquestMap()) return Call(callback); // it is told below the event's header
    // Runs after the dialog. The numbers are emptied and saved before the animation starts, and
    // the caller's callback is handed on to the animation.
    auto isTold = whileAlive([this, callback] {
        TerminalPramsManager::eventConquestInfos = {}; // he may go on before the numbers have risen
        TerminalPramsManager::TerminalEventConquestInfosSave_SaveData();
        StartEventUiAnimation(int32_t(EventInfoUIBase::PlayType::OnEventActionPlay), callback);
    });
    mTitleInfo->EventProductivityGrowthDialogOpen(mActionPanel, isTold);
}
void ScrTerminalListTop::StartEventUiAnimation(int32_t type, Callback callback) {
    mTitleInfo->StartEventUIAnimation(EventInfoUIBase::PlayType(type), std::move(callback));
}
void ScrTerminalListTop::DeleteContinueData() {
    Preferences::sealed().remove(TERMINAL_DIALOG_MESSAGES_KEY);
    Preferences::sealed().save();
}
}
