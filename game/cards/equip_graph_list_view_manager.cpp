/*
 * Keeps the choice of one piece and the party cost that follows from it. CreateList fills the rows
 * and splits the cost into the member's equipment and baseCost, the rest. SelectEquip asks where
 * needed and hands over to choose, which changes baseCost, the row, the preview and the label
 * together, so that TotalCost stays the sum of both parts.
 */
#include "game/cards/equip_graph_list_view_manager.h"
#include "game/common/kinds/rarity.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/party/party_list_view_item.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(EquipGraphListViewManager, infoData2Label, servantItemDraw)

void EquipGraphListViewManager::CreateList(const Ref<PartyListViewItem>& party, int32_t member,
                                           const Ref<EventUpValSetupInfo>& events) {
    beginEquip(SORT_SAVE_KEY, events);
    setup.isBaseFirst = true;
    memberIndex = member;
    servantItemInfo = nullptr;
    auto& place = party->GetMember(member);
    // Returns before a row is added; GetServantItemInfo() is null then, so callers have to check
    // it.
    if (!place || place->IsFollower()) return; // a support keeps what it wears
    servantItemInfo = make<EquipGraphServantItem>(place);
    servantItemDraw->SetItem(*servantItemInfo);
    maxCost = party->MaxCost();
    // With a party cost of 100 and worn equipment of cost 9, baseCost is 91 and TotalCost() gives
    // 100 again.
    baseCost = party->Cost() - servantItemInfo->EquipCost();
    for (auto& card : table<UserServantMaster>().getServantEquipList())
        add<Row>(card, servantItemInfo->EquipUserSvtId(), *party);
    finishEquip();
    showCost();
}
void EquipGraphListViewManager::showCost() {
    int32_t total = TotalCost();
    infoData2Label->text(LocalizationManager::Format(maxCost < total ? "SUM_OVER_INFO" : "SUM_INFO", total, maxCost));
}
// ---- choosing
void EquipGraphListViewManager::choose(const Ref<EquipGraphListViewItem>& item) {
    // The old choice has to be read before setChoice replaces it. Going on from baseCost 91: a
    // piece of cost 5 worn by another member lowers it to 86, and the total is 86 + 5 = 91, as the
    // piece only changes places. Taking it back restores 91, with nothing added.
    if (auto before = GetSelectItem<Row>(); before && before->IsWeareMember(memberIndex))
        baseCost += before->GetWeareMemberCost();                                         // it stays with its wearer
    if (item && item->IsWeareMember(memberIndex)) baseCost -= item->GetWeareMemberCost(); // it leaves him
    setChoice(item);
    servantItemInfo->SetEquipTarget(item ? item->UserServant()->id : 0);
    servantItemDraw->SetItem(*servantItemInfo);
    showCost();
}
void EquipGraphListViewManager::SelectEquip(const Ref<EquipGraphListViewItem>& item, std::function<void()> callback) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // A tap on the chosen row takes the choice back; a piece that is free or the member's own
    // needs no question.
    if (item->IsBase() || !item->IsWeareMember(memberIndex)) {
        choose(item->IsBase() ? nullptr : item);
        return callback();
    }
    auto question = LocalizationManager::Format("EQUIP_GRAPH_USE_WARNING_MESSAGE", servantItemInfo->NameText(),
                                                item->WeareServantName(), servantItemInfo->ClassName(),
                                                item->WeareServantClassName(),
                                                Rarity::getRarityType(servantItemInfo->Member()->RarityId()),
                                                Rarity::getRarityType(item->WeareServantRarity()));
    CommonUI::Instance()->OpenConfirmDialog(text("EQUIP_GRAPH_USE_WARNING_TITLE"), question,
                                            whileAlive([this, item, callback](bool isAgreed) {
                                                CommonUI::Instance()->CloseConfirmDialog();
                                                if (isAgreed) choose(item);
                                                // Runs after a refusal too, since the menu waits for
                                                // it to let taps through again.
                                                callback();
                                            }),
                                            {.fontSize = BalanceConfig::DefaultFontSize});
}
}
