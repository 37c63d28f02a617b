/*
 * Turns a quest into a floor of an event's tower by way of the groups it belongs to, records that
 * floor for the player, hands out the floor's gift and puts what was won into the reply.
 */
#include "server/rules/towers.h"
#include "server/rules/gifts.h"

namespace server {
void climb(Call& call, int64_t questId, Value& success) {
    enum Group : int64_t { OfEvent = 1, OfTower = 8, OfFloor = 9 };
    auto groupOf = [&](Group type) {
        return call.master.find("mstQuestGroup", {{"questId", questId}, {"type", type}})["groupId"];
    };
    auto eventId = groupOf(OfEvent), towerId = groupOf(OfTower), floor = groupOf(OfFloor);
    auto reward =
        call.master.find("mstEventTowerReward", {{"eventId", eventId}, {"towerId", towerId}, {"floor", floor}});
    // A quest that stands for no floor, or for one without a reward row, leaves the player and the
    // reply as they were: all changes come after this line.
    if (!floor || !reward) return;
    // The floor's group number is itself the value that is kept, under the event and the tower as
    // key.
    call.player.edit("userEventPoint", {eventId, towerId}).raiseTo("value", floor);
    Given given;
    giveAll(call, given, reward["giftId"]);
    constexpr int64_t guide = 800100, nightSky = 10310, usualEffect = 1;
    success.set("eventTowerReward", Value::array({Value::dictionary({{"eventId", eventId},
                                                                     {"towerId", towerId},
                                                                     {"floor", floor},
                                                                     {"giftId", reward["giftId"]},
                                                                     {"bgId", nightSky},
                                                                     {"effectId", usualEffect},
                                                                     {"svtId", guide}})}));
    success.set("resultEventTowerRewardInfos", given.rewardInfos);
}
}
