/*
 * Adds single event bonuses up into the lines that a screen lists. A bonus comes in through Add
 * and goes to the merge of the list's kind, which decides whose line it belongs to. That merge
 * hands addTo a test for a line that fits and a maker for a new one, and addTo does the
 * arithmetic. The lines gather in margeList, which GetList sorts by the kind's own compare. The
 * methods of a line turn its sums into text.
 */
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/item.h"
#include <algorithm>

namespace game {
using Func = FuncList::TYPE;
using Reach = Target::TYPE;

// Bonuses are added up by what they raise.
enum class Group { STATE, ENCOUNTER, ENEMY_CHANCE, ITEM };
// The group decides which lines are kept apart and how their numbers combine. A type not named
// here counts as ITEM, so its bonuses are split by item.
static Group groupOf(Func type) {
    switch (type) {
    case Func::ADD_STATE:
    case Func::ADD_STATE_SHORT:
    case Func::SERVANT_FRIENDSHIP_UP: return Group::STATE;
    case Func::ENEMY_ENCOUNT_COPY_RATE_UP:
    case Func::ENEMY_ENCOUNT_RATE_UP: return Group::ENCOUNTER;
    case Func::ENEMY_PROB_DOWN: return Group::ENEMY_CHANCE;
    default: return Group::ITEM;
    }
}

// ---- one line
EventMargeItemUpValInfo::EventMargeItemUpValInfo(const EventDropItemUpValInfo& drop)
    : eventId(drop.eventId),
      member(-1),
      funcGroupEntity(drop.funcGroupEntity),
      baseFuncGroupEntity(drop.baseFuncGroupEntity),
      baseFuncId(drop.baseFuncId),
      baseFuncType(drop.baseFuncType),
      targetType(drop.targetType),
      priority1(drop.priority),
      priority2(drop.itemEntity ? drop.itemEntity->priority : 0),
      itemEntity(drop.itemEntity) {}

// The shared constructor sets member to -1, so the place has to be set after it. Neither
// constructor takes over the drop's counts; addTo puts them in.
EventMargeItemUpValInfo::EventMargeItemUpValInfo(int32_t member, const std::string& servantName, bool isFollower,
                                                 bool isOtherUp, const EventDropItemUpValInfo& drop)
    : EventMargeItemUpValInfo(drop) {
    this->member = member;
    this->servantName = servantName;
    this->isFollower = isFollower;
    this->isOtherUp = isOtherUp;
}

std::string EventMargeItemUpValInfo::GetColorString() const {
    return text(isOtherUp ? "PARTY_ORGANIZATION_EVENT_MEMBER_OTHER_EFFECT"
                          : "PARTY_ORGANIZATION_EVENT_MEMBER_MINE_EFFECT");
}
std::string EventMargeItemUpValInfo::GetServantName() const {
    if (member < 0) return "";
    return LocalizationManager::Format(
        isFollower ? "PARTY_ORGANIZATION_EVENT_MEMBER_SUPPORT" : "PARTY_ORGANIZATION_EVENT_MEMBER", servantName);
}
std::string EventMargeItemUpValInfo::GetItemName() const { return itemEntity ? itemEntity->name : ""; }

std::string EventMargeItemUpValInfo::GetTargetString() const {
    // Only a state of the line's own tells whom it reaches; for the other groups the text stays
    // empty.
    if (isOtherUp || groupOf(baseFuncType) != Group::STATE) return "";
    switch (targetType) {
    case Reach::SELF: return text("PARTY_ORGANIZATION_EVENT_TARGET_SELF");
    case Reach::PT_ALL: return text("PARTY_ORGANIZATION_EVENT_TARGET_PT_ALL");
    case Reach::PT_FULL: return text("PARTY_ORGANIZATION_EVENT_TARGET_PT_FULL");
    case Reach::PT_OTHER_FULL: return text("PARTY_ORGANIZATION_EVENT_TARGET_PT_OTHER_FULL");
    default: return "";
    }
}

std::string EventMargeItemUpValInfo::GetEventUpString() const {
    // Without a group that shows its value, only a bonus to friend points has a text. It is kept
    // in thousandths: 1500 is handed on as 1.5, and 0 gives an empty text.
    if (!funcGroupEntity || !funcGroupEntity->isDispValue) {
        return friendPointBonus < 1 ? "" : LocalizationManager::Format("SELECT_FP_NUM_UP", friendPointBonus / 1000.0f);
    }
    // The two rate bonuses have their sum in addCount, yet it goes where the others pass
    // rateCount. For ENEMY_PROB_DOWN the division drops the remainder: 255 becomes 25.
    switch (baseFuncType) {
    case Func::EVENT_DROP_RATE_UP:
    case Func::EVENT_POINT_RATE_UP: return LocalizationManager::GetEventPointInfo(0, addCount);
    case Func::ENEMY_PROB_DOWN: return LocalizationManager::GetEventPointInfo(0, rateCount / 10);
    default: break;
    }
    bool hasUnit = groupOf(baseFuncType) == Group::ITEM && itemEntity;
    return LocalizationManager::GetEventPointInfo(addCount, rateCount, hasUnit ? itemEntity->unit : "");
}

// ---- orders
int32_t EventMargeItemUpValInfo::CompPersonalPriority(const EventMargeItemUpValInfo& other) const {
    // The two priorities run in opposite directions. With priority1 of 5 against 3 the result is
    // -2, so the higher comes first; if they are equal, priority2 of 1 against 4 gives -3, so the
    // lower does.
    return priority1 != other.priority1 ? other.priority1 - priority1 : priority2 - other.priority2;
}
int32_t EventMargeItemUpValInfo::CompMemberPriority(const EventMargeItemUpValInfo& other) const {
    // Own effects come before those of other members: false minus true is -1.
    return isOtherUp != other.isOtherUp ? isOtherUp - other.isOtherUp : CompPersonalPriority(other);
}
int32_t EventMargeItemUpValInfo::CompPartyPriority(const EventMargeItemUpValInfo& other) const {
    // Lines of members come before those of the whole party. Two lines of the same member compare
    // as 0, so the stable sort in GetList leaves them as they were added.
    bool isOfMember = member >= 0, isOtherOfMember = other.member >= 0;
    if (isOfMember != isOtherOfMember) return isOfMember ? -1 : 1;
    return isOfMember ? member - other.member : CompPersonalPriority(other);
}

// ---- adding up
EventMargeUpValInfo::Line EventMargeUpValInfo::GetMargeItem(int32_t index) const {
    // Any index outside the list gives null. An index holds only until the next GetList, which may
    // move the lines.
    return index >= 0 && index < GetCount() ? margeList[size_t(index)] : nullptr;
}
void EventMargeUpValInfo::Add(const List<Ref<EventDropItemUpValInfo>>& dropItemInfoList) {
    for (auto& drop : orEmpty(dropItemInfoList)) Add(drop);
}
void EventMargeUpValInfo::Add(const Ref<EventDropItemUpValInfo>& dropItemInfo) {
    if (dropItemInfo && dropItemInfo->eventId == eventId) merge(*dropItemInfo);
}
std::vector<EventMargeUpValInfo::Line> EventMargeUpValInfo::GetList() {
    // Sorts margeList itself, not only the returned copy.
    std::ranges::stable_sort(margeList, [&](auto& a, auto& b) { return compare(*a, *b) < 0; });
    return margeList;
}

// A line fits if it has the same function id and passes the caller's test. Sums simply grow:
// rateCount of 100 and then 50 gives 150. For ENEMY_CHANCE the lowest stays: 80 and then 60 gives
// 60.
template<class Fits, class Make> void EventMargeUpValInfo::addTo(const Drop& drop, Fits fits, Make makeLine) {
    auto known =
        std::ranges::find_if(margeList, [&](auto& line) { return line->baseFuncId == drop.baseFuncId && fits(*line); });
    bool isNew = known == margeList.end();
    auto line = isNew ? margeList.emplace_back(makeLine()) : *known;
    if (groupOf(drop.baseFuncType) == Group::ENEMY_CHANCE) {
        // A new line starts with a rateCount of 0, so without isNew a first drop of 80 would lose
        // against that 0 and never be entered.
        if (!isNew && drop.rateCount >= line->rateCount) return;
        line->rateCount = drop.rateCount;
        // The flag goes with the one drop that counts, so it is replaced here. In a sum one drop
        // from equipment is enough to set it.
        line->isEquipUp = tellsEquip && drop.isEquipUp;
    } else {
        line->addCount += drop.addCount;
        line->rateCount += drop.rateCount;
        line->isEquipUp |= tellsEquip && drop.isEquipUp;
    }
}

// Tells whether a drop helps the servant at `place`; drop.member is the place it comes from. From
// place 2, PT_OTHER_FULL reaches every filled place but 2, and SELF only 2.
bool EventPartyMargeUpValInfo::reaches(const Drop& drop, int32_t place) const {
    auto& servant = svtEntityList[size_t(place)];
    if (!servant) return false;
    if (drop.baseFuncType == Func::SERVANT_FRIENDSHIP_UP &&
        (servant->checkIsHeroineSvt() || isFollowerList[size_t(place)])) {
        return false; // these two have no friendship to gain
    }
    switch (drop.targetType) {
    case Reach::SELF: return place == drop.member;
    case Reach::PT_ALL:
    case Reach::PT_FULL: return true;
    case Reach::PT_OTHER_FULL: return place != drop.member;
    default: return false;
    }
}

// A state gets a line for each member it reaches: one PT_ALL drop in a party of three servants
// enters three lines, unless friendship rules some out. Other bonuses go to lines of the whole
// party.
void EventPartyMargeUpValInfo::merge(const Drop& drop) {
    auto group = groupOf(drop.baseFuncType);
    if (group == Group::STATE) {
        for (int32_t place = 0; place < int32_t(svtEntityList.size()); ++place) {
            if (!reaches(drop, place)) continue;
            addTo(
                drop, [&](auto& line) { return line.member == place; },
                [&] {
                    return make<EventMargeItemUpValInfo>(place, servantNameList[size_t(place)],
                                                         isFollowerList[size_t(place)], false, drop);
                });
        }
        return;
    }
    // Encounter bonuses of one function share a line whatever their item; the rest need the same
    // item too.
    addTo(
        drop, [&](auto& line) { return group == Group::ENCOUNTER || line.itemEntity == drop.itemEntity; },
        [&] { return make<EventMargeItemUpValInfo>(drop); });
}

void EventPersonalMargeUpValInfo::merge(const Drop& drop) {
    auto group = groupOf(drop.baseFuncType);
    auto fits = [&](const EventMargeItemUpValInfo& line) {
        // There are no places to tell states apart here, so lines differ by target, which
        // GetTargetString shows.
        if (group == Group::STATE) return line.targetType == drop.targetType;
        return group == Group::ENCOUNTER || line.itemEntity == drop.itemEntity;
    };
    addTo(drop, fits, [&] { return make<EventMargeItemUpValInfo>(drop); });
}

void EventMemberMargeUpValInfo::merge(const Drop& drop) {
    bool isForAll = isOneOf(drop.targetType, {Reach::PT_ALL, Reach::PT_FULL, Reach::PT_OTHER_FULL});
    // An effect on SELF counts only if it comes from this very member; targets other than these
    // four enter nothing.
    if (!isForAll && !(drop.targetType == Reach::SELF && drop.member == member)) return;
    auto group = groupOf(drop.baseFuncType);
    bool hasItems = group == Group::ITEM || group == Group::ENEMY_CHANCE;
    addTo(
        drop, [&](auto& line) { return !hasItems || line.itemEntity == drop.itemEntity; },
        [&] { return make<EventMargeItemUpValInfo>(member, servantName, isFollower, false, drop); });
}
}
