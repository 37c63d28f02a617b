// The title: the terms are read before they are accepted, and an account comes from another device.
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
TEST_F(Journey, TheTermsAreReadRefusedAndAccepted) {
    open();
    tap("TitleScene/tapArea");
    tap("閱讀條款");
    see("WebViewManager/pageLabel");
    show("terms");
    tap("WebViewManager/CloseButton");
    tap("閱讀條款"); // once more
    pressBack();
    seeNoMore("WebViewManager/pageLabel");
    tap("不同意");
    tap("TitleScene/tapArea");
    tap("同意");
    see("entryNameInput");
}

TEST_F(Journey, NobodyLeavesANewStartByTheMenu) {
    enterHub();
    see("menuButton");
    restart();
    waitUntil(
        [&] {
            EXPECT_FALSE(sees("menuButton"));
            return canTouch("TitleScene/tapArea");
        },
        "the title");
}

static std::string moveAway(server::SampleServer& server) { // from now on his device is another one; gives his key
    return server.look([](server::World& world) {
        auto& player = *world.players().front();
        player.notes().set("account", "another device");
        return player.find("userContinue").text("continueKey");
    });
}

TEST_F(Journey, AnAccountMovesToThisDeviceAndStays) {
    enterHub();
    auto key = moveAway(server);
    restart();
    tap("裝置轉移");
    show("takeover");
    pressBack();
    seeNoMore("takeoverWindow");
    tap("裝置轉移");
    tap("takeoverInput");
    type(key);
    tap("takeoverWindow/decide");
    see("小燈的帳號已轉移");
    show("taken-over");
    tap("NotificationDialog/OkBtn");
    for (int32_t start = 0; start < 2; ++start) {
        comeBack();
        EXPECT_EQ(game::UserGameMaster::getSelfUserGame()->name, "小燈") << "start " << start;
        for (auto& card : game::table<game::UserServantMaster>().getEntitys())
            EXPECT_FALSE(card->IsNew()) << "he has had it for long";
        restart();
    }
}

// Somebody else plays on this device, and leaves a battle behind.
TEST_F(Journey, WhoeverComesBackFindsNothingOfTheOther) {
    enterHub();
    auto me = game::userId();
    auto key = moveAway(server);
    restart();
    tap("TitleScene/tapArea");
    enterName();
    readNews();
    EXPECT_NE(game::userId(), me);
    ASSERT_TRUE(Hub(*this).startFirstQuest());
    skipStory();
    Fighter(*this).strikes();
    restart();
    tap("裝置轉移");
    tap("takeoverInput");
    type(key);
    tap("takeoverWindow/decide");
    tap("NotificationDialog/OkBtn");
    comeBack(); // without a question about a battle
    EXPECT_EQ(game::userId(), me);
    Hub(*this).chooseBoard(100);
}

// The game lies minimized in the hub for a night: he is told once, and signs in again.
TEST_F(Journey, ADayBeginsWhileTheGameLiesMinimized) {
    constexpr int64_t Night = 20 * 3600;
    enterHub();
    world().appPause(true);
    server.clockOffset(Night);
    world().clock.date(world().clock.date() + Night);
    for (int32_t i = 0; i < 30; ++i) world().frame(0);
    world().appPause(false);
    see("新的一天開始了");
    tap("關閉");
    readNews();
}

// Who plays on while a day ends signs in again, and has its presents.
TEST_F(Journey, ADayBeginsWhileHePlays) {
    auto hour = server.look([](server::World& world) { return world.master().constant("LOGIN_RESET_AT"); });
    auto before = (24 - 10 + hour) * 3600 - 300; // the world begins at ten in the morning
    server.clockOffset(before);
    enterHub();
    auto logins = [this] {
        return server.look([](server::World& world) {
            return int64_t(world.players().front()->find("userLogin")["totalLoginCount"]);
        });
    };
    auto told = "新的一天開始了。\n重新登入，領取今天的獎勵吧。";
    auto signsIn = [&](int64_t known) {
        see(told);
        wait(0.5);
        show("new-day");
        returnToHub();
        EXPECT_EQ(logins(), known + 1);
    };
    auto known = logins();
    tap("menuButton");
    tap("編隊");
    waitForScene("FormationScene");
    wait(400);
    server.clockOffset(before + 400);
    EXPECT_EQ(logins(), known);
    tap("TitleInfo/backBtn");
    signsIn(known);
    server.clockOffset(before + 86400); // the next day, in the hub's missions
    become([](server::Player&) {});
    known = logins();
    tap("PlayerStatus/mission");
    wait(400);
    server.clockOffset(before + 86400 + 400);
    EXPECT_FALSE(sees(told));
    pressBack();
    signsIn(known);
}
}
