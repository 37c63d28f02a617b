/*
 * Sells the entries of a shop: takes the price, hands over the goods and remembers how often each
 * entry was bought. buy is the centre: it checks the limit, has pay take the currency, lets
 * deliver hand out the goods by purchase type, and then updates the "userShop" rows. Goods go
 * straight to the player through give, or wait in his present box through send. Whether an entry
 * is on sale is asked apart from that, through onSale or isLeft, so callers have to do it before
 * buy.
 */
#include "server/rules/shop.h"
#include "server/rules/chance.h"
#include "server/rules/conditions.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
namespace {
enum PayType : int64_t { STONE = 1, QP = 2, FRIEND_POINT = 3, MANA = 4, CHARGE_STONE = 7, RARE_PRI = 10 };
enum Purchase : int64_t {
    ITEM = 1,
    EQUIP = 2,
    SERVANT = 4,
    SET_ITEM = 5,
    QUEST = 6,
    EVENT_SVT_GET = 8,
    MANA_SHOP = 9,
    STORAGE_SVT = 10,
    STORAGE_SVTEQUIP = 11,
    COSTUME_RELEASE = 14,
    ITEM_AS_PRESENT = 18,
    COMMAND_CODE = 19,
    GIFT = 20,
    EVENT_SVT_JOIN = 21,
};

// The named currencies use the first price only. In the other case items and prices go in pairs:
// prices {5, 2} with num 3 take 15 of the first item and 6 of the second. An entry without prices
// costs 0.
void pay(Call& call, const Row& shop, int64_t num) {
    auto items = shop.numbers("itemIds"), prices = shop.numbers("prices");
    auto price = prices.empty() ? 0 : prices[0] * num;
    switch (shop["payType"]) {
    case STONE: return payStone(call, price);
    case QP: return payQp(call, price);
    case FRIEND_POINT: return payFriendPoint(call, price);
    case MANA: return payMana(call, price);
    case CHARGE_STONE: return payChargeStone(call, price);
    case RARE_PRI: return payRarePri(call, price);
    default:
        for (size_t i = 0; i < std::min(items.size(), prices.size()); ++i) payItem(call, items[i], prices[i] * num);
    }
}

void openQuest(Call& call, int64_t questId) {
    auto quest = call.player.edit("userQuest", {questId});
    if (!quest["createdAt"]) quest.set("createdAt", call.now);
    quest.set("expireAt", Call::ForGood);
}

// They wait in the present box one by one; a set's part lies there as one, and so do items.
void send(Call& call, gift::Type type, int64_t target, int64_t num, const Row& shop) {
    // Three servants make three presents of 1, while three of an item make one present of 3. As
    // presents is either 1 or num, the division below leaves no remainder.
    auto presents = type == gift::ITEM || shop["purchaseType"] == SET_ITEM ? 1 : num;
    needPresentRoom(call, presents);
    auto present = Row::of({{"type", type},
                            {"objectId", target},
                            {"num", num / presents},
                            {"limitCount", shop["defaultLimitCount"]},
                            {"lv", shop["defaultLv"]}});
    for (int64_t i = 0; i < presents; ++i) sendForGood(call, present, shop.text("name"));
}

// The type, targets and number describe the part being handed out, while shop stays the entry that
// was bought, even inside a set. send relies on this to recognise a set's part, and the limit
// count and level come from there too.
void deliver(Call& call, Given& given, int64_t purchaseType, const std::vector<int64_t>& targets, int64_t num,
             const Row& shop) {
    auto target = targets.empty() ? 0 : targets[0];
    switch (purchaseType) {
    case ITEM:
        call.need(hasRoomFor(call, gift::ITEM, target, num), "超過持有上限，無法交換");
        return give(call, given, gift::ITEM, target, num);
    case EQUIP:
        call.need(num == 1 && !hasOutfit(call, target), "已經持有了");
        return give(call, given, gift::EQUIP, target, num);
    case SERVANT: return send(call, gift::SERVANT, target, num, shop);
    case COMMAND_CODE: return send(call, gift::COMMAND_CODE, target, num, shop);
    case ITEM_AS_PRESENT: return send(call, gift::ITEM, target, num, shop);
    case EVENT_SVT_GET:
        return give(call, given, gift::EVENT_SVT_GET, target, num, shop["defaultLimitCount"], shop["defaultLv"]);
    case MANA_SHOP: return give(call, given, gift::SERVANT, target, num, shop["defaultLimitCount"], shop["defaultLv"]);
    case EVENT_SVT_JOIN: // with a set he comes at once
        if (shop["purchaseType"] != SET_ITEM) return send(call, gift::EVENT_SVT_JOIN, target, num, shop);
        return give(call, given, gift::EVENT_SVT_JOIN, target, num, shop["defaultLimitCount"], shop["defaultLv"]);
    case SET_ITEM:
        // Each part goes through deliver again with its number multiplied: a part with setNum 2 in
        // a set bought 3 times gives 6.
        for (auto& part : call.master.all("mstSetItem", {{"id", target}}))
            deliver(call, given, part["purchaseType"], {part["targetId"]}, part["setNum"] * num, shop);
        return;
    case QUEST:
        for (auto quest : targets) openQuest(call, quest);
        // Has to follow openQuest, since markBought only marks quests that already have an
        // expireAt.
        return markBought(call);
    case STORAGE_SVT: return call.user().add("svtStorageAdjust", num);
    case STORAGE_SVTEQUIP: return call.user().add("svtEquipStorageAdjust", num);
    case COSTUME_RELEASE:
        // The target holds both numbers, with the costume in the last two digits: 12311 is costume
        // 11 of servant 123.
        call.need(num == 1 && !hasCostume(call.player, target / 100, target % 100), "已經持有了");
        // One who already meets the conditions for the costume has no use for the right, so he is
        // refused.
        call.need(!mayMakeCostume(call, target / 100, target % 100), "不需要開放權");
        return give(call, given, gift::COSTUME_RELEASE, target, num);
    case GIFT: return giveAll(call, given, target, num);
    default: return; // music and the like: having bought it is all there is
    }
}
}

