/*
 * Binds a cell to a row, places, shows and hides it, and scrolls the surrounding list until the
 * cell stands where it is wanted. A shown row and its cell point to each other; ClearItem() and
 * CleanItemExtra() undo that through unlink(), which refuses while the cell is busy, whereas
 * ReleaseItem() lets go regardless. The scroll calls work out a distance in the panel's own
 * coordinates and hand it to scrollBy(), which jumps or starts a spring. The end of a spring
 * reaches the manager through EndMoveCenter().
 */
#include "game/ui/list/list_view_object.h"
#include "engine/view/bars.h"
#include "engine/view/collider.h"
#include "engine/view/scroll_view.h"
#include "engine/view/spring.h"
#include "game/ui/list/drag_drop_item.h"
#include "game/ui/list/list_view_item_seed.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
FIELDS(ListViewObject, dispObject)
CALLABLE(ListViewObject, SetBaseTransform, EndMoveCenter, OnClick, OnDragStart, OnDragEnd)

GameObject& ListViewObject::build() {
    auto& o = gameObject();
    if (o.size == Vec2()) o.size = {400, 80};
    if (auto& touch = o.ensure<Collider>(); touch.followsWidget()) touch.size(Vec3(o.size, 0));
    o.ensure<DragScrollView>();
    dispObject = o.child("dispObject");
    if (!dispObject) {
        // Taken before `dispObject` is added, or it would be among the parts that are moved into
        // it.
        auto parts = o.children();
        dispObject = &o.addChild("dispObject");
        dispObject->isPlaced = true;
        for (auto part : parts) part->parent(dispObject);
    }
    return *dispObject;
}
void ListViewObject::wake() {
    SetBaseTransform();
    for (auto touch : gameObject().allBelow<Collider>()) { // a button in a row doesn't hold the list
        // A slider needs the drag for itself.
        if (!touch->get<Slider>()) touch->gameObject().ensure<DragScrollView>();
    }
}

Collider* ListViewObject::collider() const { return get<Collider>(); }

// ---- rows
bool ListViewObject::IsBusy() const { return isBusy || (moving && moving->isEnabled()); }
// Links one way only: the row isn't told of this cell, so unlink() refuses it later and
// ReleaseItem() is what drops it.
void ListViewObject::SetItem(ListViewItem* item) {
    linkItem = item;
    SetVisible(false);
    SetInput(false);
}
void ListViewObject::SetItem(ListViewItem* item, ListViewItemSeed* seed) {
    linkItem = item;
    item->ViewObject(this);
    SetVisible(true);
    SetInput(false);
    SetItemSeed(item, seed);
}
// No finger that wants to turn the list falls between two rows.
static void closeGaps(Collider& touch, Vec2 pitch) {
    constexpr float Widest = 24; // else there is something between them
    auto size = touch.size();
    for (int32_t axis : {0, 1}) {
        // With a pitch of -100 and a touch area 80 high the gap is 20, and the area grows to 100.
        // The next bind finds a gap of 0, so a reused cell doesn't grow further. An axis with
        // pitch 0 gives a negative gap and stays as it is.
        float gap = std::abs(pitch[axis]) - size[axis];
        if (gap > 0 && gap <= Widest) size[axis] += gap;
    }
    touch.size(size);
}
void ListViewObject::SetItemSeed(ListViewItem* item, ListViewItemSeed* seed) {
    auto& o = gameObject();
    auto parent = seed->Parent();
    if (o.parent() != parent) o.parent(parent);
    if (parent && o.layer() != parent->layer()) o.layerOfAll(parent->layer());
    o.localPosition(item->BasePosition());
    o.localRotation(seed->gameObject().localRotation());
    o.localScale(seed->gameObject().localScale());
    if (auto touch = collider()) closeGaps(*touch, seed->arrangementPich);
    // Comes last, since it records the parent, position and scale that were set above.
    o.send("SetBaseTransform");
}

