#pragma once
// On the template of what begins a wave: how long it stays, and, for one in several phases, which clips those are.
//
// Phase p plays the clip `baseAnimationName` + p. One named in `switchPhase` has variants, of which the wave chooses
// one: the clip's name then ends in "_" and its number.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleParamComponent : public BaseMonoBehaviour {
public:
    float endtime = 1.5f;
    float nextStepTime = 0;                                   // when positive, the battle goes on after so many seconds
    std::string baseAnimationName, switchPhase, voiceDataStr; // phases in ascending order, separated by commas

    void SetEndressFlg(bool flg); // it stays until it's released, however short its effect
    void SetInfo(const List<int32_t>& animationIds, int32_t voiceId, Callback callback); // its voices are there
    void PlayStartEffect(int32_t start, int32_t end, Callback callback);
    void destroyed() override;
    COMPONENT(BattleParamComponent)

private:
    Task play(int32_t start, int32_t end, Callback callback);
    std::string clipOf(int32_t phase);
    std::map<int32_t, int32_t> variants_; // by phase
    std::string voicePath;
};
}
