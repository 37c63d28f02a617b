/*
 * Converts between interface units and screen pixels, and scales the root's object so that a
 * chosen number of units spans the screen from bottom to top.
 */
#include "engine/view/ui_root.h"
#include "engine/view/screen.h"

namespace engine {
FIELDS(UIRoot, manualHeight_)
FIELDS(DragDropRoot)

int32_t UIRoot::activeHeight() const { return int32_t(std::lround(Screen::unitsHigh())); }
void UIRoot::manualHeight(int32_t units) {
    manualHeight_ = units;
    // On a screen 576 units high, asking for 288 gives scale 2.
    float scale = units > 0 ? Screen::unitsHigh() / float(units) : 1;
    gameObject().localScale({scale, scale, scale});
}
float UIRoot::pixelSizeAdjustment() const { return float(manualHeight()) / float(Screen::height()); }
float UIRoot::unitsPerPixel(const GameObject& object) {
    auto root = of(object);
    return root ? root->pixelSizeAdjustment() : Screen::unitsHigh() / float(Screen::height());
}
}
