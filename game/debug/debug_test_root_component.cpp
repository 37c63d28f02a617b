#include "game/debug/debug_test_root_component.h"
#include "engine/core/answer.h"
#include "engine/view/label.h"
#include "game/assets/asset_manager.h"
#include "game/assets/asset_storage_cache.h"
#include "game/boot/management_manager.h"
#include "game/boot/user_save_data.h"
#include "game/common/application.h"
#include "game/common/manager_config.h"
#include "game/common/tutorial_flag.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/top_home_request.h"
#include "game/publisher/plugin_scripts.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"

namespace game {
FIELDS(DebugTestRootComponent, userInfoObject, assetbundleInfoObject, returnButtonObject, serverInfoLabel,
       userInfoLabel, versionInfoLabel, folderInfoLabel, topMenu)
CALLABLE(DebugTestRootComponent, Login, RequestLogin, ClearAssetStorageCache, ClearMasterDataCache, ClearUserInfo,
         ClearReboot, Reboot, ClientTutorialComplete, EntryService, ReleaseService, TestService, SwitchingAllocMem,
         BootSelect, RecoverActionPoints, OrganizationScene, TitleScene)
using Scenes = MeridelSceneManager;

void DebugTestRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    setMainMenuBar(int32_t(MainMenuBar::Kind::NONE));
    showInfo();
    returnButtonObject->isActive(ManagerConfig::ServerDefaultType != "SCRIPT");
    topMenu->Init();
    SoundManager::stopBgm();
    Scenes::endInitialize(this);
}
void DebugTestRootComponent::showInfo() {
    userInfoObject->isActive(false);
    assetbundleInfoObject->isActive(!ManagerConfig::UseMock);
    if (ManagerConfig::UseMock) return;
    if (NetworkManager::ReadAuth() == NetworkManager::ReadResult::OK && NetworkManager::UserId() > 0) {
        userInfoObject->isActive(true);
        serverInfoLabel->text("Server " + NetworkManager::UserCreateServer());
        userInfoLabel->text("UserId " + std::to_string(NetworkManager::UserId()));
    }
    versionInfoLabel->text(std::to_string(DataManager::getMasterDataVersion()) + " " + AssetManager::GetDateVersion());
    folderInfoLabel->text("[" + NetworkManager::GetDataServerFolderName() + "]");
}

// ---- the player
Task DebugTestRootComponent::Login() {
    if (ManagerConfig::UseMock || NetworkManager::IsLogin() || NetworkManager::UserId() < 1 ||
        !NetworkManager::CheckUserCreateServer())
        co_return;
    co_await answer<std::string>([](auto tell) { NetworkManager::RequestLogin(tell, true); });
    co_await answer<std::string>([](auto tell) { NetworkManager::getRequest<TopHomeRequest>(tell)->beginRequest(); });
    showInfo();
}
void DebugTestRootComponent::RequestLogin() {
    NetworkManager::RequestLogin(whileAlive([this](const std::string& result) {
                                     bool isUnknown = result == "do_signup";
                                     sendMessage(isUnknown ? "REQUEST_DO_SIGNUP" : "REQUEST_OK");
                                 }),
                                 true);
}
void DebugTestRootComponent::ClientTutorialComplete() { TutorialFlag::CompleteProgress(); }
Task DebugTestRootComponent::RecoverActionPoints() {
    auto ui = CommonUI::Instance();
    co_await answer<Told>([ui](auto tell) { ui->OpenUserGameActRecoverMenu([tell](AnyKind) { tell(); }); });
    ui->CloseUserGameActRecoverMenu();
}

// ---- what is kept on the device
void DebugTestRootComponent::ClearAssetStorageCache() { AssetStorageCache::ClearCacheAll(true); }
void DebugTestRootComponent::ClearMasterDataCache() { DataManager::ClearCacheAll(); }
void DebugTestRootComponent::ClearUserInfo(bool clearAsset) {
    UserSaveData::DeleteSaveData(clearAsset);
    showInfo();
}
void DebugTestRootComponent::ClearReboot() {
    AssetStorageCache::ClearCache(true);
    Application::Quit();
}

// ---- the game, and the device's services
void DebugTestRootComponent::Reboot() { ManagementManager::reboot(); }
void DebugTestRootComponent::EntryService() {
    NetworkManager::EntryService(whileAlive([this](const std::string&) { sendMessage("SERVICE_OK"); }));
}
void DebugTestRootComponent::ReleaseService() { NetworkManager::ReleseService(); }
void DebugTestRootComponent::TestService() { CommonServicePluginScript::AlertDialog("Test"); }
void DebugTestRootComponent::SwitchingAllocMem() { CommonUI::Instance()->switchingAllocMem(); }
Task DebugTestRootComponent::BootSelect() {
    auto ui = CommonUI::Instance();
    bool isLeaving = co_await answer<bool>([ui](auto tell) {
        ui->OpenConfirmDialog(text("DEBUG_TEST_EXIT_APPLICATION_TITLE"), text("DEBUG_TEST_EXIT_APPLICATION_DITAIL"),
                              tell);
    });
    ui->CloseConfirmDialog();
    if (isLeaving) Application::Quit();
}

// ---- ways out
void DebugTestRootComponent::leaveFor(bool isLeaving) {
    if (!isLeaving) sendMessage("MENU_CANCEL");
}
void DebugTestRootComponent::OrganizationScene() { leaveFor(Scenes::transitionScene("OrganizationScene")); }
void DebugTestRootComponent::TitleScene() { leaveFor(Scenes::transitionScene(SceneList::Type::Title)); }
}
