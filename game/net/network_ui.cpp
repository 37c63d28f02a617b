#include "game/net/network_ui.h"
#include "engine/core/log.h"
#include "game/boot/management_manager.h"
#include "game/boot/meridel_scene_manager.h"
#include "game/common/application.h"
#include "game/common/settings.h"
#include "game/publisher/plugin_scripts.h"

namespace game {
using engine::notBuilt;

void NetworkUi::openDialog(Dialog dialog, const std::string&, const std::string&, Answer) {
    switch (dialog) {
    case Dialog::Warning: notBuilt("CommonUI.OpenWarningDialog"); break;
    case Dialog::Error: notBuilt("CommonUI.OpenErrorDialog"); break;
    case Dialog::Retry: notBuilt("CommonUI.OpenRetryDialog"); break;
    case Dialog::RetryBoot: notBuilt("CommonUI.OpenRetryBootDialog"); break;
    case Dialog::DataUpdate: notBuilt("CommonUI.OpenDataUpdateDialog"); break;
    case Dialog::ServerRetry: notBuilt("CommonUI.OpenRetryDialog"); break; // "重試", "退出"
    }
}
bool NetworkUi::isBusyDataUpdateDialog() {
    notBuilt("CommonUI.isBusyDataUpdateDialog");
    return false;
}
void NetworkUi::openNotice(const std::string&, const std::string&, bool, std::function<void()>) {
    notBuilt("CommonUI.OpenNotificationDialog");
}
void NetworkUi::SetConnect(bool isConnect) {
    notBuilt("CommonUI.SetConnect");
    ManagementManager::IsNetorking = isConnect;
}
bool NetworkUi::isDuringStartup() { return ManagementManager::IsDuringStartup(); }
void NetworkUi::reboot(bool isLogin) { ManagementManager::reboot(isLogin); }
void NetworkUi::returnToHub(bool isRefreshed) {
    if (isRefreshed)
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal);
    else
        MeridelSceneManager::transitionScene(SceneList::Type::Terminal);
}
void NetworkUi::openStore() { WebViewPluginScript::LaunchView(settings::text("app.storeAddress")); }
void NetworkUi::quit() { Application::Quit(); }

void NetworkUi::tryNextDataServer(const std::string& errorCode, std::function<void()> again) {
    ManagementManager::TryNewTextCDNUrl(errorCode, false, std::move(again));
}

static NetworkUi*& chosen() {
    static NetworkUi* ui = nullptr;
    return ui;
}
NetworkUi& NetworkUi::current() {
    static NetworkUi real;
    return chosen() ? *chosen() : real;
}
void NetworkUi::use(NetworkUi* ui) { chosen() = ui; }
}
