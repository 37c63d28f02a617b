#pragma once
// What the server gives once a day in some events, as its reply says, and how it is presented.
#include "engine/core/reflect.h"

namespace game {
using namespace engine;

struct EventPointBehavior : Record { // a step of the presentation
    int32_t id = 0, point = 0, bgId = 0, effectId = 0, bgmId = 0, svtId = 0, limitCount = 0;
    List<std::string> voiceIds;
    REFLECTED(EventPointBehavior)
};
struct EventDailyPoint : Record {
    int32_t eventDailyPoint = 0;
    List<Ref<EventPointBehavior>> eventPointBehavior;
    REFLECTED(EventDailyPoint)
};

struct TopHomeInfo : Record { // the reply that brings the hub's news
    int64_t nextRefreshTime = 0;
    REFLECTED(TopHomeInfo)
};
}
