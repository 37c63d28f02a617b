/*
 * Runs requests through the network manager against a test server and checks both ends: the fields
 * that arrived there, and the results, dialogs and stored data that follow here. A test sets the
 * record of the next reply, begins a request and calls run() before it looks at the outcome.
 * Login, clock and the managers' static data are shared state, so a test first sets or clears what
 * it depends on.
 */
#include "engine/device/preferences.h"
#include "game/common/dat_file_name.h"
#include "game/common/option_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/net/requests/battle_command_spell_request.h"
#include "game/net/requests/battle_result_request.h"
#include "game/net/requests/battle_setup_request.h"
#include "game/net/requests/card_status_sync_request.h"
#include "game/net/requests/deck_setup_request.h"
#include "game/net/requests/event_location_request.h"
#include "game/net/requests/follower_list_request.h"
#include "game/net/requests/friend_offer_request.h"
#include "game/net/requests/login_to_member_center_request.h"
#include "game/net/requests/pay_kova_success_request.h"
#include "game/net/requests/purchase_by_bank_request.h"
#include "game/net/requests/sell_servant_request.h"
#include "game/net/requests/top_game_data_request.h"
#include "game/net/requests/top_home_request.h"
#include "game/net/requests/top_login_request.h"
#include "game/net/requests/top_my_room_request.h"
#include "game/net/sealed_file.h"
#include "game/net/test_client.h"
#include "game/net/wire/compression.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_mission_records.h"
#include <csignal>
#include <fstream>
#include <sys/resource.h>

using namespace game;
using engine::Value;

namespace {
// The fixture answers from next, which stays set: several requests in a row get the same record
// until a test changes it.
struct RequestsTest : ClientTest {
    Value next; // the record of the next reply
    Value answer(const wire::Fields&) override { return next; }
    // The record is named after the action's reply, so that a request can tell its own record from
    // others.
    void succeedWith(const wire::Action& action, Value success) {
        next = wire::successRecord(action.replyName(), std::move(success), "");
    }
    void refuse(const wire::Action& action, const char* how) {
        next = wire::failRecord(action.replyName(), how, "", "");
    }
    // Moves the date on and then runs a frame of zero length, so the game meets the new time
    // without any more of it passing.
    void sleep(int64_t seconds) {
        auto& clock = engine::world().clock;
        clock.date(clock.date() + seconds);
        engine::world().frame(0);
    }
    // At least one request must have arrived before this is called, as back() needs an element.
    wire::Fields lastFields() { return server.requests().back().fields; }
};
}

// The kept receipt has to outlive a lost reply and a restart, and must be gone once the server has
// answered.
TEST_F(RequestsTest, AReceiptIsKeptUntilTheServerHasTakenIt) {
    succeedWith(wire::path::PurchaseByBank, Value::dictionary({{"result", "ok"}, {"chargeStoneNum", 30}}));
    auto send = [&] {
        NetworkManager::getRequest<PurchaseByBankRequest>(callback)->beginRequest("", "receipt", 0, "token");
    };
    auto sendAgain = [&](bool isRefreshTime) {
        return NetworkManager::getRequest<PurchaseByBankRequest>(callback)->beginRetryRequest(isRefreshTime);
    };
    EXPECT_FALSE(sendAgain(false)) << "nothing was sent yet";

    server.failNext(TestServer::Fault::LostReply);
    send();
    run();
    NetworkManager::Initialize(); // the game ended here
    NetworkManager::SetServerSetting("TEST", false, server.address(), "", "");
    // The repeat below must go out with the fields it was kept with, not with this later key. The
    // comparison of both requests' fields checks that.
    NetworkManager::userKey("a later key");
    ASSERT_TRUE(sendAgain(false));
    run();
    EXPECT_EQ(results, std::vector<std::string>{"ok"});
    // Two requests arrived but one purchase was carried out, so repeating a receipt doesn't buy
    // twice.
    EXPECT_EQ(server.carriedOut(), 1);
    EXPECT_EQ(server.requests()[0].fields, server.requests()[1].fields);
    EXPECT_EQ(PurchaseByBankRequest::chargeStoneNum, 30);
    EXPECT_TRUE(server.requests()[0].head.starts_with("POST /shop/purchaseByBank "));
    EXPECT_FALSE(server.requests()[0].fields.contains("key")) << "it has an address of its own";
    EXPECT_FALSE(sendAgain(true)) << "the server has it";

    // A file that can't be read counts as no kept request: the retry says false and sends nothing.
    std::ofstream(sealed::path(DatFileName::PURCHASE_BY_BANK_REQUEST_SAVE)) << "damaged";
    EXPECT_FALSE(sendAgain(true));
}

