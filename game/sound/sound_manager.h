#pragma once
// The way to all sound: every screen plays, stops and tunes through the static operations here.
//
//     SoundManager::playSystemSe(SeManager::SystemSeKind::DECIDE);
//     SoundManager::playBgm("BGM_BATTLE_1", SoundManager::DEFAULT_VOLUME, 0.5f);
//
// Cues lie in sheets that are downloaded. A sheet is loaded at its first request and stays until each request has had
// its release. Callbacks run once, also when there is no such sheet: then its cues play nothing.
#include "game/sound/bgm_manager.h"
#include "game/sound/cue_sheet.h"
#include "game/sound/se_manager.h"
#include <set>

namespace game {
class AudioInitializer;
class AudioLibrary;

class SoundManager : public SingletonMonoBehaviour<SoundManager> {
public:
    using Player = Ref<SePlayer>;
    enum class CueType : int32_t { ACB_ONLY, ALL }; // without the wave bank, or with it
    static constexpr float DEFAULT_VOLUME = 1;
    static constexpr const char* RESIDENT_RESOURCE_SOUND_NAME = "ResourceSound"; // ships with the app, always loaded

    // ---- life
    static void initialize();
    void Setup();
    static void initializeAssetStorage(); // when the asset storage is ready; busy until its sheets are loaded
    bool IsBusy() const { return BgmManager::IsBusy() || SeManager::IsBusy(); }
    static void reset();
    static void stopAll();
    static void reboot(); // releases every sheet
    AudioInitializer* Initializer() const { return initializer; }
    AudioLibrary* AudioLibraryComp() const { return audioLibrary; }

    // ---- cue sheets
    void LoadAudioAssetStorage(const std::string& name, Callback callback, CueType cueType);
    static void loadAudioAssetStorage(const std::string& name, Callback callback, CueType cueType);
    void ReleaseAudioAssetStorage(const std::string& name);
    static void releaseAudioAssetStorage(const std::string& name);
    void ReleaseAllAudioAssetStorage();
    void DownloadAudioAssetStorage(const std::string& name, Callback callback, CueType cueType); // only into the cache
    static void downloadAudioAssetStorage(const std::string& name, Callback callback, CueType cueType);
    static std::vector<std::string> getDownloadAssetNames(const std::string& cueName);
    static std::string getAssetName(const std::string& name); // the sheet of a story's sound effect, or nothing
    static std::string getCpkPath();

    void AddAssetNameCounter(const std::string& name) { ++assetNameCounter.at(name); }
    bool SubAssetNameCounter(const std::string& name); // true: that was the last one
    bool ExistsAssetNameCounter(const std::string& name) const { return assetNameCounter.contains(name); }
    void RebootAssetNameCounter() { assetNameCounter.clear(); }

    // ---- questions; nothing is found in a sheet that isn't loaded
    std::string GetCueSheet(std::string_view cueName) const; // the first that has the cue
    bool IsExistsSound(const std::string& cueSheetName, const std::string& cueName) const;
    List<std::string> GetCueList(const std::string& cueSheetName) const;
    List<CueInfo> GetCueInfoList(const std::string& cueSheetName) const;
    CueInfo GetCueInfo(const std::string& cueSheetName, const std::string& cueName) const;
    static bool checkServantVoice(std::string path, const std::string& name, bool isCheck);

    // Of a character's voice, such as "100100_0_B010"; nothing for a name of another form.
    static std::string getCharaVoiceAssetName(const std::string& name);
    static std::string getCharaVoiceFileName(const std::string& name);

    // ---- sound effects
    static void playSystemSe(SeManager::SystemSeKind kind) { SeManager::PlaySystemSe(kind); }
    static void stopSystemSe() { SeManager::StopSystemSe(); }
    static Player playSe(const std::string& name, float volume = DEFAULT_VOLUME, float fadeinTime = 0,
                         Callback callbackFunc = {});
    static Player playSe(const std::string& name, Callback callbackFunc);
    static Player playSe(const std::string& name, float volume, Callback callbackFunc);
    static Player playSe(const std::string& assetName, const std::string& objectName, float volume = DEFAULT_VOLUME,
                         float fadeinTime = 0, Callback callbackFunc = {});
    static Player playSe(const std::string& assetName, const std::string& objectName, float volume,
                         Callback callbackFunc);
    static Player playSeLoop(const std::string& name, float volume = DEFAULT_VOLUME, float fadeinTime = 0);
    static Player playSeLoop(const std::string& assetName, const std::string& name, float volume = DEFAULT_VOLUME,
                             float fadeinTime = 0);
    static void stopSe(float fadeoutTime) { SeManager::StopSeAll(fadeoutTime); }
    static void stopSe(const std::string& name, float fadeoutTime) { SeManager::StopSe(name, fadeoutTime); }
    static void changeVolumeSe(const std::string& name, float volume, float fadeTime) {
        SeManager::ChangeVolumeSe(name, volume, fadeTime);
    }
    static void setPitchSe(const std::string& name, float pitch) { SeManager::SetPitchSe(name, pitch); }
    static float getPitchSe(const std::string& name) { return SeManager::GetPitchSe(name); }
    static bool isBusySe(const std::string& name) { return SeManager::IsBusySe(name); }

