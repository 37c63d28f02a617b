#pragma once
// Where a label's text stands, for what is set beside it.
#include "engine/view/label.h"

namespace game {
struct TextPlace {
    float left = 0, right = 0; // in the label's own space
};
inline engine::Align alignOf(const engine::Label& label) {
    if (label.alignment() != engine::Align::Automatic) return label.alignment();
    float x = label.pivotOffset().x;
    return x == 0 ? engine::Align::Left : x == 1 ? engine::Align::Right : engine::Align::Center;
}
inline TextPlace textPlace(const engine::Label& label) {
    auto area = label.area();
    float width = label.printedSize().x, free = area.width() - width;
    auto align = alignOf(label);
    float left = area.left + (align == engine::Align::Left ? 0 : align == engine::Align::Right ? free : free / 2);
    return {left, left + width};
}
// The label's origin comes to where its text begins, ends or has its middle, so that it may become wider or narrower.
inline void alignOrigin(engine::Label& label) {
    auto align = alignOf(label);
    auto row = int32_t(label.pivot()) / 3 * 3;
    int32_t column = align == engine::Align::Left ? 0 : align == engine::Align::Center ? 1 : 2;
    label.pivotKeepingPicture(engine::Pivot(row + column));
}
}
