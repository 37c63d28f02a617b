// Folders of the hub's list: what is told when one is entered, and events that can't be entered now.
#include "engine/core/log.h"
#include "game/common/signed_in.h"
#include "game/header/title_info_control.h"
#include "game/hub/moment_text.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/quest_board_list_view_object.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/terminal_scene_component.h"
#include "game/hub/vorsa_folder_tutorial.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/map/war_add.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/net/network_manager.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/event_item.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
using OpenType = EventTutorialMaster::OpenType;
using Title = TitleInfoControl::TitleKind;

// ---- tutorials of the folders that are always there
const std::map<int32_t, VorsaFolderTutorial::TutorialData> VorsaFolderTutorial::FolderTutorials = {
    {VORSA_GATE_WAR_ID, {{TutorialFlag::ImageId::VORSA_FOLDER_GATE}, TutorialFlag::Id::TUTORIAL_LABEL_VORSA_GATE}},
    {VORSA_WEEKLY_WAR_ID, {{TutorialFlag::ImageId::VORSA_FOLDER_WEEKLY}, TutorialFlag::Id::TUTORIAL_LABEL_DAILY_QUEST}},
    {VORSA_FRIEND_STORY_WAR_ID,
     {{TutorialFlag::ImageId::VORSA_FOLDER_FRIEND_STORY}, TutorialFlag::Id::TUTORIAL_LABEL_FREIND_STORY_QUEST}}};

// Tells whether the folder has something to explain, not whether it was explained just now: the
// result decides if the help button shows. The callback is called at once, or handed to the dialog
// if one opens.
bool VorsaFolderTutorial::CheckTutorial(int32_t warId, Callback callback) {
    auto found = FolderTutorials.find(warId);
    if (found == FolderTutorials.end()) {
        bool isThere =
            EventTutorialMaster::IsTutorialAvailable(WarMaster::getEventID(warId), OpenType::ON_EVENT_FOLDER_HELP);
        Call(callback);
        return isThere;
    }
    // A flag that is set means the pictures were seen. Without CommonUI they can't be shown, and
    // the callback still has to run so that the caller goes on.
    auto& tutorial = found->second;
    if (TutorialFlag::Get(tutorial.flag) || !CommonUI::Instance())
        Call(callback);
    else
        CommonUI::Instance()->OpenTutorialImageDialog(tutorial.imageIds, tutorial.flag, callback);
    return true;
}
// Opens the help on request. NULL_ takes the place of the folder's own flag here, so this path
// doesn't depend on whether the tutorial was seen.
void VorsaFolderTutorial::OnClickHelp(int32_t warId) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto found = FolderTutorials.find(warId);
    if (found != FolderTutorials.end()) {
        if (auto ui = CommonUI::Instance())
            ui->OpenTutorialImageDialog(found->second.imageIds, TutorialFlag::Id::NULL_, nullptr);
        return;
    }
    // Also when it was seen before.
    auto rows =
        EventTutorialMaster::GetEventTutorialEntity(WarMaster::getEventID(warId), OpenType::ON_EVENT_FOLDER_HELP, "");
    // Of several rows just the first is opened; without rows the tap does nothing more than the
    // sound.
    if (!rows.empty()) rows[0]->OpenTutorial({});
}

void ScrTerminalListTop::enableHelp(bool isEnable) {
    if (!helpButton) return;
    helpButton->SetEnable(isEnable);
    helpButton->gameObject().isActive(isEnable); // only folders have something to explain
}
// The folder's own tutorial is checked in the callback of the ON_VORSA_GATE check, and the help
// button gets its state there too.
void ScrTerminalListTop::CheckVorsaFolderTutorials(int32_t warId) {
    EventTutorialMaster::CheckTutorial(
        0, OpenType::ON_VORSA_GATE,
        whileAlive([this, warId] { enableHelp(VorsaFolderTutorial::CheckTutorial(warId, {})); }), {warId});
}
// At the top of the list showingFolderWar is null, and there is no folder to explain.
void ScrTerminalListTop::OnClickHelp() {
    if (!IsListSliding() && showingFolderWar) VorsaFolderTutorial::OnClickHelp(showingFolderWar->warId);
}

