// Some of the server's rows and news hold what nobody expects: the player gets in all the same, and everything is as it
// was once they are right again. ODD_REPLIES=200 tries more of them.
#include "engine/core/test_log.h"
#include "game/net/wire/response_command_kind.h"
#include "journeys/hub.h"
#include <random>

namespace journeys {
namespace {
struct Distorter {
    static constexpr const char* OddOnes =
        R"([null,"","abc",-1,0,1.5,9223372036854775807,1e300,[],{},true,"7",[[[]]],99999999999999999999])";
    std::mt19937 random;
    size_t below(size_t count) { return random() % count; }
    void change(Value& whole, int32_t depth = 0) { // one value, never all of it
        bool isList = whole.isArray() && !whole.items().empty();
        bool isBranch = isList || (whole.isDictionary() && !whole.members().empty());
        if (isBranch && (depth < 2 || below(8))) {
            if (isList) return change(whole.items()[below(whole.items().size())], depth + 1);
            return change(whole.members()[below(whole.members().size())].second, depth + 1);
        }
        auto odd = json::parse(OddOnes);
        if (depth > 1) whole = odd[below(odd.items().size())];
    }
    void distort(Value& rowsOrRecords) {
        for (int32_t i = 0; i < 6; ++i) {
            if (rowsOrRecords.isDictionary()) {
                change(rowsOrRecords);
            } else if (!isFirst(rowsOrRecords[size_t(0)]["nid"].asText())) {
                auto news = rowsOrRecords[size_t(0)]["success"];
                change(news, 1);
            }
        }
    }
    static bool isFirst(const std::string& name) { // where the data are, and who plays: these have tests of their own
        using Kind = game::ResponseCommandKind;
        return name == Kind::getName(Kind::GAMEDATA_TOP) || name == Kind::getName(Kind::LOGIN_TO_MEMBER_CENTER);
    }
};
struct OddReplies : Journey, testing::WithParamInterface<int> {};
}

INSTANTIATE_TEST_SUITE_P(Seeds, OddReplies,
                         testing::Range(0, std::getenv("ODD_REPLIES") ? std::atoi(std::getenv("ODD_REPLIES")) : 4));
TEST_P(OddReplies, KeepNobodyOut) {
    enterHub();
    auto distorter = std::make_shared<Distorter>(std::mt19937(unsigned(GetParam())));
    server.look([&](server::World& world) {
        world.distort = [distorter](Value& rowsOrRecords) { distorter->distort(rowsOrRecords); };
        return 0;
    });
    restart();
    tap("TitleScene/tapArea");
    auto canAct = [this] {
        return std::ranges::any_of(touchable(),
                                   [](auto place) { return place->path().find("maskFade") == std::string::npos; });
    };
    for (int32_t i = 0; i < 20; ++i) { // whatever he does then
        waitUntil(canAct, "something that he can do");
        auto places = touchable();
        std::erase_if(places, [](auto place) { return place->name() == "CancelButton"; }); // he doesn't give up
        if (!places.empty()) tapAt(placeOf(*places[distorter->below(places.size())]));
        wait(1);
    }
    server.look([](server::World& world) { return world.distort = nullptr, 0; });
    restart();
    returnToHub();
    takeLog();
}
}
