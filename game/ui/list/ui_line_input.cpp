/*
 * Finds the text input on the same object at first use and keeps it; without one, reading gives an
 * empty string and enabling touches only the collider.
 */
#include "game/ui/list/ui_line_input.h"
#include "engine/view/collider.h"
#include "engine/view/text_input.h"

namespace game {
FIELDS(UILineInput)

bool UILineInput::Init() {
    if (mInput) return true;
    mInput = get<TextInput>();
    if (!mInput) return false;
    if (mInput->label) mInput->label->maxLineCount(1);
    return true;
}
void UILineInput::SetInputEnable(bool on) {
    if (auto collider = get<Collider>()) collider->isEnabled(on);
    if (Init()) mInput->isSelected(false);
}
std::string UILineInput::GetText() { return Init() ? mInput->value() : std::string(); }
}
