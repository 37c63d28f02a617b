/*
 * Turns the raw touches of a frame into messages to game objects. process() keeps one PointerTouch
 * for each finger that is down and leads it through press(), move() and release(), which send by
 * tell(). A touch that ends is copied to `last` and leaves the list before its final messages, so
 * current() stays valid after it. Beside this, `lastTap` remembers where the player tapped and
 * what lies there, and hasJustCome() uses it to refuse taps on something too new.
 */
#include "engine/view/pointer.h"
#include "engine/core/world.h"
#include "engine/view/camera.h"
#include "engine/view/canvas.h"
#include "engine/view/collider.h"
#include "engine/view/screen.h"
#include <algorithm>

namespace engine {
FIELDS(PointerListener)
CALLABLE(PointerListener, OnClick, OnDoubleClick, OnDragStart, OnDragOver, OnDragOut, OnDragEnd, OnHover, OnPress,
         OnSelect, OnDrag, OnDrop, OnScroll, OnKey)

namespace {
std::vector<std::unique_ptr<PointerTouch>> touches;
PointerTouch none, last; // `last`: a touch that is over, for those who look after the message
// Points to `none`, to a touch in the list or to `last`. Whoever removes a touch from the list
// must turn this to `last`, or current() would return freed memory.
PointerTouch* reported = &none;

constexpr float DragUnits = 8, DragUnitsOfMouse = 4; // a smaller movement is still a tap
constexpr double DoubleClickTime = 0.35;
constexpr double Glance = 0.4, Watched = 2; // seconds: so long something is new, so long after a tap it is looked for

struct {
    Vec2 at{};
    Ptr<GameObject> taker, below; // what took it; what lies there now
    std::string path;             // of that
    // An `end` in the past switches the watch off, and -1 in `came` means that nothing new lies
    // there.
    double came = -1, end = -1;   // real times: when it came after the tap, and until when others may come
    bool isAnywhere = false;      // it went to a ground that takes taps anywhere
} lastTap;
std::vector<Ptr<const GameObject>> asking; // the windows that have asked something

PointerTouch* find(int32_t id) {
    for (auto& touch : touches) {
        if (touch->id == id) return touch.get();
    }
    return nullptr;
}
}

PointerTouch& Pointer::current() { return *reported; }
int32_t Pointer::touchCount() { return int32_t(touches.size()); }
bool Pointer::isPressed(const GameObject& object) {
    return std::ranges::any_of(touches, [&](auto& touch) { return touch->pressed.get() == &object; });
}

void Pointer::tell(GameObject* object, std::string_view operation, std::initializer_list<Arg> arguments) {
    if (!object) return;
    // The old value is put back rather than false, so a message sent from within a handler doesn't
    // end the outer one's reporting. What a handler throws is reported and goes no further, so the
    // messages that follow, such as the release, still go out.
    bool wasReporting = std::exchange(isReporting_, true);
    try {
        object->send(operation, arguments);
    } catch (...) {
        world().report(nullptr, object->path() + " " + std::string(operation), std::current_exception());
    }
    isReporting_ = wasReporting;
}

// ---- what would be hit

Collider* Pointer::colliderAt(Vec2 pixels, const Camera& camera) {
    auto& hits = Canvas::shared().hits(camera, pixels);
    return hits.empty() ? nullptr : hits[0].collider;
}
GameObject* Pointer::objectAt(Vec2 pixels, const Camera& camera) {
    auto collider = colliderAt(pixels, camera);
    return collider ? &collider->gameObject() : nullptr;
}
static GameObject* foremost(Vec2 pixels) {
    auto standards = Camera::standards(); // they draw last
    // The second standard camera is asked before the first, then the others from the last to the
    // first. Those that draw into a target are left out, as their pixels aren't the screen's.
    for (auto camera : {standards[1], standards[0]}) {
        auto object = camera->layers() ? Pointer::objectAt(pixels, *camera) : nullptr;
        if (object) return object;
    }
    auto& cameras = Camera::all();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        if ((*camera)->target()) continue;
        if (auto object = Pointer::objectAt(pixels, **camera)) return object;
    }
    return nullptr;
}
// On the frame beside the design only what reaches there from the inside is hit, not what has left the screen.
GameObject* Pointer::objectAt(Vec2 pixels) {
    auto object = foremost(pixels);
    Vec2 middle = Vec2(Screen::width(), Screen::height()) / 2.0f,
         reach = Vec2(Screen::DesignWidth, Screen::DesignHeight) / 2.0f * float(Screen::height()) / Screen::unitsHigh();
    auto inside = glm::clamp(pixels, middle - reach + 1.0f, middle + reach - 1.0f);
    // A point beside the design is moved to the nearest one a pixel inside it. The hit counts only
    // if the same object is foremost there too, as with a ground that covers both.
    return !object || inside == pixels || foremost(inside) == object ? object : nullptr;
}
bool Pointer::isReachable(GameObject& object) {
    if (!object.isShown()) return false;
    auto collider = object.getBelow<Collider>(false);
    auto middle = collider ? collider->bounds().center() : object.position();
    auto hit = objectAt(Vec2(Camera::of(object.layer()).worldToScreen(middle)));
    // A hit on a child counts for the object, so the search climbs from what was hit.
    for (; hit; hit = hit->parent()) {
        if (hit == &object) return true;
    }
    return false;
}
Vec3 Pointer::worldPoint(Vec2 pixels, const GameObject& onLayerOf) {
    auto ray = Camera::of(onLayerOf.layer()).rayAt(pixels);
    auto plane = onLayerOf.rotation() * Vec3(0, 0, 1);
    float along = glm::dot(ray.direction, plane);
    // Cuts the ray with the plane through the object that faces along its own z axis. A ray
    // parallel to that plane never meets it and would divide by zero, so its origin is returned.
    return std::abs(along) < 1e-6f ? ray.origin : ray.point(glm::dot(onLayerOf.position() - ray.origin, plane) / along);
}

