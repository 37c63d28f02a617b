#pragma once
// For tests: the real client, signed in as a new player of a sample server of its own.
#include "game/net/requests/login_to_member_center_request.h"
#include "game/net/requests/top_signup_request.h"
#include "game/net/test_client.h"
#include "server/rules/battle_maker.h"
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
    template<class Request, class... A> Row beginAndRead(A&&... arguments) {
        begin<Request>(std::forward<A>(arguments)...);
        return Row(success());
    }
    Value success() const { return engine::json::parse(result); }

    // The same with the fields written here, for requests whose own arguments a test would have to invent.
    template<const game::wire::Action& A>
    const std::string& ask(std::initializer_list<std::pair<const char*, std::string>> fields = {}) {
        result = "(none)";
        auto request = game::NetworkManager::getRequest<game::JsonRequest<A>>(keepResult());
        for (auto& [key, value] : fields) request->addField(key, value);
        request->beginRequest();
        run();
        return result;
    }

    // The last request was refused with this text, and the player stays where he is.
    void expectRefusal(const std::string& text) {
        ASSERT_FALSE(ui.dialogs.empty()) << "nothing was refused, but: " << result;
        EXPECT_EQ(ui.dialogs.back().message, text);
        ui.answer(true);
        run();
        EXPECT_EQ(result, "ng");
        ui.dialogs.clear();
    }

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

    // A row of the sample world's tables: tests read names and figures there that may change.
    Row rowOf(std::string_view table, int64_t id) {
        return server.look([&](World& world) { return world.master().find(table, id); });
    }

    // Lets the server's rules act on the player, to prepare a test: rules([](Call& call) { giveQp(call, 500); });
    template<class F> auto rules(F act) {
        return server.look([&](World& world) {
            auto& player = *world.findPlayer(game::NetworkManager::UserId());
            game::wire::Fields none;
            Call call{none, world, world.master(), player, world.now()};
            auto given = act(call);
            player.takeChanges();
            return given;
        });
    }

    // The record of a quest's battle, without a client that asks for it.
    static Row battleOf(Call& call, int64_t questId, int64_t phase = 1) {
        game::wire::Fields fields{
            {"questId", std::to_string(questId)}, {"questPhase", std::to_string(phase)}, {"activeDeckId", "1"}};
        Call asked{fields, call.world, call.master, call.player, call.now};
        return makeBattle(asked);
    }

private:
    game::NetworkManager::ResultCallbackFunc keepResult() {
        return [this](const std::string& text) { result = text; };
    }
};
}
