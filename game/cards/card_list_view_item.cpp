/*
 * Holds what a list needs to know of one owned card, be it a servant, equipment or a command code,
 * and turns it into sort keys, labels and the answer whether it is listed. The constructors look
 * up the master data, and SetSortValue() runs the bonus and mark filters before it fills the keys.
 * A row has either a servant entity or a command code entity, so code that reads one must first
 * rule out the other. Modify() takes in the stored state after a change.
 */
#include "game/cards/card_list_view_item.h"
#include "game/cards/card_list_view_manager.h"
#include "game/cards/card_use.h"
#include "game/cards/filter_kind_list.h"
#include "game/cards/servant_equip_effect_filter_controller.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
using Sort = ListViewSort::SortKind;

CardListViewItem::CardListViewItem(int32_t index, const Ref<UserServantEntity>& card)
    : ListViewItem(index),
      userServantEntity(card),
      servantEntity(table<ServantMaster>().getEntityFromId(card->svtId)),
      rarity(card->getRarity()) {
    // ClassId() reads servantEntity, which is set by then. A class without a row gets priority 0,
    // as does a card whose kind isn't found.
    auto kind = table<ServantClassMaster>().getEntityFromId(ClassId());
    priority = kind ? kind->priority : 0;
}
CardListViewItem::CardListViewItem(int32_t index, const Ref<UserServantEntity>& card, const CardUse& use)
    : CardListViewItem(index, card) {
    // The place in a party must be known before isUse is worked out from it. A servant in a party
    // isn't "in use" in this sense; equipment is.
    if (auto place = use.parties.find(card->id); place != use.parties.end()) partyIndex = place->second;
    isUse = IsServantEquip() && IsParty();
    isUseSupport = use.supports.contains(card->id);
    isFavorite = use.favorite == card->id;
}
// servantEntity stays empty here, so IsServantEquip() is false and class and cost are 0.
CardListViewItem::CardListViewItem(int32_t index, const Ref<UserCommandCodeEntity>& code, const CardUse& use)
    : ListViewItem(index),
      userCommandCodeEntity(code),
      commandCodeEntity(table<CommandCodeMaster>().getEntityFromId(code->commandCodeId)),
      rarity(code->GetRarity()),
      isUse(use.attached.contains(code->id)) {}

bool CardListViewItem::IsServantEquip() const { return servantEntity && servantEntity->IsKeepServantEquip(); }
int32_t CardListViewItem::ClassId() const { return servantEntity ? servantEntity->classId : 0; }
int32_t CardListViewItem::Cost() const { return servantEntity ? servantEntity->cost : 0; }
const List<int64_t>& CardListViewItem::GetEquipList() const {
    // The caller gets a reference, so the empty list has to outlive the call.
    static const List<int64_t> none;
    return none;
}
const Ref<QuestRestrictionInfo>& CardListViewItem::QuestRestriction() const {
    static const Ref<QuestRestrictionInfo> none;
    return none;
}

// ---- marks
bool CardListViewItem::isStored(Mark mark) const {
    // Whatever isn't LOCK is read as the choice mark, so a further kind of mark would need its own
    // case here.
    auto read = [mark](auto& card) { return mark == Mark::LOCK ? card.IsLock() : card.IsChoice(); };
    return IsCommandCode() ? read(*userCommandCodeEntity) : read(*userServantEntity);
}
// Drops the swapped marks, since the stored ones are read anew. Resetting bonusKind makes
// hasWantedBonus() work its answer out again, because ALL is none of the kinds it remembers.
void CardListViewItem::Modify() {
    isSwapped[0] = isSwapped[1] = false;
    bonusKind = ListViewSort::BonusFilterKind::ALL;
    if (IsCommandCode()) {
        // If the code is no longer stored, the row keeps its old entity, so the pointer stays
        // usable.
        if (auto now = table<UserCommandCodeMaster>().getEntityFromId(OwnedId())) userCommandCodeEntity = now;
        return;
    }
    userServantEntity = asStoredNow(userServantEntity);
    if (auto player = UserGameMaster::getSelfUserGame()) isFavorite = player->favoriteUserSvtId == OwnedId();
}

