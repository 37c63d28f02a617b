/*
 * Collects the gifts that the player's clears of a quest have earned, by matching the running
 * missions of type 3 with the quest and looking up the gifts of each.
 */
#include "game/masterdata/tables/system/mission.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/userdata/user_quest.h"

namespace game {
REFLECT(MissionEntity, id, comment, type, targetId, value, giftId, presentMessageId, startedAt, endedAt)
TABLE(MissionMaster, "mstMission")

List<Ref<GiftEntity>> MissionMaster::getQuestClearGiftList(int32_t questId) const {
    auto quest = table<UserQuestMaster>().getEntityFromId(userId(), questId);
    // A quest without a record counts as cleared 0 times.
    auto clears = quest ? quest->clearNum : 0;
    auto now = serverTime();
    List<Ref<GiftEntity>> gifts;
    gifts.own();
    // Missions add up: after 3 clears, those with value 1 and 3 both give their gifts, one with 5
    // does not.
    for (auto& row : rows())
        if (row.type == 3 && row.targetId == questId && row.value <= clears && row.startedAt <= now &&
            now <= row.endedAt)
            for (auto& gift : table<GiftMaster>().GetGiftListById(row.giftId)) gifts.add(gift);
    return gifts;
}
}
