#pragma once
// How long the banner of a wave stays, on its template.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleParamComponent : public BaseMonoBehaviour {
public:
    float endtime = 1.5f;
    float nextStepTime = 0; // when positive, the battle goes on after so many seconds
    COMPONENT(BattleParamComponent)
};
}
