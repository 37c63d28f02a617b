/*
 * Checks the buffs of one combatant without playing a battle. The fixture fills the buff table
 * with just the rows a test needs, adds entries that refer to them by id, and the tests compare
 * the values, removals and icons that come out. Rows have to be there before the entries that use
 * them are asked for anything. Tests with a table of cases either start each case with a new list
 * or carry the same entries through on purpose. Rolls come from a seeded random source in the
 * shared world, which is emptied after each test.
 */
#include "game/battle/battle_buff_data.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;
using engine::GameObject, engine::world;
using BuffData = BattleBuffData::BuffData;
using Buffs = BattleBuffData::Buffs;
using ACTION = BuffList::ACTION;
using TYPE = BuffList::TYPE;
using State = BuffData::STATEENUM;

// Buffs are named by the id of their row here: a row for each kind that a test needs.
struct BattleBuffDataTest : testing::Test {
    TestTables tables;
    Ref<BattleBuffData> buffs = make<BattleBuffData>();
    // Kept as a reference so that tests can read how many draws were made. The world owns the
    // object, and the reference ends with the clearing below.
    BattleRandom& random = world().addRoot(new GameObject("random")).add<BattleRandom>();

    ~BattleBuffDataTest() override { world().clear(); }
    // Wraps each row in braces and joins them to one JSON array. At least one row is needed, since
    // the opening bracket comes with the first.
    void rows(std::vector<std::string> list) {
        std::string all;
        for (auto& row : list) all += (all.empty() ? "[{" : ",{") + row + "}";
        tables.fill<BuffMaster>(all + "]");
    }
    // `more` is further JSON members without braces or a leading comma, such as "maxRate":5000.
    static std::string row(int32_t id, TYPE type, const std::string& more = {}) {
        return "\"id\":" + std::to_string(id) + ",\"type\":" + std::to_string(int32_t(type)) +
               (more.empty() ? "" : "," + more);
    }
    // Returns the very entry that was added, so a test can still change its rate, state or links
    // afterwards. By default it lasts for good.
    Ref<BuffData> add(int32_t id, int32_t param = 0, int32_t turn = -1, int32_t count = -1, bool isPassive = false) {
        auto entry = make<BuffData>();
        entry->buffId = id;
        entry->param = param;
        entry->turn = turn;
        entry->count = count;
        entry->passive = isPassive;
        // The second argument puts it on the field at once; without it the entry would wait with
        // NOFIELD set, as the aura test shows.
        buffs->addBuff(entry, true);
        return entry;
    }
    static std::vector<int32_t> ids(const Buffs& list) {
        std::vector<int32_t> result;
        for (auto& entry : list) result.push_back(entry->buffId);
        return result;
    }
};
using Numbers = std::vector<int32_t>;

