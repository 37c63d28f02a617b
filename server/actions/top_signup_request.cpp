/*
 * Builds a new player's record out of sample data. The common rows come first, then those for
 * beginners or for all others; decks, privileges and presents follow, and at the end the user row
 * gets its name, gender, friend code and times. A userGame row that already exists refuses the
 * call, so this happens once for each player.
 */
#include "server/rules/gifts.h"
#include "server/rules/parties.h"
#include "server/rules/people.h"
#include "server/rules/servants.h"
#include "server/world.h"

namespace server {
ANSWERS(action::TopSignup) {
    call.need(!call.player.find("userGame"), "已經建立角色");
    auto name = call.text("nickname");
    auto& player = call.player;
    // Stores the sample rows table by table; servants also get their creation time and have their
    // status refreshed.
    auto own = [&](const Value& tables) {
        for (auto& [table, rows] : tables.members()) {
            for (auto& columns : rows.items()) {
                auto mine = player.put(table, Row(columns));
                if (table != "userSvt") continue;
                mine.set("createdAt", call.now);
                refreshStatus(call, mine);
            }
        }
    };
    own(call.world.sample("start"));
    // Who calls himself a beginner is shown everything, and has the lamps that he learns to use; all others begin
    // behind the guides.
    own(call.world.sample(player.notes().text("account").starts_with("beginner") ? "beginner" : "guided"));
    for (int64_t id = 1; id <= call.master.constant("DECK_MAX"); ++id) {
        // Decks that came with the samples stay as they are; only the numbers missing up to
        // DECK_MAX are filled with empty ones.
        if (player.find("userDeck", {id})) continue;
        player.put("userDeck", Row::of({{"id", id}, {"deckNo", id}, {"name", ""}, {"deckInfo", emptyMembers(0)}}));
    }
    dressParties(call);
    for (auto& privilege : call.master.rows("mstPrivilege")) {
        auto granted = player.edit("userPrivilege", {privilege["id"]});
        granted.set("startedAt", call.now);
        granted.set("num", privilege["defaultNum"]);
    }
    for (auto& item : call.world.sample("presents").items()) {
        Row told(item);
        auto present = sendPresent(call, told, told.text("message"));
        present.set("flag", told["flag"]);
        // A present's end follows from createdAt plus PRESENT_VALID_TIME, so createdAt is moved to
        // make it fall in time. If presents last 30 days and this one 24 hours, it is dated 29
        // days back.
        if (auto hours = told["endsInHours"])
            present.set("createdAt", call.now + hours * 3600 - call.master.constant("PRESENT_VALID_TIME"));
    }
    mendFigures(call);
    auto user = call.user();
    if (!name.empty()) user.set("name", name);
    // Values outside 1 to 3 are pulled in, so 0 becomes 1.
    user.set("genderType", std::clamp<int64_t>(call.number("sgtype"), 1, 3));
    user.set("friendCode", friendCode(player.id()));
    for (auto column : {"actRecoverAt", "rpRecoverAt", "commandSpellRecoverAt", "createdAt", "updatedAt"})
        user.set(column, call.now);
    player.edit("userContinue").set("continueKey", call.world.newContinueKey());
    return {};
}
}
