// What an effect's numbers mean, and what a charge raises.
#include "game/masterdata/tables/battle/data_vals.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;
using FUNC = FuncList::TYPE;
using VALS = DataVals::TYPE;

// Binds by kind alone: no function row is attached and no dependents are made, so these tests need
// no tables.
static Ref<DataVals> bound(const char* text, FUNC kind) {
    auto vals = make<DataVals>(text);
    vals->SetType(kind);
    return vals;
}

// Each case lists the names that must be present with their values and those that must be missing.
// Named items take up a place too: in [Value:5,Value:7,9] the 9 is third and becomes Target.
TEST(DataVals, NumbersTakeTheirMeaningFromTheFunction) {
    struct Case {
        const char* text;
        FUNC kind;
        std::vector<std::pair<VALS, int32_t>> has;
        std::vector<VALS> lacks;
    } cases[] = {
        {"[1000,3,-1,200,ShowState:1,AddIndividualty:300/301]",
         FUNC::ADD_STATE,
         {{VALS::Rate, 1000},
          {VALS::Turn, 3},
          {VALS::Count, -1},
          {VALS::Value, 200},
          {VALS::ShowState, 1},
          {VALS::AddIndividualty, 0}},
         {VALS::UseRate, VALS::Value2}},
        {"[1000,3,-1,200]", FUNC::SUB_STATE, {{VALS::Rate, 1000}, {VALS::Value, 3}, {VALS::Value2, -1}}, {VALS::Turn}},
        {"[1000,2,0,5,900,7]", FUNC::ADD_STATE_SHORT, {{VALS::UseRate, 900}, {VALS::Value2, 7}}, {}},
        {"[500,1500,8,30]", FUNC::DAMAGE_NP_RARE, {{VALS::Target, 8}, {VALS::Correction, 30}}, {}},
        {"[500,1500,8,30]", FUNC::DAMAGE_NP, {{VALS::Target, 8}}, {VALS::Correction}},
        {"[,1000,5]", FUNC::GAIN_NP, {{VALS::Value, 1000}, {VALS::Target, 5}}, {VALS::Rate}}, // an empty item counts
        {"[Value:5,Value:7,9]", FUNC::GAIN_NP, {{VALS::Value, 5}, {VALS::Target, 9}}, {}},    // the first stays
        {"[1000,value:3,Turn:4:5,junk,99999999999]", FUNC::NONE, {{VALS::Turn, 4}}, {VALS::Value, VALS::Target}},
        {"[]", FUNC::ADD_STATE, {}, {VALS::Rate}},
        {"", FUNC::ADD_STATE, {}, {VALS::Rate}},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.text);
        auto vals = bound(c.text, c.kind);
        vals->SetType(c.kind); // reading again changes nothing
        // Presence is checked apart from the number because AddIndividualty:300/301 is present and
        // yet reads as 0. Of Turn:4:5 only the 4 is used.
        for (auto [name, value] : c.has) {
            EXPECT_TRUE(vals->isParam(name)) << int32_t(name);
            EXPECT_EQ(vals->GetParam(name), value) << int32_t(name);
        }
        // A value of 0 would not prove absence, so isParam is asked. The misspelt value:3 and the
        // number too large for 32 bits must leave no trace.
        for (auto name : c.lacks) EXPECT_FALSE(vals->isParam(name)) << int32_t(name);
    }
}

TEST(DataVals, ListsOfIds) {
    auto ids = [](const char* text) { return bound(text, FUNC::NONE)->GetTargetList(); };
    // An unreadable id becomes 0 and keeps its place in the list.
    EXPECT_EQ(ids("[TargetList:1/2/x]"), (List<int32_t>{1, 2, 0}));
    EXPECT_EQ(ids("[TargetList:4]"), List<int32_t>{4});
    // A lone 0 names no id, so the list is absent, just as when TargetList is not given at all.
    EXPECT_FALSE(ids("[TargetList:0]"));
    EXPECT_FALSE(ids("[1000]"));
    EXPECT_TRUE(bound("[AddIndividualty:300/301]", FUNC::NONE)->IsAddIndividualty());
    EXPECT_FALSE(bound("[AddIndividualty:0]", FUNC::NONE)->IsAddIndividualty());
    EXPECT_EQ(bound("[AddIndividualty:300/301]", FUNC::NONE)->GetStrParam(VALS::AddIndividualty), "300/301");
}

