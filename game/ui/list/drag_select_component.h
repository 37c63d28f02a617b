#pragma once
// The number on a row that was picked, and the mark of one that is being picked by dragging over it.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
}
namespace game {
class DragSelectComponent : public BaseMonoBehaviour {
public:
    static constexpr int32_t DEFAULT_CONDENSED_WIDTH = 30;
    Ptr<GameObject> selectObject, dragSelectObject, dragSeletBase;
    Ptr<Label> selectTextLabel;

    void Set(int32_t selectNum, int32_t dragSelectNum);       // -1: not picked
    void setOverHundredNumCondensedScale(int32_t width = -1); // squeezes numbers of three digits
    COMPONENT(DragSelectComponent)

private:
    bool isCondensedScale = false;
    int32_t condensedWidth = 0;
};
}
