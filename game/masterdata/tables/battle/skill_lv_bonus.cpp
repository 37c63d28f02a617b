// The event bonuses of a skill level: whether it has one, and which.
#include "game/common/kinds/buff_list.h"
#include "game/common/kinds/individuality.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/item.h"

namespace game {
using FUNC = FuncList::TYPE;

// The servant whose skill it is, or who wears the equipment with the skill.
struct SkillLvEntity::Wearer {
    // Stays false for an id below 1 and for an unknown servant. The traits are then empty too, and
    // callers tell the cases apart by the sign of the id they were given.
    bool exists = false, isHeroine = false;
    List<int32_t> traits;

    Wearer(int32_t svtId, int32_t limitCount, int32_t dispLimitCount) {
        auto servant = svtId < 1 ? nullptr : table<ServantMaster>().getEntityFromId(svtId);
        if (!servant) return;
        exists = true;
        isHeroine = servant->checkIsHeroineSvt();
        traits = servant->getIndividuality(limitCount, dispLimitCount);
    }
    bool has(int32_t trait) const { return has(List<int32_t>{trait}); }
    // Without a servant no trait matches, whatever list is asked for, so callers that let anyone
    // pass have to test that case themselves.
    bool has(const List<int32_t>& anyOf) const { return exists && Individuality::CheckIndividualities(traits, anyOf); }
};

// The numbers of one function of the level. A missing one reads as 0. What they mean depends on the function, where a
// mode is 1 for a count and 2 for a rate:
//
//     drops, points, encounters    v0 the items' trait, v1 mode, v2 amount, v3 event
//     drops of a class             v0 mode, v1 amount, v2 event
//     friendship                   v0 mode, v1 amount, v2 the wearer's trait
//     fewer encounters             v0 the items' trait, v1 rate
//     states                       v3 rate
struct SkillLvEntity::Bonus {
    Ref<FunctionEntity> function;
    ValueTable values;
    size_t place;

