/*
 * Fills a row of places with counters for what an event gives or counts, and puts a title picture
 * before them. Setup clears the old counters, creates one for each entry that has a place, and
 * then arranges the grid. Events with a group point gauge get a tighter layout and no title. The
 * counters stay in a list whose index matches the place; UpdateDisp and Destroy go through that
 * list.
 */
#include "game/header/title_info_event_item.h"
#include "game/assets/atlas_manager.h"
#include "game/header/event_help.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"

namespace game {
FIELDS(TitleInfoEventItemComponent, mEventItemPrefab, mStrSp, itemGrid, mItemObjParents)
CALLABLE(TitleInfoEventItemComponent, OnClickCounters)

void TitleInfoEventItemComponent::Setup(const std::vector<Entry>& entries, int32_t eventId, int32_t titleImageId) {
    // The old counters go first, so Setup can be called again for another event.
    Destroy();
    shownEventId = eventId;
    takeTapsOnHub(gameObject());
    // There is a slot for each place even without entries, so after Setup the panel counts as
    // displayable as long as it has places.
    mEventItemComponents.resize(mItemObjParents.size());
    auto detail = table<EventDetailMaster>().getEntityFromId(eventId);
    bool isVersus = detail && EventDetailEntity::EventGaugeType::EVENT_GROUP_POINT == detail->GetGaugeType();

    auto isSmall = [&](DispType kind) { // so that a gauge has room beside them
        return isVersus && (kind == DispType::ITEM || kind == DispType::EVENT_GROUP_POINT);
    };

    // Entries beyond the number of places are dropped: six entries with four places show the first
    // four.
    size_t count = std::min(entries.size(), mItemObjParents.size());
    for (size_t i = 0; i < count; ++i) {
        auto [id, kind] = entries[i];
        auto object = createObject(&mEventItemPrefab.seed(*this), &mItemObjParents[i]);
        auto counter = object ? object->get<EventItemComponent>() : nullptr;
        if (!counter) continue;
        mEventItemComponents[i] = counter;
        switch (kind) {
        case DispType::ITEM: counter->Set(id); break;
        case DispType::POINT: counter->SetPointEvent(eventId, id); break;
        case DispType::MISSION: counter->SetMissionEvent(eventId); break;
        case DispType::RAID_DAMAGE_POINT: counter->SetRaidEvent(eventId, id); break;
        case DispType::EVENT_GROUP_POINT: counter->SetGroupPointEvent(id); break;
        case DispType::DAILY_MISSION: counter->SetDailyMissionEvent(eventId); break;
        }
        if (isSmall(kind)) restyle(*counter, kind);
        // The small kinds stay at full scale because restyle has already reduced their icon and
        // font.
        object->localScale(Vec3(isSmall(kind) ? EVENT_ITEM_SCALE_VS : EVENT_ITEM_SCALE_DEFAULT));
    }

    for (size_t i = 0; i < mItemObjParents.size(); ++i) mItemObjParents[i].isActive(i < count);
    itemGrid->reposition(); // one row stands in the middle

    // Three or more counters leave no room for the title.
    mStrSp->gameObject().isActive(count < 3);
    // The picture shows for a positive id whose sprite could be set; 12 asks for
    // "event_item_title_12".
    mStrSp->isEnabled(titleImageId > 0 &&
                      AtlasManager::SetEventUI(mStrSp, TITLE_SP_ITEM_NAME_PREFIX + std::to_string(titleImageId)));
    if (mStrSp->isEnabled()) mStrSp->makePixelPerfect();

    // What follows moves the row for the gauge, and replaces the arrangement made above.
    if (!isVersus || !count) return;
    bool isItem = entries[0].kind == DispType::ITEM;
    if (isItem || entries[0].kind == DispType::EVENT_GROUP_POINT) {
        itemGrid->gameObject().localPosition({isItem ? 865 : 872, -26, 0});
        bool areSmall = std::ranges::all_of(entries, isSmall, &Entry::kind);
        // The narrow spacing needs an item in first place and nothing but small kinds in all
        // entries. A single mission among them brings back -115.
        itemGrid->cellWidth = isItem && areSmall ? -80 : -115;
    }
    itemGrid->cellHeight = 0;
    itemGrid->maxPerLine = 0;
    // The spacing has changed since the first call, so the grid is arranged once more.
    itemGrid->reposition();
    mStrSp->isEnabled(false);
}

// Comes after the counter has been given its content. The two kinds differ in base picture,
// offsets and label width: the label is 70 wide for group points and 42 for items.
void TitleInfoEventItemComponent::restyle(EventItemComponent& counter, DispType kind) {
    counter.setPivotDataLabel(Pivot::Right);
    counter.setHeightDataLabel(20);
    if (kind == DispType::EVENT_GROUP_POINT) {
        counter.setBaseSpriteDownloadAtlas(EVENT_GPOINT_VS_BASE_SP_NAME);
        counter.setLocalPositionXItemIcon(-45);
        counter.setLocalPositionDataLabel(48, -1);
        counter.setWidthDataLabel(70);
    } else if (kind == DispType::ITEM) {
        counter.setBaseSpriteDownloadAtlas(EVENT_ITEM_VS_BASE_SP_NAME);
        counter.setLocalPositionXItemIcon(-32);
        counter.setLocalPositionDataLabel(35, -1);
        counter.setWidthDataLabel(42);
    }
    counter.setFontSizeDataLabel(14);
    counter.setScaleItemIcon(0.6f);
}

void TitleInfoEventItemComponent::OnClickCounters() { openEventScreen(shownEventId); }
void TitleInfoEventItemComponent::UpdateDisp() {
    for (auto& counter : mEventItemComponents) {
        // Places without an entry, or whose counter could not be created, hold an empty pointer.
        if (counter) counter->UpdateDisp();
    }
}

void TitleInfoEventItemComponent::Destroy() {
    for (auto& counter : mEventItemComponents) {
        if (counter) destroy(&counter->gameObject());
    }
    // Emptying the list makes IsDispPossible false until the next Setup.
    mEventItemComponents.clear();
}
}
