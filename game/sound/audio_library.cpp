/*
 * Keeps cue sheets in the order they were added and sets the speaker's volume from a settings
 * file. add, contains, loaded and remove work on one list by name, which may hold a name twice.
 * The settings file must be named before attachDspBusSetting reads it.
 */
#include "game/sound/audio_library.h"
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/core/value.h"
#include "engine/sound/speaker.h"
#include <algorithm>

namespace game {
FIELDS(AudioLibrary)
FIELDS(AudioInitializer)

void AudioInitializer::appPause(bool isPaused) { Speaker::isPaused(isPaused); }

void AudioLibrary::add(std::string name, std::string_view cueData, std::string_view waveBank) {
    auto cues = CueSheet::read(cueData, waveBank);
    if (!cues) log::warn("the cue sheet " + name + " can't be read");
    // A damaged sheet is kept without cues, so contains finds it while loaded passes over it.
    sheets_.push_back({std::move(name), std::move(cues)});
}
void AudioLibrary::remove(std::string_view name) {
    auto sheet = std::ranges::find(sheets_, name, &Sheet::name);
    // Only the first of that name goes.
    if (sheet != sheets_.end()) sheets_.erase(sheet);
}
bool AudioLibrary::contains(std::string_view name) const {
    return std::ranges::find(sheets_, name, &Sheet::name) != sheets_.end();
}
Ref<CueSheet> AudioLibrary::loaded(std::string_view name) const {
    for (auto& sheet : sheets_) {
        if (sheet.cues && sheet.name == name) return sheet.cues;
    }
    return {};
}
void AudioLibrary::attachDspBusSetting(std::string_view name) {
    auto settings = json::parse(readContent("sound/" + globalSettings_));
    auto setting = settings.isDictionary() ? settings.find(name) : nullptr;
    if (!setting) return log::warn("no bus setting " + std::string(name) + " in " + globalSettings_);
    // A setting without a volume leaves the speaker as it is.
    if (auto volume = setting->find("volume")) Speaker::volume(std::strtof(volume->text().c_str(), nullptr));
}
}
