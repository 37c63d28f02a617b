// The title: the terms are read before they are accepted, and an account comes from another device.
#include "game/userdata/user_game.h"
#include "journeys/journey.h"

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

TEST_F(Journey, AnAccountMovesToThisDeviceAndStays) {
    enterHub();
    auto key = server.look([](server::World& world) { // from now on his own device is another one
        auto& player = *world.players().front();
        player.notes().set("account", "another device");
        return player.find("userContinue").text("continueKey");
    });
    restart();
    tap("帳號引繼");
    show("takeover");
    pressBack();
    seeNoMore("takeoverWindow");
    tap("帳號引繼");
    tap("takeoverInput");
    type(key);
    tap("takeoverWindow/decide");
    for (int32_t start = 0; start < 2; ++start) {
        tap("TitleScene/tapArea");
        readNews();
        EXPECT_EQ(game::UserGameMaster::getSelfUserGame()->name, "小燈") << "start " << start;
        restart();
    }
}
}
