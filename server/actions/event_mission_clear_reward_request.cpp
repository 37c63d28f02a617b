#include "server/rules/gifts.h"

namespace server {
ANSWERS(action::EventMissionClearReward) {
    auto mission = call.master.find("mstEventMission", call.number("missionId"));
    constexpr int64_t clear = 4, achieved = 5, oneGift = 1;
    auto state = call.player.find("userEventMission", {mission["id"]})["missionProgressType"];
    call.need(mission && state == clear, state == achieved ? "已領取獎勵" : "尚未達成任務");
    Given given;
    if (mission["rewardType"] == oneGift) {
        giveAll(call, given, mission["giftId"]);
    } else {
        for (auto& part : call.master.all("mstGift", {{"id", mission["giftId"]}}))
            give(call, given, part["type"], part["objectId"], part["num"]);
    }
    auto row = call.player.edit("userEventMission", {mission["id"]});
    row.set("missionProgressType", achieved);
    row.set("updatedAt", call.now);
    return Value::dictionary({{"getSvts", given.getSvts}, {"getCommandCodes", given.getCommandCodes}});
}
}
