/*
 * Takes presents out of the box, either by giving what they hold or by exchanging tickets for a
 * chosen gift. UserPresentReceive gathers the named presents that are still there and valid. If
 * itemSelectIdx is above 0, they all go to exchange; otherwise overflowOf tests each one, and it
 * is given, noted in the history and removed. One that finds no room stays in the box while the
 * later ones are still tried.
 */
#include "server/rules/gifts.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"
#include <set>

namespace server {
// None has to stay 0, because the result of overflowOf is tested as a condition. The numbers go to
// the client as overflowType.
enum Overflow : int64_t { None, Servants, Equip, Items, CommandCodes };

// What keeps the present in the box: there is no room for it.
static Overflow overflowOf(const Call& call, const Row& present) {
    auto user = call.user();
    auto type = present["giftType"], object = present["objectId"], num = present["num"];
    if (isServantGift(type)) {
        bool isEquip = isServantEquip(call, object);
        auto room = user[isEquip ? "svtEquipKeep" : "svtKeep"];
        // The present must fit as a whole: with 98 held and room for 100, two pass but three stay
        // in the box.
        return int64_t(countServants(call, isEquip)) + num <= room ? None : isEquip ? Equip : Servants;
    }
    if (type == gift::COMMAND_CODE) {
        auto room = call.master.constant("MAX_USER_COMMAND_CODE");
        return int64_t(call.player.count("userCommandCode")) + num <= room ? None : CommandCodes;
    }
    return hasRoomFor(call, type, object, num) ? None : Items;
}

static void noteReceived(Call& call, const Row& present, int64_t num) {
    call.player.add("userPresentHistory", Row::of({{"giftType", present["giftType"]},
                                                   {"objectId", present["objectId"]},
                                                   {"num", num},
                                                   {"createdAt", call.now}}));
    constexpr size_t kept = 200; // each login brings them
    // Each call adds a single row, so dropping the front one is enough to hold the count at 200.
    if (call.player.count("userPresentHistory") > kept)
        call.player.remove("userPresentHistory", {call.player.all("userPresentHistory").front()["id"]});
}

// Tickets are exchanged for what the player picks. They may lie in several presents.
static void exchange(Call& call, Given& given, const std::vector<Row>& presents) {
    // The first present decides which ticket counts, and one of another kind refuses the exchange.
    // With no presents nothing is held, and the check on times below refuses that too.
    auto ticket = presents.empty() ? 0 : presents[0]["objectId"], times = call.number("itemSelectNum");
    auto choice = call.master.find("mstItemSelect", {{"itemId", ticket}, {"idx", call.number("itemSelectIdx")}});
    int64_t held = 0;
    for (auto& present : presents) {
        call.need(present["giftType"] == gift::ITEM && present["objectId"] == ticket, "無法兌換");
        held += present["num"];
    }
    // A requireNum of 0 counts as 1. Three exchanges at 5 tickets each need 15.
    auto needed = std::max<int64_t>(choice["requireNum"], 1) * times;
    call.need(choice && times > 0 && times <= held && needed <= held, "無法兌換");
    giveAll(call, given, choice["candidateGiftId"], times);
    for (auto& present : presents) {
        // Presents are used up in the order given: 15 needed from 10 and 8 removes the first and
        // leaves 3 in the second.
        auto used = std::min(needed, present["num"]);
        if (used == 0) break;
        needed -= used;
        noteReceived(call, present, used);
        if (used == present["num"])
            call.player.remove("userPresentBox", {present["presentId"]});
        else
            call.player.edit("userPresentBox", {present["presentId"]}).add("num", -used);
    }
}

ANSWERS(action::UserPresentReceive) {
    std::vector<Row> presents;
    std::set<int64_t> named;
    for (auto id : call.numbers("presentIds")) { // some may have been received already, or stand there twice
        auto present = call.player.find("userPresentBox", {id});
        if (present && !isExpired(call, present) && named.insert(id).second) presents.push_back(present);
    }
    Given given;
    auto overflow = None;
    if (call.number("itemSelectIdx") > 0) {
        exchange(call, given, presents);
        // The exchange has settled these; the loop below would otherwise also give out the tickets
        // that are left over.
        presents.clear();
    }
    for (auto& present : presents) {
        // Tested right before each gift, since the ones before it have already taken up room. If
        // several stay behind, the last reason is the one reported.
        if (auto reason = overflowOf(call, present)) {
            overflow = reason;
            continue;
        }
        give(call, given, present["giftType"], present["objectId"], present["num"], present["limitCount"],
             present["lv"]);
        noteReceived(call, present, present["num"]);
        call.player.remove("userPresentBox", {present["presentId"]});
    }
    return Value::dictionary({{"overflowType", int64_t(overflow)},
                              {"getSvts", given.getSvts},
                              {"getCommandCodes", given.getCommandCodes},
                              {"receiveEventPointReward", given.eventPointRewards}});
}
}
