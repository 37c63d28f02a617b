#pragma once
// What lies over the battlefield while a treasure device plays: a sheet that flashes or darkens, and the way past it.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Sprite;
}
namespace game {
class DeviceOverlay : public BaseMonoBehaviour {
public:
    Wired<Sprite> fader;
    void OnClickSkip(); // what is still to come happens at once
    COMPONENT(DeviceOverlay)
};
}
