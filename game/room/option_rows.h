#pragma once
// Single options as rows of a page or a window: "music OptionSlider like=Room/OptionSlider option=BGM" in its layout.
//
// What the player changes counts at once and is kept, however he leaves; what the server keeps follows with the page,
// in one request for all (OptionManager::SaveData).
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Slider;
class Sprite;
}
namespace game {

class OptionRow : public BaseMonoBehaviour {
public:
    Wired<Label> titleLabel;
    virtual void Refresh() {} // shows what is stored, or waits to be
    virtual void setDefault() {}
    void enable() override { Refresh(); }
    COMPONENT(OptionRow)
};

class OptionSwitch : public OptionRow {
public:
    enum class Option : int32_t {
        MUTE,
        NOTICE_AP,
        NOTICE_RP,
        NOTICE_ELSE,
        FPS,
        FRIEND_DISP,
        FRIEND_COSTUME,
        SVT_RAND,
        FRIEND_MESSAGE,
        TD_PLAY_SPEED,
        SPOILER_PROTECTION,
        RANDOM_OWN,
        RANDOM_FRIEND,
        ADVANTAGE_CLASS,
        PLAY_OPENING_MOVIE,
        VOICE_LABEL,
        NP_VOICE_LABEL,
        MAX
    };
    Option option{};
    Wired<Label> infoLabel;
    Wired<Sprite> switchButton; // the lamp
    Ptr<Sprite> titleImage;     // in the title's place, once the room's atlas brings it
    void Refresh() override;
    void setDefault() override;
    void store(); // what the server keeps
    void OnClickButton();
    COMPONENT(OptionSwitch)

private:
    struct Kind;
    const Kind& kind() const;
    void show() const;
    bool isOn = false;
    std::optional<bool> chosen; // waits for store(), whatever is shown anew or answered meanwhile
};

class OptionSlider : public OptionRow {
public:
    enum class Option : int32_t { BGM, SE, VOICE, TEXT_SPEED, SCROLL_SPEED, AUTO_WAIT, TEXT_WAIT };
    Option option{};
    Wired<Label> valueLabel;
    Wired<Slider> slider;
    Wired<GameObject> muteMask; // over it while nothing is heard
    void Refresh() override;
    void setDefault() override;
    void OnChange();
    void wake() override;
    COMPONENT(OptionSlider)

private:
    struct Kind;
    Kind kind() const;
    void show() const;
};

class OptionEntry : public OptionRow { // leads on, or does something
public:
    std::string titleKey, infoKey;
    Wired<Label> infoLabel;
    void Refresh() override;
    COMPONENT(OptionEntry)
};

// Puts the volumes, or what stories do, back to how they were at first.
class OptionDefaults : public BaseMonoBehaviour {
public:
    bool isStory = false;
    void OnClickDefault();
    COMPONENT(OptionDefaults)
};
}
