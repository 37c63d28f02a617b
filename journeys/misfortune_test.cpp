// Whatever costs something, and goes wrong: the reply is lost and asked for again, the server refuses, or the game ends
// meanwhile. The player pays once for what he gets or not at all, is told, and can go on.
#include "game/mission/mission_notify_manager.h"
#include "journeys/everyday.h"

namespace journeys {
struct Misfortune : Everyday {
    static constexpr auto Why = "伺服器拒絕了";
    struct Deed {
        const char* name;
        std::function<void()> prepare;       // up to the last question
        const char* pay;                     // the button that sends it
        std::function<Book::Sums()> change;  // read before it is tapped
        std::function<void()> watch = [] {}; // what follows when all goes well
    };

    void pay(const Deed& deed) { // with a nervous finger
        auto at = Vec2();
        tap(
            [&] {
                auto button = find(deed.pay);
                if (button) at = placeOf(*button);
                return button;
            },
            deed.pay);
        tapAt(at);
        wait(0.1);
    }
    void recover() { // to where he can go on
        returnToHub();
        EXPECT_FALSE(game::MissionNotifyManager::Instance().IsPause());
    }
    void suffer(const Deed& deed) {
        SCOPED_TRACE(deed.name);
        deed.prepare();
        server.refuseNext("stay", "", Why);
        pay(deed);
        see(Why);
        tap("warningDialog/CloseButton");
        seeNoMore(Why);
        recover();
        book.enter({});

        deed.prepare();
        auto change = deed.change();
        server.failNext(server::SampleServer::Fault::LostReply);
        pay(deed);
        tap("重試");
        deed.watch();
        recover();
        book.enter(change);

        deed.prepare();
        change = deed.change();
        server.failNext(server::SampleServer::Fault::LostReply);
        pay(deed);
        see("重試"); // by now the server has carried it out
        wakeUp(0);
        book.enter(change);
    }
};

TEST_F(Misfortune, CostsNothingTwice) {
    enterHub();
    become([](server::Player& player) {
        for (int64_t quest : {1000001, 1000002, 1000003, 1000010})
            player.put("userQuest", server::Row::of({{"questId", quest}, {"questPhase", 1}, {"clearNum", 1}}));
        for (int64_t i = 0; i < 60; ++i)
            player.add("userSvt", server::Row::of({{"svtId", 9700100}, {"lv", 1}, {"createdAt", 1}}));
        for (auto item : {int64_t(101), int64_t(201), int64_t(202), int64_t(203), Sand})
            player.edit("userItem", {item}).set("num", 90);
        auto user = player.edit("userGame");
        for (auto column : {"stone", "freeStone", "mana"}) user.set(column, 200);
        user.set("qp", 900000);
        user.set("actRecoverAt", 4102444800);
    });
    book.open();
    auto always = [](Book::Sums sums) { return [=] { return sums; }; };
    const Deed deeds[] = {
        {"ten draws",
         [this] {
             openSummons();
             tap("multiPayBtn");
         },
         "confirmDlgInfo/decideButton", always({{Book::Stone, -30}}), [this] { watchWhoCame(); }},
        {"action points",
         [this] {
             tap("PlayerStatus/mApRecoverBtnSp");
             wait(0.5);
             tap("銀色星糖");
         },
         "CommonConfirmDialog/DecideButton", always({{101, -1}})},
        {"goods",
         [this] {
             openShop();
             Shop::choose("魔力結晶交換");
             Shop::choose("解印之槌");
         },
         "decideButton", always({{Book::Mana, -10}, {305, 1}})},
        {"an event's goods",
         [this] {
             Hub(*this).chooseEvent(0);
             readHelps();
             Shop::choose("銀色星糖");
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
             seeNoMore("RecommenededConfigDialog");
             tap("combineBtn");
         },
         "SetRarityDialogControl/decideButton", [this] { return Book::Sums{{Book::Qp, -price()}}; },
         [this] { watch("combineBtn"); }},
        {"a sale",
         [this] {
             openShop();
             Shop::choose("夥伴道別");
             see("全部取消");
             wait(0.6);
             tapAt({-420, 40});
             wait(0.3);
             tap("servantOperationManager/decideButton");
         },
         "servantSellConfirmMenu/decideButton",
         [this] {
             return Book::Sums{{Book::Qp, numberIn(read("qpDataLabel"))}, {Book::Mana, numberIn(read("mpDataLabel"))}};
         },
         [this] { see("已出售"); }},
        {"a present",
         [this] {
             send({{Book::Qp, 777}});
             tap("PlayerStatus/gift");
             wait(0.5);
             readHelp();
         },
         "QP +777", always({{Book::Qp, 777}})},
    };
    for (auto& deed : deeds) suffer(deed);
}
}
