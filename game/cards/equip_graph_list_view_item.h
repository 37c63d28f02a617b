#pragma once
// One of the player's pieces of equipment in the picker for a party's member.
#include "game/cards/card_list_view_item.h"

namespace game {
class PartyListViewItem;

class EquipGraphListViewItem : public CardListViewItem {
public:
    EquipGraphListViewItem(int32_t index, const Ref<UserServantEntity>& card, int64_t targetSvtEquipId,
                           const PartyListViewItem& party);

    bool IsBase() const override { return isBase; } // the choice now
    void IsBase(bool on) { isBase = on; }
    bool IsOldBase() const { return isOldBase; }         // what the member wore before
    int32_t WeareMember() const { return wearerMember; } // of the party, -1: nobody
    bool IsWeareMember(int32_t member) const { return IsUse() && wearerMember != member; }
    int32_t GetWeareMemberCost() const { return IsUse() ? Cost() : 0; }
    const std::string& WeareServantName() const { return wearerServantName; }
    std::string WeareServantClassName() const;
    int32_t WeareServantRarity() const { return weareRarity; }

    CardNotice Notice() const override; // somebody else wears it
    IconLabelInfo IconInfo3() const override { return {IconKind::COST, Cost()}; }

protected:
    bool isAlwaysListed() const override { return isBase || isOldBase; }
    void setGroup(const ListViewSort& sort) override;

private:
    int32_t wearerMember = -1, weareClassId = 0, weareRarity = 0;
    bool isOldBase = false, isBase = false;
    std::string wearerServantName;
};
}
