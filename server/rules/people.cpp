/*
 * Keeps the relations between the player and others, and describes sample people in the form of
 * players. relate and part change the player's own tblFriend row first, then the other's through
 * changeOther, which does nothing when the id belongs to no player here. Sample people keep no
 * rows, so hearAnswers and hearFromPeople act for them during the player's calls. relate and part
 * both end the lists of offered supports, since the type that asFollower puts there depends on the
 * relation.
 */
#include "server/rules/people.h"
#include "server/rules/battle_maker.h"
#include "server/rules/campaigns.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
int64_t relationTo(const Call& call, int64_t userId) { return call.player.find("tblFriend", {userId})["status"]; }

// Changes a row of another player, who hears of it at the next login.
template<class F> static void changeOther(Call& call, int64_t userId, F change) {
    auto other = call.world.findPlayer(userId);
    if (!other) return;
    change(*other);
    other->takeChanges();
}
void forgetSupports(Call& call) {
    // Looked up first, since edit would make a row where there was none.
    for (auto table : {"userFollower", "pickupUserFollower"})
        if (call.player.find(table)) call.player.edit(table).set("expireAt", 0);
}
void relate(Call& call, int64_t userId, Relation mine, Relation theirs) {
    auto set = [&](Player& player, int64_t other, Relation status) {
        auto row = player.edit("tblFriend", {other});
        // The first moment stays when an offer becomes a friendship. updatedAt moves each time,
        // and hearAnswers counts from it.
        if (!row["createdAt"]) row.set("createdAt", call.now);
        row.set("status", int64_t(status));
        row.set("updatedAt", call.now);
        if (status == FRIEND) player.remove("userFollow", {other}); // a friend's servants come anyway
    };
    set(call.player, userId, mine);
    changeOther(call, userId, [&](Player& other) {
        // Whoever has blocked the player gets no row of the offer, while the player's own row
        // still says OFFER.
        bool isBlocked = theirs == OFFERED && other.find("userBlacklist", {call.player.id()});
        if (!isBlocked) set(other, call.player.id(), theirs); // else neither of them is told
    });
    showPerson(call, userId);
    forgetSupports(call);
}
void part(Call& call, int64_t userId) {
    call.player.remove("tblFriend", {userId});
    forgetSupports(call);
    // A row that tells of no relation: the other's client drops it when it next asks for his friends.
    changeOther(call, userId, [&](Player& other) {
        if (other.find("tblFriend", {call.player.id()})) other.edit("tblFriend", {call.player.id()}).set("status", 0);
    });
}
size_t countFriends(const Player& player) {
    auto all = player.all("tblFriend");
    // Offers in either direction don't count.
    return size_t(std::ranges::count_if(all, [](auto& row) { return row["status"] == FRIEND; }));
}

