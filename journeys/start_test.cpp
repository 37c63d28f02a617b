#include "engine/core/test_log.h"
#include "engine/device/files.h"
#include "engine/view/window.h"
#include "game/assets/asset_loader.h"
#include "game/net/requests/user_name_change_request.h"
#include "game/sound/sound_manager.h"
#include "journeys/whole_client.h"

namespace journeys {
using Fault = server::SampleServer::Fault;

TEST_F(WholeClient, AFreshInstallReachesTheTitleAndTheSecondStartDownloadsNothing) {
    open();
    waitFor("TitleScene");
    auto downloads = server.downloads();
    EXPECT_GT(downloads, 0);
    game::ManagementManager::reboot();
    waitFor("TitleScene");
    EXPECT_EQ(server.downloads(), downloads + 1) << "the list, to see that nothing is new";
    EXPECT_TRUE(ui.dialogs.empty());
    EXPECT_EQ(game::SoundManager::Instance()->GetCueSheet("ar93"), "SE");
}
TEST_F(WholeClient, ATapLeadsANewPlayerToTheHubAndAReturningOneToo) {
    enterHub();
    game::ManagementManager::reboot();
    waitFor("TitleScene");
    runUntil([] { return game::DataManager::isLogin; }, "the publisher's login");
    tap("tapArea");
    auto speaker = game::SeManager::Instance()->gameObject().child("SePlayerObject")->get<game::SoundSource>();
    EXPECT_EQ(speaker->cueName, "sy1") << "a tap is heard";
    waitFor("TerminalScene");
}

// Whatever fails on the way: the player is asked, says "again", and arrives.
TEST_F(WholeClient, ADeadNetworkDelaysTheStartButLosesNothing) {
    auto address = server.address() + "/servers.json";
    game::settings::set("app.serverLists", Value::array({"http://127.0.0.1:1/servers.json", address}));
    server.failDownloads(Fault::Status500, 2);
    server.failNext(Fault::CutBody, 2);
    open();
    auto isThere = [&] {
        if (!ui.dialogs.empty()) ui.answer(true);
        return game::MeridelSceneManager::getNowSceneName() == "TitleScene";
    };
    runUntil(isThere, "the title");
    takeLog();
}

TEST_F(WholeClient, ADeadDataServerIsPassedOver) {
    server::SampleServer dead;
    dead.failDownloads(Fault::Status500, 100);
    auto game = Value::dictionary({{"name", "1001"}, {"url", server.address()}});
    auto list = Value::dictionary(
        {{"gameServers", Value::array({game})}, {"dataServers", Value::array({dead.address(), server.address()})}});
    auto file = files::dataFolder() / "servers.json";
    std::string text;
    json::write(text, list);
    files::write(file, text);
    game::settings::set("app.serverLists", Value::array({"file://" + file.string()}));
    open();
    waitFor("TitleScene");
    EXPECT_TRUE(ui.dialogs.empty());
    EXPECT_GT(dead.downloads(), 0);
    EXPECT_GT(server.downloads(), 0);
    EXPECT_TRUE(game::AssetLoader::tryNewLineErrorCode.ends_with("00")) << "only the first one failed";
    takeLog();
}

struct Refusal {
    const char *action, *scene;
};
struct Refused : WholeClient, testing::WithParamInterface<Refusal> {};
INSTANTIATE_TEST_SUITE_P(Server, Refused,
                         testing::Values(Refusal{"stay", "TerminalScene"}, Refusal{"retry", "TerminalScene"},
                                         Refusal{"refresh_terminal", "TerminalScene"},
                                         Refusal{"invalid_battle", "TerminalScene"},
                                         Refusal{"return_title", "TitleScene"}, Refusal{"maintenance", "TitleScene"},
                                         Refusal{"data_update", "TitleScene"}, Refusal{"invalid_user", "TitleScene"},
                                         Refusal{"reload_cache", "TerminalScene"},
                                         Refusal{"login_again", "TerminalScene"}, Refusal{"app_update", ""}),
                         [](auto& test) { return std::string(test.param.action); });
TEST_P(Refused, LeadsThePlayerWhereTheServerSays) {
    enterHub();
    server.refuseNext(GetParam().action, "title", "why");
    game::NetworkManager::getRequest<game::UserNameChangeRequest>()->beginRequest("Ada", 1, "", false);
    runUntil([&] { return !ui.dialogs.empty(); }, "the reason");
    EXPECT_EQ(ui.dialogs[0].message, "why");
    ui.answer(true);
    frames(5); // a new start begins
    if (GetParam().scene[0])
        waitFor(GetParam().scene);
    else
        EXPECT_TRUE(Window::isClosing());
    runUntil([] { return !game::NetworkManager::CommunicationIsBusy(); }, "the last answer");
    EXPECT_TRUE(ui.dialogs.empty());
}
}
