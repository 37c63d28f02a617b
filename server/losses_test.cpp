// Whatever pays, draws, sells or gives: with a lost reply, repeated or not, with a refusal, and with a game that ends.
// What came in less what was paid is what the player has, each time.
#include "game/cards/waiting_marks.h"
#include "game/masterdata/data_manager.h"
#include "game/net/requests/box_gacha_draw_request.h"
#include "game/net/requests/command_card_exceed_request.h"
#include "game/net/requests/command_code_unlock_request.h"
#include "game/net/requests/commit_purchase_request.h"
#include "game/net/requests/event_mission_clear_reward_request.h"
#include "game/net/requests/gacha_draw_request.h"
#include "game/net/requests/item_use_request.h"
#include "game/net/requests/purchase_by_stone_request.h"
#include "game/net/requests/recover_cmd_spell_request.h"
#include "game/net/requests/recover_use_item_request.h"
#include "game/net/requests/sell_servant_request.h"
#include "game/net/requests/servant_combine_request.h"
#include "game/net/requests/servant_costume_combine_request.h"
#include "game/net/requests/servant_equip_combine_request.h"
#include "game/net/requests/servant_friendship_exceed_request.h"
#include "game/net/requests/servant_level_exceed_request.h"
#include "game/net/requests/servant_limit_combine_request.h"
#include "game/net/requests/servant_treasure_dvc_combine_request.h"
#include "game/net/requests/storage_takein_request.h"
#include "game/net/requests/storage_takeout_request.h"
#include "game/net/requests/user_present_receive_request.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "server/rules/gifts.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"
#include "server/test_player.h"

using namespace server;
using namespace game;
using server::Row;
using Ids = engine::List<int64_t>;

namespace {
// held reads the server's side before and after an act; expectSameTables then compares the client
// with the server. A loss can show in either one alone.
struct LossesTest : PlayerTest {
    void startAnew() { // as after a kill: only what lies on disk is left
        // The dialogs don't belong to the game that ended, so they are emptied by hand. Otherwise
        // one of them would be answered as if the new game had asked.
        ui.dialogs.clear();
        NetworkManager::Initialize();
        connectTo(server);
        signIn("somebody");
    }
    // The order of the checks matters. "302" is an item, "friendPoint" lies in a table of its own
    // and must be caught before the columns of the user such as "qp", and what begins with "user"
    // is a table whose rows are counted.
    int64_t held(const std::string& what) { // a column of the player, a table of his, or an item by its number
        if (std::isdigit(what[0])) return column("userItem", {std::stoll(what)}, "num");
        if (what == "friendPoint") return column("tblUserGame", {}, "friendPoint");
        if (!what.starts_with("user")) return user(what.c_str());
        return look([&](Player& player) { return int64_t(player.count(what)); });
    }
    // The client shows what the server has.
    void expectSameTables(const std::string& when) {
        auto& mine = *UserGameMaster::getSelfUserGame();
        EXPECT_EQ(mine.qp, user("qp")) << when;
        EXPECT_EQ(mine.stone, user("stone")) << when;
        EXPECT_EQ(mine.mana, user("mana")) << when;
        // The row counts come from the whole cache, the tables as the server would send them
        // afresh, and not from what the last reply happened to carry.
        auto counts = look([](Player& player) {
            std::map<std::string, size_t> all;
            auto cache = player.wholeCache()["replaced"];
            for (auto& [name, rows] : cache.members()) all[name] = rows.items().size();
            return all;
        });
        // A table that the server doesn't list gives 0 through counts[name], so the client must
        // have none of its rows either.
        for (auto name :
             {"userSvt", "userSvtStorage", "userItem", "userPresentBox", "userCommandCode", "userShop", "userGacha"})
            EXPECT_EQ(DataManager::findTable(name)->getEntityList().size(), counts[name]) << name << " " << when;
    }
};
}