// The added 100'000'000'000 keeps the length at twelve digits: 5000009001 leaves 9001 and gives
// "100000009001".
std::string friendCode(int64_t userId) { return std::to_string(100'000'000'000 + userId % 1'000'000'000); }
Row describeWorn(const MasterData& master, int64_t userId, int64_t userSvtId, const Row& card) {
    auto worn = Row::of({{"userId", userId},
                         {"userSvtId", userSvtId},
                         {"svtId", card["svtId"]},
                         {"limitCount", card["limitCount"]},
                         {"lv", std::max<int64_t>(card["lv"], 1)}});
    worn.set("skillId1", chooseSlot(master, nullptr, "mstSvtSkill", worn, 1)["skillId"]);
    worn.set("skillLv1", 1);
    setStrength(master, worn);
    return worn;
}
int64_t idOfPerson(const Row& told) { return 5'000'000'000 + told["userId"]; }
// Of what he lends in a place: another one there has another number, by which clients tell his lists apart.
static int64_t numberOf(int64_t userId, int64_t kind, int64_t place) {
    // Kind 100100 in place 1 of person 5000009001 gives 500000900101001001. A kind must stay below
    // ten million and a place below ten, or numbers would run into one another.
    return userId * 100'000'000 + kind * 10 + place;
}
static Value describeSupports(const MasterData& master, const Row& told, const Value& supports, int64_t now) {
    auto leaders = Value::array();
    // With "hoursAway" 2 he was last seen 7200 seconds before now.
    auto userId = idOfPerson(told), seen = now - told["hoursAway"] * 3600;
    for (auto& item : supports.items()) {
        Row source(item);
        auto lent = source.copy();
        // These columns are the sample's shorthand. They are cleared in the copy alone, so below
        // they must be read from `source`.
        for (auto column : {"equip", "equipLv", "equipLimitCount", "skillLv", "look"}) lent.set(column, nullptr);
        if (auto look = source["look"]) showIn(lent, look);
        showAsHeIs(lent);
        lent.set("userId", userId);
        lent.set("supportDeckId", 1);
        lent.set("userSvtId", numberOf(userId, source["svtId"], source["classId"]));
        lent.set("updatedAt", seen);
        // One "skillLv" serves for all three skills; 0 or a missing one counts as 1.
        for (auto column : {"skillLv1", "skillLv2", "skillLv3"})
            lent.set(column, std::max<int64_t>(source["skillLv"], 1));
        setAbilities(master, nullptr, lent, now);
        setStrength(master, lent);
        if (auto equip = source["equip"]) {
            auto card =
                Row::of({{"svtId", equip}, {"limitCount", source["equipLimitCount"]}, {"lv", source["equipLv"]}});
            // The card's number holds the class of its wearer, so the same card on servants of two
            // classes gets two numbers.
            auto worn = describeWorn(master, userId, numberOf(userId, equip, source["classId"]), card);
            worn.set("updatedAt", seen);
            lent.set("equipTarget1", worn.whole());
        }
        leaders.add(lent.whole());
    }
    return leaders;
}
Row describePerson(const MasterData& master, const Row& told, int64_t now) {
    auto leaders = describeSupports(master, told, told.value("supports"), now);
    auto forEvents = told.value("eventSupports");
    auto userId = idOfPerson(told);
    return Row::of({{"userId", userId},
                    {"userName", told.text("userName")},
                    {"userLv", told["userLv"]},
                    {"friendCode", friendCode(userId)},
                    {"tutorial1", 0},
                    {"message", told.text("message")},
                    {"userSvtLeaderHash", leaders},
                    {"eventUserSvtLeaderHash", forEvents ? describeSupports(master, told, forEvents, now) : leaders}});
}
void hearAnswers(Call& call) {
    constexpr int64_t TimeToAnswer = 120;
    for (auto& item : call.world.sample("people").items()) {
        auto id = idOfPerson(Row(item));
        auto asked = call.player.find("tblFriend", {id});
        // An offer made at moment 1000 is accepted by the first call from 1120 on. relate turns
        // the status into FRIEND, so this happens once for an offer.
        if (asked["status"] == OFFER && asked["updatedAt"] + TimeToAnswer <= call.now) relate(call, id, FRIEND, FRIEND);
    }
}
void hearFromPeople(Call& call, int64_t day) {
    // Comes first, so that somebody who accepts now is already a friend below and brings his
    // points on this very login.
    hearAnswers(call);
    for (auto& item : call.world.sample("people").items()) {
        Row person(item);
        auto id = idOfPerson(person), relation = relationTo(call, id);
        if (relation == FRIEND) { // he has borrowed a servant meanwhile
            auto thanks = call.master.constant("FRIEND_POINT");
            call.player.notes().add("friendPoint", thanks);
            giveFriendPoint(call, thanks);
        }
        // He asks on that one day. If the player has blocked him or already has a relation to him
        // then, the request isn't made up for later.
        if (relation == 0 && person["asksOnDay"] == day && !call.player.find("userBlacklist", {id}))
            relate(call, id, OFFERED, OFFER);
    }
}

void showPerson(Call& call, int64_t userId) {
    // An id that belongs to nobody sends nothing.
    if (auto person = call.world.findPerson(userId)) call.player.put("otherUserGame", person);
}
static bool hasPlaceForFollowed(const Call& call, int64_t questId, int64_t phase) {
    constexpr int64_t forFollowed = 1 << 27;
    return termsOf(call, call.master.find("mstQuest", questId), phase)["flag"] & forFollowed;
}
Value asFollower(Call& call, const Row& person, int64_t questId, int64_t phase) {
    auto id = person["userId"];
    // Depends on quest and phase, so the same person can be FOLLOW in one list and NOT_FRIEND in
    // another. Friendship is asked first below and goes before both.
    bool isFollowed = call.player.find("userFollow", {id}) && hasPlaceForFollowed(call, questId, phase);
    auto follower = person.copy();
    follower.set("type", relationTo(call, id) == FRIEND ? follower::FRIEND
                         : isFollowed                   ? follower::FOLLOW
                                                        : follower::NOT_FRIEND);
    return follower.whole();
}
}
