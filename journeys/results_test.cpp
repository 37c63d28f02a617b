// What battles tell at their end, in every combination: only the pages that have something to say come, and all of them
// lead on, also for somebody who taps all the time.
#include "engine/core/value.h"
#include "engine/scene/graph.h"
#include "game/stage/director/battle_endings.h"
#include "game/stage/results/battle_result_component.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
struct Results : Journey {
    using Members = std::vector<Value::Member>;
    using Pages = std::set<std::string>;
    Value won; // what the server says of a victory that brought nothing but money
    Pages told;

    void frame() override {
        Journey::frame();
        for (auto page : {"Bonds/collects1", "confwindow", "Exp/master", "masterupwindow", "equipupwindow",
                          "Items/next", "EventItems/next", "DamageItems/next", "mCardParent"})
            if (sees(page)) told.insert(page);
    }
    // As after some weeks; before the battle everything was a little less.
    void enter() {
        enterHub();
        become([](server::Player& player) {
            auto owner = player.edit("userGame", {});
            for (auto [column, value] : {std::pair("lv", 4), {"exp", 1300}, {"actMax", 42}, {"qp", 1234567}})
                owner.set(column, value);
            for (auto& equip : player.all("userEquip")) {
                auto row = player.edit("userEquip", {equip["id"]});
                for (auto [column, value] : {std::pair("lv", 2), {"exp", 600}, {"skillLv1", 2}}) row.set(column, value);
            }
            for (auto& known : player.all("userSvtCollection")) {
                auto row = player.edit("userSvtCollection", {known["svtId"]});
                row.set("friendship", 610), row.set("friendshipRank", 1);
            }
            player.put("userEventRaid", server::Row::of({{"eventId", 80001}, {"day", 1}, {"damage", 5000}}));
            player.put("userEventPoint", server::Row::of({{"eventId", 80001}, {"groupId", 0}, {"value", 150}}));
        });
        if (!Hub(*this).startFirstQuest()) fail("there is no party");
        skipStory();
        Fighter fighter(*this);
        won = json::parse(server.look([](server::World& world) {
            auto& player = *world.players().front();
            auto battle = player.all("battle").front();
            auto rows = [&](const char* table) { return server::toList(player.all(table)); };
            std::string text;
            json::write(text, Value::dictionary({{"battleResult", 1},
                                                 {"oldUserGame", rows("userGame")},
                                                 {"oldUserEquip", rows("userEquip")},
                                                 {"oldUserSvtCollection", rows("userSvtCollection")},
                                                 {"myDeck", battle.value("battleInfo")["myDeck"]},
                                                 {"phaseClearQp", 1200}}));
            return text;
        }));
    }
    static Value with(const Value& record, Members more) {
        auto changed = Value::dictionary(record.members());
        for (auto& [name, value] : more) changed.set(name, value);
        return changed;
    }
    Value before(const char* table, Members less) {
        auto rows = Value::array();
        for (auto& row : won[table].items()) rows.add(with(row, less));
        return rows;
    }
    void tell(const Value& reply) {
        if (auto old = world().findObject("resultwindow")) destroy(old);
        wait(0.1);
        told.clear();
        std::string text;
        json::write(text, reply);
        world().find<game::BattleEndings>()->showResult(text);
        wait(0.1);
    }
    bool isOver() {
        auto machine = world().find<game::BattleResultComponent>()->fsm;
        return machine->state() == "Result Over";
    }
};

