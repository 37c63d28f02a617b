/*
 * Carries out the network client's wishes by handing them to CommonUI, the boot manager and the
 * scene manager. CommonUI is looked up anew at each use, since it may not exist, and the calls
 * then do without it. Callers reach all this through current(), which gives the object set by
 * use() or else a real one that lives as long as the program.
 */
#include "game/net/network_ui.h"
#include "engine/core/log.h"
#include "game/boot/management_manager.h"
#include "game/common/application.h"
#include "game/common/settings.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/publisher/plugin_scripts.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/story/script_manager.h"
#include "game/story/talk_script_info.h"
#include "game/ui/common/common_ui.h"

namespace game {

void NetworkUi::openDialog(Dialog dialog, const std::string& title, const std::string& message, Answer answer) {
    auto ui = CommonUI::Instance();
    // Without CommonUI the message goes to the log and the answer is never called, so whoever
    // asked hears nothing.
    if (!ui) return log::error("nobody can be told: " + message);
    switch (dialog) {
    case Dialog::Warning: ui->OpenWarningDialog(title, message, std::move(answer), true, true); break;
    case Dialog::Error: ui->OpenErrorDialog(title, message, std::move(answer)); break;
    case Dialog::Retry: ui->OpenRetryDialog(title, message, std::move(answer), true); break;
    case Dialog::RetryBoot: ui->OpenRetryBootDialog(title, message, std::move(answer)); break;
    case Dialog::DataUpdate: ui->OpenDataUpdateDialog(title, message, std::move(answer)); break;
    // Both button labels are passed in directly, because they can't be looked up before the texts
    // are loaded.
    case Dialog::ServerRetry: ui->OpenRetryDialog(title, message, "重試", "退出", std::move(answer)); break;
    }
}
bool NetworkUi::isBusyDataUpdateDialog() {
    auto ui = CommonUI::Instance();
    return ui && ui->isBusyDataUpdateDialog();
}
void NetworkUi::openNotice(const std::string& title, const std::string& message, bool isDecideSound,
                           std::function<void()> closed) {
    auto sound = isDecideSound ? SystemSeKind::DECIDE : SystemSeKind::CANCEL;
    if (auto ui = CommonUI::Instance())
        ui->OpenNotificationDialog(title, message, std::move(closed), {.canMaskTouchClose = true, .sound = sound});
}
void NetworkUi::SetConnect(bool isConnect) {
    if (auto ui = CommonUI::Instance()) ui->SetConnect(isConnect);
    // The flag is set even without CommonUI, so it follows the connection and not the overlay.
    ManagementManager::IsNetorking = isConnect;
}
bool NetworkUi::isDuringStartup() { return ManagementManager::IsDuringStartup(); }
void NetworkUi::reboot(bool isLogin) { ManagementManager::reboot(isLogin); }
void NetworkUi::returnToHub(bool isRefreshed) {
    if (auto ui = CommonUI::Instance()) {
        ui->SetLoadMode(ConnectMark::Mode::DEFAULT); // nobody loads any more
        ui->dropWindows();
    }
    MissionNotifyManager::Instance().CancelPause(); // of those that can't end it any more
    // Nobody goes on with a battle that he was thrown out of, and whoever isn't signed in has no hub.
    // One that was won all the same, only that no reply told it, has its story.
    using Scenes = MeridelSceneManager;
    // A story to resume counts only for a player who is signed in and wasn't sent back by a
    // refresh. Otherwise he goes to the Terminal, and only one who is there already, without a
    // refresh, gets the plain transition.
    auto talk = isRefreshed || !NetworkManager::IsLogin() ? nullptr : ScriptManager::GetTalkResumeInfo();
    if (!NetworkManager::IsLogin())
        Scenes::transitionSceneRefresh(SceneList::Type::Title);
    else if (talk && talk->talkType == TalkType::BATTLE_AFTER && talk->IsRestorable())
        Scenes::transitionSceneRefresh(SceneList::Type::BattleScript, Scenes::FadeType::BLACK, talk);
    else if (isRefreshed || !Scenes::checkNowScene(SceneList::Type::Terminal))
        Scenes::transitionSceneRefresh(SceneList::Type::Terminal);
    else
        Scenes::transitionScene(SceneList::Type::Terminal);
}
void NetworkUi::openStore() { WebViewPluginScript::LaunchView(settings::text("app.storeAddress")); }
void NetworkUi::quit() { Application::Quit(); }

void NetworkUi::tryNextDataServer(const std::string& errorCode, std::function<void()> again) {
    ManagementManager::TryNewTextCDNUrl(errorCode, false, std::move(again));
}

// Returns a reference to the pointer itself, so that use() can assign through it. As a local
// static it is ready at the first call, whatever the order of initialisation.
static NetworkUi*& chosen() {
    static NetworkUi* ui = nullptr;
    return ui;
}
NetworkUi& NetworkUi::current() {
    static NetworkUi real;
    return chosen() ? *chosen() : real;
}
// Only the pointer is kept: the object must live until use(nullptr) brings back the real one.
void NetworkUi::use(NetworkUi* ui) { chosen() = ui; }
}
