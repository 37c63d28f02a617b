// Players who live otherwise than those who come each day: weeks away, back at odd hours, some with all that can be
// had. What the client offers them by its own tables and rules the server grants, and books what was promised.
//
// LIFE_SEED=7 LIFE_DAYS=1030 LIFE_VISITS=400 lives another and longer life; each kind of fault is told once, with its
// date.
#include "engine/core/content.h"
#include "engine/core/test_log.h"
#include "game/combine/set_combine_data.h"
#include "game/combine/svt_eq_combine_data.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/partial_maintenance.h"
#include "game/mission/mission_list_view_item.h"
#include "game/net/requests/commit_purchase_request.h"
#include "game/net/requests/event_mission_clear_reward_request.h"
#include "game/net/requests/gacha_draw_request.h"
#include "game/net/requests/purchase_request.h"
#include "game/net/requests/servant_combine_request.h"
#include "game/net/requests/servant_equip_combine_request.h"
#include "game/net/requests/top_home_request.h"
#include "game/net/requests/user_present_receive_request.h"
#include "game/net/wire/compression.h"
#include "game/quest/test_hub.h"
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/summon/summon_offers.h"
#include "game/userdata/user_present_box.h"
#include "game/userdata/user_servant.h"
#include "server/rules/battles.h"
#include "server/rules/campaigns.h"
#include "server/rules/chance.h"
#include "server/rules/gifts.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"
#include "server/test_player.h"
#include <random>

using namespace server;
using namespace game;
using server::Row;

namespace {
constexpr int64_t Hour = 3600, Day = 24 * Hour;

// One player's life, played through the client's own requests and screens against the test's
// server. comeBack starts a visit and must run before the other steps, which read the client's
// tables; expect compares purses and fault reports what differs.
struct OtherLives : PlayerTest {
    using Sums = std::map<int64_t, int64_t>; // by item; balances are items, too
    static int64_t setting(const char* name, int64_t usual) {
        auto value = std::getenv(name);
        return value ? std::atoll(value) : usual;
    }
    std::mt19937 dice{uint32_t(setting("LIFE_SEED", 1))};
    std::string masterData =
        wire::bunzip2(engine::readContent("served/MasterDataCachesOutput/" + masterVersion() + "/data.bin"));
    int64_t at = 0; // seconds since the world's beginning
    std::set<std::string> told;

    static std::string masterVersion() { return MasterData(engine::contentPath("served")).version(); }
    // From 0 to sides - 1, and sides must be at least 1. As a condition, roll(3) holds two times
    // in three and !roll(10) once in ten.
    int64_t roll(int64_t sides) { return int64_t(dice() % uint64_t(sides)); }
    void fault(const std::string& what, const std::string& detail) {
        // gmtime knows no time zone, so eight hours are added to print the time of UTC+8 on
        // whatever machine the test runs.
        auto when = time_t(server::World::FirstMorning + at + 8 * Hour);
        char date[32];
        std::strftime(date, sizeof date, "%F %H:%M", std::gmtime(&when));
        // Only the first fault with the same `what` is reported, so what differs from case to case
        // belongs in `detail`.
        if (told.insert(what).second) ADD_FAILURE() << date << " " << what << ": " << detail;
    }
    // A request was refused when a dialog is open or the result is "ng". The message is read
    // before the dialog is answered, and the dialogs are cleared so that the next request isn't
    // blamed for this one.
    bool isRefused(const std::string& what) {
        if (ui.dialogs.empty() && result != "ng") return false;
        fault("refused", what + (ui.dialogs.empty() ? "" : ": " + ui.dialogs.back().message));
        if (!ui.dialogs.empty()) ui.answer(true), run();
        ui.dialogs.clear();
        return true;
    }
    // Balances go under the item ids 1 to 5, so prices and gifts that name an item can be compared
    // with them alike.
    Sums owned() {
        return look([](Player& player) {
            auto user = player.find("userGame");
            Sums sums{{1, user["qp"]}, {2, user["stone"]}, {3, user["mana"]}, {5, user["rarePri"]}};
            sums[4] = player.find("tblUserGame")["friendPoint"];
            for (auto& item : player.all("userItem")) sums[item["itemId"]] = item["num"];
            return sums;
        });
    }
    // What he has now is what he had, and `change`.
    void expect(Sums before, const Sums& change, const std::string& what) {
        for (auto [item, num] : change) before[item] += num;
        auto now = owned();
        // An item that is used up may keep a row with 0 or have none. With 3 before and a change
        // of -3 the sum is 0, which must equal no row at all.
        for (auto& sums : {&before, &now}) std::erase_if(*sums, [](auto& sum) { return !sum.second; });
        if (before != now) fault("booked otherwise", what);
    }

