// A buff's own questions, adding buffs, auras, and what a save holds.
#include "game/battle/buff_lists.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/buff.h"

namespace game {
using namespace buffLists;
using State = BuffData::STATEENUM;

namespace {
// Keeps one owner's buffs in a passive and an active list, with auras entered in a list of their
// own as well, and answers for their states, traits and saved form. A buff gets a rising addOrder
// when added; that number is later its sort key and part of how copies of it are recognised. The
// plain getters filter by checkAct, while the debug ones copy the lists whole. States that decide
// whether a buff acts go through the OnState and OffState pair, so that the aura lists follow.
// What has left both main lists is no longer given out as an aura.
Buffs acting(const Buffs& list) {
    auto result = Buffs::empty();
    for (auto& entry : list)
        if (entry->checkAct()) result.add(entry);
    return result;
}
void sortByOrder(Buffs& list) {
    if (!list.isEmpty()) std::ranges::stable_sort(list.items(), {}, [](In<BuffData> entry) { return entry->addOrder; });
}
}

// Row, id and type are set together, so they agree after a lookup. An id without a row leaves a
// null row and the type NONE.
const Ref<BuffEntity>& BattleBuffData::BuffData::findRow() const {
    row_ = table<BuffMaster>().getEntityFromId(buffId);
    rowOf_ = buffId;
    type_ = row_ ? BuffList::TYPE(row_->type) : BuffList::TYPE::NONE;
    return row_;
}
// Known codes turn a state on and nothing here turns one off, so a second code does not replace
// the first. An unknown code changes nothing.
void BattleBuffData::BuffData::setShowState(int32_t code) {
    switch (code) {
    case SHOW_STATE: return onState(State::ISSHOW);
    case SHOW_STATE_STATUS_BUFF_ONLY: return onState(State::IS_SHOW_STATUS_BUFF_ONLY);
    case SHOW_STATE_DAMAGE_AND_COMMANDCARD_BUFF: return onState(State::IS_SHOW_DAMAGE_AND_COMMANDCARD_BUFF);
    case SHOW_DEFF_STATE: return onState(State::ISSHOWDEFF);
    case HIDE_STATE: return onState(State::ISHIDE);
    }
}
Ids BattleBuffData::BuffData::GetIndividualty() const {
    if (checkState(State::IGNORE_INDIVIDUALITY)) return Ids::empty();
    auto traits = orEmpty(row()->getIndividuality());
    if (!addIndividualty) return traits;
    // The extras go into a copy, or they would be added to the list that the row handed over and
    // pile up with repeated calls.
    traits = traits.copy();
    for (auto trait : addIndividualty) traits.add(trait);
    return traits;
}

void BattleBuffData::Initialize() { passiveList = activeList = conditionalAuraBuff = Buffs::empty(); }
void BattleBuffData::addBuff(In<BuffData> entry, bool fieldflg, bool unFix) {
    if (entry->row()->isConditions()) entry->onState(State::COND);
    // Comes before the entry joins auraBuffList, because setting NOFIELD takes an aura entry out
    // of that list.
    if (!fieldflg) OnStateWithAuraConditionCheck(entry, State::NOFIELD);
    if (entry->auraEffectId) auraBuffList.add(entry);
    entry->addOrder = addBuffOrder++;
    // Needs the addOrder given just above, since IsUnfix finds an entry by that number.
    if (unFix) unfixedBuffList.add(entry->addOrder);
    (entry->passive ? passiveList : activeList).add(entry);
}
void BattleBuffData::AddForceBuff(const Buffs& entries) {
    for (auto& entry : entries) UpdateForceBuff(entry, true);
}
void BattleBuffData::DelForceBuff(const Buffs& entries) {
    for (auto& entry : entries) UpdateForceBuff(entry, false);
}
// An entry that comes back keeps its old addOrder, and the sort returns it to its place: 5 put
// back among 3 and 8 gives 3, 5, 8. The aura list is not touched; getAuraBuffList leaves out what
// is no longer carried.
void BattleBuffData::UpdateForceBuff(In<BuffData> entry, bool isAdd) {
    auto& list = entry->passive ? passiveList : activeList;
    if (isAdd)
        addOnce(list, entry);
    else
        removeFrom(list, entry);
    sortByOrder(list);
}
void BattleBuffData::clearActiveBuff() { activeList = Buffs::empty(); }
void BattleBuffData::clearAuraBuff() { auraBuffList = Buffs::empty(); }

Buffs BattleBuffData::getPassiveList() const { return acting(passiveList); }
Buffs BattleBuffData::getActiveList() const { return acting(activeList); }
Buffs BattleBuffData::getPassiveListDebug() const { return passiveList.copy(); }
Buffs BattleBuffData::getActiveListDebug() const { return activeList.copy(); }

// States go in many ways. Their lights are those of the states that are left.
bool BattleBuffData::isCarried(In<BuffData> entry) const {
    return contains(activeList, entry) || contains(passiveList, entry);
}
Buffs BattleBuffData::getAuraBuffList() const {
    auto lights = acting(auraBuffList);
    std::erase_if(lights.items(), [this](In<BuffData> entry) { return !isCarried(entry); });
    return lights;
}
// True when the aura list still holds an entry that neither main list carries, which
// updateAuraBuffList would drop.
bool BattleBuffData::checkAuraBuff() const {
    return std::ranges::any_of(auraBuffList, [this](In<BuffData> entry) { return !isCarried(entry); });
}
void BattleBuffData::updateAuraBuffList() {
    for (auto* list : {&auraBuffList, &conditionalAuraBuff})
        if (!list->isEmpty()) std::erase_if(list->items(), [this](In<BuffData> entry) { return !isCarried(entry); });
}

// Compares the whole value, so two of these states combined in one call are not recognised.
bool BattleBuffData::IsCheckActState(int32_t bits) const {
    return bits == State::NOFIELD || bits == State::NOACT || bits == State::NO_FIELD_COUNT ||
           bits == State::FORCE_NOACT;
}
// The result tells whether an aura list changed, not whether the state was set: for a state that
// has no bearing on acting it is false, though the state is on.
bool BattleBuffData::OnStateWithAuraConditionCheck(In<BuffData> entry, int32_t bits) {
    entry->onState(bits);
    if (!IsCheckActState(bits)) return false;
    bool isChanged = false;
    if (entry->auraEffectId) {
        isChanged |= removeFrom(auraBuffList, entry);
        isChanged |= removeFrom(conditionalAuraBuff, entry);
    }
    ApplyBuffData(entry, auraBuffList);
    ApplyBuffData(entry, conditionalAuraBuff);
    return isChanged;
}
bool BattleBuffData::OffStateWithAuraConditionCheck(In<BuffData> entry, int32_t bits) {
    entry->offState(bits);
    if (!IsCheckActState(bits)) return false;
    bool isChanged = false;
    // The entry goes back even if another state still keeps it from acting; getAuraBuffList tests
    // checkAct when it is read.
    if (entry->auraEffectId) {
        isChanged |= addOnce(auraBuffList, entry);
        isChanged |= addOnce(conditionalAuraBuff, entry);
    }
    ApplyBuffData(entry, auraBuffList);
    ApplyBuffData(entry, conditionalAuraBuff);
    return isChanged;
}
// Brings copies of the entry up to date. Another entry of the same buff keeps its own state.
void BattleBuffData::ApplyBuffData(In<BuffData> entry, const Buffs& list) {
    for (auto& other : list)
        if (other->addOrder == entry->addOrder && other->buffId == entry->buffId &&
            other->auraEffectId == entry->auraEffectId)
            other->state = entry->state;
}
bool BattleBuffData::IsUnfix(In<BuffData> entry) const {
    return std::ranges::find(unfixedBuffList, entry->addOrder) != unfixedBuffList.end();
}

// Auras are not saved, because setSaveData rebuilds their list from the entries that have an
// auraEffectId.
Ref<BattleBuffData::SaveData> BattleBuffData::getSaveData() const {
    auto saved = make<SaveData>();
    saved->passive = passiveList.copy();
    saved->active = activeList.copy();
    saved->addBuffOrder = addBuffOrder;
    return saved;
}
// Appends to the lists as they stand, so entries already there remain. A null list in the save is
// passed over.
void BattleBuffData::setSaveData(In<SaveData> saved) {
    auto restore = [](const Buffs& from, Buffs& to) {
        if (from)
            for (auto& entry : from) to.add(entry);
    };
    restore(saved->passive, passiveList);
    restore(saved->active, activeList);
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list)
            if (entry->auraEffectId) addOnce(auraBuffList, entry);
    // Continues the saved numbering, so that buffs added from now on sort behind the restored
    // ones.
    addBuffOrder = saved->addBuffOrder;
}
}
