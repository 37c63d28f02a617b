/*
 * Moves the time of the current state, writes the values of its clip's tracks to objects, and
 * sends the marks passed on the way. In animate(), advance() steps the time, gathers the marks and
 * shows the pose; only then are the marks sent. pose() binds the tracks to their targets anew when
 * the current clip is not the bound one. current_ points into states_, where unique_ptr keeps each
 * state in place while more are added.
 */
#include "engine/scene/clip_player.h"
#include "engine/core/world.h"
#include "engine/scene/tween.h"
#include "engine/view/renderer.h"
#include "engine/view/widget.h"
#include <algorithm>

namespace engine {
FIELDS(ClipPlayer, clip_, playsAutomatically)
FIELDS(SimpleClipPlayer)

// ---- states
WrapMode ClipPlayer::State::actualWrapMode() const {
    auto mode = wrapMode == WrapMode::Default && clip ? clip->wrapMode : wrapMode;
    return mode == WrapMode::Default ? WrapMode::Once : mode;
}
ClipPlayer::State* ClipPlayer::state(std::string_view name) {
    auto found = std::ranges::find_if(states_, [=](auto& s) { return s->name == name; });
    return found == states_.end() ? nullptr : found->get();
}
Clip* ClipPlayer::clip() const {
    for (auto& state : states_) {
        if (clip_.empty() || state->name == clip_) return state->clip;
    }
    return nullptr;
}
void ClipPlayer::clip(Ptr<Clip> clip) {
    if (!clip) {
        // As long as no state has this name, clip() and play() find nothing; an empty name would
        // pick the first state instead.
        clip_ = "none";
        return;
    }
    auto found = std::ranges::find_if(states_, [&](auto& s) { return s->clip.get() == clip.get(); });
    if (found != states_.end()) {
        clip_ = (*found)->name;
    } else {
        addClip(clip);
        clip_ = states_.back()->name;
    }
}
void ClipPlayer::addClip(Ptr<Clip> clip, std::string name) {
    if (!clip) return;
    if (name.empty()) name = clip->name();
    auto known = state(name);
    if (!known) {
        known = states_.emplace_back(std::make_unique<State>()).get();
        known->name = std::move(name);
    }
    // A state that was known keeps its time, speed and wrap mode, and pose() binds the new clip
    // when it shows it.
    known->clip = clip;
}
void ClipPlayer::copied(const Component& original) {
    for (auto& state : static_cast<const ClipPlayer&>(original).states_) {
        if (!state->clip) continue; // it was destroyed
        addClip(state->clip, state->name);
        states_.back()->speed = state->speed;
        states_.back()->wrapMode = state->wrapMode;
    }
}

// ---- playing
bool ClipPlayer::play(std::string_view name) {
    if (name.empty()) {
        auto standard = std::ranges::find_if(states_, [&](auto& s) { return clip_.empty() || s->name == clip_; });
        if (standard == states_.end()) return false;
        name = (*standard)->name;
    }
    auto next = state(name);
    if (!next || !next->clip) return false;
    // This puts the other state back to 0, so it begins anew when it is played next.
    if (current_ && current_ != next) stop();
    current_ = next;
    since_ = world().clock.frame;
    bool isForward = next->speed >= 0;
    // A stopped state stands at 0, but backwards it has to begin at the end: at speed -1 a clip of
    // 0.4 s starts at 0.4, also when it loops.
    if (!next->isPlaying && !isForward && next->time <= 0) next->time = next->length();
    if (!next->isLooping() && (isForward ? next->time >= next->length() : next->time <= 0))
        next->time = isForward ? 0 : next->length();
    next->isPlaying = true;
    sample();
    return true;
}
void ClipPlayer::stop() {
    if (current_) stop(current_->name);
}
void ClipPlayer::stop(std::string_view name) {
    if (auto s = state(name)) {
        // Nothing is shown here and current_ stays set, so sample() after stop() shows the pose of
        // the start.
        s->isPlaying = false;
        s->time = 0;
    }
}
bool ClipPlayer::isPlaying() const { return current_ && current_->isPlaying; }
bool ClipPlayer::isPlaying(std::string_view name) const { return isPlaying() && current_->name == name; }
ClipPlayer::State* ClipPlayer::current() { return current_; }

void ClipPlayer::enable() {
    // The frame in which the player is enabled doesn't move the time; a state that was playing
    // goes on from where it stood.
    since_ = world().clock.frame;
    if (playsAutomatically && !clip_.empty() && !isPlaying()) play();
}
void ClipPlayer::animate() {
    if (!isPlaying() || !current_->clip) return;
    auto& clock = world().clock;
    auto due = since_ == clock.frame ? std::vector<Clip::Mark>() : advance(*current_, float(clock.delta));
    for (auto& mark : due) { // they may play another clip, or destroy the player
        try {
            gameObject().send(mark.operation, mark.arguments);
        } catch (...) {
            world().report(this, mark.operation, std::current_exception());
        }
    }
}

// The marks that come by between two moments, in their order. Time goes on where the clip begins again.
static std::vector<Clip::Mark> marksBetween(const Clip& clip, float from, float to, WrapMode mode) {
    std::vector<std::pair<float, const Clip::Mark*>> moments;
    auto add = [&](float at, const Clip::Mark& mark) {
        // The start of a step counts and its end doesn't, so steps that follow each other find a
        // mark once: one at 0.1 is not in 0 to 0.1 but in 0.1 to 0.2.
        if (from <= to ? from <= at && at < to : to < at && at <= from) moments.emplace_back(at, &mark);
    };
    bool isSwinging = mode == WrapMode::PingPong;
    float round = (isSwinging ? clip.length * 2 : clip.length) * (from <= to ? 1.0f : -1.0f);
    // A step may cross into the next round, so the marks are tried once more, one round on. In a
    // Loop of 0.4 s, a step from 0.35 to 0.45 finds the mark at 0 as 0.4.
    for (float shift : {0.0f, round}) {
        if (shift != 0 && !isSwinging && mode != WrapMode::Loop) break;
        for (auto& mark : clip.marks) {
            add(mark.time + shift, mark);
            // The way back passes a mark again, mirrored: with length 0.2, one at 0.05 comes at
            // 0.05 and 0.35. At the two ends both ways meet, so a mark there gets no second
            // moment.
            bool hasWayBack = isSwinging && mark.time > 0 && mark.time < clip.length;
            if (hasWayBack) add(clip.length * 2 - mark.time + shift, mark);
        }
    }
    std::ranges::stable_sort(moments,
                             [=](auto& a, auto& b) { return from <= to ? a.first < b.first : a.first > b.first; });
    std::vector<Clip::Mark> marks; // copies: what they call may take the clip away
    for (auto& [at, mark] : moments) marks.push_back(*mark);
    return marks;
}
std::vector<Clip::Mark> ClipPlayer::advance(State& s, float seconds) {
    constexpr float Short = 1e-5f; // sums of frames are a little short of round times
    float from = s.time, to = from + seconds * s.speed, length = s.length();
    auto mode = s.actualWrapMode();
    bool isOver = false, isForward = s.speed > 0;
    if (s.isLooping()) {
        float round = mode == WrapMode::PingPong ? length * 2 : length;
        // Only the stored time is wrapped; marksBetween() needs the unwrapped one to see the seam.
        // With a round of 0.4, 0.45 becomes 0.05 and -0.1 becomes 0.3, while exactly 0.4 stays and
        // shows the last pose.
        s.time = to;
        if (round <= 0)
            s.time = 0;
        else if (to > round || to < 0)
            s.time = to - round * std::floor(to / round);
    } else {
        // At speed 0 nothing ends, so whoever sets the time by hand keeps the clip playing.
        isOver = s.speed != 0 && (isForward ? to >= length - Short : to <= Short);
        if (isOver) to = isForward ? std::nextafter(length, length + 1) : -Short; // a mark at the very end counts
        // With from and to equal no mark is found; otherwise one at the end would be called again
        // in each frame that the clip is held.
        if (isOver && mode == WrapMode::ClampForever && from == (isForward ? length : 0)) to = from; // was there before
        s.time = std::clamp(to, 0.0f, length);
    }
    auto due = marksBetween(*s.clip, from, to, mode);
    // Kept because Once puts the time back to 0 below, while its last pose has to stay.
    float shown = s.time;
    if (isOver && mode == WrapMode::Once) {
        s.isPlaying = false;
        s.time = 0;
    }
    pose(shown); // last: showing and hiding objects runs their callbacks
    return due;
}

// ---- poses
void ClipPlayer::sample() {
    if (current_) pose(current_->time);
}
void ClipPlayer::pose(float time) {
    if (!current_->clip) return;
    if (bound_.get() != current_->clip.get()) bind();
    float length = current_->length();
    // Past its length the clip runs backwards: with length 0.2, time 0.3 shows the pose of 0.1.
    if (current_->actualWrapMode() == WrapMode::PingPong && time > length) time = length * 2 - time;
    auto clip = bound_;
    // Showing an object may run code that plays another clip here, and then bind() refills
    // targets_. So the loop checks bound_ each time, and the target is copied before use.
    for (size_t i = 0; i < targets_.size() && clip && bound_.get() == clip.get(); ++i) {
        auto target = targets_[i];
        show(target, time);
    }
}
void ClipPlayer::bind() {
    bound_ = current_->clip;
    targets_.clear();
    for (auto& track : bound_->tracks) {
        auto object = track.path.empty() ? &gameObject() : gameObject().child(track.path);
        if (!object) object = gameObject().find(track.path);
        if (!object) continue; // a model may lack a part
        Target target{&track, object, nullptr, nullptr};
        auto dot = track.property.find('.');
        if (dot != std::string::npos) {
            // Component and field are looked up once here, not in each frame. A track that lacks
            // one of them gets no target until the next bind().
            auto type = findType(std::string_view(track.property).substr(0, dot));
            target.component = type ? object->get(*type) : nullptr;
            if (!target.component) continue;
            target.field = target.component->classType().field(std::string_view(track.property).substr(dot + 1));
            if (!target.field) continue;
        }
        targets_.push_back(target);
    }
}
static const std::string& stepAt(const Clip::Track& track, float time) {
    // This is the first key after the time, so the one before it holds; ahead of the first key,
    // the first value holds. The track needs at least one step.
    auto after = std::ranges::upper_bound(track.steps, time, {}, &std::pair<float, std::string>::first);
    return after == track.steps.begin() ? after->second : (after - 1)->second;
}
static void showField(Component& c, const Field& f, const Clip::Track& track, float time, glm::vec4 now) {
    // Fields of the numeric kinds below take their value from the curves; other kinds, and tracks
    // without curves, take the step's text through setField(). Whole numbers are rounded, after a
    // clamp that keeps them within 32 bits.
    bool isNumeric = !track.curves.empty();
    if (isNumeric && f.kind == Kind::Float)
        fieldAt<float>(&c, f) = now.x;
    else if (isNumeric && f.kind == Kind::Int)
        fieldAt<int32_t>(&c, f) = int32_t(std::lround(std::clamp(now.x, -2e9f, 2e9f)));
    else if (isNumeric && f.kind == Kind::Place)
        fieldAt<Vec3>(&c, f) = Vec3(now);
    else if (isNumeric && f.kind == Kind::Pair)
        fieldAt<Vec2>(&c, f) = Vec2(now);
    else if (isNumeric && f.kind == Kind::Tint)
        fieldAt<Colour>(&c, f) = now;
    else
        setField(&c, f, stepAt(track, time));
}
static void showMaterial(GameObject& o, const std::string& name, size_t parts, glm::vec4 now) {
    auto renderer = o.get<Renderer>();
    auto widget = o.get<Widget>();
    auto material = renderer ? renderer->material() : widget ? widget->material() : nullptr;
    if (!material) return;
    parts == 1 ? material->number(name, now.x) : material->vector(name, now);
}
void ClipPlayer::show(const Target& target, float time) {
    if (!target.object) return;
    auto& track = *target.track;
    auto& o = *target.object;
    auto parts = std::min(track.curves.size(), size_t(4));
    glm::vec4 now{};
    for (size_t i = 0; i < parts; ++i) now[int32_t(i)] = track.curves[i].at(time);
    auto over = [&](Vec3 before) { // numbers that the clip doesn't give stay
        for (size_t i = 0; i < std::min(parts, size_t(3)); ++i) before[int32_t(i)] = now[int32_t(i)];
        return before;
    };
    std::string_view what = track.property;
    if (target.field) {
        if (target.component) showField(*target.component, *target.field, track, time, now);
        return;
    }
    // This comes before the check for parts, since a track of true and false has no curves. Steps
    // keep numbers as text too, so "1" works.
    if (what == "active") {
        auto& on = stepAt(track, time);
        return o.isActive(on == "true" || on == "1");
    }
    if (!parts) return;
    if (what == "position") {
        o.localPosition(over(o.localPosition()));
    } else if (what == "x" || what == "y" || what == "z") {
        auto place = o.localPosition();
        place[what[0] - 'x'] = now.x;
        o.localPosition(place);
    } else if (what == "rotation") {
        o.localEulerAngles(parts == 1 ? Vec3(0, 0, now.x) : over(o.localEulerAngles()));
    } else if (what == "scale") {
        o.localScale(parts == 1 ? Vec3(now.x) : over(o.localScale()));
    } else if (what == "size") {
        o.size = Vec2(now);
    } else if (what == "alpha") {
        alphaOf(o, now.x);
    } else if (what == "colour") {
        // Three numbers leave the widget's alpha as it is, so a track of its own can change it.
        if (auto widget = o.get<Widget>()) widget->colour(parts == 4 ? now : Colour(Vec3(now), widget->alpha()));
    } else if (what.starts_with('_')) {
        showMaterial(o, track.property, parts, now);
    }
}
}
