// Combatants by themselves: what they are built from, and what happens to them.
#include "engine/core/test_log.h"
#include "game/battle/battle_action_data.h"
#include "game/battle/test_battle.h"
#include "game/battle/test_buffs.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/option_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include <gtest/gtest.h>

using namespace game;
using engine::GameObject, engine::world;
using Done = BattleServantActionHistory::TYPE;

// The sides are there; nothing of the battle has run yet.
struct Combatants {
    // Declared before data, because members are initialised in the order of their declaration and
    // data binds to a part of battle.
    TestBattle battle;
    BattleData& data = battle.data;
    explicit Combatants(const TestSetup& setup = {}) : battle(setup) {
        if (data.player_datalist.isEmpty()) data.initQuest();
        if (data.enemy_datalist.isEmpty()) data.loadNstage(0);
        // Empties the log, so that a test which compares takeLog() with an empty text sees its own
        // doings and not the set-up.
        takeLog();
    }
    // Unique ids run through the party first and then the enemies: with one of each, 1 is the
    // player and 2 the enemy.
    Ref<BattleServantData> operator[](int32_t uniqueId) { return battle[uniqueId]; }
    static Ref<BattleBuffData::BuffData> buff(int32_t id, int32_t param, int32_t turn = -1, int32_t count = -1) {
        auto entry = make<BattleBuffData::BuffData>();
        entry->buffId = id;
        entry->param = param;
        entry->turn = turn;
        entry->count = count;
        return entry;
    }
};

TEST(BattleServant, IsBuiltFromTheSetup) {
    Combatants all(
        {.party = {{100100, 8000, 700, {{"skillId1", 1001001}, {"skillLv1", 3}, {"treasureDeviceId", 1001001}}}},
         .enemies = {{{990100, 3000, 300, {}, {{"kill", 2}, {"leader", 1}, {"scale", 150}}}}}});
    auto player = all[1], enemy = all[2];
    EXPECT_EQ(player->getMaxHp(), 8000);
    EXPECT_EQ(player->hp, 8000);
    EXPECT_EQ(player->getServantName(), "F1");
    EXPECT_EQ(player->getSelfSkillInfo(0)->skilllv, 3);
    EXPECT_TRUE(player->isUseSelfSkill(0));
    EXPECT_FALSE(player->isUseSelfSkill(1)) << "no skill there";
    EXPECT_TRUE(player->hasTreasureDvc());
    EXPECT_EQ(player->lineMaxNp, 10000);
    EXPECT_EQ(player->commandtable.size(), 4);
    EXPECT_TRUE(enemy->checkEnemy() && enemy->isDeadStand() && enemy->isLeader);
    // The scale is told in hundredths: 150 makes 1.5.
    EXPECT_FLOAT_EQ(enemy->getActorScale(), 1.5f);
    EXPECT_FALSE(enemy->hasTreasureDvc());
    // Without a device there is no gauge to fill, so the maximum is 0 and not one line.
    EXPECT_EQ(enemy->getMaxNp(), 0);
    EXPECT_EQ(takeLog(), "");
}

