// Which sequence a device plays, what it turns into, and what a charge raises.
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/data_vals.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_detail.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

// A device with id 7 and the plain sequence 50, so that a result of 7 or 50 below shows that the
// script gave nothing.
static Ref<TreasureDvcEntity> device(const char* script) {
    auto row = make<TreasureDvcEntity>();
    row->id = 7;
    row->seqId = 50;
    row->script = engine::json::parse(script);
    return row;
}

TEST(TreasureDevice, DrawsItsSequenceOnce) {
    // Only the third sequence has a weight above 0, which makes the draw certain: 103.
    auto row = device(R"({"randomSeqIds_3":[101,102,103],"randomWeights_3":[0,0,5],"groupSeqIDs_3":[7,8]})");
    EXPECT_TRUE(row->IsRandomTD());
    // The script has no list for limit 1, so the plain sequence is the result, and it is kept like
    // a drawn one.
    EXPECT_EQ(row->getRandomSeqIdEachLimit(1), 50);
    EXPECT_EQ(row->getRandomSeqIdEachLimit(3), 50); // the first choice holds
    row->resetCacheRandomSeqId();
    EXPECT_EQ(row->getRandomSeqIdEachLimit(3), 103);
    // 103 stands at index 2, while the group list ends at index 1.
    EXPECT_EQ(row->getCacheGroupId(), -1); // its place is beyond the groups
    // A lone sequence is chosen even with a weight of 0.
    EXPECT_EQ(device(R"({"randomSeqIds":[101],"randomWeights":[0],"groupSeqIDs":[7]})")->getRandomSeqIdEachLimit(2),
              101);
    // An empty list falls back to the plain sequence.
    EXPECT_EQ(device(R"({"randomSeqIds":[],"randomWeights":[]})")->getRandomSeqIdEachLimit(2), 50);
}

TEST(TreasureDevice, TurnsIntoAnotherByCard) {
    auto row = device(R"({"tdTypeChangeIDs":[501,502,503],"tdTypeChangeIDs_4":[601,602,603],"limitSeqId_2":9})");
    // Card types count from 1, so type 2 takes the second id. Limit 1 has no list of its own and
    // uses the one without a suffix.
    EXPECT_EQ(row->getTDTypeChangeIdEachLimit(1, 2), 502);
    EXPECT_EQ(row->getTDTypeChangeIdEachLimit(4, 3), 603);
    EXPECT_EQ(device("{}")->getTDTypeChangeIdEachLimit(1, 2), 7);
    EXPECT_EQ(row->getSeqId(2), 9);
    EXPECT_EQ(row->getSeqId(3), 50);
    // An effectFlag of 0 counts as support. The value 3 below has both attack bits set, and the
    // attack on all wins.
    EXPECT_EQ(row->GetEffectFlag(), TreasureDvcEntity::EffectFlag::SUPPORT);
    row->effectFlag = 3;
    EXPECT_EQ(row->GetEffectFlag(), TreasureDvcEntity::EffectFlag::ATTACK_ENEMY_ALL);
}

TEST(TreasureDevice, ValuesGrowWithTheCharge) {
    TestTables tables;
    auto& levels = tables.fill<TreasureDvcLvMaster>(R"([{"treaureDeviceId":7,"lv":1,"gaugeCount":2,"detailId":3,
        "svals":["[1]"],"svals2":["[2]"],"svals3":["[3]"],"svals4":[],"svals5":["[5,-6]"]}])");
    auto level = levels.getEntityFromId(7, 1);
    std::string first;
    // -5 / 100 is 0 and is raised to the first column, 199 / 100 is still 1, and 1000 / 100 = 10
    // is lowered to the fifth.
    for (int32_t gauge : {-5, 100, 199, 200, 299, 300, 500, 1000}) first += level->getDataValsList(gauge)[0]->svals();
    EXPECT_EQ(first, "[1][1][1][2][2][3][5,-6][5,-6]");
    // 450 picks svals4, which is present but empty: no entries, unlike an absent list.
    EXPECT_EQ(level->getDataValsList(450).size(), 0u);
    EXPECT_EQ(level->getValues(500), (List<List<int32_t>>{{5, -6}}));
    // Now the list is absent. getValues reads the texts anew on each call, so it sees the change
    // although this column has been parsed before.
    level->svals4 = {};
    EXPECT_EQ(level->getValues(450), (List<List<int32_t>>{{0, 0, 0, 0, 0}}));

    tables.fill<TreasureDvcDetailMaster>(R"([{"id":3,"detail":"Burns {0}","detailShort":"B"}])");
    tables.fill<TreasureDvcMaster>(R"([{"id":7,"name":"Sun","maxLv":5}])");
    LocalizationManager::SetTextData(
        {R"({"UNKNOWN_NAME":"?","NP_NAME":"<{0}>","NP_NAME_LEVEL":"<{0} {1}>","LEVEL_INFO":"L{0}"})"});
    std::string name, explanation;
    int32_t maxLv, gauges;
    auto row = table<TreasureDvcMaster>().getEntityFromId(7);
    EXPECT_TRUE(row->getEffectExplanation(name, explanation, maxLv, gauges, 1));
    // The end "L12" is level 1 followed by the gauge count 2.
    EXPECT_EQ(name + explanation + std::to_string(gauges), "<Sun 1>Burns L12");
    // Level 0 has no row, so the name comes without a level, the explanation is the unknown name
    // and the count is 0.
    EXPECT_FALSE(row->getEffectExplanation(name, explanation, maxLv, gauges, 0));
    EXPECT_EQ(name + explanation + std::to_string(gauges), "<Sun>?0");
    EXPECT_EQ(level->getDetail(0), "Burns ");

    auto info = make<TreasureDvcInfo>();
    EXPECT_TRUE(info->Equals(nullptr));
    info->id = 7;
    EXPECT_EQ(info->GetName(), "<Sun>");
}
