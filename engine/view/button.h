#pragma once
#include "engine/core/object.h"

namespace engine {
// Calls an operation of its target when it is tapped.
class Button : public Component {
public:
    static constexpr bool plainPart = true;
    Ptr<Component> target;
    std::string operation;
    void OnClick();
    COMPONENT(Button)
};
}
