#pragma once
// One of the player's pieces of equipment in the picker for a party's member.
#include "game/cards/equip_choice.h"

namespace game {
class PartyListViewItem;

class EquipGraphListViewItem : public EquipChoiceItem {
public:
    EquipGraphListViewItem(int32_t index, const Ref<UserServantEntity>& card, int64_t targetSvtEquipId,
                           const PartyListViewItem& party);

    bool IsWeareMember(int32_t member) const { return IsUse() && WearerPlace() != member; }
    int32_t GetWeareMemberCost() const { return IsUse() ? Cost() : 0; }
    const std::string& WeareServantName() const { return wearerServantName; }
    std::string WeareServantClassName() const;
    int32_t WeareServantRarity() const { return weareRarity; }
    IconLabelInfo IconInfo3() const override { return {IconKind::COST, Cost()}; }

protected:
    bool hasWantedBonus(const ListViewSort& sort) override { // or his own until now, to compare with
        return isOldBase || EquipChoiceItem::hasWantedBonus(sort);
    }

private:
    int32_t weareClassId = 0, weareRarity = 0;
    std::string wearerServantName;
};
}
