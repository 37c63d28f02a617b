// Whether goods can be bought, how many, and what the player is told; what the shop's badges tell.
#include "engine/scene/layout.h"
#include "game/common/format_text.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_item_display.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/set_item.h"
#include "game/masterdata/tables/shop/shop_group.h"
#include "game/masterdata/tables/shop/shop_release.h"
#include "game/masterdata/tables/shop/shop_side_tables.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/masterdata/test_tables.h"
#include "game/net/network_manager.h"
#include "game/shop/event_item_window_maker.h"
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/shop/shop_notice.h"
#include "game/shop/shop_result_message.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_present_box.h"
#include "game/userdata/user_quest.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
// Fields without the braces around them, so that goods() can put an id before and changes after.
// One piece costs 10 of item 3, the mana of which the player holds 50.
constexpr const char* Goods =
    R"("purchaseType":1,"targetIds":[100],"setNum":1,"payType":4,"itemIds":[3],"prices":[10])";
// One account serves all the tests, with amounts chosen to lie close to a limit. The framework
// makes a new fixture for each test, so the tables and the three BalanceConfig values set here
// start afresh even where a test changes them.
struct ShopGoods : testing::Test, TestTables {
    ShopGoods() {
        auto me = std::to_string(userId());
        fill<ItemMaster>(R"([{"id":1,"type":1},{"id":3,"type":5,"name":"mana"},{"id":100,"type":3},{"id":201,"type":10},
                             {"id":202,"type":10}])");
        fill<UserGameMaster>("[{\"userId\":" + me + ",\"mana\":50,\"qp\":90}]");
        fill<UserItemMaster>("[{\"userId\":" + me + ",\"itemId\":201,\"num\":9}]");
        // Shop 5 is the one already bought, three times. Cases with a limitNum use it: a limit of
        // 3 is used up, a limit of 5 leaves two.
        fill<UserShopMaster>("[{\"userId\":" + me + ",\"shopId\":5,\"num\":3,\"updatedAt\":1}]");
        // Shop 7 is held back but still displayed; shop 8 names quest 9, which the next table has
        // as cleared.
        fill<ShopReleaseMaster>(R"([{"shopId":7,"condType":1,"condValues":[8],"isClosedDisp":true},
                                     {"shopId":8,"condType":36,"condValues":[9]}])");
        fill<UserQuestMaster>("[{\"userId\":" + me + ",\"questId\":9,\"clearNum\":1}]");
        fill<ServantMaster>(R"([{"id":300,"type":1}])");
        // One present lies in the box, so with a maximum of 3 there is room for two more.
        fill<UserPresentBoxMaster>("[{\"receiveUserId\":" + me +
                                   ",\"presentId\":1,\"flag\":0,\"createdAt\":" + std::to_string(serverTime()) + "}]");
        BalanceConfig::PresentBoxMax = 3;
        BalanceConfig::UserItemMax = 1000;
        BalanceConfig::QpMax = 100;
    }
    // `more` follows the defaults, and the tests count on a repeated key replacing the earlier
    // one. It may also close the row and open others, as in `},{"id":5`, because the final brace
    // is added after it.
    ShopBuyItemListViewItem goods(int32_t id, const std::string& more) {
        auto& shops = fill<ShopMaster>(formatText("[{\"id\":{0},\"baseShopId\":{0},\"openedAt\":1,", id) + Goods +
                                       (more.empty() ? "" : ",") + more + "}]");
        return {0, ShopBuyItemListViewItem::Kind::MANA, shops.getEntityFromId(id), -1};
    }
};
}

