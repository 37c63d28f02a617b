#pragma once
// What is heard while a treasure device plays.
//
// The battle's music goes on at half its volume, unless the device brings a piece of its own; afterwards it is as
// before. Its owner's lines lie in a sheet that is loaded with it. Events of one group say the same choice, and what
// was heard is remembered for his collection.
#include "game/common/base_mono_behaviour.h"
#include <map>
#include <set>

namespace game {
class BattleActorControl;

class DeviceSounds : public BaseMonoBehaviour {
public:
    // His lines, and the music it will ask for.
    Task load(Ptr<BattleActorControl> owner, int32_t overwriteSvtVoiceId, Ptr<GameObject> sequence);
    void lower();
    void restore(); // one that says so ends later, with its owner's action at the latest:
    void TdDelayEnd();
    void ReleaseCpk(); // his lines

    // ---- music
    void playBgm(const std::string& name, float volume, float fadeTime); // unless what plays has to stay
    bool CheckNewBgm(const std::string& name) const;

    // ---- lines
    struct Line {
        std::string sheet, cue, caption;
        bool isVoice = false, letsOthersFinish = false;
    };
    void play(const Line& line);
    void hush();                                                   // whoever speaks
    std::string fixed(const std::string& label) const;             // as an enemy has to say it; empty: not at all
    int32_t getPlayAudioSyncGroup(const std::string& group) const; // -1: nothing was chosen yet
    void setPlayAudioSyncGroup(const std::string& group, int32_t choice, const std::string& label);

    void destroyed() override;
    COMPONENT(DeviceSounds)

private:
    Task fade(float from, float to, float time);
    void end();
    void registNobleVoiceRandomPlay();
    bool speaksForCollection() const;               // one of the player's own
    int32_t markOf(const std::string& label) const; // 0: it isn't collected, or was heard long ago
    void CrossFadeBgm();                            // to the music of before
    Ptr<BattleActorControl> owner_;
    std::string sheet_, music_;
    std::vector<std::string> kept_; // music that no device replaces
    std::optional<std::string> fixedVoice_;
    std::map<std::string, int32_t> chosen_;
    std::set<std::string> said_;
    Ref<Record> lastVoice_;
    float volume_ = -1; // before; below 0: nothing was changed
    int64_t musicTime_ = 0;
    bool endsLater_ = false, wasDefaultHeard_ = false;
};
}
