// From the hub over the map into a battle, and back with what it brought.
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
TEST_F(Journey, ABattleIsFoughtAndWon) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10001);
    hub.chooseQuest(1000001);
    tap("partyStartButton");
    skipStory();
    Fighter fighter(*this);
    fighter.useSkill(1, 1);
    fighter.aimAt(2);
    while (fighter.strikes()) {
    }
    ASSERT_TRUE(fighter.isWon());
    fighter.leave();
    waitForScene("TerminalScene");
    hub.takeRewards();
    see("QuestBoardListViewObject");
}
}
