#pragma once
// Stands above a scene's interface and knows how its units fall on the screen. The whole design, 1024 x 576 units,
// always fits; what is left beside it is for bands.
#include "engine/core/object.h"

namespace engine {
class UIRoot : public Component {
public:
    static constexpr bool plainPart = true;

    int32_t activeHeight() const; // units from the screen's bottom to its top
    // Shows this many units from bottom to top instead. 0, as at first: as many as the design needs.
    int32_t manualHeight() const { return manualHeight_ > 0 ? manualHeight_ : activeHeight(); }
    void manualHeight(int32_t units);
    float pixelSizeAdjustment() const; // units per pixel: movements of a finger are multiplied by it

    static UIRoot* of(const GameObject& object) { return object.getAbove<UIRoot>(); }
    static float unitsPerPixel(const GameObject& object); // also where there is no root
    void wake() override { manualHeight(manualHeight_); }
    COMPONENT(UIRoot)

private:
    int32_t manualHeight_ = 0;
};

// The object under which dragged copies hang, in front of what they are dragged over.
class DragDropRoot : public Component {
public:
    static constexpr bool plainPart = true;
    static GameObject* root() { return current_ ? &current_->gameObject() : nullptr; }
    void enable() override { current_ = this; }
    void disable() override {
        if (current_.get() == this) current_ = nullptr;
    }
    COMPONENT(DragDropRoot)

private:
    static inline Ptr<DragDropRoot> current_;
};
}