TEST_F(RequestsTest, ACommandSpellIsKeptOnlyWhenABattleMayGoOn) {
    auto file = sealed::path(DatFileName::BATTLE_COMMAND_SPELL_REQUEST_SAVE);
    // False has to come first, because the file that true leaves behind would spoil the check for
    // false. There is no run() here, so the file is seen while the request is still open.
    for (bool sendNow : {false, true}) {
        NetworkManager::getRequest<BattleCommandSpellRequest>()->beginRequest(9, 1, {2, 3}, 1, sendNow);
        EXPECT_EQ(std::filesystem::exists(file), sendNow);
    }
}

TEST_F(RequestsTest, LoginKeepsWhatTheReplyTells) {
    server.cache(Value::dictionary({{"serverTime", engine::world().clock.date()}}));
    succeedWith(wire::action::TopLogin, Value::dictionary({{"daderazu", 0}, {"platformManagement", "2:0"}}));
    NetworkManager::RequestLogin(callback, true);
    run();
    EXPECT_FALSE(NetworkManager::IsLogin()) << "nobody is in without a row of his own";
    takeLog();
    // This row is what the first login lacked. With it the same reply makes the player logged in.
    DataManager::updateJsonData(engine::json::parse(R"({"replaced":{"userGame":[{"userId":1234}]}})"));
    results.clear();
    NetworkManager::RequestLogin(callback, false);
    run();
    EXPECT_EQ(lastFields().at("authKey"), "auth key");
    // The secret serves to sign and must not travel itself, so no field may hold it.
    for (auto& [key, value] : lastFields()) EXPECT_NE(value, Secret) << key;
    EXPECT_TRUE(NetworkManager::IsLogin());
    // The text "2:0" is split at the colon, so index 1 is the second number, 0.
    EXPECT_EQ(NetworkManager::PlatformManagement()[1], 0);
    EXPECT_EQ(NetworkManager::GetTopLoginResult(), results.back());
    EXPECT_EQ(engine::Preferences::plain().getText("announcement"), results.back());

    // With false a login that still holds is answered without the server; with true the server is
    // asked again. That makes three requests for the four calls so far.
    NetworkManager::RequestLogin(callback, false);
    EXPECT_EQ(results.size(), 2u) << "still logged in: answered at once";
    NetworkManager::RequestLogin(callback, true);
    run();
    EXPECT_EQ(server.requests().size(), 3u);

    // Two whole days, so the date differs at whatever hour the clock started.
    sleep(86400 * 2);
    NetworkManager::RequestLogin(callback, true);
    EXPECT_EQ(ui.events.back(), "login") << "another day: the game starts anew";
    // After Initialize the login is a new one, and the change of day must not send the game back
    // to its start a second time.
    NetworkManager::Initialize();
    NetworkManager::RequestLogin(callback, true);
    EXPECT_EQ(std::ranges::count(ui.events, "login"), 1) << "but only once";
}

