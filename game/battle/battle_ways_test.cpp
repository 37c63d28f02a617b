// What lasts on somebody, and every way in which he may leave or become another: each pair must agree with what stands
// on the field afterwards, also when the game is closed then.
#include "game/battle/test_functions.h"
#include <gtest/gtest.h>

using namespace game;
using FUNC = FuncList::TYPE;
using TO = Target::TYPE;

namespace {
// BEARER is the uniqueId of the second party member, who alone gets the two skills. The rows of
// STATE and WAY are written by each Fight, while HAND_KEPT comes with the sample tables.
constexpr int32_t BEARER = 2, STATE = 960000, WAY = 960001, HAND_KEPT = 1004093, EQUIPMENT = 5000, SHARPNESS = 200;

// With no functions the bearer's first skill is HAND_KEPT instead of STATE.
struct State {
    const char* name;
    std::vector<TestFunction> functions;
};
// At least one function is needed, because Fight looks at the target of the last one.
struct Way {
    const char* name;
    std::vector<TestFunction> functions;
    // Expected in both directions: a bearer who should stay but has left fails as well.
    bool isGone;      // the bearer
    // Compared only in the state without functions, as no other state keeps a hand.
    bool isHandFixed; // a kept hand stays
};

std::vector<State> states() {
    // One ADD_STATE on the user himself, with a single buff row of the given type made for it.
    auto state = [](BuffList::TYPE type, const std::string& values) {
        return TestFunction{FUNC::ADD_STATE, TO::SELF, values, {{"vals", Value::array({makeBuffRow(type)})}}};
    };
    return {
        {"a kept hand", {}}, // the samples' own skill
        {"an aura", {state(BuffList::TYPE::UP_ATK, "[1000,5,-1,200,AuraEffectId:1]")}},
        {"an aura on one condition", {state(BuffList::TYPE::UP_DEFENCE, "[1000,5,-1,200,AuraEffectId:1,OnField:1]")}},
        {"cards that aren't dealt", {state(BuffList::TYPE::DONOT_SELECT_COMMANDCARD, "[1000,5,-1]")}}};
}
std::vector<Way> ways() {
    // The first way moves nobody, so it shows what the states look like when undisturbed.
    return {{"stays", {{FUNC::GAIN_STAR, TO::SELF, "[1000,1]"}}, false, true},
            {"falls", {{FUNC::FORCE_INSTANT_DEATH, TO::SELF}}, true, false},
            {"withdraws", {{FUNC::WITHDRAW, TO::SELF}}, true, false},
            {"makes way for another",
             {{FUNC::REPLACE_MEMBER, TO::PTSELECT_ONE_SUB, "[1000]", {{"applyTarget", 1}}}},
             true,
             false},
            {"shifts", {{FUNC::SHIFT_SERVANT, TO::SELF, "[1000,ShiftNpcId:1]"}}, false, true},
            {"shifts with all the others", {{FUNC::SHIFT_SERVANT, TO::PT_ALL, "[1000,ShiftNpcId:1]"}}, false, true},
            {"is transformed", {{FUNC::TRANSFORM_SERVANT, TO::SELF, "[1000,Target:1]"}}, false, true},
            {"wins the wave", {{FUNC::FORCE_INSTANT_DEATH, TO::ENEMY_ALL}}, false, true},
            {"is defeated and continues", {{FUNC::FORCE_INSTANT_DEATH, TO::PT_ALL}}, false, false},
            {"shifts twice",
             {{FUNC::SHIFT_SERVANT, TO::SELF, "[1000,ShiftNpcId:1]"},
              {FUNC::SHIFT_SERVANT, TO::SELF, "[1000,ShiftNpcId:2]"}},
             false,
             true},
            {"shifts, is defeated and continues",
             {{FUNC::SHIFT_SERVANT, TO::SELF, "[1000,ShiftNpcId:1]"}, {FUNC::FORCE_INSTANT_DEATH, TO::PT_ALL}},
             false,
             false}};
}

// The row and setup of one pair. They are kept together because two battles are made from them,
// the one that is played and the one that resumes it.
struct Fight {
    Value row;
    TestSetup setup;
    Fight(const State& state, const Way& way) {
        makeSkillRow(STATE, state.functions);
        makeSkillRow(WAY, way.functions);
        // The row of STATE is written even when it has no functions; nobody uses it then.
        int32_t first = state.functions.empty() ? HAND_KEPT : STATE;
        // The order of the slots matters: play() uses the first skill to bring the state about and
        // the second to make the bearer leave or change.
        std::vector<Value::Member> skills = {{"skillId1", first},
                                             {"skillLv1", 1},
                                             {"skillId2", WAY},
                                             {"skillLv2", 1},
                                             {"equipTargetIds", Value::array({EQUIPMENT})}};
        // The last function decides. "shifts, is defeated and continues" ends with PT_ALL, so the
        // party stays at three; "shifts twice" ends with SELF, so a fourth member joins in
        // reserve.
        bool isForAll = way.functions.back().target == TO::PT_ALL; // then nobody waits to come in
        setup = {.party = {{100100}, {100200, 9000, 900, skills}, {100300}},
                 .enemies = {{{990100, 90000, 1}}, {{990200, 90000, 1}}},
                 .questId = 1000002,
                 .callable = {{100400, 8000, 800}, {100100, 7000, 700}},
                 .isSaved = true,
                 .isLoaded = false};
        if (!isForAll) setup.party.push_back({100400});
        row = TestBattle::row(setup);
        // The form for the transformation is borrowed from the first entry of the callDeck and
        // given the bearer's uniqueId.
        auto form = row["battleInfo"]["callDeck"][size_t(0)]["svts"][size_t(0)];
        auto shape = Value::dictionary(form.members());
        shape.set("uniqueId", BEARER);
        shape.set("index", 1);
        auto info = Value::dictionary(row["battleInfo"].members());
        auto owned = Value::array(info["userSvt"].items());
        // The bearer's equipTargetIds name this id, so its atk is what the test expects to find in
        // his equipatk after each way.
        owned.add(Value::dictionary({{"id", EQUIPMENT}, {"userId", 100}, {"svtId", 9400010}, {"atk", SHARPNESS}}));
        info.set("userSvt", owned);
        info.set("transformDeck", Value::dictionary({{"svts", Value::array({shape})}}));
        // The additions were made to a dictionary built from the old members, so it has to be put
        // back into the row.
        row.set("battleInfo", info);
    }
    // Uses both skills, then waits for the player.
    void play(TestBattle& battle, size_t acts) {
        // The ways that fell the whole party need this answer to go on; the others don't depend on
        // it.
        battle.stage.continues = [] { return true; };
        size_t done = 0;
        // Runs when the stage asks for the player's tactics. With acts = 2 the first two calls use
        // skills 0 and 1, and the third only raises done to 3, which tells the loop that the
        // battle is waiting again. With acts = 0 the first call does so at once.
        battle.stage.tactics = [&](SilentStage& stage) {
            if (done >= acts) return void(++done);
            auto bearer = stage.data->getServantData(BEARER);
            stage.logic->wantUseSkill(bearer->getActiveSkillInfos()[done++], BEARER, 4);
        };
        // 600 frames of a thirtieth of a second are 20 seconds of battle; the limit keeps a battle
        // that hangs from running on for ever.
        for (int32_t frames = 0; frames < 600 && done <= acts; ++frames) world().frame(1.0 / 30);
        EXPECT_EQ(done, acts + 1) << "stands still in " << battle.fsm().state();
        // The former function holds references to done and acts, which end with this call, while
        // the battle lives on and may ask again.
        battle.stage.tactics = [](SilentStage&) {};
    }
};

// Everything that can be seen of what lasts.
std::string lasts(TestBattle& battle) {
    // Told as one string, so that two battles can be compared at once and a failure shows both.
    // The order of the cards and members counts too.
    std::ostringstream told;
    auto& data = battle.data;
    for (auto& card : data.draw_commandlist) told << card->uniqueId << ":" << card->svtId << ":" << card->type() << " ";
    // Flag and count stand side by side: "10" is a fixed hand with nobody on the list, "02" a free
    // one with two.
    told << "| " << data.IsFixedCommandData() << data.doNotSelectCommandSvtIdList.size() << " |";
    for (auto& card : data.p_cmlist) told << card->uniqueId << ":" << card->type() << ":" << card->commandCodeId << " ";
    for (auto& one : data.getFieldPlayerServantList()) {
        told << "| " << one->uniqueId << " " << one->getSvtId() << " " << one->getMaxHp() << " lights ";
        for (int32_t id : one->getAuraIdList()) told << id << " ";
        told << "class ";
        for (auto& buff : one->BuffData()->getPassiveListDebug()) told << buff->skillId << " ";
    }
    return told.str();
}
}

