#include "server/pages.h"
#include "server/rules/gifts.h"
#include "server/rules/summons.h"
#include <map>

namespace server {
static std::string pageOf(const std::string& title, const std::string& body) {
    return "<!doctype html>\n<meta charset='utf-8'>\n<title>" + title + "</title>\n<h1>" + title + "</h1>\n" + body;
}
static std::string percent(double rate) {
    std::array<char, 16> text;
    std::snprintf(text.data(), text.size(), "%.2f%%", rate);
    return text.data();
}

static std::string rates(World& world, int64_t summonId, int64_t variant = 0) {
    std::map<std::pair<int64_t, int64_t>, std::pair<double, std::string>, std::greater<>> groups; // by rarity and kind
    for (auto& prize : prizesOf(world, summonId, variant)) {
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

std::string pageOfBoxes(World& world) {
    auto& master = world.master();
    game::wire::Fields none;
    Player nobody(0, "", "");
    Call today{none, world, master, nobody, world.now()};
    std::string body;
    for (auto& lottery : master.rows("mstBoxGacha")) {
        int64_t number = 0;
        for (auto base : lottery.numbers("baseIds")) {
            body += "<h2>第" + std::to_string(++number) + "箱</h2>\n<ul>\n";
            for (auto& prize : master.all("mstBoxGachaBase", {{"id", base}}))
                for (auto& gift : giftRows(today, prize["targetId"]))
                    body += "<li>" + nameOf(master, gift["type"], gift["objectId"]) + " ×" +
                            std::to_string(gift["num"]) + "　" + std::to_string(prize["maxNum"]) + "份</li>\n";
            body += "</ul>\n";
        }
    }
    return pageOf("獎品內容", body);
}
}