// ---- into a folder
void ScrTerminalListTop::mcbfVorsaGateInit() {
    // After InitVorsaFolderInfoList or a way in without a folder entry, the folder is found again
    // by the saved war id. It can still be null, which VorsaGateInitAfter handles.
    if (!showingFolderWar) showingFolderWar = GetVorsaFolderInfoByWarID(TerminalPramsManager::WarId);
    // In the Map state the chapter start is left out and the folder is set up at once.
    if (TerminalPramsManager::DispState == TerminalPramsManager::eDispState::Map) return VorsaGateInitAfter();
    mTerminalScene->PlayChapterStart(whileAlive([this](bool isPlayed) {
        if (isPlayed) mTerminalScene->playBgm(GetShowingFolderBGM());
        VorsaGateInitAfter();
    }));
}
// Sets up the list, picture, title and focus of the folder. evGO_EVENT is sent from the callback
// of SetMode, so the state machine moves on through the list and not directly from here.
void ScrTerminalListTop::VorsaGateInitAfter() {
    if (!showingFolderWar) return mfCallFsmEvent("gevINFOBAR_BACK"); // it is gone: back to the first list
    auto folder = showingFolderWar;
    mTitleInfo->setBackBtn_Terminal(true);
    frameIn();
    auto war = table<WarMaster>().getEntityFromId(folder->warId);
    mTitleInfo->SetActiveEventInfo(war, EventItemDisplayEntity::ScreenFlag::TERMINAL);
    mTitleInfo->FrameIn(false);

    // A shortcut folder shows the story quests that InitStoryQuestInfoList gathered, not its own
    // questInfoList. Index and focus below refer to whichever list was chosen here.
    bool isStories = war->HasFlag(WarEntity::Flag::STORY_SHORTCUT);
    auto& list = isStories ? storyQuestInfoList : folder->questInfoList;
    mQuestBoardListViewManager->CreateList(
        isStories ? QuestBoardListViewManager::InfoKind::STORY : QuestBoardListViewManager::InfoKind::VORSA, list,
        isStories ? QuestBoardListViewItemDraw::POS_Y_ITVL_SHORTCUT : QuestBoardListViewItemDraw::POS_Y_ITVL_QUEST,
        QuestBoardListViewItemDraw::CLIP_W_DEFAULT);
    // While a change for this very folder is pending, no new picture is requested.
    // CheckFolderBGChangeEffect makes the change later, after the world has faded in.
    bool stillShowsOld = mFolderBgchanges && mFolderBgchanges->warId == folder->warId; // until the player sees it fade
    if (!stillShowsOld) RequestChangeTerminalListBG(folder->warId);
    // Whoever left the last list by fading set mIsFadedBuffer. exchange uses it up, so this list
    // fades in once and later ones slide in again.
    mQuestBoardListViewManager->SetMode(std::exchange(mIsFadedBuffer, false)
                                            ? QuestBoardListViewManager::InitMode::FADE_IN
                                            : QuestBoardListViewManager::InitMode::INTO,
                                        whileAlive([this, eventId = war->eventId] {
                                            if (!TerminalPramsManager::IsAutoResume)
                                                mTerminalScene->TriggerEventEffectsNext(eventId, {});
                                            MainMenuBar::SetMenuBtnColliderEnable(true, false);
                                            mfCallFsmEvent("evGO_EVENT");
                                        }));

    auto title = Title::NONE;
    // Used when the folder has no title kind of its own: the banner comes from its first map. With
    // neither, the title image is left alone.
    auto map = QuestTree::Instance().mfGetMapInfoByMapID(folder->mapId);
    if (TitleInfoControl::TryGetTerminalTitleKind(folder->warId, title))
        mTitleInfo->setTitleImg(title, false);
    else if (map)
        mTitleInfo->setTitleImgFromBanner(map->GetMine()->GetPrioredHeaderId(-1, -1), false, true);

    auto chosen =
        std::ranges::find(list, TerminalPramsManager::QuestId, [](auto& quest) { return quest->GetQuestID(); });
    // 0 means that no quest is chosen, as leaveFolder sets it. Without this test, 0 could match an
    // entry that is a board and not a quest.
    if (TerminalPramsManager::QuestId > 0 && chosen != list.end()) {
        mQuestBoardListViewManager->SetFocusItem(int32_t(chosen - list.begin()));
        return openInfoByItself(list, size_t(chosen - list.begin()));
    }
    auto index = std::max(TerminalPramsManager::GetFolderLastClickedIdx(folder->warId), 0);
    // Keeps the focus inside the list: with 5 entries a remembered index of 7 becomes 4, and with
    // none it goes from -1 up to 0.
    mQuestBoardListViewManager->SetFocusItem(std::max(std::min(int32_t(list.size()) - 1, index), 0));
    // Gets the index before the upper limit was applied. With 5 entries and index 7 the focus is
    // on 4, but openInfoByItself opens nothing.
    if (!isStories) openInfoByItself(list, size_t(index));
}
// An index beyond the end or a closed entry opens nothing, which also covers an empty list. The
// board is marked as showing its info only if the scene really opened it.
void ScrTerminalListTop::openInfoByItself(const Quests& list, size_t index) {
    if (index >= list.size() || list[index]->GetDispType() == QuestInfo::DispType::Closed) return;
    if (mTerminalScene->CallQuestInfoAutoOpen(list[index]->GetQuestID()))
        mQuestBoardListViewManager->SetShowingInfo(int32_t(index), true);
}
void ScrTerminalListTop::mcbfVorsaGateWait() {
    if (!showingFolderWar) return;
    // On auto resume a story that was entered through the shortcut is entered again. Otherwise the
    // world fades in first, and the change of picture and the tutorials wait for that.
    if (TerminalPramsManager::IsAutoResume) {
        auto story = std::ranges::find(storyQuestInfoList, TerminalPramsManager::QuestId,
                                       [](auto& q) { return q->GetQuestID(); });
        bool isOnItsWay = TerminalPramsManager::DispState == TerminalPramsManager::eDispState::Story &&
                          TerminalPramsManager::IsDoneShortcut;
        if (isOnItsWay && story != storyQuestInfoList.end())
            return Click_Shortcut((*story)->GetWarID(), (*story)->GetQuestID());
        mTerminalScene->Fadein_WorldDisp(whileAlive([this] {
            CheckFolderBGChangeEffect();
            // Looked at again, because the callback runs later and the folder may have been left
            // by then.
            if (showingFolderWar) CheckVorsaFolderTutorials(showingFolderWar->warId);
        }));
    } else {
        CheckVorsaFolderTutorials(showingFolderWar->warId);
        TerminalPramsManager::IsDoneShortcut = false;
    }
}

