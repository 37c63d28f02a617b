/*
 * Keeps a list's rows in order and gives cells to the rows in view and to those flagged to keep
 * one. CreateList() starts afresh; SortItem() or DispItem() then lists the rows through show(),
 * and startAt() picks the scroll position. From there lateUpdate() follows the scrolling and lets
 * ClippingItems() hand out cells and take them back. itemList holds the rows, itemSortList those
 * listed, objectList the cells in use and objectStock the spare ones. In an endless list, rows
 * also change ends as the view moves.
 */
#include "game/ui/list/list_view_manager.h"
#include "engine/core/world.h"
#include "engine/view/bars.h"
#include "engine/view/spring.h"
#include "engine/view/ui_root.h"
#include "game/sound/sound_manager.h"
#include "game/ui/list/drag_drop_item.h"
#include "game/ui/list/list_view_drop_object.h"
#include "game/ui/list/list_view_indicator.h"
#include "game/ui/list/switch_parameter_display.h"
#include "game/ui/parts/ui_common_button.h"
#include <algorithm>

namespace game {
FIELDS(ListViewIndicator)
FIELDS(ListViewManager, dropObjectList, indicator, emptyMessageBase, emptyMessageLabel, sortKindLabel, sortOrderSprite,
       scrollView, scrollBar, seed, dropDragPrefab, listDragPrefab, clipRange, clipOffset, dragParentObject, dropList,
       sortKindButton, sortOrderButton, topFocusOffset, isLoop, cell, pitch, columns)

// ---- its parts
GameObject& ListViewManager::build() {
    // A scroll view below is preferred, then one above; a panel and bar are built only when there
    // is neither. The seed and the empty message are likewise added only where the layout has
    // none.
    auto& o = gameObject();
    auto view = o.getBelow<ScrollView>();
    if (!view) view = o.getAbove<ScrollView>();
    if (!view) {
        // Without a size of its own the list borrows that of its ancestors, because the parts
        // below are measured from it.
        for (auto above = o.parent(); above && o.size == Vec2(); above = above->parent()) o.size = above->size;
        constexpr float barWidth = 12, gap = 6;
        auto panelAbove = o.getAbove<Panel>();

        auto& content = o.addChild("scrollView");
        content.isPlaced = true;
        // The content gives up 2 * (12 + 6) = 36 units of width, so that it can stay centred and
        // still clear the bar.
        content.size = o.size - Vec2(2 * (barWidth + gap), 0);
        auto& panel = content.add<Panel>();
        panel.clipping(Panel::Clipping::SoftClip);
        panel.clipSoftness({0, 6});
        panel.depth(panelAbove ? panelAbove->depth() + 1 : 1);
        view = &content.add<ScrollView>();

        auto& bar = o.addChild("scrollBar");
        bar.isPlaced = true;
        bar.localPosition({(o.size.x - barWidth) / 2, 0, 0});
        bar.size = {barWidth, o.size.y - 12};
        for (auto [name, picture, width] : {std::tuple("Background", "well", 10.0f), {"Foreground", "thumb", 8.0f}}) {
            auto& part = bar.addChild(name);
            part.size = {width, bar.size.y};
            auto& sprite = part.add<Sprite>();
            sprite.spriteName(picture);
            // The comparison becomes the depth: 1 for the thumb, 0 for the well behind it.
            sprite.depth(std::string_view(name) == "Foreground");
        }
        auto& made = bar.add<ScrollBar>();
        made.fillDirection(ProgressBar::FillDirection::TopToBottom);
        view->verticalScrollBar = scrollBar = &made;
    }
    scrollView = view;
    seed = o.getBelow<ListViewItemSeed>();
    if (!seed) {
        auto& place = view->gameObject().addChild("seed");
        place.isPlaced = true;
        seed = &place.add<ListViewItemSeed>();
    }
    // Cells are created under the seed's parent, so this makes them scroll with the view.
    if (!seed->parent) seed->parent = &view->gameObject();
    if (!o.find("emptyMessageBase")) {
        auto& message = o.addChild("emptyMessageBase");
        message.isPlaced = true;
        auto& words = message.addChild("emptyMessageLabel");
        words.size = {o.size.x - 40, 120};
        auto& label = words.add<Label>();
        label.colour({0.7f, 0.76f, 0.93f, 1});
        label.depth(4); // before a window's frame
        message.isActive(false);
    }
    return o;
}

// The class of a plain cell, by the list's own name.
static const Type& cellClassOf(const Type& list) {
    // Climbs from the list's class to its bases. FooManager looks for FooObject, and a class that
    // is missing, cannot be created or is no cell is passed over in favour of the next base.
    for (auto type = &list; type; type = type->parent) {
        std::string name = type->name;
        if (!name.ends_with("Manager")) continue;
        auto found = findType(name.replace(name.size() - 7, 7, "Object"));
        if (found && found->create && found->is(ListViewObject::type_)) return *found;
    }
    return ListViewObject::type_;
}
// What the layout says in short about the list goes to its seed, the first time that it is needed.
void ListViewManager::prepareSeed() {
    // A pitch of (1, 1) marks a seed that has not been prepared. A pitch from the layout, or from
    // an earlier call, makes this return at once.
    if (!seed || seed->arrangementPich != Vec2(1)) return;
    if (!seed->prefab.isGiven()) seed->prefab = cell;
    auto size = seed->Prefab(cellClassOf(classType())).size;
    // A cell of 100 by 40 gives (104, -44): a gap of 4 each way, with lines going down.
    seed->arrangementPich = pitch != Vec2() ? pitch : Vec2(size.x + 4, -size.y - 4);
    bool isVertical = !scrollView || scrollView->canMoveVertically();
    seed->arrangement =
        isVertical ? ListViewItemSeed::Arrangement::Vertical : ListViewItemSeed::Arrangement::Horizontal;
    // The columns count across the scrolling direction, so a sideways list stacks that many cells
    // in each column.
    if (columns > 1) (isVertical ? seed->arrangementVolume.x : seed->arrangementVolume.y) = float(columns);
    // A seed that the layout has moved keeps its place.
    if (seed->gameObject().localPosition() != Vec3() || !scrollView) return;
    auto window = scrollView->gameObject().size; // the first cell lies at its beginning
    // In a window 400 high, a cell 40 high is centred at 180, so its upper edge meets the window's
    // at 200.
    seed->gameObject().localPosition(isVertical ? Vec3(0, (window.y - size.y) / 2, 0)
                                                : Vec3((size.x - window.x) / 2, 0, 0));
}

void ListViewManager::IsInput(bool on) {
    // Cells receive this value in SetObjectItem(), when they are given their row.
    isInput = on;
    if (scrollBar) scrollBar->alpha(scrollBar->alpha());
}

// ---- rows
void ListViewManager::stopScrolling() {
    if (!scrollView) return;
    // Spring and momentum both have to go, since either one would carry the view away from a
    // position that was just set.
    scrollView->disableSpring();
    scrollView->currentMomentum({});
}
void ListViewManager::CreateList(int32_t sum) {
    // Only room for the rows is made here; a negative sum reserves none. The rows have to be added
    // before SortItem() or DispItem() can list them.
    prepareSeed();
    DestroyList();
    itemList = List<Ref<ListViewItem>>(std::vector<Ref<ListViewItem>>());
    itemList.own().reserve(size_t(std::max(sum, 0)));
    if (scrollView && scrollView->panel()) {
        // Position and clip offset cancel each other, so the window stays where it is while the
        // content returns to its start.
        scrollView->gameObject().localPosition(Vec3(-scrollView->panel()->clipOffset(), 0));
        scrollView->resetPosition();
    }
    for (size_t i = 0; i < dropList.size(); ++i) dropList[i].DragEnd();
}
void ListViewManager::DestroyList() {
    // Without a listing, lateUpdate() and ClippingItems() have no rows to work on and return
    // early.
    itemSortList = {};
    centerItem = topItem = bottomItem = leftItem = rightItem = nullptr;
    if (itemList) {
        ReleaseObject(); // whoever lists the rows again at once needs new cells
        // ReleaseObject() has just moved the cells in use to the stock, so this loop reaches those
        // as well as the spare ones.
        for (auto& each : objectStock) {
            if (each) each->isActive(false); // until it is gone it would count as content
            destroy(each);
        }
        objectStock.clear();
        itemList = List<Ref<ListViewItem>>::empty();
    }
    stopScrolling();
    if (scrollBar) scrollBar->alpha(0);
    if (emptyMessageBase) emptyMessageBase->isActive(false);
    // The centre was cleared above, so the indicator hears of no row and of nothing beyond it.
    tellIndicator(true);
    SetSortButtonImage();
}
Ref<ListViewItem> ListViewManager::GetItem(int32_t index) const {
    // An index outside the list gives nothing, which lets the move methods simply fail on it. The
    // index counts in itemList, not in the sorted order.
    return index >= 0 && index < ItemSum() ? Ref<ListViewItem>(itemList[size_t(index)]) : nullptr;
}
int32_t ListViewManager::ObjectSum() const {
    return itemList ? int32_t(std::ranges::count_if(itemList, [](auto& item) { return item->ViewObject(); })) : 0;
}
std::vector<ListViewObject*> ListViewManager::ObjectList() const {
    std::vector<ListViewObject*> cells;
    for (auto& each : objectList) {
        if (auto cell = each ? each->get<ListViewObject>() : nullptr) cells.push_back(cell);
    }
    return cells;
}
int32_t ListViewManager::GetMatchItemCount(ListViewSort& tried) const {
    // Unlisted rows are asked too, so a filter can be tried without changing what is shown.
    // Without a sort the answer is 0.
    if (!itemList || !sort) return 0;
    return int32_t(std::ranges::count_if(itemList, [&](auto& item) { return item->IsMatchFilter(tried); }));
}

// ---- listing
void ListViewManager::SortItem(int32_t selectIndex, bool isAllDisp, int32_t addEmptyTarminal) {
    // This must come before the new listing: later steps visit listed rows only, and a row that
    // drops out would keep its cell.
    ReleaseObject();
    std::vector<Ref<ListViewItem>> rows;
    // The sort knows its list only while this method runs; the link is taken back before saving. A
    // sort must have been set.
    sort->SetManager(this);
    if (itemList) {
        for (auto& item : itemList) {
            if (item->SetSortValue(*sort)) rows.push_back(item);
        }
    }
    bool isAscending = sort->IsAscendingOrder();
    // Rows whose keys are all equal stay in the order of itemList.
    std::ranges::stable_sort(
        rows, [=](auto& a, auto& b) { return (isAscending ? a->SortCompUp(*b) : a->SortCompDown(*b)) < 0; });
    auto base = std::ranges::find_if(rows, [this](auto& row) { return isBaseItem(*row); });
    // Only the base row changes its rank: a, b, base, d becomes base, a, b, d.
    if (base != rows.end()) std::rotate(rows.begin(), base, base + 1);

    prepareSeed();
    // Places have to be known before show(), which finds the ends and the rows in view by them.
    // The transform is worked out once for all the rows.
    if (seed) {
        auto toParent = seed->toParent();
        for (size_t i = 0; i < rows.size(); ++i) rows[i]->BasePosition(toParent.point(seed->cell(int32_t(i))));
    }
    show(List<Ref<ListViewItem>>(std::move(rows)), isAllDisp, addEmptyTarminal);
    SetSortButtonImage();
    sort->SetManager(nullptr);
    sort->Save(); // what the player chose is kept from the moment in which he sees it
    startAt(selectIndex);
    isScrollRefresh = true; // it may rest where it did before, and its cells are those of its beginning
}
void ListViewManager::DispItem(int32_t selectIndex, bool isAllDisp, int32_t addEmptyTarminal) {
    // Lists the rows unsorted and unfiltered. Their base positions must already be set, because
    // they are not worked out here.
    ReleaseObject();
    show(itemList ? itemList.copy() : List<Ref<ListViewItem>>::empty(), isAllDisp, addEmptyTarminal);
    startAt(selectIndex);
    // Makes the next lateUpdate() look for cells and centre again even if the view has not moved.
    isScrollRefresh = true;
}
void ListViewManager::show(List<Ref<ListViewItem>> rows, bool isAllDisp, int32_t addEmptyTarminal) {
    SwitchParameterDisplayManager::Reset();
    this->isAllDisp = isAllDisp;
    itemSortList = rows;
    // No ring is laid out yet; moveRing() does nothing until CenterLoopItem() sets this.
    terminalIndex = -1;
    for (size_t i = 0; i < rows.size(); ++i) {
        // This resets the loop index as well, so an endless list starts again from its plain
        // order.
        rows[i]->SetSortIndex(int32_t(i));
        rows[i]->IsTermination(isAllDisp);
        rows[i]->IsTerminationSpace(false);
    }
    if (!rows.isEmpty()) {
        auto& last = rows[rows.size() - 1];
        // The two ends keep their cells so that the content spans the whole list, even while the
        // rows between have none.
        rows[0]->IsTermination(true);
        last->IsTermination(true);
        // With a threshold of 10 the gap appears from the tenth row on; with -1 a single row is
        // enough.
        if (int32_t(rows.size()) >= addEmptyTarminal) last->IsTerminationSpace(true);
    }
    findEnds();

    if (emptyMessageBase) emptyMessageBase->isActive(rows.isEmpty());
    if (indicator) indicator->SetIndexMax(int32_t(rows.size()));
    isIndecatorRefresh = true;
    if (scrollView) scrollView->resetPosition();
    ClippingTerminationItem();
    // The centre is left open because startAt() may still move the view; lateUpdate() finds it
    // afterwards.
    ClippingItems(true, false);
    if (scrollView) scrollView->updateScrollbars(); // for the rows that stand there now
}
void ListViewManager::findEnds() {
    // Ends are found by position, not by rank, because lines can run either way. An axis that
    // cannot scroll gets none, and of several rows level at the edge the first listed one counts.
    topItem = bottomItem = leftItem = rightItem = nullptr;
    if (!scrollView || itemSortList.isEmpty()) return;
    auto at = [](int32_t axis) { return [axis](auto& row) { return row->BasePosition()[axis]; }; };
    if (scrollView->canMoveVertically()) {
        topItem = *std::ranges::max_element(itemSortList, {}, at(1));
        bottomItem = *std::ranges::min_element(itemSortList, {}, at(1));
    }
    if (scrollView->canMoveHorizontally()) {
        leftItem = *std::ranges::min_element(itemSortList, {}, at(0));
        rightItem = *std::ranges::max_element(itemSortList, {}, at(0));
    }
}
void ListViewManager::startAt(int32_t selectIndex) {
    if (!scrollView) return;
    stopScrolling();
    // A negative index means the beginning, and an endless list is then laid out around row 0. A
    // row that cannot be centred, such as one filtered out, also leads to the beginning.
    if (selectIndex < 0) {
        scrollView->resetPosition();
        CenterLoopItem(GetItem(0));
    } else if (!MoveCenterItem(selectIndex, false, false)) {
        scrollView->resetPosition();
    } else {
        // Centring a row near an end can leave empty space beyond it, which is closed here.
        closeGap();
    }
}
bool ListViewManager::closeGap() {
    // True when the content had to be pulled back. Endless lists and those that snap to a centred
    // child are exempt, since they may rest where an edge would otherwise be enforced.
    return scrollView->restrictWithinPanel && !isLoop && !scrollView->gameObject().getBelow<CenterOnChild>() &&
           scrollView->restrictWithinBounds(true);
}

// ---- cells
void ListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem&) { obj.SetInput(isInput); }

