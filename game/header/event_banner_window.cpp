/*
 * Fills a dialog with one row per event that has a reward button image, and passes a click on a
 * row to the header's event button code. Setup replaces the old rows and must run before
 * GetNowEventId can answer, because the header uses that answer to decide between opening this
 * window and going on without it. Each row keeps its own copy of the event's info, from which both
 * its tint and its reaction to clicks follow.
 */
#include "game/header/event_banner_window.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "game/assets/atlas_manager.h"
#include "game/common/signed_in.h"
#include "game/common/ui/notice_number_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(EventBannerWindowScrollItem, mBannerSp, nameLabel, mNoticeNumber)
CALLABLE(EventBannerWindowScrollItem, OnClickItem)
FIELDS(EventBannerWindow, titleLabel, titleDetailLabel, grid, scrollView, itemPrefab)
CALLABLE(EventBannerWindow, OnClickClose)

// ---- one event
void EventBannerWindowScrollItem::Setup(const TitleInfoControl::EventEndTimeInfo& info) {
    // Stored before anything else, since IsGrayOut() reads it for the tint on the next line. The
    // tint is worked out just here, so an event that ends later keeps its colour until the next
    // Setup.
    mEventEndTimeInfo = info;
    mBannerSp->colour(IsGrayOut() ? Colour(0.5f, 0.5f, 0.5f, 1) : Colour(1));
    bool hasBanner = AtlasManager::SetShopBanner(mBannerSp, info.event_id);
    auto event = table<EventMaster>().getEntityFromId(info.event_id);
    nameLabel->text(hasBanner || !event ? "" : event->getEventName());
    if (hasBanner) {
        mBannerSp->makePixelPerfect();
    } else { // a row with its name, as large as others
        AtlasManager::SetCommon(mBannerSp);
        mBannerSp->spriteName("row");
    }
    mNoticeNumber->SetNumber(info.noticeNumberCount);
}
// For a reward event a closed shop alone does not grey the row; the event's time and quest
// condition still can. An event missing from either table is grey too.
bool EventBannerWindowScrollItem::IsGrayOut() const {
    if (!mEventEndTimeInfo.is_reward && mEventEndTimeInfo.is_shop_closed) return true;
    auto event = table<EventMaster>().getEntityFromId(mEventEndTimeInfo.event_id);
    auto detail = table<EventDetailMaster>().getEntityFromId(mEventEndTimeInfo.event_id);
    return !event || !detail || !TitleInfoControl::IsEnableEventShopButton(event, detail, serverTime());
}
void EventBannerWindowScrollItem::OnClickItem() {
    // A row that is grey just for an uncleared quest still passes the click on, so that the player
    // is told the condition.
    if (!mEventEndTimeInfo.is_shop_closed) TitleInfoControl::OnClickEventBtn(mEventEndTimeInfo.event_id);
}

// ---- all of them
void EventBannerWindow::Setup(const std::vector<TitleInfoControl::EventEndTimeInfo>& infos) {
    for (auto& item : mScrollItems) {
        // The list holds Ptrs, and a row may already be gone by the time of the next Setup.
        if (!item) continue;
        item->gameObject().isActive(false); // it leaves no gap until it is gone
        destroy(&item->gameObject());
    }
    mScrollItems.clear();
    mNowEventId = 0;
    for (auto& info : infos) {
        auto detail = table<EventDetailMaster>().getEntityFromId(info.event_id);
        if (!detail || detail->rewardButtonImageId == 0) continue;
        // Each row overwrites the last, so the id is of use just while there is a single row. With
        // rows for 5 and 6 it ends as 6, but GetNowEventId() then returns 0.
        mNowEventId = info.event_id;
        auto made = createObject(&itemPrefab.seed(*this), &grid->gameObject());
        auto item = made ? made->get<EventBannerWindowScrollItem>() : nullptr;
        if (!item) continue;
        item->Setup(info);
        mScrollItems.push_back(item);
    }
    grid->reposition();
    Init();
    titleLabel->text(text("EVENT_BANNER_WINDOW_TITLE"));
    titleDetailLabel->text(text("EVENT_BANNER_WINDOW_MESSAGE"));
}
void EventBannerWindow::Open(Callback opened) {
    BaseDialog::Open(std::move(opened), MaskType::CLEAR);
    // Rows are placed before the scroll position is reset, so that the reset works on the final
    // layout.
    grid->reposition();
    if (scrollView) scrollView->resetPosition();
}
int32_t EventBannerWindow::GetNowEventId() const { return mScrollItems.size() < OPEN_POSSIBLE_COUNT ? mNowEventId : 0; }
void EventBannerWindow::OnClickClose() {
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    Close({});
}
}
