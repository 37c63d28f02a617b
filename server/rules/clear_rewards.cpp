/*
 * Hands out what the world's "clears" list ties to victories and puts it into the answer for the
 * result screen. addClearRewards is the main path: it gives the gifts of the phase just won, sorts
 * them by how they are announced, and then lets raiseGuides and openedCostumes add their part.
 * These two judge by the player's quest rows, so the victory has to be recorded before.
 * boostRewards and sendKeepsakes read the same list for other occasions.
 */
#include "server/rules/clear_rewards.h"
#include "server/rules/gifts.h"
#include "server/rules/servants.h"
#include "server/world.h"
#include <map>

namespace server {
static Value costume(int64_t svtId, int64_t id) { return Value::dictionary({{"svtId", svtId}, {"costumeId", id}}); }
// Costumes that may be made from now on, for those whom the player has. Whoever has bought the right knows it.
static Value openedCostumes(const Call& call, int64_t questId) {
    constexpr int64_t questClear = 1, everCleared = 57, met = 2;
    // The count already includes this victory, so exactly 1 means the first.
    bool isFirst = call.player.find("userQuest", {questId})["clearNum"] == 1; // else he may have made it long since
    auto opened = Value::array();
    for (auto& made : call.master.rows("mstCombineCostume")) {
        auto svtId = made["svtId"], id = made["costumeId"];
        auto rows =
            call.master.all("mstSvtCostumeRelease", {{"svtId", svtId}, {"costumeId", id}, {"condTargetId", questId}});
        bool isAbout = std::ranges::any_of(rows, [=](auto& row) {
            return row["condType"] == questClear || (row["condType"] == everCleared && isFirst);
        });
        // The servant must have been met, every condition for the costume must hold now, and it
        // mustn't be made already.
        if (isAbout && call.player.find("userSvtCollection", {svtId})["status"] == met &&
            mayMakeCostume(call, svtId, id) && !hasCostume(call.player, svtId, id))
            opened.add(costume(svtId, id));
    }
    return opened;
}

Value boostRewards(Call& call, int64_t itemId) {
    Given given;
    // Without a boost item the id is 0, and it must not match the entries that name no item.
    for (auto& item : call.world.sample("clears").items())
        if (itemId && Row(item)["itemId"] == itemId) giveAll(call, given, Row(item)["giftId"]);
    return given.rewardInfos;
}
static void deepenBond(Call& call, int64_t svtId, int64_t rank) {
    // Bonds only rise, so a repeated call changes nothing.
    if (call.player.find("userSvtCollection", {svtId})["friendshipRank"] >= rank) return;
    auto friendshipId = call.master.find("mstSvt", svtId)["friendshipId"];
    auto known = call.player.edit("userSvtCollection", {svtId});
    known.set("friendshipRank", rank);
    // The points come from the row one below the new rank, so that they move together with it.
    known.set("friendship",
              call.master.find("mstFriendship", {{"id", friendshipId}, {"rank", rank - 1}})["friendship"]);
}
// Neither materials raise the guide, nor battles her bond: her limit is the number of such victories, and each says how
// many ranks closer they have come.
Value raiseGuides(Call& call) {
    std::map<int64_t, int64_t> limits, bonds;
    for (auto& item : call.world.sample("clears").items()) {
        Row clear(item);
        auto quest = call.player.find("userQuest", {clear["questId"]});
        // An entry counts once its quest was cleared, or while the quest is under way and has
        // reached that phase.
        if (!clear["ascends"] || (quest["clearNum"] <= 0 && quest["questPhase"] < clear["phase"])) continue;
        // Both sums are built anew from the whole list on each call: three won entries with bonds
        // 1, 0 and 2 give limit 3 and rank 3.
        ++limits[clear["ascends"]];
        bonds[clear["ascends"]] += clear["bond"];
    }
    for (auto [svtId, rank] : bonds) deepenBond(call, svtId, rank);
    auto before = Value::array();
    for (auto table : {"userSvt", "userSvtStorage"})
        for (auto& servant : call.player.all(table)) {
            // A servant that no entry names gets 0 from the map and is passed over by the next
            // line. The servant's own limitMax caps the rest.
            auto limit = std::min(limits[servant["svtId"]], call.master.find("mstSvt", servant["svtId"])["limitMax"]);
            if (servant["limitCount"] >= limit) continue;
            // The copy has to be taken before the row is edited, as the result shows the servant
            // as it was.
            before.add(servant.copy().whole());
            auto risen = call.player.edit(table, {servant["id"]});
            risen.set("limitCount", limit);
            // The status is refreshed only after the new limit stands in the row.
            refreshStatus(call, risen);
        }
    return before;
}
void sendKeepsakes(Call& call) {
    constexpr int64_t keepsake = 4, owned = 2; // a bit of the flag; what the collection says of it
    for (auto& item : call.world.sample("clears").items()) {
        Row clear(item);
        if (!clear["bond"] || call.player.find("userQuest", {clear["questId"]})["clearNum"] < 1) continue;
        for (auto& gift : giftRows(call, call.master.find("mstQuest", clear["questId"])["giftId"])) {
            auto id = gift["objectId"];
            // The mark is kept in the player's notes, since the collection doesn't show a servant
            // who hasn't been taken out of the box yet.
            auto mark = "keepsake " + std::to_string(id); // it may still lie in the present box
            bool isMeant = isServantGift(gift["type"]) && call.master.find("mstSvt", id)["flag"] & keepsake;
            if (!isMeant || call.player.find("userSvtCollection", {id})["status"] == owned || call.player.notes()[mark])
                continue;
            sendForGood(call, gift, nameOf(call, gift::SERVANT, clear["ascends"]));
            // Set right after sending, so that the next call, or a second entry with the same
            // gift, doesn't send it again.
            call.player.notes().set(mark, 1);
        }
    }
}
void addClearRewards(Call& call, int64_t questId, int64_t phase, Value& success) {
    auto ofPhase = Value::array(), ofWar = Value::array(), worn = Value::array();
    for (auto& item : call.world.sample("clears").items()) {
        Row clear(item);
        if (clear["questId"] != questId || clear["phase"] != phase) continue;
        Given given;
        giveAll(call, given, clear["giftId"]);
        // An entry with a title is announced as a whole, and its gifts are then left out of the
        // phase's list, though they were given like the others.
        if (!clear.text("title").empty()) ofWar.add(item);
        for (auto& one : given.rewardInfos.items()) {
            auto id = Row(one)["objectId"];
            if (Row(one)["type"] == gift::COSTUME_GET)
                worn.add(costume(id / 100, id % 100));
            else if (clear.text("title").empty())
                ofPhase.add(one);
        }
    }
    // The key is left out when nobody has risen, while the lists below are set even when empty.
    if (auto before = raiseGuides(call); !before.items().empty()) success.set("oldUserSvt", before);
    success.set("resultQuestPhaseRewardInfos", ofPhase);
    success.set("warClearReward", ofWar);
    success.set("costumeGetAnnounce", worn);
    success.set("costumeReleaseAnnounce", openedCostumes(call, questId));
}
}