ListViewObject* ListViewManager::MakeObject(ListViewItem& item) {
    if (!seed) return nullptr;
    GameObject* made = nullptr;
    // A stocked cell may have been destroyed in the meantime; such entries are dropped until a
    // living one turns up.
    while (!made && !objectStock.empty()) {
        made = objectStock.back();
        objectStock.pop_back();
    }
    if (!made) made = createObject(&seed->Prefab(cellClassOf(classType())), seed->Parent());
    auto cell = made->get<ListViewObject>();
    // Without the cell component the object is of no use, and the row stays without a cell.
    if (!cell) {
        destroy(made);
        return nullptr;
    }
    // Manager, row and drag prefab are set before SetObjectItem(), so a derived list can rely on
    // them there.
    cell->SetManager(this);
    cell->SetItem(&item, seed);
    if (listDragPrefab.isGiven()) cell->SetDragPrefab(&listDragPrefab.seed(*this));
    // Registered before the risky call, so that a cell whose filling fails can still be released
    // later.
    objectList.emplace_back(made);
    try {
        SetObjectItem(*cell, item);
    } catch (...) { // one bad row leaves the others their cells
        world().report(cell, "SetObjectItem", std::current_exception());
    }
    return cell;
}
ListViewObject* ListViewManager::cellFor(const Ref<ListViewItem>& item) {
    if (!item) return nullptr;
    // Makes a cell for a listed row even when it is out of view, so that the view can be moved to
    // it. An unlisted row gets no new one, only the cell it may still have.
    bool isListed = itemSortList && std::ranges::find(itemSortList, item) != itemSortList.end();
    return item->ViewObject() || !isListed ? item->ViewObject() : MakeObject(*item);
}