    void comeBack(int64_t time) {
        at = time;
        server.clockOffset(at);
        NetworkManager::Initialize();
        connectTo(server);
        signIn("somebody");
        DataManager::load(masterData);
        BalanceConfig::Initialize();
        isRefused("the login");
    }
    void fillPurse() { // once in a while somebody has everything
        rules([&](server::Call& call) {
            auto most = [&](const char* name) { return call.master.constant(name); };
            auto user = call.user();
            for (auto [column, limit] : {std::pair("qp", "MAX_QP"), {"mana", "MAX_MANA"}, {"rarePri", "MAX_RARE_PRI"}})
                user.set(column, most(limit));
            // stone is the sum of free and charged stones, which expectWithinLimits checks: with a
            // limit of 1000 and 40 charged, 960 are free.
            user.set("freeStone", most("MAX_STONE") - user["chargeStone"]);
            user.set("stone", most("MAX_STONE"));
            for (auto& item : call.master.rows("mstItem"))
                if (item["type"] == int64_t(item::DICE) || item["id"] / 100 == 2)
                    call.player.edit("userItem", {item["id"]}).set("num", most("MAX_USER_ITEM"));
            return 0;
        });
        // The rows were changed on the server behind the client's back; signing in again at the
        // same time brings them to its tables.
        comeBack(at);
    }

