#pragma once
// Reads in every journey what the player sees before he touches something, and what is shown in a picture: words that
// rest can be read. None lie over other words, reach beyond the screen, are cut, or shrunk until nobody can read them.
//
// Words count where their letters are drawn, not by their widgets' boxes, and only where nothing opaque lies in front.
#include "engine/view/label.h"
#include <map>
#include <set>

namespace journeys {
using namespace engine;

class WordsWatch {
public:
    void look(); // again and again while the player looks: what stands where it stood before is judged

private:
    struct Rest {
        Vec3 place;
        size_t length = 0;
        bool isStill = false;
        bool isLike(const Rest& o) const { return length == o.length && glm::distance(place, o.place) < 0.5f; }
    };
    void judge(const std::set<const Label*>& fresh);
    void tell(const Label& label, const std::string& fault); // once
    std::map<Label*, Rest> resting;
    std::set<std::tuple<const Label*, size_t, int32_t, int32_t>> judged; // which words, by their length, and where
    std::set<std::string> told;
    double next = 0;
};
}