// ---- what has only just come
static bool isIn(const GameObject* object, const void* window) {
    while (object && object != window) object = object->parent();
    return object;
}
static ptrdiff_t askedAt(const GameObject* object) { // later windows have higher numbers; -1: it is in none
    auto found = std::ranges::find_if(asking, [=](auto& window) { return window && isIn(object, window.get()); });
    return found == asking.end() ? -1 : found - asking.begin();
}
static bool isGround(const GameObject* object) {
    auto collider = object ? object->get<Collider>() : nullptr;
    auto size = collider ? collider->bounds().size() : Vec3(0);
    // A ground is a collider that covers over nine tenths of the design's area. Without a collider
    // the size is 0 and the answer no.
    return size.x * size.y > 0.9f * float(Screen::DesignWidth * Screen::DesignHeight);
}
void Pointer::watchLastTap() {
    auto& tap = lastTap;
    if (world().clock.realTime > tap.end) return;
    auto object = objectAt(tap.at);
    // Nothing there, with a path still kept, is a change: what lay there has gone. Only an empty
    // path means that nothing was there before either.
    if (object == tap.below.get() && (object || tap.path.empty())) return;
    bool isRebuilt = object && (!tap.below || !tap.below->isShown()) && object->path() == tap.path; // within this frame
    // A rebuilt object with the same path, whose forerunner is no longer shown, stands for the old
    // one: it inherits the role of taker unless the old one was itself still new, and the time in
    // `came` is left alone.
    if (isRebuilt && tap.came < 0) tap.taker = object;
    // Who goes on with taps anywhere does so from one ground to the next; that of a question waits like any other.
    bool goesOn = tap.isAnywhere && isGround(object) && askedAt(object) < 0;
    bool isKnown = object && object == tap.taker.get();
    // What took the tap itself may take the next at once, also when it comes back after something
    // else lay over it. Anything else starts its wait now.
    if (!isRebuilt) tap.came = isKnown || goesOn ? -1 : world().clock.realTime;
    tap.below = object;
    tap.path = object ? object->path() : "";
}
bool Pointer::hasJustCome(Vec2 pixels) {
    watchLastTap();
    // Three times the drag distance, 24 units, turned into pixels: 48 on a screen with two pixels
    // to a unit.
    float near = 3 * DragUnits * float(Screen::height()) / Screen::unitsHigh();
    double now = world().clock.realTime;
    // Something that came at 10.0 refuses a tap at 10.3 and takes one at 10.5.
    if (now > lastTap.end || lastTap.came < 0 || now - lastTap.came >= Glance) return false;
    auto object = glm::distance(pixels, lastTap.at) < near ? objectAt(pixels) : nullptr;
    return object && object != lastTap.taker.get();
}
void Pointer::isNew(const GameObject& window) {
    // Taking the window out and adding it at the end gives it the highest number, which askedAt()
    // reads as the latest question.
    std::erase_if(asking, [&](auto& other) { return !other || other.get() == &window; });
    asking.emplace_back(&window);
    // A finger already down on it was answering the old question, so its release must choose
    // nothing.
    for (auto& touch : touches) touch->choosesNothing |= isIn(touch->pressed.get(), &window);
    if (isIn(lastTap.taker.get(), &window)) lastTap.taker = nullptr;
    if (!isIn(lastTap.below.get(), &window)) return;
    // With taker, object and path forgotten, the next watchLastTap() meets the same object as a
    // stranger and starts its wait.
    lastTap.below = nullptr;
    lastTap.path.clear();
}

