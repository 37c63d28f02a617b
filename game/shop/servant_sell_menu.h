#pragma once
// The screen on which cards are sold, in the shop: three kinds of them, from which the player picks many, and the whole
// way from his decision to what it brought.
//
//     servantSellMenu->onSold = [this] { RefreshInfo(); };
//     servantSellMenu->Open(ServantSellMenu::Kind::SERVANT, [this] { … });
//     if (servantSellMenu->IsInput()) servantSellMenu->Close([this] { … }); // marks that wait are sent first
#include "engine/core/task.h"
#include "game/cards/card_mark_tabs.h"
#include "game/shop/servant_sell_confirm_menu.h"
#include "game/ui/common/base_menu.h"

namespace game {
class ServantCheckEquipDialog;

class ServantSellMenu : public BaseMenu {
public:
    using Kind = ServantOperationManager::Kind;
    Wired<ServantOperationManager> servantOperationManager;
    Wired<CardMarkTabs> markTabs;
    Wired<UICommonButton> servantTabButton, servantEquipTabButton, commandCodeTabButton;
    Wired<ServantCheckEquipDialog> servantCheckEquipDialog;
    Wired<ServantSellConfirmMenu> servantSellConfirmMenu;
    std::function<void()> onSold;  // what the player owns has changed
    std::function<void()> onAsked; // the windows of a sale are closed, whatever came of it

    void Init(); // as before the first opening, whatever it was doing
    void Open(Kind tab, Callback opened);
    void Close(Callback closed);
    bool IsInput() const { return state == State::INPUT && !markTabs->IsSending(); } // nothing is under way
    void OnClickTabServant() { changeTab(Kind::SERVANT); }
    void OnClickTabServantEquip() { changeTab(Kind::SERVANT_EQUIP); }
    void OnClickTabCommandCode() { changeTab(Kind::COMMAND_CODE); }
    void OnClickReleaseAll();
    void OnClickDecide();
    COMPONENT(ServantSellMenu)

private:
    using Cards = ServantOperationManager::Cards;
    using Page = ServantSellConfirmMenu::Kind;
    enum class State : int32_t { INIT, OPEN, INPUT, SHOW_STATUS, SELL, CLOSE };
    void set(State next); // the cards take touches in INPUT
    void changeTab(Kind tab);
    void showTab(Kind tab);
    void showStatusOf(CardListViewItem& row);
    Task serve();
    Task sell(Cards cards);
    Task checkWorn(Cards cards);
    Task checkLimits(Cards cards);
    State state = State::INIT;
    Kind tabKind = Kind::SERVANT;
    bool isAgreed = false; // by the checks of a sale
};
}
