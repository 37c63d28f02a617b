#pragma once
// Tells everybody who has waited for the same thing: tellEach(std::exchange(waiting, {})). Whoever fails is reported,
// and the others hear it all the same.
#include "engine/core/world.h"

namespace engine {
template<class Waiting, class... With> void tellEach(const Waiting& waiting, const With&... with) {
    for (auto& callback : waiting) {
        try {
            if (callback) callback(with...);
        } catch (...) {
            world().report(nullptr, "one of several who waited", std::current_exception());
        }
    }
}
}
