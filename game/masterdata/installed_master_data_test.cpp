/*
 * Checks that master data written to disk is read again at a later start, refused when its file is
 * damaged, and left whole when an install is cut off. The first two tests go through DataManager:
 * setMasterData() takes a bzip2 file, install() runs updateProtobufData() to its end, and the
 * result getters tell how it went. DataManager's state and the data folder outlive each call, so
 * the order of the steps matters. The third test works on MasterDataInstall directly, in a folder
 * of its own.
 */
#include "engine/core/message_pack.h"
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/device/files.h"
#include "game/masterdata/master_data_install.h"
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
    // The frames below drive the job on, so the loop ends only when the job does. The world is
    // cleared afterwards, and the next call starts with a Boot object of its own.
    auto id = root.add<NetworkManager>().run(DataManager::updateProtobufData(false));
    while (engine::world().jobs.isRunning(id)) engine::world().frame(0.02);
    engine::world().clear();
}
// Every call writes to the same path, so a file has to be used before the next one is made.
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
    // The file holds plain text where download() writes bzip2 data, so this has to end in an
    // exception.
    EXPECT_ANY_THROW(DataManager::setMasterData(12, 12, (engine::files::dataFolder() / "damaged").string()));
    EXPECT_EQ(DataManager::getMasterDataVersion(), 0) << "so it is downloaded again";

    auto oneIllustrator = std::string("\xfa\x0d\x07\x0a\x05\x08\x01\x12\x01", 9) + "x";
    DataManager::setMasterData(12, 12, download(oneIllustrator));
    install();
    EXPECT_EQ(DataManager::getUpdateMasterDataResult(), UpdateResult::OK);
    EXPECT_EQ(table<IllustratorMaster>().getEntityFromId(1)->name, "x");
    // Without this, the 12 expected below could be left over from setMasterData() instead of
    // coming from the disk.
    DataManager::setMasterVersion(0, 0);
    DataManager::readMasterVersion();
    EXPECT_EQ(DataManager::getReadMasterVersionResult(), VersionResult::OK);
    EXPECT_EQ(DataManager::getMasterDataVersion(), 12);
    install();
    EXPECT_EQ(DataManager::getUpdateMasterDataResult(), UpdateResult::OK);

    auto file = *engine::files::read(DataManager::getCacheVersionFileName());
    auto text = DidAviZerevEvoz::NggioCoid6(file, false);
    // Both pieces are four characters long, so nothing but the number changes. If ",12," were not
    // there, replace() would throw instead of letting the test pass on an unchanged file.
    text.replace(text.find(",12,"), 4, ",13,");
    engine::files::write(DataManager::getCacheVersionFileName(), DidAviZerevEvoz::KbgKwhj3(text, false));
    DataManager::readMasterVersion();
    EXPECT_EQ(DataManager::getReadMasterVersionResult(), VersionResult::EMPTY_MASTER_ERROR);
    DataManager::ClearCacheAll();
    EXPECT_FALSE(std::filesystem::exists(DataManager::getCachePath()));
    takeLog();
}

TEST(InstalledMasterData, AreFetchedAnewWhenTheirFileIsDamaged) {
    auto whole = std::string("\xfa\x0d\x07\x0a\x05\x08\x01\x12\x01", 9) + "x";
    DataManager::setMasterData(12, 12, download(whole));
    install();
    // The damaged cases prove something only if the whole bytes install, so the test ends here
    // when they don't.
    ASSERT_EQ(DataManager::getUpdateMasterDataResult(), UpdateResult::OK);
    // No bytes at all, a file cut after five bytes and one with a byte too many. The loop adds a
    // copy for each single flipped bit, 80 of them for the ten bytes.
    std::vector<std::string> damaged{"", whole.substr(0, 5), whole + "\n"};
    for (size_t bit = 0; bit < whole.size() * 8; ++bit) {
        damaged.push_back(whole);
        // The remainder is taken before the shift: bit 13 is in byte 1 and flips 0x20.
        damaged.back()[bit / 8] ^= char(1 << bit % 8);
    }
    for (auto& bytes : damaged) {
        engine::files::write(DataManager::getCachePBFileName(), bytes);
        DataManager::readMasterVersion();
        install();
        EXPECT_EQ(DataManager::getUpdateMasterDataResult(), UpdateResult::WRITE_ERROR);
    }
    takeLog();
}

// Runs `work` in a process of its own and kills it when it is about to make its n-th system call. True: it came to its
// end before that.
static bool runUpToCall(int32_t n, const std::function<void()>& work) {
    auto child = fork();
    if (child == 0) {
        ptrace(PTRACE_TRACEME, 0, nullptr, nullptr);
        // The child waits here until the parent has seen it stop, so that work() doesn't start
        // before its calls are followed.
        raise(SIGSTOP);
        work();
        // The child is a copy of the whole test process; _exit() ends it without running exit
        // handlers or flushing the buffers it inherited.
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
    // Collects the killed child, so that it is gone before the caller looks at the files it was
    // writing.
    waitpid(child, &status, 0);
    return false;
}

TEST(InstalledMasterData, AreOldOrNewWheneverTheInstallIsCutOff) {
    auto folder = engine::files::dataFolder() / "cut";
    auto path = [&](const char* name) { return (folder / name).string(); };
    auto installVersion = [&](const std::string& version) {
        engine::files::write(path("next"), version);
        // The version is the content itself here, which lets the check below compare the two files
        // directly.
        return MasterDataInstall{path("data"), path("version"), path("next"),
                                 [](auto data) { return std::string(data); }}
            .run();
    };
    int32_t oldOnes = 0, newOnes = 0;
    bool isOver = false;
    // Each round starts from a fresh install of "1" and cuts the install of "2" one call later
    // than the round before, until an install gets to its end uncut.
    for (int32_t call = 1; !isOver; ++call) {
        engine::files::remove(folder);
        ASSERT_EQ(installVersion("1"), "1");
        isOver = runUpToCall(call, [&] { installVersion("2"); });
        // Plays the next start: it has no download to install, lets finish() deal with what the
        // cut left behind, and then reads the data.
        MasterDataInstall next{path("data"), path("version")};
        next.finish();
        auto data = next.run();
        ASSERT_EQ(data, engine::files::read(path("version"))) << "cut off at call " << call;
        ++(data == "1" ? oldOnes : newOnes);
    }
    // Cuts must have fallen on both sides of the change from old to new; with one side only, the
    // loop would have shown little.
    EXPECT_GT(oldOnes, 3);
    EXPECT_GT(newOnes, 3);
}
