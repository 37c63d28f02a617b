/*
 * Turns a gift's type, object id and number into changes of the player's rows, and notes in Given
 * what the client shows of it. A gift is either applied at once by give or laid as a row into the
 * present box; giveOrSend chooses between the two by the room that is left. Gift ids are resolved
 * by giftRows first, which may put another gift in their place. Points and experience can reach
 * further gifts, and those go into the box instead of back through give.
 */
#include "server/rules/gifts.h"
#include "server/rules/conditions.h"
#include "server/rules/guests.h"
#include "server/rules/missions.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
bool isServantGift(int64_t type) {
    return type == gift::SERVANT || type == gift::EVENT_SVT_JOIN || type == gift::EVENT_SVT_GET;
}

std::string nameOf(const MasterData& master, int64_t type, int64_t objectId) {
    // The object id 10020011 splits into servant 100200 and costume 11.
    if (type == gift::COSTUME_RELEASE || type == gift::COSTUME_GET)
        return master.find("mstSvtCostume", {{"svtId", objectId / 100}, {"id", objectId % 100}}).text("name");
    auto table = isServantGift(type)              ? "mstSvt"
                 : type == gift::EQUIP            ? "mstEquip"
                 : type == gift::COMMAND_CODE     ? "mstCommandCode"
                 : type == gift::EVENT_POINT_BUFF ? "mstEventPointBuff"
                                                  : "mstItem";
    return master.find(table, objectId).text("name");
}
Value servantsOf(const Given& given) {
    auto shown = Value::array();
    for (auto& one : given.rewardInfos.items()) {
        if (isServantGift(Row(one)["type"])) shown.add(one);
    }
    return shown;
}

// Of a costume, servant id × 100 + costume id, the player has the costume itself or the right to make it. That stands
// below 0.
static void giveCostume(Call& call, int64_t objectId, bool isMade) {
    auto known = call.player.edit("userSvtCollection", {objectId / 100});
    auto costumes = known.numbers("costumeIds");
    auto id = objectId % 100;
    // Who has the costume itself keeps it: a later right to make it must not turn 11 back into
    // -11. Otherwise the old -11 goes first, so the list holds a costume once.
    if (std::ranges::count(costumes, id)) return;
    std::erase(costumes, -id);
    costumes.push_back(isMade ? id : -id);
    known.setNumbers("costumeIds", costumes);
}
bool hasCostume(const Player& player, int64_t svtId, int64_t id) {
    auto costumes = player.find("userSvtCollection", {svtId}).numbers("costumeIds");
    return std::ranges::any_of(costumes, [=](auto each) { return std::abs(each) == id; });
}
bool hasOutfit(const Call& call, int64_t equipId) {
    auto outfits = call.player.all("userEquip");
    return std::ranges::any_of(outfits, [&](auto& row) { return row["equipId"] == equipId; });
}
static void giveOutfit(Call& call, int64_t equipId) {
    if (hasOutfit(call, equipId)) return; // a second one would be of no use
    call.player.add(
        "userEquip",
        Row::of({{"equipId", equipId}, {"lv", 1}, {"exp", 0}, {"skillLv1", 1}, {"skillLv2", 1}, {"skillLv3", 1}}));
}

static void note(Given& given, int64_t type, int64_t objectId, int64_t num, bool isNew, const Row& owned) {
    given.rewardInfos.add(Value::dictionary({{"type", type},
                                             {"objectId", objectId},
                                             {"num", num},
                                             {"isNew", isNew},
                                             {"isGetEffect", isNew},
                                             {"userSvtId", owned["id"]},
                                             {"limitCount", owned["limitCount"]},
                                             {"isSkipSvtDetail", false}}));
    // Items and points come with an empty row and end here. Only gifts with a row of their own go
    // on to the lists of new servants or command codes.
    if (!owned) return;
    auto& list = type == gift::COMMAND_CODE ? given.getCommandCodes : given.getSvts;
    auto column = type == gift::COMMAND_CODE ? "userCommandCodeId" : "userSvtId";
    list.add(Value::dictionary({{column, owned["id"]}, {"isNew", isNew}, {"isGetEffect", isNew}}));
}

std::vector<Row> giftRows(const MasterData& master, const Player& player, int64_t now, int64_t giftId) {
    // Once the condition is met, the rows of priorGiftId replace those of the gift entirely. The
    // rows returned then carry the replacing id, not the one asked for.
    auto other = master.find("mstGiftAdd", {{"giftId", giftId}});
    bool isInForce = other && isMet(player, now, other["condType"], other["targetId"], other["targetNum"]);
    return master.all("mstGift", {{"id", isInForce ? other["priorGiftId"] : giftId}});
}

