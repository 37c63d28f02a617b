/*
 * Decides which sound is heard at a moment of the device, and in whose voice. The events that draw
 * pick a name from their list and hand it to speak(), which asks whether it may play, prefers a
 * clip of the device's own, and otherwise rewrites group and name for the one who plays the
 * device. playCue() makes sheet, cue and caption of them for the player's DeviceSounds, which also
 * keep the choice that events of one group share. The events for missed functions ask the record
 * before all that.
 */
#include "game/stage/sequence/device_audio.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_data.h"
#include "game/common/weight_rate.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/se_manager.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_voice.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/device_sounds.h"

namespace game {
using std::string;
FIELDS(USVDRPlayBgmEvent, bgmName, volume, fadeTime)
FIELDS(USVDRPlayAudioEvent, category, audioType, groupId, soundId, NotPlayHighspeed, NotPlayNomalspeed,
       disableServantChange, doNotPlayLimitCounts, audioClip, loop)
FIELDS(USVDRPlayAudioEventRandom, syncPlayGroup, playAudioDataList, audioClips, registPlayedFlag)
FIELDS(USVDRPlayAudioEventConditional, audioDataList)
FIELDS(USVDRPlayAudioEventMissFunction, missFuncList)
FIELDS(USVDRPlayAudioEventRandomMissFunction, missFuncList)

void USVDRPlayBgmEvent::fire() { player()->sounds().playBgm(bgmName, volume, fadeTime); }

// ---- who says which line
namespace {
// Only a number, a single character and a rest make a line, here 100100, 0 and B050. Another name,
// such as "NP_100100_START", leaves all three parts empty, and isLine() is false.
struct Spoken { // "100100_0_B050"
    string speaker, prefix, label;
    explicit Spoken(const string& sound) {
        auto first = sound.find('_'), second = first == sound.npos ? sound.npos : sound.find('_', first + 1);
        // Without any "_" both are npos, and npos + 2 wraps round to 1, so such a name is turned
        // away here, too.
        if (second != first + 2 || !script::readNumber(sound.substr(0, first))) return;
        speaker = sound.substr(0, first);
        prefix = sound.substr(first + 1, 1);
        label = sound.substr(second + 1);
    }
    bool isLine() const { return !label.empty(); }
};
string replaced(string text, const string& what, const string& by) {
    // The search goes on behind what was put in, so `by` may contain `what` without an endless
    // loop.
    for (size_t at = 0; !what.empty() && (at = text.find(what, at)) != text.npos; at += by.size())
        text.replace(at, what.size(), by);
    return text;
}
}

// Without a performance nothing is asked. Otherwise "0,1" silences the event for an actor at limit
// count 0 or 1, and then the flag for the present speed decides.
bool USVDRPlayAudioEvent::mayPlay() const {
    if (!performance()) return true;
    for (auto& stage : script::split(doNotPlayLimitCounts, ',')) {
        if (script::readNumber(stage) == actor()->getLimitCount()) return false;
    }
    bool isHurried = performance()->data->IsHighspeedTd(actor()->BattleSvtData());
    return !(isHurried ? NotPlayHighspeed : NotPlayNomalspeed);
}
void USVDRPlayAudioEvent::fire() { speak(groupId, soundId); }
void USVDRPlayAudioEvent::playClip(float from) {
    clip_.volume(SeManager::MasterVolume());
    clip_.play(audioClip->open(double(from)));
}
void USVDRPlayAudioEvent::process(float) {
    if (loop && audioClip && clip_.status() == SoundPlayer::Status::Ended) playClip(0);
}
void USVDRPlayAudioEvent::speak(string group, string sound) {
    if (!mayPlay()) return;
    if (audioClip) {
        if (player()->isSkipped()) return;
        // A clip never outlasts the timeline: with 10 seconds in all, an event at 7 and a clip of
        // 5, the length is 3. A length that was given stays.
        float left = std::max(timeline()->duration() - at, 0.0f);
        if (length <= 0) length = loop ? left : std::min(float(audioClip->length()), left);
        untilOver([this] { clip_.stop(); });
        return playClip(0);
    }
    if (!actor()) return playCue(group, sound);
    auto own = std::to_string(actor()->getActorSvtId());
    bool isShared = std::ranges::any_of(std::array{"RESSA_SVT_ID1", "RESSA_SVT_ID2"}, [&](auto name) {
        return group == std::to_string(ConstantMaster::getValue(name));
    });
    Spoken line(sound);
    // Under a shared id the actor puts his own in its place: for 200100, "100100_0_B050" becomes
    // "200100_0_B050" and "NP_100100_START" becomes "NP_200100_START".
    if (isShared) {
        group = own;
        if (line.isLine()) sound = own + "_" + line.prefix + "_" + line.label;
        auto end = sound.starts_with("NP_") ? sound.find('_', 3) : sound.npos; // "NP_100100_START"
        if (end != sound.npos && script::readNumber(sound.substr(3, end - 3))) sound = "NP_" + own + sound.substr(end);
    }
    if (category == AudioCategory::ServantUltimar) {
        if (line.isLine()) {
            auto label = player()->sounds().fixed(line.label);
            // An empty label means that the line is not to be said at all.
            if (label.empty()) return;
            sound = replaced(sound, line.label, label);
        }
        int32_t other = actor()->getOverwriteSvtVoiceId();
        auto voice = std::to_string(
            other ? other : ServantAssetLoadManager::getVoiceId(actor()->getActorSvtId(), actor()->getLimitCount()));
        // This has to come after the shared names were rewritten, since it looks for the actor's
        // own id in the name: with 200100 and the voice 200300, "200100_0_B050" becomes
        // "200300_0_B050".
        if (!disableServantChange && voice != own) {
            group = voice;
            sound = replaced(sound, own, voice);
        }
    }
    playCue(group, sound);
}
void USVDRPlayAudioEvent::playCue(const string& group, const string& sound) {
    static constexpr std::array FOLDERS{"Ultimar/", "Servants/", "ChrVoice/", "", "Battle", "Battle"};
    if (sound.empty()) return;
    DeviceSounds::Line cue{.sheet = FOLDERS[size_t(category)], .cue = sound};
    // Only the folders of servants take the group, as in "Servants/100100"; the other sheets are
    // complete.
    if (cue.sheet.ends_with('/')) cue.sheet += group;
    Spoken line(sound);
    if (line.isLine()) {
        int32_t speaker = std::atoi(line.speaker.c_str()), stage = std::atoi(line.prefix.c_str());
        // The cue goes without its speaker, "0_B050". If there is an actor, the number before the
        // label comes from his stage and not from the name.
        cue.cue = line.prefix + "_" + line.label;
        if (actor()) {
            stage = actor()->getLimitCount();
            cue.cue = std::to_string(table<ServantLimitAddMaster>().getVoicePrefix(actor()->getServantId(), stage)) +
                      "_" + line.label;
        }
        auto text = table<NpVoiceCaptionsMaster>().getNpVoice(speaker, stage, cue.cue);
        if (text) cue.caption = text->text;
    }
    // Asked before it is known whether this is a voice, so it silences effects as well.
    if (actor() && actor()->get<ActorVoice>()->isNoVoice()) return;
    // Auto takes a sound for a voice if its category is ServantBattle or its name is a line;
    // otherwise the type decides.
    cue.isVoice = audioType == AudioType::Auto ? category == AudioCategory::ServantBattle || line.isLine()
                                               : audioType != AudioType::SE;
    cue.letsOthersFinish = audioType == AudioType::VoiceNotStop;
    auto looks = actor() ? actor()->get<ActorLooks>() : nullptr;
    if (cue.isVoice && looks && (looks->isShadowServant() || looks->isChocoServant())) return;
    player()->sounds().play(cue);
}

// ---- one of several
void USVDRPlayAudioEventRandom::fire() {
    auto& sounds = player()->sounds();
    std::vector<string> names;
    std::vector<int32_t> weights;
    for (auto& entry : script::split(playAudioDataList, ',')) {
        auto words = script::split(entry, ':');
        auto star = words[0].find('*');
        names.push_back(words[0].substr(0, star));
        bool isMeant = isAllowed(names.back()) && !(isEnemys() && words.size() > 1);
        // Who is not meant stays in the list with weight 0, so that places keep their numbers for
        // the whole group. "100100_0_B050*70" weighs 70, a name without "*" weighs 1.
        weights.push_back(!isMeant ? 0 : star == string::npos ? 1 : std::atoi(words[0].c_str() + star + 1));
    }
    if (names.empty()) return;
    int32_t choice = syncPlayGroup.empty() ? -1 : sounds.getPlayAudioSyncGroup(syncPlayGroup);
    if (choice < 0) choice = RandomUtility::GetRandomRangeIndex(weights, 0);
    // The group's choice may come from a longer list: place 3 in a list of two names gives the
    // last, place 1.
    auto& name = names[std::min(size_t(choice), names.size() - 1)];
    if (!syncPlayGroup.empty())
        sounds.setPlayAudioSyncGroup(syncPlayGroup, choice, registPlayedFlag ? Spoken(name).label : "");
    // Forgets the clip of an earlier draw; else speak() would play that one instead of the name
    // drawn now.
    audioClip = nullptr;
    for (size_t i = 0; i < audioClips.size(); ++i) {
        if (audioClips[i].name() == name) audioClip = &audioClips[i];
    }
    speak(groupId, name);
}
void USVDRPlayAudioEventConditional::fire() {
    if (!audioDataList.empty()) playAudioDataList = audioDataList;
    USVDRPlayAudioEventRandom::fire();
}
// Group "0" stands for the actor. A name that is no line, or a speaker of 0, is never allowed.
bool USVDRPlayAudioEventConditional::isAllowed(const string& sound) const {
    Spoken line(sound);
    auto speaker = groupId == "0" && actor() ? actor()->getActorSvtId() : std::atoi(groupId.c_str());
    return line.isLine() && speaker && table<VoicePlayCondMaster>().isVoicePlay(speaker, line.label);
}
// With "1,3" both must have missed; one miss of two is silence, and so is an empty count. It goes
// straight to playCue(), so neither mayPlay() nor the change of speaker applies.
void USVDRPlayAudioEventMissFunction::fire() {
    if (auto asked = functions(missFuncList); asked.listed > 0 && asked.missed == asked.listed)
        playCue(groupId, soundId);
}
void USVDRPlayAudioEventRandomMissFunction::fire() {
    if (auto asked = functions(missFuncList); asked.listed > 0 && asked.missed == asked.listed)
        USVDRPlayAudioEventRandom::fire();
}
}
