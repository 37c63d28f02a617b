#include "game/cards/equip_graph_list_view_item.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/party/party_list_view_item.h"

namespace game {
EquipGraphListViewItem::EquipGraphListViewItem(int32_t index, const Ref<UserServantEntity>& card,
                                               int64_t targetSvtEquipId, const PartyListViewItem& party)
    : CardListViewItem(index, card),
      wearerMember(party.GetWeareMember(card->id)),
      isOldBase(targetSvtEquipId == card->id),
      isBase(isOldBase) {
    isUse = wearerMember >= 0;
    if (!isUse) return;
    auto& wearer = *party.GetMember(wearerMember);
    wearerServantName = wearer.ServantName();
    weareClassId = wearer.ClassId();
    weareRarity = wearer.UserServant() ? wearer.UserServant()->getRarity() : 0;
}
std::string EquipGraphListViewItem::WeareServantClassName() const {
    auto kind = weareClassId > 0 ? table<ServantClassMaster>().getEntityFromId(weareClassId) : nullptr;
    return kind ? kind->name : LocalizationManager::GetUnknownName();
}
CardNotice EquipGraphListViewItem::Notice() const {
    if (!IsUse() || isBase || isOldBase) return {};
    return {CardNotice::Kind::REFUSED, text("EQUIP_GRAPH_USE")};
}
void EquipGraphListViewItem::setGroup(const ListViewSort& sort) {
    if (isOldBase) sortValue0 = 2;
    CardListViewItem::setGroup(sort);
}
}
