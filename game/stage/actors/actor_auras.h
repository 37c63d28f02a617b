#pragma once
// What hangs on a combatant while it carries a buff: the buff's lasting effect, one for each icon, and its aura.
//
// A buff's lasting effect waits until its first one has been seen (reserved), and all of them rest while the actor
// strikes. Of several auras those of the highest priority show. Both fade when their buff has gone.
#include "game/battle/battle_action_data.h"
#include "game/common/base_mono_behaviour.h"
#include <map>

namespace game {
class BattleActorControl;

class ActorAuras : public BaseMonoBehaviour {
public:
    void setAddAura(In<BattleServantData> combatant);    // everything that it carries, also on a new model
    void updateBuffIcon(const BattleActionData& record); // of everybody whom the record touched
    void updateBuffIconList(In<BattleServantData> combatant, bool doAuraUpdate); // it says so when its buffs change

    // ---- lasting effects of buffs
    void updateBuffLoopEffect();
    void LoopEffectParticleSwitch(bool isPlay, bool isUltimar); // for a treasure device they vanish at once
    void LoopEffectSwitchInUltimar(bool isPlay);                // everybody's, unless a constant leaves them
    void AddReservedEffectBuffIconId(int32_t iconId);
    void ActiveReservedBuffEffect(int32_t iconId);
    void ActiveRemainReservedBuffEffect();
    void resume(); // the actor is done: what was reserved or rested goes on

    // ---- auras
    void updateAura(const Ids& auraIds);
    void setAuraFlip(bool flg);
    void resetAuraFlip();

    void endPigReturnEffect(); // the smoke around it clears

    void destroyed() override;
    COMPONENT(ActorAuras)

private:
    BattleActorControl& actor() const;
    void addBuffLoopEffect(const BuffEntity& row);
    void order(const std::vector<int32_t>& icons);
    void addAura(int32_t effectId);
    void end(GameObject* effect);
    Task fade(Ptr<GameObject> effect);
    Task auraWhenLoaded();
    std::map<int32_t, Ptr<GameObject>> buffLoopEffectDict, auraList; // by icon, by effect
    std::map<int32_t, float> nearness_;                              // of the lasting ones, by icon
    std::vector<int32_t> reservedEffectBuffIconIdList;
    Ref<BattleServantData> heard_; // tells us about its buffs
    bool isPlayingUltimar = false;
};
}
