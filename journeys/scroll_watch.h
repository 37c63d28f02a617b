#pragma once
// Looks on in every journey: a list rests where its content reaches, stands still there, and follows the finger
// wherever it goes down, on its bar, too.
#include "engine/view/scroll_view.h"
#include <map>
#include <set>

namespace journeys {
using namespace engine;

class ScrollWatch {
public:
    void look(); // after each frame

private:
    struct Rest {
        int32_t looks = 0;
        Vec2 way{};
    };
    struct Swing {
        Vec3 last{}, way{};
        int32_t turns = 0, seen = 0;                               // since it was moved; the last look at it
        int32_t turnsAt(Vec3 place, bool isTouched, int32_t look); // 0 unless it has just turned
    };
    void lookAt(const ScrollView& view);
    void lookAtBar(const ScrollView& view);
    void tell(const GameObject& object, const std::string& fault); // once
    std::map<const ScrollView*, Rest> resting;
    std::map<const ScrollView*, Swing> swing;
    std::map<const ScrollView*, int32_t> covered; // bars, for so many looks
    std::set<std::string> told;
    int32_t frames = 0, looks = 0;
    bool isTouched = false; // since the last look
};
}
