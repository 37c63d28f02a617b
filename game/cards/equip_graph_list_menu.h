#pragma once
// Slides in to choose the equipment of a party's member, and to lock or mark many pieces at once.
//
// It tells what was chosen and changes no party. Marks are sent together, when the player leaves their tab or the menu.
#include "game/cards/card_mark_tabs.h"
#include "game/cards/equip_graph_list_view_manager.h"
#include "game/ui/common/base_menu.h"

namespace game {
class TitleInfoControl;

class EquipGraphListMenu : public BaseMenu {
public:
    enum class ResultKind : int32_t { CANCEL, DECIDE };
    using Row = EquipGraphListViewItem;
    using CallbackFunc = std::function<void(ResultKind result, const Ref<Row>& item)>;

    Wired<EquipGraphListViewManager> servantEquipListViewManager;
    Wired<CardMarkTabs> markTabs;
    Wired<TitleInfoControl> titleInfo;

    void Open(const Ref<PartyListViewItem>& partyItem, int32_t member, const Ref<EventUpValSetupInfo>& setupInfo,
              CallbackFunc callback);
    void Close(Callback callback = nullptr);
    void OnClickDecide();
    void OnClickCancel();
    void wake() override;
    COMPONENT(EquipGraphListMenu)

private:
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE, SHOW_STATUS };
    void set(State next); // the list takes taps in INPUT
    void choose(Row& row);
    void showStatusOf(const CardListViewItem& row);
    void finish(ResultKind result, const Ref<Row>& row);

    State state = State::INIT;
    CallbackFunc callbackFunc;
};
}
