/*
 * Loads a voice sheet and plays the lines of one piece from it in turn. Load() fetches the sheet,
 * with or without a list of pieces; StartVoice() then picks one by chance, while Say() puts the
 * caller's piece in the list's place. From there PlayVoice() starts a line, the player's callback
 * leads to EndPlayVoice(), and that plans the next line or ends the piece. Between the two,
 * playCnt is the index of the line to come.
 */
#include "game/sound/reward_voice.h"
#include "engine/core/answer.h"
#include "engine/core/random.h"
#include "game/header/event_help.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/uncovered.h"

namespace game {
FIELDS(RewardVoice)
CALLABLE(RewardVoice, StartVoice, PlayVoice, closeText)

void RewardVoice::Load(int32_t svtId, int32_t limitCount, const List<std::string>& voiceIds, SvtVoiceType::Type type,
                       Callback loaded) {
    Stop();
    if (voiceIds) {
        for (auto& label : voiceIds) {
            for (auto& piece : table<ServantVoiceMaster>().getEntity(type, svtId, limitCount, label)) {
                if (piece && !piece.isEmpty() && table<VoicePlayCondMaster>().isVoicePlay(svtId, piece[0]->id))
                    voiceList.push_back(piece);
            }
        }
    }
    // Stop() has emptied voiceAssetName, so there is no sheet to give back later, and StartVoice()
    // goes straight to the end.
    if (voiceList.empty()) return Call(loaded);
    voiceAssetName = table<ServantVoiceMaster>().getEntity(type, svtId, limitCount)->getVoiceAssetName();
    SoundManager::loadAudioAssetStorage(voiceAssetName, whileAlive(std::move(loaded)), SoundManager::CueType::ALL);
}

void RewardVoice::Load(const std::string& sheet, Callback loaded) {
    Stop();
    voiceAssetName = sheet;
    if (sheet.empty()) return Call(loaded);
    SoundManager::loadAudioAssetStorage(sheet, whileAlive(std::move(loaded)), SoundManager::CueType::ALL);
}
void RewardVoice::LoadGuide(int32_t svtId, int32_t limitCount, Callback greet) {
    auto& voices = table<ServantVoiceMaster>();
    auto set =
        voices.getEntityEventReward(SvtVoiceType::Type::GUIDE, ServantVoiceMaster::getSvtVoiceId(svtId), limitCount);
    // Run under a name, so that Finish() can call off the greeting even while the sheet is
    // loading.
    run(receive(set ? set->getVoiceAssetName() : "", std::move(greet)), "greeting");
}
Task RewardVoice::receive(std::string sheet, Callback greet) {
    co_await answer<Told>([&](auto tell) { Load(sheet, tell); });
    co_await uncovered();
    greet();
}
void RewardVoice::Say(const VoiceLines& lines, Callback end, bool isTextShown) {
    // Before the new end is set: a planned line or a callback of the previous piece would
    // otherwise bring it on too early. The previous end is dropped without a call.
    silence();
    end_ = std::move(end);
    voiceList.clear();
    selectVoiceIndex = playCnt = 0;
    if (!lines || lines.isEmpty() || voiceAssetName.empty()) return EndPlayVoice();
    voiceList.push_back(lines);
    std::string text;
    std::vector<float> pauses;
    for (auto& line : lines) {
        // A line without text adds neither text nor pause, so the two stay matched. It is still
        // spoken.
        if (!isTextShown || line->text.empty()) continue;
        text += line->text + "^";
        pauses.push_back(line->interval);
    }
    Talkdata = ScriptManager::settalk(balloon, text, pauses);
    PlayVoice();
}

void RewardVoice::Begin(float delay, Callback end) {
    end_ = std::move(end);
    callLater("StartVoice", delay);
}
void RewardVoice::StartVoice() {
    playCnt = 0;
    if (voiceList.empty()) return EndPlayVoice();
    selectVoiceIndex = size_t(randomRange(0, int32_t(voiceList.size())));
    PlayVoice();
}
void RewardVoice::PlayVoice() {
    auto& line = *voiceList.at(selectVoiceIndex)[playCnt++];
    if (onLine) onLine(line);
    voicePlayer = SoundManager::playVoice(voiceAssetName, line.id, SoundManager::DEFAULT_VOLUME,
                                          whileAlive([this] { EndPlayVoice(); }));
}
void RewardVoice::EndPlayVoice() {
    // With two lines, playCnt is 1 after the first, so the second follows after its own delay;
    // then it is 2 and the piece is over.
    if (!voiceList.empty() && playCnt < voiceList.at(selectVoiceIndex).size())
        return callLater("PlayVoice", voiceList[selectVoiceIndex][playCnt]->delay);
    // Only the text waits for readingTime; the end runs now.
    if (Talkdata && readingTime > 0)
        callLater("closeText", readingTime);
    else
        silence();
    callOnce(end_);
}

void RewardVoice::closeText() { Talkdata = nullptr; }
void RewardVoice::silence() {
    cancelCalls();
    if (auto player = std::exchange(voicePlayer, nullptr)) {
        // Removed before the stop, so that the stopped player can't lead to EndPlayVoice().
        player->RemoveCallback();
        player->StopSe(0);
    }
    closeText();
}
void RewardVoice::Finish() {
    stop("greeting");
    silence();
    callOnce(end_);
}
void RewardVoice::Stop() {
    // Dropped first, so nothing below can run it. The player is silenced before its sheet is
    // released.
    end_ = nullptr;
    silence();
    if (!voiceAssetName.empty()) SoundManager::releaseAudioAssetStorage(std::exchange(voiceAssetName, {}));
    voiceList.clear();
}
}
