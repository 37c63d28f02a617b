/*
 * Hands out the gifts of an event's location campaign, sending each one and listing it in the
 * answer beside the campaign's message.
 */
#include "server/rules/campaigns.h"
#include "server/rules/gifts.h"

namespace server {
ANSWERS(path::EventLocation) {
    auto event = call.master.find("mstEvent", call.number("eventId"));
    auto campaign = call.master.find("mstEventLocationCampaign", {{"eventId", event["id"]}});
    call.need(campaign && event["startedAt"] <= call.now && call.now <= event["endedAt"], "活動已結束");
    offerPlaces(call);
    // A value in userEvent means the visit has been made. It is checked before a gift is sent and
    // set right after, so a repeated request is refused.
    call.need(!call.player.find("userEvent", {event["id"]})["value"], "今天已經領取過獎勵");
    auto visit = call.player.edit("userEvent", {event["id"]});
    visit.set("value", 1); // the client offers it no more
    visit.set("updatedAt", call.now);
    auto gifts = Value::array();
    for (auto& gift : giftRows(call, campaign["giftId"])) {
        gifts.add(gift.whole());
        sendPresent(call, gift, "地區活動");
    }
    auto found = Value::dictionary({{"message", campaign.text("receivedMessage")}, {"gifts", gifts}});
    return Value::dictionary({{"locationCampaign", found}});
}
}