bool ListViewObject::unlink() {
    // The second test protects a row that is shown by another cell, as with a dragged copy: the
    // copy holds the row, but the row points to the original.
    if (!linkItem || linkItem->ViewObject() != this || IsBusy()) return false;
    linkItem->ViewObject(nullptr);
    linkItem = nullptr;
    return true;
}
bool ListViewObject::ClearItem() {
    if (!unlink()) return false;
    Invalidation();
    return true;
}
bool ListViewObject::CleanItemExtra() {
    if (!unlink()) return false;
    SetInput(false);
    return true;
}
void ListViewObject::ReleaseItem() {
    if (!linkItem) return;
    if (linkItem->ViewObject() == this) linkItem->ViewObject(nullptr);
    linkItem = nullptr;
    isBusy = false;
    Invalidation();
}
void ListViewObject::Invalidation() {
    SetVisible(false);
    SetInput(false);
}

// ---- look and touch
void ListViewObject::SetVisible(bool isVisible) {
    if (dispObject && dispObject->isActive() != isVisible) dispObject->isActive(isVisible);
}
void ListViewObject::SetInput(bool isInput) {
    if (auto collider = this->collider()) collider->isEnabled(isInput);
    if (auto dragDrop = get<UIDragDropListViewItem>()) dragDrop->SetEnable(isInput);
}
void ListViewObject::SetBaseTransform() {
    auto& o = gameObject();
    baseParent = o.parent();
    basePosition = o.localPosition();
    baseScale = o.localScale();
}
void ListViewObject::SetTransform(Vec3 position) {
    gameObject().localPosition(position);
    basePosition = position;
}
void ListViewObject::OnClick() {
    if (linkItem && manager) manager->gameObject().send("OnClickListView", {Arg(static_cast<Object*>(this))});
}

// ---- dragging
GameObject* ListViewObject::GetDragRoot() const { return manager ? manager->GetDragRoot() : nullptr; }
void ListViewObject::DragMaskStart() {
    if (manager) manager->DragMaskStart();
}
void ListViewObject::DragMaskEnd() {
    if (manager) manager->DragMaskEnd();
}
GameObject* ListViewObject::CreateDragObject() {
    auto root = GetDragRoot();
    return dragObjectPrefab && root ? copyForDrag(*root) : nullptr;
}
GameObject* ListViewObject::copyForDrag(GameObject& root) {
    auto& own = gameObject();
    auto made = createObject(dragObjectPrefab, &root);
    auto cell = made->get<ListViewObject>();
    made->position(own.position());
    made->eulerAngles(own.eulerAngles());
    // Measures one unit of this cell in the copy's space. If a copy that starts at scale 1 sees
    // that unit as 0.5, it is scaled to 0.5 and looks as large as the cell. The rotation has to
    // match first, or the difference would mix both axes.
    auto origin = made->toLocal(own.toWorld({})), corner = made->toLocal(own.toWorld({1, 1, 0}));
    made->localScale({corner.x - origin.x, corner.y - origin.y, 1});
    made->layerOfAll(root.layer());
    auto at = made->localPosition();
    made->localPosition({at.x, at.y, 0});
    if (!cell) return made;
    cell->linkItem = linkItem; // which goes on pointing to this cell
    cell->manager = manager;
    cell->SetBaseTransform();
    cell->SetVisible(true);
    cell->SetInput(false);
    return made;
}

// ---- scrolling
static Vec3 middleOf(const Corners& corners) { return (corners[0] + corners[2]) / 2.0f; }

