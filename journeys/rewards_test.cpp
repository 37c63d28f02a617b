// What victories lead to besides a quest's own reward: each kind is met once in the sample world, and leads on.
#include "engine/device/preferences.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/user_servant.h"
#include "journeys/winner.h"

namespace journeys {
struct Rewards : Winner {
    std::set<std::string> told; // by the results' pages
    int64_t damage = 0;         // of the hunter
    void frame() override {
        Winner::frame();
        if (!sees("resultwindow")) return;
        if (sees("傷害點數")) damage = numberIn(read("eventPoints/getLabel"));
        for (auto words : {"活動在戰鬥期間結束了", "rewardLabel1", "AcquisitionUpLabel", "再次挑戰"})
            if (!told.contains(words) && sees(words)) {
                told.insert(words);
                showNow(std::string("result-") + std::to_string(told.size()));
            }
    }
};

TEST_F(Rewards, OfAChapterThatEnds) {
    constexpr int64_t Smith = 101200; // his file keeps a text back until then
    enterHub();
    become([=](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003, 1000004, 1000005, 1000006});
        brightenLamp(player, 48);
        player.add("userSvt", server::Row::of({{"svtId", Smith}, {"lv", 1}, {"createdAt", 1}}));
        player.put("userSvtCollection", server::Row::of({{"svtId", Smith}, {"status", 2}, {"maxLv", 1}}));
    });
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10007);
    begin(1000007);
    win();
    readUntil("第一盞燈"); // the guide's keepsake
    show("chapter-keepsake");
    readUntil("查看檔案");
    show("chapter-file");
    tap("查看檔案");
    see("本名葛倫");
    tap("ServantStatusDialog/backBtnBgSprite");
    see("查看檔案"); // until he has closed it
    wait(1);
    tap("commonConfirmDialog/Window/CancelButton");
    readUntil("「守燈人的長袍」已經開放。");
    show("chapter-costume");
    pressBack();
    readUntil("第一章 通關獎勵");
    show("chapter-reward");
    tap("NotificationDialog/OkBtn");
    wait(2);
    show("chapter-after");
    readNews();
    show("chapter-hub");
    hub.chooseBoard(52); // the stories between, which go on for whoever has ended all chapters
    hub.chooseBoard(105);
    hub.choosePlace(10511);
}
// Neither materials nor battles bring the guide further; the road does, and he sees it.
TEST_F(Rewards, OfARoadThatTheGuideHasGrownWith) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003});
        player.edit("userQuest", {1000004}).set("questPhase", 1); // its second part is the first that raises her
        brightenLamp(player, 40);
    });
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10004);
    begin(1000004);
    win();
    readUntil("CombineResultEffectComponent");
    wait(2);
    show("guide-ascends");
    readUntil("羈絆提升");
    show("guide-bond");
    readUntil("獲得 雪原裝備 x1"); // from the village
    returnToHub();
    EXPECT_EQ(game::table<game::UserServantMaster>().getHeroineData(800100)->limitCount, 1);
}
// The map shows where the way goes on: he needn't move it, and no list lies over what is new.
TEST_F(Rewards, OfPlacesThatLieOpenThen) {
    struct {
        int32_t place, quest;
        std::vector<std::string> opened;
    } victories[] = {{10002, 1000002, {"古橋", "森林深處"}}, {10003, 1000003, {"山麓村莊"}}};
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001});
        brightenLamp(player, 40);
    });
    Hub hub(*this);
    hub.chooseBoard(100);
    for (auto& victory : victories) {
        hub.choosePlace(victory.place);
        begin(victory.quest);
        win();
        for (auto& name : victory.opened) readUntil(name);
        waitUntil([&] { return canTouch("TitleInfo/backBtn"); }, "his turn");
        wait(1);
        show("way-on-" + std::to_string(victory.quest));
        for (auto& name : victory.opened) EXPECT_TRUE(canTouch(name)) << name;
    }
}
TEST_F(Rewards, AreShownOnce) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10001);
    begin(1000001);
    win();
    see("點擊畫面繼續");
    engine::Preferences::plain().save(); // as anything may do meanwhile
    wait(0.5);
    tapAt({300, 190});
    waitUntil([&] { return !sees("點擊畫面繼續"); }, "the way on");
    wait(0.3);
    killAndRestart();
    tap("TitleScene/tapArea");
    waitUntil([&] { return canTouch("林間小徑"); }, "the map, which goes on to show what he has opened");
}
TEST_F(Rewards, OfAPartOfAQuest) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003});
        brightenLamp(player, 48);
    });
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10004);
    begin(1000004);
    win();
    readUntil("QuestPhaseRewardComponent");
    showNow("part-reward");
    returnToHub();
}
TEST_F(Rewards, OfAMatchThatIsOver) {
    constexpr int64_t Sunday = 6 * 86400 + 9 * 3600; // seven in the evening
    enterHub();
    server.clockOffset(Sunday);
    become([](server::Player&) {});
    Hub hub(*this);
    hub.chooseBoard(106);
    skipStory();            // the rules
    hub.choosePlace(10601); // whose side has won
    begin(1060003);
    win();
    readUntil("EventPointVsResultEffect/word");
    show("match-result");
    readUntil("NotificationDialog/OkBtn");
    show("match-won");
    tap("NotificationDialog/OkBtn");
    returnToHub();
}

