/*
 * Declares a list dialog and the boards that fill it. The dialog copies a board from its template
 * for each item, and the board keeps a pointer back to ask whether the list still takes touches.
 * Choices travel from the board to the dialog by callback, and from there to whoever opened it.
 */
#pragma once
// Lets the player choose one of several items to spend. The dialog stays until whoever opened it closes it.
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/parts/item_icon.h"

namespace game {
// The board points to the dialog, whose class comes after it because its template needs the
// complete board.
class EventItemSelectDlgComponent;
struct ItemEntity;

class EventItemBoardComponent : public BaseMonoBehaviour { // one item
public:
    // Also the least that the player must hold: with 1, a count of 0 masks the board.
    static constexpr int32_t SPEND_ITEM_NUM = 1;
    static constexpr float CONFIRM_DIALOG_POS_Y = 12;
    using CallbackFunc = std::function<void(const Ref<ItemEntity>&, int32_t)>; // with the number to spend
    Wired<ItemIconComponent> itemIconInfo;
    Wired<Label> itemNameLb, itemDetailLb, currentInfoLb, currentNumLb, spendInfoLb, spendNumLb;
    Ptr<Sprite> bgImg;
    Ptr<GameObject> cmdSpellBg, cmdSpellIcon, maskImg; // the mask: the player has none

    void SetItemBoardInfo(const Ref<ItemEntity>& item, CallbackFunc callback, EventItemSelectDlgComponent* dlg);
    bool isSelectable() const { return isEnableSelect; }
    void OnClickItem();
    COMPONENT(EventItemBoardComponent)

private:
    void SpendItemDlg(bool isDecided);
    bool isEnableSelect = false;
    int32_t spendItemNum = SPEND_ITEM_NUM;
    Ref<ItemEntity> itemEntity;
    // Null until SetItemBoardInfo has run; clicks do nothing till then.
    Ptr<EventItemSelectDlgComponent> dialog;
    CallbackFunc onCloseDialogFunc;
};

class EventItemSelectDlgComponent : public BaseDialog {
public:
    // A title without a detail line sits 13 units lower, at 220 instead of 233.
    static constexpr Vec3 TITLE_POS_DEFAULT{0, 233, 0}, TITLE_POS_NONE_DETAIL{0, 220, 0};
    using CallbackFunc = EventItemBoardComponent::CallbackFunc;
    using Items = List<Ref<ItemEntity>>;
    Wired<Label> titleLabel, titleDetailLabel;
    Template<EventItemBoardComponent> itemListObj;
    Wired<Grid> itemListInfoGrid;

    void OpenDlg(const Items& items, const std::string& title, const std::string& detail, Callback opened,
                 CallbackFunc selected, Callback closeRequested, bool canMaskTouchClose);
    void Close(Callback callback = {});
    void SelectItem(const Ref<ItemEntity>& item, int32_t num);
    void OnClickClose();
    bool isListTouchable() const { return !isClosed; }
    void Init();
    COMPONENT(EventItemSelectDlgComponent)

private:
    void ClearInfoGrid();
    // Set as Close begins and cleared by OpenDlg; a click in between does nothing.
    bool isClosed = false;
    CallbackFunc onSelectItemFunc; // both once
    Callback onCloseDialogFunc;
};
}
