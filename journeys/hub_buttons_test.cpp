// Every button of the hub leads somewhere, and from there back.
#include "journeys/hub.h"

namespace journeys {
TEST_F(Journey, EveryButtonOfTheHubLeadsBack) {
    std::string seen;
    enterHub();
    for (auto button :
         {"PlayerStatus/gift", "PlayerStatus/mission", "PlayerStatus/mApRecoverBtnSp", "PlayerStatus/masterFace",
          "PlayerStatus/expButton", "PlayerStatus/spellButton", "mEventItemEventBtn"}) {
        tap(button);
        wait(1);
        returnToHub();
    }
    std::string page;
    for (int32_t banner = 0; banner < 2; ++banner) { // each has a page of its own
        tap("TerminalBannerComponent");
        auto words = [&] { return read("webPage/scrollView/pageLabel") + read("LinkConfirmDialog/messageLabel"); };
        waitUntil([&] { return !words().empty(); }, "the banner's page");
        auto before = std::exchange(page, words());
        EXPECT_NE(page, before);
        returnToHub();
        drag({300, 130}, {120, 130}, 0.15);
        wait(0.8);
    }
    drag({300, 110}, {300, 250}); // the list follows a finger that begins on them, too
    wait(1);
    EXPECT_FALSE(canTouch("TerminalBannerComponent"));
    tap("PlayerStatus/spellButton");
    see("熄燈藏身");
    wait(0.5);
    show("hub-spells");
    tap("熄燈藏身"); // only told of
    wait(0.5);
    show("hub-spells-tapped");
    returnToHub();
    tap("PlayerStatus/expButton");
    EXPECT_NE(read("nextExpDialog/nextExpValLabel"), "");
    returnToHub();
    for (int32_t tap = 0; tap < 6; ++tap) { // each servant of the party, then none, and around again
        this->tap("mBtnColl");
        wait(3);
        seen += sees("UIStandFigureR") ? "x" : "-";
    }
    EXPECT_EQ(seen, "x-xx-x");
    for (auto screen : {"編隊", "召喚", "強化", "商店", "好友", "個人室", "最新故事", "星圖"}) {
        tap("menuButton");
        tap(screen);
        wait(1);
        auto leadsToTheHub = screen == std::string("最新故事") || screen == std::string("星圖");
        if (!leadsToTheHub) waitUntil([&] { return heading() == screen; }, "the heading " + std::string(screen));
        returnToHub();
    }
}

TEST_F(Journey, TheMenuLeadsUpFromWhereverHeIsInTheHub) {
    enterHub();
    Hub hub(*this);
    auto goUp = [this] {
        tap("menuButton");
        tap("星圖");
    };
    hub.chooseBoard(100);
    wait(2); // it fades in slowly
    goUp();
    hub.chooseBoard(100);
    hub.choosePlace(10001);
    goUp();
    hub.chooseBoard(9999);
    hub.chooseBoard(1002);
    goUp();
    hub.chooseBoard(100);
}

// The back key leads out of the game, when he means it.
TEST_F(Journey, TheBackKeyAsksInTheHubWhetherHeLeaves) {
    enterHub();
    for (int32_t i = 0; i < 2; ++i) {
        pressBack();
        see("要結束遊戲嗎？");
        wait(0.5);
        pressBack();
        seeNoMore("要結束遊戲嗎？");
        wait(0.5);
    }
    Hub(*this).chooseBoard(100);
    see("雪原的營地");
}
}
