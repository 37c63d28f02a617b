// Smaller panels of the event area: points of the day, factories, days and nights, the gauge, side items.
#include "engine/view/grid.h"
#include "game/header/event_help.h"
#include "game/header/event_info_point_gauge.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_event_daily_point.h"
#include "game/header/title_info_event_daily_point_item.h"
#include "game/header/title_info_event_factory.h"
#include "game/header/title_info_event_side_item.h"
#include "game/header/title_info_event_time_status.h"
#include "game/hub/event_daily_point.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {

// On other screens than the hub the event area is moved aside; panels with a place of their own stay where they are.
static void keepPlace(GameObject& panel, const GameObject* eventRoot) {
    // The panel is a child of the event area, so taking the area's offset away cancels it: with
    // the area at (100, -50) and unscaled, a panel at (10, 20) goes to (-90, 70) and still appears
    // at (10, 20). A second call on the same panel would take the offset away twice, so the
    // callers here use it on a fresh copy.
    if (eventRoot) panel.localPosition(panel.localPosition() - eventRoot->localPosition());
}

// ---- points of the day
void TitleInfoControl::SetupDailyPointItemDisp(const EventDetail& detail, bool isTerminal) {
    if (!detail || !detail->IsEventDailyPoint() || !IsEnableEventShopButton(detail)) {
        if (dailyPointItemUI) dailyPointItemUI->gameObject().isActive(false);
        return;
    }
    removeObject(dailyPointItemUI);
    dailyPointItemUI = copyOf<TitleInfoEventDailyPointItemComponent>(TitleInfoAssetData,
                                                                     "TitleInfoEventDailyPointItemPrefab", mEventRoot);
    if (!dailyPointItemUI) return;
    auto& object = dailyPointItemUI->gameObject();
    // On the hub the panel follows the boss grid and starts hidden when the grid is missing or
    // hidden; on other screens it is shown at once. The hub stops after Setup, with the open flag
    // left as it was.
    object.isActive(!isTerminal || (mBossStatusGrid && mBossStatusGrid->gameObject().isShown()));
    dailyPointItemUI->Setup(detail->eventId);
    if (isTerminal) return;
    keepPlace(object, mEventRoot);
    mIsEventDailyPointOpen = true;
}

void TitleInfoControl::EventDailyPointOpen(GameObject* parent, Callback callback) {
    if (!TerminalPramsManager::eventDailyPoint || TerminalPramsManager::eventDailyPoint->eventDailyPoint < 1)
        return Call(callback);
    auto open = whileAlive([this, parent = Ptr(parent), callback] {
        if (!mTitleInfoEventDailyPoint)
            mTitleInfoEventDailyPoint =
                copyOf<TitleInfoEventDailyPoint>(mEventDailyPointEffectAssetData, "bit_dedicate_reward", parent);
        if (!mTitleInfoEventDailyPoint) {
            // The result is dropped when the effect can't be made, so the next call ends at the
            // first check instead of trying again, and the callback still runs.
            TerminalPramsManager::eventDailyPoint = nullptr;
            return Call(callback);
        }
        // This comes before Open, because it raises the flag that UpdateDailyPointWithEffect looks
        // for; raised later, an update asked for while the effect runs would go by without its own
        // effect.
        PrepareDailyPointItemEffect(TerminalPramsManager::eventDailyPoint->eventDailyPoint);
        mTitleInfoEventDailyPoint->Open(callback);
    });
    loadOnce(mEventDailyPointEffectAssetData, EVENT_DAILY_POINT_EFFECT_PATH, *this, open);
}
void TitleInfoControl::PrepareDailyPointItemEffect(int32_t receivedPoint) {
    if (!dailyPointItemUI) return;
    needPlayDailyPointItemEffect = true;
    dailyPointItemUI->PrepareUpdateUIWithEffect(receivedPoint, mEventDailyPointEffectAssetData);
}
void TitleInfoControl::UpdateDailyPointWithEffect(Callback callback) {
    // The flag is lowered even when the panel is gone, so one received result gives at most one
    // effect, and a second call merely runs the callback.
    if (std::exchange(needPlayDailyPointItemEffect, false) && dailyPointItemUI)
        dailyPointItemUI->UpdateUIWithEffect(std::move(callback));
    else
        Call(callback);
}