    // Since a missing key and a stored 0 look the same here, cases that need the key to be present
    // ask has() as well.
    int32_t operator[](const std::string& key) const {
        auto value = values.find(key);
        return value ? *value : 0;
    }
    bool has(const std::string& key) const { return values.contains(key); }
    FUNC type() const { return FUNC(function->funcType); }
};

// Pairs each function id with the values at the same place, as far as the shorter list goes. A
// pair is left out if its function is unknown or its values are missing: ids 99 and 104, with just
// 104 in the function table, give one bonus.
std::vector<SkillLvEntity::Bonus> SkillLvEntity::bonuses() const {
    std::vector<Bonus> all;
    auto& functions = table<FunctionMaster>();
    auto& values = getValues();
    for (size_t i = 0; !funcId.isEmpty() && i < std::min(funcId.size(), values.size()); ++i)
        if (auto function = functions.getEntityFromId(funcId[i]); function && values[i])
            all.push_back({function, *values[i], i});
    return all;
}

// Whether the event's bonus lists show the function.
static bool hasGroup(const FunctionEntity& function, int32_t eventId) {
    return table<FunctionGroupMaster>().isEntityExistsFromId(function.id, eventId);
}

// Whether a bonus on the drops, points or encounters of an event is for this one, and is worth something.
static bool isForEvent(int32_t wantedEvent, int32_t eventId, int32_t mode, int32_t amount) {
    // Mode 0 passes even with an amount of 0, while any other mode needs an amount. With wanted
    // event 5, mode 1 and amount 0 fail, but mode 1 and amount 2 pass.
    return wantedEvent == eventId && (mode == 0 || amount != 0);
}

// Answers for one event and stops at the first bonus that decides, collecting nothing. A negative
// wearer id stands for no particular servant and passes the trait checks of states, item drops and
// class drops; 0 or an unknown id does not count as that.
bool SkillLvEntity::getEventUpVal(int32_t wearerSvtId, int32_t limitCount, int32_t dispLimitCount,
                                  const Ref<EventUpValSetupInfo>& setupInfo, int32_t eventId, bool isFuncGroup,
                                  bool isOwner) const {
    if (!setupInfo || funcId.isEmpty()) return false;
    auto& questTraits = setupInfo->GetQuestPhaseIndividualList(eventId);
    Wearer wearer(wearerSvtId, limitCount, dispLimitCount);
    auto &v1 = DIC_NUMBER_KEY_1, &v2 = DIC_NUMBER_KEY_2, &v3 = DIC_NUMBER_KEY_3;
    for (auto& bonus : bonuses()) {
        auto& function = *bonus.function;
        if (isFuncGroup && !hasGroup(function, eventId)) continue;
        // Worked out once for all kinds, but the drop, point and encounter cases go by their event
        // number alone and don't look at it.
        bool isInQuest = setupInfo->IsUpVal(questTraits, function.questTvals);
        switch (bonus.type()) {
        case FUNC::ADD_STATE:
        case FUNC::ADD_STATE_SHORT:
            // A state with a rate that fits the quest settles the answer either way, so the
            // functions after it are not looked at.
            if (bonus[v3] != 0 && isInQuest) return wearer.exists ? wearer.has(function.tvals) : wearerSvtId < 0;
            break;
        case FUNC::EVENT_DROP_UP:
            // Here vals lists the traits the wearer may have, and an empty list takes everyone. A
            // wearer with trait 100 passes [100] and fails [101].
            if (isForEvent(bonus[v3], eventId, bonus[v1], bonus[v2]) &&
                (function.vals.isEmpty() || wearerSvtId < 0 || wearer.has(function.vals)))
                return true;
            break;
        case FUNC::EVENT_DROP_RATE_UP:
        case FUNC::EVENT_POINT_UP:
        case FUNC::EVENT_POINT_RATE_UP:
        case FUNC::ENEMY_ENCOUNT_COPY_RATE_UP:
        case FUNC::ENEMY_ENCOUNT_RATE_UP:
            // These kinds ignore the wearer and vals altogether: a point bonus with vals [101]
            // also helps a servant who has just trait 100.
            if (isForEvent(bonus[v3], eventId, bonus[v1], bonus[v2])) return true;
            break;
        case FUNC::SERVANT_FRIENDSHIP_UP:
            // Both keys have to be present, as a missing one would read as 0. A wanted trait below
            // 1 takes any wearer, and Target 1 keeps the bonus for the owner.
            if (bonus.has(v2) && bonus.has(DIC_KEY_EVENT_ID) && bonus[DIC_KEY_EVENT_ID] == eventId &&
                (bonus[v2] < 1 || wearer.has(bonus[v2])) && isInQuest && (bonus[DIC_KEY_TARGET] != 1 || isOwner))
                return true;
            break;
        case FUNC::CLASS_DROP_UP:
            if (bonus[v2] != eventId || bonus[v1] == 0) break;
            if (!wearer.exists) return wearerSvtId < 0;
            // Needs an item that shares a trait with the wearer. The collecting overload doesn't
            // ask this, so it can report a class drop for which this one says no.
            if (!table<ItemMaster>().GetIndividualityList(wearer.traits).isEmpty()) return true;
            break;
        case FUNC::ENEMY_PROB_DOWN:
            // Just the presence of the key is asked for, so a stored 0 passes too.
            if (bonus.has(v2) && isInQuest) return true;
            break;
        case FUNC::GET_REWARD_GIFT:
        case FUNC::SEND_SUPPORT_FRIEND_POINT:
            if (isInQuest) return true;
            break;
        default: break;
        }
    }
    return false;
}

// Whether one of the function's buffs makes attacks special ones.
static bool isSpecialHit(const FunctionEntity& function) {
    // The list itself may be missing, and so may a buff it names; either counts as not special.
    return function.vals && std::ranges::any_of(function.vals, [](int32_t id) {
               auto buff = table<BuffMaster>().getEntityFromId(id);
               return buff && BuffList::isSpHit(BuffList::TYPE(buff->type));
           });
}

// A mode other than 1 and 2 still adds an entry, with neither count nor rate set. Values
// [7,2,300,5] of a drop bonus arrive here as trait 7, mode 2 and amount 300, and become a rate of
// 300.
static void addBonus(EventUpValInfo& info, int32_t eventId, const Ref<FunctionEntity>& function, int32_t individuality,
                     int32_t mode, int32_t amount) {
    auto drop = make<EventDropUpValInfo>(eventId, function, individuality);
    if (mode == 1) drop->SetAddCount(amount, info.IsEquipSvtId());
    if (mode == 2) drop->SetRateCount(amount, info.IsEquipSvtId());
    info.dropList.add(drop);
}

// Walks every event of the setup and adds an entry to the info's dropList for each bonus that
// applies. Earlier entries stay, so several skills can be collected into one info. The result
// tells whether this level brought something.
bool SkillLvEntity::getEventUpVal(const Ref<EventUpValInfo>& info, bool isFuncGroup, bool isOwner, bool isSupport,
                                  bool isEquipOnly) const {
    if (!info->setupInfo || funcId.isEmpty()) return false;
    auto& setup = *info->setupInfo;
    Wearer wearer(info->svtId, info->limitCount, info->dispLimitCount);
    auto &v0 = DIC_NUMBER_KEY_0, &v1 = DIC_NUMBER_KEY_1, &v2 = DIC_NUMBER_KEY_2, &v3 = DIC_NUMBER_KEY_3;
    bool isFound = false;
    auto add = [&](int32_t eventId, const Bonus& bonus, int32_t individuality, int32_t mode, int32_t amount) {
        addBonus(*info, eventId, bonus.function, individuality, mode, amount);
        isFound = true;
    };
    auto all = bonuses(); // what an event adds to a value stays for the events after it
    for (auto eventId : setup.EventIdList()) {
        auto& questTraits = setup.GetQuestPhaseIndividualList(eventId);
        for (auto& bonus : all) {
            auto& function = *bonus.function;
            // Both filters come before the kinds, so they hold for all of them: a function outside
            // the event's groups, or one kept from supports, adds nothing.
            if ((isFuncGroup && !hasGroup(function, eventId)) || (isSupport && IsSupportExcluded(bonus.values)))
                continue;
            bool isInQuest = setup.IsUpVal(questTraits, function.questTvals);
            switch (bonus.type()) {
            case FUNC::ADD_STATE:
            case FUNC::ADD_STATE_SHORT:
                // Asks for the key and not for a rate above 0, because an event point buff can
                // give worth to a state whose own rate is 0.
                if (bonus.has(v3)) {
                    auto buff = table<EventPointBuffMaster>().GetEnableEntity(eventId, function.id);
                    // The wearer's traits matter just when there is a known servant and the
                    // question isn't about equipment alone; otherwise the state is collected for
                    // anyone.
                    if ((!buff && bonus[v3] == 0) || !isInQuest ||
                        (wearer.exists && !isEquipOnly && !wearer.has(function.tvals)))
                        break;
                    // Only special attacks take the buff's value on top of their own: a rate of
                    // 200 and a buff of 50 are collected as 250. Other states keep their own rate,
                    // and the buff merely lets them through when it is 0.
                    if (buff && isSpecialHit(function)) bonus.values.set(v3, bonus[v3] + buff->value);
                    add(eventId, bonus, 0, 2, bonus[v3]);
                }
                break;
            case FUNC::EVENT_DROP_UP:
                // Item drops alone check the wearer, then go on like the other kinds below. A
                // negative wearer id gets no exception here, so a bonus with vals needs a real
                // servant.
                if (!function.vals.isEmpty() && !wearer.has(function.vals)) break;
                [[fallthrough]];
            case FUNC::EVENT_DROP_RATE_UP:
            case FUNC::EVENT_POINT_UP:
            case FUNC::EVENT_POINT_RATE_UP:
            case FUNC::ENEMY_ENCOUNT_COPY_RATE_UP:
            case FUNC::ENEMY_ENCOUNT_RATE_UP:
                if (isForEvent(bonus[v3], eventId, bonus[v1], bonus[v2]))
                    add(eventId, bonus, bonus[v0], bonus[v1], bonus[v2]);
                break;
            case FUNC::SERVANT_FRIENDSHIP_UP:
                // The same conditions as in the yes or no overload, with one more for equipment:
                // its skill has to suit the wearer. Values [2,50,100,EventId:5] add a rate of 50
                // in event 5 for wearers with trait 100.
                if (bonus.has(v2) && bonus.has(DIC_KEY_EVENT_ID) && bonus[DIC_KEY_EVENT_ID] == eventId &&
                    (bonus[v2] < 1 || wearer.has(bonus[v2])) && isInQuest &&
                    (!info->IsEquipSvtId() || suits(wearer, function)) && (bonus[DIC_KEY_TARGET] != 1 || isOwner))
                    add(eventId, bonus, bonus[DIC_KEY_TARGET], bonus[v0], bonus[v1]);
                break;
            case FUNC::CLASS_DROP_UP:
                if (!isForEvent(bonus[v2], eventId, bonus[v0], bonus[v1])) break;
                // Set before the traits are walked, so the bonus counts as found even with no
                // wearer, when no entry is added.
                isFound = true;
                // One entry per trait, each with the trait as its individuality. Values [1,2,5]
                // give a wearer with traits 100 and 101 two entries, both with a count of 2.
                if (wearer.exists)
                    for (auto trait : wearer.traits) add(eventId, bonus, trait, bonus[v0], bonus[v1]);
                break;
            case FUNC::ENEMY_PROB_DOWN:
                // There is no mode among these values, so 2 is passed to have the amount stored as
                // a rate.
                if (bonus.has(v2) && isInQuest) add(eventId, bonus, bonus[v0], 2, bonus[v1]);
                break;
            default: break;
            }
        }
    }
    return isFound;
}

// Whether an equipment card's bonus to friendship is for its wearer.
bool SkillLvEntity::suits(const Wearer& wearer, const FunctionEntity& function) const {
    auto skill = table<SkillMaster>().getEntityFromId(skillId);
    // A heroine is refused functions with target type 0 even if her traits match; with other
    // target types she is treated like everyone else.
    return skill && wearer.has(skill->getActIndividuality()) && (!wearer.isHeroine || function.targetType != 0);
}

// Collects friendship bonuses for a quest phase without any event. The phase itself is matched
// against the function's quest traits, and EventId, Target 1 and the equipment rule are not
// checked as they are for events.
bool SkillLvEntity::GetBonusUpVal(const Ref<EventUpValInfo>& info, const Ref<QuestPhaseEntity>& questPhase) const {
    if (funcId.isEmpty()) return false;
    Wearer wearer(info->svtId, info->limitCount, info->dispLimitCount);
    bool isFound = false;
    for (auto& bonus : bonuses()) {
        auto wanted = bonus[DIC_NUMBER_KEY_2];
        if (bonus.type() != FUNC::SERVANT_FRIENDSHIP_UP || !bonus.has(DIC_NUMBER_KEY_2) ||
            !questPhase->IsMatchIndividuality(bonus.function->questTvals) || (wanted >= 1 && !wearer.has(wanted)))
            continue;
        // Event 0 marks the entry as belonging to no event, and Target goes in as its
        // individuality, as in the event version.
        addBonus(*info, 0, bonus.function, bonus[DIC_KEY_TARGET], bonus[DIC_NUMBER_KEY_0], bonus[DIC_NUMBER_KEY_1]);
        isFound = true;
    }
    return isFound;
}
}
