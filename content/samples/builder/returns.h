#pragma once
// Events that come back under their own numbers. Later tables hold them with other dates, as whoever runs such a game
// publishes them: content/samples/returns.json lists them.
#include "content/samples/builder/json_source.h"
#include <set>

namespace samples {
constexpr int64_t FirstDay = 1'803'830'400; // of a new world

class Return {
public:
    Return(const std::filesystem::path& tables, const Json& told);
    int64_t publishedAt() const { return publishedAt_; }
    void move(const std::string& table, Json& row) const; // when the row belongs to the event and goes by its dates

private:
    bool isMeant(const std::string& table, const Json& row) const;
    int64_t eventId_, publishedAt_, startedAt_;
    std::set<int64_t> quests_, wars_, items_, moments_;
};
std::vector<Return> readReturns(const std::filesystem::path& tables); // none without a list beside the tables
}