void ListViewManager::ReleaseObject() {
    // Takes back all cells without asking them, unlike the two methods below, where a cell can
    // refuse.
    for (auto& each : objectList) {
        auto cell = each ? each->get<ListViewObject>() : nullptr;
        if (!cell) continue;
        cell->ReleaseItem();
        objectStock.push_back(each);
    }
    objectList.clear();
}
bool ListViewManager::ReleaseObject(ListViewObject* obj) {
    // Nothing, or a cell that is not in use here, gives false, so callers may pass a row's cell
    // unchecked. If ClearItem() refuses, the cell stays with its row.
    auto at = obj ? std::ranges::find(objectList, &obj->gameObject(), &Ptr<GameObject>::get) : objectList.end();
    if (at == objectList.end() || !obj->ClearItem()) return false;
    objectStock.push_back(*at);
    objectList.erase(at);
    return true;
}
bool ListViewManager::ReleaseObjectExtra(ListViewObject* obj) {
    auto at = obj ? std::ranges::find(objectList, &obj->gameObject(), &Ptr<GameObject>::get) : objectList.end();
    // Works like the release above, but CleanItemExtra() decides. PushObjectOutSideClipPosition()
    // later moves the stocked cells away.
    if (at == objectList.end() || !obj->CleanItemExtra()) return false;
    objectStock.push_back(*at);
    objectList.erase(at);
    return true;
}
// Cells that were given back without being hidden wait out of sight.
void ListViewManager::PushObjectOutSideClipPosition() {
    if (objectStock.empty() || !scrollView || !scrollView->canMoveVertically()) return;
    auto content = scrollView->bounds();
    auto area = clipArea();
    // With content from -1000 to 0 and an area centred at -200 with half height 150, -200 is above
    // -700, so the cells wait at -850. Near the lower end they wait at -150 instead. Both places
    // lie within the content, so it does not grow.
    bool isAbove = area.center.y > content.min.y + area.half.y * 2;
    float y = isAbove ? content.min.y + area.half.y : content.max.y - area.half.y;
    for (auto& each : objectStock) {
        auto at = each->localPosition();
        each->localPosition({at.x, y, at.z});
    }
}

