/*
 * Holds what belongs to one player as tables of rows under number keys, and keeps track of what
 * changes. forms says which tables there are and which columns make their keys. Changes to rows go
 * through edit, put, add and remove, which have noteChange keep the old row first; takeChanges
 * then lists what is new or gone, or undo puts the rows and notes back. Rows share their data when
 * copied, so writing into one from find or all would go unnoticed.
 */
#include "server/player.h"
#include "game/net/wire/digest.h"

namespace server {
namespace {
// The columns that make a row's key, besides "userId" where the player owns the rows.
struct Form {
    // In the order in which find and edit expect the numbers; an empty key means a single row.
    std::vector<std::string> key;
    bool isOwned = true;
};
const std::map<std::string, Form, std::less<>> forms{
    // The player
    {"user", {{"id"}, false}},
    {"userGame", {}},
    {"tblUserGame", {}},
    {"userLogin", {}},
    {"userProfile", {{"userId"}, false}}, // of the player that a search found
    {"userContinue", {}},
    {"userFormation", {}},
    {"userPrivilege", {{"privilegeId"}}},
    {"combineExp", {{}, false}}, // whom a campaign exchanges for experience
    // Owned things
    {"userItem", {{"itemId"}}},
    {"userSvt", {{"id"}}},
    {"userSvtStorage", {{"id"}}},
    {"userSvtCollection", {{"svtId"}}},
    {"userSvtCommandCard", {{"svtId"}}},
    {"userSvtCommandCode", {{"svtId"}}},
    {"userCommandCode", {{"id"}}},
    {"userCommandCodeCollection", {{"commandCodeId"}}},
    {"userEquip", {{"id"}}},
    {"userPresentBox", {{"presentId"}, false}},
    {"userPresentHistory", {{"id"}}},
    // Parties and other people
    {"userDeck", {{"id"}}},
    {"userEventDeck", {{"eventId", "deckNo"}}},
    {"userSvtLeader", {{"classId", "supportDeckId"}}},
    {"userSupportDeck", {{"supportDeckId"}}},
    {"tblFriend", {{"friendId"}}},
    {"userFollow", {{"followId"}}},
    {"userFollower", {}},
    {"pickupUserFollower", {}},
    {"userBlacklist", {{"targetUserId"}}},
    {"userFriendRequestHistory", {{"id"}}},
    {"otherUserGame", {{"userId"}, false}},
    // Quests, shops, events
    {"battle", {{"id"}}},
    {"userQuest", {{"questId"}}},
    {"userQuestInfo", {{"questId"}}},
    {"userQuestRecord", {{"questId", "recordType"}}},
    {"userQuestRoute", {{"questId", "routeId"}}},
    {"userShop", {{"shopId"}}},
    {"userGacha", {{"gachaId"}}},
    {"userGachaExtraCount", {{"extraGroupId"}}},
    {"userBoxGacha", {{"boxGachaId"}}},
    {"boxGachaHistory", {{"boxGachaId"}}},
    {"totalBoxGacha", {{"boxGachaId"}, false}}, // of all players
    {"eventBoostItemUsed", {{"eventId"}, false}},
    {"userEvent", {{"eventId"}}},
    {"userEventPoint", {{"eventId", "groupId"}}},
    {"userEventRaid", {{"eventId", "day"}}},
    {"userEventSuperBoss", {{"eventId", "superBossId"}}},
    {"userEventRace", {{"eventId", "termId"}}},
    {"userEventBoardGameToken", {{"eventId", "tokenId"}}},
    {"totalEventRace", {{"eventId", "termId", "groupId"}, false}},
    {"mstEventRaceResult", {{"eventId", "termId", "groupId"}, false}}, // when the player's runners arrive
    {"totalEventPoint", {{"eventId", "id", "groupId"}, false}},
    {"totalEventRaid", {{"eventId", "day"}, false}},
    {"userEventMission", {{"missionId"}}},
    {"userEventMissionFix", {{"missionId"}}},
    {"userEventMissionConditionDetail", {{"conditionDetailId"}}},
    {"eventSvtFatigue", {{"eventId"}, false}},
};
const Form& formOf(std::string_view table) {
    auto found = forms.find(table);
    if (found == forms.end()) throw std::logic_error("the player has no table " + std::string(table));
    return found->second;
}
Player::Key keyOf(const Form& form, const Row& row) {
    Player::Key key;
    for (auto& column : form.key) key.push_back(row[column]);
    return key;
}
}

Player::Player(int64_t id, std::string authKey, std::string secretKey)
    : id_(id),
      authKey_(std::move(authKey)),
      secretKey_(std::move(secretKey)) {}

// The rows go straight into the tables without noteChange, so a restored player has no changes to
// tell yet. notesBefore_ gets a copy of its own, since rows share their data when assigned.
Player::Player(const Value& saved) {
    Row all(saved);
    id_ = all["id"];
    lastId_ = all["lastId"];
    replies_ = all["replies"];
    authKey_ = all.text("authKey");
    secretKey_ = all.text("secretKey");
    notes_ = Row(all.value("notes"));
    notesBefore_ = notes_.copy();
    for (auto& [name, rows] : all.value("tables").members()) {
        for (auto& row : rows.items()) tables_[name].rows.emplace(keyOf(formOf(name), Row(row)), row);
    }
    for (auto& answer : all.value("answers").items())
        answers_.push_back({Row(answer).text("name"), Row(answer).text("records")});
}
Value Player::save() const {
    auto tables = Value::dictionary(), answers = Value::array();
    // Keys aren't saved: the constructor makes them again from the rows.
    for (auto& [name, table] : tables_) tables.set(name, toList(all(name)));
    for (auto& answer : answers_) answers.add(Value::dictionary({{"name", answer.name}, {"records", answer.records}}));
    return Value::dictionary({{"id", id_},
                              {"lastId", lastId_},
                              {"replies", replies_},
                              {"authKey", authKey_},
                              {"secretKey", secretKey_},
                              {"notes", notes_.whole()},
                              {"answers", answers},
                              {"tables", tables}});
}

Player::Table& Player::table(std::string_view name) {
    formOf(name);
    auto found = tables_.find(name);
    return found == tables_.end() ? tables_[std::string(name)] : found->second;
}

Row Player::find(std::string_view name, const Key& key) const {
    formOf(name);
    auto table = tables_.find(name);
    if (table == tables_.end()) return {};
    auto row = table->second.rows.find(key);
    return row == table->second.rows.end() ? Row() : row->second;
}
std::vector<Row> Player::all(std::string_view name) const {
    formOf(name);
    std::vector<Row> rows;
    if (auto table = tables_.find(name); table != tables_.end()) {
        for (auto& [key, row] : table->second.rows) rows.push_back(row);
    }
    return rows;
}
size_t Player::count(std::string_view name) const {
    auto table = tables_.find(name);
    return table == tables_.end() ? 0 : table->second.rows.size();
}

// Must run before the change. Only the first state since the last takeChanges or undo counts, so
// later edits of the same row don't overwrite it. A missing row is noted as an empty one, and an
// existing one as a copy, because the edit writes into the shared data.
void Player::noteChange(Table& table, const Key& key) {
    isChanged_ = true;
    if (table.before.contains(key)) return;
    auto row = table.rows.find(key);
    table.before[key] = row == table.rows.end() ? Row() : row->second.copy();
}
Row Player::edit(std::string_view name, const Key& key) {
    auto& form = formOf(name);
    if (key.size() != form.key.size()) throw std::logic_error("another key is wanted for " + std::string(name));
    auto& rows = table(name);
    // rows.rows[key] makes a missing entry, so the old state must be noted before it.
    noteChange(rows, key);
    auto& row = rows.rows[key];
    if (!row) {
        row = Row::of({});
        if (form.isOwned) row.set("userId", id_);
        // A new row carries its key in its columns, from which keyOf finds it again. Whoever edits
        // a row must leave these columns as they are, or it lies under another key than they say.
        for (size_t i = 0; i < key.size(); ++i) row.set(form.key[i], key[i]);
    }
    return row;
}
Row Player::add(std::string_view name, Row row) {
    auto& column = formOf(name).key.at(0);
    // Works only for tables with one key column, as edit throws for a key of another size. The
    // row's own value in that column gives way to the new id.
    auto added = edit(name, {newId()});
    for (auto& [other, value] : row.whole().members()) {
        if (other != column) added.set(other, value);
    }
    return added;
}
Row Player::put(std::string_view name, const Row& row) {
    auto mine = edit(name, keyOf(formOf(name), row));
    for (auto& [column, value] : row.whole().members()) {
        if (column != "userId") mine.set(column, value);
    }
    // Keeps lastId_ at or above the ids that came from outside: 40 and a row with 57 give 57.
    lastId_ = std::max(lastId_, row["id"]);
    return mine;
}
void Player::remove(std::string_view name, const Key& key) {
    auto& rows = table(name);
    if (!rows.rows.contains(key)) return;
    noteChange(rows, key);
    rows.rows.erase(key);
}
void Player::remove(std::string_view name, const std::function<bool(const Row&)>& isMeant) {
    auto& form = formOf(name);
    // all gives a list of its own, so rows can be erased from the table while it is walked.
    for (auto& row : all(name))
        if (isMeant(row)) remove(name, keyOf(form, row));
}
void Player::clear(std::string_view name) {
    remove(name, [](auto&) { return true; });
}

Value Player::takeChanges() {
    auto updated = Value::dictionary(), deleted = Value::dictionary();
    for (auto& [name, table] : tables_) {
        std::vector<Row> changed, gone;
        // A noted row that is still there is listed whole as updated, one that is gone is listed
        // as it was. A row both added and removed since the last call has neither an entry now nor
        // an old state, so nothing is told of it.
        for (auto& [key, old] : table.before) {
            if (auto row = table.rows.find(key); row != table.rows.end())
                changed.push_back(row->second);
            else if (old)
                gone.push_back(old);
        }
        table.before.clear();
        if (!changed.empty()) updated.set(name, toList(changed));
        if (!gone.empty()) deleted.set(name, toList(gone));
    }
    notesBefore_ = notes_.copy();
    return Value::dictionary({{"deleted", deleted}, {"updated", updated}});
}
void Player::undo() {
    for (auto& [name, table] : tables_) {
        for (auto& [key, old] : table.before) {
            // An empty old state means that the row was added since, so it is erased. lastId_,
            // replies_ and answers_ aren't wound back.
            if (old)
                table.rows[key] = old;
            else
                table.rows.erase(key);
        }
        table.before.clear();
    }
    notes_ = notesBefore_.copy();
}
Value Player::wholeCache() const {
    auto replaced = Value::dictionary();
    // Walks forms and not tables_, so that tables without rows are sent as empty lists and replace
    // what the client still has.
    for (auto& [name, form] : forms) replaced.set(name, toList(all(name)));
    return Value::dictionary({{"replaced", replaced}});
}

const std::string* Player::findAnswer(std::string_view name) const {
    for (auto& answer : answers_) {
        if (answer.name == name) return &answer.records;
    }
    return nullptr;
}
void Player::remember(std::string name, std::string records) {
    isChanged_ = true;
    answers_.push_back({std::move(name), std::move(records)});
    // Sixteen answers are kept; the next one drops the oldest, and a pointer that findAnswer gave
    // to it ends with it.
    if (answers_.size() > 16) answers_.pop_front();
}
std::string Player::nextUserKey() {
    isChanged_ = true;
    // The counter is raised before use and saved with the player, so the keys go on after a
    // restart and don't start over. 32 hex digits are the first 16 bytes of the digest.
    return game::wire::hex(game::wire::hmacSha256(std::to_string(++replies_), secretKey_)).substr(0, 32);
}
}
