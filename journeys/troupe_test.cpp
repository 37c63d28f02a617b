// The troupe's plays, read from the first line to the last: figures, pictures, effects and cameras of stories come, and
// each play leads back to its list.
#include "journeys/hub.h"

namespace journeys {
TEST_F(Journey, TheTroupePlaysItsPieces) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(9999);
    hub.chooseBoard(93);
    for (int32_t act = 1; act <= 5; ++act) {
        auto name = "troupe-" + std::to_string(act);
        hub.chooseQuest(93000000 + act);
        tap("開始");
        see("messageManager/touchPress");
        show(name);
        waitUntil(
            [&] {
                if (canTouch("messageManager/touchPress")) tapAt({0, -200});
                return canTouch("QuestBoardListViewObject") || sees("點擊畫面繼續");
            },
            name, Line::current(), 180);
        if (sees("點擊畫面繼續")) hub.takeRewards();
    }
}
}
