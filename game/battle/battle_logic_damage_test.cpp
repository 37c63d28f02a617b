// Blows beside what the tables make of them, in a battle of sample servants.
#include "game/battle/test_battle.h"
#include "game/battle/test_buffs.h"
#include "game/masterdata/tables/battle/card.h"
#include "game/masterdata/tables/battle/class_relation_overwrite.h"
#include "game/masterdata/tables/system/constant.h"
#include <gtest/gtest.h>

using namespace game;
using Hit = BattleActionData::DamageHitType;
using Damage = BattleLogic::DamageType;
using TYPE = BuffList::TYPE;

// Strikes single blows between one servant and one enemy and holds the results against figures
// taken from the tables. The fixture evens the two out at 1000 attack and 10000 hp without buffs,
// and blow() foretells a plain hit from the same seed. The tests then give buffs or change hp and
// expect a known multiple of it. Buffs, hp and gauge last from one blow to the next within a test,
// so loops over cases put back what they depend on.
struct BattleDamageTest : testing::Test {
    TestBattle battle{
        {.party = {{100100, 10000, 1000, {{"treasureDeviceId", 1001001}}}}, .enemies = {{{990100, 10000, 1000}}}}};
    Ref<BattleServantData> actor, target;

    BattleDamageTest() {
        // The quest and its stage have to be loaded before the combatants can be fetched.
        battle.data.initQuest();
        battle.data.loadNstage(0);
        actor = battle[1];
        target = battle[2];
        for (auto& combatant : {actor, target}) {
            combatant->BuffData()->Initialize();
            combatant->atk = 1000;
            // Three values on purpose: blows are booked on resultHp, hp is what ULTIM_SAFE reads,
            // and maxhp is the measure for the kinds that go by hp.
            combatant->hp = combatant->resultHp = combatant->maxhp = 10000;
        }
        BattleRandom::setSeed(1);
    }
    // What a plain first blow does, by the tables: the two have the same class.
    double blow(BattleCommand::TYPE type) {
        auto constant = [](const char* name) { return ConstantMaster::getValue(name); };
        // Draws the random rate once to learn it, then seeds again so that the next blow draws the
        // same one. This holds as long as nothing draws before the rate does.
        BattleRandom::setSeed(1);
        auto chance = BattleRandom::getRandom(constant("ATTACK_RATE_RANDOM_MIN"), constant("ATTACK_RATE_RANDOM_MAX"));
        BattleRandom::setSeed(1);
        // The factors of Attack::damage in double and without the class relation, which is 1 here.
        // Rounding differs a little, hence the tolerance of 1 where the two are compared.
        return actor->atk * double(CardMaster::getAtk(int32_t(type), 0)) * double(actor->getClassAtk()) * chance /
               1000.0 * constant("ATTACK_RATE") / 1000.0;
    }
    static Ref<BattleCommandData> card(BattleCommand::TYPE type) {
        auto card = make<BattleCommandData>();
        card->type(int32_t(type));
        // The same number the fixture fetches the actor by.
        card->uniqueId = 1;
        return card;
    }
    static int32_t sum(const Ids& list) { return std::accumulate(list.begin(), list.end(), 0); }
};

