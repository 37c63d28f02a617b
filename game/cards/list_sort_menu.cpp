/*
 * Leads a menu through its states: begin needs INIT, finishOpening goes over OPEN to INPUT, an
 * answer sets SELECTED, and Close returns to INIT. The buttons act in INPUT only, so taps during
 * the opening or after an answer do nothing.
 */
#include "game/cards/list_sort_menu.h"
#include "engine/view/label.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ListSortMenu, titleLabel, explanationLabel, decideLabel, cancelLabel, decideButton, cancelButton)
CALLABLE(ListSortMenu, OnClickDecide, OnClickCancel)

bool ListSortMenu::begin(const Ref<ListViewSort>& sort, CallbackFunc callback) {
    if (state != State::INIT) return false;
    callbackFunc = std::move(callback);
    baseSortInfo = sort;
    // Two separate copies, so that edits to the working one leave the opening state intact.
    openedSortInfo = make<ListViewSort>(*sort);
    operationSortInfo = make<ListViewSort>(*sort);
    decideLabel->text(text("SERVANT_SORT_DECIDE"));
    cancelLabel->text(text("SERVANT_SORT_CANCEL"));
    return true;
}
void ListSortMenu::finishOpening() {
    state = State::OPEN;
    BaseDialog::Open([this] { state = State::INPUT; }, MaskType::CLEAR);
}
void ListSortMenu::Close(Callback callback) {
    state = State::CLOSE;
    BaseDialog::Close([this, callback] {
        // INIT comes before the callback, so that the callback may open the menu again at once.
        state = State::INIT;
        Call(callback);
    });
}
bool ListSortMenu::takesTap() {
    if (state == State::INPUT) SoundManager::playSystemSe(SystemSeKind::DECIDE);
    return state == State::INPUT;
}
void ListSortMenu::answer(bool isChanged) {
    state = State::SELECTED;
    if (auto once = std::exchange(callbackFunc, nullptr)) once(isChanged);
}
void ListSortMenu::OnClickDecide() {
    if (!takesTap()) return;
    // Copied into the caller's own object before store and isChanged run, so both find the decided
    // state there.
    baseSortInfo->Set(*operationSortInfo);
    store();
    answer(isChanged());
}
void ListSortMenu::OnClickCancel() {
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    answer(false);
}
}
