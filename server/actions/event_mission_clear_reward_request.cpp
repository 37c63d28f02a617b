/*
 * Hands out the reward of one event mission and moves its state from 4 to 5, which makes a second
 * request fail.
 */
#include "server/rules/gifts.h"

namespace server {
ANSWERS(action::EventMissionClearReward) {
    auto mission = call.master.find("mstEventMission", call.number("missionId"));
    constexpr int64_t clear = 4, achieved = 5, material = 3, statusUp = 7, weekly = 2;
    auto state = call.player.find("userEventMission", {mission["id"]})["missionProgressType"];
    // Only 4 passes. A reward already taken has its own message, every other state counts as not
    // yet achieved.
    call.need(mission && state == clear, state == achieved ? "已領取獎勵" : "尚未達成任務");
    // Weekly missions and those without a closing time have no deadline here.
    bool waits = mission["type"] == weekly || !mission["closedAt"];
    call.need(waits || call.now <= mission["closedAt"], "領取期限已過");
    Given given;
    for (auto& part : giftRows(call, mission["giftId"])) {
        // Whatever is no servant gift keeps kind 0 and so takes the direct way below.
        auto kind = isServantGift(part["type"]) ? call.master.find("mstSvt", part["objectId"])["type"] : 0;
        if (kind == material || kind == statusUp) { // what others eat waits in the present box
            needPresentRoom(call, 1);
            sendPresent(call, part, mission.text("name"));
        } else {
            giveOrSend(call, given, part);
        }
    }
    auto row = call.player.edit("userEventMission", {mission["id"]});
    row.set("missionProgressType", achieved);
    row.set("updatedAt", call.now);
    return Value::dictionary({{"getSvts", given.getSvts}, {"getCommandCodes", given.getCommandCodes}});
}
}
