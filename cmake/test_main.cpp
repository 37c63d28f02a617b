// Runs a folder's tests, each process in a data folder of its own that is gone afterwards. An error in the log that the
// test did not expect fails it. Every test begins on the morning on which the sample world does, and only frames move
// its date.
#include "engine/core/log.h"
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include <cstdlib>
#include <filesystem>
#include <gmock/gmock.h>

namespace {
constexpr int64_t FirstMorning = 1'803'866'400; // Monday, 1 March 2027, ten o'clock in Taipei
std::string lines, errors;

struct UnexpectedErrors : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        engine::world().clock.date(FirstMorning);
        takeLog();
    }
    void OnTestEnd(const testing::TestInfo&) override {
        EXPECT_EQ(errors, "") << "logged without being expected";
        takeLog();
    }
};
}

#if __has_feature(address_sanitizer)
// A library that comes along with those that read movies keeps a little for good.
extern "C" const char* __lsan_default_suppressions() { return "leak:libsrt"; }
#endif

std::string takeLog() {
    errors.clear();
    return std::exchange(lines, {});
}

int main(int argc, char** argv) {
    auto folder = (std::filesystem::temp_directory_path() / "client-test-XXXXXX").string();
    if (!mkdtemp(folder.data())) return 2;
    setenv("CLIENT_DATA", folder.c_str(), 1);
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new UnexpectedErrors);
    engine::log::listen([](engine::log::Level level, const std::string& line) {
        if (level == engine::log::Level::Info) return;
        lines += line + "\n";
        if (level == engine::log::Level::Error) errors += line + "\n";
    });
    int result = RUN_ALL_TESTS();
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return result;
}
