// What a quest leads to, from its board to what opens next.
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
// Whoever wins is told what came of it, once.
TEST_F(Journey, AVictoryIsFollowedByItsStory) {
    enterHub();
    Hub hub(*this);
    ASSERT_TRUE(hub.startFirstQuest());
    skipStory();
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    fighter.readResults();
    see("影子散去");
    show("after-1-story");
    skipStory();
    hub.takeRewards();
    returnToHub();
}
}
