/*
 * Works out what one entry in the support choice shows and where it sorts. The constructor joins a
 * follower with the offer, which carries the quest, its restrictions, campaigns and filter
 * switches. showClass then picks the servant for a class and rebuilds what depends on it:
 * restriction marks, campaign and event bonuses. Names, equip and friend points are worked out
 * from that state on request. SetSortValue reads it too, so it has to run again after a change of
 * class before labels and sort values fit.
 */
#include "game/friends/follower_select_item_list_view_item.h"
#include "engine/device/preferences.h"
#include "game/cards/servant_bonus_filter_equip.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_bonus_filter.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/list/list_view_sort.h"
#include "game/userdata/friends.h"

namespace game {
using Type = Follower::Type;
using SortKind = ListViewSort::SortKind;
using Filter = ListViewSort::FilterKind;
constexpr int32_t Whole = 1000; // campaigns count in thousandths

bool FollowerOffer::hasRestriction() const { return questRestrictionInfo && questRestrictionInfo->IsRestriction(); }

// Inside the body, offer means the parameter, already moved from, so don't read it here. showClass
// reads the members and comes last because it needs them set.
FollowerSelectItemListViewItem::FollowerSelectItemListViewItem(int32_t index, Ref<FollowerOffer> offer,
                                                               Ref<FollowerInfo> follower, Place place)
    : ListViewItem(index),
      offer(std::move(offer)),
      followerInfo(std::move(follower)),
      place(place),
      iconLabelInfo1(make<IconLabelInfo>()),
      iconLabelInfo2(make<IconLabelInfo>()) {
    // Whoever isn't followed gets the FRIEND kind, even an NPC, which is why isKnown guards the
    // lock lookup.
    auto kind = FollowerType() == Type::FOLLOW ? FriendStatus::Kind::FOLLOW : FriendStatus::Kind::FRIEND;
    auto& friends = table<TblFriendMaser>();
    bool isKnown = FollowerType() == Type::FRIEND || FollowerType() == Type::FOLLOW;
    isLockUser = isKnown && friends.IsLockUser(int32_t(kind), FollowerId());
    isMessageDisp =
        FollowerType() != Type::FOLLOW && friends.isMessageDisp(int32_t(FriendStatus::Kind::FRIEND), FollowerId());
    showClass(place.classId);
}
// Each lookup by followerIndex passes this same value, so index and data come from one set.
// Without restriction info the quest id plays no part.
FollowerInfo::Which FollowerSelectItemListViewItem::which() const {
    auto& rules = offer->questRestrictionInfo;
    return rules ? FollowerInfo::GetReturnTypeByQuestId(offer->questId) : Which::MainQuest;
}

// ---- what stands there
void FollowerSelectItemListViewItem::showClass(int32_t classId) {
    place.classId = classId;
    followerIndex = followerInfo->getIndex(classId, which());
    auto svtId = followerInfo->getSvtId(followerIndex, which());
    servantEntity = svtId > 0 ? table<ServantMaster>().getEntityFromId(svtId) : nullptr;
    // Has to be cleared before the early return and before findCampaign, which compares against
    // whatever is held here; a leftover from the last class would compete with the new candidates.
    friendPointCampaignEntity = nullptr;
    isServantEventUpVal = isEquipEventUpVal = false;
    eventUpValItemList = {};
    // With no servant to test, an empty slot counts as restricted as soon as the quest restricts
    // anything.
    isQuestRestriction = servantEntity
                             ? followerInfo->getQuestRestriction(offer->questRestrictionInfo, followerIndex, which())
                             : offer->hasRestriction();
    ModifyUniqueSvtRestriction();
    if (!servantEntity) return;
    findCampaign();
    findBonuses();
}
// Runs for an empty slot too, where it takes back the mark left by the class shown before.
void FollowerSelectItemListViewItem::ModifyUniqueSvtRestriction() {
    isUniqueSvtRestriction =
        servantEntity && followerInfo->getUniqueSvtRestriction(offer->questRestrictionInfo, followerIndex, which());
}
void FollowerSelectItemListViewItem::findBonuses() {
    if (!offer->setupInfo || offer->setupInfo->EventIdList().isEmpty()) return;
    Ref<EventUpValInfo> info;
    bool isServant = false, isEquip = false;
    followerInfo->getEventUpVal(info, isServant, isEquip, offer->setupInfo, followerIndex, which());
    // The servant's bonus counts only while the offer has the matching filter enabled. Both flags
    // are set before the test of info, so a missing info merely leaves the item list empty.
    isServantEventUpVal = isServant && offer->isServantBonusFilterEnable;
    isEquipEventUpVal = isEquip && offer->isServantEquipBonusFilterEnable;
    if (!info) return;
    EventPersonalMargeUpValInfo sum(offer->setupInfo->EventId(), servantEntity);
    sum.Add(info->GetDropItemList(0));
    if (!sum.IsEmpty()) eventUpValItemList = List<Ref<EventMargeItemUpValInfo>>(sum.GetList());
}
void FollowerSelectItemListViewItem::findCampaign() { // one for this servant goes before one for all
    bool isForHim = false;
    for (auto& campaign : orEmpty(offer->friendPointCampaigns)) {
        bool isGeneral = campaign->targetIds.isEmpty();
        // An NPC never gets a campaign that names its targets, only a general one. Reading
        // servantEntity is fine because showClass returns early without one.
        if (!isGeneral &&
            (IsNpc() || std::ranges::find(campaign->targetIds, servantEntity->id) == campaign->targetIds.end()))
            continue;
        auto& best = friendPointCampaignEntity;
        // Within one kind the higher idx wins and a tie keeps the earlier one; across kinds the
        // targeted one wins. A targeted idx 2 thus replaces a general idx 9, and a later general
        // idx 12 can't displace it.
        bool isBetter = !best || (isForHim == !isGeneral ? campaign->idx > best->idx : !isGeneral);
        if (!isBetter) continue;
        best = campaign;
        isForHim = !isGeneral;
    }
}
Ref<ServantLeaderInfo> FollowerSelectItemListViewItem::ServantLeader() const {
    return followerInfo->getServantLeaderInfo(followerIndex, which());
}
// An NPC's equip sits at the servant's own index; for players the index is looked up separately by
// class and may differ from followerIndex.
Ref<EquipTargetInfo> FollowerSelectItemListViewItem::EquipInfo() const {
    return followerInfo->getEquipTarget1(
        IsNpc() ? followerIndex : followerInfo->getIndexForSupport(place.classId, which()), which());
}
std::string FollowerSelectItemListViewItem::SvtNameText() const {
    if (IsNpc()) return followerInfo->userName;
    if (!servantEntity) return {};
    auto leader = ServantLeader();
    if (!leader) return servantEntity->getName(-1);
    auto& own = leader->GetOverWriteServantName();
    return own.empty() ? servantEntity->getName(leader->limitCount) : own;
}

// ---- friend points
int32_t FollowerSelectItemListViewItem::GetFriendPointUpVal() const {
    auto own = followerInfo->getFriendPointUpVal(followerIndex, which());
    bool isOneForAll =
        followerInfo->getFriendPointUpType(followerIndex, which()) == int32_t(FuncList::TYPE::FRIEND_POINT_UP);
    // A bonus of this type only adds what exceeds the offer's maximum. With friendPointUpVal 50
    // and a maximum of 30, an own value of 50 gives 50 + 20 = 70, and one of 20 gives 50. Other
    // types add in full: 50 + 50 = 100.
    if (!isOneForAll || offer->friendPointUpMaxVal <= 0) return own + offer->friendPointUpVal;
    return offer->friendPointUpVal + std::max(own - offer->friendPointUpMaxVal, 0);
}
int32_t FollowerSelectItemListViewItem::basePoints() const {
    auto quest = table<QuestMaster>().getEntityFromId(offer->questId);
    switch (FollowerType()) {
    case Type::FRIEND: {
        // A friend earns the followed player's points when the quest phase has this flag and
        // restriction info is present.
        bool isAsFollowed = offer->questRestrictionInfo && quest &&
                            quest->HasFlag(QuestEntity::Flag::ENABLE_FOLLOW_QUEST, offer->questPhase);
        return isAsFollowed ? BalanceConfig::FollowFriendPoint : BalanceConfig::FollowerPointFriend;
    }
    case Type::NOT_FRIEND: return BalanceConfig::FollowerPointNotFriend;
    case Type::FOLLOW: return BalanceConfig::FollowFriendPoint;
    case Type::NPC:
    case Type::NPC_NO_TD: return BalanceConfig::FollowerPointNpc;
    default: return 0;
    }
}
int32_t FollowerSelectItemListViewItem::morePoints() const {
    auto rate =
        friendPointCampaignEntity && friendPointCampaignEntity->value > 0 ? friendPointCampaignEntity->value : Whole;
    // Yields only what comes on top of basePoints, with the campaign applied to both parts. Base
    // 200, bonus 50 and rate 2000 give (100000 + 200000) / 1000 = 300, so 500 in total, twice 250.
    // At rate 1000 the base term vanishes. Dividing once at the end avoids rounding twice.
    return (GetFriendPointUpVal() * rate + (rate - Whole) * basePoints()) / Whole;
}

// ---- order and filters
bool FollowerSelectItemListViewItem::passesBonusFilter(ListViewSort& sort) const {
    auto equip = EquipInfo();
    // Wearing no equip counts as not fully broken, so such entries drop out as well unless
    // BONUS_EQUIP_ALL is on.
    bool isFullyBroken = equip && equip->limitCount >= BalanceConfig::ServantLimitMax;
    if (!isFullyBroken && !sort.GetFilter(Filter::BONUS_EQUIP_ALL)) return false;
    // The saved rows name cards and groups to leave out; one match rejects the entry. Switching
    // BONUS_INDIVIDUAL on skips them all.
    if (equip && !sort.GetFilter(Filter::BONUS_INDIVIDUAL)) {
        using Rows = ServantBonusFilterEquipComponent;
        auto& kept = engine::Preferences::plain();
        auto& groups = table<EventBonusFilterGroupMemberMaster>();
        for (int32_t i = 0, last = Rows::GetMaxIndividualFilter(); i < last; ++i) {
            auto place = std::to_string(i);
            auto card = Rows::SAVE_KEY_BONUS_FILTER_EQUIP_ID + place,
                 group = Rows::SAVE_KEY_BONUS_FILTER_GROUP_ID + place;
            if (kept.has(card) && kept.getInt(card) == equip->svtId) return false;
            if (kept.has(group) && groups.GetEntity(int32_t(kept.getInt(group)), equip->svtId)) return false;
        }
    }
    bool wantsServant = sort.GetFilter(Filter::BONUS_SERVANT), wantsEquip = sort.GetFilter(Filter::BONUS_EQUIP);
    // With both switches off everything left passes; with both on, either bonus is enough.
    return (!wantsServant && !wantsEquip) || (wantsEquip && isEquipEventUpVal) || (wantsServant && isServantEventUpVal);
}
bool FollowerSelectItemListViewItem::SetSortValue(ListViewSort& sort) {
    isTermination = isTerminationSpace = false;
    sortValue1 = 0;
    // NPCs bypass the filter. A rejected entry keeps its old labels, sortValue0 and sortValue2, so
    // they mean nothing after false.
    if (offer->isBonusFilterEnable && !IsNpc() && !passesBonusFilter(sort)) return false;
    iconLabelInfo1->Clear();
    iconLabelInfo2->Clear();
    auto at = followerIndex;
    auto& from = *followerInfo;
    auto level = IconLabelInfo(IconKind::LEVEL, from.getLv(at, which()), from.getMaxLv(at, which()));
    bool isByLogin = sort.Kind() == SortKind::LOGIN_ACCESS;
    int32_t rank = FollowerType() == Type::FOLLOW ? 3 : FollowerType() == Type::FRIEND ? 2 : 1;
    if (servantEntity) {
        iconLabelInfo1->Set(level);
        if (sort.Kind() == SortKind::ATK) {
            auto own = from.getAtk(at, which()), worn = from.getEquipAtk(at, which());
            sortValue1 = own + worn;
            iconLabelInfo1->Set(IconKind::ATK, own, from.getAdjustAtk(at, which()), worn);
            iconLabelInfo2->Set(level);
        } else if (sort.Kind() == SortKind::HP) {
            auto own = from.getHp(at, which()), worn = from.getEquipHp(at, which());
            sortValue1 = own + worn;
            iconLabelInfo1->Set(IconKind::HP, own, from.getAdjustHp(at, which()), worn);
            iconLabelInfo2->Set(level);
        } else if (!isByLogin) {
            sortValue1 = level.data;
        }
    }
    if (IsNpc()) { // as the quest lists them
        sortValue0 = 7;
        sortValue1 = 0;
        // Falls as the index rises: 0, -1, -2.
        sortValue2 = -Index();
    } else if (isByLogin || servantEntity) {
        // Gives 4 to 6, or 2 to 4 when restricted, so a restricted followed player (3 + 3 - 2 = 4)
        // ties with an unrestricted stranger. Sorting by login ignores the restriction.
        sortValue0 = rank + 3 - (!isByLogin && isQuestRestriction ? 2 : 0);
        sortValue2 = place.mixedOrder > 0 ? place.mixedOrder : servantEntity ? servantEntity->collectionNo : 0;
        if (isByLogin) sortValue1 = from.getUpdatedAt();
    } else {
        sortValue0 = rank;
        sortValue2 = from.getUpdatedAt();
    }
    // Comes last to override even an NPC's 7; the other two values still order picked-up entries
    // among themselves.
    if (place.isPickedUp) sortValue0 = 10;
    return true;
}
}
