/*
 * Holds the member being equipped and the piece it would wear, and puts both on the preview.
 * SetEquipTarget is where the piece changes; the costs are worked out from it on demand, so
 * SetItem must run again after a change for the view to follow.
 */
#include "game/cards/equip_graph_servant_item.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/party/party_organization_list_view_item.h"
#include "game/ui/parts/ui_icon_label.h"

namespace game {
FIELDS(EquipGraphServantItemDraw, costIconLabel, differCostIconLabel)

EquipGraphServantItem::EquipGraphServantItem(const Ref<PartyOrganizationListViewItem>& member)
    : baseItem(member),
      userServantEntity(member->UserServant()) {
    SetEquipTarget(member->EquipUserSvtId());
}
void EquipGraphServantItem::SetEquipTarget(int64_t id) {
    // Both records are replaced together: id 0 clears the master record too, so EquipCost() falls
    // to 0.
    equipUserSvtEntity = id > 0 ? table<UserServantMaster>().getEntityFromId(id) : nullptr;
    equipServantEntity =
        equipUserSvtEntity ? table<ServantMaster>().getEntityFromId(equipUserSvtEntity->svtId) : nullptr;
}
int32_t EquipGraphServantItem::Cost() const { return baseItem->MainCost(); }
int32_t EquipGraphServantItem::EquipCost() const { return equipServantEntity ? equipServantEntity->cost : 0; }
std::string EquipGraphServantItem::NameText() const { return baseItem->ServantName(); }
std::string EquipGraphServantItem::ClassName() const {
    auto kind = table<ServantClassMaster>().getEntityFromId(baseItem->ClassId());
    return kind ? kind->name : LocalizationManager::GetUnknownName();
}

void EquipGraphServantItemDraw::SetItem(const EquipGraphServantItem& item) {
    show(item.UserServant(), item.EquipUserServant(), item.Member()->QuestRestriction());
    // A member of cost 12 with equipment of cost 5 shows 17 here and 5 as the difference.
    costIconLabel->Set(IconKind::COST, item.Cost() + item.EquipCost());
    differCostIconLabel->Set(IconKind::DIFFER_COST, item.EquipCost());
}
}
