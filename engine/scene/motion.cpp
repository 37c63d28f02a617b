/*
 * Moves, scales, turns and counts values frame by frame, as a table of named arguments says. Each
 * start goes through begin, which takes an idle Motion component of the object or adds one, and
 * launches it. From then on animate adds up time, has aim fix both ends, and hands the eased share
 * to show and to the named operations. Those operations may stop this motion or start another on
 * the same component, so isRunning_ and launches_ are checked again after them. Both ends are kept
 * as four doubles whatever the kind, while follow works without a component and keeps no state.
 */
#include "engine/scene/motion.h"
#include "engine/core/world.h"
#include "engine/view/widget.h"
#include <algorithm>

namespace engine {
FIELDS(Motion)

bool AnyCase::operator()(std::string_view a, std::string_view b) const {
    // The cast is needed because tolower is undefined for negative values, which a plain char can
    // hold.
    auto low = [](char c) { return std::tolower(static_cast<unsigned char>(c)); };
    return std::ranges::lexicographical_compare(a, b, {}, low, low);
}

// ---- arguments
static const Arg nothing{};
// A missing key gives a shared empty Arg, so callers can ask for its kind without a null test. The
// reference is good only as long as the table is left alone.
static const Arg& find(const MotionTable& table, std::string_view name) {
    auto found = table.find(name);
    return found == table.end() ? nothing : found->second;
}
static bool isNumber(const Arg& a) { return a.kind() == Arg::Whole || a.kind() == Arg::Fraction; }
static GameObject* objectOf(const Arg& a) {
    auto thing = a.kind() == Arg::Thing ? a.thing() : nullptr;
    // A component stands for the object that carries it; anything that is neither component nor
    // object gives null.
    if (auto component = dynamic_cast<Component*>(thing)) return &component->gameObject();
    return dynamic_cast<GameObject*>(thing);
}
// Takes either an index or a name, and falls back for everything else. The names must stand in the
// order of the enum's values: "self" is the second of "World" and "Self", so it gives 1, which is
// Space::Self.
template<class E> static E choice(const Arg& a, std::initializer_list<std::string_view> names, E otherwise) {
    if (a.kind() == Arg::Whole && a.whole() >= 0 && size_t(a.whole()) < names.size()) return E(a.whole());
    if (a.kind() != Arg::Text) return otherwise;
    AnyCase isLess;
    for (auto name = names.begin(); name != names.end(); ++name) {
        // With only a less-than to ask, two words are alike when neither comes before the other.
        if (!isLess(*name, a.text()) && !isLess(a.text(), *name)) return E(name - names.begin());
    }
    return otherwise;
}
const Arg& Motion::argument(std::string_view name) const { return find(table_, name); }
double Motion::number(std::string_view name, double otherwise) const {
    auto& a = argument(name);
    return isNumber(a) ? a.fraction() : otherwise;
}
bool Motion::isOn(std::string_view name) const { return argument(name).isTrue(); }

// A place as the table says it, in the parent's space or the world's; what it leaves out is `otherwise`.
static Vec3 placeIn(const MotionTable& table, std::string_view name, const GameObject& mover, bool isLocal,
                    Vec3 otherwise) {
    auto& a = find(table, name);
    // A place given outright is used as it stands, so it must already be in the space that isLocal
    // names.
    if (a.kind() == Arg::Place) return a.place();
    if (auto object = objectOf(a)) {
        auto there = object->position();
        // The object's position is in the world, so it is brought into the parent's space. Without
        // a parent the two are the same.
        return isLocal && mover.parent() ? mover.parent()->toLocal(there) : there;
    }
    for (int32_t i = 0; i < 3; ++i) {
        // Each letter is a key of its own, and a missing one keeps its coordinate: with only "y"
        // at 25, (50, 5, 0) becomes (50, 25, 0).
        auto& one = find(table, std::string_view("xyz").substr(size_t(i), 1));
        if (isNumber(one)) otherwise[i] = float(one.fraction());
    }
    return otherwise;
}

// ---- starting
Motion& Motion::moveTo(GameObject& o, MotionTable t) { return begin(o, Kind::Move, Way::To, std::move(t)); }
Motion& Motion::moveFrom(GameObject& o, MotionTable t) { return begin(o, Kind::Move, Way::From, std::move(t)); }
Motion& Motion::moveBy(GameObject& o, MotionTable t) { return begin(o, Kind::Move, Way::By, std::move(t)); }
Motion& Motion::scaleTo(GameObject& o, MotionTable t) { return begin(o, Kind::Scale, Way::To, std::move(t)); }
Motion& Motion::scaleFrom(GameObject& o, MotionTable t) { return begin(o, Kind::Scale, Way::From, std::move(t)); }
Motion& Motion::rotateBy(GameObject& o, MotionTable t) { return begin(o, Kind::Rotate, Way::By, std::move(t)); }
Motion& Motion::value(GameObject& o, MotionTable t) { return begin(o, Kind::Value, Way::To, std::move(t)); }

Motion& Motion::begin(GameObject& object, Kind kind, Way way, MotionTable table) {
    // Stopping comes before the search below, so the component that was just stopped can be taken
    // again at once.
    if (kind != Kind::Value) stop(object, kind);
    Motion* motion = nullptr;
    for (auto c : object.components()) { // one that is through is used again
        auto idle = dynamic_cast<Motion*>(c);
        // A component that is about to be destroyed is passed over, as the new motion would go
        // with it.
        if (idle && !idle->isRunning_ && !idle->isDoomed()) motion = idle;
    }
    if (!motion) motion = &object.add<Motion>();
    motion->table_ = std::move(table);
    motion->kind_ = kind;
    motion->way_ = way;
    motion->launch();
    return *motion;
}
void Motion::launch() {
    loop_ = choice(argument("looptype"), {"none", "loop", "pingPong"}, Loop::none);
    ease_ = Ease::OutExpo;
    auto& ease = argument("easetype");
    if (ease.kind() == Arg::Text)
        easeNamed(ease.text(), ease_);
    else if (ease.kind() == Arg::Whole)
        ease_ = Ease(ease.whole());
    delay_ = number("delay", 0);
    passed_ = 0;
    // Keeps animate from counting the frame of the launch, whichever of the two comes first in it.
    since_ = world().clock.frame;
    // Tells animate that an operation it called has launched this same component anew.
    ++launches_;
    isRunning_ = true;
    isLaunched_ = isBackwards_ = false;
    isEnabled(true);
    // The other ways aim when the delay is over, so they start from wherever the object is by
    // then.
    if (way_ != Way::From) return;
    aim(); // it stands at its start while it waits
    show(from_, 0);
}
// Reads the present state as the start and works out the end from it. For From the two change
// places: an object at scale 1 with "scale" 0.5 runs from 0.5 to 1.
void Motion::aim() {
    from_ = present();
    to_ = target(from_);
    if (way_ == Way::From) std::swap(from_, to_);
    path_.clear();
    auto& path = argument("path");
    if (kind_ == Kind::Move && path.kind() == Arg::Items) {
        // The path starts where the object is, so one listed place already makes the two points
        // that alongPath needs. Items that are not places are skipped.
        path_.push_back(Vec3(from_));
        for (auto& point : path.items()) {
            if (point.kind() == Arg::Place) path_.push_back(point.place());
        }
        to_ = Four(path_.back(), 0);
    }
    double speed = number("speed", 0);
    // A positive speed overrides the time: 20 units at a speed of 100 take 0.2 seconds.
    duration_ = speed > 0 ? glm::distance(from_, to_) / speed : number("time", 1);
}
Motion::Four Motion::present() const {
    auto& o = gameObject();
    bool isLocal = isOn("islocal");
    switch (kind_) {
    case Kind::Move: return Four(isLocal ? o.localPosition() : o.position(), 0);
    case Kind::Scale: return Four(o.localScale(), 0);
    case Kind::Rotate: return Four(isLocal ? o.localEulerAngles() : o.eulerAngles(), 0);
    case Kind::Value: break;
    }
    auto& from = argument("from");
    // A number travels in x alone; other values fill the four parts through their colour form.
    return isNumber(from) ? Four(from.fraction(), 0, 0, 0) : Four(from.colour());
}
Motion::Four Motion::target(Four from) const {
    auto& o = gameObject();
    if (way_ == Way::By) {
        auto amount = placeIn(table_, "amount", o, true, {});
        auto& axis = argument("axis");
        if (axis.kind() == Arg::Text && !axis.text().empty()) {
            for (int32_t i = 0; i < 3; ++i) {
                // Only the first letter of the axis counts. With "x", (10, 10, 0) shrinks to (10,
                // 0, 0), and this happens before any turn into the object's own space.
                if (std::tolower(axis.text()[0]) != "xyz"[i]) amount[i] = 0;
            }
        }
        bool isOwn = choice(argument("space"), {"World", "Self"}, Space::Self) == Space::Self;
        // In its own space an object turned 90 degrees about z moves by (0, 10, 0) when the amount
        // is (10, 0, 0).
        if (kind_ == Kind::Move && isOwn) amount = (isOn("islocal") ? o.localRotation() : o.rotation()) * amount;
        return from + Four(amount, 0);
    }
    switch (kind_) {
    // The start fills in for coordinates that the table leaves out, so they do not change.
    case Kind::Move: return Four(placeIn(table_, "position", o, isOn("islocal"), Vec3(from)), 0);
    case Kind::Scale: return Four(placeIn(table_, "scale", o, true, Vec3(from)), 0);
    case Kind::Rotate: // by an amount alone
    case Kind::Value: break;
    }
    auto& to = argument("to");
    return isNumber(to) ? Four(to.fraction(), 0, 0, 0) : Four(to.colour());
}

// ---- running
void Motion::enable() { since_ = world().clock.frame; }
void Motion::animate() {
    auto& clock = world().clock;
    if (!isRunning_ || since_ == clock.frame) return;
    passed_ += isOn("ignoretimescale") ? clock.realDelta : clock.delta;
    if (!isLaunched_) {
        if (passed_ < delay_) return;
        // What the frame ran beyond the delay goes to the motion: with a delay of 0.25 and frames
        // of 0.1, the third frame starts it 0.05 in.
        passed_ -= delay_;
        isLaunched_ = true;
        if (way_ != Way::From) aim();
        auto run = launches_;
        callFor("onstart")();
        if (!isRunning_ || launches_ != run) return; // its start stopped it or began another
    }
    bool isOver = passed_ + 1e-6 >= duration_; // sums of frames are a little short of round times
    // A duration of 0 is over at once, so it never gets to the division.
    double part = isOver ? 1 : passed_ / duration_;
    // On the way back the share is mirrored before easing: a quarter of the way into the round,
    // the curve is read at 0.75.
    double f = double(eased(ease_, float(isBackwards_ ? 1 - part : part)));
    show(from_ + (to_ - from_) * f, f);
    auto run = launches_;
    callFor("onupdate", kind_ == Kind::Value ? result(f) : Arg())();
    if (!isOver || !isRunning_ || launches_ != run) return;
    // The call is put together while the table is still this round's, and made last of all. By
    // then a finished motion is marked idle, so the operation can start the next one on this
    // component without its state being overwritten afterwards.
    auto complete = callFor("oncomplete"); // which may begin the next one here
    if (loop_ == Loop::none) {
        isRunning_ = false;
        isEnabled(false);
    } else {
        // A round without duration restarts at 0, since fmod by zero gives no number.
        passed_ = duration_ > 0 ? std::fmod(passed_, duration_) : 0;
        isBackwards_ = loop_ == Loop::pingPong && !isBackwards_;
    }
    complete();
}
// A Catmull-Rom curve that gives each stretch between two points an equal share of the time,
// whatever its length. With three points, a part of 0.5 lands exactly on the second. The first and
// last points stand in for neighbours beyond the ends. It needs at least two points, which show
// checks.
Vec3 Motion::alongPath(double part) const { // smooth through all its points
    auto at = [&](ptrdiff_t i) { return path_[size_t(std::clamp<ptrdiff_t>(i, 0, ptrdiff_t(path_.size()) - 1))]; };
    double way = part * double(path_.size() - 1);
    // The cap at the last stretch makes a part of 1 its end (t is 1) and not the start of one that
    // does not exist.
    auto i = std::clamp<ptrdiff_t>(ptrdiff_t(way), 0, ptrdiff_t(path_.size()) - 2);
    auto t = float(way - double(i));
    Vec3 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
    return 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                   (3.0f * b - a - 3.0f * c + d) * t * t * t);
}
static void face(GameObject& o, Vec3 direction) {
    // Without a real movement there is no direction to normalize, and the object keeps its
    // rotation.
    if (glm::length(direction) < 0.0001f) return;
    direction = glm::normalize(direction);
    // Looking straight up or down, the usual up vector would be parallel to the direction and
    // define no rotation.
    auto up = std::abs(direction.y) > 0.999f ? Vec3(0, 0, 1) : Vec3(0, 1, 0);
    o.rotation(glm::quatLookAtLH(direction, up));
}
// A path is followed by the eased part alone; everything else uses the ready value. A Value motion
// changes nothing on the object and is only reported.
void Motion::show(Four value, double part) {
    auto& o = gameObject();
    bool isLocal = isOn("islocal");
    switch (kind_) {
    case Kind::Move: {
        auto place = path_.size() > 1 ? alongPath(part) : Vec3(value);
        auto before = o.position();
        isLocal ? o.localPosition(place) : o.position(place);
        // The direction is the step just made, measured in the world even for a local move.
        if (isOn("orienttopath")) face(o, o.position() - before);
        return;
    }
    case Kind::Scale: return o.localScale(Vec3(value));
    case Kind::Rotate: return isLocal ? o.localEulerAngles(Vec3(value)) : o.eulerAngles(Vec3(value));
    case Kind::Value: return;
    }
}
// The table decides the type of what the operation gets. Whole numbers need both ends whole and
// are cut toward zero: 7 to 0 gives 4 after a third of the way.
Arg Motion::result(double part) const {
    auto value = from_ + (to_ - from_) * part;
    auto& to = argument("to");
    if (to.kind() == Arg::Whole && argument("from").kind() == Arg::Whole) return int64_t(value.x);
    if (isNumber(to)) return value.x;
    if (to.kind() == Arg::Tint) return Colour(value);
    return Vec3(value);
}
// Copies the target, name and value into the returned function, so it still works after the table
// has been replaced. Without an operation it returns one that does nothing.
std::function<void()> Motion::callFor(const std::string& event, Arg value) const {
    auto& operation = argument(event);
    if (operation.kind() != Arg::Text || operation.text().empty()) return [] {};
    auto& chosen = argument(event + "target");
    Ptr<GameObject> target = chosen.kind() == Arg::None ? &gameObject() : objectOf(chosen);
    // Given parameters take the place of the running value, so "onupdateparams" hides what value()
    // has reached.
    if (auto& parameter = argument(event + "params"); parameter.kind() != Arg::None) value = parameter;
    return [target, name = operation.text(), value] {
        // The target may have been destroyed between building the call and making it.
        if (!target) return;
        if (value.kind() == Arg::None)
            target->send(name);
        else
            target->send(name, {value});
    };
}

