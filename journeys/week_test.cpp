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
    void begin() {
        if (!started) { // he plays this day alone
            started = true;
            server.clockOffset((today - 1) * 86400);
            enterHub();
            become([this](server::Player& player) {
                for (int64_t quest = 1000001; quest <= (today > 4 ? 1000010 : 1000001); ++quest)
                    player.put("userQuest", server::Row::of({{"questId", quest}, {"questPhase", 1}, {"clearNum", 1}}));
            });
            book.open();
            return;
        }
        server.clockOffset((today - 1) * 86400);
        restart();
        tap("TitleScene/tapArea");
        readNews();
        book.enter({}); // whatever a new day brings lies in the present box
    }
    void send(std::initializer_list<Gift> gifts) { // by the makers, into his present box
        server.look([&](server::World& world) {
            game::wire::Fields none;
            auto& player = *world.players().front();
            server::Call call{none, world, world.master(), player, world.now()};
            for (auto& gift : gifts) server::sendPresent(call, gift.type, gift.object, gift.num, "營運團隊的禮物");
            player.takeChanges();
        });
    }
    void takePresents() {
        Book::Sums promised;
        server.look([&](server::World& world) {
            for (auto& present : world.players().front()->all("userPresentBox"))
                if (present["giftType"] == server::gift::ITEM && present["objectId"] != Ticket)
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
        if (tapIfOpen("helpMenu/closeButton")) wait(0.6);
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

    // ---- battles
    void fight(int64_t friendPoints = 0) {
        waitUntil([&] { return canTouch("ScriptManager/skipButton") || canTouch("attackButton/click"); },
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

    static constexpr int64_t Ticket = 303, Stranger = 10; // what comes for help by one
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

TEST_F(Week, EachDay) {
    using Day = void (Week::*)();
    const Day days[] = {&Week::firstDay, &Week::secondDay, &Week::thirdDay};
    auto only = std::getenv("JOURNEY_DAY");
    for (auto day : days) {
        ++today;
        if (!only || std::atoi(only) == today) (this->*day)();
    }
}
}
