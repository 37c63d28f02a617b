// The hub in its longer ways: chapters in folders, quests of words alone, an event that ends meanwhile.
#include "game/hub/quest_after_action.h"
#include "game/masterdata/data_manager.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
TEST_F(Journey, AChapterInAFolderOpensAgainAndAgain) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(52);
    for (int32_t visit = 0; visit < 3; ++visit) {
        hub.chooseBoard(51);
        see("湖邊小屋");
        show("folder-map");
        hub.goBack();
    }
    hub.chooseBoard(51);
    hub.choosePlace(5101);
    hub.goBack();
    hub.goBack();
    hub.goBack();
    hub.chooseBoard(100);
    see("雪原的營地");
}

TEST_F(Journey, AQuestOfWordsChangesTheMap) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(52);
    hub.chooseBoard(51);
    hub.choosePlace(5101);
    hub.chooseQuest(5100001);
    show("words-1-question");
    tap("返回");
    hub.chooseQuest(5100001);
    tap("開始");
    wait(4);
    show("words-2-message");
    tapAt({0, -180});
    hub.takeRewards();
    see("舊燈塔"); // was not there before
    show("words-4-map");
    hub.choosePlace(5102);
    hub.goBack();
    hub.choosePlace(5102);
    hub.chooseQuest(5100002);
    tap("開始");
    skipStory();
    see("點擊畫面繼續");                               // an item
    while (!sees("ServantRewardAction/mCardParent")) { // until somebody new steps forward
        tapAt({300, 190});
        wait(0.5);
    }
    see("點擊畫面繼續");
    show("words-5-newcomer");
    tapAt({300, 190});
    see("原來，就是你啊。"); // what he has to say
    show("words-6-greeting");
    waitUntil(
        [&] {
            if (canTouch("messageManager/touchPress")) tapAt({0, -200});
            return sees("ServantStatusDialog");
        },
        "the newcomer's status");
    show("words-6-status");
    tap("ServantStatusDialog/backBtn");
    see("鋼鐵意志・燈塔"); // the story has strengthened somebody
    show("words-6-strengthened");
    wait(1);
    tapAt({0, 0});
    hub.chooseQuest(5100003);
    hub.chooseSupport();
    show("words-7-party");
    see("partyStartButton");
}

// The map stays in sight behind whoever speaks, and is the player's again afterwards.
TEST_F(Journey, AStoryIsToldOverTheMap) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(52);
    hub.chooseBoard(51);
    hub.choosePlace(5101);
    hub.chooseQuest(5100004);
    tap("開始");
    see("從湖的那一邊傳來的歌聲");
    show("over-the-map");
    EXPECT_TRUE(hub.showsPlace(5101));
    waitUntil(
        [&] {
            if (canTouch("messageManager/touchPress")) tapAt({0, -200});
            return canTouch("TitleInfo/backBtn");
        },
        "the end of the song");
    hub.goBack();
    hub.choosePlace(5101);
    hub.chooseQuest(5100004);
}

struct Watch : Journey {
    Hub hub{*this};
    void begin(int64_t hoursLater = 0) {
        enterHub();
        become([](server::Player& player) { haveWon(player, {5100001, 5100002}); });
        hub.chooseBoard(52);
        hub.chooseBoard(51);
        hub.choosePlace(5102);
        server.clockOffset(hoursLater * 3600);
        hub.chooseQuest(5100003);
        hub.chooseSupport();
        tap("partyStartButton");
    }
    void fight() {
        see("水裡的影子，比岸上的人多了三個。");
        wait(1);
        tapAt({0, -180});
        Fighter fighter(*this);
        while (fighter.strikes()) {
        }
        fighter.leave();
        see("從燈塔上看，湖原來是綠色的。");
        wait(1);
        show("watch-ends");
        tapAt({0, -180});
    }
};

// The map shows something before the battle, with nothing else on it, and speaks before and after.
TEST_F(Watch, BeginsAndEndsOnTheMap) {
    begin();
    waitUntil([&] { return canTouch("TerminalScene/QuestAfterAction"); }, "the lake, as the camera looks round");
    wait(0.5);
    show("watch-begins");
    EXPECT_FALSE(sees("spotLargeComponent"));
    for (auto thing : {"QuestBoardListViewObject", "menuButton", "PlayerStatus/gift", "TitleInfo/backBtn"})
        EXPECT_FALSE(canTouch(thing)) << thing;
    fight();
    hub.takeRewards();
    returnToHub();
    hub.chooseBoard(52);
    hub.chooseBoard(51);
    hub.choosePlace(5101);
}

