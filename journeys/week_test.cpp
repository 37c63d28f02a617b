// A player's first week: seven days, from the first start through every screen, with all that comes in and is paid in
// his account book. JOURNEY_DAY=4 plays the fourth day alone.
#include "engine/device/preferences.h"
#include "journeys/account_book.h"
#include "journeys/befriender.h"
#include "journeys/combiner.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "journeys/shop.h"
#include "journeys/summoner.h"

namespace journeys {
using Book = AccountBook;
struct Week : Shop, Summoner, Combiner, Befriender {
    struct Gift {
        int64_t object, num, type = server::gift::ITEM;
    };
    Book book{server};
    int32_t today = 0;

    void picture(const std::string& name) { show("day" + std::to_string(today) + "-" + name); }

    // ---- what each day begins with
    void wakeUp(int64_t daysLater) {
        server.clockOffset(daysLater * 86400);
        restart();
        tap("TitleScene/tapArea");
        readNews();
    }
    void begin() {
        if (!started) { // he plays this day alone
            started = true;
            enterHub();
            become([this](server::Player& player) {
                for (int64_t quest = 1000001; quest <= (today > 4 ? 1000010 : 1000001); ++quest)
                    player.put("userQuest", server::Row::of({{"questId", quest}, {"questPhase", 1}, {"clearNum", 1}}));
            });
            for (int32_t day = 1; day < today; ++day) wakeUp(day);
            book.open();
            return;
        }
        wakeUp(today - 1);
        book.enter({}); // whatever a new day brings lies in the present box
    }
    template<class F> void onServer(F act) {
        server.look([&](server::World& world) {
            game::wire::Fields none;
            auto& player = *world.players().front();
            server::Call call{none, world, world.master(), player, world.now()};
            act(call);
            player.takeChanges();
        });
    }
    void send(std::initializer_list<Gift> gifts) { // by the makers, into his present box
        onServer([&](server::Call& call) {
            for (auto& gift : gifts) server::sendPresent(call, gift.type, gift.object, gift.num, "營運團隊的禮物");
        });
    }
    void takePresents() {
        Book::Sums promised;
        onServer([&](server::Call& call) {
            for (auto& present : call.player.all("userPresentBox"))
                if (present["giftType"] == server::gift::ITEM && present["objectId"] != Ticket &&
                    !server::isExpired(call, present))
                    promised[present["objectId"]] += present["num"];
        });
        tap("PlayerStatus/gift");
        see("UserPresentListViewObject");
        wait(0.5);
        readHelp();
        picture("presents");
        tap("全部領取");
        tap("UserPresentDialog/decideButton");
        wait(2);
        auto goOn = [&] {
            if (canTouch("全部領取")) return true;
            for (auto close : {"ServantStatusDialog/backBtnBgSprite", "NotificationDialog/OkBtn"}) tapIfOpen(close);
            tapAt({-350, -100});
            return false;
        };
        waitUntil(goOn, "the box again", Line::current(), 120);
        book.enter(promised);
        wait(0.5);
        pressBack();
        waitUntil([&] { return canTouch("QuestBoardListViewObject"); }, "the hub");
    }

    void readHelps() { // most screens explain themselves to whoever comes for the first time
        wait(1.2);
        readHelp();
        for (auto other : {"helpMenu/closeButton", "tutorialNotificationMessage/mask"})
            while (tapIfOpen(other)) wait(0.6);
    }

    void takeMission(const std::string& tab, const std::string& name) {
        tap("PlayerStatus/mission");
        see("MissionListViewObject");
        readHelps();
        tap(tab);
        wait(1);
        picture("missions");
        Shop::choose(name);
        see("MissionRewardGetDialog");
        picture("mission-reward");
        tap("MissionRewardGetDialog/closeButton");
        see("已領取");
        wait(0.5);
        pressBack();
        waitUntil([&] { return canTouch("QuestBoardListViewObject"); }, "the hub");
    }

