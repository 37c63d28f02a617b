#pragma once
// The cue sheets that can be played now, and the settings of the whole mix.
#include "game/common/base_mono_behaviour.h"
#include "game/sound/cue_sheet.h"

namespace game {
class AudioLibrary : public Component {
public:
    struct Sheet {
        std::string name;
        Ref<CueSheet> cues; // nothing when its cue data are damaged
    };
    const std::vector<Sheet>& sheets() const { return sheets_; } // in the order in which they came
    void add(std::string name, std::string_view cueData, std::string_view waveBank = {});
    void remove(std::string_view name);
    bool contains(std::string_view name) const;
    Ref<CueSheet> loaded(std::string_view name) const; // the first of that name that can be played, or nothing

    // A file with bus settings by name: {"DspBusSetting_0": {"volume": 1}}
    void globalSettings(std::string fileName) { globalSettings_ = std::move(fileName); }
    void attachDspBusSetting(std::string_view name);
    COMPONENT(AudioLibrary)

private:
    std::vector<Sheet> sheets_;
    std::string globalSettings_;
};

// Sound rests while the app is in the background.
class AudioInitializer : public Component {
public:
    void appPause(bool isPaused) override;
    COMPONENT(AudioInitializer)
};
}
