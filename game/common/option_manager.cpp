/*
 * Keeps the player's options in two places: the device's preferences under text keys, and bits of
 * the flag word in the signed-in player's record. Macros generate the plain getter and setter
 * pairs, which go through Store. A setter that really changes something raises isModify, and for a
 * flag of the record isServerModify too. SaveData() reads these two marks to decide whether there
 * is anything to report and whether a request must go out, then clears them. Setters of sound
 * options also call Recover(), which passes the stored volumes on to SoundManager.
 */
#include "game/common/option_manager.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/common/kinds/user_status_flag.h"
#include "game/common/per_player.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/follower_list_request.h"
#include "game/net/requests/user_status_flag_set_request.h"
#include "game/publisher/meridel_notification_manager.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_game.h"
#include <algorithm>
#include <bit>

namespace game {
using engine::Preferences;
using Flag = UserStatusFlag::Mask;

// The overloads are chosen by the type of the arguments: bool and float options go to the
// preferences, a Flag goes to the player's record. Each set() first compares with what get()
// returns and leaves early when they are equal, so an unchanged option raises no mark.
struct OptionManager::Store {
    static inline int32_t& storedFlags = perPlayer<int32_t>(); // as the server has them while there are changes
    static bool get(const char* key, bool fallback) { return Preferences::plain().getInt(key, fallback) == 1; }
    // The comparison includes the fallback: setting true on a switch that was never stored and
    // falls back to true writes nothing, and the key stays absent. Getter and setter must
    // therefore use the same fallback. With isMarked false the value is written, but SaveData()
    // doesn't count it as a change.
    static void set(const char* key, bool fallback, bool isOn, bool isMarked = true) {
        if (get(key, fallback) == isOn) return;
        Preferences::plain().setInt(key, isOn);
        isModify |= isMarked;
    }
    static float get(const char* key, float fallback) { return Preferences::plain().getFloat(key, fallback); }
    // Compares floats exactly, which is enough here: it only has to notice that the same value is
    // set again. Any other value, however close, is written and marked.
    static void set(const char* key, float fallback, float value) {
        if (get(key, fallback) == value) return;
        Preferences::plain().setFloat(key, value);
        isModify = true;
    }
    static bool get(Flag flag) {
        auto player = UserGameMaster::getSelfUserGame();
        return player && player->HasFlag(int32_t(flag));
    }
    // Without a player's record the change is dropped and no mark is raised.
    static void set(Flag flag, bool isOn) {
        auto player = UserGameMaster::getSelfUserGame();
        if (!player || get(flag) == isOn) return;
        // Only the first change since the marks were cleared takes the copy, and it must do so
        // before the bit is flipped. With flags 5, switching on the bit of value 2 stores 5 and
        // leaves 7; a further change finds isServerModify set and keeps the 5, so a failed request
        // can go back to it.
        if (!isServerModify) storedFlags = player->flag;
        // Flipping is enough, because the early return above has established that the bit differs
        // from the wanted state.
        player->flag ^= int32_t(flag);
        isModify = isServerModify = true;
    }
};

// Forgets changes that were not reported, then makes the sound follow the stored options.
void OptionManager::Initialize() {
    isModify = isServerModify = false;
    Recover();
}

// The single list of options that live in the player's record. It is expanded twice: below into
// getters and setters, and in SaveData() into the flags to send. A new line here serves both, but
// the two methods must also be declared in the header.
#define SERVER_OPTIONS(X)                                                                                              \
    X(FriendCostume, COSTUME_DISPLAY_SETTING)                                                                          \
    X(TDPlaySpeed, FIRST_NP_SPEED)                                                                                     \
    X(RandomLimitCountOwn, RANDOM_LIMIT_COUNT)                                                                         \
    X(RandomLimitCountFriend, RANDOM_LIMIT_COUNT_SUPPORT)                                                              \
    X(SpoilerSetting, SVT_LIMIT_SPOILER_PROTECTION)

// Each option: how it is read and changed.
#define SERVER_OPTION(Name, flag)                                                                                      \
    bool OptionManager::Get##Name() { return Store::get(Flag::flag); }                                                 \
    void OptionManager::Set##Name(bool isOn) { Store::set(Flag::flag, isOn); }
// A fourth argument, if given, becomes isMarked of Store::set; __VA_OPT__ adds the comma only in
// that case, so that the other lines use the default, true.
#define SWITCH(Name, key, fallback, ...)                                                                               \
    bool OptionManager::Get##Name() { return Store::get(key, fallback); }                                              \
    void OptionManager::Set##Name(bool isOn) { Store::set(key, fallback, isOn __VA_OPT__(, ) __VA_ARGS__); }
// Recover() runs even when the volume is equal to the stored one and nothing was written. That
// ends a trial by one of the Test methods, and it keeps the sound silent while mute is on, though
// the new volume is stored.
#define VOLUME(Name, key)                                                                                              \
    float OptionManager::Get##Name() { return Store::get(key, GetDefaultVolume()); }                                   \
    void OptionManager::Set##Name(float volume) {                                                                      \
        Store::set(key, GetDefaultVolume(), volume);                                                                   \
        Recover();                                                                                                     \
    }
