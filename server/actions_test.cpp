// Every action over a real socket, as the client asks for it: what it changes, what it costs, when it is refused.
#include "game/net/requests/box_gacha_draw_request.h"
#include "game/net/requests/box_gacha_reset_request.h"
#include "game/net/requests/card_combine_limit_special_request.h"
#include "game/net/requests/card_favorite_request.h"
#include "game/net/requests/card_status_sync_request.h"
#include "game/net/requests/command_card_exceed_request.h"
#include "game/net/requests/command_code_attach_request.h"
#include "game/net/requests/command_code_detach.h"
#include "game/net/requests/command_code_lock_request.h"
#include "game/net/requests/command_code_unlock_request.h"
#include "game/net/requests/continue_prepare_request.h"
#include "game/net/requests/follow_assign_request.h"
#include "game/net/requests/follower_list_request.h"
#include "game/net/requests/friend_accept_request.h"
#include "game/net/requests/friend_offer_request.h"
#include "game/net/requests/friend_remove_request.h"
#include "game/net/requests/gacha_draw_request.h"
#include "game/net/requests/purchase_by_bank_request.h"
#include "game/net/requests/purchase_by_stone_request.h"
#include "game/net/requests/recover_cmd_spell_request.h"
#include "game/net/requests/recover_use_item_request.h"
#include "game/net/requests/sell_servant_request.h"
#include "game/net/requests/servant_combine_request.h"
#include "game/net/requests/servant_equip_combine_request.h"
#include "game/net/requests/servant_level_exceed_request.h"
#include "game/net/requests/servant_limit_combine_request.h"
#include "game/net/requests/servant_skill_combine_request.h"
#include "game/net/requests/servant_treasure_dvc_combine_request.h"
#include "game/net/requests/storage_takein_request.h"
#include "game/net/requests/storage_takeout_request.h"
#include "server/pages.h"
#include "server/rules/chance.h"
#include "server/rules/gifts.h"
#include "server/rules/parties.h"
#include "server/rules/servants.h"
#include "server/rules/shop.h"
#include "server/rules/wallet.h"
#include "server/test_player.h"

using namespace server;
using namespace game;
using server::Row;
using Ids = engine::List<int64_t>;

namespace {
// These are ids of rows in userSvt, which differ from the svtId that names a kind of card: row 12
// is of kind 100100, row 13 of kind 9400010. The literal 11 and 13 inside request texts further
// down are these same rows.
constexpr int64_t Heroine = 11, Swordsman = 12, FirstEquip = 13; // what a new player owns

// The tests prepare a state through rules(), which runs a callback with the server's Call, then
// act through begin() or ask() as the client would, and read the tables again. Balances are taken
// before the action and compared as differences, so a new player's starting sums may change
// without breaking those checks.
struct ActionsTest : PlayerTest {
    // GoogleTest builds a new fixture for each test, so each begins from the same seed whatever
    // ran before it. The base class is constructed first: chance used up there comes before this
    // seed.
    ActionsTest() { chance::seed(1); }
    // Returns the id of the new row in userSvt, which is what requests expect, and not the svtId
    // passed in.
    int64_t own(int64_t svtId, int64_t limitCount = 0, int64_t lv = 1) {
        return rules([&](Call& call) { return addServant(call, svtId, limitCount, lv)["id"]; });
    }
    int64_t kind(int64_t svtId, const char* column) { // what the tables say of it
        return rules([&](Call& call) { return call.master.find("mstSvt", svtId)[column]; });
    }
    void giveEverything() { // for enhancement
        // rules() hands on what its callback returns, so callbacks that only change something end
        // with 0.
        rules([](Call& call) {
            giveQp(call, 90'000'000);
            for (auto& item : call.master.rows("mstItem")) giveItem(call, item["id"], 500);
            return 0;
        });
    }
    // A row that no longer exists reads as 0. Tests rely on this when they ask for the svtId of a
    // card that was eaten.
    int64_t servant(int64_t id, const char* name) { return column("userSvt", {id}, name); }
    int64_t items(int64_t id) { return column("userItem", {id}, "num"); }
    // The enhancement requests take their materials as the text of a JSON array: 12 becomes
    // "[12]".
    static std::string list(int64_t id) { return "[" + std::to_string(id) + "]"; }
};
}

TEST(Actions, EveryKindOfReplyHasItsAction) {
    std::set<int32_t> kinds;
    for (auto& key : knownActions()) kinds.insert(findAction(key)->first.kind);
    // The loop takes PURCHASE_BY_BANK for the highest kind. One numbered above it would go
    // unchecked until this bound is moved.
    for (int32_t kind = 0; kind <= ResponseCommandKind::PURCHASE_BY_BANK; ++kind) {
        if (kind != ResponseCommandKind::MISSION_NOTIFY)
            EXPECT_TRUE(kinds.contains(kind)) << ResponseCommandKind::getName(ResponseCommandKind::Kind(kind));
    }
}

TEST_F(ActionsTest, ServantsGrowByWhatTheyEat) {
    auto food = own(9700300), seed = own(9600100);
    auto qp = user("qp"), hp = servant(Swordsman, "hp");
    begin<ServantCombineRequest>(Swordsman, "[" + std::to_string(food) + "," + std::to_string(seed) + "]", 0, 0);
    EXPECT_NE(result, "ng");
    EXPECT_GT(servant(Swordsman, "lv"), 10);
    EXPECT_GT(servant(Swordsman, "hp"), hp);
    EXPECT_EQ(servant(Swordsman, "adjustHp"), 1);
    // The price of one material is looked up by the eater's rarity and its level before the meal.
    // Both materials are charged at level 1, although the Swordsman is past level 10 afterwards.
    auto price =
        server.look([](World& world) { return world.master().find("mstCombineQp", {{"rarity", 5}, {"lv", 1}})["qp"]; });
    EXPECT_EQ(user("qp"), qp - 2 * price) << "for each of both";
    // The collection is keyed by svtId, not by the row's id, and its maxLv has to follow the new
    // level.
    EXPECT_EQ(column("userSvtCollection", {100100}, "maxLv"), servant(Swordsman, "lv"));
    EXPECT_EQ(servant(food, "svtId"), 0);

    begin<ServantCombineRequest>(Swordsman, list(food), 0, 0);
    expectRefusal("找不到對象");
    begin<ServantCombineRequest>(Swordsman, list(Heroine), 0, 0);
    expectRefusal("已鎖定");
}