// ---- what is in view
ListViewManager::ClipArea ListViewManager::clipArea() const {
    // The area is given in the content's space, hence the minus: scrolling the content up by 300
    // moves the area down by 300.
    auto scroll = scrollView ? Vec2(scrollView->gameObject().localPosition()) : Vec2();
    if (clipRange != Vec2() || !scrollView) return {clipOffset - scroll, clipRange / 2.0f};
    auto window = scrollView->panel()->baseClipRegion(); // rows count by their middle: half a cell more on each side
    // A window 400 high with a pitch of 44 gives a half height of 222.
    return {Vec2(window) - scroll, (Vec2(window.z, window.w) + glm::abs(seed->arrangementPich)) / 2.0f};
}
bool ListViewManager::ClippingItem(const ListViewItem* item) const {
    return item && clipArea().contains(item->BasePosition());
}
void ListViewManager::ClippingTerminationItem() {
    if (!itemSortList) return;
    for (auto& item : itemSortList) {
        // In an endless list the ends move, so the old marks and cells are given up and
        // CenterLoopItem() marks new ends. Otherwise the cells are matched to the marks here, and
        // ClippingItems() then serves the rows in view.
        if (isLoop) {
            item->IsTermination(false);
            ReleaseObject(item->ViewObject());
        } else if (item->IsTermination() && !item->ViewObject()) {
            MakeObject(*item);
        } else if (!item->IsTermination() && item->ViewObject()) {
            ReleaseObject(item->ViewObject());
        }
    }
}
void ListViewManager::ClippingItems(bool isIndicatorUpdate, bool isCenterCheck) {
    // The old centre is kept for comparison. Without isCenterCheck the centre remains empty after
    // this call, so a caller that needs it has to set it.
    auto before = std::exchange(centerItem, nullptr);
    if (!itemSortList) {
        if (before && isIndicatorUpdate) tellIndicator(true);
        return;
    }
    auto area = clipArea();
    // Comes before the loop because it can change the places that the loop tests. One call moves
    // at most one row.
    moveRing(area);
    // In this mode cells between the ends are given up first even if they are in view, and the
    // loop below hands them out anew.
    if (execObjectExtraFlag) {
        for (auto& item : itemSortList) {
            if (!item->IsTermination()) ReleaseObjectExtra(item->ViewObject());
        }
    }
    float nearest = INFINITY;
    for (auto& item : itemSortList) {
        // Rows marked as ends count as seen wherever they are. A cell that refuses its release
        // stays in place and can still become the centre.
        bool isSeen = item->IsTermination() || area.contains(item->BasePosition());
        auto cell = item->ViewObject();
        if (isSeen && !cell)
            cell = MakeObject(*item);
        else if (!isSeen && cell && (execObjectExtraFlag ? ReleaseObjectExtra(cell) : ReleaseObject(cell)))
            cell = nullptr;
        // Rows with a negative index can have a cell but never become the centre.
        if (!isCenterCheck || !cell || item->Index() < 0 || !scrollView) continue;
        // Only directions that scroll count, so in a vertical list the column makes no difference.
        // Rows 12 and 32 away give the nearer one; at equal distance the earlier row stays.
        auto away = glm::abs(Vec2(item->BasePosition()) - area.center);
        float distance =
            (scrollView->canMoveHorizontally() ? away.x : 0) + (scrollView->canMoveVertically() ? away.y : 0);
        if (distance >= nearest) continue;
        nearest = distance;
        centerItem = item;
    }
    if (isIndicatorUpdate) tellIndicator(centerItem != before);
    if (execObjectExtraFlag) PushObjectOutSideClipPosition();
}
void ListViewManager::tellIndicator(bool isCenterNew) {
    if (!indicator) return;
    // Each flag says that more rows lie on that side: at the top row the first is false, and
    // without a centre all four are. The position is reported on each call, the centre only when
    // it is new.
    auto& center = centerItem;
    if (isCenterNew)
        indicator->OnModifyCenterItem(*this, center.get(), center && center != topItem, center && center != bottomItem,
                                      center && center != leftItem, center && center != rightItem);
    indicator->OnModifyPosition(*this, center.get());
}
void ListViewManager::lateUpdate() {
    // A spring that has been switched off has finished, which is when the waiting callback runs.
    if (scrollAnim && !scrollAnim->isEnabled()) EndScrollAnim();
    if (!scrollView || !itemSortList) return;
    auto now = scrollView->gameObject().localPosition();
    if (isScrollRefresh || now != oldScrollPosition) {
        ClippingItems(true, true);
        oldScrollPosition = now;
        isScrollRefresh = false;
    } else if (isIndecatorRefresh) {
        tellIndicator(true);
        isIndecatorRefresh = false;
    }
}

