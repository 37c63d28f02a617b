// What the player's room keeps: stories that are told again.
#include "engine/view/label.h"
#include "game/sound/sound_manager.h"
#include "journeys/journey.h"
#include "server/player.h"

namespace journeys {
struct Archive : Journey {
    void played(std::initializer_list<int64_t> quests) {
        become([=](server::Player& player) { haveWon(player, quests); });
    }
    void enterArchive() {
        tap("menuButton");
        tap("個人室");
        waitForScene("MyRoomScene");
        tap("資料室");
        see("主線劇情");
        wait(0.5);
    }
    void hearToItsEnd(const std::string& record) { // the player reads on until he is back
        tap(record);
        see("ScriptManager/skipButton");
        wait(1);
        show("told_" + record);
        skipAll(record);
    }
    void watch(const std::string& record) { // a show that goes on by taps
        tap(record);
        wait(3);
        show(record);
        for (int32_t taps = 0; !canTouch(record); ++taps) {
            if (taps > 100) fail(record + " has no end");
            tapAt({0, 0});
            wait(0.5);
        }
        wait(1);
    }
    void skipAll(const std::string& record) { // several stories, and scenes between them
        waitUntil(
            [=, this] {
                for (auto button : {"ScriptSkipDialog/DecideButton", "ScriptManager/skipButton", "心懷感謝地收下"})
                    tapIfOpen(button);
                if (sees("要收下嗎")) tapAt({0, 0}); // nobody skips a question
                return canTouch(record);
            },
            "the list again", Line::current(), 60);
    }
};

TEST_F(Archive, StoriesAreToldAgain) {
    enterHub();
    played({1000001, 5100002, 5300002, 93000001});
    become([](server::Player& player) { player.edit("userShop", {402}).set("num", 1); }); // which tells its story
    enterArchive();
    show("top");
    tap("主線劇情");
    see("第二部 旅途短篇");
    wait(0.5);
    show("parts");
    tap("第一部 雪與星");
    tap("第一章 雪與星的旅途");
    wait(0.5);
    show("quests");
    hearToItsEnd("第1節 啟程");
    wait(0.5);
    show("quests_again");
    pressBack();
    wait(1);
    pressBack();
    wait(1);
    tap("第二部 旅途短篇");
    tap("短篇 湖畔之夜");
    hearToItsEnd("第2節 燈塔守的日記");
    returnToHub();
    tap("menuButton");
    tap("最新故事"); // wherever he is
    waitForScene("MyRoomScene");
    see("第4節 旅人之火");
    wait(0.5);
    show("latest");
    tap("menuButton");
    wait(0.5);
    show("latest_menu");
    tap("menuButton");
    for (int32_t lists = 0; lists < 4; ++lists) {
        pressBack();
        wait(1);
    }
    tap("資料室"); // it led there once
    tap("活動劇情");
    see("星之祭");
    EXPECT_FALSE(sees("千燈工坊")) << "nobody has told him of it";
    tap("星之祭");
    see("星之贈禮");
    EXPECT_FALSE(sees("糖果花束"));
    hearToItsEnd("星之贈禮");
    tap("menuButton");
    tap("最新故事"); // from within
    see("第4節 旅人之火");
    wait(1);
    returnToHub();
}

TEST_F(Archive, TheNewestStoryIsNeverThePrologueAgain) {
    enterHub();
    become([](server::Player& player) { // all in the same moment, as whoever moves in from elsewhere
        haveWon(player, {1000001});
        for (auto& row : player.all("userQuest")) player.edit("userQuest", {row["questId"]}).set("updatedAt", 1);
    });
    tap("menuButton");
    tap("最新故事");
    see("第1節 啟程");
}

// What he plays stays the room's music; some pieces he buys, and some wait for him.
TEST_F(Archive, HisMusic) {
    enterHub();
    become([](server::Player& player) { player.edit("userGame").set("mana", 50); });
    tap("menuButton");
    tap("個人室");
    waitForScene("MyRoomScene");
    tap("音樂播放");
    see("交鋒");
    wait(0.5);
    show("music");
    auto counts = read("canPlaySoundCnt");
    tap("交鋒");
    wait(0.5);
    EXPECT_TRUE(game::SoundManager::isPlayBgm("BGM_BATTLE_1"));
    for (int32_t i = 0; i < 3; ++i) drag({250, -100}, {250, 100});
    wait(0.5);
    show("music_below");
    tap("SoundPlayerShopItemComponent"); // what it costs
    tap("ItemDetailInfoComponent/CloseBtn");
    tap("凱旋");
    see("TripleButtonDlgComponent");
    wait(0.5);
    show("music_offer");
    tap("試聽");
    wait(2);
    EXPECT_TRUE(game::SoundManager::isPlayBgm("BGM_WIN_1"));
    tap("rightBtn");
    see("現在可以播放「凱旋」了。");
    EXPECT_TRUE(game::SoundManager::isPlayBgm("BGM_BATTLE_1"));
    tap("NotificationDialog/OkBtn");
    EXPECT_NE(read("canPlaySoundCnt"), counts);
    wait(0.5);
    show("music_bought");
    pressBack();
    see("返回標題");
    wait(1);
    EXPECT_TRUE(game::SoundManager::isPlayBgm("BGM_BATTLE_1"));
    returnToHub();
}

// Everybody there is to meet, and what they can wear.
TEST_F(Archive, WhomHeHasMet) {
    enterHub();
    enterArchive();
    tap("夥伴圖鑑");
    see("MaterialCollectionServantListViewObject");
    wait(1);
    show("collection");
    tap(*all("MaterialCollectionServantListViewObject").at(0));
    see("ServantStatusDialog");
    wait(1);
    show("collection_status");
    pressBack();
    seeNoMore("ServantStatusDialog");
    tap("servantEquipTabButton");
    wait(0.5);
    show("collection_equip");
    tap("commandCodeTabButton");
    wait(0.5);
    tap("servantTabButton");
    wait(0.5);
    auto count = all("MaterialCollectionServantListViewObject/servantFaceIcon").size();
    tap("kindButton");
    see("MaterialCollectionServantSortSelectMenu");
    wait(0.5);
    show("collection_sort");
    tap("稀有度");
    tap("已取得");
    tap("DecideButton");
    seeNoMore("MaterialCollectionServantSortSelectMenu");
    wait(0.5);
    EXPECT_LT(all("MaterialCollectionServantListViewObject/servantFaceIcon").size(), count);
    tap("scaleChangeTabSprite");
    wait(0.5);
    show("collection_small");
    pressBack();
    see("服裝圖鑑");
    wait(0.5);
    tap("服裝圖鑑");
    see("MaterialCollectionServantListViewObject");
    wait(1);
    show("costumes");
    hold("MaterialCollectionServantListViewObject"); // nobody has been shown these yet
    wait(0.5);
    EXPECT_FALSE(sees("ItemDetailInfoComponent"));
    tap("篩選");
    tap("已開放");
    tap("DecideButton");
    see("沒有符合條件的項目。");
    returnToHub();
}

// What belongs to one servant: his scenes and what he says; meanwhile he stands in the room.
TEST_F(Archive, AServantsOwnRecords) {
    enterHub();
    played({5100002}); // two servants keep its story
    become([](server::Player& player) {
        player.edit("userSvtCollection", {100100}).set("maxLimitCount", 4);
        player.edit("userSvtCollection", {800100}).set("maxLv", 40);
        int64_t known = player.find("userGame")["tutorial1"], left = 1 << 26; // the heroine, for now
        player.edit("userGame").set("tutorial1", known | left);
    });
    enterArchive();
    tap("夥伴紀錄");
    see("北境劍客");
    wait(1);
    show("servants");
    tap("北境劍客");
    see("召喚");
    see("燈塔的來信");
    wait(1.5);
    show("servant_records");
    watch("召喚");
    watch("第一次明度提升");
    for (int32_t i = 0; i < 3; ++i) drag({250, -100}, {250, 150});
    wait(1);
    show("servant_voices");
    tap("閒聊・一"); // not as he looks now
    wait(0.5);
    see("第3、4階段的外貌可播放");
    for (int32_t i = 0; i < 2; ++i) {
        tap("換裝");
        wait(1);
    }
    tap("閒聊・一");
    see("Talk/TalkLab");
    pressBack();
    see("初次問候");
    wait(1);
    tap("初次問候");
    see("Talk/TalkLab");
    wait(0.5);
    show("servant_speaks");
    pressBack(); // enough
    see("初次問候");
    wait(1);
    pressBack();
    see("北境劍客");
    wait(1);
    show("favourite_again");
    tap("提燈嚮導");
    see("等級提升2");
    wait(1.5);
    show("guide_records");
    hearToItsEnd("燈塔的來信");
    wait(1);
    tap("欣賞"); // here she is
    seeNoMore("等級提升2");
    wait(0.5);
    pressBack();
    watch("等級提升1");
    returnToHub();
}

// Whoever has seen a chapter's end can see it again: its last words, and the last quest with the staff roll behind it.
TEST_F(Archive, TheEndOfAChapter) {
    enterHub();
    played({5300001, 5300002, 5300003, 5300004});
    enterArchive();
    tap("主線劇情");
    tap("第二部 旅途短篇");
    tap("短篇 星火劇場");
    see("尾聲");
    wait(1);
    hearToItsEnd("尾聲");
    wait(1);
    tap("第四節 最後一幕");
    skipStory(); // as far as the player's own words
    see("最後一句台詞");
    waitUntil(
        [this] {
            tapAt({0, -200});
            return tapIfOpen("ScriptSelectRow");
        },
        "the choice");
    show("last_words");
    see("燈不必熄了");
    skipStory();
    see("掌聲很久都沒有停。");
    skipStory();
    see("EndrolRootComponent");
    wait(1);
    tapAt({0, 0});
    tap("略過");
    see("星火劇場　謝幕");
    waitUntil([this] { return canTouch("尾聲"); }, "the list again");
    returnToHub();
}

TEST_F(Archive, AMovieIsStoppedAndWound) {
    enterHub();
    played({5300001, 5300002, 5300003});
    enterArchive();
    tap("主線劇情");
    tap("第二部 旅途短篇");
    tap("短篇 星火劇場");
    tap("第三節 排練");
    waitUntil(
        [this] {
            if (canTouch("messageManager/touchPress")) tapAt({0, -200});
            return sees("CRIMoviePlayer");
        },
        "the movie");
    see("今夜，星星會落在每一盞燈上。");
    tapAt({0, 50});
    tap("pauseButton");
    auto middle = placeOf(*find("seekBar"));
    drag(middle - Vec2(200, 0), middle + Vec2(100, 0), 0.5);
    wait(2);
    show("movie_wound");
    EXPECT_TRUE(sees("0:03"));
    EXPECT_TRUE(sees("前往祭典吧。")); // what is said there
    tap("endButton");
    see("messageManager/touchPress");
    skipStory();
    returnToHub();
}

// Short scenes between stories lie over the room; other endings and interludes have rows of their own.
TEST_F(Archive, ScenesEndingsAndInterludes) {
    enterHub();
    played({5300002, 5300003});
    enterArchive();
    tap("主線劇情");
    tap("第二部 旅途短篇");
    tap("短篇 星火劇場");
    see("第二節 沒有指揮的樂團・勝利");
    wait(0.5);
    show("endings");
    tap("第二節 沒有指揮的樂團・敗北");
    skipStory();
    see("樂團始終沒有等到指揮。");
    skipStory();
    see("第三節 排練");
    wait(1);
    tap("第三節 排練");
    skipStory();
    waitForScene("BattleDemoScene");
    EXPECT_FALSE(sees("menuButton")) << "the room's bar lies over the fighters";
    tap("way/skip"); // after the warm-up
    waitForScene("MyRoomScene");
    skipAll("第三節 排練");
    for (int32_t lists = 0; lists < 3; ++lists) {
        wait(1);
        pressBack();
    }
    tap("主線間章");
    tap("間章 星燈之夜");
    see("點燈的人");
    wait(0.5);
    show("interlude");
    tap("攤位的故事");
    hearToItsEnd("星之贈禮");
    returnToHub();
}

// Who came with an event, and whose name was a secret.
TEST_F(Archive, MeetingsAndNames) {
    enterHub();
    become([](server::Player& player) {
        player.edit("userSvtCollection", {100100}).set("svtId", 101200);
        player.edit("userSvtCollection", {800100}).set("svtId", 101100);
        haveWon(player, {1000007});
    });
    enterArchive();
    tap("夥伴紀錄");
    for (auto [servant, record] : {std::pair("百花舞姬", "活動中相遇"), {"屠龍的鐵匠", "真名揭曉"}}) {
        tap(servant);
        see(record);
        wait(1.5);
        watch(record);
        pressBack();
    }
    see("屠龍的鐵匠");
    returnToHub();
}
}
