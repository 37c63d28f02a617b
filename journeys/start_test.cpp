#include "journeys/journey.h"

namespace journeys {
TEST_F(Journey, AFreshInstallReachesTheTitleAndTheSecondStartDownloadsNothing) {
    open();
    waitFor("TitleScene");
    auto downloads = server.downloads();
    EXPECT_GT(downloads, 0);
    game::ManagementManager::reboot();
    waitFor("TitleScene");
    EXPECT_EQ(server.downloads(), downloads + 1) << "the list, to see that nothing is new";
    EXPECT_TRUE(ui.dialogs.empty());
}
TEST_F(Journey, ADeadNetworkDelaysTheStartButLosesNothing) {
    using Fault = server::SampleServer::Fault;
    server.failDownloads(Fault::Status500, 2);
    server.failNext(Fault::CutBody);
    open();
    runUntil(
        [&] {
            if (!ui.dialogs.empty()) {
                auto answer = ui.dialogs.back().answer;
                ui.dialogs.clear();
                answer(true); // again
            }
            return game::MeridelSceneManager::getNowSceneName() == "TitleScene";
        },
        "the title");
}
TEST_F(Journey, ATapLeadsANewPlayerToTheHub) {
    open();
    waitFor("TitleScene");
    runUntil([] { return game::DataManager::isLogin; }, "the publisher's login");
    tap("tapArea");
    waitFor("TerminalScene");
}
}