// ---- events that can't be entered now
std::string ScrTerminalListTop::GetEventWarTimeStr(int64_t time) {
    return formatMoment(text("QUEST_EVENT_WAR_TIME"), NetworkManager::getLocalDateTime(time));
}
// Tells whether the war can be entered and, unless on auto resume, shows why not. eventEnt must
// not be null; callers test board->eventEnt first. Shops pass whatever the time is.
bool ScrTerminalListTop::IsPlayEventWar(int32_t warId, const Ref<EventEntity>& eventEnt) {
    auto war = table<WarMaster>().getEntityFromId(warId);
    if (war && war->IsShop()) return true;
    auto now = serverTime();
    auto detail = table<EventDetailMaster>().getEntityFromId(eventEnt->id);
    if (eventEnt->getEventEndedAt() < now) {
        if (TerminalPramsManager::IsAutoResume) // what was won there changes no map any more
            QuestAfterAction::Forget();
        else
            tellEventEnded(eventEnt, detail);
        return false;
    }
    // Both are needed: the event has started and the tree has the war open. If one is missing, the
    // message below is chosen.
    if (now >= eventEnt->getEventStartedAt() && QuestTree::Instance().IsWarOpen(warId)) return true;
    if (auto ui = CommonUI::Instance(); ui && !TerminalPramsManager::IsAutoResume) {
        bool hasReason = detail && !detail->entryCondMessage.empty();
        // Before the start the date is told, even if the event has a condition of its own. After
        // it comes entryCondMessage, and the general text if that is empty or there is no detail
        // row.
        auto message = now < eventEnt->getEventStartedAt() // whatever he has done
                           ? LocalizationManager::Format("QUEST_EVENT_WAR_SOON", eventEnt->getEventName(),
                                                         GetEventWarTimeStr(eventEnt->getEventStartedAt()))
                           : hasReason ? detail->entryCondMessage : text("QUEST_CHAPTER_CLOSED");
        ui->OpenNotificationDialog("", message, nullptr, {.canMaskTouchClose = true});
    }
    return false;
}
// Says that the event is over, and offers the way to its shop if goods are still on sale there.
void ScrTerminalListTop::tellEventEnded(const Ref<EventEntity>& event, const Ref<EventDetailEntity>& detail) {
    auto ui = CommonUI::Instance();
    if (!ui) return;
    auto message = LocalizationManager::Format("QUEST_EVENT_WAR_END", event->getEventName(),
                                               GetEventWarTimeStr(event->getEventEndedAt()));
    auto goods = table<ShopMaster>().GetEnableEventEntitiyList(event->id);
    bool hasShop = goods && !goods.isEmpty() && detail && TitleInfoControl::IsEnableEventShopButton(detail) &&
                   !detail->HasFlag(EventDetailEntity::Flag::IS_MAIN_INTERLUDE);
    if (!hasShop) return ui->OpenNotificationDialog("", message);
    // The closing time of the first goods stands for the shop; 0 adds no sentence about it.
    if (auto end = goods[0]->closedAt)
        message += LocalizationManager::Format("QUEST_EVENT_WAR_SHOP", GetEventWarTimeStr(end));
    ui->OpenConfirmDialog("", message, text("QUEST_EVENT_WAR_SHOP_BTN"), text("COMMON_CONFIRM_CLOSE"),
                          [eventId = event->id, isEventShop = detail->IsEventShop()](bool isDecide) {
                              CommonUI::Instance()->CloseConfirmDialog();
                              if (!isDecide) return;
                              isEventShop ? EventItemListComponent::GoToEventShop(eventId)
                                          : EventItemListComponent::GoToShopEventItemExchange(eventId);
                          },
                          {.canMaskTouchClose = true});
}

