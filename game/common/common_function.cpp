/*
 * Fits texts, icon rows, colours and the whole design to the room there is. The scale helpers only
 * calculate and never enlarge, while the others change the objects they are given.
 */
#include "game/common/common_function.h"
#include "engine/view/label.h"
#include "engine/view/screen.h"
#include "engine/view/sprite.h"
#include "engine/view/ui_root.h"
#include "game/ui/common/common_ui.h"

namespace game {
using namespace engine;

void CommonFunction::ScalingLabelWidth(Label* label, int32_t maxWidth) {
    if (!label) return;
    label->gameObject().localScale(squeezed(label->textWidth(label->text()), float(maxWidth)));
}
Vec3 CommonFunction::squeezed(float width, float room) {
    constexpr float Narrowest = 0.6f; // of their height
    // A text of width 200 in a room of 100 gets 0.5 across and 0.5 / 0.6, about 0.83, in height.
    // Down to 0.6 the height stays whole.
    float narrowed = width > room ? room / width : 1;
    return {narrowed, std::min(narrowed / Narrowest, 1.0f), 1};
}
Vec3 CommonFunction::reduced(int32_t count, int32_t room) {
    // Eight icons with room for six are scaled to 0.75.
    return Vec3(count > room ? float(room) / float(count) : 1);
}
void CommonFunction::SetColorAllChild(GameObject* parent, bool flag, Colour color) {
    if (!parent) return;
    for (auto child : parent->children()) {
        // A child with both a label and a sprite has only its label coloured. The parent itself
        // keeps its colour.
        Widget* widget = child->get<Label>();
        if (!widget) widget = child->get<Sprite>();
        if (widget) widget->colour(flag ? Colour(1) : color);
        SetColorAllChild(child, flag, color);
    }
}
void CommonFunction::ReScaleUiFunc(UIRoot* uiRoot) {
    if (Screen::height() <= 0) return;
    float shape = float(Screen::width()) / float(Screen::height());
    bool isNarrow = shape < float(Screen::DesignWidth) / float(Screen::DesignHeight);
    // On a narrow screen the height grows until the design's width fits; on a wide one the
    // design's height stays and room is left at the sides.
    auto height = isNarrow ? int32_t(std::lround(float(Screen::DesignWidth) / shape)) : Screen::DesignHeight;
    if (uiRoot) uiRoot->manualHeight(height); // others show the whole design by themselves
    // Rounded up, so that two bands together cover at least the whole difference.
    auto half = [](float difference) { return int32_t(std::ceil(std::abs(difference) / 2)); };
    if (auto hub = CommonUI::Instance())
        hub->setObiImgSize(half(float(height - Screen::DesignHeight)),
                           half(float(Screen::DesignWidth) - std::round(float(height) * shape)));
}
}
