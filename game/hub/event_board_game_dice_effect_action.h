#pragma once
// The thrown dice, inside the effect that rolls them. The effect's clip says when the guide speaks and when they lie.
#include "game/common/base_mono_behaviour.h"

namespace game {
class EventBoardGameDiceEffectAction : public BaseMonoBehaviour {
public:
    Wired<GameObject> rootDiceObj;                // one for each type of dice below it, in their order
    void Setup(int32_t diceType, int32_t servantId, std::string voiceCueName, std::function<void()> endAction);
    void PlayDiceVoice();
    void EndAnimation();
    COMPONENT(EventBoardGameDiceEffectAction)

private:
    int32_t servantId = 0;
    std::string voiceCueName; // empty: he throws silently
    std::function<void()> endAction;
};
}
