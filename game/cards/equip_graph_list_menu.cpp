#include "game/cards/equip_graph_list_menu.h"
#include "game/boot/management_manager.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/party/party_list_view_item.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(EquipGraphListMenu, servantEquipListViewManager, markTabs, titleInfo)
CALLABLE(EquipGraphListMenu, OnClickDecide, OnClickCancel)

void EquipGraphListMenu::set(State next) {
    state = next;
    markTabs->IsInput(state == State::INPUT);
}
void EquipGraphListMenu::wake() {
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickCancel(); }));
}
void EquipGraphListMenu::Open(const Ref<PartyListViewItem>& party, int32_t member,
                              const Ref<EventUpValSetupInfo>& setup, CallbackFunc callback) {
    Settle();
    callbackFunc = std::move(callback);
    if (state != State::INIT) return set(State::INPUT); // still there from the last choice
    gameObject().isActive(true);
    using Title = TitleInfoControl::TitleKind;
    titleInfo->setTitleInfo(nullptr, true, "", Title::FORM_SVT_EQUIP_SELECT);
    constexpr int32_t HeaderDepth = 100;
    titleInfo->changeTitleInfo(true, Title::FORM_SVT_EQUIP_SELECT, 0);
    titleInfo->setDepth(HeaderDepth);
    titleInfo->setBackBtnDepth(HeaderDepth + 2);
    titleInfo->setBackBtnSprite(true);
    auto& list = *servantEquipListViewManager;
    try {
        list.CreateList(party, member, setup);
    } catch (const std::exception&) { // rows that don't fit the master data: only a new start brings them in line
        CommonUI::Instance()->OpenErrorDialog("", text("GENERIC_ERROR_MESSAGE"),
                                              [](bool) { ManagementManager::reboot(); });
        return;
    }
    markTabs->Open(
        list, [this](auto& row) { choose(static_cast<Row&>(row)); }, [this](auto& row) { showStatusOf(row); });
    set(State::OPEN);
    BaseMenu::Open([this] {
        using Flag = TutorialFlag::Id;
        using Image = TutorialFlag::ImageId;
        if (!TutorialFlag::Get(Flag::TUTORIAL_LABEL_DECK_SVT_EQUIP)) {
            CommonUI::Instance()->OpenTutorialImageDialog({Image::EQUIP_INFO_1, Image::EQUIP_INFO_2},
                                                          Flag::TUTORIAL_LABEL_DECK_SVT_EQUIP, nullptr);
        }
        set(State::INPUT);
    });
}
void EquipGraphListMenu::Close(Callback callback) {
    set(State::CLOSE);
    BaseMenu::Close([this, callback] {
        servantEquipListViewManager->DestroyList();
        state = State::INIT;
        callIfSet(callback);
    });
}

// ---- rows
void EquipGraphListMenu::choose(Row& row) {
    if (state != State::INPUT) return;
    set(State::SELECTED); // there may be a question first
    servantEquipListViewManager->SelectEquip(&row, [this] { set(State::INPUT); });
}
void EquipGraphListMenu::showStatusOf(const CardListViewItem& row) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    set(State::SHOW_STATUS);
    std::function<void(bool)> ended = whileAlive([this](bool isModify) {
        if (isModify) servantEquipListViewManager->ModifyList();
        CommonUI::Instance()->CloseServantEquipStatusDialog(whileAlive([this] { set(State::INPUT); }));
    });
    CommonUI::Instance()->OpenServantEquipStatusDialog(ServantStatusDialog::Kind::NORMAL, row.UserServant(),
                                                       row.IsUse() || row.IsBase(), ended);
}

// ---- the end
void EquipGraphListMenu::finish(ResultKind result, const Ref<Row>& row) {
    markTabs->StatusRequest([this, result, row] {
        if (auto once = std::exchange(callbackFunc, nullptr)) once(result, row);
    });
}
void EquipGraphListMenu::OnClickCancel() {
    if (state != State::INPUT) return;
    set(State::SELECTED);
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    finish(ResultKind::CANCEL, nullptr);
}
void EquipGraphListMenu::OnClickDecide() {
    if (state != State::INPUT) return;
    set(State::SELECTED);
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    auto row = servantEquipListViewManager->GetSelectItem();
    auto info = servantEquipListViewManager->GetServantItemInfo();
    auto servant = row && info ? info->UserServant() : nullptr;
    auto guest = servant && servant->IsEventJoin() && !servant->IsNoPeriod() ? servant->getEventServant() : nullptr;
    if (!guest) return finish(ResultKind::DECIDE, row);
    // A servant that leaves with its event: the player shall know until when the equipment helps.
    CommonUI::Instance()->OpenNotificationDialog(
        text("EQUIP_GRAPH_EVENT_SERVANT_WARNING_TITLE"),
        LocalizationManager::Format("EQUIP_GRAPH_EVENT_SERVANT_WARNING_MESSAGE", guest->getEndTimeStr()),
        Callback(whileAlive([this, row] { finish(ResultKind::DECIDE, row); })), {.canMaskTouchClose = true});
}
}
