#pragma once
// How far somebody has come within a level. A curve's rows say how much is needed to leave each level; where they end,
// it can't be left: nothing is missing and the bar is full.
#include "engine/core/object.h"

namespace game {
template<class Row, class Number>
bool progressWithin(const engine::Ref<Row>& before, const engine::Ref<Row>& level, Number total, Number& gained,
                    Number& missing, float& part) {
    gained = missing = 0;
    part = 1;
    if (!level) return false;
    Number start = before ? before->exp : 0, end = level->exp;
    gained = total - start;
    missing = end - total;
    if (end != start) part = float(double(gained) / double(end - start));
    return true;
}
}
