// What records hold: damage, buffs, heals, members, looks and the steps of a break gauge.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_utility.h"
#include "game/masterdata/tables/battle/data_vals.h"

namespace game {
namespace {
// Shared filter behind the get...List methods. Keeps the order of the source list and copies
// references, not entries.
template<class T>
BattleActionData::Entries<T> ofFunction(const BattleActionData::Entries<T>& all, int32_t functionIndex) {
    auto found = BattleActionData::Entries<T>::empty();
    // A list may be unset as well as empty; both give an empty result, so callers never get an
    // unset one.
    if (!all) return found;
    for (auto& entry : all)
        if (functionIndex == -1 || entry->functionIndex == functionIndex) found.add(entry);
    return found;
}
// Reads one hit's value, giving the fallback for an unset list, a negative index or one past the
// end. The list is tested first, since the size is asked for only after that.
int32_t valueOfHit(const Ids& values, int32_t index, int32_t fallback) {
    return values && index >= 0 && index < int32_t(values.size()) ? values[size_t(index)] : fallback;
}
// Gathers the function indexes of several lists of different entry types. The set drops duplicates
// and sorts: entries with 2, 0 and 2 give 0, 2.
template<class... Lists> Ids functionIndexes(const Lists&... lists) {
    std::set<int32_t> found;
    auto collect = [&](auto& entries) {
        for (auto& entry : entries) found.insert(entry->functionIndex);
    };
    (collect(lists), ...);
    return Ids(std::vector<int32_t>(found.begin(), found.end()));
}
}

// ---- damage
int32_t BattleActionData::DamageData::getDamage(int32_t index, bool) const { return valueOfHit(damagelist, index, -1); }
int32_t BattleActionData::DamageData::getCriticalPointCount(int32_t index) const {
    return valueOfHit(starlist, index, 0);
}
int32_t BattleActionData::DamageData::getAtkNp(int32_t index) const { return valueOfHit(atknplist, index, 0); }
int32_t BattleActionData::DamageData::getDefNp(int32_t index) const { return valueOfHit(defnplist, index, 0); }
void BattleActionData::DamageData::addAttackSideEffectAction(BuffList::ACTION action) {
    if (std::ranges::find(attackSideEffectActList, action) == attackSideEffectActList.end())
        attackSideEffectActList.add(action);
}

void BattleActionData::setDamageData(In<DamageData> entry, In<DataVals> vals, bool isIndiviAtk, bool isRarityAtk) {
    // Without values the entry goes in as the caller filled it, and isAllAttack stays as it was.
    if (vals) {
        // What a charge raises is only the part that a condition opens; without it the damage is the plain one.
        bool applies = isIndiviAtk ? entry->isUltimIndividualAtk : !isRarityAtk || entry->isUltimRareAtk;
        // If the condition wasn't met, isOverCharge keeps what the entry had. An attack marked
        // isIndiviAtk is judged by isUltimIndividualAtk alone, even if isRarityAtk is set too; one
        // with neither mark takes the value straight away.
        if (applies) entry->isOverCharge = vals->isOverCharge();
        // Set here but not cleared: one function that aims at all targets marks the whole record,
        // whatever is added later.
        if (Target::isAllTargets(vals->targetType)) isAllAttack = true;
    }
    damagedatalist.add(entry);
}
auto BattleActionData::getDamageList(int32_t functionIndex) const -> Entries<DamageData> {
    return ofFunction(damagedatalist, functionIndex);
}
int32_t BattleActionData::getTotalDamage() const {
    int32_t total = 0;
    for (auto& damage : getDamageList()) {
        // An entry without a damage list adds nothing, and looping over an unset list is avoided.
        if (!damage->damagelist) continue;
        for (int32_t hit : damage->damagelist) total += hit;
    }
    return total;
}

// ---- buffs
void BattleActionData::BuffData::ExecPreActionProc(BattleData& battle) {
    if (EffectProc) EffectProc->PreActionProc(battle);
}
void BattleActionData::BuffData::ExecAfterEffectProc(BattleData& battle) {
    // Empties the field before running the process, so a second call finds nothing and the HP or
    // buffs change once. The local reference keeps the process alive while it runs.
    if (auto process = std::exchange(EffectProc, nullptr)) process->AfterEffectProc(battle);
}
void BattleActionData::BuffData::SetCheckHideWhenDeadInfo(In<DataVals> vals) {
    IsCheckHideWhenDead = true;
    // Puts a fresh DataVals in place of null, so code that sees IsCheckHideWhenDead can read
    // dataVals without a null check.
    dataVals = vals ? vals : make<DataVals>("");
}

int32_t BattleActionData::getEffect(int32_t index) const { return valueOfHit(effectlist, index, -1); }
void BattleActionData::ResetAllCheckDead() {
    // Works on a filtered copy of the list, but its elements are the record's own entries, so the
    // flags change in the record.
    for (auto& buff : getBuffList()) buff->ResetCheckHideWhenDead();
}
void BattleActionData::setBuffData(In<BuffData> entry, In<DataVals> vals) {
    if (vals) {
        entry->isOverCharge = vals->isOverCharge();
        // Asked first, so that a function without this value leaves statusEffectId at -1.
        if (vals->isParam(DataVals::TYPE::StatusEffectId))
            entry->statusEffectId = vals->GetParam(DataVals::TYPE::StatusEffectId);
    }
    AddBuffList(entry);
}
void BattleActionData::AddBuffList(In<BuffData> entry) {
    // Stamped on adding, not on creation, so the order is that in which entries reach a record.
    entry->InitAddOrder();
    buffdatalist.add(entry);
}
int32_t BattleActionData::hitCount(int32_t functionIndex) const {
    int32_t hits = 0;
    // Takes the largest count and not the sum: targets hit 3 and 5 times give 5. With no damage
    // entries the result is 0.
    for (auto& damage : getDamageList(functionIndex)) hits = std::max(hits, damage->getAttackCount());
    return hits;
}
auto BattleActionData::getBuffList(int32_t functionIndex) const -> Entries<BuffData> {
    return ofFunction(buffdatalist, functionIndex);
}

// ---- heals
auto BattleActionData::setHealData(int32_t target, int32_t healPoint, int32_t funcIndex, int32_t bufId,
                                   In<DataVals> vals, bool isCommandAfter) -> Ref<HealData> {
    auto entry = make<HealData>();
    entry->targetId = target;
    entry->healPoint = healPoint;
    entry->functionIndex = funcIndex;
    entry->buffId = bufId;
    entry->isCommandAfter = isCommandAfter;
    // Lets a heal of 0 points pass CheckExecHeal; without values it stays false.
    entry->isShowForcedHeal = vals && vals->isShowForcedEffect;
    setHealData(entry, vals);
    return entry;
}
void BattleActionData::setHealData(In<HealData> entry, In<DataVals> vals) {
    if (vals) entry->isOverCharge = vals->isOverCharge();
    AddHealList(entry);
}
void BattleActionData::AddHealList(In<HealData> entry) {
    entry->InitAddOrder();
    healdatalist.add(entry);
}
auto BattleActionData::getHealList(int32_t functionIndex) const -> Entries<HealData> {
    return ofFunction(healdatalist, functionIndex);
}

// ---- their order
auto BattleActionData::GetExecOrderArray(int32_t functionIndex) const -> Entries<BaseData> {
    std::vector<Ref<BaseData>> entries;
    for (auto& buff : getBuffList(functionIndex)) entries.emplace_back(buff);
    for (auto& heal : getHealList(functionIndex)) entries.emplace_back(heal);
    // Buffs were collected ahead of heals, so the sort restores the order of making: buffs 4 and 6
    // with heal 5 come in as 4, 6, 5 and leave as 4, 5, 6. Being stable, it keeps buffs first
    // where numbers are equal.
    std::ranges::stable_sort(entries, {}, [](auto& entry) { return entry->AddOrder; });
    return Entries<BaseData>(std::move(entries));
}
Ids BattleActionData::getListFunctionIndex() const { return functionIndexes(getBuffList(), getHealList()); }
// Includes damage, so a function that did nothing but damage is listed here and not by
// getListFunctionIndex.
Ids BattleActionData::getListFunctionIndexEx() const {
    return functionIndexes(getBuffList(), getHealList(), getDamageList());
}

// ---- members and the field
void BattleActionData::setReplaceMember(int32_t index, int32_t inUniqueId, int32_t outUniqueId, int32_t funcIndex) {
    auto entry = make<ReplaceMember>();
    entry->index = index;
    entry->inUniqeId = inUniqueId;
    entry->outUniqeId = outUniqueId;
    entry->functionIndex = funcIndex;
    setReplaceMember(entry);
}
void BattleActionData::setReplaceMember(In<ReplaceMember> entry) { replacememberlist.add(entry); }
auto BattleActionData::getReplaceMember(int32_t functionIndex) const -> Entries<ReplaceMember> {
    return ofFunction(replacememberlist, functionIndex);
}
void BattleActionData::setTransformServant(int32_t index, int32_t uniqueId, int32_t funcIndex) {
    auto entry = make<TransformServant>();
    entry->index = index;
    entry->uniqueId = uniqueId;
    entry->functionIndex = funcIndex;
    transformServantlist.add(entry);
}
auto BattleActionData::getTransformServant(int32_t functionIndex) const -> Entries<TransformServant> {
    return ofFunction(transformServantlist, functionIndex);
}
void BattleActionData::setSummonServant(int32_t uniqueId, int32_t unloadUniqueId, int32_t funcIndex, bool isEffect) {
    summonServantList.add(make<SummonServant>(uniqueId, unloadUniqueId, funcIndex, isEffect));
}
auto BattleActionData::getSummonServant(int32_t functionIndex) const -> Entries<SummonServant> {
    return ofFunction(summonServantList, functionIndex);
}
void BattleActionData::setShiftServant(In<ShiftServant> entry) { shiftServantList.add(entry); }
auto BattleActionData::getShiftServant() const -> Ref<ShiftServant> {
    return shiftServantList.isEmpty() ? nullptr : shiftServantList[0];
}
void BattleActionData::setChangeBg(int32_t bgNo, int32_t bgType) {
    auto entry = make<ChangeBg>();
    entry->bgNo = bgNo;
    entry->bgTp = bgType;
    changeBgList.add(entry);
}
auto BattleActionData::getChangeBg() const -> Ref<ChangeBg> {
    return changeBgList.isEmpty() ? nullptr : changeBgList[0];
}
void BattleActionData::SetGimmickData(const Ids& indexArray, const List<std::string>& startVoices,
                                      const List<Value>& resultVoices, const Ids& animationTypes) {
    // Starts a new one, so a second call replaces the earlier data instead of adding to it.
    gimmickData = make<GimmickData>();
    gimmickData->indexArray = indexArray;
    gimmickData->startVoiceIdArray = startVoices;
    gimmickData->resultVoiceIdArray = resultVoices;
    gimmickData->animationTypes = animationTypes;
}

// ---- a look that changes
void BattleActionData::ShiftServant::setBeforeSvtData(In<BattleServantData> combatant) {
    // Copied as plain values, so they keep the old look after the combatant itself has changed.
    uniqueId = combatant->getUniqueID();
    svtId = combatant->getActorSvtId();
    limit = combatant->getDispLimitCount();
    weapon = combatant->getWeaponGroup(false);
    effectFolder = combatant->getEffectFolder();
    cameraId = combatant->getCameraActionId();
    overwriteSvtVoiceId = combatant->overwriteSvtVoiceId;
    isNoVoice = combatant->IsNoVoice();
}
void BattleActionData::ShiftServant::setCheckSvtData(In<BattleServantData> combatant) {
    // Only raises the flag: once a difference has been seen, a later check that finds none leaves
    // isChange true. The actor's id and the displayed limit count decide; the other saved values
    // aren't compared.
    if (combatant->getActorSvtId() != svtId || combatant->getDispLimitCount() != limit) isChange = true;
}

// ---- the break gauge
void BattleActionData::BaseShiftGaugeData::Init(In<BattleServantData> combatant) {
    TargetId = combatant->getUniqueID();
    ShiftHpDataList = List<Ref<ShiftHpData>>::empty();
}
void BattleActionData::BaseShiftGaugeData::InitShiftHpPos() {
    // Rewinds both levels, the list of steps and the stretches within each step; resetting just
    // one would start playback in the middle.
    hpDataIndex = 0;
    for (auto& step : ShiftHpDataList) step->hpDetailIndex = 0;
}
Ref<ShiftHpData> BattleActionData::BaseShiftGaugeData::GetHpData() {
    // The cursor moves only when a step is handed out, so calls past the end keep giving null
    // until InitShiftHpPos rewinds.
    return hpDataIndex < int32_t(ShiftHpDataList.size()) ? ShiftHpDataList[size_t(hpDataIndex++)] : nullptr;
}

// Up: back to earlier bars.
bool BattleActionData::UpShiftGaugeData::IsInvalid(In<BattleServantData> combatant) const {
    // At index 1 there is no earlier bar, which matches the floor of 1 in GetShiftValue.
    return combatant->shiftDeckIndex < 2;
}
int32_t BattleActionData::UpShiftGaugeData::GetShiftValue(In<BattleServantData> combatant, int32_t baseValue) const {
    // Never goes below bar 1. From index 3, a baseValue of 1 gives 2 - 3 = -1, and one of 5 gives
    // 1 - 3 = -2.
    return std::max(1, combatant->shiftDeckIndex - baseValue) - combatant->shiftDeckIndex;
}
void BattleActionData::UpShiftGaugeData::UpdateMaxShift(In<BattleServantData> combatant, bool isChangeMaxBreakGauge) {
    auto& lowest = combatant->lowLimitShift;
    // With isChangeMaxBreakGauge the limit drops by one but not below 1: 3 becomes 2, and 1 stays.
    // Otherwise it drops to the current index if that is lower, and is never raised.
    lowest = isChangeMaxBreakGauge ? std::max(1, lowest - 1) : std::min(lowest, combatant->shiftDeckIndex);
}
void BattleActionData::UpShiftGaugeData::AddShiftHpData(int32_t curGaugeIndex, int32_t maxGaugeIconIndex,
                                                        In<SimpleHpData> prevHp, In<SimpleHpData> curHp) {
    auto step = make<ShiftHpData>();
    step->CurGaugeIndex = curGaugeIndex;
    step->MaxGaugeIconIndex = maxGaugeIconIndex;
    // Going up plays on the icon one before the current index, going down on the icon at the index
    // itself.
    step->PlayGaugeIndex = curGaugeIndex - 1;
    // The old bar fills up, then the new one fills from 0. Leaving 3000 of 10000 for a bar at
    // 12000 of 12000 gives 3000 to 10000 (MovePer 0.7), then 0 to 12000 (MovePer 1).
    step->HpDetailList = {{prevHp->Hp, prevHp->MaxHp, prevHp->MaxHp, false}, {0, curHp->Hp, curHp->MaxHp, true}};
    ShiftHpDataList.add(step);
}

// Down: on to later ones.
bool BattleActionData::DownShiftGaugeData::IsInvalid(In<BattleServantData> combatant) const {
    return !combatant->isShiftableServant();
}
int32_t BattleActionData::DownShiftGaugeData::GetShiftValue(In<BattleServantData> combatant, int32_t baseValue) const {
    int32_t forms = int32_t(combatant->shiftDeckList.size());
    // Never goes past the last form. With 3 forms at index 2, a baseValue of 5 gives min(3, 7) - 2
    // = 1; at index 3 it gives 0.
    return std::min(forms, baseValue + combatant->shiftDeckIndex) - combatant->shiftDeckIndex;
}
void BattleActionData::DownShiftGaugeData::AddShiftHpData(int32_t curGaugeIndex, int32_t maxGaugeIconIndex,
                                                          In<SimpleHpData> prevHp, In<SimpleHpData> curHp) {
    auto step = make<ShiftHpData>();
    step->CurGaugeIndex = curGaugeIndex;
    step->MaxGaugeIconIndex = maxGaugeIconIndex;
    step->PlayGaugeIndex = curGaugeIndex;
    // The reverse of going up: the old bar empties, then the new one runs from full to its HP.
    // Leaving 2000 of 10000 for a bar at 9000 of 12000 gives 2000 to 0 (MovePer 0.2), then 12000
    // to 9000 (MovePer 0.25). If the new bar is full, its stretch has no length.
    step->HpDetailList = {{prevHp->Hp, 0, prevHp->MaxHp, false}, {curHp->MaxHp, curHp->Hp, curHp->MaxHp, true}};
    ShiftHpDataList.add(step);
}
}
