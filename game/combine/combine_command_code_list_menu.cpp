/*
 * Lists the player's command codes and lets him pick one for a card. The manager and its rows
 * share one number, the id of the selected code; select() writes it, and the rows compare
 * themselves with it, so no row has to be told. The menu turns taps into select(), redraws the
 * chosen code and the button from that number, and on decide asks isAllowed before it calls
 * onDecide. Open comes first, Modify while it is shown, and Close gives the rows back.
 */
#include "game/combine/combine_command_code_list_menu.h"
#include "game/cards/card_use.h"
#include "game/combine/combine_command_card.h"
#include "game/common/kinds/battle_command.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(CombineCommandCodeListViewManager)
FIELDS(CombineCommandCodeListMenu, commandCodeListManager, markTabs, selectedCommandCode, commandCardTypeSprite,
       decideButton)
CALLABLE(CombineCommandCodeListMenu, OnClickDecide)

// ---- a code
CombineCommandCodeListViewItem::CombineCommandCodeListViewItem(int32_t index, const Ref<UserCommandCodeEntity>& code,
                                                               const CardUse& use,
                                                               const std::shared_ptr<int64_t>& selected,
                                                               bool isMaxEquiped)
    : CardListViewItem(index, code, use),
      selected(selected),
      isMaxEquiped(isMaxEquiped) {}
CardNotice CombineCommandCodeListViewItem::Notice() const {
    if (!IsCanNotSelect()) return {};
    // When both reasons hold, the limit is the one that is told.
    return {CardNotice::Kind::REFUSED, text(isMaxEquiped ? "NOT_SELECT_MAX_EQUIP" : "NOT_SELECT_EQUIPED")};
}
void CombineCommandCodeListViewItem::setGroup(const ListViewSort& sort) {
    CardListViewItem::setGroup(sort);
    // This has to follow the base method, whose value for the selected row it replaces.
    if (IsBase()) sortValue0 = ChosenBeforeMarked;
}

// ---- the list
bool CombineCommandCodeListViewManager::isEquipLimitReached(int64_t nowEquipedUserCommandCodeId) {
    auto& codes = table<UserCommandCodeMaster>();
    // Whoever owns fewer codes than the limit can't have that many on cards, so the count is
    // spared.
    if (codes.getCount() < BalanceConfig::CommandCodeFrameMax) return false;
    const CardUse use;
    return std::ranges::count_if(codes.getList(), [&](auto& code) {
               // The code on this card is left out because a new one would take its place. With a
               // limit of 100 and exactly 100 codes on cards, this one among them, 99 are counted
               // and a change is still possible; for an empty card all 100 count and the limit is
               // reached.
               return code->id != nowEquipedUserCommandCodeId && use.attached.contains(code->id);
           }) >= BalanceConfig::CommandCodeFrameMax;
}
// The selection is written before the rows are made, so that they already know which of them is
// selected when they are sorted.
void CombineCommandCodeListViewManager::CreateList(const Wish& wish) {
    *selected = wish.beforeSelectedUserCommandCodeId;
    begin({.saveKey = "CombineCommandCode1",
           .kind = ListViewSort::ListKind::COMMAND_CODE,
           .sort = ListViewSort::SortKind::RARITY,
           .filterMenu = ServantFilterSelectMenu::Kind::COMMANDCODE,
           .sortMenu = ServantSortSelectMenu::Kind::COMMAND_CODE_SELECT,
           .emptyText = "COMMAND_CODE_EMPTY"});
    const CardUse use;
    // Worked out once for all rows, since it goes through every code. When it is true, each row
    // refuses to be selected.
    bool isMax = isEquipLimitReached(wish.nowEquipedUserCommandCodeId);
    for (auto& code : table<UserCommandCodeMaster>().getList())
        add<CombineCommandCodeListViewItem>(code, use, selected, isMax);
    finish(BalanceConfig::CommandCodeFrameMax);
}
void CombineCommandCodeListViewManager::select(CardListViewItem* row) {
    *selected = row ? row->OwnedId() : 0;
    // IsBase() of the old and the new row has changed with the number; the refresh makes that
    // visible.
    refresh();
}
Ref<UserCommandCodeEntity> CombineCommandCodeListViewManager::GetSelectUserCommandCode() const {
    // A selected code that has left the player's table gives null, as no selection does.
    return *selected > 0 ? table<UserCommandCodeMaster>().getEntityFromId(*selected) : nullptr;
}

// ---- the menu
void CombineCommandCodeListMenu::Open(const Wish& wish) {
    auto& list = *commandCodeListManager;
    gameObject().isActive(true);
    list.IsInput(true); // its cells take it as they are made
    list.CreateList(wish);
    BattleCommand::setSprite(*commandCardTypeSprite, wish.commandCardType);
    markTabs->onTab = [this] { SetSelectedCommandCodeData(); };
    markTabs->Open(
        list,
        [this, &list](CardListViewItem& row) {
            // Refused rows stop here, before select(), so a tap on them leaves the earlier choice
            // as it was.
            if (row.IsCanNotSelect()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
            SoundManager::playSystemSe(SystemSeKind::DECIDE);
            // A tap on the row that is already selected takes the selection back.
            list.select(row.IsBase() ? nullptr : &row);
            SetSelectedCommandCodeData();
        },
        [this](CardListViewItem& row) { onHold(row.UserCommandCode()); });
    SetSelectedCommandCodeData();
    IsInput(true);
}
void CombineCommandCodeListMenu::SetSelectedCommandCodeData() {
    auto code = commandCodeListManager->GetSelectUserCommandCode();
    bool isChoosing = markTabs->GetModeKind() == CardMarkTabs::ModeKind::STATUS;
    selectedCommandCode->gameObject().isActive(bool(code));
    selectedCommandCode->SetIcon(code);
    // The button needs a code and the choosing mode; in the other modes a tap on a row has a
    // different meaning, but the selected code stays in view.
    decideButton->SetButtonEnable(code && isChoosing, true);
    if (isChoosing) markTabs->Explain("COMBINE_COMMAND_CODE_SELECT_COMMAND_CODE_MSG");
}
void CombineCommandCodeListMenu::OnClickDecide() {
    auto code = commandCodeListManager->GetSelectUserCommandCode();
    if (!commandCodeListManager->IsInput()) return;
    SoundManager::playSystemSe(code ? SystemSeKind::DECIDE : SystemSeKind::WARNING);
    // isAllowed is asked only when there is a code. It is called without a test, like onDecide, so
    // the owner must set both before the player can decide.
    if (code && isAllowed()) onDecide(code);
}
void CombineCommandCodeListMenu::Modify(bool isChanged) {
    commandCodeListManager->ModifyList();
    // Sorting again can move rows under the player's finger, so it is left out when nothing
    // changed.
    if (isChanged) commandCodeListManager->sortAgain();
}
void CombineCommandCodeListMenu::Close() {
    // Closing a menu that is already closed does nothing, so the list isn't destroyed twice.
    if (!gameObject().isActive()) return;
    IsInput(false);
    commandCodeListManager->DestroyList();
    gameObject().isActive(false);
}
}
