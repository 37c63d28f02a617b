// Who is new to the game is led through its beginning.
#include "engine/device/preferences.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
struct Beginner : Journey {
    void frame() override {
        Journey::frame();
        auto battle = world().find<game::BattleData>();
        if (battle && battle->isTutorialSelectsvtCancel() && sees("selectSvtWindow/servantTop1"))
            EXPECT_FALSE(sees("selectSvtWindow/cancel")) << "he must choose whom the skill helps";
    }
    int32_t fight() { // until the hub points at what comes next; gives the turns
        Fighter fighter(*this);
        int32_t turns = 0;
        for (; fighter.isMyTurn(); ++turns) {
            fighter.openCards();
            fighter.strike();
            waitUntil([&] { return fighter.isMyTurn() || fighter.isWon() || sees("skipButton"); }, "the next turn");
        }
        if (fighter.isWon())
            fighter.leave();
        else
            skipStory(); // the guided battles have no results
        return turns;
    }
    void begin() {
        Preferences::plain().setText("account", "beginner");
        open();
        see("點擊畫面開始");
        tap("TitleScene/tapArea");
        see("TripleButtonDlgComponent");
        tap("rightBtn");
        tap("entryNameInput");
        for (auto o : touchable()) EXPECT_NE(o->path().find("UserNameEntry"), o->path().npos) << o->path();
        type("小燈");
        tap("confirmBtn");
        tap("CommonConfirmDialog/DecideButton");
        seeNoMore("UserNameEntryComponent");
    }
    void comeToFirstSummon() { // with the first battles behind him
        server.look([](server::World& world) {
            auto won = json::parse(R"([{"questId":9900001,"clearNum":1,"questPhase":1},
                                       {"questId":9900002,"clearNum":1,"questPhase":1},
                                       {"questId":9900003,"clearNum":1,"questPhase":1}])");
            world.sample("start").members().emplace_back("userQuest", won);
        });
        begin();
        see("可以前往其他畫面。");
        tap("menuButton"); // before the arrow has come to rest
        see("在召喚中與新的夥伴相遇吧");
        wait(1);
        tap("buttonList3");
        waitForScene("SummonScene");
        see("召喚第一批新夥伴吧");
        wait(1);
    }
    void goToParty() {
        see("前往「編隊」");
        wait(1);
        show("beginner-5-menu");
        tap("menuButton");
        wait(1);
        show("beginner-6-formation");
        tap("buttonList2");
        waitForScene("FormationScene");
        see("安排第一支隊伍吧");
        wait(1);
    }
};
TEST_F(Beginner, IsLedThroughThePrologue) {
    begin();
    see("雪下了一整夜");
    skipStory();
    Fighter guided(*this);
    guided.openCards();
    for (size_t left = 3; left > 0; --left) {
        EXPECT_EQ(all("TutorialArrowMark/touchIcon").size(), left) << "arrows point at what is still to be chosen";
        guided.choose(int32_t(left));
        show("beginner-0-chosen" + std::to_string(left));
    }
    guided.awaitTurn();
    EXPECT_GE(fight(), 4); // until his first treasure device
    see("點選地圖上的地點");
    show("beginner-1-map");
    tap("Spot_9902");
    see("選擇關卡即可出發");
    wait(1);
    show("beginner-1-quest");
    for (auto button : {"TitleInfo/backBtnBgSprite", "PlayerStatus/mission", "PlayerStatus/gift", "gift/box",
                        "PlayerStatus/mApRecoverBtnSp", "mApRecoverBtnSp/plus", "menuButton"})
        EXPECT_LT(find(button)->get<Widget>()->colour().r, 0.6f) << button; // he can't use it yet
    tap("哨站的守衛");
    see("門口站著一個影子");
    skipStory();
    fight();
    tap("Spot_9902"); // where the next one waits
    see("下一個關卡在等著你");
    wait(1);
    show("beginner-1-next");
    tap("雪坡的伏兵");
    see("趴低一點");
    skipStory();
    Fighter fighter(*this);
    for (auto& member : world().find<game::BattleData>()->getFieldPlayerServantList()) member->np = 5000;
    fighter.useSpell(2); // he spends lamps on his devices, and may use them
    fighter.openCards();
    EXPECT_TRUE(fighter.hasDevice());
    see("箭頭向上的卡片");
    EXPECT_TRUE(sees("ARROW_WEAK"));
    show("beginner-device");
    fighter.strike();
    fight();
    tap("menuButton"); // which is pointed at
    see("召喚");
    show("beginner-2-menu");
    tap("召喚");
    waitForScene("SummonScene");
}
// He summons, sees whom he got, and takes him into the party.
TEST_F(Beginner, IsLedFromTheFirstSummonToTheParty) {
    comeToFirstSummon();
    show("beginner-3-summon");
    tapAt({135, -176}); // ten at once wait for later
    wait(0.5);
    EXPECT_FALSE(sees("confirmDlgInfo"));
    tap("singlePayBtn");
    tap("cancelButton"); // he may think it over
    see("召喚第一批新夥伴吧");
    wait(1);
    tap("singlePayBtn");
    tap("decideButton");
    for (int32_t taps = 0; !sees("summonBtn"); ++taps) {
        ASSERT_LT(taps, 300); // ten people come, each with his own show
        if (!tapIfOpen("ServantStatusDialog/backBtnBgSprite")) tapAt({0, 0});
        wait(0.3);
    }
    wait(1);
    show("beginner-4-summoned");
    tapAt({250, -208}); // nor once more
    wait(0.5);
    EXPECT_FALSE(sees("confirmDlgInfo"));
    tap("TitleInfo/backBtnBgSprite");
    goToParty();
    show("beginner-7-party");
    tap("svtFormationBtn");
    Hub(*this).makeFirstParty();
    show("beginner-7-stored");
    tap("PartyOrganizationScene/TitleInfo/backBtnBgSprite");
    waitForScene("FormationScene");
}
// The hub is closed to him until the server knows that he has summoned: it is told again.
TEST_F(Beginner, IsLedOnThoughTheGameEndedWithHisFirstSummon) {
    comeToFirstSummon();
    tap("singlePayBtn");
    tap("decideButton");
    auto hasDrawn = [](server::World& world) {
        return std::ranges::any_of(world.players().front()->all("userGacha"), [](auto& row) { return row["num"] > 0; });
    };
    waitUntil([&] { return server.look(hasDrawn); }, "the summon");
    killAndRestart();
    tap("TitleScene/tapArea");
    waitForScene("SummonScene");
    goToParty();
}
// With his party made he borrows a servant for the first time.
TEST_F(Beginner, IsLedToHisFirstSupport) {
    server.look([](server::World& world) {
        auto& start = world.sample("start");
        for (auto& [name, value] : start["userGame"].items()[0].members())
            if (name == "tutorial1") value = int64_t(2); // he has summoned
        auto won = json::parse(R"([{"questId":9900001,"clearNum":1,"questPhase":1},
                                   {"questId":9900002,"clearNum":1,"questPhase":1},
                                   {"questId":9900003,"clearNum":1,"questPhase":1}])");
        start.members().emplace_back("userQuest", won);
        start.members().emplace_back("userDeck", world.sample("guided")["userDeck"]); // his party is made
    });
    begin();
    Preferences::plain().setInt("TutorialFlagProgress", 3); // his party is made; signing up forgets such marks
    wait(3);
    show("beginner-8");
    tap("Spot_9903");
    Hub(*this).chooseQuest(9900004);
    waitForScene("FollowerScene");
    see("助你一臂之力");
    wait(1);
    show("beginner-9-supports");
    tapAt({0, 0});
    wait(1);
    tap("FollowerSelectItemListViewObject");
    waitForScene("PartyOrganizationScene");
    wait(1);
    show("beginner-10-start");
    tap("tutorialPartyStartButton");
    waitUntil([&] { return canTouch("ScriptManager/skipButton") || canTouch("attackButton/click"); }, "the battle");
    if (canTouch("ScriptManager/skipButton")) skipStory();
    Fighter fighter(*this); // whom the game lends is there
    show("beginner-11-battle");
}
// What he strengthens a companion with at first is a lamp, never somebody who has just come.
TEST_F(Beginner, IsLedToStrengthenACompanionWithALamp) {
    server.look([](server::World& world) {
        auto& start = world.sample("start");
        for (auto& [name, value] : start["userGame"].items()[0].members())
            if (name == "tutorial1") value = int64_t(2); // he has summoned
        auto won = json::parse(R"([{"questId":9900001,"clearNum":1,"questPhase":1},
                                   {"questId":9900002,"clearNum":1,"questPhase":1},
                                   {"questId":9900003,"clearNum":1,"questPhase":1},
                                   {"questId":9900004,"clearNum":1,"questPhase":1}])");
        start.members().emplace_back("userQuest", won);
        start.members().emplace_back("userDeck", world.sample("guided")["userDeck"]); // his party is made
        for (auto& [name, rows] : start.members())
            for (int64_t id = 30; name == "userSvt" && id < 38; ++id)
                rows.add(Value::dictionary({{"id", id}, {"svtId", int64_t(100200)}, {"lv", int64_t(1)}}));
    });
    begin();
    Preferences::plain().setInt("TutorialFlagProgress", 3);
    tap("menuButton");
    wait(1);
    tap("buttonList4");
    waitForScene("CombineScene");
    auto owned = [this](int64_t svtId) {
        return server.look([&](server::World& world) {
            return std::ranges::count_if(world.players().front()->all("userSvt"),
                                         [&](auto& row) { return row["svtId"] == svtId; });
        });
    };
    constexpr int64_t Lamp = 9700100, Summoned = 100200;
    auto lamps = owned(Lamp);
    waitUntil(
        [&] { // each time there is one thing that he can touch
            auto can = touchable();
            if (can.size() == 1) tapIfOpen(can[0]);
            return owned(Lamp) < lamps;
        },
        "a lamp less");
    EXPECT_EQ(owned(Summoned), 8);
}
}
