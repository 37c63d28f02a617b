/*
 * Drives a reward list on its tab: showList builds and sorts the rows, then begin lets them come
 * in and accepts taps once they stand still. Quit and Refresh stop that wait first, so it can't go
 * on with a list that is gone or rebuilt.
 */
#include "game/event/event_reward_list_panel.h"
#include "game/common/format_text.h"

namespace game {
FIELDS(EventRewardListPanel, rewardListViewManager)

void EventRewardListPanel::Open(const EventRewardSceneEntity& row) {
    eventId = row.eventId;
    slot = row.slot;
    groupId = row.groupId;
    showList();
}
void EventRewardListPanel::Quit() {
    stop("way");
    rewardListViewManager->DestroyList();
}
void EventRewardListPanel::Refresh() {
    stop("way");
    showList();
}
void EventRewardListPanel::showList() {
    rewardListViewManager->CreateList(0);
    fill(*rewardListViewManager);
    rewardListViewManager->SortItem();
    rewardListViewManager->setNextRewardInfo();
    run(begin(), "way");
}
Task EventRewardListPanel::begin() {
    rewardListViewManager->SetMode(ShopListViewManager::InitMode::INTO);
    co_await until([this] { return !rewardListViewManager->isMoving(); });
    awaitChoice();
}
void EventRewardListPanel::awaitChoice() {
    rewardListViewManager->SetInput([this](int32_t index) {
        rewardListViewManager->ShowDetail(index);
        awaitChoice();
    });
}
std::string EventRewardListPanel::imageName(const char* kind, int32_t imageId) const {
    // With kind "a" and eventId 7, an imageId of 3 gives "a3", and 0 gives "a700".
    return formatText(imageId > 0 ? "{0}{1}" : "{0}{2}00", kind, imageId, eventId);
}
}
