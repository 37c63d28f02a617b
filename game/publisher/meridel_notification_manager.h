#pragma once
// Reminders that the device shows while the game is away: points are full, servants have rested. They are planned when
// it goes to the background and taken back when it returns.
#include "game/common/base_mono_behaviour.h"

namespace game {
class MeridelNotificationManager : public SingletonMonoBehaviour<MeridelNotificationManager> {
public:
    static void Initialize() {} // remote messages are not this game's
    static void SetRemotePushState(bool) {}
    bool InitNotificator(); // the device can remind
    void OnApplicationPause(bool isPause);
    void appPause(bool isPaused) override { OnApplicationPause(isPaused); }
    COMPONENT(MeridelNotificationManager)

private:
    static inline bool isSend = false;
};

// Hands reminders to the device.
struct AndroidNotificationSender {
    static void SendNotification(const std::string& title, const std::string& text, int64_t delaySeconds,
                                 const std::string& smallIcon, const std::string& largeIcon = {});
    static void ClearAllNotification();
};
}
