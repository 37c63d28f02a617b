#pragma once
// One entry beside an event's panel: a picture and how much there is of it.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class SideItemComponent : public BaseMonoBehaviour {
public:
    Wired<Sprite> sprite;
    Wired<Label> label;
    COMPONENT(SideItemComponent)
};
}
