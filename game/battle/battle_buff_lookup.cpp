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
template<class F> static void eachActing(const BattleBuffData& buffs, bool isActiveOnly, F each) {
    // The lists are walked in place, so the callback must not add or remove entries.
    for (auto* list : {&buffs.passiveList, &buffs.activeList})
        for (auto& entry : *list)
            if (entry->checkAct() && !(isActiveOnly && list == &buffs.passiveList)) each(entry);
}

// ---- by type
Buffs BattleBuffData::getBuffList(const List<TYPE>& types, const Ids& targetTraits, const Buffs& checklist) {
    auto result = Buffs::empty();
    auto look = [&](const Ref<BuffData>& entry) {
        // The type is tested first because an entry without a row gets the type NONE, and its null
        // row must not be read for tvals.
        if (std::ranges::find(types, entry->type()) != types.end() &&
            Individuality::CheckIndividualities(targetTraits, entry->row()->tvals))
            result.add(entry);
        // Returning false keeps firstActing going, so that the matches are all collected instead
        // of the search ending at the first.
        return false;
    };
    // A given checklist is searched as it stands, without asking checkAct.
    if (checklist)
        std::ranges::for_each(checklist, look);
    else
        firstActing(*this, look);
    return result;
}
Buffs BattleBuffData::GetFixedBuffArray(const List<TYPE>& types, const Ids& targetTraits, const Buffs& checklist) {
    return CheckAndGetFixedBuffArray(getBuffList(types, targetTraits, checklist));
}
// Starts from a blank entry, so the result is never null and isTDTypeChange can read its param at
// once. Among several changes the one added last wins: orders 4 and 11 give 11.
Ref<BuffData> BattleBuffData::getTDTypeChangeBuffData() {
    auto latest = make<BuffData>();
    for (auto& entry : getBuffList(List<TYPE>{TYPE::TD_TYPE_CHANGE, TYPE::TD_TYPE_CHANGE_ARTS,
                                              TYPE::TD_TYPE_CHANGE_BUSTER, TYPE::TD_TYPE_CHANGE_QUICK}))
        if (entry->addOrder > latest->addOrder) latest = entry;
    return latest;
}
bool BattleBuffData::isTDTypeChange() { return getTDTypeChangeBuffData()->param > 0; }
// Unlike the TD change, this takes the first match and not the latest, and it passes over buffs
// that are still unfixed.
Ref<BuffData> BattleBuffData::GetCommandCardTypeChangeBuff() {
    return firstActing(*this, [this](const Ref<BuffData>& entry) {
        return entry->type() == TYPE::CHANGE_COMMAND_CARD_TYPE && !IsUnfix(entry);
    });
}
int32_t BattleBuffData::GetMotionChange() const {
    int32_t change = 0;
    eachActing(*this, false, [&](const Ref<BuffData>& entry) {
        // The first value other than 0 is kept, passive buffs before active ones: 0, 3, 5 gives 3.
        if (change == 0) change = entry->motionChange;
    });
    return change;
}
// The effectId is 0 when nothing is found. eachActing can't be stopped early, so isFound guards
// the first hit against later ones.
bool BattleBuffData::isSphitBuff(int32_t& effectId) const {
    effectId = 0;
    bool isFound = false;
    eachActing(*this, false, [&](const Ref<BuffData>& entry) {
        if (isFound || !entry->isAct || !checkBuffSpecialAttack(entry)) return;
        effectId = entry->row()->getEffectId();
        isFound = true;
    });
    return isFound;
}

