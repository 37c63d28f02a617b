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
#include <gtest/gtest.h>

namespace server {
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
}
