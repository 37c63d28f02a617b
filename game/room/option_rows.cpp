/*
 * Shows and changes the player's stored options, one row for each. A static table describes the
 * switches and kind() of the slider describes the sliders: text keys, getter, setter and, for
 * sliders, the range and first value. Refresh() brings the stored value into the view, and a tap
 * or a drag writes it back at once. The exception is a switch whose value the server keeps: it
 * waits in chosen until store() is called. Rows that affect each other are found through their
 * common parent, which is how muting darkens the volumes and how OptionDefaults reaches its rows.
 */
#include "game/room/option_rows.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/window.h"
#include "game/assets/atlas_manager.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
using Options = OptionManager;
FIELDS(OptionRow, titleLabel)
FIELDS(OptionSwitch, option, infoLabel, switchButton, titleImage)
CALLABLE(OptionSwitch, OnClickButton)
FIELDS(OptionSlider, option, valueLabel, slider, muteMask)
CALLABLE(OptionSlider, OnChange)
FIELDS(OptionEntry, titleKey, infoKey, infoLabel)
FIELDS(OptionDefaults, isStory)
CALLABLE(OptionDefaults, OnClickDefault)

// Rows that depend on each other, such as the volumes and their switch, stand side by side.
static std::vector<OptionRow*> rowsBeside(const Component& row) {
    return row.gameObject().parent()->allBelow<OptionRow>();
}

