/*
 * Lets the player trade tickets for one of several offers, in two windows. The list window builds
 * one row per offer; each row works out from the number of tickets whether it can be picked, and
 * the picked offer goes to the callback. The question window shows that offer with the same row
 * type and adds a slider when the tickets pay for more than one exchange. Each change of the count
 * runs through showCounts, which rewrites cost, gain and warning and locks the decide button at
 * the item limit. Neither window sends a request: they only report a choice or a count.
 */
#include "game/present/present_selectable.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "game/common/format_text.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/ui/list/ui_slider_with_button.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(PresentSelectableItemComponent, itemIconInfo, itemNameLb, itemDetailLb, currentNumLb, spendNumLb, maskImg)
FIELDS(PresentSelectableDlgComponent, itemListInfoGrid, scrView, itemListObj)
FIELDS(PresentSelectableBulkItemConfirmDlg, itemInfo, itemSlider, exchangeOrigin, exchangeDestination, underDetailLabel)
CALLABLE(PresentSelectableBulkItemConfirmDlg, sliderValueChange)

// ---- one of them
void PresentSelectableItemComponent::setItemInfo(Ref<ItemSelectEntity> data, int32_t ticketsHave) {
    choice_ = std::move(data);
    gifts_ = orEmpty(choice_->GetGiftData());
    auto gift = gifts_.isEmpty() ? nullptr : gifts_[0];
    // Only the first gift can supply the item. With no gift, a gift of another type or an id the
    // table lacks, item_ stays null, which also makes the row unselectable.
    item_ = gift && Gift::Type::ITEM == gift->type ? table<ItemMaster>().getEntityFromId(gift->objectId) : nullptr;
    giftNum_ = gift ? gift->num : 0;
    // With 7 tickets an offer that needs 3 is enough; with 2 it is masked and its price turns red.
    isEnough = item_ && ticketsHave >= choice_->requireNum;
    maskImg->isActive(!isEnough);
    // All that follows reads item_, so a row without one stops here, already masked.
    if (!item_) return;
    held_ = int32_t(heldOf(*item_));
    itemIconInfo->SetItem(item_, -1);
    itemNameLb->text(names());
    itemDetailLb->text(choice_->detail);
    currentNumLb->text(text("PRESENT_BOX_SELECTABLE_LIST_CURRENT_HOLD") + formatText(" {0:N0}", held_));
    spendNumLb->text(LocalizationManager::Format("PRESENT_BOX_SELECTABLE_PRICE", choice_->requireNum));
    spendNumLb->colour(isEnough ? Colour(1) : Colour(1, 0.4f, 0.35f, 1));
}

std::string PresentSelectableItemComponent::names(int32_t times) const {
    std::string all, name, count;
    for (auto& gift : gifts_) {
        gift->GetInfo(name, count);
        // Widened before multiplying, so a large number times many exchanges can't overflow 32
        // bits. A gift of 5 taken 3 times reads ×15; a total of 1 gets no number.
        auto num = int64_t(gift->num) * times;
        all += (all.empty() ? "" : "、") + name + (num > 1 ? formatText(" ×{0:N0}", num) : "");
    }
    return all;
}

// ---- the list
void PresentSelectableDlgComponent::Open(const Ref<ItemEntity>& ticketItem, int32_t ticketsHave,
                                         std::function<void(const Ref<ItemSelectEntity>&)> callback) {
    // The exchange clears the last choice on every opening and tells whether there was one. A
    // choice left over for the same ticket means the player said no in the question and is back in
    // the list.
    bool isBack = std::exchange(chosen, nullptr) && ticketItem->id == ticketId; // from the question
    ticketId = ticketItem->id;
    // chosen was cleared above and is set only by a tapped row, so a cancelled list reports
    // nothing.
    auto told = [this, callback](bool isChosen) { callback(isChosen ? chosen : nullptr); };
    ask(told, [&] {
        titleLabel->text(text("PRESENT_BOX_SELECTABLE_LIST_TITLE"));
        messageLabel->text(LocalizationManager::Format("PRESENT_BOX_SELECTABLE_LIST_DETAIL", ticketItem->name));
        // The children are copied first, so destroying one can't disturb the list being walked.
        for (auto old : std::vector(itemListInfoGrid->gameObject().children())) destroyNow(old);
        for (auto& choice : orEmpty(table<ItemSelectMaster>().GetSelectables(ticketItem->id))) {
            auto object = createObject(&itemListObj.seed(*this), &itemListInfoGrid->gameObject());
            auto& entry = object->ensure<PresentSelectableItemComponent>();
            entry.setItemInfo(choice, ticketsHave);
            // The row is held by Ptr and checked, because the next opening destroys it. Taps on
            // masked rows, or outside the INPUT state, do nothing.
            object->ensure<UICommonButton>().onClick.set(whileAlive([this, entry = Ptr(&entry)] {
                if (!entry || !entry->isEnableSelect() || state != State::INPUT) return;
                // Must be set before answer, since the callback reads chosen.
                chosen = entry->choice();
                answer(SystemSeKind::DECIDE, true);
            }));
        }
        itemListInfoGrid->reposition();
        // Coming back from the question keeps the place in the list; a fresh opening starts at the
        // top.
        if (!isBack) scrView->resetPosition();
    });
}