// A lantern lit before the festival's quest, a level, and a costume that may be made from now on.
TEST_F(Rewards, OfALanternAndALevel) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003});
        player.edit("userGame").set("lv", 9);
        player.edit("userGame").set("exp", 8950); // little is missing
        player.edit("userItem", {306}).set("num", 1);
        player.edit("userSvt", {11}).set("limitCount", 1);
        player.edit("userSvtCollection", {800100}).set("maxLimitCount", 1);
    });
    Hub hub(*this);
    hub.chooseBoard(101);
    hub.choosePlace(10010);
    begin(1000010);
    tap("星之燈籠");
    tap("PartyOrganizationConfirmMenu/decideButton");
    win();
    EXPECT_TRUE(told.contains("rewardLabel1"));
    EXPECT_TRUE(told.contains("AcquisitionUpLabel"));
    readUntil("友情點數"); // from those who come after him
    show("lantern");
    readUntil("QuestRewardCostumeAction");
    show("lantern-costume");
    returnToHub();
}
// Its event ends while he fights: he is told, and keeps what he has won.
TEST_F(Rewards, OfAnEventThatEndsDuringABattle) {
    constexpr int64_t Sunday = 6 * 86400 + 9 * 3600, Hours = 6 * 3600;
    enterHub();
    server.clockOffset(Sunday);
    become([](server::Player&) {});
    Hub hub(*this);
    hub.chooseBoard(106);
    skipStory(); // the rules
    hub.choosePlace(10601);
    begin(1060003);
    Fighter fighter(*this);
    server.clockOffset(Sunday + Hours);
    win();
    EXPECT_TRUE(told.contains("活動在戰鬥期間結束了"));
    returnToHub();
}

// Everybody wears down the same beast: the header shows what is left of it, and the hunter's own days pass.
TEST_F(Rewards, OfABeastThatAllHunt) {
    constexpr int64_t Wednesday = 2 * 86400, Night = 14 * 3600;
    enterHub();
    server.clockOffset(Wednesday);
    become([](server::Player&) {});
    Hub hub(*this);
    hub.chooseBoard(107);
    hub.choosePlace(10702);
    see("在獵人的營火找到足跡後開放");
    hub.goBack();
    hub.choosePlace(10701);
    begin(1070001);
    win();
    readUntil("UICharaGraphTexture");
    wait(1);
    showNow("hunt-guest");
    EXPECT_EQ(read("attackLabel") + " " + read("hpLabel"), "1080 6000") << "he comes as strong as his card says";
    readUntil("TitleInfoEventTimeStatus");
    see("TitleInfoEventRaidBossComponent");
    wait(2);
    show("hunt-day");
    auto left = numberIn(read("TitleInfoEventRaidBossComponent/totalHpLabel"));
    EXPECT_NEAR(double(left), 300000, 5000); // half of it
    EXPECT_NEAR(fullness("TitleInfoEventRaidBossComponent/hpBarSlider"), 0.5f, 0.01f);
    EXPECT_EQ(read("TitleInfoEventTimeStatus/dayCountLabel"), "1");
    hub.goBack();
    hub.choosePlace(10702);
    begin(1070002);
    Fighter fighter(*this);
    auto shared = [this] { return double(numberIn(read("raidParam/raidhplabel"))); };
    auto own = [this] { return double(numberIn(read("raidParam/hplabel"))); };
    auto sharedBefore = shared(), ownBefore = own();
    fighter.strikes();
    EXPECT_GT(ownBefore, own());
    EXPECT_NEAR(sharedBefore - shared(), ownBefore - own(), 1000) << "by what he dealt; the others are slow";
    win();
    readUntil("TitleInfoEventTimeStatus");
    wait(3);
    show("hunt-night");
    EXPECT_LT(numberIn(read("TitleInfoEventRaidBossComponent/totalHpLabel")), left - 10000); // by the player's hand
    returnToHub();
    server.clockOffset(Wednesday + Night); // the others have brought it down
    become([](server::Player&) {});
    hub.chooseBoard(107);
    wait(2);
    show("hunt-fallen");
    EXPECT_EQ(find("TitleInfoEventRaidStatusComponent/raidBossIconSp")->get<Sprite>()->spriteName(),
              "raid_boss_status_last_1")
        << "nobody fights it any more";
    hub.choosePlace(10702);
    see("在獵人的營火慶祝後開放"); // where the king is to be found
    hub.goBack();
    hub.choosePlace(10701);
    begin(1070004);
    win();
    readUntil("QuestRewardBoxAction");
    wait(0.8);
    showNow("hunt-box");
    readUntil("TitleInfoEventTimeStatus");
    wait(3);
    show("hunt-next");
    EXPECT_EQ(read("TitleInfoEventTimeStatus/dayCountLabel"), "2");
    EXPECT_EQ(all("TitleInfoEventRaidStatusComponent").size(), 2u);
    returnToHub();
}
// What has fallen for good isn't fought once more.
TEST_F(Rewards, OfTheLastBlow) {
    constexpr int64_t Wednesday = 2 * 86400;
    enterHub();
    server.clockOffset(Wednesday);
    become([](server::Player& player) {
        haveWon(player, {1070001, 1070002});
        player.put("userEventRaid", server::Row::of({{"eventId", 80009}, {"day", 1}, {"damage", 299000}}));
    });
    Hub hub(*this);
    hub.chooseBoard(107);
    hub.choosePlace(10702);
    begin(1070002);
    win();
    readUntil("TitleInfoEventTimeStatus");
    EXPECT_FALSE(told.contains("再次挑戰"));
    EXPECT_GT(damage, 0);
    returnToHub();
}
}
