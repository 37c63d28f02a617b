#pragma once
// A cue sheet that stays loaded as long as somebody holds it:
//
//     HeldCueSheet sheet = co_await loadCueSheet("ChrVoice_100100");
//
// There may be no such sheet: then nothing is found in it. The resident ones are never loaded nor released here.
#include "engine/core/answer.h"
#include "game/sound/sound_manager.h"

namespace game {
using HeldCueSheet = std::shared_ptr<const std::string>; // its name

inline Answer<HeldCueSheet> loadCueSheet(const std::string& name) {
    return answer<HeldCueSheet>([&](auto tell) {
        auto lower = [](std::string text) {
            std::ranges::transform(text, text.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
            return text;
        };
        for (auto& resident : SeManager::getLoadSeNameList()) {
            if (lower(resident) == lower(name)) return tell(std::make_shared<const std::string>(name));
        }
        SoundManager::loadAudioAssetStorage(
            name,
            [tell, name] { // nobody may be waiting any more: then it is released at once
                tell(HeldCueSheet(new std::string(name), [](const std::string* held) {
                    SoundManager::releaseAudioAssetStorage(*held);
                    delete held;
                }));
            },
            SoundManager::CueType::ALL);
    });
}
std::vector<std::string> cueSheetsOfStorage(); // all archives of the asset storage, by their cue sheets' names
}
