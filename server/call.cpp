/*
 * Gives the rules what a request says and which rows the player owns, turns moments into the
 * server's days, and keeps the table that leads from an action's key to its answer. The ANSWERS
 * macro fills that table through enterAction() while static objects are initialised. A request's
 * key is then looked up with findAction().
 */
#include "server/call.h"

namespace server {
std::string Call::text(std::string_view field) const {
    auto found = fields.find(field);
    return found == fields.end() ? "" : found->second;
}
Row Call::owned(std::string_view table, const Player::Key& key) const {
    need(bool(player.find(table, key)), "找不到對象");
    return player.edit(table, key);
}
void Call::refuse(const std::string& detail, const std::string& title) const {
    throw Refusal{game::wire::fail::Stay, title, detail};
}

bool hasCleared(const Player& player, int64_t questId) {
    auto quest = player.find("userQuest", {questId});
    return quest["clearNum"] > 0 && !(quest["status"] & Call::SetBack);
}
// With hour 0, 57600 is 16:00 UTC and already belongs to day 1: (57600 + 28800) / 86400 = 1.
int64_t dayOf(int64_t time, int64_t hour) { return (time + (8 - hour) * 3600) / 86400; }
std::tm calendarAt(int64_t time) {
    std::time_t there = time + 8 * 3600;
    return *std::gmtime(&there);
}

// Built at the first call, because registrations in other source files may run before this file's
// statics exist.
static auto& actions() {
    static std::map<std::string, std::pair<game::wire::Action, Answer>, std::less<>> all;
    return all;
}
bool enterAction(const game::wire::Action& request, Answer answer) {
    if (!actions().try_emplace(request.key, request, answer).second)
        throw std::logic_error(std::string("two answers to ") + request.key);
    return true;
}
const std::pair<game::wire::Action, Answer>* findAction(std::string_view key) {
    auto found = actions().find(key);
    return found == actions().end() ? nullptr : &found->second;
}
std::vector<std::string> knownActions() {
    std::vector<std::string> keys;
    for (auto& [key, action] : actions()) keys.push_back(key);
    return keys;
}
}
