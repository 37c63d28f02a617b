/*
 * Picks and gives back cards, singly or by sliding over them, and keeps the picked ones in a
 * vector that several lists may share. A row's number is its index in that vector, so whatever
 * takes rows out numbers the rest again. A slide only marks rows at first: DragStart() opens it,
 * lateUpdate() follows the finger through slideTo(), and when the finger lifts the marks become
 * picks through Select(). CancelDragEnd() takes the marks back instead. Marks and picks both go
 * through count(), which must see each card once.
 */
#include "game/cards/card_pick_list_view_manager.h"
#include "engine/core/world.h"
#include "engine/view/pointer.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(CardPickListViewManager)

// ---- single cards
static void number(std::vector<Ref<CardListViewItem>>& picked) {
    for (int32_t i = 0; auto& row : picked) row->SelectNum(i++);
}
void CardPickListViewManager::forget() {
    // Rows of other lists that share the vector stay in it. isMine() looks a row up among this
    // list's items, so begin() and DestroyList() call this before the base class touches them.
    std::erase_if(*picked, [this](auto& row) {
        if (!isMine(*row)) return false;
        row->SelectNum(-1);
        count(*row, -1);
        return true;
    });
    number(*picked);
}
void CardPickListViewManager::begin(Setup how) {
    forget();
    CardListViewManager::begin(std::move(how));
}
void CardPickListViewManager::DestroyList() {
    forget();
    CardListViewManager::DestroyList();
}
void CardPickListViewManager::Select(Row& row, bool on) {
    if (row.IsSelect() == on) return;
    if (on) {
        row.SelectNum(GetSelectSum());
        picked->emplace_back(&row);
    } else {
        // SelectNum() is the index to erase, so it has to be read before it becomes -1. With 0 to
        // 3 picked and 1 given back, the old 2 and 3 become 1 and 2.
        picked->erase(picked->begin() + row.SelectNum());
        row.SelectNum(-1);
        number(*picked);
    }
    count(row, on ? 1 : -1);
}
void CardPickListViewManager::SelectItem(Row& row) {
    // Only picking is refused. A picked card can be given back even when it has been locked since
    // or the limit is reached.
    if (!row.IsSelect() && (row.IsCanNotSelect() || !IsSelectEnable(row)))
        return SoundManager::playSystemSe(SystemSeKind::WARNING);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    Select(row, !row.IsSelect());
    if (auto cell = row.ViewObject()) Pointer::isNew(cell->gameObject()); // a double tap doesn't let go of it again
    changed();
}
void CardPickListViewManager::ReleaseAll() {
    forget();
    changed();
}
void CardPickListViewManager::releaseRefused() {
    // Walks a copy, because Select() erases from the shared vector.
    for (auto& row : std::vector(GetSelectList()))
        if (isMine(*row) && row->IsCanNotSelect()) Select(*row, false);
    changed();
}
void CardPickListViewManager::changed() {
    refresh();
    if (onSelect) onSelect();
}
bool CardPickListViewManager::isDimmed(const Row& row) const {
    // A row marked by the slide is counted already and may itself have filled the limit, so it
    // must not be dimmed for that.
    return !row.IsSelect() && row.DragSelectNum() <= 0 && (row.IsCanNotSelect() || !IsSelectEnable(row));
}

