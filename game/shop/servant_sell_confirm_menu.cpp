/*
 * Puts the chosen cards before the player once more with price and warnings, and serves for
 * related notices too. Open picks texts and buttons by Kind: for SELECT it combines messageOf,
 * warningOf and a SalePrice sum, while the other kinds use fixed texts. The cards are then listed
 * by ServantSellConfirmListViewManager, where a tap or a hold opens the details set up in wake.
 * outcomeOf words the result of the sale as a string for whoever shows it.
 */
#include "game/shop/servant_sell_confirm_menu.h"
#include "game/cards/card_use.h"
#include "game/cards/strengthened.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(ServantSellConfirmListViewManager)
FIELDS(ServantSellConfirmMenu, servantSellConfirmListViewManager, warningLabel, infoLabel)

void ServantSellConfirmListViewManager::CreateList(const std::vector<Ref<CardListViewItem>>& cards) {
    begin({});
    const CardUse use;
    // Rows of this list's own type are made from the user data, so the rows of the list he picked
    // from are not touched.
    for (auto& card : cards) {
        if (card->IsCommandCode())
            add<ServantSellConfirmListViewItem>(card->UserCommandCode(), use);
        else
            add<ServantSellConfirmListViewItem>(card->UserServant(), use);
    }
    finish();
    standInMiddle();
}

void ServantSellConfirmMenu::wake() {
    QuestionDialog::wake();
    // One function serves both tap and hold, and holds no reference to the menu; the status window
    // is closed through CommonUI.
    auto look = [](auto& row) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        auto ui = CommonUI::Instance();
        auto closed = [](bool) { CommonUI::Instance()->CloseServantStatusDialog(); };
        if (row.IsCommandCode())
            ui->OpenServantStatusDialog(ServantStatusDialog::Kind::CONFIRM_DIALOG_COMMAND_CODE, row.UserCommandCode(),
                                        closed);
        else
            ui->OpenServantStatusDialog(ServantStatusDialog::Kind::CONFIRM_DIALOG_SVT, row.UserServant(), closed);
    };
    servantSellConfirmListViewManager->onTap = servantSellConfirmListViewManager->onHold = look;
}
void ServantSellConfirmMenu::Init() {
    // The list is emptied before the base is reset, so no cards of the last question remain.
    servantSellConfirmListViewManager->DestroyList();
    QuestionDialog::Init();
}

