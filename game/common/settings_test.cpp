/*
 * Checks that a given setting is read, that an absent one throws, and that set() supplies it
 * afterwards.
 */
#include "game/common/settings.h"
#include <gtest/gtest.h>

using namespace game;

TEST(Settings, AMissingOneIsAFailure) {
    EXPECT_EQ(settings::number("screen.width"), 1024);
    EXPECT_THROW(settings::text("screen.nothing"), engine::MissingThing);
    // Stays set for the rest of the process, so other tests would see it too.
    settings::set("screen.nothing", "now");
    EXPECT_EQ(settings::text("screen.nothing"), "now");
}
