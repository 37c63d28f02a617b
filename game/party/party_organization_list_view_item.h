#pragma once
// One place of a party on screen: an own servant with its equipment, the borrowed support, or nobody.
//
// It knows all that screens tell about it: class, frame, pictures, bonuses, and what the quest that is being prepared
// objects to. Some objections depend on the other places; the party works them out with CheckRestriction() after each
// change. Places count from 0.
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/follower_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/list/list_view_item.h"
#include "game/userdata/user_servant.h"

namespace game {
class PartyListViewItem;
class PartyServantListViewItem;
struct EventCampaignEntity;

// All that goes along when members change places.
struct PartyMemberState {
    Ref<UserServantEntity> userServantEntity;
    Ref<FollowerInfo> followerInfo;
    bool isFollower = false;
    int32_t followerClassId = 0, followerIndex = 0;
    List<Ref<EventCampaignEntity>> friendPointCampaignEntityList;
    Ref<ServantEntity> servantEntity;
    int32_t classId = 0, rarityId = 0, frameType = 0, svtLimitCount = 0;
    List<int32_t> commandCodeIdList;
    bool isQuestRestriction = false, isUniqueSvtRestriction = false, isFixedSupportPositionRestriction = false;
    bool isFixedMyServantPositionRestriction = false, isFixedMyServantPositionAgreement = false;
    bool isServantNumRestriction = false, isFixMultipleNpcRestriction = false, isFixMultipleNpc = false;
    int64_t npcFollowerSvtId = 0;
    bool isConvertOverwriteImage = false;
    int64_t fatigureTime = -1;
    bool isFatigureRecover = false;
};

class PartyOrganizationListViewItem : public ListViewItem, private PartyMemberState {
public:
    using Campaigns = List<Ref<EventCampaignEntity>>;
    using BonusLines = List<Ref<EventMargeItemUpValInfo>>;
    using Setup = Ref<EventUpValSetupInfo>;
    using Rules = Ref<QuestRestrictionInfo>;

    explicit PartyOrganizationListViewItem(int32_t index) : ListViewItem(index) {}
    PartyOrganizationListViewItem(int32_t index, const Ref<UserServantEntity>& servant, const List<int64_t>& equipIds,
                                  const Setup& setupInfo, const Rules& questRestrictionInfo,
                                  const Campaigns& friendPointCampaigns);
    PartyOrganizationListViewItem(int32_t index, const Ref<FollowerInfo>& support, int32_t classId,
                                  const Setup& setupInfo, const Rules& questRestrictionInfo,
                                  const Campaigns& friendPointCampaigns);
    // Nobody. `myServantNum`: how many own servants stand before this place, -1 when that doesn't matter.
    PartyOrganizationListViewItem(int32_t index, bool isFollower, const Setup& setupInfo,
                                  const Rules& questRestrictionInfo, int32_t myServantNum);
    // A servant that the player need not own.
    PartyOrganizationListViewItem(int32_t index, int32_t svtId, int32_t limitCount, const Setup& setupInfo,
                                  const Rules& questRestrictionInfo);

    // ---- who stands here
    bool IsFollower() const { return isFollower; } // the support's place, chosen or not
    bool IsEmpty() const { return !userServantEntity && !isFollower; }
    const Ref<UserServantEntity>& UserServant() const { return userServantEntity; }
    const Ref<FollowerInfo>& FollowerData() const { return followerInfo; }
    const Ref<ServantEntity>& Servant() const { return servantEntity; }
    int32_t SvtId() const { return servantEntity ? servantEntity->id : 0; }
    int32_t ClassId() const { return classId; }
    int32_t RarityId() const { return rarityId; }
    int32_t FrameType() const { return frameType; } // an AtlasManager::FrameType
    int32_t SvtLimitCount() const { return svtLimitCount; }
    int64_t GetNpcFollowerServantId() const { return npcFollowerSvtId; }
    FollowerInfo::Which DisplayServantType() const; // which of the support's lists the quest uses
    Ref<ServantLeaderInfo> ServantLeader() const;
    bool IsLeave() const { return userServantEntity && userServantEntity->IsLeave(); }
    bool IsEventJoin() const { return userServantEntity && userServantEntity->IsEventJoin(); }
    std::string ServantName() const;
    std::string SvtNameText() const;
    void SetNameLimitCount(int32_t limitCount) { nameLimitCount = limitCount; }

    // ---- values; Marge: with its equipment
    int32_t Level() const;
    int32_t MaxLevel() const;
    int32_t ExceedCount() const;
    int32_t AdjustAtk() const;
    int32_t AdjustHp() const;
    int32_t MargeAtk() const;
    int32_t MargeHp() const;
    int32_t MargeCost() const { return MainCost() + std::max(EquipCost(), 0); } // supports cost nothing
    int32_t MainCost() const { return isFollower || !servantEntity ? 0 : servantEntity->cost; }
    int32_t EquipCost() const; // -1 without equipment of its own
    const List<int32_t>& GetCommandCodeIdList() const { return commandCodeIdList; }
    List<int32_t> GetCommandCardList() const; // how many arts, buster and quick cards; absent without any