// ---- on and off
struct OptionSwitch::Kind {
    // One line of the table in kind(). With isOfServer a tap doesn't call set, which is left to
    // store(). A row whose isThere() says no hides itself in Refresh().
    Option option;
    const char *title, *info;
    bool (*get)();
    void (*set)(bool);
    bool isOfServer = false, isInverted = false; // inverted: the lamp is on while the stored value is off
    bool (*isThere)() = [] { return true; };
};
static void setNotices(bool isOn) { Options::SetNotiffication(isOn); }
// Stores the choice and applies it at once, with 60 frames when on and 30 when off.
static void setFrameRate(bool isHigh) {
    Options::SetHighFPS(isHigh);
    Window::frameRate(isHigh ? 60 : 30);
}
const OptionSwitch::Kind& OptionSwitch::kind() const {
    static constexpr Kind kinds[] = {
        {Option::MUTE, "OPTION_VOLUME_MUTE", "OPTION_VOLUME_MUTE_INFO", Options::GetVolumeMute, Options::SetVolumeMute},
        {Option::NOTICE_AP, "OPTION_NOTICE_AP", "OPTION_NOTICE_AP_EXPLANATION", Options::GetLocalNotiffication,
         Options::SetLocalNotiffication},
        {Option::NOTICE_RP, "OPTION_NOTICE_RP", "OPTION_NOTICE_RP_EXPLANATION", Options::GetRaidNotiffication,
         Options::SetRaidNotiffication},
        {Option::NOTICE_ELSE, "OPTION_NOTICE_ELSE", "OPTION_NOTICE_ELSE_EXPLANATION", Options::GetNotiffication,
         setNotices},
        {Option::FPS, "OPTION_FPS", "OPTION_FPS_EXPLANATION", Options::GetHighFPS, setFrameRate, false, false,
         [] { return !DataManager::ServerControlHasFlag(DataManager::ServerControlFlag::TYPE_SETTINGS_SETFPS_HIDE); }},
        {Option::FRIEND_DISP, "OPTION_FIREND_DISP", "OPTION_FRIEND_DISP_EXPLANATION", Options::GetFriendImageLimitCount,
         Options::SetFriendImageLimitCount},
        {Option::FRIEND_COSTUME, "OPTION_FRIEND_COSTUME_DISP", "OPTION_FRIEND_COSTUME_DISP_EXPLANATION",
         Options::GetFriendCostume, Options::SetFriendCostume, true},
        {Option::SVT_RAND, "OPTION_SVT_RAND_DISP", "OPTION_SVT_EXPLANATION", Options::GetSvtRand, Options::SetSvtRand},
        {Option::FRIEND_MESSAGE, "OPTION_FRIEND_MESSAGE_DISP", "OPTION_FRIEND_MESSAGE_EXPLANATION",
         Options::GetMessageDisp, Options::SetMessageDisp},
        {Option::TD_PLAY_SPEED, "OPTION_TD_PLAY_SPEED_DISP", "OPTION_TD_PLAY_SPEED_EXPLANATION",
         Options::GetTDPlaySpeed, Options::SetTDPlaySpeed, true, true},
        {Option::SPOILER_PROTECTION, "OPTION_SPOILER_PROTECTION_TITLE", "OPTION_SPOILER_PROTECTION_INFO",
         Options::GetSpoilerSetting, Options::SetSpoilerSetting, true, true},
        {Option::RANDOM_OWN, "OPTION_RANDOM_LIMIT_COUNT_OWN_BUTTON", "OPTION_RANDOM_LIMIT_COUNT_OWN_EXPLANATION",
         Options::GetRandomLimitCountOwn, Options::SetRandomLimitCountOwn, true},
        {Option::RANDOM_FRIEND, "OPTION_RANDOM_LIMIT_COUNT_FRIEND_BUTTON",
         "OPTION_RANDOM_LIMIT_COUNT_FRIEND_EXPLANATION", Options::GetRandomLimitCountFriend,
         Options::SetRandomLimitCountFriend, true},
        {Option::ADVANTAGE_CLASS, "OPTION_ADVANTAGE_CLASS_AUTO", "OPTION_ADVANTAGE_CLASS_AUTO_INFO",
         Options::GetAdvantageClassAuto, Options::SetAdvantageClassAuto},
        {Option::PLAY_OPENING_MOVIE, "OPTION_NOT_PLAY_OPENING_MOVIE", "OPTION_NOT_PLAY_OPENING_MOVIE_INFO",
         Options::GetNotPlayOpeningMovie, Options::SetNotPlayOpeningMovie},
        {Option::VOICE_LABEL, "OPTION_VOICE_LABEL", "OPTION_VOICE_LABEL_INFO", Options::GetVoiceLabel,
         Options::SetVoiceLabel, false, false, [] { return DataManager::VoiceLabelSet != 0; }},
        {Option::NP_VOICE_LABEL, "BATTLE_NP_VOICE_LABEL", "BATTLE_NP_VOICE_LABEL_INFO", Options::GetNpVoiceLabel,
         Options::SetNpVoiceLabel, false, false, [] { return DataManager::NpVoiceLabelSet != 0; }}};
    // less_equal makes the check strict: two equal neighbours fail as well as two in the wrong
    // order. With as many rows as MAX counts, and none using MAX itself, each row's index must
    // then equal its option, which the lookup below relies on.
    static_assert(std::size(kinds) == size_t(Option::MAX) &&
                      std::ranges::is_sorted(kinds, std::ranges::less_equal(), &Kind::option),
                  "each option has its row here, in the same order");
    return kinds[size_t(option)];
}
void OptionSwitch::Refresh() {
    titleLabel->text(text(kind().title));
    // The image can take the title's place only when the atlas has it, otherwise the label stays
    // on. The page refreshes its rows again once the atlas is loaded.
    bool isDrawn = titleImage && AtlasManager::SetMyRoomImage(titleImage, titleImage->spriteName());
    titleLabel->isEnabled(!isDrawn);
    // A choice that still waits for store() wins over the stored value. If off is stored and the
    // player has tapped it on, a row that is enabled anew still shows on.
    isOn = chosen.value_or(kind().get());
    infoLabel->text(text(option == Option::MUTE && isOn ? "OPTION_VOLUME_MUTE_EXPLANATION" : kind().info));
    show();
    // This only ever hides the row. Whoever wants it back must activate it before calling
    // Refresh(), as the options page does on entry.
    if (!kind().isThere()) gameObject().isActive(false);
}
// For an inverted option a stored false gives "btn_on" and a stored true gives "btn_off". For the
// others the lamp follows the value.
void OptionSwitch::show() const { switchButton->spriteName(isOn != kind().isInverted ? "btn_on" : "btn_off"); }
void OptionSwitch::OnClickButton() {
    isOn = !isOn;
    // Only the choice is noted here for what the server keeps, so tapping back and forth sets
    // nothing before store().
    if (kind().isOfServer)
        chosen = isOn;
    else
        kind().set(isOn);
    // The sound follows the lamp, not the value: DECIDE when it lights up, CANCEL when it goes
    // out.
    SoundManager::playSystemSe(isOn != kind().isInverted ? SystemSeKind::DECIDE : SystemSeKind::CANCEL);
    show();
    // The volume sliders beside it darken or light up, and its own explanation changes too.
    if (option == Option::MUTE)
        for (auto row : rowsBeside(*this)) row->Refresh();
}
// Must run before the options are saved, or a waiting choice is left out. Clearing it makes a
// second call do nothing.
void OptionSwitch::store() {
    if (chosen) kind().set(*chosen);
    chosen.reset();
}
// Only MUTE has a first value to return to. Other switches are merely drawn again and keep a
// waiting choice.
void OptionSwitch::setDefault() {
    if (option == Option::MUTE) Options::SetVolumeMute(Options::GetDefaultMute());
    Refresh();
}

