/*
 * Looks up a command card's rates and traits in CardMaster by its type and place in the chain, and
 * picks the picture for it.
 */
#include "game/common/kinds/battle_command.h"
#include "engine/view/sprite.h"
#include "game/masterdata/tables/battle/card.h"

namespace game {
float BattleCommand::getMagnification(int32_t type, int32_t index) { return CardMaster::getAtk(type, index); }
float BattleCommand::getNpMagnification(int32_t type, int32_t index) { return CardMaster::getTdGauge(type, index); }
float BattleCommand::getCriticalMagnification(int32_t type, int32_t index) {
    return CardMaster::getCritical(type, index);
}
List<int32_t> BattleCommand::getIndividuality(int32_t type, int32_t index) {
    return CardMaster::getIndividualities(type, index);
}
const char* BattleCommand::getSpriteName(int32_t type) {
    return isARTS(type)     ? "icon_commandcard_arts"
           : isBUSTER(type) ? "icon_commandcard_buster"
           : isQUICK(type)  ? "icon_commandcard_quick"
                            : nullptr;
}
// A card without a picture leaves the sprite's old name in place and only hides it. The name
// pointer itself serves as the switch, so null means off.
void BattleCommand::setSprite(engine::Sprite& sprite, int32_t type) {
    auto name = getSpriteName(type);
    if (name) sprite.spriteName(name);
    sprite.isEnabled(name);
}
}
