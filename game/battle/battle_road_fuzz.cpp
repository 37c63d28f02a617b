// Battles that a number makes up, closed at any moments and resumed: they end like those that were never closed.
#include "engine/core/log.h"
#include "game/battle/test_road.h"

namespace game {
FIELDS(RoadStep)
}
using namespace game;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static const bool isReady = [] {
        TestBattle{TestSetup()};
        RoadBattle::loadSkills();
        return true;
    }();
    if (!isReady || size < 2 || size > 8) return 0;
    uint32_t number = uint32_t(data[0]) << 8 | data[1];
    if (playRoad(number, {data + 2, size - 2}) != playRoad(number)) abort();
    return 0;
}
