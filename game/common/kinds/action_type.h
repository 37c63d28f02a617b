#pragma once
// What a step does that plays after a purchase or a mission.
#include <cstdint>

namespace game {
struct ActionType {
    enum class Type : int32_t {
        TALK = 1,
        SYSTEM_WINDOW,
        SCROLL_MISSION,
        TRANSITION_TERMINAL,
        VOICE,
        IMAGE_WINDOW,
        MASTER_MISSION_VOICE,
        WAIT_VOICE
    };
};
}
