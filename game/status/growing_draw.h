#pragma once
// What draws a row whose height follows what is in it. Its parts keep their places to the upper edge; an explanation
// that stands in the lower half keeps to the lower one. The touch area above grows with it.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class ServantStatusGrowingDraw : public BaseMonoBehaviour {
public:
    Ptr<Sprite> baseSprite; // its background
    Ptr<Label> explanationLabel;
    COMPONENT(ServantStatusGrowingDraw)

protected:
    int32_t layoutHeight(); // what the layout gives the row
    void height(int32_t height);

private:
    struct Place {
        Ptr<GameObject> part;
        float y;
    };
    std::vector<Place> places;
    int32_t layoutHeight_ = -1;
};
}