// ---- factories
void TitleInfoControl::SetupEventFactory(const EventDetail& detail, bool isTerminal) {
    // On the hub the event must match mWarEventId, while other screens take the event they are
    // given. An event without factory rows in the master tables counts as having no factory.
    bool isOurs = detail && (!isTerminal || detail->eventId == mWarEventId) && IsEnableEventShopButton(detail) &&
                  !table<EventFactoryMaster>().GetDatas(detail->eventId).empty();
    if (!isOurs) {
        if (mTitleInfoEventFactory) mTitleInfoEventFactory->gameObject().isActive(false);
        return;
    }
    mIsEventFactoryOpen = true;
    // A panel that exists is just shown again, without a new Setup; fresh data needs
    // ReSetupEventFactoryEventRewardScene, which removes it first.
    if (mTitleInfoEventFactory) {
        SetEventItemInfo(true);
        return mTitleInfoEventFactory->gameObject().isActive(true);
    }
    loadInfoAssetData(
        [=, this](int32_t) {
            // Two calls made before the assets arrive would both come here; the second finds the
            // panel of the first and leaves it.
            if (mTitleInfoEventFactory) return;
            mTitleInfoEventFactory =
                copyOf<TitleInfoEventFactory>(TitleInfoAssetData, "TitleInfoEventFactoryPrefab", bossGrid());
            if (!mTitleInfoEventFactory) return;
            mTitleInfoEventFactory->Setup(detail);
            layOutBossGrid(0);
            if (!isTerminal) placeBesideTower();
            loadOnce(mEventFactoryEffectAssetData, EVENT_FACTORY_EFFECT_PATH, *this,
                     whileAlive([this] { EventFactoryOpen(); }));
        },
        detail->eventId);
}
void TitleInfoControl::EventFactoryOpen() {
    mIsEventFactoryOpen = true;
    if (mTitleInfoEventFactory) mTitleInfoEventFactory->Open();
}
void TitleInfoControl::SetupEventFactoryEventRewardScene(int32_t eventId) {
    SetupEventFactory(eventDetailOf(eventId), false);
}
void TitleInfoControl::ReSetupEventFactoryEventRewardScene(int32_t eventId) {
    mIsEventFactoryOpen = false;
    removeObject(mTitleInfoEventFactory);
    SetupEventFactoryEventRewardScene(eventId);
}
void TitleInfoControl::EventFactoryLvUpEffect(const Ref<ShopEntity>& shop, int32_t buyCount, Callback callback) {
    if (!mTitleInfoEventFactory) return Call(callback);
    auto end = whileAlive([this, callback = std::move(callback)] { // a first plant, or one that he can afford now
        ReSetupEventFactoryEventRewardScene(mShopEventId);
        Call(callback);
    });
    mTitleInfoEventFactory->StartLvUpEffect(shop, buyCount, end, mEventFactoryEffectAssetData);
}

// ---- days and nights
bool TitleInfoControl::IsActiveEventTimeStatus(const EventDetail& detail) {
    // The constant holds a JSON list of pairs of event and quest, and one cleared quest is enough:
    // with rows (5, 10) and (5, 20), event 5 becomes active when either quest 10 or quest 20 is
    // cleared. Missing, empty or unreadable text means not active.
    auto text = ConstantStrMaster::getValue("TIME_STATUS_COND_QUEST_DATA");
    if (!text || text->empty()) return false;
    auto rows = JsonManager::DeserializeArray<TitleInfoEventTimeStatus::UIActiveQuestData>(*text);
    return rows && std::ranges::any_of(rows, [&](auto& row) {
               return row->eventId == detail->eventId && CondType::IsQuestClear(row->questId);
           });
}
void TitleInfoControl::SetupEventTimeStatus(const EventDetail& detail) {
    if (mEvScreenKind != ScreenFlag::EVENT_MAP || !ShownMap::isShown() || !detail->IsTimeStatusRecord() ||
        !IsActiveEventTimeStatus(detail))
        return;
    loadInfoAssetData(
        [this, detail](int32_t) {
            // Removing the old panel inside the callback keeps it in place until the new one can
            // be made, and repeated calls still leave a single panel.
            removeObject(mTitleInfoEventTimeStatus);
            auto parent = mTimeStatusGrid ? &mTimeStatusGrid->gameObject() : mEventRoot.get();
            mTitleInfoEventTimeStatus =
                copyOf<TitleInfoEventTimeStatus>(TitleInfoAssetData, "TitleInfoEventTimeStatusPrefab", parent);
            if (mTitleInfoEventTimeStatus) mTitleInfoEventTimeStatus->Setup(detail);
        },
        detail->eventId);
}
void TitleInfoControl::PlayEventTimeStateAnime() {
    if (mTitleInfoEventTimeStatus) mTitleInfoEventTimeStatus->PlayIconScrollAnime();
}

