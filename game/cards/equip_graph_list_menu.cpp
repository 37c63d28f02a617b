#include "game/cards/equip_graph_list_menu.h"
#include "game/boot/management_manager.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/card_status_sync_request.h"
#include "game/party/party_list_view_item.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(EquipGraphListMenu, servantEquipListViewManager, statusTabButton, lockTabButton, choiceTabButton,
       scaleChangeTabButton, explanationLabel, titleInfo)
CALLABLE(EquipGraphListMenu, OnClickDecide, OnClickCancel, OnClickTabStatus, OnClickTabLock, OnClickTabChoice,
         OnClickScaleChange)

void EquipGraphListMenu::set(State next) {
    state = next;
    servantEquipListViewManager->IsInput(state == State::INPUT);
}
void EquipGraphListMenu::Open(const Ref<PartyListViewItem>& party, int32_t member,
                              const Ref<EventUpValSetupInfo>& setup, CallbackFunc callback) {
    if (state != State::INIT && state != State::INPUT && state != State::SELECTED) return;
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
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickCancel(); }));
    auto& list = *servantEquipListViewManager;
    try {
        list.CreateList(party, member, setup);
    } catch (const std::exception&) { // rows that don't fit the master data: only a new start brings them in line
        CommonUI::Instance()->OpenErrorDialog("", text("GENERIC_ERROR_MESSAGE"),
                                              [](bool) { ManagementManager::reboot(); });
        return;
    }
    list.SetCallback([this](auto kind, auto& row) { OnSelectServantEquip(kind, row); });
    scaleChangeTabButton->get<Sprite>()->spriteName(list.GetScaleButtonSpriteName());
    SetTabKind(ModeKind::STATUS);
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

// ---- tabs
void EquipGraphListMenu::SetTabKind(ModeKind mode) {
    modeKind = mode;
    const std::pair<UICommonButton*, const char*> tabs[] = {
        {&*statusTabButton, "select"}, {&*lockTabButton, "alllock"}, {&*choiceTabButton, "allchoice"}};
    for (int32_t i = 0; i < int32_t(ModeKind::SUM); ++i) {
        auto& [button, name] = tabs[i];
        bool isThis = i == int32_t(mode);
        button->get<Sprite>()->spriteName(std::string("button_") + name + (isThis ? "_reg" : "_unreg"));
        button->SetColliderEnable(!isThis, true);
    }
    const char* const about[] = {"STATUS", "LOCK", "CHOICE"};
    explanationLabel->text(text(std::string("SERVANT_EQUIP_OPERATION_EXPLANATION_") + about[int32_t(mode)]));
}
void EquipGraphListMenu::changeTab(ModeKind mode) {
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    StatusRequest([this, mode] { SetTabKind(mode); });
}
void EquipGraphListMenu::StatusRequest(Callback then) {
    auto& list = *servantEquipListViewManager;
    List<int64_t> marked, revoked;
    bool isLock = modeKind == ModeKind::LOCK, isChoice = modeKind == ModeKind::CHOICE;
    bool isWaiting =
        (isLock && list.GetSwapLockList(marked, revoked)) || (isChoice && list.GetSwapChoiceList(marked, revoked));
    if (!isWaiting) return then();
    NetworkManager::getRequest<CardStatusSyncRequest>(whileAlive([this, then](const std::string&) {
        servantEquipListViewManager->ModifyList(); // as it is stored now, also after a refusal
        then();
    }))->beginRequest(marked, revoked, false, isLock, isChoice);
}
void EquipGraphListMenu::OnClickScaleChange() {
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    servantEquipListViewManager->ChangeIconScale();
    scaleChangeTabButton->get<Sprite>()->spriteName(servantEquipListViewManager->GetScaleButtonSpriteName());
}

// ---- rows
void EquipGraphListMenu::OnSelectServantEquip(EquipGraphListViewManager::ResultKind kind, const Ref<Row>& row) {
    if (state != State::INPUT) return;
    if (kind == EquipGraphListViewManager::ResultKind::SHOW_STATUS) {
        if (modeKind == ModeKind::STATUS) showStatusOf(*row);
        return;
    }
    if (modeKind == ModeKind::STATUS) {
        servantEquipListViewManager->IsInput(false); // there may be a question first
        return servantEquipListViewManager->SelectEquip(row, [this] { set(state); });
    }
    bool isLock = modeKind == ModeKind::LOCK;
    SoundManager::playSystemSe(isLock ? SystemSeKind::LOCK : SystemSeKind::DECIDE);
    isLock ? row->SwapLock() : row->SwapChoice();
    servantEquipListViewManager->RefrashListDisp();
}
void EquipGraphListMenu::showStatusOf(const Row& row) {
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
    StatusRequest([this, result, row] {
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