// Each act is run four times: undisturbed, with a lost reply and a repeated request, with a lost
// reply and a new start of the game, and with a refusal. The first three must change the column by
// the same amount, the last by nothing.
TEST_F(LossesTest, NothingIsLostOrCountedTwice) {
    struct Case {
        const char* name;
        const char* column; // what the act changes, and by how much
        int64_t change;
        // Runs long after the table is built and reads the card numbers by reference, so it sees
        // those of the present run.
        std::function<void()> act;
    };
    // All 0 while the table below is built. The preparation of each run fills them with cards and
    // a present made for that run, as the run before may have used up its own.
    int64_t food = 0, grown = 0, sold = 0, copy = 0, equip = 0, worn = 0, stored = 0, heroine = 0, present = 0,
            most = 0;
    auto list = [](int64_t id) { return "[" + std::to_string(id) + "]"; };
    // A copy, since it is read after rules has returned.
    auto kind = rules([](Call& call) { return call.master.find("mstSvt", 100200).copy(); });
    // The price of the first ascension, from svtLimit 0, where the servant called grown stands.
    auto ascension = rules([&](Call& call) {
        return call.master.find("mstCombineLimit", {{"id", kind["combineLimitId"]}, {"svtLimit", 0}})["qp"];
    });
    // The text is a list with one number. substr(1) drops the bracket in front and stoll stops at
    // the one behind, so "[30]" gives 30.
    auto fromLamp = rules([](Call& call) { // "[30]"
        return std::stoll(call.master.find("mstCommandSpell", 4).value("svals")[size_t(0)].text().substr(1));
    });
    // Prices are read from the master data where it is easy, and are plain numbers elsewhere. A
    // new case needs a column that held understands, and whatever it uses up must be given back in
    // the preparation below.
    const Case cases[] = {
        {"a summon", "stone", -rowOf("mstStoneShop", 101)["price"],
         [&] { begin<GachaDrawRequest>(1, 1, 0, 0, 1, 0, engine::List<int32_t>(std::vector<int32_t>{})); }},
        {"goods", "mana", -10, [&] { ask<wire::action::Purchase>({{"id", "304"}, {"num", "1"}}); }},
        {"an event's goods", "qp", -10000, [&] { ask<wire::action::Purchase>({{"id", "403"}, {"num", "1"}}); }},
        {"a gift that he has accepted", "qp", -10000, [&] { begin<CommitPurchaseRequest>("7"); }},
        {"an event's prize", "userPresentBox", 1, [&] { begin<BoxGachaDrawRequest>(1, 1); }},
        {"more room", "stone", -1, [&] { begin<PurchaseByStoneRequest>(12, 1); }},
        {"action points for stones", "stone", -1, [&] { begin<PurchaseByStoneRequest>(2, 1); }},
        {"action points from an item", "carryOverActPoint", 40, [&] { begin<RecoverUseItemRequest>(1, 1); }},
        {"action points from a command spell", "carryOverActPoint", fromLamp,
         [&] { begin<RecoverCmdSpellRequest>(4); }},
        {"a sale", "qp", kind["sellQp"], [&] { begin<SellServantRequest>(Ids{sold}, Ids(std::vector<int64_t>{})); }},
        {"a card into the storage", "userSvtStorage", 1, [&] { begin<StorageTakeinRequest>(Ids{sold}); }},
        {"a card out of the storage", "userSvtStorage", -1, [&] { begin<StorageTakeoutRequest>(Ids{stored}); }},
        {"a summon for friend points", "friendPoint", -2 * rowOf("mstShop", 201).numbers("prices")[0],
         [&] { begin<GachaDrawRequest>(2, 2, 0, 0, 1, 0, engine::List<int32_t>(std::vector<int32_t>{})); }},
        {"a present", "302", 3, [&] { begin<UserPresentReceiveRequest>(Ids{present}, 0, 0); }},
        {"a mission's reward", "qp", 5000, [&] { begin<EventMissionClearRewardRequest>(1); }},
        {"dice", "304", -2, [&] { begin<ItemUseRequest>(304, 2, 80001); }},
        {"food for a servant", "userSvt", -1, [&] { begin<ServantCombineRequest>(grown, list(food), 0, 0); }},
        {"equipment for equipment", "userSvt", -1, [&] { begin<ServantEquipCombineRequest>(worn, list(equip)); }},
        {"a device", "userSvt", -1, [&] { begin<ServantTreasureDvcCombineRequest>(grown, 1, 1002001, list(copy)); }},
        {"a costume", "qp", -10000, [&] { begin<ServantCostumeCombineRequest>(heroine, 11); }},
        {"a higher level", "7999", -1, [&] { begin<ServantLevelExceedRequest>(most); }},
        {"a stronger bond", "qp", -1000000, [&] { begin<ServantFriendshipExceedRequest>(grown); }},
        {"a skill", "qp", -10000,
         [&] { ask<wire::action::ServantSkillCombine>({{"baseUserSvtId", std::to_string(grown)}, {"num", "1"}}); }},
        {"an ascension", "qp", -ascension, [&] { begin<ServantLimitCombineRequest>(grown); }},
        {"a command card", "qp", -10000, [&] { begin<CommandCardExceedRequest>(0, grown, 1, 302, 1); }},
        {"a place for a command code", "qp", -10000, [&] { begin<CommandCodeUnlockRequest>(100200, 1); }},
    };
    for (auto& c : cases) {
        for (auto loss : {"none", "repeated", "given up", "refused"}) {
            auto when = std::string(c.name) + ", " + loss;
            // Everything an act needs or uses up is set anew, so the runs don't depend on each
            // other and no limit is reached on the way.
            rules([&](Call& call) {
                call.player.edit("userQuest", {1000001}).set("clearNum", 1);
                // These shops remember how many were bought. Without the 0 the later runs could
                // meet the shop's limit.
                for (int64_t shop : {304, 403}) call.player.edit("userShop", {shop}).set("num", 0);
                // The purchase that he has accepted and that CommitPurchaseRequest carries out by
                // its number 7. It is written again for each run.
                call.player.notes().set("purchase 7", Value::dictionary({{"id", 403}, {"num", 1}}));
                giveStone(call, 10, 0);
                giveMana(call, 100);
                giveQp(call, 1'000'000);
                for (int64_t item : {100, 201, 202, 203, 302, 8001}) giveItem(call, item, 50);
                call.user().set("commandSpellRecoverAt", 0);
                call.player.edit("userQuest", {1000010}).set("clearNum", 1);
                call.player.edit("userEventMission", {1}).set("missionProgressType", 4);
                giveFriendPoint(call, 3000);
                for (int64_t item : {304, 1000, 7999}) giveItem(call, item, 50);
                present = sendPresent(call, gift::ITEM, 302, 3, "")["presentId"];
                food = addServant(call, 9700100)["id"];
                equip = addServant(call, 9400010)["id"];
                worn = addServant(call, 9400010)["id"];
                copy = addServant(call, 100200)["id"];
                auto kept = addServant(call, 100200);
                stored = kept["id"];
                // Put into the storage before it is removed from userSvt, while the row is still
                // there; the number was taken before both.
                call.player.put("userSvtStorage", kept);
                call.player.remove("userSvt", {stored});
                auto highest = addServant(call, 100200);
                highest.set("limitCount", 4);
                // After limitCount, because the cap is asked for the servant as he is now. He must
                // stand exactly at it to be raised beyond.
                highest.set("lv", levelCap(call, highest));
                most = highest["id"];
                heroine = call.player.all("userSvt").front()["id"];
                call.player.edit("userSvt", {heroine}).set("limitCount", 1);
                auto known = call.player.edit("userSvtCollection", {800100});
                // She must not own the costume yet, or the second run would have nothing to buy.
                known.setNumbers("costumeIds", {});
                known.set("maxLimitCount", 1);
                // Back to the rank from which the bond can be raised further, and with no such
                // raise made.
                call.player.edit("userSvtCollection", {100200}).set("friendshipRank", 10);
                call.player.edit("userSvtCollection", {100200}).set("friendshipExceedCount", 0);
                sold = addServant(call, 100200)["id"];
                auto strong = addServant(call, 100200);
                strong.set("lv", 40);
                grown = strong["id"];
                // Without strengthened cards and opened places, so that both can be bought again.
                call.player.edit("userSvtCommandCard", {100200}).setNumbers("commandCardParam", {});
                call.player.edit("userSvtCommandCode", {100200}).setNumbers("userCommandCodeIds", {});
                return 0;
            });
            // The rules wrote to the server behind the client's back. Only a sign-in shows it the
            // new cards, which the acts then name.
            startAnew();
            // Taken after the sign-in, so that whatever a sign-in itself changes isn't charged to
            // the act.
            auto before = held(c.column);
            // Armed only now, as the sign-in would otherwise meet the fault. The strings are made
            // because == between two char pointers compares addresses and not letters.
            if (loss == std::string("refused"))
                server.refuseNext("stay", "", "維護中");
            else if (loss != std::string("none"))
                server.failNext(SampleServer::Fault::LostReply);
            c.act();
            // Undisturbed acts leave no dialog. After a lost reply, yes sends the request again
            // and no gives it up; a refusal is answered with no.
            if (!ui.dialogs.empty()) {
                ui.answer(loss == std::string("repeated"));
                run();
            }
            // The client never learned what became of the request, and the new sign-in must tell
            // it.
            if (loss == std::string("given up")) startAnew();
            // With a lost reply the server has already done the work. Two dice of 50 leave 48, and
            // a repeated request must find 48 too and not make it 46.
            EXPECT_EQ(held(c.column) - before, loss == std::string("refused") ? 0 : c.change) << when;
            expectSameTables(when);
            ui.dialogs.clear();
        }
    }
}

