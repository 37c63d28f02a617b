#pragma once
// How a value goes from one end to the other: by a named ease, or by key points that somebody drew.
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace engine {
enum class Ease : int32_t {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack, // goes a little the other way first
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
    Spring
};
float eased(Ease ease, float part);                // 0 gives 0 and 1 gives 1, in between it may overshoot
bool easeNamed(std::string_view name, Ease& ease); // "easeOutBack", "OutBack", "linear": upper and lower case alike

// Between its key points a curve is smooth and never higher or lower than the two next to it, unless they say how steep
// it is there. Before the first and after the last it stays.
class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float slopeBefore = 0, slopeAfter = 0;
        bool hasSlopes = false;
    };
    Curve() = default;
    Curve(std::vector<Key> keys); // in any order

    bool isEmpty() const { return keys_.empty(); }
    std::span<const Key> keys() const { return keys_; }
    float at(float time) const; // 0 for an empty one
    float endTime() const { return keys_.empty() ? 0 : keys_.back().time; }

private:
    std::vector<Key> keys_;
};
}
