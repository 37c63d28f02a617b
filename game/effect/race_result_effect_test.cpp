/*
 * Builds small effect trees in the world, hands them parameters and checks what their labels and
 * objects then show. The first test feeds a race effect from filled tables, once with a full list
 * and once with one that is too short. The second counts how often a callback comes while frames
 * pass.
 */
#include "engine/scene/layout.h"
#include "game/effect/common_effect_variants.h"
#include "game/effect/race_result_effect.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

struct EffectVariants : testing::Test {
    // The body of the destructor runs before the members go, so the world is emptied while the
    // tables still exist.
    ~EffectVariants() override { world().clear(); }
    TestTables tables;
    GameObject& scene = world().addRoot(new GameObject("scene"));
};

TEST_F(EffectVariants, ARacesEffectShowsWhatItsStoryWasStartedWith) {
    // Term 7 is the second entry of event 8, so the term switch is expected to choose the second
    // object.
    tables.fill<EventRaceMaster>(
        R"([{"eventId":8,"termId":4,"name":"first"},{"eventId":8,"termId":7,"name":"second"}])");
    tables.fill<EventPointGroupMaster>(R"([{"eventId":8,"groupId":3,"name":"Foxes"}])");
    // Indentation makes the tree, and the names after "=" wire the fields to objects in it.
    auto& effect =
        buildTree(readLayout("RaceResultEffectComponent parameterRecvComponentList=term,group,time,rank,terms\n"
                             "  term TermNameEffectSubComponent Label label=term\n"
                             "  group PointGroupNameEffectSubComponent Label label=group\n"
                             "  time LapTimeEffectSubComponent Label label=time\n"
                             "  rank RankObjectSwitchEffectSubComponent switchObjectList=r1,r2,r3\n"
                             "    r1\n    r2\n    r3\n"
                             "  terms TermObjectSwitchEffectSubComponent switchObjectList=t1,t2\n"
                             "    t1\n    t2\n",
                             "race"),
                  "race");
    effect.parent(&scene);
    auto shown = [&](const char* name) { return effect.find(name)->get<Label>()->text(); };
    auto on = [&](const char* name) { return effect.find(name)->isActive(); };
    auto param = make<RaceResultEffectParam>();
    // In the order of RaceResultParamIndex: event 8, term 7, group 3, rank 2 and a time of 754.
    param->parameterList = {8, 7, 3, 2, 754};
    // Rank 2 lies within the limit of 3, so the time itself is shown and not the text for none.
    tables.fill<ConstantMaster>(R"([{"name":"RACE_TARGET_GOAL_RANK","value":3}])");
    effect.get<RaceResultEffectComponent>()->SetParam(param);
    EXPECT_EQ(shown("term"), "second");
    EXPECT_EQ(shown("group"), "Foxes");
    // 754 seconds are 12 * 60 + 34.
    EXPECT_EQ(shown("time"), "00h12m34s");
    EXPECT_TRUE(!on("r1") && on("r2") && !on("r3"));
    EXPECT_TRUE(!on("t1") && on("t2"));

    // Only the event's id is left. This also shows that a second SetParam clears what the first
    // one displayed.
    param->parameterList.resize(1); // too short for anything
    effect.get<RaceResultEffectComponent>()->SetParam(param);
    // The joined texts are empty only if each of the three is.
    EXPECT_EQ(shown("term") + shown("group") + shown("time"), "");
    EXPECT_FALSE(on("r2") || on("t2"));
}

TEST_F(EffectVariants, SomebodyFarAwayIsToldReadyAlsoWithoutAPicture) {
    auto& effect = scene.addChild("far").add<CommunicationCharaEffectComponent>();
    int32_t ready = 0;
    auto param = make<CommunicationCharaEffectParam>();
    param->callback = [&] { ++ready; };
    effect.SetParam(param);
    // Ten frames leave time for a delayed call, and would also reveal one that is repeated in each
    // frame.
    for (int32_t i = 0; i < 10; ++i) world().frame(0.1);
    EXPECT_EQ(ready, 1);
}
