/*
 * Draws prizes from one summon and answers with a line for each. The request is checked, then paid
 * with a free turn, tickets, friend points or stones, and counted. After that the prizes are
 * picked by weight and added to the player, and those he wants sold are sold at once. The
 * userGacha row ties the steps together: it counts the draws and remembers the last free ones.
 */
#include "server/rules/chance.h"
#include "server/rules/gifts.h"
#include "server/rules/missions.h"
#include "server/rules/servants.h"
#include "server/rules/summons.h"
#include "server/rules/wallet.h"

namespace server {
enum Kind : int64_t { Stone = 1, FriendPoint = 3, Ticket = 5, ChargeStone = 7 };

// Once a day a certain number of draws is free, for whoever knows the summon already.
static bool takeFreeDraws(Call& call, const Row& summon, Row counter, int64_t num) {
    bool isChanged = call.now >= call.master.constant("FREE_DRAW_NUM_CHANGE_AT");
    auto free = call.master.constant(isChanged ? "AFTRE_CHANGE_FREE_DRAW_NUM" : "BEFORE_CHANGE_FREE_DRAW_NUM");
    auto hour = call.master.constant("FREE_GACHA_RESET_AT");
    // The free number has to be met exactly: if ten are free, a request for nine is paid in full.
    // A time of 0 lies on a day long past and so passes.
    bool isFree = summon["freeDrawFlag"] && counter.value("freeDrawAt") && num == free &&
                  dayOf(counter["freeDrawAt"], hour) < dayOf(call.now, hour);
    // Noted as soon as it is granted, so the same day brings no second free turn.
    if (isFree) counter.set("freeDrawAt", call.now);
    return isFree;
}
// A ticket goes before everything else; without one the summon's type decides. Tickets and friend
// points are paid per draw, while a stone price covers the whole set.
static void pay(Call& call, const Row& summon, Row counter, int64_t num) {
    bool isMany = call.number("shopIdIndex") == 2;
    if (auto ticket = call.number("ticketItemId")) {
        call.need(ticket == summon["ticketItemId"] && num <= 10, "道具錯誤");
        return payItem(call, ticket, num);
    }
    auto shop = summon[isMany ? "shopId2" : "shopId1"];
    if (summon["type"] == FriendPoint) {
        call.need(num <= 10, "召喚次數錯誤");
        if (takeFreeDraws(call, summon, counter, num)) return;
        auto prices = call.master.find("mstShop", shop).numbers("prices");
        call.need(!prices.empty(), "召喚已結束");
        // At 200 points a draw, ten draws cost 2000.
        return payFriendPoint(call, prices[0] * num);
    }
    auto price = call.master.find("mstStoneShop", shop);
    // The number must be the one this price is meant for, or many draws would go for the price of
    // a single one.
    call.need(price && num == summon[isMany ? "drawNum2" : "drawNum1"], "召喚次數錯誤");
    summon["type"] == ChargeStone ? payChargeStone(call, price["price"]) : payStone(call, price["price"]);
}

// Each tenth single draw of some summons brings one more.
static int64_t bonusDraws(Call& call, const Row& summon, int64_t num) {
    // Without a group there is nothing extra, and larger sets neither move the count nor profit
    // from it.
    auto group = summon["extraGroupId1"];
    if (!group || num != 1) return 0;
    auto extra = call.player.edit("userGachaExtraCount", {group});
    // The count runs from 0 to 9. The tenth draw turns 9 into 0, and that 0 brings the extra one.
    extra.set("count", (extra["count"] + 1) % 10);
    return extra["count"] == 0;
}

// Friend points fill the box with common ones, so there has to be room for them.
static void needRoomForCommonOnes(const Call& call) {
    // A negative limit counts as none. With 400 places and a limit of 10, whoever holds 409 may
    // still draw, whoever holds 410 may not.
    auto more = std::max<int64_t>(call.master.constant("FRIEND_GACHA_ADD_LIMIT"), 0);
    auto isFull = [&](size_t held, int64_t room) { return int64_t(held) >= room + more; };
    call.need(!isFull(countServants(call, false), call.user()["svtKeep"]), "夥伴持有數已達上限");
    call.need(!isFull(countServants(call, true), call.user()["svtEquipKeep"]), "裝備持有數已達上限");
    call.need(!isFull(call.player.count("userCommandCode"), call.master.constant("MAX_USER_COMMAND_CODE")),
              "刻印持有數已達上限");
}

// The player may have common cards sold on arrival, by kind and rarity.
static bool isSoldAtOnce(const Call& call, const Prize& prize) {
    constexpr int64_t material = 3, statusUp = 7, equip = 6;
    // Keeps the shift below within the three bits that belong to each kind.
    if (prize.rarity < 1 || prize.rarity > 3) return false;
    auto kind = prize.kind == material ? 0 : prize.kind == statusUp ? 3 : prize.kind == equip ? 6 : -1;
    // Status-up cards start at bit 3, so one of rarity 2 is looked up at 3 + 2 - 1, bit 4.
    return kind >= 0 && call.user()["flag"] >> (kind + prize.rarity - 1) & 1;
}

ANSWERS(action::GachaDraw) {
    constexpr int64_t commandCode = 11;
    auto summon = call.master.find("mstGacha", call.number("gachaId"));
    auto num = call.number("num");
    call.need(num >= 1, "召喚次數錯誤");
    needSummon(call, summon, num);
    if (summon["type"] == FriendPoint) needRoomForCommonOnes(call);
    auto counter = call.player.edit("userGacha", {summon["id"]});
    pay(call, summon, counter, num);
    // Only the draws asked for are counted, here and in the deeds; the extra one is not.
    counter.add("num", num);
    countDeed(call, deed::Summoned, num);
    if (summon["type"] == FriendPoint) countDeed(call, deed::FriendPointsSummoned, num);
    // Has to stay behind pay: set any earlier, the very first request could already be free.
    if (!counter.value("freeDrawAt")) counter.set("freeDrawAt", 0);

    auto prizes = prizesOf(call.world, summon["id"], variantFor(call, summon["id"]));
    call.need(!prizes.empty(), "召喚已結束");
    std::vector<int64_t> weights;
    // Picking works with whole numbers: a rate of 0.5 weighs 5000, and what is finer than a
    // ten-thousandth is cut off. The order matches prizes, as the picked index is used there.
    for (auto& prize : prizes) weights.push_back(int64_t(prize.rate * 10000));
    auto infos = Value::array();
    // The extra draw is asked for once, at the start of the loop, because asking moves its count.
    for (auto left = num + bonusDraws(call, summon, num); left > 0; --left) {
        auto& prize = prizes[chance::pick(weights)];
        bool isCode = prize.kind == commandCode, isSold = isSoldAtOnce(call, prize);
        auto known = isCode ? call.player.find("userCommandCodeCollection", {prize.id})
                            : call.player.find("userSvtCollection", {prize.id});
        // Settled before the card is added, so that it speaks of the collection without this card.
        bool isNew = known["status"] != 2;
        auto owned = isCode ? addCommandCode(call, prize.id) : addServant(call, prize.id);
        auto ownedId = owned["id"];
        // Without a sale the row stays empty and brings no proceeds into the answer.
        auto paid = isSold ? sellOnArrival(call, ownedId) : Row();
        infos.add(Value::dictionary({{"isNew", isNew},
                                     {"userSvtId", isSold ? 0 : ownedId},
                                     {"type", prize.kind},
                                     {"objectId", prize.id},
                                     {"num", 1},
                                     {"limitCount", 0},
                                     {"sellQp", paid["sellQp"]},
                                     {"sellMana", paid["sellMana"]}}));
    }
    return Value::dictionary({{"gachaInfos", infos}});
}
}