TEST_F(BattleBuffDataTest, AddUpWithinTheirLimits) {
    rows({row(1, TYPE::UP_ATK, R"("maxRate":5000)"), row(2, TYPE::DOWN_ATK),
          row(3, TYPE::DOWN_ATK, R"("script":"{\"extendLowerLimit\":500}")"),
          row(4, TYPE::UP_DAMAGE, R"("maxRate":5000)"), row(5, TYPE::REGAIN_NP, R"("vals":[77])"),
          row(6, TYPE::REDUCE_NP), row(7, TYPE::UP_FUNCGAIN_NP, R"("ckSelfIndv":[77])")});
    // Attack starts at 1000: 1000 + 300 - 200 = 1100. 1000 - 1500 stops at 0, and 1000 - 1800 at
    // -500, because row 3 extends the limit by 500. In the last case the gain of 1000 grows by 200
    // thousandths to 1200, and the loss of 500 is taken off unraised, which leaves 700.
    struct {
        const char* what;
        ACTION action;
        std::vector<std::pair<int32_t, int32_t>> entries;
        int32_t expected;
    } cases[] = {
        {"nothing", ACTION::ATK, {}, 1000},
        {"up and down", ACTION::ATK, {{1, 300}, {2, 200}}, 1100},
        {"not below 0", ACTION::ATK, {{2, 1500}}, 0},
        {"a row that allows less", ACTION::ATK, {{2, 1000}, {3, 800}}, -500},
        {"a bonus starts at 0", ACTION::DAMAGE, {{4, 200}}, 200},
        {"no bonus", ACTION::DAMAGE, {}, 0},
        {"gains are raised, losses not", ACTION::TURNEND_NP, {{5, 1000}, {6, 500}, {7, 200}}, 700},
    };
    for (auto& each : cases) {
        buffs = make<BattleBuffData>();
        for (auto& [id, param] : each.entries) add(id, param);
        EXPECT_EQ(buffs->getActValue(each.action, Ids::empty()), each.expected) << each.what;
    }
}

TEST_F(BattleBuffDataTest, CountForTheTraitsThatTheyAskFor) {
    rows({row(1, TYPE::UP_ATK, R"("maxRate":5000,"ckOpIndv":[7,8])"),
          row(2, TYPE::UP_ATK, R"("maxRate":5000,"ckSelfIndv":[5,-6],"script":"{\"checkIndvType\":2}")")});
    // The strengths 10 and 100 show in the sum which entry counted: 1010 is the first alone, 1100
    // the second alone.
    add(1, 10);
    add(2, 100);
    struct {
        Ids own, opponent;
        int32_t expected;
    } cases[] = {{{5}, {8}, 1110}, {{5, 6}, {8}, 1010}, {{5}, Ids::empty(), 1100}, {{}, {}, 1110}, {{1}, {1}, 1000}};
    // Row 1 is content with either 7 or 8 in the opponent. Row 2 wants 5 and, by the minus sign,
    // no 6, so {5, 6} fails it. `{}` is an absent list and suits both, unlike Ids::empty().
    for (auto& each : cases)
        EXPECT_EQ(buffs->getActValue(ACTION::ATK, each.own, each.opponent, nullptr), each.expected);
    EXPECT_EQ(buffs->getBuffParamList(ACTION::ATK), Ids({10, 100})) << "whatever they ask for";
}

TEST_F(BattleBuffDataTest, RollOnceInAnActionAndSpendAUse) {
    rows({row(1, TYPE::UP_ATK, R"("maxRate":5000)")});
    BattleRandom::setSeed(1); // draws 248, 110, 467
    auto likely = add(1, 100, -1, 2), unlikely = add(1, 1000, -1, 2);
    // The rates sit right at the draws: 248 against 248 succeeds, 109 against 110 fails. The order
    // of adding matters, since the first entry takes the first draw.
    likely->buffRate = 248;
    unlikely->buffRate = 109;
    // With both it would be 2100. Three calls make only two draws, because a decision stands until
    // the action is over.
    for (int32_t i = 0; i < 3; ++i) EXPECT_EQ(buffs->getActValue(ACTION::ATK, {}), 1100);
    EXPECT_EQ(random.logicCount, 2);

    EXPECT_EQ(buffs->geCheckBuffSuccessful(buffs->activeList).size(), 1);
    EXPECT_EQ(buffs->checkAddParam(buffs->activeList, false), 100);
    buffs->skillChangeData->RankUpCount();
    buffs->getShowServantParam();
    EXPECT_EQ(random.logicCount, 2) << "the display never draws";

    // Ends the action: the entry whose roll succeeded pays a use, the other doesn't, and both
    // decisions are forgotten.
    buffs->usedProgressing();
    EXPECT_EQ(likely->count, 1);
    EXPECT_EQ(unlikely->count, 2);
    buffs->getActValue(ACTION::ATK, {});
    EXPECT_EQ(random.logicCount, 4) << "the next action rolls again";
}

TEST_F(BattleBuffDataTest, KeepTheirUsesWhenAHitDoesNoDamage) {
    rows({row(1, TYPE::SUB_SELFDAMAGE)});
    tables.fill<ConstantStrMaster>(R"([{"name":"NOT_REDUCE_COUNT_WITH_NO_DAMAGE_BUFF","value":"23"}])");
    buffs->IsNoDamage(true);
    auto counted = add(1, 10, -1, 2), forGood = add(1, 1);
    // Both entries would come to -11. The -1 is the lasting one alone, so the one with limited
    // uses neither helps nor pays.
    EXPECT_EQ(buffs->getActValue(ACTION::RECEIVE_DAMAGE, {}), -1);
    buffs->usedProgressing();
    EXPECT_EQ(counted->count, 2);
}

TEST_F(BattleBuffDataTest, EndByTurnsAndTakeAlongWhatIsLinked) {
    rows({row(1, TYPE::UP_ATK), row(2, TYPE::UP_ATK, R"("vals":[50])"), row(3, TYPE::UP_ATK, R"("vals":[60])")});
    auto& logic = world().addRoot(new GameObject("logic")).add<BattleLogic>();
    auto first = add(1, 0, 1), second = add(2), third = add(3, 0, -1, -1, true);
    // A chain: the first runs out, takes along the second by its trait 50, and that one takes the
    // third by 60, although it lies in the passive list.
    first->linkageTargetIndividualty = {50};
    second->linkageTargetIndividualty = {60};
    // Two entries of row 1 leave the list, the first and usedUp, but the result names only one.
    // The turn of -2 shows that anything below 0 lasts, not just -1.
    auto away = add(1, 0, 3), usedUp = add(1, 0, 5, 0), forGood = add(1, 0, -2);
    away->onState(State::NOFIELD);

    EXPECT_EQ(ids(buffs->turnProgressing(logic)), (Numbers{1, 2, 3}));
    EXPECT_EQ(buffs->getActiveListDebug(), (Buffs{away, forGood}));
    EXPECT_EQ(away->turn, 3) << "waits for who granted it";
    EXPECT_TRUE(buffs->getPassiveListDebug().isEmpty());
}

TEST_F(BattleBuffDataTest, AreTakenAwayFromEitherEnd) {
    rows({row(1, TYPE::UP_ATK, R"("vals":[50])"), row(2, TYPE::UP_ATK, R"("vals":[50])"),
          row(3, TYPE::UP_ATK, R"("vals":[60])"), row(4, TYPE::UP_ATK, R"("vals":[50])")});
    struct {
        Ids traits;
        int32_t fromHead, fromTail;
        // From the tail the newest goes first, hence {4, 2}. Two zeros mean no limit, and an empty
        // list of traits matches every entry.
        Numbers removed, left;
    } cases[] = {{{50}, 1, 0, {1}, {2, 3, 4}},
                 {{50}, 0, 2, {4, 2}, {1, 3}},
                 {{50}, 0, 0, {1, 2, 4}, {3}},
                 {Ids::empty(), 0, 0, {1, 2, 3, 4}, {}},
                 {{70}, 0, 0, {}, {1, 2, 3, 4}}};
    for (auto& each : cases) {
        buffs = make<BattleBuffData>();
        for (int32_t id = 1; id <= 4; ++id) add(id);
        Buffs removed;
        EXPECT_EQ(buffs->subBuffFromIndividualites(each.traits, each.fromHead, each.fromTail, removed),
                  !each.removed.empty());
        EXPECT_EQ(ids(removed), each.removed);
        EXPECT_EQ(ids(buffs->getActiveListDebug()), each.left);
    }
}

TEST_F(BattleBuffDataTest, SaveFromAFatalBlow) {
    rows({row(1, TYPE::GUTS), row(2, TYPE::GUTS_RATIO, R"("script":"{\"motionName\":\"MOTION_RISE\"}")")});
    add(2, 500, -1, 1);
    add(1, 3000, -1, 1);
    Ref<BuffData> used;
    EXPECT_TRUE(buffs->isGuts(used));
    std::string motion;
    // Row 2 is used, as the motion shows: 500 thousandths of 13333 are 6666.5, cut to 6666. Row 1
    // would have left 3000.
    EXPECT_EQ(buffs->useGuts(13333, motion), 6666);
    EXPECT_EQ(motion, "MOTION_RISE");
    buffs->usedProgressing();
    EXPECT_EQ(buffs->getActiveList().size(), 2u) << "a guts buff is spent by the rising only";
    buffs->usedProgressingGuts();
    EXPECT_EQ(ids(buffs->getActiveList()), (Numbers{1}));
}

TEST_F(BattleBuffDataTest, ActWhileTheirConditionHolds) {
    rows({row(1, TYPE::UP_ATK, R"("script":"{\"HP_LOWER\":500}")"),
          row(2, TYPE::UP_ATK, R"("script":"{\"HP_LOWER\":500,\"INDIVIDUALITIE\":9}")")});
    auto& logic = world().addRoot(new GameObject("logic")).add<BattleLogic>();
    auto owner = make<BattleServantData>();
    add(1);
    add(2);
    struct {
        int32_t hp;
        Ids fieldTraits;
        // 5000 of 10000 is exactly the bound and holds, 5001 doesn't. The same entries go through
        // all cases, so the last one also proves that they wake up again.
        Numbers acting;
    } cases[] = {{5000, {}, {1}}, {5001, {9}, {}}, {5000, {9}, {1, 2}}};
    for (auto& each : cases) {
        buffs->changeBuffStateIfNeeded(each.hp, 10000, Ids::empty(), Ids::empty(), each.fieldTraits, *owner, logic);
        EXPECT_EQ(ids(buffs->getActiveList()), each.acting) << each.hp;
    }
    // Both were acting after the last case, so the empty lists come from the forcing alone.
    buffs->UpdateForceAllBuffNoAct(BuffData::HIDE_STATE);
    EXPECT_TRUE(buffs->getActiveList().isEmpty());
    EXPECT_TRUE(buffs->getShowServantParam().isEmpty());
}

TEST_F(BattleBuffDataTest, ShowTheirAuraWhileTheyActAndAfterASave) {
    rows({row(1, TYPE::UP_ATK)});
    auto entry = make<BuffData>(), twin = make<BuffData>();
    for (auto& each : {entry, twin}) {
        each->buffId = 1;
        each->turn = each->count = -1;
        each->auraEffectId = 4;
    }
    // Not on the field yet, so its aura stays dark while its twin's is lit.
    buffs->addBuff(entry, false);
    buffs->addBuff(twin, true);
    EXPECT_EQ(buffs->getAuraBuffList(), (Buffs{twin})) << "each of two alike has a state of its own";
    // True only when the aura changes; the second call finds the bit already clear. Callers use
    // this to decide whether conditions need another look.
    EXPECT_TRUE(buffs->OffStateWithAuraConditionCheck(entry, State::NOFIELD));
    EXPECT_FALSE(buffs->OffStateWithAuraConditionCheck(entry, State::NOFIELD));
    EXPECT_EQ(buffs->getAuraBuffList().size(), 2u);

    auto restored = make<BattleBuffData>();
    restored->setSaveData(buffs->getSaveData());
    EXPECT_EQ(restored->getActiveListDebug(), (Buffs{entry, twin}));
    EXPECT_EQ(restored->getAuraBuffList().size(), 2u);
    // Orders start at 1 and two were given. Were the counter not restored, a new entry could get
    // an order already in use.
    EXPECT_EQ(restored->addBuffOrder, 3);
}

TEST_F(BattleBuffDataTest, ShowWhatThePlayerShouldKnow) {
    rows({row(1, TYPE::UP_ATK), row(2, TYPE::UP_DAMAGE)});
    // Added first, these get the orders 1 to 3, and the active ones below 4 to 8. The expectations
    // name entries by these orders, since most share a row.
    auto plain = add(1, 0, -1, -1, true), special = add(2, 0, -1, -1, true), timed = add(1, 0, 2, -1, true);
    auto hidden = add(1), cardsOnly = add(1), statusOnly = add(1), defence = add(1), fresh = add(1);
    hidden->onState(State::ISHIDE | State::ISSHOWDEFF);
    cardsOnly->onState(State::ISSHOWCOMMAND);
    statusOnly->onState(State::IS_SHOW_STATUS_BUFF_ONLY);
    defence->onState(State::ISSHOWDEFF);
    buffs->unfixedBuffList.add(fresh->addOrder);
    // Generic, because some queries return icons and others the entries themselves; both carry
    // addOrder.
    auto orders = [](const auto& icons) {
        Numbers result;
        for (auto& icon : icons) result.push_back(icon->addOrder);
        return result;
    };
    // A lasting passive buff appears only if it is special, like 2, while a timed one like 3 does
    // anyway. 8 is missing because its arrival hasn't been shown yet.
    EXPECT_EQ(orders(buffs->getShowServantParam()), (Numbers{2, 3, 6}));
    // Only active entries are recorded as having taken effect, so 1 to 3 stay out of the lists for
    // a hit. The hidden 4 turns up on the defending side through its ISSHOWDEFF bit.
    for (auto& entry : buffs->getActiveList()) buffs->recBuff(entry);
    EXPECT_EQ(orders(buffs->getRectBuffList(false, true, false)), (Numbers{4, 7, 8}));
    EXPECT_EQ(orders(buffs->getRectBuffList(true, true, false)), (Numbers{7, 8}));
    EXPECT_EQ(orders(buffs->getShowCommandBuffListActive()), (Numbers{5, 7, 8}));
}

TEST_F(BattleBuffDataTest, OfACommandCodeCountForItsCardOnly) {
    rows({row(1, TYPE::UP_ATK, R"("maxRate":5000)")});
    auto entry = add(1, 100, -1, -1, true);
    entry->userCommandCodeId = 12;
    // No card is in use yet, so the 100 doesn't count. Choosing code 12 switches it on, and
    // choosing 13 switches it off again.
    EXPECT_EQ(buffs->getActValue(ACTION::ATK, {}), 1000);
    Buffs active;
    buffs->SetCommandCodeBuffActiveFlg(12, active, false, false);
    EXPECT_EQ(active.size(), 1u);
    EXPECT_EQ(buffs->getActValue(ACTION::ATK, {}), 1100);
    buffs->SetCommandCodeBuffActiveFlg(13);
    EXPECT_EQ(buffs->getActValue(ACTION::ATK, {}), 1000);
}
