#pragma once
// All sound effects and voices.
//
// The fixed interface sounds take turns on three sources of their own and start in the same frame. Everything else
// shares a small pool: a further sound waits for a free source, and a cue that is played again cuts itself off. Without
// a manager in the loaded scenes every operation does nothing.
#include "game/common/kinds/system_se_kind.h"
#include "game/sound/se_player.h"

namespace game {
class AssetData;

class SeManager : public SingletonMonoBehaviour<SeManager> {
public:
    using SystemSeKind = game::SystemSeKind;
    static constexpr float DEFAULT_VOLUME = 1;
    static constexpr int32_t SYSTEM_SE_MAX = 3;
    int32_t seMax = 8; // sources in the pool

    static void Initialize();             // a further time it stops all that plays
    static void InitializeAssetStorage(); // loads the sheets that stay
    static void Reset();
    static bool IsBusy() { return isBusy; } // while those sheets are on their way

    static const List<std::string>& getLoadSeNameList() { return LoadSeList; }
    static std::string GetPathName(const std::string& name) { return "Se/" + name; }
    static bool IsDownloadFile(const std::string& pathName);

    static bool IsMute() { return isMute; }
    static void SetMute(bool isMute);
    static float MasterVolume() { return masterVolume; }
    static void SetMasterVolume(float volume);
    static float MasterVoiceVolume() { return masterVoiceVolume; }
    static void SetVoiceMasterVolume(float volume);

    static SoundSource* PlaySystemSe(SystemSeKind kind);
    static void StopSystemSe();

    // Times are seconds; a fade of 0 is none. Nothing comes back for a cue that no loaded sheet has.
    using Player = Ref<SePlayer>;
    static Player PlaySe(const std::string& name, float volume, float fadeinTime, Callback callbackFunc);
    static Player PlaySe(const std::string& assetName, const std::string& objectName, float volume, float fadeinTime,
                         Callback callbackFunc);
    static Player PlaySe(const Ref<AssetData>& assetData, const std::string& objectName, float volume, float fadeinTime,
                         Callback callbackFunc);
    static Player PlaySeLoop(const std::string& name, float volume, float fadeinTime);
    static Player PlaySeLoop(const std::string& assetName, const std::string& objectName, float volume,
                             float fadeinTime);
    static Player PlaySeLoop(const Ref<AssetData>& assetData, const std::string& objectName, float volume,
                             float fadeinTime);
    static Player PlayVoice(const std::string& name, float volume, Callback callbackFunc);
    static Player PlayVoice(const std::string& assetName, const std::string& objectName, float volume,
                            Callback callbackFunc);
    static Player PlayVoice(const Ref<AssetData>& assetData, const std::string& objectName, float volume,
                            Callback callbackFunc);

    // ---- the newest that fits
    static void StopSe(int32_t num, float fadeoutTime);
    static void StopSe(const std::string& name, float fadeoutTime);
    static void StopSe(const std::string& assetName, const std::string& objectName, float fadeoutTime);
    static void StopVoice(const std::string& assetName, const std::string& objectName, float fadeoutTime);
    static void ChangeVolumeSe(const std::string& name, float volume, float fadeTime);
    static void ChangeVolumeSe(const std::string& assetName, const std::string& objectName, float volume,
                               float fadeTime);
    static void ChangeVolumeVoice(const std::string& assetName, const std::string& objectName, float volume,
                                  float fadeTime);
    static void SetPitchSe(const std::string& name, float pitch);
    static float GetPitchSe(const std::string& name); // 0 when it isn't heard

    // ---- all that fit
    static void StopSeAll(float fadeoutTime); // voices too
    static void StopVoiceAll(float fadeoutTime);
    static void PauseSe(bool isPause);
    static void PauseVoice(bool isPause);
    static bool IsBusySe(const std::string& name);
    static bool IsBusyVoice(const std::string& assetName, const std::string& objectName); // an empty name fits all

    void lateUpdate() override;
    COMPONENT(SeManager)

private:
    friend class SePlayer;
    using SeType = SePlayer::SeType;
    struct Wanted { // an empty name fits all
        std::string asset = {}, name = {};
        std::optional<SeType> type = {};
        bool fits(const SePlayer& player) const;
    };
    static Player play(SeType type, const std::string& assetName, const std::string& objectName, float volume,
                       float fadeinTime, bool isLoop, Callback callbackFunc);
    static Player playByName(SeType type, const std::string& name, float volume, float fadeinTime, bool isLoop,
                             Callback callbackFunc);
    static std::string sheetOf(const std::string& name);
    static Player find(const Wanted& wanted);
    static void each(const Wanted& wanted, const std::function<void(SePlayer&)>& use); // the newest first
    static bool isBusyAny(const Wanted& wanted);

    void InitializeLocal();
    SoundSource* EntrySource(SePlayer& player);
    bool ReleaseSource(SePlayer& player);
    void applyVolumes();

    Ptr<GameObject> carrier; // of all sources
    std::vector<Ptr<SoundSource>> systemSeSources, seSources;
    std::vector<Player> sePlayerStatusList;     // who has the source of the same place
    std::vector<Player> workSePlayerStatusList; // all that play or wait, the newest last
    int32_t systemSeIdx = 0, sePlayNum = 0;

    static inline const List<std::string> LoadSeList{"ResidentSE", "SE"};
    static inline List<std::string> seAssetBundleList, residentSeAssetBundleList;
    static inline float masterVolume = 1, masterVoiceVolume = 1;
    static inline bool isMute = false, isBusy = false;
    static inline std::shared_ptr<int32_t> loadCounter; // sheets that are still on their way
};
}