// Before the story the map looks round: the chosen place stands among the others meanwhile.
TEST_F(Journey, AQuestBeginsWithALookAtTheMap) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(52);
    hub.chooseBoard(105);
    hub.choosePlace(10511);
    see("spotLargeComponent");
    hub.chooseQuest(1050001);
    tap("開始");
    seeNoMore("spotLargeComponent");
    EXPECT_TRUE(hub.showsPlace(10511));
    see("ScriptManager/skipButton");
}

// Midnight passes while he chooses his party. He fights and hears all that belongs to it, then the day begins; what he
// has won comes after that.
TEST_F(Watch, IsOverBeforeANewDayBegins) {
    begin(18);
    fight();
    see("新的一天開始了。\n重新登入，領取今天的獎勵吧。");
    tap("關閉");
    hub.takeRewards();
    returnToHub();
}

// While the player chooses a support the event ends: the hub begins anew, and all its ways are open.
TEST_F(Journey, AnEventEndsWhileThePartyIsChosen) {
    server.look([](server::World& world) { // the event opens with this quest
        auto played = json::parse(R"([{"questId":1000003,"clearNum":1,"questPhase":1,"status":32}])");
        world.sample("start").members().emplace_back("userQuest", played);
    });
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(101);
    hub.choosePlace(10010);
    hub.chooseQuest(1000010);
    waitForScene("FollowerScene");
    game::DataManager::updateJsonData(json::parse(
        R"({"replaced":{"mstEvent":[{"id":80001,"type":12,"name":"星之祭","endedAt":1,"finishedAt":1}]}})"));
    hub.goBack();
    hub.chooseBoard(100);
    hub.choosePlace(10004);
    hub.goBack();
    hub.goBack();
    hub.chooseBoard(52);
}

// Two explanations of one thing, at one moment: whoever has read the first knows it.
TEST_F(Journey, AMapExplainsTheSameThingOnlyOnce) {
    enterHub();
    become([](server::Player& player) { // the event opens with this quest
        haveWon(player, {1000003});
    });
    game::DataManager::updateJsonData(json::parse(R"({"updated":{"mstEventTutorial":[
        {"num":1,"eventId":80001,"flagType":9,"openType":1,"targetIds":["[101]"],"textJson":[{"text":"廣場在中間。"}]},
        {"num":2,"eventId":80001,"flagType":9,"openType":1,"textJson":[{"text":"這裡是祭典。"}]},
        {"num":1,"eventId":80001,"flagType":10,"openType":1,"textJson":[{"text":"小心腳下。"}]}]}})"));
    Hub hub(*this);
    hub.chooseBoard(101);
    see("廣場在中間。");
    wait(0.6);
    tap("tutorialNotificationMessage/mask");
    waitUntil(
        [&] {
            EXPECT_FALSE(sees("這裡是祭典。"));
            return sees("小心腳下。");
        },
        "what is new");
    wait(0.6);
    tap("tutorialNotificationMessage/mask");
    hub.choosePlace(10010);
}

// An event ends while he fights for it: what its map would have shown doesn't hold up any other.
TEST_F(Journey, AnEventEndsDuringItsBattle) {
    enterHub();
    become([](server::Player& player) { // the event opens with this quest
        haveWon(player, {1000003});
    });
    Hub hub(*this);
    hub.chooseBoard(101);
    hub.choosePlace(10010);
    hub.chooseQuest(1000010);
    hub.chooseSupport();
    tap("partyStartButton");
    tap("不使用並出發");
    Fighter fighter(*this);
    server.clockOffset(14 * 86400);
    while (fighter.strikes()) {
    }
    fighter.readUntil([&] { return sees("活動在戰鬥期間結束了。"); }, "the notice that it is over");
    show("event-ended");
    game::DataManager::updateJsonData(json::parse(
        R"({"replaced":{"mstEvent":[{"id":80001,"type":12,"name":"星之祭","endedAt":1,"finishedAt":1}]}})"));
    fighter.leave();
    returnToHub();
    EXPECT_FALSE(world().find<game::QuestAfterAction>()->IsActiveCommand());
    hub.chooseBoard(100);
    hub.choosePlace(10004);
    hub.goBack();
    hub.choosePlace(10004);
}
}