    void buy(const std::string& goods) {
        Shop::choose(goods);
        tap("decideButton");
        wait(0.6);
        tapIfOpen("CommonConfirmDialog/DecideButton");
        tap("NotificationDialog/OkBtn");
        seeNoMore("NotificationDialog");
        wait(0.5);
    }
    void chooseTab(const std::string& name) {
        tap(name + "/button");
        wait(0.5);
        readHelps();
    }
    // ---- battles
    void fight(int64_t friendPoints = 0) {
        waitUntil(
            [&] {
                tapIfOpen("不使用並出發"); // some quests offer an item that brings more
                return canTouch("ScriptManager/skipButton") || canTouch("attackButton/click");
            },
            "story or battle");
        if (canTouch("ScriptManager/skipButton")) skipStory();
        Fighter fighter(*this);
        auto spoils = book.spoils();
        spoils[Book::FriendPoint] += friendPoints;
        while (fighter.isMyTurn()) {
            fighter.openCards();
            fighter.strike();
            waitUntil([&] { return fighter.isMyTurn() || fighter.isWon() || sees("TerminalScene"); }, "the next turn",
                      Line::current(), 60);
        }
        if (fighter.isWon()) fighter.leave();
        waitForScene("TerminalScene");
        book.enter(spoils);
    }

    void playFirstQuest();
    void firstDay();
    void secondDay();
    void thirdDay();
    void fourthDay();

