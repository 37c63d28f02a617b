/*
 * Runs a slot machine whose outcome is already settled: it picks clip and voices for that outcome
 * and lets the clip do the rest. SetGimmick() comes first, since it chooses the clip's number and
 * loads the voices; its callback tells when they can be played. StartGimmick() then starts the
 * clip, whose marks call back into the blur, sound and voice methods and at last EndGimmick(). The
 * voice sheet is held until the next SetGimmick(), ReleaseGimmickData() or the end of the
 * component.
 */
#include "game/stage/effects/slot_effect_component.h"
#include "engine/scene/clip_player.h"
#include "engine/view/renderer.h"
#include "game/common/helpers/basic_helper.h"
#include "game/masterdata/script.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(SlotEffectComponent, leftReelList, centerReelList, rightReelList, animationName, voiceTypeName, reelUvIdKey,
       reelBlurKey)
CALLABLE(SlotEffectComponent, EndGimmick, SetLeftReelBlur, SetCenterReelBlur, SetRightReelBlur, PlaySe, PlayVoice)

template<class Items> static std::string anyOf(const Items& items) {
    // Shuffles a copy and takes its first text. An empty list gives an empty text, which
    // PlayVoice() passes over.
    std::vector<std::string> texts;
    for (auto& item : items) texts.emplace_back(item);
    return texts.empty() ? "" : BasicHelper::Shuffle(texts)[0];
}
void SlotEffectComponent::SetGimmick(int32_t svtId, const BattleActionData::GimmickData& data, Callback endCb) {
    ReleaseGimmickData();
    // The first index chooses both the clip and the voices that answer the result, so indexArray
    // must not be empty. Beyond the lists the type is 0 and there is no answer; a negative index
    // becomes a huge size_t and ends the same way.
    auto index = size_t(data.indexArray[0]);
    animationType = index < data.animationTypes.size() ? data.animationTypes[index] : 0;
    std::vector<std::string> answers;
    if (index < data.resultVoiceIdArray.size()) {
        for (auto& voice : data.resultVoiceIdArray[index]["voice"].items()) answers.push_back(voice.text());
    }
    voiceIdArray = {anyOf(data.startVoiceIdArray), anyOf(answers)};
    // With the usual voiceTypeName, servant 100100 has the sheet "Servants_100100".
    voiceDataStr = voiceTypeName + "_" + std::to_string(svtId);
    SoundManager::loadAudioAssetStorage(voiceDataStr, std::move(endCb), SoundManager::CueType::ALL);
}
void SlotEffectComponent::ReleaseGimmickData() {
    // The name is emptied as it is handed over, so a second call, such as the one from
    // destroyed(), releases nothing.
    if (!voiceDataStr.empty()) SoundManager::releaseAudioAssetStorage(std::exchange(voiceDataStr, {}));
}

// ---- the reels. A flat cell shows one of the square pictures that lie side by side on its texture.
void SlotEffectComponent::show(const Cells& cells, const Reel& reel) {
    // The shorter list sets the end: cells without a value keep their picture, and values without
    // a cell are dropped.
    for (size_t i = 0; i < std::min(cells.size(), reel.size()); ++i) {
        auto& cell = cells[i];
        if (auto material = cell.material()) material->number(reelUvIdKey, float(reel[i]));
        auto flat = dynamic_cast<SpriteRenderer*>(&cell);
        if (!flat || !flat->texture() || flat->texture()->width() <= 0) continue;
        // The pictures are as wide as the texture is high. On a texture of 640x64 one takes 0.1 of
        // the width, and value 3 shows the part from 0.3 to 0.4.
        float width = float(flat->texture()->height()) / float(flat->texture()->width());
        flat->part({width * float(reel[i]), 0}, {width, 1});
    }
}
void SlotEffectComponent::SetReelVal(const Reel& leftReel, const Reel& centerReel, const Reel& rightReel) {
    show(leftReelList, leftReel);
    show(centerReelList, centerReel);
    show(rightReelList, rightReel);
}
void SlotEffectComponent::blur(const Cells& cells, int32_t isOn) {
    for (size_t i = 0; i < cells.size(); ++i) {
        // A cell with a material is told by number, and 1 alone means on. A sprite is also made
        // paler through its alpha, while its own colour stays.
        if (auto material = cells[i].material()) material->number(reelBlurKey, isOn == 1 ? 1 : 0);
        auto flat = dynamic_cast<SpriteRenderer*>(&cells[i]);
        if (flat) flat->colour({Vec3(flat->colour()), isOn == 1 ? 0.45f : 1});
    }
}

// ---- its run
void SlotEffectComponent::StartGimmick(Callback animCallback) {
    // Kept before the clip starts, because a missing player or clip leads straight to
    // EndGimmick(), which needs it. Type 2 plays the clip called animationName + "2".
    endCallback = std::move(animCallback);
    auto player = get<ClipPlayer>();
    if (!player || !player->play(animationName + std::to_string(animationType))) EndGimmick();
}
void SlotEffectComponent::EndGimmick() { callOnce(endCallback); }
void SlotEffectComponent::PlaySe(const std::string& seName) {
    auto words = script::split(seName, ':');
    words.size() > 1 ? SoundManager::playSe(words[0], words[1]) : SoundManager::playSe(seName);
}
void SlotEffectComponent::PlayVoice(int32_t index) {
    if (index < 0 || size_t(index) >= voiceIdArray.size() || voiceIdArray[size_t(index)].empty()) return;
    SoundManager::playVoice(voiceDataStr, voiceIdArray[size_t(index)], SoundManager::DEFAULT_VOLUME, {});
}
}