// Entries with the same baseShopId share one count, so buying one uses up the limit of the others.
static int64_t countedAs(const Row& shop) { return shop["baseShopId"] ? shop["baseShopId"] : shop["id"]; }
static bool isInTime(const Call& call, const Row& row) {
    return row["openedAt"] <= call.now && (!row["closedAt"] || call.now <= row["closedAt"]);
}
// All releases must be met, for each of their targets, and the first that isn't is returned so
// that its message can be shown. A release without targets is still tested once, with target 0.
static Row unmetRelease(const Call& call, int64_t shopId) {
    for (auto& release : call.master.all("mstShopRelease", {{"shopId", shopId}})) {
        auto targets = release.numbers("condValues");
        if (targets.empty()) targets = {0};
        for (auto target : targets)
            if (!isMet(call, release["condType"], target, release["condNum"], true)) return release;
    }
    return {};
}
// Only entries of "mstShop" have release conditions looked up. Other tables are checked for
// existence and time alone.
Row onSale(const Call& call, std::string_view table, int64_t id) {
    auto row = call.master.find(table, id);
    call.need(row && isInTime(call, row), "商品已下架");
    if (auto release = table == "mstShop" ? unmetRelease(call, id) : Row()) call.refuse(release.text("closedMessage"));
    return row;
}
bool isLeft(const Call& call, const Row& shop) {
    auto bought = call.player.find("userShop", {countedAs(shop)})["num"];
    return isInTime(call, shop) && (shop["limitNum"] <= 0 || bought < shop["limitNum"]) &&
           !unmetRelease(call, shop["id"]);
}
bool needsCommit(const Row& shop) {
    constexpr int64_t commitAfterScript = 65536;
    return shop["flag"] & commitAfterScript;
}

// Presents count as well, since bought equipment waits in the present box and would otherwise seem
// to be missing.
static bool isHeld(const Call& call, int64_t equipId) {
    auto isMeant = [&](const Row& row) { return row["svtId"] == equipId; };
    return std::ranges::any_of(call.player.all("userSvt"), isMeant) ||
           std::ranges::any_of(call.player.all("userSvtStorage"), isMeant) ||
           std::ranges::any_of(call.player.all("userPresentBox"), [&](const Row& present) {
               return present["giftType"] == gift::SERVANT && present["objectId"] == equipId;
           });
}

void buy(Call& call, Given& given, const Row& shop, int64_t num, const Row& drawn) {
    call.need(num > 0 && num <= call.master.constant("MAX_USER_ITEM"), "購買數量錯誤");
    constexpr int64_t isReplacedOnce = 8192, received = 2; // flags of goods, and of what the player has bought
    auto before = call.player.find("userShop", {countedAs(shop)});
    // Free of charge for one who has used up the limit but lacks the received mark: with limitNum
    // 1, num 1 and no mark he gets it once. Purchases made here set the mark too, so only a count
    // that reached the limit without it qualifies.
    bool isFree = (shop["flag"] & isReplacedOnce) && before["num"] >= shop["limitNum"] && !(before["flag"] & received);
    if (isFree) {
        for (auto target : shop.numbers("targetIds")) call.need(num == 1 && !isHeld(call, target), "已經持有了");
    } else {
        call.need(shop["limitNum"] <= 0 || before["num"] + num <= shop["limitNum"], "已達購買上限");
        pay(call, shop, num);
    }
    // Price, limit and flags come from the entry itself; only what is handed over comes from the
    // drawn one.
    auto& brought = drawn ? drawn : shop;
    deliver(call, given, brought["purchaseType"], brought.numbers("targetIds"), brought["setNum"] * num, brought);
    // The set drops ids that coincide, so a plain entry is counted once and not four times. Where
    // they differ, the entry, its base and the drawn one all get the count.
    for (auto id : std::set{countedAs(shop), shop["id"], countedAs(brought), brought["id"]}) {
        auto row = call.player.edit("userShop", {id});
        // A free one leaves the count alone, as it would otherwise go above the limit.
        if (!isFree) row.add("num", num);
        if (shop["flag"] & isReplacedOnce) row.set("flag", row["flag"] | received);
        row.set("updatedAt", call.now);
    }
}
void markBought(Call& call) {
    constexpr int64_t bought = 8;
    for (auto& shop : call.master.all("mstShop", {{"payType", RARE_PRI}, {"purchaseType", QUEST}}))
        for (auto questId : shop.numbers("targetIds")) {
            auto quest = call.player.find("userQuest", {questId});
            // An expireAt tells that the quest was opened for the player. Rows already marked are
            // left untouched, so calling this again changes nothing.
            if (quest["expireAt"] && !(quest["status"] & bought))
                call.player.edit("userQuest", {questId}).set("status", quest["status"] | bought);
        }
}
}
