#pragma once
// Reminders that the device shows later, each under a key: a key has at most one. After a new start of the game only
// ClearAll() reaches the older ones.
#include <cstdint>
#include <string>

namespace game {
struct NotificationPluginScript {
    static void SetLocalNotification(int32_t interval, const std::string& message, const std::string& key); // seconds
    static void ClearLocalNotification(const std::string& key);
    static void ClearAll(); // of the whole game
};
}
