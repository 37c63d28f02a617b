#include "game/net/network_ui.h"
#include "engine/core/log.h"

namespace game {
using engine::notBuilt;

void NetworkUi::openDialog(Dialog dialog, const std::string&, const std::string&, Answer) {
    switch (dialog) {
    case Dialog::Warning: notBuilt("CommonUI.OpenWarningDialog"); break;
    case Dialog::Error: notBuilt("CommonUI.OpenErrorDialog"); break;
    case Dialog::Retry: notBuilt("CommonUI.OpenRetryDialog"); break;
    case Dialog::RetryBoot: notBuilt("CommonUI.OpenRetryBootDialog"); break;
    }
}
void NetworkUi::openNotice(const std::string&, const std::string&, bool, std::function<void()>) {
    notBuilt("CommonUI.OpenNotificationDialog");
}
void NetworkUi::SetConnect(bool) {
    notBuilt("CommonUI.SetConnect");
    notBuilt("ManagementManager.IsNetorking");
}
bool NetworkUi::isDuringStartup() {
    notBuilt("ManagementManager.IsDuringStartup");
    return false;
}
void NetworkUi::reboot(bool) { notBuilt("ManagementManager.reboot"); }
void NetworkUi::returnToHub(bool) { notBuilt("MeridelSceneManager.transitionSceneRefresh"); }
void NetworkUi::openStore() { notBuilt("WebViewPluginScript.LaunchView"); }
void NetworkUi::quit() { notBuilt("Application.Quit"); }

void NetworkUi::tryNextDataServer(const std::string&, std::function<void()>) {
    notBuilt("ManagementManager.TryNewTextCDNUrl");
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
