#include "content/samples/builder/returns.h"
#include "content/samples/builder/levels.h"

namespace samples {
namespace {
template<class Row> auto columnOf(Row& row, std::string_view name) -> decltype(&row.items[0]) {
    for (size_t i = 0; i < row.items.size(); ++i)
        if (row.names[i].text == name) return &row.items[i];
    return nullptr;
}
int64_t numberIn(const Json& row, std::string_view name) {
    auto column = columnOf(row, name);
    return column ? column->whole : 0;
}
}

Return::Return(const std::filesystem::path& tables, const Json& told)
    : eventId_(numberIn(told, "eventId")),
      publishedAt_(numberIn(told, "publishedAt")),
      startedAt_(numberIn(told, "startedAt")) {
    if (auto moments = columnOf(told, "moments"))
        for (auto& moment : moments->items) moments_.insert(moment.whole);
    constexpr int64_t ofEvent = 1;
    for (auto& entry : std::filesystem::directory_iterator(tables)) {
        if (!entry.path().filename().string().starts_with("mstQuestGroup.")) continue;
        for (auto& source : readJson(entry.path()).items)
            for (auto& row : allLevels(source))
                if (numberIn(row, "type") == ofEvent && numberIn(row, "groupId") == eventId_)
                    quests_.insert(numberIn(row, "questId"));
    }
}
bool Return::isMeant(const std::string& table, const Json& row) const {
    if (table == "mstQuest") return quests_.contains(numberIn(row, "id"));
    auto key = table == "mstEvent" ? "id" : table == "mstEventMission" ? "missionTargetId" : "eventId";
    return numberIn(row, key) == eventId_;
}
void Return::move(const std::string& table, Json& row) const {
    constexpr int64_t firstDay = 1'803'830'400, forEver = 1'890'000'000;
    auto later = startedAt_ - firstDay;
    constexpr int64_t waitsForDate = 12;
    for (auto name : {"condNum", "targetNum"}) {
        auto column = numberIn(row, "condType") == waitsForDate ? columnOf(row, name) : nullptr;
        if (column && moments_.contains(column->whole)) column->whole += later;
    }
    if (!isMeant(table, row)) return;
    for (auto name : {"startedAt", "openedAt", "endedAt", "closedAt", "finishedAt"}) {
        auto column = columnOf(row, name);
        if (column && column->whole < forEver) column->whole = std::max(column->whole, firstDay) + later;
    }
    auto add = [&](const char* name, int64_t time) {
        if (columnOf(row, name)) return;
        row.names.push_back({.kind = Json::Text, .line = row.line, .text = name});
        row.items.push_back({.kind = Json::Whole, .line = row.line, .whole = time});
    };
    if (table == "mstEvent") add("noticeAt", publishedAt_);
    if (table == "mstShop") add("openedAt", startedAt_);
}

std::vector<Return> readReturns(const std::filesystem::path& tables) {
    std::vector<Return> all;
    auto list = tables.parent_path() / "returns.json";
    if (!std::filesystem::exists(list)) return all;
    for (auto& told : readJson(list).items) all.emplace_back(tables, told);
    return all;
}
}
