#pragma once
// Slides in with the player's two boxes: he moves cards from one to the other, locks and marks them.
//
// It reports once why it is to be left; leaving is its owner's business. Marks that wait are sent before the report.
#include "game/cards/card_mark_tabs.h"
#include "game/cards/warehouse_list_view_manager.h"
#include "game/ui/common/base_menu.h"

namespace game {
class WarehouseConfirmMenu;

class WarehouseListMenu : public BaseMenu {
public:
    using TabKind = WarehouseListViewManager::Kind; // by box and kind of card
    enum class ResultKind : int32_t { CANCEL, MODIFY, SERVANT_QUEST };
    using CallbackFunc = std::function<void(ResultKind result)>;

    Wired<WarehouseListViewManager> baseListViewManager;
    Wired<CardMarkTabs> markTabs;
    Wired<WarehouseConfirmMenu> warehouseConfirmMenu;
    Wired<UICommonButton> servantTabButton, servantEquipTabButton, putInTabButton, putOutTabButton, allReleaseButton,
        decideButton;
    Wired<Sprite> sendTitleSprite; // whose free places are told: those of the other box
    Wired<Label> sendDataLabel, selectDoneLabel;

    void Init(); // as before the first opening, whatever it was doing
    void Open(TabKind tab, const Ref<EventUpValSetupInfo>& setupInfo, CallbackFunc callback);
    void OnClickBack(); // for the header. While something else is under way it does nothing.
    void OnClickTabServant() { changeTab(false, isStorage()); }
    void OnClickTabServantEquip() { changeTab(true, isStorage()); }
    void OnClickTabPutIn() { changeTab(isEquip(), false); }
    void OnClickTabPutOut() { changeTab(isEquip(), true); }
    void OnClickReleaseAll();
    void OnClickDecide();
    COMPONENT(WarehouseListMenu)

private:
    enum class State : int32_t { INIT, OPEN, INPUT, SERVANT_STATUS, MOVE, LEAVE };
    bool isStorage() const { return WarehouseListViewManager::isStorage(tabKind); }
    bool isEquip() const { return WarehouseListViewManager::isEquip(tabKind); }
    void set(State next); // the cards take touches in INPUT
    void changeTab(bool isEquip, bool isStorage);
    void showTab(TabKind tab);
    void RefrashListDisp();
    void requestMove();
    void tell(int32_t firstKind, std::function<void(bool)> answered, int32_t param1 = 0, int32_t param2 = 0);
    void showStatusOf(CardListViewItem& row);
    void leave(ResultKind result);

    State state = State::INIT;
    TabKind tabKind = TabKind::SERVANT;
    Ref<EventUpValSetupInfo> setupInfo;
    CallbackFunc callbackFunc;
    bool isModify = false;
};
}
