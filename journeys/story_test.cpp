// A story as a player reads it: page by page, with a choice, its log, and the way past it into the battle.
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
TEST_F(Journey, AStoryIsReadWithAChoice) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10001);
    hub.chooseQuest(1000001);
    hub.chooseSupport();
    tap("partyStartButton");
    see("雪停了");
    show("story-1-text");
    waitUntil(
        [&] {
            if (canTouch("ScriptSelectRow")) return true;
            if (canTouch("messageManager/touchPress")) tapAt({0, -200});
            return false;
        },
        "the choice");
    show("story-2-choice");
    tap("ScriptSelectRow");
    seeNoMore("ScriptSelectRow");
    see("艾蓮");
    show("story-3-answer");
    tap("backLogButton");
    see("劇情回顧");
    show("story-4-log");
    float rests = placeOf(*find("backLogDialog/page")).y;
    for (float way : {-200.0f, 200.0f}) { // what is short rests in one place
        drag({0, 0}, {0, way});
        wait(1);
        EXPECT_EQ(placeOf(*find("backLogDialog/page")).y, rests) << way;
    }
    tap("backLogDialog/CloseButton");
    tap("backLogButton");
    pressBack();
    seeNoMore("劇情回顧");
    tap("ScriptManager/skipButton");
    tap("ScriptSkipDialog/CancelButton");
    skipStory();
    Fighter fighter(*this);
    EXPECT_TRUE(fighter.isMyTurn());
}

// What a companion tells leads from the folder to its place on the map.
TEST_F(Journey, ACompanionTellsHisOwnStory) {
    enterHub();
    become([](server::Player& player) { haveWon(player, {1000001, 1000002, 1000003}); });
    Hub hub(*this);
    hub.chooseBoard(9999);
    hub.chooseBoard(1003);
    hub.chooseQuest(5500001);
    see("山麓村莊");
    hub.chooseQuest(5500001);
    see("北境劍客與姊姊的劍");
    tap("開始");
    skipStory();
    hub.takeRewards();
    see("選單");
}
// One that a quest has opened is told of, and the list comes with it.
TEST_F(Journey, ANewStoryIsToldOfAndLeadsToItsPlace) {
    enterHub();
    become([](server::Player& player) { haveWon(player, {1000001, 1000002}); });
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10008);
    hub.chooseQuest(1000008);
    hub.chooseSupport();
    tap("partyStartButton");
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    fighter.leave();
    hub.takeRewards();
    see("「爐灶裡的火」");
    wait(0.5);
    show("story-opened");
    tap("前往故事");
    see("「蒼槍騎士」的羈絆等級達到2後開放"); // another's
    wait(1);
    show("story-list");
    hub.chooseQuest(5500003);
    see("古橋");
    wait(1);
    show("story-place");
    hub.chooseQuest(5500003);
    tap("開始");
    skipStory();
    hub.takeRewards();
    see("古橋");
    EXPECT_FALSE(sees("爐灶裡的火"));
}
}