    void takeMissions() {
        for (auto& mission : table<EventMissionMaster>().getEntitys()) {
            bool isShown = mission->startedAt <= serverTime() && serverTime() < mission->closedAt;
            // The client's own list item decides what can be claimed, and the server has to agree.
            if (!isShown || MissionListViewItem(0, mission).CurrentStatus() != MissionListViewItem::ProgStatus::CLEAR)
                continue;
            auto before = owned();
            auto lying = count("userPresentBox");
            begin<EventMissionClearRewardRequest>(mission->id);
            // When the present box has grown, gifts went there and not into the purse, so the sums
            // below wouldn't fit.
            if (isRefused("the mission " + mission->name) || count("userPresentBox") > lying) continue;
            Sums gifts;
            rules([&](server::Call& call) {
                for (auto& gift : giftRows(call, mission->giftId))
                    if (gift["type"] == int64_t(gift::ITEM)) gifts[gift["objectId"]] += gift["num"];
                return 0;
            });
            expect(before, gifts, "the mission " + mission->name);
        }
    }
    void takePresents() {
        std::vector<int64_t> ids;
        auto isTicket = [](auto& present) {
            auto item = table<ItemMaster>().getEntityFromId(present.objectId);
            return present.giftType == int64_t(gift::ITEM) && item && item->type == int64_t(item::ITEM_SELECT);
        };
        for (auto& present : table<UserPresentBoxMaster>().getVaildList(userId()))
            if (!isTicket(*present)) ids.push_back(present->presentId);
        if (ids.empty()) return;
        begin<UserPresentReceiveRequest>(engine::List<int64_t>(ids), 0, 0);
        isRefused("presents");
    }
    void buy() {
        using Goods = ShopBuyItemListViewItem;
        for (auto& shop : table<ShopMaster>().getEntitys()) {
            if (!shop->IsEnable(0) || roll(3)) continue;
            Goods goods(0, shop->eventId ? Goods::Kind::EVENT : Goods::Kind::MANA, shop, -1);
            // Half the time one, otherwise 1 to mostAtOnce: 10 gives 1 + (0 to 9). The max keeps
            // roll from dividing by 0.
            auto num = roll(2) ? 1 : int32_t(1 + roll(std::max(goods.mostAtOnce(), 1)));
            if (!goods.check(num).isBuyable || !goods.overflow(num).empty()) continue;
            Sums change;
            // Pending goods are expected to cost nothing yet. Otherwise three at a price of 50
            // that bring 2 each give -150 and +6, added up in one entry when both are the same
            // item.
            for (auto& price : goods.isPending() ? std::vector<Goods::Price>() : goods.prices())
                change[price.item->id] -= int64_t(price.amount) * num;
            if (auto item = goods.itemEntity()) change[item->id] += int64_t(shop->setNum) * num;
            auto before = owned();
            auto what = shop->name + " x" + std::to_string(num);
            begin<PurchaseRequest>(shop->id, num);
            if (isRefused(what)) continue;
            // A reply with a token means that the purchase still has to be committed; the purse is
            // compared after that.
            if (auto token = Row(success()).text("purchaseToken"); !token.empty()) begin<CommitPurchaseRequest>(token);
            if (!isRefused(what) && shop->purchaseType != int64_t(5)) expect(before, change, what); // 5: a set
        }
    }
    void draw() {
        if (table<PartialMaintenanceMaster>().isStoneGachaMaintenanceNow()) return; // the screen says so
        for (auto& offer : openSummons()) {
            auto ways = waysToDraw(*offer->summon);
            // The client deems the remaining ways affordable, so a refusal is a fault; what is
            // paid and drawn isn't compared.
            std::erase_if(ways, [](auto& way) { return !way.isAffordable(); });
            if (ways.empty() || offer->isPointSummon()) continue; // those need room for what comes
            auto& way = ways[size_t(roll(int64_t(ways.size())))];
            begin<GachaDrawRequest>(offer->summon->id, way.gachaTime, 0, way.ticketItemId, way.shopIdIdx,
                                    offer->gachaSubId, engine::List<int32_t>(std::vector<int32_t>{}));
            isRefused("the summon " + offer->summon->name);
        }
    }
    void lookAtTheMap() {
        enterHub();
        size_t open = 0;
        for (auto& node : QuestTree::Instance().mfGetQuestInfoListP()) {
            if (node->GetTouchType() != MapControl::QuestInfo::TouchType::Enable) continue;
            ++open;
            // The phase to play next, or the last one again when all are done: 1 of 3 gives 2, 3
            // of 3 gives 3.
            auto phase = std::min(node->GetQuestPhase() + 1, node->GetPhaseMax());
            clsQuestCheck::priceAnew(*node);
            auto shown = clsQuestCheck::costOf(node);
            // Asks the server's rules without starting the quest. needPhase throws when the phase
            // can't be played, and the refusal's detail becomes the finding; an empty text means
            // that both sides agree. The price is compared only for a consumeType of at most 1.
            auto why = rules([&](server::Call& call) -> std::string {
                try {
                    needPhase(call, node->questId, phase);
                } catch (const Refusal& refusal) {
                    return refusal.detail;
                }
                auto quest = call.master.find("mstQuest", node->questId);
                bool isForAp = quest["consumeType"] <= 1;
                return isForAp && actionCostOf(call, quest, phase) != shown ? "another price" : "";
            });
            if (!why.empty()) fault("the map opens what can't be played", node->GetMine()->name + ": " + why);
        }
        // Without this a map with nothing open would pass, as the loop would have checked nothing.
        if (!open) fault("no quest is open", "");
    }
    void expectWithinLimits() {
        auto wrong = rules([](server::Call& call) {
            std::string found;
            auto check = [&](const char* what, int64_t value, int64_t most) {
                if (value < 0 || value > most) found += std::string(what) + " " + std::to_string(value) + " ";
            };
            auto user = call.user();
            for (auto [column, limit] : {std::pair("qp", "MAX_QP"),
                                         {"mana", "MAX_MANA"},
                                         {"rarePri", "MAX_RARE_PRI"},
                                         {"freeStone", "MAX_STONE"},
                                         {"lv", "MAX_USER_LV"}})
                check(column, user[column], call.master.constant(limit));
            check("stones", user["stone"] - user["freeStone"] - user["chargeStone"], 0);
            for (auto& item : call.player.all("userItem"))
                check("item", item["num"], call.master.constant("MAX_USER_ITEM"));
            for (auto& servant : call.player.all("userSvt")) check("level", servant["lv"], levelCap(call, servant));
            return found;
        });
        if (!wrong.empty()) fault("beyond its limit", wrong);
    }
    int64_t nextVisit() {
        auto today = at / Day * Day;
        // The world's days begin at ten o'clock, so 14 hours later it is midnight and 18 hours
        // later four in the morning. The fixed visits lie ten minutes before or after four and one
        // second past midnight.
        constexpr int64_t Midnight = 14 * Hour, Morning = 18 * Hour; // from ten o'clock on
        switch (roll(8)) {
        case 0: return at + 42 * Day;
        case 1: return today + Day + Morning + 600;
        case 2: return today + Day + Morning - 600;
        case 3: return today + Day + Midnight + 1;
        // Half of the rolls come here, three to four days on. All cases lie after `at`, since
        // today + Day does, so the life moves on towards its end.
        default: return at + 3 * Day + roll(Day);
        }
    }
};
}

