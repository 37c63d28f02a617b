#include "server/rules/gifts.h"

namespace server {
ANSWERS(path::EventLocation) {
    auto event = call.master.find("mstEvent", call.number("eventId"));
    auto campaign = call.master.find("mstEventLocationCampaign", {{"eventId", event["id"]}});
    call.need(campaign && event["startedAt"] <= call.now && call.now <= event["endedAt"], "活動已結束");
    auto name = "location " + std::to_string(event["id"]);
    call.need(!call.player.notes()[name], "已領取獎勵");
    call.player.notes().set(name, 1);
    call.player.edit("userEvent", {event["id"]}).set("value", 1); // the client offers it no more
    auto gifts = Value::array();
    for (auto& gift : call.master.all("mstGift", {{"id", campaign["giftId"]}})) {
        gifts.add(gift.whole());
        sendPresent(call, gift["type"], gift["objectId"], gift["num"], "地區活動");
    }
    auto found = Value::dictionary({{"message", campaign.text("receivedMessage")}, {"gifts", gifts}});
    return Value::dictionary({{"locationCampaign", found}});
}
}
