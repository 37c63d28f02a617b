/*
 * Shows a grid of things, opens a dialog for the one that is tapped, and hands out newcomers one
 * by one. A tap stores the thing in chosen_ and sends an event that depends on its type; the
 * show...Dialog methods, which the state machine can call, then read chosen_. However a dialog
 * ends, and also when none can be opened, "CLOSE" goes back to the machine. Derived pages fill the
 * grid while it is hidden, then open the page and later close it.
 */
#include "game/stage/results/result_item_page.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/sound/sound_manager.h"
#include "game/stage/results/battle_result_component.h"
#include "game/stage/windows/battle_view_itemlist_component.h"
#include "game/stage/windows/battle_window_component.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_command_code.h"

namespace game {
FIELDS(ResultItemPage, itemWindow, touchNextRoot, titleConfLabel, showModeChangeButton, itemColumnCount)
CALLABLE(ResultItemPage, showServantDialog, showItemDialog, showCommandCodeDialog, showEventPointBuffDialog,
         OnClickSwitchShowMode, OnClickNext)

void ResultItemPage::Init(const char* hint) {
    begin();
    titleConfLabel->text(text(hint));
    // Nothing can be touched to go on until open() turns this on.
    touchNextRoot->isActive(false);
}
std::vector<Ref<BattleDropItem>> ResultItemPage::newcomers(const Items& items) {
    std::vector<Ref<BattleDropItem>> found;
    for (auto& item : orEmpty(items)) {
        // Only servants and command codes are presented as newcomers; other things are passed over
        // even when they are new.
        if (item->isNew && (Gift::IsServant(item->type) || Gift::IsCommandCode(item->type))) found.push_back(item);
    }
    return found;
}
Ref<BattleDropItem> ResultItemPage::getNewDrop() {
    if (newDroplist.empty()) return nullptr;
    auto first = newDroplist.front();
    // Taken out as it is handed over, so repeated calls walk through the list in order until they
    // give nullptr.
    newDroplist.erase(newDroplist.begin());
    return first;
}
void ResultItemPage::fillGrid(const Items& items) {
    itemWindow->setListDataCustomColumn(
        items, whileAlive([this](const Ref<BattleDropItem>& item) { setShowConf(item); }), itemColumnCount);
    // The mode outlives the list, so a newly filled grid has to be given the one that the player
    // last chose.
    itemWindow->SwitchShowNumMode(isShowPossessionNum);
    itemWindow->setHide();
}
void ResultItemPage::open() {
    gameObject().isActive(true);
    touchNextRoot->isActive(true);
    itemWindow->setShow();
    // Sent before the window starts to open, whereas "NEXT" is sent from the callback given to
    // Open.
    tell("END_OPEN");
    window->Open(whileAlive([this] { tell("NEXT"); }));
}
void ResultItemPage::close(std::function<void()> closed) {
    // The grid is emptied before the caller's function runs, and leave() tells the machine only
    // after both.
    leave([this, closed] {
        itemWindow->ClearObj();
        Call(closed);
    });
}
void ResultItemPage::OnClickNext() { parentComp().OnClickTouch(); }
void ResultItemPage::OnClickSwitchShowMode() {
    SoundManager::playSystemSe(SeManager::SystemSeKind::DECIDE);
    isShowPossessionNum = !isShowPossessionNum;
    showModeChangeButton->spriteName(isShowPossessionNum ? "button_gold" : "button_steel");
    if (auto word = showModeChangeButton->gameObject().getBelow<Label>())
        word->effectColour(isShowPossessionNum ? LocalizationManager::GetSelectEffectColor()
                                               : LocalizationManager::GetNormalEffectColor());
    itemWindow->SwitchShowNumMode(isShowPossessionNum);
}

// ---- more of a thing
void ResultItemPage::setShowConf(const Ref<BattleDropItem>& item) {
    // Has to be stored before the event is sent, as the dialog that the event leads to reads it.
    chosen_ = item;
    // Whatever is no servant, command code or item is taken for an event point buff.
    tell(Gift::IsServant(item->type)       ? "OPEN_SERVANT"
         : Gift::IsCommandCode(item->type) ? "OPEN_COMMANDCODE"
         : Gift::IsItem(item->type)        ? "OPEN_ITEM"
                                           : "OPEN_EVENTPOINTBUFF");
}
std::function<void()> ResultItemPage::dialogClosed() {
    return whileAlive([this] { tell("CLOSE"); });
}
void ResultItemPage::showServantDialog() {
    auto hub = CommonUI::Instance();
    // Without a dialog nobody would ever report its end, so the machine is told at once.
    if (!hub || !chosen_) return tell("CLOSE");
    auto ended = [hub, closed = dialogClosed()](bool) { hub->CloseServantStatusDialog(closed); };
    constexpr auto KIND = ServantStatusDialog::Kind::NORMAL;
    // One that was sold on arrival is nobody's now.
    if (chosen_->isAutoSellItem() || chosen_->userSvtId < 1)
        hub->OpenServantStatusDialog(KIND, chosen_->objectId, ended);
    else
        hub->OpenServantStatusDialog(KIND, chosen_->userSvtId, ended);
}
void ResultItemPage::showCommandCodeDialog() {
    auto hub = CommonUI::Instance();
    // For a command code, userSvtId is the key of the player's own copy.
    auto code = chosen_ ? table<UserCommandCodeMaster>().getEntityFromId(chosen_->userSvtId) : nullptr;
    if (!hub || !code) return tell("CLOSE");
    hub->OpenServantStatusDialog(ServantStatusDialog::Kind::NORMAL, code,
                                 [hub, closed = dialogClosed()](bool) { hub->CloseServantStatusDialog(closed); });
}
void ResultItemPage::showItem(const std::string& name, const std::string& detail) {
    auto hub = CommonUI::Instance();
    // An empty name is how the two callers below say that no row was found.
    if (!hub || name.empty()) return tell("CLOSE");
    hub->OpenItemDetailDialog(name, detail, [hub, closed = dialogClosed()](bool) {
        hub->CloseItemDetailDialog();
        closed();
    });
}
void ResultItemPage::showItemDialog() {
    auto item = chosen_ ? table<ItemMaster>().getEntityFromId(chosen_->objectId) : nullptr;
    showItem(item ? item->name : "", item ? item->detail : "");
}
void ResultItemPage::showEventPointBuffDialog() {
    auto buff = chosen_ ? table<EventPointBuffMaster>().getEntityFromId(chosen_->objectId) : nullptr;
    showItem(buff ? buff->name : "", buff ? buff->detail : "");
}
}