// ---- messages

void Pointer::select(GameObject* object) {
    if (selected_.get() == object) return;
    // The new selection stands before the old one hears of its loss. That handler may select
    // something else, hence the second look before OnSelect(true) is sent.
    auto before = std::exchange(selected_, object);
    tell(before, "OnSelect", {false});
    if (object && selected_.get() == object) tell(object, "OnSelect", {true});
}
void Pointer::hover(GameObject* object) {
    if (hovered_.get() == object) return;
    auto before = std::exchange(hovered_, object);
    tell(before, "OnHover", {false});
    if (object && hovered_.get() == object) tell(object, "OnHover", {true});
}

void Pointer::press(PointerTouch& touch) {
    // `pressed` and `dragged` stay with the object first touched, while `below` follows the
    // finger.
    touch.pressed = touch.dragged = touch.below;
    if (onPress) onPress(touch.position);
    // Pressing elsewhere takes the selection away at once; the new object gets it only with the
    // click, in release().
    if (selected_ && selected_.get() != touch.pressed.get()) select(nullptr);
    tell(touch.pressed, "OnPress", {true});
}

void Pointer::move(PointerTouch& touch) {
    auto before = touch.below;
    touch.below = objectAt(touch.position);
    bool isElsewhere = before.get() != touch.below.get();
    if (onDrag && touch.delta != Vec2()) onDrag(touch.delta);
    if (isElsewhere && touch.pressed) { // a button lets go when the finger slides off it
        if (before && before.get() == touch.pressed.get()) tell(touch.pressed, "OnHover", {false});
        if (touch.below && touch.below.get() == touch.pressed.get()) tell(touch.pressed, "OnHover", {true});
    }
    float unit = float(Screen::height()) / Screen::unitsHigh();
    float least = (scheme_ == Scheme::Mouse ? DragUnitsOfMouse : DragUnits) * unit;
    auto delta = touch.delta;
    if (!touch.isDragging) {
        // `total` is the distance from the start, not the length of the way, so a finger that
        // trembles and returns still taps. With two pixels to a unit a finger needs 16: steps of
        // 10 and 8 in one direction start the drag at the second, and its first OnDrag carries 18.
        if (glm::length(touch.total) < least) return;
        touch.isDragging = true;
        touch.canClick = false;
        // A drag may move things under the old tap by itself, so the watch ends.
        lastTap.end = -1;
        delta = touch.total; // nothing of the way is lost
        tell(touch.dragged, "OnDragStart");
        tell(touch.below, "OnDragOver");
    } else if (isElsewhere) {
        tell(before, "OnDragOut");
        tell(touch.below, "OnDragOver");
    }
    if (delta != Vec2()) tell(touch.dragged, "OnDrag", {Arg(delta)});
}

