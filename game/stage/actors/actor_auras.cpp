#include "game/stage/actors/actor_auras.h"
#include "engine/core/log.h"

namespace game {
FIELDS(ActorAuras)
CALLABLE(ActorAuras, AddReservedEffectBuffIconId, ActiveReservedBuffEffect, ActiveRemainReservedBuffEffect)

void ActorAuras::setAddAura(In<BattleServantData> combatant) {
    if (!orEmpty(combatant->getAuraIdList()).isEmpty()) notBuilt("ActorAuras.setAddAura");
}
void ActorAuras::updateAura(const Ids& auraIds) {
    if (!orEmpty(auraIds).isEmpty()) notBuilt("ActorAuras.updateAura");
}
void ActorAuras::updateBuffLoopEffect() { notBuilt("ActorAuras.updateBuffLoopEffect"); }
void ActorAuras::updateBuffIcon(BattleActionData&) {}
void ActorAuras::LoopEffectParticleSwitch(bool, bool) {}
void ActorAuras::AddReservedEffectBuffIconId(int32_t iconId) { reservedEffectBuffIconIdList.push_back(iconId); }
void ActorAuras::ActiveReservedBuffEffect(int32_t iconId) { std::erase(reservedEffectBuffIconIdList, iconId); }
void ActorAuras::ActiveRemainReservedBuffEffect() { reservedEffectBuffIconIdList.clear(); }
void ActorAuras::resume() {
    ActiveRemainReservedBuffEffect();
    LoopEffectParticleSwitch(true, false);
}
}
