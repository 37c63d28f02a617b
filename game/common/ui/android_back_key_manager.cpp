/*
 * Turns the back key into a click on one of the buttons that screens have registered. The
 * singleton holds them in btnObjList, the newest at the end. update() notices the key, press()
 * lets a web view or a running fade go first, and pressNewest() chooses the button and decides
 * between a click, the question whether to quit and the one whether to give up.
 */
#include "game/common/ui/android_back_key_manager.h"
#include "engine/device/device.h"
#include "engine/view/input.h"
#include "engine/view/pointer.h"
#include "game/common/application.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/localization_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_master.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/web_view_manager.h"
#include "game/ui/list/ui_touch_press.h"

namespace game {
FIELDS(AndroidBackKeyManager)
FIELDS(AndroidBackKeyTarget, targetObject)

void AndroidBackKeyManager::AddBackBtn(GameObject* obj) {
    // Taking the object out first keeps it in the list once and moves it to the end: [A, B]
    // becomes [B, A] when A is added again.
    auto manager = Instance();
    if (!manager || !obj) return;
    RemoveBackBtn(obj);
    manager->btnObjList.emplace_back(obj);
}
void AndroidBackKeyManager::RemoveBackBtn(const GameObject* obj) {
    if (auto manager = Instance()) std::erase_if(manager->btnObjList, [=](auto& known) { return known.get() == obj; });
}
void AndroidBackKeyManager::AddBackKeyTarget(GameObject* obj) {
    // The component registers the object in its enable(). That is why such a button comes back
    // after pressNewest() has dropped it while hidden.
    if (obj && Instance()) obj->ensure<AndroidBackKeyTarget>();
}
void AndroidBackKeyManager::ShowToast(const std::string& text) {
    if (ToastEnabled) engine::Device::get().showMessage(text);
}

void AndroidBackKeyManager::update() {
    if (Input::wentDown(engine::Key::Escape) && !Input::isHeld()) press();
}
void AndroidBackKeyManager::press() {
    // A busy web view gets the key for itself; no button of the game sees it.
    if (WebViewManager::IsBusy()) return WebViewManager::PressBackKey();
    auto ui = CommonUI::Instance();
    if (ui && ui->maskFadeIsBusy()) return;
    if (!pressNewest()) ShowToast(text("GLOBAL_ANDROID_BACKKEY_INVALID"));
}

// Where the way back leads out of the game.
static bool isTitle(GameObject& button) { return button.root().name() == "TitleScene" && button.name() == "MainPanel"; }
static bool isHubTop(GameObject& button) {
    auto parent = button.parent(), frame = parent ? parent->parent() : nullptr;
    // The names alone don't suffice: while the hub isn't waiting in its list area, the same button
    // is clicked like any other.
    if (button.root().name() != "TerminalScene" || !frame || frame->name() != "TitleInfo") return false;
    auto hub = TerminalSceneComponent::Instance();
    return hub && hub->IsTerminalListAreaWait();
}
static void askToQuit() {
    auto ui = CommonUI::Instance();
    if (!ui) return;
    ui->OpenConfirmDecideDlg("", text("BACK_BUTTON_CONFIRM"), text("BACK_BUTTON_CONFIRM_YES"),
                             text("BACK_BUTTON_CONFIRM_NO"), [ui = Ptr<CommonUI>(ui)](bool isDecide) {
                                 ui->CloseConfirmDialog([=] {
                                     // Quits only once the dialog reports that it has closed; with
                                     // the other answer nothing more happens.
                                     if (isDecide) Application::Quit();
                                 });
                             });
}

// From the skills the way back is to give up, but for a guided battle. It never leads on to the cards.
static bool isAttack(GameObject& button) { return button.root().name() == "BattleScene" && button.name() == "click"; }
static bool askToGiveUp() {
    auto master = world().find<BattlePerformanceMaster>();
    // If any of these fails, the result is false and the press counts as one without effect.
    bool isAsked = master && master->IsTacticalPhaseWait() && !master->director().data->isTutorial();
    if (isAsked) master->OpenRetireWindowSA();
    return isAsked;
}

// Hidden or vanished buttons are dropped from the end only, up to the first that is shown.
bool AndroidBackKeyManager::pressNewest() {
    while (!btnObjList.empty() && (!btnObjList.back() || !btnObjList.back()->isShown())) btnObjList.pop_back();
    // Covered buttons are passed over but stay listed, since they count again once whatever lies
    // over them is gone.
    auto open = std::ranges::find_if(btnObjList.rbegin(), btnObjList.rend(),
                                     [](auto& known) { return known && Pointer::isReachable(*known); });
    if (open == btnObjList.rend()) return false;
    auto& button = **open;
    if (isAttack(button)) return askToGiveUp();
    if (isTitle(button) || isHubTop(button))
        askToQuit();
    else if (auto press = button.get<UITouchPress>())
        press->Click();
    else
        button.send("OnClick");
    return true;
}
}