TEST(BattleServant, SupportsShowOnlyWhatThePlayerMaySee) {
    struct Case {
        const char* what;
        Follower::Type from;
        int32_t icon, disp;
        bool isFinal, isCostume;
        int32_t shownIcon, shownDisp; // 0: its own stage
        bool isProtected = false;
    };
    // Icon and figure are limited separately. At limit 4 the icon is 2, or 3 with isFinal, while
    // the figure stays 4. Costume 11 without isCostume falls back to figure 0; with isFinal and
    // protection that 0 becomes 4. An NPC keeps figure 11 although isCostume is off.
    for (auto& c : {Case{"the last picture", Follower::Type::FRIEND, 4, 4, false, false, 2, 4},
                    Case{"and when it is wanted", Follower::Type::FRIEND, 4, 4, true, false, 3, 4},
                    Case{"a costume", Follower::Type::FRIEND, 11, 11, false, false, 2, 0},
                    Case{"and when it is wanted", Follower::Type::FRIEND, 11, 11, false, true, 11, 11},
                    Case{"a costume for the last picture", Follower::Type::FRIEND, 11, 11, true, false, 3, 0},
                    Case{"the same, unless it tells too much", Follower::Type::FRIEND, 11, 11, true, false, 3, 4, true},
                    Case{"the story's own guest", Follower::Type::NPC, 4, 11, false, false, 2, 11}}) {
        SCOPED_TRACE(c.what);
        Combatants all(
            {.party = {
                 {100100, 8000, 700, {{"limitCount", 4}, {"iconLimitCount", c.icon}, {"dispLimitCount", c.disp}}}}});
        ImageLimitCount::Initialize();
        // These options belong to no object and outlive a round, so they are set for each case;
        // otherwise the choice of the case before would still hold.
        OptionManager::SetFriendImageLimitCount(c.isFinal);
        OptionManager::SetFriendCostume(c.isCostume);
        OptionManager::SetSpoilerSetting(!c.isProtected);
        // A copy, so that marking it as a follower leaves the entry in the battle's own deck
        // unchanged.
        auto member = make<BattleDeckServantData>(*all.data.battle_info->myDeck->svts[0]);
        member->isFollowerSvt = true;
        auto support = make<BattleServantData>();
        support->setBaseServantData(member, all.data.battle_ent, c.from);
        EXPECT_EQ(support->iconLimitCount, c.shownIcon);
        EXPECT_EQ(support->dispLimitCount, c.shownDisp);
        EXPECT_EQ(support->isAddNpGauge(), true);
    }
}

TEST(BattleServant, FillsItsGauge) {
    Combatants all({.party = {{100100, 8000, 700, {{"treasureDeviceId", 1001001}}}}});
    auto player = all[1];
    player->nplineCount = 3;
    struct Case {
        int32_t before, points, after, percent;
    };
    // At 9900 the first line counts as full: 9899 stays, 9900 becomes 10000. The second line isn't
    // rounded, so 10000 + 9900 stays 19900. Values past the ends are cut: 40000 to the 30000 of
    // three lines, 500 - 900 to 0. Percentages drop the fraction.
    for (auto& c : {Case{0, 9899, 9899, 98}, Case{0, 9900, 10000, 100}, Case{10000, 9900, 19900, 199},
                    Case{0, 40000, 30000, 300}, Case{500, -900, 0, 0}}) {
        player->np = c.before;
        EXPECT_EQ(player->addNp(c.points, false), c.after) << c.before << " + " << c.points;
        EXPECT_EQ(player->getNPVal(), c.percent);
    }
    // The charge is the gauge in percent plus the bonus, held between 100 and 500: 9999 would be
    // 99 and gives 100, 15000 with 100 gives 150 + 100 = 250, 30000 with 300 would be 600 and
    // gives 500.
    for (auto [np, bonus, charge] : {std::array{9999, 0, 100}, {25000, 0, 250}, {15000, 100, 250}, {30000, 300, 500}}) {
        player->np = np;
        player->usedTpWeapon(bonus);
        EXPECT_EQ(player->getNpPer(), charge) << np << " and " << bonus;
        EXPECT_EQ(player->np, 0);
    }
    // The loop has left np at 0, so an answer of 0 means that none of the 5000 points arrived.
    player->followerType = Follower::Type::NOT_FRIEND;
    EXPECT_EQ(player->addNp(5000, false), 0) << "a stranger's device stays away";
}