TEST_F(ShopGoods, WhoCantBuyIsToldWhy) {
    // Most cases sit on a border. Five pieces cost the 50 mana he has, six cost 60. Two servants
    // fit into the present box, three don't. Of item 201 he holds 9, and 3 times 400 more would
    // make 1209 against a maximum of 1000. For the price in two items he has 201 but no 202, and
    // one missing item is enough to refuse.
    struct {
        int32_t id;
        std::string row;
        int32_t count;
        const char* warning; // none: he can
    } cases[] = {
        {1, "", 5, ""},
        {1, "", 6, "SHOP_BUY_MANA_CONFIRM_WARNING"},
        {1, R"("payType":10)", 1, "SHOP_BUY_RARE_PRI_CONFIRM_WARNING"},
        {1, R"("payType":8)", 6, "SHOP_BUY_STONE_FRAGMENTS_CONFIRM_WARNING"},
        {1, R"("payType":9)", 6, "SHOP_BUY_ANONYMOUS_CONFIRM_WARNING"},
        {1, R"("payType":6)", 6, "SHOP_BUY_EVENT_ITEM_CONFIRM_WARNING"},
        {1, R"("payType":11,"itemIds":[201,202],"prices":[1,1])", 1, "SHOP_BUY_EVENT_ITEM_NOT_ENOUGH_WARNING"},
        {1, R"("closedAt":2)", 1, "SHOP_BUY_CONFIRM_PERIOD_WARNING"},
        {5, R"("limitNum":3)", 1, "SHOP_BUY_CONFIRM_SOLD_OUT_WARNING"},
        {7, "", 1, "SHOP_BUY_CONFIRM_NOT_PREPARATION_WARNING"},
        {8, R"("purchaseType":6,"targetIds":[9])", 1, "SHOP_BUY_CONFIRM_QUEST_CLAER"},
        {1, R"("purchaseType":6,"targetIds":[])", 1, "SHOP_BUY_CONFIRM_QUEST_HOLD"}, // all of them are open
        {1, R"("purchaseType":4,"targetIds":[300])", 2, ""},
        {1, R"("purchaseType":4,"targetIds":[300])", 3, "SHOP_BUY_PRESENT_BOX_OVER_WARNING"},
        {1, R"("targetIds":[201],"setNum":400)", 3, "SHOP_BUY_ITEM_OVER_WARNING"},
    };
    for (auto& c : cases) {
        auto check = goods(c.id, c.row).check(c.count);
        // Every expected warning is formatted with the currency's name, also those that may not
        // use it; an empty string stands for no warning.
        EXPECT_EQ(check.warning, *c.warning ? LocalizationManager::Format(c.warning, "mana") : "") << c.row;
        // Keeps the two results in step: goods are buyable exactly when there is nothing to warn
        // of.
        EXPECT_EQ(check.isBuyable, check.warning.empty()) << c.row;
    }
    // The present already there now fills the box.
    BalanceConfig::PresentBoxMax = 1; // full
    fill<SetItemMaster>(R"([{"id":1,"purchaseType":18,"targetId":201,"setNum":2}])");
    fill<ShopGroupMaster>(R"([{"shopId":2,"groupId":1}])");
    // The same purchaseType 18 is reached in three ways: directly, through the content of set 1,
    // and through shop 2 in the group that the lottery draws from. Each has to notice the full
    // box.
    for (auto row : {R"("purchaseType":18)", R"("purchaseType":5,"targetIds":[1])",
                     R"("purchaseType":16,"targetIds":[1]},{"id":2,"purchaseType":18)"})
        EXPECT_EQ(goods(1, row).check().warning, text("SHOP_BUY_PRESENT_BOX_FULL_WARNING")) << row;
    // No limitNum here, so the money decides: 50 mana at 10 each.
    EXPECT_EQ(goods(1, "").mostAtOnce(), 5);
    // The money would do for five, but the limit of 5 less the three bought leaves two; the
    // smaller number wins.
    EXPECT_EQ(goods(5, R"("limitNum":5)").mostAtOnce(), 2) << "three were bought";
    auto owed = goods(5, R"("limitNum":3,"flag":8192,"prices":[1000])"); // bought out, and not handed out yet
    // Neither the used-up limit nor a price of 1000 against 50 mana may stop him from collecting
    // what is owed.
    EXPECT_TRUE(owed.check().isBuyable);
    EXPECT_EQ(owed.restCountText(), text("NOT_HAVING_SHOP_ITEM_RECEIVABLE"));
    // He holds 90 QP of at most 100, so 11 more are too many, while the 10 in the last check reach
    // exactly 100 and are allowed.
    EXPECT_EQ(goods(1, R"("targetIds":[1],"setNum":11)").overflow(1),
              LocalizationManager::Format("SHOP_MAX_ALERT", text("QP_NAME")))
        << "more QP than he may hold";
    EXPECT_EQ(goods(1, R"("targetIds":[1],"setNum":10)").overflow(1), "");
}