TEST_F(Results, TellWhatThereIsAndLeadOnHoweverFastHeTaps) {
    enter();
    auto thing = [](int32_t type, int32_t id, int32_t num, Members more = {}) {
        return with(Value::dictionary({{"type", type}, {"objectId", id}, {"num", num}}), more);
    };
    auto newcomer = world().find<game::BattleData>()->getPlayerServantList()[0];
    auto things =
        Value::array({thing(2, 201, 1), thing(2, 999999, 3), thing(99, 5, 1), thing(1, 9700100, 1, {{"sellQp", 500}}),
                      thing(1, newcomer->getSvtId(), 1, {{"isNew", true}, {"userSvtId", newcomer->userSvtId}})});
    auto groups = Value::array({thing(2, 201, 1, {{"eventGroupId", 2}}), thing(2, 202, 1, {{"eventGroupId", 1}})});
    const Pages quiet{"Bonds/collects1", "Exp/master", "Items/next"};
    auto and_ = [&](Pages more) {
        more.insert(quiet.begin(), quiet.end());
        return more;
    };
    struct Case {
        const char* name;
        Value reply;
        Pages pages;
    };
    for (auto& [name, reply, pages] : std::vector<Case>{
             {"lost", Value::dictionary({{"battleResult", 2}}), {}},
             {"won, and nothing known of the player", Value::dictionary({{"battleResult", 1}}), {}},
             {"only money",
              with(won, {{"myDeck", Value::dictionary()}, {"oldUserEquip", Value::array()}}),
              {"Items/next"}},
             {"nothing has risen", won, quiet},
             {"nothing where lists belong",
              with(won, {{"resultDropInfos", Value()}, {"dropUpInfos", Value()}, {"friendshipRewardInfos", Value()}}),
              quiet},
             {"all have risen",
              with(won, {{"oldUserGame", before("oldUserGame", {{"lv", 3}, {"exp", 1150}, {"actMax", 41}})},
                         {"oldUserEquip", before("oldUserEquip", {{"lv", 1}, {"exp", 450}, {"skillLv1", 1}})},
                         {"oldUserSvtCollection",
                          before("oldUserSvtCollection", {{"friendship", 350}, {"friendshipRank", 0}})}}),
              and_({"confwindow", "masterupwindow", "equipupwindow"})},
             {"things of every kind, and somebody new", with(won, {{"resultDropInfos", things}}),
              and_({"mCardParent"})},
             {"a boss was struck",
              with(won, {{"eventId", 80001}, {"addDamagePoint", 900}, {"resultDamageRewardInfos", groups}}),
              and_({"DamageItems/next"})},
             {"two groups of points", with(won, {{"eventId", 80001}, {"resultEventRewardInfos", groups}}),
              and_({"EventItems/next"})},
         }) {
        for (bool isPatient : {false, true}) {
            tell(reply);
            for (double end = world().clock.realTime + 60; !isOver() && world().clock.realTime < end;) {
                if (isPatient) wait(2.5);
                bool hasNoButton = sees("Bonds/collects1") || sees("Exp/master");
                if (isPatient && hasNoButton) EXPECT_TRUE(sees("點擊畫面繼續")) << name;
                if (!tapIfOpen("battleRetryConfirmComponent/cancel")) tapAt({360, -214});
            }
            EXPECT_TRUE(isOver()) << name;
            if (isPatient) EXPECT_EQ(told, pages) << name;
        }
    }
}

TEST_F(Results, TellMoreOfWhatIsTapped) {
    enter();
    auto thing = [](int32_t type, int32_t id, int32_t num) {
        return Value::dictionary({{"type", type}, {"objectId", id}, {"num", num}, {"eventGroupId", 1}});
    };
    auto sold = with(thing(1, 9700100, 2), {{"sellQp", 200}});
    auto things = Value::array({sold, thing(2, 201, 1)});
    for (auto [page, column] : {std::pair("Items", "resultDropInfos"),
                                {"EventItems", "resultEventRewardInfos"},
                                {"DamageItems", "resultDamageRewardInfos"}}) {
        auto next = std::string(page) + "/next";
        tell(with(won, {{"eventId", 80001}, {"addDamagePoint", 900}, {column, things}}));
        for (double end = world().clock.realTime + 60; !canTouch(next) && world().clock.realTime < end;)
            tapAt({360, -214}), wait(0.3);
        show(std::string("results-") + page);
        EXPECT_TRUE(sees("×2")) << page;
        for (auto [what, window] : {std::pair("BattleServantFaceIconComponent", "ServantStatusDialog"),
                                    {"BattleItemIconComponent", "ItemDetailInfoComponent"},
                                    {"BattleServantFaceIconComponent", "ServantStatusDialog"}}) {
            tap(std::string(page) + "/" + what);
            see(window);
            wait(0.5);
            EXPECT_TRUE(sees(window)) << page << ": gone again";
            pressBack();
            seeNoMore(window);
        }
        tap(next);
    }
}
}
