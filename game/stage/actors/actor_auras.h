#pragma once
// Effects that last while a combatant carries a buff, and the aura around it.
//
// A buff's lasting effect waits until its first one has been seen (reserved), and all of them rest while the actor
// strikes.
#include "game/battle/battle_action_data.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class ActorAuras : public BaseMonoBehaviour {
public:
    void setAddAura(In<BattleServantData> combatant); // all that it carries, for a new model
    void updateAura(const Ids& auraIds);
    void updateBuffLoopEffect();                   // brings them in line with the buffs
    void updateBuffIcon(BattleActionData& record); // of everybody whom the record touched
    void LoopEffectParticleSwitch(bool isPlay, bool isUltimar);
    void AddReservedEffectBuffIconId(int32_t iconId);
    void ActiveReservedBuffEffect(int32_t iconId);
    void ActiveRemainReservedBuffEffect();
    void resume(); // the actor is done: what was reserved or rested goes on
    COMPONENT(ActorAuras)

private:
    std::vector<int32_t> reservedEffectBuffIconIdList;
};
}
