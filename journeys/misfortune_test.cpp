// Whatever costs something, and goes wrong: the reply is lost and asked for again, the server refuses, or the game ends
// meanwhile. The player pays once for what he gets or not at all, is told, and can go on. JOURNEY_DEED=dice tries one.
#include "engine/view/input.h"
#include "game/mission/mission_notify_manager.h"
#include "journeys/everyday.h"

namespace journeys {
// Leads a player through one deed after another and compares his books with the change each should
// make, three times over: refused by the server, lost and asked for again, lost and followed by a
// restart. A test first sets the player up on the server and calls book.open, or keep where a deed
// is isOnce, then hands its deeds to suffer. Each deed brings its own way to the last question,
// its expected sums and what to wait for afterwards. All rounds work on the same player, so what
// one leaves behind is what the next one finds, except where prepareAgain puts the kept state
// back.
struct Misfortune : Everyday {
    static constexpr auto Why = "伺服器拒絕了";
    // The lists below fill this by position, so the order of the fields matters, and a deed that
    // needs isOnce or resume has to spell out watch as well, even if it is empty.
    struct Deed {
        const char* name;
        std::function<void()> prepare;        // up to the last question
        const char* pay;                      // the button that sends it
        std::function<Book::Sums()> change;   // read before it is tapped
        std::function<void()> watch = [] {};  // what follows when all goes well
        bool isOnce = false;                  // can't be done again before he owns what he had
        std::function<void()> resume = [] {}; // what he is in the middle of after the next start
    };

