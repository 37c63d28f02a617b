/*
 * Keeps a value from 0 to 1 and lays out the widgets that show it. A new value enters through
 * value(), which calls the virtual forceUpdate() to move the parts and then runs onChange unless
 * it is told to be quiet. Sliders also go the other way: touches on the track or thumb reach
 * OnPress() and OnDrag(), valueAt() turns the place into a value, and value() takes it from there.
 * Lengths and places are measured against track(), so build() has to find or make the parts first.
 */
#include "engine/view/bars.h"
#include "engine/view/affine.h"
#include "engine/view/camera.h"
#include "engine/view/collider.h"
#include "engine/view/pointer.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"

namespace engine {
FIELDS(ProgressBar, foreground, background, thumb, value_, steps_, fillDirection_)
FIELDS(Slider)
CALLABLE(Slider, OnPress, OnDrag, OnKey)
FIELDS(ScrollBar, barSize_)

// Parts that the layout names "Foreground", "Background" and "Thumb" need no field.
GameObject& ProgressBar::build() {
    auto& o = gameObject();
    auto part = [&](const char* name) {
        auto child = o.child(name);
        return child ? child->get<Widget>() : nullptr;
    };
    // A field that is set already wins over a part found by name.
    if (!foreground) foreground = part("Foreground");
    if (!background) background = part("Background");
    if (!thumb) thumb = o.child("Thumb");
    if (foreground || background || o.get<Widget>()) return o;
    if (o.size == Vec2()) o.size = {240, 16}; // nothing to look at: a plain one
    // The background gets depth 0 and the foreground depth 1, so the fill lies in front.
    for (bool isFront : {false, true}) {
        auto& child = o.addChild(isFront ? "Foreground" : "Background");
        child.size = o.size;
        auto& sprite = child.add<Sprite>();
        sprite.spriteName(isFront ? "gauge_fill" : "gauge");
        sprite.depth(isFront);
        if (isFront) sprite.form(Sprite::Form::Filled);
        (isFront ? foreground : background) = &sprite;
    }
    return o;
}

float ProgressBar::value() const {
    // value_ keeps what was set and is rounded on reading: with 5 steps, 0.6 gives round(2.4) / 4
    // = 0.5.
    return steps_ > 1 ? std::round(value_ * float(steps_ - 1)) / float(steps_ - 1) : value_;
}
void ProgressBar::value(float v, bool isQuiet) {
    // NaN and infinities become 0; clamp alone would let NaN through.
    v = std::isfinite(v) ? std::clamp(v, 0.0f, 1.0f) : 0;
    float before = value();
    value_ = v;
    // Compares rounded values: with 5 steps, going from 0.5 to 0.6 is stored, but moves nothing
    // and runs no callback.
    if (value() == before) return;
    forceUpdate();
    if (isQuiet) return;
    onChange.run();
}
void ProgressBar::fillDirection(FillDirection d) {
    fillDirection_ = d;
    forceUpdate();
}
// May be null when the bar has no widget at all, so callers check it.
Widget* ProgressBar::track() const {
    return background ? background.get() : foreground ? foreground.get() : get<Widget>();
}

float ProgressBar::alpha() const {
    if (foreground) return foreground->alpha();
    if (background) return background->alpha();
    auto own = get<Widget>();
    return own ? own->alpha() : 1;
}
void ProgressBar::alpha(float a) {
    for (auto part : {foreground.get(), background.get(), thumb ? thumb->get<Widget>() : nullptr}) {
        if (!part) continue;
        part->alpha(a);
        // A bar faded to nothing must not catch touches; a visible alpha turns the collider on
        // again.
        if (auto collider = part->get<Collider>()) collider->isEnabled(a > 0.001f);
    }
}

void ProgressBar::forceUpdate() {
    float part = value(), shown = isInverted() ? 1 - part : part;
    int32_t axis = isHorizontal() ? 0 : 1;
    if (foreground) {
        auto sprite = dynamic_cast<Sprite*>(foreground.get());
        if (sprite && track() == sprite) sprite->form(Sprite::Form::Filled); // nothing behind it tells the whole length
        if (sprite && sprite->form() == Sprite::Form::Filled) {
            sprite->fillDirection(axis ? Sprite::Fill::Vertical : Sprite::Fill::Horizontal);
            sprite->isFillInverted(isInverted());
            // Takes the plain part, not `shown`: the sprite is told separately that it fills from
            // the other end.
            sprite->fillAmount(part);
        } else if (auto track = this->track(); track && track != foreground.get()) { // it grows over the background
            // The foreground shrinks and moves so that its starting edge stays on the track's.
            // With a length of 200 and a part of 0.25 it is 50 long and its middle lies 200 *
            // -0.75 / 2 = -75 from the track's, covering -100 to -50; inverted it is +75. Both
            // local positions are used as if in one space, so the two parts need a common parent.
            auto whole = track->size(), size = foreground->size();
            size[axis] = whole[axis] * part;
            auto at = foreground->gameObject().localPosition(), middle = track->gameObject().localPosition();
            foreground->size(size);
            at[axis] = middle[axis] + track->area().center()[axis] +
                       whole[axis] * (part - 1) / 2 * (isInverted() ? -1.0f : 1.0f) - foreground->area().center()[axis];
            foreground->gameObject().localPosition(at);
        }
    }
    auto track = this->track();
    if (!thumb || !track) return;
    auto corners = track->worldCorners();
    // Corner 0 is the start of both axes, 3 lies along the horizontal one and 1 along the
    // vertical. `shown` is already inverted, so the way is measured from corner 0 in either
    // direction; `across` then brings the thumb to the middle of the bar's thickness.
    auto along = glm::mix(corners[0], axis ? corners[1] : corners[3], shown);
    auto across = axis ? (corners[3] - corners[0]) / 2.0f : (corners[1] - corners[0]) / 2.0f;
    auto parent = thumb->parent();
    auto place = parent ? Affine::of(*parent).inverse().point(along + across) : along + across;
    thumb->localPosition({place.x, place.y, thumb->localPosition().z});
}

float ProgressBar::valueAt(Vec2 pixels) const {
    auto track = this->track();
    if (!track) return value();
    auto& o = track->gameObject();
    // Works in the track's own space, so its turn and scale don't matter. With a track from -100
    // to 100, a touch at -50 gives 0.25, or 0.75 when inverted; touches beyond the ends give 0 or
    // 1.
    auto p = Affine::of(o).inverse().point(Pointer::worldPoint(pixels, o));
    auto a = track->area();
    float part =
        isHorizontal() ? (p.x - a.left) / std::max(a.width(), 1.0f) : (p.y - a.bottom) / std::max(a.height(), 1.0f);
    return std::clamp(isInverted() ? 1 - part : part, 0.0f, 1.0f);
}

// ---- sliders
GameObject& Slider::build() {
    auto& home = ProgressBar::build();
    auto track = this->track();
    auto& o = track ? track->gameObject() : home;
    // A collider on the slider's own object is enough; without one, the track has to catch the
    // touches.
    if (!gameObject().get<Collider>()) o.ensure<Collider>();
    return home;
}
void Slider::start() { // its parts take touches for it
    auto hear = [this](GameObject& o, bool isThumb) {
        if (&o == &gameObject()) return;
        auto& listener = PointerListener::on(o);
        listener.onPress = whileAlive([this, isThumb](bool isPressed) {
            // Set before OnPress(), which already uses it. A thumb with its middle at 300, touched
            // at 310, gives -10, so it doesn't jump to the finger. On the track the grip is zero
            // and the value goes straight to the finger.
            grip_ = {};
            if (isPressed && isThumb && thumb)
                grip_ =
                    Vec2(Camera::of(thumb->layer()).worldToScreen(thumb->position())) - Pointer::lastTouchPosition();
            OnPress(isPressed);
        });
        listener.onDrag = whileAlive([this](Vec2 delta) { OnDrag(delta); });
        if (Ptr<ScrollView> list = gameObject().getAbove<ScrollView>()) // the wheel turns the list in which it stands
            listener.onScroll = [list](float steps) {
                if (list) list->scroll(steps);
            };
    };
    if (auto track = this->track()) hear(track->gameObject(), false);
    if (thumb && thumb->get<Collider>()) hear(*thumb, true);
}
void Slider::follow(Vec2 offset) { value(valueAt(Pointer::lastTouchPosition() + offset)); }
void Slider::OnPress(bool isPressed) {
    if (!isLive() || Pointer::scheme() == Pointer::Scheme::Controller) return;
    if (!isPressed)
        onDragFinished.run();
    else if (!Pointer::current().choosesNothing) // else it moves only with the finger
        follow(grip_);
}
// The delta is ignored: the value is worked out anew from the finger's place, so no rounding adds
// up.
void Slider::OnDrag(Vec2) {
    if (isLive() && Pointer::scheme() != Pointer::Scheme::Controller) follow(grip_);
}
void Slider::OnKey(Key key) {
    if (!isLive()) return;
    // One step with 5 steps is 0.25; without steps a key moves by an eighth. Going past an end is
    // clamped in value().
    float step = steps_ > 1 ? 1 / float(steps_ - 1) : 0.125f;
    Key more = isHorizontal() ? Key::Right : Key::Up, less = isHorizontal() ? Key::Left : Key::Down;
    if (isInverted()) std::swap(more, less);
    if (key == more) value(value() + step);
    if (key == less) value(value() - step);
}

// ---- scroll bars: the foreground is as long as what is seen
void ScrollBar::barSize(float size) {
    size = std::clamp(size, 0.0f, 1.0f);
    if (size == barSize_) return;
    barSize_ = size;
    forceUpdate();
}
void ScrollBar::forceUpdate() {
    auto track = this->track();
    // Without a separate track there is nothing to slide along, so the plain bar's way of filling
    // is used.
    if (!foreground || !track || track == foreground.get()) return ProgressBar::forceUpdate();
    int32_t axis = isHorizontal() ? 0 : 1;
    auto whole = track->size(), size = foreground->size();
    // At least 24 units long so that it can still be gripped, but never longer than the track.
    size[axis] = std::max(whole[axis] * barSize_, std::min(24.0f, whole[axis]));
    foreground->size(size);
    // The value moves the bar through the free length alone. With a track of 200 and a bar of 24,
    // 176 are free: value 0 puts the middle at -88, value 1 at +88, and the bar's ends just meet
    // the track's.
    float free = whole[axis] - size[axis], part = isInverted() ? 1 - value() : value();
    auto at = foreground->gameObject().localPosition(), middle = track->gameObject().localPosition();
    at[axis] = middle[axis] + track->area().center()[axis] + free * (part - 0.5f) - foreground->area().center()[axis];
    foreground->gameObject().localPosition(at);
}
}