// ---- by trait and id
bool BattleBuffData::checkBuffGroup(int32_t groupId) const {
    // Walks the lists directly, so a buff that can't act at the moment still counts for its group.
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list)
            if (entry->row()->buffGroup == groupId) return true;
    return false;
}
bool BattleBuffData::checkBuffIndividualities(const Ids& traits, bool isActiveOnly) const {
    return getSameIndivualityBuffSum(traits, isActiveOnly) > 0;
}
// Traits are not made unique: two buffs with the trait 5 put 5 in the list twice.
Ids BattleBuffData::getBuffIndividualities(bool isActiveOnly) const {
    auto all = Ids::empty();
    eachActing(*this, isActiveOnly, [&](const Ref<BuffData>& entry) {
        for (auto trait : entry->GetIndividualty()) all.add(trait);
    });
    return all;
}
// Entries that ignore traits take part with an empty list, because GetIndividualty gives them
// none.
int32_t BattleBuffData::getSameIndivualityBuffSum(const Ids& traits, bool isActiveOnly) const {
    int32_t sum = 0;
    eachActing(*this, isActiveOnly, [&](const Ref<BuffData>& entry) {
        sum += Individuality::CheckIndividualities(entry->GetIndividualty(), traits);
    });
    return sum;
}
int32_t BattleBuffData::getActiveIndividualitiesNum(const Ids& traits) const {
    return getSameIndivualityBuffSum(traits, true);
}
// Counts matches with the ids and not buffs: if an id is listed twice, one buff of that id adds 2.
// A null list gives 0.
int32_t BattleBuffData::getActiveBuffNum(const Ids& buffIds) const {
    if (!buffIds) return 0;
    int32_t sum = 0;
    eachActing(*this, true,
               [&](const Ref<BuffData>& entry) { sum += int32_t(std::ranges::count(buffIds, entry->buffId)); });
    return sum;
}
bool BattleBuffData::checkBuffId(const Ids& buffIds) const {
    return !buffIds.isEmpty() &&
           firstActing(*this, [&](const Ref<BuffData>& entry) { return checkSameElement(entry->buffId, buffIds); });
}
static Ids idsOf(const BattleBuffData& buffs, bool isActiveOnly) {
    auto ids = Ids::empty();
    eachActing(buffs, isActiveOnly, [&](const Ref<BuffData>& entry) { ids.add(entry->buffId); });
    return ids;
}
Ids BattleBuffData::getBuffIDList() const { return idsOf(*this, false); }
Ids BattleBuffData::getBuffActiveIDList() const { return idsOf(*this, true); }
// Starts at 0, so negative counts don't show: -1, 3 and 2 give 3, while -1 alone gives 0.
int64_t BattleBuffData::getMaxBuffCount(const List<int64_t>& traits, bool isActiveOnly) const {
    int64_t most = 0;
    eachActing(*this, isActiveOnly, [&](const Ref<BuffData>& entry) {
        if (Individuality::CheckIndividualities(entry->GetIndividualty(), traits))
            most = std::max(most, int64_t(entry->count));
    });
    return most;
}
bool BattleBuffData::IsIgnoreIndividuality(In<BuffData> entry) {
    return entry->checkState(BuffData::STATEENUM::IGNORE_INDIVIDUALITY);
}
Ids BattleBuffData::GetIgnoreAuraBuffIds() const {
    return table<ConstantStrMaster>().GetValueArray("IGNORE_AURA_BUFF");
}

// ---- command codes: their buffs count while their card strikes
void BattleBuffData::SetCommandCodeBuffActiveFlg(int64_t selectUserCCId, Buffs& activeBuffs, bool isRecharge,
                                                 bool isAttackFuntionOnly) {
    activeBuffs = Buffs::empty();
    for (auto& entry : passiveList) {
        // Entries that can't act are left out before the flag is touched and keep the value they
        // had.
        if (!entry->isCommandCodeBuff() || !entry->checkAct()) continue;
        // Cleared before the tests, so that a buff made active for an earlier card does not stay
        // active when it fails for this one.
        entry->isActiveCC = false;
        // The owner is tested first, so that buffs of other codes are not put to the success
        // check.
        if (!entry->IsMineCommandCode(selectUserCCId) || !checkBuffSuccessful(entry, true) || entry->reCharge > 0)
            continue;
        entry->isActiveCC = true;
        // The charge is set after its own test above, so the buff counts for this strike and is
        // held back from the next call on, until reCharge is down to 0.
        if (isRecharge) RechargeCommandCodeBuff(entry);
        // This narrows the list that is handed back. The flag is set on the other buffs of the
        // code as well.
        if (!isAttackFuntionOnly || (entry->row() && isType(entry, TYPE::COMMANDCODEATTACK_FUNCTION)))
            activeBuffs.add(entry);
    }
}
// Sets the flags alone: no recharge starts, and the collected list is dropped.
void BattleBuffData::SetCommandCodeBuffActiveFlg(int64_t selectUserCCId) {
    Buffs activeBuffs;
    SetCommandCodeBuffActiveFlg(selectUserCCId, activeBuffs, false, true);
}
// The first skill with a charge above 0 at level 1 decides: charges 0, 4, 6 give 4. If there is
// none, reCharge keeps its value.
void BattleBuffData::RechargeCommandCodeBuff(In<BuffData> entry) {
    auto skills = table<CommandCodeSkillMaster>().getCommandCodeActiveSkillList(entry->masterCommandCodeId);
    if (!skills) return;
    for (auto& skill : skills) {
        auto level = table<SkillLvMaster>().getEntityFromId(skill->skillId, 1);
        if (level && level->chargeTurn > 0) {
            entry->reCharge = level->chargeTurn;
            return;
        }
    }
}
// Undoes the flags under the same conditions that set them. A recharge that has begun goes on.
void BattleBuffData::ResetCommandCodeBuffActiveFlg() {
    for (auto& entry : passiveList)
        if (entry->isCommandCodeBuff() && entry->checkAct()) entry->isActiveCC = false;
}
Buffs BattleBuffData::GetAllCommandCodeBuff() const {
    auto result = Buffs::empty();
    for (auto& entry : passiveList)
        if (entry->isCommandCodeBuff()) result.add(entry);
    return result;
}

