/*
 * Replaces the device's native plugin for the life of an object: the constructor stores a number
 * and registers a plugin that answers whatever is called with it.
 */
#pragma once
#include "engine/device/native_class.h"
#include "game/common/settings.h"

namespace game {
// The device tells this many free bytes as long as one exists.
class TestDisk {
public:
    explicit TestDisk(int64_t free) {
        freeBytes = free;
        provide(std::make_unique<Plugin>());
    }
    ~TestDisk() { provide(nullptr); }
    // Static, because the plugin reads it without knowing its owner; so keep one instance at a
    // time.
    static inline int64_t freeBytes = 0;

private:
    struct Plugin : engine::NativeClass {
        engine::Value call(std::string_view, const Arguments&) override { return freeBytes; }
    };
    static void provide(std::unique_ptr<engine::NativeClass> plugin) {
        engine::NativeClass::provide(settings::text("app.pluginPackage") + ".CommonServicePlugin", std::move(plugin));
    }
};
}
