/*
 * Checks reminders against the device's own list of notices: one per key, cancelled singly or all
 * together.
 */
#include "engine/core/world.h"
#include "engine/device/device.h"
#include "game/common/ui/notification_plugin_script.h"
#include <gtest/gtest.h>

using namespace game;

TEST(NotificationPluginScript, AKeyHasOneReminder) {
    // A fixed date makes the times predictable: 60 seconds from here is 1060.
    engine::world().clock.date(1000);
    auto pending = [] {
        std::string all;
        for (auto& [number, notice] : engine::Device::get().notices())
            all += notice.text + "@" + std::to_string(notice.at) + " ";
        return all;
    };
    NotificationPluginScript::SetLocalNotification(60, "first", "ap");
    NotificationPluginScript::SetLocalNotification(30, "raid", "rp");
    NotificationPluginScript::SetLocalNotification(90, "second", "ap");
    // "second" took the place of "first" under the same key; "raid" has its own and stays.
    EXPECT_EQ(pending(), "raid@1030 second@1090 ");
    NotificationPluginScript::ClearLocalNotification("nothing");
    NotificationPluginScript::ClearLocalNotification("ap");
    EXPECT_EQ(pending(), "raid@1030 ");
    NotificationPluginScript::ClearAll();
    EXPECT_EQ(pending(), "");
}
