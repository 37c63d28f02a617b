#pragma once
// One action of a player on its way through the server: what was asked for, and what the rules may look at and change.
//
// Each action stands in a file of its own under server/actions/, named like the client's request:
//
//     ANSWERS(action::DeckEditName) {
//         auto deck = call.player.edit("userDeck", {call.number("deckId")});
//         deck.set("name", call.text("deckName"));
//         return {};
//     }
//
// What it gives back is the success record; {} is an empty one. What it changed of the player goes along by itself. An
// action that throws a Refusal, by call.refuse() or call.need(), changes nothing.
#include "game/net/wire/actions.h"
#include "game/net/wire/form.h"
#include "game/net/wire/reply.h"
#include "server/master_data.h"
#include "server/player.h"
#include <ctime>

namespace server {
class World;
namespace action = game::wire::action;
namespace path = game::wire::path;

struct Refusal {
    std::string action, title, detail;
    std::vector<std::string> domains = {};
};

bool hasCleared(const Player& player, int64_t questId); // and it wasn't set back since

struct Call {
    const game::wire::Fields& fields;
    World& world;
    const MasterData& master;
    Player& player;
    int64_t now; // seconds

    std::string text(std::string_view field) const; // empty when the request lacks it
    int64_t number(std::string_view field) const { return toNumber(Value(text(field))); }
    bool flag(std::string_view field) const { return number(field) != 0; }
    Value json(std::string_view field) const { return engine::json::parse(text(field)); }
    std::vector<int64_t> numbers(std::string_view field) const { return toNumbers(json(field)); }

    Row user() const { return player.edit("userGame"); }
    static constexpr int64_t SetBack = 2;          // in a quest's status: it waits to be cleared again
    static constexpr int64_t RewardsAgain = 4;     // and then gives as at the first time
    static constexpr int64_t ForGood = 1893423600; // as a quest's `expireAt`: it stays open
    bool hasCleared(int64_t questId) const { return server::hasCleared(player, questId); }
    // The row, when the player has it. Otherwise the action is refused.
    Row owned(std::string_view table, const Player::Key& key) const;

    // The client shows the text and stays where it is.
    [[noreturn]] void refuse(const std::string& detail, const std::string& title = "") const;
    void need(bool isMet, const std::string& detail) const {
        if (!isMet) refuse(detail);
    }

    // Further records for whoever listens for them on the other side.
    std::vector<std::pair<std::string, Value>> notices = {};
};

// The number of the day that a moment belongs to. The server's days begin at this hour, eight hours ahead of UTC.
int64_t dayOf(int64_t time, int64_t hour = 0);
std::tm calendarAt(int64_t time); // date, weekday and hour there

using Answer = Value (*)(Call& call);
bool enterAction(const game::wire::Action& request, Answer answer);
// Nothing for an unknown key or path.
const std::pair<game::wire::Action, Answer>* findAction(std::string_view key);
std::vector<std::string> knownActions();
}

#define ANSWERS(request)                                                                                               \
    static ::server::Value answer(::server::Call& call);                                                               \
    static const bool isEntered = ::server::enterAction(::server::request, answer);                                    \
    static ::server::Value answer([[maybe_unused]] ::server::Call& call)
