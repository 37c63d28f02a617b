/*
 * Spends one to six dice during an event and moves the player's piece by their sum.
 */
#include "server/rules/board_game.h"
#include "server/rules/chance.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::ItemUse) {
    auto item = call.master.find("mstItem", call.number("useItemId"));
    auto num = call.number("num");
    call.need(item["type"] == item::DICE && num >= 1 && num <= 6, "無法使用");
    auto event = call.master.find("mstEvent", call.number("eventId"));
    call.need(event["startedAt"] <= call.now && call.now < event["endedAt"], "活動已結束");
    payItem(call, item["id"], num);
    int64_t rolled = 0;
    // Each die adds 1 to 6, so three dice move the piece by 3 to 18.
    for (int64_t i = 0; i < num; ++i) rolled += 1 + chance::below(6);
    movePiece(call, call.number("eventId"), rolled);
    return Value::dictionary({{"diceValue", rolled}});
}
}
