/*
 * Schedules reminders on the device and keeps the number it returns for each key, so that one can
 * be cancelled by key later. The map lives in memory and starts empty with the program.
 */
#include "game/common/ui/notification_plugin_script.h"
#include "engine/core/world.h"
#include "engine/device/device.h"

namespace game {
static constexpr const char* NotificationChannelId = "CHANNEL_NOTIFICATION_RECOVER";
static constexpr const char* NotificationChannelName = "Valdrune";
static constexpr const char* NotificationTitle = "Valdrune";
static std::map<std::string, int32_t> pending; // the device's numbers by key

void NotificationPluginScript::SetLocalNotification(int32_t interval, const std::string& message,
                                                    const std::string& key) {
    // Must go first: the new number overwrites the old one below, and the earlier reminder could
    // then no longer be cancelled by its key.
    ClearLocalNotification(key);
    auto at = engine::world().clock.date() + interval;
    pending[key] = engine::Device::get().schedule(
        {NotificationTitle, message, at, NotificationChannelId, NotificationChannelName});
}
void NotificationPluginScript::ClearLocalNotification(const std::string& key) {
    auto known = pending.find(key);
    // An unknown key is no error.
    if (known == pending.end()) return;
    engine::Device::get().cancelNotice(known->second);
    pending.erase(known);
}
void NotificationPluginScript::ClearAll() {
    engine::Device::get().cancelNotices();
    pending.clear();
}
}
