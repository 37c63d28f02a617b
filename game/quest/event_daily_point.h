#pragma once
// The points that an event gives each day, and how they are handed over. Comes with the hub's request for them.
#include "engine/core/reflect.h"

namespace game {
using namespace engine;

struct EventPointBehavior : Record {
    int32_t id = 0, point = 0, bgId = 0, effectId = 0, bgmId = 0;
    int32_t svtId = 0, limitCount = 0; // who speaks
    List<std::string> voiceIds;
    REFLECTED(EventPointBehavior)
};
struct EventDailyPoint : Record {
    int32_t eventDailyPoint = 0;
    List<Ref<EventPointBehavior>> eventPointBehavior; // the first one counts
    REFLECTED(EventDailyPoint)
};
}
