#pragma once
// Slides in with all cards of the player: he looks at one, or locks and marks many.
//
// It reports once why it is to be left; leaving is its owner's business. Marks that wait are sent before the report.
#include "game/cards/card_mark_tabs.h"
#include "game/cards/servant_list_view_manager.h"
#include "game/ui/common/base_menu.h"

namespace game {
class CharaGraphListMenu : public BaseMenu {
public:
    enum class TabKind : int32_t { SERVANT, SERVANT_EQUIP, COMMAND_CODE, SUM };
    enum class ResultKind : int32_t { CANCEL, DECIDE, SERVANT_QUEST };
    using CallbackFunc = std::function<void(ResultKind result)>;

    Wired<ServantListViewManager> servantListViewManager;
    Wired<CardMarkTabs> markTabs;
    Wired<UICommonButton> servantTabButton, servantEquipTabButton, commandCodeTabButton;

    void Init(); // as before the first opening, whatever it was doing
    void Open(CallbackFunc callback);
    void OnClickBack(); // for the header. While something else is under way it does nothing.
    void OnClickTabServant() { changeTab(TabKind::SERVANT); }
    void OnClickTabServantEquip() { changeTab(TabKind::SERVANT_EQUIP); }
    void OnClickTabCommandCode() { changeTab(TabKind::COMMAND_CODE); }
    COMPONENT(CharaGraphListMenu)

private:
    enum class State : int32_t { INIT, OPEN, INPUT, SHOW_STATUS, LEAVE };
    void set(State next); // the cards take touches in INPUT
    void changeTab(TabKind tab);
    void showTab(TabKind tab);
    void showStatusOf(CardListViewItem& row);
    void EndShowStatus(bool isModify, bool isIndividualityChanged, int32_t questId);
    void leave(ResultKind result);

    State state = State::INIT;
    TabKind tabKind = TabKind::SERVANT;
    CallbackFunc callbackFunc;
};
}
