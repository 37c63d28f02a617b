/*
 * Lets the player spend items to raise the value of a card up to a fixed limit. The control shows
 * the price of one step and opens the dialog, which works out how many items can be used and
 * redraws cost and result whenever the slider moves. The count stays in the dialog after it
 * closes, and request reads it from there, so confirm has to come first. request also notes the
 * card and its old value, which openResult needs after the user data has changed.
 */
#include "game/combine/command_card_exceed_control.h"
#include "engine/view/label.h"
#include "game/combine/combine_command_card.h"
#include "game/combine/combine_widgets.h"
#include "game/common/kinds/item_type.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_card_rank_param.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/net/network_manager.h"
#include "game/net/requests/command_card_exceed_request.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/ui_slider_with_button.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CommandCardExceedConfirmDialog, previousCommandCard, afterCommandCard, descriptionLabel, previousStatusLabel,
       afterStatusLabel, itemNameLabel, itemCountLabel, requiredQpLabel, requiredQpText, userQpLabel, userQpText,
       sliderWithButton)
CALLABLE(CommandCardExceedConfirmDialog, OnSliderValueChange)
FIELDS(CommandCardExceedControl, commandCardExceedConfirmDialog)

static int32_t most() { return BalanceConfig::CommandCardParamUpMax; }

// ---- how many
int32_t CommandCardExceedConfirmDialog::requiredQp(int32_t param, int32_t step, int32_t count) {
    // Each step is priced by the band of the value reached before it. From 40 with a step of 20
    // and a count of 3, the bands of 40, 60 and 80 are added up. A value without a band adds
    // nothing.
    int32_t sum = 0;
    for (int32_t i = 0; i < count; ++i) {
        auto band = table<CommandCardRankParamMaster>().GetRankParamEntity(param + i * step);
        if (band) sum += band->useQp;
    }
    return sum;
}
void CommandCardExceedConfirmDialog::Open(const Wish& wish, CallbackFunc callback) {
    ask(std::move(callback), [&] {
        auto item = table<ItemMaster>().getEntityFromId(wish.itemId);
        auto held = table<UserItemMaster>().getEntityFromIdNull(userId(), wish.itemId);
        now = wish.param;
        value = item->value;
        count = 1;
        // Limited by the items held and by the whole steps left. With a limit of 500, a present
        // value of 450 and 20 per item, (500 - 450) / 20 gives 2, even if 5 are held. An item
        // worth 0 gives 0 instead of a division by zero.
        int32_t usable = value > 0 ? std::min(held ? held->num : 0, (most() - now) / value) : 0;
        // Both show the same card at first; showCount then sets the rank of the second one.
        for (auto card : {&*previousCommandCard, &*afterCommandCard})
            card->DispCommandCard(*wish.owner, wish.cardIndex);
        show(titleLabel, text("COMMAND_CARD_EXCEED_CONFIRM_DIRLOG_TITLE"));
        descriptionLabel->text(usable > 1 ? text("COMMAND_CARD_EXCEED_CONFIRM_DIRLOG_MULTI_DESCRIPTION") : "");
        itemNameLabel->text(LocalizationManager::Format("COMMAND_CARD_EXCEED_CONFIRM_DIALOG_USE_ITEM", item->name));
        requiredQpLabel->text(text("COMMAND_CARD_EXCEED_CONFIRM_DIALOG_REQUIRED_QP"));
        userQpLabel->text(text("COMMAND_CARD_EXCEED_CONFIRM_DIALOG_USER_QP"));
        userQpText->text(formatText("{0:N0}", UserGameMaster::getSelfUserGame()->qp));
        show(decideLabel, text("COMMAND_CARD_EXCEED_CONFIRM_DIALOG_DECIDE_BUTTON"));
        show(cancelLabel, text("COMMAND_CARD_EXCEED_CONFIRM_DIALOG_CANCEL_BUTTON"));
        // The slider has at least one step, and is greyed out when there is no choice to make.
        sliderWithButton->init(std::max(usable, 1));
        usable > 1 ? sliderWithButton->normalMode() : sliderWithButton->grayMode();
        // The method is bound by its name, so renaming it means changing this text and the
        // CALLABLE list too.
        sliderWithButton->onChange.set(this, "OnSliderValueChange");
        decideSound = SystemSeKind::DECIDE2;
        setButtons(Buttons::DecideAndCancel);
        // Last, because it needs the three numbers set above and decides whether the button to go
        // on can be pressed.
        showCount();
    });
}
void CommandCardExceedConfirmDialog::OnSliderValueChange() {
    count = sliderWithButton->sliderValueChange();
    showCount();
}
void CommandCardExceedConfirmDialog::showCount() {
    auto status = [](const char* key, int32_t param) {
        return LocalizationManager::Format(key, LocalizationManager::GetNumberFormat(param),
                                           LocalizationManager::GetNumberFormat(most()));
    };
    // The price is that of all steps together, not of the one shown on the panel.
    auto price = requiredQp(now, value, count);
    bool isEnough = UserGameMaster::getSelfUserGame()->qp >= price;
    // The last step may reach past the limit: 490 and 20 would make 510, which is shown as 500 if
    // that is the limit.
    auto then = std::min(now + count * value, most());
    afterCommandCard->SetRank(then);
    previousStatusLabel->text(status("COMMAND_CARD_EXCEED_CONFIRM_DIALOG_EXCEED_PREVIOUS", now));
    afterStatusLabel->text(status("COMMAND_CARD_EXCEED_CONFIRM_DIALOG_EXCEED_AFTER", then));
    itemCountLabel->text(LocalizationManager::Format("COMMAND_CARD_EXCEED_CONFIRM_DIALOG_ITEM_COUNT", count));
    auto amount = formatText("{0:N0}", price);
    requiredQpText->text(
        isEnough ? amount
                 : LocalizationManager::Format("COMMAND_CARD_EXCEED_CONFIRM_DIALOG_REQUIRED_QP_WARNING", amount));
    show(messageLabel, text(isEnough ? "COMMAND_CARD_EXCEED_CONFIRM_DIALOG_MESSAGE_OK"
                                     : "COMMAND_CARD_EXCEED_CONFIRM_DIALOG_WARNING_QP"));
    decideButton->SetButtonEnable(isEnough, true);
}

