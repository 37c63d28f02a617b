#pragma once
// Slides in to choose the equipment of a party's member, and to lock or mark many pieces at once.
//
// It tells what was chosen and changes no party. Marks are sent together, when the player leaves their tab or the menu.
#include "game/cards/equip_graph_list_view_manager.h"
#include "game/ui/common/base_menu.h"

namespace game {
class TitleInfoControl;

class EquipGraphListMenu : public BaseMenu {
public:
    enum class ModeKind : int32_t { STATUS, LOCK, CHOICE, SUM };
    enum class ResultKind : int32_t { CANCEL, DECIDE };
    using Row = EquipGraphListViewItem;
    using CallbackFunc = std::function<void(ResultKind result, const Ref<Row>& item)>;

    Wired<EquipGraphListViewManager> servantEquipListViewManager;
    Wired<UICommonButton> statusTabButton, lockTabButton, choiceTabButton, scaleChangeTabButton;
    Wired<Label> explanationLabel;
    Wired<TitleInfoControl> titleInfo;

    void Open(const Ref<PartyListViewItem>& partyItem, int32_t member, const Ref<EventUpValSetupInfo>& setupInfo,
              CallbackFunc callback);
    void Close(Callback callback = nullptr);
    ModeKind GetModeKind() const { return modeKind; }
    void OnClickDecide();
    void OnClickCancel();
    void OnClickTabStatus() { changeTab(ModeKind::STATUS); }
    void OnClickTabLock() { changeTab(ModeKind::LOCK); }
    void OnClickTabChoice() { changeTab(ModeKind::CHOICE); }
    void OnClickScaleChange();
    COMPONENT(EquipGraphListMenu)

private:
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE, SHOW_STATUS };
    void set(State next); // the list takes taps in INPUT
    void changeTab(ModeKind mode);
    void SetTabKind(ModeKind mode);
    void StatusRequest(Callback then);
    void OnSelectServantEquip(EquipGraphListViewManager::ResultKind kind, const Ref<Row>& row);
    void showStatusOf(const Row& row);
    void finish(ResultKind result, const Ref<Row>& row);

    ModeKind modeKind = ModeKind::STATUS;
    State state = State::INIT;
    CallbackFunc callbackFunc;
};
}
