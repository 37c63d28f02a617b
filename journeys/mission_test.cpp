// Missions: the banner that tells of them over any screen.
#include "journeys/journey.h"

namespace journeys {
TEST_F(Journey, ABannerTellsOfAMissionAndATapSendsItAway) {
    enterHub();
    tap("menuButton");
    tap("召喚");
    waitForScene("SummonScene");
    tap("singlePayBtn");
    tap("CommonConfirmDialog/DecideButton");
    auto goOn = [&] {
        if (sees("MissionNotifyComponent")) return true;
        if (!tapIfOpen("ServantStatusDialog/backBtnBgSprite")) tapAt({0, 0});
        return false;
    };
    waitUntil(goOn, "a banner", Line::current(), 120);
    wait(0.8);
    show("mission_banner");
    tap("MissionNotifyComponent");
    seeNoMore("MissionNotifyComponent");
}
}