    // ---- voices; an empty name means all of them
    static Player playVoice(const std::string& name, float volume = DEFAULT_VOLUME, Callback callbackFunc = {});
    static Player playVoice(const std::string& name, Callback callbackFunc);
    static Player playVoice(const std::string& assetName, const std::string& objectName, float volume,
                            Callback callbackFunc);
    static Player playVoice(const Ref<AssetData>& assetData, const std::string& objectName, float volume,
                            Callback callbackFunc);
    static Player playCharaVoice(const std::string& name, float volume = DEFAULT_VOLUME);
    static void stopVoice(const std::string& assetName, const std::string& objectName, float fadeoutTime);
    static void stopVoice(const std::string& name, float fadeoutTime);
    static void stopVoiceAll(float fadeoutTime) { SeManager::StopVoiceAll(fadeoutTime); }
    static void changeVolumeVoice(const std::string& name, float volume, float fadeTime);
    static bool isBusyVoice(const std::string& name);

    // ---- music and jingles
    static void playBgm(const std::string& name, float volume = DEFAULT_VOLUME, float fadeinTime = 0) {
        BgmManager::PlayBgm(name, volume, fadeinTime, 0);
    }
    static void fadeoutBgm(float fadeoutTime, Callback callback = {}) {
        BgmManager::FadeoutBgm(fadeoutTime, std::move(callback));
    }
    static void stopBgm() { BgmManager::StopBgm(); }
    static std::string getBgmName() { return BgmManager::GetBgmName(); }
    static bool isPlayBgm(const std::string& name) { return BgmManager::IsPlayBgm(name); }
    static bool isLoadingBgm(const std::string& name) { return BgmManager::isLoading(name); }
    static void playJingle(const std::string& name, float volume = DEFAULT_VOLUME, Callback callbackFunc = {}) {
        BgmManager::PlayJingle(name, volume, std::move(callbackFunc));
    }
    static void playJingle(const std::string& name, Callback callbackFunc) {
        BgmManager::PlayJingle(name, DEFAULT_VOLUME, std::move(callbackFunc));
    }
    static void stopJingle() { BgmManager::StopJingle(); }
    static void fadeoutJingle(float fadeoutTime) { BgmManager::FadeoutJingle(fadeoutTime); }
    static bool isPlayJingle(const std::string& name) { return BgmManager::IsPlayJingle(name); }

    // ---- master volumes, from 0 to 1
    static void SetSeMasterVolume(float volume) { SeManager::SetMasterVolume(volume); }
    static void SetVoiceMasterVolume(float volume) { SeManager::SetVoiceMasterVolume(volume); }
    static void SetBgmMasterVolume(float volume) { BgmManager::SetMasterVolume(volume); }

    COMPONENT(SoundManager)

private:
    struct CpkLoader : Record { // a sheet on its way
        std::string name;
        std::vector<Callback> callback;
        CueType cueType;
    };
    static std::optional<std::string> findEntry(const std::string& name);
    static std::string findCacheFile(const std::string& name);
    void beginLoad(const Ref<CpkLoader>& loader);
    Task SetupCpk(Ref<CpkLoader> loader);
    void finish(const Ref<CpkLoader>& loader);
    bool isCurrent(const Ref<CpkLoader>& loader) const;

    Wired<AudioInitializer> initializer;
    Ptr<AudioLibrary> audioLibrary;
    Dict<std::string, Ref<CpkLoader>> SoundCpkLoader;
    std::set<std::string> SoundBinders;          // sheets that came from an archive
    Dict<std::string, int32_t> assetNameCounter; // requests that had no release yet
};
}
