// The world behind the hub's list: the player turns it, and goes through it into a chapter and back.
#include "engine/device/preferences.h"
#include "game/hub/earth_core.h"
#include "journeys/hub.h"

namespace journeys {
struct Globe : Journey {
    static game::BaseCore& globe() { return *Ptr<game::BaseCore>(world().find<game::EarthCore>()); }
    float turnedWithin(double seconds) { // degrees
        auto before = globe().gameObject().rotation();
        wait(seconds);
        return glm::degrees(glm::angle(globe().gameObject().rotation() * glm::inverse(before)));
    }
    void dismissServant() {
        for (int32_t taps = 0; sees("UIStandFigureR"); ++taps) {
            if (taps > 6) fail("the servants stay");
            tap("mBtnColl");
            wait(1.5);
        }
    }
};

TEST_F(Globe, TurnsUnderTheFinger) {
    enterHub();
    wait(1);
    show("globe-beside");
    auto beside = globe().mEarthRoot->position();
    dismissServant();
    EXPECT_NE(globe().mEarthRoot->position(), beside); // it comes nearer
    EXPECT_LT(turnedWithin(0.5), 10);
    show("globe-near");
    drag({-300, 40}, {-120, 40}, 0.3);
    EXPECT_GT(turnedWithin(0.2), 5); // and goes on when he lets go
    EXPECT_FALSE(sees("UIStandFigureR"));
    show("globe-turned");
    wait(1);
    tap("mBtnColl");
    see("UIStandFigureR");
}

TEST_F(Globe, LeadsIntoAChapterAndOut) {
    enterHub();
    dismissServant();
    Hub hub(*this);
    for (int32_t visit = 0; visit < 2; ++visit) {
        hub.chooseBoard(100);
        for (int32_t part = 0; part < 4; ++part) {
            showNow("globe-in" + std::to_string(part));
            wait(0.3);
        }
        see("雪原的營地");
        wait(1);
        pressBack();
        for (int32_t part = 0; part < 6; ++part) {
            showNow("globe-out" + std::to_string(part));
            wait(0.3);
        }
        see("QuestBoardListViewObject");
        EXPECT_LT(globe().mEarthRoot->localScale().x, 1.1f);
    }
}

// Later the story plays among the stars, and the world has another shape.
TEST_F(Globe, BecomesALanternOfStars) {
    enterHub();
    Preferences::plain().setInt("UIChangeType", 1);
    restart();
    comeBack();
    dismissServant();
    show("lantern");
    Hub(*this).chooseBoard(100);
    see("雪原的營地");
    returnToHub();
}
}