// ---- the gauge of activity points
EventInfoPointGaugeControl& TitleInfoControl::pointGauge() {
    // The gauge is made at first use, and its parent is chosen then for good: the event area if
    // there is one, otherwise the header itself. The gauge methods below go through here, so none
    // of them needs to ask whether it exists.
    if (!eventPointGaugeCtl) {
        eventPointGaugeObj = &(mEventRoot ? mEventRoot.get() : &gameObject())->addChild("EventPointGaugeRoot");
        eventPointGaugeCtl = &eventPointGaugeObj->add<EventInfoPointGaugeControl>();
        eventPointGaugeCtl->SetRootObject(eventPointGaugeObj);
    }
    return *eventPointGaugeCtl;
}
void TitleInfoControl::SetupEventPointGaugeDisp(const EventDetail& detail, bool isActive) {
    pointGauge().SetupEventPointGaugeDisp(detail, isActive);
}
void TitleInfoControl::CheckEventPointGaugeAnim(const EventDetail& detail, Callback callback) {
    // Touches stay blocked until the effect reports its end, and they are given back before the
    // callback runs, so the callback may block them again for its own needs.
    SetTouchEnable(false);
    pointGauge().SetupEventPointGaugeAndPlayEffect(
        detail, EventInfoPointGaugeControl::IsEventPointGaugeOpen(detail->eventId), whileAlive([this, callback] {
            SetTouchEnable(true);
            Call(callback);
        }));
}
void TitleInfoControl::loadEventInfoAssetData(Callback callback, int32_t eventId) {
    if (eventId > 0 && mEventRoot) mEventRoot->isActive(true);
    pointGauge().LoadEventInfoAssetData(std::move(callback));
}
void TitleInfoControl::setupEventPointGaugeComponent(int32_t eventId) {
    pointGauge().SetupEventPointGaugeComponent(eventId, true);
}

// ---- side items: beside the map, and smaller beside the guide of the event's own screen
void TitleInfoControl::SetupSideItemDisp(const EventDetail& detail, bool isTerminal) {
    int32_t kind = detail ? getSideItemKind(detail) : 0;
    if (kind == 0 || !IsEnableEventShopButton(detail)) {
        if (sideItemUI) sideItemUI->gameObject().isActive(false);
        return;
    }
    removeObject(sideItemUI);
    sideItemUI = copyOf<TitleInfoEventSideItemComponent>(
        TitleInfoAssetData, kind == 2 ? "TitleInfoEventBuffSideItemPrefab" : "TitleInfoEventSideItemPrefab",
        mEventRoot);
    if (!sideItemUI) return;
    sideItemUI->Setup(detail->eventId);
    if (!isTerminal) {
        auto& column = sideItemUI->gameObject();
        column.localPosition({-191, -84, 0});
        column.localScale(Vec3(0.8f));
        return keepPlace(column, mEventRoot);
    }
    if (mBossStatusGrid) { // its own place is below a single great boss, or two others
        // Taking the larger number first keeps the unsigned subtraction from wrapping round: no
        // boss with room for 1 gives max(0, 1) - 1 = 0, and three give 2.
        auto beyond = [](auto& bosses, size_t room) { return float(std::max(bosses.size(), room) - room); };
        auto place = sideItemUI->gameObject().localPosition();
        // With a cell height of 100, three super bosses and three raid bosses push the column down
        // by 100 * (2 + 1) = 300. Both lists must be filled before this, or the column would stay
        // too high.
        place.y -= mBossStatusGrid->cellHeight * (beyond(mSuperBossStatusList, 1) + beyond(mRaidStatusList, 2));
        sideItemUI->gameObject().localPosition(place);
    }
    sideItemUI->gameObject().isActive(mBossStatusGrid && mBossStatusGrid->gameObject().isShown());
}
}
