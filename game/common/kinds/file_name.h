#pragma once
// A few pictures and effects that are named by kind.
#include <cstdint>

namespace game {
struct FileName {
    enum class HIT_EFFECT : int32_t { NONE, SLASH_VERTICAL, SLASH_HORIZON, BLOW };

    static constexpr const char* friendIconName = "icon_support_02";      // on a servant that another player lends
    static constexpr const char* eventJoinIconName = "icon_eventjoin_02"; // on one that joined for an event

    static constexpr const char* getEffectName(HIT_EFFECT effect) { // nothing for NONE
        switch (effect) {
        case HIT_EFFECT::SLASH_VERTICAL: return "ef_hit_slash01_M";
        case HIT_EFFECT::SLASH_HORIZON: return "ef_hit_slash02_M";
        case HIT_EFFECT::BLOW: return "ef_hit01_M";
        default: return nullptr;
        }
    }
    static constexpr const char* getCriticalEffectName(HIT_EFFECT effect) {
        return getEffectName(effect) ? "ef_crit01" : nullptr;
    }
};
}
