// Changes of HP that the rules have made already and that show later: taken back while their record begins, done again
// when their entry is shown.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_data.h"

namespace game {
Ref<BattleServantData> BattleActionEffect::BaseServant::GetServant(BattleData& battle) const {
    return battle.getServantData(targetId);
}
void BattleActionEffect::BaseServant::AfterEffectProc(BattleData& battle) {
    if (auto combatant = GetServant(battle)) PartialAfterEffectProc(battle, *combatant);
}

Ref<BattleActionEffect::MaxHpBuffServant>
BattleActionEffect::MaxHpBuffServant::InitBuff(const BattleBuffData::Buffs& buffs, int32_t target, int32_t diff) {
    buffArray = buffs;
    targetId = target;
    diffVal = diff;
    // Returns the effect itself, so it can be made, filled and handed to a buff entry in one
    // expression.
    return this;
}
void BattleActionEffect::MaxHpBuffServant::PreActionProc(BattleData& battle) {
    auto combatant = GetServant(battle);
    if (!combatant) return;
    // Buffs first, then HP, so that setHp works with the buffs of the earlier state.
    PartialPreActionProc(battle, *combatant);
    combatant->setHp(combatant->getNowHp() - diffVal, false);
    combatant->addDamage(0, false); // tells those who show it
}

void BattleActionEffect::AddChangeMaxHpBuff::PartialPreActionProc(BattleData&, BattleServantData& servant) {
    servant.getBuffData()->DelForceBuff(buffArray);
}
void BattleActionEffect::AddChangeMaxHpBuff::PartialAfterEffectProc(BattleData&, BattleServantData& servant) {
    // Must be read before the buffs return, as they alter the maximum that the display compares
    // with.
    int32_t before = servant.getMaxHp();
    servant.getBuffData()->AddForceBuff(buffArray);
    // With a diffVal of 0 the buffs still come back, but the HP display is left alone.
    if (diffVal) servant.CheckUpdateUpdownOnlyDisplayHp(before, true);
}
void BattleActionEffect::SubChangeMaxHpBuff::PartialPreActionProc(BattleData&, BattleServantData& servant) {
    servant.getBuffData()->AddForceBuff(buffArray);
}
void BattleActionEffect::SubChangeMaxHpBuff::PartialAfterEffectProc(BattleData&, BattleServantData& servant) {
    int32_t before = servant.getMaxHp();
    servant.getBuffData()->DelForceBuff(buffArray);
    servant.CheckUpdateUpdownOnlyDisplayHp(before, false);
}

void BattleActionEffect::LossHPFunc::PartialAfterEffectProc(BattleData&, BattleServantData& servant) {
    // Counts from the HP at the time of showing and stops at the floor: 500 HP less 800 gives 1 if
    // isSafe, otherwise 0.
    servant.setHp(std::max(servant.getNowHp() - lossHp, isSafe ? 1 : 0), false);
}
}
