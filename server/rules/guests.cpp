/*
 * Keeps the servants who stay only for an event: takes them in, finds out when their time is over,
 * and sends them off. A guest's row is never deleted. It is marked as left, which lets
 * welcomeGuest bring the same servant back later. Before the mark is set, sendGuestsHome takes him
 * out of the parties, where withoutGuest closes the gap.
 */
#include "server/rules/guests.h"
#include "server/rules/parties.h"
#include "server/rules/servants.h"

namespace server {
namespace {
// Bits of the servant's status: a guest who has gone bears both, 6, and still counts as a guest.
enum Status : int64_t { Joined = 2, Left = 4 };

// The party without him. The next one leads it then, and whoever has nobody left goes on with his oldest companion.
Value withoutGuest(const Call& call, const Value& deckInfo, int64_t userSvtId) {
    constexpr int64_t supportsPlace = 3;
    std::vector<Value> own;
    int64_t support = supportsPlace;
    for (auto& member : deckInfo["svts"].items()) {
        Row slot(member);
        if (slot["isFollowerSvt"]) support = slot["id"];
        if (!slot["isFollowerSvt"] && slot["userSvtId"] && slot["userSvtId"] != userSvtId) own.push_back(member);
    }
    auto members = emptyMembers(Row(deckInfo)["userEquipId"], support);
    auto& places = members["svts"].items();
    if (own.empty()) {
        // The companion takes the first place, or the second if the support stands in the first.
        auto slot = Row(places[support == 1 ? 1 : 0]).copy();
        slot.set("userSvtId", oldestCompanion(call)["id"]);
        slot.set("userId", call.player.id());
        own.push_back(slot.whole());
    }
    size_t next = 0;
    for (auto& member : own) {
        // The others move up in order, around the support. With the support third and the guest
        // second, the members at 1, 3's neighbour 2 and 4 become 1 and 4's owner at 2.
        if (Row(places[next])["isFollowerSvt"]) ++next;
        if (next >= places.size()) break;
        auto slot = Row(member).copy();
        slot.set("id", int64_t(next + 1));
        places[next++] = slot.whole();
    }
    return members;
}
void leaveParties(Call& call, int64_t userSvtId) {
    changeParties(call, [&](const Value& deckInfo) {
        bool isThere = std::ranges::any_of(deckInfo["svts"].items(),
                                           [&](auto& member) { return Row(member)["userSvtId"] == userSvtId; });
        return isThere ? withoutGuest(call, deckInfo, userSvtId) : Value();
    });
}
}

bool isGuest(const Row& servant) { return servant["status"] & Joined; }
bool hasLeft(const Row& servant) { return servant["status"] & Left; }

Row welcomeGuest(Call& call, int64_t svtId, int64_t limitCount, int64_t lv) {
    for (auto& servant : call.player.all("userSvt")) {
        if (servant["svtId"] != svtId || !isGuest(servant)) continue;
        auto back = call.player.edit("userSvt", {servant["id"]});
        // Only this bit is cleared, so 6 becomes 2. The limitCount and lv passed in go unused, as
        // his row has its own.
        back.set("status", back["status"] & ~Left);
        return back;
    }
    return addServant(call, svtId, limitCount, lv, Joined);
}
static Row lastStay(const Call& call, int64_t svtId) {
    auto stays = call.master.all("mstEventSvt", {{"svtId", svtId}});
    std::erase_if(stays, [&](auto& stay) { return stay["startedAt"] > call.now; }); // he may come again
    // The stay that ends last wins, and of equal ends the later row in the table.
    std::ranges::stable_sort(stays, {}, [](auto& stay) { return stay["endedAt"]; });
    return stays.empty() ? Row() : stays.back();
}
int64_t endOfStay(const Call& call, int64_t svtId) { return lastStay(call, svtId)["endedAt"]; }
// What he came for last, once that is over.
static Row endedStay(const Call& call, int64_t svtId) {
    auto stay = lastStay(call, svtId);
    // A stay that ends exactly now is over. Without any stay the row is empty, so a guest of no
    // event is never sent home.
    return stay["endedAt"] > call.now ? Row() : stay;
}
bool wouldLeave(const Call& call, int64_t svtId) { return bool(endedStay(call, svtId)); }
Value sendGuestsHome(Call& call) {
    auto left = Value::array();
    for (auto& guest : call.player.all("userSvt")) {
        // Those who have left already are passed over, so each departure is told once.
        if (!isGuest(guest) || hasLeft(guest)) continue;
        auto stay = endedStay(call, guest["svtId"]);
        if (!stay) continue;
        leaveParties(call, guest["id"]);
        leaveTraces(call, guest);
        call.player.edit("userSvt", {guest["id"]}).set("status", guest["status"] | Left);
        left.add(Value::dictionary({{"eventId", stay["eventId"]}, {"svtId", guest["svtId"]}}));
    }
    return left;
}
}
