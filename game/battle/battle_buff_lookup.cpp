// Looking buffs up by type, trait and id; command codes; skills that rose in rank. Only what says so rolls.
#include "game/battle/buff_lists.h"
#include "game/common/kinds/individuality.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code_skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
using namespace buffLists;
using TYPE = BuffList::TYPE;

// Those that act, the passive ones first; only the active ones when asked so.
static Buffs acting(const BattleBuffData& buffs, bool isActiveOnly) {
    auto all = isActiveOnly ? Buffs::empty() : buffs.getPassiveList();
    for (auto& entry : buffs.getActiveList()) all.add(entry);
    return all;
}

// ---- by type
Buffs BattleBuffData::getBuffList(const List<TYPE>& types, const Ids& targetTraits, const Buffs& checklist) {
    auto all = checklist;
    if (!all) {
        all = getActiveList();
        for (auto& entry : getPassiveList()) all.add(entry);
    }
    auto result = Buffs::empty();
    for (auto& entry : all)
        if (std::ranges::find(types, entry->type()) != types.end() &&
            Individuality::CheckIndividualities(targetTraits, entry->row()->tvals))
            result.add(entry);
    return result;
}
Buffs BattleBuffData::GetFixedBuffArray(const List<TYPE>& types, const Ids& targetTraits, const Buffs& checklist) {
    return CheckAndGetFixedBuffArray(getBuffList(types, targetTraits, checklist));
}
Buffs BattleBuffData::getReflectionEffectFunction() {
    return geCheckBuffSuccessful(getBuffList(List<TYPE>{TYPE::REFLECTION_FUNCTION}));
}
Ref<BuffData> BattleBuffData::getTDTypeChangeBuffData() {
    auto latest = make<BuffData>();
    for (auto& entry : getBuffList(List<TYPE>{TYPE::TD_TYPE_CHANGE, TYPE::TD_TYPE_CHANGE_ARTS,
                                              TYPE::TD_TYPE_CHANGE_BUSTER, TYPE::TD_TYPE_CHANGE_QUICK}))
        if (entry->addOrder > latest->addOrder) latest = entry;
    return latest;
}
bool BattleBuffData::isTDTypeChange() { return getTDTypeChangeBuffData()->param > 0; }
Ref<BuffData> BattleBuffData::GetCommandCardTypeChangeBuff() {
    auto found = GetFixedBuffArray(List<TYPE>{TYPE::CHANGE_COMMAND_CARD_TYPE});
    return found.isEmpty() ? nullptr : found[0];
}
int32_t BattleBuffData::GetMotionChange() const {
    for (auto& entry : acting(*this, false))
        if (entry->motionChange) return entry->motionChange;
    return 0;
}
bool BattleBuffData::isSphitBuff(int32_t& effectId) const {
    effectId = 0;
    for (auto& entry : acting(*this, false))
        if (entry->isAct && checkBuffSpecialAttack(entry)) {
            effectId = entry->row()->getEffectId();
            return true;
        }
    return false;
}

// ---- by trait and id
bool BattleBuffData::checkBuffGroup(int32_t groupId) const {
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list)
            if (entry->row()->buffGroup == groupId) return true;
    return false;
}
bool BattleBuffData::checkBuffIndividualities(const Ids& traits, bool isActiveOnly) const {
    return getSameIndivualityBuffSum(traits, isActiveOnly) > 0;
}
Ids BattleBuffData::getBuffIndividualities(bool isActiveOnly) const {
    auto all = Ids::empty();
    for (auto& entry : acting(*this, isActiveOnly))
        for (auto trait : entry->GetIndividualty()) all.add(trait);
    return all;
}
int32_t BattleBuffData::getSameIndivualityBuffSum(const Ids& traits, bool isActiveOnly) const {
    return int32_t(std::ranges::count_if(acting(*this, isActiveOnly), [&](In<BuffData> entry) {
        return Individuality::CheckIndividualities(entry->GetIndividualty(), traits);
    }));
}
int32_t BattleBuffData::getActiveIndividualitiesNum(const Ids& traits) const {
    return getSameIndivualityBuffSum(traits, true);
}
int32_t BattleBuffData::getActiveBuffNum(const Ids& buffIds) const {
    if (!buffIds) return 0;
    int32_t sum = 0;
    for (auto& entry : getActiveList()) sum += int32_t(std::ranges::count(buffIds, entry->buffId));
    return sum;
}
bool BattleBuffData::checkBuffId(const Ids& buffIds) const {
    return !buffIds.isEmpty() && std::ranges::any_of(acting(*this, false), [&](In<BuffData> entry) {
        return checkSameElement(entry->buffId, buffIds);
    });
}
static Ids idsOf(const Buffs& entries) {
    auto ids = Ids::empty();
    for (auto& entry : entries) ids.add(entry->buffId);
    return ids;
}
Ids BattleBuffData::getBuffIDList() const { return idsOf(acting(*this, false)); }
Ids BattleBuffData::getBuffActiveIDList() const { return idsOf(getActiveList()); }
int64_t BattleBuffData::getMaxBuffCount(const List<int64_t>& traits, bool isActiveOnly) const {
    int64_t most = 0;
    for (auto& entry : acting(*this, isActiveOnly))
        if (Individuality::CheckIndividualities(entry->GetIndividualty(), traits))
            most = std::max(most, int64_t(entry->count));
    return most;
}
bool BattleBuffData::IsIgnoreIndividuality(In<BuffData> entry) {
    return entry->checkState(BuffData::STATEENUM::IGNORE_INDIVIDUALITY);
}
Ids BattleBuffData::GetIgnoreAuraBuffIds() const {
    return DataManager::getMasterData<ConstantStrMaster>().GetValueArray("IGNORE_AURA_BUFF");
}

