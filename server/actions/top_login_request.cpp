#include "server/rules/gifts.h"
#include "server/rules/hunts.h"
#include "server/rules/matches.h"
#include "server/rules/missions.h"
#include "server/rules/people.h"
#include "server/rules/races.h"
#include "server/world.h"

namespace server {
static Value toItems(const Call& call, const Value& gifts) {
    auto items = Value::array();
    for (auto& gift : gifts.items()) {
        auto name = call.master.find("mstItem", Row(gift)["objectId"]).text("name");
        items.add(Value::dictionary({{"name", name}, {"num", Row(gift)["num"]}}));
    }
    return items;
}

// The first login of a day: one more day, and the presents of that day of the week.
struct Welcome {
    Value inRow = Value::array(), inAll = Value::array(); // for days one after another, and for all of them
};
static Value bonus(Call& call, int64_t day, const Value& gifts) {
    for (auto& gift : gifts.items()) {
        Row one(gift);
        sendPresent(call, one["type"], one["objectId"], one["num"], "登入獎勵");
    }
    return Value::array({Value::dictionary(
        {{"num", day}, {"items", toItems(call, gifts)}, {"message", ""}, {"script", Value::dictionary()}})});
}
static Welcome welcome(Call& call) {
    auto login = call.player.edit("userLogin");
    auto hour = call.master.constant("LOGIN_RESET_AT");
    auto last = dayOf(login["lastLoginAt"], hour), today = dayOf(call.now, hour);
    login.set("lastLoginAt", call.now);
    if (last == today) return {};
    login.add("totalLoginCount", 1);
    countDeed(call, deed::Login);
    hearFromPeople(call, login["totalLoginCount"]);
    login.set("seqLoginCount", last + 1 == today ? login["seqLoginCount"] % 7 + 1 : 1);

    auto bonuses = call.world.sample("login_bonus");
    if (!bonuses.isArray() || bonuses.items().empty()) return {};
    Welcome all{
        bonus(call, login["seqLoginCount"], bonuses[size_t(login["seqLoginCount"] - 1) % bonuses.items().size()])};
    auto stones = Value::array({Value::dictionary({{"type", gift::ITEM}, {"objectId", 2}, {"num", 3}})});
    if (call.master.find("mstTotalLogin", {{"day", login["totalLoginCount"]}}))
        all.inAll = bonus(call, login["totalLoginCount"], stones);
    return all;
}

ANSWERS(action::TopLogin) {
    if (!call.player.find("userGame")) throw Refusal{game::wire::fail::DoSignup, "", ""};
    refreshMissions(call);
    runRaces(call);
    runMatches(call);
    runHunts(call);
    auto welcomed = welcome(call);
    auto user = call.user();
    auto& notes = call.player.notes();
    auto friendPoint = notes["friendPoint"]; // earned by the player's supports since the last time
    notes.set("friendPoint", 0);
    return Value::dictionary({{"sguid", std::to_string(call.player.id())},
                              {"nickname", user.text("name")},
                              {"daderazu", int64_t(call.world.options().isSigning)},
                              {"platformManagement", ""},
                              {"announcement", call.world.sample("announcements")},
                              {"loginMessages", Value::array()},
                              {"totalLoginBonus", welcomed.inAll},
                              {"seqLoginBonus", welcomed.inRow},
                              {"campaignbonus", Value::array()},
                              {"addFriendPoint", friendPoint},
                              {"addFollowFriendPoint", 0},
                              {"topAddFriendPointClass", -1},
                              {"topAddFriendPointClassEQ", -1},
                              {"leaveSvt", Value::array()},
                              {"materialAddSvtIds", Value::array()}});
}
}
