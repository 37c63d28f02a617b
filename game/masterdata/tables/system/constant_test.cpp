/*
 * Checks how constants answer when they are missing or malformed, and how BalanceConfig draws on
 * them. Each test loads a small set of tables from JSON and then asks. The second test loads
 * twice: it first shows values taken from the data, then empties the tables and shows that
 * Initialize leaves earlier values in place.
 */
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include <gtest/gtest.h>

using namespace game;

static void constants(const char* section) {
    DataManager::updateJsonData(engine::json::parse(std::string(R"({"replaced":)") + section + "}"));
}

TEST(Constants, MissingOnesHaveTheirAnswers) {
    constants(
        R"({"mstConstant":[{"name":"A","value":1500}],"mstConstantStr":[{"name":"L","value":"1, -2,3"},{"name":"V","value":"a,b/c"},{"name":"E","value":""}]})");
    auto& text = table<ConstantStrMaster>();
    EXPECT_EQ(ConstantMaster::getValue("A"), 1500);
    EXPECT_EQ(ConstantMaster::getValue("B"), -1);
    EXPECT_FLOAT_EQ(ConstantMaster::getRateValue("A"), 1.5f);
    EXPECT_EQ(text.GetValueArray("L"), (List<int32_t>{1, -2, 3}));
    EXPECT_FALSE(text.GetValueArray("M"));
    // The constant exists here, so its empty text is parsed and throws, unlike the missing M.
    EXPECT_THROW(text.GetValueArray("E"), std::invalid_argument);
    EXPECT_EQ(text.GetFloat("V", 2), 2);
    EXPECT_EQ(text.GetVoiceList(text.getEntityFromKey("V"))[0][1], "b");
    EXPECT_TRUE(text.ExistValueArray("L", -2));
}

TEST(Constants, BalanceKeepsWhatTheLastLoadGave) {
    constants(
        R"({"mstConstant":[{"name":"MAX_QP","value":9},{"name":"SUPPORT_DECK_MAX","value":3},{"name":"FOLLOW_NUM","value":7},{"name":"BP_EXPRESSION","value":5}],
                  "mstConstantLong":[{"name":"MAX_EVENT_POINT","value":5000000000}],"mstConstantStr":[{"name":"SCENARIO_SPEED_LOW","value":"0.25"},{"name":"EVENT_BOARD_GAME_MAP_ID_LIST","value":"3,x"}]})");
    BalanceConfig::Initialize();
    EXPECT_EQ(BalanceConfig::QpMax, 9);
    // The 3 from the data arrives as 27, so this value is derived and not copied.
    EXPECT_EQ(BalanceConfig::SupportMemberMax, 27);
    EXPECT_EQ(BalanceConfig::ServerTimeOverLimit, 3600);
    EXPECT_EQ(BalanceConfig::BpExpresssionType, 1);
    // Here an unreadable piece becomes 0, where GetValueArray would throw.
    EXPECT_EQ(BalanceConfig::EventBoardGameMapIdList, (List<int32_t>{3, 0}));
    constants(R"({"mstConstant":[],"mstConstantLong":[],"mstConstantStr":[]})");
    BalanceConfig::Initialize();
    EXPECT_EQ(BalanceConfig::QpMax, 9);
    EXPECT_EQ(BalanceConfig::FollowNum, 7);
    // Too large for 32 bits, hence the wide table.
    EXPECT_EQ(BalanceConfig::UserPointEventMax, 5000000000);
    EXPECT_EQ(BalanceConfig::ScenarioSpeedLow, 0.25f);
    // Neither load holds these numbers, so they are built in.
    EXPECT_EQ(BalanceConfig::EventBoardGameDiceButtonPostion, (List<int32_t>{0, -59, -500}));
}