// ---- endless lists: rows move from one end to the other as the player goes on
void ListViewManager::placeInRing(ListViewItem& item, int32_t loopIndex) {
    // The loop index alone fixes the place, so an equal index means that nothing has to move.
    // Otherwise the cell, if there is one, goes along with its row.
    if (item.LoopIndex() == loopIndex) return;
    item.SetLoopIndex(loopIndex);
    item.BasePosition(seed->GetLocalPosition(loopIndex));
    if (auto cell = item.ViewObject()) cell->SetTransform(item.BasePosition());
}
void ListViewManager::moveRing(const ClipArea& area) {
    auto count = itemSortList.isEmpty() ? 0 : int32_t(itemSortList.size());
    if (!isLoop || terminalIndex < 0 || count <= 2) return;
    // Adding count wraps indices just below 0: with five rows, -2 becomes 3. Lists of one or two
    // rows have left already, so -2 is the lowest that can occur.
    auto row = [&](int32_t i) -> ListViewItem& { return *itemSortList[size_t((i + count) % count)]; };
    auto &head = row(terminalIndex), &tail = row(terminalIndex - 1);
    bool isHeadSeen = area.contains(head.BasePosition()), isTailSeen = area.contains(tail.BasePosition());
    // The ring shifts only when exactly one end is in view, which shows the direction in which
    // rows are running out.
    if (isHeadSeen == isTailSeen) return;
    if (isHeadSeen) {
        // With five rows and row 0 as head at loop index 0, row 4 moves to -1 and becomes the
        // head, and row 3 is marked as the new tail. Row 4 keeps the mark it had as tail.
        head.IsTermination(isAllDisp);
        placeInRing(tail, head.LoopIndex() - 1);
        row(terminalIndex - 2).IsTermination(true);
        terminalIndex = (terminalIndex - 1 + count) % count;
    } else {
        // The other way round: row 0 moves from loop index 0 to 5 and becomes the tail, and row 1
        // is marked as the new head.
        tail.IsTermination(isAllDisp);
        placeInRing(head, tail.LoopIndex() + 1);
        row(terminalIndex + 1).IsTermination(true);
        terminalIndex = (terminalIndex + 1) % count;
    }
}
void ListViewManager::CenterLoopItem(const Ref<ListViewItem>& center) {
    auto count = itemSortList.isEmpty() ? 0 : int32_t(itemSortList.size());
    if (!isLoop || !center || count <= 2) return;
    auto row = [&](int32_t i) -> ListViewItem& { return *itemSortList[size_t((i % count + count) % count)]; };
    // Splits the other rows around the centre: five rows give two on each side, six give two
    // before and three behind.
    int32_t behind = count / 2, before = count - 1 - behind, at = center->SortIndex();
    for (int32_t step = -before; step <= behind; ++step) {
        // The centre keeps its loop index and so its place; the others are laid out around it.
        if (step == 0) continue;
        placeInRing(row(at + step), center->LoopIndex() + step);
        row(at + step).IsTermination(isAllDisp);
    }
    // Marked after the loop, which would otherwise clear them again.
    row(at + behind).IsTermination(true);
    row(at - before).IsTermination(true);
    // The head is the first row before the centre's half: with five rows and the centre at 0, -2
    // wraps to 3.
    terminalIndex = ((at - before) % count + count) % count;
    ClippingItems(false, false);
}
void ListViewManager::placeOther(int32_t step) {
    if (!isLoop || !centerItem || itemSortList.isEmpty() || itemSortList.size() != 2) return;
    // With two rows the ring has no spare one, so the single other row changes sides. The
    // comparison picks index 1 when the centre is row 0, and index 0 otherwise; a centre at loop
    // index 4 sends it to 3 or 5.
    placeInRing(*itemSortList[centerItem->SortIndex() == 0], centerItem->LoopIndex() + step);
}
void ListViewManager::BackLoopItem() { placeOther(-1); }
void ListViewManager::FowardLoopItem() { placeOther(1); }

