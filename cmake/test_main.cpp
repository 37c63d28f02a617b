// Runs a folder's tests, each in a process of its own, since much of the game's state belongs to classes and lasts as
// long as the process. Each has a data folder of its own that is gone afterwards. An error in the log that the test did
// not expect fails it. Every test begins on the morning on which the sample world does, and only frames move its date.
#include "engine/core/log.h"
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include <cstdlib>
#include <filesystem>
#include <fnmatch.h>
#include <gmock/gmock.h>
#include <iostream>
#include <sys/wait.h>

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

static int runHere() {
    auto folder = (std::filesystem::temp_directory_path() / "client-test-XXXXXX").string();
    if (!mkdtemp(folder.data())) return 2;
    setenv("CLIENT_DATA", folder.c_str(), 1);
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

// Whether one of the patterns, which ":" divides, means this test.
static bool isOneOf(const std::string& test, std::string patterns) {
    std::istringstream each(std::move(patterns));
    for (std::string pattern; std::getline(each, pattern, ':');)
        if (!fnmatch(pattern.c_str(), test.c_str(), 0)) return true;
    return false;
}
static std::vector<std::string> chosenTests() {
    std::string filter = GTEST_FLAG_GET(filter);
    auto dash = std::min(filter.find('-'), filter.size()); // what follows it is left out
    auto wanted = dash ? filter.substr(0, dash) : "*", unwanted = filter.substr(dash).erase(0, 1);
    std::vector<std::string> chosen;
    auto& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i) {
        auto& suite = *all.GetTestSuite(i);
        for (int k = 0; k < suite.total_test_count(); ++k) {
            auto test = std::string(suite.name()) + "." + suite.GetTestInfo(k)->name();
            bool isOff = test.starts_with("DISABLED_") || test.find(".DISABLED_") != test.npos;
            if (isOff && !GTEST_FLAG_GET(also_run_disabled_tests)) continue;
            if (isOneOf(test, wanted) && !isOneOf(test, unwanted)) chosen.push_back(test);
        }
    }
    return chosen;
}

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    auto tests = GTEST_FLAG_GET(list_tests) ? std::vector<std::string>() : chosenTests();
    if (tests.size() < 2) return runHere();
    std::string failures;
    for (auto& test : tests) {
        std::cout << std::flush;
        std::fflush(nullptr);
        auto child = fork();
        if (!child) {
            GTEST_FLAG_SET(filter, test);
            return runHere();
        }
        int status = 1;
        if (child < 0 || waitpid(child, &status, 0) < 0 || status) failures += "  " + test + "\n";
    }
    std::cout << "\n" << tests.size() << " tests, each in its own process\n";
    if (!failures.empty()) std::cout << "failed:\n" << failures;
    return !failures.empty();
}