// Closes a share of the gap that depends on the time passed, not on the number of frames. With a
// "time" of 1, a frame of 0.1 closes 1 - exp(-2), about 86 in 100, and two frames of 0.05 come to
// the same. A time of 0 or less jumps there.
void Motion::follow(GameObject& o, const MotionTable& table) {
    bool isLocal = find(table, "islocal").isTrue();
    auto now = isLocal ? o.localPosition() : o.position();
    auto to = placeIn(table, "position", o, isLocal, now);
    auto& time = find(table, "time");
    double seconds = isNumber(time) ? time.fraction() : 1;
    // It makes up 95 in 100 of the distance in a seventh of that time.
    double part = seconds > 0 ? 1 - std::exp(-world().clock.delta * 20 / seconds) : 1;
    auto next = now + (to - now) * float(part);
    auto before = o.position();
    isLocal ? o.localPosition(next) : o.position(next);
    if (find(table, "orienttopath").isTrue()) face(o, o.position() - before);
}

// ---- stopping
template<class F> void Motion::stopWhere(GameObject& object, F which) {
    // The components stay on the object, disabled, for begin to take up again.
    for (auto c : object.components()) {
        auto motion = dynamic_cast<Motion*>(c);
        if (!motion || !motion->isRunning_ || !which(*motion)) continue;
        motion->isRunning_ = false;
        motion->isEnabled(false);
    }
}
void Motion::stop(GameObject& object) {
    stopWhere(object, [](auto&) { return true; });
}
void Motion::stop(GameObject& object, Kind kind) {
    stopWhere(object, [=](auto& motion) { return motion.kind_ == kind; });
}
void Motion::stop(GameObject& object, std::string_view name) {
    stopWhere(object, [=](auto& motion) {
        auto& own = motion.argument("name");
        // Unlike keys and easing words, this name must match in upper and lower case.
        return own.kind() == Arg::Text && own.text() == name;
    });
}
bool Motion::isRunning(const GameObject& object) {
    return std::ranges::any_of(object.components(), [](auto c) {
        auto motion = dynamic_cast<Motion*>(c);
        // A motion that still waits out its delay counts as running.
        return motion && motion->isRunning_;
    });
}
bool Motion::isRunning(const GameObject& object, Kind kind) {
    return std::ranges::any_of(object.components(), [=](auto c) {
        auto motion = dynamic_cast<Motion*>(c);
        return motion && motion->isRunning_ && motion->kind_ == kind;
    });
}
}