// This refusal reaches the callback as a result of its own and opens no dialog, so the caller can
// lead on to the sign-up.
TEST_F(RequestsTest, AnUnknownPlayerIsAskedToSignUp) {
    refuse(wire::action::TopLogin, wire::fail::DoSignup);
    NetworkManager::RequestLogin(callback, true);
    run();
    EXPECT_EQ(results, std::vector<std::string>{"do_signup"});
    EXPECT_TRUE(ui.dialogs.empty());
    EXPECT_FALSE(NetworkManager::IsLogin());
}

TEST_F(RequestsTest, ThePublishersLoginBringsTheGames) {
    // Nothing is stored at the start, so the login read back at the end can only come from the
    // reply.
    NetworkManager::DeleteAuth();
    DataManager::setMasterVersion(2, 2);
    succeedWith(wire::path::LoginToMemberCenter,
                Value::dictionary({{"userId", int64_t(77)}, {"authKey", "a"}, {"secretKey", "s"}, {"dataVer", 3}}));
    auto request = NetworkManager::getRequest<LoginToMemberCenterRequest>(callback);
    request->addField("username", "someone");
    request->beginRequest();
    run();
    EXPECT_EQ(results, std::vector<std::string>{"ok"});
    EXPECT_EQ(lastFields().at("username"), "someone");
    EXPECT_EQ(DataManager::getMasterDataVersion(), 2) << "the newer data aren't here yet";
    // Overwrites the login in memory, so that ReadAuth has to bring 77 back from the file.
    NetworkManager::SetAuth("1", "", "");
    EXPECT_EQ(NetworkManager::ReadAuth(), NetworkManager::ReadResult::OK);
    EXPECT_EQ(NetworkManager::UserId(), 77);
}

TEST_F(RequestsTest, AnOddLoginIsNoneAndNobodyGoesOnAsThePlayerBefore) {
    // Letters, fractions, numbers beyond 64 bits, a negative one and a list: none is a user id.
    // Each has to end as "ng" with the former id 1234 untouched, but with isLogin off, so that the
    // player before isn't carried on.
    for (auto odd : {R"("abc")", R"("1.5")", "2.5", R"("99999999999999999999")", "99999999999999999999", "-7", "[7]"}) {
        DataManager::isLogin = true;
        results.clear();
        succeedWith(wire::path::LoginToMemberCenter,
                    Value::dictionary({{"userId", engine::json::parse(odd)}, {"authKey", "a"}, {"secretKey", "s"}}));
        NetworkManager::getRequest<LoginToMemberCenterRequest>(callback)->beginRequest();
        run();
        EXPECT_EQ(results, std::vector<std::string>{"ng"}) << odd;
        EXPECT_EQ(NetworkManager::UserId(), 1234) << odd;
        EXPECT_FALSE(DataManager::isLogin) << odd;
    }
    takeLog();
}

TEST_F(RequestsTest, ALoginThatCannotBeStoredAsksForRoomUntilItIs) {
    NetworkManager::DeleteAuth();
    // A write beyond the file size limit raises SIGXFSZ, which by default ends the process.
    // Ignored, it lets the write fail with an error that the code can handle.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit room{}, none{};
    getrlimit(RLIMIT_FSIZE, &room);
    // Only the soft limit drops to 0. The hard one stays, because a process without privileges
    // couldn't raise it again afterwards.
    none.rlim_max = room.rlim_max;
    setrlimit(RLIMIT_FSIZE, &none); // no file takes a byte more
    NetworkManager::SetAuth("77", "a", "s");
    LoginToMemberCenterRequest::storeLogin();
    ASSERT_EQ(ui.dialogs.size(), 1u);
    EXPECT_EQ(ui.dialogs.back().message, text("NETWORK_ERROR_DISK_FULL"));
    setrlimit(RLIMIT_FSIZE, &room);
    // There is room again, so the answer makes storeLogin run once more. It succeeds this time,
    // and the number of dialogs stays at one.
    ui.answer(true);
    EXPECT_EQ(ui.dialogs.size(), 1u);
    NetworkManager::SetAuth("1", "", "");
    EXPECT_EQ(NetworkManager::ReadAuth(), NetworkManager::ReadResult::OK);
    EXPECT_EQ(NetworkManager::UserId(), 77);
    takeLog();
}

