/*
 * Places the children of an object, either in cells of one size or in rows and columns fitted to
 * their contents. reposition() gathers and sorts them with childList(), hands them to the
 * arrange() of the grid or table, then lets a panel above adjust itself and runs onReposition.
 * Positions are local with y growing upwards, so later rows get a smaller y unless a table grows
 * up. offsetOf() turns a pivot into the fractions that shift the whole block.
 */
#include "engine/view/grid.h"
#include "engine/view/panel.h"
#include "engine/view/scroll_view.h"
#include "engine/view/spring.h"
#include <algorithm>

namespace engine {
FIELDS(ArrangesChildren, sorting, hideInactive, keepWithinPanel)
FIELDS(Grid, arrangement, maxPerLine, cellWidth, cellHeight, pivot, animateSmoothly)
FIELDS(Table, columns, direction, pivot, cellAlignment, padding)
CALLABLE(ArrangesChildren, reposition)

std::vector<GameObject*> ArrangesChildren::childList() const {
    std::vector<GameObject*> list;
    for (auto child : gameObject().children()) {
        if (!hideInactive || child->isActive()) list.push_back(child);
    }
    // Stable, so children that compare equal keep the order they have under their parent.
    auto sortBy = [&](auto isBefore) { std::ranges::stable_sort(list, isBefore); };
    switch (sorting) {
    case Sorting::None: break;
    case Sorting::Alphabetic: sortBy([](auto a, auto b) { return a->name() < b->name(); }); break;
    case Sorting::Horizontal: sortBy([](auto a, auto b) { return a->localPosition().x < b->localPosition().x; }); break;
    case Sorting::Vertical: sortBy([](auto a, auto b) { return a->localPosition().y > b->localPosition().y; }); break;
    case Sorting::Custom:
        if (onCustomSort) sortBy([this](auto a, auto b) { return onCustomSort(*a, *b); });
        break;
    }
    return list;
}
void ArrangesChildren::lateUpdate() {
    if (repositionNow) reposition();
}
void ArrangesChildren::reposition() {
    // Cleared first, so that a request made by a listener of onReposition stays set for a later
    // lateUpdate().
    repositionNow = false;
    arrange(childList());
    if (auto panel = gameObject().getAbove<Panel>(); keepWithinPanel && panel) {
        panel->constrainTargetToBounds(gameObject(), true);
        if (auto view = panel->get<ScrollView>()) view->updateScrollbars();
    }
    onReposition.run();
}

// Reads the pivot's number as a place in three rows of three: 5 is column 2 of row 1 and gives {1,
// 0.5}.
static Vec2 offsetOf(Pivot pivot) { return {float(int32_t(pivot) % 3) / 2, 1 - float(int32_t(pivot) / 3) / 2}; }

void Grid::arrange(const std::vector<GameObject*>& children) {
    if (children.empty()) return;
    // 7 children with maxPerLine 3 make (7 + 2) / 3 = 3 lines. The early return keeps perLine
    // above zero for the division.
    auto count = int32_t(children.size()), perLine = maxPerLine > 0 ? std::min(maxPerLine, count) : count;
    int32_t lines = (count + perLine - 1) / perLine;
    bool fillsRows = arrangement == Arrangement::Horizontal;
    int32_t columns = fillsRows ? perLine : lines, rows = fillsRows ? lines : perLine;
    auto p = offsetOf(pivot);
    // Spans the gaps between cells, one fewer than the cells: 3 columns of 200 with p.x 0.5 shift
    // by 200, so children stand at -200, 0 and 200.
    Vec2 shift{float(columns - 1) * cellWidth * p.x, -float(rows - 1) * cellHeight * (1 - p.y)};
    for (int32_t i = 0; i < count; ++i) {
        int32_t x = fillsRows ? i % perLine : i / perLine, y = fillsRows ? i / perLine : i % perLine;
        auto& child = *children[size_t(i)];
        Vec3 to{float(x) * cellWidth - shift.x, -float(y) * cellHeight - shift.y, child.localPosition().z};
        if (animateSmoothly && child.isShown())
            SpringPosition::begin(child, to, 15);
        else
            move(child, to);
    }
}

void Table::arrange(const std::vector<GameObject*>& children) {
    if (children.empty()) return;
    auto perRow = columns > 0 ? size_t(columns) : children.size();
    std::vector<Bounds> boxes;
    std::vector<float> widths(std::min(perRow, children.size())), heights((children.size() + perRow - 1) / perRow);
    for (size_t i = 0; i < children.size(); ++i) {
        auto box = Bounds::ofWidgets(*children[i], *children[i], !hideInactive);
        // A child with an empty box still takes its place in the table, with no size of its own.
        if (box.isEmpty()) box = {Vec3(0), Vec3(0)};
        auto scale = children[i]->localScale();
        box = {box.min * scale, box.max * scale};
        widths[i % perRow] = std::max(widths[i % perRow], box.size().x);
        heights[i / perRow] = std::max(heights[i / perRow], box.size().y);
        boxes.push_back(box);
    }
    Vec2 whole{};
    for (auto w : widths) whole.x += w + padding.x * 2;
    for (auto h : heights) whole.y += h + padding.y * 2;
    auto p = offsetOf(pivot), align = offsetOf(cellAlignment);
    float left = -whole.x * p.x, y = whole.y * (1 - p.y);
    // Growing up, the first row lies lowest: with a height of 100 and p.y 1, y starts at -100
    // instead of 0.
    if (direction == Direction::Up) y -= whole.y;
    for (size_t row = 0; row < heights.size(); ++row) {
        float high = heights[row] + padding.y * 2, top = direction == Direction::Down ? y : y + high;
        float x = left;
        for (size_t column = 0; column < perRow && row * perRow + column < children.size(); ++column) {
            auto i = row * perRow + column;
            auto size = boxes[i].size();
            float free = widths[column] - size.x, freeY = heights[row] - size.y;
            // Subtracting the box's own edge aligns what is seen, not the child's origin: a box
            // from -20 to 20, centred in a width of 100, puts the origin at 30 + 20 = 50. move()
            // ignores the 0 and keeps the child's z.
            move(*children[i], {x + padding.x + free * align.x - boxes[i].min.x,
                                top - padding.y - freeY * (1 - align.y) - boxes[i].max.y, 0});
            x += widths[column] + padding.x * 2;
        }
        y += direction == Direction::Down ? -high : high;
    }
}
}
