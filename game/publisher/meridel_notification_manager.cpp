/*
 * Plans up to three local reminders when the application pauses and withdraws them when it
 * resumes. OnApplicationPause gathers one row per reminder from the player's options and recovery
 * times, drops those that are switched off or already due, and hands the others to
 * AndroidNotificationSender, which turns a delay into a point in time. A static flag remembers
 * that a pause came before, so a resume without one withdraws nothing.
 */
#include "game/publisher/meridel_notification_manager.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "game/common/option_manager.h"
#include "game/common/settings.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/net/network_manager.h"
#include "game/userdata/event_reward_save_data.h"
#include "game/userdata/user_event_servant_fatigue.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(MeridelNotificationManager)

bool MeridelNotificationManager::InitNotificator() { return true; }

void MeridelNotificationManager::OnApplicationPause(bool isPause) {
    if (!isPause) {
        // Reading and resetting the flag in one step means that a second resume in a row cancels
        // nothing.
        if (std::exchange(isSend, false)) AndroidNotificationSender::ClearAllNotification();
        return;
    }
    isSend = true;
    // The login is tested first, since the player's record is asked for only when there is one.
    // Without it the pause plans nothing, though the flag is already set.
    auto player = NetworkManager::IsLogin() ? UserGameMaster::getSelfUserGame() : nullptr;
    if (!player) return;
    struct Reminder {
        bool isOn;
        int64_t delay; // seconds
        const char* message;
    };
    bool isRaidOpen = table<EventMaster>().IsBPNotification(player->rpRecoverAt);
    Reminder reminders[] = {
        {OptionManager::GetLocalNotiffication(), player->getActAllRecoverTime(), "NOTIFICATION_AP_RECOVER_MESSAGE"},
        {OptionManager::GetRaidNotiffication() && isRaidOpen, player->getRpAllRecoverTime(),
         "NOTIFICATION_RP_RECOVER_MESSAGE"},
        {EventRewardSaveData::GetFatigueNotiffication(),
         table<UserEventServantFatigueMaster>().GetFatigueAllRecoverTime(), "NOTIFICATION_FATIGUE_RECOVER_MESSAGE"},
    };
    for (auto& reminder : reminders) {
        if (!reminder.isOn || reminder.delay <= 0 || !InitNotificator()) continue;
        log::info(std::string("a reminder in ") + std::to_string(reminder.delay) + " s: " + reminder.message);
        AndroidNotificationSender::SendNotification(settings::text("app.name"), text(reminder.message), reminder.delay,
                                                    "notification_icon");
    }
}

void AndroidNotificationSender::SendNotification(const std::string& title, const std::string& text,
                                                 int64_t delaySeconds, const std::string&, const std::string&) {
    // The device takes an absolute time: with the clock at 1000 and a delay of 600 the notice is
    // due at 1600. Both icon names are ignored.
    engine::Device::get().schedule({title, text, world().clock.date() + delaySeconds});
}
void AndroidNotificationSender::ClearAllNotification() { engine::Device::get().cancelNotices(); }
}
