/*
 * Holds the two callbacks of an effect, for the old code's going and for the end, and hands a
 * picture to its sprite.
 */
#include "game/combine/command_code_effect_component.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"

namespace game {
FIELDS(CommandCodeEffectComponent, commandCodeImg)
CALLABLE(CommandCodeEffectComponent, PlayDetachEffect, EndEffectFunc)

void CommandCodeEffectComponent::SetEndEffectCallbak(Callback action) {
    // An empty callback leaves the earlier one in place.
    if (action) endEffectCallback = std::move(action);
}
void CommandCodeEffectComponent::SetDetachEffect(Callback action) {
    if (action) commandCodeDetachAction = std::move(action);
}
void CommandCodeEffectComponent::SetCommandCodeImg(int32_t commandCodeId) {
    if (commandCodeImg) AtlasManager::SetCommandCodeImage(commandCodeImg, commandCodeId);
}
void CommandCodeEffectComponent::destroyed() {
    // Going comes before the end, so the old code is cleared before anyone waiting carries on.
    PlayDetachEffect();
    EndEffectFunc();
    CommonEffectComponent::destroyed();
}
}
