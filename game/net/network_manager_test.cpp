/*
 * Checks NetworkManager's times, addresses, stored files and platform switches through its static
 * interface. Its state and the files on disk outlast a single test, so both tests of ReadAuth()
 * begin with DeleteAuth(). They write a login, put another one in memory, then damage or move the
 * files, so that the right user after a read can only have come from the disk.
 */
#include "engine/core/world.h"
#include "engine/device/files.h"
#include "game/assets/asset_manager.h"
#include "game/common/dat_file_name.h"
#include "game/common/manager_config.h"
#include "game/common/settings.h"
#include "game/net/network_manager.h"
#include "game/net/sealed_file.h"
#include "game/net/wire/digest.h"
#include <fstream>
#include <gtest/gtest.h>

using namespace game;
using ReadResult = NetworkManager::ReadResult;

namespace {
struct Taipei : testing::Test {                      // two hours late by its clock, on the last evening of a year
    static constexpr int64_t ServerNow = 1798730100; // 2026-12-31 15:15 UTC, 23:15 in Taipei
    Taipei() {
        setenv("TZ", "Asia/Taipei", 1);
        tzset();
        // The device's clock is set before the server's time is announced, because later readings
        // build on the 7200 seconds between the two.
        engine::world().clock.date(ServerNow - 7200);
        NetworkManager::setServerTime(ServerNow);
    }
};
int64_t seconds(NetworkManager::Date date) { return NetworkManager::getTime(date); }
}

TEST_F(Taipei, TheServersTimeInEveryForm) {
    // Midnight less Zone is when the new year begins in Taipei: 1798761600 - 28800 = 1798732800,
    // 45 minutes after ServerNow.
    constexpr int64_t Zone = 8 * 3600, Midnight = 1798761600; // of the new year, as a calendar counts
    EXPECT_EQ(serverTime(), ServerNow);
    EXPECT_EQ(NetworkManager::GetLastServerTime(), ServerNow);
    EXPECT_EQ(seconds(NetworkManager::getDateTime()), ServerNow);
    // The local forms have the zone added to the count itself: 1798730100 + 28800 = 1798758900,
    // which reads as 23:15 when taken for UTC.
    EXPECT_EQ(seconds(NetworkManager::getLocalDateTime()), ServerNow + Zone);
    EXPECT_EQ(NetworkManager::getLocalTime(), ServerNow + Zone);
    EXPECT_EQ(seconds(NetworkManager::getLocalDateTime(5)), 5 + Zone);
    EXPECT_EQ(seconds(NetworkManager::getServerDateTime()), ServerNow + Zone);
    for (auto place : {"America/New_York", "Asia/Taipei"}) { // the rules' day is the server's
        setenv("TZ", place, 1);
        tzset();
        EXPECT_EQ(NetworkManager::getTodayStartTime(), Midnight - Zone - 86400);
        EXPECT_EQ(NetworkManager::getNextDayTime(), Midnight - Zone);
        EXPECT_EQ(NetworkManager::getNextMonthTime(), Midnight - Zone) << "December rolls over";
        EXPECT_EQ(NetworkManager::getNextDayTime(0), Midnight - Zone);
    }
    EXPECT_EQ(NetworkManager::getNextDayTime(23), Midnight - Zone + 23 * 3600)
        << "the present hour has begun: tomorrow's";
    engine::world().frame(0); // a new frame: the time is asked for anew
    // The clock is now four hours behind ServerNow, but the remembered difference is still two.
    // The server's time is thus 21:15 in Taipei, and 23:00 of the same evening is yet to come.
    engine::world().clock.date(ServerNow - 4 * 3600);
    EXPECT_EQ(NetworkManager::getNextDayTime(23), Midnight - Zone - 3600);
}

