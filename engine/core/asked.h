#pragma once
// What is looked up by name, and whether it was there. What is missing keeps nobody from playing, so nobody would
// notice it: journeys write down what was asked for, and ./check tells what none of them ever got. Else nobody listens.
#include <string_view>

namespace engine {
extern void (*onAsked)(std::string_view kind, std::string_view name, bool isThere); // on any thread
// Gives `found` back.
template<class T> T asked(std::string_view kind, std::string_view name, T found) {
    if (onAsked) onAsked(kind, name, bool(found));
    return found;
}
}
