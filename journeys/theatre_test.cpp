// The short stories of the theatre, read by finger: what the text window, the log, choices, sounds and movies do, a
// short battle scene, and the staff roll at the end.
#include "engine/core/world.h"
#include "engine/view/label.h"
#include "journeys/hub.h"

namespace journeys {
struct Theatre : Journey {
    Hub hub{*this};
    void enterBefore(int32_t quest) { // who has come so far
        enterHub();
        std::vector<int64_t> won;
        for (int32_t earlier = 5300001; earlier < std::min(quest, 5300005); ++earlier) won.push_back(earlier);
        if (!won.empty()) become([&](server::Player& player) { haveWon(player, won); });
        hub.chooseBoard(52);
        hub.chooseBoard(53);
    }
    void enter() { enterBefore(0); }
    void enter(int32_t spot, int32_t quest) {
        enterBefore(quest);
        hub.choosePlace(spot);
        hub.chooseQuest(quest);
        tap("開始");
    }
    // Taps on, takes the first answer each time, until that is seen.
    void readUntil(const std::string& what, Line line = Line::current()) {
        for (int32_t page = 0; page < 200 && !sees(what); ++page) {
            waitUntil(
                [&] { return sees(what) || canTouch("ScriptSelectRow") || canTouch("messageManager/touchPress"); },
                what, line, 60);
            if (!sees(what) && !tapIfOpen("ScriptSelectRow")) tapAt({0, -200});
        }
        see(what, line);
    }
};

TEST_F(Theatre, TheDoorkeeperIsReadWithTheWindowPushedAside) {
    enter(); // the theatre opens with him
    see("每年只開一夜的戲");
    EXPECT_FALSE(sees("messageManager/foot")) << "a page without a frame has nothing of it";
    show("theatre-1-title");
    readUntil("晚安");
    wait(1);
    EXPECT_TRUE(sees("messageManager/foot"));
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
    readUntil("TerminalScene");
    hub.choosePlace(5301);
    hub.chooseQuest(5300001); // he may be met again
    tap("開始");
    see("每年只開一夜的戲");
}

TEST_F(Theatre, VoicesOfTheOrchestraAreHeardAgainInTheLog) {
    enter(5302, 5300002);
    readUntil("觀星者");
    wait(1);
    tapAt({0, -200});
    readUntil("ScriptSelectRow");
    tap("backLogButton");
    wait(0.5);
    show("theatre-7-log");
    tap("ScriptLogVoice");
    wait(0.3);
    show("theatre-8-heard");
    EXPECT_TRUE(sees("playVoiceEffect"));
    tap("ScriptLogVoice"); // stops it
    wait(0.1);
    EXPECT_FALSE(sees("playVoiceEffect"));
    tapAt({0, 0}); // anywhere else
    seeNoMore("劇情回顧");
    readUntil("點擊畫面繼續");
    hub.takeRewards();
}

TEST_F(Theatre, ThePremiereComesFromTheServer) {
    enterBefore(5300006);
    hub.choosePlace(5302);
    see("mLabelSubSectionNumLb");
    EXPECT_EQ(read("mLabelSubSectionNumLb"), "二"); // the theatre's own way to count
    hub.chooseQuest(5300006);
    see("下載影片");
    wait(0.5);
    show("theatre-premiere");
    tap("播放");
    see("CRIMoviePlayer");
    wait(3);
    show("theatre-premiere-film");
    see("燈亮了。");
    skipStory();
    for (auto reward : {"獲得", "獲得 友情點數 +200", "獲得 指揮官經驗值 +100"}) {
        see(reward);
        see("點擊畫面繼續");
        showNow("theatre-premiere-reward");
        tapAt({300, 190});
    }
    see("要把影片資料留在裝置上嗎？");
    wait(0.5);
    show("theatre-premiere-kept");
    tap("保留");
    hub.chooseQuest(5300006);
    see("播放影片"); // it is there
    tap("播放");
    see("CRIMoviePlayer");
    see("燈亮了。");
    skipStory();
    tap("刪除");
    hub.chooseQuest(5300006);
    see("下載影片");
    tap("取消");
    returnToHub();
}

TEST_F(Theatre, TheRehearsalHasAMovieAndAFight) {
    enter(5303, 5300003);
    readUntil("CRIMoviePlayer");
    wait(2);
    show("theatre-9-movie");
    readUntil("火光升起來的時候");
    wait(1.5);
    EXPECT_TRUE(sees("CRIMoviePlayer") && canTouch("messageManager/touchPress")); // who reads on needn't wait for it
    readUntil("排練結束後");
    tap("關閉");
    readUntil("BattleDemoRootComponent");
    see("talkText");
    EXPECT_FALSE(sees("fadeBlackObject"));                         // nothing lies over the fighters
    for (auto moment : {"1", "2", "3", "4", "5", "6", "7", "8"}) { // the fighters warm up
        wait(1.2);
        show("theatre-10-fight-" + std::string(moment));
    }
    readUntil("點擊畫面繼續");
    hub.takeRewards();
}

// The game is killed at every page. Each time the story goes on there, past all that was answered, tapped or read.
struct LeftStory : Theatre {
    std::string nextPage() { // empty: the story is over
        std::string told;
        auto begun = world().clock.time;
        waitUntil(
            [&] {
                if (sees("TerminalScene") || sees("BattleDemoRootComponent")) return true;
                if (tapIfOpen("關閉") || tapIfOpen("ScriptSelectRow")) wait(1.5);
                if (!sees("nextTouchRootObject")) {
                    if (world().clock.time > begun + 6) tapAt({0, -200}); // a scene that goes on until then
                    return false;
                }
                for (auto text : find("messageScroll")->allBelow<engine::Label>()) told += text->text();
                return !told.empty();
            },
            "the next page");
        return told;
    }
    void read() {
        see("messageManager/touchPress");
        for (auto page = nextPage(); !page.empty(); page = nextPage()) {
            killAndRestart();
            tap("TitleScene/tapArea");
            tap("從中斷處繼續");
            EXPECT_EQ(nextPage(), page);
            seeNoMore("CRIMoviePlayer"); // a tap would end the movie behind the words instead
            wait(0.4);                   // and one right after the last letter was meant for the letters
            tapAt({0, -200});
            wait(0.5);
        }
    }
};
TEST_F(LeftStory, WithChoices) {
    enter();
    read();
    hub.choosePlace(5301);
}
TEST_F(LeftStory, WithScenesAndANotice) {
    enter(5303, 5300003);
    read();
}

TEST_F(Theatre, TheLastActEndsWithTheStaffRoll) {
    enter(5303, 5300004);
    readUntil("EndrolRootComponent");
    for (int32_t i = 0; i < 4; ++i) {
        wait(3);
        show("theatre-11-roll" + std::to_string(i));
    }
    tapAt({0, 0});
    tap("繼續觀看");
    wait(0.5);
    tapAt({0, 0});
    tap("略過");
    readUntil("謝幕"); // the chapter is over
    readUntil("明年的今天");
    readUntil("勳章");
    hub.takeRewards();
    readUntil("點擊畫面繼續");
    hub.takeRewards();
}

TEST_F(Theatre, AGuestSignsWithANewName) {
    enter(5301, 5300005);
    readUntil("UserNameEntryComponent");
    tap("entryNameInput");
    type("晨星");
    show("theatre-12-name");
    tap("confirmBtn");
    tap("CommonConfirmDialog/DecideButton");
    readUntil("守門人");
    wait(1.5);
    show("theatre-13-signed");
    readUntil("點擊畫面繼續");
    hub.takeRewards();
}
}