TEST(Addresses, ServerListGoesBeforeSetting) {
    AssetManager::SetOnlineStatus();
    NetworkManager::SetServerSetting("QA12", true, "game.example", "data.example", "https://web.example");
    EXPECT_EQ(NetworkManager::getGameServerUrl(), "https://game.example/");
    EXPECT_EQ(NetworkManager::getDataUrl(), "https://data.example/NewResources/Android/");
    // Addresses given here replace those of the setting and keep their http scheme. The empty
    // third one leaves the web address alone, and v7 takes the place of NewResources in the data
    // path.
    NetworkManager::setRedirectAddress("http://other.example", "http://data2.example", "", "v7");
    EXPECT_EQ(NetworkManager::getGameServerUrl(), "http://other.example/");
    EXPECT_EQ(NetworkManager::getDataUrl(), "http://data2.example/v7/Android/");
    EXPECT_EQ(NetworkManager::getWebServerUrl(), "https://web.example");
    engine::List<std::string> hosts{"other.example", "third.example"};
    // Each call moves from the host in use to the next in the list and wraps at its end. The hosts
    // carry no scheme, and http is kept.
    for (auto next : {"http://third.example/", "http://other.example/"}) {
        NetworkManager::redirectGameServer(hosts);
        EXPECT_EQ(NetworkManager::getGameServerUrl(), next);
    }
    for (auto [name, type, number] : {std::tuple{"QA12", "QA", "12"}, {"DEV", "DEV", ""}, {"CUSTOM", "CUSTOM", ""}}) {
        EXPECT_EQ(NetworkManager::GetServerType(name), type);
        EXPECT_EQ(NetworkManager::GetServerNumber(name), number);
    }
}

TEST(Addresses, WebPages) {
    using Page = NetworkManager::WebViewAddressType;
    // Relative entries are appended to the base address, those with a scheme are taken as they
    // are, and a page without an entry gives an empty text.
    NetworkManager::setupWebViewAddress("https://web/", "",
                                        {{"news", "n.html"}, {"contact", "https://c"}, {"dBanner", "{0}.png"}});
    EXPECT_EQ(NetworkManager::getWebViewAddress(Page::NEWS), "https://web/n.html");
    EXPECT_EQ(NetworkManager::getWebViewAddress(Page::CONTACT), "https://c");
    EXPECT_EQ(NetworkManager::getWebViewAddress(Page::DIALOG_BANNER), "https://web/{0}.png");
    EXPECT_EQ(NetworkManager::getWebViewAddress(Page::TERMS), "");
    EXPECT_EQ(NetworkManager::getWebViewAddress(Page(11)), "");
    EXPECT_EQ(NetworkManager::getWebViewFullAddress("a.html"), "https://web/a.html");
    EXPECT_EQ(NetworkManager::getWebViewFullAddress("http://x/a.html"), "http://x/a.html");
}

static void damage(DatFileName::FILE_NAME file, const std::string& content) {
    // Opening the stream truncates the file, and the temporary closes it at the end of the
    // statement, so the next read sees just this content.
    std::ofstream(sealed::path(file), std::ios::binary) << content;
}

TEST(StoredLogin, SurvivesADamagedFileByItsMirror) {
    NetworkManager::DeleteAuth();
    // A redirect left by an earlier test would win over the setting below, whose address
    // UserCreateServer() is expected to give.
    NetworkManager::setRedirectAddress("", "", "", "");
    EXPECT_EQ(NetworkManager::UserId(), -1);
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::NONE);
    NetworkManager::SetServerSetting("DEFAULT", true, "game.example", "", "");
    NetworkManager::SetAuth("", "auth", "secret");
    EXPECT_FALSE(NetworkManager::WriteAuth()) << "there is no user";
    NetworkManager::SetAuth("1234", "auth", "secret");
    ASSERT_TRUE(NetworkManager::WriteAuth());
    std::ifstream file(sealed::path(DatFileName::AUTHSAVE));
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}).find("secret"), std::string::npos);

    // User 5 replaces 1234 in memory only, so 1234 can come back from nowhere but the mirror.
    NetworkManager::SetAuth("5", "", "");
    damage(DatFileName::AUTHSAVE, "half a fi");
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::OK);
    EXPECT_EQ(NetworkManager::UserId(), 1234);
    EXPECT_EQ(NetworkManager::secretKey(), "secret");
    EXPECT_EQ(NetworkManager::UserCreateServer(), "https://game.example/");
    std::filesystem::remove(sealed::path(DatFileName::AUTHSAVE_2));
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::OK) << "the main file was written again";

    // The mirror was removed above, and reading an intact main file did not bring it back, so
    // nothing is left to fall back on.
    damage(DatFileName::AUTHSAVE, "half a fi");
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::CRYPT_ERROR);
    // This fills just the main file, and properly sealed, so the content decides the results.
    // Shape is checked before version: the record with version 2 has neither user nor checksum and
    // still gives VERSION_ERROR.
    auto write = [](engine::Value content) { sealed::write(DatFileName::AUTHSAVE, content); };
    write(engine::Value::array());
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::JSON_ERROR);
    write(engine::Value::dictionary({{"version", 2}}));
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::VERSION_ERROR);
    write(engine::Value::dictionary({{"version", 1}, {"userId", "77"}, {"md5", "0"}}));
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::MD5_ERROR);
    EXPECT_EQ(NetworkManager::UserId(), 1234) << "what was read before stays";

    NetworkManager::SetServerSetting("DEFAULT", true, "elsewhere.example", "", "");
    EXPECT_FALSE(NetworkManager::CheckUserCreateServer());
    for (std::string odd : {"abc", "1.5", "-3", "99999999999999999999"}) {
        NetworkManager::SetAuth(odd, "", "");
        EXPECT_EQ(NetworkManager::UserId(), 1234) << odd;
        // The checksum is right, so the id alone decides. It covers version, id and the absent
        // fields as empty texts, joined by colons: "1:abc:::" for the first.
        write(engine::Value::dictionary(
            {{"version", 1}, {"userId", odd}, {"md5", wire::hex(wire::md5("1:" + odd + ":::"))}}));
        EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::NONE) << odd;
    }
    NetworkManager::DeleteAuth();
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::NONE);
}

