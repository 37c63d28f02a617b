#pragma once
// What the server keeps of one player: the login and the rows of the player's tables.
//
// An action changes rows through edit(), add() and remove(). What it changed goes to the client with the reply. When
// the action is refused after all, undo() brings every row back, so that nothing is paid for nothing.
#include "server/row.h"
#include <deque>
#include <functional>
#include <map>

namespace server {
class Player {
public:
    using Key = std::vector<int64_t>; // the key's columns but the owner's id

    Player(int64_t id, std::string authKey, std::string secretKey);
    explicit Player(const Value& saved);
    Value save() const;

    int64_t id() const { return id_; }
    const std::string& authKey() const { return authKey_; }
    const std::string& secretKey() const { return secretKey_; }

    // ---- rows. Rows of find() and all() are for reading only.
    Row find(std::string_view table, const Key& key = {}) const; // nothing when there is none
    std::vector<Row> all(std::string_view table) const;          // in the order of their keys
    size_t count(std::string_view table) const;
    Row edit(std::string_view table, const Key& key = {}); // is made when there is none
    Row add(std::string_view table, Row row);              // with a new "id"
    Row put(std::string_view table, const Row& row);       // a row that brings its own key
    void remove(std::string_view table, const Key& key);
    void remove(std::string_view table, const std::function<bool(const Row&)>& isMeant);
    void clear(std::string_view table);

    // ---- the end of an action
    Value takeChanges(); // the sections of a reply's cache
    void undo();
    Value wholeCache() const; // every table, for a client that starts

    // ---- repeated requests
    struct Answer {
        std::string name, records; // the request's signature or other identity; what it was answered with, as JSON
    };
    const std::string* findAnswer(std::string_view name) const;
    void remember(std::string name, std::string records); // the last 16

    std::string nextUserKey(); // another one for each reply, so that two equal requests of the player differ
    int64_t newId() {
        isChanged_ = true;
        return ++lastId_;
    }

    // What the server alone needs to know, such as open purchases. Saved with the player, no part of any cache.
    const Row& notes() const { return notes_; }
    Row& notes() {
        isChanged_ = true;
        return notes_;
    }

    bool isChanged() const { return isChanged_; } // since it was saved
    void isChanged(bool on) { isChanged_ = on; }

private:
    struct Table {
        std::map<Key, Row> rows;
        std::map<Key, Row> before; // rows that the present action changed, as they were; empty ones are new
    };
    Table& table(std::string_view name);
    void noteChange(Table& table, const Key& key);

    int64_t id_ = 0, lastId_ = 5'000'000'000, replies_ = 0;
    std::string authKey_, secretKey_;
    std::map<std::string, Table, std::less<>> tables_;
    std::deque<Answer> answers_;
    Row notes_ = Row::of({}), notesBefore_ = Row::of({});
    bool isChanged_ = true;
};
}