TEST(BattleServant, LosesAndRegainsHp) {
    Combatants all({.party = {{100100, 8000}}});
    auto player = all[1];
    player->addDamage(9000, false);
    EXPECT_TRUE(player->hp == 0 && player->isDead());
    EXPECT_EQ(player->getAccumulationDamage(), 8000) << "only what it had";
    EXPECT_TRUE(player->healHp(3000, false));
    EXPECT_EQ(player->hp, 3000);
    // 3000 of 8000 are 37.5 percent, which count as 37. With true the question is "at least", with
    // false "at most", so 37 passes both ways while 38 and 36 fail.
    EXPECT_TRUE(player->checkPerHP(37, true) && !player->checkPerHP(38, true)) << "of 8000";
    EXPECT_TRUE(player->checkPerHP(37, false) && !player->checkPerHP(36, false));
    EXPECT_EQ(player->getAccumulationDamage(), 5000);
    player->addDamage(3000, false);
    player->maxhp = 6000;
    EXPECT_EQ(player->getAccumulationDamage(), 6000) << "never more than a whole bar";
    player->maxhp = 8000;

    struct Case {
        const char* what;
        int32_t hp, reduced, newMax;
        bool isHeal;
        int32_t hpAfter, reducedAfter;
    };
    // Each case goes from a maximum of 8000 to newMax. If 8000 HP must fit into 7000, 1000 are
    // lost and reducedhp gives up the same 1000: 1500 becomes 500. 5000 HP fit already, so nothing
    // moves. A rise to 9000 adds its 1000 only with isHeal, and not at 0 HP, where it would bring
    // back the dead.
    for (auto& c :
         {Case{"less than it had", 8000, 1500, 7000, true, 7000, 500},
          Case{"less, but it had not so much", 5000, 300, 7000, true, 5000, 300},
          Case{"more comes as HP", 5000, 0, 9000, true, 6000, 0}, Case{"or not", 5000, 0, 9000, false, 5000, 0},
          Case{"the dead gain nothing", 0, 0, 9000, true, 0, 0}}) {
        player->hp = player->resultHp = c.hp;
        player->reducedhp = c.reduced;
        player->maxhp = c.newMax;
        EXPECT_TRUE(player->checkUpdateUpdownHp(8000, c.isHeal));
        EXPECT_EQ(player->hp, c.hpAfter) << c.what;
        EXPECT_EQ(player->resultHp, c.hpAfter) << c.what;
        EXPECT_EQ(player->reducedhp, c.reducedAfter) << c.what;
    }
}

TEST(BattleServant, GoesThroughTheEndOfItsTurn) {
    constexpr int32_t Regains = 117, GainsNp = 118, GainsStars = 119, IsStunned = 120, IsPoisoned = 123;
    struct Case {
        const char* what;
        std::vector<std::pair<int32_t, int32_t>> buffs;
        bool opponentsAlive;
        int32_t resultHp, np, stars, charge;
        bool isShown;
    };
    // Healing 9000 on top of 3000 is cut at 8000. Poison of 5000 leaves 0, but 1 once no opponent
    // is alive. The recharge goes from 3 to 2, except for the stunned. isShown is true where HP
    // change, and false for gauge and stars.
    for (auto& c :
         {Case{"nothing", {}, true, 3000, 0, 0, 2, false}, Case{"heals", {{Regains, 1000}}, true, 4000, 0, 0, 2, true},
          Case{"not above the whole", {{Regains, 9000}}, true, 8000, 0, 0, 2, true},
          Case{"poisoned to death", {{IsPoisoned, 5000}}, true, 0, 0, 0, 2, true},
          Case{"but not after the victory", {{IsPoisoned, 5000}}, false, 1, 0, 0, 2, true},
          Case{"gauge and stars", {{GainsNp, 1000}, {GainsStars, 5}}, true, 3000, 1000, 5, 2, false},
          Case{"stunned: its skills don't recharge", {{IsStunned, 0}}, true, 3000, 0, 0, 3, false}}) {
        SCOPED_TRACE(c.what);
        Combatants all(
            {.party = {{100100, 8000, 700, {{"skillId1", 1001001}, {"skillLv1", 1}, {"treasureDeviceId", 1001001}}}}});
        auto player = all[1];
        player->hp = player->resultHp = 3000;
        player->getSelfSkillInfo(0)->chargeTurn = 3;
        for (auto [id, value] : c.buffs) player->addBuff(Combatants::buff(id, value, 6), true, false, false);
        auto record = make<BattleActionData>();
        EXPECT_EQ(player->turnProgressing(Ids::empty(), all.battle.logic, c.opponentsAlive, *record), c.isShown);
        EXPECT_EQ(player->resultHp, c.resultHp);
        EXPECT_EQ(player->np, c.np);
        EXPECT_EQ(all.data.getCriticalPoint(), c.stars);
        EXPECT_EQ(player->getSelfSkillInfo(0)->chargeTurn, c.charge);
        EXPECT_EQ(player->hp, 3000) << "the record shows it later";
    }
}

