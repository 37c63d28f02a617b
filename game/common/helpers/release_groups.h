#pragma once
// Conditions in numbered rows, as many tables hold them: rows of one group, one after the other, must all hold, and one
// such run is enough.
namespace game {
// `rowAt(idx)` gives the rows from 1 up, until there is none. `result` is what holds already: it counts as a row of
// `group`. Nothing is asked that can't change the answer.
template<class RowAt, class Holds> bool passesReleaseGroups(bool result, int32_t group, RowAt rowAt, Holds holds) {
    for (int32_t idx = 1;; ++idx) {
        auto row = rowAt(idx);
        if (!row) return result;
        if (row->condGroup == group) {
            if (result) result = holds(*row);
        } else {
            if (result) return true;
            group = row->condGroup;
            result = holds(*row);
        }
    }
}
}
