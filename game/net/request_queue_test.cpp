/*
 * Sends real requests through the network manager to a test server and checks what comes of them.
 * A test sets up the server's next fault or refusal, queues a request and calls run(), which
 * carries one request as far as its completion or a dialog; a second request needs a run() of its
 * own. What happened is then read from `results`, from the dialogs and events that the test ui
 * noted, and from the forms that the server received. Where a dialog is open, ui.answer() gives
 * the player's choice, and a repeat needs one more run().
 */
#include "game/common/manager_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/net/reply.h"
#include "game/net/requests/battle_turn_request.h"
#include "game/net/requests/gacha_draw_request.h"
#include "game/net/response_command_base.h"
#include "game/net/test_client.h"

using namespace game;
using engine::Value;
using Fault = TestServer::Fault;
using Dialog = NetworkUi::Dialog;

namespace {
struct RequestQueueTest : ClientTest {
    std::string refusal; // the failure action that the next replies ask for

    // A refusal stays in force until a test changes `refusal`. A success carries the server's
    // count of actions carried out, so "drawn" tells which execution a result came from: "1" for
    // the first, "2" for the second. The key changes along with it.
    Value answer(const wire::Fields& fields) override {
        if (!refusal.empty()) return wire::failRecord("gacha_draw", refusal, "title", "detail");
        auto number = std::to_string(server.carriedOut());
        auto success =
            Value::dictionary({{"drawn", number}, {"count", fields.contains("num") ? fields.at("num") : ""}});
        return wire::successRecord("gacha_draw", success, "key " + number);
    }
    void draw() {
        auto request = NetworkManager::getRequest<GachaDrawRequest>(callback);
        // The 10 reaches the server as "num" and comes back as "count"; the list at the end
        // arrives as the text "[7,8]".
        request->beginRequest(21001, 10, 100, 0, 1, 0, {7, 8});
    }
};
}

TEST_F(RequestQueueTest, AnActionGoesOutSignedAndIsAnswered) {
    server.cache(Value::dictionary({{"serverTime", int64_t(1800000000)}}));
    draw();
    draw();
    run();
    // The second draw is still waiting here: the queue has one request under way at a time.
    EXPECT_EQ(results, std::vector<std::string>{R"({"drawn":"1","count":"10"})"});
    EXPECT_EQ(NetworkManager::GetLastServerTime(), 1800000000);
    // The client's time runs on from the server's, so a few seconds may have passed by now.
    EXPECT_NEAR(double(NetworkManager::getTime()), 1800000000, 5);
    run();
    EXPECT_EQ(results.size(), 2u);
    // The two calls pass the same arguments, so a repeat must be told from a new draw by something
    // other than these.
    EXPECT_EQ(server.carriedOut(), 2) << "two equal draws are two draws";
    // The overlay comes and goes for each request, even when another is already waiting.
    EXPECT_EQ(ui.events, (std::vector<std::string>{"connect", "hide", "connect", "hide"}));

    auto requests = server.requests();
    EXPECT_TRUE(requests[0].head.starts_with("POST /rgkorv/60_1001/ac.php?userId=1234&key=gachadraw "));
    EXPECT_NE(requests[1].head.find("Cookie: login=1"), std::string::npos);
    auto& fields = requests[1].fields;
    EXPECT_EQ(fields.at("ac"), "action");
    EXPECT_EQ(fields.at("key"), "gachadraw");
    EXPECT_EQ(fields.at("storyAdjustIds"), "[7,8]");
    EXPECT_EQ(fields.at("userId"), "1234");
    EXPECT_FALSE(fields.contains("warId"));
    // The second request follows the reply that brought "key 1" and has a `usk` of 64 characters.
    // The first one went out before any reply, and its field is there but empty.
    EXPECT_EQ(fields.at("usk").size(), 64u);
    EXPECT_EQ(requests[0].fields.at("usk"), "");
}

TEST_F(RequestQueueTest, TheCompletionSeesTheChangedRows) {
    auto row = Value::dictionary({{"id", 77}, {"name", "夥伴"}});
    server.cache(Value::dictionary({{"updated", Value::dictionary({{"mstSkill", Value::array({row})}})}}));
    std::string name;
    // Looks the row up while the completion runs. If the changed rows were taken in later, row 77
    // would still be missing or have its old name.
    auto callback = [&](const std::string&) { name = table<SkillMaster>().getEntityFromId(77)->name; };
    NetworkManager::getRequest<GachaDrawRequest>(callback)->beginRequest(1, 1, 0, 0, 0, 0, {});
    run();
    EXPECT_EQ(name, "夥伴");
}

