/*
 * Moves the rows of events that come back to their new dates. Building a Return scans the table
 * files once for the quests, wars and items of its event. Its move then tells by these sets, or by
 * the event's number in the row, whether the row belongs to it, and shifts the dates by one fixed
 * distance: the new start less FirstDay.
 */
#include "content/samples/builder/returns.h"
#include "content/samples/builder/levels.h"

namespace samples {
Return::Return(const std::filesystem::path& tables, const Json& told)
    : eventId_(told.number("eventId")),
      publishedAt_(told.number("publishedAt")),
      startedAt_(told.number("startedAt")) {
    for (auto moment : told.numbers("moments")) moments_.insert(moment);
    constexpr int64_t ofEvent = 1;
    for (auto& entry : std::filesystem::directory_iterator(tables)) {
        auto file = entry.path().filename().string();
        // The dot in each prefix keeps out tables whose names merely begin alike.
        bool hasWars = file.starts_with("mstWar."), hasItems = file.starts_with("mstEventItemDisplay.");
        if (!hasWars && !hasItems && !file.starts_with("mstQuestGroup.")) continue;
        for (auto& source : readJson(entry.path()).items)
            for (auto& row : allLevels(source))
                if (hasWars && row.number("eventId") == eventId_)
                    wars_.insert(row.number("id"));
                else if (hasItems && row.number("eventId") == eventId_)
                    items_.insert(row.number("targetId"));
                else if (row.number("type") == ofEvent && row.number("groupId") == eventId_)
                    quests_.insert(row.number("questId"));
    }
}
bool Return::isMeant(const std::string& table, const Json& row) const {
    if (table == "mstQuest") return quests_.contains(row.number("id"));
    if (table == "mstItem") // what its screens count, and what stands for its points
        return items_.contains(row.number("id")) || row.number("value") == eventId_;
    if (table == "mstBoardMessage") // others tell of campaigns, which don't come back
        return wars_.contains(row.number("warId")) && moments_.contains(row.number("openedAt"));
    auto key = table == "mstEvent" ? "id" : table == "mstEventMission" ? "missionTargetId" : "eventId";
    return row.number(key) == eventId_;
}
void Return::move(const std::string& table, Json& row) const {
    constexpr int64_t forEver = 1'890'000'000;
    auto later = startedAt_ - FirstDay;
    constexpr int64_t waitsForDate = 12;
    // This comes before isMeant, so rows of other events that wait for one of the moments move
    // along with it.
    for (auto name : {"condNum", "targetNum"}) {
        auto column = row.number("condType") == waitsForDate ? row.find(name) : nullptr;
        if (column && moments_.contains(column->whole)) column->whole += later;
    }
    if (!isMeant(table, row)) return;
    for (auto name : {"startedAt", "openedAt", "endedAt", "closedAt", "finishedAt"}) {
        auto column = row.find(name);
        // Dates before FirstDay count as FirstDay. With a start ten days after FirstDay, a row
        // from years before opens at that start, and one that closes 7 days after FirstDay closes
        // 7 days after the start. From forEver on nothing moves, so open ends stay as they are.
        if (column && column->whole < forEver) column->whole = std::max(column->whole, FirstDay) + later;
    }
    if (table == "mstEvent") row.add("noticeAt", whole(publishedAt_));
    if (table == "mstShop") row.add("openedAt", whole(startedAt_));
}

std::vector<Return> readReturns(const std::filesystem::path& tables) {
    std::vector<Return> all;
    auto list = tables.parent_path() / "returns.json";
    if (!std::filesystem::exists(list)) return all;
    for (auto& told : readJson(list).items) all.emplace_back(tables, told);
    return all;
}
}
