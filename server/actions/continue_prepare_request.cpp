/*
 * Redeems a gift code, once for each player, and sends its gifts as presents. Letters are raised
 * first, so ab12 and AB12 are the same code, both in the lookup and in the note of its use.
 */
#include "server/rules/gifts.h"
#include "server/rules/guests.h"
#include "server/world.h"

namespace server {
ANSWERS(action::ContinuePrepare) {
    auto code = call.text("codeKey");
    std::ranges::transform(code, code.begin(), [](uint8_t letter) { return char(std::toupper(letter)); });
    auto gifts = call.world.sample("gift_codes").find(code);
    call.need(gifts, "序號錯誤");
    auto& notes = call.player.notes();
    call.need(!notes[("code " + code)], "序號已使用");
    for (auto& gift : gifts->items()) // a guest who would leave at once doesn't use it up
        call.need(Row(gift)["type"] != gift::EVENT_SVT_JOIN || !wouldLeave(call, Row(gift)["objectId"]), "活動已結束");
    notes.set("code " + code, 1);
    for (auto& gift : gifts->items()) sendPresent(call, Row(gift), "序號禮物");
    return {};
}
}
