#include "game/party/party_servant_list_view_item.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/system/common_restriction.h"
#include "game/ui/list/list_view_manager.h"
#include "game/userdata/user_event_servant_fatigue.h"
#include "game/userdata/user_servant_collection.h"

namespace game {

PartyServantListViewItem::PartyServantListViewItem(int32_t index, const Ref<UserServantEntity>& servant,
                                                   const PartyListViewItem& party, int32_t num, bool isTutorial,
                                                   const Ref<EventUpValSetupInfo>& setupInfo,
                                                   const Ref<QuestRestrictionInfo>& questRestrictionInfo)
    : ListViewItem(index),
      userServantEntity(servant),
      servantEntity(table<ServantMaster>().getEntityFromId(servant->svtId)),
      setupInfo(setupInfo),
      questRestrictionInfo(questRestrictionInfo),
      isTutorial(isTutorial),
      rarityId(servant->getRarity()),
      frameType(servant->getFrameType()) {
    if (auto collected = table<UserServantCollectionMaster>().getEntityFromId(servant->userId, servant->svtId))
        collected->getFriendShipRankInfo(friendship, friendshipMax);
    findInParty(party, num);
    ModifyItem(servant);
    ModifyLockItem();
    ModifyChoiceItem();
    checkQuest(party, num);
    auto kind = table<ServantClassMaster>().getEntityFromId(servantEntity->classId);
    priority = kind ? kind->priority : 0;
    setSecondaryKeys();
}

void PartyServantListViewItem::findInParty(const PartyListViewItem& party, int32_t num) {
    for (int32_t place = 0; place < BalanceConfig::DeckMemberMax; ++place) {
        auto& member = *party.GetMember(place);
        if (!member.UserServant()) continue;
        if (member.UserServant()->id == userServantEntity->id) {
            isSame = false;
            isBase = place == num;
            partyIndex = place;
            takeEquip(member.GetEquipList());
            return;
        }
        if (place == num || !member.Servant()) continue;
        if (member.Servant()->baseSvtId == servantEntity->baseSvtId)
            isSame = true;
        else if (commonRestrictionId < 0)
            commonRestrictionId = CommonRestrictionMaster::GetIncludedRestrictionIds(member.Servant()->baseSvtId,
                                                                                     servantEntity->baseSvtId);
    }
}
void PartyServantListViewItem::takeEquip(const List<int64_t>& equipIds) {
    equipIdList = equipIds;
    if (equipIds.isEmpty() || equipIds[0] < 1) return;
    equipUserServantEntity = table<UserServantMaster>().getEntityFromId(equipIds[0]);
    if (equipUserServantEntity && equipUserServantEntity->svtId > 0)
        equipServantEntity = table<ServantMaster>().getEntityFromId(equipUserServantEntity->svtId);
}
void PartyServantListViewItem::checkQuest(const PartyListViewItem& party, int32_t num) {
    if (!questRestrictionInfo) return;
    auto& rules = *questRestrictionInfo;
    auto svtId = userServantEntity->svtId;
    isQuestRestriction = userServantEntity->getQuestRestriction(questRestrictionInfo) || rules.IsSupportOnly() ||
                         rules.GetFixedMyServantSingleRestriction(svtId, num) ||
                         rules.IsServantNumAndFixedMyServantPositionRestriction(svtId);
    isUniqueSvtRestriction = userServantEntity->getUniqueSvtRestriction(
        questRestrictionInfo, const_cast<PartyListViewItem*>(&party), num, partyIndex);
    int64_t recoverAt = 0;
    if (rules.IsFatigure() &&
        table<UserEventServantFatigueMaster>().GetFatigueInfo(recoverAt, isFatigureRecover, rules.eventId, svtId) &&
        serverTime() < recoverAt)
        fatigureTime = recoverAt;
}
std::optional<std::string> PartyServantListViewItem::GetRestrictionMessage() const {
    return IsRestricted() ? CommonRestrictionMaster::GetRestrictionMessageFromId(commonRestrictionId) : std::nullopt;
}

void PartyServantListViewItem::ModifyItem(const Ref<UserServantEntity>& servant) {
    userServantEntity = servant;
    isLeave = servant->IsLeave();
    bonusKind = ListViewSort::BonusFilterKind::ALL;
    bonusKindId = 0;
    isEventUpVal = false;
}
void PartyServantListViewItem::ModifyLockItem() {
    isLock = userServantEntity->IsLock();
    isSwapLock = false;
}
void PartyServantListViewItem::ModifyChoiceItem() {
    isChoice = userServantEntity->IsChoice();
    isSwapChoice = false;
}

// ---- sorting
bool PartyServantListViewItem::hasWantedBonus(const ListViewSort& sort) {
    using Bonus = ListViewSort::BonusFilterKind;
    bool isQuestStart = setupInfo && setupInfo->IsQuestStart();
    auto kind = isQuestStart ? sort.BonusKind() : sort.BonusKind2();
    auto id = isQuestStart ? sort.BonusKindId() : sort.BonusKind2Id();
    if (kind != Bonus::EVENT && kind != Bonus::SERVANT) return true;
    if (kind != bonusKind || id != bonusKindId) {
        bonusKind = kind;
        bonusKindId = id;
        if (kind == Bonus::SERVANT)
            isEventUpVal = table<ServantFilterMaster>().IsEnableServant(SvtId(), id);
        else {
            auto eventId = isQuestStart ? setupInfo->ServantFilterEventId() : id;
            isEventUpVal = userServantEntity->getEventUpVal(setupInfo, eventId);
        }
    }
    return isEventUpVal;
}

void PartyServantListViewItem::setGroupKeys(const ListViewSort& sort) {
    sortValue0 = sortValue0B = PRIORITY_NORMAL;
    bool isMarkedFirst = IsDispChoice() && sort.IsChoiceSort();
    if (questRestrictionInfo && questRestrictionInfo->IsFatigure() && sort.IsSmartSort()) {
        if (IsParty())
            sortValue0 = PRIORITY_TOP;
        else if (fatigureTime > 0)
            sortValue0 = PRIORITY_LOWEST;
        if (isMarkedFirst) sortValue0B = PRIORITY_TOP;
        if (servantEntity->checkIsHeroineSvt() && TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SVT_LEAVE))
            sortValue0 = PRIORITY_LOWEST_HEROIN_LEAVE;
    } else if (isMarkedFirst)
        sortValue0 = PRIORITY_TOP;
    else if (isBase)
        sortValue0 = BalanceConfig::DeckMemberMax + 1;
    else if (IsParty())
        sortValue0 = BalanceConfig::DeckMemberMax - partyIndex;
    else if (isQuestRestriction)
        sortValue0 = -1;
}
int64_t PartyServantListViewItem::collectionKey() const {
    return int64_t(servantEntity->collectionNo) << 16 | int64_t(rarityId) << 48 | userServantEntity->lv;
}
void PartyServantListViewItem::setSecondaryKeys() {
    sortValue1B = isTutorial ? 0 : priority;
    sortValue2 = isTutorial ? userServantEntity->id : collectionKey();
    sortValue2B = isTutorial ? 0 : userServantEntity->id;
}
int64_t PartyServantListViewItem::amount(const ListViewSort& sort) {
    if (amountSortValue >= 0 || !sort.GetManager()) return std::max<int64_t>(amountSortValue, 0);
    amountSortValue = 0;
    for (int32_t i = 0; i < sort.GetManager()->ItemSum(); ++i) {
        auto row = sort.GetManager()->GetItem(i);
        auto other = dynamic_cast<PartyServantListViewItem*>(row.get());
        amountSortValue += other && other->SvtId() == SvtId();
    }
    return amountSortValue;
}

