#include "server/rules/chance.h"
#include "server/rules/gifts.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
enum Kind : int64_t { Stone = 1, FriendPoint = 3, Ticket = 5, ChargeStone = 7 };

// The free draws of a day, as long as they last.
static bool takeFreeDraws(Call& call, const Row& gacha, Row counter) {
    constexpr int64_t day = 86400, zone = 8 * 3600;
    auto reset = call.master.constant("FREE_GACHA_RESET_AT") * 3600;
    auto dayOf = [&](int64_t time) { return (time + zone - reset) / day; };
    if (!gacha["freeDrawFlag"] || dayOf(counter["freeDrawAt"]) == dayOf(call.now)) return false;
    counter.set("freeDrawAt", call.now);
    return true;
}
static void pay(Call& call, const Row& gacha, Row counter, int64_t num) {
    if (auto ticket = call.number("ticketItemId")) {
        call.need(ticket == gacha["ticketItemId"], "道具錯誤");
        return payItem(call, ticket, num);
    }
    bool isMany = call.number("shopIdIndex") == 2;
    auto shop = gacha[isMany ? "shopId2" : "shopId1"];
    if (gacha["type"] == FriendPoint) {
        if (takeFreeDraws(call, gacha, counter)) return;
        auto prices = call.master.find("mstShop", shop).numbers("prices");
        call.need(!prices.empty(), "召喚已結束");
        return payFriendPoint(call, prices[0] * num);
    }
    auto price = call.master.find("mstStoneShop", shop);
    call.need(bool(price), "召喚已結束");
    auto amount = price["price"] * (isMany ? 1 : num);
    gacha["type"] == ChargeStone ? payChargeStone(call, amount) : payStone(call, amount);
}

// Everybody can be drawn who is in the collection, by rarity. Friend points bring the common ones.
static int64_t draw(const Call& call, const Row& gacha) {
    constexpr int64_t normal = 1, equip = 6, material = 3, statusUp = 7;
    bool isFree = gacha["type"] == FriendPoint;
    std::vector<int64_t> ids, weights;
    for (auto& servant : call.master.rows("mstSvt")) {
        auto type = servant["type"];
        bool isCollected = servant["collectionNo"] && (type == normal || type == equip);
        bool isDrawn = isCollected || (isFree && (type == material || type == statusUp));
        if (!isDrawn) continue;
        auto rarity = call.master.find("mstSvtLimit", {{"svtId", servant["id"]}, {"limitCount", 0}})["rarity"];
        constexpr std::array<int64_t, 6> paid{0, 0, 0, 40, 12, 4}, free{10, 60, 40, 10, 0, 0};
        ids.push_back(servant["id"]);
        weights.push_back((isFree ? free : paid)[size_t(std::clamp<int64_t>(rarity, 0, 5))]);
    }
    call.need(!ids.empty(), "召喚已結束");
    return ids[chance::pick(weights)];
}

// The player may have common cards sold on arrival, by kind and rarity.
static bool isSoldAtOnce(const Call& call, const Row& servant, int64_t rarity) {
    constexpr int64_t material = 3, statusUp = 7, equip = 6;
    if (rarity < 1 || rarity > 3) return false;
    auto kind = servant["type"] == material ? 0 : servant["type"] == statusUp ? 3 : servant["type"] == equip ? 6 : -1;
    return kind >= 0 && call.user()["flag"] >> (kind + rarity - 1) & 1;
}

ANSWERS(action::GachaDraw) {
    auto gacha = call.master.find("mstGacha", call.number("gachaId"));
    call.need(gacha && gacha["openedAt"] <= call.now && (!gacha["closedAt"] || call.now <= gacha["closedAt"]),
              "召喚已結束");
    auto num = call.number("shopIdIndex") == 2 ? std::max(gacha["drawNum2"], call.number("num")) : call.number("num");
    call.need(num >= 1 && num <= 11, "召喚次數錯誤");
    auto counter = call.player.edit("userGacha", {gacha["id"]});
    call.need(gacha["maxDrawNum"] <= 0 || counter["num"] + num <= gacha["maxDrawNum"], "已達召喚上限");
    needRoom(call, 1, false);
    needRoom(call, 1, true);
    pay(call, gacha, counter, num);
    counter.add("num", num);

    auto infos = Value::array();
    for (int64_t i = 0; i < num; ++i) {
        auto id = draw(call, gacha);
        auto servant = call.master.find("mstSvt", id);
        auto rarity = call.master.find("mstSvtLimit", {{"svtId", id}, {"limitCount", 0}})["rarity"];
        bool isNew = call.player.find("userSvtCollection", {id})["status"] != 2;
        bool isSold = isSoldAtOnce(call, servant, rarity);
        auto owned = addServant(call, id);
        auto ownedId = owned["id"];
        if (isSold) {
            giveQp(call, servant["sellQp"]);
            giveMana(call, servant["sellMana"]);
            removeServant(call, ownedId);
        }
        infos.add(Value::dictionary({{"isNew", isNew},
                                     {"userSvtId", isSold ? 0 : ownedId},
                                     {"type", servant["type"]},
                                     {"objectId", id},
                                     {"num", 1},
                                     {"limitCount", 0},
                                     {"sellQp", isSold ? servant["sellQp"] : 0},
                                     {"sellMana", isSold ? servant["sellMana"] : 0}}));
    }
    return Value::dictionary({{"gachaInfos", infos}});
}
}
