#include "server/rules/news.h"
#include "engine/core/content.h"
#include "game/common/format_text.h"
#include <ctime>

namespace server {
using game::formatText;

static std::tm inTaipei(int64_t moment) {
    std::time_t seconds = moment + 8 * 3600;
    return *std::gmtime(&seconds);
}
static std::string dayAt(int64_t moment) { // in the form of the entries: they compare as texts
    auto time = inTaipei(moment);
    char day[16] = "";
    std::strftime(day, sizeof day, "%F", &time);
    return day;
}
Days daysOf(const MasterData& master, int64_t eventId) {
    auto event = master.find("mstEvent", eventId);
    return {std::max(event["startedAt"], World::FirstMorning), event["endedAt"] - 1};
}

// ---- pages
static std::string dateOf(int64_t moment) {
    auto time = inTaipei(moment);
    return formatText("{0}月{1}日", time.tm_mon + 1, time.tm_mday);
}
static std::string weekdayOf(int64_t moment) {
    static constexpr std::array names{"日", "一", "二", "三", "四", "五", "六"};
    return std::string("星期") + names[size_t(inTaipei(moment).tm_wday)];
}
static std::string fromTo(const std::string& first, const std::string& last) {
    return first == last ? first : first + "到" + last;
}
static std::string tell(const MasterData& master, const std::string& word, int64_t id) {
    auto days = daysOf(master, id);
    if (word == "days") return fromTo(dateOf(days.first), dateOf(days.last));
    if (word == "weekdays") return fromTo(weekdayOf(days.first), weekdayOf(days.last));
    if (word == "detail") return master.find("mstEvent", id).text("detail");
    if (word == "goods") return master.find("mstShop", id).text("name");
    if (word == "way") {
        auto quest = master.find("mstGachaRelease", {{"gachaId", id}})["targetId"];
        return "通關「" + master.find("mstQuest", quest).text("name") + "」後";
    }
    if (word == "pause") {
        auto pause = master.rows("mstPartialMaintenance").at(0);
        auto first = inTaipei(pause["startedAt"]), last = inTaipei(pause["endedAt"] + 1);
        return formatText("{0}{1}:{2:00}到{3}:{4:00}", dateOf(pause["startedAt"]), first.tm_hour, first.tm_min,
                          last.tm_hour, last.tm_min);
    }
    throw std::runtime_error("no page knows the word " + word);
}
std::string pageOf(const MasterData& master, const std::string& name) {
    auto page = engine::readContent("samples/web/" + name + ".html");
    for (size_t start = 0; (start = page.find("{{", start)) != page.npos;) {
        auto end = page.find("}}", start);
        std::istringstream told(page.substr(start + 2, end - start - 2));
        std::string word;
        int64_t id = 0;
        told >> word >> id;
        page.replace(start, end + 2 - start, tell(master, word, id));
    }
    return page;
}

// ---- the list
static Row entryOf(const MasterData& master, const Value& told) {
    auto entry = Row(told).copy();
    if (auto event = entry["event"]) {
        auto days = daysOf(master, event);
        entry.set("addtime", dayAt(days.first));
        entry.set("until", dayAt(days.last));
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
            if (entry.text("addtime") <= lastWeek) entry.set("is_new", 0);
            shown.add(entry.whole());
        }
        std::ranges::stable_sort(shown.items(), std::greater(), [](auto& each) { return Row(each).text("addtime"); });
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
        if (auto day = entryOf(world.master(), each).text("addtime"); day <= today) last = std::max(last, day);
    return last;
}
}
