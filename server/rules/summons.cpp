/*
 * Works out what a summon can bring and whether a player may draw from it. prizesOf turns the
 * percent lines of a summon into single prizes with a rate each, variantFor picks which set of
 * lines applies to the player now, and needSummon refuses a draw that isn't allowed. None of them
 * draws or changes the player.
 */
#include "server/rules/summons.h"
#include "server/rules/conditions.h"
#include "server/world.h"

namespace server {
std::vector<Prize> prizesOf(World& world, int64_t summonId, int64_t variant) {
    constexpr int64_t servant = 1, commandCode = 11, keepsake = 4; // a bit of the flag: only its giver brings it
    auto& master = world.master();
    std::vector<Prize> prizes;
    auto& summons = world.sample("summons");
    // Variant 3 of summon 12 is looked up as "12/3", and variant 0 as plain "12". A summon without
    // lines gives an empty list, while lines that don't add up raise an exception.
    auto lines = summons.find(std::to_string(summonId) + (variant ? "/" + std::to_string(variant) : ""));
    if (!lines) return prizes;
    int64_t whole = 0;
    for (auto& item : lines->items()) {
        Row line(item);
        whole += line["percent"];
        auto kind = line["kind"], rarity = line["rarity"];
        auto only = line.numbers("ids");
        std::vector<Prize> named;
        for (auto& row : master.rows(kind == commandCode ? "mstCommandCode" : "mstSvt")) {
            auto id = row["id"];
            bool isKind = kind == commandCode || row["type"] == kind;
            // A line that names ids takes just those. Without ids it takes all of its kind and
            // rarity, but servants only if they have a collection number.
            bool isMeant = only.empty() ? kind != servant || row["collectionNo"] : std::ranges::count(only, id) > 0;
            if (!isKind || !isMeant || (kind != commandCode && row["flag"] & keepsake)) continue;
            // Servants and equipment have their rarity in the row of ascension 0, whereas a
            // command code carries it itself.
            auto limit = master.find("mstSvtLimit", {{"svtId", id}, {"limitCount", 0}});
            if ((kind == commandCode ? row : limit)["rarity"] != rarity) continue;
            named.push_back({kind, id, rarity, row.text("name"), 0});
        }
        if (named.empty())
            throw std::runtime_error("nobody stands behind a line of summon " + std::to_string(summonId));
        for (auto& prize : named) {
            // Prizes of a line share its percentage evenly, so 40 percent over 8 of them gives 5
            // each. That needs the full number, hence the second loop.
            prize.rate = double(line["percent"]) / double(named.size());
            prizes.push_back(prize);
        }
    }
    if (whole != 100) throw std::runtime_error("the lines of summon " + std::to_string(summonId) + " aren't 100 %");
    return prizes;
}

static int64_t drawn(const Call& call, int64_t summonId) { return call.player.find("userGacha", {summonId})["num"]; }
// A quest cleared once counts for any phase, even if questPhase is lower. Without a quest row the
// answer is no, also for phase 0.
static bool isCleared(const Call& call, int64_t questId, int64_t phase) {
    auto quest = call.player.find("userQuest", {questId});
    return quest && (quest["clearNum"] > 0 || quest["questPhase"] >= phase);
}

// The last matching row wins in both loops. A variant in its period comes second and so replaces
// one chosen by conditions.
int64_t variantFor(const Call& call, int64_t summonId) {
    int64_t variant = 0;
    for (auto& row : call.master.all("mstGachaStoryAdjust", {{"gachaId", summonId}})) {
        if (isMet(call, row["condType"], row["targetId"], row["value"])) variant = row["adjustId"];
    }
    for (auto& row : call.master.all("mstGachaSub", {{"gachaId", summonId}})) {
        if (row["openedAt"] <= call.now && call.now <= row["closedAt"]) variant = row["adjustAddId"];
    }
    return variant;
}

void needSummon(const Call& call, const Row& summon, int64_t num) {
    call.need(summon && call.now <= summon["closedAt"], "召喚已結束");
    call.need(summon["openedAt"] <= call.now, "召喚尚未開放");
    constexpr int64_t friendPoints = 3, stoneSummons = 1;
    auto pause = call.master.find("mstPartialMaintenance", {{"type", stoneSummons}});
    // Friend point summons go on during the pause. If there is no pause row, its end reads as 0
    // and nothing is paused.
    bool isPaused = summon["type"] != friendPoints && pause["startedAt"] <= call.now && call.now <= pause["endedAt"];
    call.need(!isPaused, "維護中");
    bool isOpen = isCleared(call, summon["condQuestId"], summon["condQuestPhase"]);
    if (auto release = call.master.find("mstGachaRelease", {{"gachaId", summon["id"]}})) { // the first one decides
        constexpr int64_t questClear = 1, never = 1000;
        // A release of type questClear passes a phase no quest is expected to reach, so that only
        // a full clear counts. Otherwise the release's value is the phase asked for.
        isOpen =
            isOpen && isCleared(call, release["targetId"], release["type"] == questClear ? never : release["value"]);
    }
    // The summon before this one has to be drawn up to its own maximum first.
    if (auto before = call.master.find("mstGacha", summon["beforeGachaId"]))
        isOpen = isOpen && drawn(call, before["id"]) >= before["maxDrawNum"];
    call.need(isOpen, "召喚尚未開放");

    auto most = summon["maxDrawNum"], already = drawn(call, summon["id"]);
    if (auto group = call.master.find("mstGachaGroup", summon["gachaGroupId"])) { // the first draw chooses one of them
        // The group's limit replaces the summon's own. One who has drawn from this summon may go
        // on, but a first draw is refused once another of the group has been used.
        most = group["maxDrawNum"];
        for (auto& other : call.master.all("mstGacha", {{"gachaGroupId", group["id"]}}))
            call.need(already > 0 || drawn(call, other["id"]) < 1, "已達召喚上限");
    }
    // With a limit of 10 and 5 drawn, 5 more pass and 6 are refused. A limit of 0 or less means
    // none.
    call.need(most <= 0 || already + num <= most, "已達召喚上限");
}
}
