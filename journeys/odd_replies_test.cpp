// Some of the server's rows and news hold what nobody expects: the player gets in all the same, and everything is as it
// was once they are right again. ODD_REPLIES=200 tries more of them.
#include "engine/core/test_log.h"
#include "game/net/network_manager.h"
#include "journeys/distorter.h"
#include "journeys/hub.h"

namespace journeys {
namespace {
struct OddReplies : Journey, testing::WithParamInterface<int> {};
}

INSTANTIATE_TEST_SUITE_P(Seeds, OddReplies,
                         testing::Range(0, std::getenv("ODD_REPLIES") ? std::atoi(std::getenv("ODD_REPLIES")) : 4));
TEST_P(OddReplies, KeepNobodyOut) {
    enterHub();
    std::mt19937 dice{uint32_t(GetParam())};
    server.look([](server::World& world) { return world.distort = Distorter::make(uint32_t(GetParam())), 0; });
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
        if (!places.empty()) tapAt(placeOf(*places[dice() % places.size()]));
        wait(1);
    }
    server.look([](server::World& world) { return world.distort = nullptr, 0; });
    restart();
    returnToHub();
    takeLog();
}

// The first replies of a start tell where the data are, and who plays. The next good ones lead in, as the same player.
TEST_P(OddReplies, NeitherDoTheFirstOnes) {
    enterHub();
    auto player = game::NetworkManager::UserId();
    for (uint32_t start = 0; start < 6; ++start) {
        auto seed = uint32_t(GetParam()) * 6 + start;
        auto distorter = Distorter::make(seed, Distorter::Which::First);
        server.look([&](server::World& world) { return world.distort = distorter, 0; });
        areAllSoundsThere = false; // until he knows again where they are
        restart();
        for (int32_t i = 0; i < 10; ++i) {
            for (auto way : {"retryDialog/DecideButton", "retryBootDialog/DecideButton", "ErrorDialog/CloseButton",
                             "dataUpdateDialog/DecideButton", "TitleScene/tapArea"})
                if (tapIfOpen(way)) break;
            wait(1);
        }
        server.look([](server::World& world) { return world.distort = nullptr, 0; });
        if (start % 2) restart();
        returnToHub();
        EXPECT_EQ(game::NetworkManager::UserId(), player) << "after start " << seed;
    }
    restart();
    wait(1);
    areAllSoundsThere = true;
    returnToHub();
    wait(2);
    takeLog();
}
}
