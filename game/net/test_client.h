/*
 * Runs a NetworkManager against a TestServer, frame by frame, in the test's own thread. The
 * fixture signs in and points every request at that server; a test then starts a request, calls
 * run and looks at `results`, `ui.dialogs` and `ui.events`. When a dialog stopped the run,
 * ui.answer decides it and another run carries on. What the server replies comes from the
 * fixture's virtual `answer`.
 */
#pragma once
// For tests: a signed-in client with a test server of its own, and a record of what the player would have seen.
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "game/net/network_manager.h"
#include "game/net/network_ui.h"
#include "game/net/test_server.h"
#include <gtest/gtest.h>

namespace game {
struct RecordedUi : NetworkUi {
    struct Opened {
        Dialog dialog;
        std::string title, message;
        Answer answer;
    };
    std::vector<Opened> dialogs;
    std::vector<std::string> events; // "connect", "hide", "reboot", "login", "hub", "hub anew", "store", "quit"
    std::function<void()> closeNotice;
    bool isStarting = false;

    RecordedUi() { use(this); }
    ~RecordedUi() override { use(nullptr); }
    void openDialog(Dialog dialog, const std::string& title, const std::string& message, Answer answer) override {
        dialogs.push_back({dialog, title, message, std::move(answer)});
    }
    // Recorded with an empty Answer, so RecordedUi::answer would throw on it; a test closes a
    // notice by calling closeNotice.
    void openNotice(const std::string& title, const std::string& message, bool, std::function<void()> closed) override {
        dialogs.push_back({Dialog::Warning, title, message, {}});
        closeNotice = std::move(closed);
    }
    void SetConnect(bool isConnect) override { events.push_back(isConnect ? "connect" : "hide"); }
    bool isDuringStartup() override { return isStarting; }
    void reboot(bool isLogin) override { events.push_back(isLogin ? "login" : "reboot"); }
    void returnToHub(bool isRefreshed) override { events.push_back(isRefreshed ? "hub anew" : "hub"); }
    void openStore() override { events.push_back("store"); }
    void quit() override { events.push_back("quit"); }
    // Tries again at once, inside this call, so the retry is under way before the caller gets
    // control back.
    void tryNextDataServer(const std::string& errorCode, std::function<void()> again) override {
        events.push_back("next " + errorCode);
        again();
    }

    void answer(bool isDecide) { // the newest dialog
        ASSERT_FALSE(dialogs.empty());
        dialogs.back().answer(isDecide);
    }
};

struct ClientTest : testing::Test {
    static constexpr const char* Secret = "the login's secret key";
    RecordedUi ui;
    // The virtual call waits until a request arrives. By then a derived test is complete, and its
    // own `answer` is the one called.
    TestServer server{Secret, [this](const wire::Fields& fields) { return answer(fields); }};
    std::vector<std::string> results;
    NetworkManager::ResultCallbackFunc callback = [this](const std::string& result) { results.push_back(result); };

    ClientTest() {
        engine::world().addRoot(new engine::GameObject("Managers")).add<NetworkManager>();
        NetworkManager::Initialize();
        NetworkManager::userKey("");
        // Redirects go before the setting, so one left by an earlier test would keep the client
        // away from this server.
        NetworkManager::setRedirectAddress("", "", "", "");
        NetworkManager::SetServerSetting("TEST", false, server.address(), server.address(), "");
        // The secret is the server's own; with another one it would refuse each signed form.
        NetworkManager::SetAuth("1234", "auth key", Secret);
    }
    ~ClientTest() override {
        NetworkManager::Initialize();
        engine::world().clear();
    }

    // Runs frames until the client has nothing to do or the player is asked.
    void run() {
        auto asked = ui.dialogs.size();
        // Real time, not frames: a request that hangs fails the test after ten seconds instead of
        // blocking it.
        auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        // At least one frame runs, which gives a request started just before the chance to make
        // the client busy. The short sleep leaves time to the server's thread.
        do {
            engine::world().frame(0.001);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            ASSERT_LT(std::chrono::steady_clock::now(), deadline) << "the request never ends";
        } while (NetworkManager::CommunicationIsBusy() && ui.dialogs.size() == asked);
    }

    // Called in the server's thread, so anything an override shares with the test body is touched
    // from two threads.
    virtual engine::Value answer(const wire::Fields&) { return {}; }
};
}
