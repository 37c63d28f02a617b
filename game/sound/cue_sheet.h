#pragma once
// A cue sheet: sounds that are played by name.
//
// Its cue data is a ZIP of Ogg files. Each is a cue of its file's name; the tags LOOPSTART and LOOPLENGTH let one go
// round. A wave bank is the same again, for what is long. Both come from anywhere: what is damaged plays nothing.
#include "engine/core/list.h"
#include "engine/sound/sound_stream.h"

namespace game {
using namespace engine;

struct CueInfo {
    int32_t id = 0;
    std::string name;
};

class CueSheet : public Record {
public:
    static Ref<CueSheet> read(std::string_view cueData, std::string_view waveBank = {}); // nothing without cue data

    bool exists(std::string_view cueName) const { return find(cueName) != sounds_.size(); }
    const List<CueInfo>& cues() const { return cues_; }
    std::unique_ptr<SoundStream> open(std::string_view cueName, double startSeconds = 0, bool isRepeated = false) const;

private:
    bool add(std::string_view archive);
    size_t find(std::string_view cueName) const;
    List<CueInfo> cues_ = List<CueInfo>::empty();
    std::vector<std::shared_ptr<const std::string>> sounds_; // one for each cue
};
}
