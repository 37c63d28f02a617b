#pragma once
// Asks the device for what an app may not do by itself, and where the player is.
#include "engine/device/device.h"
#include <functional>
#include <string>

namespace engine {
class Component;
}
namespace game {
struct AndroidPermissionManager {
    static bool EnabledRuntimePermission();                                    // the device asks while the game runs
    static bool CheckPermission(const std::string& name);                      // granted
    static bool ShouldShowRequestPermissionRationale(const std::string& name); // he refused it once
};

struct GeoLocation {
    enum class State : int32_t { NOT_STARTED, GETTING_INFO, DISABLED_BY_USER, TIME_OUT, FAILED, SUCEED };
    using Reading = engine::Device::Location; // all zero but after a success
    using Callback = std::function<void(State, const Reading&)>;
    static constexpr int32_t TIME_OUT = 20;  // seconds until the device must be ready
    static constexpr int32_t TEST_COUNT = 3; // readings, of which the steadiest counts

    static void GetLocation(Callback callback, engine::Component& host); // calls back once, while the host lives
};
}