TEST_F(BattleDamageTest, FollowsCardAndBuffs) {
    // Worked out once for the whole table, which is right because the loop seeds with 1 again
    // before each blow.
    auto plain = blow(BattleCommand::TYPE::BUSTER);
    struct Case {
        const char* what;
        std::vector<std::pair<TYPE, int32_t>> own, theirs;
        bool isCritical;
        double damage;
    };
    // The buffs are in thousandths: 1 + 0.5 - 0.2 = 1.3 for attack against defence, 1 + 0.5 - 0.3
    // = 1.2 for power, and 1000 - 200 = 800 on top for the flat amounts. In the last case the flat
    // reduction outweighs the blow, and the result must be 0 and not negative.
    for (auto& c :
         {Case{"plain", {}, {}, false, plain},
          Case{"critical", {}, {}, true, plain * double(ConstantMaster::getRateValue("CRITICAL_ATTACK_RATE"))},
          Case{"attack and defence", {{TYPE::UP_ATK, 500}}, {{TYPE::UP_DEFENCE, 200}}, false, plain * 1.3},
          Case{"power", {{TYPE::UP_DAMAGE, 500}}, {{TYPE::DOWN_SELFDAMAGE, 300}}, false, plain * 1.2},
          Case{"flat", {{TYPE::ADD_DAMAGE, 1000}}, {{TYPE::SUB_SELFDAMAGE, 200}}, false, plain + 800},
          Case{"never below 0", {}, {{TYPE::SUB_SELFDAMAGE, 9000}}, false, 0}}) {
        // Without this the buffs of earlier cases would pile up. The target's resultHp does run
        // down from case to case, but plain damage does not read it.
        for (auto& combatant : {actor, target}) combatant->BuffData()->Initialize();
        for (auto& [type, param] : c.own) giveBuff(actor, type, param);
        for (auto& [type, param] : c.theirs) giveBuff(target, type, param);
        BattleRandom::setSeed(1);
        auto buster = card(BattleCommand::TYPE::BUSTER);
        buster->critical = c.isCritical;
        // Compares the sum, so the way the total is split over the hits does not matter here.
        EXPECT_NEAR(sum(battle.logic.getDamagelist(actor, target, buster)->damagelist), c.damage, 1) << c.what;
    }
}

TEST_F(BattleDamageTest, IsSharedByTheHits) {
    // An attack that would do exactly 3, cut to a whole number, so the blow falls just short and
    // its total is 2. Spread over three hits, each is still raised to 1, which makes 3 in all.
    actor->atk = int32_t(3 * 1000 / blow(BattleCommand::TYPE::QUICK)); // not 3
    EXPECT_EQ(battle.logic.getDamagelist(actor, target, card(BattleCommand::TYPE::QUICK))->damagelist, (Ids{1, 1, 1}));

    // Set back before blow() is called, as that reads the attack too.
    actor->atk = 1000;
    auto whole = int32_t(blow(BattleCommand::TYPE::ARTS));
    giveBuff(actor, TYPE::MULTIATTACK, 2);
    auto damage = battle.logic.getDamagelist(actor, target, card(BattleCommand::TYPE::ARTS));
    // Two hits become four while the total stays the same; the last one takes the remainder. A
    // whole of 1003 would give 250, 250, 250, 253.
    EXPECT_EQ(damage->damagelist, (Ids{whole / 4, whole / 4, whole / 4, whole - 3 * (whole / 4)}));
    EXPECT_EQ(damage->multiatk, 2);
}

TEST_F(BattleDamageTest, IsTurnedAwayOrBreaksThrough) {
    struct Case {
        std::vector<TYPE> own, theirs;
        Hit hit;
        bool isDamage;
    };
    // Breaking avoidance does not get past invincibility, and piercing does not get past the
    // special kind. Piercing does get past avoidance, and then shows as BREAK_AVOIDANCE. In the
    // last case there is nothing to break, so the hit stays NORMAL.
    for (auto& c : {Case{{}, {TYPE::INVINCIBLE}, Hit::INVINCIBLE, false},
                    Case{{TYPE::BREAK_AVOIDANCE}, {TYPE::INVINCIBLE, TYPE::AVOIDANCE}, Hit::INVINCIBLE, false},
                    Case{{TYPE::PIERCE_INVINCIBLE}, {TYPE::INVINCIBLE}, Hit::PIERCE_INVINCIBLE, true},
                    Case{{TYPE::PIERCE_INVINCIBLE}, {TYPE::SPECIAL_INVINCIBLE}, Hit::INVINCIBLE, false},
                    Case{{}, {TYPE::AVOIDANCE}, Hit::AVOIDANCE, false},
                    Case{{TYPE::BREAK_AVOIDANCE}, {TYPE::AVOIDANCE}, Hit::BREAK_AVOIDANCE, true},
                    Case{{TYPE::PIERCE_INVINCIBLE}, {TYPE::AVOIDANCE}, Hit::BREAK_AVOIDANCE, true},
                    Case{{}, {TYPE::AVOIDANCE_INDIVIDUALITY}, Hit::AVOIDANCE, false},
                    Case{{TYPE::BREAK_AVOIDANCE}, {}, Hit::NORMAL, true}}) {
        for (auto& combatant : {actor, target}) combatant->BuffData()->Initialize();
        for (auto type : c.own) giveBuff(actor, type);
        for (auto type : c.theirs) giveBuff(target, type);
        // Emptied so that the gauge checked below can come from this blow alone.
        actor->np = 0;
        auto damage = battle.logic.getDamagelist(actor, target, card(BattleCommand::TYPE::ARTS));
        EXPECT_EQ(damage->hitStates, c.hit);
        EXPECT_EQ(sum(damage->damagelist) > 0, c.isDamage);
        // noDamage comes from the questions before the damage and hitStates from those after it;
        // the two passes have to agree.
        EXPECT_EQ(damage->noDamage, !c.isDamage);
        EXPECT_EQ(target->BuffData()->IsNoDamage(), !c.isDamage);
        EXPECT_GT(actor->np, 0) << "the gauge grows all the same";
    }
}

