#include "game/net/requests/top_game_data_request.h"
#include "game/net/requests/top_home_request.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/net/requests/user_name_change_request.h"
#include "game/net/web_post.h"
#include "server/test_player.h"
#include <fstream>

using namespace server;
using game::NetworkManager;
using game::UserNameChangeRequest;
using Fault = SampleServer::Fault;

namespace {
struct SampleServerTest : PlayerTest {
    const std::string& rename(const std::string& name) { return begin<UserNameChangeRequest>(name, 1, "hello", 0); }
    std::string name() {
        return look([](Player& player) { return player.find("userGame").text("name"); });
    }
};
}

TEST_F(SampleServerTest, APlayerSignsUpAndComesBack) {
    EXPECT_EQ(rename("小明"), "ok");
    auto id = NetworkManager::UserId();
    signIn("somebody else");
    EXPECT_EQ(result, "do_signup");
    EXPECT_NE(NetworkManager::UserId(), id);
    signIn("somebody");
    EXPECT_EQ(NetworkManager::UserId(), id);
    EXPECT_EQ(Row(success()).text("nickname"), "小明");
    EXPECT_EQ(name(), "小明");
}

TEST_F(SampleServerTest, ARepeatedRequestActsOnce) {
    struct {
        Fault fault;
        const char* what;
    } faults[] = {{Fault::LostReply, "lost"},     {Fault::CutBody, "cut"},       {Fault::Status500, "status"},
                  {Fault::WrongSign, "unsigned"}, {Fault::BadBase64, "no text"}, {Fault::BadJson, "no JSON"}};
    for (auto& [fault, what] : faults) {
        auto logins = server.requests();
        server.failNext(fault);
        rename(what);
        ASSERT_FALSE(ui.dialogs.empty()) << what;
        EXPECT_EQ(result, "(none)") << what;
        look([](Player& player) {
            player.edit("userGame").set("name", "since then");
            return 0;
        });
        ui.answer(true);
        run();
        EXPECT_EQ(result, "ok") << what;
        EXPECT_EQ(name(), "since then") << what;
        EXPECT_EQ(server.requests(), logins + 2) << what;
        ui.dialogs.clear();
    }
    takeLog(); // the unusable replies
}

TEST_F(SampleServerTest, OnlyTheSignedInPlayerIsHeard) {
    auto auth = NetworkManager::authKey(), secret = NetworkManager::secretKey();
    auto id = std::to_string(NetworkManager::UserId());
    NetworkManager::SetAuth(id, auth, "another secret");
    rename("stranger");
    ASSERT_EQ(ui.dialogs.size(), 1);
    EXPECT_EQ(ui.dialogs[0].message, "登入資料已失效");
    EXPECT_NE(name(), "stranger");

    // A right signature without the login's cookie.
    game::wire::Fields fields{{"key", "profileeditname"}, {"userId", id}, {"name", "stranger"}};
    fields["authCode"] = game::wire::signForm(fields, secret);
    game::WebPost post(server.address() + "/" + game::wire::actionPath(1001, 0, "profileeditname"),
                       game::wire::writeForm(fields), "", 10);
    while (!post.isDone()) std::this_thread::yield();
    auto reply = game::wire::unpackReply(post.text()).value();
    EXPECT_EQ(Row(reply.response[0]["fail"]).text("action"), "invalid_user");
    EXPECT_NE(name(), "stranger");
}

TEST_F(SampleServerTest, RefusalsMaintenanceAndTime) {
    for (auto action : {"stay", "invalid_battle", "refresh_terminal", "retry"}) {
        server.refuseNext(action, "title", action);
        rename("refused");
        ASSERT_FALSE(ui.dialogs.empty()) << action;
        EXPECT_EQ(ui.dialogs.back().message, action);
        ui.answer(true);
        run();
    }
    EXPECT_EQ(result, "ok") << "the retry";
    server.maintenance("維護中");
    rename("closed");
    EXPECT_EQ(ui.dialogs.back().message, "維護中");

    server.maintenance("");
    server.clockOffset(7200);
    NetworkManager::Initialize();
    connectTo(server);
    NetworkManager::ReadAuth();
    NetworkManager::RequestLogin({}, true);
    run();
    EXPECT_NEAR(double(NetworkManager::GetLastServerTime()), double(std::time(nullptr) + 7200), 5);
}

TEST(SavedWorld, PlayersOutliveTheServer) {
    Options options;
    options.save = std::filesystem::path(getenv("CLIENT_DATA")) / "players.json";
    struct Test : PlayerTest {
        using PlayerTest::PlayerTest;
        void TestBody() override {}
    } player(options);
    EXPECT_EQ(player.begin<UserNameChangeRequest>("小華", 1, "", 0), "ok");
    SampleServer later(options);
    PlayerTest::connectTo(later);
    EXPECT_EQ(player.begin<game::TutorialSetRequest>(101), "ok") << "even the login goes on";
    later.look([](World& world) {
        auto user = world.players().at(0)->find("userGame");
        EXPECT_EQ(user.text("name"), "小華");
        EXPECT_EQ(user["tutorial1"], 2);
        return 0;
    });
}

TEST_F(SampleServerTest, MasterDataAreOfferedUntilTheyAreInstalled) {
    EXPECT_EQ(begin<game::TopGameDataRequest>(), "ok");
    auto version = server.look([](World& world) { return world.master().version(); });
    game::WebPost none(server.address() + "/rgkorv/60_member/member.php", "version=" + version, "", 10);
    while (!none.isDone()) std::this_thread::yield();
    auto record = game::wire::unpackReply(none.text()).value().response[0];
    EXPECT_EQ(Row(record["success"])["version"], toNumber(Value(version)));
    EXPECT_FALSE(record["success"].find("master"));
    std::ifstream file(server.look([](World& world) { return world.options().data; }) / "MasterDataCachesOutput" /
                       version / "data.bin");
    EXPECT_TRUE(file.good());
}