// An item of this kind stands for points in the event that its value names.
static void givePoints(Call& call, Given& given, const Row& item, int64_t num) {
    // The gifts are already in the present box when addEventPoints returns. These lines only tell
    // of them, one for each gift of each reward reached.
    auto lines = Value::array();
    for (auto& reward : addEventPoints(call, item["value"], num)) {
        for (auto& gift : giftRows(call, reward["giftId"])) {
            lines.add(Value::dictionary(
                {{"name", nameOf(call, gift["type"], gift["objectId"])},
                 {"detail", "×" + std::to_string(gift["num"]) + "（累計" + std::to_string(reward["point"]) + "點）"}}));
        }
    }
    if (!lines.items().empty())
        given.eventPointRewards.add(Value::dictionary({{"itemId", item["id"]}, {"eventPointReward", lines}}));
}

void give(Call& call, Given& given, int64_t type, int64_t objectId, int64_t num, int64_t limitCount, int64_t lv) {
    bool isCard = isServantGift(type) || type == gift::COMMAND_CODE; // each is a row of its own
    // Has to come before the loops below, which add one row for each copy. Stackable gifts have no
    // such limit here.
    call.need(!isCard || num <= call.master.constant("MAX_PRESENT_BOX_NUM"), "數量錯誤");
    if (isServantGift(type)) {
        for (int64_t i = 0; i < num; ++i) {
            // Asked for each copy, and before it is added, so that the answer shows the collection
            // as it was without this copy.
            bool isNew = call.player.find("userSvtCollection", {objectId})["status"] != 2;
            auto servant = type == gift::EVENT_SVT_JOIN ? welcomeGuest(call, objectId, limitCount, lv)
                                                        : addServant(call, objectId, limitCount, lv);
            note(given, type, objectId, 1, isNew, servant);
        }
        return;
    }
    if (type == gift::COMMAND_CODE) {
        for (int64_t i = 0; i < num; ++i) {
            bool isNew = call.player.find("userCommandCodeCollection", {objectId})["status"] != 2;
            note(given, type, objectId, 1, isNew, addCommandCode(call, objectId));
        }
        return;
    }
    switch (type) {
    case gift::ITEM:
        // An item that stands for points never enters the player's stock; its number goes to the
        // event instead. It counts as an item got for the missions all the same.
        if (auto item = call.master.find("mstItem", objectId); item["type"] == item::EVENT_POINT)
            givePoints(call, given, item, num);
        else
            giveItem(call, objectId, num);
        countDeed(call, deed::ItemGot, num, objectId, given.eventId);
        break;
    case gift::FRIENDSHIP: giveFriendPoint(call, num); break;
    case gift::USER_EXP: addUserExp(call, num); break;
    case gift::EQUIP: giveOutfit(call, objectId); break;
    case gift::COSTUME_RELEASE:
    case gift::COSTUME_GET: giveCostume(call, objectId, type == gift::COSTUME_GET); break;
    default: break; // icons that stand for something, and points that come with their event
    }
    // Cards have returned above with one note a copy. All other types get a single note with the
    // whole number, even where nothing changed, as with an outfit he already had.
    note(given, type, objectId, num, false, {});
}
bool hasRoomFor(const Call& call, int64_t type, int64_t objectId, int64_t num) {
    // Friend points have no object id to look up, so their kind is set by hand. For types that
    // aren't held in stock the kind is ignored and there is room without limit.
    auto kind = type == gift::FRIENDSHIP ? int64_t(item::FRIEND_POINT) : call.master.find("mstItem", objectId)["type"];
    bool isHeld = type == gift::FRIENDSHIP || (type == gift::ITEM && kind != item::EVENT_POINT);
    return !isHeld || num <= roomFor(call, item::Type(kind), objectId);
}
void giveOrSend(Call& call, Given& given, const Row& gift, int64_t times) {
    auto type = gift["type"], objectId = gift["objectId"], num = gift["num"] * times;
    // All or nothing: with room for 20, a gift of 30 goes into the box whole. It is noted as given
    // either way, so the client shows it at once.
    if (hasRoomFor(call, type, objectId, num))
        return give(call, given, type, objectId, num, gift["limitCount"], gift["lv"]);
    // The copy takes the multiplied number and keeps the limitCount and lv of the gift, while the
    // master row stays as it is.
    auto left = gift.copy();
    left.set("num", num);
    sendForGood(call, left, "超過持有上限");
    note(given, type, objectId, num, false, {});
}
void giveAll(Call& call, Given& given, int64_t giftId, int64_t times) {
    // Each row is applied before the next is judged, so two rows of the same item share the room
    // that is left.
    for (auto& row : giftRows(call, giftId)) giveOrSend(call, given, row, times);
}

