/*
 * Steers the menu of the player's cards by a state in which only INPUT lets touches through to the
 * list. Open() fills the list and slides in, a touched card leads to its status window and back,
 * and a tab fills the list with another kind. Changing the tab and leaving both go through
 * StatusRequest() first and do their work in its callback, so waiting marks are dealt with while
 * their rows still exist.
 */
#include "game/cards/chara_graph_list_menu.h"
#include "game/cards/card_kind_tab.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(CharaGraphListMenu, servantListViewManager, markTabs, servantTabButton, servantEquipTabButton,
       commandCodeTabButton)
CALLABLE(CharaGraphListMenu, OnClickTabServant, OnClickTabServantEquip, OnClickTabCommandCode)

void CharaGraphListMenu::set(State next) {
    state = next;
    markTabs->IsInput(state == State::INPUT);
}
void CharaGraphListMenu::Init() {
    servantListViewManager->DestroyList();
    // What is still under way then ends quietly: leave() finds no callback to report to, and the
    // end of the slide-in finds INIT and doesn't switch to INPUT.
    callbackFunc = nullptr;
    state = State::INIT;
    BaseMenu::Init();
}
void CharaGraphListMenu::Open(CallbackFunc callback) {
    callbackFunc = std::move(callback);
    // This is also the way back from LEAVE when the owner could not leave after all. List and tab
    // stay as they are, and only the callback is new.
    if (state != State::INIT) return set(State::INPUT); // still there: it goes on
    gameObject().isActive(true);
    markTabs->Open(
        *servantListViewManager, [this](auto& row) { showStatusOf(row); }, [this](auto& row) { showStatusOf(row); });
    showTab(TabKind::SERVANT);
    set(State::OPEN);
    BaseMenu::Open([this] {
        if (state == State::OPEN) set(State::INPUT); // it may have been reset on its way
    });
}

// ---- kinds of cards
void CharaGraphListMenu::changeTab(TabKind tab) {
    // The state stays INPUT while a tab's marks are being sent, so IsSending() has to be asked as
    // well, or a second tap would start another change.
    if (state != State::INPUT || tab == tabKind || markTabs->IsSending()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    markTabs->StatusRequest([this, tab] {
        showTab(tab);
        if (tab == TabKind::SERVANT_EQUIP)
            EventTutorialMaster::CheckTutorial(0, EventTutorialMaster::OpenType::ON_SVT_LIST_EQUIP_SELECT, {});
    });
}
void CharaGraphListMenu::showTab(TabKind tab) {
    using Kind = ServantListViewManager::Kind;
    // Indexed by TabKind, so the order must follow that enum. The same holds for tabs below, where
    // the index is compared with the tab.
    static constexpr Kind kinds[] = {Kind::SERVANT, Kind::SERVANT_EQUIP, Kind::COMMAND_CODE};
    tabKind = tab;
    servantListViewManager->CreateList(
        kinds[int32_t(tab)], make<EventUpValSetupInfo>(table<EventMaster>().GetEventValUpEventIdList(false), false));

    int32_t servants = 0, equips = 0;
    table<UserServantMaster>().getCount(servants, equips, true);
    auto player = UserGameMaster::getSelfUserGame();
    auto count = [](const char* key, int32_t held, int32_t room) {
        return LocalizationManager::Format(key, held, room);
    };
    const CardKindTab tabs[] = {{*servantTabButton, "btn_txt_servant",
                                 count("CHARA_GRAPH_TAB_SERVANT", servants, player ? player->svtKeep : 0)},
                                {*servantEquipTabButton, "btn_txt_zozizirizoda",
                                 count("CHARA_GRAPH_TAB_SERVANT_EQUIP", equips, player ? player->svtEquipKeep : 0)},
                                {*commandCodeTabButton, "btn_txt_cc",
                                 count("CHARA_GRAPH_TAB_COMMAND_CODE", table<UserCommandCodeMaster>().getCount(),
                                       player ? player->CommandCodeKeep() : 0)}};
    for (int32_t i = 0; i < int32_t(TabKind::SUM); ++i) tabs[i].show(i == int32_t(tab));
}

// ---- one card
void CharaGraphListMenu::showStatusOf(CardListViewItem& row) {
    // Taps and long presses both end here. Since the state leaves INPUT before the window opens, a
    // second touch can't open another one.
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    set(State::SHOW_STATUS);
    constexpr auto Kind = ServantStatusDialog::Kind::NORMAL;
    auto ui = CommonUI::Instance();
    std::function<void(bool, bool, int32_t)> ended = whileAlive(
        [this](bool isModify, bool isChanged, int32_t questId) { EndShowStatus(isModify, isChanged, questId); });
    if (row.IsCommandCode())
        ui->OpenServantStatusDialog(Kind, row.UserCommandCode(), ended);
    else
        ui->OpenServantStatusDialog(Kind, row.UserServant(), ended);
}
void CharaGraphListMenu::EndShowStatus(bool isModify, bool isIndividualityChanged, int32_t questId) {
    // The rows are brought up to date before the window closes. They are sorted again only if
    // something changed that may move them.
    if (isModify) servantListViewManager->ModifyList();
    if (isIndividualityChanged) servantListViewManager->sortAgain();
    CommonUI::Instance()->CloseServantStatusDialog(whileAlive([this, questId] {
        // With a quest chosen the state goes from SHOW_STATUS straight to LEAVE, so the cards take
        // no touch in between.
        if (questId > 0)
            leave(ResultKind::SERVANT_QUEST);
        else
            set(State::INPUT);
    }));
}

// ---- the end
void CharaGraphListMenu::OnClickBack() {
    if (state != State::INPUT || markTabs->IsSending()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    leave(ResultKind::CANCEL);
}
void CharaGraphListMenu::leave(ResultKind result) {
    set(State::LEAVE);
    markTabs->StatusRequest([this, result] {
        // The member is emptied before the call, so the report comes once, and a callback that
        // opens the menu again can set a new one without losing it.
        if (auto once = std::exchange(callbackFunc, nullptr)) once(result);
    });
}
}