TEST(BattleServant, ComesBackFromItsSave) {
    TestSetup setup{.party = {{100100, 8000, 700, {{"skillId1", 1001001}, {"skillLv1", 1}, {"skillId2", 1001002}}}},
                    .enemies = {{{990100, 3000, 300, {}, {{"shift", Value::array({1, 2})}}}}},
                    .callable = {{990200, 5000}, {990300, 7000}}};
    Combatants all(setup);
    auto player = all[1], enemy = all[2];
    player->useSkill(player->getSelfSkillInfo(0));
    player->getSelfSkillInfo(0)->sealedTurn = 2;
    player->addDamage(500, false);
    player->setEscapeMotion();
    player->isSystemAlive = true;
    player->setDressId(12);
    player->addBuff(Combatants::buff(101, 200, 6), true, false, false);
    // The value is a step, not a position: twice 1 leads through 990200 to 990300. Each shift
    // fills the HP anew, so the damage has to come last: 7000 - 1000 = 6000.
    enemy->setShiftServant(all.data, 1);
    enemy->setShiftServant(all.data, 1);
    enemy->addDamage(1000, false);

    // Loads the old one's save into a new object and saves that again. Comparing the two texts
    // finds a saved value that isn't loaded back, without naming the fields one by one.
    auto restore = [&](In<BattleServantData> old, In<BattleDeckServantData> deck) {
        auto fresh = make<BattleServantData>();
        fresh->setServantData(deck, all.data.battle_ent, Follower::Type::NONE, old->getSaveDataToString());
        EXPECT_EQ(JsonManager::toJson(*fresh->getSaveData()), old->getSaveDataToString());
        return fresh;
    };
    player->setDeckIndex(0);
    auto again = restore(player, all.data.battle_info->myDeck->svts[0]);
    EXPECT_EQ(again->getSelfSkillInfo(0)->sealedTurn, 2);
    EXPECT_EQ(again->getSelfSkillInfo(0)->chargeTurn, player->getSelfSkillInfo(0)->chargeTurn);
    // Without this, the comparison above would also pass if useSkill() had started no recharge and
    // both were 0.
    EXPECT_GT(again->getSelfSkillInfo(0)->chargeTurn, 0);
    EXPECT_TRUE(again->isDeadEscape());
    EXPECT_EQ(again->BuffData()->activeList.size(), 1);
    enemy->setDeckIndex(0);
    // The deck entry given here is that of the first form, 990100, so 990300 has to come out of
    // the save.
    auto shifted = restore(enemy, all.data.battle_info->getEnemyDeck(0)->svts[0]);
    EXPECT_EQ(shifted->getSvtId(), 990300);
    EXPECT_EQ(shifted->hp, 6000);
    EXPECT_EQ(shifted->uniqueId, 2);

    // A save that lacks what came later, and one whose lists don't fit together.
    auto old = make<BattleServantData::SaveData>();
    old->hp = 40;
    // Two skills but one charge: the second skill gets 0 instead of a read past the end of the
    // list.
    old->skillinfoid_list = {1100, 1101};
    old->skillcharge_list = {3};
    again->setServantData(all.data.battle_info->myDeck->svts[0], all.data.battle_ent, Follower::Type::NONE, old);
    EXPECT_EQ(again->getSelfSkillInfo(0)->getChargeTurn(), 3);
    EXPECT_EQ(again->getSelfSkillInfo(1)->getChargeTurn(), 0);
    EXPECT_TRUE(again->deadtype == BattleServantData::DEADTYPE::NORMAL);
}

