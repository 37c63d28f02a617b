// What the screens ask of 2,000 owned cards each time the player sorts or filters them.
#include "game/common/format_text.h"
#include "game/masterdata/balance_config.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_servant.h"
#include <algorithm>
#include <benchmark/benchmark.h>
#include <unordered_set>

using namespace game;

// Times one full refresh of a card list: gather what each owned card is sorted and filtered by,
// drop the unwanted cards, order the rest. The tables are filled once, ahead of the timed loop,
// with JSON text in which {0} is the row number from 1, {1} a number that cycles through 1 to 300,
// and {2} the row number modulo 5. The getters run inside the loop, so their cost is part of the
// result.
static std::string rows(const char* table, int32_t count, const char* columns) {
    std::string text = formatText("\"{0}\":[", table);
    for (int32_t i = 1; i <= count; ++i)
        text += (i > 1 ? ",{" : "{") + formatText(columns, i, i % 300 + 1, i % 5) + "}";
    return text + "]";
}

// Everything by which a card is sorted or filtered.
struct Card {
    // Kept because the sort reads the level from the row; the other sort keys are copied out once,
    // so comparing calls no getters.
    Ref<UserServantEntity> row;
    int32_t cost, rarity, levelMax, classId, friendship, frame, deviceIcon, collectionNo, skillLevels, copies;
    bool isNew, isLocked, isMarked, isInParty, isHighest;
};

static void SortAndFilterOwnedServants(benchmark::State& state) {
    DataManager::Initialize();
    TestPlayer player;
    BalanceConfig::DeckMax = 10;
    player.rows(rows("mstSvt", 300,
                     R"("id":{0},"baseSvtId":{0},"type":1,"classId":{2},"cost":{2},"limitMax":4,"collectionNo":{0})"));
    player.rows(rows("mstSvtLimit", 300, R"("svtId":{0},"limitCount":4,"rarity":{2},"lvMax":80)"));
    // Card 1 is of servant 2, card 300 of servant 1: each servant has six or seven copies to
    // count.
    player.rows(
        rows("userSvt", 2000, R"("id":{0},"userId":100,"svtId":{1},"limitCount":4,"lv":{1},"treasureDeviceLv1":{2})"));
    player.rows(rows("userSvtCollection", 300, R"("userId":100,"svtId":{0},"status":2,"friendshipRank":{2})"));
    player.rows(rows(
        "userDeck", 10,
        R"("id":{0},"userId":100,"deckNo":{0},"deckInfo":{"svts":[{"id":1,"userSvtId":{1}},{"id":2,"userSvtId":{2}}]})"));
    // Odd ids become seen, so that IsNew meets both cases.
    for (auto& row : table<UserServantMaster>().rows()) {
        if (row.id % 2) row.SetOld();
    }
    for (auto _ : state) {
        List<int64_t> inParties, equips;
        table<UserDeckMaster>().getPartyList(inParties, equips, 100);
        std::unordered_set<int64_t> members(inParties.begin(), inParties.end());
        std::vector<Card> cards;
        for (auto& row : table<UserServantMaster>().getList()) {
            auto skills = row->getSkillLevelList();
            cards.push_back({row, row->getCost(), row->getRarity(), row->getLevelMax(), row->getSvtClassId(),
                             row->getFriendshipRank(), row->getFrameType(), row->getTreasureDeviceLevelIcon(),
                             row->getCollectionNo(), skills[0] + skills[1] + skills[2],
                             table<UserServantMaster>().GetServantHavingCount(row->svtId, false), row->IsNew(),
                             row->IsLock(), row->IsChoice(), members.contains(row->id), row->isLevelMax()});
        }
        std::erase_if(cards, [](auto& card) { return card.rarity == 1 || card.isLocked; });
        // Highest first. Cards 1 and 301 tie in all four keys, and the stable sort keeps them in
        // the order of getList.
        std::ranges::stable_sort(cards, std::ranges::greater(), [](auto& card) {
            return std::tuple(card.rarity, card.classId, card.row->lv, card.collectionNo);
        });
        benchmark::DoNotOptimize(cards.data());
        state.counters["shown"] = double(cards.size());
    }
}
BENCHMARK(SortAndFilterOwnedServants)->Unit(benchmark::kMillisecond);
