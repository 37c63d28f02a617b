// Operations that are not built yet: the turn engine, cards and action records. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_action_log.h"
#include "game/battle/battle_command_data.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_logic_parts.h"
#include "game/battle/battle_logic_task.h"
#include "game/battle/battle_stage.h"

namespace game {
// Supplies placeholder bodies for the action records and their nested types, the action log,
// command cards, the card and critical methods of BattleData, the task-running part of BattleLogic
// and BattleLogicNomal, and BattleLogicTask. Data would enter through the setters and leave
// through the getters, but here the two sides share no state: a setter stores nothing and a getter
// builds its result from empty braces. None of the bodies calls another. Texts for the nested
// types begin with the inner class alone, such as DamageData, without BattleActionData in front.
auto BattleActionData::DamageData::getDamage(int32_t, bool) const -> int32_t {
    notBuilt("DamageData.getDamage");
    return {};
}
// The index is ignored, so getAtkNp(0) and getAtkNp(4) both give 0 and no index is out of range.
// The same holds for getDefNp and getCriticalPointCount.
auto BattleActionData::DamageData::getAtkNp(int32_t) const -> int32_t {
    notBuilt("DamageData.getAtkNp");
    return {};
}
auto BattleActionData::DamageData::getDefNp(int32_t) const -> int32_t {
    notBuilt("DamageData.getDefNp");
    return {};
}
auto BattleActionData::DamageData::getCriticalPointCount(int32_t) const -> int32_t {
    notBuilt("DamageData.getCriticalPointCount");
    return {};
}
// Takes the action by value and adds it to no list, so getDamageAttackSideEffectList gains nothing
// from it.
void BattleActionData::DamageData::addAttackSideEffectAction(BuffList::ACTION) {
    notBuilt("DamageData.addAttackSideEffectAction");
}
// Receives the battle by non-const reference, which permits changes, yet leaves it unaltered.
// ExecAfterEffectProc behaves alike.
void BattleActionData::BuffData::ExecPreActionProc(BattleData&) { notBuilt("BuffData.ExecPreActionProc"); }
void BattleActionData::BuffData::ExecAfterEffectProc(BattleData&) { notBuilt("BuffData.ExecAfterEffectProc"); }
void BattleActionData::BuffData::SetCheckHideWhenDeadInfo(In<DataVals>) {
    notBuilt("BuffData.SetCheckHideWhenDeadInfo");
}
// The before and check variants take the same argument type, so the compiler cannot catch a mix-up
// between them.
void BattleActionData::ShiftServant::setBeforeSvtData(In<BattleServantData>) {
    notBuilt("ShiftServant.setBeforeSvtData");
}
void BattleActionData::ShiftServant::setCheckSvtData(In<BattleServantData>) {
    notBuilt("ShiftServant.setCheckSvtData");
}
void BattleActionData::BaseShiftGaugeData::Init(In<BattleServantData>) { notBuilt("BaseShiftGaugeData.Init"); }
void BattleActionData::BaseShiftGaugeData::InitShiftHpPos() { notBuilt("BaseShiftGaugeData.InitShiftHpPos"); }
// ShiftHpData is found inside the class because the return type trails the parameter list; in
// front of the name it would need its full qualification.
auto BattleActionData::BaseShiftGaugeData::GetHpData() -> Ref<ShiftHpData> {
    notBuilt("BaseShiftGaugeData.GetHpData");
    return {};
}
// The false here means not invalid, so a caller that uses it as a guard goes on to GetShiftValue
// and receives 0.
auto BattleActionData::UpShiftGaugeData::IsInvalid(In<BattleServantData>) const -> bool {
    notBuilt("UpShiftGaugeData.IsInvalid");
    return {};
}
auto BattleActionData::UpShiftGaugeData::GetShiftValue(In<BattleServantData>, int32_t) const -> int32_t {
    notBuilt("UpShiftGaugeData.GetShiftValue");
    return {};
}
// UpdateMaxShift is defined for the up variant and not for the down one in this group; the other
// three operations appear in both.
void BattleActionData::UpShiftGaugeData::UpdateMaxShift(In<BattleServantData>, bool) {
    notBuilt("UpShiftGaugeData.UpdateMaxShift");
}
// The two SimpleHpData arguments have the same type, so their order is carried by position alone,
// as is that of the two integers before them.
void BattleActionData::UpShiftGaugeData::AddShiftHpData(int32_t, int32_t, In<SimpleHpData>, In<SimpleHpData>) {
    notBuilt("UpShiftGaugeData.AddShiftHpData");
}
auto BattleActionData::DownShiftGaugeData::IsInvalid(In<BattleServantData>) const -> bool {
    notBuilt("DownShiftGaugeData.IsInvalid");
    return {};
}
// Zero is neutral as an offset, so adding or subtracting it leaves a gauge index where it was.
auto BattleActionData::DownShiftGaugeData::GetShiftValue(In<BattleServantData>, int32_t) const -> int32_t {
    notBuilt("DownShiftGaugeData.GetShiftValue");
    return {};
}
// Same parameters as the up variant; the class in the text shows which of the two ran.
void BattleActionData::DownShiftGaugeData::AddShiftHpData(int32_t, int32_t, In<SimpleHpData>, In<SimpleHpData>) {
    notBuilt("DownShiftGaugeData.AddShiftHpData");
}
void BattleActionData::SetTypeEnemyCutIn(AiFieldEntity::EffectType) { notBuilt("BattleActionData.SetTypeEnemyCutIn"); }
// Yields an empty optional, which is not the same as an optional holding an empty string. Test
// has_value before dereferencing, since reading an empty optional with * is undefined.
auto BattleActionData::toCutinName() const -> std::optional<std::string> {
    notBuilt("BattleActionData.toCutinName");
    return {};
}
// Zero is returned by this and by getPTSubTargetId, so the main and sub target compare equal.
auto BattleActionData::getPTTargetId() const -> int32_t {
    notBuilt("BattleActionData.getPTTargetId");
    return {};
}
auto BattleActionData::getPTSubTargetId() const -> int32_t {
    notBuilt("BattleActionData.getPTSubTargetId");
    return {};
}
void BattleActionData::setCommand(In<BattleCommandData>) { notBuilt("BattleActionData.setCommand"); }
auto BattleActionData::getEffect(int32_t) const -> int32_t {
    notBuilt("BattleActionData.getEffect");
    return {};
}
// The targets are not derived from records given to setDamageData: after that call this still
// returns a default Ids.
auto BattleActionData::GetDamageTargets(int32_t) const -> Ids {
    notBuilt("BattleActionData.GetDamageTargets");
    return {};
}
auto BattleActionData::getDamageTargetIdList() const -> Ids {
    notBuilt("BattleActionData.getDamageTargetIdList");
    return {};
}
auto BattleActionData::getTargetIds() const -> Ids {
    notBuilt("BattleActionData.getTargetIds");
    return {};
}
auto BattleActionData::getInfluenceIds() const -> Ids {
    notBuilt("BattleActionData.getInfluenceIds");
    return {};
}
// Returns 0 without counting any of the record's lists.
auto BattleActionData::getCountActionForPerformance() const -> int32_t {
    notBuilt("BattleActionData.getCountActionForPerformance");
    return {};
}
// DamageData can stand without BattleActionData:: because parameters after the qualified method
// name are looked up in the class. The record is not stored, and neither flag has an effect.
void BattleActionData::setDamageData(In<DamageData>, In<DataVals>, bool, bool) {
    notBuilt("BattleActionData.setDamageData");
}
// Returns its collection by value, so changing the result would not alter the action record.
auto BattleActionData::getDamageList(int32_t) const -> Entries<DamageData> {
    notBuilt("BattleActionData.getDamageList");
    return {};
}
// Not summed from getDamageList; the zero is produced directly, which happens to equal the sum
// over no entries.
auto BattleActionData::getTotalDamage() const -> int32_t {
    notBuilt("BattleActionData.getTotalDamage");
    return {};
}
// setBuffData carries a DataVals alongside the buff while AddBuffList takes the buff alone.
// Neither changes what getBuffList returns.
void BattleActionData::setBuffData(In<BuffData>, In<DataVals>) { notBuilt("BattleActionData.setBuffData"); }
void BattleActionData::AddBuffList(In<BuffData>) { notBuilt("BattleActionData.AddBuffList"); }
auto BattleActionData::getBuffList(int32_t) const -> Entries<BuffData> {
    notBuilt("BattleActionData.getBuffList");
    return {};
}
// This overload returns a Ref to the heal entry and the one taking a HealData returns nothing.
// Here no entry is created, so check the Ref before writing through it.
auto BattleActionData::setHealData(int32_t, int32_t, int32_t, int32_t, In<DataVals>, bool) -> Ref<HealData> {
    notBuilt("BattleActionData.setHealData");
    return {};
}
void BattleActionData::setHealData(In<HealData>, In<DataVals>) { notBuilt("BattleActionData.setHealData"); }
void BattleActionData::AddHealList(In<HealData>) { notBuilt("BattleActionData.AddHealList"); }
auto BattleActionData::getHealList(int32_t) const -> Entries<HealData> {
    notBuilt("BattleActionData.getHealList");
    return {};
}
// Uses the common BaseData element type, so entries of different kinds could share one sequence.
// It does not merge the damage, buff and heal lists.
auto BattleActionData::GetExecOrderArray(int32_t) const -> Entries<BaseData> {
    notBuilt("BattleActionData.GetExecOrderArray");
    return {};
}
// The plain and Ex variants both return default Ids, so a loop over function indices does no work
// with either.
auto BattleActionData::getListFunctionIndex() const -> Ids {
    notBuilt("BattleActionData.getListFunctionIndex");
    return {};
}
auto BattleActionData::getListFunctionIndexEx() const -> Ids {
    notBuilt("BattleActionData.getListFunctionIndexEx");
    return {};
}
void BattleActionData::ResetAllCheckDead() { notBuilt("BattleActionData.ResetAllCheckDead"); }
// Four integers in a row convert freely into each other's places, so check the argument order
// against the declaration at each call.
void BattleActionData::setReplaceMember(int32_t, int32_t, int32_t, int32_t) {
    notBuilt("BattleActionData.setReplaceMember");
}
// Shares its reported text with the four-integer overload; the argument type is the sole
// difference a caller sees.
void BattleActionData::setReplaceMember(In<ReplaceMember>) { notBuilt("BattleActionData.setReplaceMember"); }
auto BattleActionData::getReplaceMember(int32_t) const -> Entries<ReplaceMember> {
    notBuilt("BattleActionData.getReplaceMember");
    return {};
}
void BattleActionData::setTransformServant(int32_t, int32_t, int32_t) {
    notBuilt("BattleActionData.setTransformServant");
}
auto BattleActionData::getTransformServant(int32_t) const -> Entries<TransformServant> {
    notBuilt("BattleActionData.getTransformServant");
    return {};
}
// The last argument is a bool, into which an integer converts silently: a stray 2 would arrive as
// true.
void BattleActionData::setSummonServant(int32_t, int32_t, int32_t, bool) {
    notBuilt("BattleActionData.setSummonServant");
}
auto BattleActionData::getSummonServant(int32_t) const -> Entries<SummonServant> {
    notBuilt("BattleActionData.getSummonServant");
    return {};
}
// Round trip: setShiftServant(x) followed by getShiftServant() gives a default Ref, not x.
void BattleActionData::setShiftServant(In<ShiftServant>) { notBuilt("BattleActionData.setShiftServant"); }
auto BattleActionData::getShiftServant() const -> Ref<ShiftServant> {
    notBuilt("BattleActionData.getShiftServant");
    return {};
}
void BattleActionData::setChangeBg(int32_t, int32_t) { notBuilt("BattleActionData.setChangeBg"); }
auto BattleActionData::getChangeBg() const -> Ref<ChangeBg> {
    notBuilt("BattleActionData.getChangeBg");
    return {};
}
// Takes four separate lists by const reference. Their lengths are not compared, so differing sizes
// draw no complaint here.
void BattleActionData::SetGimmickData(const Ids&, const List<std::string>&, const List<Value>&, const Ids&) {
    notBuilt("BattleActionData.SetGimmickData");
}
void BattleActionData::addAction(In<BattleActionData>) { notBuilt("BattleActionData.addAction"); }
// Neither makes a record nor attaches one to this object, so addSideEffectActionData and
// getSideEffectList do not see a result of this call.
auto BattleActionData::MakeSideEffectActionData(ACTTYPE) -> Ref<BattleActionData> {
    notBuilt("BattleActionData.MakeSideEffectActionData");
    return {};
}
// The record comes first and the ACTTYPE second, the type being the same key that
// getSideEffectList takes.
void BattleActionData::addSideEffectActionData(In<BattleActionData>, ACTTYPE) {
    notBuilt("BattleActionData.addSideEffectActionData");
}
auto BattleActionData::getSideEffectList(ACTTYPE) const -> Records {
    notBuilt("BattleActionData.getSideEffectList");
    return {};
}
// Not const, unlike getSideEffectList, so it cannot be called through a const BattleActionData.
auto BattleActionData::getDamageAttackSideEffectList() -> Entries<SideEffectData> {
    notBuilt("BattleActionData.getDamageAttackSideEffectList");
    return {};
}
// Output goes through the first parameter, which is left untouched: with 2 entries before the call
// there are 2 after it, however many actions are passed.
void BattleActionData::addDamageSideEffect(Entries<SideEffectData>&, In<DamageData>, const List<BuffList::ACTION>&) {
    notBuilt("BattleActionData.addDamageSideEffect");
}
auto BattleActionData::isReflectedDamageSideEffect(int32_t) const -> bool {
    notBuilt("BattleActionData.isReflectedDamageSideEffect");
    return {};
}
// The two ids travel as one pair by value, so order counts in the type's meaning: {1, 2} and {2,
// 1} are different arguments, though both yield false.
auto BattleActionData::isReflectedAttackSideEffect(std::pair<int32_t, int32_t>) const -> bool {
    notBuilt("BattleActionData.isReflectedAttackSideEffect");
    return {};
}
// Gives 0 without calling SetSideEffectCountByTarget, even though both take the same two flags.
auto BattleActionData::GetMaxSideEffectCountByTarget(bool, bool) const -> int32_t {
    notBuilt("BattleActionData.GetMaxSideEffectCountByTarget");
    return {};
}
// Const applies to the record, not to the dictionary, which is the place for results. Counts
// already there are kept: {5: 2} stays {5: 2}.
void BattleActionData::SetSideEffectCountByTarget(Dict<int32_t, int32_t>&, bool, bool) const {
    notBuilt("BattleActionData.SetSideEffectCountByTarget");
}
void BattleActionData::addReflectLogicResultServantId(int32_t) {
    notBuilt("BattleActionData.addReflectLogicResultServantId");
}
// Despite the plural name, the elements are ServantLogicResultData and not plain ids, so an Ids
// value cannot simply be passed in place of the vector.
void BattleActionData::addReflectLogicResultServantIds(const std::vector<ServantLogicResultData>&) {
    notBuilt("BattleActionData.addReflectLogicResultServantIds");
}
// Saves nothing from the battle, so a later reflectServantLogicResult has nothing to apply and
// leaves BattleData as it is.
void BattleActionData::saveServantLogicResult(BattleData&) { notBuilt("BattleActionData.saveServantLogicResult"); }
void BattleActionData::reflectServantLogicResult(BattleData&) {
    notBuilt("BattleActionData.reflectServantLogicResult");
}
void BattleActionData::PreActionProcess(BattleData&) { notBuilt("BattleActionData.PreActionProcess"); }
void BattleActionData::ExecUnappliedProcess(BattleData&) { notBuilt("BattleActionData.ExecUnappliedProcess"); }
void BattleActionData::setFuncTargetPlayerType(int32_t, bool) { notBuilt("BattleActionData.setFuncTargetPlayerType"); }
// Independent of setFuncTargetPlayerType: the same function index set to true or false before
// gives the same value-initialised flag.
auto BattleActionData::getFuncTargetPlayerType(int32_t) const -> Target::PlayerTypeFlag {
    notBuilt("BattleActionData.getFuncTargetPlayerType");
    return {};
}
auto BattleActionData::getSkillCutInId() const -> int32_t {
    notBuilt("BattleActionData.getSkillCutInId");
    return {};
}
// Like the other cut-in getters, returns by value and takes nothing from a skill or from
// setCommand.
auto BattleActionData::getSkillCutInVoices() const -> List<std::string> {
    notBuilt("BattleActionData.getSkillCutInVoices");
    return {};
}
auto BattleActionData::getSkillCutInPrefabInfo() const -> List<std::string> {
    notBuilt("BattleActionData.getSkillCutInPrefabInfo");
    return {};
}
// Offsets and sizes come from two separate lists that callers would have to match by index. Both
// are default values here, so check the size before indexing.
auto BattleActionData::getSkillCutInPrefabOffsets() const -> List<glm::vec3> {
    notBuilt("BattleActionData.getSkillCutInPrefabOffsets");
    return {};
}
auto BattleActionData::getSkillCutInPrefabSizes() const -> List<glm::vec3> {
    notBuilt("BattleActionData.getSkillCutInPrefabSizes");
    return {};
}
auto BattleActionData::getSkillCutInCamPlayerAll() const -> bool {
    notBuilt("BattleActionData.getSkillCutInCamPlayerAll");
    return {};
}
auto BattleActionData::getSkillCutInMessageMode() const -> int32_t {
    notBuilt("BattleActionData.getSkillCutInMessageMode");
    return {};
}
// Has no result and writes out no log data.
void BattleActionLogManager::close() { notBuilt("BattleActionLogManager.close"); }
// setHeader and setData do not affect the raw getters: bytes handed in are not returned, so a save
// and restore through these four loses the content.
auto BattleActionLogManager::getHeaderRaw() const -> Bytes {
    notBuilt("BattleActionLogManager.getHeaderRaw");
    return {};
}
auto BattleActionLogManager::getDataRaw() const -> Bytes {
    notBuilt("BattleActionLogManager.getDataRaw");
    return {};
}
void BattleActionLogManager::setHeader(const Bytes&) { notBuilt("BattleActionLogManager.setHeader"); }
void BattleActionLogManager::setData(const Bytes&) { notBuilt("BattleActionLogManager.setData"); }
// The log methods differ in what identifies an entry: a whole task here and for command spells,
// plain integers for targets and commands. None appends an entry.
void BattleActionLogManager::addLogUseSkill(In<BattleLogicTask>) { notBuilt("BattleActionLogManager.addLogUseSkill"); }
void BattleActionLogManager::addLogUseCommandSpell(In<BattleLogicTask>) {
    notBuilt("BattleActionLogManager.addLogUseCommandSpell");
}
void BattleActionLogManager::addLogSelectTarget(int32_t) { notBuilt("BattleActionLogManager.addLogSelectTarget"); }
void BattleActionLogManager::addLogSelectCommand(int32_t, int32_t, int32_t) {
    notBuilt("BattleActionLogManager.addLogSelectCommand");
}
void BattleActionLogManager::addLogContinue() { notBuilt("BattleActionLogManager.addLogContinue"); }
// A constructor with no initialiser list: members get their default member initialisers, if
// declared, and the four arguments are not copied in. Members of built-in type without one remain
// indeterminate.
BattleCommandData::BattleCommandData(int32_t, int32_t, int32_t, int32_t) {
    notBuilt("BattleCommandData.BattleCommandData");
}
// Takes nothing over from the source card, so the new object does not equal it. The text is the
// same as for the four-integer constructor.
BattleCommandData::BattleCommandData(In<BattleCommandData>) { notBuilt("BattleCommandData.BattleCommandData"); }
// A method and not a field, so callers need the parentheses; it yields 0 for any card.
auto BattleCommandData::type() const -> int32_t {
    notBuilt("BattleCommandData.type");
    return {};
}
// The false matches the default Ref from GetCommandCardTypeChangeBuff: neither reports a change.
auto BattleCommandData::IsCommandCardTypeChanged() const -> bool {
    notBuilt("BattleCommandData.IsCommandCardTypeChanged");
    return {};
}
auto BattleCommandData::GetCommandCardTypeChangeBuff() const -> Ref<BattleBuffData::BuffData> {
    notBuilt("BattleCommandData.GetCommandCardTypeChangeBuff");
    return {};
}
void BattleCommandData::SetSelectedType() { notBuilt("BattleCommandData.SetSelectedType"); }
void BattleCommandData::setTypeAddAttack() { notBuilt("BattleCommandData.setTypeAddAttack"); }
void BattleCommandData::SetCommandCardParam(const Ids&, int32_t) { notBuilt("BattleCommandData.SetCommandCardParam"); }
void BattleCommandData::setCombo(In<BattleComboData>, int32_t) { notBuilt("BattleCommandData.setCombo"); }
auto BattleCommandData::getIndividualities() const -> Ids {
    notBuilt("BattleCommandData.getIndividualities");
    return {};
}
// Adding 3 and then removing 1 leaves the card as it was, because neither call touches a counter.
// No lower bound or cap is applied.
void BattleCommandData::addCriticalPoint(int32_t) { notBuilt("BattleCommandData.addCriticalPoint"); }
void BattleCommandData::removeCriticalPoint(int32_t) { notBuilt("BattleCommandData.removeCriticalPoint"); }
// The parameter type and the method's suffix share a name; inside the list it is the type that is
// meant.
void BattleCommandData::SetCriticalDecisionType(CriticalDecisionType) {
    notBuilt("BattleCommandData.SetCriticalDecisionType");
}
// Two servants of the same type are passed side by side, so exchanging them compiles without a
// warning.
void BattleCommandData::UpdateCritical(In<BattleServantData>, In<BattleServantData>, bool) {
    notBuilt("BattleCommandData.UpdateCritical");
}
void BattleCommandData::UpdateCommandType() { notBuilt("BattleCommandData.UpdateCommandType"); }
// Distinct from the method of the same name on BattleCommandData: neither forwards its amount to
// the other.
void BattleData::addCriticalPoint(int32_t) { notBuilt("BattleData.addCriticalPoint"); }
void BattleData::lossCriticalPoint(int32_t) { notBuilt("BattleData.lossCriticalPoint"); }
void BattleData::resetCriticalPoint() { notBuilt("BattleData.resetCriticalPoint"); }
void BattleData::ResetAllCriticalInfo() { notBuilt("BattleData.ResetAllCriticalInfo"); }
// Set, add and reset all leave the star and point totals alone, so calling them in any order has
// the same outcome.
void BattleData::setCriticalStar(int32_t) { notBuilt("BattleData.setCriticalStar"); }
void BattleData::addTotalCriticalStars(int32_t) { notBuilt("BattleData.addTotalCriticalStars"); }
void BattleData::loadCriticalstarts() { notBuilt("BattleData.loadCriticalstarts"); }
void BattleData::createCommandCard() { notBuilt("BattleData.createCommandCard"); }
void BattleData::shuffleCommand() { notBuilt("BattleData.shuffleCommand"); }
// No card is drawn and none removed, so repeated calls give the same default Ref and a loop that
// waits for a valid card would not finish.
auto BattleData::getShuffleCommand() -> Ref<BattleCommandData> {
    notBuilt("BattleData.getShuffleCommand");
    return {};
}
// The requested number of cards is ignored: asking for 5 returns the same default Cards as asking
// for 0.
auto BattleData::getShuffleTempCommand(int32_t) const -> Cards {
    notBuilt("BattleData.getShuffleTempCommand");
    return {};
}
// Phrased in the negative: false means the ban does not hold, so callers pass the guard.
auto BattleData::CheckDoNotSelectCommandCard() -> bool {
    notBuilt("BattleData.CheckDoNotSelectCommandCard");
    return {};
}
void BattleData::shuffleCanSelectCommand() { notBuilt("BattleData.shuffleCanSelectCommand"); }
auto BattleData::getShuffleSelectedCommand() -> Ref<BattleCommandData> {
    notBuilt("BattleData.getShuffleSelectedCommand");
    return {};
}
auto BattleData::IsFixedCommandData() -> bool {
    notBuilt("BattleData.IsFixedCommandData");
    return {};
}
// Even when a fixed buff would be looked for, the Ref is a default one; IsFixedCommandData above
// answers false, which agrees.
auto BattleData::GetMaximumTurnFixedBuff() -> Ref<Record> {
    notBuilt("BattleData.GetMaximumTurnFixedBuff");
    return {};
}
auto BattleData::AddAttack() const -> bool {
    notBuilt("BattleData.AddAttack");
    return {};
}
void BattleData::setFirstBonus(int32_t, int32_t) { notBuilt("BattleData.setFirstBonus"); }
void BattleData::setTDChain(int32_t) { notBuilt("BattleData.setTDChain"); }
void BattleData::replaceCommandCard(int32_t, int32_t) { notBuilt("BattleData.replaceCommandCard"); }
// Has two possible outputs besides the result, the first Ids& and the last int32_t&. Both keep the
// caller's values, so initialise the integer before the call or it is read uninitialised
// afterwards.
auto BattleData::getChangeType(Ids&, const Ids&, int32_t, int32_t&) -> int32_t {
    notBuilt("BattleData.getChangeType");
    return {};
}
void BattleData::transformSvtCommand(In<BattleServantData>) { notBuilt("BattleData.transformSvtCommand"); }
void BattleLogic::Initialize() { notBuilt("BattleLogic.Initialize"); }
void BattleLogic::initCommandBattle(std::string) { notBuilt("BattleLogic.initCommandBattle"); }
void BattleLogic::actBattleTask() { notBuilt("BattleLogic.actBattleTask"); }
// actOneBattleTask and addBattleLogicTask take whole Tasks collections by const reference; the
// caller keeps its list and no queue grows.
void BattleLogic::actOneBattleTask(const Tasks&) { notBuilt("BattleLogic.actOneBattleTask"); }
void BattleLogic::addBattleLogicTask(const Tasks&) { notBuilt("BattleLogic.addBattleLogicTask"); }
void BattleLogic::endActionData() { notBuilt("BattleLogic.endActionData"); }
// No event goes out, so a state machine that relies on this call to advance stays in its present
// state.
void BattleLogic::sendFsmEvent(std::string) { notBuilt("BattleLogic.sendFsmEvent"); }
void BattleLogic::checkBattleTask() { notBuilt("BattleLogic.checkBattleTask"); }
void BattleLogic::playTaskBattle() { notBuilt("BattleLogic.playTaskBattle"); }
// False for any task, decided without reading it.
auto BattleLogic::checkRelationTask(In<BattleLogicTask>) -> bool {
    notBuilt("BattleLogic.checkRelationTask");
    return {};
}
auto BattleLogic::taskReaction(In<BattleLogicTask>) -> Tasks {
    notBuilt("BattleLogic.taskReaction");
    return {};
}
// The create methods below share this signature, but no dispatch on the task's kind takes place
// and none of them is called from here.
auto BattleLogic::procBattleTask(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogic.procBattleTask");
    return {};
}
auto BattleLogic::checkUsableTD(In<BattleLogicTask>) -> bool {
    notBuilt("BattleLogic.checkUsableTD");
    return {};
}
// Maps a task to a task, unlike its neighbours, which map a task to an action record. The result
// is a default Ref and not the task passed in.
auto BattleLogic::createCommandTask(In<BattleLogicTask>) -> Ref<BattleLogicTask> {
    notBuilt("BattleLogic.createCommandTask");
    return {};
}
auto BattleLogic::createSystem(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogic.createSystem");
    return {};
}
auto BattleLogic::createCamera(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogic.createCamera");
    return {};
}
auto BattleLogic::createLastActorBackStep(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogic.createLastActorBackStep");
    return {};
}
auto BattleLogic::breakOnBattle(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogic.breakOnBattle");
    return {};
}
auto BattleLogic::createEnemyCutIn(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogic.createEnemyCutIn");
    return {};
}
// Takes a float as its second argument, so a double literal such as 0.3 is narrowed to float at
// the call.
void BattleLogic::addBackStepActionData(int32_t, float) { notBuilt("BattleLogic.addBackStepActionData"); }
void BattleLogic::ChangePhase(PhaseType) { notBuilt("BattleLogic.ChangePhase"); }
void BattleLogic::OnPhaseTactical() { notBuilt("BattleLogic.OnPhaseTactical"); }
auto BattleLogic::getWave() const -> int32_t {
    notBuilt("BattleLogic.getWave");
    return {};
}
// False for any unique id, including one that is in use.
auto BattleLogic::checkInField(int32_t) -> bool {
    notBuilt("BattleLogic.checkInField");
    return {};
}
auto BattleLogic::isDeadOkTurn(int32_t) -> bool {
    notBuilt("BattleLogic.isDeadOkTurn");
    return {};
}
void BattleLogic::addEnemyActPriorityList(In<BattleServantData>) { notBuilt("BattleLogic.addEnemyActPriorityList"); }
// The last parameter is a const reference to an optional, so a call with a string literal builds a
// temporary that dies with the full expression. A body that wants to keep the text must copy it.
auto BattleLogic::getNoEffectObject(int32_t, int32_t, In<DataVals>, bool, const std::optional<std::string>&)
    -> Ref<BattleActionData> {
    notBuilt("BattleLogic.getNoEffectObject");
    return {};
}
void BattleLogic::updateEnemyTargetLogic() { notBuilt("BattleLogic.updateEnemyTargetLogic"); }
void BattleLogic::updateGlobalTarget() { notBuilt("BattleLogic.updateGlobalTarget"); }
// The group from here to taskEnemyEndWait shares one signature. The default Tasks adds no step,
// and BattleData& is neither read nor changed.
auto BattleLogic::taskStartTactical(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogic.taskStartTactical");
    return {};
}
auto BattleLogic::taskStartPlayerTurn(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogic.taskStartPlayerTurn");
    return {};
}
// Shares its name with BattleLogicNomal::checkOverKill, but returns Tasks and not bool; the class
// in the text separates the two.
auto BattleLogic::checkOverKill(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogic.checkOverKill");
    return {};
}
auto BattleLogic::taskGetCriticalPoint(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogic.taskGetCriticalPoint");
    return {};
}
auto BattleLogic::taskCommandWait(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogic.taskCommandWait");
    return {};
}
auto BattleLogic::taskEndPlayerTurn(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogic.taskEndPlayerTurn");
    return {};
}
auto BattleLogic::taskStartEnemyTurn(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogic.taskStartEnemyTurn");
    return {};
}
auto BattleLogic::taskLastActorBackStep(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogic.taskLastActorBackStep");
    return {};
}
auto BattleLogic::taskEndEnemyTurn(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogic.taskEndEnemyTurn");
    return {};
}
auto BattleLogic::taskEnemyEndWait(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogic.taskEnemyEndWait");
    return {};
}
void BattleLogic::resetOverKill() { notBuilt("BattleLogic.resetOverKill"); }
void BattleLogic::finishActionBattle(std::string) { notBuilt("BattleLogic.finishActionBattle"); }
void BattleLogic::turnProgressing(std::string) { notBuilt("BattleLogic.turnProgressing"); }
void BattleLogic::checkTurnStart() { notBuilt("BattleLogic.checkTurnStart"); }
void BattleLogic::callbackTutorialAttack02() { notBuilt("BattleLogic.callbackTutorialAttack02"); }
// Takes the clicked index yet accepts any value, negative ones included, since it is not used as a
// subscript.
void BattleLogic::checkSelectEnemyClick(int32_t) { notBuilt("BattleLogic.checkSelectEnemyClick"); }
void BattleLogic::callbackTutorialSelectEnemyNext() { notBuilt("BattleLogic.callbackTutorialSelectEnemyNext"); }
void BattleLogic::callbackResumeLimitTurnEffect() { notBuilt("BattleLogic.callbackResumeLimitTurnEffect"); }
void BattleLogic::callbackEventTutorialBase() { notBuilt("BattleLogic.callbackEventTutorialBase"); }
auto BattleLogic::isTutorialMasterStatus() -> bool {
    notBuilt("BattleLogic.isTutorialMasterStatus");
    return {};
}
// Gives a default Ref for any servant and index, so test it before passing it on as a card.
auto BattleLogic::getCommandData(In<BattleServantData>, int32_t) -> Ref<BattleCommandData> {
    notBuilt("BattleLogic.getCommandData");
    return {};
}
void BattleLogic::drawCommand() { notBuilt("BattleLogic.drawCommand"); }
auto BattleLogic::getTutorialCommandCards() -> Cards {
    notBuilt("BattleLogic.getTutorialCommandCards");
    return {};
}
void BattleLogic::setDrawCard() { notBuilt("BattleLogic.setDrawCard"); }
// The bool does not select between two behaviours here: CalcCritical(true) and CalcCritical(false)
// act the same, and neither calls CalcDownCritical.
void BattleLogic::CalcCritical(bool) { notBuilt("BattleLogic.CalcCritical"); }
void BattleLogic::CalcDownCritical() { notBuilt("BattleLogic.CalcDownCritical"); }
void BattleLogic::startCommand(std::string) { notBuilt("BattleLogic.startCommand"); }
void BattleLogic::endSelectCommand() { notBuilt("BattleLogic.endSelectCommand"); }
void BattleLogic::checkCombo() { notBuilt("BattleLogic.checkCombo"); }
// The two Ids lists have the same type and could be swapped unnoticed. Their lengths are not
// compared.
auto BattleLogic::checkCommandCombo(const Ids&, const Ids&, bool) -> Ref<BattleComboData> {
    notBuilt("BattleLogic.checkCommandCombo");
    return {};
}
void BattleLogic::procComboAct() { notBuilt("BattleLogic.procComboAct"); }
// The before and after combo tasks and the two attack tasks do not refer to each other, so their
// order is up to the caller that collects the results.
auto BattleLogicNomal::taskComboOrderBefore(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicNomal.taskComboOrderBefore");
    return {};
}
auto BattleLogicNomal::taskCommandAttack(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicNomal.taskCommandAttack");
    return {};
}
auto BattleLogicNomal::taskAddCommandAttack(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicNomal.taskAddCommandAttack");
    return {};
}
auto BattleLogicNomal::taskComboOrderAfter(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicNomal.taskComboOrderAfter");
    return {};
}
auto BattleLogicNomal::createCommandBattle(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createCommandBattle");
    return {};
}
auto BattleLogicNomal::createPlayMotion(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createPlayMotion");
    return {};
}
auto BattleLogicNomal::createComboOrder(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createComboOrder");
    return {};
}
// The overload without arguments cannot see a battle or a logic type, so it would depend on
// members; here it reads none and says false.
auto BattleLogicNomal::checkOverKill() -> bool {
    notBuilt("BattleLogicNomal.checkOverKill");
    return {};
}
auto BattleLogicNomal::createBackStep(int32_t) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createBackStep");
    return {};
}
// The GameObject is a raw pointer that is not dereferenced or kept, so null is harmless in this
// body and ownership stays with the caller.
auto BattleLogicNomal::taskPlaySubEntryMotion(In<BattleServantData>, GameObject*, bool) -> Tasks {
    notBuilt("BattleLogicNomal.taskPlaySubEntryMotion");
    return {};
}
// Returns 0 even for a list that holds servants; the list's size is not consulted.
auto BattleLogicNomal::getCountSubmember(const Servants&) const -> int32_t {
    notBuilt("BattleLogicNomal.getCountSubmember");
    return {};
}
auto BattleLogicNomal::taskPlayMotion(In<BattleServantData>, const std::string&, GameObject*) -> Tasks {
    notBuilt("BattleLogicNomal.taskPlayMotion");
    return {};
}
// Two overloads, one id or several. A braced argument picks this one: setActor(t, {3}) converts to
// int32_t directly, which outranks building an Ids. Name the Ids type to reach the other.
void BattleLogicTask::setActor(ACTORTYPE, int32_t) { notBuilt("BattleLogicTask.setActor"); }
void BattleLogicTask::setActor(ACTORTYPE, const Ids&) { notBuilt("BattleLogicTask.setActor"); }
void BattleLogicTask::setActionCommand(In<BattleComboData>, In<BattleCommandData>, int32_t) {
    notBuilt("BattleLogicTask.setActionCommand");
}
void BattleLogicTask::setAddAttackCommand(In<BattleComboData>, In<BattleCommandData>) {
    notBuilt("BattleLogicTask.setAddAttackCommand");
}
void BattleLogicTask::setActionTreasureDvc(int32_t, int32_t) { notBuilt("BattleLogicTask.setActionTreasureDvc"); }
// The two Ids lists sit next to each other and are interchangeable to the compiler, as in
// setCommandSpell, so position alone tells them apart.
void BattleLogicTask::setActionSkill(In<BattleSkillInfoData>, const Ids&, const Ids&, bool) {
    notBuilt("BattleLogicTask.setActionSkill");
}
void BattleLogicTask::setCommandSpell(int32_t, const Ids&, const Ids&) { notBuilt("BattleLogicTask.setCommandSpell"); }
void BattleLogicTask::setReservationSkill(In<BattleSkillInfoData>, bool) {
    notBuilt("BattleLogicTask.setReservationSkill");
}
// The literal carries the same spelling as the method, which keeps the reported name searchable.
void BattleLogicTask::setPlayMoiton(std::string) { notBuilt("BattleLogicTask.setPlayMoiton"); }
// The pointer is not stored, so this task does not extend the object's life or hold a dangling
// address later.
void BattleLogicTask::setTargetObject(GameObject*) { notBuilt("BattleLogicTask.setTargetObject"); }
void BattleLogicTask::setMessage(std::string, MESSAGE_TYPE) { notBuilt("BattleLogicTask.setMessage"); }
void BattleLogicTask::setComboOrder(int32_t, bool) { notBuilt("BattleLogicTask.setComboOrder"); }
void BattleLogicTask::setEnemyMasterCutIn(int32_t) { notBuilt("BattleLogicTask.setEnemyMasterCutIn"); }
// Compares with another task by signature, yet a task checked against itself also gives false, so
// do not treat the result as an equality test.
auto BattleLogicTask::checkTargetId(In<BattleLogicTask>) const -> bool {
    notBuilt("BattleLogicTask.checkTargetId");
    return {};
}
auto BattleLogicTask::IsTargetTypeEnemy() const -> bool {
    notBuilt("BattleLogicTask.IsTargetTypeEnemy");
    return {};
}
}
