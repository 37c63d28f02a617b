// A race's board and boost, with the looks that an event would bring.
#include "engine/scene/layout.h"
#include "engine/scene/test_parts.h"
#include "engine/view/label.h"
#include "game/assets/test_storage.h"
#include "game/hub/event_result_effects.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/quest/battle_outcome.h"
#include "game/userdata/test_player.h"

using namespace game;

namespace {
// Builds effects from small written layouts and checks what a race's board shows and how often a
// boost calls back. make() parses the layout, adds the tree to the world as a root and returns the
// component asked for, so the layout must name that component. Each test calls setUp() before it
// builds anything.
struct ResultEffects : StorageTest {
    template<class T> T& make(const std::string& layout) {
        return *world().addRoot(&buildTree(readLayout(layout, "Effect"), "Effect")).get<T>();
    }
};
}

TEST_F(ResultEffects, ARaceTellsTimesAndWhatWasLeftOfTheWay) {
    setUp();
    // Two goals, so the third team must show its distance although it has a time of 0.
    TestPlayer::rows(R"("mstConstant":[{"name":"RACE_TARGET_GOAL_RANK","value":2}])");
    auto& board = make<EventRaceResultEffect>("EventRaceResultEffect bgId=1\n");
    board.SetUp({{1, 3725, 0}, {2, 59, 0}, {3, 0, 1200}}, {});
    EXPECT_EQ(board.teamTimes[0].text(), "1:02:05");
    EXPECT_EQ(board.teamTimes[1].text(), "0:00:59");
    EXPECT_EQ(board.teamTimes[2].text(), "剩餘 1,200 公尺");
}

TEST_F(ResultEffects, ABoostTellsItsEndOnceAlsoWhenItIsTakenAway) {
    setUp();
    for (bool isTakenAway : {false, true}) {
        // The clip's name has to end in the grade that the row's script gets below, or play()
        // would find no clip to wait for.
        auto& effect =
            make<EventRaceBoostEffect>("EventRaceBoostEffect ClipPlayer\n  clips\n    EventRaceBoostEffect_2 1 Once\n"
                                       "      boostCntLb alpha 0 0  1 1\n");
        auto row = engine::make<QuestRacePointEntity>();
        row->script = Value::dictionary({{"grade", 2}});
        EventRaceBoostInfo boost;
        boost.addPoint = 30;
        int32_t ends = 0;
        // Turns false once the object is destroyed, which the reference cannot tell.
        Ptr<EventRaceBoostEffect> alive(&effect);
        effect.SetUpAndPlay(boost, row, {}, true, [&] { ++ends; });
        EXPECT_EQ(effect.boostCntLb->text(), "+30");
        // The clip is still running here, so the end must not have been told yet.
        frames(10);
        EXPECT_EQ(ends, 0);
        // Now destroyed() has to tell the end; in the other round the task does it after the clip,
        // and destroyed() must not add a second call.
        if (isTakenAway) engine::destroy(&effect.gameObject());
        frames(60);
        EXPECT_EQ(ends, 1);
        EXPECT_FALSE(alive);
    }
}