// ---- what it says
bool ServantSellConfirmMenu::mayLoseCodes(const UserServantCommandCodeEntity& places) { // when the last copy goes
    // Codes in place are enough for a warning; slots that are merely open count only while the
    // flag is on.
    return places.IsEquipedCommandCode() || (ConstantMaster::isFlag20200805() && places.IsCommandCardSlotOpen());
}
std::string ServantSellConfirmMenu::messageOf(const Cards& cards, bool hasFailed) {
    bool isCode = false, isEquip = false, isServant = false;
    // Marks which kinds occur, however many cards there are of each: five servants and one code
    // set two marks, which makes the sale mixed. With no cards at all the texts for codes are
    // chosen.
    for (auto& card : cards) (card->IsCommandCode() ? isCode : card->IsServantEquip() ? isEquip : isServant) = true;
    bool isMixed = isCode + isEquip + isServant > 1;
    // Failure has no text of its own for a mixed sale, so it shares the one for servants.
    if (hasFailed)
        return text(isMixed || isServant ? "SERVANT_SELL_MESSAGE_ERROR"
                    : isEquip            ? "SERVANT_EQUIP_SELL_MESSAGE_ERROR"
                                         : "SERVANT_COMMAND_CODE_SELLE_MSG_ERROR");
    return text(isMixed     ? "SERVANT_ALL_SELL_MESSAGE_START"
                : isServant ? "SERVANT_SELL_MESSAGE_START"
                : isEquip   ? "SERVANT_EQUIP_SELL_MESSAGE_START"
                            : "SERVANT_COMMANDCODE_SELL_MSG_START");
}
std::string ServantSellConfirmMenu::warningOf(const Cards& cards) const {
    // Both limits are inclusive: a code of rarity 3 is rare, while a servant or equipment needs 4.
    constexpr int32_t RareCard = 4, RareCode = 3;
    bool isRareCode = false, isRareEquip = false, isRareServant = false, isMaterial = false, hasCodes = false;
    for (auto& card : cards) {
        if (card->IsCommandCode()) {
            isRareCode |= card->Rarity() >= RareCode;
        } else {
            auto kind = card->Servant();
            bool isRare = card->Rarity() >= RareCard;
            if (card->IsServantEquip())
                isRareEquip |= isRare;
            else
                (kind->IsExpUp() || kind->IsStatusUp() ? isMaterial : isRareServant) |= isRare;
            // Looked up by SvtId, not by the single card, so the codes belong to the servant as
            // such. There may be no entry, hence the test for null below.
            auto codes = table<UserServantCommandCodeMaster>().getEntityFromId(userId(), card->SvtId());
            hasCodes |= kind->IsServant() && codes && mayLoseCodes(*codes);
        }
    }
    // Only one rarity text is shown. Two rare kinds together get the common one; rare material
    // isn't counted among them and is named only if nothing else is rare.
    std::string warning;
    if (isRareCode + isRareEquip + isRareServant > 1)
        warning = text("SERVANT_ALL_SELL_REQUEST_RARITY_MESSAGE");
    else if (isRareServant)
        warning = text("SERVANT_SELL_REQUEST_RARITY_MESSAGE");
    else if (isRareEquip)
        warning = text("SERVANT_EQUIP_SELL_REQUEST_RARITY_MESSAGE");
    else if (isRareCode)
        warning = text("SERVANT_COMMAND_CODE_SELL_REQUEST_RARITY_MSG");
    else if (isMaterial)
        warning = text("SERVANT_MATERIAL_SELL_REQUEST_RARITY_MESSAGE");
    // Equipment is included here, as only command codes lack a UserServant.
    std::vector<Ref<UserServantEntity>> servants;
    for (auto& card : cards)
        if (!card->IsCommandCode()) servants.push_back(card->UserServant());
    // This warning and the next add to the rarity text instead of replacing it, with a line break
    // only if something stands before them.
    if (auto strong = strengthenedWarning(servants); !strong.empty()) warning += (warning.empty() ? "" : "\n") + strong;
    if (hasCodes) warning += (warning.empty() ? "" : "\n") + text("SERVANT_SELL_EQUIP_CMD_CODE_WARNING_MSG");
    return warning;
}
std::string ServantSellConfirmMenu::outcomeOf(const Cards& cards, bool isSold) {
    if (!isSold) return messageOf(cards, true);
    auto amount = [](const char* key, int64_t count) {
        return "\n" + LocalizationManager::Format(key, LocalizationManager::GetNumberFormat(count));
    };
    // These are his holdings as stored now, not the proceeds, so the user data must already
    // include the sale when this is called.
    auto player = UserGameMaster::getSelfUserGame();
    bool isFull = player->qp >= BalanceConfig::QpMax;
    return text("SERVANT_ALL_SELL_MESSAGE_END") + "\n" +
           amount(isFull ? "SERVANT_SELL_INFO2_ALERT" : "SERVANT_SELL_INFO2_NORMAL", player->qp) +
           amount("SERVANT_SELL_INFO3", player->mana) + amount("SERVANT_SELL_INFO5", player->rarePri);
}
void ServantSellConfirmMenu::Open(Kind kind, const Cards& cards, CallbackFunc callback) {
    // A menu that was answered but not reset by Init is put back to INIT before ask, so that one
    // question can follow another.
    if (state == State::SELECTED) state = State::INIT;
    // These three need a decision; the other kinds only inform and get a single close button.
    bool isQuestion = isOneOf(kind, {Kind::SELECT, Kind::EXCEEDED, Kind::LAST_SVT});
    decideSound = kind == Kind::SELECT ? SystemSeKind::DECIDE2 : SystemSeKind::DECIDE;
    // The function refers to the arguments of this call, so it is only valid while Open is
    // running.
    ask(std::move(callback), [&] {
        std::string message, warning, info;
        SalePrice price;
        for (auto& card : cards) price.add(*card);
        switch (kind) {
        case Kind::SELECT:
            message = messageOf(cards, false);
            warning = warningOf(cards);
            for (auto& [caption, count] : {std::pair<const char*, int64_t>("SERVANT_SELL_QP_TEXT", price.qp),
                                           {"SERVANT_SELL_MANA_TEXT", price.mana},
                                           {"SERVANT_SELL_RARE_TEXT", price.rarePri}})
                info += text(caption) + LocalizationManager::Format("SERVANT_SELL_NUM_TEXT", count);
            info += text("SERVANT_SELL_RARE_TEXT2");
            // The texts before and after the prices are optional; an empty one adds no blank line.
            if (auto before = text("SERVANT_SELL_INFO6"); !before.empty()) info = before + "\n" + info;
            if (auto after = text("SERVANT_SELL_INFO7"); !after.empty()) info += "\n" + after;
            break;
        case Kind::EXCEEDED: message = text("SELL_EXCEEDED_MATERIAL_INFO_MSG"); break;
        case Kind::LAST_SVT:
            message = text("SELL_LAST_EQUIP_CMD_SVT_INFO");
            warning = text("SELL_LAST_EQUIP_CMD_SVT_MESSAGE");
            break;
        case Kind::LAST_SVT_BARRED:
            // The four parts are joined with nothing between them, so line breaks have to be in
            // the texts.
            for (auto line : {"1", "2", "3", "4"})
                message += text(std::string("SERVANT_SELL_EQUIP_CMD_CODE_LAST_SVT_MSG") + line);
            break;
        case Kind::REMOVED_CODES: message = text("COMMAND_CODE_REMOVE_RESULT_MESSAGE"); break;
        }
        show(titleLabel, text(kind == Kind::REMOVED_CODES ? "COMMAND_CODE_REMOVE_RESULT_TITLE" : "SERVANT_SELL_TITLE"));
        show(messageLabel, message);
        // Set for each kind, even when empty, so that warning and price of an earlier question
        // disappear.
        warningLabel->text(warning);
        infoLabel->text(info);
        show(decideLabel, text(kind == Kind::LAST_SVT ? "COMMON_CONFIRM_DECIDE" : "SERVANT_SELL_DECIDE"));
        show(cancelLabel, text("SERVANT_SELL_CANCEL"));
        show(closeLabel, text("SERVANT_SELL_CLOSE"));
        setButtons(isQuestion ? Buttons::DecideAndCancel : Buttons::CloseOnly);
        servantSellConfirmListViewManager->CreateList(cards);
    });
}
}
