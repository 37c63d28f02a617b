#pragma once
// Small adjustments of what is on the screen.
#include "engine/core/arg.h"

namespace engine {
class GameObject;
class Label;
class UIRoot;
}

namespace game {
struct CommonFunction {
    static void ScalingLabelWidth(engine::Label* label, int32_t maxWidth); // squeezes a text that is wider
    // The scale of a text that is squeezed into its room. One that would be too narrow to read is lower, too.
    static engine::Vec3 squeezed(float width, float room);
    static engine::Vec3 reduced(int32_t count, int32_t room); // of a row of icons that has room for fewer
    static void SetColorAllChild(engine::GameObject* parent, bool flag, engine::Colour color); // flag: white instead
    static void ReScaleUiFunc(engine::UIRoot* uiRoot); // fits the design to the screen, with bands beside it
};
struct UIRootReScale {
    static void ReScale(engine::UIRoot* uiRoot) { CommonFunction::ReScaleUiFunc(uiRoot); }
};
}