TEST_F(RequestsTest, RefusedOptionsStayAsTheServerHasThem) {
    DataManager::updateJsonData(engine::json::parse(R"({"replaced":{"userGame":[{"userId":1234,"flag":0}]}})"));
    auto costume = OptionManager::GetFriendCostume();
    // The flip and the assertion after it prove that the option really changed here before the
    // server refuses it. Otherwise the last check would hold even if nothing were taken back.
    OptionManager::SetFriendCostume(!costume);
    ASSERT_NE(OptionManager::GetFriendCostume(), costume);
    refuse(wire::action::UserStatusFlagSet, wire::fail::Stay);
    int ends = 0;
    OptionManager::SaveData([&] { ++ends; });
    run();
    ui.answer(true);
    // The end is reported once, after a refusal too, so whoever waits for the saving isn't left
    // hanging.
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(OptionManager::GetFriendCostume(), costume);
}

TEST_F(RequestsTest, APoliteRefusalIsShownAndThenAFailure) {
    succeedWith(wire::action::FriendOffer, Value::dictionary({{"status", "2"}, {"title", "t"}, {"message", "full"}}));
    NetworkManager::getRequest<FriendOfferRequest>(callback)->beginRequest(5);
    run();
    ASSERT_EQ(ui.dialogs.size(), 1u);
    EXPECT_EQ(ui.dialogs.back().message, "full");
    // The result waits for the player: there is none while the notice is open, and "ng" comes when
    // it closes.
    EXPECT_TRUE(results.empty());
    ui.closeNotice();
    EXPECT_EQ(results, std::vector<std::string>{"ng"});
    // This status is the number 0, not the text "0", and still counts as success. The callback
    // then gets the whole record as JSON.
    succeedWith(wire::action::FriendOffer, Value::dictionary({{"status", 0}, {"message", "done"}}));
    NetworkManager::getRequest<FriendOfferRequest>(callback)->beginRequest(6);
    run();
    EXPECT_EQ(results.back(), R"({"status":0,"message":"done"})");
}

TEST_F(RequestsTest, HomeIsFreshUntilTheServerHasNews) {
    engine::world().clock.date(1700000000);
    NetworkManager::setServerTime(1700000000);
    auto home = NetworkManager::getRequest<TopHomeRequest>(callback);
    // Despite its name, checkExpirationDate is true while home is still fresh. Before the first
    // reply it can't be.
    EXPECT_FALSE(home->checkExpirationDate());
    succeedWith(wire::action::TopHome, {});
    home->beginRequest();
    run();
    EXPECT_EQ(results.back(), "ok") << "without a success record";
    // The news are due 100 seconds after the start, so home is fresh now and old once 101 seconds
    // have passed.
    TopHomeRequest::setRecentRefreshTime(1700000100);
    EXPECT_TRUE(home->checkExpirationDate());
    sleep(101);
    EXPECT_FALSE(home->checkExpirationDate()) << "there is something new";
    // The clock has already passed this time when it is set, and home counts as fresh again. Only
    // its age ends that, 600 seconds later.
    TopHomeRequest::setRecentRefreshTime(1700000050);
    EXPECT_TRUE(home->checkExpirationDate());
    sleep(600);
    EXPECT_FALSE(home->checkExpirationDate()) << "too old";
}

