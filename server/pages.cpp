/*
 * Fills in and builds the pages that tell of dates, summon rates and box prizes. The first pageOf
 * reads a page from a file and has tell replace each word in double braces by a text from the
 * master data. pageOfSummon and pageOfBoxes make their bodies from prizesOf and giftRows, and the
 * second pageOf puts the title and frame around them.
 */
#include "server/pages.h"
#include "engine/core/content.h"
#include "game/common/format_text.h"
#include "server/rules/gifts.h"
#include "server/rules/news.h"
#include "server/rules/summons.h"
#include <map>

namespace server {
using game::formatText;

// ---- of files
static std::string dateOf(int64_t moment) {
    auto time = calendarAt(moment);
    return formatText("{0}月{1}日", time.tm_mon + 1, time.tm_mday);
}
static std::string weekdayOf(int64_t moment) {
    static constexpr std::array names{"日", "一", "二", "三", "四", "五", "六"};
    // tm_wday counts from 0 for Sunday, as the names do.
    return std::string("星期") + names[size_t(calendarAt(moment).tm_wday)];
}
static std::string fromTo(const std::string& first, const std::string& last) {
    return first == last ? first : first + "到" + last;
}
static std::string tell(const MasterData& master, const std::string& word, int64_t id) {
    // This runs whatever the word is, so daysOf must bear ids that are no event's, such as 0 for
    // {{pause}}.
    auto days = daysOf(master, id);
    if (word == "days") return fromTo(dateOf(days.first), dateOf(days.last));
    if (word == "weekdays") return fromTo(weekdayOf(days.first), weekdayOf(days.last));
    if (word == "detail") return master.find("mstEvent", id).text("detail");
    if (word == "closing") return dateOf(master.find("mstEvent", id)["finishedAt"] - 1); // the last day of its rewards
    if (word == "goods") return master.find("mstShop", id).text("name");
    if (word == "way") {
        auto quest = master.find("mstGachaRelease", {{"gachaId", id}})["targetId"];
        return "通關「" + master.find("mstQuest", quest).text("name") + "」後";
    }
    if (word == "pause") {
        auto pause = master.rows("mstPartialMaintenance").at(0);
        // The end is the last second that still belongs to the pause, so one is added: 14:59:59 is
        // told as 15:00.
        auto first = calendarAt(pause["startedAt"]), last = calendarAt(pause["endedAt"] + 1);
        return formatText("{0}{1}:{2:00}到{3}:{4:00}", dateOf(pause["startedAt"]), first.tm_hour, first.tm_min,
                          last.tm_hour, last.tm_min);
    }
    // A misspelt word stops the page instead of leaving a gap in it.
    throw std::runtime_error("no page knows the word " + word);
}
std::string pageOf(const MasterData& master, const std::string& name) {
    auto page = engine::readContent("samples/web/" + name + ".html");
    for (size_t start = 0; (start = page.find("{{", start)) != page.npos;) {
        auto end = page.find("}}", start);
        std::istringstream told(page.substr(start + 2, end - start - 2));
        std::string word;
        int64_t id = 0;
        // With {{pause}} no number follows and id stays 0.
        told >> word >> id;
        // start stays where it is, so the search goes on within the text just put in, and braces
        // there would be filled in as well.
        page.replace(start, end + 2 - start, tell(master, word, id));
    }
    return page;
}

// ---- of what a player draws
static std::string pageOf(const std::string& title, const std::string& body) {
    return "<!doctype html>\n<meta charset='utf-8'>\n<title>" + title + "</title>\n<h1>" + title + "</h1>\n" + body;
}
static std::string percent(double rate) {
    std::array<char, 16> text;
    std::snprintf(text.data(), text.size(), "%.2f%%", rate);
    return text.data();
}

static std::string rates(World& world, int64_t summonId, int64_t variant = 0) {
    // Sorted from high to low with the kind negated, so the highest rarity comes first and within
    // it the lowest kind: rarity 5 with kind 1 is {5, -1} and stands before {5, -6}.
    std::map<std::pair<int64_t, int64_t>, std::pair<double, std::string>, std::greater<>> groups; // by rarity and kind
    for (auto& prize : prizesOf(world, summonId, variant)) {
        // A new group starts with a rate of 0 and no lines, and its heading shows the sum of its
        // prizes' rates.
        auto& [rate, lines] = groups[{prize.rarity, -prize.kind}];
        rate += prize.rate;
        lines += "<li>" + prize.name + "　" + percent(prize.rate) + "</li>\n";
    }
    std::string body;
    for (auto& [key, group] : groups) {
        constexpr int64_t servant = 1, equip = 6, code = 11;
        auto kind = -key.second;
        auto name = kind == servant ? "夥伴" : kind == equip ? "裝備" : kind == code ? "刻印" : "素材";
        body += "<h2>★" + std::to_string(key.first) + " " + name + "　" + percent(group.first) + "</h2>\n<ul>\n" +
                group.second + "</ul>\n";
    }
    return body;
}
std::string pageOfSummon(World& world, int64_t summonId) {
    auto& master = world.master();
    auto summon = master.find("mstGacha", summonId);
    // An unknown summon gives an empty text, not a page.
    if (!summon) return "";
    auto body = "<p>每次召喚的出現機率如下。</p>\n" + rates(world, summonId);
    for (auto& row : master.all("mstGachaStoryAdjust", {{"gachaId", summonId}}))
        body += "<h1>" + row.text("headerName") + "</h1>\n" + rates(world, summonId, row["adjustId"]);
    std::set<int64_t> told; // weekend after weekend the same
    for (auto& row : master.all("mstGachaSub", {{"gachaId", summonId}}))
        if (told.insert(row["adjustAddId"]).second)
            body += "<h1>每個週末</h1>\n" + rates(world, summonId, row["adjustAddId"]);
    return pageOf(summon.text("name"), body);
}

std::string pageOfBoxes(const World& world) {
    auto& master = world.master();
    // giftRows asks for a player; this one has no rows, so the page doesn't depend on who reads
    // it.
    const Player nobody(0, "", "");
    std::string body;
    for (auto& lottery : master.rows("mstBoxGacha")) {
        // Boxes are counted from 1 again for each lottery.
        int64_t number = 0;
        for (auto base : lottery.numbers("baseIds")) {
            body += "<h2>第" + std::to_string(++number) + "箱</h2>\n<ul>\n";
            // A prize names a gift id, which may stand for several gifts; each gets its own line
            // with the number per prize and, behind it, how many such prizes the box has.
            for (auto& prize : master.all("mstBoxGachaBase", {{"id", base}}))
                for (auto& gift : giftRows(master, nobody, world.now(), prize["targetId"])) {
                    body += "<li>" + nameOf(master, gift["type"], gift["objectId"]) + " ×" +
                            std::to_string(gift["num"]) + "　" + std::to_string(prize["maxNum"]) + "份";
                    if (gift["type"] == gift::COSTUME_RELEASE) // who may make it already gets something else
                        for (auto& other : master.all("mstGiftAdd", {{"giftId", prize["targetId"]}}))
                            for (auto& instead : master.all("mstGift", {{"id", other["priorGiftId"]}}))
                                body += "（已能製作時改為「" + nameOf(master, instead["type"], instead["objectId"]) +
                                        "」）";
                    body += "</li>\n";
                }
            body += "</ul>\n";
        }
    }
    return pageOf("獎品內容", body);
}
}