TEST(BattleServant, AnEnemyBeginsAtAFormThatThereIs) {
    struct Case {
        Value shift;
        int32_t position, icons, lowest;
    };
    // GetMaxShiftIconCount() is the length of the list less shiftSubCount. With two forms,
    // position 0 gives 1, so one is taken off and lowLimitShift is 1; position 2 takes nothing
    // off. Without forms both are 0.
    for (auto& c : {Case{Value::array({1, 2}), 0, 1, 1}, Case{Value::array({1, 2}), 2, 2, 0}, Case{{}, 0, 0, 0}}) {
        Combatants all({.party = {{100100}},
                        .enemies = {{{990100, 3000, 300, {}, {{"shift", c.shift}, {"shiftPosition", c.position}}}}},
                        .callable = {{990200}, {990300}}});
        EXPECT_EQ(std::tuple(all[2]->GetMaxShiftIconCount(), all[2]->lowLimitShift), std::tuple(c.icons, c.lowest));
    }
}
TEST(BattleServant, AnEnemyShiftsIntoItsNextForm) {
    struct Case {
        int32_t oldLength, waiting, newLength, then;
    };
    // The wait is carried over. If the new length is shorter, the smaller number counts: min(2, 3)
    // = 2 and min(5, 4) = 4. If it is longer, the difference is added: 2 + 7 - 5 = 4.
    for (auto& c : {Case{5, 2, 3, 2}, Case{5, 5, 4, 4}, Case{5, 2, 7, 4}}) {
        Combatants all(
            {.party = {{100100}},
             .enemies = {{{990100, 3000, 300, {{"chargeTurn", c.oldLength}}, {{"shift", Value::array({1})}}}}},
             .callable = {{990200, 5000, 300, {{"chargeTurn", c.newLength}}}}});
        auto enemy = all[2];
        EXPECT_EQ(enemy->GetCurrentShiftPos(), 1);
        enemy->nexttpturn = c.waiting;
        // This takes exactly all its HP. With a form left, 0 HP means ready to shift and not dead.
        enemy->addDamage(3000, false);
        EXPECT_TRUE(enemy->isShiftReady() && enemy->isAlive() && !enemy->isDead());
        enemy->setShiftServant(all.data, 1);
        EXPECT_EQ(enemy->nexttpturn, c.then) << c.oldLength << " to " << c.newLength;
        EXPECT_TRUE(enemy->hp == 5000 && enemy->isLogicResultAlive() && !enemy->isShiftableServant());
        EXPECT_TRUE(all[2] == enemy && enemy->index == 0) << "in its place";
        EXPECT_EQ(all.data.battle_info->getShiftServantData(1)->uniqueId, 3) << "the setup stays as it is";
    }
    // What the old form had lost is carried over, and doesn't kill.
    for (auto [newHp, then] : {std::pair{5000, 3000}, {1500, 1}}) {
        Combatants all({.party = {{100100}},
                        .enemies = {{{990100, 3000, 300, {}, {{"shift", Value::array({1})}}}}},
                        .callable = {{990200, newHp}}});
        all[2]->addDamage(2000, false);
        // The HP data is made from the old form before the call refills the bar. 5000 - 2000
        // leaves 3000; 1500 - 2000 would be -500 and is raised to 1.
        all[2]->SetShiftServantChange(all.data, EnemySimpleHpData(*all[2]), 1);
        EXPECT_EQ(all[2]->hp, then);
    }
}
// npcIdOfForm() reads the list of changes as far as it reaches and then falls back to the list of
// forms. Here the changes have one entry, for position 0.
TEST(BattleServant, AnEnemysChangesMayCoverOnlySomeOfItsForms) {
    Combatants all(
        {.party = {{100100}},
         .enemies = {{{990100, 3000, 300, {}, {{"shift", Value::array({1})}, {"change", Value::array({2})}}}}},
         .callable = {{990200, 5000}, {990300, 5000}}});
    auto enemy = all[2];
    auto looks = [&] {
        auto fresh = make<BattleServantData>();
        fresh->setServantData(all.data.battle_info->getEnemyDeck(0)->svts[0], all.data.battle_ent, Follower::Type::NONE,
                              enemy->getSaveData());
        EXPECT_EQ(fresh->getSvtId(), enemy->getSvtId()) << "also from a save";
        return enemy->getSvtId();
    };
    enemy->setChangeServant(all.data, 1);
    EXPECT_EQ(looks(), 990300);
    // Position 1 lies past the one change, so shiftDeckList[0] decides although the change is
    // still on.
    enemy->setShiftServant(all.data, 1);
    EXPECT_EQ(looks(), 990200);
    enemy->setChangeServant(all.data, 0);
    EXPECT_EQ(looks(), 990200);
}

