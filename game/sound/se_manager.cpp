/*
 * Plays effects, voices and interface sounds on a fixed number of sources. Interface sounds take
 * turns on a ring of their own. Everything else becomes a SePlayer in workSePlayerStatusList,
 * oldest first, and borrows one of seSources through EntrySource(). lateUpdate() moves the players
 * on each frame; one that is over gives back its source, leaves the list and is told to end. Calls
 * that stop, pause or change players reach them through each(), from the newest to the oldest.
 */
#include "game/sound/se_manager.h"
#include "game/assets/asset_data.h"
#include "game/sound/sound_logger.h"
#include "game/sound/sound_manager.h"
#include <algorithm>

namespace game {
FIELDS(SeManager, seMax)

static constexpr std::array systemSeClipNames{"sy1", "sy2", "sy3",  "sy4", "sy5", "sy6",
                                              "sy7", "sy8", "sy1a", "um1", "um2", "sy9"}; // by kind

// ---- set-up
void SeManager::Initialize() {
    // Emptied even without a manager; until InitializeAssetStorage() has finished again, sheetOf()
    // can rely only on what SoundManager finds.
    seAssetBundleList = residentSeAssetBundleList = {};
    if (auto manager = Instance()) manager->InitializeLocal();
}
void SeManager::InitializeLocal() {
    // The sources are made once. A later call only stops what plays.
    if (carrier) return Reset();
    carrier = &gameObject().addChild("SePlayerObject");
    for (int32_t i = 0; i < SYSTEM_SE_MAX; ++i) systemSeSources.emplace_back(&carrier->add<SoundSource>());
    for (int32_t i = 0; i < seMax; ++i) seSources.emplace_back(&carrier->add<SoundSource>());
    // Place i tells who holds seSources[i]; null means that it is free.
    sePlayerStatusList.resize(seSources.size());
    systemSeIdx = 0;
}
void SeManager::Reset() { StopSeAll(0); }

void SeManager::InitializeAssetStorage() {
    auto sounds = SoundManager::Instance();
    if (!Instance() || !sounds) return;
    isBusy = true;
    // Set to the full number before the first load, so a sheet that is there at once can't end the
    // count early. With two sheets, the first callback leaves 1 and returns, and the second builds
    // the lists. Each run has its own counter, and its callbacks hold on to it, so comparing it
    // with loadCounter tells an outdated run from the current one.
    auto left = loadCounter = std::make_shared<int32_t>(LoadSeList.size());
    auto onLoaded = [left, sounds = Ptr<SoundManager>(sounds)] {
        if (--*left > 0 || left != loadCounter) return; // or the game was started anew meanwhile
        auto namesOf = [&](const std::string& sheet, const std::string& folder) {
            auto names = sounds ? sounds->GetCueList(sheet) : List<std::string>();
            if (!names) return names;
            // The folder in front is what the lookups expect: a cue "a" of the sheet "SE" is kept
            // as "Se/a".
            for (auto& name : names.own()) name = folder + name;
            return names;
        };
        seAssetBundleList = namesOf("SE", "Se/");
        residentSeAssetBundleList = namesOf("ResidentSE", "ResidentSE/");
        isBusy = false;
    };
    for (auto& name : LoadSeList) sounds->LoadAudioAssetStorage(name, onLoaded, SoundManager::CueType::ALL);
}
static bool contains(const List<std::string>& names, const std::string& name) {
    // A list that is null contains nothing.
    return names && std::ranges::find(names, name) != names.end();
}
bool SeManager::IsDownloadFile(const std::string& pathName) { return contains(seAssetBundleList, pathName); }

// ---- volumes
void SeManager::SetMute(bool isOn) {
    // The new value is stored even without a manager and counts for what is played later. An
    // unchanged one ends here, without going through the players.
    if (std::exchange(isMute, isOn) == isOn) return;
    if (auto manager = Instance()) manager->applyVolumes();
}
void SeManager::SetMasterVolume(float volume) {
    if (std::exchange(masterVolume, volume) == volume) return;
    if (auto manager = Instance()) manager->applyVolumes();
}
void SeManager::SetVoiceMasterVolume(float volume) {
    if (std::exchange(masterVoiceVolume, volume) == volume) return;
    if (auto manager = Instance()) manager->applyVolumes();
}
void SeManager::applyVolumes() {
    // Muting stops interface sounds for good, and unmuting doesn't bring them back. They take a
    // new master volume when they are next played, whereas the players are told of every change
    // through MuteSe().
    if (isMute) {
        for (auto& source : systemSeSources) {
            if (source->IsPlaying()) source->Stop();
        }
    }
    each({}, &SePlayer::MuteSe);
}

// ---- interface sounds
SoundSource* SeManager::PlaySystemSe(SystemSeKind kind) {
    auto manager = Instance();
    if (!manager || !manager->carrier) return nullptr;
    auto& next = manager->systemSeIdx;
    auto source = manager->systemSeSources[size_t(next)];
    // One looping source that still plays is stepped over, so that the sound after it doesn't cut
    // it off. A sound that plays once is cut when its turn comes round.
    if (source->isLoop && source->IsPlaying()) {
        next = (next + 1) % SYSTEM_SE_MAX;
        source = manager->systemSeSources[size_t(next)];
    }
    // The caller still gets a source while muted, but nothing is set or started on it, and it
    // stays next in turn.
    if (isMute) return source;
    next = (next + 1) % SYSTEM_SE_MAX;
    source->Stop();
    source->cueSheet = SoundManager::RESIDENT_RESOURCE_SOUND_NAME;
    // The kind is the index into the names; at() throws for one beyond them.
    source->cueName = systemSeClipNames.at(size_t(kind));
    source->volume(masterVolume);
    // Set each time, since the source may have looped for its previous sound.
    source->isLoop = kind == SystemSeKind::METER;
    SoundLogger::tell(source->cueSheet, source->cueName, true);
    source->Play();
    return source;
}
void SeManager::StopSystemSe() {
    auto manager = Instance();
    if (!manager) return;
    for (auto& source : manager->systemSeSources) source->Stop();
}

// ---- playing
static SeManager::Player nothing(const Callback& callbackFunc) { // over before it began
    // Runs within the call, before the caller has its empty result, so a caller must be ready for
    // its callback by then.
    if (callbackFunc) callbackFunc();
    return {};
}
SeManager::Player SeManager::play(SeType type, const std::string& assetName, const std::string& objectName,
                                  float volume, float fadeinTime, bool isLoop, Callback callbackFunc) {
    auto manager = Instance();
    if (!manager) return nothing(callbackFunc);
    // Each request takes a new number, by which StopSe(num) finds its player again.
    auto number = ++manager->sePlayNum;
    auto player = make<SePlayer>(*manager, type, number, assetName, objectName, volume, fadeinTime, isLoop,
                                 std::move(callbackFunc));
    // Added at the back: each() and find() take the list's order for the order of starting.
    manager->workSePlayerStatusList.push_back(player);
    return player;
}
SeManager::Player SeManager::playByName(SeType type, const std::string& name, float volume, float fadeinTime,
                                        bool isLoop, Callback callbackFunc) {
    auto manager = Instance();
    if (!manager) return nothing(callbackFunc);
    auto sheet = sheetOf(name);
    if (!sheet.empty()) return play(type, sheet, name, volume, fadeinTime, isLoop, std::move(callbackFunc));
    // A name that no sheet has uses up a number too, just as play() would.
    ++manager->sePlayNum;
    SoundLogger::tell("", name, false);
    return nothing(callbackFunc);
}
std::string SeManager::sheetOf(const std::string& name) {
    auto sounds = SoundManager::Instance();
    // SoundManager is asked first, then the names of "ResidentSE", and those of "SE" last, so a
    // name that is in both lists plays from "ResidentSE". An empty result means that nobody knows
    // the name.
    auto sheet = sounds ? sounds->GetCueSheet(name) : "";
    if (!sheet.empty()) return sheet;
    if (contains(residentSeAssetBundleList, "ResidentSE/" + name)) return "ResidentSE";
    return IsDownloadFile(GetPathName(name)) ? "SE" : "";
}

SeManager::Player SeManager::PlaySe(const std::string& name, float volume, float fadeinTime, Callback callbackFunc) {
    return playByName(SeType::NORMAL, name, volume, fadeinTime, false, std::move(callbackFunc));
}
SeManager::Player SeManager::PlaySe(const std::string& assetName, const std::string& objectName, float volume,
                                    float fadeinTime, Callback callbackFunc) {
    return play(SeType::NORMAL, assetName, objectName, volume, fadeinTime, false, std::move(callbackFunc));
}
SeManager::Player SeManager::PlaySe(const Ref<AssetData>& assetData, const std::string& objectName, float volume,
                                    float fadeinTime, Callback callbackFunc) {
    // Only the asset's name goes on from here. The asset itself must not be null.
    return PlaySe(assetData->Name(), objectName, volume, fadeinTime, std::move(callbackFunc));
}
SeManager::Player SeManager::PlaySeLoop(const std::string& name, float volume, float fadeinTime) {
    return playByName(SeType::NORMAL, name, volume, fadeinTime, true, {});
}
SeManager::Player SeManager::PlaySeLoop(const std::string& assetName, const std::string& objectName, float volume,
                                        float fadeinTime) {
    return play(SeType::NORMAL, assetName, objectName, volume, fadeinTime, true, {});
}
SeManager::Player SeManager::PlaySeLoop(const Ref<AssetData>& assetData, const std::string& objectName, float volume,
                                        float fadeinTime) {
    return PlaySeLoop(assetData->Name(), objectName, volume, fadeinTime);
}
SeManager::Player SeManager::PlayVoice(const std::string& name, float volume, Callback callbackFunc) {
    // Voices differ from effects by their type, which StopVoiceAll() and PauseVoice() go by, and
    // they start without a fade.
    return playByName(SeType::VOICE, name, volume, 0, false, std::move(callbackFunc));
}
SeManager::Player SeManager::PlayVoice(const std::string& assetName, const std::string& objectName, float volume,
                                       Callback callbackFunc) {
    return play(SeType::VOICE, assetName, objectName, volume, 0, false, std::move(callbackFunc));
}
SeManager::Player SeManager::PlayVoice(const Ref<AssetData>& assetData, const std::string& objectName, float volume,
                                       Callback callbackFunc) {
    return PlayVoice(assetData->Name(), objectName, volume, std::move(callbackFunc));
}

// ---- one of them
bool SeManager::Wanted::fits(const SePlayer& player) const {
    // What is left empty fits everything: {} means all players, and a name alone finds effects as
    // well as voices, from whatever sheet.
    return (asset.empty() || asset == player.AssetName()) && (name.empty() || name == player.DataName()) &&
           (!type || type == player.Type());
}
void SeManager::each(const Wanted& wanted, const std::function<void(SePlayer&)>& use) {
    auto manager = Instance();
    if (!manager) return;
    // A copy, because what is done to a player may start others and so change the list. It also
    // keeps the players alive until the loop is through.
    auto players = manager->workSePlayerStatusList;
    for (auto player = players.rbegin(); player != players.rend(); ++player) {
        if (wanted.fits(**player)) use(**player);
    }
}
SeManager::Player SeManager::find(const Wanted& wanted) {
    Player newest;
    // Without this, an empty name would fit every player, and StopSe("") would stop the newest of
    // them.
    if (wanted.name.empty()) return newest; // nobody is meant
    each(wanted, [&](SePlayer& player) {
        // The newest comes first, so the first that fits is kept and the older ones are passed by.
        if (!newest) newest = &player;
    });
    return newest;
}
void SeManager::StopSe(int32_t num, float fadeoutTime) {
    each({}, [&](SePlayer& player) {
        if (player.PlayNum() == num) player.StopSe(fadeoutTime);
    });
}
void SeManager::StopSe(const std::string& name, float fadeoutTime) {
    // Only the newest of that name stops; older ones play on.
    if (auto player = find({.name = name})) player->StopSe(fadeoutTime);
}
void SeManager::StopSe(const std::string& assetName, const std::string& objectName, float fadeoutTime) {
    if (auto player = find({assetName, objectName})) player->StopSe(fadeoutTime);
}
void SeManager::StopVoice(const std::string& assetName, const std::string& objectName, float fadeoutTime) {
    if (auto player = find({assetName, objectName, SeType::VOICE})) player->StopSe(fadeoutTime);
}
void SeManager::ChangeVolumeSe(const std::string& name, float volume, float fadeTime) {
    if (auto player = find({.name = name})) player->ChangeVolume(volume, fadeTime);
}
void SeManager::ChangeVolumeSe(const std::string& assetName, const std::string& objectName, float volume,
                               float fadeTime) {
    if (auto player = find({assetName, objectName})) player->ChangeVolume(volume, fadeTime);
}
void SeManager::ChangeVolumeVoice(const std::string& assetName, const std::string& objectName, float volume,
                                  float fadeTime) {
    if (auto player = find({assetName, objectName, SeType::VOICE})) player->ChangeVolume(volume, fadeTime);
}
void SeManager::SetPitchSe(const std::string& name, float pitch) {
    if (auto player = find({.name = name})) player->Pitch(pitch);
}
float SeManager::GetPitchSe(const std::string& name) {
    auto player = find({.name = name});
    // 0 also stands for no such player.
    return player ? player->Pitch() : 0;
}

// ---- all of them
void SeManager::StopSeAll(float fadeoutTime) {
    // Players that are fading out stay in the list until lateUpdate() finds them over.
    each({}, [&](SePlayer& player) { player.StopSe(fadeoutTime); });
}
void SeManager::StopVoiceAll(float fadeoutTime) {
    each({.type = SeType::VOICE}, [&](SePlayer& player) { player.StopSe(fadeoutTime); });
}
void SeManager::PauseSe(bool isPause) {
    each({.type = SeType::NORMAL}, [&](SePlayer& player) { player.SetPause(isPause); });
}
void SeManager::PauseVoice(bool isPause) {
    each({.type = SeType::VOICE}, [&](SePlayer& player) { player.SetPause(isPause); });
}
bool SeManager::isBusyAny(const Wanted& wanted) {
    // With both names given, an older player that is still busy doesn't count. Otherwise one busy
    // player is enough: IsBusySe() leaves the sheet open, so it looks at all effects of the name.
    if (!wanted.asset.empty() && !wanted.name.empty()) { // the newest answers for them
        auto player = find(wanted);
        return player && player->IsBusy();
    }
    bool isBusyOne = false;
    each(wanted, [&](SePlayer& player) { isBusyOne |= player.IsBusy(); });
    return isBusyOne;
}
bool SeManager::IsBusySe(const std::string& name) { return isBusyAny({"", name, SeType::NORMAL}); }
bool SeManager::IsBusyVoice(const std::string& assetName, const std::string& objectName) {
    return isBusyAny({assetName, objectName, SeType::VOICE});
}

// ---- sources
SoundSource* SeManager::EntrySource(SePlayer& player) {
    auto give = [&](size_t place) {
        // The place is taken before the source is handed out, so no other player finds it free.
        sePlayerStatusList[place] = &player;
        return seSources[place].get();
    };
    for (size_t i = 0; i < seSources.size(); ++i) {
        auto other = sePlayerStatusList[i];
        // A free place is skipped even if its source still bears this cue from an earlier sound;
        // only one that is held counts.
        if (!other || seSources[i]->cueSheet != player.AssetName() || seSources[i]->cueName != player.DataName())
            continue;
        // The same cue doesn't sound twice at a time: the earlier player stops without a fade and
        // the new one takes over its source. The place is written after the stop, so it names the
        // new player even if stopping had cleared it.
        other->StopSe(0);
        return give(i);
    }
    auto free = std::ranges::find(sePlayerStatusList, nullptr);
    // Null when all places are held; no other cue is cut to make room.
    return free == sePlayerStatusList.end() ? nullptr : give(size_t(free - sePlayerStatusList.begin()));
}
bool SeManager::ReleaseSource(SePlayer& player) {
    auto place = std::ranges::find(sePlayerStatusList, &player);
    // A player whose source went to another in EntrySource() is no longer found here, so its
    // release doesn't stop the new owner's sound.
    if (place == sePlayerStatusList.end()) return false;
    seSources[size_t(place - sePlayerStatusList.begin())]->Stop();
    *place = nullptr;
    return true;
}

void SeManager::lateUpdate() {
    if (!carrier) return;
    auto delta = float(world().clock.realDelta);
    auto& players = workSePlayerStatusList;
    // From the back, so erasing one doesn't shift those still to be visited. Players added
    // meanwhile have their first update in the next frame.
    for (size_t i = players.size(); i-- > 0;) { // callbacks may add more behind it
        // Its own reference, since erasing below drops the one in the list while end() is still to
        // come.
        auto player = players[i];
        // A paused player keeps its place in the list and its source, and its time stands still.
        // Update() returns false once the player is over.
        if (player->IsPause() || player->Update(delta)) continue;
        ReleaseSource(*player);
        players.erase(players.begin() + ptrdiff_t(i));
        // Last, so that a callback which starts another sound finds the source free and this
        // player gone from the list.
        player->end();
    }
}
}
