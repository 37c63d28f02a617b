#include "engine/core/world.h"
#include "engine/device/files.h"
#include "game/assets/asset_manager.h"
#include "game/common/dat_file_name.h"
#include "game/common/manager_config.h"
#include "game/common/settings.h"
#include "game/net/network_manager.h"
#include "game/net/sealed_file.h"
#include <fstream>
#include <gtest/gtest.h>

using namespace game;
using Manager = NetworkManager;
using ReadResult = Manager::ReadResult;

namespace {
struct Taipei : testing::Test {                      // two hours late by its clock, on the last evening of a year
    static constexpr int64_t ServerNow = 1798730100; // 2026-12-31 15:15 UTC, 23:15 in Taipei
    Taipei() {
        setenv("TZ", "Asia/Taipei", 1);
        tzset();
        engine::world().clock.date(ServerNow - 7200);
        Manager::setServerTime(ServerNow);
    }
};
int64_t seconds(Manager::Date date) { return Manager::getTime(date); }
}

TEST_F(Taipei, TheServersTimeInEveryForm) {
    constexpr int64_t Zone = 8 * 3600, Midnight = 1798761600; // of the new year, as a calendar counts
    EXPECT_EQ(serverTime(), ServerNow);
    EXPECT_EQ(Manager::GetLastServerTime(), ServerNow);
    EXPECT_EQ(seconds(Manager::getDateTime()), ServerNow);
    EXPECT_EQ(seconds(Manager::getLocalDateTime()), ServerNow + Zone);
    EXPECT_EQ(Manager::getLocalTime(), ServerNow + Zone);
    EXPECT_EQ(seconds(Manager::getLocalDateTime(5)), 5 + Zone);
    EXPECT_EQ(seconds(Manager::getServerDateTime()), ServerNow + Zone);
    EXPECT_EQ(Manager::getTodayStartTime(), Midnight - 86400);
    EXPECT_EQ(Manager::getNextDayTime(), Midnight);
    EXPECT_EQ(Manager::getNextMonthTime(), Midnight) << "December rolls over";
    EXPECT_EQ(Manager::getNextDayTime(0), Midnight - Zone);
    EXPECT_EQ(Manager::getNextDayTime(23), Midnight - Zone + 23 * 3600) << "the present hour has begun: tomorrow's";
    engine::world().frame(0); // a new frame: the time is asked for anew
    engine::world().clock.date(ServerNow - 4 * 3600);
    EXPECT_EQ(Manager::getNextDayTime(23), Midnight - Zone - 3600);
}

TEST(Addresses, ServerListGoesBeforeSetting) {
    AssetManager::SetOnlineStatus();
    Manager::SetServerSetting("QA12", true, "game.example", "data.example", "https://web.example");
    EXPECT_EQ(Manager::getGameServerUrl(), "https://game.example/");
    EXPECT_EQ(Manager::getDataUrl(), "https://data.example/NewResources/Android/");
    Manager::setRedirectAddress("http://other.example", "http://data2.example", "", "v7");
    EXPECT_EQ(Manager::getGameServerUrl(), "http://other.example/");
    EXPECT_EQ(Manager::getDataUrl(), "http://data2.example/v7/Android/");
    EXPECT_EQ(Manager::getWebServerUrl(), "https://web.example");
    engine::List<std::string> hosts{"other.example", "third.example"};
    for (auto next : {"http://third.example/", "http://other.example/"}) {
        Manager::redirectGameServer(hosts);
        EXPECT_EQ(Manager::getGameServerUrl(), next);
    }
    for (auto [name, type, number] : {std::tuple{"QA12", "QA", "12"}, {"DEV", "DEV", ""}, {"CUSTOM", "CUSTOM", ""}}) {
        EXPECT_EQ(Manager::GetServerType(name), type);
        EXPECT_EQ(Manager::GetServerNumber(name), number);
    }
}

TEST(Addresses, WebPages) {
    using Page = Manager::WebViewAddressType;
    Manager::setupWebViewAddress("https://web/", "",
                                 {{"news", "n.html"}, {"contact", "https://c"}, {"dBanner", "{0}.png"}});
    EXPECT_EQ(Manager::getWebViewAddress(Page::NEWS), "https://web/n.html");
    EXPECT_EQ(Manager::getWebViewAddress(Page::CONTACT), "https://c");
    EXPECT_EQ(Manager::getWebViewAddress(Page::DIALOG_BANNER), "https://web/{0}.png");
    EXPECT_EQ(Manager::getWebViewAddress(Page::TERMS), "");
    EXPECT_EQ(Manager::getWebViewAddress(Page(11)), "");
    EXPECT_EQ(Manager::getWebViewFullAddress("a.html"), "https://web/a.html");
    EXPECT_EQ(Manager::getWebViewFullAddress("http://x/a.html"), "http://x/a.html");
}

