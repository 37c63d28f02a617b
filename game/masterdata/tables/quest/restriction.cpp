/*
 * Decides whether values from a party break a quest's rules, and finds the rules that apply to a
 * quest and phase. A rule compares through its rangeType and targetVals; the same two fields also
 * yield the places of the party that it leaves open. The quest table walks its rows by quest,
 * looks up each row's rule in RestrictionMaster and filters by phase, where 0 stands for all
 * phases.
 */
#include "game/masterdata/tables/quest/restriction.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include <algorithm>

namespace game {
REFLECT(RestrictionEntity, id, name, type, targetVals, rangeType)
TABLE(RestrictionMaster, "mstRestriction")
REFLECT(QuestRestrictionEntity, questId, phase, restrictionId, frequencyType, dialogMessage, noticeMessage)
TABLE(QuestRestrictionMaster, "mstQuestRestriction")

using Type = Restriction::Type;
using Range = Restriction::RangeType;

// An absent list matches nothing, so callers need no check of their own.
bool RestrictionEntity::IsSearchVals(int32_t value) const {
    return targetVals && std::ranges::find(targetVals, value) != targetVals.end();
}
bool RestrictionEntity::IsSearchVals(const List<int32_t>& values) const {
    return values && std::ranges::any_of(values, [&](int32_t value) { return IsSearchVals(value); });
}
// Without values to hold against, only NOT_EQUAL lets everything pass.
bool RestrictionEntity::IsRestriction(int32_t value) const { return IsRestriction(List<int32_t>{value}); }
// With several values, one match is enough to satisfy EQUAL and one is enough to break NOT_EQUAL.
// ABOVE and BELOW compare just the first value with the first target, and equal numbers pass.
bool RestrictionEntity::IsRestriction(const List<int32_t>& values) const {
    // Must come before the comparisons below, which read element 0 of both lists.
    bool isEmpty = values.isEmpty() || targetVals.isEmpty();
    switch (Range(rangeType)) {
    case Range::EQUAL: return !IsSearchVals(values);
    case Range::NOT_EQUAL: return IsSearchVals(values);
    case Range::ABOVE: return isEmpty || values[0] < targetVals[0];
    case Range::BELOW: return isEmpty || values[0] > targetVals[0];
    default: return false;
    }
}
// A result of 0 can also mean a total cost rule that has no value.
int32_t RestrictionEntity::getTotalCost() const {
    return Type::TOTAL_COST == type && !targetVals.isEmpty() ? targetVals[0] : 0;
}
// A name "Cost {0}" with targetVals {60} becomes "Cost 60"; without values the place is filled
// with 0.
std::string RestrictionEntity::getName() const { return formatText(name, targetVals.isEmpty() ? 0 : targetVals[0]); }
std::string RestrictionEntity::getTitle() const {
    // The kind is the middle of a localization key and brings its own trailing underscore, so the
    // empty kind of the default case still gives a valid form,
    // FOLLOWER_SELECT_QUEST_RESTRICTION_TITLE. The strings must match the localization keys letter
    // for letter.
    auto title = [&](const std::string& kind) {
        return LocalizationManager::Format("FOLLOWER_SELECT_QUEST_RESTRICTION_" + kind + "TITLE", getName());
    };
    switch (Type(type)) {
    case Type::SUPPORT_ONLY: return title("SUPPORT_ONLY_");
    case Type::UNIQUE_SVT_ONLY: return title("UNIEQU_SERVANT_");
    case Type::FIXED_SUPPORT_POSITION: return title("FIXED_SUPPORT_POSITION_");
    case Type::FIXED_MY_SVT_INDIVIDUALITY_POSITION_MAIN: return title("FIXED_MY_SERVANT_POSITION_MAIN_");
    case Type::FIXED_MY_SVT_INDIVIDUALITY_SINGLE: return title("FIXED_MY_SERVANT_SINGLE_");
    case Type::SVT_NUM: return title("SERVANT_NUM_MAIN_");
    case Type::MY_SVT_NUM: return title("MY_SERVANT_NUM_MAIN_");
    default: return title("");
    }
}
std::vector<bool> RestrictionEntity::getDeckPositionList() const {
    auto count = BalanceConfig::DeckMemberMax;
    auto range = Range(rangeType);
    // This start value is also the answer for a rule without values: NOT_EQUAL opens every place,
    // the others none.
    std::vector<bool> allowed(size_t(count), range == Range::NOT_EQUAL);
    if (targetVals.isEmpty()) return allowed;
    for (int32_t i = 0; i < count; ++i) {
        bool isNamed = IsSearchVals(i + 1); // places count from 1
        if (range == Range::EQUAL)
            allowed[size_t(i)] = isNamed;
        else if (range == Range::NOT_EQUAL)
            allowed[size_t(i)] = !isNamed;
        else if (range == Range::ABOVE)
            allowed[size_t(i)] = i >= targetVals[0];
        else if (range == Range::BELOW)
            allowed[size_t(i)] = i < targetVals[0];
    }
    return allowed;
}

std::vector<Ref<RestrictionEntity>> QuestRestrictionMaster::getRestrictionList(int32_t questId, int32_t phase) const {
    std::vector<Ref<QuestRestrictionEntity>> attached;
    return getRestrictionList(attached, questId, phase);
}
// Both lists are filled in step, so attached[i] is the row behind found[i]. Whatever the caller
// had in `attached` is dropped, and a row whose rule is missing appears in neither.
std::vector<Ref<RestrictionEntity>>
QuestRestrictionMaster::getRestrictionList(std::vector<Ref<QuestRestrictionEntity>>& attached, int32_t questId,
                                           int32_t phase) const {
    auto& rules = table<RestrictionMaster>();
    std::vector<Ref<RestrictionEntity>> found;
    attached.clear();
    for (auto row : byQuest_.of(*this, questId)) {
        auto rule = rules.getEntityFromId(row->restrictionId);
        if (!rule || (row->phase != 0 && row->phase != phase)) continue;
        found.push_back(rule);
        attached.push_back(row);
    }
    return found;
}
// A row for the exact phase ends the search at once, even if its rule is missing and the result is
// empty. The first name found for phase 0 is only kept as a fallback, because a row for the exact
// phase may still follow.
std::optional<std::string> QuestRestrictionMaster::GetRestrictionName(int32_t questId, int32_t phase) const {
    auto& rules = table<RestrictionMaster>();
    std::optional<std::string> ofAllPhases;
    for (auto row : byQuest_.of(*this, questId)) {
        auto rule = rules.getEntityFromId(row->restrictionId);
        auto name = rule ? std::optional(rule->getName()) : std::nullopt;
        if (row->phase == phase) return name;
        if (row->phase == 0 && !ofAllPhases) ofAllPhases = name;
    }
    return ofAllPhases;
}
}
