#pragma once
// The developers' desk: who is signed in with which data, and a list of what can be tried, emptied or opened. The list
// and what follows each of its entries stand in the scene's layout; the operations here are what they call.
//
// The game begins here with ManagerConfig::ServerDefaultType "SCRIPT".
#include "game/common/scene_root_component.h"

namespace engine {
class Label;
}
namespace game {
class DebugListViewMenu;

class DebugTestRootComponent : public SceneRootComponent {
public:
    Wired<GameObject> userInfoObject, assetbundleInfoObject, returnButtonObject;
    Wired<Label> serverInfoLabel, userInfoLabel, versionInfoLabel, folderInfoLabel;
    Wired<DebugListViewMenu> topMenu;

    void beginInitialize() override;

    // ---- for the state machine. What lasts longer is a task: its state ends with it.
    Task Login(); // as the stored player, when this server knows him
    void RequestLogin();
    void ClearAssetStorageCache();
    void ClearMasterDataCache();
    void ClearUserInfo(bool clearAsset);
    void ClearReboot();
    void Reboot();
    void ClientTutorialComplete();
    void EntryService(); // "SERVICE_OK", whatever comes of it
    void ReleaseService();
    void TestService();
    void SwitchingAllocMem();
    Task BootSelect(); // asks before it ends the game
    Task RecoverActionPoints();
    void OrganizationScene();
    void TitleScene();
    COMPONENT(DebugTestRootComponent)

private:
    void showInfo();
    void leaveFor(bool isLeaving);
};
}