TEST_F(ActionsTest, ARefusalGivesEverythingBack) {
    auto qp = user("qp");
    auto food = own(9700100);
    // The first material is eaten before the second turns out to be locked.
    begin<ServantCombineRequest>(Swordsman, "[" + std::to_string(food) + ",11]", 0, 0);
    expectRefusal("已鎖定");
    // The first material had touched three places: the purse, its own row and the Swordsman's exp.
    // Each is checked, since a refusal has to undo the request as a whole and not only its last
    // step.
    EXPECT_EQ(user("qp"), qp);
    EXPECT_EQ(servant(food, "svtId"), 9700100);
    EXPECT_EQ(servant(Swordsman, "exp"), 0);
}

TEST_F(ActionsTest, AscensionSkillsDevicesAndTheirPrices) {
    begin<ServantLimitCombineRequest>(Swordsman);
    expectRefusal("尚未達到等級上限");
    // The highest level that a servant of this kind may reach at the given stage, from
    // mstSvtLimit.
    auto cap = [&](int64_t id, int64_t stage) {
        return rules([&](Call& call) {
            return call.master.find("mstSvtLimit", {{"svtId", id}, {"limitCount", stage}})["lvMax"];
        });
    };
    // Grown to the very cap of stage 0, it passes the level check that stopped the Swordsman. What
    // refuses it next is the missing items, so the level is looked at first.
    auto grown = own(100100, 0, cap(100100, 0));
    begin<ServantLimitCombineRequest>(grown);
    expectRefusal("道具不足");
    giveEverything();
    // Read after giveEverything(), which adds 500 of each item; taken earlier, the difference of 2
    // would be lost in that.
    auto proofs = items(201);
    EXPECT_NE(begin<ServantLimitCombineRequest>(grown), "ng");
    EXPECT_EQ(servant(grown, "limitCount"), 1);
    EXPECT_EQ(items(201), proofs - 2);

    EXPECT_NE(begin<ServantSkillCombineRequest>(grown, 2, 1001002), "ng");
    EXPECT_EQ(servant(grown, "skillLv2"), 2);
    EXPECT_EQ(servant(grown, "skillLv1"), 1);

    // The copy shares the svtId of the servant that eats it, the other does not. Only the copy is
    // accepted for the treasure device, and because the refusal gives the other one back, it can
    // be used again below.
    auto copy = own(100100), other = own(100200);
    begin<ServantTreasureDvcCombineRequest>(grown, 1, 1001001, list(other));
    expectRefusal("素材錯誤");
    EXPECT_NE(begin<ServantTreasureDvcCombineRequest>(grown, 1, 1001001, list(copy)), "ng");
    EXPECT_EQ(servant(grown, "treasureDeviceLv1"), 2);

    // Ascension has raised the stage to 1, but the level is still the cap of stage 0, so the
    // servant isn't at its limit any more.
    begin<ServantLevelExceedRequest>(grown);
    expectRefusal("尚未達到等級上限");
    EXPECT_NE(begin<CardCombineLimitSpecialRequest>(other), "ng");
    EXPECT_EQ(servant(other, "limitCount"), 4);
    // The special request goes from stage 0 to stage 4 at once, while the level stops at the cap
    // of stage 3. Comparing with the cap of stage 4 would be wrong here.
    EXPECT_EQ(servant(other, "lv"), cap(100200, 3));

    auto equip = own(9400010);
    EXPECT_NE(begin<ServantEquipCombineRequest>(FirstEquip, list(equip)), "ng");
    EXPECT_EQ(servant(FirstEquip, "limitCount"), 1) << "an equal one raises the limit";
    EXPECT_GT(servant(FirstEquip, "exp"), 0);

    // The gain lands at index 1 of the five numbers, the third argument of the request. The row is
    // found by svtId 100100 and not by the id of the servant, so it holds for the kind and not for
    // this one copy.
    EXPECT_NE(begin<CommandCardExceedRequest>(0, grown, 1, 302, 2), "ng");
    auto params =
        look([](Player& player) { return player.find("userSvtCommandCard", {100100}).numbers("commandCardParam"); });
    EXPECT_EQ(params, (std::vector<int64_t>{0, 40, 0, 0, 0}));
}

TEST_F(ActionsTest, CommandCodesNeedAnOpenPlace) {
    giveEverything();
    auto code = rules([](Call& call) { return addCommandCode(call, 8400010)["id"]; });
    // The last argument is what the client believes to be in the place: -1 for a closed one, 0 for
    // an open and empty one, otherwise the id of the code lying there. It changes with each step
    // below.
    begin<CommandCodeAttachRequest>(100100, 2, code, -1);
    expectRefusal("尚未開放");
    // Reads all five places of the kind, with the same meaning of -1, 0 and an id. Place 2 is
    // index 2, counted from zero.
    auto places = [&] {
        return look(
            [](Player& player) { return player.find("userSvtCommandCode", {100100}).numbers("userCommandCodeIds"); });
    };
    EXPECT_NE(begin<CommandCodeUnlockRequest>(100100, 2), "ng");
    EXPECT_NE(begin<CommandCodeAttachRequest>(100100, 2, code, 0), "ng");
    EXPECT_EQ(places(), (std::vector<int64_t>{-1, -1, code, -1, -1}));
    auto other = rules([](Call& call) { return addCommandCode(call, 8400020)["id"]; });
    // Attaching over an occupied place swaps the codes. The old one is only taken out, which is
    // why it can still be found at the end.
    EXPECT_NE(begin<CommandCodeAttachRequest>(100100, 2, other, code), "ng");
    EXPECT_EQ(places()[2], other);
    // The first list holds servants and the second command codes. The empty one is built from an
    // explicit empty vector.
    begin<SellServantRequest>(Ids(std::vector<int64_t>{}), Ids{other});
    expectRefusal("刻印使用中");
    EXPECT_NE(begin<CommandCodeDetach>(100100, 2), "ng");
    EXPECT_EQ(places()[2], 0);
    EXPECT_NE(begin<CommandCodeLockRequest>(100100, 2), "ng");
    EXPECT_EQ(places()[2], -1);
    EXPECT_EQ(column("userCommandCode", {code}, "commandCodeId"), 8400010) << "it is still there";
}

