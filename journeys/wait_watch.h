#pragma once
// Looks on in every journey that plays on a slow line: nobody waits without being told. While an answer is on its way
// and nothing can be tapped, LOADING or CONNECTING must soon be seen.
#include <set>
#include <string>

namespace journeys {
class WaitWatch {
public:
    void look();          // after each frame
    static bool isTold(); // something is on its way, and LOADING or CONNECTING says so

private:
    double next = 0, since = 0; // real times: of the next look, and of the last one at which all was well
    std::set<std::string> told;
};
}
