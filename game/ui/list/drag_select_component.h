#pragma once
// The number on a row that was picked, and the mark of one that is being picked by dragging over it.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
}
namespace game {
class DragSelectComponent : public BaseMonoBehaviour {
public:
    Ptr<GameObject> selectObject, dragSelectObject, dragSeletBase;
    Ptr<Label> selectTextLabel;

    void Set(int32_t selectNum, int32_t dragSelectNum); // -1: not picked
    COMPONENT(DragSelectComponent)
};
}
