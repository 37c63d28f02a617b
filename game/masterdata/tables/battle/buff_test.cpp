/*
 * Checks buff settings on three rows: one with a full script, one with an empty script and one
 * with none, because the last two can give different answers. It also covers icon names, the
 * collected effect ids and the trait check that ends a delayed buff. The localized text is set up
 * before the default is asked for.
 */
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

TEST(Buffs, SettingsAndTheirDefaults) {
    TestTables tables;
    auto& buffs = tables.fill<BuffMaster>(R"([
        {"id":1,"type":9,"iconId":5,"effectId":12,"script":{"extendLowerLimit":300,"HP_LOWER":500,"checkIndvType":3,
         "gutsText":"Up!","avoidanceText":"Missed"}},
        {"id":2,"type":76,"iconId":1234,"effectId":12,"ckSelfIndv":[8],"script":{}},
        {"id":3,"effectId":7}])");
    LocalizationManager::SetTextData({R"({"BATTLE_DEFAULT_GUTS_TEXT":"Guts"})"});
    // Rows 1 and 2 share effect 12, which must be listed once.
    EXPECT_EQ(buffs.StateEffectIdArray(), (List<int32_t>{12, 7}));
    EXPECT_EQ(buffs.GetScriptStr(1, BuffMaster::KEY_AVOIDANCE_TEXT, "-"), "Missed");
    // A row without the key and an id without a row both end at the caller's fallback.
    EXPECT_EQ(buffs.GetScriptStr(2, BuffMaster::KEY_AVOIDANCE_TEXT, "-"), "-");
    EXPECT_EQ(buffs.GetScriptStr(9, BuffMaster::KEY_AVOIDANCE_TEXT, "-"), "-");

    auto one = buffs.getEntityFromId(1), two = buffs.getEntityFromId(2), three = buffs.getEntityFromId(3);
    EXPECT_EQ(one->getIconName(), "bufficon_005");
    EXPECT_EQ(two->getIconName(), "bufficon_1234");
    // The script stores the limit as a positive number, and the getter turns its sign.
    EXPECT_EQ(one->GetExtendLowerLimit(), -300);
    EXPECT_EQ(one->getGutsText(), "Up!");
    EXPECT_EQ(two->getGutsText(), "Guts");
    EXPECT_FALSE(two->GetMotionName());
    EXPECT_EQ(three->GetMotionName(), ""); // a row without any script
    // Starts at a value that no check expects, so both writes below can be seen, including the 0
    // for the missing key.
    int32_t value = 9;
    EXPECT_TRUE(one->isCondition(BuffList::CONDITIONS::HP_LOWER, value));
    EXPECT_EQ(value, 500);
    EXPECT_FALSE(one->isCondition(BuffList::CONDITIONS::HP_HIGHER, value));
    EXPECT_EQ(value, 0);
    EXPECT_TRUE(one->isConditions());
    EXPECT_FALSE(three->isConditions());

    using Check = BuffEntity::CheckIndvType;
    EXPECT_EQ(one->getCheckIndvType(), Check::BOTH_AND_TYPE);
    EXPECT_EQ(two->getCheckIndvType(), Check::OR_TYPE);
    // With no checkIndvType set, the default follows the type, so changing the type alone changes
    // the answer.
    three->type = int32_t(BuffList::TYPE::AVOIDANCE_INDIVIDUALITY);
    EXPECT_EQ(three->getCheckIndvType(), Check::BOTH_OR_TYPE);

    // Row 2 checks trait 8: an absent list passes, one containing 8 passes, and an empty one
    // fails. Row 1 is of another type and fails even without a list.
    EXPECT_TRUE(two->isEndAct({}));
    EXPECT_TRUE(two->isEndAct({3, 8}));
    EXPECT_FALSE(two->isEndAct(orEmpty(List<int32_t>())));
    EXPECT_FALSE(one->isEndAct({}));
}