using Heard = std::shared_ptr<std::string>;
// The pointer is taken by value, so the coroutine's frame shares ownership of the text however
// long the task lives. A reply that tests false stands for a request that didn't get through.
static engine::Task drawOnce(Heard heard) {
    auto reply = co_await replyTo<GachaDrawRequest>(1, 1, 0, 0, 0, 0, List<int32_t>());
    *heard += reply ? reply.text() + " " : "no ";
}
TEST_F(RequestQueueTest, ATaskHearsWhetherItsRequestIsThrough) {
    auto heard = std::make_shared<std::string>();
    auto manager = engine::world().find<NetworkManager>();
    manager->run(drawOnce(heard));
    run();
    manager->run(drawOnce(heard));
    // The second request is dropped before it is answered. The task must still be resumed, with an
    // empty reply, or it would wait forever; hence the "no" at the end.
    NetworkManager::Initialize(); // a new start drops it
    run();
    EXPECT_EQ(*heard, R"({"drawn":"1","count":"1"} no )");
}

TEST_F(RequestQueueTest, WhatWasLostIsAskedForAgainAndDoneOnce) {
    DataManager::isLsm = 1;
    // WrongSign is about a reply's signature, so the server has to sign.
    server.isSigning(true);
    // The faults differ in where the reply breaks, but the player gets the same question for all
    // of them.
    for (auto fault :
         {Fault::LostReply, Fault::Status500, Fault::CutBody, Fault::WrongSign, Fault::BadBase64, Fault::BadJson}) {
        // Taken anew for each fault, since the count runs on through the loop. After the repeat it
        // must be higher by exactly one, whether or not the first attempt had been carried out.
        auto before = server.carriedOut();
        results.clear();
        server.failNext(fault);
        draw();
        run();
        ASSERT_EQ(ui.dialogs.size(), 1u) << int(fault);
        EXPECT_EQ(ui.dialogs.back().dialog, Dialog::Retry);
        EXPECT_EQ(ui.dialogs.back().message, text("NETWORK_ERROR_TIME_OVER_MESSAGE"));
        // The completion waits for the player's decision; it isn't told of the failed attempt.
        EXPECT_TRUE(results.empty());
        EXPECT_EQ(ui.events.back(), "hide");
        ui.answer(true);
        run();
        ASSERT_EQ(results.size(), 1u) << int(fault);
        EXPECT_EQ(server.carriedOut(), before + 1) << int(fault);
        ui.dialogs.clear();
    }
    // The flag is static and would carry over into later tests.
    DataManager::isLsm = 0;
    takeLog();
}

TEST_F(RequestQueueTest, SilenceEndsWithTheTimeOut) {
    struct Impatient : GachaDrawRequest {
        // Keeps the test from waiting for the usual time-out.
        float getTimeout() override { return 0.05f; }
    };
    server.failNext(Fault::Silence);
    NetworkManager::getRequest<Impatient>(callback)->beginRequest(1, 1, 0, 0, 0, 0, {});
    run();
    ASSERT_EQ(ui.dialogs.size(), 1u);
    // Declining the repeat leads to a reboot. From then on the block is set, and the draw queued
    // behind it must not be answered either, not even after Initialize().
    ui.answer(false);
    EXPECT_EQ(ui.events.back(), "reboot");
    EXPECT_TRUE(NetworkManager::IsRebootBlock());
    draw();
    run();
    NetworkManager::Initialize(); // as the reboot does
    run();
    EXPECT_TRUE(results.empty()) << "requests of before a reboot are never answered";
}

