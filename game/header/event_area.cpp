// The event area of the header: which events run, which one it shows, and the order in which its panels are made.
#include "engine/core/log.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/common/helpers/show_part.h"
#include "game/common/signed_in.h"
#include "game/common/ui/notice_number_component.h"
#include "game/header/event_banner_window.h"
#include "game/header/event_help.h"
#include "game/header/event_info_point_gauge.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_event_bulletin_board.h"
#include "game/header/title_info_event_daily_point_item.h"
#include "game/header/title_info_event_factory.h"
#include "game/header/title_info_event_league_vs.h"
#include "game/header/title_info_event_race.h"
#include "game/header/title_info_event_raid_status.h"
#include "game/header/title_info_event_side_item.h"
#include "game/header/title_info_event_time_status.h"
#include "game/header/title_info_event_tower.h"
#include "game/header/title_info_event_tower_reward.h"
#include "game/header/title_info_super_boss.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_bulletin_board.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_super_boss.h"
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/mission/mission_info_maker.h"
#include "game/mission/mission_notify_manager.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/asset_textures.h"

namespace game {
using GaugeType = EventDetailEntity::EventGaugeType;

// The common UI may not exist, which counts as a closed box.
static bool isPresentBoxOpen() { return CommonUI::Instance() && CommonUI::Instance()->IsActive_UserPresentBoxWindow(); }
static void showObject(GameObject* object, bool isShown) {
    if (object) object->isActive(isShown);
}

// ---- what screens call
void TitleInfoControl::SetActiveEventInfo(bool isActive, ScreenFlag screen, int32_t warId, int32_t warEventId,
                                          Callback callback) {
    // showTitle() is used just for an event's war with an event root at hand. A war that is not
    // found gets the plain title image.
    auto war = table<WarMaster>().getEntityFromId(warId);
    if (mEventRoot && war && war->IsEvent())
        showTitle();
    else
        titleImg->gameObject().isActive(true);
    // These are kept for UpdateEventInfo, which repeats the call with them. They must be set
    // before SetEventInfo, because the list of events and GetActiveEventId read mWarEventId.
    mWarId = warId;
    mWarEventId = warEventId;
    mIsActiveEventInfo = isActive;
    mBossAnimIdx = -1;
    if (isActive) {
        // With 0 here the shortcut for super bosses in SetupEventInfo cannot match, so the panels
        // are built anew.
        if (screen != mEvScreenKind) mBuiltEventId = 0; // a map has other panels than the list that leads there
        mEvScreenKind = screen;
        SetEventInfo(std::move(callback));
        SetEventInfoBg(warId);
    } else {
        // Event 0 hides the area, and the callback is still passed on.
        DispEventInfo(0, false, std::move(callback));
        mDoneSetEventId = 0;
    }
}

// The war must not be null; its own UseEvent() decides whether the area is shown.
void TitleInfoControl::SetActiveEventInfo(const Ref<WarEntity>& war, ScreenFlag screen, Callback callback) {
    SetActiveEventInfo(war->UseEvent(), screen, war->id, war->eventId, std::move(callback));
}
void TitleInfoControl::UpdateEventInfo() { SetActiveEventInfo(mIsActiveEventInfo, mEvScreenKind, mWarId, mWarEventId); }
void TitleInfoControl::UpdateEventMissionClearInfo() { SetEventInfo({}); }
// Refreshes the panels that exist without loading or rebuilding, which makes it the cheap way
// after a counter has changed.
void TitleInfoControl::UpdateEventItemInfo() {
    for (auto& group : mEventInfoGroups) {
        if (group) group->UpdateDisp();
    }
    if (sideItemUI) SetupSideItemDisp(eventDetailOf(GetActiveEventId()), !IsEventShopOnly());
}

// The reward screen's event goes first, then the event of the war, and last the first listed event
// whose shop is open. 0 means none.
int32_t TitleInfoControl::GetActiveEventId() const {
    if (IsEventShopOnly()) return mShopEventId;
    if (mWarEventId > 0) return mWarEventId;
    auto info = GetActiveEventEndTimeInfo();
    return info ? info->event_id : 0;
}
// The pointer leads into mEventEndTimeInfs and is lost when listRunningEvents clears that list, so
// it must not be kept.
const TitleInfoControl::EventEndTimeInfo* TitleInfoControl::GetActiveEventEndTimeInfo() const {
    auto open = std::ranges::find(mEventEndTimeInfs, false, &EventEndTimeInfo::is_shop_closed);
    return open == mEventEndTimeInfs.end() ? nullptr : &*open;
}

// ---- the events that run
static bool isShopClosed(const EventEntity& event) {
    // An event in its reward phase never counts as closed here.
    if (event.IsReward()) return false;
    auto& shops = table<ShopMaster>();
    if (!event.isPurchaseEventOpen()) {
        // A null list and an empty one differ: an empty one closes the shop at once, a null one
        // leaves the answer to CloseLimitEventShop.
        auto currencies = shops.GetEventItemList(event.id);
        if (currencies && currencies.isEmpty()) return true;
    }
    return shops.CloseLimitEventShop(event.id);
}

static int32_t rewardsToFetch(int32_t eventId) { // as the list of its missions tells it
    return int32_t(std::ranges::count_if(table<EventMissionMaster>().getEventMissionList(eventId), [](auto& mission) {
        return MissionInfoMaker::GetProgStatus(*mission) == MissionInfoMaker::ProgStatus::CLEAR;
    }));
}

// Rebuilds the list of events with an end time and tells through isReward whether rewards are
// being handed out. If the war belongs to an event, that event alone is looked at; with
// mWarEventId 0 all of them are.
void TitleInfoControl::listRunningEvents(bool& isReward) {
    mEventEndTimeInfs.clear();
    bool isMapShown = ShownMap::isShown();
    for (auto& event : table<EventMaster>().rows()) {
        auto endTime = event.GetEndTime_ShopOrReward();
        if (endTime <= 0 || (mWarEventId >= 1 && mWarEventId != event.id)) continue;
        auto war = table<WarMaster>().getByEventId(event.id);
        // An event that belongs to a war of another kind gets no entry, so the banner and the
        // search for an open shop do not see it.
        if (war && !war->IsEvent()) {
            isReward = event.IsReward();
            continue;
        }
        // The last 0 is the notice count, which is raised below for events with missions only.
        EventEndTimeInfo info{event.id, event.IsReward(), isShopClosed(event), endTime, 0};
        isReward = isReward || info.is_reward;
        auto detail = eventDetailOf(event.id);
        if (detail && detail->IsMission()) info.noticeNumberCount = rewardsToFetch(event.id);
        // Such an interlude is listed only while a map is shown. Its reward state has already been
        // counted above.
        if (isMapShown || !detail || !detail->HasFlag(EventDetailEntity::Flag::IS_MAIN_INTERLUDE))
            mEventEndTimeInfs.push_back(info);
    }
    // Stable, so events that Sort ranks alike keep the order of the table.
    std::ranges::stable_sort(mEventEndTimeInfs, EventEndTimeInfo::Sort);
}

void TitleInfoControl::SetEventInfo(Callback callback) {
    bool isReward = false;
    // On the reward screen the event is already fixed, so the list, the notice number and the
    // banner stay untouched and isReward remains false.
    if (!IsEventShopOnly()) {
        listRunningEvents(isReward);
        int32_t notices = 0;
        // One number stands for all listed events: 2 and 3 rewards to fetch give 5.
        for (auto& info : mEventEndTimeInfs) notices += info.noticeNumberCount;
        // Made once as a child of the button; later calls just set its number.
        if (!mNoticeNumber && mEventItemEventBtn) {
            auto object = createObject(&noticeNumberPrefab.seed(*this), &mEventItemEventBtn->gameObject());
            object->localPosition({EVENT_BTN_NOTICE_NUMBER_X, EVENT_BTN_NOTICE_NUMBER_Y, 0});
            object->localScale(Vec3(EVENT_BTN_NOTICE_NUMBER_SCALE));
            mNoticeNumber = object->get<NoticeNumberComponent>();
        }
        if (mNoticeNumber) mNoticeNumber->SetNumber(notices);
        // Also made once, but if the object could not be created the next call tries again.
        if (!mEventBannerWindow) {
            auto object = createObject("Event/BannerWindow", gameObject().parent());
            mEventBannerWindow = object ? object->get<EventBannerWindow>() : nullptr;
        }
        if (mEventBannerWindow) mEventBannerWindow->Setup(mEventEndTimeInfs);
        mDoneSetEventId = 0;
    }
    // Asked after the list is rebuilt, since without a war's event the answer comes from that
    // list.
    auto eventId = GetActiveEventId();
    // If the UI is ready late, DestroyEventInfo clears mDoneSetEventId after the line below has
    // set it, so the callback has to set it again.
    DispEventInfo(eventId, isReward, whileAlive([this, eventId, callback = std::move(callback)] {
                      mDoneSetEventId = eventId; // loading took no time, or long
                      CheckDispBossStatus(true);
                      Call(callback);
                  }));
    mDoneSetEventId = eventId;
    isEnabled(true);
}

void TitleInfoControl::SetEventInfoBg(int32_t warId) {
    if (!mEventBgSp) return;
    // Without a map the area has no background of its own and the title is shown instead.
    if (!ShownMap::isShown()) {
        mEventBgSp->gameObject().isActive(false);
        return showTitle();
    }
    // Looked up by the event, not by warId. An event's war, or none, takes the header of the map,
    // while another kind of war takes the common event image.
    auto war = table<WarMaster>().getByEventId(mWarEventId);
    if (!war || war->IsEvent()) {
        SetMapBgHeaderSp(*mEventBgSp, warId);
    } else {
        mEventBgSp->atlas(terminalAtlas);
        mEventBgSp->spriteName("img_event_titlebg");
    }
    // Runs after either branch, when the sprite to be fitted is in place.
    fitHeaderBg(*mEventBgSp);
}

// ---- what it shows
void TitleInfoControl::DispEventInfo(int32_t eventId, bool isReward, Callback callback) {
    // Each call makes a new number, even one that returns early below. Loads started by an older
    // call compare it and then build nothing.
    ++setups_;
    if (TerminalPramsManager::oldSuperBoss && !TerminalPramsManager::oldSuperBoss.isEmpty()) {
        MissionNotifyManager::Instance().StartPause();
        MissionNotifyManager::Instance().Withdraw();
    }
    // Nothing is changed while the present box is open, but the callback still runs so that
    // whoever waits for it goes on.
    if (!mEventBgSp || !mEventRoot || isPresentBoxOpen()) return Call(callback);

    bool isActive = eventId > 0;
    if (!isActive) SetInfoTextDisp(-1);
    // For the reward screen the list of currencies decides: an empty one hides the area, and a
    // null one leaves the answer to the event id.
    if (IsEventShopOnly()) {
        auto currencies = table<ShopMaster>().GetEventItemList(eventId);
        if (currencies) isActive = !currencies.isEmpty();
    }
    bool isMap = ShownMap::isShown();
    bool isTop = mEvScreenKind == ScreenFlag::TERMINAL &&
                 TerminalPramsManager::DispState == TerminalPramsManager::eDispState::Top;
    mEventBgSp->gameObject().isActive(isMap && isActive);
    mEventRoot->isActive(isActive);
    // The tower is also hidden at the top of the terminal, where no single event is open.
    showObject(towerRoot, !isTop && isActive);
    show(mEventAlphaAnimRoot, isActive);
    show(leagueVsGauge, isActive);

    bool isHubMap = isMap && MeridelSceneManager::checkNowScene(SceneList::Type::Terminal);
    bool isRewardScene = MeridelSceneManager::checkNowScene(SceneList::Type::EventReward);
    // The values are copied into the callback, as the members may belong to another event by the
    // time the UI is ready.
    SetUpEventUIDisp(eventId, isHubMap, isRewardScene, whileAlive([=, this, callback = std::move(callback)] {
                         SetupEventInfo(eventId, isReward, isMap, isActive, callback);
                     }));
}

// Chooses the button's image and whether it can be pressed, which are separate matters: a closed
// shop leaves the image visible, but grey and without a collider.
void TitleInfoControl::setupEventButton(const EventDetail& detail, int32_t eventId, bool isReward) {
    if (!mEventItemEventBtn) return;
    int32_t imageId = detail ? detail->rewardButtonImageId : 0, buttonEventId = eventId;
    // An event without an image borrows that of the first event with an open shop. The shop check
    // below must then use that event too, so if event 7 lends image 30, buttonEventId becomes 7.
    if (auto other = GetActiveEventEndTimeInfo(); imageId == 0 && other) {
        auto otherDetail = eventDetailOf(other->event_id);
        if (otherDetail && otherDetail->rewardButtonImageId != 0) {
            imageId = otherDetail->rewardButtonImageId;
            buttonEventId = other->event_id;
        }
    }
    bool hasImage = imageId != 0;
    mEventItemEventBtn->isEnabled(hasImage);
    if (hasImage) {
        AtlasManager::SetBanner(mEventItemEventBtn, formatText(EVENT_BTN_SPNAME, imageId));
        mEventItemEventBtn->makePixelPerfect();
    } else if (mNoticeNumber) {
        // Without an image there is nothing for the number to hang on, so it is set to 0.
        mNoticeNumber->SetNumber(0);
    }
    showTitle();

    // Rewards open the button outside the reward screen; otherwise at least one enabled shop is
    // needed.
    bool isOpen =
        (isReward && !IsEventShopOnly()) || !table<ShopMaster>().GetEnableEventEntitiyList(buttonEventId).isEmpty();
    mEventItemEventBtn->colour(isOpen ? Colour(1) : Colour(0.5f, 0.5f, 0.5f, 1));
    SetEventBtnCollider(hasImage && isOpen);
}

// Either refreshes what stands there or tears it down, loads the bundles and builds it anew. Each
// way out calls the callback. For an inactive area the old panels are left alone, since
// DispEventInfo has hidden their root.
void TitleInfoControl::SetupEventInfo(int32_t eventId, bool isReward, bool isMap, bool isActive, Callback callback) {
    if (!isActive) return Call(callback);
    auto detail = eventDetailOf(eventId);
    auto war = table<WarMaster>().getByEventId(eventId);
    // DispEventInfo may have switched the background on; it stays on just for a map whose event
    // has an event's war or none.
    if (!isMap || (war && !war->IsEvent())) mEventBgSp->gameObject().isActive(false);
    setupEventButton(detail, eventId, isReward);

    // The state of the old animation is dropped here and InitEventAlphaAnim starts anew after
    // building.
    mIsPauseEventAlphaAnim = alphaAnimForceDisp = alphaAnimForceNextCheck = false;
    showObject(alphaAnimChangeBtn, false);
    showObject(defeatCntAlphaAnimChangeBtn, false);

    if (!IsEventShopOnly() && detail && detail->IsSuperBoss()) {
        mCurrentBossesList = table<EventSuperBossMaster>().GetCurrentListByEventId(eventId);
        size_t bosses = mCurrentBossesList ? mCurrentBossesList.size() : 0;
        // Enough panels for the same event need no rebuilding: with 3 panels, 2 bosses are
        // refreshed while 4 lead to a full build. A null list counts as 0 bosses.
        if (bosses <= mSuperBossStatusList.size() && eventId == mBuiltEventId) {
            UpdateEventItemInfo();
            SetBullteinBoard(eventId, true); // it hangs on the event's own map alone
            return Call(callback);
        }
    }
    // Comes before loading, so panels of the former event do not stay while the bundles arrive.
    DestroyEventInfo();
    // A copy of the number of this setup. If it is 5 and another DispEventInfo makes setups_ 6
    // during loading, this load ends without building.
    auto setup = setups_;
    loadInfoAssetData(
        [=, this](int32_t id) {
            // Started from the end of the first load, so both loads are done when buildSections
            // runs.
            loadEventRaidAssetData(
                [=, this](int32_t) {
                    if (setup == setups_) return buildSections(id, isMap, callback);
                    Call(callback); // something else is to be shown by now
                },
                id, detail);
        },
        eventId);
}

void TitleInfoControl::buildSections(int32_t eventId, bool isMap, const Callback& callback) {
    // From here on the shortcut in SetupEventInfo may take the panels as those of this event.
    mBuiltEventId = eventId;
    auto detail = eventDetailOf(eventId);
    // The reward screen skips these sections and gets just the item panels below.
    if (!IsEventShopOnly() && detail) {
        // An event that is both is treated as one with super bosses, because that is asked first.
        if (detail->IsSuperBoss())
            SetupSuperBoss(eventId, detail);
        else if (detail->IsRaid())
            SetupEventRaid(detail);
        else
            SetInfoTextDisp(-1);

        auto war = table<WarMaster>().getByEventId(eventId);
        // The race is tied to the map of its own war, unlike the gauge between groups, which asks
        // for no map.
        if (GaugeType::EVENT_RACE == detail->GetGaugeType() && isMap && war && war->id == mWarId)
            SetupRaceRank(eventId);
        if (GaugeType::EVENT_GROUP_POINT == detail->GetGaugeType()) SetupVsGauge(eventId);
        SetupEventTower(detail, true);
        SetupSideItemDisp(detail, true);
        SetupDailyPointItemDisp(detail, !isMap);
        SetupEventPointGaugeDisp(detail, isMap);
        SetupEventFactory(detail, true);
        SetupEventTimeStatus(detail);
        SetBullteinBoard(eventId, true);
    }
    buildItemPanels(eventId);
    // Called once all panels exist, as buildItemPanels may add to the groups that take turns.
    InitEventAlphaAnim();
    Call(callback);
}

// ---- counters of items and points
void TitleInfoControl::buildItemPanels(int32_t eventId) {
    using DispType = TitleInfoEventItemComponent::DispType;
    using PointType = EventItemDisplayEntity::DisplayPoinstType;
    bool isTop = mEvScreenKind == ScreenFlag::TERMINAL &&
                 TerminalPramsManager::DispState == TerminalPramsManager::eDispState::Top;
    // A reprinted raid splits its rows: raid points go to the fixed panel and the rest to panels
    // on the loop.
    bool isReprint = IsReprintLastWarRaid(eventId);
    auto detail = eventDetailOf(eventId);

    for (auto& rows : table<EventItemDisplayMaster>().GetGroupItemLists(eventId, mEvScreenKind, isTop)) {
        if (rows.empty()) continue;
        // The first row speaks for its whole list, both for the event and for the group with the
        // title image.
        auto listEventId = rows[0]->eventId;
        auto group = table<EventItemDisplayGroupMaster>().getEntityFromId(listEventId, rows[0]->groupIndex);
        int32_t imageId = group ? group->titleImageId : 0;
        // A list may belong to another event than the one asked for, so the detail is read again
        // when the id differs.
        if (!detail || detail->eventId != listEventId) detail = eventDetailOf(listEventId);
        bool isVersus = detail && GaugeType::EVENT_GROUP_POINT == detail->GetGaugeType();
        auto event = table<EventMaster>().getEntityFromId(listEventId);
        bool isDaily = detail && detail->isDailyMission() && event && event->IsOpen(false);

        Entries raids, others;
        for (auto& row : rows) {
            // A row whose type is not named here adds no counter.
            switch (PointType(row->pointType)) {
            case PointType::ITEM: others.push_back({row->targetId, DispType::ITEM}); break;
            case PointType::EVENT_POINT:
                others.push_back({row->targetId, isVersus ? DispType::EVENT_GROUP_POINT : DispType::POINT});
                break;
            case PointType::MISSION:
                others.push_back({row->targetId, isDaily ? DispType::DAILY_MISSION : DispType::MISSION});
                break;
            case PointType::RAID:
                (isReprint ? raids : others).push_back({row->targetId, DispType::RAID_DAMAGE_POINT});
                break;
            }
        }
        if (!raids.empty()) SetupEventItemOnFixed(listEventId, raids, imageId);
        // A title takes the place of two counters, on the first panel only. A reprinted raid's keep theirs.
        size_t size = imageId != 0 && !isReprint ? EVENT_ITEM_IMAGE_ON_NUM : EVENT_ITEM_IMAGE_OFF_NUM;
        // The panel size changes after the first round, and the last panel may be shorter. If the
        // sizes were 2 and 4, seven counters would make panels of 2, 4 and 1.
        for (size_t at = 0; at < others.size();) {
            Entries panel(others.begin() + long(at), others.begin() + long(std::min(at + size, others.size())));
            at += panel.size();
            // Goes to the loop directly, because SetupEventItem may choose the fixed place and so
            // remove the raid panel that was just put there.
            if (isReprint) {
                SetupEventItemOnLoop(listEventId, panel, imageId);
            } else {
                SetupEventItem(listEventId, panel, imageId);
            }
            imageId = 0;
            size = EVENT_ITEM_IMAGE_OFF_NUM;
        }
    }
}

void TitleInfoControl::SetupEventItem(int32_t eventId, const Entries& entries, int32_t titleImageId) {
    auto raids = table<EventRaidMaster>().GetEventRaidEntityArrayFromEventId(eventId);
    bool hasBoss = raids && !raids.isEmpty();
    // The fixed place is for events with a boss that have raid groups or a single raid; the others
    // take turns with the other panels.
    if (hasBoss && (table<EventRaidMaster>().GetRaidGorupMax(eventId) > 0 || IsSingleRaid(eventId)))
        SetupEventItemOnFixed(eventId, entries, titleImageId);
    else
        SetupEventItemOnLoop(eventId, entries, titleImageId);
}
void TitleInfoControl::SetupEventItemOnFixed(int32_t eventId, const Entries& entries, int32_t titleImageId) {
    // There is one fixed panel, so a second call replaces the first instead of adding to it.
    removeObject(mEventItemInfo);
    auto panel = createObject(&mTitleInfoEventItemPrefab.seed(*this), mEventRoot)->get<TitleInfoEventItemComponent>();
    panel->Setup(entries, eventId, titleImageId);
    constexpr float BesideTheBoss = -362; // whose panel takes the usual place
    panel->gameObject().localPosition({BesideTheBoss, 0, 0});
    mEventItemInfo = panel;
}
void TitleInfoControl::SetupEventItemOnLoop(int32_t eventId, const Entries& entries, int32_t titleImageId) {
    auto panel = createObject(&mTitleInfoEventItemPrefab.seed(*this), alphaRoot())->get<TitleInfoEventItemComponent>();
    panel->Setup(entries, eventId, titleImageId);
    // Kept in the list so that UpdateEventItemInfo can refresh it and DestroyEventInfo can remove
    // it.
    mEventInfoGroups.push_back(panel);
}

// ---- the screen of an event's rewards
void TitleInfoControl::SetShopEventInfo(int32_t eventId, bool isInitRequest) {
    if (isInitRequest) DestroyEventInfo();
    // Must be set before the call below, which asks GetActiveEventId for the event to show.
    mShopEventId = eventId;
    SetActiveEventInfo(eventId > 0, ScreenFlag::EVENT_REWARD, 0, 0);
}
void TitleInfoControl::SetEventRewardInfo(int32_t eventId, float logoWidth, Callback callback) {
    // The daily points are moved by an offset further down, so they are made afresh here; one that
    // was kept would move again with each call.
    removeObject(dailyPointItemUI);
    mIsEventTowerOpen = false;
    removeObject(mTitleInfoEventTower);
    mShopEventId = eventId;
    SetActiveEventInfo(eventId > 0, ScreenFlag::EVENT_REWARD, 0, 0, std::move(callback));

    // These lines follow SetActiveEventInfo because it can show the title image again.
    show(mEventItemEventBtn, false);
    show(mEventBgSp, false);
    show(headerBgImg, false);
    titleImg->gameObject().isActive(false); // the event's logo stands there
    setDispParticleObj(false);
    if (!mEventRoot) return;
    // A wider logo pushes the counters further to the left.
    mEventRoot->localPosition({BASE_EVENTITEM_POTISION_X - logoWidth, 0, 0});

    auto detail = eventDetailOf(eventId);
    loadInfoAssetData(
        [this, detail](int32_t) {
            SetupSideItemDisp(detail, false);
            SetupDailyPointItemDisp(detail, false);
            // The event may have no daily points, and then there is nothing to move.
            if (!dailyPointItemUI) return;
            constexpr Vec3 besideLogo{337, 141, 0}; // below stands who receives the player
            auto& points = dailyPointItemUI->gameObject();
            points.localPosition(points.localPosition() + besideLogo);
        },
        eventId);
    auto& gauge = pointGauge();
    auto place = eventPointGaugeObj->localPosition();
    // Takes back the shift of the root: with the root at -500 the gauge gets 500, and the two add
    // up to 0.
    place.x = -mEventRoot->localPosition().x;
    eventPointGaugeObj->localPosition(place);
    gauge.SetupEventPointGaugeAndPlayEffect(detail, true, {});
    SetBullteinBoard(eventId, false);
}

void TitleInfoControl::SetBullteinBoard(int32_t eventId, bool onTerminal) {
    // On the terminal the board needs the event of the shown war and an enabled shop button, or it
    // is hidden. The reward screen sets no such condition.
    if (onTerminal && (eventId != mWarEventId || !IsEnableEventShopButton(eventDetailOf(eventId))))
        return show(mBulletinBoard, false);
    loadInfoAssetData(
        [this, onTerminal](int32_t id) {
            using Board = TitleInfoEventBulletinBoardComponent;
            auto messages = table<EventBulletinBoardMaster>().GetAvailableMessages(id);
            // Made when there are first messages to show, and kept from then on, so its display
            // type is the one of that first call. Without messages it is just hidden.
            if (messages && !mBulletinBoard) {
                mBulletinBoard = copyOf<Board>(TitleInfoAssetData, "TitleInfoEventBulletinBoardPrefab", mEventRoot);
                // The copy may fail, so the board is checked here and again before it is filled.
                if (mBulletinBoard)
                    mBulletinBoard->Init(onTerminal ? Board::DispType::TERMINAL : Board::DispType::EVENT);
            }
            show(mBulletinBoard, bool(messages));
            if (messages && mBulletinBoard) mBulletinBoard->SetUp(messages);
        },
        eventId);
}

// ---- bundles, and the end of it all
void TitleInfoControl::loadInfoAssetData(assetLoadFinish callback, int32_t eventId) {
    loadOnce(TitleInfoAssetData, TERMINAL_INFO_PATH, *this, [callback = std::move(callback), eventId] {
        if (callback) callback(eventId);
    });
}
GameObject* TitleInfoControl::GetPrefabFromInfoAsset(const std::string& name) const {
    // Gives null until the bundle is there.
    return TitleInfoAssetData ? TitleInfoAssetData->GetObject<GameObject>(name) : nullptr;
}

template<class C> static void removeAll(std::vector<Ptr<C>>& list) {
    for (auto& each : list) removeObject(each);
    // Clearing matters beyond the pointers: the size of mSuperBossStatusList decides whether a
    // refresh is enough.
    list.clear();
}

// Removes the panels of one event, so that the next setup builds all of them. The banner window,
// the notice number and the bulletin board are not touched and serve the next event as well.
void TitleInfoControl::DestroyEventInfo() {
    removeObject(mEventItemInfo);
    removeAll(mEventInfoGroups);
    removeAll(mRaidStatusList);
    removeAll(mSuperBossStatusList);
    removeAll(leagueVsStatusList);
    removeObject(leagueVsGauge);
    // Without a built event the shortcut for super bosses cannot match.
    mDoneSetEventId = mBuiltEventId = 0;
    mIsEventTowerOpen = mIsEventFactoryOpen = mIsEventDailyPointOpen = false;
    removeObject(mTitleInfoEventTower);
    removeObject(mTitleInfoEventTowerReward);
    removeObject(mTitleInfoEventFactory);
    removeObject(mTitleInfoEventTimeStatus);
    removeObject(raceRoundUI);
    removeObject(sideItemUI);
    removeObject(dailyPointItemUI);
    // The gauge is hidden and not removed, so its object can be used again.
    showObject(eventPointGaugeObj, false);
}

void TitleInfoControl::releaseAssetData() {
    // The league parts go before the bundles are released.
    removeObject(leagueVsGauge);
    removeAll(leagueVsStatusList);
    for (auto bundle : {&effectAssetData, &mEventTowerEffectAssetData, &mEventFactoryEffectAssetData,
                        &mEventDailyPointEffectAssetData, &TitleInfoAssetData, &EventRaidAssetData})
        release(*bundle);
    // The gauge is asked separately to release its own assets.
    if (eventPointGaugeCtl) eventPointGaugeCtl->ReleaseAsset();
}

bool TitleInfoControl::CheckActiveEventConquestMap() const {
    auto war = ShownMap::war();
    // The shown map must belong to the active event; a map of another war answers false even if
    // that one has a conquest.
    if (!war || war->eventId != GetActiveEventId()) return false;
    auto detail = eventDetailOf(war->eventId);
    return detail && detail->IsEventConquest();
}

int32_t TitleInfoControl::GetOldHeaderId() {
    // Follows the old quest to its spot and map; if one of the steps finds nothing, the answer is
    // -1.
    auto quest = QuestTree::Instance().GetQuestInfo(TerminalPramsManager::oldQuestIdForHeaderEvent);

    auto spot = quest ? QuestTree::Instance().GetSpotInfo(quest->GetSpotID()) : nullptr;
    auto map = spot ? table<MapMaster>().getEntityFromId(spot->GetMapID(), quest->GetWarID()) : nullptr;
    if (!map) return -1;
    auto header = map->GetPrioredHeaderId(TerminalPramsManager::oldQuestIdForHeaderEvent, 0);
    // Asking with quest 0 gives the map's header without the quest. If the quest makes no
    // difference the answer is -1: 12 and 12 give -1, while 15 against 12 gives 15.
    return header == map->GetPrioredHeaderId(0, 0) ? -1 : header;
}
}
