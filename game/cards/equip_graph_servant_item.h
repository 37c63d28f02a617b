/*
 * Pairs a member of a party with a trial piece of equipment, which can be exchanged without
 * writing to the member. The item holds the records and answers for costs and names; the draw
 * component reads it and has no field to keep it in.
 */
#pragma once
// Above the picker for equipment: the member that is being equipped, and what it would wear.
#include "game/cards/equip_choice.h"

namespace game {
class PartyOrganizationListViewItem;
struct ServantEntity;

class EquipGraphServantItem : public Record {
public:
    explicit EquipGraphServantItem(const Ref<PartyOrganizationListViewItem>& baseItem);
    void SetEquipTarget(int64_t equipUserSvtId); // 0: nothing
    const Ref<PartyOrganizationListViewItem>& Member() const { return baseItem; }
    const Ref<UserServantEntity>& UserServant() const { return userServantEntity; }
    const Ref<UserServantEntity>& EquipUserServant() const { return equipUserSvtEntity; }
    // 0 stands for no piece, the same value that SetEquipTarget takes to clear it.
    int64_t EquipUserSvtId() const { return equipUserSvtEntity ? equipUserSvtEntity->id : 0; }
    bool IsEquip() const { return bool(equipUserSvtEntity); }
    int32_t Cost() const;
    int32_t EquipCost() const;
    std::string NameText() const;
    std::string ClassName() const;

private:
    Ref<PartyOrganizationListViewItem> baseItem;
    Ref<UserServantEntity> userServantEntity, equipUserSvtEntity;
    // Goes with equipUserSvtEntity and is null whenever that is; the cost comes from here.
    Ref<ServantEntity> equipServantEntity;
};

class EquipGraphServantItemDraw : public EquipPreview {
public:
    Wired<UIIconLabel> costIconLabel, differCostIconLabel;
    void SetItem(const EquipGraphServantItem& item);
    COMPONENT(EquipGraphServantItemDraw)
};
}
