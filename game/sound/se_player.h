#pragma once
// One sound effect or voice on its way: it waits for a free source, plays, and ends with its callback. Whoever started
// it may keep it to stop or tune it; once it has ended all that does nothing.
#include "game/sound/sound_source.h"

namespace game {
class SeManager;

class SePlayer : public Record {
public:
    enum class SeType : int32_t { NORMAL, VOICE };
    SePlayer(SeManager& manager, SeType type, int32_t num, std::string asset, std::string name, float vol,
             float fadeinTime, bool loops, Callback callback);

    SeType Type() const { return seType; }
    int32_t PlayNum() const { return playNum; }
    const std::string& AssetName() const { return cueSheetName; }
    const std::string& DataName() const { return objName; }
    bool IsBusy() const; // also while it waits for a source
    bool IsLoop() const { return source && source->isLoop; }
    float GetBaseVolume() const; // with the master volume

    void StopSe(float fadeoutTime); // the callback runs in any case
    void RemoveCallback() { callbackFunc = nullptr; }
    bool ChangeVolume(float volume, float fadeTime); // false when it is already ending
    float Pitch() const { return pitchValue; }
    void Pitch(float pitch); // for a sound that hasn't begun: right after the call that starts it
    void SetPause(bool isPause);
    bool IsPause() const { return source && source->IsPaused(); }
    void MuteSe(); // takes over changed master volumes

private:
    friend class SeManager;
    bool Update(float delta); // false: it has ended
    void begin();
    bool fade(float delta); // false: it has faded out
    void end();             // frees what it holds and runs the callback

    Ptr<SeManager> manager;
    SeType seType;
    int32_t playNum;
    std::string cueSheetName, objName;
    float volume;
    bool isLoop, isStop = false, isWaitSource = true, changePitchRequest = false;
    Ptr<SoundSource> source;
    Callback callbackFunc;
    float fadeBaseVolume = 0, fadeChangeVolume = 0;
    float playTime = 0; // seconds into the fade; -1: it begins with the next update
    float fadeinTime, fadeoutTime = 0, pitchValue = 0;
};
}