TEST_F(RequestQueueTest, RefusalsLeadWhereTheServerSays) {
    struct Case {
        const char* action;
        Dialog dialog;
        const char* event; // after the dialog
        bool isAnswered;
    };
    // The caller hears "ng" in the three cases where the player stays in the game: "stay",
    // "refresh_terminal" and "invalid_battle". Where the game restarts, logs in again or quits,
    // the completion doesn't run. "stay" causes no event of its own, so the last one is still the
    // overlay's "hide". An action that the client doesn't know is treated like "return_title".
    for (auto [action, dialog, event, isAnswered] : std::initializer_list<Case>{
             {"stay", Dialog::Warning, "hide", true},
             {"retry", Dialog::Retry, "reboot", false},
             {"reload_cache", Dialog::Error, "login", false},
             {"return_title", Dialog::Error, "reboot", false},
             {"maintenance", Dialog::Error, "reboot", false},
             {"data_update", Dialog::Error, "reboot", false},
             {"refresh_terminal", Dialog::Error, "hub anew", true},
             {"invalid_battle", Dialog::Error, "hub", true},
             {"invalid_user", Dialog::Error, "reboot", false},
             {"login_again", Dialog::Error, "login", false},
             {"change_domain", Dialog::Retry, "reboot", false},
             {"app_update", Dialog::Error, "quit", false},
             {"do_signup", Dialog::Error, "reboot", false},
             {"something new", Dialog::Error, "reboot", false},
         }) {
        refusal = action;
        results.clear();
        draw();
        run();
        ASSERT_FALSE(ui.dialogs.empty()) << action;
        EXPECT_EQ(ui.dialogs.back().dialog, dialog) << action;
        EXPECT_EQ(ui.dialogs.back().title + " " + ui.dialogs.back().message, "title detail");
        // For the two Retry dialogs this declines the repeat, which is why they end in a reboot.
        ui.answer(false);
        EXPECT_EQ(ui.events.back(), event) << action;
        EXPECT_EQ(results.size(), isAnswered ? 1u : 0u) << action;
        if (isAnswered) EXPECT_EQ(results.front(), "ng");
        // Gets rid of what the last case left behind. The server's address and the login are then
        // set again, as the next draw needs them.
        NetworkManager::Initialize();
        NetworkManager::SetServerSetting("TEST", false, server.address(), server.address(), "");
        NetworkManager::SetAuth("1234", "auth key", Secret);
    }
}

TEST_F(RequestQueueTest, AnotherDomainTakesOver) {
    TestServer other(Secret, [](const wire::Fields&) {
        return wire::successRecord("gacha_draw", Value::dictionary({{"from", "other"}}), "");
    });
    // Cuts off the 7 characters of the scheme, because the refusal lists plain hosts.
    auto host = other.address().substr(7);
    // Takes the place of one reply by the first server; the repeat then goes to the host named
    // here.
    server.answerNext(Value::dictionary(
        {{"resCode", "99"},
         {"nid", "gacha_draw"},
         {"fail", Value::dictionary({{"action", "change_domain"}, {"domains", Value::array({host})}})}}));
    draw();
    run();
    ui.answer(true);
    run();
    EXPECT_EQ(results, std::vector<std::string>{R"({"from":"other"})"});
    // The whole form is compared: the move to another host must not make a new request out of the
    // old one.
    EXPECT_EQ(server.requests()[0].fields, other.requests()[0].fields);
}

TEST_F(RequestQueueTest, InTheBackgroundAFailureIsSilentUnlessItIsUrgent) {
    NetworkManager::getRequest<BattleTurnRequest>(callback)->beginRequest(5);
    // A lost reply gives the caller "ng" at once, without a Retry dialog.
    server.failNext(Fault::LostReply);
    run();
    EXPECT_EQ(results, std::vector<std::string>{"ng"});
    refusal = "return_title";
    NetworkManager::getRequest<BattleTurnRequest>(callback)->beginRequest(5);
    run();
    EXPECT_EQ(results.size(), 2u);
    // Not even the overlay was shown, and "return_title", which interrupts a draw, stayed silent
    // here.
    EXPECT_TRUE(ui.dialogs.empty() && ui.events.empty());
    refusal = "maintenance";
    NetworkManager::getRequest<BattleTurnRequest>(callback)->beginRequest(5);
    run();
    // Maintenance is urgent enough for a dialog even in the background. The completion doesn't run
    // this time, so `results` stays at 2.
    EXPECT_EQ(ui.dialogs.size(), 1u);
    EXPECT_EQ(results.size(), 2u);
}

TEST_F(RequestQueueTest, WhileTheGameStartsItEndsInsteadOfStartingAnew) {
    ui.isStarting = true;
    server.failNext(Fault::Status500);
    draw();
    run();
    // The same fault during play offers Retry, and declining that reboots. While the game starts,
    // declining quits.
    EXPECT_EQ(ui.dialogs.back().dialog, Dialog::RetryBoot);
    ui.answer(false);
    EXPECT_EQ(ui.events.back(), "quit");
}

