/*
 * Handles the sound around one treasure device. load fetches the owner's voice sheet, lower halves
 * the music and remembers its name and volume, playBgm may put another piece in its place, and
 * restore or TdDelayEnd bring the old one back and release the sheet a second later. owner_ is set
 * only from load to restore, and volume_ tells whether there is any music to put right. What the
 * events record through setPlayAudioSyncGroup is settled in restore, while the owner is still
 * known.
 */
#include "game/stage/sequence/device_sounds.h"
#include "engine/core/answer.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_data.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/device_audio.h"
#include "game/story/script_manager.h"

namespace game {
FIELDS(DeviceSounds)
CALLABLE(DeviceSounds, ReleaseCpk)
static constexpr const char* FIRST_VOICE = "B050";

// Turns the loader's callback into something load can wait for. The name is taken by value because
// the lambda refers to it while the task is suspended.
static Task loadSheet(std::string name) {
    co_await answer<Told>(
        [&](auto tell) { SoundManager::loadAudioAssetStorage(name, tell, SoundManager::CueType::ALL); });
}
Task DeviceSounds::load(Ptr<BattleActorControl> owner, int32_t overwriteSvtVoiceId, Ptr<GameObject> sequence) {
    owner_ = owner;
    chosen_.clear();
    said_.clear();
    auto combatant = owner->BattleSvtData();
    auto device = table<TreasureDvcMaster>().getEntityFromId(combatant->TreasureDvcId());
    endsLater_ = device && device->IsDelayEnd();
    // Three states: no value lets every label through, a text replaces the label's set, and an
    // empty text silences it; see fixed.
    fixedVoice_ = combatant->isEnemy ? combatant->getOverrideTDVoice() : std::nullopt;
    kept_.clear();
    for (int32_t id : device ? orEmpty(device->getRelatedBgms()) : Ids::empty()) {
        if (auto music = table<BgmMaster>().getEntityFromId(id)) kept_.push_back(music->fileName);
    }
    // A release that end() put off for the device before may still be due. It would fire after
    // sheet_ is set below and take the new sheet away, so it is cancelled and done here instead.
    cancelCalls("ReleaseCpk");
    ReleaseCpk();
    int32_t voice = overwriteSvtVoiceId ? overwriteSvtVoiceId
                                        : ServantAssetLoadManager::getVoiceId(combatant->getActorSvtId(),
                                                                              combatant->getDispLimitCount());
    // The name is kept before the wait, so that destroyed() can release the sheet even while it is
    // still loading.
    sheet_ = "Ultimar_" + std::to_string(voice);
    co_await loadSheet(sheet_);
    auto music = sequence ? sequence->getBelow<USVDRPlayBgmEvent>(true) : nullptr;
    if (music && !music->bgmName.empty())
        co_await answer<Told>([&](auto tell) {
            SoundManager::downloadAudioAssetStorage(music->bgmName, tell, SoundManager::CueType::ALL);
        });
}
// The exchange empties sheet_, so a second call releases nothing.
void DeviceSounds::ReleaseCpk() {
    if (!sheet_.empty()) SoundManager::releaseAudioAssetStorage(std::exchange(sheet_, ""));
}

// ---- music
Task DeviceSounds::fade(float from, float to, float time) {
    double begun = world().clock.time;
    // The share comes from the clock, not from counted frames: from 0.8 to 0.4 in 0.3 s gives 0.6
    // after 0.15 s. The last step is cut to exactly 1, so the volume ends on its goal. The time
    // has to be above zero, as it divides.
    for (float part = 0; part < 1; co_await nextFrame()) {
        part = std::min(float(world().clock.time - begun) / time, 1.0f);
        if (auto music = BgmManager::Instance()) music->BgmVolume(from + (to - from) * part);
    }
}
void DeviceSounds::lower() {
    auto music = BgmManager::Instance();
    if (!music) return;
    // With music at 0.8 the first call fades to 0.4; a second one before the end still aims at
    // 0.4, not at half of that.
    if (volume_ < 0) volume_ = music->BgmVolume(); // else an earlier one hasn't ended yet
    music_ = BgmManager::GetBgmName();
    stop("fade");
    run(fade(music->BgmVolume(), volume_ / 2, 0.3f), "fade");
    if (!speaksForCollection()) return;
    auto& data = *owner_->performance()->data;
    int32_t svt = owner_->getActorSvtId(), mark = markOf(FIRST_VOICE);
    // Has to be asked before the mark is added below: registNobleVoiceRandomPlay may take back
    // only a mark that was set here.
    wasDefaultHeard_ = mark > 0 && data.checkServantVoicePlayed(svt, mark);
    if (mark > 0) data.AddServantVoicePlayed(svt, mark);
    int32_t second =
        BalanceConfig::TreasureDeviceIdRessa3 == owner_->BattleSvtData()->TreasureDvcId() ? markOf("B060") : 0;
    if (second > 0) data.AddServantVoicePlayed(svt, second);
}
// Compares with the piece that lower remembered, not with the one playing now.
bool DeviceSounds::CheckNewBgm(const std::string& name) const {
    return name != music_ && std::ranges::find(kept_, music_) == kept_.end();
}
void DeviceSounds::playBgm(const std::string& name, float volume, float fadeTime) {
    auto music = BgmManager::Instance();
    if (!music || !CheckNewBgm(name) || get<BattleSequenceManager>()->isSkipped()) return;
    // Only the old piece's place counts. Once the device's own music runs, a further change must
    // not overwrite it.
    if (BgmManager::GetBgmName() == music_) musicTime_ = music->PlayTime();
    // Otherwise the fade begun in lower would go on turning the volume of the new piece.
    stop("fade");
    SoundManager::playBgm(name, volume, fadeTime);
}
void DeviceSounds::restore() {
    // Needs owner_, so it comes before that is cleared.
    registNobleVoiceRandomPlay();
    owner_ = nullptr;
    if (!endsLater_) end();
}
void DeviceSounds::TdDelayEnd() {
    if (std::exchange(endsLater_, false)) end();
}
void DeviceSounds::end() {
    constexpr double LINES_END = 1;
    CrossFadeBgm();
    callLater("ReleaseCpk", LINES_END);
}
void DeviceSounds::CrossFadeBgm() {
    constexpr int64_t HEARD_AGAIN = 800; // milliseconds before the place where it was broken off
    constexpr float TIME = 0.5f;
    auto music = BgmManager::Instance();
    // Taking the volume out makes a second call return below without touching the music.
    float volume = std::exchange(volume_, -1.0f);
    if (!music || volume < 0) return;
    stop("fade");
    // Three cases: silence before means fading out; another piece now means going back to the old
    // one, so that 5000 ms becomes 4200 and 300 becomes 0; the same piece only gets louder, at
    // once if no fade was started.
    if (music_.empty()) // it was quiet
        BgmManager::FadeoutBgm(TIME, {});
    else if (BgmManager::GetBgmName() != music_)
        BgmManager::PlayBgm(music_, volume, TIME, std::max<int64_t>(0, musicTime_ - HEARD_AGAIN));
    else if (run(fade(music->BgmVolume(), volume, TIME), "fade") == 0)
        music->BgmVolume(volume);
}
void DeviceSounds::destroyed() {
    auto music = BgmManager::Instance();
    // No later frame is left for a fade here, so the volume is set in one step.
    if (music && volume_ >= 0) music->BgmVolume(volume_);
    ReleaseCpk();
}

// ---- lines
std::string DeviceSounds::fixed(const std::string& label) const {
    constexpr size_t SET = 3; // letters that name the set; the one behind them is the line in it
    if (!fixedVoice_) return label;
    // With "B110" fixed, "B051" becomes "B11" + "1" = "B111". A label of three letters or fewer
    // has no line part, so the fixed text is used whole.
    return fixedVoice_->empty() || label.size() <= SET ? *fixedVoice_ : fixedVoice_->substr(0, SET) + label.substr(SET);
}
void DeviceSounds::hush() {
    if (auto line = lastVoice_.as<SePlayer>()) line->StopSe(0.2f);
}
void DeviceSounds::play(const Line& line) {
    if (get<BattleSequenceManager>()->isSkipped()) return;
    if (!line.isVoice) {
        line.sheet.empty() ? SoundManager::playSe(line.cue) : SoundManager::playSe(line.sheet, line.cue);
        return;
    }
    // If the check fails, the line before goes on and the captions stay.
    if (!SoundManager::checkServantVoice(line.sheet, line.cue, true)) return;
    auto before = lastVoice_.as<SePlayer>();
    if (before && !line.letsOthersFinish && owner_ &&
        owner_->performance()->data->IsHighspeedTd(owner_->BattleSvtData()))
        before->StopSe(0);
    lastVoice_ = SoundManager::playVoice(line.sheet, line.cue, 1, {});
    if (!line.caption.empty() && OptionManager::GetNpVoiceLabel()) ScriptManager::setNpCaptions(line.caption);
}
int32_t DeviceSounds::getPlayAudioSyncGroup(const std::string& group) const {
    auto found = chosen_.find(group);
    return found == chosen_.end() ? -1 : found->second;
}
void DeviceSounds::setPlayAudioSyncGroup(const std::string& group, int32_t choice, const std::string& label) {
    chosen_[group] = choice;
    // Without a label the choice holds for the group, but nothing counts for the collection.
    if (!label.empty()) said_.insert(label);
}
bool DeviceSounds::speaksForCollection() const {
    return owner_ && !owner_->IsEnemy() && !get<BattleSequenceManager>()->IsDemoMode() &&
           owner_->BattleSvtData()->followerType == Follower::Type::NONE;
}
int32_t DeviceSounds::markOf(const std::string& label) const {
    return table<VoiceMaster>().getFlagRequestNumber(owner_->getActorSvtId(), "_" + label, false);
}
// One of several lines was said instead of the usual one: that counts.
void DeviceSounds::registNobleVoiceRandomPlay() {
    if (said_.empty() || !speaksForCollection()) return;
    auto& data = *owner_->performance()->data;
    int32_t svt = owner_->getActorSvtId();
    // The first line was marked in lower on the assumption that it would be heard. The mark is
    // removed before the loop, because said_ may contain that very line and then sets it again.
    if (int32_t mark = markOf(FIRST_VOICE); mark > 0 && !wasDefaultHeard_) data.removeServantVoicePlayed(svt, mark);
    for (auto& label : said_) {
        if (int32_t mark = markOf(label); mark > 0) data.AddServantVoicePlayed(svt, mark);
    }
}
}