// ---- the panel
int32_t CommandCardExceedControl::param(int32_t index) const {
    auto params = Base()->GetCommandCardParam();
    // A servant without values, or with too few, has 0 there. An index below 0 becomes a huge
    // size_t and gives 0 as well.
    return size_t(index) < orEmpty(params).size() ? params[size_t(index)] : 0;
}
void CommandCardExceedControl::showCards() {
    for (int32_t i = 0; i < int32_t(commandCardList.size()); ++i) {
        auto& card = commandCardList[size_t(i)];
        card.DispCommandCard(*Base(), i);
        // The value is set after the card is drawn, and just on cards that are active.
        if (card.objectRoot->isActive()) card.SetPowerUpCardValue(param(i));
    }
}
void CommandCardExceedControl::showCard() {
    auto items = table<ItemMaster>().GetEntityList(ItemType::Type::COMMAND_CARD_PRM_UP);
    // If there are several items of this kind, the first one is used.
    itemId = orEmpty(items).isEmpty() ? 0 : items[0]->id;
    auto has = param(CardIndex());
    // A full card is dealt with before the price is looked up, so its message goes before the one
    // about items.
    if (has >= most()) return setCost({}, "COMMAND_CARD_EXCEED_WARNING_MAX_HEADER_MSG");
    auto band = table<CommandCardRankParamMaster>().GetRankParamEntity(has);
    if (!band || !itemId) return setCost({}, "COMMAND_CARD_EXCEED_WARNING_ITEM_HEADER_MSG");
    // This is the price of a single step; the dialog adds up the rest.
    setCost({band->useQp, {itemId}, {band->useItemNum}});
    if (IsExeCombine()) return setMessage(text("COMMAND_CARD_EXCEED_CONFIRM_HEADER_MSG"), true);
    if (!itemInfoList[0].checkItemNum()) block("COMMAND_CARD_EXCEED_WARNING_ITEM_HEADER_MSG");
}
void CommandCardExceedControl::confirm(Shown tell) {
    auto& dialog = *commandCardExceedConfirmDialog;
    dialog.Open({Base(), CardIndex(), param(CardIndex()), itemId},
                [&dialog, tell](bool isDecide) { dialog.Close([tell, isDecide] { tell(isDecide); }); });
}
void CommandCardExceedControl::request(Reply tell) {
    // Both are taken before sending, since the answer changes the value and openResult wants the
    // old one.
    raisedIndex = CardIndex();
    raisedFrom = param(raisedIndex);
    NetworkManager::getRequest<CommandCardExceedRequest>(std::move(tell))
        ->beginRequest(Base()->userId, Base()->id, raisedIndex, itemId, commandCardExceedConfirmDialog->Count());
}
CombineFeed CommandCardExceedControl::feed(int32_t) const { return {.itemIds = {itemId}}; }
void CommandCardExceedControl::openResult(int32_t, const CombineGrown& grown, Shown tell) {
    // raisedIndex and raisedFrom are kept apart from the touched card, so they still hold for the
    // result.
    forgetCard(); // the next one may be another
    CommonUI::Instance()->OpenCommandCardExceedResult(grown.before, raisedIndex, raisedFrom, std::move(tell));
}
bool CommandCardExceedControl::isFinished(const UserServantEntity& base) const {
    auto params = base.GetCommandCardParam();
    // all_of is true for an empty list, so a servant without values has to be ruled out first.
    return !orEmpty(params).isEmpty() && std::ranges::all_of(params, [](auto param) { return param >= most(); });
}
}
