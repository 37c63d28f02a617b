/*
 * Loads and frees cue sheets, answers questions about their cues and passes plays on to SeManager.
 * A load is counted by name, then its archive is found, downloaded and opened, and its sheets go
 * into the audio library; finish ends every load, good or bad, and runs the callbacks. The name
 * counter, SoundCpkLoader and SoundBinders have to agree: who wants a sheet, which loads are under
 * way, and which sheets came from an archive. Setup has to come before all of this, because it
 * provides the audio library.
 */
#include "game/sound/sound_manager.h"
#include "engine/core/asked.h"
#include "engine/core/content.h"
#include "engine/core/tell_each.h"
#include "engine/device/files.h"
#include "engine/scene/graph.h"
#include "game/assets/asset_manager.h"
#include "game/common/android_util.h"
#include "game/sound/archive_binder.h"
#include "game/sound/audio_library.h"
#include <algorithm>

namespace game {
FIELDS(SoundManager, initializer)

// ---- life
void SoundManager::initialize() {
    auto manager = Instance();
    if (!manager) return;
    // Has to come first, as the next line already uses the library that this puts in place.
    manager->Setup();
    manager->audioLibrary->attachDspBusSetting("DspBusSetting_0");
    BgmManager::Initialize();
    SeManager::Initialize();
}
void SoundManager::Setup() {
    audioLibrary = get<AudioLibrary>();
    // A further call finds the library and leaves, so the resident sheet is added just once.
    if (audioLibrary) return;
    audioLibrary = &gameObject().add<AudioLibrary>();
    audioLibrary->globalSettings("VDR.acf");
    std::string name = RESIDENT_RESOURCE_SOUND_NAME;
    // This sheet gets neither a count nor an entry in SoundBinders, so releasing all sheets leaves
    // it loaded.
    audioLibrary->add(name, readContent("sound/" + name + ".acb.bytes"), readContent("sound/" + name + ".awb.bytes"));
    StateMachine::playSound = [](const std::string& cue) { playSe(cue); };
}
void SoundManager::initializeAssetStorage() { SeManager::InitializeAssetStorage(); }
void SoundManager::reset() {
    BgmManager::Reset();
    SeManager::Reset();
}
void SoundManager::stopAll() {
    BgmManager::StopBgm();
    BgmManager::StopJingle();
    SeManager::StopSeAll(0);
}
void SoundManager::reboot() {
    stopAll();
    BgmManager::SetMute(false); // by a story that was leaping ahead
    auto manager = Instance();
    if (!manager) return;
    // The map is emptied before any callback runs. A SetupCpk that is still waiting then finds
    // that its loader isn't current and adds no sheet, and as its callbacks are gone from the
    // loader, they don't run twice.
    for (auto& [name, loader] : std::exchange(manager->SoundCpkLoader, {})) manager->finish(loader); // it ends here
    manager->ReleaseAllAudioAssetStorage();
}

// ---- counting
bool SoundManager::SubAssetNameCounter(const std::string& name) {
    // True only when the last user goes: a count of 2 drops to 1 and gives false, a count of 1
    // drops to 0, is removed and gives true. An unknown name gives false and changes nothing.
    auto count = assetNameCounter.find(name);
    return count && --*count <= 0 && assetNameCounter.remove(name);
}

// ---- loading
std::vector<std::string> SoundManager::getDownloadAssetNames(const std::string& cueName) {
    return {"Audio/" + cueName + ".cpk.bytes", "Audio/Bgm/" + cueName + ".cpk.bytes"};
}
std::string SoundManager::getCpkPath() { return AssetManager::CachePathName(); }
std::optional<std::string> SoundManager::findEntry(const std::string& name) {
    for (auto& entry : getDownloadAssetNames(name)) { // only one of them is there
        if (AssetManager::getAsset(AssetData::Type::ASSET_STORAGE, entry))
            return asked("sheet", name, std::optional(entry));
    }
    return asked("sheet", name, std::optional<std::string>());
}
std::string SoundManager::findCacheFile(const std::string& name) {
    // A copy of each entry, because the cache is flat and the slashes in the name are replaced
    // before the look-up.
    for (auto entry : getDownloadAssetNames(name)) {
        std::ranges::replace(entry, '/', AssetData::ASSETBUNDLE_SPLIT_CACHE_CHAR);
        auto path = getCpkPath() + AndroidUtil::ConvertFileNameIfNeed(entry);
        // With an error code a file system error counts as a missing file instead of throwing.
        std::error_code none;
        if (std::filesystem::exists(path, none)) return path;
    }
    return "";
}

void SoundManager::loadAudioAssetStorage(const std::string& name, Callback callback, CueType cueType) {
    // Loading without a manager throws, while releasing without one does nothing.
    auto manager = Instance();
    if (!manager) throwMissing("SoundManager");
    manager->LoadAudioAssetStorage(name, std::move(callback), cueType);
}
void SoundManager::LoadAudioAssetStorage(const std::string& name, Callback callback, CueType cueType) {
    // Has to be read before the next line, after which the name is counted in any case. Three
    // loads of one sheet show the paths: the first counts 1 and starts, a second during the
    // download counts 2 and just adds its callback, a third after it counts 3 and is called back
    // at once. Each of them needs its own release.
    bool isCounted = ExistsAssetNameCounter(name);
    AddAssetNameCounter(name);
    // Whoever joins a running load gets the cue type of the one who started it.
    if (auto loader = SoundCpkLoader.find(name)) {
        if (callback) (*loader)->callback.push_back(std::move(callback));
        return;
    }
    // Also covers sheets that are in the library without a load, such as the resident one.
    if (isCounted || (audioLibrary && audioLibrary->contains(name))) {
        if (callback) callback();
        return;
    }
    auto loader = make<CpkLoader>();
    loader->name = name;
    if (callback) loader->callback.push_back(std::move(callback));
    loader->cueType = cueType;
    beginLoad(loader);
}
void SoundManager::beginLoad(const Ref<CpkLoader>& loader) {
    // Registered before the download is asked for, since SetupCpk adds a sheet only for a loader
    // that is found here.
    SoundCpkLoader.set(loader->name, loader);
    auto entry = findEntry(loader->name);
    auto onDownloaded = whileAlive([this, loader](const Ref<AssetData>&) { run(SetupCpk(loader)); });
    // With no entry or no download started nothing would call back later, so the waiting callbacks
    // run now.
    if (!entry || !AssetManager::downloadAssetStorage(*entry, onDownloaded)) finish(loader);
}
Task SoundManager::SetupCpk(Ref<CpkLoader> loader) {
    // The loader is taken by value: the coroutine outlives its caller, and this reference points
    // into the loader.
    auto& name = loader->name;
    auto file = findCacheFile(name);
    if (!file.empty()) {
        auto binder = make<ArchiveBinder>(file);
        co_await until([binder] { return binder->isDone(); });
        // Things may have changed during the wait. The sheet is added only if the archive can be
        // read, someone still counts on the name, and no reboot has dropped this loader.
        if (!binder->isBroken() && ExistsAssetNameCounter(name) && isCurrent(loader)) {
            // Without this entry a later release would leave the sheet in the library.
            SoundBinders.insert(name);
            // Any other cue type gets an empty bank, so the sheet comes without its .awb part.
            auto bank = loader->cueType == CueType::ALL ? binder->content(name + ".awb") : std::string_view();
            audioLibrary->add(name, binder->content(name + ".acb"), bank);
        }
    }
    // Reached after a failure, too, so a callback means that the attempt is over, not that the
    // sheet is there.
    finish(loader);
}
bool SoundManager::isCurrent(const Ref<CpkLoader>& loader) const { // a reboot forgets those that were under way
    // Compares the loader itself and not just the name, because after a reboot a new load may run
    // under the same name.
    auto known = SoundCpkLoader.find(loader->name);
    return known && *known == loader;
}
void SoundManager::finish(const Ref<CpkLoader>& loader) {
    // Taken off the map before the callbacks run, so one that asks for the same sheet again
    // doesn't join a load that is already over. An outdated loader must not remove its successor.
    if (isCurrent(loader)) SoundCpkLoader.remove(loader->name);
    tellEach(std::exchange(loader->callback, {}));
}

void SoundManager::releaseAudioAssetStorage(const std::string& name) {
    auto manager = Instance();
    if (manager && manager->initializer) manager->ReleaseAudioAssetStorage(name);
}
void SoundManager::ReleaseAudioAssetStorage(const std::string& name) {
    // The order matters: the count goes down with each call, and only the last user gets as far as
    // SoundBinders. If the load is still under way there is no entry yet; SetupCpk then sees that
    // the count is gone and adds nothing.
    if (!SubAssetNameCounter(name) || !SoundBinders.erase(name)) return;
    audioLibrary->remove(name);
}
void SoundManager::ReleaseAllAudioAssetStorage() {
    // Goes by SoundBinders and ignores the counts, so sheets go even if someone still counts on
    // them.
    for (auto& name : std::exchange(SoundBinders, {})) audioLibrary->remove(name);
    RebootAssetNameCounter();
    BgmManager::forgetSheets();
}

void SoundManager::downloadAudioAssetStorage(const std::string& name, Callback callback, CueType cueType) {
    auto manager = Instance();
    if (!manager) throwMissing("SoundManager");
    manager->DownloadAudioAssetStorage(name, std::move(callback), cueType);
}
void SoundManager::DownloadAudioAssetStorage(const std::string& name, Callback callback, CueType) {
    // Only fetches the file: nothing is counted, opened or added to the library, so playing from
    // it still needs a load.
    auto entry = findEntry(name);
    auto onDownloaded = [callback](const Ref<AssetData>&) { callback(); };
    if (!entry || !AssetManager::downloadAssetStorage(*entry, onDownloaded)) callback();
}

// ---- questions
std::string SoundManager::getAssetName(const std::string& name) { return name.starts_with("ba") ? "Battle" : ""; }
std::string SoundManager::GetCueSheet(std::string_view cueName) const {
    if (!audioLibrary) return "";
    auto& sheets = audioLibrary->sheets();
    // If several sheets have the cue, the first in the library's order wins. Entries without cues
    // are passed over.
    auto found = std::ranges::find_if(sheets, [&](auto& sheet) { return sheet.cues && sheet.cues->exists(cueName); });
    return asked("cue", cueName, found != sheets.end()) ? found->name : "";
}
bool SoundManager::IsExistsSound(const std::string& cueSheetName, const std::string& cueName) const {
    // A sheet that isn't loaded gives the same false as a cue that its sheet lacks.
    auto sheet = audioLibrary ? audioLibrary->loaded(cueSheetName) : nullptr;
    return asked(cueSheetName, cueName, sheet && sheet->exists(cueName));
}
List<CueInfo> SoundManager::GetCueInfoList(const std::string& cueSheetName) const {
    auto sheet = audioLibrary ? audioLibrary->loaded(cueSheetName) : nullptr;
    return sheet ? sheet->cues().copy() : List<CueInfo>();
}
List<std::string> SoundManager::GetCueList(const std::string& cueSheetName) const {
    auto cues = GetCueInfoList(cueSheetName);
    // An unloaded sheet gives back a list that tests as false, unlike the list that is filled
    // below.
    if (!cues) return {};
    auto names = List<std::string>::empty();
    for (auto& cue : cues) names.add(cue.name);
    return names;
}
CueInfo SoundManager::GetCueInfo(const std::string& cueSheetName, const std::string& cueName) const {
    if (auto cues = GetCueInfoList(cueSheetName)) {
        for (auto& cue : cues) {
            if (cue.name == cueName) return cue;
        }
    }
    return {};
}
bool SoundManager::checkServantVoice(std::string path, const std::string& name, bool isCheck) {
    // SePlayer changes sheet names in the same way, so with isCheck the question is about the
    // sheet that a play would use.
    if (isCheck) std::ranges::replace(path, '/', '_');
    auto manager = Instance();
    return manager && manager->IsExistsSound(path, name);
}

// ---- names of voices
std::string SoundManager::getCharaVoiceAssetName(const std::string& name) {
    std::vector<std::string> parts;
    std::istringstream text(name);
    for (std::string part; std::getline(text, part, '_');) {
        // Empty parts don't count: "100_0__B010" still has three, but "100__B010" has two and
        // gives no sheet.
        if (!part.empty()) parts.push_back(part);
    }
    if (parts.size() < 3) return "";
    // Here the id is the second part: "NP_100_1" gives "Ultimar_100".
    if (name.starts_with("NP_")) return "Ultimar_" + parts[1];
    auto &id = parts[0], &kind = parts[2];
    // The third part decides: "100_0_H010" gives "ChrVoice_100".
    if (!kind.starts_with('B')) return "ChrVoice_" + id;
    static constexpr std::array ultimar{"B05", "B06", "B07", "B80", "B81", "B82"};
    // Needs exactly four characters, the first three from the list: "100_0_B050" gives
    // "Ultimar_100", while "100_0_B010" and "100_0_B05" give "Servants_100".
    bool isUltimar = kind.size() == 4 && std::ranges::find(ultimar, kind.substr(0, 3)) != ultimar.end();
    return (isUltimar ? "Ultimar_" : "Servants_") + id;
}
std::string SoundManager::getCharaVoiceFileName(const std::string& name) {
    if (name.starts_with("NP_")) return name;
    auto line = name.find('_');
    // Drops the id, which is already in the sheet's name: "100_0_B050" becomes "0_B050". A name
    // without a line has no cue.
    return line == name.npos ? "" : name.substr(line + 1);
}

// ---- playing
SoundManager::Player SoundManager::playSe(const std::string& name, float volume, float fadeinTime, Callback callback) {
    return SeManager::PlaySe(name, volume, fadeinTime, std::move(callback));
}
SoundManager::Player SoundManager::playSe(const std::string& name, Callback callback) {
    // The short forms fill in full volume and no fade, and end in the call to SeManager above.
    return playSe(name, DEFAULT_VOLUME, 0, std::move(callback));
}
SoundManager::Player SoundManager::playSe(const std::string& name, float volume, Callback callback) {
    return playSe(name, volume, 0, std::move(callback));
}
SoundManager::Player SoundManager::playSe(const std::string& assetName, const std::string& objectName, float volume,
                                          float fadeinTime, Callback callback) {
    return SeManager::PlaySe(assetName, objectName, volume, fadeinTime, std::move(callback));
}
SoundManager::Player SoundManager::playSe(const std::string& assetName, const std::string& objectName, float volume,
                                          Callback callback) {
    return playSe(assetName, objectName, volume, 0, std::move(callback));
}
SoundManager::Player SoundManager::playSeLoop(const std::string& name, float volume, float fadeinTime) {
    return SeManager::PlaySeLoop(name, volume, fadeinTime);
}
SoundManager::Player SoundManager::playSeLoop(const std::string& assetName, const std::string& name, float volume,
                                              float fadeinTime) {
    return SeManager::PlaySeLoop(assetName, name, volume, fadeinTime);
}

SoundManager::Player SoundManager::playVoice(const std::string& name, float volume, Callback callback) {
    return SeManager::PlayVoice(name, volume, std::move(callback));
}
SoundManager::Player SoundManager::playVoice(const std::string& name, Callback callback) {
    return playVoice(name, DEFAULT_VOLUME, std::move(callback));
}
SoundManager::Player SoundManager::playVoice(const std::string& assetName, const std::string& objectName, float volume,
                                             Callback callback) {
    return SeManager::PlayVoice(assetName, objectName, volume, std::move(callback));
}
SoundManager::Player SoundManager::playVoice(const Ref<AssetData>& assetData, const std::string& objectName,
                                             float volume, Callback callback) {
    return SeManager::PlayVoice(assetData, objectName, volume, std::move(callback));
}
SoundManager::Player SoundManager::playCharaVoice(const std::string& name, float volume) {
    auto sheet = getCharaVoiceAssetName(name);
    // A name that leads to no sheet gives an empty player, so test it before use.
    return sheet.empty() ? Player() : playVoice(sheet, getCharaVoiceFileName(name), volume, {});
}
void SoundManager::stopVoice(const std::string& assetName, const std::string& objectName, float fadeoutTime) {
    SeManager::StopSe(assetName, objectName, fadeoutTime);
}
void SoundManager::stopVoice(const std::string& name, float fadeoutTime) {
    // An empty name means all voices here, while changeVolumeVoice ignores it.
    if (name.empty()) return stopVoiceAll(fadeoutTime);
    SeManager::StopVoice(getCharaVoiceAssetName(name), getCharaVoiceFileName(name), fadeoutTime);
}
void SoundManager::changeVolumeVoice(const std::string& name, float volume, float fadeTime) {
    if (name.empty()) return;
    SeManager::ChangeVolumeVoice(getCharaVoiceAssetName(name), getCharaVoiceFileName(name), volume, fadeTime);
}
bool SoundManager::isBusyVoice(const std::string& name) {
    // Asks whether any voice at all is busy.
    if (name.empty()) return SeManager::IsBusyVoice("", "");
    return SeManager::IsBusyVoice(getCharaVoiceAssetName(name), getCharaVoiceFileName(name));
}
}
