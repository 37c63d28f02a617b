/*
 * Moves the player's balances down and up. Plain balances go down through pay(), which checks
 * before it takes, and, stones apart, up through give(), which stops at a limit from the master
 * data. payItem() and giveItem() choose the balance by the item's type and otherwise turn to the
 * bag. Points that grow with time have no count in the record: Growing works it out from the
 * moment when they are full, so paying and giving move that moment.
 */
#include "server/rules/wallet.h"

namespace server {
// A negative amount is refused too, since subtracting it would raise the balance.
static void pay(Call& call, Row balance, std::string_view column, int64_t amount, const std::string& detail) {
    call.need(amount >= 0 && balance[column] >= amount, detail);
    balance.add(column, -amount);
}
// Who already holds more than the limit keeps it but gets nothing on top. With a limit of 100, a
// gift of 10 makes 95 into 100 and leaves 120 at 120. A negative amount counts as zero.
static void give(Call& call, Row balance, std::string_view column, int64_t amount, std::string_view limit) {
    auto most = std::max(balance[column], call.master.constant(limit));
    balance.set(column, std::min(balance[column] + std::max<int64_t>(amount, 0), most));
}

void payQp(Call& call, int64_t amount) { pay(call, call.user(), "qp", amount, "QP不足"); }
void payMana(Call& call, int64_t amount) { pay(call, call.user(), "mana", amount, "燈油不足"); }
void payRarePri(Call& call, int64_t amount) { pay(call, call.user(), "rarePri", amount, "燈芯不足"); }
void payFriendPoint(Call& call, int64_t amount) {
    pay(call, call.player.edit("tblUserGame"), "friendPoint", amount, "友情點數不足");
}
// "stone" is the sum of "freeStone" and "chargeStone", and all three must move together. With 3
// free and 5 charged ones, a price of 4 takes the 3 free ones and 3 - 4 = -1 from the charged
// ones, while the sum goes from 8 to 4.
void payStone(Call& call, int64_t amount) {
    auto user = call.user();
    pay(call, user, "stone", amount, "火種不足");
    auto freeOnes = std::min(amount, user["freeStone"]);
    user.add("freeStone", -freeOnes);
    user.add("chargeStone", freeOnes - amount);
}
void payChargeStone(Call& call, int64_t amount) {
    auto user = call.user();
    pay(call, user, "chargeStone", amount, "付費火種不足");
    // The charged ones are part of the sum, so it falls by as much; the free ones stay.
    user.add("stone", -amount);
}
void payItem(Call& call, int64_t itemId, int64_t num) {
    auto item = call.master.find("mstItem", itemId);
    // An endedAt of zero means that the item never ends. In the very second of endedAt it is
    // already refused.
    call.need(!item["endedAt"] || call.now < item["endedAt"], "道具已過期");
    switch (item["type"]) {
    case item::QP: return payQp(call, num);
    case item::STONE: return payStone(call, num);
    case item::CHARGE_STONE: return payChargeStone(call, num);
    case item::MANA: return payMana(call, num);
    case item::RARE_PRI: return payRarePri(call, num);
    case item::FRIEND_POINT: return payFriendPoint(call, num);
    // Kinds without a case here, AP_RECOVER for one, are counted in the bag under their own id.
    default: pay(call, call.player.edit("userItem", {itemId}), "num", num, "道具不足");
    }
}
void payCost(Call& call, const Row& cost) { payCost(call, cost, cost["qp"]); }
void payCost(Call& call, const Row& cost, int64_t qp) {
    payQp(call, qp);
    auto ids = cost.numbers("itemIds"), nums = cost.numbers("itemNums");
    // The two lists are read in pairs up to the end of the shorter one; an id without a number
    // costs nothing.
    for (size_t i = 0; i < std::min(ids.size(), nums.size()); ++i) payItem(call, ids[i], nums[i]);
}

void giveQp(Call& call, int64_t amount) { give(call, call.user(), "qp", amount, "MAX_QP"); }
void giveMana(Call& call, int64_t amount) { give(call, call.user(), "mana", amount, "MAX_MANA"); }
void giveRarePri(Call& call, int64_t amount) { give(call, call.user(), "rarePri", amount, "MAX_RARE_PRI"); }
void giveFriendPoint(Call& call, int64_t amount) {
    give(call, call.player.edit("tblUserGame"), "friendPoint", amount, "MAX_FRIENDPOINT");
}
void giveStone(Call& call, int64_t freeOnes, int64_t chargedOnes) {
    auto user = call.user(); // what was paid for comes also beyond the most that he may hold
    // Charged stones can push the sum past the limit, which makes the room negative; without the
    // max a gift of free ones would then take some away. With a limit of 100 and 98 held, 5 free
    // and 10 charged ones add 2 and 10, which makes 110.
    user.add("freeStone", std::min(freeOnes, std::max<int64_t>(roomFor(call, item::STONE), 0)));
    user.add("chargeStone", chargedOnes);
    user.set("stone", user["freeStone"] + user["chargeStone"]);
}
void giveItem(Call& call, int64_t itemId, int64_t num) {
    switch (call.master.find("mstItem", itemId)["type"]) {
    case item::QP:
    case item::QUEST_REWARD_QP: return giveQp(call, num);
    case item::STONE: return giveStone(call, num, 0);
    case item::CHARGE_STONE: return giveStone(call, 0, num);
    case item::MANA: return giveMana(call, num);
    case item::RARE_PRI: return giveRarePri(call, num);
    case item::FRIEND_POINT: return giveFriendPoint(call, num);
    default: give(call, call.player.edit("userItem", {itemId}), "num", num, "MAX_USER_ITEM");
    }
}

// The result is negative for a balance above its limit, so callers must be ready for that. Both
// sorts of stones share one limit, which is held against their sum. Only things in the bag need
// the itemId.
int64_t roomFor(const Call& call, item::Type kind, int64_t itemId) {
    auto room = [&](const Row& balance, std::string_view column, std::string_view limit) {
        return call.master.constant(limit) - balance[column];
    };
    switch (kind) {
    case item::QP:
    case item::QUEST_REWARD_QP: return room(call.user(), "qp", "MAX_QP");
    case item::STONE:
    case item::CHARGE_STONE: return room(call.user(), "stone", "MAX_STONE");
    case item::MANA: return room(call.user(), "mana", "MAX_MANA");
    case item::RARE_PRI: return room(call.user(), "rarePri", "MAX_RARE_PRI");
    case item::FRIEND_POINT: return room(call.player.find("tblUserGame"), "friendPoint", "MAX_FRIENDPOINT");
    default: return room(call.player.find("userItem", {itemId}), "num", "MAX_USER_ITEM");
    }
}

namespace {
// Points that come back one by one: full at a moment, `interval` seconds before it one is missing.
struct Growing {
    // Both are columns of the user's row: the second when all points are there, and the points
    // held beyond the most. A kind that carries nothing over names no second column.
    std::string_view fullAt, carried;
    int64_t interval, most;