// Tells how long both sides together worked on it; the tables should have it 20 ms after the request.
TEST_F(LossesTest, AHundredCardsAreSoldAtOnce) {
    constexpr int32_t Cards = 4000, Sold = 100;
    auto ids = engine::List<int64_t>::sized(0);
    rules([&](Call& call) {
        for (int32_t i = 0; i < Cards; ++i) {
            int64_t id = addServant(call, 100200)["id"];
            // The first hundred of the 4000 are sold, and the other 3900 stay to make the tables
            // long.
            if (i < Sold) ids.add(id);
        }
        return 0;
    });
    startAnew();
    auto before = count("userSvt");
    // Counts processor time of the whole process, and so the client's and the server's work
    // together, without waiting. The figure is only printed; the expectations are about the cards.
    auto start = std::clock();
    begin<SellServantRequest>(ids, Ids(std::vector<int64_t>{}));
    std::printf("%d of %d cards are sold in %.1f ms\n", Sold, Cards,
                double(std::clock() - start) * 1000 / CLOCKS_PER_SEC);
    EXPECT_EQ(count("userSvt"), before - Sold);
    // The client has to drop the same hundred rows from its own table.
    expectSameTables("after the sale");
}

// Marks are gathered with keep and sent together. One for a card that the server doesn't have must
// not make it turn away the rest.
TEST_F(LossesTest, ACardThatIsGoneCostsTheOthersNoMark) {
    auto kept = rules([](Call& call) { return addServant(call, 100300)["id"]; });
    startAnew(); // the client learns of it
    // 999 stands for the card that is gone. The other one exists, and its lock must arrive
    // although both travel in one request.
    for (auto id : {kept, int64_t(999)}) WaitingMarks::keep({id, false}, WaitingMarks::Mark::LOCK, true);
    WaitingMarks::send();
    run();
    EXPECT_EQ(column("userSvt", {kept}, "isLock"), 1);
}