// ---- scrolling
bool ListViewManager::MoveCenterItem(int32_t index, bool isAnimation, bool restrictScrollViewRange) {
    auto item = GetItem(index);
    // The ring is laid out first, because that can move rows and cells, and the view has to aim at
    // the final place.
    CenterLoopItem(item);
    auto cell = cellFor(item);
    return cell && cell->MoveCenter(isAnimation, restrictScrollViewRange);
}
bool ListViewManager::MoveTopItem(int32_t index, bool isAnimation) {
    auto cell = cellFor(GetItem(index));
    // The first row goes right to the edge; later ones leave topFocusOffset.
    return cell && cell->MoveTop(isAnimation, index > 0 ? topFocusOffset : 0);
}
bool ListViewManager::MoveBottomItem(int32_t index, bool isAnimation) {
    auto cell = cellFor(GetItem(index));
    return cell && cell->MoveBottom(isAnimation, index > 0 ? topFocusOffset : 0);
}
void ListViewManager::clampAlongArrangement() {
    // Pulls the view back at once and only along the direction in which the lines follow each
    // other.
    bool isHorizontal = seed->arrangement == ListViewItemSeed::Arrangement::Horizontal;
    scrollView->restrictWithinBounds(true, isHorizontal, !isHorizontal);
}
void ListViewManager::JumpItem(int32_t index) {
    if (!MoveCenterItem(index, false, false)) return;
    clampAlongArrangement();
    ClippingItems(false, false);
    // The clipping above has left the centre empty, so it is set by hand before the indicator is
    // told.
    centerItem = GetItem(index);
    tellIndicator(true);
}
void ListViewManager::SetTopItem(int32_t index) {
    if (!MoveTopItem(index, false)) return;
    clampAlongArrangement();
    ClippingItems(true, false);
}
void ListViewManager::OnSwipeCenter(GameObject* go) {
    auto cell = go ? go->get<ListViewObject>() : nullptr;
    // Objects that are not cells under this seed's parent are ignored. The sound needs a known
    // centre and a different cell, so settling back on the same row is silent.
    if (!cell || !seed || go->parent() != seed->Parent()) return;
    if (centerItem && centerItem->ViewObject() != cell) SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
}
void ListViewManager::watchScrollAnim(SpringPanel& spring) { scrollAnim = &spring; }
void ListViewManager::EndScrollAnim() {
    // Cleared before the callback, so that an animation started there is not forgotten again.
    scrollAnim = nullptr;
    callOnce(callbackAfterScroll);
}
bool ListViewManager::GetCanScrollList(bool& isTop, bool& isBottom, bool& isLeft, bool& isRight) const {
    isTop = isBottom = isLeft = isRight = false;
    if (!scrollView || !scrollView->panel()) return false;
    // The last two values are half sizes here. A window centred at 0 with half height 200 over
    // content from -500 to 200 can go on at the bottom, but not at the top.
    auto window = scrollView->panel()->drawCallClipRange();
    auto content = scrollView->bounds();
    if (scrollView->canMoveHorizontally()) {
        isLeft = content.min.x < window.x - window.z;
        isRight = content.max.x > window.x + window.z;
    }
    if (scrollView->canMoveVertically()) {
        isBottom = content.min.y < window.y - window.w;
        isTop = content.max.y > window.y + window.w;
    }
    return true;
}
bool ListViewManager::GetScrollView(Vec3& scroll, Vec2& offset) const {
    scroll = {};
    offset = {};
    if (!scrollView || !scrollView->panel()) return false;
    // Position and offset belong together and are given back as a pair to SetScrollView().
    scroll = scrollView->gameObject().localPosition();
    offset = scrollView->panel()->clipOffset();
    return true;
}
bool ListViewManager::SetScrollView(Vec3 scroll, Vec2 offset) {
    if (!scrollView || !scrollView->panel()) return false;
    scrollView->gameObject().localPosition(scroll);
    scrollView->panel()->clipOffset(offset);
    stopScrolling();
    // Cells for the restored place are needed first, because the content is measured before the
    // gap is closed. If that moves the view, the rows in view have changed again.
    ClippingItems(true, false);
    if (closeGap()) ClippingItems(true, false); // the list has become shorter
    scrollView->updateScrollbars();
    return true;
}
void ListViewManager::CheckVerticalScrollBar() {
    auto bar = scrollView ? scrollView->verticalScrollBar.get() : nullptr;
    if (!bar) return;
    // The content is measured anew before asking whether it exceeds the window.
    scrollView->updateScrollbars(true);
    bool isWanted = scrollView->showScrollBars == ScrollView::ShowBars::Always || scrollView->shouldMoveVertically();
    bar->alpha(isWanted ? 1 : 0);
}
void ListViewManager::CheckScroll(ListViewSort::ScaleType scaleType) {
    if (!scrollBar) return;
    auto& bar = scrollBar->gameObject();
    if (!itemSortList) return bar.isActive(false);
    auto scale = int32_t(scaleType);
    // An unknown scale leaves the bar as it was.
    if (scale < 0 || scale > 3 || !seed) return;
    int32_t lines = scale >= int32_t(ListViewSort::ScaleType::SMALL) ? 3 : 2; // that fit
    // Three cells per row and two lines hold six rows, so the bar appears from the seventh.
    bar.isActive(float(itemSortList.size()) > seed->arrangementVolume.x * float(lines));
    if (bar.isActive()) CheckVerticalScrollBar();
}
using Scale = ListViewSort::ScaleType;
void ListViewManager::applyScale() {
    auto kind = Scale(sort->GetIconScaleKind());
    // Four columns become six when small, at a scale of 4 / 6, so the row keeps its width.
    int32_t inRow = kind == Scale::SMALL ? columns + 2 : kind == Scale::EXTREMELY_SMALL ? columns + 5 : columns;
    float scale = float(columns) / float(inRow);
    seed->arrangementVolume.x = float(inRow);
    seed->gameObject().localScale(Vec3(scale));
    // The shrunken first line is moved up to meet the window's upper edge again.
    float window = scrollView->gameObject().size.y, cellHeight = std::abs(seed->arrangementPich.y) * scale;
    seed->gameObject().localPosition({0, (window - cellHeight) / 2, 0});
}
void ListViewManager::changeScale() {
    bool isScrolled = false, ignored;
    // Only the first answer matters: content above the window means that the player has scrolled.
    // Then the middle row is remembered and centred again; otherwise the list starts at its
    // beginning.
    GetCanScrollList(isScrolled, ignored, ignored, ignored);
    auto seen = isScrolled ? GetCenterIndex() : -1;
    auto now = Scale(sort->GetIconScaleKind());
    // Steps from normal to small, to extremely small and back to normal.
    sort->SetIconScaleKind(int32_t(now == Scale::SMALL             ? Scale::EXTREMELY_SMALL
                                   : now == Scale::EXTREMELY_SMALL ? Scale::NORMAL
                                                                   : Scale::SMALL));
    // The seed must have its new scale before SortItem() works out the rows' places from it.
    applyScale();
    SortItem(seen, false, -1);
}

