// Records: their kind, whom they reach, and how they join.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_data.h"
#include "game/masterdata/tables/quest/stage.h"

namespace game {
namespace {
void addOnce(Ids& ids, int32_t id) {
    if (std::ranges::find(ids, id) == ids.end()) ids.add(id);
}
template<class T> void append(BattleActionData::Entries<T>& to, const BattleActionData::Entries<T>& from) {
    if (!from) return;
    for (auto& entry : from) to.add(entry);
}
}

// ---- its kind
void BattleActionData::SetTypeEnemyCutIn(AiFieldEntity::EffectType effect) {
    // Set for whatever effect comes, while type changes only for the two that have a cut-in and
    // otherwise keeps its value.
    state = STATE::ENEMY_MASTER;
    if (effect == AiFieldEntity::EffectType::ENEMY_MASTER) type = TYPE_ENEMY_CUTIN;
    if (effect == AiFieldEntity::EffectType::ENEMY_MASTER_COMMAND_SPELL) type = TYPE_ENEMY_SPELL_CUTIN;
}

// ---- whom it aims at, with what
int32_t BattleActionData::getPTTargetId() const { return pttargetIds.isEmpty() ? 0 : pttargetIds[0]; }
// 0 stands for no such target, here when there are fewer than two ids.
int32_t BattleActionData::getPTSubTargetId() const {
    return pttargetIds && pttargetIds.size() > 1 ? pttargetIds[1] : 0;
}
// Without a card the record keeps what it had; nothing is reset.
void BattleActionData::setCommand(In<BattleCommandData> card) {
    if (!card) return;
    flash = card->isFlash();
    three = card->isThree();
    pair = card->isPair();
    chainCount = card->ChainCount();
    commandattack = card->ActionIndex();
    treasureDvcId = card->treasureDvc;
    commandType = card->type();
}
// One id for each damage entry, repeats included: entries for 4, 4 and 7 give 4, 4, 7, where
// getDamageTargetIdList gives 4, 7.
Ids BattleActionData::GetDamageTargets(int32_t) const {
    auto ids = Ids::empty();
    for (auto& damage : getDamageList()) ids.add(damage->targetId);
    return ids;
}
Ids BattleActionData::getDamageTargetIdList() const {
    auto ids = Ids::empty();
    for (auto& damage : getDamageList()) addOnce(ids, damage->targetId);
    return ids;
}
// Damage targets come first, then those reached only by buffs. Heal entries add nobody.
Ids BattleActionData::getTargetIds() const {
    auto ids = getDamageTargetIdList();
    for (auto& buff : getBuffList()) addOnce(ids, buff->targetId);
    return ids;
}
// Starts with the actor, so the list is never empty, and an actor who aims at itself stands in it
// once. Targets of buffs alone aren't included.
Ids BattleActionData::getInfluenceIds() const {
    Ids ids{actorId};
    addOnce(ids, targetId);
    if (pttargetIds)
        for (int32_t id : pttargetIds) addOnce(ids, id);
    for (auto& damage : getDamageList()) addOnce(ids, damage->targetId);
    return ids;
}
// actionIndex counts from 0, so index 0 is shown as the first action. Actions beyond the default
// count are shown like the last one within it.
int32_t BattleActionData::getCountActionForPerformance() const {
    return std::min(actionIndex + 1, StageEntity::DEFAULT_ENEMY_ACTION_COUNT);
}

// ---- joining records
void BattleActionData::addAction(In<BattleActionData> other) {
    // No record to join counts as a failed function; what has been gathered so far stays.
    if (!other) {
        funcResult = false;
        return;
    }
    append(damagedatalist, other->damagedatalist);
    append(buffdatalist, other->buffdatalist);
    append(healdatalist, other->healdatalist);
    append(replacememberlist, other->replacememberlist);
    append(transformServantlist, other->transformServantlist);
    append(summonServantList, other->summonServantList);
    append(shiftServantList, other->shiftServantList);
    append(changeBgList, other->changeBgList);
    // Once true, this and isAllAttack stay true, whereas funcResult is simply that of the record
    // joined last. So the order of joining matters for funcResult.
    redrawCommandCard = redrawCommandCard || other->redrawCommandCard;
    // Only the ids come over, not the HP; saveServantLogicResult has to fill those in afterwards.
    addReflectLogicResultServantIds(other->servantLogicResultList);
    funcResult = other->funcResult;
    isAllAttack = isAllAttack || other->isAllAttack;
}
// The new record is already in sideEffectList when it is returned, so the caller fills it in and
// must not add it again.
Ref<BattleActionData> BattleActionData::MakeSideEffectActionData(ACTTYPE when) {
    auto record = make<BattleActionData>();
    record->actorId = actorId;
    record->targetId = targetId;
    addSideEffectActionData(record, when);
    return record;
}
// Writes the moment into the record itself, where getSideEffectList looks for it. One record
// therefore can't stand for two moments.
void BattleActionData::addSideEffectActionData(In<BattleActionData> record, ACTTYPE when) {
    record->actType = when;
    sideEffectList.add(record);
}
auto BattleActionData::getSideEffectList(ACTTYPE when) const -> Records {
    auto found = Records::empty();
    for (auto& record : sideEffectList)
        if (record->actType == when) found.add(record);
    return found;
}
// Takes the side effects out of the damage entries: their lists are empty afterwards, so a second
// call finds nothing and no effect is handed out twice.
auto BattleActionData::getDamageAttackSideEffectList() -> Entries<SideEffectData> {
    auto due = Entries<SideEffectData>::empty();
    for (auto& damage : getDamageList()) {
        addDamageSideEffect(due, damage, damage->attackSideEffectActList);
        damage->attackSideEffectActList = List<BuffList::ACTION>::empty();
    }
    return due;
}
// Entries without actions leave no trace in the collection. The actions are copied, so the result
// doesn't hang on the entry's own list.
void BattleActionData::addDamageSideEffect(Entries<SideEffectData>& collection, In<DamageData> entry,
                                           const List<BuffList::ACTION>& actions) {
    if (actions.isEmpty()) return;
    auto due = make<SideEffectData>();
    due->targetId = entry->targetId;
    due->sideEffectActs = actions.copy();
    collection.add(due);
}
bool BattleActionData::isReflectedDamageSideEffect(int32_t id) const {
    return std::ranges::find(damageSideEffectedSvtIds, id) != damageSideEffectedSvtIds.end();
}
// The order within the pair counts: attacker 3 with target 5 isn't the same as 5 with 3.
bool BattleActionData::isReflectedAttackSideEffect(std::pair<int32_t, int32_t> attackerAndTarget) const {
    return std::ranges::find(attackSideEffectedSvtIds, attackerAndTarget) != attackSideEffectedSvtIds.end();
}
// Counts this record and its direct side effects in one dictionary, then takes the highest. Two
// buffs on target 4 here and one heal on it in a side effect make 3, if the flags admit them. Side
// effects of side effects aren't followed, and without entries the answer is 0.
int32_t BattleActionData::GetMaxSideEffectCountByTarget(bool isAtkFirst, bool isAtkLast) const {
    Dict<int32_t, int32_t> counts;
    SetSideEffectCountByTarget(counts, isAtkFirst, isAtkLast);
    for (auto& record : sideEffectList) record->SetSideEffectCountByTarget(counts, isAtkFirst, isAtkLast);
    int32_t most = 0;
    for (auto& [target, count] : counts) most = std::max(most, count);
    return most;
}
// Entries marked isCommandAfter count only with isAtkLast, the others only with isAtkFirst. With
// both flags everything counts, with neither nothing does.
void BattleActionData::SetSideEffectCountByTarget(Dict<int32_t, int32_t>& counts, bool isAtkFirst,
                                                  bool isAtkLast) const {
    auto count = [&](auto& entry) {
        if (entry->isCommandAfter ? isAtkLast : isAtkFirst) ++counts.at(entry->targetId);
    };
    for (auto& buff : getBuffList()) count(buff);
    for (auto& heal : getHealList()) count(heal);
}
// A type that none of the checks knows has no cut-in, which the empty optional tells.
std::optional<std::string> BattleActionData::toCutinName() const {
    if (BattleCommand::isARTS(type)) return "effect/BitEffect/bit_arts01";
    if (BattleCommand::isBUSTER(type)) return "effect/BitEffect/bit_buster01";
    if (BattleCommand::isQUICK(type)) return "effect/BitEffect/bit_quick01";
    if (BattleCommand::TYPE::ADDATTACK == type) return "effect/BitEffect/bit_flash02";
    return {};
}

// ---- the HP that the rules have worked out, for the display
void BattleActionData::addReflectLogicResultServantId(int32_t uniqueId) {
    // Each servant stands in the list once, however many joined records name it, so its HP are
    // stored and shown once.
    if (std::ranges::find(servantLogicResultList, uniqueId, &ServantLogicResultData::uniqueId) ==
        servantLogicResultList.end())
        servantLogicResultList.push_back({uniqueId});
}
void BattleActionData::addReflectLogicResultServantIds(const std::vector<ServantLogicResultData>& list) {
    for (auto& result : list) addReflectLogicResultServantId(result.uniqueId);
}
// Notes resultHp as it is now, so that what the rules work out later doesn't change what this
// record will show. Call it after the ids have been gathered and before reflectServantLogicResult,
// which empties the list.
void BattleActionData::saveServantLogicResult(BattleData& battle) {
    for (auto& result : servantLogicResultList) {
        if (auto servant = battle.getServantData(result.uniqueId)) result.hp = servant->resultHp;
    }
}
// Runs the buffs' after-effects first, then sets the HP. This way the comparison below sees the HP
// as those effects left them.
void BattleActionData::reflectServantLogicResult(BattleData& battle) {
    ExecUnappliedProcess(battle);
    // The list is emptied before the loop, so a second call sets no HP again.
    for (auto& result : std::exchange(servantLogicResultList, {})) {
        auto servant = battle.getServantData(result.uniqueId);
        // -1 means that no HP were stored for this servant. Equal HP are passed over as well,
        // which spares an update without a change.
        if (!servant || result.hp == -1 || result.hp == servant->getNowHp()) continue;
        servant->setHp(result.hp, false);
        servant->updateHp();
    }
}
void BattleActionData::PreActionProcess(BattleData& battle) {
    // The flag is raised in the same step that asks for it, so the entries run once. While there
    // is no buff list the flag stays down, and a later call can still do the work.
    if (!buffdatalist || std::exchange(isExecPreActionProc, true)) return;
    auto& entries = buffdatalist.items();
    // From the last entry to the first. The test comes before the decrement, so the unsigned index
    // doesn't wrap: three entries give 2, 1, 0, and none gives no step.
    for (size_t i = entries.size(); i-- > 0;) entries[i]->ExecPreActionProc(battle);
}
// No flag guards this one, unlike PreActionProcess: each call reaches each buff again.
void BattleActionData::ExecUnappliedProcess(BattleData& battle) {
    for (auto& buff : getBuffList()) buff->ExecAfterEffectProc(battle);
}
// Adds a side's bit and keeps the one already there, so a function that reaches both sides ends
// with both. The list isn't grown here: it must have its size before, or the call is ignored.
void BattleActionData::setFuncTargetPlayerType(int32_t functionIndex, bool isEnemy) {
    if (functionIndex < 0 || functionIndex >= int32_t(funcTargetPlayerTypeList.size())) return;
    funcTargetPlayerTypeList[size_t(functionIndex)] |=
        int32_t(isEnemy ? Target::PlayerTypeFlag::ENEMY : Target::PlayerTypeFlag::PLAYER);
}
// A negative index asks for the sides of all functions together; one past the end gives no bits at
// all.
Target::PlayerTypeFlag BattleActionData::getFuncTargetPlayerType(int32_t functionIndex) const {
    int32_t bits = 0;
    if (functionIndex < 0) {
        for (int32_t side : funcTargetPlayerTypeList) bits |= side;
    } else if (functionIndex < int32_t(funcTargetPlayerTypeList.size())) {
        bits = funcTargetPlayerTypeList[size_t(functionIndex)];
    }
    return Target::PlayerTypeFlag(bits);
}

// ---- the skill's cut-in
int32_t BattleActionData::getSkillCutInId() const { return skillInfo ? skillInfo->getCutInId() : 0; }
// Like its neighbours, answers with an empty value when the record has no skill, so callers
// needn't ask for skillInfo first.
List<std::string> BattleActionData::getSkillCutInVoices() const {
    return skillInfo ? skillInfo->getSkillCutInVoices() : List<std::string>();
}
List<std::string> BattleActionData::getSkillCutInPrefabInfo() const {
    return skillInfo ? skillInfo->getSkillCutInPrefabInfo() : List<std::string>();
}
List<glm::vec3> BattleActionData::getSkillCutInPrefabOffsets() const {
    return skillInfo ? skillInfo->getSkillCutInPrefabOffsets() : List<glm::vec3>();
}
List<glm::vec3> BattleActionData::getSkillCutInPrefabSizes() const {
    return skillInfo ? skillInfo->getSkillCutInPrefabSizes() : List<glm::vec3>();
}
bool BattleActionData::getSkillCutInCamPlayerAll() const { return skillInfo && skillInfo->getSkillCutInCamPlayerAll(); }
int32_t BattleActionData::getSkillCutInMessageMode() const {
    return skillInfo ? skillInfo->getSkillCutInMessageMode() : 0;
}
}
