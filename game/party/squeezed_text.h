#pragma once
// Texts on places and icons stand on as many lines as they have, squeezed into a width that is too small for them.
#include "engine/view/label.h"

namespace game {
// The width that the layout gives a text, however long it is. Asked before the first one is written.
inline int32_t roomOf(const engine::Label& label) { return int32_t(label.gameObject().size.x); }
// A width of 0: as it is.
inline void writeSqueezed(engine::Label& label, const std::string& text, int32_t width) {
    constexpr int32_t RoomToMeasure = 1000;
    auto& o = label.gameObject();
    if (width > 0) label.width(RoomToMeasure);
    label.text(text);
    float printed = label.printedSize().x;
    o.localScale({width > 0 && printed > float(width) ? float(width) / printed : 1, 1, 1});
}
}
