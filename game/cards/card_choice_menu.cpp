/*
 * Takes a card menu from opening to clean-up and decides when a tap may count. begin() comes
 * first; if it returns true, the caller hands a list to slideIn(), and the stored pointer marks
 * the menu as open until Close() has slid it out. Taps are off while it slides, while a status
 * dialog is up and after a cancel, and choosing, cancelling and the equipment button check that
 * before they act.
 */
#include "game/cards/card_choice_menu.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(CardChoiceMenu, markTabs, titleInfo)
CALLABLE(CardChoiceMenu, OnClickCancel, OnClickEquip)

void CardChoiceMenu::wake() {
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickCancel(); }));
}
void CardChoiceMenu::takeTaps(bool on) {
    isTaking = on;
    markTabs->IsInput(on);
}
// False means the menu is still open: it just listens again, and the caller must not go on to
// slideIn().
bool CardChoiceMenu::begin() {
    Settle();
    if (cards) {
        takeTaps(true);
        return false;
    }
    gameObject().isActive(true);
    return true;
}
void CardChoiceMenu::slideIn(CardListViewManager& cards, AnyKind title) {
    this->cards = &cards;
    TitleInfoControl::TitleKind kind = title;
    titleInfo->setTitleInfo(nullptr, true, "", kind);
    constexpr int32_t HeaderDepth = 100;
    titleInfo->changeTitleInfo(true, kind, 0);
    titleInfo->setDepth(HeaderDepth);
    titleInfo->setBackBtnDepth(HeaderDepth + 2);
    titleInfo->setBackBtnSprite(true);
    markTabs->Open(
        cards,
        [this](auto& row) {
            if (isTaking) choose(row);
        },
        [this](auto& row) { showStatusOf(row); });
    takeTaps(false);
    BaseMenu::Open([this] {
        guide();
        takeTaps(true);
    });
}
void CardChoiceMenu::guide() {
    constexpr auto Flag = TutorialFlag::Id::TUTORIAL_LABEL_DECK_SVT_EQUIP;
    using Image = TutorialFlag::ImageId;
    if (!TutorialFlag::Get(Flag))
        CommonUI::Instance()->OpenTutorialImageDialog({Image::EQUIP_INFO_1, Image::EQUIP_INFO_2}, Flag, nullptr);
}
void CardChoiceMenu::Close(Callback callback) {
    takeTaps(false);
    BaseMenu::Close([this, callback] {
        // The pointer is emptied first, so a second Close() finds nothing to destroy and begin()
        // sees a closed menu.
        if (auto list = std::exchange(cards, nullptr)) list->DestroyList();
        Call(callback);
    });
}
void CardChoiceMenu::showStatusOf(const CardListViewItem& row) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    takeTaps(false);
    std::function<void(bool)> ended = whileAlive([this](bool isModify) {
        // Changed rows are refreshed before the dialog closes; taps wait until it has closed.
        if (isModify) cards->ModifyList();
        CommonUI::Instance()->CloseServantEquipStatusDialog(whileAlive([this] { takeTaps(true); }));
    });
    CommonUI::Instance()->OpenServantEquipStatusDialog(ServantStatusDialog::Kind::NORMAL, row.UserServant(),
                                                       row.IsUse() || row.IsBase(), ended);
}
void CardChoiceMenu::OnClickEquip() {
    if (!isTaking) return;
    Ref<CardListViewItem> chosen;
    // The walk doesn't stop at a match, so of several base rows the last would win; with none,
    // nothing opens.
    cards->eachRow([&](auto& row) {
        if (row.IsBase()) chosen = &row;
    });
    if (chosen) showStatusOf(*chosen);
}
void CardChoiceMenu::finish(std::function<void()> tell) { markTabs->StatusRequest(std::move(tell)); }
void CardChoiceMenu::OnClickCancel() {
    if (!isTaking) return;
    takeTaps(false);
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    finish([this] { cancel(); });
}
}