// ---- values
struct OptionSlider::Kind {
    // The slider itself runs from 0 to 1, which stands for low to high. So high must be above low,
    // and step above 0. The value that setDefault() restores is first.
    const char* title;
    float low, high, step;
    float (*get)();
    void (*set)(float);
    float first;
};
OptionSlider::Kind OptionSlider::kind() const {
    using Balance = BalanceConfig;
    constexpr float Step = 0.1f;
    switch (option) {
    case Option::BGM:
        return {"OPTION_BGM", 0, 1, Step, Options::GetBgmVolume, Options::SetBgmVolume, Options::GetDefaultVolume()};
    case Option::SE:
        return {"OPTION_SE", 0, 1, Step, Options::GetSeVolume, Options::SetSeVolume, Options::GetDefaultVolume()};
    case Option::VOICE:
        return {
            "OPTION_VOICE", 0, 1, Step, Options::GetVoiceVolume, Options::SetVoiceVolume, Options::GetDefaultVolume()};
    case Option::TEXT_SPEED:
        return {"OPTION_SCENARIO_TEXT_SPEED",          Balance::ScenarioTextSpeedLow, Balance::ScenarioTextSpeedHigh,
                Balance::ScenarioTextSpeedStep,        Options::GetScenarioTextSpeed, Options::SetScenarioTextSpeed,
                Options::GetDefaultScenarioTextSpeed()};
    case Option::SCROLL_SPEED:
        return {"OPTION_SCENARIO_SCROLL_SPEED",          Balance::ScenarioScrollSpeedLow,
                Balance::ScenarioScrollSpeedHigh,        Balance::ScenarioScrollSpeedStep,
                Options::GetScenarioScrollSpeed,         Options::SetScenarioScrollSpeed,
                Options::GetDefaultScenarioScrollSpeed()};
    case Option::AUTO_WAIT:
        return {"OPTION_SCENARIO_SPEED",           Balance::ScenarioSpeedLow, Balance::ScenarioSpeedHigh,
                Balance::ScenarioSpeedStep,        Options::GetScenarioSpeed, Options::SetScenarioSpeed,
                Options::GetDefaultScenarioSpeed()};
    // Leaves the switch for the return below, so that every path returns something.
    case Option::TEXT_WAIT: break;
    }
    return {"OPTION_SCENARIO_TEXTWAIT_SPEED",
            Balance::ScenarioTextWaitLow,
            Balance::ScenarioTextWaitHigh,
            Balance::ScenarioTextWaitStep,
            Options::GetScenarioTextWaitTimeSecond,
            Options::SetScenarioTextWaitTimeSecond,
            Options::GetDefaultScenarioWaitTimeSecond()};
}
// Relies on BGM, SE and VOICE being the first in the enum. An option put before VOICE would be
// treated as a volume, with mute and defaults.
static bool isVolume(OptionSlider::Option option) { return option <= OptionSlider::Option::VOICE; }
static bool isSpeed(OptionSlider::Option option) {
    return option == OptionSlider::Option::TEXT_SPEED || option == OptionSlider::Option::SCROLL_SPEED;
}

