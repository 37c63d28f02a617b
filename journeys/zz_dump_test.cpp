/*
 * Walks from the hub through the main screens and prints the texts and bar levels that each one
 * shows, under the path of the object that bears them. Each tour of a menu screen ends with a
 * return to the hub, because the next taps start from there. The last part runs on without
 * returning: board, place, quest, support, party and at last a servant's status.
 */
#include "engine/view/label.h"
#include "engine/view/bars.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
namespace journeys {
struct Zz : Journey {
    void dump(const char* name) {
        wait(1.2);
        show(name);
        printf("=== %s: heading %s\n", name, heading().c_str());
        // Goes over a list of its own, so a change to the world's roots doesn't disturb the loop.
        for (auto root : std::vector(world().roots())) {
            for (auto label : root->allBelow<engine::Label>(false))
                if (label->isVisible() && !label->text().empty() && label->gameObject().isShown()) printf("%s: %s\n", label->gameObject().path().c_str(), label->text().c_str());
            for (auto bar : root->allBelow<engine::ProgressBar>(false))
                if (bar->gameObject().isShown()) printf("%s = %.2f\n", bar->gameObject().path().c_str(), fullness(bar->gameObject()));
        }
    }
};
TEST_F(Zz, Screens) {
    enterHub();
    dump("hub");
    // The guide's dialog may or may not come up, so it is put away only when it is seen.
    tap("PlayerStatus/mission"); see("MissionListViewObject"); wait(1); if (sees("TutorialBigDialog")) pressBack();
    tap("每日"); dump("missions");
    returnToHub();
    tap("PlayerStatus/gift"); dump("gifts"); returnToHub();
    tap("PlayerStatus/masterFace"); dump("profile"); returnToHub();
    tap("menuButton"); tap("商店"); waitForScene("ShopScene"); dump("shop"); returnToHub();
    tap("menuButton"); tap("召喚"); waitForScene("SummonScene"); dump("summon"); returnToHub();
    tap("menuButton"); tap("好友"); waitForScene("FriendScene"); dump("friends"); returnToHub();
    tap("menuButton"); tap("強化"); waitForScene("CombineScene"); dump("growth"); returnToHub();
    tap("menuButton"); tap("編隊"); waitForScene("FormationScene"); dump("formation"); returnToHub();
    Hub hub(*this);
    hub.chooseBoard(100); hub.choosePlace(10001); dump("quests"); hub.chooseQuest(1000001);
    waitForScene("FollowerScene"); dump("supports"); hub.chooseSupport(); dump("party");
    tap("調整編成"); dump("party-edit"); 
    hold("place1/touchServant"); see("ServantStatusDialog/statusButton"); dump("status"); 
}
}
