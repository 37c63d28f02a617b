/*
 * Picks the day's announcements from the sample "announcements". entryOf first gives an entry its
 * days, from the master data if it is about an event; newsOf then drops what hasn't come or is
 * over, sorts the rest and marks the tabs. Days are compared as texts, so "addtime" and "until"
 * must keep the form year-month-day.
 */
#include "server/rules/news.h"

namespace server {
static std::string dayAt(int64_t moment) { // in the form of the entries: they compare as texts
    auto time = calendarAt(moment);
    char day[16] = "";
    std::strftime(day, sizeof day, "%F", &time);
    return day;
}
Days daysOf(const MasterData& master, int64_t eventId) {
    auto event = master.find("mstEvent", eventId);
    // The end itself no longer belongs to the event: one that ends at midnight before the 9th has
    // the 8th as its last day.
    return {std::max(event["startedAt"], World::FirstMorning), event["endedAt"] - 1};
}
static Row entryOf(const MasterData& master, const Value& told) {
    auto entry = Row(told).copy();
    if (auto event = entry["event"]) {
        auto days = daysOf(master, event);
        entry.set("addtime", dayAt(days.first));
        entry.set("until", dayAt(days.last));
    }
    if (auto over = entry["closingEvent"]) {
        auto event = master.find("mstEvent", over);
        entry.set("addtime", dayAt(event["endedAt"]));
        entry.set("until", dayAt(event["finishedAt"] - 1));
    }
    return entry;
}

Value newsOf(World& world) {
    constexpr int64_t Week = 7 * 86400;
    auto today = dayAt(world.now()), lastWeek = dayAt(world.now() - Week);
    auto news = Value::dictionary();
    for (auto& [name, list] : world.sample("announcements").members()) {
        if (name != "bannerList" && name != "dataList") {
            news.set(name, list);
            continue;
        }
        auto shown = Value::array();
        for (auto& each : list.items()) {
            auto entry = entryOf(world.master(), each);
            auto until = entry.text("until");
            if (entry.text("addtime") > today || (!until.empty() && until < today)) continue;
            // With today 2027-03-08, an entry of 03-01 is no longer new, while one of 03-02 keeps
            // the mark it was told with.
            if (entry.text("addtime") <= lastWeek) entry.set("is_new", 0);
            shown.add(entry.whole());
        }
        // Newest first; entries of one day keep the sample's order.
        std::ranges::stable_sort(shown.items(), std::greater(), [](auto& each) { return Row(each).text("addtime"); });
        news.set(name, shown);
    }
    std::string marks; // which of the tabs have something new
    for (int64_t tab = 0; tab < 4; ++tab) {
        // Looks at the filtered list, so a hidden entry marks no tab. New ones in tabs 0 and 2
        // give "1,0,1,0".
        auto isNew = [=](auto& each) { return Row(each)["type"] == tab && Row(each)["is_new"]; };
        marks += std::string(tab ? "," : "") + (std::ranges::any_of(news["dataList"].items(), isNew) ? "1" : "0");
    }
    news.set("markShowNew", marks);
    return news;
}
// Empty when no entry has come yet.
std::string lastNewsDay(World& world) {
    std::string today = dayAt(world.now()), last;
    for (auto& each : world.sample("announcements")["dataList"].items())
        if (auto day = entryOf(world.master(), each).text("addtime"); day <= today) last = std::max(last, day);
    return last;
}
}
