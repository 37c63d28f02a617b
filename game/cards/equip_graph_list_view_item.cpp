/*
 * Records who wears a piece of equipment now, so that the question before taking it away can name
 * that servant, its class and its rarity.
 */
#include "game/cards/equip_graph_list_view_item.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/party/party_list_view_item.h"

namespace game {
EquipGraphListViewItem::EquipGraphListViewItem(int32_t index, const Ref<UserServantEntity>& card,
                                               int64_t targetSvtEquipId, const PartyListViewItem& party)
    : EquipChoiceItem(index, card, party.GetWeareMember(card->id), targetSvtEquipId == card->id) {
    // A piece that isn't in use keeps class 0, rarity 0 and an empty name.
    if (!IsUse()) return;
    auto& wearer = *party.GetMember(WearerPlace());
    wearerServantName = wearer.ServantName();
    weareClassId = wearer.ClassId();
    weareRarity = wearer.UserServant() ? wearer.UserServant()->getRarity() : 0;
}
std::string EquipGraphListViewItem::WeareServantClassName() const {
    // Class 0 skips the lookup; that and an id without an entry both give the unknown name.
    auto kind = weareClassId > 0 ? table<ServantClassMaster>().getEntityFromId(weareClassId) : nullptr;
    return kind ? kind->name : LocalizationManager::GetUnknownName();
}
}
