/*
 * Checks the player's tables against small JSON replies that TestPlayer loads, mostly at the
 * borders where a result changes. Player 100 is the signed-in one, and rows of player 7 show which
 * calls keep to one player and which don't. Times are set relative to serverTime(), and the
 * BalanceConfig values that a case depends on are set before the calls that read them. The tables
 * are shared through table<>(), so each test that loads rows creates its TestPlayer first.
 */
#include "game/common/kinds/gift.h"
#include "game/masterdata/balance_config.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_account.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_present_box.h"
#include <gtest/gtest.h>

using namespace game;

TEST(Player, PointsRefillWithTime) {
    BalanceConfig::UerGameActRecoverCost = 300;
    UserGameEntity player;
    player.actMax = 140;
    player.carryOverActPoint = 7;
    // With an interval of 300, 1000 seconds are 4 begun intervals, so 4 of 140 points are missing
    // and the next comes in 100. 900 divides evenly and must wait a full 300. At 0 and below the 7
    // carried over are added to 140, and 100000 seconds would need 334 points, more than the
    // maximum, so 0 are left.
    struct {
        int64_t fullIn;
        int32_t act;
        int64_t next;
    } cases[] = {{1000, 136, 100}, {900, 137, 300}, {1, 139, 1}, {0, 147, 0}, {-50, 147, 0}, {100000, 0, 100}};
    for (auto& each : cases) {
        // The getters read serverTime() again, so the expected numbers hold as long as it still
        // gives the same second.
        player.actRecoverAt = serverTime() + each.fullIn;
        EXPECT_EQ(player.getAct(), each.act) << each.fullIn;
        EXPECT_EQ(player.getActNextRecoverTime(), each.next) << each.fullIn;
        EXPECT_EQ(player.getActAllRecoverTime(), std::max<int64_t>(each.fullIn, 0));
        EXPECT_EQ(player.IsNeedRecoverAct(), each.fullIn > 0);
    }
    BalanceConfig::UerGameActRecoverCost = 0; // not loaded yet
    player.actRecoverAt = serverTime() + 50;
    // Without an interval nothing can be divided: the points count as full, and the wait for the
    // next is the whole rest.
    EXPECT_EQ(player.getBaseAct(), 140);
    EXPECT_EQ(player.getActNextRecoverTime(), 50);
}

TEST(Player, LevelsAndExperience) {
    TestPlayer player;
    BalanceConfig::UserLevelMax = 3;
    player.rows(R"("mstConstant":[{"name":"MAX_USER_LV","value":3}],
                   "mstUserExp":[{"lv":1,"exp":1000},{"lv":2,"exp":3000},{"lv":3,"exp":6000}],
                   "userGame":[{"userId":100,"lv":2,"exp":1500,"getPay":"3,,5","flag":4096}])");
    auto& levels = table<UserExpMaster>();
    // 999 and 1000 lie on both sides of the end of level 1, 5999 is the last value before the end
    // of level 3, and 10000 is beyond the curve and stays at its last level.
    for (auto [exp, level] : {std::pair(999, 1), {1000, 2}, {5999, 3}, {10000, 3}})
        EXPECT_EQ(levels.getLevel(exp, 1), level) << exp;
    // The start is above the highest level 3, so no row is looked at and the start comes back.
    EXPECT_EQ(levels.getLevel(0, 5), 5);

    auto self = UserGameMaster::getSelfUserGame();
    ASSERT_TRUE(self);
    int64_t gained, missing;
    float bar;
    EXPECT_TRUE(self->getExpInfo(gained, missing, bar));
    // Level 2 runs from 1000 to 3000, and the player has 1500.
    EXPECT_EQ(gained, 500);
    EXPECT_EQ(missing, 1500);
    EXPECT_FLOAT_EQ(bar, 0.25f);
    // Equal to UserLevelMax, which ends the call before any row is read.
    self->lv = 3;
    EXPECT_FALSE(self->getExpInfo(gained, missing, bar));
    EXPECT_FLOAT_EQ(bar, 1);
    // Raised so that level 4 passes the first check and the missing row itself is met; the result
    // must still be a full bar.
    BalanceConfig::UserLevelMax = 9;
    self->lv = 4; // further than the curve reaches
    EXPECT_FALSE(self->getExpInfo(gained, missing, bar));
    EXPECT_EQ(std::pair(missing, bar), std::pair(int64_t(0), 1.0f));
    EXPECT_EQ(self->mainSupportDeckId, 1); // the reply was silent
    // 6144 is 4096 + 2048, and the player has only 4096: one common bit is enough.
    EXPECT_TRUE(self->HasFlag(6144));
    EXPECT_EQ(self->getPey(), (std::vector<std::string>{"3", "5"}));
    player.rows(R"("userGame":[{"userId":7}])");
    // The row of player 7 must not be taken for the signed-in player's.
    EXPECT_FALSE(UserGameMaster::getSelfUserGame());
}