void PartyServantListViewItem::setKeyOfKind(const ListViewSort& sort) {
    using Kind = ListViewSort::SortKind;
    auto& own = *userServantEntity;
    auto main = [this](int64_t value, IconLabelInfo label) {
        sortValue1 = value;
        iconLabelInfo2 = std::exchange(iconLabelInfo1, label);
    };
    auto withEquip = [&](IconKind alone, IconKind together, int32_t value, int32_t adjust, int32_t equip) {
        main(value + equip, equipUserServantEntity ? IconLabelInfo(together, value, adjust, equip)
                                                   : IconLabelInfo(alone, value, adjust));
    };
    // The level is the first label unless the kind has one of its own.
    iconLabelInfo1.Set(IconKind::LEVEL, own.lv, own.getLevelMax());
    int32_t equipHp = equipUserServantEntity ? equipUserServantEntity->hp : 0;
    int32_t equipAtk = equipUserServantEntity ? equipUserServantEntity->atk : 0;
    switch (sort.Kind()) {
    case Kind::CREATE: {
        IconLabelInfo joined;
        joined.SetTime(IconKind::YEAR_DATE, own.createdAt);
        return main(own.id, joined);
    }
    case Kind::RARITY:
        main(rarityId, {IconKind::RARITY_EXCEED, rarityId, own.exceedCount});
        return iconLabelInfo2.Clear();
    case Kind::LEVEL: sortValue1 = own.lv; return;
    case Kind::NP_LEVEL: {
        int32_t level = 0, highest = 0;
        own.getTreasureDeviceInfo(level, highest);
        return main(level, {IconKind::NP_LEVEL, level, highest});
    }
    case Kind::HP: return withEquip(IconKind::HP, IconKind::EXTENTION_HP, own.hp, own.adjustHp, equipHp);
    case Kind::ATK: return withEquip(IconKind::ATK, IconKind::EXTENTION_ATK, own.atk, own.adjustAtk, equipAtk);
    case Kind::COST: sortValue1 = servantEntity->cost; return;
    case Kind::CLASS: sortValue1 = -priority; return;
    case Kind::FRIENDSHIP: return main(friendship, {IconKind::FRIEND_RANK, friendship, friendshipMax});
    case Kind::AMOUNT:
        sortValue1 = servantEntity->collectionNo + (int64_t(rarityId) << 32) + (amount(sort) << 48);
        return;
    case Kind::HP_ADJUST: {
        int32_t highestHp = 0, highestAtk = 0, value = own.adjustHp * BalanceConfig::StatusUpAdjustHp;
        own.getAdjustMaxData(highestHp, highestAtk);
        return main(value, {IconKind::REINFORCEMENT_HP, value, highestHp});
    }
    case Kind::ATK_ADJUST: {
        int32_t highestHp = 0, highestAtk = 0, value = own.adjustAtk * BalanceConfig::StatusUpAdjustAtk;
        own.getAdjustMaxData(highestHp, highestAtk);
        return main(value, {IconKind::REINFORCEMENT_ATK, value, highestAtk});
    }
    case Kind::RECOVERY_FATIGUE:
        sortValue1 = fatigureTime;
        sortValue1B = own.lv;
        sortValue2 = priority;
        sortValue2B = collectionKey();
        return;
    default: return;
    }
}

