/*
 * Plays a story whose speaker cannot load, and expects that this does not set isExit.
 */
#include "game/story/test_story.h"

using namespace game;

struct FarSpeakers : StoryTest {};

TEST_F(FarSpeakers, AStoryGoesOnWithoutThem) { // nothing is downloaded here
    play("[communicationChara 1001002 1]\n[communicationCharaFace "
         "2]\n[communicationCharaStop]\n[end]\n");
    frames(2);
    EXPECT_EQ(isExit, false);
    takeLog();
}
