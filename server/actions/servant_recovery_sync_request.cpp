/*
 * Changes who rests in a recovery place of an event. Tired servants are stored with the moment at
 * which they recover, so moving in or out converts the time left between normal speed and that of
 * the place, which speedOf gives. The places and the tired servants are both kept in the event's
 * eventSvtFatigue row.
 */
#include "server/call.h"

namespace server {
// Thousandths of normal speed at which a servant rests in the place.
static int64_t speedOf(const Call& call, const Row& place, int64_t svtId) {
    auto traits = call.master.find("mstSvt", svtId).numbers("individuality");
    auto wanted = place.numbers("targetIndividuality");
    bool isFitting = std::ranges::any_of(wanted, [&](auto trait) { return std::ranges::count(traits, trait) > 0; });
    // Never below 1, because the rate is a divisor when somebody enters.
    return std::max<int64_t>(place[isFitting ? "individualityRate" : "recoveryRate"], 1);
}

ANSWERS(action::ServantRecoverySync) {
    auto eventId = call.number("eventId"), index = call.number("index");
    auto place = call.master.find("mstEventFatigueRecovery", {{"eventId", eventId}, {"idx", index}});
    call.need(place && index > 0, "活動已結束");
    auto enters = call.number("enterUserSvtId"), leaves = call.number("outUserSvtId");
    auto record = call.player.edit("eventSvtFatigue", {eventId});
    auto places = Row(record.value("recoveryUserSvtDic")).copy();
    if (!places) places = Row::of({});
    auto key = std::to_string(index);
    call.need(places[key] == leaves, "狀態已變更");

    auto entering = enters ? call.owned("userSvt", {enters})["svtId"] : 0;
    // Looked up without a refusal, unlike the one who enters: whoever rested here may have left
    // userSvt since.
    auto leaving = leaves ? call.player.find("userSvt", {leaves})["svtId"] : 0;
    auto tired = Value::array();
    auto all = record.value("fatigueSvts");
    if (all.isArray()) {
        for (auto& entry : all.items()) {
            auto one = Row(entry).copy();
            auto left = std::max<int64_t>(one["recoveryAt"] - call.now, 0);
            // At speed 2000, 600 seconds left become 600 * 1000 / 2000 = 300 on entering, and 300
            // become 600 again on leaving.
            if (one["svtId"] == entering) left = left * 1000 / speedOf(call, place, entering);
            if (one["svtId"] == leaving) left = left * speedOf(call, place, leaving) / 1000;
            one.set("recoveryAt", call.now + left);
            if (left > 0) tired.add(one.whole());
        }
    }
    places.set(key, enters);
    record.set("recoveryUserSvtDic", places.whole());
    record.set("fatigueSvts", tired);
    return {};
}
}