    void pay(const Deed& deed) { // with two nervous fingers at once, and once more
        // The place is looked up once and used for all three presses, so the last one lands there
        // even if the button has gone by then.
        auto at = reach([&] { return find(deed.pay); }, deed.pay, Line::current());
        fingers = 2;
        // Both fingers are down before either is lifted, so the two taps overlap instead of
        // following each other.
        for (int32_t finger : {1, 2}) Input::press(finger, at);
        wait(0.05);
        for (int32_t finger : {1, 2}) Input::lift(finger, at);
        wait(0.05);
        fingers = 1;
        Input::press(1, at);
        wait(0.05);
        Input::lift(1, at);
        wait(0.6);
        tapIfOpen(deed.pay); // some things are asked twice
    }
    std::string kept; // all that he owned
    // Has to run after the player is set up and before the first deed with isOnce, as prepareAgain
    // reads kept back as a whole player. It opens the book too, so a test that calls it needs no
    // book.open of its own.
    void keep() {
        kept = server.look(
            [](server::World& world) { return game::JsonManager::toJson(world.players().front()->save()); });
        book.open();
    }
    void prepareAgain(const Deed& deed) {
        // Only the third round needs this: the first was refused and took nothing, while the
        // second was carried out. The whole player is replaced, so the book must be opened anew,
        // or it would compare with sums from before.
        if (deed.isOnce) {
            become([this](server::Player& player) { player = server::Player(json::parse(kept)); });
            book.open();
        }
        deed.prepare();
    }
    void recover() { // to where he can go on
        returnToHub();
        // The hub alone isn't enough: while the missions' banners are paused the next deed doesn't
        // begin.
        waitUntil([] { return !game::MissionNotifyManager::Instance().IsPause(); }, "the missions' banners",
                  Line::current(), 3);
    }
    void suffer(const Deed& deed) {
        // The name has to match in full. The other deeds return before they touch anything, so a
        // deed tried alone starts from the test's own setup and not from what earlier ones left.
        if (auto only = std::getenv("JOURNEY_DEED"); only && deed.name != std::string_view(only)) return;
        SCOPED_TRACE(deed.name);
        deed.prepare();
        // Set only after prepare, so that the refusal meets the deed itself and not a call made on
        // the way to it. The same goes for the lost replies below.
        server.refuseNext("stay", "", Why);
        pay(deed);
        see(Why);
        tap("warningDialog/CloseButton");
        seeNoMore(Why);
        recover();
        // Empty sums mean that nothing may have changed: a refused deed is free.
        book.enter({});

        deed.prepare();
        // Asked for while the last question is still open, as some deeds read their price from the
        // screen, and before paying, which closes it.
        auto change = deed.change();
        server.failNext(server::SampleServer::Fault::LostReply);
        pay(deed);
        // The same request now reaches the server a second time, yet only one change is entered
        // below. Ten draws, for instance, must cost TenDraws once and not twice.
        tap("重試");
        deed.watch();
        recover();
        book.enter(change);

        prepareAgain(deed);
        // Asked for again and not reused, since the second round may have altered the price or the
        // number of things to be had.
        change = deed.change();
        server.failNext(server::SampleServer::Fault::LostReply);
        pay(deed);
        see("重試"); // by now the server has carried it out
        // He never taps the retry here. The deed still has to show up once in his books after the
        // new start, though its reply never reached him.
        restart();
        deed.resume();
        recover();
        book.enter(change);
        expectNothingMissed(deed.name);
    }
    // For deeds with a fixed price. The sums are copied into the function, so it gives the same
    // answer in each round and outlives the call.
    static std::function<Book::Sums()> always(Book::Sums sums) {
        return [=] { return sums; };
    }
};

TEST_F(Misfortune, CostsNothingTwice) {
    enterHub();
    // Pays as many action points as the player has, ahead of the deed that gets some back with
    // item 101.
    onServer([](server::Call& call) { server::payActionPoints(call, server::actionPoints(call)); });
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003, 1000010});
        // The sale goes through in two of its three rounds and nothing is put back between them,
        // so there must be cards enough for both.
        for (int64_t i = 0; i < 60; ++i)
            player.add("userSvt", server::Row::of({{"svtId", 9700100}, {"lv", 1}, {"createdAt", 1}}));
        // No deed in this test is isOnce, so the stocks have to last for two paid rounds of each.
        // The event's prize, for example, takes 2 Sand twice, 4 of the 90.
        for (auto item : {int64_t(101), int64_t(201), int64_t(202), int64_t(203), Sand})
            player.edit("userItem", {item}).set("num", 90);
        auto user = player.edit("userGame");
        for (auto column : {"stone", "freeStone", "mana"}) user.set(column, 200);
        user.set("qp", 900000);
    });
    book.open();
    // There is no keep in this test, so a deed added here can't be isOnce unless keep takes the
    // place of book.open above.
    const Deed deeds[] = {
        {"ten draws",
         [this] {
             openSummons();
             tap("multiPayBtn");
         },
         "confirmDlgInfo/decideButton", always({{Book::Stone, -TenDraws}}), [this] { watchWhoCame(); }},
        {"action points",
         [this] {
             tap("PlayerStatus/mApRecoverBtnSp");
             wait(0.5);
             tap(item(101));
         },
         "CommonConfirmDialog/DecideButton", always({{101, -1}})},
        {"goods",
         [this] {
             openShop();
             Shop::choose("燈油交換");
             Shop::choose("解印之槌");
         },
         "decideButton", always({{Book::Mana, -10}, {305, 1}})},
        {"an event's goods",
         [this] {
             Hub(*this).chooseEvent(0);
             readHelps();
             Shop::choose(item(101));
         },
         "decideButton", always({{Book::Qp, -10000}, {101, 1}})},
        {"an event's prize",
         [this] {
             Hub(*this).chooseEvent(0);
             readHelps();
             chooseTab("tabs2");
         },
         "oneBtn", always({{Sand, -2}}), [this] { wait(3); }},
        {"a level",
         [this] {
             openMenu();
             openPanel("夥伴強化");
             Combiner::choose(100100);
             tap("推薦");
             tap("RecommenededConfigDialog/decideButton");
             // The dialog has to be gone before combineBtn is tapped beneath it.
             seeNoMore("RecommenededConfigDialog");
             tap("combineBtn");
         },
         "SetRarityDialogControl/decideButton", [this] { return Book::Sums{{Book::Qp, -price()}}; },
         [this] { watch("combineBtn"); }},
        {"a sale",
         [this] {
             openShop();
             Shop::choose("出售夥伴與裝備");
             see("全部取消");
             wait(0.6);
             // Picks a card by its place on the screen, not by its name.
             tapAt({-420, 40});
             wait(0.3);
             tap("servantOperationManager/decideButton");
         },
         "servantSellConfirmMenu/decideButton",
         [this] {
             // The gain isn't known beforehand. It is read from the labels of the open question,
             // so the books are held to what the player was promised there.
             return Book::Sums{{Book::Qp, numberIn(read("qpDataLabel"))},
                               {Book::Mana, numberIn(read("mpDataLabel"))},
                               {Book::RarePrism, numberIn(read("rpDataLabel"))}};
         },
         [this] { see("已出售"); }},
        {"a present",
         [this] {
             // Each round sends another present, and the one refused in the first round is still
             // there in the second. Only one is taken at a time, so the change stays 777.
             send({{Book::Qp, 777}});
             tap("PlayerStatus/gift");
             wait(0.5);
             readHelp();
         },
         "QP +777", always({{Book::Qp, 777}})},
    };
    for (auto& deed : deeds) suffer(deed);
}

