/*
 * Fills the reward list of an event's towers, one row for each reward. It first finds the tower
 * and floor that the player has reached and the last tower that is open. The rewards are then
 * sorted by tower and floor, and each row is marked as received, open or hidden by comparing it
 * with those values.
 */
#include "game/event/event_tower_panel.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tower.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/quest/quest_check.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(EventTowerPanel)

static bool isFirstFloorOpen(int32_t eventId, int32_t towerId) {
    auto quest = table<QuestGroupMaster>().GetEventTowerQuestId(eventId, towerId, 1);
    return quest > 0 && clsQuestCheck::Instance().IsQuestRelease(quest, -1, CondType::Kind::NONE);
}

void EventTowerPanel::fill(EventRewardListViewManager& list) {
    auto towers = table<EventTowerMaster>().GetDatas(eventId); // the player climbs the highest that he has begun
    if (towers.empty()) return;
    // Without any progress the first tower is the open one, and nowTower at 0 keeps isNextOpen
    // false.
    int32_t nowTower = 0, openTower = towers.front()->towerId;
    int64_t nowFloor = 0;
    for (auto& tower : towers) {
        if (auto climbed = table<UserEventPointMaster>().GetTowerProgress(userId(), eventId, tower->towerId)) {
            openTower = nowTower = tower->towerId;
            nowFloor = climbed->value;
        }
    }
    bool isNextOpen = nowTower > 0 && std::ranges::any_of(towers, [&](auto& tower) {
                          return tower->towerId > nowTower && isFirstFloorOpen(eventId, tower->towerId);
                      });
    // With tower 2 begun and the first floor of tower 3 released, openTower goes from 2 to 3.
    if (isNextOpen) ++openTower;

    auto rewards = table<EventTowerRewardMaster>().GetTowerRewardAllEntityList(eventId);
    std::ranges::stable_sort(rewards, {}, [](auto& reward) { return std::pair(reward->towerId, reward->floor); });
    for (auto& reward : rewards) {
        auto& row = list.add();
        // In tower 2 at floor 5, the rewards of tower 1 and those of tower 2 up to floor 5 count
        // as received.
        row.isGetReward = reward->towerId < nowTower || (reward->towerId == nowTower && reward->floor <= nowFloor);
        row.isOpen = reward->towerId <= openTower;
        row.boardImage = imageName("event_towerbanner_", reward->boardImageId);
        row.stampImage = imageName("event_tower_rewardget_", reward->boardImageId);
        row.condition = row.isOpen ? formatText(reward->boardMessage, reward->floor) : text("EVENT_TOWER_HIDE_COND");
        row.iconId = reward->iconId;
        if (auto gift = table<GiftMaster>().getDataById(reward->giftId)) row.describe(List<Ref<GiftEntity>>{gift});
    }
}
}