    static constexpr int64_t Ticket = 303, Sand = 8001;
    static constexpr int64_t Stranger = 10; // what comes for help by one
    bool started = false;
};

void Week::firstDay() {
    started = true;
    Preferences::plain().setText("account", "beginner");
    open();
    tap("TitleScene/tapArea");
    tap("TripleButtonDlgComponent/rightBtn");
    enterName();
    see("attackButton");
    book.open();
    picture("1-battle");
    fight();
    see("點選地圖上的地點");
    tap("Spot_9902");
    tap("哨站的守衛");
    fight();
    tap("Spot_9902");
    tap("奧義");
    fight();
    tap("menuButton");
    see("在召喚中與新的夥伴相遇吧");
    wait(1);
    tap("buttonList3");
    waitForScene("SummonScene");
    see("召喚第一位新夥伴吧");
    wait(1);
    picture("summon");
    tap("singlePayBtn");
    picture("summon-question");
    tap("decideButton");
    watchWhoCame();
    readHelps();
    picture("summoned");
    book.enter({{Book::Stone, -30}});
    wait(1);
    tap("TitleInfo/backBtnBgSprite");
    see("前往隊伍編成");
    wait(1);
    tap("menuButton");
    wait(1);
    tap("buttonList2");
    waitForScene("FormationScene");
    see("安排第一支隊伍吧");
    wait(1);
    tap("svtFormationBtn");
    waitForScene("PartyOrganizationScene");
    wait(1);
    picture("party-help");
    readHelp();
    picture("party");
    tap("TitleInfo/backBtnBgSprite");
    waitForScene("FormationScene");
    wait(1);
    picture("formation");
    tap("TitleInfo/backBtnBgSprite");
    waitForScene("TerminalScene");
    wait(1);
    picture("map");
    tap("Spot_9903");
    Hub(*this).chooseQuest(9900004);
    waitForScene("FollowerScene");
    see("助你一臂之力");
    wait(1);
    tapAt({0, 0});
    wait(1);
    tap("FollowerSelectItemListViewObject");
    waitForScene("PartyOrganizationScene");
    wait(1);
    tap("tutorialPartyStartButton");
    fight();
    see("夥伴可以在強化中變得更強");
    wait(1);
    tap("menuButton");
    wait(1);
    picture("menu-combine");
    tap("buttonList4");
    waitForScene("CombineScene");
    book.enter({{Book::Qp, -beLed()}});
    readNews();
    picture("hub");
    takePresents();
    playFirstQuest();
}
void Week::playFirstQuest() {
    Hub(*this).enterFirstQuest();
    Hub(*this).chooseSupport();
    readHelps();
    tap("partyStartButton");
    fight(Stranger);
    picture("rewards");
    returnToHub();
}

void Week::secondDay() {
    begin();
    send({{9700200, 15, server::gift::SERVANT}, {201, 10}, {202, 10}, {Book::Qp, 200000}});
    takePresents();

    openSummons(); // the day's free draw
    readHelps();
    picture("summons");
    tap("leftArrowBtn");
    see("每日一次");
    tap("singlePayBtn");
    tap("decideButton");
    watchWhoCame();
    readHelps();
    picture("free-draw");
    book.enter({});
    returnToHub();

    openMenu();
    readHelps();
    openPanel("夥伴強化");
    readHelps();
    Combiner::choose(100100);
    see("請選擇素材");
    tap("推薦");
    tap("RecommenededConfigDialog/decideButton");
    seeNoMore("RecommenededConfigDialog");
    picture("food");
    auto cost = price();
    tap("combineBtn");
    Combiner::agree();
    watch("combineBtn");
    book.enter({{Book::Qp, -cost}});
    picture("grown");

    tap("前往靈階提升"); // he has reached his level's limit
    readHelps();
    see("limitCntCtr/itemInfoList1");
    cost = price();
    picture("ascension");
    tap("combineBtn");
    Combiner::agree();
    watch("combineBtn");
    book.enter({{Book::Qp, -cost}, {201, -2}, {202, -1}});
    picture("ascended");
    pressBack();
    see("CombineMenuEntry");
    openPanel("技能強化");
    readHelps();
    Combiner::choose(100100);
    wait(0.5);
    cost = price();
    picture("skill");
    tap("combineBtn");
    Combiner::agree();
    watch("combineBtn");
    book.enter({{Book::Qp, -cost}, {201, -2}});
    returnToHub();

    takeMission("每日", "登入遊戲");
    book.enter({{Book::FriendPoint, 500}});

    // He runs away from a quest that takes half of what he has, until he is too tired for it.
    for (;;) {
        Hub(*this).chooseBoard(9999);
        readHelps();
        Hub(*this).chooseBoard(1002);
        readHelps();
        Hub(*this).chooseQuest(1002003);
        waitUntil([this] { return sees("金色星糖") || canTouch("FollowerSelectItemListViewObject"); }, "what follows");
        if (sees("金色星糖")) break;
        Hub(*this).chooseSupport();
        readHelps();
        tap("partyStartButton");
        Fighter(*this).giveUp();
        returnToHub();
    }
    picture("tired");
    tap("金色星糖");
    tap("CommonConfirmDialog/DecideButton");
    waitForScene("FollowerScene");
    book.enter({{100, -1}});
    returnToHub();
}

void Week::thirdDay() {
    begin();
    takePresents();
    tap("menuButton"); // stones
    tap("商店");
    waitForScene("ShopScene");
    readHelps();
    picture("shop");
    tap("購買星晶石");
    wait(0.6);
    picture("age");
    tap("16歲以上（新臺幣）");
    tap("CommonConfirmDialog/DecideButton");
    see("26個");
    picture("stones");
    tap("26個");
    see("已購買星晶石");
    tap("StonePurchaseNotificationMenu/closeButton");
    book.enter({{Book::Stone, 26}});
    returnToHub();

    openSummons(); // ten draws
    readHelps();
    picture("summons");
    tap("multiPayBtn");
    tap("decideButton");
    watchWhoCame();
    readHelps();
    book.enter({{Book::Stone, -30}});
    picture("ten");
    leaveResult();
    tap("leftArrowBtn"); // some are sold at once from now on
    see("每日一次");
    tap("settingBtnObject");
    wait(1);
    for (auto kind : {"1", "2", "3"}) tap("autoSaleDlgInfo/BaseWindow/settingButton" + std::string(kind));
    picture("sale");
    tap("autoSaleDlgInfo/BaseWindow/decideButton");
    wait(1);
    tap("singlePayBtn");
    tap("decideButton");
    watchWhoCame();
    readHelps();
    picture("sold");
    int64_t income = 0; // stands on the cards
    for (auto sold : all("summonResultInfo/qpLabel")) income += numberIn(sold->get<Label>()->text());
    EXPECT_GT(income, 0);
    book.enter({{Book::Qp, income}});
    returnToHub();

    tap("menuButton"); // a new favourite
    tap("個人室");
    waitForScene("MyRoomScene");
    see("返回標題");
    readHelps();
    picture("room");
    tap("更換最愛");
    see("CardListViewObject");
    wait(0.5);
    picture("favourites");
    auto card = all("CardListViewObject").at(3)->get<game::CardListViewObject>();
    auto chosen = card->GetItem<game::CardListViewItem>()->OwnedId();
    tap(card->gameObject());
    tap("CommonConfirmDialog/DecideButton");
    seeNoMore("CommonConfirmDialog");
    waitUntil([&] { return game::UserGameMaster::getSelfUserGame()->favoriteUserSvtId == chosen; }, "his choice");
    wait(1);
    pressBack();
    see("返回標題");
    wait(1);
    tap("svtTouch/area");
    see("svtCtr/bubble");
    picture("speaks");
    returnToHub();
}

void Week::fourthDay() {
    begin();
    send({{Sand, 600}});
    takePresents();
    for (auto [place, quest] : {std::pair(10002, 1000002), {10003, 1000003}, {10010, 1000010}}) {
        Hub hub(*this);
        hub.chooseBoard(quest == 1000010 ? 101 : 100);
        hub.choosePlace(place);
        hub.chooseQuest(quest);
        hub.chooseSupport();
        readHelps();
        tap("partyStartButton");
        fight(quest == 1000010 ? 0 : Stranger); // at the festival the game itself helps
        returnToHub();
    }
    takePresents(); // for points of the event

    Hub(*this).chooseEvent(0);
    readHelps();
    picture("event-shop");
    buy("祭典紀念章");
    book.enter({{Sand, -200}, {7999, 1}});
    Shop::choose("祭典紀念章"); // there was only one
    see("已經售完");
    picture("sold-out");
    pressBack();
    wait(1);
    chooseTab("tabs2");
    int64_t drawn = 0;
    for (auto button : {"multiGachaBtn", "againButton"}) { // ten each empty the box
        tap(button);
        wait(6);
        drawn += 10;
    }
    picture("box-drawn");
    for (int32_t taps = 0; taps < 5 && !sees("eventGachaAllNumLb"); ++taps) { // what the guide says of it
        tapAt({-300, 100});
        wait(1);
    }
    EXPECT_EQ(read("eventGachaAllNumLb"), "剩餘　0/20");
    book.enter({{Sand, -2 * drawn}});
    tap("resetBtn");
    tap("CommonConfirmDialog/DecideButton");
    see("換上了新的箱子");
    tap("NotificationDialog/OkBtn");
    wait(1);
    picture("box");
    chooseTab("tabs3");
    picture("points");
    chooseTab("tabs4");
    picture("missions");
    Shop::choose("參加星之祭");
    see("MissionRewardGetDialog");
    wait(0.5);
    tap("MissionRewardGetDialog/closeButton");
    wait(1);
    book.enter({{Sand, 10}, {Book::Qp, 5000}});
    returnToHub();

    Hub(*this).chooseEvent(1); // the towers' night
    readHelps();
    picture("floors");
    chooseTab("tabs2");
    picture("ranking");
    chooseTab("tabs3");
    tap("servantItemList1/baseButton");
    wait(1);
    tap("EventServantFatigueListViewManager/CardListViewObject"); // the tired one comes first
    see("FatigueRecoveryConfirmationDialog");
    wait(0.5);
    tap("FatigueRecoveryConfirmationDialog/decideButton");
    seeNoMore("EventServantFatigueListViewManager");
    picture("resting");
    returnToHub();
    book.enter({});
}

TEST_F(Week, EachDay) {
    using Day = void (Week::*)();
    const Day days[] = {&Week::firstDay, &Week::secondDay, &Week::thirdDay, &Week::fourthDay};
    auto only = std::getenv("JOURNEY_DAY");
    for (auto day : days) {
        ++today;
        if (!only || std::atoi(only) == today) (this->*day)();
    }
}
}
