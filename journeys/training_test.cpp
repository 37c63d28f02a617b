// The training ground's special enemies: what they have more of than others stands on their panels.
#include "engine/core/type_list.h"
#include "engine/view/camera.h"
#include "engine/view/light.h"
#include "engine/view/renderer.h"
#include "engine/view/sprite.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/test_functions.h"
#include "game/common/kinds/user_status_flag.h"
#include "game/effect/weapon_trail.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/se_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_ground.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/effect_mesh.h"
#include "game/stage/field/battle_action_camera.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/panels/battle_info_message_component.h"
#include "game/stage/results/battle_result_component.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/device_audio.h"
#include "game/stage/sequence/device_event.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "journeys/own_data.h"
#include "server/rules/chance.h"

namespace journeys {
struct Training : Journey {
    using Journey::Journey;
    std::function<void()> watch; // what he keeps an eye on all the time
    void frame() override {
        Journey::frame();
        if (watch) watch();
    }
    void enter(int32_t questId, int64_t attack = 900, std::function<void(server::Player&)> change = {}) {
        enterHub();
        become([=](server::Player& player) {
            if (change) change(player);
            for (auto& servant : player.all("userSvt")) {
                auto row = player.edit("userSvt", {servant["id"]});
                row.set("hp", 90000);
                row.set("atk", attack);
            }
        });
        Hub hub(*this);
        hub.chooseTrial(questId);
        if (!rowOf("mstQuestPhase", {{"questId", questId}, {"phase", 1}})["isNpcOnly"]) hub.chooseSupport();
        tap("partyStartButton");
    }
    void watchFilm(const std::string& name) { // to its end, with a picture of every moment
        see("way/skip");
        for (int32_t moment = 10; sees("way/skip"); ++moment) {
            showNow(name + "-" + std::to_string(moment));
            wait(0.4);
        }
    }
    std::string bars(int32_t enemy) { // that he still has: an empty mark for each that has fallen
        std::string marks;
        for (auto mark : all("svtParamList" + std::to_string(enemy) + "/hpShift/Sprite"))
            marks += mark->get<Sprite>()->spriteName().back();
        return marks;
    }
};

// Each of the waves begins in its own way, and the last must be won in eight turns.
TEST_F(Training, ThreeWavesAreWonAgainstTheClock) {
    enter(1003001);
    see("fadeoverTr/Label_numerator");
    tap("tapObject"); // he has read it
    wait(0.2);
    EXPECT_FALSE(sees("fadeoverTr/Label_numerator"));
    Fighter fighter(*this);
    while (fighter.turnsLeft().empty() && fighter.strikes()) {
    }
    EXPECT_EQ(fighter.turnsLeft(), "8");
    bool isTold = false; // by the trial's own banner, which waits for its voice
    watch = [&] { isTold = isTold || sees("試煉達成"); };
    while (fighter.strikes()) {
    }
    watch = {};
    EXPECT_TRUE(isTold);
    ASSERT_TRUE(fighter.isWon());
    auto& stage = *world().find<game::BattlePerformance>();
    stage.resultwindow->Set(R"({"battleResult":)", {}, {}, *stage.data);
    stage.resultwindow->StartResult(stage); // what can't be read leaves out every page, but not the way back
    seeNoMore("resultwindow");
    returnToHub();
}
// Two things are explained in the last wave's first turn. The show of the turns that are left waits until he has read.
struct WithLessons {
    OwnData data;
    WithLessons() {
        int64_t number = 900;
        for (int64_t moment : {27, 6}) {
            auto row = data.rows("mstEventTutorial").front().copy();
            for (auto [column, value] : {std::pair("num", number), {"eventId", 0}, {"openType", moment}})
                row.set(column, value);
            row.set("flagType", 30 + number++ % 2);
            row.setNumbers("imageIds", {701});
            row.set("targetIds", Value::array({Value(std::string("[1003001,0,3,1]"))}));
            data.rows("mstEventTutorial").push_back(row);
        }
        data.write();
    }
};
struct Lessons : WithLessons, Training {
    Lessons() : Training({.data = data.folder}) {}
};
TEST_F(Lessons, FollowOneAnotherBesideTheTurnsLeft) {
    enter(1003001);
    Fighter fighter(*this);
    for (auto isThere = [&] { return sees("CloseButton"); }; !isThere();) {
        fighter.openCards();
        fighter.strike();
        waitUntil([&] { return isThere() || fighter.isMyTurn(); }, "the turn", Line::current(), 90);
    }
    tap("CloseButton");
    wait(4);
    tap("CloseButton");
    wait(0.3);
    EXPECT_EQ(fighter.turnsLeft(), "8");
    fighter.awaitTurn();
}
TEST_F(Training, SpeedLastsAsLongAsItsButtonIsHeld) {
    enter(1003009, 1);
    Fighter fighter(*this);
    fighter.useSkill(1, 1); // fills everybody's gauge
    fighter.openCards();
    for (int32_t card : {1, 6, 7}) fighter.choose(card);
    see("1st Attack");
    hold("highSpeedButton", 7); // until the first device plays, which nothing hurries
    ASSERT_TRUE(game::BattleSequenceManager::Instance()->IsPlaying());
    double fastest = 1;
    watch = [&] { fastest = std::max(fastest, world().clock.scale); };
    fighter.awaitTurn();
    watch = {};
    EXPECT_EQ(fastest, 1);
}
TEST_F(Training, WhoRunsOutOfTimeIsAskedForNothing) {
    enter(1003001, 1);
    Fighter fighter(*this);
    auto& battle = *world().find<game::BattleData>();
    battle.limitTurnCount = 1, battle.limitAct = 2; // as in the last wave
    for (auto& enemy : battle.enemy_datalist) enemy->maxhp = enemy->hp = enemy->resultHp = 900000;
    EXPECT_FALSE(fighter.strikes());
    see("回合用盡");
    wait(0.5);
    show("training-out-of-time");
    tap("NotificationDialog/OkBtn");
    returnToHub();
}
TEST_F(Training, EnemiesCallOthersTakeAnotherShapeAndMakeRoom) {
    constexpr uint32_t WithoutLuck = 1; // else whoever he borrows may end the first one before he has called anybody
    server.look([](server::World&) { server::chance::seed(WithoutLuck); });
    enter(1003002, 400);
    Fighter fighter(*this);
    EXPECT_FALSE(sees("岩石巨人"));
    fighter.strikes();
    show("training-shapes");
    EXPECT_TRUE(sees("岩石巨人"));
    EXPECT_TRUE(sees("小鬼")); // who was called; the first one has become the giant
    while (!sees("影之弓手") && fighter.strikes()) {
    }
    EXPECT_FALSE(sees("翼龍"));
    fighter.strikes();
    show("training-exchange");
    EXPECT_TRUE(sees("翼龍"));
    while (fighter.strikes()) {
    }
    EXPECT_TRUE(fighter.isWon());
}
TEST_F(Training, ADragonIsFoughtPartByPart) {
    enter(1003003);
    Fighter fighter(*this);
    show("training-dragon-1");
    bool isSaid = false; // a line of this skill alone
    watch = [&] { isSaid = isSaid || game::SeManager::IsBusyVoice("Servants_100100", "0_B200"); };
    fighter.useSkill(1, 1); // aims at his rider
    watch = {};
    EXPECT_TRUE(isSaid);
    show("training-dragon-2");
    auto rider = read("svtParamList1/hplabel"), dragon = read("svtParamList2/hplabel");
    fighter.strikes();
    EXPECT_FALSE(sees(rider));
    EXPECT_TRUE(sees(dragon));
    show("training-dragon-3");
    auto body = [] { return world().find<game::BattleActors>()->getServantObjectFromIndex(1, true)->position(); };
    auto before = body();
    restart();
    tap("TitleScene/tapArea");
    tap("CommonConfirmDialog/DecideButton");
    fighter.awaitTurn();
    EXPECT_NEAR(body().x, before.x, 0.1f) << "he stands where he stood";
    while (fighter.strikes()) {
    }
    EXPECT_TRUE(fighter.isWon());
}
TEST_F(Training, ARiderWhoIsRaisedLaterSitsOnItAgain) {
    enter(1003003, 1);
    Fighter fighter(*this);
    auto& data = *world().find<game::BattleData>();
    auto rider = data.getPart(game::BattleData::MULTI_TARGET_POS::UP);
    auto place = [&] {
        return world().find<game::BattlePerformance>()->getServantGameObject(rider->uniqueId)->position();
    };
    auto before = place();
    data.globaltargetId = rider->uniqueId;
    rider->hp = rider->resultHp = 1;
    ASSERT_TRUE(fighter.strikes());
    rider->setHp(1000, false);
    data.raise(rider);
    ASSERT_TRUE(fighter.strikes());
    EXPECT_TRUE(sees(rider->svtName.value()));
    EXPECT_LT(glm::distance(place(), before), 0.3f);
}
// By his guts, or by what another enemy does at the turn's end: he is seen, and takes taps.
static void fellsWhoGetsUpAgain(Training& training, game::FuncList::TYPE raises, game::Target::TYPE whom) {
    constexpr int32_t SKILL = 970001;
    Fighter fighter(training);
    auto& data = *world().find<game::BattleData>();
    game::makeSkillRow(SKILL, {{raises, whom, "[1000,50000]"}});
    game::table<game::SkillLvMaster>().getEntityFromId(SKILL, 1)->script = Value::dictionary({{"revivalUp", 1}});
    auto enemy = data.getServantDataFromIndex(0, true);
    for (auto& member : data.getPlayerServantList()) member->atk = member->equipatk = 1; // one blow is enough
    for (bool isByGuts : {true, false}) {
        SCOPED_TRACE(isByGuts);
        data.globaltargetId = enemy->uniqueId;
        enemy->hp = enemy->resultHp = 1;
        using BUFF = game::BuffList::TYPE;
        auto buff = isByGuts ? game::giveBuff(enemy, BUFF::GUTS, 50000, 1)
                             : game::giveBuff(data.getServantDataFromIndex(1, true), BUFF::SELFTURNEND_FUNCTION);
        if (!isByGuts) buff->vals = {SKILL, 1};
        ASSERT_TRUE(fighter.strikes());
        ASSERT_GT(enemy->hp, 1);
        EXPECT_TRUE(training.canTouch("svtParamList1/back"));
        auto& actor = *world().find<game::BattlePerformance>()->getServantActor(enemy->uniqueId);
        EXPECT_TRUE(actor.actorObject()->isShown());
        EXPECT_NE(actor.get<game::ActorLooks>()->ShadowObj()->isShown(), data.isMultiTargetBattle);
    }
}
TEST_F(Training, WhoeverGetsUpAgainIsSeenAndTakesTaps) {
    enter(1003001);
    fellsWhoGetsUpAgain(*this, game::FuncList::TYPE::RESURRECTION, game::Target::TYPE::PT_ALL);
}
TEST_F(Training, ARiderWhoGrowsAgainIsSeenAndTakesTaps) {
    enter(1003003);
    fellsWhoGetsUpAgain(*this, game::FuncList::TYPE::REVIVAL, game::Target::TYPE::SELF);
}
TEST_F(Training, ItsRidersFightOnWithoutIt) {
    server.look([](server::World& world) {
        auto dragon = server::Row(world.sample("battles/1003003")["1"][size_t(0)][size_t(1)]);
        return server::Row(dragon.value("enemyScript")).set("leader", 0), 0;
    });
    enter(1003003);
    Fighter fighter(*this);
    world().find<game::BattleData>()->getPart(game::BattleData::MULTI_TARGET_POS::CORE)->hp = 1;
    ASSERT_TRUE(fighter.strikes());
    auto seeRiders = [&](const char* picture) { // how large they are and where they look
        EXPECT_FALSE(sees("黑龍"));
        EXPECT_TRUE(sees("小鬼") && sees("影之槍兵"));
        show(picture);
        std::vector<Vec3> sides;
        for (int32_t slot : {0, 2}) {
            auto& rider = *world().find<game::BattleActors>()->getServantObjectFromIndex(slot, true);
            sides.push_back(rider.toWorld({1, 0, 0}) - rider.position());
        }
        return sides;
    };
    auto before = seeRiders("training-riders");
    restart();
    tap("TitleScene/tapArea");
    tap("CommonConfirmDialog/DecideButton");
    fighter.awaitTurn();
    wait(1);
    auto after = seeRiders("training-riders-again"); // they have never sat on it
    for (size_t i = 0; i < before.size(); ++i) EXPECT_LT(glm::distance(before[i], after[i]), 0.01f) << i;
    while (fighter.strikes()) {
    }
    EXPECT_TRUE(fighter.isWon());
}
TEST_F(Training, ABossRisesWithEachOfItsBars) {
    enter(1003005, 250);
    Fighter fighter(*this);
    show("training-bars");
    std::vector<std::string> shown;
    watch = [&] {
        auto marks = bars(1);
        if (!marks.empty() && (shown.empty() || shown.back() != marks)) shown.push_back(marks);
    };
    while (fighter.strikes()) {
    }
    watch = {};
    EXPECT_EQ(shown, (std::vector<std::string>{"23", "20", "00"}));
    EXPECT_TRUE(fighter.isWon());
}
TEST_F(Training, SkillsBreakABarAndMakeItWholeAgain) {
    enter(1003009);
    Fighter fighter(*this);
    fighter.aimAt(2);
    fighter.beginSkill(2, 1);
    auto first = read("svtParamList2/hplabel");
    std::set<std::string> shown; // the numbers run through both bars
    waitUntil([&] { return shown.insert(read("svtParamList2/hplabel")).first->size() && bars(2) == "20"; },
              "one bar less");
    fighter.awaitTurn();
    auto second = read("svtParamList2/hplabel");
    EXPECT_NE(second, first);
    EXPECT_TRUE(shown.contains(first) && !shown.contains(second)) << testing::PrintToString(shown);
    fighter.useSkill(2, 1);
    EXPECT_EQ(bars(2), "00");
    fighter.strikes();
    EXPECT_EQ(bars(2), "20"); // it has helped itself
}
// He gives orders and spends his marks, and can be heard.
TEST_F(Training, TheEnemiesHaveAMaster) {
    enter(1003006);
    Fighter fighter(*this);
    for (auto& member : world().find<game::BattleData>()->getPlayerServantList())
        member->atk = member->equipatk = 1; // or the battle ends before he has spoken
    std::set<std::string> heard;
    bool isTheirs = false; // his order has the enemies' colours
    watch = [&] {
        auto order = find("暗影號令");
        auto banner = order ? order->getAbove<game::BattleInfoMessageComponent>() : nullptr;
        isTheirs = isTheirs || (banner && banner->gameObject().name().find("SkillNameEnemy") != std::string::npos);
        for (auto line : {"order", "spell"})
            if (game::SeManager::IsBusyVoice("ChrVoice_1", line) && heard.insert(line).second) show("training-master");
    };
    while (heard.size() < 2 && fighter.strikes()) {
    }
    watch = {};
    EXPECT_EQ(heard.size(), 2u);
    EXPECT_TRUE(isTheirs);
    fighter.openCards();
    for (int32_t card : {1, 2, 3}) fighter.choose(card); // a charged device would come first, which has no number
    see("1st Attack");
    double fastest = 1; // as long as he holds the button
    watch = [&] { fastest = std::max(fastest, world().clock.scale); };
    hold("highSpeedButton");
    watch = {};
    EXPECT_EQ(fastest, 2);
    EXPECT_TRUE(sees("highSpeedArrowOff")); // it was no tap
    fighter.awaitTurn();
}
TEST_F(Training, BossesOfAllPlayersShowWhatIsLeftOfThem) {
    enter(1003007);
    Fighter fighter(*this);
    show("training-raid");
    EXPECT_EQ(read("raidParam/raidhplabel"), "全體 388,000");
    fighter.openCards();
    fighter.strike();
    see("戰況報告"); // others have struck, too
    fighter.awaitTurn();
    auto left = read("raidParam/raidhplabel");
    EXPECT_NE(left, "全體 388,000");
    restart();
    tap("TitleScene/tapArea");
    tap("繼續戰鬥");
    fighter.awaitTurn();
    EXPECT_EQ(read("raidParam/raidhplabel"), left);
    while (!sees("superbossParam/superBosshplabel") && fighter.strikes()) {
    }
    show("training-super-boss");
    EXPECT_EQ(read("superbossParam/superBosshplabel"), "全體 1,800,000");
    while (fighter.strikes()) {
    }
    EXPECT_TRUE(fighter.isWon());
}
// What was dropped so far can be looked at from the menu, and the battle goes on.
TEST_F(Training, ShowsWhatItHasBroughtSoFar) {
    server.look([](server::World& world) { // whoever falls leaves something
        for (auto& [foe, drops] : world.sample("drops").members())
            for (auto& drop : drops.items()) server::Row(drop).set("rate", int64_t(1000));
    });
    enter(1003001);
    tap("tapObject");
    Fighter fighter(*this);
    while (read("stockLabel") == "0") ASSERT_TRUE(fighter.strikes());
    tap("menuBtn");
    tap("獲得物品");
    see("itemListWindow/item_list_close");
    wait(0.5);
    show("battle-drops");
    EXPECT_TRUE(sees("itemListWindow/BattleDropItemComponent")); // single things have no number
    tap("item_list_close");
    tapTwice("RetireButton", {-100, 20}); // where the question has the same word
    tap("checkRetireWindow/ok");
    tap("NotificationDialog/OkBtn");
    returnToHub();
}
// Everything has something to tell: the player and a companion rise, an event rewards, and the support was a
// stranger's.
TEST_F(Training, TellsPageByPageWhatItBrought) {
    enter(1003001, 30000, [](server::Player& player) {
        player.edit("userGame", {}).set("exp", 199); // one short of the next level, and of the next rank
        haveWon(player, {1003001});
        for (auto& known : player.all("userSvtCollection"))
            player.edit("userSvtCollection", {known["svtId"]}).set("friendship", 599);
    });
    tap("tapObject"); // he has read how many turns there are
    Fighter fighter(*this);
    server.look([](server::World& world) {
        auto& player = *world.players().front();
        auto battle = player.edit("battle", {player.all("battle").front()["id"]});
        battle.set("followerId", 5'000'009'001);
        battle.set("followerType", 2);
    });
    while (fighter.strikes()) {
    }
    ASSERT_TRUE(fighter.isWon());
    std::set<std::string> told;
    for (int32_t i = 0; i < 300 && fighter.isWon(); ++i) {
        for (auto page : {"collects1", "confwindow", "masterupwindow", "itemWindow", "friendIconComp", "rows1"})
            if (sees(page) && told.insert(page).second) {
                wait(2);
                show("battle-7-" + std::string(page));
                if (page == std::string("friendIconComp"))
                    EXPECT_EQ(read("friendIconComp/playerNameLabel"), "青葉") << "without his colour";
            }
        Fighter::isReading(*this);
        wait(0.3);
    }
    EXPECT_FALSE(fighter.isWon());
    EXPECT_EQ(told.size(), 6u) << testing::PrintToString(told);
    returnToHub();
}
// Some fall, and one is too strong to fall in three turns: both count. The event whose points it brings dresses them.
TEST_F(Training, ATrialCountsWhoHasFallen) {
    enter(1003011);
    Fighter fighter(*this);
    server.look([](server::World& world) {
        auto& player = *world.players().front();
        player.edit("battle", {player.all("battle").front()["id"]}).set("eventId", 80001);
    });
    fighter.aimAt(3); // the strong one, whom chance may leave unhurt
    fighter.strikes();
    fighter.aimAt(2);
    while (fighter.strikes()) {
    }
    ASSERT_TRUE(fighter.isWon());
    std::string fallen, damage;
    bool isDressed = false;
    for (int32_t i = 0; i < 300 && fighter.isWon(); ++i) {
        if (fallen.empty() && sees("knockdownRecordWindow/recordLabels1")) {
            wait(0.5);
            show("training-knockdowns");
            fallen = read("knockdownRecordWindow/recordLabels1");
            damage = read("knockdownRecordWindow/recordLabels3");
            EXPECT_EQ(read("knockdownRecordWindow/battleLabels1"), fallen);
            EXPECT_TRUE(sees("knockdownRecordWindow/recordRenewalSp"));
        }
        if (!isDressed && sees("eventPoints/lines1/ownBack")) {
            wait(0.5);
            show("training-event-points");
            isDressed = true;
        }
        Fighter::isReading(*this);
        wait(0.3);
    }
    EXPECT_TRUE(isDressed);
    EXPECT_TRUE(!fallen.empty() && fallen != "0") << fallen;
    EXPECT_TRUE(!damage.empty() && damage != "0") << damage;
    wait(2);
    show("training-knockdowns-board");
    returnToHub();
}
TEST_F(Training, ATrialCountsAlsoWhenItIsLeft) {
    enter(1003011);
    Fighter fighter(*this);
    fighter.strikes();
    for (auto way : {"menuBtn", "RetireButton", "checkRetireWindow/ok"}) tap(way);
    see("resultwindow");
    fighter.readUntil([&] { return sees("knockdownRecordWindow/battleLabels1"); }, "what counts");
    wait(0.5);
    auto& enemies = world().find<game::BattleData>()->enemy_datalist;
    auto felled = std::ranges::count_if(enemies, [](auto& enemy) { return !enemy->isAlive(); });
    EXPECT_EQ(read("knockdownRecordWindow/battleLabels1"), std::to_string(felled));
    EXPECT_GT(felled, 0);
    fighter.leave();
    returnToHub();
}
// The light of a device falls on him; his own comes out of the dark and tires him, until his stun is over.
TEST_F(Training, AShadowSleepsAfterHisBlow) {
    enter(1003012);
    Fighter fighter(*this);
    fighter.useSkill(1, 1);
    fighter.openCards();
    for (int32_t card : {6, 1, 2}) fighter.choose(card);
    watchFilm("film-light");
    auto isAsleep = [] { return world().find<game::BattleData>()->getFieldEnemyServantList()[0]->isSleepWaitMode; };
    for (int32_t turn = 0; turn < 3 && !isAsleep(); ++turn) {
        waitUntil([&] { return fighter.isMyTurn() || sees("way/skip"); }, "the shadow's answer", Line::current(), 60);
        if (sees("way/skip")) {
            watchFilm("film-shadow");
            waitUntil([&] { return fighter.isMyTurn(); }, "the next turn", Line::current(), 60);
            break;
        }
        fighter.openCards();
        for (int32_t card : {1, 2, 3}) fighter.choose(card);
    }
    EXPECT_TRUE(isAsleep());
    show("training-asleep");
    fighter.strikes();
    for (int32_t turn = 0; turn < 2 && isAsleep(); ++turn) fighter.strikes();
    EXPECT_FALSE(isAsleep());
    show("training-awake");
}
TEST_F(Training, MembersBecomeSomebodyElse) {
    enter(1003012);
    Fighter fighter(*this);
    EXPECT_TRUE(sees("弓手"));
    fighter.useSkill(2, 1);
    EXPECT_FALSE(sees("弓手"));
    fighter.useSkill(2, 2);
    EXPECT_TRUE(sees("弓手"));
    fighter.useSkill(2, 1);
    fighter.useSkill(1, 3);
    EXPECT_TRUE(sees("蒼槍"));
    fighter.strikes();
    restart();
    tap("TitleScene/tapArea");
    tap("CommonConfirmDialog/DecideButton");
    fighter.awaitTurn();
    EXPECT_TRUE(sees("裁決者") && sees("蒼槍")); // whom they still are
    show("training-transformed");
}
TEST_F(Training, OneOfTheFieldAndOneOfTheReserveChangePlaces) {
    enter(1003009);
    Fighter fighter(*this);
    EXPECT_FALSE(sees("北境劍客"));
    tap("skillBtn");
    tap("masterSkill3/touch");
    tap("skillConfWindow/okButton");
    tap("mainSvtList1/touch");
    show("training-exchange-half");
    tap("selectMainSubSvtWindow/actButton"); // with whom?
    tap("NotificationDialog/OkBtn");
    tap("subSvtList1/touch");
    show("training-exchange-window");
    tap("selectMainSubSvtWindow/actButton");
    fighter.awaitTurn();
    show("training-exchanged");
    EXPECT_TRUE(sees("北境劍客"));
    fighter.strikes();
}
// What the reels show is what the party gets.
TEST_F(Training, AWheelDrawsWhatTheBattleBeginsWith) {
    enter(1003004);
    auto wheel = [] {
        auto ground = world().find<game::BattleGround>();
        return ground ? ground->gimmickObj() : nullptr;
    };
    waitUntil(wheel, "the wheel");
    for (auto picture : {"training-wheel-1", "training-wheel-2", "training-wheel-3"}) {
        wait(0.9);
        show(picture);
    }
    Fighter fighter(*this);
    EXPECT_FALSE(wheel());
    show("training-wheel-4");
    auto first = world().find<game::BattleData>()->getPlayerServantList()[0];
    auto buffs = first->BuffData()->getActiveList().size();
    EXPECT_TRUE(first->getNp() >= 5000 || buffs > 0);
    std::set<std::string> used; // what the enemies do beside their blows
    watch = [&] {
        for (auto skill : {"岩石鎧甲", "振翅高鳴"})
            if (sees(skill) && used.insert(skill).second) show("training-enemy-skill");
    };
    bool haveActed = false; // a lucky draw ends it before they can
    while (fighter.strikes()) haveActed = true;
    watch = {};
    EXPECT_EQ(used.empty(), !haveActed);
    EXPECT_TRUE(fighter.isWon());
}
// A party with everything that changes cards, against enemies who seal them.
TEST_F(Training, CardsAreHeldSealedAndOfAnotherType) {
    enter(1003008);
    Fighter fighter(*this);
    auto askType = [&] {
        tap("list_param1/skillIcon1/touch");
        tap("skillConfWindow/okButton");
        see("selectCommandTypeWindow/commandTypeObj2");
    };
    auto hand = [&] { // what stands on the cards, from the left
        std::string types;
        for (int32_t i = 1; i <= 5; ++i)
            types += find("cardTr" + std::to_string(i) + "/card/text")->get<Sprite>()->spriteName() + " ";
        return types;
    };
    auto marked = [&](const char* mark) { // what a card shows there
        for (int32_t i = 1; i <= 5; ++i) {
            auto shown = find("cardTr" + std::to_string(i) + "/card/" + mark);
            if (shown && shown->isShown()) return shown->get<Sprite>()->spriteName();
        }
        return std::string();
    };
    fighter.useSkill(1, 2); // its device is ready
    askType();
    tap("selectCommandTypeWindow/cancel"); // then the skill is not used up
    fighter.awaitTurn();
    askType();
    tap("selectCommandTypeWindow/commandTypeObj2/pick");
    wait(0.5);
    fighter.awaitTurn();
    fighter.openCards();
    EXPECT_EQ(find("npcardTr1/card/icon")->get<Sprite>()->spriteName(), "card_icon_arts");
    EXPECT_TRUE(sees("cardTr1/card/codeObject"));
    auto held = hand();
    fighter.closeCards();
    fighter.useSkill(2, 1); // for this turn all cards are quick ones
    fighter.openCards();
    show("training-quick");
    EXPECT_EQ(hand(), "card_txt_quick card_txt_quick card_txt_quick card_txt_quick card_txt_quick ");
    EXPECT_EQ(marked("specialCardBuffIcon"), "icon_commandchange_3");
    fighter.closeCards();
    fighter.useSkill(1, 3); // keeps the hand
    fighter.openCards();
    for (int32_t i : {1, 2, 3}) fighter.choose(i); // the enemies' answer seals the device
    fighter.awaitTurn();
    fighter.openCards();
    EXPECT_EQ(hand(), held);
    EXPECT_EQ(marked("donotsleepSprite"), "icon_sleep");
    show("training-sealed");
    fighter.choose(6);
    see("sealedWindow/label");
    tap("sealedWindow/frame");
    seeNoMore("sealedWindow/label");
    for (int32_t i : {1, 2, 3}) fighter.choose(i);
    fighter.awaitTurn();
    while (fighter.strikes()) {
    }
    EXPECT_TRUE(fighter.isWon());
}
// A lent party with treasure devices of different kinds: each is watched to its end, at the usual speed and twice as
// fast, and the field is as before.
struct Films : Training, testing::WithParamInterface<bool> {};
TEST_P(Films, AreWatchedToTheirEnd) {
    constexpr int32_t HURRIED = int32_t(game::UserStatusFlag::Mask::FIRST_NP_SPEED); // also when they play first
    enter(1003009, 900, [](server::Player& player) {
        if (GetParam()) player.edit("userGame", {}).set("flag", HURRIED);
    });
    Fighter fighter(*this);
    fighter.useSkill(1, 1); // fills everybody's gauge, twice where that is possible
    EXPECT_EQ(read("list_param1/npcomp/label"), "200%");
    auto& stage = *world().find<game::BattlePerformance>();
    auto places = [&] {
        std::string told;
        for (auto actor : stage.get<game::BattleActors>()->all()) {
            auto at = actor->gameObject().position();
            told += std::to_string(actor->uniqueID()) + (actor->gameObject().isShown() ? " at " : " hidden at ") +
                    std::to_string(std::lround(at.x * 100)) + " ";
            for (auto trail : actor->gameObject().allBelow<game::WeaponTrail>())
                told += trail->isEnabled() ? "shining " : "";
        }
        return told + std::to_string(stage.bgPerf->bgObject()->allBelow<Component>().size());
    };
    fighter.openCards();
    if (GetParam()) tap("highSpeedButton");
    for (int32_t device : {6, 7, 8}) fighter.choose(device);
    std::string before, speed = GetParam() ? "fast-" : "";
    for (int32_t film = 1; film <= 3; ++film) {
        see("way/skip");
        EXPECT_EQ(world().clock.scale > 1, GetParam());
        bool hasSpoken = false, hasMist = false; // which lies before the camera in films alone
        for (int32_t moment = 0; sees("way/skip"); ++moment) {
            hasSpoken |= !read("NpCaptions").empty();
            hasMist |= sees("front1(Clone)/mist");
            showNow("film-" + speed + std::to_string(film) + "-" + std::to_string(moment / 10) +
                    std::to_string(moment % 10));
            wait(0.4);
        }
        waitUntil([] { return !game::BattleSequenceManager::Instance()->IsPlaying(); }, "the battle");
        EXPECT_TRUE(hasSpoken) << film;
        EXPECT_TRUE(hasMist && !sees("front1(Clone)/mist")) << film;
        if (before.empty()) before = places();
        EXPECT_EQ(places(), before) << film;
    }
    fighter.awaitTurn();
}
INSTANTIATE_TEST_SUITE_P(AtBothSpeeds, Films, testing::Bool(),
                         [](auto& info) { return info.param ? "Fast" : "Usual"; });
// Whoever has seen enough gets the same battle as who watches, also when everything runs twice as fast.
TEST_F(Training, ASkippedDeviceLeavesTheBattleAsAWatchedOneDoes) {
    enter(1003009);
    Fighter fighter(*this);
    fighter.useSkill(1, 1);
    fighter.openCards();
    tap("highSpeedButton");
    for (int32_t device : {6, 7, 8}) fighter.choose(device);
    auto& stage = *world().find<game::BattlePerformance>();
    auto state = [&] {
        std::ostringstream told;
        auto place = [&](GameObject& object, Vec3 at) {
            for (auto value : {at, object.localScale()})
                for (int32_t i = 0; i < 3; ++i) told << std::lround(value[i] * 20) << ' ';
        };
        for (auto actor : stage.get<game::BattleActors>()->all()) {
            told << "\n" << actor->uniqueID() << (actor->gameObject().isShown() ? " at " : " hidden at ");
            place(actor->gameObject(), actor->gameObject().position());
        }
        auto& camera = *stage.actorcamera();
        told << "\ncamera ";
        place(camera.gameObject(), camera.gameObject().localPosition()); // on its rig, which is on its way back
        told << camera.fieldOfView() << ' ' << camera.farthest() << ' ' << camera.isMirrored();
        auto light = SceneLight::ambient();
        told << "\nlight " << light.r << ' ' << light.g << ' ' << light.b;
        told << "\nspeed " << world().clock.scale << ", music " << game::BgmManager::GetBgmName();
        return told.str();
    };
    std::string watched;
    for (double seen : {99.0, 1.0, 0.2}) { // seconds
        see("way/skip");
        auto skip = placeOf(*find("way/skip"));
        wait(0.1);
        bool isLittered = std::ranges::any_of(stage.popupTr->children(), [](auto one) { return one->isShown(); });
        EXPECT_FALSE(isLittered || sees("OVER GAUGE")) << "what the one before has done";
        for (double time = 0; time < seen && sees("way/skip"); time += 0.2) wait(0.2);
        tapIfOpen("way/skip");
        waitUntil([] { return !game::BattleSequenceManager::Instance()->IsPlaying(); }, "the battle");
        EXPECT_FALSE(sees("NobleInfo")) << "the name of a film that is over";
        if (seen < 1) { // the last film: one tap too many changes nothing, the speed neither
            wait(0.3);
            tapAt(skip);
        }
        if (watched.empty()) watched = state();
        EXPECT_EQ(state(), watched) << "after " << seen << " s";
    }
    fighter.awaitTurn();
}
TEST_F(Training, ATapCutsASkillsLineShort) {
    enter(1003009);
    Fighter fighter(*this);
    auto speaks = [] { return game::SoundManager::isBusyVoice(""); };
    for (bool isTapped : {false, true}) {
        tap("list_param" + std::string(isTapped ? "2" : "1") + "/skillIcon1/touch");
        wait(0.5);
        tap("skillConfWindow/okButton");
        waitUntil(speaks, "what he says");
        wait(0.2);
        EXPECT_TRUE(canTouch("highSpeedButton"));
        if (isTapped) tapAt({0, 0});
        wait(0.2);
        EXPECT_EQ(speaks(), !isTapped);
        fighter.awaitTurn();
    }
}
// One device does everything that devices can, and the battle is as before.
TEST_F(Training, ADeviceDoesAllThatThereIs) {
    enter(1003010);
    Fighter fighter(*this);
    fighter.useSkill(1, 1);
    fighter.openCards();
    for (int32_t card : {6, 1, 2}) fighter.choose(card);
    see("way/skip");
    Ptr<Timeline> film = world().find<game::BattleSequenceManager>()->gameObject().getBelow<Timeline>();
    std::set<std::string_view> shown;
    for (auto event : film->events()) shown.insert(event->classType().name);
    std::string missing;
    for (auto kind : typesBelow(game::DeviceEvent::staticType())) {
        std::string_view name = kind->name;
        bool isBase = !name.starts_with("USVDR") || name == "USVDRPlayCutInBase";
        if (!isBase && !shown.contains(name)) missing += std::string(name) + " ";
    }
    EXPECT_EQ(missing, "");
    auto& rig = world().find<game::BattleActionCamera>()->gameObject();
    int32_t looks = 0;
    bool hasChimed = false; // with the device's own bell, which is drawn from a list
    auto chime = film->gameObject().find("chime")->get<game::USVDRPlayAudioEvent>();
    for (int32_t moment = 10; sees("way/skip"); ++moment) {
        hasChimed = hasChimed || (film && chime->audioClip);
        showNow("film-1-" + std::to_string(moment));
        if (film && film->time() > 3.12f && film->time() < 3.6f) { // it was cut away from a ride that is over by now
            auto way = rig.getBelow<Camera>()->gameObject().position() - rig.find("Unit_Enemy2")->position();
            EXPECT_LT(glm::length(way), 0.4f);
            ++looks;
        }
        wait(0.4);
    }
    EXPECT_EQ(looks, 1);
    EXPECT_TRUE(hasChimed);
    fighter.awaitTurn();
    EXPECT_TRUE(fighter.isMyTurn());
}
// The effects were made for her usual clothes, and she wears a kimono.
TEST_F(Training, TheGuidesImagesWearWhatSheWears) {
    enter(1003010);
    Fighter fighter(*this);
    auto wornBy = [](GameObject& figure) {
        return figure.getBelow<SkinnedMeshRenderer>()->sharedMaterial()->mainTexture();
    };
    auto guide = world().find<game::BattleActors>()->PlayerActorList()[2];
    auto worn = wornBy(*guide->get<game::BattleActorControl>()->actorObject());
    auto expectImage = [&](const char* picture) {
        showNow(picture);
        auto image = world().find<game::BattleEffectChangeTexture>();
        ASSERT_TRUE(image && worn);
        EXPECT_EQ(wornBy(image->gameObject()), worn);
    };
    fighter.beginSkill(3, 2);
    waitUntil([] { return world().find<game::BattleEffectChangeTexture>(); }, "her mirror image");
    wait(0.4);
    expectImage("mirror");
    fighter.awaitTurn();
    fighter.useSkill(3, 1);
    fighter.openCards();
    for (int32_t card : {8, 1, 2}) fighter.choose(card);
    see("way/skip");
    wait(1.4);
    expectImage("images");
    fighter.awaitTurn();
}
TEST_F(Training, IsDoneAgainByTheSamePartyOnceSomebodyComesAlong) {
    enter(1002001, 90000, [](server::Player& player) {
        haveWon(player, {1002001});
        player.edit("userGame").set("carryOverActPoint", 100);
    });
    for (bool isFirst : {true, false}) {
        Fighter(*this).winAndBeginAgain();
        if (isFirst) Hub(*this).chooseSupport();
    }
    waitForScene("FollowerScene"); // he thinks better of it
    Hub(*this).goBack();
    waitForScene("TerminalScene");
    EXPECT_FALSE(game::ServantAssetLoadManager::Instance()->IsRetryTransition());
}
// The way costs maps beside action points: he has two, which is enough for once.
TEST_F(Training, ATreasureTakesMaps) {
    static constexpr int32_t Deep = 1003022, Map = 308;
    enter(Deep, 90000, [](server::Player& player) {
        haveWon(player, {Deep});
        player.put("userItem", server::Row::of({{"itemId", Map}, {"num", 2}}));
    });
    Fighter fighter(*this);
    restart();
    tap("TitleScene/tapArea");
    see("藏寶圖×2"); // which he would lose
    show("resume-question");
    tap("繼續戰鬥");
    fighter.awaitTurn();
    while (fighter.strikes()) {
    }
    fighter.readUntil([&] { return sees("以下道具不足"); }, "that no map is left");
    wait(0.5);
    tap("NotificationDialog/OkBtn");
    waitForScene("TerminalScene");
    EXPECT_FALSE(sees("以下道具不足"));
    Hub(*this).chooseQuest(Deep);
    see("藏寶圖");
    pressBack();
    returnToHub();
}
// Luck picks an errand; the next one comes once that is done.
TEST_F(Training, OneErrandAtATime) {
    enterHub();
    become([](server::Player& player) {
        for (auto& servant : player.all("userSvt")) player.edit("userSvt", {servant["id"]}).set("atk", 90000);
    });
    Hub hub(*this);
    hub.chooseBoard(9999);
    hub.chooseBoard(1002);
    const char *lamp = "委託・守夜人的燈", *courier = "委託・走失的信差";
    auto scrollDown = [this] {
        for (int32_t i = 0; i < 14; ++i) drag({200, -120}, {200, 140});
        wait(1);
    };
    scrollDown();
    bool isLamp = sees(lamp);
    EXPECT_NE(isLamp, sees(courier));
    hub.chooseQuest(isLamp ? 1003031 : 1003032);
    hub.chooseSupport();
    tap("partyStartButton");
    Fighter fighter(*this);
    EXPECT_FALSE(sees("masterBtn")); // the commander stays at home, and his spells with him
    tap("spellBtn");
    wait(0.5);
    EXPECT_TRUE(fighter.isMyTurn());
    while (fighter.strikes()) {
    }
    fighter.leave();
    waitForScene("TerminalScene");
    wait(3);
    scrollDown();
    see(isLamp ? courier : lamp);
    returnToHub();
}
}
