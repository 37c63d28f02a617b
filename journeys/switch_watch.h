#pragma once
// Looks on in every journey, whenever the finger goes down in the hub's first list: what screens switch for the whole
// game is at rest again, whatever way led back there. A new switch of that kind is a line in the .cpp.
#include <set>
#include <string>

namespace journeys {
class SwitchWatch {
public:
    void look(); // after each frame

private:
    std::set<std::string> told;
    bool wasTouched = false;
};
}
