#pragma once
// A few pictures and effects that are named by kind.
#include <cstdint>

namespace game {
struct FileName {
    enum class HIT_EFFECT : int32_t { NONE, SLASH_VERTICAL, SLASH_HORIZON, BLOW };

    static constexpr const char* friendIconName = "icon_support_02";      // on a servant that another player lends
    static constexpr const char* eventJoinIconName = "icon_eventjoin_02"; // on one that joined for an event
};
}
