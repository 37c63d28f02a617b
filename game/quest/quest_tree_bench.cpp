// What the hub asks after every change: whether each of 6,000 quests in 60 wars is open, and the whole tree anew.
#include "game/common/format_text.h"
#include "game/quest/test_hub.h"
#include "game/userdata/test_player.h"
#include <benchmark/benchmark.h>

using namespace game;

// Gives 60 * 20 = 1,200 places and 1,200 * 5 = 6,000 quests. QuestsPerSpot may not exceed the
// number of entries in further below, which is indexed by the quest's position at its place.
static constexpr int32_t Wars = 60, Spots = 20, QuestsPerSpot = 5;

// Rows of one table, written one by one.
class Rows {
public:
    explicit Rows(const char* table) : text_(std::string("\"") + table + "\":[") {}
    template<class... A> void add(const char* columns, A... values) {
        // The braces of a row and the comma before all but the first are added here, so columns
        // holds nothing but the fields.
        text_ += (isEmpty_ ? "{" : ",{") + formatText(columns, values...) + "}";
        isEmpty_ = false;
    }
    // The table is handed over only when the object dies. In fillTables() that is at its closing
    // brace, so nothing there may rely on the rows already being in place.
    ~Rows() { TestPlayer::rows(text_ + "]"); }

private:
    std::string text_;
    bool isEmpty_ = true;
};

// Each war opens after the one before it. Two thirds of the quests were played. Besides the quest before it and its
// time, a quest waits for a servant, an item, an event or a group of quests.
static void fillTables() {
    DataManager::Initialize();
    // Static, so that the player outlives this call and is shared by both benchmarks.
    static TestPlayer player;
    Rows wars("mstWar"), maps("mstMap"), spots("mstSpot"), roads("mstSpotRoad"), quests("mstQuest");
    Rows phases("mstQuestPhase"), releases("mstQuestRelease"), groups("mstQuestGroup"), events("mstEvent");
    Rows played("userQuest"), servants("userSvtCollection"), items("userItem");
    for (int32_t i = 1; i <= 300; ++i)
        servants.add(R"("userId":100,"svtId":{0},"status":2,"maxLv":{1},"maxLimitCount":4,"friendshipRank":5)", i,
                     i % 80 + 10);
    for (int32_t i = 1; i <= 200; ++i) items.add(R"("userId":100,"itemId":{0},"num":{1})", i, i % 7);
    int32_t quest = 0;
    for (int32_t war = 1; war <= Wars; ++war) {
        // Quests are numbered through all wars, 100 to a war, so the last quest of war 2 is 200.
        wars.add(R"("id":{0},"flag":{1},"priority":{0},"eventId":{0},"lastQuestId":{2})", war, war % 3 ? 130 : 34,
                 war * Spots * QuestsPerSpot);
        events.add(R"("id":{0},"type":12,"openType":1,"startedAt":1,"endedAt":4000000000,"finishedAt":4000000000)",
                   war);
        maps.add(R"("id":{0},"warId":{0})", war);
        for (int32_t spot = war * 100; spot < war * 100 + Spots; ++spot) {
            // At this point quest is still the last one of the place before: place 101 names quest
            // 5, and place 200, the first of war 2, names quest 100. The very first place has none
            // before it and names quest 1.
            spots.add(R"("id":{0},"warId":{1},"mapId":{1},"dispCondType1":2,"dispTargetId1":{2},"dispCondType2":1,)"
                      R"("activeCondType":1)",
                      spot, war, std::max(quest, 1));
            roads.add(
                R"("id":{0},"mapId":{1},"dispCondType":2,"dispTargetId":{2},"dispCondType2":1,"activeCondType":1)",
                spot, war, std::max(quest, 1));
            for (int32_t i = 0; i < QuestsPerSpot; ++i) {
                ++quest;
                quests.add(R"("id":{0},"type":{1},"spotId":{2},"priority":{0},"afterClear":3,"openedAt":1,)"
                           R"("noticeAt":1,"closedAt":2000000000)",
                           quest, i % 3 + 1, spot);
                for (int32_t phase = 1; phase <= 3; ++phase) phases.add(R"("questId":{0},"phase":{1})", quest, phase);
                releases.add(R"("questId":{0},"type":1,"targetId":{1},"closedMessageId":1)", quest, quest - 1);
                releases.add(R"("questId":{0},"type":12)", quest);
                struct {
                    int32_t kind, target, value;
                } further[] = {
                    {6, quest % 300 + 1, 50}, {2, quest % 200 + 1, 3}, {11, war, 0}, {26, war, 50}, {8, 7, 0}};
                auto& wait = further[i];
                releases.add(R"("questId":{0},"type":{1},"targetId":{2},"value":{3},"imagePriority":1)", quest,
                             wait.kind, wait.target, wait.value);
                groups.add(R"("questId":{0},"type":2,"groupId":{1})", quest, war);
                // Quests 1 and 2 are played, 3 is not, and so on: 4,000 of the 6,000 have a row.
                if (quest % 3)
                    played.add(R"("userId":100,"questId":{0},"questPhase":3,"clearNum":1,"challengeNum":1)", quest);
            }
        }
    }
}

static void AskForEveryQuest(benchmark::State& state) {
    fillTables();
    enterHub();
    auto& tree = QuestTree::Instance();
    int64_t open = 0;
    for (auto _ : state) {
        // Starts over in each round, so the counter tells the open quests of one pass and not the
        // sum of all rounds.
        open = 0;
        for (auto& node : tree.mfGetQuestInfoListP())
            open += tree.CheckQuestOpen(node->GetMine(), node, node->GetWarID()) == QuestTree::DispType::Normal;
    }
    state.counters["quests"] = double(tree.mfGetQuestInfoListP().size());
    state.counters["open"] = double(open);
}
BENCHMARK(AskForEveryQuest)->Unit(benchmark::kMillisecond);

static void BuildTheTree(benchmark::State& state) {
    fillTables();
    for (auto _ : state) {
        // A tree is kept while the tables stand still, so without a change in each round the later
        // ones would time no build.
        TestPlayer::rows(R"("userGame":[])"); // any change
        enterHub();
    }
    state.counters["quests"] = double(QuestTree::Instance().mfGetQuestInfoListP().size());
}
BENCHMARK(BuildTheTree)->Unit(benchmark::kMillisecond);
