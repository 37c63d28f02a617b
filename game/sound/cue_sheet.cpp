/*
 * Unpacks ZIP archives of Ogg files into two lists that run in step, names and contents, and opens
 * a stream on the sound at a name's place.
 */
#include "game/sound/cue_sheet.h"
#include "engine/core/zip.h"

namespace game {
bool CueSheet::add(std::string_view archive) {
    auto files = readZip(archive);
    if (!files) return false;
    for (auto& file : *files) {
        auto name = file.name.substr(0, file.name.rfind('.'));
        // The first sound of a name wins, and read() adds the cue data first, so a wave bank can't
        // replace its cues.
        if (!file.name.ends_with(".ogg") || !file.content || exists(name)) continue;
        cues_.add({int32_t(sounds_.size()), name});
        sounds_.push_back(file.content);
    }
    return true;
}
Ref<CueSheet> CueSheet::read(std::string_view cueData, std::string_view waveBank) {
    auto sheet = make<CueSheet>();
    if (!sheet->add(cueData)) return {};
    if (!waveBank.empty()) sheet->add(waveBank);
    return sheet;
}
size_t CueSheet::find(std::string_view cueName) const {
    // Not found is sounds_.size(), which exists() and open() test for.
    size_t i = 0;
    while (i < sounds_.size() && cues_[i].name != cueName) ++i;
    return i;
}
std::unique_ptr<SoundStream> CueSheet::open(std::string_view cueName, double startSeconds, bool isRepeated) const {
    auto i = find(cueName);
    return i < sounds_.size() ? openOgg(sounds_[i], startSeconds, isRepeated) : nullptr;
}
}
