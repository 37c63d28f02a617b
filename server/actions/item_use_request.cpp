#include "server/rules/chance.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::ItemUse) {
    auto item = call.master.find("mstItem", call.number("useItemId"));
    auto num = call.number("num");
    call.need(item["type"] == item::DICE && num >= 1 && num <= 6, "無法使用");
    payItem(call, item["id"], num);
    int64_t rolled = 0;
    for (int64_t i = 0; i < num; ++i) rolled += 1 + chance::below(6);
    // Where the player's piece stands: the squares are numbered from 1 and go round.
    auto event = call.player.edit("userEvent", {call.number("eventId")});
    auto squares = std::max<int64_t>(
        1, int64_t(call.master.all("mstEventBoardGameCell", {{"eventId", call.number("eventId")}}).size()));
    event.set("value", (std::max<int64_t>(event["value"], 1) - 1 + rolled) % squares + 1);
    event.set("updatedAt", call.now);
    return Value::dictionary({{"diceValue", rolled}});
}
}
