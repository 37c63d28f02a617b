#pragma once
// For tests: the real client, signed in as a new player of a sample server of its own.
#include "game/net/requests/login_to_member_center_request.h"
#include "game/net/requests/top_signup_request.h"
#include "game/net/test_client.h"
#include "server/sample_server.h"

namespace server {
struct PlayerTest : testing::Test {
    game::RecordedUi ui;
    SampleServer server;
    std::string result; // of the last request: "ok", "ng" or the success record as JSON

    explicit PlayerTest(Options options = {}) : server(std::move(options)) {
        engine::world().addRoot(new engine::GameObject("Managers")).add<game::NetworkManager>();
        game::NetworkManager::Initialize();
        game::NetworkManager::userKey("");
        game::NetworkManager::setRedirectAddress("", "", "", "");
        connectTo(server);
        signIn("somebody");
        begin<game::TopSignupRequest>();
        EXPECT_EQ(result, "ok");
        signIn("somebody"); // from now on replies are signed
    }
    ~PlayerTest() override {
        game::NetworkManager::Initialize();
        engine::world().clear();
    }

    static void connectTo(SampleServer& other) {
        game::NetworkManager::SetServerSetting("TEST", false, other.address(), other.address(), "");
    }
    void signIn(const std::string& account) {
        auto request = game::NetworkManager::getRequest<game::LoginToMemberCenterRequest>(keepResult());
        request->addField("rkuid", account);
        request->beginRequest();
        run();
        game::NetworkManager::RequestLogin(keepResult(), true);
        run();
    }

    // Sends a request and gives its result.
    template<class Request, class... A> const std::string& begin(A&&... arguments) {
        result = "(none)";
        game::NetworkManager::getRequest<Request>(keepResult())->beginRequest(std::forward<A>(arguments)...);
        run();
        return result;
    }
    Value success() const { return engine::json::parse(result); }

    // Runs frames until the client has nothing to do or the player is asked.
    void run() {
        auto asked = ui.dialogs.size();
        runUntil([&] { return !game::NetworkManager::CommunicationIsBusy() || ui.dialogs.size() != asked; });
    }
    template<class F> void runUntil(F isDone) {
        auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        do {
            engine::world().frame(0.001);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            ASSERT_LT(std::chrono::steady_clock::now(), deadline) << "it never ends";
        } while (!isDone());
    }

    // What the server keeps of the player.
    template<class F> auto look(F f) {
        return server.look([&](World& world) { return f(*world.findPlayer(game::NetworkManager::UserId())); });
    }
    int64_t column(const char* table, const Player::Key& key, const char* name) {
        return look([&](Player& player) { return player.find(table, key)[name]; });
    }
    int64_t user(const char* name) { return column("userGame", {}, name); }
    size_t count(const char* table) {
        return look([&](Player& player) { return player.count(table); });
    }

private:
    game::NetworkManager::ResultCallbackFunc keepResult() {
        return [this](const std::string& text) { result = text; };
    }
};
}