TEST_F(ActionsTest, SummonsArePaidAndFillTheBox) {
    // The arguments that matter are named here, the others stay at 0 or empty. In this test a
    // price of 1 goes with single draws and 2 with draws of ten.
    auto draw = [&](int32_t gacha, int32_t num, int32_t ticket, int32_t price) {
        return begin<GachaDrawRequest>(gacha, num, 0, ticket, price, 0, engine::List<int32_t>(std::vector<int32_t>{}));
    };
    auto stones = user("stone");
    draw(7, 1, 0, 1);
    expectRefusal("召喚尚未開放"); // before the first chapter's second quest
    EXPECT_NE(draw(1, 1, 0, 1), "ng");
    auto price = rowOf("mstStoneShop", 101)["price"], ofTen = rowOf("mstStoneShop", 102)["price"];
    EXPECT_EQ(user("stone"), stones - price);
    // A summon may bring a servant or a command code, so the two tables are counted together.
    // Either count alone could differ from the number of draws.
    auto owned = count("userSvt") + count("userCommandCode");
    draw(1, 10, 0, 2);
    expectRefusal("火種不足");
    EXPECT_EQ(count("userSvt") + count("userCommandCode"), owned);
    rules([&](Call& call) {
        // After the first draw stones - price are left, so this fills the free ones up to exactly
        // ofTen and adds 100 paid ones. With 30 left and a price of 40 for ten, it would give 10.
        // The next draw then has to use up the free ones and leave the paid ones whole.
        giveStone(call, ofTen - stones + price, 100);
        return 0;
    });
    draw(1, 10, 0, 2);
    EXPECT_EQ(success()["gachaInfos"].items().size(), 10);
    EXPECT_EQ(count("userSvt") + count("userCommandCode"), owned + 10);
    EXPECT_EQ(user("freeStone"), 0) << "free ones go first";
    EXPECT_EQ(user("chargeStone"), 100);
    // A summon by ticket is refused for the missing item, although 100 paid stones are there: the
    // server doesn't fall back to stones.
    draw(1, 1, 301, 1);
    expectRefusal("道具不足");

    draw(6, 1, 0, 1);
    expectRefusal("召喚尚未開放"); // it follows the next one
    EXPECT_NE(draw(3, 10, 0, 2), "ng");
    // No free stones are left at this point, so the whole price comes out of the paid ones.
    EXPECT_EQ(user("chargeStone"), 100 - rowOf("mstStoneShop", 103)["price"]);
    draw(3, 10, 0, 2);
    expectRefusal("已達召喚上限");
    // Summons 4 and 5 share one limit: using 4 closes 5, which itself was never drawn.
    EXPECT_NE(draw(4, 10, 0, 2), "ng");
    draw(5, 10, 0, 2);
    expectRefusal("已達召喚上限"); // of both together
    EXPECT_NE(draw(6, 1, 0, 1), "ng");
}

TEST_F(ActionsTest, FriendPointsAreSavedOnceADay) {
    rules([](Call& call) {
        call.player.edit("userQuest", {1000001}).set("clearNum", 1);
        giveFriendPoint(call, 4000);
        return 0;
    });
    auto points = [&] { return column("tblUserGame", {}, "friendPoint"); };
    auto draw = [&](int32_t num) {
        return begin<GachaDrawRequest>(2, num, 0, 0, 1, 0, engine::List<int32_t>(std::vector<int32_t>{}));
    };
    auto before = points();
    draw(2);
    // The first entry of the list is the price of a single draw. The sums run as follows: 2 paid,
    // 10 free, 10 paid, which makes 12 prices, and on the next day 10 free ones again, so that the
    // total stays at 12.
    auto price = rowOf("mstShop", 201).numbers("prices")[0];
    EXPECT_EQ(points(), before - 2 * price) << "two are not the day's free ones";
    draw(10);
    EXPECT_EQ(points(), before - 2 * price);
    draw(10);
    EXPECT_EQ(points(), before - 12 * price);
    // The offset is counted from the start of the server's clock and isn't added to an earlier
    // one; other tests set it to 0 to come back.
    server.clockOffset(86400);
    draw(10);
    EXPECT_EQ(points(), before - 12 * price);

    rules([](Call& call) {
        // The limit is put below what the player already owns, so any further servant is one too
        // many. Summons by friend points are refused then, while the one by stones below still
        // goes through.
        call.user().set("svtKeep", 1);
        return 0;
    });
    draw(1);
    expectRefusal("夥伴持有數已達上限");
    EXPECT_NE(begin<GachaDrawRequest>(1, 1, 0, 0, 1, 0, engine::List<int32_t>(std::vector<int32_t>{})), "ng");
}