TEST_F(ShopGoods, RoomWithoutALimitGrowsAsFarAsItIsBought) {
    BalanceConfig::UserServantStorageMax = 100;
    // With a limit the text counts everything that can be bought, 100 + 5 * 10 = 150. Without one
    // it counts this purchase of two, 100 + 2 * 10 = 120.
    for (auto [limit, most] : {std::pair(5, "最多150位"), {0, "最多120位"}}) {
        auto words = goods(1, formatText(R"("purchaseType":10,"setNum":10,"limitNum":{0})", limit)).placeText(2);
        EXPECT_NE(words.find(most), words.npos) << words;
    }
    // The fixture doesn't set this value, so it is put back by hand for the tests that follow.
    BalanceConfig::UserServantStorageMax = 0;
}

TEST_F(ShopGoods, WhatIsKeptBackTellsHowManyAreLeft) {
    struct {
        std::string row;
        CondType::Kind kind;
        std::string rest;
    } cases[] = {
        {R"("purchaseType":4,"targetIds":[300])", CondType::Kind::QUEST_CLEAR, text("SHOP_BUY_PREPARATION")},
        {R"("purchaseType":4,"targetIds":[300])", CondType::Kind::SVT_HAVING, LocalizationManager::GetCountInfo(1)},
        {R"("purchaseType":9)", CondType::Kind::QUEST_CLEAR, LocalizationManager::GetCountInfo(0)},
    };
    // The first two cases differ just in the kind of condition, the first and the third just in
    // the goods, so each difference alone has to account for the other text.
    for (auto& c : cases) {
        fill<ShopReleaseMaster>(
            formatText(R"([{"shopId":7,"condType":{0},"condValues":[300],"isClosedDisp":true}])", int32_t(c.kind)));
        EXPECT_EQ(goods(7, c.row).restCountText(), c.rest);
    }
}

TEST_F(ShopGoods, LotteriesTellWhatCameAlsoWhenTheReplyDoesNot) {
    // The string closes the row of shop 4 and adds shops 5 and 6, which gives the lottery goods to
    // be found.
    auto lottery = goods(4, R"("purchaseType":16},{"id":5},{"id":6)");
    // An id given in the reply is taken as it is.
    EXPECT_EQ(drawnGoods(*lottery.Shop, 6)->id, 6);
    // With 0 the player's purchases decide instead, and the fixture's single one is of shop 5.
    EXPECT_EQ(drawnGoods(*lottery.Shop, 0)->id, 5) << "the newest purchase";
    EXPECT_FALSE(drawnGoods(*goods(5, "").Shop, 0)) << "no lottery";
}

TEST_F(ShopGoods, WordsOfTheirOwnTellOfAPurchaseOrIntroduceASet) {
    using Kind = ShopBuyItemListViewItem::Kind;
    // The set holds item 3, whose name is "mana"; finding that name in the message shows that the
    // content was listed.
    fill<SetItemMaster>(R"([{"id":1,"purchaseType":1,"targetId":3,"setNum":2}])");
    for (auto [kind, often, isList] :
         {std::tuple(Kind::EVENT, 5, true), {Kind::EVENT, 3, false}, {Kind::MANA, 5, false}}) {
        // The same words are tried with both frequency types and both kinds of shop. Just the pair
        // of type 5 and an event lists the content; changing either one leaves the words alone.
        fill<ShopDetailMaster>(formatText(R"([{"shopId":1,"frequencyType":{0},"afterMessage":"thanks"}])", often));
        auto set = goods(1, R"("purchaseType":5,"targetIds":[1])");
        set.ShopKind = kind;
        auto message = shopResultMessage(set, {}, 1);
        EXPECT_TRUE(message.starts_with("thanks"));
        EXPECT_EQ(message.find("mana") != message.npos, isList) << often;
    }
}

