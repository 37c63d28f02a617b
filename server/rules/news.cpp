#include "server/rules/news.h"
#include <ctime>

namespace server {
static std::string dayAt(int64_t moment) { // in Taipei, in the form of the entries: they compare as texts
    constexpr int64_t Taipei = 8 * 3600;
    std::time_t seconds = moment + Taipei;
    char day[16] = "";
    std::strftime(day, sizeof day, "%F", std::gmtime(&seconds));
    return day;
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
            auto entry = Row(each).copy();
            auto until = entry.text("until");
            if (entry.text("addtime") > today || (!until.empty() && until < today)) continue;
            if (entry.text("addtime") <= lastWeek) entry.set("is_new", 0);
            shown.add(entry.whole());
        }
        news.set(name, shown);
    }
    std::string marks; // which of the tabs have something new
    for (int64_t tab = 0; tab < 4; ++tab) {
        auto isNew = [=](auto& each) { return Row(each)["type"] == tab && Row(each)["is_new"]; };
        marks += std::string(tab ? "," : "") + (std::ranges::any_of(news["dataList"].items(), isNew) ? "1" : "0");
    }
    news.set("markShowNew", marks);
    return news;
}
std::string lastNewsDay(World& world) {
    std::string today = dayAt(world.now()), last;
    for (auto& each : world.sample("announcements")["dataList"].items())
        if (auto day = Row(each).text("addtime"); day <= today) last = std::max(last, day);
    return last;
}
}
