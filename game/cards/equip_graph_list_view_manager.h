#pragma once
// The player's equipment, from which one piece is chosen for a member of a party. It shows what the party would cost,
// and refuses nothing: the party itself says whether it may start.
#include "game/cards/equip_graph_list_view_item.h"
#include "game/cards/equip_graph_servant_item.h"

namespace game {
class PartyListViewItem;

class EquipGraphListViewManager : public EquipChoiceListViewManager {
public:
    using Row = EquipGraphListViewItem;
    static constexpr const char* SORT_SAVE_KEY = "EquipGraph";

    Wired<Label> infoData2Label;
    Wired<EquipGraphServantItemDraw> servantItemDraw;

    void CreateList(const Ref<PartyListViewItem>& partyItem, int32_t member, const Ref<EventUpValSetupInfo>& setupInfo);
    const Ref<EquipGraphServantItem>& GetServantItemInfo() const { return servantItemInfo; }
    int32_t TotalCost() const { return baseCost + (servantItemInfo ? servantItemInfo->EquipCost() : 0); }
    // Chooses a row, or takes the choice back. What somebody else wears is asked for first.
    void SelectEquip(const Ref<Row>& item, std::function<void()> callback);
    COMPONENT(EquipGraphListViewManager)

private:
    void choose(const Ref<Row>& item); // or nothing
    void showCost();

    Ref<EquipGraphServantItem> servantItemInfo;
    int32_t memberIndex = 0, baseCost = 0, maxCost = 0;
};
}
