#include "server/rules/gifts.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
enum Overflow : int64_t { None, Servants, Equip, Items, CommandCodes };

// What keeps the present in the box: there is no room for it.
static Overflow overflowOf(const Call& call, const Row& present) {
    auto user = call.user();
    auto type = present["giftType"], object = present["objectId"], num = present["num"];
    if (isServantGift(type)) {
        bool isEquip = isServantEquip(call, object);
        auto room = user[isEquip ? "svtEquipKeep" : "svtKeep"];
        return int64_t(countServants(call, isEquip)) + num <= room ? None : isEquip ? Equip : Servants;
    }
    if (type == gift::COMMAND_CODE) {
        auto room = call.master.constant("MAX_USER_COMMAND_CODE");
        return int64_t(call.player.count("userCommandCode")) + num <= room ? None : CommandCodes;
    }
    bool isBagged = type == gift::ITEM && call.master.find("mstItem", object)["type"] != item::QP;
    auto held = call.player.find("userItem", {object})["num"];
    return !isBagged || held + num <= call.master.constant("MAX_USER_ITEM") ? None : Items;
}

// A ticket is exchanged for what the player picks.
static void exchange(Call& call, Given& given, const Row& present) {
    auto choice =
        call.master.find("mstItemSelect", {{"itemId", present["objectId"]}, {"idx", call.number("itemSelectIdx")}});
    auto times = std::max<int64_t>(call.number("itemSelectNum"), 1);
    auto needed = std::max<int64_t>(choice["requireNum"], 1) * times;
    call.need(choice && present["num"] >= needed, "無法兌換");
    giveAll(call, given, choice["candidateGiftId"], times);
    if (present["num"] == needed) return;
    auto rest = call.player.edit("userPresentBox", {present["presentId"]});
    rest.set("num", present["num"] - needed);
}

ANSWERS(action::UserPresentReceive) {
    Given given;
    auto overflow = None;
    for (auto id : call.numbers("presentIds")) {
        auto present = call.player.find("userPresentBox", {id});
        if (!present) continue; // received already
        if (auto reason = overflowOf(call, present)) {
            overflow = reason;
            continue;
        }
        auto before = present["num"];
        bool isTicket = call.number("itemSelectIdx") > 0 && present["giftType"] == gift::ITEM;
        if (isTicket)
            exchange(call, given, present);
        else
            give(call, given, present["giftType"], present["objectId"], before);
        call.player.add("userPresentHistory", Row::of({{"giftType", present["giftType"]},
                                                       {"objectId", present["objectId"]},
                                                       {"num", before},
                                                       {"createdAt", call.now}}));
        if (!isTicket || call.player.find("userPresentBox", {id})["num"] == before)
            call.player.remove("userPresentBox", {id});
    }
    return Value::dictionary({{"overflowType", int64_t(overflow)},
                              {"getSvts", given.getSvts},
                              {"getCommandCodes", given.getCommandCodes},
                              {"receiveEventPointReward", Value::array()}});
}
}