SERVER_OPTIONS(SERVER_OPTION)
SWITCH(VoiceLabel, "OptionSelectVoiceLabel", true, false) // these three are stored without a mark
SWITCH(NpVoiceLabel, "OptionSelectNpVoiceLabel", true, false)
SWITCH(AdvantageClassAuto, "OptionSelectAdvantageClassAuto", true, false)
SWITCH(NotPlayOpeningMovie, "OptionNotPlayOpeningMovie", true)
SWITCH(FriendImageLimitCount, "OptionFriendImageLimitCount", false)
SWITCH(SvtRand, "OptionSvtRand", false)
SWITCH(MessageDisp, "OptionMessageDisp", true)
SWITCH(LocalNotiffication, "OptionLocalNotiffication", true)
SWITCH(RaidNotiffication, "OptionRaidNotiffication", true)
SWITCH(BoostItemUseConfirm, "OptionBoostItemConfirm", true)
VOLUME(BgmVolume, "OptionBgmVolume")
VOLUME(SeVolume, "OptionSeVolume")
VOLUME(VoiceVolume, "OptionVoiceVolume")

bool OptionManager::GetNotiffication() { return Store::get("OptionNotiffication", true); }
// The old state must be read before storing; afterwards the two would be equal and the push
// service would never hear of a change. forceSend passes the state on even when it stayed the
// same.
void OptionManager::SetNotiffication(bool isOn, bool forceSend) {
    bool isChanged = GetNotiffication() != isOn;
    Store::set("OptionNotiffication", true, isOn);
    if (isChanged || forceSend) MeridelNotificationManager::SetRemotePushState(isOn);
}
// While the master data set this flag, high frame rate reads false and can't be changed. The
// player's stored choice is left alone, so it counts again once the flag is gone.
static bool isFrameRateFixed() {
    return DataManager::ServerControlHasFlag(DataManager::ServerControlFlag::TYPE_SETTINGS_SETFPS_HIDE);
}
bool OptionManager::GetHighFPS() { return !isFrameRateFixed() && Store::get("OptionHighFPS", false); }
void OptionManager::SetHighFPS(bool isOn) {
    if (!isFrameRateFixed()) Store::set("OptionHighFPS", false, isOn);
}

// ---- sound
bool OptionManager::GetVolumeMute() { return Store::get("OptionVolumeMute", GetDefaultMute()); }
// Mute is an option of its own and doesn't touch the three volumes, so switching it off brings
// them back through Recover().
void OptionManager::SetVolumeMute(bool isOn) {
    Store::set("OptionVolumeMute", GetDefaultMute(), isOn);
    Recover();
}
// These three go straight to SoundManager, past mute and the preferences; the next Recover()
// replaces what they set.
void OptionManager::TestBgmVolume(float volume) { SoundManager::SetBgmMasterVolume(volume); }
void OptionManager::TestSeVolume(float volume) { SoundManager::SetSeMasterVolume(volume); }
void OptionManager::TestVoiceVolume(float volume) { SoundManager::SetVoiceMasterVolume(volume); }
// Mute is applied here and not in the volume getters, so a screen can still show the stored
// volume, such as 0.7, while 0 is played.
void OptionManager::Recover() {
    bool isMute = GetVolumeMute();
    TestBgmVolume(isMute ? 0 : GetBgmVolume());
    TestSeVolume(isMute ? 0 : GetSeVolume());
    TestVoiceVolume(isMute ? 0 : GetVoiceVolume());
}