// Looks at the nearest panel alone: if that one doesn't clip or has no scroll view, panels further
// up aren't tried.
static Panel* cuttingPanelOf(const GameObject& o) {
    auto panel = o.getAbove<Panel>();
    return panel && panel->hasClipping() && panel->get<ScrollView>() ? panel : nullptr;
}
bool ListViewObject::MoveCenter(bool isAnimation, bool restrictScrollViewRange) {
    auto panel = cuttingPanelOf(gameObject());
    if (!panel) return false;
    auto& p = panel->gameObject();
    auto distance = p.toLocal(gameObject().position()) - middleOf(panel->localCorners());
    return scrollBy(*panel, distance, isAnimation, restrictScrollViewRange);
}
bool ListViewObject::moveTo(int32_t corner, float pitches, bool isAnimation) {
    auto panel = cuttingPanelOf(gameObject());
    if (!panel || !manager) return false;
    auto& p = panel->gameObject();
    // With a pitch of -100, MoveTop() with offset 0 passes 1, which puts the cell's centre 50
    // below the top edge; offset 1 passes 3, for 150 below. MoveBottom() with 0 passes -1, for 50
    // above the bottom edge.
    auto distance = p.toLocal(gameObject().position()) - panel->localCorners()[size_t(corner)] -
                    Vec3(manager->getPitch() / 2.0f * pitches, 0);
    if (isAnimation && panel->clipping() == Panel::Clipping::SoftClip) // clear of the edge, where it fades
        distance += Vec3(panel->clipSoftness() * Vec2(-1, 1) * (corner == 1 ? 1.0f : -1.0f), 0);
    return scrollBy(*panel, distance, isAnimation, isAnimation); // one that is seen stops at the list's end
}
bool ListViewObject::MoveTop(bool isAnimation, float offSet) { return moveTo(1, 2 * offSet + 1, isAnimation); }
bool ListViewObject::MoveBottom(bool isAnimation, float offSet) { return moveTo(0, 2 * offSet - 1, isAnimation); }

// Where the content may stand along one axis. For content smaller than the window the low end wins.
static float inRange(float target, float now, float min, float max, float center, float size, float softness) {
    // `first` and `last` are the window centres at which it meets the low and the high end of the
    // content. For content from -1000 to 0, a window of 300 around 0 and `now` 0 they are -850 and
    // -150, so the panel may stand from 150 to 850.
    float first = min + size / 2 - softness, last = max - size / 2 + softness;
    float low = center - last + now, high = center - first + now;
    return target < low ? low : target > high ? high : target;
}
bool ListViewObject::scrollBy(Panel& panel, Vec3 distance, bool isAnimation, bool restrictScrollViewRange) {
    auto view = panel.get<ScrollView>();
    auto& p = panel.gameObject();
    auto now = p.localPosition();
    auto target =
        now - Vec3(view->canMoveHorizontally() ? distance.x : 0, view->canMoveVertically() ? distance.y : 0, 0);
    if (restrictScrollViewRange && view->restrictWithinPanel) {
        auto content = view->bounds();
        auto region = panel.finalClipRegion();
        auto soft = panel.clipping() == Panel::Clipping::SoftClip ? panel.clipSoftness() : Vec2();
        if (view->canMoveHorizontally())
            target.x = inRange(target.x, now.x, content.min.x, content.max.x, region.x, region.z, soft.x);
        if (view->canMoveVertically())
            target.y = inRange(target.y, now.y, content.min.y, content.max.y, region.y, region.w, soft.y);
    }
    if (isAnimation) {
        moving = &SpringPanel::begin(p, target, 6);
        moving->onFinished = whileAlive([this] { EndMoveCenter(); });
        if (manager) manager->watchScrollAnim(*moving);
        return true;
    }
    // A spring that is still running would pull the panel away from the new place.
    view->disableSpring();
    p.localPosition(target);
    // The clip window moves against the panel, so it stays put on the screen while the content
    // passes behind it.
    panel.clipOffset(panel.clipOffset() - Vec2(target - now));
    view->updateScrollbars(false);
    return true;
}
void ListViewObject::EndMoveCenter() {
    // Cleared before the manager is told, so that the spring no longer makes this cell busy when
    // the scroll's end is handled.
    moving = nullptr;
    if (manager) manager->EndScrollAnim();
}
}
