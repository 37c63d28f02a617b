#pragma once
// Music: one piece at a time, with fades from one to the next, and jingles that cut in and hand back to it.
//
// A piece is asked for by its cue's name; its sheet, named like it, is loaded when it is missing, and the last few
// stay. While a jingle plays, or while muted, the music is only remembered and starts later. Without a manager in the
// loaded scenes nothing happens.
#include "game/sound/sound_source.h"

namespace game {
class BgmManager : public SingletonMonoBehaviour<BgmManager> {
public:
    static constexpr float DEFAULT_VOLUME = 1, LOW_VOLUME = 0.1f;
    static constexpr const char* DEFAULT_MAIN_BGM_NAME = "BGM_VORSHA_1";
    static constexpr const char* COSMOS_IN_THE_SKARNEL_BGM_NAME = "BGM_VORSHA_2";
    static constexpr size_t ADD_BIND_MAX = 5; // sheets that stay loaded

    static void Initialize();
    static void Reset();
    static bool IsBusy() { return loadBgmCnt > 0; }

    // ---- music. Times are seconds, the start is in milliseconds.
    static void PlayBgm(const std::string& name, float volume, float fadeTime, int64_t startTime);
    static void FadeoutBgm(float fadeoutTime, Callback callback); // which runs at once, if there is music
    static void StopBgm();
    static void PauseBgm(bool isPause);
    static std::string GetBgmName();
    static bool IsPlayBgm(const std::string& name); // or any, without a name
    static bool isLoading(const std::string& name);
    static std::string GetMainBgmName(); // of the hub

    // ---- jingles. The callback runs once, however it ends.
    static void PlayJingle(const std::string& name, float volume, Callback callbackFunc = {});
    static void StopJingle();
    static void FadeoutJingle(float fadeoutTime);
    static bool IsPlayJingle(const std::string& name);

    // ---- volumes
    static bool IsMute() { return isMute; }
    static void SetMute(bool isMute);
    static float GetMasterVolume() { return masterVolume; }
    static void SetMasterVolume(float volume);
    static float GetPlayerVolume(float volume) { return masterVolume * volume; }
    static bool GetAssetType(const std::string& name); // the cue is one of those that ship with the app
    static void forgetSheets();                        // all sheets were released by somebody else

    const std::string& BgmName() const { return bgmName; }
    float BgmVolume() const { return bgmVolume; }
    void BgmVolume(float volume);
    float JingleVolume() const { return jingleVolume; }
    float PlayerVolume() const { return masterVolume * bgmVolume; } // as it is heard
    void PlayerVolume(float volume);
    int64_t PlayTime() const { return bgmPlayer ? bgmPlayer->time() : 0; } // milliseconds
    void PlayTime(int64_t start);
    bool IsBgmPlaying() const { return CheckPlaying(bgmPlayer); }
    bool IsCrossFadePlaying() const { return fadeinTime > 0 && CheckPlaying(bgmFadePlayer); }
    static bool CheckPlaying(SoundSource* source) { return source && source->IsPlaying(); }

    void lateUpdate() override;
    COMPONENT(BgmManager)

private:
    struct Start { // of a piece or a jingle
        Ptr<SoundSource> source;
        std::string cueName;
        float volume, fadeTime;
        int64_t startTime;
    };
    void InitializeLocal();
    void ResetLocal();
    void PlayBgmLocal(const std::string& name, float volume, float fadeTime, int64_t startTime);
    void FadeoutBgmLocal(float fadeoutTime, Callback callback);
    void StopBgmLocal();
    void PlayJingleLocal(const std::string& name, float volume, Callback callbackFunc);
    void StopJingleLocal();
    void FadeoutJingleLocal(float fadeoutTime);
    void SetMuteLocal();
    void SetMasterVolumeLocal();

    bool PlayLocal(const std::string& name, float volume, float fadeTime, int64_t start);
    void load(const std::string& cue);
    void endLoad(const std::string& cue);
    void playStart(const Start& start, const std::string& cueSheet);
    bool ChangeVolumeLocal(float volume, float fadeTime);
    void FadeoutLocal(float time);
    void StopLocal();
    void endCrossFade();
    Callback endJingle(); // gives its callback
    void playAgain(float fadeTime);
    void removeAddBindList();
    void updateFade(float delta);
    void updateEnd();

    Callback jingleCallbackFunc;
    Ptr<SoundSource> bgmPlayer, bgmFadePlayer; // the second plays what comes in during a cross-fade
    float fadeBaseVolume = 0, fadeChangeVolume = 0;
    std::string bgmName;                   // empty: no music is wanted
    float bgmVolume = 0, bgmFadeTime = -1; // the fade for when it starts again; -1: it won't
    std::string jingleName;
    float jingleVolume = 0, playVolume = 0;
    float playTime = 0; // seconds into the fade; -1: it begins with the next frame
    float fadeinTime = 0, fadeoutTime = 0;
    std::optional<Start> loadingPlayer;     // what begins when its sheet is there
    std::vector<std::string> loadingSheets; // asked for by this manager
    std::vector<std::string> addBindList;   // sheets that stay, the latest used last

    static inline int32_t loadBgmCnt = 0;
    static inline bool isMute = false;
    static inline float masterVolume = 1;
};
}