TEST_F(ActionsTest, ABoxIsEmptiedOnceAndThenTheNextOneComes) {
    auto before = count("userPresentBox");
    rules([](Call& call) {
        giveItem(call, 8001, 40);
        return 0;
    });
    // Twenty draws use up all 40 of the item, so each costs 2. The prizes go to the present box
    // and not straight to the player.
    for (int32_t i = 0; i < 2; ++i) EXPECT_NE(begin<BoxGachaDrawRequest>(1, 10), "ng");
    EXPECT_EQ(items(8001), 0);
    EXPECT_EQ(count("userPresentBox"), before + 20);
    // The player has neither prizes left in the box nor anything to pay with. The refusal names
    // the prizes, so an empty box is noticed before the price.
    begin<BoxGachaDrawRequest>(1, 1);
    expectRefusal("獎品不足");
    EXPECT_NE(begin<BoxGachaResetRequest>(1), "ng");
    // Boxes are counted from zero, so 1 is the second one. It is still full, which is why a
    // further reset is refused.
    EXPECT_EQ(column("userBoxGacha", {1}, "boxIndex"), 1);
    begin<BoxGachaResetRequest>(1);
    expectRefusal("尚無法重置");
    EXPECT_EQ(count("totalBoxGacha"), 0) << "this event counts each player's own";
    rules([](Call& call) {
        // Widened before the shift, because shifting a 32-bit int by 34 places is undefined.
        constexpr int64_t countsAll = int64_t(1) << 34;
        auto detail = call.master.find("mstEventDetail", {{"eventId", 80001}});
        // The comma runs the change first and then hands back 0 as the callback's result. The old
        // bits are kept by the or.
        return detail.set("flag", detail["flag"] | countsAll), 0;
    });
    // The count over all boxes appears with the sign-in that follows the change of the flag. It is
    // 1 because one box has been reset so far.
    signIn("somebody");
    EXPECT_EQ(column("totalBoxGacha", {1}, "totalCount"), 1);
    server.clockOffset(21 * 86400); // his screen is still open
    begin<BoxGachaDrawRequest>(1, 1);
    expectRefusal("活動已結束");

    auto prize = [&] { // of the second box
        return rules([](Call& call) { return giftRows(call, 2350).at(0)["objectId"]; });
    };
    EXPECT_EQ(prize(), 80010011);
    rules([](Call& call) { return call.player.edit("userSvtCollection", {800100}).set("maxLimitCount", 1), 0; });
    EXPECT_EQ(prize(), 9400030) << "the right to a costume is worth nothing to who may make it already";
    // The page that lists the boxes has to name the costume as well as what replaces it, in the
    // same words; a change to the wording there breaks this check.
    EXPECT_NE(server.look([](World& world) { return pageOfBoxes(world); })
                  .find("祭典和服 ×1　1份（已能製作時改為「平靜水面」）"),
              std::string::npos);
}

TEST_F(ActionsTest, ALotteryHoldsOnlyWhatIsLeft) {
    rules([](Call& call) {
        // The lottery 406 draws from the lots 411 to 413. One piece of 411 remains and the other
        // two open tomorrow, so the first draw must bring 411, whatever chance says, and the
        // second finds nothing. The refusal is for goods that are gone, unlike the one for the
        // buyer's limit in the next test.
        giveItem(call, 8001, 1000);
        call.master.find("mstShop", 411).set("limitNum", 1);
        call.master.find("mstShop", 412).set("openedAt", call.now + 86400);
        call.master.find("mstShop", 413).set("openedAt", call.now + 86400);
        return 0;
    });
    EXPECT_NE(ask<wire::action::Purchase>({{"id", "406"}, {"num", "1"}}), "ng");
    EXPECT_EQ(Row(success())["lotteryShopId"], 411);
    ask<wire::action::Purchase>({{"id", "406"}, {"num", "1"}});
    expectRefusal("商品已下架");
}

TEST_F(ActionsTest, ShopsKeepTheirPricesAndLimits) {
    EXPECT_NE(ask<wire::action::Purchase>({{"id", "301"}, {"num", "1"}}), "ng");
    EXPECT_EQ(items(301), 1);
    EXPECT_EQ(user("mana"), 0);
    rules([](Call& call) {
        // The first purchase used up all mana. With plenty of it, the refusal that follows can
        // only come from the limit.
        giveMana(call, 1000);
        giveItem(call, 8001, 10);
        return 0;
    });
    ask<wire::action::Purchase>({{"id", "301"}, {"num", "5"}});
    expectRefusal("已達購買上限");

    // The story decides whether the player takes it: nothing is paid before.
    ask<wire::action::Purchase>({{"id", "402"}, {"num", "1"}});
    auto token = Row(success()).text("purchaseToken");
    EXPECT_EQ(items(8001), 10);
    // The item is paid here and not at Purchase: 10 before, 0 after. The token is good for one
    // commit, and sending it again is refused.
    EXPECT_NE(ask<wire::action::CommitPurchase>({{"purchaseToken", token}}), "ng");
    EXPECT_EQ(items(8001), 0);
    ask<wire::action::CommitPurchase>({{"purchaseToken", token}});
    expectRefusal("購買已取消");

    rules([](Call& call) { return giveItem(call, 8001, 1000), 0; });
    auto lottery = rowOf("mstShop", 406);
    for (int64_t draws = 0; draws < lottery["limitNum"]; ++draws)
        EXPECT_NE(ask<wire::action::Purchase>({{"id", "406"}, {"num", "1"}}), "ng");
    ask<wire::action::Purchase>({{"id", "406"}, {"num", "1"}});
    expectRefusal("已達購買上限");
    rules([](Call& call) {
        Given given;
        // The right to the costume is given as a gift, past the shop, so the shop can't know it
        // from its own count of purchases and has to look at what the player holds.
        give(call, given, gift::COSTUME_RELEASE, call.master.find("mstShop", 503).numbers("targetIds")[0], 1);
        giveRarePri(call, 100);
        return 0;
    });
    ask<wire::action::Purchase>({{"id", "503"}, {"num", "1"}});
    expectRefusal("已經持有了"); // as a present, perhaps

    auto friends = user("friendKeep");
    EXPECT_EQ(begin<PurchaseByStoneRequest>(11, 1), "ok");
    EXPECT_EQ(user("friendKeep"), friends + 5);

    auto qp = user("qp"), sold = own(100200);
    EXPECT_NE(begin<SellServantRequest>(Ids{sold}, Ids(std::vector<int64_t>{})), "ng");
    EXPECT_EQ(user("qp"), qp + kind(100200, "sellQp"));
    // The Swordsman stands in a party, and a servant in use can't be sold.
    begin<SellServantRequest>(Ids{Swordsman}, Ids(std::vector<int64_t>{}));
    expectRefusal("隊伍編成中");
}

