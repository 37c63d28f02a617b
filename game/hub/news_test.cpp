// The news open by themselves once in a run, and only when they are new.
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/web_view_manager.h"
#include "journeys/whole_client.h"

namespace journeys {
struct News : WholeClient {
    bool openAgain() { // as in a run of its own
        game::TerminalPramsManager::IsDispDone_AutoWebView = false;
        game::ManagementManager::reboot();
        waitFor("TitleScene");
        runUntil([] { return game::DataManager::isLogin; }, "the publisher's login");
        tap("tapArea");
        waitFor("TerminalScene");
        bool areOpen = false;
        for (int32_t i = 0; i < 200 && !areOpen; ++i) frames(1), areOpen = game::WebViewManager::IsBusy();
        if (areOpen) game::WebViewManager::Instance()->Close();
        return areOpen;
    }
};
TEST_F(News, OpenAgainOnlyWhenTheyHaveChanged) {
    enterHub();
    server.look([](server::World& world) { return world.players().at(0)->edit("userGame").set("name", "小燈"), 0; });
    EXPECT_TRUE(openAgain());
    EXPECT_FALSE(openAgain());
    server.clockOffset(7 * 86400); // the second week has its own
    EXPECT_TRUE(openAgain());
    EXPECT_FALSE(openAgain());
}
}