void Pointer::release(PointerTouch& touch, bool isCancelled) {
    if (onRelease) onRelease();
    // Taken out first because `touch` is `last`, which a handler overwrites when it cancels
    // another finger.
    auto pressed = touch.pressed, dragged = touch.dragged, below = touch.below;
    bool wasDragging = touch.isDragging;
    touch.isCancelled = isCancelled;
    // Settled before any message goes out, since those who hear OnPress(false) ask for it.
    touch.choosesNothing |= isCancelled || pressed.get() != below.get();
    if (wasDragging) {
        tell(below, "OnDragOut");
        tell(dragged, "OnDragEnd");
        if (!isCancelled && below.get() != dragged.get()) tell(below, "OnDrop", {Arg(dragged)});
    }
    tell(pressed, "OnPress", {false});
    if (isCancelled) {
        tell(below, "OnHover", {false});
        return;
    }
    Gestures::released(touch);
    if (!touch.canClick || touch.choosesNothing || !pressed) return;
    // The watch was begun at the press; a click lets it run for two seconds from the release.
    lastTap.end = world().clock.realTime + Watched;
    select(pressed);
    tell(pressed, "OnClick");
    static double clickedAt = -1;
    static Ptr<GameObject> clicked;
    double now = world().clock.realTime;
    if (clicked && clicked.get() == pressed.get() && now - clickedAt < DoubleClickTime) {
        tell(pressed, "OnDoubleClick");
        // Forgetting the time keeps a third click from making a second pair: clicks at 5.0, 5.2
        // and 5.4 give one double click, at 5.2.
        clickedAt = -1;
    } else {
        clickedAt = now;
        clicked = pressed;
    }
}

void Pointer::cancel(int32_t id) {
    auto touch = find(id);
    if (!touch) return;
    // Copied and removed before the messages, so a handler that cancels the same id again finds
    // nothing.
    last = *touch;
    std::erase_if(touches, [=](auto& t) { return t.get() == touch; });
    reported = &last;
    release(last, true);
    last.pressed = last.dragged = nullptr;
}
void Pointer::cancelAll() {
    while (!touches.empty()) cancel(touches.back()->id);
}