TEST_F(OtherLives, AreGrantedWhatTheyAreOffered) {
    auto end = setting("LIFE_DAYS", 1030) * Day;
    for (int64_t visits = setting("LIFE_VISITS", 60); visits > 0 && at < end; --visits) {
        // Signing in comes first in each round, as nextVisit only sets the time and the steps
        // below read the tables that this loads.
        comeBack(at);
        if (!roll(10)) fillPurse();
        if (roll(3)) takeMissions();
        if (roll(3)) takePresents();
        buy();
        draw();
        lookAtTheMap();
        expectWithinLimits();
        at = nextVisit();
    }
}

// Cards of any level and stage: what the panel promises comes, or more when it succeeds well.
TEST_F(OtherLives, GrowAsThePanelSays) {
    // Chance is seeded apart from `dice`, so that a round that fails does so again with the same
    // LIFE_SEED.
    chance::seed(1);
    comeBack(0);
    for (int32_t round = 0; round < 150; ++round) {
        bool isEquip = roll(2);
        std::vector<int64_t> ids;
        server.look([&](server::World& world) { // the next reply tells him
            auto& player = *world.findPlayer(userId());
            wire::Fields none;
            server::Call call{none, world, world.master(), player, world.now()};
            giveQp(call, 100'000'000);
            std::vector<Row> kinds;
            for (auto& kind : call.master.rows("mstSvt"))
                if (kind["collectionNo"] > 0 && kind["type"] == (isEquip ? 6 : 1)) kinds.push_back(kind);
            auto first = kinds[size_t(roll(int64_t(kinds.size())))];
            // Two to five cards: the first is the base, and at least one is left as material.
            for (auto num = 2 + roll(4); num > 0; --num) {
                auto kind = ids.empty() || roll(3) ? first : kinds[size_t(roll(int64_t(kinds.size())))];
                // The roll has limitMax + 1 sides, as the last stage counts, too: with 4 the
                // stages are 0 to 4.
                auto card = addServant(call, kind["id"], roll(kind["limitMax"] + 1));
                addExp(call, card, roll(3) ? roll(200'000) : 100'000'000);
                ids.push_back(card["id"]);
            }
            return 0;
        });
        // The cards were added on the server alone; this reply brings them and the QP into the
        // client's tables, which the panels below read.
        begin<TopHomeRequest>();
        auto cardOf = [](int64_t id) { return table<UserServantMaster>().getEntityFromId(id); };
        auto base = cardOf(ids[0]);
        std::string materials;
        SvtEqCombineData equips(base);
        SetCombineData servants(base);
        for (size_t i = 1; i < ids.size(); ++i) {
            isEquip ? equips.add(*cardOf(ids[i])) : servants.add(*cardOf(ids[i]));
            // Builds the list as text: ids 11, 12 and 13 give "[12,13", and the request adds the
            // closing bracket. The base isn't in it.
            materials += (i > 1 ? "," : "[") + std::to_string(ids[i]);
        }
        // What the panels promise is kept before the request, whose reply changes the tables they
        // read.
        auto level = isEquip ? equips.levelReached(equips.levelMaxThen()) : servants.levelReached();
        auto stage = isEquip ? equips.limitReached() : base->limitCount;
        auto price = isEquip ? equips.spendQp() : servants.spendQp();
        auto what = base->getCollectionNo() ? std::to_string(base->svtId) + " level " + std::to_string(base->lv) : "";
        auto before = user("qp");
        isEquip ? begin<ServantEquipCombineRequest>(ids[0], materials + "]")
                : begin<ServantCombineRequest>(ids[0], materials + "]", price, servants.getExp());
        if (isRefused(what)) continue;
        auto reached = column("userSvt", {ids[0]}, "lv");
        // Only the level may be higher when successResult isn't 1; stage and price must match
        // exactly either way.
        bool isPlain = Row(success())["successResult"] == 1;
        EXPECT_TRUE(isPlain ? reached == level : reached >= level) << what << ": " << reached << " not " << level;
        EXPECT_EQ(column("userSvt", {ids[0]}, "limitCount"), stage) << what;
        EXPECT_EQ(user("qp"), before - price) << what;
    }
}
