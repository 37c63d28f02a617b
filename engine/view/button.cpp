#include "engine/view/button.h"
#include "engine/view/label.h"

namespace engine {
FIELDS(Label, text)
FIELDS(Button, target, operation)
CALLABLE(Button, OnClick)

void Button::OnClick() {
    if (isLive() && target) target->call(operation);
}
}