Row sendPresent(Call& call, const Row& gift, const std::string& message) {
    auto sentAt = call.now;
    // Presents expire by their age, so a shorter wait is made by an earlier date. If they last 10
    // days and the guest's stay ends in 3, the present is dated 7 days back. A longer stay leaves
    // the date at now, and so does a stay that is over or was never planned, as its end isn't
    // ahead.
    auto end = gift["type"] == gift::EVENT_SVT_JOIN ? endOfStay(call, gift["objectId"]) : 0;
    if (end > call.now) // a guest waits no longer than he would stay
        sentAt = std::min(sentAt, end - call.master.constant("PRESENT_VALID_TIME"));
    return call.player.add("userPresentBox", Row::of({{"receiveUserId", call.player.id()},
                                                      {"message", message},
                                                      {"fromType", 1},
                                                      {"giftType", gift["type"]},
                                                      {"objectId", gift["objectId"]},
                                                      {"num", gift["num"]},
                                                      {"limitCount", gift["limitCount"]},
                                                      {"lv", gift["lv"]},
                                                      {"flag", 0},
                                                      {"createdAt", sentAt}}));
}
Row sendPresent(Call& call, int64_t type, int64_t objectId, int64_t num, const std::string& message) {
    return sendPresent(call, Row::of({{"type", type}, {"objectId", objectId}, {"num", num}}), message);
}
constexpr int64_t hasNoEnd = 4;
// The flag only lifts the limit by age. An item that has an end of its own still expires with it,
// as isExpired checks both.
Row sendForGood(Call& call, const Row& gift, const std::string& message) {
    auto present = sendPresent(call, gift, message);
    present.set("flag", hasNoEnd);
    return present;
}
void sendPresents(Call& call, int64_t giftId, const std::string& message) {
    for (auto& row : giftRows(call, giftId))
        if (row["type"] != gift::EVENT_POINT_BUFF) // it is in force by the points alone
            sendPresent(call, row, message);
}

bool isExpired(const Call& call, const Row& present) {
    // An endedAt of 0 means that the item has no end, hence the check for it below.
    auto end = present["giftType"] == gift::ITEM ? call.master.find("mstItem", present["objectId"])["endedAt"] : 0;
    bool isOld =
        !(present["flag"] & hasNoEnd) && call.now >= present["createdAt"] + call.master.constant("PRESENT_VALID_TIME");
    return isOld || (end && call.now >= end);
}
void needPresentRoom(const Call& call, int64_t more) {
    auto presents = call.player.all("userPresentBox");
    // Expired presents take no place. With a limit of 600 and 595 still good, 5 more are let in
    // and 6 are refused.
    auto held = std::ranges::count_if(presents, [&](auto& present) { return !isExpired(call, present); });
    call.need(held + more <= call.master.constant("MAX_PRESENT_BOX_NUM"), "禮物箱已滿");
}

std::vector<Row> addEventPoints(Call& call, int64_t eventId, int64_t points) {
    auto rewards = call.master.all("mstEventReward", {{"eventId", eventId}, {"groupId", 0}});
    // An event without rewards in group 0 gets no record, and the points leave no trace.
    if (rewards.empty()) return {};
    auto record = call.player.edit("userEventPoint", {eventId, 0});
    auto before = record["value"];
    record.add("value", points);
    // Keeps the rewards above the old value and up to the new one. Going from 900 to 1200 brings
    // those at 1000 and 1200, but not the one at 900, which came before. The old value has to be
    // read before the points are added.
    std::erase_if(rewards,
                  [&](auto& reward) { return before >= reward["point"] || reward["point"] > record["value"]; });
    for (auto& reward : rewards) sendPresents(call, reward["giftId"], "活動點數獎勵");
    return rewards;
}
Value addUserExp(Call& call, int64_t exp) {
    auto user = call.user();
    auto shown = Value::array();
    user.add("exp", exp);
    while (user["lv"] < call.master.constant("MAX_USER_LV")) {
        auto level = call.master.find("mstUserExp", {{"lv", user["lv"]}});
        // Experience is never used up, so a level's exp is a total: with 100 for level 1 and 300
        // for level 2, a player at 250 stops at level 2. A value of 0 or less ends the climb, as
        // otherwise he would rise to the maximum at once.
        if (level["exp"] <= 0 || user["exp"] < level["exp"]) break;
        user.add("lv", 1);
        auto next = call.master.find("mstUserExp", {{"lv", user["lv"]}});
        // These are steps, not totals, so each level passed must add its own. They come before the
        // refill, which uses the raised actMax.
        user.add("actMax", next["addActMax"]);
        user.add("costMax", next["addCostMax"]);
        user.add("friendKeep", next["addFriendMax"]);
        giveActionPoints(call, user["actMax"]); // a new level fills both
        giveRaidPoints(call, call.master.constant("MAX_RP"));
        if (!next["giftId"]) continue;
        sendPresents(call, next["giftId"], "等級提升獎勵");
        for (auto& gift : giftRows(call, next["giftId"]))
            shown.add(Value::dictionary({{"mstGiftId", gift["id"]},
                                         {"type", gift["type"]},
                                         {"objectId", gift["objectId"]},
                                         {"num", gift["num"]}}));
    }
    return shown;
}
}
