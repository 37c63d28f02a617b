/*
 * Shows the chosen equipment that is in use and asks for a decision, with a second question in the
 * same window for the shop. Open fills the words, buttons and list; OpenShopLastCheck changes only
 * title and message and relies on what Open has set up. Init empties the list again.
 */
#include "game/cards/servant_check_equip_dialog.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(ServantCheckEquipListViewManager)
FIELDS(ServantCheckEquipDialog, servantEquipListViewManager)

ServantCheckEquipListViewItem::ServantCheckEquipListViewItem(int32_t index, const CardListViewItem& chosen)
    : CardListViewItem(index, chosen.UserServant()),
      number(chosen.SelectNum()) {}

// Cards that aren't equipment, or that neither IsUse nor IsUseSupport reports, are skipped, so the
// list can be shorter than the choice or even empty. Each row keeps its number of choice, which
// setGroup negates: choices 1, 2 and 3 sort by -1, -2 and -3.
void ServantCheckEquipListViewManager::CreateList(const std::vector<Ref<CardListViewItem>>& chosen) {
    begin({});
    for (auto& row : chosen)
        if (row->IsServantEquip() && (row->IsUse() || row->IsUseSupport())) add<ServantCheckEquipListViewItem>(*row);
    finish();
    standInMiddle();
}

void ServantCheckEquipDialog::wake() {
    QuestionDialog::wake();
    // A tap only looks at the piece. The status window closes whatever answer it gives, and the
    // question itself isn't answered by it.
    servantEquipListViewManager->onTap = [](auto& row) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        CommonUI::Instance()->OpenServantStatusDialog(ServantStatusDialog::Kind::CONFIRM_DIALOG_EQUIP,
                                                      row.UserServant(),
                                                      [](bool) { CommonUI::Instance()->CloseServantStatusDialog(); });
    };
}
void ServantCheckEquipDialog::show(Page page) {
    // The rows follow the order of Page, which is used as the index: SELL_LAST_CHECK is 3 and
    // takes the last row. A new Page needs its row at the same place.
    static constexpr const char* keys[][2] = {
        {"SERVANT_CHECK_EQUIP_COMBINE_TITLE", "SERVANT_CHECK_EQUIP_COMBINE_WARNING_MESSAGE"},
        {"SERVANT_CHECK_COMBINE_DIALOG_TITLE", "SERVANT_CHECK_COMBINE_DIALOG_MESSAGE"},
        {"SERVANT_CHECK_EQUIP_SELL_TITLE", "SERVANT_CHECK_EQUIP_SELL_WARNING_MESSAGE"},
        {"SERVANT_CHECK_SELL_DIALOG_TITLE", "SERVANT_CHECK_SELL_DIALOG_MESSAGE"}};
    auto& [title, warning] = keys[int32_t(page)];
    // The class name is needed, since show(Page) hides the inherited overloads.
    BaseDialog::show(titleLabel, text(title));
    BaseDialog::show(messageLabel, text(warning));
}
void ServantCheckEquipDialog::Open(const std::vector<Ref<CardListViewItem>>& chosen, Page page, CallbackFunc callback) {
    ask(std::move(callback), [&] {
        show(page);
        BaseDialog::show(decideLabel, text("COMMON_CONFIRM_DECIDE"));
        BaseDialog::show(cancelLabel, text("COMMON_CONFIRM_CANCEL"));
        setButtons(Buttons::DecideAndCancel);
        servantEquipListViewManager->CreateList(chosen);
    });
}
void ServantCheckEquipDialog::OpenShopLastCheck(CallbackFunc callback) {
    // The callback isn't moved into askAgain, because it must still be callable here to answer
    // false when the window can't ask again.
    if (!askAgain(callback)) return callback(false);
    show(Page::SELL_LAST_CHECK);
}
void ServantCheckEquipDialog::Init() {
    servantEquipListViewManager->DestroyList();
    QuestionDialog::Init();
}
}