    // ---- equipment
    Ref<EquipTargetInfo> EquipTarget1() const; // the support's
    int64_t EquipUserSvtId() const { return equipUserServantEntity ? equipUserServantEntity->id : 0; }
    int32_t EquipSvtId() const { return equipServantEntity ? equipServantEntity->id : 0; }
    int32_t EquipLimitCount() const;
    int32_t EquipLimitCountMax() const { return equipServantEntity ? equipServantEntity->limitMax : 0; }
    List<int64_t> GetEquipList() const; // a copy; 0 for an empty place
    void SetEquipStatus(const List<int64_t>& equipIds);
    void SetEquipUserServantId(int64_t userSvtId);
    int32_t RemoveEquipUserServantId(int64_t userSvtId); // what it had cost; 0 when it isn't worn here
    int32_t ClearEquip();

    // ---- bonuses
    bool IsEventUpVal() const { return isEventUpVal; }
    bool GetEventUpVal(Ref<EventUpValInfo>& info) const {
        info = eventUpValInfo;
        return isEventUpVal;
    }
    const BonusLines& EventUpValItemList() const { return eventUpValItemList; } // may be absent
    int32_t GetFriendPointUpVal() const;
    const Campaigns& GetFriendPointCampaignEntityList() const { return friendPointCampaignEntityList; }

    // ---- what the quest says
    const Rules& QuestRestriction() const { return questRestrictionInfo; }
    bool IsQuestRestriction() const { return IsSupportOnly() || IsFixedMyServantSingle() || isQuestRestriction; }
    bool IsSupportOnly() const { return !isFollower && questRestrictionInfo && questRestrictionInfo->IsSupportOnly(); }
    bool IsFixedMyServantSingle() const {
        return index > 0 && questRestrictionInfo && questRestrictionInfo->IsFixedMyServantSingleRestriction();
    }
    bool IsUniqueSvtRestriction() const { return isUniqueSvtRestriction; }
    bool IsFixedSupportPositionRestriction() const { return isFixedSupportPositionRestriction; }
    bool IsFixedMyServantPositionRestriction() const { return isFixedMyServantPositionRestriction; }
    bool IsFixedMyServantPositionAgreement() const { return isFixedMyServantPositionAgreement; }
    bool IsServantNumRestriction() const { return isServantNumRestriction; }
    bool IsFixMultipleNpcRestriction() const { return isFixMultipleNpcRestriction; }
    bool IsFixMultipleNpc() const { return isFixMultipleNpc; }
    bool IsNpcEditablePos() const { return questRestrictionInfo && questRestrictionInfo->IsNpcEditablePos(); }
    bool IsEmptyConfigurable() const;
    std::string GetQuestRestrictionMessage() const;
    std::string GetUniqueSvtRestrictionMessage() const;
    std::string GetFixedSupportPositionRestrictionMessage() const;
    std::string GetFixedMyServantPositionRestrictionMessage() const;
    int32_t GetCorrectionIconId() const; // -1: none
    void CheckRestriction(const Ref<PartyListViewItem>& party, int32_t num);
    int64_t FatigureTime() const { return fatigureTime; } // until when it rests, -1: it doesn't
    bool IsFatigureRecover() const { return isFatigureRecover; }
    void ClearFatigure() { fatigureTime = -1; }

    // ---- pictures; a quest may prescribe one
    bool IsConvertOverwriteImage() const { return isConvertOverwriteImage; }
    int32_t GetCardImageLimitCount() const;
    int32_t GetDispImageLimitCount() const;
    int32_t GetCommandCardLimitCount() const;
    int32_t GetIconLimitCount() const;
    int32_t GetPortraitLimitCount() const;
    bool IsFixCostume() const { return prescribedPicture() >= 0; }
    bool IsModifyFixCostume() const; // another one than the player chose
    std::string CostumeName() const;
    std::string GetAssetName() const; // of its figure; empty for nobody

    // ---- changes; the party then runs CheckRestriction() for all its places
    void Set(const PartyOrganizationListViewItem& other);
    Ref<PartyOrganizationListViewItem> Clone() const;
    void Modify();                                    // reads the player's servant again
    void Modify(const PartyServantListViewItem& row); // who was picked; the equipment stays with the place
    void Set(const PartyServantListViewItem& row);    // the same for a place that had the support
    void Swap(PartyOrganizationListViewItem& other);
    void SwapEquip(PartyOrganizationListViewItem& other);
    void Empty();
    void ClearFollower() { followerInfo = nullptr; }
    bool CompMember(const PartyOrganizationListViewItem& other) const; // the same servant with the same equipment

private:
    void takeServant(int32_t svtId, int32_t limitCount);
    void takeRow(const PartyServantListViewItem& row);
    void collectOwnBonuses();
    BonusLines bonusLines(int32_t eventId) const; // added up; empty without any
    int32_t prescribedPicture() const;            // -1: none
    // The value of an own servant, of the support, or 0.
    template<class Own, class Support> auto ofMember(Own own, Support support) const;

    Setup setupInfo;
    Rules questRestrictionInfo;
    List<int64_t> equipIdList; // absent unless an own servant stands here
    Ref<UserServantEntity> equipUserServantEntity;
    Ref<ServantEntity> equipServantEntity;
    bool isEventUpVal = false;
    Ref<EventUpValInfo> eventUpValInfo;
    BonusLines eventUpValItemList;
    int32_t nameLimitCount = -1;
};
}