static void damage(DatFileName::FILE_NAME file, const std::string& content) {
    std::ofstream(sealed::path(file), std::ios::binary) << content;
}

TEST(StoredLogin, SurvivesADamagedFileByItsMirror) {
    Manager::DeleteAuth();
    Manager::setRedirectAddress("", "", "", "");
    EXPECT_EQ(Manager::UserId(), -1);
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::NONE);
    Manager::SetServerSetting("DEFAULT", true, "game.example", "", "");
    Manager::SetAuth("", "auth", "secret");
    EXPECT_FALSE(Manager::WriteAuth()) << "there is no user";
    Manager::SetAuth("1234", "auth", "secret");
    ASSERT_TRUE(Manager::WriteAuth());
    std::ifstream file(sealed::path(DatFileName::AUTHSAVE));
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}).find("secret"), std::string::npos);

    Manager::SetAuth("5", "", "");
    damage(DatFileName::AUTHSAVE, "half a fi");
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::OK);
    EXPECT_EQ(Manager::UserId(), 1234);
    EXPECT_EQ(Manager::secretKey(), "secret");
    EXPECT_EQ(Manager::UserCreateServer(), "https://game.example/");
    std::filesystem::remove(sealed::path(DatFileName::AUTHSAVE_2));
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::OK) << "the main file was written again";

    damage(DatFileName::AUTHSAVE, "half a fi");
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::CRYPT_ERROR);
    auto write = [](engine::Value content) { sealed::write(DatFileName::AUTHSAVE, content); };
    write(engine::Value::array());
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::JSON_ERROR);
    write(engine::Value::dictionary({{"version", 2}}));
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::VERSION_ERROR);
    write(engine::Value::dictionary({{"version", 1}, {"userId", "77"}, {"md5", "0"}}));
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::MD5_ERROR);
    EXPECT_EQ(Manager::UserId(), 1234) << "what was read before stays";

    Manager::SetServerSetting("DEFAULT", true, "elsewhere.example", "", "");
    EXPECT_FALSE(Manager::CheckUserCreateServer());
    Manager::SetAuth("no number", "", "");
    EXPECT_THROW(Manager::UserId(), std::invalid_argument);
    Manager::DeleteAuth();
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::NONE);
}

TEST(StoredLogin, AnOlderInstallationsIsFound) {
    Manager::DeleteAuth();
    Manager::SetAuth("99", "auth", "secret");
    ASSERT_TRUE(Manager::WriteAuth());
    auto old = engine::files::dataFolder() / "old";
    std::filesystem::create_directories(old);
    std::filesystem::rename(sealed::path(DatFileName::AUTHSAVE), old / "authsave.dat");
    std::filesystem::remove(sealed::path(DatFileName::AUTHSAVE_2));
    Manager::SetAuth("1", "", "");
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::NONE);
    settings::set("app.oldDataFolder", old.string());
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::OK);
    EXPECT_EQ(Manager::UserId(), 99);
    Manager::DeleteAuth();
    EXPECT_EQ(Manager::ReadAuth(), ReadResult::NONE) << "a deleted login doesn't come back";
    settings::set("app.oldDataFolder", "");
}

TEST(StoredLogin, SignUpAndFriendCode) {
    EXPECT_FALSE(Manager::ReadSignup());
    EXPECT_FALSE(Manager::ReadFriendCode());
    EXPECT_EQ(Manager::GetDispFriendCode(), std::nullopt);
    Manager::SetSignup("夥伴", 2, 12, 31);
    Manager::SetFriendCode("123456789");
    ASSERT_TRUE(Manager::WriteSignup() && Manager::WriteFriendCode());
    Manager::SetSignup("", 0, 0, 0);
    ASSERT_TRUE(Manager::ReadSignup() && Manager::ReadFriendCode());
    std::string name;
    int32_t gender, month, day;
    Manager::GetSignup(name, gender, month, day);
    EXPECT_EQ(std::tuple(name, gender, month, day), std::tuple("夥伴", 2, 12, 31));
    damage(DatFileName::SIGNUP_SAVE, "");
    EXPECT_FALSE(Manager::ReadSignup());
    EXPECT_TRUE(Manager::ReadFriendCode()) << "a damaged file costs only itself";
}

TEST(PlatformManagement, SwitchesWhatTheServerNames) {
    Manager::setPlatformManagement("1:0,12:5,,13:7,0:7,x,3:,4");
    auto expected = std::array<int32_t, 12>{0, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 5};
    EXPECT_EQ(Manager::PlatformManagement(), expected);
}
