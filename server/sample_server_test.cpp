/*
 * Plays the game's own client against a SampleServer over a real socket. The tests send requests
 * through NetworkManager, answer the dialogs that come up and then look into the server's world,
 * so that what the client was told and what really happened are checked apart. Some go round the
 * client with plain HTTP, to send what it never would. The last one skips the socket and hands odd
 * forms straight to the world.
 */
#include "engine/device/web_request.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/cv.h"
#include "game/net/requests/top_game_data_request.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/net/requests/user_name_change_request.h"
#include "server/test_player.h"
#include <fstream>
#include <httplib.h>
#include <regex>

using namespace server;
using game::NetworkManager;
using game::UserNameChangeRequest;
using Fault = SampleServer::Fault;

namespace {
// name() reads the server's record and not what the client believes. post() sends a form without
// the client's signing and runs the frames itself until the reply is there.
struct SampleServerTest : PlayerTest {
    const std::string& rename(const std::string& name) { return begin<UserNameChangeRequest>(name, 1, "hello", 0); }
    std::string post(const std::string& path, const std::string& form) {
        engine::WebRequest request({.url = server.address() + path, .form = form});
        while (!request.isDone()) {
            engine::world().frame(0.001);
            std::this_thread::yield();
        }
        return request.bytes();
    }
    std::string name() {
        return look([](Player& player) { return player.find("userGame").text("name"); });
    }
};
}

TEST_F(SampleServerTest, APlayerSignsUpAndComesBack) {
    EXPECT_EQ(rename("小明"), "ok");
    auto id = NetworkManager::UserId();
    // A name not seen before has to lead to a new player, and the old name back to the first one,
    // with the nickname he chose.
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
        // Compared below: each round must cost exactly two requests, the spoiled one and its
        // repetition.
        auto logins = server.requests();
        server.failNext(fault);
        rename(what);
        ASSERT_FALSE(ui.dialogs.empty()) << what;
        EXPECT_EQ(result, "(none)") << what;
        look([](Player& player) {
            // The first request has already renamed him, though its reply was of no use. Another
            // name is put in its place, so that a repetition that acted again would show by
            // overwriting it.
            player.edit("userGame").set("name", "since then");
            return 0;
        });
        ui.answer(true);
        run();
        EXPECT_EQ(result, "ok") << what;
        EXPECT_EQ(name(), "since then") << what;
        EXPECT_EQ(server.requests(), logins + 2) << what;
        // The next round has to find a dialog of its own, not this one.
        ui.dialogs.clear();
    }
    takeLog(); // the unusable replies
}

TEST_F(SampleServerTest, OnlyTheSignedInPlayerIsHeard) {
    // Fetched before SetAuth() replaces them, since the second half needs the right secret again.
    auto auth = NetworkManager::authKey(), secret = NetworkManager::secretKey();
    auto id = std::to_string(NetworkManager::UserId());
    NetworkManager::SetAuth(id, auth, "another secret");
    rename("stranger");
    ASSERT_EQ(ui.dialogs.size(), 1);
    EXPECT_EQ(ui.dialogs[0].message, "登入資料已失效");
    EXPECT_NE(name(), "stranger");

    // A right signature without the login's cookie.
    game::wire::Fields fields{{"key", "profileeditname"}, {"userId", id}, {"name", "stranger"}};
    // Signed last, when the other fields are in place.
    fields["authCode"] = game::wire::signForm(fields, secret);
    auto body = post("/" + game::wire::actionPath(1001, 0, "profileeditname"), game::wire::writeForm(fields));
    auto reply = game::wire::unpackReply(body).value();
    EXPECT_EQ(Row(reply.response[0]["fail"]).text("action"), "invalid_user");
    EXPECT_NE(name(), "stranger");
}

