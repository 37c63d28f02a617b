#pragma once
// What must happen however a chain of steps ends: it runs when the last holder lets go, also when a step fails. Nobody
// could catch what fails there, so it is reported.
#include "engine/core/world.h"
#include <functional>
#include <memory>

namespace game {
inline std::shared_ptr<void> atLast(std::function<void()> end) {
    return {nullptr, [end = std::move(end)](void*) {
                try {
                    end();
                } catch (...) {
                    engine::world().report(nullptr, "at last", std::current_exception());
                }
            }};
}
}