TEST_F(ShopGoods, AtAnEventWordsOfTheirOwnLeaveTheCountOfAnItem) {
    using Kind = ShopBuyItemListViewItem::Kind;
    fill<ShopDetailMaster>(R"([{"shopId":1,"frequencyType":3,"afterMessage":"thanks"}])");
    // The goods and their words are the same in both rounds, so the kind of shop alone decides
    // whether the line about the added item follows.
    for (auto [kind, isCounted] : {std::pair(Kind::EVENT, true), {Kind::MANA, false}}) {
        auto one = goods(1, R"("purchaseType":1,"targetIds":[3],"setNum":1)");
        one.ShopKind = kind;
        auto message = shopResultMessage(one, {}, 1);
        EXPECT_TRUE(message.starts_with("thanks"));
        EXPECT_EQ(message.find(text("ADD_USER_ITEM_MSG")) != message.npos, isCounted) << message;
    }
}

// One round for each type of content, with a single entry in the set. The message must contain the
// name from the table belonging to that type, and a line that depends on whether the content is
// sent or added directly.
TEST_F(ShopGoods, ASetTellsWhatItHeldAndWhereThatIs) {
    using Type = Purchase::Type;
    fill<EquipMaster>(R"([{"id":40,"name":"coat"}])");
    fill<BgmMaster>(R"([{"id":41,"name":"melody"}])");
    // A costume has two ids, and the target 402 below joins them: 4 * 100 + 2, servant 4 and
    // costume 2.
    fill<ServantCostumeMaster>(R"([{"svtId":4,"id":2,"name":"robe"}])");
    fill<CommandCodeMaster>(R"([{"id":43,"name":"sign"}])");
    for (auto [type, target, name, isSent] : {std::tuple(Type::EQUIP, 40, "coat", false),
                                              {Type::BGM_RELEASE, 41, "melody", false},
                                              {Type::COSTUME_RELEASE, 402, "robe", false},
                                              {Type::ITEM_AS_PRESENT, 3, "mana", true},
                                              {Type::COMMAND_CODE, 43, "sign", true}}) {
        // Filled anew in each round under the same id 1, so the goods themselves can stay
        // unchanged.
        fill<SetItemMaster>(
            formatText(R"([{"id":1,"purchaseType":{0},"targetId":{1},"setNum":2}])", int32_t(type), target));
        auto message = shopResultMessage(goods(1, R"("purchaseType":5,"targetIds":[1])"), {}, 1);
        EXPECT_NE(message.find(name), message.npos) << message;
        EXPECT_NE(message.find(text(isSent ? "SET_ITEM_GET_SERVANT_MSG" : "SET_ITEM_GET_ITEM_MSG")), message.npos);
    }
}

// Up to six items lie in two columns at -100 and 100; seven or more, or any forced number, in
// three at -133, -2 and 129. Where there are several rows they are 42 apart and the lowest is at
// 30, so five items start at 114 and go down over 72 to 30. A single row sits higher than that, at
// 43, 51 or 58.8.
TEST_F(ShopGoods, AnEventsItemsFillTheirWindowFromBelow) {
    using Maker = EventItemWindowMaker;
    struct Case {
        bool isEventShop;
        int32_t count;
        bool isForced;
        int32_t height, above;
        std::vector<Vec2> places; // of the first ones
    };
    for (auto& [isEventShop, count, isForced, height, above, places] :
         {Case{false, 0, false, 114, -75, {}},
          {false, 1, false, 114, -75, {{0, 43}}},
          {true, 2, false, 134, -75, {{-100, 58.8f}, {100, 58.8f}}},
          {true, 3, false, 134, -75, {{-100, 72}, {100, 72}, {-100, 30}}},
          {false, 5, false, 156, -33, {{-100, 114}, {100, 114}, {-100, 72}, {100, 72}, {-100, 30}}},
          {true, 6, false, 176, -33, {{-100, 114}}},
          {false, 1, true, 130, -85, {{-2, 51}}},
          {true, 2, true, 130, -85, {{-80, 51}, {80, 51}}},
          {true, 3, true, 130, -85, {{-133, 51}, {-2, 51}, {129, 51}}},
          {true, 4, true, 130, -85, {{-133, 72}, {-2, 72}, {129, 72}, {-133, 30}}},
          {false, 7, false, 170, -45, {{-133, 114}, {-2, 114}, {129, 114}, {-133, 72}}},
          {true, 10, false, 215, 0, {{-133, 156}, {-2, 156}, {129, 156}, {-133, 114}}},
          {true, 12, false, 215, 0, {{-133, 156}}}}) {
        // Names the case when one of the checks below fails, as they all share the same lines.
        SCOPED_TRACE(std::to_string(count) + (isEventShop ? " on the event's screen" : "") +
                     (isForced ? ", forced" : ""));
        EXPECT_EQ(Maker::GetEventItemWindowHeight(isEventShop, count, isForced), height);
        EXPECT_EQ(Maker::GetItemBaseWindowHeight(count, isForced), above);
        // Checks just the places that are listed; a case with fewer of them than items leaves the
        // rest open.
        for (size_t i = 0; i < places.size(); ++i)
            EXPECT_EQ(Vec2(Maker::GetEventItemPosition(isEventShop, int32_t(i), count, isForced)), places[i]) << i;
    }
}

