/*
 * Runs two pages that differ by isForGifts, both made of an input half and a display half of which
 * one is visible. enter() picks the half: the display if the account has a valid key, otherwise
 * the input. On the input half OnChangeInput() decides whether the button can be used, and
 * OnClickSend() passes the text to exchange(). On the display half the key can be copied, or left
 * for the input after a question.
 */
#include "game/room/continue_device_component.h"
#include "engine/view/label.h"
#include "engine/view/text_input.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/continue_prepare_request.h"
#include "game/publisher/plugin_scripts.h"
#include "game/room/my_room_control.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/web_view_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_account.h"
#include "game/userdata/user_present_box.h"

namespace game {
FIELDS(ContinueDeviceComponent, isForGifts, continueDeviceInputMenu, continueDeviceDispMenu, passward1Input,
       decideButton, titleLabel, explanationLabel, decideLabel, cancelLabel, continueCodeLabel, copyLabel, anotherLabel)
CALLABLE(ContinueDeviceComponent, OnChangeInput, OnClickSend, OnClickCopy, OnClickAnother, OnClickCancel, OnClickPage)

MyRoomPage::Kind ContinueDeviceComponent::kind() const {
    if (isForGifts) return {TitleKind::SERIAL_CODE, Beside::FIGURE, {8, "MYROOM_MENU_NAME_7", "img_myroom_7"}};
    return {TitleKind::CONTINUE_DEVICE, Beside::NOTHING, {9, "MYROOM_MENU_NAME_8", "img_myroom_8"}};
}
bool ContinueDeviceComponent::isThere() const {
    return isForGifts ? BalanceConfig::SerialCodeMenuDispFlg == 1 : NetworkManager::PlatformManagement()[5] != 0;
}
void ContinueDeviceComponent::wake() {
    passward1Input->onChange.add(this, "OnChangeInput");
    passward1Input->defaultText(text("CONTINUE_DEVICE_INPUT_EXPLANATIOIN3"));
    decideLabel->text(text("CONTINUE_DEVICE_INPUT_DECIDE"));
    copyLabel->text(text("CONTINUE_DEVICE_DISP_COPY"));
    anotherLabel->text(text("CONTINUE_DEVICE_DISP_DECIDE"));
    cancelLabel->text(text("CONTINUE_DEVICE_DISP_CANCEL"));
}
// Switches between the halves; just one is active afterwards. The title has three cases, because
// the input half belongs to both pages, while the display half is reached only with a key.
void ContinueDeviceComponent::showInput(bool isInput) {
    continueDeviceInputMenu->isActive(isInput);
    continueDeviceDispMenu->isActive(!isInput);
    titleLabel->text(text(!isInput     ? "CONTINUE_DEVICE_DISP_TITLE"
                          : isForGifts ? "WEB_VIEW_TITLE_SERIAL_CODE"
                                       : "CONTINUE_DEVICE_INPUT_TITLE"));
    explanationLabel->text(isInput ? text("CONTINUE_DEVICE_INPUT_EXPLANATION")
                                   : text("CONTINUE_DEVICE_DISP_EXPLANATIOIN2") + "\n" +
                                         text("CONTINUE_DEVICE_WARNING_MESSAGE"));
    passward1Input->value("");
    // Called by hand so that the button fits the emptied field: no characters are fewer than 4,
    // which switches it off.
    OnChangeInput();
}
Task ContinueDeviceComponent::enter() {
    // The page for gifts never looks for a key and so always begins with the input.
    auto key = isForGifts ? nullptr : table<UserContinueMaster>().getEntityFromId(userId());
    // A key marked as deleted counts as none.
    bool hasKey = key && !key->isDel;
    continueCodeLabel->text(hasKey ? key->continueKey : "");
    showInput(!hasKey);
    co_return;
}

// ---- codes
void ContinueDeviceComponent::OnChangeInput() {
    constexpr size_t Shortest = 4;
    auto& typed = passward1Input->value();
    // At least 4 characters, all of them letters or digits: "ab12" passes, "ab1" is too short and
    // "ab-12" fails for its hyphen. The cast matters because std::isalnum() is undefined for
    // negative values, which a plain char can have for bytes above 127.
    bool isCode =
        typed.size() >= Shortest && std::ranges::all_of(typed, [](char c) { return std::isalnum(uint8_t(c)); });
    decideButton->SetButtonEnable(isCode, true);
}
void ContinueDeviceComponent::OnClickSend() {
    if (room().isHeld() || !decideButton->isEnabled()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The text goes over by value, so what happens to the field during the request doesn't change
    // the code that is sent.
    run(exchange(passward1Input->value()));
}
Task ContinueDeviceComponent::exchange(std::string code) {
    auto holding = room().hold();
    // Success is measured by the present box and not by the reply: the request has worked if more
    // presents are there afterwards. With 5 before and 6 after, the field is emptied and the
    // message appears; with 5 and 5 the code stays in the field.
    auto presents = [] { return table<UserPresentBoxMaster>().getVaildList(userId()).size(); };
    auto before = presents();
    co_await replyTo<ContinuePrepareRequest>(code);
    if (presents() <= before) co_return; // a refusal was told
    passward1Input->value("");
    CommonUI::Instance()->OpenNotificationDialog({}, text("CONTINUE_DEVICE_GIFT_MESSAGE"), nullptr,
                                                 {.canMaskTouchClose = true});
}
void ContinueDeviceComponent::OnClickCancel() {
    if (room().isHeld()) return;
    // Leaving the key sounds like a decision, leaving the input like a cancellation.
    SoundManager::playSystemSe(continueDeviceDispMenu->isActive() ? SystemSeKind::DECIDE : SystemSeKind::CANCEL);
    room().Close();
}

void ContinueDeviceComponent::OnClickPage() {
    if (room().isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The callback does nothing by itself. It carries the hold, so the room stays held for as long
    // as the web view keeps the callback.
    WebViewManager::OpenViewDynamic(text("WEB_VIEW_TITLE_SERIAL_CODE"), "SerialCodeTop", [holding = room().hold()] {});
}

// ---- the key
void ContinueDeviceComponent::OnClickCopy() {
    if (room().isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    CommonServicePluginScript::SetClipBoardText(continueCodeLabel->text());
    CommonUI::Instance()->OpenNotificationDialog({}, text("CONTINUE_DEVICE_DIALOG_MESSAGE1"));
}
void ContinueDeviceComponent::OnClickAnother() {
    if (room().isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    run(another());
}
Task ContinueDeviceComponent::another() {
    auto holding = room().hold();
    // Only the view changes here. The key isn't touched, and enter() shows it again on the next
    // visit.
    if (co_await askPlayer({}, text("CONTINUE_DEVICE_CONFIRM_MESSAGE2"))) showInput(true);
}
}
