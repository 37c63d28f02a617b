// The player finds people, makes friends of them, keeps them and lets them go.
#include "engine/view/label.h"
#include "game/userdata/user_game.h"
#include "journeys/befriender.h"
#include "server/player.h"

namespace journeys {
struct Friends : Befriender {
    static constexpr int64_t Qingye = 5'000'009'001, Qiandai = 5'000'009'005, Azhe = 5'000'009'006;
    enum Status : int64_t { None, Offer, Offered, Friend };

    // As the server has it, from the side of its first player, or of another one.
    int64_t relation(int64_t other, const char* column = "status", int64_t of = 0) {
        return server.look([=](server::World& world) {
            auto& player = of ? *world.findPlayer(of) : *world.players().front();
            return int64_t(player.find("tblFriend", {other})[column]);
        });
    }
};

TEST_F(Friends, AreOthers) {
    enterHub();
    enter();
    search(game::UserGameMaster::getSelfUserGame()->friendCode);
    see("這是你自己的好友代碼");
}
TEST_F(Friends, AreFoundAndMade) {
    enterHub();
    enter();
    show("friends-1-nobody");             // a new player finds the search
    tap("friendSearchMenu/decideButton"); // without a code
    tap("tabFriendButton");
    see("還沒有好友");
    search("999999999999");
    see("找不到");
    tap("NotificationDialog/OkBtn");
    search("100,000,009,001"); // which takes the other's place
    see("青葉");
    wait(0.5);
    show("friends-2-found");
    tap("classButton2");
    see("friendSearchResultMenu/equipButton");
    tap("friendSearchResultMenu/followButton");
    agree("已追蹤");
    search("100000009001");
    tap("friendSearchResultMenu/followButton");
    see("已經在追蹤");
    tap("NotificationDialog/OkBtn");
    tap("friendSearchResultMenu/decideButton");
    see("要向「青葉」送出好友申請嗎？");
    auto question = find("要向「青葉」")->get<Label>()->text(); // a name's colour would go on behind it
    EXPECT_EQ(question.find('['), question.npos) << question;
    for (bool isBeside : {false, true}) { // both ways lead out of it
        wait(0.5);
        isBeside ? tapAt({-480, 260}) : pressBack();
        seeNoMore("CommonConfirmDialog");
        EXPECT_EQ(relation(Qingye), None);
        tap("friendSearchResultMenu/decideButton");
    }
    agree("已送出好友申請");
    EXPECT_EQ(relation(Qingye), Offer);
    search("100000009001");
    see("已申請"); // nobody is asked twice
    tap("tabFriendButton");
    see("已申請"); // nor there, where the player follows him
    tap("tabOfferedButton");
    see("目前沒有好友申請");
    tap("已送出的申請");
    see("青葉");
    wait(0.5);
    show("friends-3-sent");
    leave();

    server.clockOffset(86400);
    become([](server::Player&) {}); // only older by a day
    enter();                        // a new day begins with those who ask
    see("千代");
    wait(0.5);
    show("friends-4-offers");
    tapOf("千代", "firstButton");
    agree("已成為好友");
    tapOf("阿哲", "secondButton");
    agree("已拒絕申請");
    see("目前沒有好友申請");
    EXPECT_EQ(relation(Qiandai), Friend);
    EXPECT_EQ(relation(Azhe), None);
    tap("tabFriendButton");
    see("千代");
    wait(0.5);
    show("friends-5-friends");
    search("100000009005");
    see("已是好友"); // and nothing more can be asked of her
    wait(0.5);
    show("friends-found-friend");
    tap("tabFriendButton");
    see("千代");

    // A locked friend stays, also when the screen is left by the bar.
    tap("sortOrderButton"); // brings her into view
    tap("modeEditLockButton");
    tapOf("千代", "friendIcon/playerNameLabel");
    tapOf("千代", "messageDispButton");
    see("訊息已隱藏");
    show("friends-6-locked");
    tap("menuButton");
    tap("menuList/buttonList5");
    waitForScene("ShopScene");
    EXPECT_EQ(relation(Qiandai, "flag"), 2 | 8);
    enter();
    tapOf("千代", "secondButton");
    wait(0.5);
    EXPECT_FALSE(sees("CommonConfirmDialog"));
    tap("modeEditLockButton");
    tapOf("千代", "friendIcon/playerNameLabel");
    tapOf("千代", "secondButton");
    agree("已解除好友關係");
    EXPECT_EQ(relation(Qiandai), None);

    // What he lends is looked at, and the list is there again.
    tapOf("青葉", "friendIcon/supportInfoButton");
    waitForScene("SupportSelectScene");
    wait(0.5);
    pressBack();
    waitForScene("FriendScene");
    tap("modeUserDetailButton");
    tapOf("青葉", "friendIcon/playerNameLabel");
    see("ServantStatusDialog");
    wait(0.5);
    pressBack();
    seeNoMore("ServantStatusDialog");
    leave();
}

// Each morning's greetings are closed at one place, the one about his friends, too.
TEST_F(Friends, ThankHimInTheMorning) {
    enterHub();
    server.look([](server::World& world) { world.players().front()->notes().set("friendPoint", 50); });
    restart();
    tap("TitleScene/tapArea");
    waitUntil(
        [this] {
            tapIfOpen("NotificationDialog/OkBtn");
            return sees("你的夥伴協助了其他玩家");
        },
        "the thanks");
    wait(0.6);
    show("friends-thanks");
    tapAt({0, -182});
    readNews();
}

// Both sides are players here: what one does the other finds.
TEST_F(Friends, OthersHearOfIt) {
    constexpr auto longest = "一位名字很長很長的老旅人"; // that a player can give himself
    enterHub();
    auto [other, code] = server.look([](server::World& world) {
        auto& player = world.createPlayer();
        player.edit("userGame").set("name", longest);
        player.edit("userGame").set("friendCode", "100000999999");
        player.takeChanges();
        return std::pair(player.id(), std::string("100000999999"));
    });
    auto me = game::UserGameMaster::getSelfUserGame()->userId;
    enter();
    search(code);
    see(longest);
    auto name = find(longest)->get<Label>();
    EXPECT_LE(name->printedSize().x, name->size().x) << "it ends before what stands beside it";
    show("friends-7-long");
    server.failNext(server::SampleServer::Fault::LostReply, 1);
    tap("friendSearchResultMenu/decideButton");
    tap("CommonConfirmDialog/DecideButton");
    tap("重試");
    see("已送出好友申請");
    tap("NotificationDialog/OkBtn");
    EXPECT_EQ(relation(me, "status", other), Offered);
    tap("tabOfferedButton");
    tap("已送出的申請");
    server.look([&, other = other](server::World& world) { // he refuses meanwhile
        world.findPlayer(other)->remove("tblFriend", {me});
        world.findPlayer(me)->edit("tblFriend", {other}).set("status", 0);
        world.findPlayer(me)->takeChanges();
        return 0;
    });
    tapOf(longest, "secondButton");
    tap("CommonConfirmDialog/DecideButton");
    see("申請已處理");
    show("friends-7-refused");
    pressBack();
    see("目前沒有好友申請"); // the list is right again
    leave();
}

TEST_F(Friends, AreManyAndFull) {
    enterHub();
    server.look([](server::World& world) {
        auto& me = *world.players().front();
        for (int64_t i = 0; i < 300; ++i) {
            auto& other = world.createPlayer();
            other.edit("userGame").set("name", "指揮官" + std::to_string(i));
            other.edit("userGame").set("lv", 1 + i % 100);
            me.edit("tblFriend", {other.id()}).set("status", int64_t(Friend));
        }
        me.edit("userGame").set("friendKeep", 301);
        for (int64_t person = 5'000'009'001; person < 5'000'009'013; ++person)
            me.edit("tblFriend", {person}).set("status", int64_t(person < 5'000'009'002 ? Friend : Offered));
        return 0;
    });
    enter();
    for (auto words : {"好友的夥伴可以借來一起出陣", "追蹤不需要對方同意"}) {
        see(words);
        tap("tutorialNotificationMessage/mask");
    }
    tap("tabFriendButton");
    see("301/301");
    wait(0.5);
    show("friends-8-many");
    tap("sortKindButton");
    tap("classButton2");
    drag({0, -200}, {0, 100}, 0.1);
    wait(1);
    tap("tabOfferedButton");
    for (int32_t i = 0; i < 8; ++i) drag({0, -200}, {0, 100}, 0.1);
    wait(1);
    show("friends-9-last");
    EXPECT_TRUE(canTouch("拒絕")) << "the bar's button covers nobody";
    for (int32_t i = 0; i < 8; ++i) drag({0, -100}, {0, -250}, 0.1);
    wait(1);
    tapOf("北極星", "firstButton");
    see("好友人數已達上限");
    show("friends-9-full");
    pressBack();
    seeNoMore("NotificationDialog");
    leave();
}
}
