// Boards and maps: what a quest gives, the way into a place and back, a chapter that is nearly done, seen near and
// whole.
#include "engine/view/input.h"
#include "game/hub/map_camera.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
TEST_F(Journey, WhomHeMetAndWhatHeFoundIsKnownAfterwards) {
    enterHub();
    become([](server::Player& player) { haveWon(player, {1000001, 1000002, 1000003, 1000004}); });
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10008);
    tap("mQuestInfoBtn");
    tap("tabR");
    see("？？？");
    tap("window/close");
    hub.chooseQuest(1000008);
    hub.chooseSupport();
    tap("partyStartButton");
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    fighter.leave();
    hub.takeRewards();
    tap("關閉"); // he is told of a new story
    tap("mQuestInfoBtn");
    tap("tabR");
    see("骸骨劍士");
    show("quest-enemies");
}

TEST_F(Journey, AQuestIsLookedAtAndLeft) {
    enterHub();
    Hub hub(*this);
    show("boards");
    hub.chooseBoard(9999);
    show("boards-gate");
    hub.chooseBoard(1002);
    see("QuestBoardListViewObject");
    wait(1);
    show("boards-quests");
    for (int32_t visit = 0; visit < 2; ++visit) {
        tap("mQuestInfoBtn");
        see("mQuestInfoShowing");
        show("boards-information");
        visit ? pressBack() : tap("mQuestInfoBtn"); // one step: the board stays
        seeNoMore("mQuestInfoShowing");
        wait(0.6); // it slides out
    }
    hub.chooseQuest(1002001);
    waitForScene("FollowerScene");
    hub.goBack();
    waitForScene("TerminalScene");
    hub.chooseQuest(1002001); // the same list, where he left it
    waitForScene("FollowerScene");
    wait(0.6);
    pressBack();
    waitForScene("TerminalScene");
    returnToHub();
    hub.chooseBoard(100);
    see("雪原的營地");
}

TEST_F(Journey, AMapIsMovedAndItsPlacesAreVisited) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003, 1000004, 1000005, 1000006});
        brightenLamp(player, 48);
    });
    Hub hub(*this);
    hub.chooseBoard(100);
    see("黑龍的山頂"); // the newest place
    wait(1);
    show("map");
    for (auto place : all("SrcSpotBasePrefab")) // a finger reaches it where it is seen
        EXPECT_LT(glm::distance(placeOf(*place), placeOf(*place->find("mcSpotSprite"))), 1) << place->path();
    auto& zoom = world().find<game::MapCamera>()->Zoom();
    auto near = zoom.GetZoomSize();
    pinch(400, 60);
    wait(1);
    EXPECT_GT(zoom.GetZoomSize(), near);
    for (auto place : {"古橋", "山麓村莊", "岩之門", "風之懸崖"}) EXPECT_TRUE(canTouch(place)) << place;
    show("map-whole");
    auto before = placeOf(*find("岩之門"));
    drag({100, 0}, {-60, 40});
    wait(1.5);
    EXPECT_NE(placeOf(*find("岩之門")), before);
    for (auto window : {"PlayerStatus/expButton", "PlayerStatus/spellButton", "PlayerStatus/mission"}) {
        tap(window);
        wait(1);
        before = placeOf(*find("岩之門"));
        drag({100, 0}, {-60, 40}); // what lies behind a window rests
        wait(1);
        EXPECT_EQ(placeOf(*find("岩之門")), before) << window;
        pressBack();
        wait(1);
    }
    hub.choosePlace(10004);
    wait(0.6);
    tapTwice("TitleInfo/backBtn", {}, 0.2); // one step: the map stays
    hub.choosePlace(10007);
    see("QuestBoardListViewObject/mTitleLevelLb");
    EXPECT_EQ(read("QuestBoardListViewObject/mCostLb1"), "9");
    EXPECT_EQ(read("QuestBoardListViewObject/mTitleLevelLb"), "48");
    hub.chooseQuest(1000007);
    waitForScene("FollowerScene");
    hub.goBack();
    hub.chooseQuest(1000007);
    returnToHub();
}

// He doesn't wait for what a quest changes on its map: the next map is open all the same.
TEST_F(Journey, AMapIsLeftWhileItChanges) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(52);
    hub.chooseBoard(51);
    hub.choosePlace(5101);
    hub.chooseQuest(5100001);
    tap("開始");
    wait(4);
    tapAt({0, -180});
    hub.takeRewards();
    for (int32_t i = 0; i < 6; ++i) {
        pressBack();
        wait(0.2);
    }
    returnToHub();
    hub.chooseBoard(100);
    hub.choosePlace(10001);
    hub.chooseQuest(1000001);
}
}