TEST_F(ShopGoods, AreNewUntilTheNinthMidnightWhereThePlayerLives) {
    // Opened falls on a midnight in UTC, since it is a whole number of days; nine days later is
    // the ninth midnight after it.
    constexpr int64_t Hour = 3600, Opened = 20'000 * 24 * Hour, NinthNight = Opened + 9 * 24 * Hour;
    auto row = goods(1, formatText("\"limitNum\":3,\"openedAt\":{0}", Opened));
    // Taipei is eight hours ahead of UTC, so its midnight comes eight hours earlier on the
    // server's clock. The goods and their opening are the same for both zones.
    for (auto [zone, midnight] : {std::pair("UTC", NinthNight), {"Asia/Taipei", NinthNight - 8 * Hour}}) {
        setenv("TZ", zone, 1);
        // Makes the C library take over the zone just put into the environment.
        tzset();
        // At midnight itself the goods are still new; one second later they are not.
        for (auto late : {0, 1}) {
            NetworkManager::setServerTime(midnight + late);
            EXPECT_EQ(ShopNotice(ShopMaster::Rows(std::vector{row.Shop})).IsShowNew, !late) << zone;
        }
    }
}

TEST_F(ShopGoods, BadgesTellOfWhatEndsSoonAndCanStillBeHad) {
    auto now = serverTime();
    // Builds the notice for one shop whose script says how many days before closing the badge may
    // appear. Shop 1 has not been bought yet; shop 5 has used up the limit of 3.
    auto limited = [&](int32_t id, int64_t closedAt, const char* days) {
        auto row = goods(
            id, formatText("\"flag\":2048,\"limitNum\":3,\"closedAt\":{0},\"script\":{\"remainDays\":", closedAt) +
                    days + "}");
        return ShopNotice(ShopMaster::Rows(std::vector{row.Shop}));
    };
    // One day is left and the script allows two, so the badge shows and its time is the closing
    // time.
    auto soon = limited(1, now + 86400, "2");
    EXPECT_TRUE(soon.isShown[ShopNotice::Period]);
    EXPECT_EQ(soon.MostRecentTimeLimit(), now + 86400);
    // The closing time is the same as before, but with 0 days in the script there is no badge.
    EXPECT_FALSE(limited(1, now + 86400, "0").hasLimited());
    // Five days left are more than the two allowed, and 0 stands for no time limit.
    EXPECT_EQ(limited(1, now + 5 * 86400, "2").MostRecentTimeLimit(), 0) << "not soon";
    auto boughtOut = limited(5, now + 3600, "2");
    EXPECT_FALSE(boughtOut.hasLimited());

    ShopNotice shop;
    // The shop that is bought out closes first, in an hour. If it counted, its time would win over
    // the other's; it goes in first to show that its 0 is not taken for the earliest time either.
    shop.CompareShopListNotice(boughtOut);
    EXPECT_EQ(shop.MostRecentTimeLimit(), 0) << "what he has bought out needs no hurry";
    shop.CompareShopListNotice(soon);
    EXPECT_EQ(shop.MostRecentTimeLimit(), now + 86400);
}
