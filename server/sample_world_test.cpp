// The rows of the sample world, read as the client reads them.
#include "engine/core/content.h"
#include "engine/core/test_log.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/stored_table.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/net/wire/compression.h"
#include "server/master_data.h"
#include "server/rules/summons.h"
#include "server/world.h"
#include <gtest/gtest.h>

namespace server {
constexpr int64_t WorldsEnd = 1'893'423'600; // the last hour of 2029

struct SampleWorldTest : testing::Test {
    MasterData master{engine::contentPath("served")};
    SampleWorldTest() {
        game::DataManager::Initialize();
        game::DataManager::load(game::wire::bunzip2(
            engine::readContent("served/MasterDataCachesOutput/" + master.version() + "/data.bin")));
    }
};

TEST_F(SampleWorldTest, HasEveryConstantThatTheClientReadsAtItsStart) {
    takeLog();
    game::BalanceConfig::Initialize();
    EXPECT_EQ(takeLog(), "");
}

// Of two rows with one key the client keeps the first, and whoever wrote the second wonders.
TEST_F(SampleWorldTest, HasEachRowOnce) {
    for (auto table : game::DataManager::tables()) {
        if (auto stored = dynamic_cast<game::StoredRows*>(table)) stored->makeAll();
        auto all = master.rows(table->getCacheName()).size();
        if (all) EXPECT_EQ(table->getEntityList().size(), all) << table->getCacheName();
    }
}

TEST_F(SampleWorldTest, HasAFieldForEveryBattle) {
    using namespace game;
    for (auto& phase : table<QuestPhaseMaster>().getEntitys()) {
        auto quest = table<QuestMaster>().getQuestEntity(phase->questId);
        if (!quest || quest->HasFlag(QuestEntity::Flag::NO_BATTLE, phase->phase)) continue;
        auto remap = table<ReprintStageMaster>().getEntityFromId(phase->questId, phase->phase, 1);
        EXPECT_TRUE(table<StageMaster>().getEntityFromId(remap ? remap->remapQuestId : phase->questId, phase->phase, 1))
            << quest->name;
    }
}

// On the map of an event that has ended nothing can be played, and each quest says how long it stays.
TEST_F(SampleWorldTest, ClosesQuestsWithTheirEvent) {
    constexpr int64_t withQuests = 12, inItsTime = 12;
    for (auto& war : master.rows("mstWar")) {
        auto event = master.find("mstEvent", war["eventId"]);
        if (event["type"] != withQuests) continue;
        for (auto& spot : master.all("mstSpot", {{"warId", war["id"]}})) {
            for (auto& quest : master.all("mstQuest", {{"spotId", spot["id"]}})) {
                EXPECT_LE(quest["closedAt"], event["endedAt"]) << quest.text("name");
                EXPECT_TRUE(master.find("mstQuestRelease", {{"questId", quest["id"]}, {"type", inItsTime}}))
                    << quest.text("name");
            }
        }
    }
}

// No result page tells what a quest without a battle brings: only its gift is shown.
TEST_F(SampleWorldTest, GivesNothingUnseenForStories) {
    constexpr int64_t withoutBattle = 2;
    for (auto& phase : master.rows("mstQuestPhase")) {
        auto quest = master.find("mstQuest", phase["questId"]);
        if (quest["flag"] & withoutBattle) EXPECT_EQ(phase["qp"] + phase["playerExp"], 0) << quest.text("name");
    }
}

TEST_F(SampleWorldTest, BringsMissionsOnEachOfItsDays) {
    std::set<int64_t> days[2]; // with weekly ones, with daily ones
    for (auto& mission : master.rows("mstEventMission"))
        for (auto day = mission["startedAt"] / 86400; mission["type"] / 2 == 1 && day * 86400 < mission["endedAt"];
             ++day)
            days[mission["type"] - 2].insert(day);
    for (auto day = World::FirstMorning / 86400; day * 86400 < WorldsEnd - 86400; ++day)
        EXPECT_TRUE(days[0].contains(day) && days[1].contains(day)) << day - World::FirstMorning / 86400;
}

// Whatever has a price can be paid: somebody gives, sells or drops each thing that a shop takes.
TEST_F(SampleWorldTest, GivesWhatItsShopsTake) {
    constexpr int64_t item = 2, goods = 1, qp = 1, stone = 2, mana = 3, friendPoint = 4, rareCrystal = 5;
    World world({});
    std::set<int64_t> had{qp, stone, friendPoint};
    auto give = [&](const Row& gift, const char* kind = "type") {
        if (gift[kind] == item) had.insert(gift["objectId"]);
    };
    for (auto& gift : master.rows("mstGift")) give(gift);
    for (auto& victory : master.rows("mstEventConquestReward")) give(victory, "objectType");
    for (auto& [who, drops] : world.sample("drops").members())
        for (auto& drop : drops.items()) give(Row(drop));
    for (auto& companion : master.rows("mstSvt")) {
        if (companion["sellMana"]) had.insert(mana);
        if (companion["sellRarePri"]) had.insert(rareCrystal);
    }
    auto shops = master.rows("mstShop");
    for (auto& shop : shops)
        if (shop["purchaseType"] == goods)
            for (auto id : shop.numbers("targetIds")) had.insert(id);
    for (auto& shop : shops)
        for (auto id : shop.numbers("itemIds"))
            EXPECT_TRUE(had.contains(id)) << shop.text("name") << " costs " << master.find("mstItem", id).text("name");
}

// What a summon's lines promise is whole, and nobody finds by luck what only a friend gives.
TEST_F(SampleWorldTest, SummonsHoldWhatTheySay) {
    World world({});
    auto expectWhole = [&](int64_t summon, int64_t variant) {
        double all = 0;
        for (auto& prize : prizesOf(world, summon, variant)) {
            all += prize.rate;
            constexpr int64_t keepsake = 4;
            EXPECT_FALSE(master.find("mstSvt", prize.id)["flag"] & keepsake) << prize.name;
        }
        EXPECT_NEAR(all, 100, 0.001) << summon << "/" << variant;
    };
    for (auto& summon : master.rows("mstGacha")) expectWhole(summon["id"], 0);
    for (auto& row : master.rows("mstGachaStoryAdjust")) expectWhole(row["gachaId"], row["adjustId"]);
    for (auto& row : master.rows("mstGachaSub")) expectWhole(row["gachaId"], row["adjustAddId"]);
}

// Players choose their party by the classes that a quest's board shows. And a rank that nobody knows would go
// unnoticed.
TEST_F(SampleWorldTest, ShowsTheClassesOfEachQuestsEnemies) {
    World world({});
    Row ranks(world.sample("ranks"));
    for (auto& phase : master.rows("mstQuestPhase")) {
        auto shown = phase.numbers("classIds"), met = phase.numbers("encountSvtIds");
        if (shown.empty()) continue;
        Row battle(world.sample("battles/" + std::to_string(phase["questId"])));
        if (auto waves = battle.value(std::to_string(phase["phase"])); waves.isArray()) {
            met.clear();
            for (auto& wave : waves.items())
                for (auto& enemy : wave.items()) {
                    met.push_back(Row(enemy)["svtId"]);
                    auto rank = Row(enemy).text("rank");
                    EXPECT_TRUE(rank.empty() || ranks.value(rank)) << rank;
                }
        }
        std::set<int64_t> classes;
        for (auto id : met) classes.insert(master.find("mstSvt", id)["classId"]);
        EXPECT_EQ(std::set<int64_t>(shown.begin(), shown.end()), classes) << "quest " << phase["questId"];
    }
}

// The map asks only the rows of a quest's release whether its time has come, the server its times.
TEST_F(SampleWorldTest, TakesQuestsOffTheMapWhenTheyEnd) {
    constexpr int64_t date = 12;
    for (auto& quest : master.rows("mstQuest")) {
        if (quest["openedAt"] <= World::FirstMorning && quest["closedAt"] >= WorldsEnd) continue;
        EXPECT_TRUE(master.find("mstQuestRelease", {{"questId", quest["id"]}, {"type", date}})) << quest.text("name");
    }
}

// Whoever grows as far as something says he may must find a row for each step: a curve that ends before its limit
// leaves him without strength, price or way on.
TEST_F(SampleWorldTest, HasARowForEachStepUpToEveryLimit) {
    std::set<std::string> gaps;
    auto reach = [&](const char* name, const char* owner, int64_t id, const char* step, int64_t from, int64_t to) {
        for (auto at = from; at <= to; ++at)
            if (!master.find(name, {{owner, id}, {step, at}}))
                gaps.insert(std::string(name) + ": " + owner + " " + std::to_string(id) + " ends before " + step + " " +
                            std::to_string(to));
    };
    for (int64_t lv = 1; lv <= master.constant("MAX_USER_LV"); ++lv)
        EXPECT_TRUE(master.find("mstUserExp", {{"lv", lv}})) << lv;
    for (auto& servant : master.rows("mstSvt")) {
        bool isEquip = servant["type"] == 6;
        if (servant["collectionNo"] <= 0 || !(servant["type"] <= 2 || isEquip)) continue;
        auto id = servant["id"], last = servant["limitMax"];
        reach("mstSvtLimit", "svtId", id, "limitCount", 0, last);
        auto limit = master.find("mstSvtLimit", {{"svtId", id}, {"limitCount", last}});
        auto cap = limit["lvMax"];
        for (auto& exceed : master.all("mstSvtExceed", {{"rarity", limit["rarity"]}}))
            if (!isEquip) cap = std::max(cap, limit["lvMax"] + exceed["addLvMax"]);
        reach("mstSvtExp", "type", servant["expType"], "lv", 1, cap);
        reach(isEquip ? "mstCombineQpSvtEquip" : "mstCombineQp", "rarity", limit["rarity"], "lv", 1, cap);
        reach("mstCombineMaterial", "id", servant["combineMaterialId"], "lv", 1, cap);
        if (isEquip) continue;
        if (servant["combineLimitId"])
            reach("mstCombineLimit", "id", servant["combineLimitId"], "svtLimit", 0, last - 1);
        if (servant["combineSkillId"]) reach("mstCombineSkill", "id", servant["combineSkillId"], "skillLv", 1, 9);
        if (servant["friendshipId"])
            reach("mstFriendship", "id", servant["friendshipId"], "rank", 0, servant["maxFriendshipRank"] - 1);
    }
    for (auto& equip : master.rows("mstEquip")) reach("mstEquipExp", "equipId", equip["id"], "lv", 1, equip["maxLv"]);
    for (auto& skill : master.rows("mstSkill")) reach("mstSkillLv", "skillId", skill["id"], "lv", 1, skill["maxLv"]);
    for (auto& device : master.rows("mstTreasureDevice"))
        reach("mstTreasureDeviceLv", "treaureDeviceId", device["id"], "lv", 1, device["maxLv"]);
    EXPECT_EQ(gaps, std::set<std::string>());
}
}
