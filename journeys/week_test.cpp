// A player's first week: seven days, from the first start through every screen, with all that comes in and is paid in
// his account book. JOURNEY_DAY=4 plays the fourth day alone.
#include "engine/device/preferences.h"
#include "game/sound/sound_manager.h"
#include "journeys/everyday.h"

namespace journeys {
// One method for each day, played in order on one object, so later days build on what earlier ones
// left. Entries in the book are signed changes: what he pays is negative, what he receives
// positive, and an empty entry stands where nothing it counts should have changed.
struct Week : Everyday {
    void dawdle();
    void playFirstQuest();
    void firstDay();
    void secondDay();
    void thirdDay();
    void fourthDay();
    void fifthDay();
    void sixthDay();
    void seventhDay();
};

// Whoever is led may press the back key and touch something else first: nothing leads him astray.
void Week::dawdle() {
    wait(1);
    pressBack();
    tapAt({-440, 100});
    wait(0.5);
}
void Week::firstDay() {
    // This day doesn't call begin() as the others do: it goes through the title and the naming
    // itself, and so sets the mark by hand.
    started = true;
    // The account must be in the preferences before open() starts the game.
    Preferences::plain().setText("account", "beginner");
    open();
    tap("TitleScene/tapArea");
    tap("TripleButtonDlgComponent/rightBtn");
    enterName();
    skipStory();
    see("attackButton");
    book.open();
    picture("1-battle");
    fight();
    see("點選地圖上的地點");
    tap("Spot_9902");
    tap("哨站的守衛");
    fight();
    tap("Spot_9902");
    tap("雪坡的伏兵");
    fight();
    tap("menuButton");
    see("在召喚中與新的夥伴相遇吧");
    dawdle();
    tap("buttonList3");
    waitForScene("SummonScene");
    see("召喚第一批新夥伴吧");
    dawdle();
    picture("summon");
    tap("singlePayBtn");
    picture("summon-question");
    tap("decideButton");
    watchWhoCame();
    readHelps();
    picture("summoned");
    // Though he pressed the button for a single payment, this first summoning costs as much as ten
    // draws.
    book.enter({{Book::Stone, -TenDraws}});
    wait(1);
    tap("TitleInfo/backBtnBgSprite");
    see("前往「編隊」");
    dawdle();
    tap("menuButton");
    dawdle();
    tap("buttonList2");
    waitForScene("FormationScene");
    see("安排第一支隊伍吧");
    dawdle();
    tap("svtFormationBtn");
    Hub(*this).makeFirstParty();
    picture("party");
    tap("TitleInfo/backBtnBgSprite");
    waitForScene("FormationScene");
    wait(1);
    picture("formation");
    tap("TitleInfo/backBtnBgSprite");
    waitForScene("TerminalScene");
    dawdle();
    picture("map");
    tap("Spot_9903");
    Hub(*this).chooseQuest(9900004);
    waitForScene("FollowerScene");
    see("助你一臂之力");
    dawdle(); // and has read it
    wait(1);
    tap("FollowerSelectItemListViewObject");
    waitForScene("PartyOrganizationScene");
    dawdle();
    tap("tutorialPartyStartButton");
    fight();
    see("天亮了。兩盞燈，往山頂去"); // the prologue is over
    picture("prologue-end");
    see("夥伴可以在強化中變得更強");
    dawdle();
    tap("menuButton");
    dawdle();
    picture("menu-combine");
    tap("buttonList4");
    waitForScene("CombineScene");
    // beLed() goes through the guided strengthening and gives its cost as a positive number, hence
    // the minus.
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
    // The argument says whose servant was borrowed: Stranger here, Friend on the fifth day, and 0
    // where the game lends one.
    fight(Stranger);
    picture("rewards");
    returnToHub();
}

void Week::secondDay() {
    begin();
    // Supplies for this day: the QP pays for the strengthening below, the ascension takes two of
    // 201 and one of 202, and the skill two more of 201.
    send({{9700300, 8, server::gift::SERVANT}, {201, 10}, {202, 10}, {Book::Qp, 200000}});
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
    // The free draw must leave the book as it was.
    book.enter({});
    returnToHub();

    openMenu();
    readHelps();
    openPanel("夥伴強化");
    readHelps();
    Combiner::choose(100100);
    int64_t cost = 0;
    // How many rounds are needed depends on the cards he owns, so the loop runs until the way to
    // the ascension is offered, which happens at the level limit. Each round is entered by itself,
    // with its own price.
    do { // twenty at a time, the cheapest first
        see("請選擇素材");
        tap("推薦");
        tap("RecommenededConfigDialog/decideButton");
        // The dialog must be gone before the price is read and the button behind it is pressed.
        seeNoMore("RecommenededConfigDialog");
        picture("food");
        // The price is read before the button is pressed, because it belongs to the choice now on
        // the screen.
        cost = price();
        tap("combineBtn");
        Combiner::agree();
        watch("combineBtn");
        book.enter({{Book::Qp, -cost}});
        picture("grown");
        wait(0.5);
    } while (!sees("前往明度提升"));

    tap("前往明度提升"); // he has reached his level's limit
    readHelps();
    see("limitCntCtr/itemInfoList1");
    // Read anew: cost still holds the price of the last round of feeding.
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
    // The amount comes from the gift's row in the master data, so the entry follows when that row
    // is changed.
    book.enter({{Book::FriendPoint, rowOf("mstGift", 2101)["num"]}});

    // He runs away from a quest that takes half of what he has, until he is too tired for it.
    for (;;) {
        Hub(*this).chooseBoard(9999);
        readHelps();
        Hub(*this).chooseBoard(1002);
        readHelps();
        Hub(*this).chooseQuest(1002003);
        // Either may follow: the offer of item 100, when he is too tired, or the list of helpers.
        // Waiting for one alone would fail in the other case.
        waitUntil([this] { return sees(item(100)) || canTouch("FollowerSelectItemListViewObject"); }, "what follows");
        if (sees(item(100))) break;
        Hub(*this).chooseSupport();
        readHelps();
        tap("partyStartButton");
        Fighter(*this).giveUp();
        returnToHub();
    }
    picture("tired");
    tap(item(100));
    tap("CommonConfirmDialog/DecideButton");
    waitForScene("FollowerScene");
    // One of item 100 is used up, and the quest he was refused goes on straight to the choice of a
    // helper.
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
    tap("購買火種");
    wait(0.6);
    picture("age");
    tap("16歲以上（新臺幣）");
    tap("CommonConfirmDialog/DecideButton");
    see(pack(2));
    picture("stones");
    tap(pack(2));
    see("已購買火種");
    tap("StonePurchaseNotificationMenu/closeButton");
    // The number of stones is looked up for the same pack, 2, that was tapped, so the two numbers
    // must be changed together.
    book.enter({{Book::Stone, stonesIn(2)}});
    returnToHub();

    openSummons(); // ten draws
    readHelps();
    picture("summons");
    tap("multiPayBtn");
    tap("decideButton");
    watchWhoCame();
    readHelps();
    book.enter({{Book::Stone, -TenDraws}});
    picture("ten");
    leaveResult();
    tap("leftArrowBtn"); // some are sold at once from now on
    see("每日一次");
    tap("settingBtnObject");
    wait(1);
    // Presses settingButton1, settingButton2 and settingButton3, one after the other. They take
    // effect only with the decision below, and so before the next draw.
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
    // Without this, a draw in which nothing was sold would pass with an entry of 0.
    EXPECT_GT(income, 0);
    book.enter({{Book::Qp, income}});
    returnToHub();

    enterRoom(); // a new favourite
    picture("room");
    tap("更換最愛");
    see("CardListViewObject");
    wait(0.5);
    picture("favourites");
    // Takes the fourth card, counted from 0; at() throws if the list shows fewer.
    auto card = all("CardListViewObject").at(3)->get<game::CardListViewObject>();
    // The card's own id is read before the tap, while the list is still there. It names this one
    // card, not its kind, of which he may own several.
    auto chosen = card->GetItem<game::CardListViewItem>()->OwnedId();
    tap(card->gameObject());
    tap("CommonConfirmDialog/DecideButton");
    seeNoMore("CommonConfirmDialog");
    // The closed dialog doesn't yet prove the change, so this waits until the game's own user
    // record names the chosen card.
    waitUntil([&] { return game::UserGameMaster::getSelfUserGame()->favoriteUserSvtId == chosen; }, "his choice");
    wait(1);
    pressBack();
    see("返回標題");
    wait(1);
    tap("svtTouch/area");
    see("Talk/TalkLab");
    picture("speaks");
    returnToHub();
}

void Week::fourthDay() {
    begin();
    send({{Sand, 600}});
    takePresents();
    become([](server::Player& player) { brightenLamp(player, 12); });
    // The first pair is written out as std::pair so that the type of the list can be deduced; the
    // others follow it. Each is a place and its quest, and quest 1000010 is on board 101, the
    // other two on board 100.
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
    buy("晨星之盞");
    // Of the sand, 200 pays for one piece of 7999.
    book.enter({{Sand, -200}, {7999, 1}});
    Shop::choose("晨星之盞"); // there was only one
    see("已經售完");
    picture("sold-out");
    pressBack();
    wait(1);
    chooseTab("tabs2");
    int64_t drawn = 0;
    // The second ten are drawn with the button that stands on the result of the first.
    for (auto button : {"multiGachaBtn", "againButton"}) { // ten each empty the box
        tap(button);
        wait(6);
        drawn += 10;
    }
    picture("box-drawn");
    // The guide may have one or several things to say, so he taps until the label shows, but at
    // most five times; if it stays away, the check below fails.
    for (int32_t taps = 0; taps < 5 && !sees("eventGachaAllNumLb"); ++taps) { // what the guide says of it
        tapAt({-300, 100});
        wait(1);
    }
    // The box holds 20 and two times ten were drawn, so none are left.
    EXPECT_EQ(read("eventGachaAllNumLb"), "剩餘　0/20");
    // Each draw costs 2 sand: with 20 drawn, the entry is -40.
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
    Shop::choose("收到星之祭的邀請");
    see("MissionRewardGetDialog");
    wait(0.5);
    tap("MissionRewardGetDialog/closeButton");
    wait(1);
    // The reward of the mission just taken. It is entered apart from the draws, which are already
    // in the book.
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
    tap("EventServantFatigueListViewObject"); // the tired one comes first
    see("FatigueRecoveryConfirmationDialog");
    wait(0.5);
    tap("FatigueRecoveryConfirmationDialog/decideButton");
    seeNoMore("EventServantFatigueListViewManager");
    picture("resting");
    returnToHub();
    // Neither the tabs of this event nor the rest given to the tired servant may cost anything.
    book.enter({});
}

void Week::fifthDay() {
    begin();
    Befriender::enter();
    readHelps();
    // The tab is tapped only if the one who asks isn't already in view, since the screen may open
    // on either list.
    if (!sees("千代")) tap("tabOfferedButton"); // a new day begins with those who ask
    see("千代");
    picture("offers");
    drag({0, -100}, {0, 50});
    wait(0.5);
    // Several rows carry the same buttons, so the button is looked for beside the name. The first
    // accepts and the second refuses, as the two answers show.
    tapOf("千代", "firstButton");
    Befriender::agree("已成為好友");
    tapOf("阿哲", "secondButton");
    Befriender::agree("已拒絕申請");
    search("100,000,009,001");
    see("青葉");
    wait(0.5);
    picture("found");
    tap("friendSearchResultMenu/followButton");
    Befriender::agree("已追蹤");
    leave();

    enterRoom(); // he wants to hear no more of whom he refused
    tap("遊戲設定");
    wait(1);
    // The entry for refused players stands far down the settings, so he scrolls eight times before
    // he taps it.
    for (int32_t i = 0; i < 8; ++i) drag({0, -150}, {0, 150});
    wait(1);
    tap("blacklist/button");
    see("阿哲");
    picture("refused");
    tap("operationButton");
    tap("CommonConfirmDialog/DecideButton");
    see("沒有拒絕過好友申請"); // he is on the other list now
    returnToHub();

    tap("menuButton"); // whom others may borrow
    tap("編隊");
    waitForScene("FormationScene");
    readHelps();
    tap("supportSelectBtn");
    waitForScene("SupportSelectScene");
    readHelps();
    tap("supportSelectObject9/touchServant");
    tap("SupportServantListViewObject");
    seeNoMore("SupportServantSelectMenu");
    picture("supports");
    tap("確定");
    wait(1.5);
    tap("TitleInfo/backBtn");
    waitForScene("FormationScene");
    returnToHub();

    patrol(); // his friend's servant fights
    waitForScene("FollowerScene");
    picture("helpers");
    // This works only because her request was accepted earlier this day; that also makes Friend
    // the right argument for the fight.
    tap("千代");
    waitForScene("PartyOrganizationScene");
    readHelps();
    tap("partyStartButton");
    fight(Friend);
    returnToHub();
}

void Week::sixthDay() {
    begin();
    // Supplies for this day: 7999 and 1000 are each spent once in the strengthening below, 201 for
    // the command card, 202 for the costume, and the QP for all of it.
    send({{Book::Qp, 9000000}, {201, 50}, {202, 50}, {203, 50}, {1000, 50}, {7999, 5}, {305, 5}});
    takePresents();
    // The level cap is worked out here, outside, and captured by value; the function then only
    // changes the player.
    become([last = levelCap(100300, 4)](server::Player& player) { // what a busy week brings
        auto card = [](int64_t svtId, int64_t lv, int64_t limitCount) {
            return server::Row::of({{"svtId", svtId},
                                    {"lv", lv},
                                    {"exp", 0},
                                    {"limitCount", limitCount},
                                    {"hp", 2000},
                                    {"atk", 1800},
                                    {"skillLv1", 1},
                                    {"treasureDeviceLv1", 1},
                                    {"createdAt", 1}});
        };
        // The kinds take turns: even i gives 9700100, odd i 9700200, 65 of each.
        for (int64_t i = 0; i < 130; ++i) player.add("userSvt", card(9700100 + i % 2 * 100, 1, 0));
        // Two each of 9400010 and 9400020, by the same reckoning.
        for (int64_t i = 0; i < 4; ++i) player.add("userSvt", card(9400010 + i % 2 * 10, 1, 0));
        player.add("userSvt", card(100300, last, 4));                         // after his last ascension
        // Two more of 100100, which is strengthened below with one of its own kind.
        for (int64_t lv : {5, 6}) player.add("userSvt", card(100100, lv, 0)); // of a kind
        player.add("userSvt", card(100400, 20, 0));                           // who likes the player as much as he can
        player.edit("userSvtCollection", {100400}).set("friendshipRank", 10);
        player.edit("userSvtCollection", {100400}).set("friendship", 1000000);
        for (auto& row : player.all("userSvt"))
            if (row["svtId"] == 800100) player.edit("userSvt", {row["id"]}).set("limitCount", 1);
        // The collection's record of the highest stage is raised along with the cards, so that the
        // two agree.
        player.edit("userSvtCollection", {800100}).set("maxLimitCount", 1);
        // The costume and the quests depend on what he has won, so the quest is marked as won
        // here, without playing it.
        haveWon(player, {1000010});
        for (int64_t kind : {8400010, 8400020})
            player.add("userCommandCode", server::Row::of({{"commandCodeId", kind}, {"createdAt", 1}}));
        // The 130 cards of the first loop alone are more than this, so the patrol below finds him
        // without room.
        player.edit("userGame").set("svtKeep", 100);
    });

    patrol(); // who has no room left can't leave
    see("擴充上限");
    picture("full");
    tap("擴充上限");
    see("擴充夥伴持有上限");
    tap("ServantFramePurchaseMenu/decideButton");
    see("持有上限已擴充");
    picture("more-room");
    tap("ServantFramePurchaseMenu/closeButton");
    // More room costs one stone.
    book.enter({{Book::Stone, -1}});
    returnToHub();

    tap("menuButton");
    tap("編隊");
    waitForScene("FormationScene");
    readHelps();
    tap("保管庫");
    waitForScene("WarehouseScene");
    readHelps();
    // Sorted so that the drag picks up the weak cards, of which there are plenty, and not those
    // strengthened later this day.
    weakestFirst();
    drag({-420, 40}, {-420, -140}, 0.6, 1.2); // he holds one, and slides over a row
    // A touch outside the window closes it. This is used on the question, which must then come
    // again, and on the notice after storing.
    auto besideIt = [this] {
        wait(0.5);
        tapAt({-480, 260});
        seeNoMore("warehouseConfirmMenu");
    };
    tap("warehouseListMenu/decideButton");
    besideIt(); // he thinks again
    tap("warehouseListMenu/decideButton");
    tap("warehouseConfirmMenu/decideButton");
    see("已把卡片存入保管庫");
    besideIt();
    picture("storage");
    returnToHub();

    openShop();
    readHelps();
    Shop::choose("出售夥伴與裝備");
    see("全部取消");
    wait(0.6);
    weakestFirst();
    // The drag takes 20 seconds, where the one in the storage took 0.6, so that the list has time
    // to scroll on while the finger stays low.
    drag({-420, 40}, {-420, -230}, 20, 1.2); // the list follows his finger
    picture("sale");
    // Only the first three characters are read, as the label goes on after the count. A hundred or
    // more shows that the selection went on while the list scrolled.
    EXPECT_GE(numberIn(read("selectDoneLabel").substr(0, 3)), 100);
    // Both sums are read before the sale, while the selection they belong to still stands.
    auto worth = numberIn(read("qpDataLabel")), mana = numberIn(read("mpDataLabel"));
    tap("servantOperationManager/decideButton");
    tap("servantSellConfirmMenu/decideButton");
    see("已出售");
    picture("sold");
    tap("NotificationDialog/OkBtn");
    book.enter({{Book::Qp, worth}, {Book::Mana, mana}});
    returnToHub();

    openMenu();
    readHelps();
    // Each of these three uses a card prepared above: 100100 has others of its kind, 100300 stands
    // at its cap after the last ascension, and 100400 has friendship rank 10. The last argument
    // lists the items spent; the first needs none.
    grow("奧義強化", 100100, {});
    grow("等級突破", 100300, {{7999, -1}});
    grow("羈絆突破", 100400, {{1000, -1}});
    openPanel("裝備強化");
    readHelps();
    chooseEquipment();
    // The price is read after the choice and before the button, as with the servants.
    auto cost = price();
    picture("equipment");
    tap("combineBtn");
    wait(0.6);
    // This question comes only for some choices of material, so its absence is no failure, and he
    // waits only if it was there.
    if (tapIfOpen("ServantCheckEquipDialog/decideButton")) wait(0.8);
    Combiner::agree();
    watch("SvtEquipCombineControl/baseTouch");
    book.enter({{Book::Qp, -cost}});
    pressBack();

    openPanel("裝上刻印");
    readHelps();
    Combiner::choose(100100);
    see("請點選一張指令卡");
    tap("commandCardList2");
    wait(0.5);
    tap("combineBtn"); // opens the card for codes
    Combiner::agree();
    see("請點選一張指令卡");
    // Opening the card is what costs: 10000 QP and one of 201. Putting codes on it is free, as the
    // empty entry after the loop demands.
    book.enter({{Book::Qp, -10000}, {201, -1}});
    // The first way puts a code on the empty card; the second is offered only once one is worn, so
    // the order matters.
    for (auto way : {"選擇刻印", "更換"}) { // the second one takes the first one's place
        tap("commandCardList2");
        tap(way);
        wait(1);
        auto codes = all("CombineCommandCodeListMenu/servantFaceIcon");
        // What stays are icons that can be tapped and carry no message over them. The last of
        // these is taken, so at least one must be left; the two codes given this morning see to
        // it, even when one is worn.
        std::erase_if(codes, [](auto code) { // lucky players have more than fit, and one is worn already
            auto notice = code->parent()->find("maskMessageLabel");
            return !isOpen(*code) || (notice && !notice->template get<Label>()->text().empty());
        });
        tap(*codes.back());
        tap("decideButton");
        see("重新選擇");
        picture("code");
        tap("combineBtn");
        wait(0.6);
        // Asked only in some cases, so he answers if the question is there and otherwise goes on.
        tapIfOpen("SetRarityDialogControl/decideButton");
        see("請點選一張指令卡");
        wait(1);
    }
    book.enter({});
    pressBack();

    openPanel("開放服裝");
    readHelps();
    tap("baseTouch");
    wait(1);
    tap("ServantCostumeListMenu/servantFaceIcon");
    see("請選擇服裝");
    wait(0.5);
    tap("祭典和服");
    see("可以製作這件服裝");
    picture("costume");
    tap("combineBtn");
    wait(0.6);
    Combiner::agree();
    watch("請選擇服裝");
    // The costume costs 10000 QP and two of 202.
    book.enter({{Book::Qp, -10000}, {202, -2}});
    returnToHub();
}

void Week::seventhDay() {
    begin();
    takeMission("每週", "進行10次友情召喚");
    book.enter({{Book::Qp, 10000}});

    // A present and an offer end while he looks at them.
    onServer([](server::Call& call) {
        auto present = server::sendPresent(call, server::gift::ITEM, Book::Qp, 777, "差一點");
        // Dated back by the whole time a present is kept, less 600 seconds: it has ten minutes
        // left.
        present.set("createdAt", call.now - call.master.constant("PRESENT_VALID_TIME") + 600);
    });
    tap("PlayerStatus/gift");
    see("QP +777");
    // Twenty minutes into the seventh day, counted from the offset of six whole days. The present
    // is already on his screen and runs out there, since 1200 is more than 600.
    server.clockOffset(6 * 86400 + 1200);
    tap("QP +777");
    see("領取期限已過");
    picture("expired");
    returnToHub();
    openShop();
    Shop::choose("燈油交換");
    Shop::choose(nameOf("mstShop", 307));
    // An hour short of seven whole days. The clock moves only after the offer was opened, so it is
    // the purchase that is turned down, not the choice.
    server.clockOffset(7 * 86400 - 3600);
    tap("decideButton");
    see("商品已下架");
    picture("closed");
    returnToHub();
    // Worked out before the restart and entered after it, when the points have come in.
    auto thanks = friendsThanks();
    restart(); // midnight has passed
    comeBack();
    book.enter({{Book::FriendPoint, thanks}});

    enterRoom(); // an evening in his room
    tap("資料室");
    see("主線劇情");
    readHelps();
    tap("主線劇情");
    tap("第一章 雪與星的旅途");
    tap("第1節 啟程");
    // Called again and again while waiting. The skip button opens a question, which the next call
    // answers first, and so it gets through each part, however many there are. It is done when the
    // entry in the list can be tapped again.
    auto skipAll = [this] { // before the battle and after it
        for (auto button : {"ScriptSkipDialog/DecideButton", "ScriptManager/skipButton"}) tapIfOpen(button);
        return canTouch("第1節 啟程");
    };
    wait(1);
    waitUntil(skipAll, "the list of stories", Line::current(), 60);
    wait(1);
    picture("story");
    backTo("夥伴紀錄");
    tap("夥伴紀錄");
    tap("北境劍客");
    see("召喚");
    wait(1);
    for (int32_t i = 0; i < 3; ++i) drag({250, -100}, {250, 150});
    wait(1);
    tap("初次問候");
    see("Talk/TalkLab");
    picture("voice");
    backTo("夥伴圖鑑");
    for (auto collection : {"夥伴圖鑑", "服裝圖鑑"}) {
        tap(collection);
        see("MaterialCollectionServantListViewObject");
        picture(collection);
        backTo("夥伴圖鑑");
    }
    backTo("音樂播放");
    tap("音樂播放");
    tap("交鋒");
    wait(0.5);
    EXPECT_TRUE(game::SoundManager::isPlayBgm("BGM_BATTLE_1"));
    picture("music");
    // Pairs of an entry and something that is seen only on its screen.
    for (auto [entry, shown] : {std::pair("指揮官檔案", "MstProfileComponent"),
                                {"遊戲設定", "SetGameOptionComponent"},
                                {"持有道具", "UserItemListViewObject"},
                                {"公告與說明", "notices/help"}}) {
        // He first goes back until the entry is in view, because the screen opened before it
        // covers the list.
        backTo(entry);
        tap(entry);
        see(shown);
        picture(entry);
    }
    tap("notices/help");
    wait(1);
    picture("help");
    backTo("序號兌換");
    tap("序號兌換");
    tap("passward1Input");
    type("WELCOME");
    tap("decideButton");
    see("兌換成功");
    tap("NotificationDialog/OkBtn");
    backTo("返回標題");
    // Looking round his room, and the code too, must leave the book as it was.
    book.enter({});

    // Everything is noted before he leaves for the title and compared after he is back, so that
    // the way through the title neither loses nor adds anything.
    auto left = tables();
    tap("返回標題");
    tap("CommonConfirmDialog/DecideButton");
    comeBack();
    left.erase("userLogin"); // which has its hour
    // The login is taken out on both sides; left in one of them, it would count as a difference.
    auto found = tables();
    found.erase("userLogin");
    expectSame(left, found, "after the title");
}

TEST_F(Week, IsPlayedFromTheFirstStartOn) {
    using Day = void (Week::*)();
    // The order matters: a day's place in this list is its number, and each day relies on what
    // those before it did.
    const Day days[] = {&Week::firstDay, &Week::secondDay, &Week::thirdDay,  &Week::fourthDay,
                        &Week::fifthDay, &Week::sixthDay,  &Week::seventhDay};
    auto only = std::getenv("JOURNEY_DAY");
    for (auto day : days) {
        // Counted for days that are left out as well, so that the number stays right: with
        // JOURNEY_DAY=4, today is 4 when fourthDay() runs.
        ++today;
        // Without the variable every day is played. A text that is no number reads as 0 and so
        // plays none.
        if (!only || std::atoi(only) == today) (this->*day)();
    }
    expectNothingMissed("at the week's end");
}
}
