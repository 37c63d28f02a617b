/*
 * Answers a login: brings the player's record up to date, gives the daily bonuses and returns what
 * the client shows first. TopLogin runs the upkeep steps in a fixed order, then welcome counts the
 * day and calls bonus, which sends the presents and builds the entry that describes them, with
 * road laying out the pictures. The day is judged by lastLoginAt in userLogin, so a second login
 * on the same day brings empty bonus lists.
 */
#include "server/rules/board_game.h"
#include "server/rules/boxes.h"
#include "server/rules/campaigns.h"
#include "server/rules/clear_rewards.h"
#include "server/rules/gifts.h"
#include "server/rules/guests.h"
#include "server/rules/hunts.h"
#include "server/rules/matches.h"
#include "server/rules/missions.h"
#include "server/rules/news.h"
#include "server/rules/parties.h"
#include "server/rules/people.h"
#include "server/rules/races.h"
#include "server/rules/returns.h"
#include "server/rules/servants.h"
#include "server/rules/shop.h"
#include "server/rules/wallet.h"
#include "server/world.h"

namespace server {
// Turns gift rows into pairs of name and number, in the same order, for the items of a bonus
// entry.
static Value toItems(const Call& call, const Value& gifts) {
    auto items = Value::array();
    for (auto& gift : gifts.items()) {
        auto name = nameOf(call, Row(gift)["type"], Row(gift)["objectId"]);
        items.add(Value::dictionary({{"name", name}, {"num", Row(gift)["num"]}}));
    }
    return items;
}

// A road at night with a lamp for each day, and under it what that day brings. The client shows one picture after the
// other: the presents, then the lamps up to today's, which is the brightest.
static Value road(int64_t today) {
    constexpr int64_t Days = 7, Way = 103, Middle = 92, Lamps = 27, Presents = -41;
    auto sprites = Value::array();
    // Day 0 stands for the road itself, placed in the middle. A size of 0 sends an empty list, any
    // other a square of that size.
    auto add = [&](const std::string& name, int64_t day, int64_t y, int64_t size) {
        // Day 4 is the centre: day 1 lies at -3 * 103 - 3 = -312 and day 7 at 3 * 103 - 3 = 306.
        auto x = day ? (day - 4) * Way - 3 : 0;
        sprites.add(Value::dictionary({{"spriteName", name},
                                       {"offset", toList(std::vector<int64_t>{x, Middle + y})},
                                       {"size", toList(std::vector<int64_t>(size ? 2 : 0, size))}}));
    };
    add("login_road", 0, 0, 0);
    for (int64_t day = 1; day <= Days; ++day)
        add("login_gift_" + std::to_string(day), day, Presents, day == Days ? 78 : 64);
    // On day 3 this adds two of login_lamp and then one login_today; later days get no lamp.
    for (int64_t day = 1; day <= today; ++day) add(day < today ? "login_lamp" : "login_today", day, Lamps, 0);
    return Value::dictionary({{"sprites", sprites},
                              {"messageOffset", toList(std::vector<int64_t>{0, -89})},
                              {"buttonOffset", toList(std::vector<int64_t>{0, -18})}});
}

// The first login of a day: one more day, and the presents of that day of the week.
struct Welcome {
    Value inRow = Value::array(), inAll = Value::array(); // for days one after another, and for all of them
};
static Value bonus(Call& call, int64_t day, const Value& gifts, const std::string& line, const Value& script) {
    // The presents are sent here, so calling this twice would give them twice; the returned list
    // holds a single entry.
    for (auto& gift : gifts.items()) sendPresent(call, Row(gift), "登入獎勵");
    return Value::array(
        {Value::dictionary({{"num", day}, {"items", toItems(call, gifts)}, {"message", line}, {"script", script}})});
}
static Welcome welcome(Call& call) {
    auto login = call.player.edit("userLogin");
    auto hour = call.master.constant("LOGIN_RESET_AT");
    // Both days use the same reset hour, and the old time must be read before the next line
    // overwrites it.
    auto last = dayOf(login["lastLoginAt"], hour), today = dayOf(call.now, hour);
    login.set("lastLoginAt", call.now);
    if (last == today) return {};
    login.add("totalLoginCount", 1);
    hearFromPeople(call, login["totalLoginCount"]);
    // A row of 4 becomes 5 if the last login was on the day before, and starts again at 1 after a
    // gap.
    login.set("seqLoginCount", last + 1 == today ? login["seqLoginCount"] + 1 : 1);

    auto bonuses = call.world.sample("login_bonus");
    // The day has been counted by now, even if there are no bonuses to give.
    if (!bonuses.isArray() || bonuses.items().empty()) return {};
    // Counted from zero, so the first day takes the first bonus. With seven bonuses, day 8 has 7
    // past days and takes the first one again; the lamps start over after seven days however many
    // bonuses there are.
    auto past = size_t(login["seqLoginCount"] - 1);
    auto lines = call.world.sample("login_lines"); // the guide's, below her lamps
    auto line = lines.isArray() && !lines.items().empty() ? lines[past % lines.items().size()].asText() : "";
    Welcome all{
        bonus(call, login["seqLoginCount"], bonuses[past % bonuses.items().size()], line, road(int64_t(past) % 7 + 1))};
    auto stones = Value::array({Value::dictionary({{"type", gift::ITEM}, {"objectId", 2}, {"num", 3}})});
    // Only totals listed in mstTotalLogin bring this second bonus, which has neither a line nor a
    // road.
    if (call.master.find("mstTotalLogin", {{"day", login["totalLoginCount"]}}))
        all.inAll = bonus(call, login["totalLoginCount"], stones, "", Value::dictionary());
    return all;
}

ANSWERS(action::TopLogin) {
    // Without a userGame row the player has not signed up, and the steps below would have no
    // record to work on.
    if (!call.player.find("userGame")) throw Refusal{game::wire::fail::DoSignup, "", ""};
    beginReturned(call);
    refreshMissions(call);
    countLogin(call);
    mendFigures(call);
    mendPoints(call);
    dressParties(call); // once only the first had an outfit
    raiseGuides(call);  // who won the road before it raised them
    sendKeepsakes(call);
    markBought(call); // who bought a quest before it was noted
    movePieces(call);
    offerPlaces(call);
    runRaces(call);
    payMissedRaces(call);
    runMatches(call);
    runHunts(call);
    countBoxes(call);
    auto welcomed = welcome(call);
    auto user = call.user();
    auto& notes = call.player.notes();
    auto friendPoint = notes["friendPoint"]; // earned by the player's supports since the last time
    // Emptied once read, so that the same points are not reported again at the next login.
    notes.set("friendPoint", 0);
    // sendGuestsHome is called while this answer is being built, and so after all the steps above.
    return Value::dictionary({{"sguid", std::to_string(call.player.id())},
                              {"nickname", user.text("name")},
                              {"daderazu", int64_t(call.world.options().isSigning)},
                              {"platformManagement", ""},
                              {"announcement", newsOf(call.world)},
                              {"loginMessages", Value::array()},
                              {"totalLoginBonus", welcomed.inAll},
                              {"seqLoginBonus", welcomed.inRow},
                              {"campaignbonus", Value::array()},
                              {"addFriendPoint", friendPoint},
                              {"addFollowFriendPoint", 0},
                              {"topAddFriendPointClass", -1},
                              {"topAddFriendPointClassEQ", -1},
                              {"leaveSvt", sendGuestsHome(call)},
                              {"materialAddSvtIds", Value::array()}});
}
}