TEST(Player, ItemsShopsAndSummons) {
    TestPlayer player;
    player.rows(
        R"("userItem":[{"userId":100,"itemId":1,"num":5},{"userId":100,"itemId":2,"num":0},{"userId":7,"itemId":1,"num":9}],
        "userShop":[{"userId":100,"shopId":7,"updatedAt":9},{"userId":100,"shopId":3,"updatedAt":9},{"userId":100,"shopId":1,"updatedAt":8}],
        "userGacha":[{"userId":100,"gachaId":4,"num":0},{"userId":100,"gachaId":5,"num":1}],
        "combineExp":[{"userSvtIds":[5,-1]},{"userSvtIds":[8]}])");
    auto& items = table<UserItemMaster>();
    // Counts rows and not pieces: item 2 with num 0 counts, the row of player 7 doesn't.
    EXPECT_EQ(items.getSum(100), 2);
    EXPECT_EQ(items.getEntityFromId(100, 3)->num, 0);
    // The zero row made for item 3 must not have entered the table.
    EXPECT_EQ(items.rows().size(), 3u);
    EXPECT_FALSE(items.getEntityFromIdNull(100, 3));
    // Shops 7 and 3 share the latest time 9, and the lower id wins.
    EXPECT_EQ(table<UserShopMaster>().getLastPurchaseEntity()->shopId, 3);
    // A row alone isn't a draw; its num must be above 0.
    EXPECT_FALSE(table<UserGachaMaster>().checkIsDrawGroupSummon(4));
    EXPECT_TRUE(table<UserGachaMaster>().checkIsDrawGroupSummon(5));
    auto& exchange = table<UserCombineExpMaster>();
    // The -1 is passed over, and 8 from the later row replaces 5.
    EXPECT_EQ(exchange.GetUserSvtId(), 8);
    // Rows without a key come whole or not at all.
    DataManager::updateJsonData(engine::json::parse(R"({"updated":{"combineExp":[{"userSvtIds":[9]}]}})"));
    EXPECT_EQ(exchange.GetUserSvtId(), 8);
}

