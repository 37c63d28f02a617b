#pragma once
// Shows the sound log over the screen while it is enabled.
#include "game/common/base_mono_behaviour.h"

namespace game {
class SoundInfo : public BaseMonoBehaviour {
public:
    void update() override;
    COMPONENT(SoundInfo)
};
}