// ---- command codes: their buffs count while their card strikes
void BattleBuffData::SetCommandCodeBuffActiveFlg(int64_t selectUserCCId, Buffs& activeBuffs, bool isRecharge,
                                                 bool isAttackFuntionOnly) {
    activeBuffs = Buffs::empty();
    for (auto& entry : getPassiveList()) {
        if (!entry->isCommandCodeBuff()) continue;
        entry->isActiveCC = false;
        if (!entry->IsMineCommandCode(selectUserCCId) || !checkBuffSuccessful(entry, true) || entry->reCharge > 0)
            continue;
        entry->isActiveCC = true;
        if (isRecharge) RechargeCommandCodeBuff(entry);
        if (!isAttackFuntionOnly || (entry->row() && isType(entry, TYPE::COMMANDCODEATTACK_FUNCTION)))
            activeBuffs.add(entry);
    }
}
void BattleBuffData::SetCommandCodeBuffActiveFlg(int64_t selectUserCCId) {
    Buffs activeBuffs;
    SetCommandCodeBuffActiveFlg(selectUserCCId, activeBuffs, false, true);
}
void BattleBuffData::RechargeCommandCodeBuff(In<BuffData> entry) {
    auto skills =
        DataManager::getMasterData<CommandCodeSkillMaster>().getCommandCodeActiveSkillList(entry->masterCommandCodeId);
    if (!skills) return;
    for (auto& skill : skills) {
        auto level = DataManager::getMasterData<SkillLvMaster>().getEntityFromId(skill->skillId, 1);
        if (level && level->chargeTurn > 0) {
            entry->reCharge = level->chargeTurn;
            return;
        }
    }
}
void BattleBuffData::ResetCommandCodeBuffActiveFlg() {
    for (auto& entry : getPassiveList())
        if (entry->isCommandCodeBuff()) entry->isActiveCC = false;
}
Buffs BattleBuffData::GetAllCommandCodeBuff() const {
    auto result = Buffs::empty();
    for (auto& entry : passiveList)
        if (entry->isCommandCodeBuff()) result.add(entry);
    return result;
}

int32_t BattleBuffData::BuffData::checkRelationOrder(In<BuffData> other, bool isAttack) const {
    if (relationOverwrite && other->relationOverwrite) {
        int32_t mine = relationOverwrite->getPriority(isAttack);
        int32_t theirs = other->relationOverwrite->getPriority(isAttack);
        if (mine != theirs) return theirs - mine;
    }
    return addOrder - other->addOrder;
}

// ---- skills that rose in rank
static constexpr auto RankChange = BuffList::ACTION::SKILL_RANK_CHANGE;
static int32_t sumOf(const Buffs& entries) {
    int32_t sum = 0;
    for (auto& entry : entries) sum += entry->param;
    return sum;
}
// For the display, which must never draw: a rise that may fail counts once it is decided.
void BattleBuffData::SkillRankChangeData::Update() {
    auto& info = BuffList::getActInfo(RankChange);
    RankUpCount = 0;
    for (auto& list : {buffData->getActiveList(), buffData->getPassiveList()})
        for (auto& entry : list) {
            int32_t sign = 0;
            bool isSure = entry->buffRate == 1000 || entry->buffRate == 0;
            if (!buffData->IsUnfix(entry) && (entry->isDecide ? entry->isUse : isSure) &&
                buffData->checkIndiviuality(info, entry, {}, {}, sign))
                RankUpCount += entry->param;
        }
}
int32_t BattleBuffData::SkillRankChangeData::GetLogicRankUpCount() {
    auto entries = buffData->getBuffList(RankChange, {}, {}, false);
    RevertUnusedBuff(entries);
    return sumOf(entries);
}
void BattleBuffData::SkillRankChangeData::UseBuff() {
    auto entries = buffData->GetFixBuffArray(RankChange, {}, {}, false);
    if (entries.isEmpty()) return;
    auto counted = Buffs::empty();
    for (auto& entry : entries)
        if (entry->count > 0) counted.add(entry);
    buffData->UsedProgressing(counted);
    RevertUnusedBuff(entries);
}
void BattleBuffData::SkillRankChangeData::RevertUnusedBuff(const Buffs& entries) {
    for (auto& entry : entries) entry->isUse = entry->isDecide = false;
}
void BattleBuffData::SkillRankChangeData::UpdateAddRightAfter(bool flag) { IsAddRightAfter = flag; }
void BattleBuffData::UpdateSkillRelationBuff() { skillChangeData->Update(); }
}