// Returns the text key of the first reason that holds, in the caller's order, or null if none
// does. A card both locked and favourite gives "SELECT_LOCK" for {LOCK, FAVORITE} and
// "SELECT_FAVORITE" the other way round.
const char* CardListViewItem::keptBy(std::initializer_list<Keep> reasons, bool isMaterial) const {
    auto& card = userServantEntity;
    for (auto reason : reasons) {
        switch (reason) {
        case Keep::EVENT_JOIN:
            if (card && card->IsEventJoin()) return "SELECT_SERVANT_EVENT_JOIN";
            break;
        case Keep::HEROINE:
            if (servantEntity && servantEntity->checkIsHeroineSvt()) return "SELECT_CANNOT";
            break;
        case Keep::CHOICE:
            if (IsChoice()) return isMaterial ? "CHOICE_SERVANT" : "SELECT_CHOICE";
            break;
        case Keep::LOCK:
            if (IsLock()) return isMaterial ? "LOCK_SERVANT" : "SELECT_LOCK";
            break;
        case Keep::FAVORITE:
            if (isFavorite) return isMaterial ? "FAVORITE_SERVANT" : "SELECT_FAVORITE";
            break;
        case Keep::PARTY:
            if (IsParty()) return isMaterial ? "PARTY_MEMBER_TXT" : IsUse() ? "SELECT_PARTY_EQUIP" : "SELECT_PARTY";
            break;
        case Keep::SUPPORT:
            if (isUseSupport) return IsServantEquip() ? "SUPPORT_EQUIP" : "SUPPORT_MEMBER";
            break;
        case Keep::ATTACHED:
            if (IsCommandCode() && IsUse()) return "NOT_SELECT_EQUIPED";
            break;
        }
    }
    return nullptr;
}

// ---- filters
bool CardListViewItem::IsMatchFilter(ListViewSort& sort) {
    using Kinds = FilterKindList;
    if (isAlwaysListed()) return true;
    // A group with all its filters on or all off narrows nothing. The match comes as a function,
    // so its lookup runs just for a group that is partly on.
    auto passes = [&](const Kinds::Kinds& group, auto matches) {
        bool isAll = std::ranges::all_of(group, [&](auto filter) { return sort.GetFilter(filter); });
        return isAll || sort.IsUnSelectedAllTargetFilters(group) || matches();
    };
    if (IsCommandCode() || IsServantEquip()) {
        if (!passes(Kinds::RarityFilterKindList, [&] { return sort.IsMatchRarityFilter(rarity); })) return false;
        using Effects = ServantEquipEffectFilterController;
        if (IsServantEquip() && !sort.CheckSvtEquipEffectFilterDefaultAll() && !Effects::IsEveryCategoryOn(sort)) {
            // exchange() returns the old flag, so the categories are fetched at the first filter
            // that needs them and kept for later ones.
            if (!std::exchange(knowsCategories, true))
                equipCategoryIdList = userServantEntity->GetEquipCategoryIdList();
            if (!Effects::IsMatchEffectCategory(equipCategoryIdList, sort)) return false;
        }
    } else if (!isOfWantedClass(sort) ||
               !passes(Kinds::NpTypeFilterKindList, [&] { return sort.IsMatchNPTypeFilter(userServantEntity); }) ||
               !passes(Kinds::NpEffectFilterKindList, [&] { return sort.IsMatchNPEffectFilter(userServantEntity); }) ||
               !passes(Kinds::ServantTypeFilterKindList,
                       [&] { return sort.IsMatchServantTypeFilter(servantEntity); })) {
        return false;
    }
    return isWantedMark(sort);
}
// Unlike the groups above, having all classes on is no shortcut here: the card still has to pass
// the class match.
bool CardListViewItem::isOfWantedClass(const ListViewSort& sort) const {
    return sort.IsUnSelectedAllTargetFilters(FilterKindList::ClassFilterKindList) ||
           sort.IsMatchClassFilter(servantEntity);
}
bool CardListViewItem::isWantedMark(const ListViewSort& sort) const {
    return !sort.GetFilter(ListViewSort::FilterKind::CHOICE_SELECT) || IsDispChoice();
}
bool CardListViewItem::hasWantedBonus(const ListViewSort& sort) {
    auto list = dynamic_cast<CardListViewManager*>(sort.GetManager());
    // Without a card list as manager there is no bonus to ask for, and command codes have none, so
    // such rows stay.
    if (IsCommandCode() || !list || !sort.IsBonusKind()) return true;
    auto wanted = list->Bonus();
    using Bonus = ListViewSort::BonusFilterKind;
    if (wanted.kind == Bonus::CAMPAIGN) return list->IsOfCampaign(*this, wanted.id);
    if (!isOneOf(wanted.kind, {Bonus::EVENT, Bonus::FINISH_EVENT, Bonus::SERVANT, Bonus::CLOSE_EVENT})) return true;
    // The answer is kept for one pair of kind and id, so sorting again under the same bonus
    // doesn't work it out anew. Campaigns return earlier and are asked each time.
    if (wanted.kind == bonusKind && wanted.id == bonusKindId) return hasBonus;
    bonusKind = wanted.kind;
    bonusKindId = wanted.id;
    auto& events = list->Events();
    if (wanted.kind == Bonus::CLOSE_EVENT)
        hasBonus = list->IsOfOtherEvents(SvtId());
    else if (wanted.kind == Bonus::FINISH_EVENT)
        hasBonus = userServantEntity->getEventUpVal(-1, 0, 0, list->FinishedEvents(), wanted.id, true);
    else if (wanted.kind == Bonus::SERVANT)
        hasBonus = table<ServantFilterMaster>().IsEnableServant(SvtId(), wanted.id);
    else if (IsServantEquip())
        hasBonus = userServantEntity->getEventUpVal(-1, 0, 0, events, wanted.id, false); // whoever wears it
    else
        hasBonus = userServantEntity->getEventUpVal(events, wanted.id);
    return hasBonus;
}

