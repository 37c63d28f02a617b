/*
 * Lists the missions of one event and keeps its filter and its marks of what is new from visit to
 * visit. CreateList() stores the event id, which saveFilter() needs later, and reads the marks
 * before it makes the items; DestroyList() writes them back before the list goes. SetSortValue()
 * gives an item its sort keys, and SetObjectItem() adds to the base class's drawing what differs
 * for events.
 */
#include "game/mission/event_mission_item_list_view_manager.h"
#include "engine/view/bars.h"
#include "game/event/event_reward_root_component.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/event_reward_save_data.h"
#include "game/userdata/user_mission_records.h"

namespace game {
FIELDS(EventMissionItemListViewManager)

bool EventMissionItemListViewItem::SetSortValue(ListViewSort& sort) {
    isTermination = isTerminationSpace = false;
    sortValue1 = mission().dispNo;
    // The negated id is the second key: missions 7 and 9 with the same dispNo get -7 and -9.
    sortValue2 = -MissionId();
    return isListedBy(sort);
}
bool EventMissionItemListViewItem::IsNew() const {
    return isRunning() && MissionInfoMaker::GetIsShowNew(MissionId(), progStatus);
}
int32_t EventMissionItemListViewItem::boardGroup() const { // events may have one for all that isn't open yet
    // -1 means no shared group. An open mission, or a constant below 0, falls back to the
    // mission's own bannerGroup; a locked mission with the constant at 12 gets 12.
    auto locked = isLocked() ? ConstantMaster::getValue("DEFAULT_LOCK_BOARD_GROUP_ID") : -1;
    return locked < 0 ? mission().bannerGroup : locked;
}

void EventMissionItemListViewManager::CreateList(const std::vector<Ref<EventMissionEntity>>& missions, int32_t eventId,
                                                 bool isDailyMission, bool isTouchListEnabled) {
    ListViewManager::CreateList(int32_t(missions.size()));
    currentEventId = eventId;
    isDaily = isDailyMission;
    IsInput(isTouchListEnabled);
    // The name has to be set first, as it chooses the event's file that is read next.
    UserMissionNewManager::setSaveFileName(eventId);
    UserMissionNewManager::ReadData();
    for (auto& mission : missions) itemList.add(make<EventMissionItemListViewItem>(ItemSum(), mission));
    emptyMessageLabel->text(text("MISSION_EMPTY_TXT"));
    setList();
}
std::span<const MissionListViewManager::Filter> EventMissionItemListViewManager::filters() const {
    using Show = FilterStatus;
    static constexpr Filter all[] = {
        {Show::INIT, 0}, {Show::NOTOPEN, 3}, {Show::PROGRESS, 2}, {Show::CLEAR, 1}, {Show::ACHIVE, 4}};
    return all;
}
void EventMissionItemListViewManager::saveFilter() { EventRewardSaveData::SaveMissionData(currentEventId); }
void EventMissionItemListViewManager::DestroyList() {
    UserMissionNewManager::WriteData(); // what he has seen
    ListViewManager::DestroyList();
}
void EventMissionItemListViewManager::setMissionListIdx(int32_t missionId) {
    if (filterStatus() != FilterStatus::INIT) return;
    for (auto& item : itemList) {
        if (static_cast<MissionListViewItem&>(*item).MissionId() == missionId) SetTopItem(item->Index());
    }
}
void EventMissionItemListViewManager::SetScrollEnable(bool isEnabled) {
    scrollView->isEnabled(isEnabled);
    if (scrollBar) scrollBar->isEnabled(isEnabled);
}
void EventMissionItemListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    MissionListViewManager::SetObjectItem(obj, item);
    auto& cell = static_cast<MissionListViewObject&>(obj);
    if (cell.iconLabel) cell.iconLabel->gameObject().isActive(!isDaily); // those of a day have no order
    // This may be null; type and object id then go on as 0, while the rarity still comes from the
    // mission.
    auto gift = cell.shownGift();
    if (cell.rewardBackSprite)
        EventRewardRootComponent::SetRewardRaritySprite(cell.rewardBackSprite, Gift::Type(gift ? gift->type : 0),
                                                        gift ? gift->objectId : 0,
                                                        static_cast<MissionListViewItem&>(item).mission().rewardRarity);
}
}