// He grows once for what he paid, in each way there is.
TEST_F(Misfortune, MakesNobodyGrowTwice) {
    enterHub();
    // Both caps are worked out before the function is handed to the server, and it carries them
    // along as values.
    become([cap = levelCap(100200), last = levelCap(100300, 4)](server::Player& player) {
        auto card = [&](int64_t svtId, int64_t lv, int64_t limitCount = 0) {
            player.add("userSvt", server::Row::of({{"svtId", svtId},
                                                   {"lv", lv},
                                                   {"limitCount", limitCount},
                                                   {"hp", 2000},
                                                   {"atk", 1800},
                                                   {"skillLv1", 1},
                                                   {"treasureDeviceLv1", 1},
                                                   {"createdAt", 1}}));
        };
        player.edit("userGame").set("qp", 9000000);
        for (int64_t item : {201, 202, 203, 302, 305, 1000, 7999})
            player.put("userItem", server::Row::of({{"itemId", item}, {"num", 99}}));
        card(100100, 1);       // the second of his kind
        card(100200, cap);     // at his highest level
        card(100300, last, 4); // after his last ascension
        card(100400, 1);       // who likes the player as much as he can
        card(100500, 1);       // who may be raised at once
        player.put("userPrivilege", server::Row::of({{"privilegeId", 1}, {"startedAt", 1803859200}, {"num", 1}}));
        player.edit("userSvtCollection", {100400}).set("friendshipRank", 10);
        player.edit("userSvtCollection", {100400}).set("friendship", 1000000);
        // Gives two kinds, two of each: i from 0 to 3 makes 9400010, 9400020, 9400010, 9400020.
        for (int64_t i = 0; i < 4; ++i) card(9400010 + i % 2 * 10, 1);
        haveWon(player, {1000010});
        // Rows of userSvt are edited by their id, which isn't known here, so the card is looked
        // for by its svtId first.
        for (auto& row : player.all("userSvt"))
            if (row["svtId"] == 800100) player.edit("userSvt", {row["id"]}).set("limitCount", 1);
        player.edit("userSvtCollection", {800100}).set("maxLimitCount", 1);
        for (int64_t kind : {8400010, 8400020})
            player.add("userCommandCode", server::Row::of({{"commandCodeId", kind}, {"createdAt", 1}}));
        player.edit("userSvtCollection", {100200}).set("status", 2);
        // Only the first of the five entries differs from the rest, and the deed "a code on its
        // card" taps the first card of 100200.
        player.edit("userSvtCommandCode", {100200}).setNumbers("userCommandCodeIds", {0, -1, -1, -1, -1});
    });
    // Comes after the whole setup, because the third round of each isOnce deed starts again from
    // exactly this state.
    keep();
    auto panel = [this](const char* kind) {
        openMenu();
        openPanel(kind);
        readHelps();
    };
    auto ask = [this] { // up to the last question
        wait(0.5);
        tap("combineBtn");
        wait(0.6);
        // The question about equipment comes up only for some cards, so it is answered if it is
        // there, and only then is more time given.
        if (tapIfOpen("ServantCheckEquipDialog/decideButton")) wait(0.8);
    };
    // Makes a deed from what the panels have in common, and choose adds the steps that differ. The
    // parameters are gone once grow returns, so prepare must hold copies of them. It is isOnce by
    // default, as a step of growth already taken can't be taken again.
    auto grow = [=, this](const char* kind, int32_t svtId, std::function<void()> choose) {
        return Deed{.name = kind,
                    .prepare =
                        [=, this] {
                            panel(kind);
                            Combiner::choose(svtId);
                            choose();
                            ask();
                        },
                    .pay = "SetRarityDialogControl/decideButton",
                    .change = [this] { return cost(); },
                    .watch = [this] { watch("combineBtn"); },
                    .isOnce = true};
    };
    auto nothingMore = [] {};
    auto code = grow("裝上刻印", 100100, [this] { tap("commandCardList2"); });
    code.watch = [this] { see("請點選一張指令卡"); };
    auto card = grow("指令卡強化", 100100, [this] { tap("commandCardList1"); });
    card.pay = "CommandCardExceedConfirmDialog/decideButton";
    // This one can be repeated on the same card, so its third round builds on the second instead
    // of going back to the kept state.
    card.isOnce = false;
    auto special = grow("特別提升", 100500, nothingMore);
    special.watch = [this] { watch("CombineMenuEntry"); };
    const Deed deeds[] = {
        grow("技能強化", 100100, nothingMore),
        grow("明度提升", 100200, nothingMore),
        grow("等級突破", 100300, nothingMore),
        grow("羈絆突破", 100400, nothingMore),
        special,
        grow("奧義強化", 100100,
             [this] {
                 // Needs another card as material, which is why a second 100100 was added above.
                 // The third round finds it again because the kept state is put back.
                 tap("NpCombineControl/selectMaterialSvtBtn");
                 wait(1);
                 pick();
                 tap("CombineViewInfo/decideButton");
                 see("可以強化");
             }),
        code,
        card,
        {"a code on its card",
         [=, this] {
             // Costs nothing, so the empty sums demand that the books stay as they were. It is
             // isOnce because the first card has its code after the second round.
             panel("裝上刻印");
             Combiner::choose(100200);
             tap("commandCardList1");
             tap("選擇刻印");
             wait(1);
             tap("CombineCommandCodeListMenu/servantFaceIcon");
             tap("decideButton");
             see("裝上選擇的刻印");
         },
         "combineBtn", always({}), [this] { see("請點選一張指令卡"); }, true},
        {"a costume",
         [=, this] {
             panel("開放服裝");
             tap("baseTouch");
             wait(1);
             tap("ServantCostumeListMenu/servantFaceIcon");
             see("請選擇服裝");
             wait(0.5);
             tap("祭典和服");
             ask();
         },
         "SetRarityDialogControl/decideButton", [this] { return cost(); }, [this] { watch("請選擇服裝"); }, true},
        {"equipment",
         [=, this] {
             panel("裝備強化");
             chooseEquipment();
             ask();
         },
         "SetRarityDialogControl/decideButton", [this] { return cost(); },
         [this] { watch("SvtEquipCombineControl/baseTouch"); }, true},
    };
    // The first round of a deed runs on whatever the deed before it left, as only the third goes
    // back to the kept state. Deeds for the same card, such as the four for 100100, must therefore
    // each change something different about it.
    for (auto& deed : deeds) suffer(deed);
}

