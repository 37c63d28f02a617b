/*
 * Moves a panel's content by finger, wheel, momentum, springs and scroll bars. The panel's object
 * moves while its clipOffset goes the other way, so the window stays where it is. DragScrollView
 * passes touches to press, drag and scroll, which feed momentum_ and wheel_; animate spends these
 * frame by frame, and a SpringPanel brings content back from beyond an end. CenterOnChild puts a
 * spring to one child in place of that return, and WrapContent moves its children round so that a
 * few of them serve as a long list.
 */
#include "engine/view/scroll_view.h"
#include "engine/core/world.h"
#include "engine/view/affine.h"
#include "engine/view/bars.h"
#include "engine/view/pointer.h"
#include "engine/view/spring.h"
#include "engine/view/ui_root.h"
#include <algorithm>

namespace engine {
FIELDS(ScrollView, movement, dragEffect, showScrollBars, contentPivot, restrictWithinPanel, disableDragIfFits,
       scrollWheelFactor, momentumAmount, dampenStrength, horizontalScrollBar, verticalScrollBar)
FIELDS(DragScrollView, scrollView)
CALLABLE(DragScrollView, OnPress, OnDrag, OnScroll)
FIELDS(ScrollGround)
FIELDS(CenterOnChild, springStrength, nextPageThreshold)
FIELDS(WrapContent, itemSize, minIndex, maxIndex)

GameObject& ScrollView::build() {
    auto& o = gameObject();
    auto& panel = o.ensure<Panel>();
    // Only a panel that doesn't clip is changed; any other clipping is kept.
    if (panel.clipping() == Panel::Clipping::None) panel.clipping(Panel::Clipping::SoftClip);
    o.ensure<ScrollGround>();
    o.ensure<DragScrollView>();
    return o;
}
void ScrollView::start() {
    for (auto bar : {horizontalScrollBar.get(), verticalScrollBar.get()}) {
        if (!bar) continue;
        bar->onChange.add(whileAlive([this] { onScrollBar(); }));
        for (auto touch : bar->gameObject().allBelow<Collider>()) // the wheel turns the list over its bar, too
            PointerListener::on(touch->gameObject()).onScroll = whileAlive([this](float steps) { scroll(steps); });
        // Here movement on either axis shows both bars; showBars then fades each by its own axis.
        bar->alpha(showScrollBars == ShowBars::Always || shouldMoveVertically() || shouldMoveHorizontally() ? 1.0f
                                                                                                            : 0.0f);
    }
    updateScrollbars();
}

// ---- how large, how far
Bounds ScrollView::bounds() const { return Bounds::ofWidgets(gameObject(), gameObject()); }

static bool isLarger(const Bounds& content, const Panel& panel, int32_t axis) {
    auto size = panel.viewSize();
    auto soft = panel.clipping() == Panel::Clipping::SoftClip ? panel.clipSoftness() : Vec2();
    // A panel of 200 with a softness of 10 leaves 180, and content counts as larger beyond 180.5.
    // The half unit keeps small rounding errors from making a fitting list movable.
    return content.size()[axis] > size[axis] - soft[axis] * 2 + 0.5f;
}
bool ScrollView::shouldMoveHorizontally() const { return canMoveHorizontally() && isLarger(bounds(), *panel(), 0); }
bool ScrollView::shouldMoveVertically() const { return canMoveVertically() && isLarger(bounds(), *panel(), 1); }

// ---- moving
void ScrollView::moveRelative(Vec3 by) {
    auto& o = gameObject();
    // by is in the parent's space. A step of 30 up takes clipOffset 30 down, so that the window
    // stays and only the content is seen to move.
    o.localPosition(o.localPosition() + by);
    auto panel = this->panel();
    panel->clipOffset(panel->clipOffset() - Vec2(by));
    updateScrollbars(false);
}
void ScrollView::moveAbsolute(Vec3 by) {
    auto parent = gameObject().parent();
    // localPosition counts in the parent's space, so a step in the world has to be turned and
    // scaled into it.
    moveRelative(parent ? Affine::of(*parent).inverse().direction(by) : by);
}
void ScrollView::disableSpring() { SpringPanel::stop(gameObject()); }

// How far the content has to move to show the part at x and y, 0 to 1 from its upper left.
static Vec2 wayTo(float x, float y, const Bounds& content, const Panel& panel) {
    // r has the window's middle in x and y and half its size in z and w. With content from 0 to
    // 500, middle 100, half 100 and no softness, left is 100 and right 400: x 0 gives 0, and x 1
    // gives -300.
    auto r = panel.drawCallClipRange();
    auto soft = panel.clipping() == Panel::Clipping::SoftClip ? panel.clipSoftness() : Vec2();
    float left = content.min.x + r.z - soft.x, right = content.max.x - r.z + soft.x;
    float bottom = content.min.y + r.w - soft.y, top = content.max.y - r.w + soft.y;
    return {r.x - std::lerp(left, right, x), r.y - std::lerp(top, bottom, y)};
}
// Pivots count row by row, three to a row: 5 gives 5 % 3 = 2 and 5 / 3 = 1, hence (1, 0.5), the
// right edge at half height.
static Vec2 beginning(Pivot pivot) { return {float(int32_t(pivot) % 3) / 2, float(int32_t(pivot) / 3) / 2}; }

// The step that would bring the content to its proper place; zero on an axis that is in place or
// can't move, and zero for empty content.
Vec2 ScrollView::wayInside() const {
    auto content = bounds();
    if (content.isEmpty()) return {};
    Vec2 by = panel()->constrainOffset(Vec2(content.min), Vec2(content.max));
    auto begin = beginning(contentPivot);
    auto toBeginning = wayTo(begin.x, begin.y, content, *panel());
    for (int32_t axis : {0, 1}) { // what fits lies where the content begins, wherever it was dragged
        if (!isLarger(content, *panel(), axis)) by[axis] = toBeginning[axis];
    }
    return by * Vec2(canMoveHorizontally(), canMoveVertically());
}
bool ScrollView::staysInside() const {
    // With a CenterOnChild below, its children decide where the content rests, so the ends must
    // not pull as well.
    return restrictWithinPanel && panel()->hasClipping() && !gameObject().getBelow<CenterOnChild>(false);
}
// Returns whether the content was astray by 0.1 or more. With a spring it arrives later, at whole
// units. Otherwise it moves at once, and momentum ends only on the axis that was corrected, so the
// other may glide on.
bool ScrollView::restrictWithinBounds(bool immediately, bool horizontally, bool vertically) {
    Vec3 by(wayInside() * Vec2(horizontally, vertically), 0);
    if (glm::length(by) < 0.1f) return false;
    if (!immediately && dragEffect == DragEffect::MomentumAndSpring) {
        SpringPanel::begin(gameObject(), glm::round(gameObject().localPosition() + by), 8);
    } else {
        moveRelative(by);
        if (std::abs(by.x) > 0.01f) momentum_.x = 0;
        if (std::abs(by.y) > 0.01f) momentum_.y = 0;
        wheel_ = 0;
    }
    return true;
}

// x and y run from 0 to 1 from the upper left. Content that is empty or flat on either axis isn't
// moved. The move is written out here because moveRelative would update the bars each time, also
// the one whose value is being followed.
void ScrollView::setDragAmount(float x, float y, bool updateScrollbars) {
    disableSpring();
    auto content = bounds();
    if (content.isEmpty() || content.min.x == content.max.x || content.min.y == content.max.y) return;
    Vec3 by(wayTo(x, y, content, *panel()), 0);
    if (!canMoveHorizontally()) by.x = 0;
    if (!canMoveVertically()) by.y = 0;
    auto& o = gameObject();
    o.localPosition(o.localPosition() + by);
    panel()->clipOffset(panel()->clipOffset() - Vec2(by));
    if (updateScrollbars) this->updateScrollbars();
}
void ScrollView::resetPosition() {
    momentum_ = {};
    auto begin = beginning(contentPivot);
    setDragAmount(begin.x, begin.y);
}

// ---- bars
void ScrollView::updateScrollbars(bool) {
    if (!horizontalScrollBar && !verticalScrollBar) return;
    auto content = bounds();
    if (content.isEmpty()) return;
    auto panel = this->panel();
    auto r = panel->drawCallClipRange();
    auto soft = panel->clipping() == Panel::Clipping::SoftClip ? panel->clipSoftness() : Vec2();
    // before and behind are the hidden lengths on the two sides, negative when the content is
    // pulled beyond an end. Content 500 high in a window of 200 with 75 hidden above has 225
    // below: the value is 75 / 300 = 0.25 and the bar's size 200 / 500 = 0.4.
    auto set = [&](ProgressBar* bar, float before, float behind, float size, float view) {
        if (!bar || size <= 0) return;
        before = std::max(before, 0.0f);
        behind = std::max(behind, 0.0f);
        bar->value(before + behind > 0.001f ? before / (before + behind) : 0);
        if (auto scrollBar = dynamic_cast<ScrollBar*>(bar))
            scrollBar->barSize(std::clamp(view / std::max(size, view), 0.0f, 1.0f));
    };
    // start ties the bars' onChange to onScrollBar; the flag keeps a value set here from moving
    // the content in turn.
    isUpdatingBars_ = true;
    set(horizontalScrollBar, r.x - r.z + soft.x - content.min.x, content.max.x - (r.x + r.z - soft.x), content.size().x,
        (r.z - soft.x) * 2);
    set(verticalScrollBar, content.max.y - (r.y + r.w - soft.y), r.y - r.w + soft.y - content.min.y, content.size().y,
        (r.w - soft.y) * 2);
    isUpdatingBars_ = false;
}
void ScrollView::onScrollBar() {
    if (isUpdatingBars_) return;
    isUpdatingBars_ = true;
    momentum_ = {};
    // An axis without a bar counts as 0, its left or upper end. The bars aren't updated, as they
    // are what the content follows here.
    setDragAmount(horizontalScrollBar ? horizontalScrollBar->value() : 0,
                  verticalScrollBar ? verticalScrollBar->value() : 0, false);
    isUpdatingBars_ = false;
}
void ScrollView::showBars(double seconds) {
    if (showScrollBars == ShowBars::Always || (!horizontalScrollBar && !verticalScrollBar)) return;
    bool isMoved = isPressed_ || glm::length(momentum_) > 0.01f;
    auto fade = [&](ProgressBar* bar, bool (ScrollView::*isNeeded)() const) {
        if (!bar) return;
        float alpha = bar->alpha();
        bool isResting = !isMoved && (alpha == 0 || alpha == 1);
        if (isResting && world().clock.frame % 10) return; // to measure the content takes longer than to draw it
        bool isWanted = isMoved || showScrollBars == ShowBars::OnlyIfNeeded;
        // A bar fades in within a sixth of a second and out within a third. Unless the setting is
        // OnlyIfNeeded, it fades out once the content rests, however long that is.
        float next = std::clamp(alpha + float(seconds) * (isWanted && (this->*isNeeded)() ? 6 : -3), 0.0f, 1.0f);
        if (next != alpha) bar->alpha(next);
    };
    fade(horizontalScrollBar, &ScrollView::shouldMoveHorizontally);
    fade(verticalScrollBar, &ScrollView::shouldMoveVertically);
}

// ---- under the finger
bool ScrollView::isGliding() const { // by itself, and well on its way
    constexpr float Momentum = 2, Units = 30;
    auto spring = get<SpringPanel>();
    bool isPulled = spring && spring->isEnabled();
    return glm::length(momentum_) > Momentum ||
           (isPulled && glm::distance(spring->target, gameObject().localPosition()) > Units);
}
// Sets the momentum from which recenter gets this same way back: with momentumAmount 35, a way of
// 350 gives 100, and there 100 * 3.5 is 350 again.
static void throwBy(ScrollView& view, Vec3 way) { // in the panel's parent's space
    auto parent = view.gameObject().parent();
    auto inWorld = parent ? Affine::of(*parent).direction(way) : way;
    view.currentMomentum(inWorld / (view.momentumAmount * 0.1f));
}
void ScrollView::press(bool isPressed) {
    if (!isLive()) return;
    if (isPressed) {
        isMoving_ = !disableDragIfFits || shouldMoveHorizontally() || shouldMoveVertically();
        // Where nothing can move the press isn't taken up, so the drag and the release after it do
        // nothing.
        if (!isMoving_) return;
        auto centering = gameObject().getBelow<CenterOnChild>(false);
        // What passes below the finger isn't chosen by stopping it. After the wheel a click is meant.
        bool isPassing = (wasThrown_ || centering) && isGliding();
        if (isPassing) Pointer::current().choosesNothing = true;
        isPressed_ = true;
        hasDragged_ = false;
        wasThrown_ = isPassing && centering; // a page goes on when the finger lifts
        // isGliding has read the momentum and the spring above, so they may be stopped only now.
        momentum_ = {};
        wheel_ = 0;
        disableSpring();
        dragId_ = Pointer::currentTouchId();
        lastPoint_ = Pointer::worldPoint(Pointer::lastTouchPosition(), gameObject());
        return;
    }
    if (!isPressed_) return;
    isPressed_ = false;
    dragId_ = Pointer::NoTouch;
    auto centering = gameObject().getBelow<CenterOnChild>(false);
    if (centering && centering->isEnabled()) {
        // A child was stopped on its way and the finger didn't drag. The stopped spring still has
        // its target, and a throw over the remaining way makes recenter look there and not at what
        // is now in the middle.
        auto spring = wasThrown_ && !hasDragged_ ? get<SpringPanel>() : nullptr;
        if (spring) throwBy(*this, spring->target - gameObject().localPosition());
        centering->recenter();
    } else if (restrictWithinPanel && panel()->hasClipping()) {
        restrictWithinBounds(dragEffect == DragEffect::None);
    }
    if (hasDragged_) onDragFinished.run();
}
void ScrollView::drag() {
    // Only the touch that pressed moves the content; a second finger is ignored.
    if (!isLive() || !isPressed_ || !isMoving_ || dragId_ != Pointer::currentTouchId()) return;
    auto now = Pointer::worldPoint(Pointer::lastTouchPosition(), gameObject());
    auto by = now - lastPoint_;
    lastPoint_ = now;
    if (!hasDragged_) {
        hasDragged_ = wasThrown_ = true;
        // Called before the first step, because recenter later compares with the child that was in
        // the middle when the drag began.
        if (auto centering = gameObject().getBelow<CenterOnChild>(false)) centering->hold();
        onDragStarted.run();
    }
    if (!canMoveHorizontally()) by.x = 0;
    if (!canMoveVertically()) by.y = 0;
    by.z = 0;
    // Each move adds 0.67 * 0.01 * momentumAmount of its length: with 35, a move of 10 adds about
    // 2.3.
    momentum_ = glm::mix(momentum_, momentum_ + by * (0.01f * momentumAmount), 0.67f);
    if (dragEffect == DragEffect::MomentumAndSpring && restrictWithinPanel) { // beyond the end it follows half the way
        auto content = bounds();
        if (!content.isEmpty()) {
            auto beyond = panel()->constrainOffset(Vec2(content.min), Vec2(content.max));
            if ((canMoveHorizontally() && std::abs(beyond.x) > 1) || (canMoveVertically() && std::abs(beyond.y) > 1)) {
                by *= 0.5f;
                momentum_ *= 0.5f;
            }
        }
    }
    moveAbsolute(by);
    if (restrictWithinPanel && panel()->hasClipping() && dragEffect != DragEffect::MomentumAndSpring)
        restrictWithinBounds(true);
}
void ScrollView::scroll(float steps) {
    if (!isLive() || steps == 0) return;
    auto centering = gameObject().getBelow<CenterOnChild>(false);
    if (centering && centering->isEnabled()) return; // it would leave the pages between two
    disableSpring();
    wasThrown_ = false;
    // Steps not yet spent are dropped when the wheel turns back, or they would work against the
    // new ones.
    if (steps * wheel_ < 0) wheel_ = 0;
    wheel_ += steps * scrollWheelFactor;
    // animate calls step only while this is set.
    isMoving_ = true;
}

void ScrollView::step(double seconds) { // momentum fades; wheel steps feed it
    auto ms = float(std::min(seconds, 1.0) * 1000);
    if (wheel_ != 0) {
        // A frame of 1/60 s feeds about 28 % of wheel_ into the momentum and leaves the rest for
        // later ones.
        float fed = 1 - std::exp(-20 * float(seconds)); // however long the frames are, a notch leads as far
        momentum_ += (canMoveVertically() ? Vec3(0, -1, 0) : Vec3(1, 0, 0)) * wheel_ * 10.0f * fed;
        wheel_ *= 1 - fed;
        if (std::abs(wheel_) < 0.001f) wheel_ = 0;
    }
    // kept is the share of momentum left after one millisecond. The clamp holds it above 0 and
    // below 1, so its logarithm below is neither zero nor infinite.
    float kept = 1 - std::clamp(dampenStrength, 0.001f, 999.0f) * 0.001f, all = std::pow(kept, ms);
    // The way covered by a fading momentum, summed in closed form so that it doesn't depend on the
    // frame rate. With dampenStrength 9, kept is 0.991 and 100 ms leave 0.405 of the momentum; a
    // momentum of 10 moves the content about 39.5 units.
    auto by = momentum_ * ((all - 1) / std::log(kept)) * 0.06f;
    momentum_ *= all;
    // Under a finger the momentum still fades, but the content is moved by drag alone.
    if (isPressed_ || by == Vec3()) return;
    bool isRolled = !wasThrown_ && staysInside();
    auto before = isRolled ? wayInside() : Vec2();
    moveAbsolute(by);
    if (isRolled) { // to the end and no further; what a finger had pulled beyond it still comes back by itself
        // The way back may neither grow nor change sides: if it was 20, then 25 is cut to 20 and
        // -3 to 0, and the content moves by the difference. If it was 0, the content stops right
        // at the end.
        auto after = wayInside(), most = glm::clamp(after, glm::min(before, 0.0f), glm::max(before, 0.0f));
        if (after != most) {
            moveRelative(Vec3(after - most, 0));
            momentum_ = {};
            wheel_ = 0;
        }
        // A spring begun earlier would work against the wheel. If the content is still astray,
        // restrictWithinBounds below begins a new one from here.
        if (before != Vec2()) disableSpring();
    }
    if (staysInside()) restrictWithinBounds(false);
    onMomentumMove.run();
}
// Its content changes, or it was hidden on the way back from beyond the end.
static void keepInside(ScrollView& view) {
    constexpr float Noticed = 1;
    if (glm::length(view.wayInside()) > Noticed && view.staysInside()) view.restrictWithinBounds(false);
}
void ScrollView::animate() {
    double seconds = world().clock.realDelta;
    if (isPressed_ && !Pointer::touchCount()) press(false); // what the finger was on has gone, and tells nothing
    showBars(seconds);
    auto spring = get<SpringPanel>();
    bool isSpringing = spring && spring->isEnabled();
    // Looked at in each tenth frame only, since wayInside has to measure the whole content.
    if (!isMoving_ && !isSpringing && world().clock.frame % 10 == 0) keepInside(*this);
    if (!isMoving_) return;
    if (glm::length(momentum_) > 0.01f || wheel_ != 0) return step(seconds);
    momentum_ = {};
    // isMoving_ stays set until finger and spring are done, so onStoppedMoving runs once at the
    // end of the whole movement.
    if (isPressed_ || isSpringing) return;
    isMoving_ = false;
    onStoppedMoving.run();
}
void ScrollView::disable() {
    // With the press forgotten, a release that comes later does nothing, and onDragFinished
    // doesn't run for it.
    isPressed_ = isMoving_ = false;
    momentum_ = {};
}

// ---- touches on the content
ScrollView* DragScrollView::view() const { return scrollView ? scrollView.get() : gameObject().getAbove<ScrollView>(); }
void DragScrollView::OnPress(bool isPressed) {
    auto view = this->view();
    // A release is passed on even when this part is no longer live, or the view would go on as if
    // it were held.
    if (view && (isLive() || !isPressed)) view->press(isPressed);
}
void DragScrollView::OnDrag(Vec2) {
    if (auto view = this->view(); view && isLive()) view->drag();
}
void DragScrollView::OnScroll(float steps) {
    if (auto view = this->view(); view && isLive()) view->scroll(steps);
}

// ---- touches between it
Bounds ScrollGround::localBounds() const {
    // finalClipRegion has the window's full size in z and w, so it is halved here, unlike
    // drawCallClipRange in wayTo, which has half sizes already.
    auto window = get<ScrollView>()->panel()->finalClipRegion();
    Vec2 middle(window), half(window.z / 2, window.w / 2);
    return {Vec3(middle - half, 0), Vec3(middle + half, 0)};
}
// Reports a hit only for a view that moves up and down alone and has more than fits. The ray is
// tried first, so the content is measured only for touches inside the window.
std::optional<float> ScrollGround::hit(const Ray& ray, const Affine& world) const {
    auto found = Collider::hit(ray, world);
    auto view = get<ScrollView>();
    return found && !view->canMoveHorizontally() && view->shouldMoveVertically() ? found : std::nullopt;
}

// ---- one child in the middle
static Vec3 windowCenter(const ScrollView& view) {
    auto corners = view.panel()->worldCorners();
    return (corners[0] + corners[2]) / 2.0f;
}
void CenterOnChild::enable() {
    if (auto view = this->view(); view && view->panel()) recenter();
}
// Inactive children don't count. Of equally near ones the first is taken; without an active child
// the result is null.
GameObject* CenterOnChild::nearestTo(Vec3 point) const {
    GameObject* nearest = nullptr;
    float distance = INFINITY;
    for (auto child : gameObject().children()) {
        if (!child->isActive()) continue;
        float d = glm::distance(child->position(), point);
        if (d < distance) {
            distance = d;
            nearest = child;
        }
    }
    return nearest;
}
void CenterOnChild::hold() {
    if (auto view = this->view()) centered_ = nearestTo(windowCenter(*view));
}
void CenterOnChild::recenter() {
    auto view = this->view();
    if (!view) return;
    auto middle = windowCenter(*view);
    // Content that moves on by some way brings to the middle what now lies that far on the other
    // side, hence the minus.
    auto ahead = middle - view->currentMomentum() * (view->momentumAmount * 0.1f); // where it would come to rest
    auto nearest = nearestTo(ahead);
    // A drag too weak to reach another child still turns the page when the finger went at least
    // nextPageThreshold. With children at x 0, 300 and 600, the middle one held, a threshold of 40
    // and a finger moved by -60, only the child at 600 has a positive d and is taken. At the last
    // child nothing qualifies, and it is centred again.
    if (nearest && nextPageThreshold > 0 && centered_ && nearest == centered_.get()) {
        auto moved = Pointer::current().total * UIRoot::unitsPerPixel(gameObject());
        int32_t axis = view->canMoveHorizontally() ? 0 : 1;
        float along = moved[axis];
        auto from = nearest->position()[axis];
        float distance = INFINITY;
        for (auto child : gameObject().children()) { // the next one on the side from which it came
            float d = (from - child->position()[axis]) * (along > 0 ? 1.f : -1.f);
            if (!child->isActive() || std::abs(along) < nextPageThreshold || d <= 0 || d >= distance) continue;
            distance = d;
            nearest = child;
        }
    }
    // The spring takes over from here, so no momentum may be left to push beside it.
    view->currentMomentum({});
    center(nearest, middle);
}
void CenterOnChild::centerOn(GameObject* child) {
    if (auto view = this->view()) center(child, windowCenter(*view));
}
void CenterOnChild::center(GameObject* child, Vec3 middle) {
    auto view = this->view();
    if (!child || !view) return;
    centered_ = child;
    auto& panel = view->gameObject();
    auto inPanel = Affine::of(panel).inverse();
    // Measured in the panel's space and then scaled into its parent's, where localPosition counts.
    // A child 300 to the right of the middle sends an unscaled panel 300 to the left.
    auto by = inPanel.point(child->position()) - inPanel.point(middle);
    if (!view->canMoveHorizontally()) by.x = 0;
    if (!view->canMoveVertically()) by.y = 0;
    by.z = 0;
    auto& spring = SpringPanel::begin(panel, panel.localPosition() - by * panel.localScale(), springStrength);
    spring.onFinished = whileAlive([this] { onFinished.run(); });
    // Tells the choice while the spring is only starting; onFinished tells the arrival.
    if (onCenter) onCenter(child);
}

// ---- content without end
bool WrapContent::isHorizontal() const {
    auto view = gameObject().getAbove<ScrollView>();
    return view && view->movement == ScrollView::Movement::Horizontal;
}
void WrapContent::start() {
    if (children_.empty()) sortBasedOnScrollMovement();
    wrapContent();
}
void WrapContent::lateUpdate() { // whenever the view moved
    auto view = gameObject().getAbove<ScrollView>();
    if (!view) return;
    auto now = view->gameObject().localPosition();
    // Children need to change places only when the view has moved, so a resting list costs one
    // comparison.
    if (now == seenAt_) return;
    seenAt_ = now;
    wrapContent();
}
static std::vector<Ptr<GameObject>> activeChildren(const GameObject& o) {
    std::vector<Ptr<GameObject>> found;
    for (auto child : o.children()) {
        if (child->isActive()) found.emplace_back(child);
    }
    return found;
}
void WrapContent::sortBasedOnScrollMovement() {
    children_ = activeChildren(gameObject());
    bool across = isHorizontal();
    // Sorted from left to right, or from top to bottom as y is negated. The place in this order is
    // the index that show passes on.
    std::ranges::stable_sort(children_, {},
                             [=](auto& c) { return across ? c->localPosition().x : -c->localPosition().y; });
    resetChildPositions();
}
void WrapContent::resetChildPositions() {
    bool across = isHorizontal();
    for (size_t i = 0; i < children_.size(); ++i) {
        // A child that has gone leaves its place empty, and those after it keep their index.
        if (!children_[i]) continue;
        float at = float(i) * float(itemSize);
        children_[i]->localPosition(across ? Vec3(at, 0, 0) : Vec3(0, -at, 0));
        show(*children_[i], int32_t(i));
    }
}
void WrapContent::show(GameObject& child, int32_t index) {
    if (!onInitializeItem) return;
    auto place = child.localPosition();
    // The listener gets the child's index in children_ and its place in the long list. With
    // itemSize 100 a child at y -300 is told -3, as places below the first are negative.
    onInitializeItem(child, index,
                     int32_t(std::lround((isHorizontal() ? place.x : place.y) / float(std::max(itemSize, 1)))));
}
void WrapContent::wrapContent() {
    auto view = gameObject().getAbove<ScrollView>();
    // Gone before whole is computed, so that the round is as long as the children that are left.
    std::erase_if(children_, [](auto& child) { return !child; });
    if (!view || children_.empty() || itemSize <= 0) return;
    auto middle = Affine::of(gameObject()).inverse().point(windowCenter(*view));
    int32_t axis = isHorizontal() ? 0 : 1;
    float whole = float(itemSize) * float(children_.size());
    bool isInside = true;
    for (size_t i = 0; i < children_.size(); ++i) {
        auto& child = *children_[i];
        auto place = child.localPosition();
        // Five children of 100 make a round of 500. With the window's middle at y -300, a child at
        // 0 gives 300 / 500 = 0.6, rounded to one turn, and goes to -500, below the one at -400.
        float turns = std::round((place[axis] - middle[axis]) / whole);
        if (turns == 0) {
            // A child that stays where it is needs its content only on the first pass.
            if (isFirst_) show(child, int32_t(i));
            continue;
        }
        place[axis] -= turns * whole;
        auto index = int32_t(std::lround(place[axis] / float(itemSize)));
        // Equal limits mean none at all. In a vertical list places are negative downwards, so ten
        // rows from the top are minIndex -9 and maxIndex 0.
        if (minIndex == maxIndex || (minIndex <= index && index <= maxIndex)) {
            child.localPosition(place);
            show(child, int32_t(i));
        } else {
            isInside = false;
        }
    }
    isFirst_ = false;
    // The view is held at its ends only when a child was refused a place beyond the limits;
    // otherwise it must be free to run on. This overwrites what was set on the view before.
    view->restrictWithinPanel = !isInside;
}
void WrapContent::jumpToChild(GameObject& child) {
    auto view = gameObject().getAbove<ScrollView>();
    if (!view) return;
    // Spring and momentum end first, or they would carry the content away from the child again.
    view->disableSpring();
    view->currentMomentum({});
    auto by = windowCenter(*view) - child.position();
    if (!view->canMoveHorizontally()) by.x = 0;
    if (!view->canMoveVertically()) by.y = 0;
    view->moveAbsolute({by.x, by.y, 0});
    // Done at once and not left to the next lateUpdate, so the children already lie around the new
    // middle on return.
    wrapContent();
}
}