TEST_F(RequestQueueTest, AFailingHandlerOrCompletionStopsNobody) {
    struct Broken : ResponseCommandBase {
        void run(const ResponseData&) override { throw std::runtime_error("broken handler"); }
    };
    // The handler is registered for the whole program, so the last line of the test takes it out
    // again.
    ResponseCommandBase::add("gacha_draw", std::make_unique<Broken>());
    int32_t completions = 0;
    // Hides the fixture's callback of the same name. The draw() inside still uses the fixture's,
    // so the second request counts in `results` and not in `completions`.
    auto callback = [&](const std::string&) {
        if (++completions == 1) draw(); // a completion may begin another
        // Thrown after the next draw was queued: that request must go out all the same.
        throw std::runtime_error("broken completion");
    };
    NetworkManager::getRequest<GachaDrawRequest>(callback)->beginRequest(1, 1, 0, 0, 0, 0, {});
    run();
    run();
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(results.size(), 1u);
    auto log = takeLog();
    EXPECT_NE(log.find("broken handler"), std::string::npos);
    EXPECT_NE(log.find("broken completion"), std::string::npos);
    // What is logged about a failure must not give away the secret.
    EXPECT_EQ(log.find(Secret), std::string::npos);
    ResponseCommandBase::add("gacha_draw", nullptr);
}

TEST_F(RequestQueueTest, AGameThatHeardNothingForTooLongStartsAnew) {
    auto& clock = engine::world().clock;
    server.cache(Value::dictionary({{"serverTime", clock.date() + 7200}}));
    NetworkManager::IsLogin(true);
    // The server's time is 7200 seconds ahead of the device from the beginning. That constant
    // difference doesn't count as silence, so the first draw goes through.
    NetworkManager::setServerTime(clock.date() + 7200); // the device is two hours late: no harm
    draw();
    run();
    EXPECT_EQ(results.size(), 1u);
    // Now the device's clock moves on by two hours with nothing heard from the server, and the
    // next draw ends in a dialog before it is sent: the server still has one request.
    clock.date(clock.date() + 7200); // it slept
    draw();
    run();
    ASSERT_EQ(ui.dialogs.size(), 1u);
    EXPECT_EQ(ui.dialogs.back().message, text("SYSTEM_ERROR_SERVER_TIME_LIMIT_OVER"));
    EXPECT_EQ(server.requests().size(), 1u);
    ui.answer(true);
    EXPECT_EQ(ui.events.back(), "reboot");
    NetworkManager::Initialize();
    EXPECT_TRUE(NetworkManager::CheckServerLimitTime());

    NetworkManager::IsLogin(true);
    NetworkManager::setServerTime(clock.date());
    // The steps add up: the clock is first 60 seconds behind the time of setServerTime(), which is
    // tolerated, then 7260, which isn't.
    for (auto [turnedBack, isFine] : {std::pair(60, true), {7200, false}}) {
        clock.date(clock.date() - turnedBack);
        engine::world().frame(0);
        EXPECT_EQ(NetworkManager::CheckServerLimitTime(), isFine) << turnedBack;
    }
}

TEST_F(RequestQueueTest, WithoutAServerARequestAnswersItself) {
    struct Mocked : GachaDrawRequest {
        std::string getMockData() override { return R"({"response":[{"resCode":"00","nid":"gacha_draw"}]})"; }
    };
    ManagerConfig::UseMock = true;
    NetworkManager::getRequest<Mocked>(callback)->beginRequest(1, 1, 0, 0, 0, 0, {});
    // This one has no mock data of its own and so fails with "ng", while the mocked record without
    // a "success" part gives "{}".
    draw();
    run();
    run();
    ManagerConfig::UseMock = false;
    EXPECT_EQ(results, (std::vector<std::string>{"{}", "ng"}));
    EXPECT_TRUE(server.requests().empty());
}

TEST_F(RequestQueueTest, WhatCannotBeSentFailsAloneAndTheQueueGoesOn) {
    struct Unsendable : GachaDrawRequest {
        // Throws while the queue is sending. The exception must not come out of run(); the request
        // ends with "ng" and its key is logged.
        std::string getURL() override { throw std::runtime_error("nowhere"); }
    };
    NetworkManager::getRequest<Unsendable>(callback)->beginRequest(1, 1, 0, 0, 0, 0, {});
    run();
    EXPECT_EQ(results, std::vector<std::string>{"ng"});
    EXPECT_NE(takeLog().find("gachadraw cannot be sent"), std::string::npos);
    draw();
    run();
    EXPECT_EQ(results.size(), 2u);
}