TEST_F(ActionsTest, WhatWaitsInTheBoxTakesAsMuchRoomAsTheClientSays) {
    rules([](Call& call) {
        auto room = size_t(call.master.constant("MAX_PRESENT_BOX_NUM"));
        while (call.player.count("userPresentBox") < room - 1) sendPresent(call, gift::ITEM, 301, 1, "");
        // Calls buy() with a shop row made up on the spot, so that just the kind of goods and the
        // number vary. It returns how many presents wait afterwards.
        auto bring = [&](int64_t purchaseType, int64_t target, int64_t num) {
            Given given;
            buy(call, given,
                Row::of({{"id", 1},
                         {"purchaseType", purchaseType},
                         {"targetIds", toList({target})},
                         {"setNum", 1},
                         {"defaultLv", 50}}),
                num);
            return call.player.count("userPresentBox");
        };
        constexpr int64_t card = 4, set = 5, free = 8, guest = 21;
        auto companions = call.player.count("userSvt");
        // The box has one place left and two cards would need two. The refusal is caught right
        // here, so no request is undone around it: if one card had been put in before the throw,
        // the next purchase would find the box full.
        EXPECT_THROW(bring(card, 9700200, 2), Refusal);
        EXPECT_EQ(bring(set, 1, 1), room) << "three candles lie there as one";
        EXPECT_EQ(Row(call.player.all("userPresentBox").back())["num"], 3);
        EXPECT_THROW(bring(guest, 100300, 1), Refusal);
        // Clears the last place, which the set took, so that the guest can be tried once with a
        // full box and once with room for him.
        call.player.remove("userPresentBox", {call.player.all("userPresentBox").back()["presentId"]});
        EXPECT_EQ(bring(guest, 100300, 1), room) << "he waits there, too";
        EXPECT_EQ(Row(call.player.all("userPresentBox").back())["lv"], 50) << "as he was offered";
        // Such a number has to be refused by reckoning the room, not by adding guests one after
        // another. The unchanged count of userSvt below shows that none slipped past the box
        // either.
        EXPECT_THROW(bring(free, 100300, 999'999'999), Refusal);
        EXPECT_EQ(call.player.count("userSvt"), companions);
        return 0;
    });
}

TEST_F(ActionsTest, ACodeForAGuestWaitsUntilHeMayStay) {
    server.clockOffset(20 * 86400);
    begin<ContinuePrepareRequest>("FESTIVAL");
    EXPECT_EQ(ui.dialogs.back().message, "活動已結束");
    ui.answer(true);
    ui.dialogs.clear();
    // The clock goes back to the festival. The same code works now, so the attempt that came too
    // late hasn't used it up.
    server.clockOffset(0);
    begin<ContinuePrepareRequest>("FESTIVAL");
    EXPECT_TRUE(ui.dialogs.empty());
    for (int64_t day : {0, 20}) { // and no longer than the festival
        server.clockOffset(day * 86400);
        // Looks at the same present twice: on day 0 it is still valid, on day 20 it has expired,
        // hence the comparison with 0.
        EXPECT_EQ(rules([](Call& call) { return isExpired(call, call.player.all("userPresentBox").back()); }), day > 0);
    }
}

// What the shop sells is the right to a costume. It is made for her wherever she is kept.
TEST_F(ActionsTest, ABoughtCostumeCanBeMade) {
    giveEverything();
    rules([](Call& call) {
        // The row is moved to the storage under its old id and is gone from userSvt, so the
        // request for the costume has to look for her in both tables.
        call.player.put("userSvtStorage", call.player.find("userSvt", {Heroine}).copy());
        call.player.remove("userSvt", {Heroine});
        return 0;
    });
    auto make = [&] {
        ask<wire::action::ServantCostumeCombine>({{"baseUserSvtId", std::to_string(Heroine)}, {"costumeId", "11"}});
    };
    // The list tells a right from a costume by the sign: -11 means that costume 11 may be made, 11
    // that it has been made.
    auto costumes = [&] {
        return look([](Player& player) { return player.find("userSvtCollection", {800100}).numbers("costumeIds"); });
    };
    make();
    expectRefusal("尚未滿足開放條件");
    auto ascend = [&](int64_t stage) {
        rules(
            [=](Call& call) { return call.player.edit("userSvtCollection", {800100}).set("maxLimitCount", stage), 0; });
    };
    rules([](Call& call) { // the festival has come back since
        auto quest = call.player.edit("userQuest", {1000010});
        // The quest counts as cleared once, although its status is set back. What depends on it
        // later has to go by clearNum.
        quest.set("clearNum", 1);
        return quest.set("status", Call::SetBack), 0;
    });
    // At stage 1 she needs no right, so the shop refuses to sell one. Back at stage 0 the purchase
    // goes through, which shows that the stage made the difference.
    ascend(1);
    ask<wire::action::Purchase>({{"id", "503"}, {"num", "1"}});
    expectRefusal("這件服裝已經不需要開放權");
    ascend(0);
    EXPECT_NE(ask<wire::action::Purchase>({{"id", "503"}, {"num", "1"}}), "ng");
    EXPECT_EQ(costumes(), (std::vector<int64_t>{-11}));
    make();
    EXPECT_EQ(costumes(), (std::vector<int64_t>{11}));
    make();
    expectRefusal("服裝已開放");
}

TEST_F(ActionsTest, NothingIsPaidWithWhatHasEnded) {
    // As a constexpr constant it can be used in the lambdas below without being captured.
    constexpr int64_t ticket = 301;
    rules([](Call& call) {
        giveItem(call, ticket, 2);
        payItem(call, ticket, 1);
        return 0;
    });
    // Moves the clock to endedAt itself and not past it: at that very second the ticket is already
    // worthless. One of the two is still there, so the payment fails because of the date and not
    // for want of tickets.
    server.clockOffset(rowOf("mstItem", ticket)["endedAt"] - World::FirstMorning);
    rules([](Call& call) {
        EXPECT_THROW(payItem(call, ticket, 1), Refusal);
        return 0;
    });
    EXPECT_EQ(items(ticket), 1);
}

