/*
 * Checks, prices and rewrites parties, whose members are a "deckInfo" dictionary of six places and
 * the master's outfit. What the player sends goes through checkMembers, which rebuilds it from an
 * empty party and has costOf add up the result. Later changes to kept parties, those of takeOut
 * and dressParties, go through changeParties, which stores what their function returns.
 */
#include "server/rules/parties.h"
#include "server/rules/guests.h"
#include <set>

namespace server {
constexpr int64_t Places = 6;

static Value place(int64_t id, int64_t userSvtId, int64_t userId, int64_t equip, bool isFollower, int64_t npc) {
    return Value::dictionary({{"id", id},
                              {"userSvtId", userSvtId},
                              {"userId", userId},
                              {"userSvtEquipIds", toList(std::vector<int64_t>{equip})},
                              {"isFollowerSvt", isFollower},
                              {"npcFollowerSvtId", npc}});
}
Value emptyMembers(int64_t userEquipId, int64_t supportsPlace) {
    auto places = Value::array();
    for (int64_t id = 1; id <= Places; ++id) places.add(place(id, 0, 0, 0, id == supportsPlace, 0));
    return Value::dictionary({{"svts", places}, {"userEquipId", userEquipId}});
}

int64_t questsParty(const Call& call, int64_t questId, int64_t phase) {
    auto script = call.master.find("mstQuestPhase", {{"questId", questId}, {"phase", phase}}).json("script");
    // A script without this number gives 0, which becomes party 1.
    return std::max<int64_t>(Row(script)["useEventDeckNo"], 1);
}

int64_t costOf(const Call& call, const Value& deckInfo) {
    int64_t cost = 0;
    auto add = [&](int64_t userSvtId) {
        cost += call.master.find("mstSvt", call.player.find("userSvt", {userSvtId})["svtId"])["cost"];
    };
    for (auto& member : deckInfo["svts"].items()) {
        Row slot(member);
        // The support and whatever is worn in its place cost the player nothing.
        if (slot["isFollowerSvt"]) continue;
        add(slot["userSvtId"]);
        for (auto equip : slot.numbers("userSvtEquipIds")) add(equip);
    }
    return cost;
}

Value checkMembers(Call& call, const Value& deckInfo) {
    auto sent = Row(deckInfo).value("svts");
    call.need(sent.isArray() && sent.items().size() <= size_t(Places), "隊伍編成錯誤");
    // One set for servants and equipment of all places, so that no id can be used twice in either
    // role.
    std::set<int64_t> used;
    auto check = [&](int64_t userSvtId) {
        // Empty places send 0 and must leave before the set is asked, or a second empty one would
        // count as a duplicate.
        if (userSvtId <= 0) return int64_t(0);
        auto servant = call.player.find("userSvt", {userSvtId});
        call.need(servant && !hasLeft(servant), "找不到夥伴");
        call.need(used.insert(userSvtId).second, "重複編成");
        return userSvtId;
    };
    auto members = emptyMembers(Row(deckInfo)["userEquipId"]);
    // Shares its contents with `members`, so a place written below is in the result. Places that
    // weren't sent stay empty.
    auto places = members["svts"];
    for (auto& member : sent.items()) {
        Row slot(member);
        // The id becomes an index below, 1 to 0 and 6 to 5, so its range must be settled first.
        call.need(slot["id"] >= 1 && slot["id"] <= Places, "隊伍編成錯誤");
        auto equips = slot.numbers("userSvtEquipIds");
        bool isFollower = slot["isFollowerSvt"];
        // A support isn't the player's own servant: its id isn't looked up, and the place keeps 0.
        auto servant = isFollower ? 0 : check(slot["userSvtId"]);
        auto equip = check(equips.empty() ? 0 : equips[0]);
        places.items()[size_t(slot["id"] - 1)] =
            place(slot["id"], servant, servant ? call.player.id() : 0, equip, isFollower, slot["npcFollowerSvtId"]);
    }
    auto equipId = Row(deckInfo)["userEquipId"];
    call.need(equipId == 0 || call.player.find("userEquip", {equipId}), "找不到裝束");
    // Counts the rebuilt members, not what was sent. A cost equal to the maximum passes.
    call.need(costOf(call, members) <= call.user()["costMax"], "超過COST上限");
    return members;
}

void changeParties(Call& call, const std::function<Value(const Value& deckInfo)>& change) {
    for (auto table : {"userDeck", "userEventDeck"}) {
        for (auto& deck : call.player.all(table)) {
            auto members = deck.value("deckInfo");
            auto changed = members.isDictionary() ? change(members) : Value();
            if (!changed) continue;
            // Rows of userEventDeck have no id and are found by event and number. They get no cost
            // either.
            bool isOfEvent = !deck["id"];
            auto row = call.player.edit(table, isOfEvent ? Player::Key{deck["eventId"], deck["deckNo"]}
                                                         : Player::Key{deck["id"]});
            row.set("deckInfo", changed);
            if (!isOfEvent) row.set("cost", costOf(call, changed));
        }
    }
}
void takeOut(Call& call, int64_t userSvtId) {
    changeParties(call, [=](const Value& deckInfo) {
        auto places = Value::array();
        bool isThere = false;
        for (auto& member : deckInfo["svts"].items()) {
            auto slot = Row(member).copy();
            auto worn = slot.numbers("userSvtEquipIds");
            isThere = isThere || slot["userSvtId"] == userSvtId || std::ranges::count(worn, userSvtId);
            // With 57 taken out, the place of servant 57 gets 0 but keeps its equipment, and a
            // worn [57] becomes [0].
            if (slot["userSvtId"] == userSvtId) slot.set("userSvtId", 0);
            std::ranges::replace(worn, userSvtId, 0);
            slot.setNumbers("userSvtEquipIds", worn);
            places.add(slot.whole());
        }
        auto members = Row(deckInfo).copy();
        members.set("svts", places);
        // Null for a party without it, so that changeParties leaves its row alone.
        return isThere ? members.whole() : Value();
    });
}
void dressParties(Call& call) {
    auto outfit = Row(call.player.find("userDeck", {1}).value("deckInfo"))["userEquipId"];
    changeParties(call, [=](const Value& deckInfo) {
        auto members = Row(deckInfo).copy();
        // When the first party has no outfit itself, nothing changes.
        if (!outfit || members["userEquipId"]) return Value();
        members.set("userEquipId", outfit);
        return members.whole();
    });
}
}
