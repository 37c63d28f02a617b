#pragma once
// One of the player's servants as a row of the picker for one place of a party: whether it may go there, and why not.
#include "game/cards/card_list_view_item.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/party/party_list_view_item.h"

namespace game {
class PartyServantListViewItem : public CardListViewItem {
public:
    PartyServantListViewItem(int32_t index, const Ref<UserServantEntity>& servant, const PartyListViewItem& party,
                             int32_t num, bool isTutorial, const Ref<QuestRestrictionInfo>& questRestrictionInfo);

    int32_t RarityId() const { return Rarity(); }
    int32_t FrameType() const { return UserServant()->getFrameType(); }
    int32_t EquipCost() const;
    const List<int64_t>& GetEquipList() const override { return equipIdList; } // absent outside the party

    bool IsBase() const override { return isBase; } // stands in the place that is being filled
    bool IsSame() const { return isSame; }          // another place has the same servant
    bool IsLeave() const { return UserServant()->IsLeave(); }
    bool IsRestricted() const { return commonRestrictionId >= 0; } // somebody in the party forbids it
    std::optional<std::string> GetRestrictionMessage() const;
    bool IsQuestRestriction() const;
    bool IsUniqueSvtRestriction() const { return isUniqueSvtRestriction; }
    const Ref<QuestRestrictionInfo>& QuestRestriction() const override { return questRestrictionInfo; }
    int64_t FatigureTime() const; // until when it rests, -1: it doesn't
    bool IsFatigureRecover() const { return isFatigureRecover; }
    bool IsCanNotSelect() const override;

    CardNotice Notice() const override;
    IconLabelInfo IconInfo3() const override { return {IconKind::COST, Cost(), 0, EquipCost()}; }

protected:
    void setGroup(const ListViewSort& sort) override;
    Key keyOf(ListViewSort& sort) override;
    Ref<UserServantEntity> worn() const override { return equipUserServantEntity; }

private:
    void findInParty(const PartyListViewItem& party, int32_t num);
    void checkQuest(const PartyListViewItem& party, int32_t num);
    bool isTiring() const { return questRestrictionInfo && questRestrictionInfo->IsFatigure(); }

    Ref<QuestRestrictionInfo> questRestrictionInfo;
    bool isTutorial, isBase = false, isSame = false, isClosedToHim = false, isUniqueSvtRestriction = false,
                     isFatigureRecover = false;
    int32_t commonRestrictionId = -1;
    int64_t fatigureTime = -1;
    List<int64_t> equipIdList;
    Ref<UserServantEntity> equipUserServantEntity;
};
}