// ---- many, by sliding over them
void CardPickListViewManager::DragStart(Row& row, std::function<void(Row&)> lifted) {
    // Comes before isDragSelect is set anew: mark() needs the direction of the old slide to take
    // its counts back.
    CancelDragEnd();
    dragged = &row;
    this->lifted = std::move(lifted);
    isDragSelect = !row.IsSelect();
    hasSlid = false;
    scrollView->press(false); // the list no longer follows the finger
    if (!row.IsCanNotSelect()) slideTo(row.SortIndex());
}
void CardPickListViewManager::mark(Row& row, int32_t number) {
    auto change = [&](int32_t by) {
        // Runs before and after the number changes, so the old share is taken off before the new
        // one is added. From 2 to 3 gives -1 and +1, from 2 to -1 only -1.
        if (row.DragSelectNum() < 1 || !isDragSelect) return;
        sliding += by;
        count(row, by);
    };
    change(-1);
    row.DragSelectNum(number);
    change(1);
}
void CardPickListViewManager::slideTo(int32_t place) {
    // The whole way is marked afresh from the first row, so sliding back frees cards again. With
    // room for two and a slide from place 5 to 8 over free cards, 5 and 6 get the numbers 1 and 2,
    // and 7 and 8 get 0.
    for (auto& row : onTheWay) mark(*row, -1);
    onTheWay.clear();
    dragEnd = place;
    int32_t from = dragged->SortIndex(), step = place < from ? -1 : 1;
    for (int32_t at = from, number = 0;; at += step) {
        auto& row = listed(at);
        bool isMeant = isDragSelect ? !row.IsSelect() && !row.IsCanNotSelect() && IsSelectEnable(row) : row.IsSelect();
        mark(row, isMeant ? ++number : 0);
        onTheWay.emplace_back(&row);
        if (at == place) break;
    }
    refresh();
}
CardListViewItem* CardPickListViewManager::underFinger() const {
    auto at = Pointer::worldPoint(Pointer::lastTouchPosition(), scrollView->gameObject());
    Row* nearest = nullptr;
    float distance = INFINITY;
    for (auto cell : ObjectList()) {
        float away = glm::distance(Vec2(cell->gameObject().position()), Vec2(at));
        if (away < distance) nearest = cell->GetItem<Row>(), distance = away;
    }
    return nearest;
}
void CardPickListViewManager::scrollAtEdge() {
    constexpr float Margin = 60, Speed = 500; // units, and units a second
    auto panel = scrollView->panel();
    auto finger = panel->gameObject().toLocal(Pointer::worldPoint(Pointer::lastTouchPosition(), panel->gameObject()));
    auto window = panel->finalClipRegion();
    // With window.w at 600 the edge is 240: a finger 250 from the middle scrolls, one at 200
    // doesn't.
    float fromMiddle = finger.y - window.y, edge = window.w / 2 - Margin;
    if (std::abs(fromMiddle) < edge) return;
    float by = Speed * float(world().clock.delta);
    scrollView->moveRelative({0, fromMiddle > 0 ? -by : by, 0});
    scrollView->restrictWithinBounds(true);
}
void CardPickListViewManager::lateUpdate() {
    CardListViewManager::lateUpdate();
    if (!dragged) return;
    if (!IsInput()) return CancelDragEnd();
    if (Input::isHeld()) {
        auto row = underFinger();
        // Stays true once another row was reached, so coming back to the first one no longer
        // counts as a plain hold.
        hasSlid |= row && row != dragged.get();
        if (hasSlid && !onTheWay.empty()) {
            scrollAtEdge();
            if (row && row->SortIndex() != dragEnd) slideTo(row->SortIndex());
        }
        return;
    }
    if (!hasSlid) {
        auto row = dragged;
        auto tell = lifted;
        CancelDragEnd();
        if (tell) tell(*row);
        return;
    }
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto rows = std::exchange(onTheWay, {});
    std::ranges::sort(rows, {}, [](auto& row) { return row->SortIndex(); }); // numbered as they lie, not as he slid
    for (auto& row : rows) {
        // Read before mark() overwrites the number. mark() then takes the slide's count off before
        // Select() adds the pick's own, so no card counts twice.
        bool isMeant = row->DragSelectNum() > 0;
        mark(*row, -1);
        if (isMeant) Select(*row, isDragSelect);
    }
    dragged = nullptr;
    changed();
}
void CardPickListViewManager::CancelDragEnd() {
    if (!std::exchange(dragged, nullptr)) return;
    for (auto& row : std::exchange(onTheWay, {})) mark(*row, -1);
    refresh();
}
}