TEST(StoredLogin, AnOlderInstallationsIsFound) {
    NetworkManager::DeleteAuth();
    NetworkManager::SetAuth("99", "auth", "secret");
    ASSERT_TRUE(NetworkManager::WriteAuth());
    auto old = engine::files::dataFolder() / "old";
    std::filesystem::create_directories(old);
    // With the main file moved and the mirror removed, the usual place holds no login, and the
    // first read below gives NONE.
    std::filesystem::rename(sealed::path(DatFileName::AUTHSAVE), old / "authsave.dat");
    std::filesystem::remove(sealed::path(DatFileName::AUTHSAVE_2));
    NetworkManager::SetAuth("1", "", "");
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::NONE);
    // Only this setting leads ReadAuth() to the old folder.
    settings::set("app.oldDataFolder", old.string());
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::OK);
    EXPECT_EQ(NetworkManager::UserId(), 99);
    NetworkManager::DeleteAuth();
    EXPECT_EQ(NetworkManager::ReadAuth(), ReadResult::NONE) << "a deleted login doesn't come back";
    settings::set("app.oldDataFolder", "");
}

TEST(StoredLogin, SignUpAndFriendCode) {
    EXPECT_FALSE(NetworkManager::ReadSignup());
    EXPECT_FALSE(NetworkManager::ReadFriendCode());
    EXPECT_EQ(NetworkManager::GetDispFriendCode(), std::nullopt);
    NetworkManager::SetSignup("夥伴", 2, 12, 31);
    NetworkManager::SetFriendCode("123456789");
    ASSERT_TRUE(NetworkManager::WriteSignup() && NetworkManager::WriteFriendCode());
    NetworkManager::SetSignup("", 0, 0, 0);
    ASSERT_TRUE(NetworkManager::ReadSignup() && NetworkManager::ReadFriendCode());
    std::string name;
    int32_t gender, month, day;
    NetworkManager::GetSignup(name, gender, month, day);
    EXPECT_EQ(std::tuple(name, gender, month, day), std::tuple("夥伴", 2, 12, 31));
    damage(DatFileName::SIGNUP_SAVE, "");
    EXPECT_FALSE(NetworkManager::ReadSignup());
    EXPECT_TRUE(NetworkManager::ReadFriendCode()) << "a damaged file costs only itself";
}

TEST(PlatformManagement, SwitchesWhatTheServerNames) {
    // An entry is number:value, and number n sets place n - 1 of twelve that start at 1: 12:5 puts
    // 5 last. Numbers 0 and 13 are out of range and passed over, as are entries that are empty or
    // lack a number, a value or the colon.
    NetworkManager::setPlatformManagement("1:0,12:5,,13:7,0:7,x,3:,4");
    auto expected = std::array<int32_t, 12>{0, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 5};
    EXPECT_EQ(NetworkManager::PlatformManagement(), expected);
}