    int64_t missing(const Call& call) const {
        auto wait = call.user()[fullAt] - call.now;
        // Rounded up, because a point that is still growing doesn't count yet. With an interval of
        // 300, a wait of 300 seconds is one missing point and 301 seconds are two.
        return wait <= 0 ? 0 : std::min(most, (wait + interval - 1) / interval);
    }
    int64_t held(const Call& call) const {
        auto lack = missing(call);
        // What is carried over counts only on top of a full balance.
        return lack ? most - lack : most + call.user()[carried];
    }
    void pay(Call& call, int64_t amount, const std::string& detail) const {
        call.need(amount >= 0 && held(call) >= amount, detail);
        auto user = call.user();
        // Carried points go first and don't start the clock. With 20 the most, 5 carried and 8 to
        // pay, 5 come from there, and the other 3 put the full moment 3 intervals ahead, which
        // leaves 17.
        if (!missing(call) && !carried.empty()) {
            auto fromCarried = std::min(amount, user[carried]);
            user.add(carried, -fromCarried);
            amount -= fromCarried;
        }
        // Counted from now if the full moment has passed, or the time since then would pay for the
        // points. If it still lies ahead, it is pushed further, so that a point half grown keeps
        // its progress.
        if (amount) user.set(fullAt, std::max(user[fullAt], call.now) + amount * interval);
    }
    void give(Call& call, int64_t amount) const {
        auto user = call.user();
        auto lack = missing(call);
        // Too few to fill up: the full moment only comes nearer, by one interval a point.
        if (amount < lack) return user.add(fullAt, -amount * interval);
        // Points carried earlier must be added here, as the column is overwritten below. With 3
        // carried, a gift of 4 leaves 7; with 5 missing, a gift of 8 fills up and carries 3.
        if (!lack) amount += user[carried];
        user.set(fullAt, call.now);
        user.set(carried, amount - lack);
    }
    void mend(Call& call) const {
        // Paying can't bring about a longer wait than that for an empty balance, most * interval,
        // so a longer one comes from another clock.
        if (call.user()[fullAt] > call.now + most * interval) call.user().set(fullAt, call.now);
    }
};
Growing actionPointsOf(const Call& call) {
    // The most action points are the player's own, unlike those of the other two kinds, whose
    // limit is a constant of the master data.
    return {"actRecoverAt", "carryOverActPoint", call.master.constant("ONE_ACT"), call.user()["actMax"]};
}
Growing raidPointsOf(const Call& call) {
    return {"rpRecoverAt", "carryOverRaidPoint", call.master.constant("ONE_RP"), call.master.constant("MAX_RP")};
}
Growing commandSpellsOf(const Call& call) {
    return {"commandSpellRecoverAt", "", call.master.constant("ONE_COMMAND_SPELL"),
            call.master.constant("MAX_COMMAND_SPELL")};
}
}
int64_t actionPoints(const Call& call) { return actionPointsOf(call).held(call); }
void payActionPoints(Call& call, int64_t amount) { actionPointsOf(call).pay(call, amount, "AP不足"); }
void giveActionPoints(Call& call, int64_t amount) { actionPointsOf(call).give(call, amount); }
int64_t raidPoints(const Call& call) { return raidPointsOf(call).held(call); }
void payRaidPoints(Call& call, int64_t amount) { raidPointsOf(call).pay(call, amount, "RP不足"); }
void giveRaidPoints(Call& call, int64_t amount) { raidPointsOf(call).give(call, amount); }
int64_t commandSpells(const Call& call) { return commandSpellsOf(call).held(call); }
void payCommandSpells(Call& call, int64_t amount) { commandSpellsOf(call).pay(call, amount, "手燈不足"); }
void mendPoints(Call& call) {
    for (auto& points : {actionPointsOf(call), raidPointsOf(call), commandSpellsOf(call)}) points.mend(call);
}
}