TEST(BattleServant, ASkillTurnsItIntoSomebodyElseUntilItContinues) {
    Combatants all(
        {.party = {{100100, 8000, 700, {{"skillId1", 1001001}, {"skillId2", 1001002}, {"skillId3", 1001003}}}},
         .callable = {{100200, 9000, 800, {{"skillId1", 1002001}, {"skillId2", 1002002}}}}});
    auto player = all[1];
    auto charges = [&] {
        std::vector<int32_t> turns;
        for (auto& skill : player->getActiveSkillInfos()) turns.push_back(skill->chargeTurn);
        return turns;
    };
    player->getSelfSkillInfo(0)->chargeTurn = 3;
    player->getSelfSkillInfo(2)->chargeTurn = 5;
    player->addDamage(1000, false);
    player->setSkillShiftServant(all.data, 1);
    player->changeTransformServant();
    EXPECT_EQ(player->getSvtId(), 100200);
    EXPECT_EQ(player->getMaxHp(), 9000);
    EXPECT_EQ(player->hp, 7000);
    // Charges go over by place: 3 and 0 to the form's two skills, while the 5 of the third finds
    // no place and is dropped.
    EXPECT_EQ(charges(), (std::vector<int32_t>{3, 0}));
    int64_t owner = player->beforeUserSvtId;
    // As shiftNpcId is set, this goes back into setSkillShiftServant() with the same number.
    // beforeUserSvtId has to be kept there: deckSvt is the form's by now, and reading it again
    // would lose the first owner.
    player->setTransformServant(all.data, 0); // while shifted: the same form again
    EXPECT_EQ(player->getMaxHp(), 9000);
    EXPECT_EQ(player->beforeUserSvtId, owner);

    player->addBuff(Combatants::buff(101, 200, 6), true, false, false);
    player->addDamage(7000, false);
    player->IsSilentDead(true);
    // Resets shiftNpcId before it takes the combatant's own deck entry; if it were still set,
    // setTransformServant() would lead back into the form.
    player->setContinue(all.data);
    EXPECT_FALSE(player->IsSilentDead());
    EXPECT_EQ(player->getSvtId(), 100100);
    EXPECT_TRUE(player->hp == 8000 && player->BuffData()->activeList.isEmpty());
    EXPECT_EQ(charges(), (std::vector<int32_t>{0, 0, 0}));
}

TEST(BattleServant, HoldsOnlyTheHpThatItsLinkedStatesLeaveIt) {
    Combatants all;
    auto one = all[1];
    // Trait 77 links the two buffs: this one names it as its target, the next one carries it, and
    // so goes when this one is spent.
    auto counted = giveBuff(one, BuffList::TYPE::UP_ATK, 100, 1);
    counted->linkageTargetIndividualty = {77};
    giveBuff(one, BuffList::TYPE::ADD_MAXHP, 3000)->addIndividualty = {77};
    // Full with the 3000 included, so that their loss must take HP away and not just empty room in
    // the bar.
    int32_t most = one->hp = one->getMaxHp();
    counted->isDecide = counted->isUse = true;
    all.battle.logic.checkUsedBuff();
    all.battle.logic.updateConditionsBuffAll();
    EXPECT_EQ(one->getMaxHp(), most - 3000);
    EXPECT_EQ(one->hp, most - 3000);
}

TEST(BattleServant, KnowsWhoHurtIt) {
    Combatants all;
    auto player = all[1];
    EXPECT_EQ(player->getRevengeTargetUniqueId(), -1);
    // The last argument marks a deed of an opponent. The plain question takes the newest entry
    // that is neither the combatant itself nor -1, which is 2; the question about opponents passes
    // over that one too and finds 4.
    player->setActionHistory(4, Done::DAMAGE_COMMAND, 0, true);
    player->setActionHistory(2, Done::HPLOSS, 0, false);
    player->setActionHistory(1, Done::HPLOSS, 0, false); // by itself
    player->setActionHistory(-1, Done::REDUCE_HP, 0, false);
    EXPECT_EQ(player->getRevengeTargetUniqueId(), 2);
    EXPECT_EQ(player->getRevengeTargetUniqueIdFromOpponent(), 4);
    EXPECT_EQ(player->getDeadTargetUniqueId(), -1);
    player->initTacticalFaze();
    EXPECT_EQ(player->getRevengeTargetUniqueIdFromOpponent(), -1);
}

