// Operations that are not built yet: buffs and numbers. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_buff_data.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_logic_function.h"
#include "game/battle/battle_logic_parts.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/battle_stage.h"

namespace game {
// The definitions below follow this pattern: the name goes to notBuilt as text, and `return {}`
// then gives a value built from nothing, here an empty Ref. The parameters have no names because
// nothing reads them. The program may hold just one definition of a signature, so a built one
// beside this would fail to link.
auto BattleActionEffect::BaseServant::GetServant(BattleData&) const -> Ref<BattleServantData> {
    notBuilt("BaseServant.GetServant");
    return {};
}
// Without a result the call to notBuilt is the whole body, and the battle passed in stays as it
// was.
void BattleActionEffect::BaseServant::AfterEffectProc(BattleData&) { notBuilt("BaseServant.AfterEffectProc"); }
// The return type comes last so that MaxHpBuffServant can be written short. It is nested in
// BattleActionEffect, and the compiler looks there only once it has read the qualified name of the
// method.
auto BattleActionEffect::MaxHpBuffServant::InitBuff(const BattleBuffData::Buffs&, int32_t, int32_t)
    -> Ref<MaxHpBuffServant> {
    notBuilt("MaxHpBuffServant.InitBuff");
    return {};
}
// The text leaves out BattleActionEffect and has a dot for the colons, so search for it in that
// form.
void BattleActionEffect::MaxHpBuffServant::PreActionProc(BattleData&) { notBuilt("MaxHpBuffServant.PreActionProc"); }
// The servant comes by reference and needs no test for null, unlike the Ref that GetServant
// returns.
void BattleActionEffect::AddChangeMaxHpBuff::PartialAfterEffectProc(BattleData&, BattleServantData&) {
    notBuilt("AddChangeMaxHpBuff.PartialAfterEffectProc");
}
void BattleActionEffect::AddChangeMaxHpBuff::PartialPreActionProc(BattleData&, BattleServantData&) {
    notBuilt("AddChangeMaxHpBuff.PartialPreActionProc");
}
// The Sub pair shares nothing with the Add pair above, so either can be built and taken out while
// the other stays.
void BattleActionEffect::SubChangeMaxHpBuff::PartialAfterEffectProc(BattleData&, BattleServantData&) {
    notBuilt("SubChangeMaxHpBuff.PartialAfterEffectProc");
}
void BattleActionEffect::SubChangeMaxHpBuff::PartialPreActionProc(BattleData&, BattleServantData&) {
    notBuilt("SubChangeMaxHpBuff.PartialPreActionProc");
}
void BattleActionEffect::LossHPFunc::PartialAfterEffectProc(BattleData&, BattleServantData&) {
    notBuilt("LossHPFunc.PartialAfterEffectProc");
}
// The result is an empty Ref, not a DamageData without hits, so it has to be tested before it is
// read.
auto BattleLogic::getDamagelist(In<BattleServantData>, In<BattleServantData>, In<BattleCommandData>)
    -> Ref<DamageData> {
    notBuilt("BattleLogic.getDamagelist");
    return {};
}
// Has the same text as the short overload, so the message doesn't tell which of them was called.
// Four lists of one type stand in a row, and the compiler won't notice when two are swapped.
auto BattleLogic::getDamagelist(In<BattleServantData>, In<BattleServantData>, In<BattleCommandData>, DamageType,
                                int32_t, const Ids&, const Ids&, const Ids&, const Ids&) -> Ref<DamageData> {
    notBuilt("BattleLogic.getDamagelist");
    return {};
}
// Gets two numbers where getDamagelist gets a command. It calls neither overload of that method.
auto BattleLogic::getFunctionDamagelist(In<BattleServantData>, In<BattleServantData>, int32_t, int32_t)
    -> Ref<DamageData> {
    notBuilt("BattleLogic.getFunctionDamagelist");
    return {};
}
// DamageType stands between the lists here, but before them in getDamagelist. Arguments can't be
// carried over in the same order.
auto BattleLogic::getFunctionNpDamagelist(In<BattleServantData>, In<BattleServantData>, const Ids&, int32_t, DamageType,
                                          const Ids&, const Ids&, const Ids&) -> Ref<DamageData> {
    notBuilt("BattleLogic.getFunctionNpDamagelist");
    return {};
}
// For a number `{}` means 0, not an undefined value. The two flags are both bool, so their order
// rests on the caller.
auto BattleLogic::getAttackNp(In<BattleServantData>, In<BattleServantData>, In<BattleCommandData>, bool, bool)
    -> int32_t {
    notBuilt("BattleLogic.getAttackNp");
    return {};
}
auto BattleLogic::getDefenseNp(In<BattleServantData>, In<BattleServantData>, In<BattleCommandData>) -> int32_t {
    notBuilt("BattleLogic.getDefenseNp");
    return {};
}
auto BattleLogic::getAttackStar(In<BattleServantData>, In<BattleServantData>, In<BattleCommandData>, bool) -> int32_t {
    notBuilt("BattleLogic.getAttackStar");
    return {};
}
// Both show states are references and keep what the caller put in, so he has to set them first.
// The result is 0, not the neutral factor 1: 1000 times it is 0.
auto BattleLogic::getClassMagnification(In<BattleCommandData>, In<BattleServantData>, In<BattleServantData>, bool,
                                        ClassRelationBuffShowState&, ClassRelationBuffShowState&) -> float {
    notBuilt("BattleLogic.getClassMagnification");
    return {};
}
// Doesn't pass on to the overload with the show states; each is built by itself.
auto BattleLogic::getClassMagnification(In<BattleCommandData>, In<BattleServantData>, In<BattleServantData>, bool)
    -> float {
    notBuilt("BattleLogic.getClassMagnification");
    return {};
}
// From here to updateConditionsBuffAll nothing is returned, so a caller learns nothing from the
// call itself, and the battle's state is the same before and after.
void BattleLogic::checkUsedBuff() { notBuilt("BattleLogic.checkUsedBuff"); }
void BattleLogic::checkUsedGutsBuff(int32_t) { notBuilt("BattleLogic.checkUsedGutsBuff"); }
void BattleLogic::resetReducedHpAll() { notBuilt("BattleLogic.resetReducedHpAll"); }
void BattleLogic::updateResultServant() { notBuilt("BattleLogic.updateResultServant"); }
void BattleLogic::updateConditionsBuffAll() { notBuilt("BattleLogic.updateConditionsBuffAll"); }
// A bool made from `{}` is false, whatever the method is asked.
auto BattleLogic::setDamageSideEffect(In<BattleActionData>, int32_t, int32_t, In<BattleCommandData>) -> bool {
    notBuilt("BattleLogic.setDamageSideEffect");
    return {};
}
// Easily confused with checkSelectTargetFunction below, whose name has the last two words the
// other way round. This one takes its flag by value and answers through the result alone.
auto BattleLogic::checkSelectFunctionTarget(const Ids&, bool) -> bool {
    notBuilt("BattleLogic.checkSelectFunctionTarget");
    return {};
}
// The two flags are references meant for writing, but keep the caller's values here. Set them
// before the call.
auto BattleLogic::checkSelectTargetFunction(const Ids&, bool&, bool&) -> bool {
    notBuilt("BattleLogic.checkSelectTargetFunction");
    return {};
}
auto BattleLogic::checkEnemyTargetFunction(const Ids&, const List<Ref<DataVals>>&) -> bool {
    notBuilt("BattleLogic.checkEnemyTargetFunction");
    return {};
}
auto BattleLogic::checkPtTargetFunction(const Ids&) -> bool {
    notBuilt("BattleLogic.checkPtTargetFunction");
    return {};
}
// The answer is false for any list, an empty one included, and the flag keeps its value.
auto BattleLogic::checkFunctionTargetsAvailable(const Ids&, bool&) -> bool {
    notBuilt("BattleLogic.checkFunctionTargetsAvailable");
    return {};
}
// The type of buff isn't looked at: each gives the same empty Ref, to be tested before anything is
// called through it.
auto BaseFunctionTypeProcess::MakeBuffProcess(BuffList::TYPE) const -> Ref<BaseBuffProcess> {
    notBuilt("BaseFunctionTypeProcess.MakeBuffProcess");
    return {};
}
auto CommonAddStateProcess::checkCondition(BattleActionData&, FunctionTargetCheck&) -> bool {
    notBuilt("CommonAddStateProcess.checkCondition");
    return {};
}
// The const belongs to the signature. A definition without it wouldn't match the declaration in
// the class.
auto BattleLogicFunction::isDisabledBuff(bool, bool, const DataVals&) const -> bool {
    notBuilt("BattleLogicFunction.isDisabledBuff");
    return {};
}
// False is an answer here too, and reads as no failure, while from checkCondition above it reads
// as a refusal.
auto BattleLogicFunction::isFailDependentLastResult(ProcListInArgs&, int32_t, const DataVals&) const -> bool {
    notBuilt("BattleLogicFunction.isFailDependentLastResult");
    return {};
}
// Numbers and flags convert into each other silently, so a misplaced argument among these fourteen
// can still compile. Note the one 64-bit number between the flags.
auto BattleLogicFunction::functionAddState(ProcListInArgs&, int32_t, int32_t, In<BuffEntity>, In<FunctionEntity>,
                                           In<DataVals>, int32_t, bool, bool, bool, int64_t, bool, int32_t, int32_t)
    -> Action {
    notBuilt("BattleLogicFunction.functionAddState");
    return {};
}
// Unlike functionAddState it gets no ProcListInArgs, so there is nothing of that kind to write
// back to.
auto BattleLogicFunction::functionSubState(int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool) -> Action {
    notBuilt("BattleLogicFunction.functionSubState");
    return {};
}
// Gives the servant itself, while the other get methods of this class below give a number.
auto BattleLogicTarget::getTargetBattleServantData(In<BattleLogicTask>) -> Ref<BattleServantData> {
    notBuilt("BattleLogicTarget.getTargetBattleServantData");
    return {};
}
// The number is 0, not -1. A caller who takes negative numbers for no target would see a target
// here.
auto BattleLogicTarget::getGlobalTargetId(int32_t, bool) -> int32_t {
    notBuilt("BattleLogicTarget.getGlobalTargetId");
    return {};
}
// The kind of target isn't read, so each AiAct::TARGET leads to the same 0.
auto BattleLogicTarget::getTargetAiAct(AiAct::TARGET, int32_t, const Ids&, const Ids&, bool, bool) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetAiAct");
    return {};
}
// The result needn't be one of the ids passed in: {11, 12} gives 0, and so does an empty list.
auto BattleLogicTarget::getTargetBase(const Ids&, bool) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetBase");
    return {};
}
// Draws no random number, so the draws that follow it are not shifted.
auto BattleLogicTarget::getTargetRandom(const Ids&, bool) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetRandom");
    return {};
}
// This and getTargetLowHp give the same 0, so comparing the two says nothing about the hit points.
auto BattleLogicTarget::getTargetHighHp(const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetHighHp");
    return {};
}
auto BattleLogicTarget::getTargetLowHp(const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetLowHp");
    return {};
}
auto BattleLogicTarget::getTargetNpTurnLower(const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetNpTurnLower");
    return {};
}
// The odd spelling is part of the declared name. Changing it here alone would break the build.
auto BattleLogicTarget::getTargetNpGaugeHeighter(const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetNpGaugeHeighter");
    return {};
}
auto BattleLogicTarget::getRevenge(int32_t, const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getRevenge");
    return {};
}
// Both lists have the same type, so the compiler accepts them in either order; the same goes for
// getTargetActiveBuff.
auto BattleLogicTarget::getTargetActiveIndividualities(const Ids&, const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetActiveIndividualities");
    return {};
}
auto BattleLogicTarget::getTargetActiveBuff(const Ids&, const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetActiveBuff");
    return {};
}
// Parameter types are looked up in BattleLogicTarget first, so Position needs no prefix.
auto BattleLogicTarget::getTargetPosition(Position, const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetPosition");
    return {};
}
// Gives back default-built Ids and not the list that came in: of {11, 12, 21} none is left.
auto BattleLogicTarget::narrowDownHate(const Ids&, In<BattleServantData>, bool) -> Ids {
    notBuilt("BattleLogicTarget.narrowDownHate");
    return {};
}
// The result doesn't depend on the two flags, and the list passed in is const and stays whole.
auto BattleLogicTarget::narrowDownIndividuality(const Ids&, const Ids&, bool, bool) -> Ids {
    notBuilt("BattleLogicTarget.narrowDownIndividuality");
    return {};
}
void BattleLogicTarget::updateEnemyTarget(const Ids&) { notBuilt("BattleLogicTarget.updateEnemyTarget"); }
void BattleLogicTarget::updateGlobalTarget() { notBuilt("BattleLogicTarget.updateGlobalTarget"); }
// The argument comes by value, so changes to it in here wouldn't reach the caller. ResultData
// comes back with its default values.
auto BattleLogicClassRelation::proc(Argument) -> ResultData {
    notBuilt("BattleLogicClassRelation.proc");
    return {};
}
// Not const, so a built version may change the servant while it works out the number. Callers need
// a servant they may write to.
auto BattleServantData::getUpDownAtk(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpDownAtk");
    return {};
}
auto BattleServantData::getUpDownDef(In<BattleCommandData>, In<BattleServantData>, bool) -> float {
    notBuilt("BattleServantData.getUpDownDef");
    return {};
}
auto BattleServantData::checkPierceDefence(In<BattleCommandData>, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkPierceDefence");
    return {};
}
auto BattleServantData::getUpDownSpecialDef(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpDownSpecialDef");
    return {};
}
// From here some names have Updown where others have UpDown. C++ tells them apart, so copy the
// spelling from the declaration.
auto BattleServantData::getUpdownPower(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpdownPower");
    return {};
}
auto BattleServantData::getUpdownPowerSpecial(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpdownPowerSpecial");
    return {};
}
auto BattleServantData::getUpdownCriticalAtk(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpdownCriticalAtk");
    return {};
}
auto BattleServantData::getUpdownNpAtk(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpdownNpAtk");
    return {};
}
auto BattleServantData::getUpdownSelfDamage(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpdownSelfDamage");
    return {};
}
// As a summand the 0 changes nothing: 1000 plus it is still 1000. As a factor it would make the
// product 0.
auto BattleServantData::getBuffDamageValue(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffDamageValue");
    return {};
}
auto BattleServantData::getBuffSelfDamageValue(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffSelfDamageValue");
    return {};
}
// The flag at the end is missing from getUpDownDamageDropNp, so the two can't be exchanged by name
// alone.
auto BattleServantData::getUpDownDropNp(In<BattleCommandData>, In<BattleServantData>, bool) -> float {
    notBuilt("BattleServantData.getUpDownDropNp");
    return {};
}
auto BattleServantData::getUpDownDamageDropNp(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpDownDamageDropNp");
    return {};
}
auto BattleServantData::getUpDownGiveNp(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpDownGiveNp");
    return {};
}
auto BattleServantData::getUpdownDropStar(In<BattleCommandData>, In<BattleServantData>, bool) -> float {
    notBuilt("BattleServantData.getUpdownDropStar");
    return {};
}
auto BattleServantData::GetUpDownDropStarDamageTaken(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.GetUpDownDropStarDamageTaken");
    return {};
}
// Has two ways to answer: a whole number, and a text that is left as the caller passed it, filled
// or absent.
auto BattleServantData::getUpDownCriticalRate(std::optional<std::string>&) -> int32_t {
    notBuilt("BattleServantData.getUpDownCriticalRate");
    return {};
}
auto BattleServantData::GetUpDownCriticalRateDamageTaken(In<BattleCommandData>, In<BattleServantData>) -> int32_t {
    notBuilt("BattleServantData.GetUpDownCriticalRateDamageTaken");
    return {};
}
// Each weight is 0, so a caller who divides by the sum of the weights has to allow for a sum of 0.
auto BattleServantData::getCriticalWeight(In<BattleCommandData>) -> int32_t {
    notBuilt("BattleServantData.getCriticalWeight");
    return {};
}
// Doesn't hand its argument through: 300 goes in and 0 comes out.
auto BattleServantData::getCorrectedValueFuncGainNp(int32_t) -> int32_t {
    notBuilt("BattleServantData.getCorrectedValueFuncGainNp");
    return {};
}
auto BattleServantData::getUpDownGiveHeal(In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpDownGiveHeal");
    return {};
}
// The number passed by reference isn't written; just the returned 0 is new.
auto BattleServantData::getUpDownGutsHp(int32_t&) -> int32_t {
    notBuilt("BattleServantData.getUpDownGutsHp");
    return {};
}
// The text behind the last parameter stays as it was, as in getBuffTOLERANCEMagnification. The two
// SUBSTATE methods have no such parameter and answer with the number alone.
auto BattleServantData::getBuffGRANTSTATEMagnification(const Ids&, In<BattleServantData>, std::optional<std::string>&)
    -> float {
    notBuilt("BattleServantData.getBuffGRANTSTATEMagnification");
    return {};
}
auto BattleServantData::getBuffTOLERANCEMagnification(const Ids&, In<BattleServantData>, std::optional<std::string>&)
    -> float {
    notBuilt("BattleServantData.getBuffTOLERANCEMagnification");
    return {};
}
auto BattleServantData::getBuffGRANTSUBSTATEMagnification(const Ids&, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffGRANTSUBSTATEMagnification");
    return {};
}
auto BattleServantData::getBuffTOLERANCESUBSTATEMagnification(const Ids&, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffTOLERANCESUBSTATEMagnification");
    return {};
}
// Resist and NonResist are two separate methods. Both give 0, so neither can be worked out as 1
// less the other.
auto BattleServantData::getBuffResistInstantDeath(In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffResistInstantDeath");
    return {};
}
auto BattleServantData::getBuffNonResistInstantDeath(In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffNonResistInstantDeath");
    return {};
}
auto BattleServantData::getGrantInstantDeathMagnification(In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getGrantInstantDeathMagnification");
    return {};
}
auto BattleServantData::getBuffResistDelayNPTurn(In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffResistDelayNPTurn");
    return {};
}
// The answer is in two parts: false comes back, and the float keeps the caller's value. Reading
// the float without looking at the bool gives whatever was there before.
auto BattleServantData::isBuffClassRelatioAtk(In<BattleCommandData>, In<BattleServantData>, float&, bool) -> bool {
    notBuilt("BattleServantData.isBuffClassRelatioAtk");
    return {};
}
auto BattleServantData::isBuffClassRelatioDef(In<BattleCommandData>, In<BattleServantData>, float&, bool) -> bool {
    notBuilt("BattleServantData.isBuffClassRelatioDef");
    return {};
}
// Empty braces choose the default constructor, so this is a Buffs as it is when just declared.
auto BattleServantData::getBuffOverwriteClassRelationArray(In<BattleCommandData>, In<BattleServantData>, bool)
    -> BattleBuffData::Buffs {
    notBuilt("BattleServantData.getBuffOverwriteClassRelationArray");
    return {};
}
// This and the next two are const and can be called on a servant that mustn't change;
// getAttackRaitoBase after them can't.
auto BattleServantData::getMotionId(In<BattleCommandData>) const -> int32_t {
    notBuilt("BattleServantData.getMotionId");
    return {};
}
auto BattleServantData::getAttackType(In<BattleCommandData>) const -> int32_t {
    notBuilt("BattleServantData.getAttackType");
    return {};
}
auto BattleServantData::getServantCommandIndividuality(In<BattleCommandData>) const -> Ids {
    notBuilt("BattleServantData.getServantCommandIndividuality");
    return {};
}
auto BattleServantData::getAttackRaitoBase(In<BattleCommandData>) -> Ids {
    notBuilt("BattleServantData.getAttackRaitoBase");
    return {};
}
// Doesn't start from getAttackRaitoBase, and leaves the number behind the reference alone.
auto BattleServantData::getAttackRaito(In<BattleCommandData>, In<BattleServantData>, int32_t&) -> Ids {
    notBuilt("BattleServantData.getAttackRaito");
    return {};
}
auto BattleServantData::getClassAtk() const -> float {
    notBuilt("BattleServantData.getClassAtk");
    return {};
}
auto BattleServantData::getBaseStarRate() const -> int32_t {
    notBuilt("BattleServantData.getBaseStarRate");
    return {};
}
// Asks neither getBaseStarRate nor getUpDownCriticalRate. Building those changes nothing here
// until this one is built too.
auto BattleServantData::getCriticalRate(In<BattleCommandData>, In<BattleServantData>) -> int32_t {
    notBuilt("BattleServantData.getCriticalRate");
    return {};
}
auto BattleServantData::getAttackBaseNp(In<BattleCommandData>, bool) -> int32_t {
    notBuilt("BattleServantData.getAttackBaseNp");
    return {};
}
auto BattleServantData::getDefenceBaseNp() -> int32_t {
    notBuilt("BattleServantData.getDefenceBaseNp");
    return {};
}
auto BattleServantData::getCommandCardATK(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getCommandCardATK");
    return {};
}
auto BattleServantData::getCommandCardNP(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getCommandCardNP");
    return {};
}
auto BattleServantData::getCommandStar(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getCommandStar");
    return {};
}
// The overload below has the same name and the same text. The type of the argument alone decides
// between them.
auto BattleServantData::getIndividualities(const Ids&) -> Ids {
    notBuilt("BattleServantData.getIndividualities");
    return {};
}
auto BattleServantData::getIndividualities(In<BattleCommandData>) -> Ids {
    notBuilt("BattleServantData.getIndividualities");
    return {};
}
auto BattleServantData::getBuffIndividualities(bool) -> Ids {
    notBuilt("BattleServantData.getBuffIndividualities");
    return {};
}
auto BattleServantData::getWeaponIndividualities() const -> Ids {
    notBuilt("BattleServantData.getWeaponIndividualities");
    return {};
}
auto BattleServantData::CriticalIndividuality() -> int32_t {
    notBuilt("BattleServantData.CriticalIndividuality");
    return {};
}
auto BattleServantData::checkIndividualities(const Ids&) -> bool {
    notBuilt("BattleServantData.checkIndividualities");
    return {};
}
// False even for an empty list, for which std::all_of would say true.
auto BattleServantData::checkAllIndividualities(const Ids&) -> bool {
    notBuilt("BattleServantData.checkAllIndividualities");
    return {};
}
auto BattleServantData::checkBuffIndividualities(const Ids&, bool) -> bool {
    notBuilt("BattleServantData.checkBuffIndividualities");
    return {};
}
// Takes a list of ids, while checkBuffGroup takes a single number.
auto BattleServantData::checkBuffId(const Ids&) -> bool {
    notBuilt("BattleServantData.checkBuffId");
    return {};
}
auto BattleServantData::checkBuffGroup(int32_t) -> bool {
    notBuilt("BattleServantData.checkBuffGroup");
    return {};
}
auto BattleServantData::getSameIndiualityBuffSum(const Ids&, bool) -> int32_t {
    notBuilt("BattleServantData.getSameIndiualityBuffSum");
    return {};
}
auto BattleServantData::getSameIndiualityServantSum(const Ids&) -> int32_t {
    notBuilt("BattleServantData.getSameIndiualityServantSum");
    return {};
}
auto BattleServantData::getActiveIndividualitiesNum(const Ids&) -> int32_t {
    notBuilt("BattleServantData.getActiveIndividualitiesNum");
    return {};
}
auto BattleServantData::getActiveBuffNum(const Ids&) -> int32_t {
    notBuilt("BattleServantData.getActiveBuffNum");
    return {};
}
auto BattleServantData::isTargetRarity(const Ids&) const -> bool {
    notBuilt("BattleServantData.isTargetRarity");
    return {};
}
auto BattleServantData::getAuraIdList() const -> Ids {
    notBuilt("BattleServantData.getAuraIdList");
    return {};
}
void BattleServantData::recordUse() { notBuilt("BattleServantData.recordUse"); }
// When this is false the number behind the reference hasn't been written.
auto BattleServantData::isSphitBuff(int32_t&) -> bool {
    notBuilt("BattleServantData.isSphitBuff");
    return {};
}
// Three flags in a row: the compiler can't tell when they are given in the wrong order.
auto BattleServantData::getRecBuffList(bool, bool, bool) -> BattleBuffData::Icons {
    notBuilt("BattleServantData.getRecBuffList");
    return {};
}
// Stores nothing, and getBuffStateValue below gives 0 whether or not this was called before it.
void BattleServantData::setBuffState() { notBuilt("BattleServantData.setBuffState"); }
// A double, where the other fractions here are float; keeping it in a float would lose digits.
auto BattleServantData::GetWkHpRatio() -> double {
    notBuilt("BattleServantData.GetWkHpRatio");
    return {};
}
auto BattleServantData::getBuffStateValue(BuffList::CHANGEVALUE, int32_t) -> int32_t {
    notBuilt("BattleServantData.getBuffStateValue");
    return {};
}
// Four numbers of one type, none of them read. The 0 that comes back isn't brought into a range.
auto BattleServantData::getBuffRangeValue(int32_t, int32_t, int32_t, int32_t) -> int32_t {
    notBuilt("BattleServantData.getBuffRangeValue");
    return {};
}
// This and checkBreakAvoidance don't ask each other, so a caller who needs both answers has to put
// them together.
auto BattleServantData::checkAvoidance(In<BattleCommandData>, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkAvoidance");
    return {};
}
auto BattleServantData::checkBreakAvoidance(In<BattleCommandData>, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkBreakAvoidance");
    return {};
}
auto BattleServantData::checkInvincible(In<BattleCommandData>, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkInvincible");
    return {};
}
auto BattleServantData::checkPierceInvincible(In<BattleCommandData>, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkPierceInvincible");
    return {};
}
// Unlike checkInvincible it has a second answer, the flag behind the reference, which keeps the
// caller's value.
auto BattleServantData::checkSpecialInvincible(In<BattleCommandData>, In<BattleServantData>, bool&) -> bool {
    notBuilt("BattleServantData.checkSpecialInvincible");
    return {};
}
// Here the second answer is a number. It isn't set to 0 when the result is false.
auto BattleServantData::CheckAvoidanceIndividuality(In<BattleCommandData>, In<BattleServantData>, int32_t&) -> bool {
    notBuilt("BattleServantData.CheckAvoidanceIndividuality");
    return {};
}
auto BattleServantData::checkBuffAvoid(const Ids&, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkBuffAvoid");
    return {};
}
auto BattleServantData::checkAvoidInstantDeath(In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkAvoidInstantDeath");
    return {};
}
}