// ---- the question
void PresentSelectableBulkItemConfirmDlg::wake() {
    itemSlider->onChange.set(whileAlive([this] { sliderValueChange(); }));
    QuestionDialog::wake();
}
void PresentSelectableBulkItemConfirmDlg::Open(const Ref<ItemSelectEntity>& choice, const Ref<ItemEntity>& ticketItem,
                                               int32_t ticketsHave, std::function<void(int32_t)> callback) {
    // Hears the count as the slider last left it, or 0 for no.
    ask([this, callback](bool isDecide) { callback(isDecide ? buyCount : 0); },
        [&] {
            ticket = ticketItem;
            buyCount = 1;
            // Has to come before showCounts, which reads the choice, the gift number and the held
            // number from this row.
            itemInfo->setItemInfo(choice, ticketsHave);
            // Whole exchanges only: 10 tickets at 3 each allow 3. A price of 0 counts as one
            // exchange and avoids dividing by zero.
            auto most = choice->requireNum > 0 ? ticketsHave / choice->requireNum : 1;
            isBulk = most > 1;
            itemSlider->gameObject().isActive(isBulk);
            if (isBulk) itemSlider->init(most);
            show(titleLabel, text(isBulk ? "PRESENT_BOX_SELECTABLE_BULK_CONFIRM_DLG_TITLE"
                                         : "PRESENT_BOX_SELECTABLE_CONFIRM_DLG_TITLE"));
            show(messageLabel, text(isBulk ? "PRESENT_BOX_SELECTABLE_BULK_CONFIRM_DLG_DETAIL_UPPER"
                                           : "PRESENT_BOX_SELECTABLE_CONFIRM_DLG_DETAIL"));
            show(decideLabel, text("PRESENT_BOX_SELECTABLE_CONFIRM_DLG_DECIDE"));
            show(cancelLabel, text("PRESENT_BOX_SELECTABLE_CONFIRM_DLG_CANCEL"));
            showCounts();
        });
}
void PresentSelectableBulkItemConfirmDlg::sliderValueChange() {
    buyCount = itemSlider->sliderValueChange();
    showCounts();
}
void PresentSelectableBulkItemConfirmDlg::showCounts() {
    // Three lines: caption, name, then the number with its unit.
    auto side = [](const std::string& caption, const std::string& name, int64_t count, const std::string& unit) {
        return caption + "\n" + name + "\n" + LocalizationManager::GetNumberFormat(count) + unit;
    };
    exchangeOrigin->text(side(text("PRESENT_BOX_SELECTABLE_BULK_ORIGIN"), ticket->name,
                              int64_t(buyCount) * itemInfo->choice()->requireNum,
                              text("PRESENT_BOX_SELECTABLE_BULK_ORIGIN_KIND")));
    auto destination = text("PRESENT_BOX_SELECTABLE_BULK_DESTINATION");
    // An offer with several gifts lists each with its own multiplied number; a single one gets the
    // same three lines as the cost.
    exchangeDestination->text(itemInfo->isSeveral()
                                  ? destination + "\n" + itemInfo->names(buyCount)
                                  : side(destination, itemInfo->item()->name, int64_t(buyCount) * itemInfo->giftNum(),
                                         text("PRESENT_BOX_SELECTABLE_BULK_DESTINATION_KIND")));
    auto after = itemInfo->itemHold() + int64_t(buyCount) * itemInfo->giftNum();
    // Landing exactly on the limit is allowed, but already holding it is not. If the limit were
    // 100, with 90 held and 5 per exchange, two exchanges reach 100 and pass, while three reach
    // 105 and are refused.
    bool isFull = itemInfo->itemHold() >= BalanceConfig::UserItemMax, isOver = after > BalanceConfig::UserItemMax;
    constexpr Colour Warning{1, 0.6f, 0.54f, 1}, Plain{0.81f, 0.85f, 0.96f, 1};
    // Full is tested first, because a full item is also over after any gain and would otherwise
    // get the wrong warning.
    underDetailLabel->text(isFull   ? text("PRESENT_SELECT_ITEM_FULL_WARNING")
                           : isOver ? text("PRESENT_SELECT_ITEM_OVER_WARNING")
                           : isBulk ? text("PRESENT_BOX_SELECTABLE_BULK_CONFIRM_DLG_DETAIL_UNDER")
                                    : "");
    underDetailLabel->colour(isFull || isOver ? Warning : Plain);
    decideButton->SetState(isOver || isFull ? Button::State::Disabled : Button::State::Normal, true);
    decideButton->isEnabled(!isOver && !isFull);
}
}