TEST(BattleServant, BuffsLastLongerOrShorterButNeverEndSo) {
    Combatants all;
    auto player = all[1];
    struct Case {
        int32_t turns, change, after;
        bool isChanged;
        Ids traits;
        bool isAny;
    };
    // The turns stop at 1: 3 - 5 gives 1, and 1 - 1 stays 1, which counts as no change. With isAny
    // the trait 31 is enough; without it the missing 99 keeps the buff as it is. Turns of -1
    // aren't touched, and an empty list of traits matches nothing.
    for (auto& c :
         {Case{1, -1, 1, false, {31}, true}, Case{3, -1, 2, true, {31}, true}, Case{3, -5, 1, true, {31}, true},
          Case{3, 2, 5, true, {31, 99}, true}, Case{3, 2, 3, false, {31, 99}, false},
          Case{-1, 2, -1, false, {31}, true}, Case{3, 2, 3, false, {}, true}}) {
        player->BuffData()->clearActiveBuff();
        auto buff = Combatants::buff(101, 100, c.turns); // of the trait 31
        player->addBuff(buff, true, false, false);
        EXPECT_EQ(player->ChangeBuffValue(c.change, c.traits, true, c.isAny), c.isChanged) << c.turns << c.change;
        EXPECT_EQ(buff->turn, c.after) << c.turns << " and " << c.change;
    }
}

TEST(BattleServant, CardsByTheirType) {
    Combatants all({.party = {{100100}}});
    auto hand = table<ServantMaster>().getEntityFromId(100100)->cardIds;
    // Card n belongs to bit n - 1, so 0b100 asks for card 3 and 0b11 for cards 1 and 2.
    auto of = [&](int32_t types) {
        auto some = Ids::empty();
        for (auto card : hand)
            if (types & 1 << (card - 1)) some.add(card);
        return some;
    };
    EXPECT_EQ(all[1]->getCommandArray(0b100), of(0b100));
    EXPECT_EQ(all[1]->getCommandArray(0b11), of(0b11));
    EXPECT_EQ(all[1]->getCommandArray(0b1000), hand) << "none: all";
}

TEST(BattleSkills, WaitTheirTurns) {
    struct Case {
        const char* what;
        int32_t sealed, charge, turns, least, sealedAfter, chargeAfter;
        bool isReady;
    };
    // A delay takes the whole progress: 1 - 2 = -1, and the turn left over isn't passed on to the
    // charge. The charge stops at least: 5 - 9 gives 2. A charge of 0 isn't raised to a least of
    // 3. The result is true for the step from 1 to 0, and false if it was 0 before.
    for (auto& c : {Case{"one turn", 0, 3, 1, 0, 0, 2, false}, Case{"ready", 0, 1, 1, 0, 0, 0, true},
                    Case{"the delay goes first", 1, 3, 2, 0, -1, 3, false}, Case{"not below", 0, 5, 9, 2, 0, 2, false},
                    Case{"was ready", 0, 0, 1, 3, 0, 0, false}}) {
        BattleSkillInfoData skill;
        skill.sealedTurn = c.sealed;
        skill.chargeTurn = c.charge;
        EXPECT_EQ(skill.TurnProgress(c.turns, c.least), c.isReady) << c.what;
        EXPECT_EQ(skill.sealedTurn, c.sealedAfter) << c.what;
        EXPECT_EQ(skill.chargeTurn, c.chargeAfter) << c.what;
    }
}

TEST(BattleSkills, RiseInRank) {
    Combatants all;
    auto& buffs = all[1]->BuffData();
    auto skill = make<BattleSelfSkillInfoData>();
    skill->skillId(100);
    EXPECT_EQ(skill->skillId(), 100) << "nobody's yet";
    EXPECT_FALSE(skill->IsChangeable());
    // The place in the list is the number of rises: 1 leads to 101, 2 to 102.
    for (int32_t id : {100, 101, 102}) {
        auto rank = make<BattleSkillInfoData>();
        rank->skillId(id);
        skill->rankUpList.add(rank);
    }
    // Shared with the combatant's buffs, so the id follows when a buff comes or ends, with no call
    // to the skill.
    skill->rankChangeData = buffs->skillChangeData;
    using State = BattleRankUpSkillInfoData::RankUpState;
    // 5 rises end at the last rank, 102, and -1 stays at the first. The saved count isn't cut: it
    // comes back as 5 or -1.
    for (auto [rises, id, state] : {std::tuple{0, 100, State::None},
                                    {1, 101, State::AlreadyUp},
                                    {5, 102, State::AlreadyUp},
                                    {-1, 100, State::None}}) {
        auto buff = giveBuff(all[1], BuffList::TYPE::SKILL_RANK_UP, rises);
        buff->turn = 1;
        EXPECT_EQ(skill->skillId(), id);
        EXPECT_EQ(skill->GetRankUpState(), state);
        auto resumed = make<BattleBuffData>();
        resumed->setSaveData(buffs->getSaveData());
        EXPECT_EQ(resumed->skillChangeData->RankUpCount(), rises);
        buffs->turnProgressing(all.battle.logic);
        EXPECT_EQ(skill->skillId(), 100) << "the rise has ended";
    }
}

