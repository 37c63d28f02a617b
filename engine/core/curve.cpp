/*
 * Computes easings and keyed curves. easeNamed() turns a text into an Ease; eased() splits its
 * number into family and way and derives the three ways from the one formula in easedIn(). Both
 * rely on one numbering: families start at 1 with three numbers each, for in, out, and in and out.
 * A Curve works out its slopes when it is built, and at() only reads them.
 */
#include "engine/core/curve.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

namespace engine {
static constexpr float Pi = std::numbers::pi_v<float>;

// Every family is given by its "in" form; "out" is the same backwards, "in and out" one half of each.
enum class Way : uint8_t { In, Out, InOut };
static float easedIn(Ease family, float t) {
    switch (family) {
    case Ease::InSine: return 1 - std::cos(t * Pi / 2);
    case Ease::InQuad: return t * t;
    case Ease::InCubic: return t * t * t;
    case Ease::InQuart: return t * t * t * t;
    case Ease::InQuint: return t * t * t * t * t;
    // exp2(-10) is about 0.001 and not 0, so the start is set by hand.
    case Ease::InExpo: return t <= 0 ? 0 : std::exp2(10 * (t - 1));
    case Ease::InCirc: return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
    case Ease::InBack: return t * t * (2.70158f * t - 1.70158f);
    case Ease::InElastic:
        return t <= 0 || t >= 1 ? t : -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f);
    case Ease::InBounce: {
        // Each piece is a parabola around middle / 2.75. For t = 0.5 the second piece gives 7.5625
        // * 0.0455 * 0.0455 + 0.75 = 0.7656, so the result is 0.2344.
        t = 1 - t;
        if (t < 1 / 2.75f) return 1 - 7.5625f * t * t;
        float middle = t < 2 / 2.75f ? 1.5f : t < 2.5f / 2.75f ? 2.25f : 2.625f;
        float height = t < 2 / 2.75f ? 0.75f : t < 2.5f / 2.75f ? 0.9375f : 0.984375f;
        t -= middle / 2.75f;
        return 1 - (7.5625f * t * t + height);
    }
    default: return t;
    }
}
float eased(Ease ease, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    if (ease == Ease::Spring) {
        float swing = std::sin(t * Pi * (0.2f + 2.5f * t * t * t)) * std::pow(1 - t, 2.2f) + t;
        return swing * (1 + 1.2f * (1 - t));
    }
    // OutQuad is 5: number 4, family 4 / 3 * 3 + 1 = 4, which is InQuad, and way 4 % 3 = 1, which
    // is Out.
    auto number = int32_t(ease) - 1;
    if (number < 0 || ease > Ease::Spring) return t;
    auto family = Ease(number / 3 * 3 + 1);
    switch (Way(number % 3)) {
    case Way::In: return easedIn(family, t);
    case Way::Out: return 1 - easedIn(family, 1 - t);
    case Way::InOut: return t < 0.5f ? easedIn(family, t * 2) / 2 : 1 - easedIn(family, 2 - t * 2) / 2;
    }
    return t;
}
bool easeNamed(std::string_view name, Ease& ease) {
    static constexpr std::string_view families[] = {"sine", "quad", "cubic", "quart",   "quint",
                                                    "expo", "circ", "back",  "elastic", "bounce"};
    std::string plain(name);
    for (auto& c : plain) c = char(std::tolower(static_cast<unsigned char>(c)));
    std::string_view rest = plain;
    if (rest.starts_with("ease")) rest.remove_prefix(4);
    if (rest == "linear" || rest == "spring") {
        ease = rest == "linear" ? Ease::Linear : Ease::Spring;
        return true;
    }
    // "inout" has to be tried before "in", since it starts with it.
    auto way = rest.starts_with("inout") ? Way::InOut : rest.starts_with("out") ? Way::Out : Way::In;
    if (way == Way::In && !rest.starts_with("in")) return false;
    rest.remove_prefix(way == Way::InOut ? 5 : way == Way::Out ? 3 : 2);
    auto family = std::ranges::find(families, rest);
    if (family == std::end(families)) return false;
    ease = Ease(1 + (family - std::begin(families)) * 3 + int32_t(way));
    return true;
}

// ---- curves
static float slope(const Curve::Key& a, const Curve::Key& b) {
    return b.time > a.time ? (b.value - a.value) / (b.time - a.time) : 0;
}
Curve::Curve(std::vector<Key> keys) : keys_(std::move(keys)) {
    std::ranges::stable_sort(keys_, {}, &Key::time);
    for (size_t i = 0; i < keys_.size(); ++i) {
        auto& key = keys_[i];
        if (key.hasSlopes || keys_.size() == 1) continue;
        // An end key has one neighbour and uses that slope for both sides. Between slopes 1 and 3
        // the mean below is 2 * 3 / 4 = 1.5.
        float before = i ? slope(keys_[i - 1], key) : slope(key, keys_[i + 1]);
        float after = i + 1 < keys_.size() ? slope(key, keys_[i + 1]) : before;
        // The harmonic mean keeps the curve between its points; a turning point is flat.
        key.slopeBefore = key.slopeAfter = before * after > 0 ? 2 * before * after / (before + after) : 0;
    }
}
float Curve::at(float time) const {
    if (keys_.empty()) return 0;
    // The first key later than `time`, so span below is above 0. Of two keys at the same time, the
    // one given last counts from that moment on.
    auto after = std::ranges::upper_bound(keys_, time, {}, &Key::time);
    if (after == keys_.begin()) return after->value;
    auto& a = *(after - 1);
    if (after == keys_.end()) return a.value;
    auto& b = *after;
    // A cubic Hermite piece: slopes are per unit of time, so they are multiplied by span to suit
    // t, which runs from 0 to 1.
    float span = b.time - a.time, t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.slopeAfter + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * span * b.slopeBefore;
}
}