TEST_F(ActionsTest, AReceiptBringsItsStonesOnce) {
    auto stones = user("stone");
    for (int32_t i = 0; i < 2; ++i) {
        EXPECT_EQ(begin<PurchaseByBankRequest>("", "receipt of example.stone2", 0, "token"), "ok");
        // With another key the second form isn't taken for a repetition of the first, so the
        // server has to recognize the receipt itself. It still answers ok but adds the stones only
        // once.
        NetworkManager::userKey("another key " + std::to_string(i)); // not the same form again
    }
    auto pack = rowOf("mstBankShop", 2);
    EXPECT_EQ(user("stone"), stones + pack["getChargeStoneNum"] + pack["getFreeStoneNum"]);
    EXPECT_EQ(begin<PurchaseByBankRequest>("", "a receipt of nothing", 0, "token"), "ng");
}

TEST_F(ActionsTest, PresentsWaitForRoom) {
    rules([](Call& call) {
        call.player.clear("userPresentBox");
        return 0;
    });
    auto stones = user("stone");
    EXPECT_EQ(begin<ContinuePrepareRequest>("WELCOME"), "ok");
    EXPECT_EQ(count("userPresentBox"), 1);
    // Differs from the first code in case alone and counts as the same one, already used.
    begin<ContinuePrepareRequest>("welcome"); // as a phone's keyboard begins
    EXPECT_EQ(ui.dialogs.back().message, "序號已使用");
    ui.answer(true);
    ui.dialogs.clear();
    rules([](Call& call) {
        sendPresent(call, Row::of({{"type", gift::SERVANT}, {"objectId", 100300}, {"num", 1}, {"lv", 50}}), "");
        sendPresent(call, gift::ITEM, 303, 1, "");
        return 0;
    });
    auto ids = look([](Player& player) {
        std::vector<int64_t> all;
        for (auto& present : player.all("userPresentBox")) all.push_back(present["presentId"]);
        return all;
    });
    rules([](Call& call) {
        // The two servants of a new player fill this limit, so the guest has to wait. The other
        // present in the same request must still arrive, and the reply reports the overflow
        // instead of a refusal.
        call.user().set("svtKeep", 2);
        return 0;
    });
    auto receive = [&](const std::string& which, const char* choice) {
        return ask<wire::action::UserPresentReceive>(
            {{"presentIds", which}, {"itemSelectIdx", choice}, {"itemSelectNum", "1"}});
    };
    receive("[" + std::to_string(ids[0]) + "," + std::to_string(ids[1]) + "]", "0");
    EXPECT_EQ(Row(success())["overflowType"], 1);
    EXPECT_GT(user("stone"), stones) << "the rest was received";
    rules([](Call& call) {
        call.user().set("svtKeep", 300);
        return 0;
    });
    receive(list(ids[1]), "0");
    // ASSERT ends the test here if the list is empty; EXPECT would go on to read its first element
    // in the next line.
    ASSERT_EQ(success()["getSvts"].items().size(), 1);
    EXPECT_EQ(column("userSvt", {Row(success()["getSvts"][size_t(0)])["userSvtId"]}, "lv"), 50);
    // Of the three presents, the one from the code and the servant have been received, which makes
    // two in the history. The ticket remains.
    EXPECT_EQ(count("userPresentBox"), 1);
    EXPECT_EQ(count("userPresentHistory"), 2);
}

TEST_F(ActionsTest, TicketsAreExchangedFromSeveralPresents) {
    auto ids = rules([](Call& call) {
        call.player.clear("userPresentBox");
        for (int32_t i = 0; i < 3; ++i) sendPresent(call, gift::ITEM, 303, 1, "");
        std::string all;
        // Each id is added with a comma before it, and substr(1) drops the first: ",7,8,9" becomes
        // "[7,8,9]".
        for (auto& present : call.player.all("userPresentBox")) all += "," + std::to_string(present["presentId"]);
        return "[" + all.substr(1) + "]";
    });
    auto exchange = [&](const char* choice, const char* times) {
        return ask<wire::action::UserPresentReceive>(
            {{"presentIds", ids}, {"itemSelectIdx", choice}, {"itemSelectNum", times}});
    };
    exchange("3", "0");
    expectRefusal("無法兌換");
    // Takes the first id out of the text. In "[7,8,9]" the comma is at 2, so one character is read
    // from position 1: "7".
    auto one = ids.substr(1, ids.find(',') - 1);
    ask<wire::action::UserPresentReceive>(
        {{"presentIds", "[" + one + "," + one + "]"}, {"itemSelectIdx", "3"}, {"itemSelectNum", "1"}});
    expectRefusal("無法兌換"); // one is one, however often it is named
    exchange("3", "2");        // two tickets each
    expectRefusal("無法兌換");
    EXPECT_EQ(count("userPresentBox"), 3);
    // Two of the three tickets are used up for one exchange, which brings three of item 203. Two
    // exchanges would have needed four tickets, and that attempt took none.
    EXPECT_NE(exchange("3", "1"), "ng");
    EXPECT_EQ(items(203), 3);
    EXPECT_EQ(count("userPresentBox"), 1);

    server.clockOffset(400 * 86400);
    EXPECT_NE(ask<wire::action::UserPresentReceive>({{"presentIds", ids}}), "ng");
    EXPECT_EQ(items(303), 0) << "what has expired stays where it is";
}

TEST_F(ActionsTest, EveryPartyHasAnOutfit) {
    auto without = [&] {
        return look([](Player& player) {
            return std::ranges::count_if(player.all("userDeck"),
                                         [](auto& deck) { return !Row(deck.value("deckInfo"))["userEquipId"]; });
        });
    };
    EXPECT_EQ(without(), 0);
    // Party 2 loses its outfit as if it had been stored that way. The sign-in afterwards has to
    // repair parties that already exist, not only new ones.
    rules([](Call& call) { return call.player.edit("userDeck", {2}).set("deckInfo", emptyMembers(0)), 0; });
    EXPECT_EQ(without(), 1);
    signIn("somebody"); // who comes from an older world
    EXPECT_EQ(without(), 0);
}

// Filters and bonuses ask for what a card can do.
TEST_F(ActionsTest, TheFirstCardsCanDoSomething) {
    EXPECT_EQ(servant(FirstEquip, "skillLv1"), 1);
    rules([](Call& call) {
        call.player.edit("userSvt", {FirstEquip}).set("skillLv1", 0);
        // The note is set back together with the skill, so that the sign-in treats the cards as
        // not yet filled in.
        return call.player.notes().set("figures", 0), 0;
    });
    signIn("somebody"); // who comes from an older world
    EXPECT_EQ(servant(FirstEquip, "skillLv1"), 1);
}

