/*
 * Takes one stored table through loading, single requests, a reply, reloading and damaged data.
 * The steps build on each other: the row counts depend on which rows were asked for or changed
 * before.
 */
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

// As the master data holds them: the charge, the level, the skill.
static std::string records(std::initializer_list<std::array<char, 3>> rows) {
    std::string list;
    // One record of the list: its tag, the length 6, then three pairs of tag and value. {7, 2, 5}
    // gives 0a 06 08 05 20 02 40 07. Values must stay below 128 to fit one byte.
    for (auto [skill, level, charge] : rows) list += {'\x0a', 6, '\x08', charge, '\x20', level, '\x40', skill};
    return list;
}

TEST(StoredTables, MakeARowWhenSomebodyAsksForIt) {
    TestTables tables;
    auto& levels = table<SkillLvMaster>();
    auto list = records({{7, 2, 5}, {7, 1, 8}, {7, 1, 9}, {3, 1, 4}});
    auto load = [&] { levels.take(levels.read(list, StoredRecords::keep(list))); };
    load();
    EXPECT_TRUE(levels.getEntityList().empty());
    auto first = levels.getEntityFromId(7, 1);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->chargeTurn, 8) << "the first row of a key stays";
    EXPECT_EQ(levels.getEntityFromId(7, 1), first);
    EXPECT_FALSE(levels.getEntityFromId(7, 3));
    EXPECT_EQ(levels.getEntityList().size(), 1u);

    // Replies change rows that nobody has asked for yet, too.
    DataManager::updateJsonData(json::parse(R"({"updated":{"mstSkillLv":[{"skillId":7,"lv":2,"chargeTurn":1}]},
                                                "deleted":{"mstSkillLv":[{"skillId":3,"lv":1}]}})"));
    // The row from the reply must win over the record with charge 5 that is still in the list.
    EXPECT_EQ(levels.getEntityFromId(7, 2)->chargeTurn, 1);
    EXPECT_FALSE(levels.getEntityFromId(3, 1));
    EXPECT_EQ(levels.rows().size(), 2u);

    load();
    // Loading drops what the reply changed, so the three different keys of the four records are
    // back.
    EXPECT_EQ(levels.getEntitys().size(), 3u);
    EXPECT_THROW(levels.read("\x0a\x06\x08", {}), WireError);
    // The keys are read from the intact list, but later fetches give 3 bytes where a record has 6
    // and the list 32.
    levels.take(levels.read(list, [](uint64_t, size_t) { return std::string("cut"); }));
    EXPECT_THROW(levels.getEntityFromId(7, 1), WireError);
    EXPECT_THROW(levels.rows(), WireError);
}
