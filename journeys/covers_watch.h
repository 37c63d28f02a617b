#pragma once
// Looks on in every journey, whenever the finger goes down: nothing is drawn over a button that still takes taps.
//
// A button counts as covered when pictures outside its own window leave less than 70 % of it to be seen, or when the
// player is asked to tap anywhere.
#include <map>
#include <set>
#include <string>

namespace journeys {
class CoversWatch {
public:
    void look(); // after each frame

private:
    struct Fault {
        std::string text;
        float place = 0; // of both: what still moves or fades isn't judged
        bool operator==(const Fault&) const = default;
    };
    using Faults = std::map<std::string, Fault>; // by the button's path
    static Faults find();
    Faults before; // in the last frame
    std::set<std::string> told;
    bool wasTouched = false;
};
}