TEST_F(ActionsTest, PartiesHoldWhatThePlayerOwnsAndCanPay) {
    // Builds party 2 as JSON, with the outfit 21 and two members. The first wears FirstEquip, row
    // 13, and the second wears nothing.
    auto deck = [](int64_t first, int64_t second) {
        return R"([{"id":2,"deckInfo":{"userEquipId":21,"svts":[{"id":1,"userSvtId":)" + std::to_string(first) +
               R"(,"userSvtEquipIds":[13]},{"id":2,"userSvtId":)" + std::to_string(second) + R"(}]}}])";
    };
    EXPECT_NE(ask<wire::action::DeckSetup>({{"activeDeckId", "2"}, {"userDeck", deck(Swordsman, Heroine)}}), "ng");
    EXPECT_EQ(user("activeDeckId"), 2);
    // The Heroine is in the party but adds nothing to its cost, which is that of the Swordsman and
    // his equipment alone.
    EXPECT_EQ(column("userDeck", {2}, "cost"), kind(100100, "cost") + kind(9400010, "cost"));
    ask<wire::action::DeckSetup>({{"activeDeckId", "2"}, {"userDeck", deck(Swordsman, Swordsman)}});
    expectRefusal("重複編成");
    ask<wire::action::DeckSetup>({{"activeDeckId", "2"}, {"userDeck", deck(999, Heroine)}});
    expectRefusal("找不到夥伴");
    rules([](Call& call) {
        // The party that was accepted above is over the limit now. The cost is checked again with
        // each setup.
        call.user().set("costMax", 12);
        return 0;
    });
    ask<wire::action::DeckSetup>({{"activeDeckId", "2"}, {"userDeck", deck(Swordsman, Heroine)}});
    expectRefusal("超過COST上限");

    auto spare = own(100300);
    EXPECT_NE(begin<StorageTakeinRequest>(Ids{spare}), "ng");
    EXPECT_EQ(column("userSvtStorage", {spare}, "svtId"), 100300);
    // Locks the servant while it lies in the storage. The lock is written to the stored row and
    // has to come along when it is taken out, as isLock shows below.
    EXPECT_EQ(begin<CardStatusSyncRequest>(Ids{spare}, Ids(std::vector<int64_t>{}), true, true, true), "ok");
    EXPECT_NE(begin<StorageTakeoutRequest>(Ids{spare}), "ng");
    EXPECT_EQ(servant(spare, "isLock"), 1);
    EXPECT_EQ(servant(spare, "status"), 16);
    begin<StorageTakeinRequest>(Ids{Swordsman});
    expectRefusal("隊伍編成中");
    ServantSettings seen, wanted;
    // Just this one field differs from what the client had seen.
    wanted.commandCardLimitCount = 3;
    EXPECT_EQ(begin<CardFavoriteRequest>(spare, seen, wanted, true), "ok");
    EXPECT_EQ(user("favoriteUserSvtId"), spare);
    EXPECT_EQ(servant(spare, "commandCardLimitCount"), 3);
}

// Servants and equipment have rooms of their own in the storage, and keepsakes of friendship fit in always.
TEST_F(ActionsTest, KeepsakesTakeNoRoomInTheStorage) {
    constexpr int64_t Keepsake = 9400010;
    std::array<int64_t, 2> keepsakes{own(Keepsake), own(Keepsake)};
    auto equip = own(9400020), spare = own(100300);
    rules([](Call& call) {
        call.master.find("mstSvt", Keepsake).set("flag", 4);
        // The adjustment cancels the whole basic size, so there is no room for equipment in the
        // storage. Keepsakes, marked by the flag set above, go in all the same, and servants have
        // room of their own; ordinary equipment is refused.
        call.user().set("svtEquipStorageAdjust", -call.master.constant("MAX_USER_SVT_EQUIP_STORAGE"));
        return 0;
    });
    for (auto id : keepsakes) EXPECT_NE(begin<StorageTakeinRequest>(Ids{id}), "ng");
    EXPECT_NE(begin<StorageTakeinRequest>(Ids{spare}), "ng");
    begin<StorageTakeinRequest>(Ids{equip});
    expectRefusal("保管庫已滿");
    rules([](Call& call) {
        // The limit is now exactly what the player holds, so there is no free place outside the
        // storage, and the keepsake may come out nevertheless.
        call.user().set("svtEquipKeep", int64_t(countServants(call, true)));
        return 0;
    });
    EXPECT_NE(begin<StorageTakeoutRequest>(Ids{keepsakes[0]}), "ng");
}

TEST_F(ActionsTest, PeopleAnswerAfterAWhile) {
    // The first is offered friendship by the player, the second offers it himself. In tblFriend, 1
    // stands for an offer made, 2 for one received, 3 for friends, and a missing row reads as 0.
    constexpr int64_t asked = 5'000'009'001, asking = 5'000'009'005;
    begin<FriendOfferRequest>(asked);
    ask<wire::action::FriendTop>({});
    EXPECT_EQ(column("tblFriend", {asked}, "status"), 1);
    server.clockOffset(120);
    ask<wire::action::FriendTop>({});
    EXPECT_EQ(column("tblFriend", {asked}, "status"), 3);
    EXPECT_EQ(column("tblFriend", {asking}, "status"), 0);
    server.clockOffset(86400);
    // The client's state is reset before it connects and signs in again, so that the login counts
    // as one of the new day.
    NetworkManager::Initialize(); // the game starts anew with the day
    connectTo(server);
    signIn("somebody");
    EXPECT_EQ(column("tblFriend", {asking}, "status"), 2);
    EXPECT_EQ(column("userEventMission", {3}, "missionProgressType"), 4) << "the new day's login counts anew";
}

