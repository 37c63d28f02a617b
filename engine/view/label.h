#pragma once
#include "engine/core/object.h"

namespace engine {
// A text on the screen.
class Label : public Component {
public:
    static constexpr bool plainPart = true;
    std::string text;
    COMPONENT(Label)
};
}