// What he takes, moves or spends on the way comes and goes once.
TEST_F(Misfortune, TakesAndMovesNothingTwice) {
    enterHub();
    onServer([](server::Call& call) {
        // Counts ten summons without making them, so that the mission "進行10次友情召喚" has its reward
        // ready. It happens before keep, so the reward is unclaimed again in the third round.
        server::countDeed(call, server::deed::FriendPointsSummoned, 10);
        server::payActionPoints(call, server::actionPoints(call));
    });
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003, 1000010});
        for (int64_t i = 0; i < 20; ++i)
            player.add("userSvt", server::Row::of({{"svtId", 9700100}, {"lv", 1}, {"createdAt", 1}}));
        for (int64_t item : {Sand, int64_t(304), int64_t(1), int64_t(2)})
            player.put("userItem", server::Row::of({{"itemId", item}, {"num", 90}}));
        auto user = player.edit("userGame");
        // Little room against the twenty cards just added, for the deed that is offered more of it
        // on patrol.
        user.set("svtKeep", 5);
        user.set("mana", 200);
    });
    keep();
    const Deed deeds[] = {
        {"a mission's reward",
         [this] {
             tap("PlayerStatus/mission");
             see("MissionListViewObject");
             readHelps();
             tap("每週");
             wait(1);
         },
         "進行10次友情召喚", always({{Book::Qp, 10000}}),
         [this] {
             see("MissionRewardGetDialog");
             wait(0.5);
             tap("MissionRewardGetDialog/closeButton");
             see("已領取");
         },
         true},
        {"all presents",
         [this] {
             // The sum can't be fixed here. The refused round leaves its presents lying, so the
             // second takes two sendings at once, 1554 QP and six of item 201, and the third only
             // its own, 777 and three.
             send({{Book::Qp, 777}, {201, 3}});
             tap("PlayerStatus/gift");
             see("UserPresentListViewObject");
             wait(0.5);
             readHelp();
             tap("全部領取");
         },
         "UserPresentDialog/decideButton", [this] { return promised(); }, [this] { wait(2); }},
        {"room for cards",
         [this] {
             patrol();
             tap("擴充上限");
         },
         "ServantFramePurchaseMenu/decideButton", always({{Book::Stone, -1}}),
         [this] {
             see("持有上限已擴充");
             tap("ServantFramePurchaseMenu/closeButton");
         }},
        {"cards for the storage",
         [this] {
             tap("menuButton");
             tap("編隊");
             waitForScene("FormationScene");
             readHelps();
             tap("保管庫");
             waitForScene("WarehouseScene");
             readHelps();
             // Has to come before the drag, which picks cards by their place on the screen and so
             // takes them from the weak end.
             weakestFirst();
             drag({-420, 40}, {-420, -140}, 0.6, 1.2);
             tap("warehouseListMenu/decideButton");
         },
         "warehouseConfirmMenu/decideButton", always({}), [this] { see("已把卡片存入保管庫"); }},
        {"action points for a stone",
         [this] {
             // The kept state has the action points already spent, so going back to it leaves
             // something to refill in the third round.
             tap("PlayerStatus/mApRecoverBtnSp");
             wait(0.5);
             tap("火種");
         },
         "CommonConfirmDialog/DecideButton", always({{Book::Stone, -1}}), [] {}, true},
        {"a code for a gift",
         [this] {
             enterRoom();
             tap("序號兌換");
             tap("passward1Input");
             type("WELCOME");
         },
         "decideButton", always({}),
         [this] {
             see("兌換成功");
             tap("NotificationDialog/OkBtn");
         },
         true},
        {"ten prizes of an event",
         [this] {
             // Ten prizes at 2 Sand each make 20, so the two paid rounds take 40 of the 90 he was
             // given.
             Hub(*this).chooseEvent(0);
             readHelps();
             chooseTab("tabs2");
         },
         "multiGachaBtn", always({{Sand, -20}}), [this] { wait(6); }},
        {"music",
         [this] {
             enterRoom();
             tap("音樂播放");
             Shop::choose("凱旋");
         },
         "TripleButtonDlgComponent/rightBtn", always({{Book::Mana, -30}}), [this] { see("現在可以播放"); }, true},
        {"dice",
         [this] {
             Hub(*this).chooseBoard(102);
             tap("diceButton");
             tap("骰子");
         },
         "確定", always({{304, -1}}), [this] { wait(4); }, true},
    };
    for (auto& deed : deeds) suffer(deed);
}

