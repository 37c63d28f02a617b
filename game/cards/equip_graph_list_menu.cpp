/*
 * Carries one choice of equipment from opening to answer. Open has the list build its rows and
 * slides the menu in; choose passes a tapped row to the list, which keeps the choice;
 * OnClickDecide reads it back and reports it. Deciding and cancelling both answer through tell.
 * Taps are switched off while a choice is being settled and once the player has decided.
 */
#include "game/cards/equip_graph_list_menu.h"
#include "engine/view/pointer.h"
#include "game/boot/management_manager.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/party/party_list_view_item.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(EquipGraphListMenu, servantEquipListViewManager)
CALLABLE(EquipGraphListMenu, OnClickDecide)

void EquipGraphListMenu::Open(const Ref<PartyListViewItem>& party, int32_t member,
                              const Ref<EventUpValSetupInfo>& setup, CallbackFunc callback) {
    callbackFunc = std::move(callback);
    if (!begin()) return;
    try {
        servantEquipListViewManager->CreateList(party, member, setup);
    } catch (const std::exception&) { // rows that don't fit the master data: only a new start brings them in line
        CommonUI::Instance()->OpenErrorDialog("", text("GENERIC_ERROR_MESSAGE"),
                                              [](bool) { ManagementManager::reboot(); });
        return;
    }
    slideIn(*servantEquipListViewManager, TitleInfoControl::TitleKind::FORM_SVT_EQUIP_SELECT);
}
void EquipGraphListMenu::choose(CardListViewItem& row) {
    takeTaps(false);                                                      // there may be a question first
    if (auto cell = row.ViewObject()) Pointer::isNew(cell->gameObject()); // a double tap doesn't let go of it again
    // The cast holds because CreateList adds rows of type Row. The list calls back after either
    // answer to its question, so taps come on again even when the player refuses.
    servantEquipListViewManager->SelectEquip(static_cast<Row*>(&row), [this] { takeTaps(true); });
}

// ---- the end
void EquipGraphListMenu::tell(ResultKind result, const Ref<Row>& row) {
    // The callback leaves the field before it runs: a second answer finds none, and a callback
    // that opens the menu again doesn't lose the new one.
    if (auto once = std::exchange(callbackFunc, nullptr)) once(result, row);
}
void EquipGraphListMenu::OnClickDecide() {
    if (!takesTaps()) return;
    takeTaps(false);
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    auto row = servantEquipListViewManager->GetSelectItem<Row>();
    auto decide = [this, row] { finish([this, row] { tell(ResultKind::DECIDE, row); }); };
    auto info = servantEquipListViewManager->GetServantItemInfo();
    // Without a chosen row there is no servant here, so leaving the place empty is decided without
    // the warning.
    auto servant = row && info ? info->UserServant() : nullptr;
    auto guest = servant && servant->IsEventJoin() && !servant->IsNoPeriod() ? servant->getEventServant() : nullptr;
    if (!guest) return decide();
    // A servant that leaves with its event: the player shall know until when the equipment helps.
    CommonUI::Instance()->OpenNotificationDialog(
        text("EQUIP_GRAPH_EVENT_SERVANT_WARNING_TITLE"),
        LocalizationManager::Format("EQUIP_GRAPH_EVENT_SERVANT_WARNING_MESSAGE", guest->getEndTimeStr()),
        Callback(whileAlive(decide)), {.canMaskTouchClose = true});
}
}