TEST_F(BattleDamageTest, CountsWhatGoesBeyondTheTargetsHp) {
    auto last = int32_t(blow(BattleCommand::TYPE::QUICK) * 0.7); // of three hits the first two take less
    // resultHp is what the hits wear down; hp is set with it so that the check below can tell that
    // the blow leaves it alone.
    target->hp = target->resultHp = last;
    // Adds 1.7 stars to what the servant and the card give, enough to take the rate of a hit to
    // 2000.
    giveBuff(actor, TYPE::UP_CRITICALPOINT, 1700);
    BattleRandom::setSeed(1);
    auto damage = battle.logic.getDamagelist(actor, target, card(BattleCommand::TYPE::QUICK));
    EXPECT_EQ(target->resultHp, 0);
    // Counted from 0, so this is the third hit, the one that fells the target.
    EXPECT_EQ(damage->overkillIndex, 2);
    EXPECT_TRUE(target->checkDeadTurn(int32_t(battle.data.typeTurn)));
    EXPECT_EQ(target->hp, last) << "shown later";
    EXPECT_GE(damage->starlist[0], 2) << "a star for each full 1000";
    // The overkill share is added before dropStars applies its cap, so the felling hit is bounded
    // as well.
    EXPECT_LE(damage->starlist[2], 3);
}

TEST_F(BattleDamageTest, OfTreasureDevices) {
    struct Case {
        Damage kind;
        Ids rates, traits;
        int32_t hp;
        double factor; // of a plain one
    };
    auto strike = [&](const Case& c) {
        // Far more hp than a strike takes, and restored each time, so that one case does not
        // affect the next.
        target->hp = target->resultHp = 100000;
        actor->hp = c.hp;
        // The same random rate for each strike, so it cancels out when two of them are divided.
        BattleRandom::setSeed(1);
        auto damage =
            battle.logic.getFunctionNpDamagelist(actor, target, c.rates, 1, c.kind, c.traits, Ids::empty(), {});
        return double(sum(damage->damagelist));
    };
    double plain = strike({Damage::ULTIM_NOMAL, {1000}, {}, 10000, 1});
    // Damage is rounded down to whole numbers; above 100 that shifts the quotients by about a
    // hundredth at most. It also rules out dividing by 0.
    ASSERT_GT(plain, 100);
    // The target has the traits 2000 and 100 but not 7. At 2500 of 10000 hp, three quarters are
    // missing and one quarter is left, hence 1.75 and 1.25. Two matching traits at 200 add 0.4; a
    // count cap of 1 leaves 0.2 and a bonus cap of 100 leaves 0.1.
    for (auto& c : {Case{Damage::ULTIM_INDIVIDUAL, {1000, 1500}, {2000}, 10000, 1.5},
                    Case{Damage::ULTIM_INDIVIDUAL, {1000, 1500}, {7}, 10000, 1},
                    Case{Damage::ULTIM_AND_CHECK_INDIVIDUAL, {1000, 1500}, {2000, 7}, 10000, 1},
                    Case{Damage::ULTIM_HPRATIO_LOW, {1000, 1000}, {}, 2500, 1.75},
                    Case{Damage::ULTIM_HPRATIO_HIGH, {1000, 1000}, {}, 2500, 1.25},
                    Case{Damage::ULTIM_INDIVIDUAL_SUM, {1000, 200, 0, 0, 1000}, {2000, 100}, 10000, 1.4},
                    Case{Damage::ULTIM_INDIVIDUAL_SUM, {1000, 200, 0, 1, 1000}, {2000, 100}, 10000, 1.2},
                    Case{Damage::ULTIM_INDIVIDUAL_SUM, {1000, 200, 100, 0, 1000}, {2000, 100}, 10000, 1.1}})
        EXPECT_NEAR(strike(c) / plain, c.factor, 0.01) << int32_t(c.kind);

    // The lowest hp that can be left is 1, so nothing may be taken, not even the minimum of 1 for
    // each hit.
    target->hp = 1;
    auto safe = battle.logic.getFunctionNpDamagelist(actor, target, {9000}, 1, Damage::ULTIM_SAFE, {}, {}, {});
    EXPECT_EQ(sum(safe->damagelist), 0);
}

