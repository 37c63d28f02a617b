/*
 * Fills a dialog with one board per item and passes the player's choice on after a confirmation. A
 * click on a board opens the confirm dialog; once that has closed, the board calls SelectItem,
 * which hands the item and the number to the caller's callback. Both levels give their callback
 * away as they use it, so one opening yields at most one choice. Neither a choice nor a click on
 * the close button closes the dialog: the caller does so with Close, which also empties the grid.
 */
#include "game/header/event_item_select_dlg.h"
#include "engine/view/scroll_view.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(EventItemBoardComponent, itemIconInfo, itemNameLb, itemDetailLb, currentInfoLb, currentNumLb, spendInfoLb,
       spendNumLb, bgImg, cmdSpellBg, cmdSpellIcon, maskImg)
CALLABLE(EventItemBoardComponent, OnClickItem)
FIELDS(EventItemSelectDlgComponent, titleLabel, titleDetailLabel, itemListObj, itemListInfoGrid)
CALLABLE(EventItemSelectDlgComponent, OnClickClose)

// ---- an item
void EventItemBoardComponent::SetItemBoardInfo(const Ref<ItemEntity>& item, CallbackFunc callback,
                                               EventItemSelectDlgComponent* dlg) {
    itemEntity = item;
    onCloseDialogFunc = std::move(callback);
    dialog = dlg;
    spendItemNum = SPEND_ITEM_NUM;
    isEnableSelect = false;
    // Dashes come first, so a board without an item still reads as empty; it then stays masked and
    // can't be chosen.
    for (auto label : {itemNameLb.get(), itemDetailLb.get(), currentNumLb.get(), spendNumLb.get()}) label->text("-");
    for (auto hidden : {cmdSpellBg.get(), cmdSpellIcon.get()}) {
        if (hidden) hidden->isActive(false);
    }
    if (item) {
        itemIconInfo->SetItem(item, -1);
        itemNameLb->text(item->name);
        // A description in the item's script, written for this board, goes before the item's
        // general detail.
        auto own = item->script ? item->script.find("event_item_board_description") : nullptr;
        itemDetailLb->text(own ? own->text() : item->detail);
        // A player who never had the item has no row; that counts as 0, and 0 >= 1 fails, so the
        // board stays masked.
        auto held = table<UserItemMaster>().getEntityFromIdNull(userId(), item->id);
        auto count = held ? held->num : 0;
        currentNumLb->text(formatText("{0:N0}", count));
        spendNumLb->text(std::to_string(spendItemNum));
        isEnableSelect = count >= spendItemNum;
    }
    if (maskImg) maskImg->isActive(!isEnableSelect);
}

void EventItemBoardComponent::OnClickItem() {
    if (!isEnableSelect || !dialog || !dialog->isListTouchable()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The grid may be cleared while the confirm dialog is open, hence whileAlive around an answer
    // that uses this board.
    CommonUI::Instance()->OpenConfirmDecideDlg(
        "", LocalizationManager::Format("USE_ITEM_CONFIRM_MSG", itemEntity->name), text("COMMON_CONFIRM_DECIDE"),
        text("COMMON_CONFIRM_CANCEL"), whileAlive([this](bool isDecided) { SpendItemDlg(isDecided); }),
        {.windowY = CONFIRM_DIALOG_POS_Y, .canMaskTouchClose = true});
}
void EventItemBoardComponent::SpendItemDlg(bool isDecided) {
    if (!isDecided) return CommonUI::Instance()->CloseConfirmDialog();
    // The choice is told only after the confirm dialog has closed. The exchange empties the member
    // before the call, so a second confirmation on the same board tells nothing.
    CommonUI::Instance()->CloseConfirmDialog(whileAlive([this] {
        if (auto chosen = std::exchange(onCloseDialogFunc, nullptr)) chosen(itemEntity, spendItemNum);
    }));
}

// ---- all of them
void EventItemSelectDlgComponent::Init() {
    ClearInfoGrid();
    BaseDialog::Init();
    gameObject().isActive(false);
}
void EventItemSelectDlgComponent::ClearInfoGrid() {
    for (auto board : itemListInfoGrid->gameObject().allBelow<EventItemBoardComponent>()) {
        board->gameObject().isActive(false);
        destroy(&board->gameObject());
    }
}

void EventItemSelectDlgComponent::OpenDlg(const Items& items, const std::string& title, const std::string& detail,
                                          Callback opened, CallbackFunc selected, Callback closeRequested,
                                          bool canMaskTouchClose) {
    // The old boards go in any case. Without a list it ends here: the dialog doesn't open, and
    // `opened` doesn't run.
    ClearInfoGrid();
    if (!items) return;
    onSelectItemFunc = std::move(selected);
    onCloseDialogFunc = std::move(closeRequested);
    titleLabel->text(title);
    titleLabel->gameObject().localPosition(detail.empty() ? TITLE_POS_NONE_DETAIL : TITLE_POS_DEFAULT);
    titleDetailLabel->text(detail);
    titleDetailLabel->gameObject().isActive(!detail.empty());
    gameObject().isActive(true);
    isClosed = false;
    for (auto& item : items) {
        auto object = createObject(&itemListObj.seed(*this), &itemListInfoGrid->gameObject());
        object->get<EventItemBoardComponent>()->SetItemBoardInfo(
            item, whileAlive([this](const Ref<ItemEntity>& chosen, int32_t num) { SelectItem(chosen, num); }), this);
        object->isActive(true);
    }
    // The grid is laid out once all boards are in it; only then is the scroll position reset, so
    // that each opening starts at the beginning of the list.
    itemListInfoGrid->reposition();
    if (auto list = itemListInfoGrid->gameObject().getAbove<ScrollView>()) list->resetPosition();
    SetMaskTouchCloseEnabled(canMaskTouchClose);
    Open([opened] { Call(opened); }, MaskType::CLEAR);
}

void EventItemSelectDlgComponent::SelectItem(const Ref<ItemEntity>& item, int32_t num) {
    // Shared by all boards: after a choice on one of them, a choice on another finds no callback
    // either.
    if (auto selected = std::exchange(onSelectItemFunc, nullptr)) selected(item, num);
}
void EventItemSelectDlgComponent::OnClickClose() {
    if (isClosed) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    callOnce(onCloseDialogFunc);
}
void EventItemSelectDlgComponent::Close(Callback callback) {
    // Set before the closing starts, so that neither the boards nor the close button react while
    // it runs. Init then hides the dialog and destroys the boards before the callback, which thus
    // finds an empty dialog.
    isClosed = true;
    BaseDialog::Close([this, callback] {
        Init();
        Call(callback);
    });
}
}
