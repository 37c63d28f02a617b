#pragma once
// One of the player's servants as a row of the picker for one place of a party: whether it may go there, and how it
// sorts.
//
// The mark that the player sees is the stored one, turned over while the player's change waits to be sent.
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/party/party_list_view_item.h"
#include "game/ui/list/list_view_item.h"
#include "game/ui/list/list_view_sort.h"
#include "game/ui/parts/icon_label_info.h"
#include "game/userdata/user_servant.h"

namespace game {
class PartyServantListViewItem : public ListViewItem {
public:
    static constexpr int64_t PRIORITY_NORMAL = 0, PRIORITY_TOP = 10, PRIORITY_LOWEST = -10,
                             PRIORITY_LOWEST_HEROIN_LEAVE = -20;

    PartyServantListViewItem(int32_t index, const Ref<UserServantEntity>& servant, const PartyListViewItem& party,
                             int32_t num, bool isTutorial, const Ref<EventUpValSetupInfo>& setupInfo,
                             const Ref<QuestRestrictionInfo>& questRestrictionInfo);

    const Ref<UserServantEntity>& UserServant() const { return userServantEntity; }
    const Ref<ServantEntity>& Servant() const { return servantEntity; }
    int32_t SvtId() const { return userServantEntity->svtId; }
    int32_t ClassId() const { return servantEntity->classId; }
    int32_t RarityId() const { return rarityId; }
    int32_t FrameType() const { return frameType; }
    int32_t Cost() const { return servantEntity->cost; }
    int32_t EquipCost() const { return equipServantEntity ? equipServantEntity->cost : 0; }
    const List<int64_t>& GetEquipList() const { return equipIdList; } // absent outside the party

    bool IsBase() const { return isBase; }            // stands in the place that is being filled
    int32_t PartyIndex() const { return partyIndex; } // its place in the party, -1: none
    bool IsParty() const { return partyIndex >= 0; }
    bool IsSame() const { return isSame; } // another place has the same servant
    bool IsLeave() const { return isLeave; }
    bool IsRestricted() const { return commonRestrictionId >= 0; } // somebody in the party forbids it
    std::optional<std::string> GetRestrictionMessage() const;
    bool IsQuestRestriction() const { return isQuestRestriction; }
    bool IsUniqueSvtRestriction() const { return isUniqueSvtRestriction; }
    const Ref<QuestRestrictionInfo>& QuestRestriction() const { return questRestrictionInfo; }
    int64_t FatigureTime() const { return fatigureTime; } // until when it rests, -1: it doesn't
    bool IsFatigureRecover() const { return isFatigureRecover; }
    void ClearFatigure() { fatigureTime = -1; }

    bool IsLock() const { return isLock; }
    bool IsChoice() const { return isChoice; }
    bool IsSwapLock() const { return isSwapLock; }
    bool IsSwapChoice() const { return isSwapChoice; }
    bool IsDispLock() const { return isLock != isSwapLock; }
    bool IsDispChoice() const { return isChoice != isSwapChoice; }
    bool SwapLock() { return isSwapLock = !isSwapLock; }
    bool SwapChoice() { return isSwapChoice = !isSwapChoice; }

    const IconLabelInfo& IconInfo1() const { return iconLabelInfo1; } // what the list is sorted by
    const IconLabelInfo& IconInfo2() const { return iconLabelInfo2; } // the level
    const IconLabelInfo& IconInfo3() const { return iconLabelInfo3; } // the cost

    // The player's row as it is now.
    void ModifyItem(const Ref<UserServantEntity>& servant);
    void ModifyLockItem();
    void ModifyChoiceItem();

    bool SetSortValue(ListViewSort& sort) override;
    bool IsMatchFilter(ListViewSort& sort) override;

private:
    void findInParty(const PartyListViewItem& party, int32_t num);
    void takeEquip(const List<int64_t>& equipIds);
    void checkQuest(const PartyListViewItem& party, int32_t num);
    bool hasWantedBonus(const ListViewSort& sort);
    void setGroupKeys(const ListViewSort& sort);
    void setSecondaryKeys();
    void setKeyOfKind(const ListViewSort& sort);
    int64_t amount(const ListViewSort& sort);
    int64_t collectionKey() const;

    Ref<UserServantEntity> userServantEntity;
    Ref<ServantEntity> servantEntity;
    Ref<EventUpValSetupInfo> setupInfo;
    Ref<QuestRestrictionInfo> questRestrictionInfo;
    bool isTutorial;
    int32_t rarityId = 0, frameType = 0, friendship = 0, friendshipMax = 0, partyIndex = -1, priority = 0;
    int32_t commonRestrictionId = -1;
    bool isBase = false, isSame = false, isLeave = false, isLock = false, isChoice = false, isSwapLock = false,
         isSwapChoice = false, isQuestRestriction = false, isUniqueSvtRestriction = false, isFatigureRecover = false;
    int64_t fatigureTime = -1, amountSortValue = -1;
    ListViewSort::BonusFilterKind bonusKind = ListViewSort::BonusFilterKind::ALL; // for which isEventUpVal holds
    int32_t bonusKindId = 0;
    bool isEventUpVal = false;
    IconLabelInfo iconLabelInfo1, iconLabelInfo2, iconLabelInfo3;
    List<int64_t> equipIdList;
    Ref<UserServantEntity> equipUserServantEntity;
    Ref<ServantEntity> equipServantEntity;
};
}
