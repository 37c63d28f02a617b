/*
 * Completes the rows of events from other tables and then checks them. Everything works in place
 * on the shared tables: addOfEvents first runs the steps that set times, add quests to campaigns
 * and put rates into texts, then those that only look for gaps. A gap throws a SourceError with
 * the file and line of the row at fault, so the first one found ends the run.
 */
#include "content/samples/builder/events.h"
#include "game/common/format_text.h"
#include <algorithm>
#include <set>

namespace samples {
// Goes from the results to the race, from the race over the paths to its spots, and from the spots
// to their quests, which open with the race and close once it is decided.
static void openRunnersQuests(Sources& tables) {
    struct Race {
        int64_t start = 0, decided = 0;
    };
    std::map<int64_t, Race> races; // by event and term in one number, as paths name them
    for (auto& [file, arrival] : tables["mstEventRaceResult"]) {
        // Event 12 and term 3 give 1203, so terms must stay below 100 to keep races apart.
        auto [race, isNew] = races.try_emplace(arrival.number("eventId") * 100 + arrival.number("termId"));
        auto end = arrival.number("endedAt");
        // The race is decided by the first arrival, hence the smallest endedAt. A new entry holds
        // 0, which min would keep for good, so the first row sets its own end.
        race->second = {arrival.number("startedAt"), isNew ? end : std::min(end, race->second.decided)};
    }
    std::map<int64_t, Race> ofSpots;
    // A spot on paths of several races keeps the last one read.
    for (auto& [file, path] : tables["mstSpotPath"])
        if (auto race = races.find(path.number("targetId")); race != races.end())
            ofSpots[path.number("spotId")] = race->second;
    for (auto& [file, quest] : tables["mstQuest"])
        if (auto race = ofSpots.find(quest.number("spotId")); race != ofSpots.end())
            quest.add({{"openedAt", whole(race->second.start)}, {"closedAt", whole(race->second.decided)}});
}

static void addCheaperQuests(Sources& tables) {
    constexpr int64_t QuestAp = 12;
    std::map<int64_t, int64_t> warOf;
    for (auto& [file, spot] : tables["mstSpot"]) warOf[spot.number("id")] = spot.number("warId");
    for (auto& [file, campaign] : tables["mstEventCampaign"]) {
        auto wars = campaign.numbers("warIds");
        if (wars.empty() || campaign.number("target") != QuestAp) continue;
        // Quests that cost 1 or nothing are passed over. A spot that is not in mstSpot counts as
        // war 0.
        for (auto& [source, quest] : tables["mstQuest"])
            if (quest.number("actConsume") > 1 && std::ranges::count(wars, warOf[quest.number("spotId")]))
                tables["mstEventQuest"].push_back({file, object({{"eventId", whole(campaign.number("eventId"))},
                                                                 {"questId", whole(quest.number("id"))},
                                                                 {"phase", whole(0)}},
                                                                campaign.line)});
    }
}

// In thousandths, 500 is told as a half, 2000 as 2倍 and 1500 as 1.5倍.
static std::string inWords(int64_t thousandths) {
    return thousandths == 500 ? "一半" : game::formatText("{0}倍", double(thousandths) / 1000);
}
static void tellRates(Sources& tables) {
    std::map<int64_t, int64_t> rates;
    // try_emplace keeps the first value, so an event with several campaigns tells the rate of the
    // first.
    for (auto& [file, campaign] : tables["mstEventCampaign"])
        rates.try_emplace(campaign.number("eventId"), campaign.number("value"));
    constexpr std::string_view Rate = "{0}";
    for (auto& [file, event] : tables["mstEvent"]) {
        auto detail = event.find("detail");
        // Texts without the mark stay as they are and need no campaign; in the others only the
        // first mark is replaced.
        auto place = detail ? detail->text.find(Rate) : std::string::npos;
        if (place == std::string::npos) continue;
        auto rate = rates.find(event.number("id"));
        if (rate == rates.end()) throw SourceError(file, detail->line, "no campaign says how much");
        detail->text.replace(place, Rate.size(), inWords(rate->second));
    }
}

static void closeArchive(Sources& tables) {
    // The archive opens at the later of the two times, so never while either is still ahead.
    for (auto& [file, event] : tables["mstEvent"])
        event.add("materialOpenedAt", whole(std::max(event.number("endedAt"), event.number("finishedAt"))));
}

static void needRewards(Sources& tables) {
    constexpr int64_t ShowsPoints = 1 << 25; // beside its map; a tap on them opens the rewards
    std::set<int64_t> rewarding;
    for (auto& [file, tab] : tables["mstEventRewardScene"]) rewarding.insert(tab.number("eventId"));
    // Either a reward button or the flag for points leads to the rewards, and then at least one
    // tab must exist.
    for (auto& [file, event] : tables["mstEventDetail"])
        if ((event.number("rewardButtonImageId") || event.number("flag") & ShowsPoints) &&
            !rewarding.contains(event.number("eventId")))
            throw SourceError(file, event.line, "its rewards are an empty screen");
}
static void needGreetings(Sources& tables) {
    // A greeting counts only if event, slot and guide all match; the same guide in another slot
    // does not help.
    std::set<std::array<int64_t, 3>> greeting;
    for (auto& [file, row] : tables["mstEventVoicePlay"])
        greeting.insert({row.number("eventId"), row.number("slot"), row.number("guideImageId")});
    for (auto& [file, tab] : tables["mstEventRewardScene"])
        for (auto guide : tab.numbers("guideImageIds"))
            if (!greeting.contains({tab.number("eventId"), tab.number("slot"), guide}))
                throw SourceError(file, tab.line, std::to_string(guide) + " receives the player without a word");
}
// Those of others, and those that the server makes of its rows, lie in no file.
static bool isMadeElsewhere(const std::string& page) {
    return page.find("://") != page.npos || page == "boxGacha.html" || page == "summonDetail.html";
}
static void needPages(Sources& tables, const std::filesystem::path& pages) {
    // Without the folder of pages nothing is checked, so a build without it still goes through.
    if (!std::filesystem::exists(pages)) return;
    for (auto table : {"mstEvent", "mstBanner"})
        for (auto& [file, row] : tables[table]) {
            auto page = row.find("linkBody");
            // Only links that end in .html are taken for files; any other text in linkBody is left
            // alone.
            if (page && page->text.ends_with(".html") && !isMadeElsewhere(page->text) &&
                !std::filesystem::exists(pages / page->text))
                throw SourceError(file, page->line, "there is no page " + page->text);
        }
}

void addOfEvents(Sources& tables, const std::filesystem::path& pages) {
    openRunnersQuests(tables);
    addCheaperQuests(tables);
    tellRates(tables);
    closeArchive(tables);
    needRewards(tables);
    needGreetings(tables);
    needPages(tables, pages);
}
}