// ---- what the title bar needs for a running event: for that of the map which he comes back to before all others
static Ref<EventDetailEntity> needsAssets(int32_t warId) {
    // Wars whose event isn't running give null, as do events without one of the three displays
    // below. LoadEventAsset relies on that.
    auto detail = QuestTree::Instance().IsActiveEventWar(warId)
                      ? table<EventDetailMaster>().getEntityFromId(WarMaster::getEventID(warId))
                      : nullptr;
    bool does = detail && (EventDetailEntity::EventGaugeType::EVENT_GROUP_POINT == detail->eventGaugeType ||
                           detail->IsEventActivityPoint() || detail->isTower());
    return does ? detail : nullptr;
}
// One event at most is found: the war he comes back to is asked first, then the folders in list
// order.
Ref<EventDetailEntity> ScrTerminalListTop::checkAssetLoad() const {
    auto found = needsAssets(TerminalPramsManager::WarId);
    for (size_t i = 0; !found && i < vorsaFolderInfoList.size(); ++i)
        found = needsAssets(vorsaFolderInfoList[i]->warId);
    return found;
}
// Each branch passes the callback on, also when there is nothing to load, because the caller waits
// for it. Among the three displays the group points are tested first, then the activity points.
void ScrTerminalListTop::LoadEventAsset(Callback onCompleteLoadAsset) {
    auto detail = checkAssetLoad();
    if (!detail) {
        Call(onCompleteLoadAsset);
    } else if (EventDetailEntity::EventGaugeType::EVENT_GROUP_POINT == detail->eventGaugeType) {
        mTitleInfo->loadVSInfoAssetData([onCompleteLoadAsset](int32_t) { Call(onCompleteLoadAsset); }, 0);
    } else if (detail->IsEventActivityPoint()) {
        // Copied, since the loading callback needs it after detail has gone out of scope.
        auto eventId = detail->eventId;
        mTitleInfo->loadEventInfoAssetData(whileAlive([this, eventId, onCompleteLoadAsset] {
                                               mTitleInfo->setupEventPointGaugeComponent(eventId);
                                               Call(onCompleteLoadAsset);
                                           }),
                                           eventId);
    } else {
        // needsAssets lets three kinds through and two are handled above, so this is a tower.
        mTitleInfo->InitEventTowerDisp(detail, onCompleteLoadAsset);
    }
}
}