TEST_F(BattleDamageTest, APreviewDecidesNothing) {
    auto buff = giveBuff(target, TYPE::OVERWRITE_CLASSRELATIO_DEF, 500, 1);
    // No longer certain, so deciding on this buff would take a draw.
    buff->buffRate = 500;
    int32_t draws = battle.logic.brandom->logicCount;
    // The undecided buff is left out, and the relation of two equal classes remains.
    EXPECT_EQ(battle.logic.getClassMagnification(card(BattleCommand::TYPE::ARTS), actor, target, false), 1);
    EXPECT_EQ(battle.logic.brandom->logicCount, draws);
    EXPECT_FALSE(buff->isDecide);
}
TEST_F(BattleDamageTest, ClassRelationsAreOverruledByPriority) {
    using Show = BattleLogic::ClassRelationBuffShowState;
    table<ClassRelationOverwriteMaster>().Updated(engine::json::parse(
        R"([{"id":901,"atkSide":1,"damageRate":2000,"type":0},{"id":902,"atkSide":1,"damageRate":1500,"type":1}])"));
    struct Case {
        int32_t id, priority, defence;
        float rate;
        Show attackShow, defenceShow;
    };
    // An id of 0 means no attack buff. At priority 2000 the attacker's rate of 2 wins over the
    // defence of 500; at 5 the defence wins with 500 / 1000 = 0.5. The side that loses shows as
    // SHOWDARK. Row 902 changes nothing, so nothing is shown.
    for (auto& c : {Case{0, 0, 0, 1, Show::HIDE, Show::HIDE}, Case{901, 2000, 0, 2, Show::SHOW, Show::HIDE},
                    Case{901, 2000, 500, 2, Show::SHOW, Show::SHOWDARK},
                    Case{901, 5, 500, 0.5f, Show::SHOWDARK, Show::SHOW}, Case{902, 5, 0, 1, Show::HIDE, Show::HIDE}}) {
        for (auto& combatant : {actor, target}) combatant->BuffData()->Initialize();
        if (c.id) {
            auto buff = giveBuff(actor, TYPE::OVERWRITE_CLASS_RELATION);
            buff->relationOverwrite = make<BattleBuffData::RelationOverwriteData>();
            buff->relationOverwrite->id = c.id;
            buff->relationOverwrite->atkPriority = c.priority;
        }
        if (c.defence) giveBuff(target, TYPE::OVERWRITE_CLASSRELATIO_DEF, c.defence);
        Show attack, defence;
        float rate =
            battle.logic.getClassMagnification(card(BattleCommand::TYPE::ARTS), actor, target, false, attack, defence);
        // Compared exactly, which works because 0.5, 1 and 2 have no rounding error as floats.
        EXPECT_EQ(std::tuple(rate, attack, defence), std::tuple(c.rate, c.attackShow, c.defenceShow)) << c.id;
    }
}
