#pragma once
// A position tween that follows the clock: all with the same duration move together, whenever they were shown.
#include "engine/scene/tween.h"

namespace game {
class TweenPositionSync : public engine::PositionTween {
public:
    void animate() override {} // it has no time of its own
    void lateUpdate() override;
    COMPONENT(TweenPositionSync)
};
}
