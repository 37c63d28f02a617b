// The start under bad luck: whatever fails, the player is asked, says "again", and arrives.
#include "engine/core/test_log.h"
#include "engine/device/files.h"
#include "engine/view/window.h"
#include "game/assets/asset_loader.h"
#include "game/common/settings.h"
#include "journeys/hub.h"

namespace journeys {
using Fault = server::SampleServer::Fault;

TEST_F(Journey, TheSecondStartDownloadsNothing) {
    open();
    see("TitleScene/tapArea");
    wait(1); // its music comes, too
    // Counted after the wait, since a download that came in later would be charged to the second
    // start and spoil the sum.
    auto downloads = server.downloads();
    EXPECT_GT(downloads, 0);
    restart();
    see("TitleScene/tapArea");
    EXPECT_EQ(server.downloads(), downloads + 1) << "the list, to see that nothing is new";
}

TEST_F(Journey, ADeadNetworkDelaysTheStartButLosesNothing) {
    auto address = server.address() + "/servers.json";
    // The first address leads to port 1 of this machine, where the test starts no server, so the
    // list has to come from the second.
    game::settings::set("app.serverLists", Value::array({"http://127.0.0.1:1/servers.json", address}));
    server.failDownloads(Fault::Status500, 2);
    server.failNext(Fault::CutBody, 2);
    open();
    // How often the question comes isn't fixed, so each round of the wait answers it if it is
    // open, then looks for the title.
    waitUntil(
        [&] {
            tapIfOpen("重試");
            return canTouch("TitleScene/tapArea");
        },
        "the title");
    takeLog();
}

TEST_F(Journey, ADeadDataServerIsPassedOver) {
    server::SampleServer dead;
    dead.failDownloads(Fault::Status500, 100);
    auto game = Value::dictionary({{"name", "1001"}, {"url", server.address()}});
    // The dead server stands first, so the start has to try it before it comes to the living one;
    // the two counts below prove that both were asked.
    auto list = Value::dictionary(
        {{"gameServers", Value::array({game})}, {"dataServers", Value::array({dead.address(), server.address()})}});
    auto file = files::dataFolder() / "servers.json";
    std::string text;
    json::write(text, list);
    files::write(file, text);
    game::settings::set("app.serverLists", Value::array({"file://" + file.string()}));
    open();
    see("TitleScene/tapArea");
    EXPECT_GT(dead.downloads(), 0);
    EXPECT_GT(server.downloads(), 0);
    EXPECT_TRUE(game::AssetLoader::tryNewLineErrorCode.ends_with("00")) << "only the first one failed";
    takeLog();
}

// The question whether to try again goes with a new start; the next download that fails asks anew.
TEST_F(Journey, AFailedDownloadIsAskedAboutAfterANewStartToo) {
    enterHub();
    // The first round leaves the question open and starts anew; the second ends with it open
    // again, for the tap below. calmDown() comes before either, so that the downloads that follow
    // can succeed.
    for (bool isAgain : {false, true}) {
        server.failDownloads(Fault::Status500, 100);
        Hub(*this).chooseBoard(100);
        see("下載資源文件失敗");
        server.calmDown();
        if (isAgain) break;
        restart();
        comeBack();
    }
    tap("重試");
    Hub(*this).choosePlace(10001);
    takeLog();
}

// The server refuses the player's name and says what he should do: he reads why, and gets there.
struct Refusal {
    // place is what can be touched once the refusal has been read; without any characters it means
    // that the window closes instead.
    const char *action, *place;
};
struct Refused : Journey, testing::WithParamInterface<Refusal> {};
INSTANTIATE_TEST_SUITE_P(
    Server, Refused,
    testing::Values(Refusal{"stay", "entryNameInput"}, Refusal{"retry", "WebViewManager/CloseButton"},
                    Refusal{"refresh_terminal", "entryNameInput"}, Refusal{"invalid_battle", "entryNameInput"},
                    Refusal{"reload_cache", "entryNameInput"}, Refusal{"login_again", "entryNameInput"},
                    Refusal{"return_title", "TitleScene/tapArea"}, Refusal{"maintenance", "TitleScene/tapArea"},
                    Refusal{"data_update", "TitleScene/tapArea"}, Refusal{"invalid_user", "TitleScene/tapArea"},
                    Refusal{"app_update", ""}),
    [](auto& test) { return std::string(test.param.action); });
TEST_P(Refused, LeadsThePlayerWhereTheServerSays) {
    open();
    tap("TitleScene/tapArea");
    tap("TripleButtonDlgComponent/rightBtn");
    tap("entryNameInput");
    type("小燈");
    tap("confirmBtn");
    // Set only now, just before the button that sends the name, so that no earlier request uses up
    // the refusal.
    server.refuseNext(GetParam().action, "title", "why");
    tap("CommonConfirmDialog/DecideButton");
    see("why");
    show(std::string("refused-") + GetParam().action);
    wait(0.5);
    // The dialog may come with either button: tapIfOpen() tries the one without failing, and tap()
    // then insists on the other.
    if (!tapIfOpen("ErrorDialog/CloseButton")) tap("ErrorDialog/DecideButton");
    if (GetParam().place[0])
        waitUntil([&] { return canTouch(GetParam().place); }, GetParam().place);
    else
        waitUntil([] { return Window::isClosing(); }, "the end");
}
}
