#pragma once
// Looks at the map of a war. The player drags and zooms it; the hub moves it by itself to show something.
#include "game/common/base_mono_behaviour.h"
#include "game/common/ui/easing.h"
#include <functional>

namespace game {
class MapScroll {
public:
    // The end is told once, also when another move takes over or there is no way to go.
    void StartAutoMove(Vec3 screenPos, float sec, Easing::TYPE easeType, std::function<void()> endAct,
                       bool ignoreLimit = false);
};
class MapZoom {
public:
    void StartAutoZoom(float zoom, float sec, Easing::TYPE easeType, std::function<void()> endAct);
};

class MapCamera : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    MapScroll& Scrl() { return mScrl; }
    MapZoom& Zoom() { return mZoom; }
    COMPONENT(MapCamera)

private:
    MapScroll mScrl;
    MapZoom mZoom;
};
}
