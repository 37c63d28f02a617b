// The rows of the sample world, read as the client reads them.
#include "engine/core/content.h"
#include "engine/core/test_log.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/net/wire/compression.h"
#include "server/master_data.h"
#include <gtest/gtest.h>

namespace server {
struct SampleWorldTest : testing::Test {
    SampleWorldTest() {
        auto version = MasterData(engine::contentPath("served")).version();
        game::DataManager::Initialize();
        game::DataManager::load(
            game::wire::bunzip2(engine::readContent("served/MasterDataCachesOutput/" + version + "/data.bin")));
    }
};

TEST_F(SampleWorldTest, HasEveryConstantThatTheClientReadsAtItsStart) {
    takeLog();
    game::BalanceConfig::Initialize();
    EXPECT_EQ(takeLog(), "");
}
}
