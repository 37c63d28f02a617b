#pragma once
// Looks on in every journey: words that have come to rest can be read. None lie over other words, reach beyond the
// screen, or are shrunk until nobody can read them.
//
// Words count where their letters are drawn, not by their widgets' boxes, and only where nothing opaque lies in front.
#include "engine/view/label.h"
#include <map>
#include <set>

namespace journeys {
using namespace engine;

class WordsWatch {
public:
    void look(); // after each frame

private:
    struct Rest {
        Vec3 place;
        size_t length = 0;
        int32_t looks = 0;
        bool isLike(const Rest& o) const { return length == o.length && glm::distance(place, o.place) < 0.5f; }
    };
    void judge() const;
    void tell(const Label& label, const std::string& fault) const; // once
    std::map<const Label*, Rest> resting;
    std::set<std::pair<const Label*, size_t>> judged; // which words, by their length
    mutable std::set<std::string> told;
    double next = 0;
};
}