TEST_F(SampleServerTest, NoWebPageOfOthersIsAnswered) {
    httplib::Client visitor(server.address());
    auto action = "/" + game::wire::actionPath(1001, 0, "profileeditname");
    for (auto& path : {action, std::string("/control/delay")}) {
        // The plain request must pass first, or the refusals below wouldn't show that the header
        // is the reason.
        EXPECT_EQ(visitor.Post(path)->status, 200) << path;
        // A strange Host fails by itself; a strange Origin fails although the Host is right.
        for (auto header : {"Host", "Origin"}) { // a name may mean this machine to a browser
            auto reply = visitor.Post(path, httplib::Headers{{header, "http://evil.example"}});
            EXPECT_EQ(reply->status, 403) << path << " " << header;
        }
    }
}

// The client opens them by themselves whenever their date is another one.
TEST_F(SampleServerTest, NewsThatEndMakeNoNews) {
    httplib::Client visitor(server.address());
    std::time_t before = 0;
    // The clock goes ahead day by day, past news that end meanwhile. The date may stay or grow but
    // must not fall back to that of an older one.
    for (int32_t day = 0; day < 60; ++day) {
        server.clockOffset(day * 86400);
        std::tm date{};
        // Only the day is read and the time stays zero. A header that is missing or can't be read
        // gives a time below zero, which fails in the first round.
        strptime(visitor.Get("/web/news.html")->get_header_value("Last-Modified").c_str(), "%a, %d %b %Y", &date);
        auto now = timegm(&date);
        EXPECT_GE(now, before) << "day " << day;
        before = now;
    }
}

TEST_F(SampleServerTest, RefusalsMaintenanceAndTime) {
    for (auto action : {"stay", "invalid_battle", "refresh_terminal", "retry"}) {
        // The detail is the action's own name, so the dialog shows which refusal arrived.
        server.refuseNext(action, "title", action);
        rename("refused");
        ASSERT_FALSE(ui.dialogs.empty()) << action;
        EXPECT_EQ(ui.dialogs.back().message, action);
        ui.answer(true);
        run();
    }
    // "retry" stands last in the list because its repetition goes through: the refusal held for
    // one request only.
    EXPECT_EQ(result, "ok") << "the retry";
    server.maintenance("維護中");
    rename("closed");
    EXPECT_EQ(ui.dialogs.back().message, "維護中");

    server.maintenance("");
    server.clockOffset(7200);
    // The client starts over and logs in with what it had stored, so the time it now holds comes
    // from this server's reply.
    NetworkManager::Initialize();
    connectTo(server);
    NetworkManager::ReadAuth();
    NetworkManager::RequestLogin({}, true);
    run();
    // The clock runs on while the test does, hence the tolerance of five seconds.
    EXPECT_NEAR(double(NetworkManager::GetLastServerTime()), double(World::FirstMorning + 7200), 5);
}

TEST(SavedWorld, PlayersOutliveTheServer) {
    Options options;
    // CLIENT_DATA has to be set in the environment of the tests.
    options.save = std::filesystem::path(getenv("CLIENT_DATA")) / "players.json";
    // Made by hand and not by TEST_F, so that it can be given options; gtest demands a TestBody()
    // for that, even an empty one.
    struct Test : PlayerTest {
        using PlayerTest::PlayerTest;
        void TestBody() override {}
    } player(options);
    EXPECT_EQ(player.begin<UserNameChangeRequest>("小華", 1, "", 0), "ok");
    // The first player and his server still exist here, so the file must have been written while
    // they were running and not at their end.
    SampleServer later(options);
    PlayerTest::connectTo(later);
    EXPECT_EQ(player.begin<game::TutorialSetRequest>(126), "ok") << "even the login goes on";
    later.look([](World& world) {
        auto user = world.players().at(0)->find("userGame");
        EXPECT_EQ(user.text("name"), "小華");
        // Step 126 of the tutorial is looked for as bit 26 of this number.
        EXPECT_TRUE(user["tutorial1"] >> 26 & 1);
        return 0;
    });
}

