// Days of operation: the game is shut for a while, an account plays elsewhere, servers are chosen, phones sleep.
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "engine/view/window.h"
#include "game/boot/management_manager.h"
#include "game/common/settings.h"
#include "game/common/signed_in.h"
#include "game/net/request_queue.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
// Takes an account, a device and its servers through a shutdown, refused requests, lost hours and
// a change of server, and looks at what outlasts them. A test tells the server how to answer
// before the tap that will meet that answer, so the order of these lines counts. Files and
// preferences stay on the device through a restart, and the tests compare them or build on them.
// startAgain() is for a game that has closed its window.
struct Operation : Journey {
    void startAgain() { // after the game has ended
        // The process lives on here, so the queue of requests and the old world are cleared by
        // hand. The window has to stay before the game is opened again.
        game::RequestQueue::ofTheGame().clear();
        world().clear();
        Window::stay();
        open();
    }
    void playAs(const std::string& account) { // with the publisher's kit
        Preferences::plain().setText("account", account);
    }
    std::set<std::string> remembered() { // the files on this device, but for what is downloaded, and its preferences
        std::set<std::string> all;
        // Writes out what is still in memory, as the file itself is read below.
        Preferences::plain().save();
        auto folder = files::dataFolder();
        // This doesn't go down into subfolders, so what lies in them isn't counted.
        for (auto& file : std::filesystem::directory_iterator(folder))
            if (file.is_regular_file()) all.insert("the file " + file.path().filename().string());
        auto preferences = json::parse(files::read(folder / "preferences.json").value_or("{}"));
        // Only names count, here and for the files: a changed value isn't noticed. The words in
        // front keep a file apart from a preference of the same name and begin the message that
        // ends in "stays".
        for (auto& [key, value] : preferences.members()) all.insert("the preference " + key);
        return all;
    }
};

TEST_F(Operation, AStartWhileTheGameIsShutKeepsWhatIsInstalled) {
    open();
    see("TitleScene/tapArea");
    wait(1); // its music comes, too
    // Counted after the music has come. The two starts that follow may add one download between
    // them: 40 would become 41, and a file fetched again would make it 42.
    auto downloads = server.downloads();
    server.maintenance("維護至14:00");
    restart();
    see("維護至14:00");
    show("shut");
    tap("ErrorDialog/CloseButton");
    waitUntil([] { return Window::isClosing(); }, "the end");
    server.maintenance("");
    startAgain();
    see("TitleScene/tapArea");
    EXPECT_EQ(server.downloads(), downloads + 1) << "the list, to see that nothing is new";
}

// His account was forbidden or moved while he fought. Whoever signs in next has nothing to do with it, and finds this
// device as he did.
TEST_F(Operation, TheNextPlayerFindsNothingOfThisOne) {
    open();
    tap("TitleScene/tapArea");
    tap("TripleButtonDlgComponent/rightBtn");
    see("entryNameInput");
    // Taken before he has a name. What his playing adds to it has to be gone later; if something
    // of it has vanished by then, that is no matter.
    auto first = remembered();
    enterName();
    readNews();
    tap("PlayerStatus/mission"); // whatever he looks at is remembered
    see("MissionListViewObject");
    wait(1);
    returnToHub();
    tap("menuButton");
    tap("buttonList2");
    waitForScene("FormationScene");
    tap("svtListBtn");
    waitForScene("ServantListScene");
    hold("CardListViewObject");
    see("ServantStatusDialog");
    wait(1);
    returnToHub();
    ASSERT_TRUE(Hub(*this).startFirstQuest());
    skipStory();
    Fighter(*this).strikes();
    restart();
    see("TitleScene/tapArea");
    wait(1);
    server.refuseNext("invalid_user", "", "這個帳號已經轉移");
    tap("TitleScene/tapArea");
    see("這個帳號已經轉移");
    // Done before the dialog is closed, as the start that follows is to find the other account.
    playAs("somebody else");
    tap("ErrorDialog/CloseButton");
    waitUntil([] { return !game::ManagementManager::IsDuringStartup(); }, "the title");
    tap("TitleScene/tapArea");
    see("entryNameInput");                  // at once
    first.insert("the preference account"); // as he calls himself now
    for (auto& thing : remembered()) EXPECT_TRUE(first.contains(thing)) << thing << " stays";
    enterName();
    readNews();
}

TEST_F(Operation, SignedInElsewhereHeReadsWhyInPeace) {
    enterHub();
    become([](server::Player& player) { // there is something to receive
        player.add("userPresentBox",
                   server::Row::of({{"giftType", 2}, {"objectId", 101}, {"num", 1}, {"createdAt", 1}}));
    });
    tap("PlayerStatus/gift");
    wait(1);
    // Only now that the gifts are open, or the request that lists them might be refused in place
    // of the one that receives them.
    server.refuseNext("invalid_user", "", "已在其他裝置登入");
    tap("allReceiveBtn");
    tap("presentDialog/decideButton");
    see("已在其他裝置登入");
    show("elsewhere");
    tap("ErrorDialog/CloseButton");
    // Looks at every frame for five seconds, since a dialog might come late or show itself only
    // briefly.
    for (double end = world().clock.realTime + 5; world().clock.realTime < end; frame())
        if (sees("NotificationDialog")) fail("something covers the title");
    tap("TitleScene/tapArea");
    readNews();
}

TEST_F(Operation, AStoryThatLayOpenForHoursGoesOn) {
    constexpr int64_t TwoHours = 7200;
    enterHub();
    ASSERT_TRUE(Hub(*this).startFirstQuest());
    // Server and device both go on by 7200 seconds: time has passed, but their clocks still agree.
    server.clockOffset(TwoHours);
    world().clock.date(world().clock.date() + TwoHours);
    skipStory(); // the battle behind it never began
    tap("ErrorDialog/CloseButton");
    tap("TitleScene/tapArea");
    see("TripleButtonDlgComponent"); // he can go on there
    wait(0.5);
    show("story-goes-on");
    tap("TripleButtonDlgComponent/rightBtn");
    Fighter(*this).strikes();
}

TEST_F(Operation, TheTitleOffersOtherServers) {
    server::SampleServer other;
    auto game = [](const char* name, const char* title, const std::string& url) {
        return Value::dictionary({{"name", name}, {"title", title}, {"url", url}});
    };
    auto file = files::dataFolder() / "servers.json";
    std::string text;
    json::write(text, Value::dictionary({{"gameServers", Value::array({game("1001", "晨星", server.address()),
                                                                       game("1002", "暮星", other.address())})},
                                         {"dataServers", Value::array({server.address()})}}));
    files::write(file, text);
    game::settings::set("app.serverLists", Value::array({"file://" + file.string()}));
    enterHub();
    // What the second server has been asked so far. A higher number at the end shows that the
    // choice really led there.
    auto requests = other.requests();
    restart();
    see("TitleScene/tapArea");
    EXPECT_TRUE(sees("晨星"));
    wait(1);
    show("servers");
    tap("serverList");
    wait(0.5);
    show("servers-open");
    tap("暮星");
    wait(1);
    show("servers-chosen");
    tap("TitleScene/tapArea");
    enterName(); // he is new there
    readNews();
    EXPECT_GT(other.requests(), requests);
    // The choice outlasts a restart: the title names the second server without the list being
    // opened.
    restart();
    see("暮星");
}
}
