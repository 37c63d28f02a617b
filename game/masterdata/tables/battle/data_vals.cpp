/*
 * Gives the items of a value string their names and stores them as numbers, texts and id lists.
 * SetDependDataVals comes first: it makes the lists of the dependent functions and cuts them out
 * of the string, after which SetType reads what is left according to the function's kind.
 * SetTempType does both for a comparison and then restores the string. CheckOverCharge and
 * SetDependOverChargeFlag compare with an uncharged list, and the flags they leave are handed to
 * the dependents made by the next binding.
 */
#include "game/masterdata/tables/battle/data_vals.h"
#include "game/masterdata/tables/battle/function.h"

namespace game {
#define NAME_TEXT(unused, name) #name,
// Made from the same list as the enum, so a text's index is the value of its TYPE.
static constexpr std::string_view nameTexts[] = {ENGINE_EACH(NAME_TEXT, , DATA_VALS_NAMES)};

int32_t DataVals::FindName(std::string_view name) {
    // Built on first use. The size before each insertion is the text's index: Rate gets 0, Turn 1.
    static const auto names = [] {
        std::unordered_map<std::string_view, int32_t> names;
        for (auto text : nameTexts) names.emplace(text, int32_t(names.size()));
        return names;
    }();
    auto found = names.find(name);
    return found == names.end() ? -1 : found->second;
}

// What a number without a name means at its place in the value string; -1: nothing.
static int32_t nameAt(FuncList::TYPE kind, size_t position) {
    using enum DataVals::TYPE;
    // The order is the meaning: in [1000,3,-1,200] the 3 is Turn and 200 is Value for an added
    // state, but for a removed one 3 is Value, -1 is Value2 and 200 is dropped.
    static constexpr DataVals::TYPE addState[] = {Rate, Turn, Count, Value, UseRate, Value2};
    static constexpr DataVals::TYPE subState[] = {Rate, Value, Value2};
    static constexpr DataVals::TYPE special[] = {Rate, Value, Target, Correction};
    static constexpr DataVals::TYPE other[] = {Rate, Value, Target};
    auto names = [&]() -> std::span<const DataVals::TYPE> {
        switch (kind) {
        case FuncList::TYPE::ADD_STATE:
        case FuncList::TYPE::ADD_STATE_SHORT: return addState;
        case FuncList::TYPE::SUB_STATE: return subState;
        case FuncList::TYPE::DAMAGE_NP_INDIVIDUAL:
        case FuncList::TYPE::DAMAGE_NP_STATE_INDIVIDUAL:
        case FuncList::TYPE::DAMAGE_NP_STATE_INDIVIDUAL_FIX:
        case FuncList::TYPE::DAMAGE_NP_RARE:
        case FuncList::TYPE::DAMAGE_NP_AND_CHECK_INDIVIDUALITY:
        case FuncList::TYPE::DAMAGE_NP_INDIVIDUAL_SUM: return special;
        default: return other;
        }
    }();
    return position < names.size() ? int32_t(names[position]) : -1;
}

void DataVals::SetType(FuncList::TYPE kind) {
    funcType = kind;
    for (auto& item : svals_->items()) {
        // An empty or unreadable item without a name is skipped but keeps its place: in [,1000,5]
        // the 1000 is still second.
        if (!item.isNamed && !item.number) continue;
        auto name = item.isNamed ? item.param : nameAt(kind, item.position);
        if (name < 0) continue;
        // A named text is kept as an item and also entered as 0, so isParam is true for it.
        if (!item.number && !textItem(TYPE(name))) texts_.emplace_back(TYPE(name), &item);
        add(TYPE(name), item.number.value_or(0));
    }
}

void DataVals::add(TYPE name, int32_t number) {
    // The first value stays, which also makes a repeated SetType harmless.
    if (isParam(name)) return;
    has_.set(size_t(name));
    numbers_[size_t(name)] = number;
}

void DataVals::SetType(const Ref<FunctionEntity>& function, int32_t index) {
    SetType(FuncList::TYPE(function->funcType));
    funcEnt = function;
    targetType = Target::TYPE(function->targetType);
    funcIndex = index;
}

void DataVals::SetDependDataVals(const FunctionMaster& functions, int32_t& index) {
    if (dependents_) dependents_.items().clear();
    for (auto& dependent : svals_->dependents()) {
        auto function = functions.getEntityFromId(dependent.funcId);
        // A skipped function uses up no index: starting at 4 with functions 77, 99 and 78, where
        // 99 has no row, 77 gets 4, 78 gets 5 and index ends at 6.
        if (!function) continue; // its numbers would have no meaning
        auto vals = make<DataVals>(dependent.vals);
        vals->SetType(function, index++);
        // Looked up by the place among the dependents kept so far, the same numbering that
        // SetDependOverChargeFlag uses.
        vals->SetOverCharge(IsDependOverCharge(dependents_ ? int32_t(dependents_.size()) : 0));
        dependents_.add(vals);
    }
    svals_ = svals_->withoutDependents();
}

void DataVals::SetTempType(const FunctionMaster& functions, FuncList::TYPE kind) {
    // Put back at the end, since SetDependDataVals leaves a string without dependents and a later
    // binding could not make them again.
    auto svals = svals_;
    int32_t index = 0;
    SetDependDataVals(functions, index);
    SetType(kind);
    svals_ = svals;
}

std::string DataVals::ConcatenateTypeValue(TYPE name, int32_t number) {
    return std::string(nameTexts[size_t(name)]) + std::to_string(number);
}

List<Ref<DataVals>> DataVals::GetDependDataValsArray(const List<FuncList::TYPE>& kinds) const {
    List<Ref<DataVals>> found;
    found.own();
    if (dependents_)
        for (auto& vals : dependents_)
            if (std::ranges::find(kinds, vals->funcType) != kinds.end()) found.add(vals);
    return found;
}

List<int32_t> DataVals::GetDependFuncIdArray() const {
    List<int32_t> ids;
    ids.own();
    if (dependents_)
        for (auto& vals : dependents_)
            if (vals->funcEnt) ids.add(vals->funcEnt->id);
    return ids;
}

bool DataVals::IsDependOverCharge(int32_t index) const {
    // False for any index until SetDependOverChargeFlag has filled the flags.
    return index >= 0 && size_t(index) < dependOverCharge_.size() && dependOverCharge_[index];
}

const ValueString::Item* DataVals::textItem(TYPE name) const {
    for (auto& [itsName, item] : texts_)
        if (itsName == name) return item;
    return nullptr;
}

const std::string& DataVals::GetStrParam(TYPE name) const {
    static const std::string none;
    auto item = textItem(name);
    return item ? item->text : none;
}

List<int32_t> DataVals::ids(TYPE name) const {
    // Several ids come from a text such as 1/2; a single one was read as a number and is wrapped
    // here. 0 and negative numbers count as no list.
    if (auto item = textItem(name); item && item->ids) return item->ids;
    if (GetParam(name) > 0) return {GetParam(name)};
    return {};
}

void DataVals::loadActSet() {
    // Both values are given by name, so no function kind is needed, and a later SetType leaves
    // them as they are.
    for (auto& item : svals_->items()) {
        auto name = TYPE(item.param);
        if (name == TYPE::ActSet || name == TYPE::ActSetWeight) add(name, item.number.value_or(0));
    }
}

bool DataVals::CheckOverCharge(const DataVals& base) {
    // Cleared so that the result speaks of this comparison alone; the earlier bits are added again
    // below.
    auto before = std::exchange(overChargeState, 0);
    OnOverChargeState(base, TYPE::Value, OverChargeState::VALUE);
    OnOverChargeState(base, TYPE::Value2, OverChargeState::VALUE2);
    OnOverChargeState(base, TYPE::Rate, OverChargeState::RATE);
    OnOverChargeState(base, TYPE::Correction, OverChargeState::CORRECTION);
    OnOverChargeState(base, TYPE::Target, OverChargeState::TARGET);
    bool differs = overChargeState != 0;
    overChargeState |= before;
    return differs;
}

void DataVals::OnOverChargeState(const DataVals& base, TYPE name, int32_t state) {
    // A missing value reads as 0, so it equals a given 0.
    if (GetParam(name) != base.GetParam(name)) overChargeState |= state;
}

void DataVals::SetDependOverChargeFlag(const List<Ref<DataVals>>& baseDependents) {
    // The dependents are paired by place, so lists of different length cannot be compared and the
    // old flags stay.
    if (!baseDependents || !dependents_ || baseDependents.size() != dependents_.size()) return;
    dependOverCharge_.clear();
    for (size_t i = 0; i < dependents_.size(); ++i)
        dependOverCharge_.push_back(dependents_[i]->CheckOverCharge(*baseDependents[i]));
}
}
