/*
 * Runs the screen that moves cards into the storage and out of it. The tab fixes the direction and
 * the kind of card; picked rows then pass through a question, a request and a notification, and
 * the list is built anew. Taps count only in State::INPUT: each longer step sets another state
 * first and has to come back to INPUT on every way that doesn't leave. Changed marks go out
 * through StatusRequest before the tab changes or the screen is left.
 */
#include "game/cards/warehouse_list_menu.h"
#include "game/cards/card_kind_tab.h"
#include "game/cards/warehouse_confirm_menu.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/net/network_manager.h"
#include "game/net/requests/storage_takein_request.h"
#include "game/net/requests/storage_takeout_request.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(WarehouseListMenu, baseListViewManager, markTabs, warehouseConfirmMenu, servantTabButton, servantEquipTabButton,
       putInTabButton, putOutTabButton, allReleaseButton, decideButton, sendTitleSprite, sendDataLabel, selectDoneLabel)
CALLABLE(WarehouseListMenu, OnClickTabServant, OnClickTabServantEquip, OnClickTabPutIn, OnClickTabPutOut,
         OnClickReleaseAll, OnClickDecide)

void WarehouseListMenu::set(State next) {
    state = next;
    // The tabs take input only in INPUT. A state assigned past this method would leave them as
    // they were.
    markTabs->IsInput(state == State::INPUT);
}
void WarehouseListMenu::Init() {
    baseListViewManager->DestroyList();
    warehouseConfirmMenu->Init();
    // Dropped without a call: a reset gives no answer.
    callbackFunc = nullptr;
    state = State::INIT;
    BaseMenu::Init();
}
void WarehouseListMenu::Open(TabKind tab, const Ref<EventUpValSetupInfo>& setup, CallbackFunc callback) {
    // Replaced even when the menu is still there, because leave uses the callback up.
    callbackFunc = std::move(callback);
    if (state != State::INIT) return set(State::INPUT); // still there: it goes on
    gameObject().isActive(true);
    setupInfo = setup;
    isModify = false;
    auto& list = *baseListViewManager;
    list.onSelect = [this] { RefrashListDisp(); };
    markTabs->onTab = [this] {
        auto mode = markTabs->GetModeKind();
        markTabs->Explain(mode == CardMarkTabs::ModeKind::LOCK     ? "WAREHOUSE_EXPLANATION_LOCK"
                          : mode == CardMarkTabs::ModeKind::CHOICE ? "WAREHOUSE_EXPLANATION_CHOICE"
                          : isStorage()                            ? "WAREHOUSE_EXPLANATION_PUT_OUT"
                                                                   : "WAREHOUSE_EXPLANATION_PUT_IN");
        // What was picked would be forgotten behind the marks.
        if (mode != CardMarkTabs::ModeKind::STATUS) baseListViewManager->ReleaseAll();
    };
    // The state is still INIT, so showTab doesn't call onTab yet; the tabs are opened only after
    // the list exists.
    showTab(tab);
    // The first function picks the row, the second starts a drag whose lifted row opens its
    // status.
    markTabs->Open(
        list, [&list](auto& row) { list.SelectItem(row); },
        [this, &list](auto& row) { list.DragStart(row, [this](auto& lifted) { showStatusOf(lifted); }); });
    set(State::OPEN);
    BaseMenu::Open([this] {
        if (state == State::OPEN) set(State::INPUT); // it may have been reset on its way
    });
}