// ---- stories
float OptionManager::GetDefaultScenarioSpeed() { return BalanceConfig::ScenarioSpeedDefault; }
float OptionManager::GetDefaultScenarioWaitTimeSecond() { return BalanceConfig::ScenarioTextWaitDefaultSt; }
float OptionManager::GetDefaultScenarioTextSpeed() { return BalanceConfig::ScenarioTextSpeedDefault; }
float OptionManager::GetDefaultScenarioScrollSpeed() { return BalanceConfig::ScenarioScrollSpeedDefault; }
// Limits are applied when reading, not when storing: a value outside them stays in the
// preferences, but callers get the nearest limit. If the limits change, the stored value is
// measured against the new ones.
float OptionManager::GetScenarioSpeed() {
    return std::clamp(Store::get("OptionScenarioSpeed", GetDefaultScenarioSpeed()), BalanceConfig::ScenarioSpeedLow,
                      BalanceConfig::ScenarioSpeedHigh);
}
void OptionManager::SetScenarioSpeed(float seconds) {
    Store::set("OptionScenarioSpeed", GetDefaultScenarioSpeed(), seconds);
}
// Limited when read, in the same way as the scenario speed, with limits of its own.
float OptionManager::GetScenarioTextWaitTimeSecond() {
    return std::clamp(Store::get("OptionScenarioText", GetDefaultScenarioWaitTimeSecond()),
                      BalanceConfig::ScenarioTextWaitLow, BalanceConfig::ScenarioTextWaitHigh);
}
void OptionManager::SetScenarioTextWaitTimeSecond(float seconds) {
    Store::set("OptionScenarioText", GetDefaultScenarioWaitTimeSecond(), seconds);
}
// Text speed and scroll speed are returned as stored, without limits.
float OptionManager::GetScenarioTextSpeed() {
    return Store::get("OptionScenarioTextSpeed", GetDefaultScenarioTextSpeed());
}
void OptionManager::SetScenarioTextSpeed(float speed) {
    Store::set("OptionScenarioTextSpeed", GetDefaultScenarioTextSpeed(), speed);
}
float OptionManager::GetScenarioScrollSpeed() {
    return Store::get("OptionScenarioScrollSpeed", GetDefaultScenarioScrollSpeed());
}
void OptionManager::SetScenarioScrollSpeed(float speed) {
    Store::set("OptionScenarioScrollSpeed", GetDefaultScenarioScrollSpeed(), speed);
}

// ---- storing
bool OptionManager::SaveData(std::function<void()> callback) {
    Preferences::plain().save(); // at once: the server's answer may take its time
    // Nothing is marked, but the callback still runs, here before the return, so a caller can
    // always go on from its callback.
    if (!isModify && !isServerModify) {
        callback();
        return false;
    }
    // Only options of the device changed and they are saved already, so no request is needed. The
    // mark is cleared before the callback, which may call SaveData() again and then finds nothing
    // to do.
    if (!isServerModify) {
        isModify = false;
        callback();
        return true;
    }
    // All five flags are sent, not just the changed ones, each in one of the two lists.
    engine::List<int32_t> on, off; // by the numbers of the flags
#define FLAG(Name, flag) Flag::flag,
    // The request wants bit numbers rather than masks: counting the zeros below the lowest set bit
    // turns a mask of 8 into 3.
    for (auto flag : {SERVER_OPTIONS(FLAG)}) (Store::get(flag) ? on : off).add(std::countr_zero(uint32_t(flag)));
    // The callback waits for the answer, while SaveData() returns true at once. The marks stay up
    // until then.
    NetworkManager::getRequest<UserStatusFlagSetRequest>([callback](const std::string& result) {
        // Asked for again, since the record may be gone or another one by the time the answer
        // comes.
        auto player = UserGameMaster::getSelfUserGame();
        // After a failure the record goes back to the flags from before the first change, so the
        // game doesn't show options that the server never took. Options of the device keep their
        // new values.
        if (player && result == RequestBase::Failed) player->flag = Store::storedFlags;
        // Cleared after a failure too, since the flags are then back at their old state.
        isModify = isServerModify = false;
        FollowerListRequest::clearRefreshRate(); // supports may look different now
        callback();
    })->beginRequest(on, off);
    return true;
}
}
