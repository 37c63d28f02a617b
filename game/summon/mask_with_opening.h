#pragma once
// Takes the touches of the whole screen, but for one rectangle.
#include "game/common/base_mono_behaviour.h"
#include "game/common/ui/rect.h"

namespace engine {
class Collider;
}
namespace game {
class MaskWithOpening : public BaseMonoBehaviour {
public:
    Wired<Collider> mask1, mask2, mask3, mask4; // below, above, to the left and to the right
    void SetOpening(Rect opening, int32_t depth);
    void SetBlock(); // no opening
    void SetDepth(int32_t depth);
    COMPONENT(MaskWithOpening)
};
}
