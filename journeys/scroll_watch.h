#pragma once
// Looks on in every journey: a list rests where its content reaches, and follows the finger wherever it goes down.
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
    void lookAt(const ScrollView& view);
    void tell(const GameObject& object, const std::string& fault); // once
    std::map<const ScrollView*, Rest> resting;
    std::set<std::string> told;
    int32_t frames = 0;
};
}