bool PartyServantListViewItem::SetSortValue(ListViewSort& sort) {
    isTermination = isTerminationSpace = false;
    sortValue1 = -1;
    if (sort.IsBonusKind() && !isBase && !hasWantedBonus(sort)) return false;
    if (!isBase && (servantEntity->IsCombineMaterial() || servantEntity->IsStatusUp() || !IsMatchFilter(sort)))
        return false;
    setGroupKeys(sort);
    setSecondaryKeys();
    iconLabelInfo2.Clear();
    iconLabelInfo3.Set(IconKind::COST, Cost(), 0, EquipCost());
    bool isTiring = questRestrictionInfo && questRestrictionInfo->IsFatigure();
    if (sort.Kind() == ListViewSort::SortKind::RECOVERY_FATIGUE && !isTiring)
        sort.SetKind(ListViewSort::SortKind::LEVEL);
    setKeyOfKind(sort);
    return true;
}
bool PartyServantListViewItem::IsMatchFilter(ListViewSort& sort) {
    using Filter = ListViewSort::FilterKind;
    static const List<Filter> classes{Filter::CLASS_1_13, Filter::CLASS_2_14, Filter::CLASS_3_15, Filter::CLASS_4_16,
                                      Filter::CLASS_5_17, Filter::CLASS_6_18, Filter::CLASS_7_19, Filter::CLASS_ETC};
    static const List<Filter> cards{Filter::NP_BUSTER, Filter::NP_ARTS, Filter::NP_QUICK};
    static const List<Filter> effects{Filter::NP_ATTACK_ENEMY_ONE, Filter::NP_ATTACK_ENEMY_ALL, Filter::NP_SUPPORT};
    auto isAsked = [&](const List<Filter>& group) { return !sort.IsUnSelectedAllTargetFilters(group); };
    if (isAsked(classes) && !sort.IsMatchClassFilter(servantEntity)) return false;
    if (isAsked(cards) && !sort.IsMatchNPTypeFilter(userServantEntity)) return false;
    if (isAsked(effects) && !sort.IsMatchNPEffectFilter(userServantEntity)) return false;
    return !sort.GetFilter(Filter::CHOICE_SELECT) || IsDispChoice();
}
}