// The forms of fields that are more than a number or a text.
TEST_F(RequestsTest, FieldsAsTheServerReadsThem) {
    // One reply serves all these requests, because only what they send is checked.
    next = wire::successRecord("x", {}, "");
    NetworkManager::getRequest<SellServantRequest>()->beginRequest({5, 6}, {});
    run();
    EXPECT_EQ(lastFields().at("sellData"), R"([{"id":5,"num":1},{"id":6,"num":1}])");
    // An empty list is still sent here, as "[]". The next request leaves its empty list out.
    EXPECT_EQ(lastFields().at("sellCommandCode"), "[]");

    // 1LL << 40 is more than 32 bits hold, so the id must stay 64 bits wide all the way. The empty
    // list and the flags that are false are not sent at all.
    NetworkManager::getRequest<CardStatusSyncRequest>()->beginRequest({1LL << 40}, {}, false, true, false);
    run();
    EXPECT_EQ(lastFields().at("changeUserSvtIds"), "[1099511627776]");
    EXPECT_EQ(lastFields().at("isLock"), "1");
    for (auto absent : {"revokeUserSvtIds", "isStorage", "isChoice"}) EXPECT_FALSE(lastFields().contains(absent));

    // Only whole pairs are sent: the empty list and the one with a single number drop out.
    engine::List<engine::List<int32_t>> heard{{100, 1}, {}, {7}, {200, 2}};
    NetworkManager::getRequest<TopMyRoomRequest>()->beginRequest(heard);
    run();
    EXPECT_EQ(lastFields().at("voicePlayedList"), "[[100,1],[200,2]]");

    // This request takes the two numbers in the opposite order and swaps them: "out" becomes
    // cp_order_no and "zq" becomes order_no.
    NetworkManager::getRequest<PayIOSSuccessRequest>()->beginRequest("out", "zq");
    run();
    EXPECT_EQ(lastFields().at("cp_order_no") + " " + lastFields().at("order_no"), "out zq");

    NetworkManager::getRequest<EventLocationRequest>()->beginRequest(3, {.latitude = 25.5, .longitude = 121});
    run();
    // Read from a text of its own, not from the reply, to check that the gifts in the list become
    // objects.
    auto granted =
        JsonManager::Deserialize<EventLocationRequest::LocationGift>(R"({"message":"m","gifts":[{"num":3}]})");
    EXPECT_EQ(granted->gifts[0]->num, 3);
    EXPECT_EQ(lastFields().at("latitude") + " " + lastFields().at("longitude"), "25.5 121");

    NetworkManager::getRequest<BattleResultRequest>()->beginRequest(9, 1, 1, "", "1Q", {{100, 3}}, {4}, {{1, 2, 3}}, {},
                                                                    5, {2}, 0, Value::dictionary(), Value::array(),
                                                                    {{7, 1}}, {});
    run();
    // The result is JSON inside one field, so it is parsed again. In it voicePlayedList is once
    // more a text, while usedEquipSkillList is a real list.
    auto result = engine::json::parse(lastFields().at("result"));
    EXPECT_EQ(result["voicePlayedList"].asText(), "[[100,3]]");
    EXPECT_EQ(result["usedEquipSkillList"][0][1].asInt(), 1);
    EXPECT_EQ(result["raidResult"][0]["addDamage"].asInt(), 3);
    // The signed text begins with the player's id, 1234, and joins the numbers by colons. Another
    // order or separator would give a different signature.
    EXPECT_EQ(result["battleStatus"].asText(), wire::sign("1234:9:1:1:5:0", Secret));
}