// ---- boxes and kinds of cards
void WarehouseListMenu::changeTab(bool isEquip, bool isStorage) {
    // Storage counts 2 and equipment 1, so equipment in the storage is 3. tell depends on the same
    // order.
    auto tab = TabKind(int32_t(isStorage) * 2 + int32_t(isEquip));
    if (state != State::INPUT || tab == tabKind || markTabs->IsSending()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // Worked out before showTab changes the tab; afterwards the old kind of card couldn't be told
    // any more.
    bool isEquipNew = isEquip && !this->isEquip();
    // The list is built anew only in the callback, when the changed marks of the old tab have been
    // dealt with.
    markTabs->StatusRequest([this, tab, isEquipNew] {
        showTab(tab);
        if (isEquipNew)
            EventTutorialMaster::CheckTutorial(0, EventTutorialMaster::OpenType::ON_SVT_STORAGE_EQUIP_SELECT, {});
    });
}
void WarehouseListMenu::showTab(TabKind tab) {
    tabKind = tab;
    baseListViewManager->CreateList(tab, setupInfo);
    // The tab captions count the box on show, while RefrashListDisp counts the one the cards would
    // go to.
    auto here = WarehouseListViewManager::countsOf(isStorage());
    auto sum = [](int32_t count, int32_t room) { return LocalizationManager::Format("SUM_INFO", count, room); };
    CardKindTab{*servantTabButton, "btn_txt_servant", sum(here.servants, here.servantRoom)}.show(!isEquip());
    CardKindTab{*servantEquipTabButton, "btn_txt_zozizirizoda", sum(here.equips, here.equipRoom)}.show(isEquip());
    CardKindTab{*putInTabButton, "btn_txt_cardtoarchive"}.show(!isStorage());
    CardKindTab{*putOutTabButton, "btn_txt_archivetocard"}.show(isStorage());
    sendTitleSprite->spriteName(isStorage() ? "img_txt_cardspace" : "img_txt_archivespace");
    sendTitleSprite->makePixelPerfect();
    // The explanation depends on the box, so it is written again for each new tab. During the
    // first Open the state is INIT and this is left out.
    if (markTabs->onTab && state != State::INIT) markTabs->onTab();
    RefrashListDisp();
}
void WarehouseListMenu::RefrashListDisp() {
    auto& list = *baseListViewManager;
    auto there = WarehouseListViewManager::countsOf(!isStorage());
    // With room for 100 and 97 cards there, 3 places are left. A box with 105 gives 0 and not -5.
    int32_t room = there.room(isEquip()), space = std::max(room - there.sum(isEquip()), 0);
    auto sum = [](bool isOver, int32_t count, int32_t most) {
        return LocalizationManager::Format(isOver ? "SUM_OVER_INFO" : "SUM_INFO", count, most);
    };
    // Too many for the free places: the line changes to its "over" text and the decide button is
    // disabled below.
    bool isOver = list.NormalSum() > space;
    sendDataLabel->text(sum(isOver, space, room));
    selectDoneLabel->text(sum(list.NormalSum() > list.SendMax(), list.GetSelectSum(), list.SendMax()));
    allReleaseButton->SetButtonEnable(list.GetSelectSum() > 0, true);
    decideButton->SetButtonEnable(list.GetSelectSum() > 0 && !isOver, true);
}

// ---- moving
void WarehouseListMenu::OnClickReleaseAll() {
    if (state != State::INPUT) return;
    bool hasAny = baseListViewManager->GetSelectSum() > 0;
    // With nothing picked the tap only gives the warning sound.
    SoundManager::playSystemSe(hasAny ? SystemSeKind::CANCEL : SystemSeKind::WARNING);
    baseListViewManager->ReleaseAll();
}
// The window closes before anything else happens: it may be needed again at once.
void WarehouseListMenu::tell(int32_t firstKind, std::function<void(bool)> answered, int32_t param1, int32_t param2) {
    // firstKind has to be the first of its four kinds, since the tab is added to it:
    // NOTIFICATION_PUT_IN_SERVANT is 4, and with tab 3 it becomes 7,
    // NOTIFICATION_PUT_OUT_SERVANT_EQUIP.
    warehouseConfirmMenu->Open(WarehouseConfirmMenu::Kind(firstKind + int32_t(tabKind)),
                               whileAlive([this, answered](bool isDecide) {
                                   warehouseConfirmMenu->Close([answered, isDecide] { answered(isDecide); });
                               }),
                               param1, param2);
}
void WarehouseListMenu::OnClickDecide() {
    using Window = WarehouseConfirmMenu::Kind;
    auto& list = *baseListViewManager;
    if (state != State::INPUT || list.GetSelectSum() == 0) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    set(State::MOVE);
    // More than can be sent is told instead of asked, and no request follows. The window gets the
    // total there would be and the room: 12 picked and 95 there give 107 against 100.
    if (list.NormalSum() > list.SendMax()) {
        auto there = WarehouseListViewManager::countsOf(!isStorage());
        return tell(
            int32_t(Window::OVER_PUT_IN_SERVANT), [this](bool) { set(State::INPUT); },
            list.NormalSum() + there.sum(isEquip()), there.room(isEquip()));
    }
    // The state stays MOVE while the window is up, so a second tap on the button does nothing.
    // Cancelling keeps the picked cards.
    tell(int32_t(Window::CONFIRM_PUT_IN_SERVANT), [this](bool isDecide) {
        if (isDecide)
            requestMove();
        else
            set(State::INPUT);
    });
}
void WarehouseListMenu::requestMove() {
    List<int64_t> ids;
    for (auto& row : baseListViewManager->GetSelectList()) ids.add(row->OwnedId());
    // Reached later, when the state may have moved on; only in MOVE is the answer still for this
    // screen.
    auto end = whileAlive([this](const std::string& result) {
        if (state != State::MOVE) return;    // the scene has been left
        if (result == RequestBase::Failed) { // which was told; what is picked stays so
            baseListViewManager->ModifyList();
            return set(State::INPUT);
        }
        // Remembered until the end, so that OnClickBack reports MODIFY and not CANCEL.
        isModify = true;
        // Cards and counts are renewed before the notification opens, so the list behind it is
        // already the new one.
        showTab(tabKind);
        tell(int32_t(WarehouseConfirmMenu::Kind::NOTIFICATION_PUT_IN_SERVANT), [this](bool) { set(State::INPUT); });
    });
    // The box on show is where the cards come from: out of the storage when it is the storage,
    // into it otherwise.
    if (isStorage())
        NetworkManager::getRequest<StorageTakeoutRequest>(end)->beginRequest(ids);
    else
        NetworkManager::getRequest<StorageTakeinRequest>(end)->beginRequest(ids);
}

// ---- one card
void WarehouseListMenu::showStatusOf(CardListViewItem& row) {
    // The drag may have begun before the state changed, so it is tested again when the row is
    // lifted.
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    set(State::SERVANT_STATUS);
    std::function<void(bool, bool, int32_t)> ended =
        whileAlive([this](bool isModified, bool isChanged, int32_t questId) {
            // Added up and not assigned: a later visit without changes must not wipe out an
            // earlier one.
            isModify |= isModified;
            if (isModified) {
                // The rows are brought up to date first, so that releaseRefused goes by their new
                // state.
                baseListViewManager->ModifyList();
                baseListViewManager->releaseRefused();
            }
            if (isChanged) baseListViewManager->sortAgain();
            // INPUT returns, or the screen is left for a quest, only once the dialog has closed. A
            // questId of 0 means no quest.
            CommonUI::Instance()->CloseServantStatusDialog(whileAlive([this, questId] {
                if (questId > 0)
                    leave(ResultKind::SERVANT_QUEST);
                else
                    set(State::INPUT);
            }));
        });
    using Kind = ServantStatusDialog::Kind;
    CommonUI::Instance()->OpenServantStatusDialog(isStorage() ? Kind::STORAGE : Kind::NORMAL, row.UserServant(), ended);
}

// ---- the end
void WarehouseListMenu::OnClickBack() {
    // While marks are being sent, going back is refused as well.
    if (state != State::INPUT || markTabs->IsSending()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    leave(isModify ? ResultKind::MODIFY : ResultKind::CANCEL);
}
void WarehouseListMenu::leave(ResultKind result) {
    set(State::LEAVE);
    // The state is LEAVE by now, so no tap counts while the marks go out. The answer to the caller
    // waits for them.
    markTabs->StatusRequest([this, result] {
        // Emptied before the call, so that it runs once at most and the receiver may open the menu
        // again with a new callback. After Init it is null and nothing is called.
        if (auto once = std::exchange(callbackFunc, nullptr)) once(result);
    });
}
}
