#pragma once
// Something that happens to a command code, on a card or where it is shown large.
//
// Its clip calls PlayDetachEffect when the code that was there goes, and EndEffectFunc once the player has seen it all.
// Each runs once; what the clip forgets runs when the effect is over.
#include "game/common/helpers/action_extensions.h"
#include "game/effect/common_effect_component.h"

namespace engine {
class Sprite;
}
namespace game {
class CommandCodeEffectComponent : public CommonEffectComponent {
public:
    Ptr<Sprite> commandCodeImg; // some show no code

    CommandCodeEffectComponent() { endtime = 0, losttime = 0.1f; } // its last pose, until the screen has changed
    void SetEndEffectCallbak(Callback action);
    void SetDetachEffect(Callback action);
    void SetCommandCodeImg(int32_t commandCodeId);
    void PlayDetachEffect() { callOnce(commandCodeDetachAction); }
    void EndEffectFunc() { callOnce(endEffectCallback); }
    void destroyed() override;
    COMPONENT(CommandCodeEffectComponent)

private:
    Callback endEffectCallback, commandCodeDetachAction;
};
}
