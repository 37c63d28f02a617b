#pragma once
// A support on offer: a player's servant of one class, or one that the game lends.
//
// The class tab changes what a row shows without making it anew. On the mixed tab each player has a row for every
// class.
#include "game/common/kinds/follower.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/servant/follower_info.h"
#include "game/ui/list/list_view_item.h"
#include "game/ui/parts/icon_label_info.h"

namespace game {
class QuestRestrictionInfo;
struct EventCampaignEntity;
struct EventMargeItemUpValInfo;
struct ServantEntity;

// What all rows of a list share: the quest, and what the player's own party brings.
struct FollowerOffer : Record {
    int32_t questId = 0, questPhase = 0;
    int32_t friendPointUpVal = 0, friendPointUpMaxVal = 0; // of the party: all of it, and its best that doesn't add up
    List<Ref<EventCampaignEntity>> friendPointCampaigns;   // may be absent
    Ref<EventUpValSetupInfo> setupInfo;
    Ref<QuestRestrictionInfo> questRestrictionInfo;
    bool isBonusFilterEnable = false, isServantBonusFilterEnable = true, isServantEquipBonusFilterEnable = true;
    bool hasRestriction() const;
};

class FollowerSelectItemListViewItem : public ListViewItem {
public:
    struct Place {
        int32_t classId = 0;
        int32_t mixedOrder = 0;  // of a player's rows on the mixed tab; 0 on the others
        bool isPickedUp = false; // stands before all others
        bool isRecommended = false;
    };
    FollowerSelectItemListViewItem(int32_t index, Ref<FollowerOffer> offer, Ref<FollowerInfo> follower, Place place);
    bool SetSortValue(ListViewSort& sort) override;
    void showClass(int32_t classId);
    void ModifyUniqueSvtRestriction();

    const FollowerInfo& FollowerData() const { return *followerInfo; }
    int64_t FollowerId() const { return followerInfo->userId; }
    Follower::Type FollowerType() const { return Follower::Type(followerInfo->type); }
    bool IsNpc() const { return followerInfo->IsNpc(); }
    int32_t SelectClassId() const { return followerIndex ? place.classId : 0; }
    int32_t SvtId() const { return servantEntity ? followerInfo->getSvtId(followerIndex, which()) : 0; }
    Ref<ServantLeaderInfo> ServantLeader() const; // nothing in an empty place
    Ref<EquipTargetInfo> EquipInfo() const;       // also where no servant stands
    std::string SvtNameText() const;

    const Ref<IconLabelInfo>& IconInfo1() const { return iconLabelInfo1; }
    const Ref<IconLabelInfo>& IconInfo2() const { return iconLabelInfo2; }
    const List<Ref<EventMargeItemUpValInfo>>& EventUpValItemList() const { return eventUpValItemList; } // or absent
    bool IsQuestRestriction() const { return isQuestRestriction; } // may not come along
    bool IsUniqueSvtRestriction() const { return isUniqueSvtRestriction; }
    bool IsMessageDisp() const { return isMessageDisp; }
    bool IsLockUser() const { return isLockUser; }
    bool IsRecommended() const { return place.isRecommended; }
    bool isRecommendedUser() const { return place.isPickedUp; }
    int32_t basePoints() const; // friend points that this player brings by himself
    int32_t morePoints() const; // that party and campaigns add
    const Ref<EventCampaignEntity>& FriendPointCampaign() const { return friendPointCampaignEntity; } // or nothing
    const FollowerOffer& Offer() const { return *offer; }

private:
    using Which = FollowerInfo::Which;
    Which which() const;
    void findBonuses();
    void findCampaign();
    int32_t GetFriendPointUpVal() const;
    bool passesBonusFilter(ListViewSort& sort) const;

    Ref<FollowerOffer> offer;
    Ref<FollowerInfo> followerInfo;
    Place place;
    int32_t followerIndex = -1;
    Ref<ServantEntity> servantEntity;
    Ref<IconLabelInfo> iconLabelInfo1, iconLabelInfo2;
    Ref<EventCampaignEntity> friendPointCampaignEntity;
    bool isQuestRestriction = false, isUniqueSvtRestriction = false, isMessageDisp = false, isLockUser = false;
    bool isServantEventUpVal = false, isEquipEventUpVal = false;
    List<Ref<EventMargeItemUpValInfo>> eventUpValItemList;
};
}