TEST(BattleField, AnswersTheAi) {
    Combatants all({.party = {{100100}, {100200}, {100300}, {100400}}});
    using Asked = ConditionsInformation::PARAMATER;
    auto ask = [&](AiInterface& who, Asked what) { return who.getAiParam(all.data, what, 3, 1, {}); };
    all[1]->addDamage(99999, false);
    EXPECT_EQ(ask(*all.data.playerFieldStatus, Asked::COUNT_ALIVE), (List<double>{2}));
    // The two still alive on the field and the fourth of the party, who is in reserve.
    EXPECT_EQ(ask(*all.data.playerFieldStatus, Asked::COUNT_REST), (List<double>{3})) << "one waits";
    EXPECT_EQ(ask(*all.data.enemyFieldStatus, Asked::COUNT_ALIVE), (List<double>{3}));
    EXPECT_EQ(ask(*all.data.enemyFieldStatus, Asked::HP), (List<double>{0}));
    all[2]->addDamage(2500, false);
    EXPECT_EQ(ask(*all[2], Asked::HP), (List<double>{750}));
    EXPECT_EQ(ask(*all[2], Asked::TDTURN), List<double>::empty());
    EXPECT_EQ(ask(*all[2], Asked::DEAD), (List<double>{0}));
    EXPECT_EQ(ask(*all[1], Asked::DEAD), (List<double>{1}));
    ConditionsInformation::CheckInfo info;
    EXPECT_FALSE(all[1]->isAiTarget(info, {}));
    info.isRevival = true;
    EXPECT_TRUE(all[1]->isAiTarget(info, {}));

    auto raid = make<BattleRaidInfo>();
    raid->day = 2;
    raid->maxHp = 1000;
    raid->totalDamage = 250;
    all.data.battle_info->startRaidInfo = {raid};
    // The first names raid 2 and finds the entry with day 2: 1000 - 250 = 750 are left. The other
    // names no raid and gets 0.
    BattleFieldData watching(0, Value::dictionary({{"raid", 2}, {"id", 5}})), other(1, Value::dictionary());
    EXPECT_EQ(ask(watching, Asked::RAID_HP), (List<double>{750}));
    EXPECT_EQ(ask(watching, Asked::RAID_COUNT_VALUE), (List<double>{250}));
    EXPECT_EQ(ask(other, Asked::RAID_HP), (List<double>{0}));
}

TEST(BattlePhases, AreToldToWhoeverListens) {
    struct Listener : ChangeBattlePhaseObserver {
        std::vector<int32_t> heard;
        void UpdateNotify(ChangeBattlePhaseNotify& subject) override { heard.push_back(int32_t(subject.Phase())); }
    };
    using Phase = ChangeBattlePhaseNotify::PhaseType;
    auto phase = make<ChangeBattlePhaseNotify>();
    Listener first;
    {
        // Lives shorter than the subject and doesn't call Remove() itself, so its end has to take
        // it off the list; otherwise the change to BATTLE would reach an object that is gone.
        Listener second;
        first.Add(phase.get());
        second.Add(phase.get());
        phase->Phase(Phase::COMMAND);
        phase->Phase(Phase::COMMAND);
        EXPECT_EQ(second.heard.size(), 2);
        first.Remove();
    }
    phase->Phase(Phase::BATTLE);
    make<BattleSubject>()->Notify();
    // COMMAND is 2 and is told twice, though the second time nothing changed. BATTLE is missing,
    // as Remove() came before it.
    EXPECT_EQ(first.heard, (std::vector<int32_t>{2, 2}));
}
