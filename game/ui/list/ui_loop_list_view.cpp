/*
 * Makes a few cells serve a scroll view without end. initWrapContent finds the panel and its
 * scroll view, lays the children out and fills them; from then on the end of each drag calls
 * wrapContent, which moves cells that are more than half the strip from the window's middle to the
 * other side and fills them again.
 */
#include "game/ui/list/ui_loop_list_view.h"
#include "engine/view/scroll_view.h"
#include <algorithm>

namespace game {
FIELDS(UILoopListView, itemSize, minIndex, maxIndex)
CALLABLE(UILoopListView, initWrapContent, OnMove)

bool UILoopListView::setScrollViewInfo() {
    mPanel = gameObject().getAbove<Panel>();
    mScroll = mPanel ? mPanel->get<ScrollView>() : nullptr;
    if (!mScroll || mScroll->movement == ScrollView::Movement::Unrestricted) return false;
    isHorizontal = mScroll->movement == ScrollView::Movement::Horizontal;
    auto& cells = gameObject().children();
    auto widget = cells.empty() ? nullptr : cells[0]->get<Widget>();
    if (widget) itemSize = isHorizontal ? widget->width() : widget->height();
    return itemSize > 0;
}
void UILoopListView::sortBaseOnMovement() {
    if (!setScrollViewInfo()) return;
    mChildList.clear();
    for (auto child : gameObject().children()) mChildList.emplace_back(child);
    resetChildPos();
}
void UILoopListView::resetChildPos() {
    for (size_t i = 0; i < mChildList.size(); ++i) {
        float at = float(i) * float(itemSize);
        mChildList[i]->localPosition(isHorizontal ? Vec3(at, 0, 0) : Vec3(0, -at, 0));
    }
}
void UILoopListView::initWrapContent() {
    sortBaseOnMovement();
    if (!mScroll) return;
    mScroll->resetPosition();
    mScroll->onDragFinished.add(this, "OnMove");
    wrapContent();
    isFirstTime = false;
}
void UILoopListView::setScrollPos(int32_t idx) { mScroll->moveRelative(mChildList.at(size_t(idx))->localPosition()); }
int32_t UILoopListView::realIndexAt(Vec3 place) const {
    // A strip that runs down stands at negative y: with cells of 100 the second one is -1, and
    // minIndex and maxIndex are compared with such numbers.
    return int32_t(std::nearbyint((isHorizontal ? place.x : place.y) / float(itemSize)));
}
void UILoopListView::wrapContent() {
    if (!mPanel || !mScroll || mChildList.empty()) return;
    auto corners = mPanel->worldCorners();
    auto middle = (gameObject().toLocal(corners[0]) + gameObject().toLocal(corners[2])) / 2.0f;
    int32_t axis = isHorizontal ? 0 : 1;
    float whole = float(itemSize) * float(mChildList.size());
    bool isWithinRange = true;
    for (size_t i = 0; i < mChildList.size(); ++i) {
        auto& cell = *mChildList[i];
        auto place = cell.localPosition();
        // Of five cells of 100, one at distance -260 lies beyond 250 and moves 500 ahead; at
        // -1100, round(-2.2) is -2 and it moves 1000 at once.
        float distance = place[axis] - middle[axis];
        if (std::abs(distance) <= whole / 2) {
            if (isFirstTime) updateItem(cell, int32_t(i));
            continue;
        }
        // A long flick may pass the whole strip more than once.
        place[axis] -= std::round(distance / whole) * whole;
        int32_t realIndex = realIndexAt(place);
        if (minIndex != maxIndex && (realIndex < minIndex || realIndex > maxIndex)) {
            // The cell stays where it is, and one such cell is enough to make the scroll view keep
            // to its panel.
            isWithinRange = false;
            continue;
        }
        // Placed first, because updateItem works the real index out from the cell's position.
        cell.localPosition(place);
        updateItem(cell, int32_t(i));
        cell.name(std::to_string(isHorizontal ? int32_t(i) : realIndex));
        if (isHorizontal) childIdx = int32_t(i);
    }
    mScroll->restrictWithinPanel = !isWithinRange;
}
void UILoopListView::updateItem(GameObject& item, int32_t index) {
    if (onInitializeItem) onInitializeItem(item, index, realIndexAt(item.localPosition()));
}
}
