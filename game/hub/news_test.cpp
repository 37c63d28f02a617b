// The news open by themselves once in a run, and only when they are new.
#include "game/hub/scr_terminal_list_top.h"
#include "game/mission/mission_notify_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/web_view_manager.h"
#include "journeys/whole_client.h"

namespace journeys {
// Plays several runs of the client against one server, which remembers the player between them.
// openAgain starts a run and tells whether the news came up by themselves.
struct News : WholeClient {
    void enterHubByName() {
        enterHub();
        server.look(
            [](server::World& world) { return world.players().at(0)->edit("userGame").set("name", "小燈"), 0; });
    }
    // The moment between the hub's question and its answer: the list is waiting and the news do
    // not count as shown yet.
    static bool isAsking() {
        auto list = world().find<game::ScrTerminalListTop>();
        return list && list->stateName() == "AREA WAIT" && !game::TerminalPramsManager::IsDispDone_AutoWebView;
    }
    void leaveAndReturn() {
        using Scenes = game::MeridelSceneManager;
        // The way back is asked for only when the first change of scene is over.
        Scenes::transitionScene(game::SceneList::Type::Shop);
        waitFor("ShopScene");
        runUntil([] { return !Scenes::isBusy(); }, "the shop");
        Scenes::transitionScene(game::SceneList::Type::Terminal);
        waitFor("TerminalScene");
    }
    bool openAgain(bool leavesMeanwhile = false) { // as in a run of its own
        // The mark is static and outlives the reboot, so it is cleared by hand, as the end of a
        // process would do.
        game::TerminalPramsManager::IsDispDone_AutoWebView = false;
        game::ManagementManager::reboot();
        waitFor("TitleScene");
        runUntil([] { return game::DataManager::isLogin; }, "the publisher's login");
        tap("tapArea");
        waitFor("TerminalScene");
        if (leavesMeanwhile) {
            runUntil(isAsking, "the question for news");
            leaveAndReturn();
        }
        bool areOpen = false;
        // Gives the news 200 frames to open and stops at the first frame in which they do.
        for (int32_t i = 0; i < 200 && !areOpen; ++i) frames(1), areOpen = game::WebViewManager::IsBusy();
        if (areOpen) game::WebViewManager::Instance()->Close();
        return areOpen;
    }
};
TEST_F(News, OpenAgainOnlyWhenTheyHaveChanged) {
    enterHubByName();
    EXPECT_TRUE(openAgain());
    EXPECT_FALSE(openAgain());
    server.clockOffset(7 * 86400); // the second week has its own
    // Leaving the hub while the question is still open must not cost the player the news.
    EXPECT_TRUE(openAgain(true));
    EXPECT_FALSE(openAgain());
}
// A quest that tells of no missions never ended its pause.
TEST_F(News, OfMissionsComeWithTheHub) {
    enterHubByName();
    openAgain();
    // The pause is started by hand here, and it is the hub's list that has to end it.
    game::MissionNotifyManager::Instance().StartPause();
    leaveAndReturn();
    runUntil([] { return !game::MissionNotifyManager::Instance().IsPause(); }, "the hub's list");
}
}