TEST_F(Misfortune, RaisesThePartyOnce) {
    enterHub();
    book.open();
    // The sums differ by round. The refused round never asks for them, so the first call belongs
    // to the retry and gives one stone. The second call belongs to the restart and gives two: one
    // for the raise whose reply was lost, one for the new defeat in resume. The count lives inside
    // the function, so suffer must use the same Deed throughout.
    suffer({"going on after a defeat",
            [this] {
                Hub(*this).startFirstQuest();
                skipStory();
                Fighter(*this).fall();
                tap("commandspellObject/stoneButton");
                tap("stoneObject/useStone");
            },
            "useCheckWindow/yes", [times = 0]() mutable { return Book::Sums{{Book::Stone, ++times == 1 ? -1 : -2}}; },
            [this] { Fighter(*this).awaitTurn(); }, false,
            [this] {
                // After the restart the fight is still open, and he goes back into it from the
                // title before recover leads him to the hub.
                tap("TitleScene/tapArea");
                tap("繼續戰鬥");
                Fighter fighter(*this);
                EXPECT_TRUE(fighter.isMyTurn()); // he needn't pay again, but for the next time
                fighter.fall();
                tap("commandspellObject/stoneButton");
                tap("stoneObject/useStone");
                tap("useCheckWindow/yes");
                // Waits until the second raise has taken effect, as its stone is part of the sums
                // entered afterwards.
                fighter.awaitTurn();
            }});
}
}
