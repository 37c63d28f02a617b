#pragma once
// Texts on places and icons stand on as many lines as they have, squeezed into a width that is too small for them.
#include "engine/view/label.h"

namespace game {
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