TEST(DataVals, CriticalStarsAsTrigger) {
    // Without StarHigher the need is -1, which even 0 stars meet.
    EXPECT_TRUE(bound("[1000]", FUNC::NONE)->CheckFunctionTriggerStar(0));
    // A given 0 is told apart from the -1 of a missing entry, although 0 stars satisfy both.
    EXPECT_EQ(bound("[StarHigher:0]", FUNC::NONE)->GetFunctionTriggerStarNum(), 0);
    EXPECT_FALSE(bound("[StarHigher:10]", FUNC::NONE)->CheckFunctionTriggerStar(9));
    // The limit itself is enough: 10 stars pass for 10.
    EXPECT_TRUE(bound("[StarHigher:10]", FUNC::NONE)->CheckFunctionTriggerStar(10));
}

TEST(DataVals, ActSetIsKnownBeforeTheKind) {
    auto vals = make<DataVals>("[1000,5,ActSet:2,ActSetWeight:30]");
    // No SetType has run, so only the two named values are read.
    vals->loadActSet();
    EXPECT_TRUE(vals->checkActSet());
    EXPECT_EQ(vals->getActSetWeight(), 30);
    // The leading 1000 has no meaning until a kind is known.
    EXPECT_FALSE(vals->isParam(VALS::Rate));
}

// A function that uses others: their numbers are cut out of its own.
TEST(DataVals, DependentFunctions) {
    TestTables tables;
    // There is deliberately no row for 99, to show that a dependent without a function is left
    // out.
    auto& functions = tables.fill<FunctionMaster>(R"([{"id":77,"funcType":7,"targetType":3},{"id":78,"funcType":1}])");
    auto text = "[1000,5,DependFuncId1:[77],DependFuncVals1:[1000,20],DependFuncId2:[99],DependFuncVals2:[1],"
                "DependFuncId3:[78],DependFuncVals3:[900,2,-1,40],DependFuncId5:[77],DependFuncVals5:[1]]";
    auto vals = make<DataVals>(text);
    // Starting above 0 shows that numbering goes on from the caller's index.
    int32_t index = 4;
    // Has to run before SetType, which then reads only the function's own numbers.
    vals->SetDependDataVals(functions, index);
    vals->SetType(functions.getEntityFromId(77), index);
    // Two dependents were made, with indexes 4 and 5; the function itself was bound with 6, behind
    // them.
    EXPECT_EQ(index, 6);
    EXPECT_EQ(vals->GetDependFuncIdArray(), (List<int32_t>{77, 78})); // 99 has no row; after a gap none are read
    // The function's own second number, not the 20 of its first dependent.
    EXPECT_EQ(vals->GetValue(), 5);
    auto dependents = vals->DependDataValsList();
    EXPECT_EQ(dependents[0]->GetValue(), 20);
    EXPECT_EQ(dependents[0]->targetType, Target::TYPE::PT_ALL);
    // Function 78 adds a state, so its fourth number is the Value; for 77 it was the second.
    EXPECT_EQ(dependents[1]->GetValue(), 40);
    EXPECT_EQ(dependents[1]->funcIndex, 5);
    EXPECT_EQ(vals->GetDependDataValsArray({FUNC::ADD_STATE}).size(), 1u);
    // Without dependents the list is absent, not empty.
    EXPECT_FALSE(make<DataVals>("[1000]")->DependDataValsList());
}

TEST(DataVals, WhatAChargeRaises) {
    TestTables tables;
    auto& functions = tables.fill<FunctionMaster>(R"([{"id":77,"funcType":7}])");
    auto read = [&](const char* text) {
        auto vals = make<DataVals>(text);
        // Leaves the strings whole, which the second binding further down depends on.
        vals->SetTempType(functions, FUNC::DAMAGE_NP_INDIVIDUAL);
        return vals;
    };
    // The two strings differ in the fourth number, Correction, and in the dependent's Value.
    auto base = read("[1000,500,8,100,DependFuncId1:[77],DependFuncVals1:[1000,20]]");
    auto charged = read("[1000,500,8,150,DependFuncId1:[77],DependFuncVals1:[1000,30]]");
    // Compared with itself nothing differs, so the result is false.
    EXPECT_FALSE(base->CheckOverCharge(*base));
    EXPECT_TRUE(charged->CheckOverCharge(*base));
    // Only 100 against 150 differs, so no other bit may be set; the dependent's change does not
    // show up here.
    EXPECT_EQ(charged->overChargeState, DataVals::OverChargeState::CORRECTION);
    // Compares the dependents' 20 and 30 and remembers the difference for place 0.
    charged->SetDependOverChargeFlag(base->DependDataValsList());

    int32_t index = 0; // bound again for the action, the dependents know
    charged->SetDependDataVals(functions, index);
    // This is a new dependent made by the second binding, so its mark can only come from the
    // remembered flag.
    EXPECT_TRUE(charged->DependDataValsList()[0]->isOverCharge());
    // An absent list ends the comparison early, so no flag is stored and place 0 reads as false.
    base->SetDependOverChargeFlag({});
    EXPECT_FALSE(base->IsDependOverCharge(0));
}