// Compares in the manner of a sort: the higher priority gives a negative result, as 5 against 2
// gives -3. If the priorities are equal or one side has no overwrite, the earlier addOrder comes
// first: 4 against 9 gives -5.
int32_t BattleBuffData::BuffData::checkRelationOrder(In<BuffData> other, bool isAttack) const {
    if (relationOverwrite && other->relationOverwrite) {
        int32_t mine = relationOverwrite->getPriority(isAttack);
        int32_t theirs = other->relationOverwrite->getPriority(isAttack);
        if (mine != theirs) return theirs - mine;
    }
    return addOrder - other->addOrder;
}

Buffs BattleBuffData::getReflectionEffectFunction() {
    return geCheckBuffSuccessful(getBuffList(List<TYPE>{TYPE::REFLECTION_FUNCTION}));
}

// ---- skills that rose in rank
static constexpr auto RankChange = BuffList::ACTION::SKILL_RANK_CHANGE;
static int32_t sumOf(const Buffs& entries) {
    int32_t sum = 0;
    for (auto& entry : entries) sum += entry->param;
    return sum;
}
// For the display, which must never draw: a rise that may fail counts once it is decided.
int32_t BattleBuffData::SkillRankChangeData::RankUpCount() const {
    int32_t sum = 0;
    firstActing(*buffData, [&](In<BuffData> entry) {
        // A decided buff counts by its outcome, an undecided one just when it is sure. A sure 1, a
        // decided failure of 2 and a decided success of 3 make 4.
        if (entry->type() == TYPE::SKILL_RANK_UP && !buffData->IsUnfix(entry) &&
            (entry->isDecide ? entry->isUse : entry->isSure()))
            sum += entry->param;
        return false;
    });
    return sum;
}
int32_t BattleBuffData::SkillRankChangeData::GetLogicRankUpCount() {
    auto entries = buffData->getBuffList(RankChange, {}, {}, false);
    // Decisions are forgotten before the sum is taken, so asking for the count leaves none behind.
    // The sum needs just param, which this does not change.
    RevertUnusedBuff(entries);
    return sumOf(entries);
}
void BattleBuffData::SkillRankChangeData::UseBuff() {
    auto entries = buffData->GetFixBuffArray(RankChange, {}, {}, false);
    if (entries.isEmpty()) return;
    auto counted = Buffs::empty();
    for (auto& entry : entries)
        if (entry->count > 0) counted.add(entry);
    // Must run before the revert: spending passes over entries that are not decided, so no use
    // would be taken if the decisions were gone.
    buffData->UsedProgressing(counted);
    // Covers the full list, because entries without a limited count were not given to
    // UsedProgressing and would keep their decision.
    RevertUnusedBuff(entries);
}
void BattleBuffData::SkillRankChangeData::RevertUnusedBuff(const Buffs& entries) {
    for (auto& entry : entries) entry->isUse = entry->isDecide = false;
}
void BattleBuffData::SkillRankChangeData::UpdateAddRightAfter(bool flag) { IsAddRightAfter = flag; }
}