TEST(BattleWays, WhatLastsGoesAndStaysWithItsBearer) {
    TestBattle(); // the samples' tables
    // 11 ways with 4 states make 44 pairs, each with one battle played and one resumed.
    for (auto& way : ways()) {
        for (auto& state : states()) {
            SCOPED_TRACE(std::string(state.name) + ", and its bearer " + way.name);
            // Otherwise the first battle of this pair could find what the previous pair saved.
            BattleData::DeleteContinueData();
            Fight fight(state, way);
            // Declared outside the block, whose end closes the first battle before the second one
            // is built.
            std::string after;
            {
                TestBattle battle(fight.row, fight.setup);
                fight.play(battle, 2);
                auto& data = battle.data;
                auto onField = data.getFieldPlayerServantList();
                // Found by his uniqueId even after he left the field, for his equipment is checked
                // in each way.
                auto bearer = battle[BEARER];
                EXPECT_EQ(data.getServantIndex(false, BEARER) < 0, way.isGone);
                EXPECT_EQ(bearer->equipatk, SHARPNESS) << "his equipment stays with him";
                for (auto& card : data.draw_commandlist) {
                    auto owner = std::ranges::find(onField, card->uniqueId, [](auto& one) { return one->uniqueId; });
                    // ASSERT because the next line reads the owner; it ends the whole test, so
                    // later pairs aren't tried.
                    ASSERT_NE(owner, onField.end()) << "a card of " << card->uniqueId << ", who isn't there";
                    // After a shift or a transformation the uniqueId is the same but the svtId is
                    // new, so a card left from before shows up here.
                    EXPECT_EQ(card->svtId, (*owner)->getSvtId()) << "a card of the one that he was";
                }
                if (state.functions.empty()) EXPECT_EQ(data.IsFixedCommandData(), way.isHandFixed);
                for (auto& one : onField) {
                    // Sets, so a class skill that gives several buffs counts once. Comparing both
                    // ways finds skills left over from a former self as well as missing ones.
                    std::set<int32_t> mine, given;
                    for (auto& skill : one->getPassiveSkills())
                        if (skill->type == BattleSkillInfoData::TYPE::SERVANT_CLASS) mine.insert(skill->skillId());
                    for (auto& buff : one->BuffData()->getPassiveListDebug()) given.insert(buff->skillId);
                    EXPECT_EQ(given, mine) << "class skills of " << one->uniqueId << ", " << one->getSvtId();
                    // Compared by number: two active buffs with an aura need two entries in the
                    // list, even if they share one effect.
                    size_t lights = 0;
                    for (auto& buff : one->BuffData()->getActiveList()) lights += buff->auraEffectId > 0;
                    EXPECT_EQ(one->getAuraIdList().size(), lights) << one->uniqueId;
                    EXPECT_FALSE(one->BuffData()->checkAuraBuff()) << one->uniqueId;
                }
                after = lasts(battle);
                // Not asked of a bearer who remains, since his own state may still keep cards from
                // being dealt.
                if (way.isGone) EXPECT_FALSE(data.CheckDoNotSelectCommandCard()) << "in the next hand";
            }
            TestBattle resumed(fight.row, fight.setup);
            // No skill is used here, so what is compared can only come from what was saved.
            fight.play(resumed, 0);
            EXPECT_EQ(lasts(resumed), after) << "closed and resumed";
        }
    }
}