void OptionSlider::wake() { slider->onChange.add(this, "OnChange"); }
void OptionSlider::Refresh() {
    auto now = kind();
    titleLabel->text(text(now.title));
    // Both ends count as positions, hence the 1 added. A volume from 0 to 1 in steps of 0.1 has
    // 11.
    slider->numberOfSteps(int32_t(std::ceil((now.high - now.low) / now.step)) + 1);
    slider->value((now.get() - now.low) / (now.high - now.low), true);
    show();
}
static std::string decimal(float value, int32_t places) {
    char written[16];
    std::snprintf(written, sizeof written, "%.*f", places, double(value));
    return written;
}
void OptionSlider::show() const {
    auto now = kind();
    auto value = now.get();
    // Volumes show as 0 to 10. Taking off 0.01 before rounding up absorbs float errors: 3.0000002
    // shows 3, not 4. Waits get two decimals and a unit. Speeds show "MAX" at the upper end, and
    // elsewhere a decimal only when they aren't whole.
    valueLabel->text(isVolume(option)    ? formatText("{0}", int32_t(std::ceil(value * 10 - 0.01f)))
                     : !isSpeed(option)  ? decimal(value, 2) + text("OPTION_SCENARIO_UNIT")
                     : value >= now.high ? "MAX"
                                         : decimal(value, value == std::floor(value) ? 0 : 1));
    // Muting leaves the stored volumes alone: the row only looks dark, and its number stays.
    bool isDark = isVolume(option) && Options::GetVolumeMute();
    muteMask->isActive(isDark);
    for (auto part : slider->gameObject().allBelow<Sprite>()) // clear ones would show the track through the knob
        part->colour(Colour(Vec3(isDark ? 0.5f : 1), 1));
    titleLabel->alpha(isDark ? 0.5f : 1);
    valueLabel->alpha(isDark ? 0.5f : 1);
}
void OptionSlider::OnChange() {
    auto now = kind();
    auto value = now.low + slider->value() * (now.high - now.low);
    // Speeds are cut down to whole numbers but never below low. The small addition keeps a 2.9999
    // from the slider's arithmetic at 3, while 2.6 becomes 2.
    if (isSpeed(option)) value = std::max(std::floor(value + 0.001f), now.low);
    // A drag that ends on the same value stops here, so it neither stores anything nor plays the
    // sample again.
    if (value == now.get()) return;
    now.set(value);
    show();
    // The new volume is already set at this point, so the sample can be heard with it.
    if (option == Option::SE) SoundManager::playSe("testSe");
    if (option == Option::VOICE) SoundManager::playVoice("testVoice");
}
void OptionSlider::setDefault() {
    kind().set(kind().first);
    Refresh();
}

void OptionEntry::Refresh() {
    titleLabel->text(text(titleKey));
    infoLabel->text(text(infoKey));
}
void OptionDefaults::OnClickDefault() {
    auto rows = rowsBeside(*this);
    for (auto row : rows) {
        auto slider = dynamic_cast<OptionSlider*>(row);
        auto lamp = dynamic_cast<OptionSwitch*>(row);
        // Either button leaves some rows alone. The one for volumes resets the three volumes and
        // MUTE, the one for stories the other sliders. Switches apart from MUTE, and plain
        // entries, are reset by neither.
        bool isOfVolume = (slider && isVolume(slider->option)) || (lamp && lamp->option == OptionSwitch::Option::MUTE);
        if (isStory ? slider && !isOfVolume : isOfVolume) row->setDefault();
    }
    for (auto row : rows) row->Refresh(); // some show what another has changed after them
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
}
}
