// The player looks through all that he owns: one card, and marks on many, which last however he leaves.
#include "engine/core/world.h"
#include "engine/view/sprite.h"
#include "game/common/per_player.h"
#include "journeys/journey.h"

namespace journeys {
// Checks what the player sees and marks among his cards, by finger on the screen and by a look
// into the server's tables. The constructor fills the sample from which new players start, so it
// has to run before a test enters the hub; openList() and openFormation() lead on from there,
// cell() finds a card by its place on the screen, and sumOnServer() tells what is stored. Marks
// stay with the client until the player leaves the tab or window, so the tests compare sums around
// that moment, also across a killed game and a lost reply.
struct OwnedCards : Journey {
    // New players begin with everything in some copies, as others have after weeks.
    OwnedCards() {
        server.look([&](server::World& world) {
            auto& start = world.sample("start");
            // Raised before each use, so the first row gets 1001. Both tables share the count, and
            // no id comes twice.
            int64_t id = 1000;
            auto add = [&](const char* table, const char* column, int32_t kind, int32_t lv) {
                start[table].items().push_back(Value::dictionary(
                    {{"id", ++id}, {column, kind}, {"lv", lv}, {"skillLv1", 1}, {"skillLv2", 1}, {"skillLv3", 1}}));
            };
            start.members().emplace_back("userCommandCode", Value::array());
            for (int32_t copy = 0; copy < 3; ++copy) {
                // The three copies get levels 3, 12 and 21; the first test finds 21 on the first
                // card.
                for (int32_t kind = 100100; kind <= 101200; kind += 100) add("userSvt", "svtId", kind, 3 + 9 * copy);
                for (int32_t kind = 9400010; kind <= 9400040; kind += 10) add("userSvt", "svtId", kind, 1 + copy);
                for (int32_t kind = 8400010; kind <= 8400030; kind += 10)
                    add("userCommandCode", "commandCodeId", kind, 1);
            }
        });
    }
    void openFormation() {
        tap("menuButton");
        tap("buttonList2");
        waitForScene("FormationScene");
    }
    void openList() {
        openFormation();
        tap("svtListBtn");
        waitForScene("ServantListScene");
    }
    // As the player counts them, from the upper left.
    GameObject& cell(size_t number, const std::string& kind = "CardListViewObject") {
        std::vector<GameObject*> cells;
        // The last round of the condition leaves its cells behind for the sorting below. It
        // succeeds only with more than `number` of them, so at() stays in range.
        waitUntil(
            [&] {
                cells = all(kind);
                std::erase_if(cells, [](auto cell) { return !isOpen(*cell); });
                return cells.size() > number;
            },
            "cell " + std::to_string(number));
        // Upper rows first, as y grows upward, then from left to right. Rounding keeps the cells
        // of a row together: heights of 120.3 and 119.8 both give 120, so x decides.
        std::ranges::sort(cells, {}, [](auto cell) {
            return std::pair(-std::round(cell->position().y), std::round(cell->position().x));
        });
        return *cells.at(number);
    }
    // Adds up a column over all rows of the first player; with a flag of 0 or 1 that is the number
    // of rows marked.
    int64_t sumOnServer(const char* table, const char* column) {
        return server.look([&](server::World& world) {
            int64_t sum = 0;
            for (auto& row : world.players().front()->all(table)) sum += row[column];
            return sum;
        });
    }
};

TEST_F(OwnedCards, AreLookedAtAndMarked) {
    enterHub();
    openList();
    show("cards-1-servants");
    tap(cell(0));
    see("ServantStatusDialog/statusButton");
    show("cards-2-status");
    EXPECT_EQ(read("servantNameRangeLabel"), "北境劍客");
    EXPECT_EQ(read("ServantStatusListViewItemDrawMain/levelLabel"), "21");
    EXPECT_EQ(read("ServantStatusListViewItemDrawMain/maxLevelLabel"), std::to_string(levelCap(100100)));
    for (auto [label, most] : {std::pair("attackIconLabel", "maxAtk"), {"hpIconLabel", "maxHp"}})
        EXPECT_EQ(numberIn(read(std::string("ServantStatusListViewItemDrawMain/") + label)),
                  column("userSvtCollection", {100100}, most));
    auto top = [this] { return placeOf(*find("ServantStatusListViewItemDrawMain")).y; };
    float before = top();
    auto turn = [this](float from, float to) { // also where rows are covered
        // Twenty pulls of 250 each, 5000 in all, run against the end of the list; the pause lets
        // it settle before top() is read.
        for (int32_t i = 0; i < 20; ++i) drag({150, from}, {150, to}, 0.2);
        wait(1);
    };
    turn(-150, 100);
    show("cards-2-status-end");
    EXPECT_GT(top(), before + 1000);
    turn(100, -150);
    EXPECT_NEAR(top(), before, 1);
    tap("ServantStatusDialog/profileButton");
    see("配音"); // and more below
    show("cards-2-profile");
    pressBack();
    seeNoMore("ServantStatusDialog/statusButton");

    auto locked = sumOnServer("userSvt", "isLock");
    tap("lockTabButton");
    // Four taps leave two marks, as the second tap on the third card takes the first one back:
    // hence locked + 2 below, sent in one request.
    for (size_t i : {0, 1, 2, 2}) tap(cell(i)); // the last one twice: as before
    show("cards-3-lock");
    EXPECT_EQ(sumOnServer("userSvt", "isLock"), locked); // until he leaves the tab
    auto asked = server.requests();
    tap("servantEquipTabButton");
    waitUntil([&] { return sumOnServer("userSvt", "isLock") == locked + 2; }, "both marks");
    EXPECT_EQ(server.requests(), asked + 1);
    show("cards-4-equipment");

    tap("choiceTabButton");
    tap("commandCodeTabButton");
    tap(cell(1));
    show("cards-5-codes");
    pressBack();
    waitForScene("FormationScene");
    EXPECT_EQ(sumOnServer("userCommandCode", "status"), 16);
    show("cards-6-formation");
    tap("mBtnColl"); // the next of the party
    show("cards-7-next");
}

// Whoever changes his looks by himself has none to be chosen.
TEST_F(OwnedCards, FightInLooksThatNobodyChoosesWhileTheyChange) {
    enterHub();
    become([](server::Player& player) {
        // Every servant is changed, so it doesn't matter which one the list shows first.
        for (auto& row : player.all("userSvt")) {
            auto servant = player.edit("userSvt", {row["id"]});
            servant.set("limitCount", 4);
            servant.set("randomLimitCount", 1);
        }
    });
    openList();
    tap(cell(0));
    tap("ServantStatusDialog/battleButton");
    see("正在使用隨機外觀");
    wait(1);
    show("cards-random-looks");
    EXPECT_TRUE(sees("第一階段") && !canTouch("第一階段"));
    tap("battleMaskBase/cover"); // leads to where that is chosen
    tap("CommonConfirmDialog/DecideButton");
    see("myServantButton");
}

TEST_F(OwnedCards, KeepTheirMarksWhenTheGameIsKilled) {
    enterHub();
    openList();
    auto locked = sumOnServer("userSvt", "isLock");
    tap("lockTabButton");
    tap(cell(0));
    tap(cell(1));
    // The tab was never left, so the marks have not gone out in the usual way. They must come from
    // what outlives the world, and reach the server after the next sign-in.
    world().clear(); // all that the process had
    // What PlayerState holds is not part of the world, so it is reset on its own.
    game::PlayerState::beginAnew();
    open();
    tap("TitleScene/tapArea");
    waitForScene("TerminalScene");
    waitUntil([&] { return sumOnServer("userSvt", "isLock") == locked + 2; }, "both marks");
}

TEST_F(OwnedCards, KeepTheirMarksWhenTheReplyIsLost) {
    enterHub();
    openList();
    auto locked = sumOnServer("userSvt", "isLock");
    tap("lockTabButton");
    tap(cell(0));
    // Set after the tap and before the way out, so that it hits the request with the mark. The
    // repeated request must neither count twice nor undo the first: locked + 1.
    server.failNext(server::SampleServer::Fault::LostReply);
    pressBack();
    tap("retryDialog/DecideButton");
    waitForScene("FormationScene");
    EXPECT_EQ(sumOnServer("userSvt", "isLock"), locked + 1);
}

TEST_F(OwnedCards, GoIntoAParty) {
    enterHub();
    openFormation();
    tap("svtFormationBtn");
    waitForScene("PartyOrganizationScene");
    show("party-a");
    tap("autoSellButton");
    tap("dropAutoSellDialog/settingButton1");
    show("party-sale");
    tap("dropAutoSellDialog/decideButton");
    seeNoMore("dropAutoSellDialog");
    EXPECT_EQ(sumOnServer("userGame", "flag"), 8192);

    // Taken before the party changes; a higher sum afterwards shows that the new choice was
    // stored, not just drawn.
    auto cost = sumOnServer("userDeck", "cost");
    tap("itemDrawList4/touchServant");
    see("partyServantSelectMenu");
    show("party-picker");
    tap(cell(3, "PartyServantListViewObject"));
    tap("partyOrganizationMenu/place1/touchEquip");
    see("EquipGraphListMenu");
    tap(cell(0));
    show("party-equipment");
    tap("EquipGraphListMenu/DecideButton");
    tap("partyOrganizationMenu/partyDecideButton");
    seeNoMore("partyOrganizationMenu");
    show("party-stored");
    EXPECT_GT(sumOnServer("userDeck", "cost"), cost);
    EXPECT_TRUE(
        read("partyListMenu/summary/selectCostLabel").ends_with(std::to_string(sumOnServer("userDeck", "cost"))));
}

// What he chose outlasts a game that is killed: a lock in the status window, and the order of a tab that he has left.
TEST_F(OwnedCards, KeepTheirMarksAndOrderWhenTheGameIsKilled) {
    enterHub();
    openList();
    auto order = [this] {
        see("sortOrderSprite");
        return find("sortOrderSprite")->get<Sprite>()->spriteName();
    };
    auto before = order();
    tap("sortOrderButton");
    waitUntil([&] { return order() != before; }, "the other order");
    auto chosen = order();
    tap("servantEquipTabButton");
    wait(0.5);
    tap("servantTabButton");
    wait(0.5);
    auto locked = sumOnServer("userSvt", "isLock");
    tap(cell(0));
    tap("ServantStatusDialog/lockButton");
    wait(0.5);
    EXPECT_EQ(sumOnServer("userSvt", "isLock"), locked); // until he closes the window
    // Nothing is edited here: the restart that comes with become() is the point, while the status
    // window is still open.
    become([](server::Player&) {});
    waitUntil([&] { return sumOnServer("userSvt", "isLock") != locked; }, "the lock");
    openList();
    EXPECT_EQ(order(), chosen);
}
}