TEST_F(RequestsTest, NewerMasterDataComeBeforeTheAnswer) {
    succeedWith(wire::path::TopGameData, Value::dictionary({{"version", 31},
                                                            {"master", true},
                                                            {"assetStorageVersion", "a7"},
                                                            {"closeAttackHaveMoreBUff", "100,,200"},
                                                            {"voiceLabelSet", 1}}));
    auto ask = [&] {
        NetworkManager::getRequest<TopGameDataRequest>(callback)->beginRequest();
        run();
        // The master data are fetched after run() has returned, so frames go on until the callback
        // has its result. The 5000 rounds keep a failure from hanging the test, and the sleep
        // gives work outside the frames real time.
        for (int32_t i = 0; results.empty() && i < 5000; ++i) {
            engine::world().frame(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            // The file appears only in round 20, so the client has to go on trying while it is
            // absent. The answer must not come before.
            if (i == 20) server.file("/MasterDataCachesOutput/31/data.bin", wire::bzip2("")); // it was late
        }
    };
    ask();
    EXPECT_EQ(results, std::vector<std::string>{"ok"});
    EXPECT_TRUE(std::ranges::any_of(ui.events, [](auto& event) { return event.starts_with("next"); }));
    EXPECT_EQ(DataManager::getMasterDataVersion(), 31);
    EXPECT_EQ(DataManager::assetStorageVersion, "a7");
    // The empty part between the two commas is dropped, not read as 0.
    EXPECT_EQ(DataManager::closeAttackHaveMoreBUff, (engine::List<int32_t>{100, 200}));
    auto asked = server.requests().size();
    results.clear();
    ask();
    // The same reply now costs a single request: version 31 is installed, so no data file is
    // fetched.
    EXPECT_EQ(server.requests().size(), asked + 1) << "the client has that version now";
    takeLog();
}

TEST_F(RequestsTest, PartiesAreSentAsTheirRowsCome) {
    next = wire::successRecord("x", {}, "");
    auto party = make<UserDeckEntity>(1234, 8, 2, 5);
    party->name = "A";
    party->deckInfo->svts.items().resize(1);
    party->deckInfo->svts[0]->userSvtId = 77;
    NetworkManager::getRequest<DeckSetupRequest>()->beginRequest(8, party);
    run();
    // The text is compared as a whole, so the order of the keys and the members left at their
    // defaults count too. The deckInfo is a nested object here, not a text, and the single party
    // still comes in a list.
    auto members =
        std::string(R"({"svts":[{"id":1,"userSvtId":77,"userId":0,"userSvtEquipIds":[0],"isFollowerSvt":false,)"
                    R"("npcFollowerSvtId":0}],"userEquipId":5})");
    EXPECT_EQ(lastFields().at("userDeck"),
              R"([{"id":8,"userId":1234,"deckNo":2,"name":"A","deckInfo":)" + members + R"(,"cost":0}])");
}

// The marks of one event end, those of the event that was looked at last stay.
TEST_F(RequestsTest, AStartedQuestMakesTheMissionsOfItsEventOld) {
    using Missions = UserMissionNewManager;
    // Each event has its own file, chosen by setSaveFileName. Event 81 comes second, so it is the
    // one looked at last when the quest starts.
    for (auto [event, mission] : {std::pair(80, 7), {81, 8}}) {
        Missions::setSaveFileName(event);
        Missions::ReadData();
        Missions::SetIsNewMissionInfo(mission);
        ASSERT_TRUE(Missions::WriteData());
    }
    // The event must still be open when the quest starts, so it ends 99 seconds from now. The rows
    // below tie quest 5 to event 80 by its group.
    auto later = std::to_string(serverTime() + 99);
    DataManager::updateJsonData(engine::json::parse(
        R"({"replaced":{"mstQuestGroup":[{"questId":5,"type":1,"groupId":80}],"mstEventDetail":[{"eventId":80,"flag":32}],
            "mstEvent":[{"id":80,"openType":1,"startedAt":1,"endedAt":)" +
        later + R"(,"finishedAt":)" + later + "}]}}"));
    succeedWith(wire::action::BattleSetup, {});
    NetworkManager::getRequest<BattleSetupRequest>(callback)->beginRequest(5, 1, 0, 0, 0, 0, 0, 0, 0, 0, {}, 0, "");
    run();
    for (auto [event, mission, isNew] : {std::tuple(80, 7, false), {81, 8, true}}) {
        Missions::setSaveFileName(event);
        ASSERT_TRUE(Missions::ReadData());
        // False for event 80, whose marks have ended, and true for event 81, whose marks stayed.
        // Both files must still be readable.
        EXPECT_EQ(Missions::SetIsNewMissionInfo(mission), isNew) << event;
    }
}
