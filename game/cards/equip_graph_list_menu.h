#pragma once
// Slides in to choose the equipment of a party's member. It tells what was chosen and changes no party.
#include "game/cards/card_choice_menu.h"
#include "game/cards/equip_graph_list_view_manager.h"

namespace game {
class EquipGraphListMenu : public CardChoiceMenu {
public:
    enum class ResultKind : int32_t { CANCEL, DECIDE };
    using Row = EquipGraphListViewItem;
    using CallbackFunc = std::function<void(ResultKind result, const Ref<Row>& item)>;

    Wired<EquipGraphListViewManager> servantEquipListViewManager;

    void Open(const Ref<PartyListViewItem>& partyItem, int32_t member, const Ref<EventUpValSetupInfo>& setupInfo,
              CallbackFunc callback);
    void OnClickDecide();
    COMPONENT(EquipGraphListMenu)

private:
    void choose(CardListViewItem& row) override;
    void cancel() override { tell(ResultKind::CANCEL, nullptr); }
    void tell(ResultKind result, const Ref<Row>& row);
    CallbackFunc callbackFunc;
};
}
