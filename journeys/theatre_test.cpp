// The short stories of the theatre, read by finger: what the text window, the log, choices, sounds and movies do, a short
// battle scene, and the staff roll at the end.
#include "journeys/hub.h"

namespace journeys {
struct Theatre : Journey {
    Hub hub{*this};
    void enter(int32_t spot, int32_t quest) {
        if (!sees("TerminalScene")) enterHub();
        hub.chooseBoard(52);
        hub.chooseBoard(53);
        hub.choosePlace(spot);
        hub.chooseQuest(quest);
        tap("開始");
    }
    // Taps on, takes the first answer each time, until that is seen.
    void readUntil(const std::string& what, Line line = Line::current()) {
        waitUntil(
            [&] {
                if (sees(what)) return true;
                if (!tapIfOpen("ScriptSelectRow") && canTouch("messageManager/touchPress")) tapAt({0, -200});
                return false;
            },
            what, line, 90);
    }
};

TEST_F(Theatre, TheDoorkeeperIsReadWithTheWindowPushedAside) {
    enter(5301, 5300001);
    see("星火劇場");
    show("theatre-1-title");
    readUntil("晚安");
    wait(1);
    show("theatre-2-speaker");
    drag({0, -200}, {0, -285}, 0.15);
    wait(0.8);
    show("theatre-3-aside");
    EXPECT_FALSE(canTouch("backLogButton"));
    tapAt({0, 0}); // brings it back
    wait(0.8);
    EXPECT_TRUE(canTouch("backLogButton"));
    pressBack(); // opens the log
    see("劇情回顧");
    pressBack();
    seeNoMore("劇情回顧");
    readUntil("ScriptSelectRow");
    show("theatre-4-choice");
    readUntil("艾蓮");
    show("theatre-5-plate");
    readUntil("menu");
    show("theatre-6-end");
    readUntil("點擊畫面繼續");
    hub.takeRewards();
}
}
