/*
 * Plays the phases of an effect one after another as clips and looks after the voices that go with
 * it. SetInfo has to come before PlayStartEffect, as it fills the variants from which clipOf
 * builds the names. The voice sheet it loads is remembered and released when the component goes.
 */
#include "game/stage/effects/battle_param_component.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/text_form.h"
#include "game/effect/common_effect_component.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(BattleParamComponent, endtime, nextStepTime, baseAnimationName, switchPhase, voiceDataStr)

void BattleParamComponent::SetInfo(const List<int32_t>& animationIds, int32_t voiceId, Callback callback) {
    size_t next = 0;
    split(switchPhase, ',', [&](std::string_view phase) {
        int32_t p = 0;
        // Ids are dealt out in the order of the phases: "2,4" with 7 and 9 makes phase 2 play the
        // base name + "2_7" and phase 4 the base name + "4_9". A phase that can't be read uses up
        // no id, and one left without an id keeps the plain name.
        if (number(phase, p) && animationIds && next < animationIds.size()) variants_[p] = animationIds[next++];
    });
    if (voiceId < 1) return Call(callback);
    voicePath = voiceDataStr + "_" + std::to_string(voiceId);
    SoundManager::loadAudioAssetStorage(voicePath, std::move(callback), SoundManager::CueType::ALL);
}
void BattleParamComponent::SetEndressFlg(bool flg) {
    if (auto effect = get<CommonEffectComponent>()) effect->SetEndlessEnable(flg);
}
std::string BattleParamComponent::clipOf(int32_t phase) {
    auto variant = variants_.find(phase);
    auto name = baseAnimationName + std::to_string(phase);
    return variant == variants_.end() ? name : name + "_" + std::to_string(variant->second);
}
void BattleParamComponent::PlayStartEffect(int32_t start, int32_t end, Callback callback) {
    // A result of 0 is taken as a task that didn't start, so the callback is answered here;
    // otherwise play answers it at its end.
    if (run(play(start, end, callback)) == 0) Call(callback);
}
Task BattleParamComponent::play(int32_t start, int32_t end, Callback callback) {
    auto player = get<ClipPlayer>();
    // Without a player, or with an end before the start, the loop is skipped and the callback
    // comes at once.
    for (int32_t phase = start; player && phase <= end; ++phase) {
        player->play(clipOf(phase));
        while (player->isPlaying()) co_await nextFrame();
    }
    Call(callback);
}
void BattleParamComponent::destroyed() {
    if (!voicePath.empty()) SoundManager::releaseAudioAssetStorage(voicePath);
}
}
