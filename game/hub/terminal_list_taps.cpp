// Taps on boards of the hub's list, the states of a place's quests, and the way back.
#include "engine/scene/graph.h"
#include "game/common/format_text.h"
#include "game/common/manager_config.h"
#include "game/common/signed_in.h"
#include "game/header/title_info_control.h"
#include "game/hub/base_core.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/quest_board_list_view_object.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/stand_figure_slide_component.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/map/war_add.h"
#include "game/masterdata/tables/shop/gacha.h"
#include "game/masterdata/tables/system/banner.h"
#include "game/net/network_manager.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/web_view_manager.h"
#include <algorithm>

namespace game {
using Disp = TerminalPramsManager::eDispState;
using Board = MapControl::AreaBoardInfo;
using Type = Board::enQBoardL1Type;
using Mode = QuestBoardListViewManager::InitMode;
using Web = NetworkManager::WebViewAddressType;
using ScreenFlag = EventItemDisplayEntity::ScreenFlag;
using Title = TitleInfoControl::TitleKind;
static QuestTree& tree() { return QuestTree::Instance(); }

// ---- what stands in the way
void ScrTerminalListTop::OpenNotificationDialog_QuestNone(const std::string& messageKey, Callback endAction) {
    // Without CommonUI nothing is shown and endAction isn't called either.
    if (auto ui = CommonUI::Instance())
        ui->OpenNotificationDialog("", text(messageKey), std::move(endAction),
                                   {.maxLine = 1, .canMaskTouchClose = true});
}
void ScrTerminalListTop::refuse(const Ref<WarEntity>& war, const std::string& messageKey) {
    // The war's own text goes before the general one of the key.
    if (!war || war->emptyMessage.empty()) return OpenNotificationDialog_QuestNone(messageKey);
    if (auto ui = CommonUI::Instance())
        ui->OpenNotificationDialog("", war->emptyMessage, nullptr, {.canMaskTouchClose = true});
}
// Decides how a list leaves: Click_Area and Click_Shortcut fade it out where the globe has no
// point for the war, and otherwise mostly let it slide.
bool ScrTerminalListTop::hasEarthPoint(int32_t warId) const {
    auto globe = mTerminalScene->EarthCore();
    return globe && globe->GetEarthPoint(warId);
}

// ---- boards
void ScrTerminalListTop::clickBanner(const Board& board) {
    // The cast lets one comparison catch both ends: -1 becomes the largest size_t and is refused
    // like an index beyond the last banner.
    auto index = size_t(board.bannerFocusIndex);
    if (!board.bannerEntList || index >= board.bannerEntList.size()) return;
    auto banner = board.bannerEntList[index];
    using Link = BannerEntity::LinkType;
    if (int32_t(Link::WEBVIEW) == banner->linkType) {
        setInfomationWebViewInfo(text("BANNER_PAGE_TITLE"), banner->linkBody);
    } else if (auto ui = CommonUI::Instance(); ui && int32_t(Link::DIALOG) == banner->linkType) {
        // The address is a pattern into which the banner's image is put. Link types other than
        // these two do nothing.
        auto picture = formatText(NetworkManager::getWebViewAddress(Web::DIALOG_BANNER), banner->dialogImage);
        ui->OpenLinkConfirmDialog(
            banner->dialogText,
            [](bool isDecide) {
                if (!isDecide) CommonUI::Instance()->CloseLinkConfirmDialog();
            },
            banner->linkBody, picture);
    }
}
// The state must be read before it is overwritten. From one folder into another the event becomes
// evGO_VORSA; from the top, or on auto resume, the caller's evGO_SELECT stays.
void ScrTerminalListTop::goToFolder(int32_t warId, std::string& eventName) {
    if (!TerminalPramsManager::IsAutoResume && TerminalPramsManager::DispState == Disp::Vorsa) eventName = "evGO_VORSA";
    TerminalPramsManager::WarId = warId;
    TerminalPramsManager::DispState = Disp::Vorsa;
}
// False stops Click_Area. On resume this happens without a message, as the player tapped nothing.
bool ScrTerminalListTop::openStories(const Board& board, bool isResume, std::string& eventName) {
    if (storyQuestInfoList.empty()) {
        if (!isResume) refuse(table<WarMaster>().getEntityFromId(board.warId), "QUEST_SHORTCUT_NONE");
        return false;
    }
    showingFolderWar = GetVorsaFolderInfoByWarID(board.warId);
    goToFolder(board.warId, eventName);
    return true;
}
ScrTerminalListTop::Opened ScrTerminalListTop::openFolder(const Ref<Board>& board, bool isResume,
                                                          std::string& eventName) {
    auto warId = board->warId;
    auto node = tree().mfGetWarInfoByWarID(warId);
    // A war that is not in the tree can still have a row in the table, which refuse needs for its
    // text.
    auto war = node ? node->GetMine() : table<WarMaster>().getEntityFromId(warId);
    bool isInterlude = war && war->IsMainInterlude();
    mTerminalScene->IsWarStartAnim = board->status == Board::enStatus::enNew;
    if (node && node->IsClosedWar()) {
        if (!isInterlude) {
            // The key is made per war: id 123 asks for WAR_CLEAR_CLOSED_123.
            if (!isResume) OpenNotificationDialog_QuestNone("WAR_CLEAR_CLOSED_" + std::to_string(warId));
            return Opened::REFUSED;
        }
        showingFolderWar = GetVorsaFolderInfoByWarID(war->parentWarId); // it goes on in the folder around it
        goToFolder(war->parentWarId, eventName);
        return Opened::NOTHING;
    }
    auto folder = GetVorsaFolderInfoByWarID(warId);
    // Without an entry just the id and the state are set. showingFolderWar keeps its value here,
    // and mcbfVorsaGateInit looks the folder up if it is null.
    if (!folder) {
        goToFolder(warId, eventName);
        return Opened::NOTHING;
    }
    bool isEmpty = folder->questInfoList.empty();
    // IsPlayEventWar has shown its own message, so there is none here. It is asked before the
    // tests for emptiness, so a player hears that an event is over rather than that its folder is
    // empty.
    if (board->eventEnt && !IsPlayEventWar(warId, board->eventEnt)) return Opened::REFUSED;
    if (board->eventEnt && isInterlude && isEmpty) {
        if (!isResume) OpenNotificationDialog_QuestNone("MAIN_INTERLUDE_CLOSED_MESSAGE");
        return Opened::REFUSED;
    }
    if (!board->eventEnt && isEmpty) {
        if (!isResume) refuse(war, "QUEST_VORSA_NONE");
        return Opened::REFUSED;
    }
    showingFolderWar = folder;
    mTerminalScene->SetQuestInfoResetReady();
    goToFolder(warId, eventName);
    // EVENT makes Click_Area choose the way out by isFade alone, without asking for a point on the
    // globe.
    return mTitleInfo->isEventSetted() || (war && war->UseEvent()) ? Opened::EVENT : Opened::NOTHING;
}
// The refusals come first and the saved state is written after them, so a chapter that can't be
// entered leaves DispState and WarId as they were.
bool ScrTerminalListTop::openChapter(const Ref<Board>& board, bool isResume, std::string& eventName) {
    auto warId = board->warId;
    auto closed = [&](const std::string& messageKey) {
        if (!isResume) OpenNotificationDialog_QuestNone(messageKey);
        return false;
    };
    // 0 is the id of the board that makeStoryBoard puts up for the chapter still to come.
    if (warId == 0) return closed("QUEST_CHAPTER_CLOSED");
    if (board->eventEnt && !IsPlayEventWar(warId, board->eventEnt)) return false;
    auto node = tree().mfGetWarInfoByWarID(warId);
    if (node && node->IsClosedWar()) return closed("WAR_CLEAR_CLOSED_" + std::to_string(warId));
    auto war = table<WarMaster>().getEntityFromId(warId);
    if (war && war->IsMainInterlude() && !tree().IsWarOpen(warId)) return closed("MAIN_INTERLUDE_CLOSED_MESSAGE");

    mTerminalScene->IsWarStartAnim = board->status == Board::enStatus::enNew;
    TerminalPramsManager::DispState = Disp::Map;
    TerminalPramsManager::WarId = warId;
    TerminalPramsManager::ZoomSize(1);
    TerminalPramsManager::SummonType = table<GachaMaster>().getVaildPayType();
    frameOutForMap();
    eventName = "GO_MAP";
    return true;
}
// Clears the hub's parts off the screen on the way to the map. Colliders go off too, so that they
// take no taps while sliding away.
void ScrTerminalListTop::frameOutForMap() {
    MainMenuBar::FrameOut(false);
    mPlayerStatus->FrameOut(false);
    mTerminalServant->SlideOut();
    mTerminalServant->SetEnable(false);
    MainMenuBar::SetMenuBtnColliderEnable(false, false);
    mTitleInfo->SetEventBtnCollider(false);
}

// True means that the list is on its way out and an event for the state machine will follow.
// Banners, refusals and boards with a negative id give false and leave the list standing.
bool ScrTerminalListTop::Click_Area(const Ref<Board>& board, int32_t listIndex, bool isResume) {
    if (!board || board->warId < 0) return false;
    auto type = board->questBoardType;
    if (type == Type::enBanner) {
        clickBanner(*board);
        return false;
    }
    mfSetFsmValueInt("eQBoardL1Type", int32_t(type));
    // Must come before the board is opened: that changes showingFolderWar, and the index belongs
    // to the list that was tapped. A negative index leaves the remembered one alone.
    if (listIndex >= 0) {
        if (showingFolderWar)
            TerminalPramsManager::SetFolderLastClickedIdx(showingFolderWar->warId, listIndex);
        else
            topLastIdx = listIndex;
    }
    std::string eventName = "evGO_SELECT";
    auto opened = Opened::NOTHING;
    if (type == Type::enStory && !openStories(*board, isResume, eventName)) return false;
    if (type == Type::enCapter && !openChapter(board, isResume, eventName)) return false;
    if (type == Type::enVorsaGate) opened = openFolder(board, isResume, eventName);
    if (opened == Opened::REFUSED) return false;

    // The next list's picture and music.
    mTitleInfo->SetBackBtn(true);
    // DispState is already that of the target, so a chapter, which set Map, doesn't fade for this
    // reason.
    bool isFade = TerminalPramsManager::DispState != Disp::Map && mTerminalScene->IsPlayChapterStart();
    Callback exitAction;
    auto war = table<WarMaster>().getEntityFromId(board->warId);
    // showingFolderWar is the folder being entered by now. Chapters ask for their picture further
    // down.
    if (type != Type::enCapter && war && showingFolderWar) {
        bool showsChange = TerminalPramsManager::IsAutoResume && ClearCheckForBGChanges;
        auto id = table<WarAddMaster>().GetBGImageID(mFolderBgchanges, showingFolderWar->warId,
                                                     showsChange ? TerminalPramsManager::BeforeClearQuest() : 0);
        // One use: BeforeClearQuest goes into the choice of picture at the first folder after a
        // resume, and 0 at later ones.
        ClearCheckForBGChanges = false;
        mQuestBoardListViewManager->RequestChangeBG(id);
        // A folder without a map leaves the music as it is. With a map, having a picture is reason
        // enough to fade.
        if (tree().mfGetMapInfoByMapID(showingFolderWar->mapId)) {
            exitAction = whileAlive([this] { mTerminalScene->playBgm(GetShowingFolderBGM()); });
            isFade = isFade || id > 0;
        }
    }
    auto mode = Mode::EXIT;
    // An event folder fades only if isFade is set. Otherwise the globe decides: a chapter without
    // a point there gets FADE_OUT, and one with a point gets EXIT while the title bar leaves too.
    if (opened == Opened::EVENT ? isFade : !hasEarthPoint(TerminalPramsManager::WarId)) {
        bool fades = isFade || type == Type::enCapter || (type == Type::enVorsaGate && mIsFadedBuffer);
        if (fades) mode = Mode::FADE_OUT;
        // Kept for the next list, which fades in if this one faded out. A value that is already
        // true is not taken back.
        mIsFadedBuffer = mIsFadedBuffer || fades;
    } else {
        mTitleInfo->FrameOut(false);
    }
    if (type == Type::enCapter && war) RequestChangeTerminalListBG(board->warId);
    // Music and state wait until the list calls back. eventName is copied because it is a local of
    // this method.
    mQuestBoardListViewManager->SetMode(mode, whileAlive([this, exitAction, eventName] {
                                            Call(exitAction);
                                            mfCallFsmEvent(eventName);
                                        }),
                                        isFade);
    return true;
}

// Goes straight to a quest, past the boards between. QuestId makes the next list focus it, and
// IsDoneShortcut lets mcbfVorsaGateWait repeat the jump on auto resume.
void ScrTerminalListTop::Click_Shortcut(int32_t warId, int32_t questId) {
    TerminalPramsManager::QuestId = questId;
    TerminalPramsManager::WarId = warId;
    TerminalPramsManager::SummonType = table<GachaMaster>().getVaildPayType();
    TerminalPramsManager::IsDoneShortcut = true;
    auto war = table<WarMaster>().getEntityFromId(warId);
    // A war without a row is treated as a folder, so it stays in the hub.
    bool isFolder = !war || war->IsFolder(), hasPoint = hasEarthPoint(warId);
    mQuestBoardListViewManager->RequestChangeBG(0);
    auto folder = isFolder ? GetVorsaFolderInfoByWarID(warId) : nullptr;
    mQuestBoardListViewManager->SetMode(hasPoint ? Mode::EXIT : Mode::FADE_OUT, whileAlive([this, isFolder, folder] {
                                            // Set in the callback, so the old folder stays the
                                            // current one while its list is leaving. For a chapter
                                            // it becomes null.
                                            showingFolderWar = folder;
                                            mfCallFsmEvent(isFolder ? "evGO_VORSA" : "evGO_SELECT_SHORTCUT");
                                        }));
    // What follows is for the map; a folder keeps the menu, status and title bar.
    if (isFolder) return;
    if (hasPoint) mTitleInfo->FrameOut(false);
    frameOutForMap();
    enableHelp(false);
}

// ---- the quests of a place
void ScrTerminalListTop::CheckOnSpotTutorial(int32_t spotId) {
    auto eventId = WarMaster::getEventID(TerminalPramsManager::WarId);
    if (eventId > 0) EventTutorialMaster::CheckTutorial(eventId, EventTutorialMaster::OpenType::ON_SPOT, {}, {spotId});
}
void ScrTerminalListTop::cbfCapter_Create() {
    // A negative id means that no place is open.
    auto spotId = TerminalPramsManager::SpotId;
    if (spotId < 0) return mfCallFsmEvent("gevINFOBAR_BACK"); // back from elsewhere, and no place is open
    mapQuestInfoList = questsAt(TerminalPramsManager::WarId, spotId);
    auto detail = table<EventDetailMaster>().getEntityFromId(WarMaster::getEventID(TerminalPramsManager::WarId));
    Callback explain = whileAlive([this, spotId] { CheckOnSpotTutorial(spotId); });
    // The tutorial of the spot is handed to the title bar and runs after its boss animation. It
    // has to be registered before DispEventUIForSpot, and events that count raid defeats have a
    // callback of their own.
    if (detail && detail->isRaidDefeatCount())
        mTitleInfo->SetAdditionalCallbackForEventRaidBossAnim(explain);
    else
        mTitleInfo->SetAdditionalCallbackforBossAnim(explain);
    mTitleInfo->DispEventUIForSpot(spotId);
    mfCallFsmEvent("evCAPTER_CREATE_FINISH");
}
void ScrTerminalListTop::mcbfCapterInit() {
    auto& boards = *mQuestBoardListViewManager;
    boards.CreateList(QuestBoardListViewManager::InfoKind::MAP, mapQuestInfoList,
                      QuestBoardListViewItemDraw::POS_Y_ITVL_QUEST, QuestBoardListViewItemDraw::CLIP_W_DEFAULT);
    if (showingFolderWar)
        RequestChangeTerminalListBG(showingFolderWar->warId);
    else
        boards.RequestChangeBG(0);
    // Takes up the fade that leaveMap or Click_Area left behind, once.
    boards.SetMode(std::exchange(mIsFadedBuffer, false) ? Mode::FADE_IN : Mode::INTO,
                   whileAlive([this] { mfCallFsmEvent("evGO_EVENT"); }));
    auto chosen = std::ranges::find(mapQuestInfoList, TerminalPramsManager::QuestId,
                                    [](auto& quest) { return quest->GetQuestID(); });
    bool isThere = TerminalPramsManager::QuestId > 0 && chosen != mapQuestInfoList.end();
    // If the chosen quest isn't here, the first one takes its place and its info is opened. An
    // empty list gives index 0 as well, which openInfoByItself turns down.
    auto index = isThere ? size_t(chosen - mapQuestInfoList.begin()) : 0;
    if (TerminalPramsManager::QuestId > 0) boards.SetFocusItem(int32_t(index));
    openInfoByItself(mapQuestInfoList, index);
}
void ScrTerminalListTop::cbfCapter_Select(int32_t iPrevList) {
    if (iPrevList == int32_t(enPrevList::STORY)) TerminalPramsManager::IsAutoShortcut = true;
    if (auto globe = mTerminalScene->EarthCore()) globe->SetFocusEarthPoint(TerminalPramsManager::WarId);
    mfCallFsmEvent("evCAPTER_SELECT_FINISH");
}

// ---- the way back
void ScrTerminalListTop::cbfTitleInfoBtnBack_Click(bool menuFrameOut) {
    mTerminalScene->SetQuestInfoResetReady();
    mTerminalMap->RemoveEventActionEffect();
    // Folders, spots and the top list react only while the list takes input; on the map it is the
    // map that must be ready.
    bool takesInput = mQuestBoardListViewManager->IsInput();
    if (isInState("AREA WAIT")) { // there the button is the one for news
        if (!takesInput) return;
        TerminalPramsManager::PlaySE_Decide();
        WebViewManager::OpenWebView(text("WEB_VIEW_TITLE_INFOMATION"), {});
        mTitleInfo->setBackBtn_Terminal(false);
    } else if (isInState("VORSAGATE WAIT") || isInState("STORY WAIT")) {
        if (takesInput) leaveFolder();
    } else if (isInState("SPOT SELECT WAIT")) {
        if (mTerminalMap->isReady()) leaveMap(menuFrameOut);
    } else if (isInState("CAPTER WAIT")) {
        if (takesInput) leaveSpot();
    }
}
void ScrTerminalListTop::leaveFolder() {
    TerminalPramsManager::PlaySE_Cancel();
    // Read before the ways out below replace showingFolderWar. 0 leads to the top list.
    auto parentId = showingFolderWar ? showingFolderWar->parentId : 0;
    TerminalPramsManager::QuestId = TerminalPramsManager::PhaseCnt = 0;
    bool wasBackground = mQuestBoardListViewManager->isBgActive();
    mTerminalScene->CallQuestInformationClose();
    parentId == 0 ? leaveFolderToTop(wasBackground) : leaveFolderToParent(wasBackground, parentId);
}
void ScrTerminalListTop::leaveFolderToTop(bool wasBackground) {
    // The old id is kept for the callback, which has to know whether the event just left has ended
    // meanwhile.
    auto endedWar = std::exchange(TerminalPramsManager::WarId, 0);
    showingFolderWar = nullptr;
    enableHelp(false);
    if (!wasBackground) mTitleInfo->FrameOut(false);
    mIsFadedBuffer = wasBackground;
    auto& boards = *mQuestBoardListViewManager;
    boards.RequestChangeBG(0);
    Callback isGone = whileAlive([this, wasBackground, endedWar] {
        // Comes before createAreaList, so that a list made anew already shows an event that has
        // ended at its new place.
        ResetTopListIfWarEventEnds(endedWar);
        mTerminalScene->playDefaultBgm();
        TerminalPramsManager::DispState = Disp::Top;
        mTitleInfo->SetActiveEventInfo(true, ScreenFlag::TERMINAL, 0, 0);
        mTitleInfo->setTitleImg(Title::TERMINAL, true);
        // Having faded out, the top list is created again; without a background it just slid away
        // and is still there.
        if (wasBackground) {
            mIsRecreatedQuestBoard = true;
            createAreaList();
        }
        mQuestBoardListViewManager->changeBG([] { MainMenuBar::SetMenuBtnColliderEnable(true, false); });
        mfCallFsmEvent("gevINFOBAR_BACK");
    });
    boards.SetMode(wasBackground ? Mode::FADE_OUT : Mode::EXIT, isGone, wasBackground);
}
// Works like the way to the top, but stays in the Vorsa state: evGO_VORSA sets up the parent as
// the next folder. showingFolderWar may be null here and is then looked up by the new WarId.
void ScrTerminalListTop::leaveFolderToParent(bool wasBackground, int32_t parentId) {
    showingFolderWar = GetVorsaFolderInfoByWarID(parentId);
    auto endedWar = std::exchange(TerminalPramsManager::WarId, parentId);
    auto parent = table<WarMaster>().getEntityFromId(parentId);
    if (mTitleInfo->isEventSetted() || (parent && parent->UseEvent())) mTitleInfo->FrameOut(false);
    auto background = table<WarAddMaster>().GetPrioredID(WarAddMaster::Type::BG_IMAGE, parentId, 0);
    mQuestBoardListViewManager->RequestChangeBG(background);
    mQuestBoardListViewManager->SetMode(Mode::EXIT, whileAlive([this, endedWar] {
                                            ResetTopListIfWarEventEnds(endedWar);
                                            mTerminalScene->playBgm(GetShowingFolderBGM());
                                            mfCallFsmEvent("evGO_VORSA");
                                        }),
                                        wasBackground || (background > 0 && parent && parent->IsEvent()));
}
void ScrTerminalListTop::leaveMap(bool menuFrameOut) {
    TerminalPramsManager::PlaySE_Cancel();
    auto parentId = GetPrioredParentId();
    mIsFadedBuffer = true;
    if (parentId < 1) {
        TerminalPramsManager::DispState = Disp::Top;
        TerminalPramsManager::WarId = 0;
        mTitleInfo->FrameOut(false);
    } else { // the list goes back to the map's folder by itself
        TerminalPramsManager::DispState = Disp::Vorsa;
        TerminalPramsManager::IsAutoResume = TerminalPramsManager::IsMapReturnFolder = true;
        // Has to be asked before WarId becomes that of the parent. With a point on the globe, the
        // list slides in and doesn't fade.
        if (hasEarthPoint(TerminalPramsManager::WarId)) {
            mTitleInfo->FrameOut(false);
            mIsFadedBuffer = false;
        }
        TerminalPramsManager::WarId = parentId;
    }
    if (menuFrameOut) MainMenuBar::FrameOut(false);
    mPlayerStatus->FrameOut(false);
    // The map's state machine does the leaving; its own event is separate from those of the list.
    if (auto map = mTerminalMap->mfGetMyFsmP()) map->send("evGoBack_Earth");
    MainMenuBar::SetMenuBtnColliderEnable(false, false); // the list comes once the map is gone
}
void ScrTerminalListTop::leaveSpot() {
    TerminalPramsManager::IsDoneShortcut = false;
    TerminalPramsManager::PlaySE_Cancel();
    mQuestBoardListViewManager->RequestChangeBG(0);
    LeavePlace("gevINFOBAR_BACK");
}
// Sends the player from a spot's quests to the map. The map and the list each have a state
// machine, and both are told.
void ScrTerminalListTop::LeavePlace(const std::string& eventName) {
    TerminalPramsManager::DispState = Disp::Map;
    mQuestBoardListViewManager->SetMode(Mode::EXIT);
    mTerminalScene->CallQuestInformationClose();
    mTitleInfo->setBackBtnSprite(false);
    mTitleInfo->DispEventUIForSpot(0);
    if (auto map = mTerminalMap->mfGetMyFsmP()) map->send("evGoBack_Earth");
    mfCallFsmEvent(eventName);
}
void ScrTerminalListTop::ResetTopListIfWarEventEnds(int32_t warId) {
    auto event = table<EventMaster>().getEntityFromId(WarMaster::getEventID(warId));
    // From endedAt on, the boards are built anew, which puts the ended event behind the others. A
    // war without an event changes nothing.
    if (event && serverTime() >= event->endedAt) InitAreaQuestInfoList();
}

// ---- the picture behind a folder
void ScrTerminalListTop::RequestChangeTerminalListBG(int32_t warId) {
    mQuestBoardListViewManager->RequestChangeBG(table<WarAddMaster>().GetBGImageID(mFolderBgchanges, warId, 0));
}
void ScrTerminalListTop::CheckFolderBGChangeEffect() {
    // Taken out at once, so that the effect plays a single time and VorsaGateInitAfter no longer
    // holds back the picture.
    auto change = std::exchange(mFolderBgchanges, nullptr);
    if (!change) return;
    // Given in milliseconds and handed over in seconds: the default of 500 becomes 0.5.
    auto milliseconds = change->getScript(WarAddEntity::BG_CHANGE_TIME_KEY, 500);
    mQuestBoardListViewManager->BGChangeEffect(
        change->overwriteId, change->getScript(WarAddEntity::BG_CHANGE_TYPE_KEY, 0), float(milliseconds) / 1000);
}

// ---- pages about events
void ScrTerminalListTop::setInfomationWebViewInfo(const std::string& title, const std::string& url) {
    if (ManagerConfig::UseWebViewAuthoring)
        openWebView(title, "index.html", "", url);
    else
        openWebView(title, "", "InformationTop", url);
}
void ScrTerminalListTop::openWebView(const std::string& title, const std::string& path, const std::string& dynamicPath,
                                     const std::string& url) {
    auto heading = text("WEB_VIEW_TITLE_INFOMATION");
    // An empty dynamicPath means that path is used, as with index.html when UseWebViewAuthoring is
    // set. Both kinds share the heading, while title and url go to the page opened after it.
    if (dynamicPath.empty())
        WebViewManager::OpenView(heading, path, {});
    else
        WebViewManager::OpenViewDynamic(heading, dynamicPath, {});
    WebViewManager::OpenUniWebView(title, url);
}
}
