#pragma once
// What is heard at its moment of a treasure device: music, sounds and lines.
//
// A line is named by its speaker, "100100_0_B050"; devices that several people share write 0 for him, and the one who
// plays the device speaks.
#include "engine/sound/audio_clip.h"
#include "engine/sound/sound_player.h"
#include "game/stage/sequence/device_event.h"

namespace game {
class USVDRPlayBgmEvent : public DeviceEvent { // unless what plays has to stay; afterwards the battle's comes back
public:
    std::string bgmName;
    float volume = 1, fadeTime = 0;
    void fire() override;
    COMPONENT(USVDRPlayBgmEvent)
};

class USVDRPlayAudioEvent : public DeviceEvent {
public:
    enum class AudioCategory : int32_t { ServantUltimar, ServantBattle, ServantNormal, Common, BattleCommon, Weapon };
    enum class AudioType : int32_t { Auto, SE, Voice, VoiceNotStop }; // the last lets the line before finish
    AudioCategory category = AudioCategory::BattleCommon;
    AudioType audioType = AudioType::Auto;
    std::string groupId, soundId;
    bool NotPlayHighspeed = false, NotPlayNomalspeed = false; // whether the player wants devices hurried
    bool disableServantChange = false;
    std::string doNotPlayLimitCounts; // stages, "0,1"
    Ptr<AudioClip> audioClip;         // a sound of the device's own entry instead: it stands still when the device does
    bool loop = false;                // that one, as long as the event lasts; without a length, until the device ends
    void fire() override;
    void process(float time) override;
    void pause() override { clip_.isPaused(true); }
    void resume() override { clip_.isPaused(false); }
    COMPONENT(USVDRPlayAudioEvent)

protected:
    bool mayPlay() const;
    void speak(std::string group, std::string sound);
    void playCue(const std::string& group, const std::string& sound); // without questions

private:
    void playClip(float from);
    SoundPlayer clip_;
};

// One of several, "100100_0_B050*70,100100_0_B060*30". Events of one group, also cut-ins, take the same place.
// Enemies never draw "100100_0_B060*30:party". The device's own sounds among them are named in `audioClips`, too.
class USVDRPlayAudioEventRandom : public USVDRPlayAudioEvent {
public:
    std::string syncPlayGroup, playAudioDataList;
    WiredList<AudioClip> audioClips;
    bool registPlayedFlag = false; // counts as heard
    void fire() override;
    COMPONENT(USVDRPlayAudioEventRandom)

protected:
    virtual bool isAllowed(const std::string&) const { return true; }
};
class USVDRPlayAudioEventConditional : public USVDRPlayAudioEventRandom { // only lines that its speaker may say yet
public:
    std::string audioDataList; // the same list by another name
    void fire() override;
    COMPONENT(USVDRPlayAudioEventConditional)

protected:
    bool isAllowed(const std::string& sound) const override;
};

// When all of these functions of the record have missed, "1,3".
class USVDRPlayAudioEventMissFunction : public USVDRPlayAudioEvent {
public:
    std::string missFuncList;
    void fire() override;
    COMPONENT(USVDRPlayAudioEventMissFunction)
};
class USVDRPlayAudioEventRandomMissFunction : public USVDRPlayAudioEventRandom {
public:
    std::string missFuncList;
    void fire() override;
    COMPONENT(USVDRPlayAudioEventRandomMissFunction)
};
}