TEST(Player, PresentsExpire) {
    TestPlayer player;
    auto now = serverTime();
    auto at = [&](int64_t time) { return std::to_string(now + time); };
    // Present 1 is exactly 1000 seconds old and has run out, while present 2 at 999 is still
    // valid.
    BalanceConfig::PresentBoxValidTime = 1000;
    player.rows(R"("mstItem":[{"id":1,"name":"A","endedAt":)" + at(50) + R"(},{"id":2,"endedAt":)" + at(0) +
                R"(},{"id":3,"endedAt":0}],
        "userPresentBox":[{"receiveUserId":100,"presentId":1,"giftType":3,"num":12345,"createdAt":)" +
                at(-1000) + R"(},
            {"receiveUserId":100,"presentId":2,"giftType":3,"num":12345,"createdAt":)" +
                at(-999) + R"(},
            {"receiveUserId":100,"presentId":3,"giftType":3,"flag":4,"createdAt":1},
            {"receiveUserId":100,"presentId":4,"giftType":2,"objectId":1,"createdAt":)" +
                at(-5) + R"(},
            {"receiveUserId":100,"presentId":5,"giftType":2,"objectId":2,"createdAt":)" +
                at(-5) + R"(},
            {"receiveUserId":100,"presentId":7,"giftType":2,"objectId":3,"createdAt":)" +
                at(-5) + R"(},
            {"receiveUserId":7,"presentId":6,"giftType":2,"objectId":2,"createdAt":)" +
                at(-5) + R"(}],
        "userPresentHistory":[{"id":1,"giftType":2,"createdAt":5},{"id":2,"giftType":1,"createdAt":5},{"id":3,"createdAt":9}])");
    auto& box = table<UserPresentBoxMaster>();
    auto ids = [](auto&& presents) {
        std::vector<int64_t> ids;
        for (auto& each : presents) ids.push_back(each->presentId);
        return ids;
    };
    // Present 5 is gone because its item ends at this very second, and 6 is another player's.
    // Present 4 has 50 seconds left, the item of 7 has endedAt 0 and so no end, and 3 stays
    // through its flag although it is very old.
    EXPECT_EQ(ids(box.getVaildList(100)), (std::vector<int64_t>{2, 3, 4, 7})) << "what has no end stays";
    // Of the three ids asked for, 5 has run out. The order is checked too, and it isn't that of
    // the full list.
    EXPECT_EQ(ids(box.getVaildList(100, List<int64_t>{2, 4, 5})), (std::vector<int64_t>{4, 2}));
    // An empty choice means no presents, not all of them.
    EXPECT_TRUE(box.getVaildList(100, List<int64_t>::empty()).empty());
    int32_t count;
    bool hasLimited;
    box.getValidItemInfo(100, count, hasLimited);
    EXPECT_EQ(count, 4);
    EXPECT_TRUE(hasLimited);
    // These are presents 5 and 6.
    EXPECT_EQ(box.GetCount(2, 2), 2); // expired ones and other players' too
    EXPECT_EQ(UserPresentBoxEntity::GetCountText(3, nullptr, 12345), "+12,345");
    EXPECT_EQ(UserPresentBoxEntity::GetCountText(1, nullptr, 3), "×3");
    std::vector<int64_t> history;
    for (auto& row : table<UserPresentHistoryMaster>().GetEntityList()) history.push_back(row->id);
    // Newest first; rows 1 and 2 have the same time, so the higher id goes first.
    EXPECT_EQ(history, (std::vector<int64_t>{3, 2, 1}));
}

TEST(Player, Outfits) {
    TestPlayer player;
    player.rows(R"("mstEquip":[{"id":9,"maxLv":10,"name":"A","maleImageId":1,"femaleImageId":2,"condUserLv":4}],
        "mstEquipExp":[{"equipId":9,"lv":5,"exp":1000},{"equipId":9,"lv":6,"exp":3000,"skillLv1":3,"skillLv2":2,"skillLv3":1}],
        "mstEquipSkill":[{"equipId":9,"num":1,"skillId":71,"condLv":1},{"equipId":9,"num":3,"skillId":73,"condLv":10}],
        "userGame":[{"userId":100,"genderType":2}],
        "userEquip":[{"id":1,"userId":100,"equipId":9,"lv":6,"exp":1500}])");
    auto& outfit = table<UserEquipMaster>().rows()[0];
    // At level 6 the first skill is open, the second place has no skill and gives 0, and the third
    // needs level 10 and gives -1.
    EXPECT_EQ(outfit.getSkillIdList(), (List<int32_t>{71, 0, -1}));
    EXPECT_EQ(outfit.getSkillLvList(), (List<int32_t>{3, 2, 1}));
    EXPECT_EQ(outfit.getSkillLv(3), 0);
    int32_t exp, missing, condition, highest, image;
    float bar;
    outfit.getExpInfo(exp, missing, bar);
    // Level 6 runs from the 1000 of the level 5 row to 3000.
    EXPECT_EQ(exp, 500);
    EXPECT_EQ(missing, 1500);
    EXPECT_FLOAT_EQ(bar, 0.25f);
    std::string name, detail;
    outfit.getEquipInfo(condition, highest, name, detail, image);
    EXPECT_EQ(image, 2);
    // No master row has this id; name and image must be emptied, not keep the values of the call
    // before.
    outfit.equipId = 8;
    outfit.getEquipInfo(condition, highest, name, detail, image);
    EXPECT_EQ(std::pair(name, image), std::pair(std::string(), 0));
}
