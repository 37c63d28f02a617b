/*
 * Opens the summoning screen from the menu, taps through whatever follows a draw until the summon
 * button is in sight, and closes the result.
 */
#pragma once
// Whoever draws new companions.
#include "journeys/journey.h"

namespace journeys {
struct Summoner : virtual Journey {
    void openSummons() {
        tap("menuButton");
        tap("召喚");
        waitForScene("SummonScene");
    }
    void watchWhoCame() { // skips what may be skipped
        // The count stops an endless show: at 200 taps ASSERT_LT leaves this method.
        for (int32_t taps = 0; !sees("summonBtn"); ++taps) {
            ASSERT_LT(taps, 200);
            if (!tapIfOpen("ServantStatusDialog/backBtnBgSprite") && !tapIfOpen("storyOpenDialog/CloseButton") &&
                !tapIfOpen("skipButton"))
                tapAt({0, 0});
            wait(0.3);
        }
    }
    void leaveResult() {
        tap("TitleInfo/backBtnBgSprite");
        seeNoMore("summonBtn");
        see("summonBannerInfo");
    }
};
}
