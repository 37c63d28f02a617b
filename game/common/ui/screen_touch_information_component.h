#pragma once
// "Tap the screen": the sign that grows and fades until the player does.
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class ScreenTouchInformationComponent : public BaseMonoBehaviour {
public:
    static constexpr float ANIM_TIME = 2; // seconds
    Wired<Sprite> overSp;

    void wake() override;
    COMPONENT(ScreenTouchInformationComponent)
};
}