// ---- order
bool CardListViewItem::SetSortValue(ListViewSort& sort) {
    isTermination = isTerminationSpace = false;
    // False leaves the row out, and its keys keep their former values, so they mean nothing until
    // a later call returns true.
    if (!isAlwaysListed() && (!hasWantedBonus(sort) || !IsMatchFilter(sort))) return false;
    sortValue0 = sortValue0B = 0;
    sortValue1B = priority;
    sortValue2 = collectionKey();
    // The kind fills the upper half and the owned id the lower, so copies lie together. For kind
    // 1, cards 11 and 13 give 4294967307 and 4294967309, and 13 comes first. The mask keeps a
    // large id out of the kind's bits.
    sortValue2B = int64_t(KindId()) << 32 | (OwnedId() & 0xffffffff); // of copies the newest first, always
    setGroup(sort);
    auto key = keyOf(sort);
    sortValue1 = key.value;
    bool isMaterial = servantEntity && (servantEntity->IsExpUp() || servantEntity->IsStatusUp());
    bool isAboutServants =
        isOneOf(sort.Kind(), {Sort::NP_LEVEL, Sort::COST, Sort::FRIENDSHIP, Sort::HP_ADJUST, Sort::ATK_ADJUST});
    // Cards used as material get no label of their own in sorts that are about servants, though
    // the key still places them.
    iconLabelInfo1 = isMaterial && isAboutServants ? IconLabelInfo() : key.label;
    bool isAlone = isOneOf(iconLabelInfo1.Kind(), {IconKind::CLEAR, IconKind::LEVEL, IconKind::RARITY_EXCEED});
    // The level joins as second label unless the first one stands alone. Command codes must be
    // left out, as levelLabel() reads the servant entity they lack.
    iconLabelInfo2 = isAlone || IsCommandCode() ? IconLabelInfo() : levelLabel();
    return true;
}
void CardListViewItem::setGroup(const ListViewSort& sort) {
    constexpr int64_t First = 10;
    // Marked cards get 10 against the 0 set before, and so stand ahead whatever the chosen key
    // says.
    if (IsDispChoice() && sort.IsChoiceSort()) sortValue0 = First;
}
int64_t CardListViewItem::collectionKey() const {
    int64_t number = servantEntity       ? servantEntity->collectionNo
                     : commandCodeEntity ? commandCodeEntity->collectionNo
                                         : 0;
    // Rarity lies above bit 48, the collection number from bit 16 and the level below. Cards 13
    // and 11 of the tests share rarity 3 and number 10 and differ in the low bits, 9 against 5, so
    // the higher level wins. A level must stay below 65536 or it would run into the number.
    return int64_t(rarity) << 48 | number << 16 | Level();
}
IconLabelInfo CardListViewItem::levelLabel() const {
    return {IconKind::LEVEL, userServantEntity->lv, userServantEntity->getLevelMax()};
}
CardListViewItem::Key CardListViewItem::keyOf(ListViewSort& sort) {
    // Sorted by id while the label shows the time, so cards made in the same second still have a
    // fixed order.
    auto byTime = [](int64_t id, int64_t time) {
        Key key{id, {}};
        key.label.SetTime(IconKind::YEAR_DATE, time);
        return key;
    };
    auto byAmount = [&] {
        auto list = dynamic_cast<CardListViewManager*>(sort.GetManager());
        int64_t copies = list ? list->GetAmountSortValue(KindId()) : 1;
        // The number of copies weighs most, then rarity, then the collection number, which the
        // shift and mask cut out of collectionKey(). Two copies of rarity 3 thus come before one
        // of rarity 5.
        return copies << 48 | int64_t(rarity) << 32 | (collectionKey() >> 16 & 0xffffffff);
    };
    // Has to return before the servant entity is read below, since a command code has none.
    if (IsCommandCode()) {
        auto& code = *userCommandCodeEntity;
        switch (sort.Kind()) {
        case Sort::CREATE: return byTime(code.id, code.createdAt);
        case Sort::RARITY: return {rarity, {}};
        case Sort::AMOUNT: return {byAmount(), {}};
        default: return {};
        }
    }
    auto& card = *userServantEntity;
    auto byAdjust = [&](IconKind kind, bool isHp) -> Key {
        int32_t highestHp = 0, highestAtk = 0;
        card.getAdjustMaxData(highestHp, highestAtk);
        int32_t value =
            isHp ? card.adjustHp * BalanceConfig::StatusUpAdjustHp : card.adjustAtk * BalanceConfig::StatusUpAdjustAtk;
        return {value, {kind, value, isHp ? highestHp : highestAtk}};
    };
    auto equip = worn();
    // The key is the card's value with that of the worn equipment: 1000 and 200 sort as 1200. The
    // label gets the parts separately, and the adjustment goes into the label alone.
    auto withWorn = [&](IconKind alone, IconKind together, int32_t value, int32_t adjust, int32_t more) -> Key {
        return {value + more,
                equip ? IconLabelInfo(together, value, adjust, more) : IconLabelInfo(alone, value, adjust)};
    };
    // What stands below every face of a list anyway isn't said twice.
    auto orLevel = [&](const IconLabelInfo& label) {
        return IconInfo3().Kind() == label.Kind() ? levelLabel() : label;
    };
    switch (sort.Kind()) {
    case Sort::CREATE: return byTime(card.id, card.createdAt);
    case Sort::RARITY: return {rarity, levelLabel()};
    case Sort::LEVEL: return {card.lv, levelLabel()};
    case Sort::NP_LEVEL: {
        int32_t level = 0, highest = 0;
        // Cards that aren't servants are not asked for their level; they get -1, as do servants
        // without one, and fall behind any real level.
        bool hasOne = servantEntity->IsServant() && card.getTreasureDeviceInfo(level, highest);
        return {hasOne ? level : -1, orLevel({IconKind::NP_LEVEL, level, highest})};
    }
    case Sort::HP: return withWorn(IconKind::HP, IconKind::EXTENTION_HP, card.hp, card.adjustHp, equip ? equip->hp : 0);
    case Sort::ATK:
        return withWorn(IconKind::ATK, IconKind::EXTENTION_ATK, card.atk, card.adjustAtk, equip ? equip->atk : 0);
    case Sort::COST: return {Cost(), orLevel({IconKind::COST, Cost()})};
    // The sign turns the order round: priority 5 gives -5 and comes before 9 with -9, and a class
    // without a priority stands ahead of both.
    case Sort::CLASS: return {-priority, levelLabel()};
    case Sort::FRIENDSHIP: {
        // Without a collection record the rank stays -1, behind a known rank of 0.
        int32_t rank = -1, highest = 0;
        if (auto known = table<UserServantCollectionMaster>().getEntityFromId(card.userId, card.svtId))
            known->getFriendShipRankInfo(rank, highest);
        return {rank, {IconKind::FRIEND_RANK, rank, highest}};
    }
    case Sort::AMOUNT: return {byAmount(), levelLabel()};
    case Sort::HP_ADJUST: return byAdjust(IconKind::REINFORCEMENT_HP, true);
    case Sort::ATK_ADJUST: return byAdjust(IconKind::REINFORCEMENT_ATK, false);
    // The same key for all cards leaves their order to the remaining sort values.
    default: return {-1, levelLabel()};
    }
}
}
