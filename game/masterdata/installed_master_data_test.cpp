#include "engine/core/message_pack.h"
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/device/files.h"
#include "game/masterdata/tables/cv.h"
#include "game/masterdata/test_tables.h"
#include "game/net/network_manager.h"
#include "game/net/wire/compression.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/net/wire/digest.h"
#include <gtest/gtest.h>
#include <sys/ptrace.h>
#include <sys/wait.h>

using namespace game;
using VersionResult = DataManager::ReadMasterVersionResult;
using UpdateResult = DataManager::UpdateMasterDataResult;

static void install() { // as the start-up does
    auto& root = engine::world().addRoot(new engine::GameObject("Boot"));
    root.add<NetworkManager>().run(DataManager::updateProtobufData(false));
    for (int32_t frame = 0; frame < 500; ++frame) engine::world().frame(0.02);
    engine::world().clear();
}
static std::string download(const std::string& content) {
    auto path = engine::files::dataFolder() / "download";
    engine::files::write(path, wire::bzip2(content));
    return path.string();
}

TEST(InstalledMasterData, AreReadAgainAtTheNextStart) {
    DataManager::readMasterVersion();
    EXPECT_EQ(DataManager::getReadMasterVersionResult(), VersionResult::EMPTY_MASTER_ERROR);
    install();
    EXPECT_EQ(DataManager::getUpdateMasterDataResult(), UpdateResult::WRITE_ERROR) << "there are none";

    engine::files::write(engine::files::dataFolder() / "damaged", "no archive");
    EXPECT_ANY_THROW(DataManager::setMasterData(12, 12, (engine::files::dataFolder() / "damaged").string()));
    EXPECT_EQ(DataManager::getMasterDataVersion(), 0) << "so it is downloaded again";

    DataManager::setMasterData(12, 12, download(""));
    install();
    EXPECT_EQ(DataManager::getUpdateMasterDataResult(), UpdateResult::OK);
    DataManager::setMasterVersion(0, 0);
    DataManager::readMasterVersion();
    EXPECT_EQ(DataManager::getReadMasterVersionResult(), VersionResult::OK);
    EXPECT_EQ(DataManager::getMasterDataVersion(), 12);
    install();
    EXPECT_EQ(DataManager::getUpdateMasterDataResult(), UpdateResult::OK);

    auto file = *engine::files::read(DataManager::getCacheVersionFileName());
    auto text = DidAviZerevEvoz::NggioCoid6(file, false);
    text.replace(text.find(",12,"), 4, ",13,");
    engine::files::write(DataManager::getCacheVersionFileName(), DidAviZerevEvoz::KbgKwhj3(text, false));
    DataManager::readMasterVersion();
    EXPECT_EQ(DataManager::getReadMasterVersionResult(), VersionResult::EMPTY_MASTER_ERROR);
    DataManager::ClearCacheAll();
    EXPECT_FALSE(std::filesystem::exists(DataManager::getCachePath()));
    takeLog();
}

// Runs `work` in a process of its own and kills it when it is about to make its n-th system call. True: it came to its
// end before that.
static bool runUpToCall(int32_t n, const std::function<void()>& work) {
    auto child = fork();
    if (child == 0) {
        ptrace(PTRACE_TRACEME, 0, nullptr, nullptr);
        raise(SIGSTOP);
        work();
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    for (int32_t stops = 0; stops < 2 * n; ++stops) { // one when it enters a call, one when it leaves it
        ptrace(PTRACE_SYSCALL, child, nullptr, nullptr);
        waitpid(child, &status, 0);
        if (WIFEXITED(status)) return true;
    }
    kill(child, SIGKILL);
    waitpid(child, &status, 0);
    return false;
}

TEST(InstalledMasterData, AreOldOrNewWheneverTheInstallIsCutOff) {
    auto container = [](char name) { // one illustrator, called after the version
        return std::string("\xfa\x0d\x07\x0a\x05\x08\x01\x12\x01", 9) + name;
    };
    auto installVersion = [&](int32_t version) {
        DataManager::setMasterData(version, version, download(container(char('0' + version))));
        install();
    };
    installVersion(1);
    ASSERT_EQ(DataManager::getMasterData<IllustratorMaster>().getEntityFromId(1)->name, "1");
    int32_t oldOnes = 0, newOnes = 0;
    bool isOver = false;
    for (int32_t call = 1; !isOver; ++call) {
        DataManager::ClearCacheAll();
        DataManager::setMasterVersion(0, 0);
        installVersion(1);
        isOver = runUpToCall(call, [&] { installVersion(2); });
        DataManager::readMasterVersion();
        install();
        ASSERT_EQ(DataManager::getUpdateMasterDataResult(), UpdateResult::OK) << call;
        auto name = DataManager::getMasterData<IllustratorMaster>().getEntityFromId(1)->name;
        ASSERT_EQ(name, std::to_string(DataManager::getMasterDataVersion())) << "cut off at call " << call;
        ++(name == "1" ? oldOnes : newOnes);
    }
    EXPECT_GT(oldOnes, 3);
    EXPECT_GT(newOnes, 3);
    takeLog();
}

TEST(InstalledMasterData, ServerFlagsLast) {
    using Flag = DataManager::ServerControlFlag;
    EXPECT_FALSE(DataManager::ServerControlHasFlag(Flag::TYPE_GACHA_NOTICE));
    DataManager::serverControlFlag(5);
    EXPECT_TRUE(DataManager::ServerControlHasFlag(Flag::TYPE_GACHA_NOTICE));
    EXPECT_FALSE(DataManager::ServerControlHasFlag(Flag::APPLICATION_QUIT));
    EXPECT_TRUE(DataManager::ServerControlHasFlag(Flag::TYPE_CLOSE_FREE_URL));
}

TEST(InstalledMasterData, APacketSetsTheWebPages) {
    std::string packed;
    auto pages = engine::Value::dictionary({{"news", "n"}, {"contact", "https://c"}});
    engine::messagePack::write(packed, engine::Value::dictionary({{"baseURL", "https://w/"}, {"filePass", pages}}));
    DataManager::setWebViewData(wire::toBase64(DidAviZerevEvoz::CatGame2(packed, false)));
    DataManager::updateWebViewData();
    DataManager::setWebViewData("damaged");
    DataManager::updateWebViewData();
    EXPECT_EQ(NetworkManager::getWebViewAddress(NetworkManager::WebViewAddressType::NEWS), "https://w/n");
    EXPECT_EQ(NetworkManager::getWebViewAddress(NetworkManager::WebViewAddressType::CONTACT), "https://c");
}
