#pragma once
// The rows of a table that fit, in its order.
#include "game/masterdata/master_table.h"
#include <algorithm>

namespace game {
template<class Table, class Fits> auto selectRows(const Table& table, Fits fits) {
    std::vector<Ref<typename Table::Entity>> found;
    for (auto& row : table.rows()) {
        if (fits(row)) found.push_back(&row);
    }
    return found;
}
// The first of them, or nothing.
template<class Table, class Fits> auto firstRow(const Table& table, Fits fits) {
    for (auto& row : table.rows()) {
        if (fits(row)) return Ref<typename Table::Entity>(&row);
    }
    return Ref<typename Table::Entity>();
}
// Rows of equal values stay in the table's order.
template<class Rows, class Field> void sortRows(Rows& rows, Field field) {
    std::ranges::stable_sort(rows, {}, [&](auto& row) { return (*row).*field; });
}
template<class Rows, class Field> void sortRowsDown(Rows& rows, Field field) {
    std::ranges::stable_sort(rows, std::greater(), [&](auto& row) { return (*row).*field; });
}
}