TEST_F(ActionsTest, FriendshipTakesTwo) {
    auto first = NetworkManager::UserId();
    signIn("somebody else");
    // The second player is signed up between two sign-ins, and the id is read after the last. The
    // id of the first had to be kept beforehand, because UserId() follows whoever is signed in.
    begin<TopSignupRequest>();
    signIn("somebody else");
    auto second = NetworkManager::UserId();
    begin<FriendOfferRequest>(first);
    EXPECT_EQ(Row(success()).text("status"), "0");
    // Only the one who received an offer can accept it. Here the one who made it tries.
    begin<FriendAcceptRequest>(first);
    expectRefusal("申請已取消");

    signIn("somebody");
    EXPECT_EQ(column("tblFriend", {second}, "status"), 2);
    EXPECT_NE(begin<FriendAcceptRequest>(second), "ng");
    EXPECT_EQ(column("tblFriend", {second}, "status"), 3);
    begin<FollowerListRequest>(false, 1000001, 1);
    auto best = look(
        [](Player& player) { return Row(player.find("userFollower").value("followerInfo")[size_t(0)])["userId"]; });
    EXPECT_EQ(best, second) << "friends come first";
    auto lent = look([](Player& player) {
        Row friendly(player.find("userFollower").value("followerInfo")[size_t(0)]);
        return Row(friendly.value("userSvtLeaderHash")[size_t(0)]).copy();
    });
    // Allows a minute between his last visit and the login, as the time must be that of his visit
    // and not 0.
    EXPECT_GT(lent["updatedAt"], column("userLogin", {}, "lastLoginAt") - 60) << "when he was last here";
    EXPECT_GT(lent["skillId1"], 0);
    EXPECT_GT(lent["treasureDeviceId"], 0);
    EXPECT_NE(begin<FriendRemoveRequest>(second), "ng");
    EXPECT_EQ(count("tblFriend"), 0);

    ask<wire::action::BlacklistRegist>({{"targetUserId", std::to_string(second)}});
    signIn("somebody else");
    begin<FriendOfferRequest>(first);
    EXPECT_EQ(column("tblFriend", {first}, "status"), 1) << "he isn't told that he is blocked";
    signIn("somebody");
    EXPECT_EQ(count("tblFriend"), 0) << "and nobody is bothered";

    // The friend code is accepted with the commas with which it is displayed.
    EXPECT_NE(ask<wire::action::ProfileTop>({{"friendCode", "100,000,009,003"}}), "ng");
    EXPECT_EQ(column("userProfile", {5'000'009'003}, "userId"), 5'000'009'003);
    // Three people may be followed; the fourth brings a dialog instead.
    for (int64_t id : {5'000'009'001, 5'000'009'002, 5'000'009'003})
        EXPECT_EQ(beginAndRead<FollowAssignRequest>(id).text("status"), "0");
    begin<FollowAssignRequest>(5'000'009'004);
    EXPECT_EQ(ui.dialogs.back().message, "追蹤數量已達上限");
    ui.dialogs.clear();

    // Asks for the list for one quest and returns how the person 5000009002 is offered there, or 0
    // if he isn't on it.
    auto offeredAs = [&](int32_t quest) {
        begin<FollowerListRequest>(false, quest, 1);
        return look([](Player& player) {
            int64_t type = 0;
            for (auto& person : player.find("userFollower").value("followerInfo").items())
                if (Row(person)["userId"] == 5'000'009'002) type = Row(person)["type"];
            return type;
        });
    };
    EXPECT_EQ(offeredAs(1003001), follower::FOLLOW);
    EXPECT_EQ(offeredAs(1000001), follower::NOT_FRIEND) << "quests without a place for him offer him all the same";
    EXPECT_EQ(column("userFollower", {}, "expireAt"), 0) << "and the next may have one";
    ask<wire::action::FollowdRemove>({{"followId", "5000009002"}});
    EXPECT_EQ(column("userFollower", {}, "expireAt"), 0) << "the list is asked for anew";
}

// Points of a later day, spent before the clock was turned back, don't wait for that day; honest ones still grow.
TEST_F(ActionsTest, SpentPointsComeBackAfterTheClockWasTurnedBack) {
    auto spend = [](Call& call) {
        payActionPoints(call, 10), payRaidPoints(call, 3), payCommandSpells(call, 1);
        return 0;
    };
    auto held = [](Call& call) { return std::array{actionPoints(call), raidPoints(call), commandSpells(call)}; };
    auto all = rules(held);
    rules(spend);
    signIn("somebody");
    // Within the same time a sign-in gives nothing back. Without this check, simply refilling all
    // points at each sign-in would pass the test as well.
    EXPECT_EQ(rules(held), (std::array{all[0] - 10, all[1] - 3, all[2] - 1}));
    server.clockOffset(30 * 86400);
    rules(spend);
    server.clockOffset(0);
    signIn("somebody");
    EXPECT_EQ(rules(held), all);
}

TEST_F(ActionsTest, ACommandSpellBringsThePointsThatItIsOfferedFor) {
    constexpr int64_t Way = 5, Spell = 4;
    // Inside the loop, column is the name of a column and hides the fixture's function of that
    // name. Target 1 has to fill the action points and 2 the raid points.
    for (auto [target, column] : {std::pair(1, "carryOverActPoint"), std::pair(2, "carryOverRaidPoint")}) {
        // Changes the row that the server itself uses, so the next request already sees the other
        // target.
        rowOf("mstRecover", Way).set("target", target);
        EXPECT_EQ(begin<RecoverCmdSpellRequest>(Spell), "ok");
        EXPECT_GT(user(column), 0) << column;
    }
}

TEST_F(ActionsTest, ActionPointsComeBackByFruit) {
    rules([](Call& call) {
        // A new player has exactly 40 points, so paying them leaves 0, and one fruit brings back
        // all 40.
        payActionPoints(call, 40);
        return 0;
    });
    EXPECT_EQ(rules([](Call& call) { return actionPoints(call); }), 0);
    EXPECT_EQ(begin<RecoverUseItemRequest>(1, 1), "ok");
    EXPECT_EQ(rules([](Call& call) { return actionPoints(call); }), 40);
    // One of three was eaten. Asking for three again is more than the two that are left.
    EXPECT_EQ(items(100), 2);
    begin<RecoverUseItemRequest>(1, 3);
    expectRefusal("道具不足");
}