void Pointer::process() {
    bool isMouseHeld = false;
    // Runs each frame, also without touches, so that `came` holds the time of the change and not
    // that of the next tap.
    watchLastTap();
    // A copy, as handlers run inside the loop and could change the list.
    for (auto& raw : std::vector(Input::touches())) {
        auto touch = find(raw.finger);
        lastPosition_ = raw.position;
        isMouseHeld |= raw.isMouse;
        if (raw.phase == Input::Phase::Began && !touch) {
            scheme_ = raw.isMouse ? Scheme::Mouse : Scheme::Touch;
            touch = touches.emplace_back(std::make_unique<PointerTouch>()).get();
            touch->id = raw.finger;
            touch->start = touch->position = raw.position;
            touch->since = world().clock.realTime;
            touch->below = objectAt(raw.position);
            // Must come before `lastTap` is replaced below, for it compares with the previous tap.
            touch->choosesNothing = hasJustCome(raw.position);
            auto asked = touch->choosesNothing && isGround(touch->below) ? askedAt(touch->below) : -1;
            // The taps fall on the ground of an earlier window while the one that took the last
            // tap was later. Each such tap starts the 0.4 s anew, so quick tapping doesn't get
            // through.
            if (asked >= 0 && asked < askedAt(lastTap.taker))
                lastTap.came = touch->since; // he still taps beside the window that lay over it
            // A refused tap leaves `lastTap` as it is; otherwise the new object would become its
            // taker and the very next tap would go through.
            if (!touch->choosesNothing) {
                auto path = touch->below ? touch->below->path() : "";
                double end = touch->since + Watched;
                lastTap = {raw.position, touch->below, touch->below, path, -1, end, isGround(touch->below.get())};
            }
            if (raw.isMouse) hover(touch->below);
            reported = touch;
            press(*touch);
            continue;
        }
        if (!touch) continue; // it was cancelled
        reported = touch;
        touch->position = raw.position;
        touch->delta = raw.delta;
        touch->total += raw.delta;
        bool isOver = raw.phase == Input::Phase::Ended || raw.phase == Input::Phase::Cancelled;
        if (raw.delta != Vec2() || raw.phase == Input::Phase::Moved) move(*touch);
        // A handler in move() may have cancelled this touch, which frees it, so it is looked up
        // again before use.
        if (!isOver || !(touch = find(raw.finger))) continue;
        touch->below = objectAt(raw.position);
        last = *touch;
        std::erase_if(touches, [=](auto& t) { return t.get() == touch; });
        reported = &last;
        release(last, raw.phase == Input::Phase::Cancelled);
        last.pressed = last.dragged = nullptr;
        last.isDragging = false;
    }
    if (touches.empty() && scheme_ == Scheme::Mouse && !isMouseHeld) {
        static Vec2 seenAt{-1};
        static uint64_t lookAgain = 0;
        bool hasMoved = seenAt != Input::position();
        // While the mouse rests, the search for what lies below is made only every tenth frame.
        if (hasMoved || world().clock.frame >= lookAgain) { // things also move away under a resting mouse
            seenAt = Input::position();
            lookAgain = world().clock.frame + 10;
            hover(seenAt == Vec2() ? nullptr : objectAt(seenAt));
        }
    }
    if (Input::wheel() != 0) {
        lastTap.end = -1; // he moves things there himself
        tell(objectAt(Input::position()), "OnScroll", {Arg(Input::wheel())});
    }
    if (!Input::typedText().empty()) tell(selected_, "OnType", {Arg(Input::typedText())});
    for (auto key : std::vector(Input::keys())) tell(selected_, "OnKey", {Arg(key)});
}

// ---- gestures
static auto& gestureListeners() {
    static std::map<int32_t, std::function<void(const Ref<Gesture>&)>> listeners;
    return listeners;
}
int32_t Gestures::listen(std::function<void(const Ref<Gesture>&)> listener) {
    static int32_t number = 0;
    // Numbers begin at 1 and aren't given out again, so an old one can't remove a newer listener.
    gestureListeners()[++number] = std::move(listener);
    return number;
}
void Gestures::unlisten(int32_t listener) { gestureListeners().erase(listener); }

void Gestures::released(const PointerTouch& touch) {
    auto units = touch.total * Screen::unitsHigh() / float(Screen::height());
    constexpr float Shortest = 60;
    constexpr double Longest = 0.6;
    bool isAcross = std::abs(units.x) > std::abs(units.y);
    float length = isAcross ? std::abs(units.x) : std::abs(units.y),
          aside = isAcross ? std::abs(units.y) : std::abs(units.x);
    // The stroke must be at least 60 units long, within 0.6 s, and stray aside by at most half its
    // length: 100 across and 40 up is a stroke to the right, 100 across and 60 up is none.
    if (length < Shortest || aside > length / 2 || world().clock.realTime - touch.since > Longest) return;
    Ref<Gesture> gesture = new Gesture;
    gesture->direction = isAcross ? (units.x < 0 ? Gesture::Direction::Left : Gesture::Direction::Right)
                                  : (units.y < 0 ? Gesture::Direction::Down : Gesture::Direction::Up);
    gesture->start = touch.start;
    gesture->move = touch.total;
    gesture->startObject = touch.pressed;
    // Goes through a copy, so listeners may add or remove others meanwhile; one removed during the
    // round still hears this gesture.
    for (auto& [number, listener] : std::map(gestureListeners())) {
        try {
            listener(gesture);
        } catch (...) {
            world().report(nullptr, "a gesture", std::current_exception());
        }
    }
}
}