TEST_F(SampleServerTest, MasterDataComeFromTheSocketToARow) {
    using game::DataManager;
    // Queued in this order: the first download gets the status, the second breaks off and the
    // third succeeds, which makes the three counted below.
    server.failDownloads(Fault::Status500);
    server.failDownloads(Fault::CutBody);
    begin<game::TopGameDataRequest>();
    runUntil([&] { return result != "(none)"; }); // it downloads them, from the next data server after each failure
    EXPECT_EQ(result, "ok");
    EXPECT_EQ(server.downloads(), 3);
    auto manager = engine::world().find<NetworkManager>();
    manager->run(DataManager::updateProtobufData(false));
    runUntil([] { return DataManager::getUpdateMasterDataResult() != DataManager::UpdateMasterDataResult::BUSY; });
    // A row read through the client's own table shows that the download was unpacked and loaded,
    // not just received.
    EXPECT_EQ(game::table<game::CvMaster>().getEntityFromId(1)->name, "林小雪");

    auto version = server.look([](World& world) { return world.master().version(); });
    EXPECT_EQ(std::to_string(DataManager::getMasterDataVersion()), version);
    // Who names the version that the server has is sent no master data again.
    auto body = post("/rgkorv/60_member/member.php", "version=" + version);
    auto record = game::wire::unpackReply(body).value().response[0];
    EXPECT_FALSE(record["success"].find("master")) << "there is nothing newer";
}

// Whatever a client sends, an action either acts or refuses; none stumbles.
TEST_F(SampleServerTest, OddRequestsAreRefusedNotStumbledOver) {
    std::set<std::string> names; // of all fields that the actions read
    // The path is relative, so the test must run in the folder that holds "server". Reading the
    // sources keeps the list complete when an action starts to read another field.
    for (auto& file : std::filesystem::recursive_directory_iterator("server")) {
        if (!file.is_regular_file()) continue;
        std::ifstream in(file.path());
        std::string text{std::istreambuf_iterator<char>(in), {}};
        static const std::regex field(R"re(\.(?:text|number|numbers|flag|json)\("(\w+)"\))re");
        for (std::sregex_iterator found(text.begin(), text.end(), field), end; found != end; ++found)
            names.insert((*found)[1]);
    }
    // Guards against a pattern or folder that finds nothing, with which the test would pass for no
    // reason.
    EXPECT_GT(names.size(), 100);
    // The lock is held for the whole run, so the world is asked directly; a request over the
    // socket would wait for it forever.
    auto stumbles = server.look([&](World& world) {
        auto& player = *world.findPlayer(NetworkManager::UserId());
        std::string found;
        int32_t acted = 0;
        for (auto value :
             {"", "-1", "0", "1", "11", "99999999999", "[]", "{}", "[null]", "[1]", "[[1,2]]", "[{}]", "no JSON"}) {
            for (auto& key : knownActions()) {
                game::wire::Fields fields;
                // Each field gets the same odd value; then those that identify the player are put
                // right and signed, so that the request reaches the action itself.
                for (auto& name : names) fields[name] = value;
                fields["userId"] = std::to_string(player.id());
                fields["authKey"] = player.authKey();
                fields["authCode"] = game::wire::signForm(fields, player.secretKey());
                // Read anew each time, as an answer may have brought another cookie.
                auto cookie = player.notes().text("cookie");
                auto reply = game::wire::unpackReply(world.answer(key, fields, cookie).body).value();
                auto fail = reply.response[size_t(0)].find("fail");
                acted += !fail;
                // This detail marks an error inside the server, unlike a refusal that an action
                // chose. They are collected, so that one run names all of them.
                if (fail && Row(*fail).text("detail") == "伺服器發生錯誤") found += key + " with " + value + "\n";
            }
        }
        // Enough requests must really act, or the test would only show that everything is turned
        // away at the door.
        EXPECT_GT(acted, 200);
        return found;
    });
    EXPECT_EQ(stumbles, "");
}
