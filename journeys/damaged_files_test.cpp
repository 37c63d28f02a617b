// Whatever happens to the files on the device, the next start leads back in, as the same player. Each seed damages
// others, or lets the disk fill up, or kills the game between two of them. DAMAGED_FILES=400 tries more.
#include "engine/core/test_log.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "game/boot/management_manager.h"
#include "game/net/network_manager.h"
#include "journeys/distorter.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

// No file comes to its end once these are used up.
static int32_t writesLeft = INT32_MAX;
extern "C" int fsync(int) {
    if (writesLeft <= 0) return errno = ENOSPC, -1;
    --writesLeft;
    return 0;
}

namespace journeys {
namespace {
struct DamagedFiles : Journey, testing::WithParamInterface<int> {
    std::mt19937 dice{uint32_t(GetParam())};
    std::string done;
    DamagedFiles() { areAllSoundsThere = false; } // their files may be gone
    ~DamagedFiles() override { writesLeft = INT32_MAX; }
    uint32_t roll(uint32_t sides) { return uint32_t(dice() % sides); }
    std::string lately() override { return done; }

    static std::vector<files::Path> all() {
        std::vector<files::Path> found;
        for (auto& entry : std::filesystem::recursive_directory_iterator(files::dataFolder()))
            if (entry.is_regular_file()) found.push_back(entry.path());
        std::ranges::sort(found);
        return found;
    }
    void damage(const files::Path& file) {
        static constexpr const char* kinds[] = {"cut", "emptied", "changed", "replaced by junk", "a folder", "gone"};
        auto kind = roll(6);
        done += "\n" + file.lexically_relative(files::dataFolder()).string() + ": " + kinds[kind];
        auto bytes = files::read(file).value_or("");
        if (kind == 0) bytes.resize(bytes.size() / 2);
        if (kind == 1) bytes.clear();
        if (kind == 2 && !bytes.empty()) bytes[roll(uint32_t(bytes.size()))] ^= char(1 << roll(8));
        if (kind == 3) bytes = std::string("\xff\x00junk{[\"", 9) + std::string(roll(300), char(roll(256)));
        files::remove(file);
        if (kind == 4) std::filesystem::create_directories(file / "x");
        if (kind < 4) files::write(file, bytes);
    }
    void startAfterKill() { // nothing is saved on the way out
        for (auto store : {&Preferences::plain(), &Preferences::sealed()}) store->reread();
        game::ManagementManager::reboot();
        frame();
    }
};
}
INSTANTIATE_TEST_SUITE_P(Seeds, DamagedFiles,
                         testing::Range(0, std::getenv("DAMAGED_FILES") ? std::atoi(std::getenv("DAMAGED_FILES")) : 6));

TEST_P(DamagedFiles, KeepNobodyOut) {
    enterHub();
    auto player = game::NetworkManager::UserId();
    if (roll(2)) { // in the middle of a battle there are more
        Hub(*this).startFirstQuest();
        skipStory();
        Fighter(*this).awaitTurn();
    }
    for (uint32_t start = 0; start < 4; ++start) {
        if (roll(3)) {
            auto files = all();
            for (uint32_t i = 0, count = 1 + roll(3); i < count; ++i) damage(files[roll(uint32_t(files.size()))]);
            if (!roll(4)) { // a device that needs room clears what was downloaded
                done += "\nall of a folder";
                for (auto& file : files)
                    if (file.parent_path() == files[files.size() / 2].parent_path()) files::remove(file);
            }
            if (roll(2)) { // and he plays on, before they are read again
                done += "\nhe plays on";
                for (auto way : {"menuButton", "商店", "attackButton/click"}) tapIfOpen(way), wait(1);
                returnToHub();
            }
        } else {
            writesLeft = int32_t(roll(12));
            done += "\nonly " + std::to_string(writesLeft) + " files are written";
            startAfterKill();
            wait(roll(8));
            writesLeft = INT32_MAX;
        }
        startAfterKill();
        returnToHub();
        EXPECT_EQ(game::NetworkManager::UserId(), player) << done;
    }
    takeLog();
}
}
