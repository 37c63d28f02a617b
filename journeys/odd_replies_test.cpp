// The server's rows hold something that nobody expects: the game stays alive, and the player gets on once they are
// right again.
#include "engine/core/test_log.h"
#include "journeys/hub.h"
#include <random>

namespace journeys {
namespace {
struct Distorter {
    std::mt19937 random;
    size_t below(size_t count) { return random() % std::max<size_t>(count, 1); }
    Value oddOne() {
        static const char* odd[] = {"null",  "\"\"", "\"abc\"", "-1",   "0",     "1.5",    "9223372036854775807",
                                    "1e300", "[]",   "{}",      "true", "\"7\"", "[[[]]]", "99999999999999999999"};
        return json::parse(std::string("[") + odd[below(std::size(odd))] + "]")[0];
    }
    void change(Value& whole, int32_t depth = 0) { // one value somewhere in it
        bool goesOn = depth < 2 || below(8);
        if (whole.isArray() && !whole.items().empty() && goesOn)
            return change(whole.items()[below(whole.items().size())], depth + 1);
        if (whole.isDictionary() && !whole.members().empty() && goesOn)
            return change(whole.members()[below(whole.members().size())].second, depth + 1);
        if (depth > 1) whole = oddOne();
    }
};
}

struct OddReplies : Journey, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Seeds, OddReplies,
                         testing::Range(0, std::getenv("ODD_REPLIES") ? std::atoi(std::getenv("ODD_REPLIES")) : 4));
TEST_P(OddReplies, StopNobody) {
    enterHub();
    auto distorter = std::make_shared<Distorter>(std::mt19937(unsigned(GetParam())));
    server.look([&](server::World& world) {
        world.distort = [distorter](Value& whole) {
            for (int32_t i = 0; i < 10; ++i) distorter->change(whole);
        };
        return 0;
    });
    restart();
    for (int32_t i = 0; i < 10; ++i) {
        wait(2);
        auto places = touchable();
        if (!places.empty()) tapAt(placeOf(*places[distorter->below(places.size())]));
    }
    server.look([&](server::World& world) { return world.distort = nullptr, 0; });
    restart();
    returnToHub();
    takeLog();
}
}