void ListViewManager::SetSortButtonImage() {
    if (!sort) return;
    if (sortKindLabel) sortKindLabel->text(sort->GetSortKindButtonText());
    if (!sortOrderSprite) return;
    using Kind = ListViewSort::SortKind;
    // Sorting by time shows old or new instead of up or down; ascending order stands for the old
    // ones first.
    bool isByTime = sort->Kind() == Kind::LOGIN_ACCESS || sort->Kind() == Kind::CREATE;
    sortOrderSprite->spriteName(sort->IsAscendingOrder() ? (isByTime ? "btn_sort_old" : "btn_sort_up")
                                                         : (isByTime ? "btn_sort_new" : "btn_sort_down"));
}

// ---- dragging
GameObject* ListViewManager::GetDragRoot() {
    // The list's own choice comes first, then the shared root, and the cells' parent as a last
    // resort.
    if (dragParentObject) return dragParentObject;
    if (auto root = DragDropRoot::root()) return root;
    return seed ? seed->Parent() : nullptr;
}
static UIDragDropListViewBackMask* maskOn(GameObject* root) {
    return root ? root->get<UIDragDropListViewBackMask>() : nullptr;
}
void ListViewManager::DragMaskStart() {
    // A root without a mask is simply skipped, but the scrolling stops either way, so that the
    // list rests during the drag.
    if (auto mask = maskOn(GetDragRoot())) mask->DragStart();
    stopScrolling();
}
void ListViewManager::DragMaskEnd() {
    if (auto mask = maskOn(GetDragRoot())) mask->DragEnd();
}
void ListViewManager::ItemDragStart() {
    // The drop places are told together; ItemDragEnd() and CreateList() end that state again.
    for (size_t i = 0; i < dropList.size(); ++i) dropList[i].DragStart();
}
void ListViewManager::ItemDragEnd() {
    for (size_t i = 0; i < dropList.size(); ++i) dropList[i].DragEnd();
}
}
