#pragma once
// One line that the player types: a text input in small words.
#include "engine/core/object.h"

namespace engine {
class TextInput;
}
namespace game {
using namespace engine;

class UILineInput : public Component {
public:
    static constexpr bool plainPart = true;
    bool Init(); // false: there is no text input on the object
    void SetInputEnable(bool on);
    std::string GetText();
    COMPONENT(UILineInput)

private:
    Ptr<TextInput> mInput;
};
}
