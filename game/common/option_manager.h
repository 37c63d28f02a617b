#pragma once
// The player's options. Some live on this device, five with the server, in the flags of the player's record.
//
// A setter counts at once; SaveData() keeps it for the next start, and tells the server.
#include <cstdint>
#include <functional>

namespace game {
struct OptionManager {
    static void Initialize();

    // ---- with the server; without a player's record they read false
    static bool GetFriendCostume(); // others' servants wear their costumes
    static void SetFriendCostume(bool isOn);
    static bool GetTDPlaySpeed(); // a device plays at full speed also the first time
    static void SetTDPlaySpeed(bool isOn);
    static bool GetRandomLimitCountOwn();
    static void SetRandomLimitCountOwn(bool isOn);
    static bool GetRandomLimitCountFriend();
    static void SetRandomLimitCountFriend(bool isOn);
    static bool GetSpoilerSetting(); // stages and names that the player hasn't reached may be shown
    static void SetSpoilerSetting(bool isOn);

    // ---- on this device
    static bool GetVoiceLabel();
    static void SetVoiceLabel(bool isOn);
    static bool GetNpVoiceLabel();
    static void SetNpVoiceLabel(bool isOn);
    static bool GetAdvantageClassAuto();
    static void SetAdvantageClassAuto(bool isOn);
    static bool GetNotPlayOpeningMovie();
    static void SetNotPlayOpeningMovie(bool isOn);
    static bool GetFriendImageLimitCount(); // others' servants show their final pictures
    static void SetFriendImageLimitCount(bool isOn);
    static bool GetSvtRand();
    static void SetSvtRand(bool isOn);
    static bool GetMessageDisp();
    static void SetMessageDisp(bool isOn);
    static bool GetLocalNotiffication();
    static void SetLocalNotiffication(bool isOn);
    static bool GetRaidNotiffication();
    static void SetRaidNotiffication(bool isOn);
    static bool GetNotiffication();
    static void SetNotiffication(bool isOn, bool forceSend = false);
    static bool GetHighFPS();
    static void SetHighFPS(bool isOn);
    static bool GetBoostItemUseConfirm();
    static void SetBoostItemUseConfirm(bool isOn);

    // ---- sound: 0 to 1
    static bool GetVolumeMute();
    static void SetVolumeMute(bool isOn);
    static float GetBgmVolume();
    static void SetBgmVolume(float volume);
    static float GetSeVolume();
    static void SetSeVolume(float volume);
    static float GetVoiceVolume();
    static void SetVoiceVolume(float volume);
    static void TestBgmVolume(float volume); // at once, and not stored
    static void TestSeVolume(float volume);
    static void TestVoiceVolume(float volume);
    static void Recover(); // the stored volumes again
    static constexpr float GetDefaultVolume() { return 0.7f; }
    static constexpr bool GetDefaultMute() { return false; }

    // ---- stories
    static float GetScenarioSpeed(); // seconds that auto-play waits
    static void SetScenarioSpeed(float seconds);
    static float GetScenarioTextWaitTimeSecond(); // per letter
    static void SetScenarioTextWaitTimeSecond(float seconds);
    static float GetScenarioTextSpeed();
    static void SetScenarioTextSpeed(float speed);
    static float GetScenarioScrollSpeed();
    static void SetScenarioScrollSpeed(float speed);
    static float GetDefaultScenarioSpeed();
    static float GetDefaultScenarioWaitTimeSecond();
    static float GetDefaultScenarioTextSpeed();
    static float GetDefaultScenarioScrollSpeed();

    static constexpr bool isSavedMemoryMode() { return false; }
    // Stores what changed; the callback comes when that is done. False when nothing had changed.
    static bool SaveData(std::function<void()> callback);

private:
    static inline bool isModify = false, isServerModify = false;
    struct Store;
};
}
