#pragma once
// The developers' desk: who is signed in with which data, and a list of what can be tried, emptied or opened. The list
// and what follows each of its entries stand in the scene's layout; the operations here are what they call.
//
// The game begins here with ManagerConfig::ServerDefaultType "SCRIPT".
#include "game/common/scene_jump_info.h"
#include "game/common/scene_root_component.h"

namespace engine {
class Label;
class WebRequest;
}
namespace game {
class DebugListViewMenu;
class DebugSignupMenu;
class FigureViewListViewMenu;
class ScriptAssetListViewMenu;
class ScriptBranchMenu;
class ScriptFilePlayerMenu;
class ServerSettingMenu;
class SoundCheckMenu;
class SoundTestMenu;

class DebugTestRootComponent : public SceneRootComponent {
public:
    Wired<GameObject> userInfoObject, assetbundleInfoObject, returnButtonObject;
    Wired<GameObject> debugBase, scriptPlayerBase, scriptPlayerButtonObject; // all tools, or only those for stories
    Wired<Label> serverInfoLabel, userInfoLabel, versionInfoLabel, folderInfoLabel;
    Wired<DebugListViewMenu> topMenu;
    Wired<ScriptAssetListViewMenu> scriptSelectMenu;
    Wired<ScriptFilePlayerMenu> connectScriptMenu, playScriptFileMenu, playScriptDefaultFileMenu;
    Wired<ScriptBranchMenu> scriptBranchMenu;
    Wired<FigureViewListViewMenu> backSelectMenu, figureSelectMenu;
    Wired<ServerSettingMenu> serverSettingMenu;
    Wired<DebugSignupMenu> debugSignupMenu;
    Wired<SoundTestMenu> soundTestMenu;
    Wired<SoundCheckMenu> soundCheckMenu;

    struct DebugTestSceneJumpInfo : SceneJumpInfo { // of a scene that leads here
        DebugTestSceneJumpInfo() : SceneJumpInfo("") {}
        bool isFirstServerSetting = false; // so that the player can choose another server at once
    };
    using SceneRootComponent::beginStartUp;
    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override;
    void beginResume(const Ref<Record>& data) override;

    void StartTopInput(); // "DEBUG_MENU_SETTING_SERVER", when it was asked for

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
    Task SwitchingAllocMem();    // what the process took, now and at the last looks; more stays on the screen
    Task SwitchingAssetLoad();   // the entries in memory, with their users
    Task Done();                 // tells that the step before was carried out
    Task SwitchingBattleDebug(); // the developers' button in battles
    Task BootSelect();           // asks before it ends the game
    Task RecoverActionPoints();
    void OrganizationScene();
    void TitleScene();
    void TestScene(std::string sceneName);
    Task StartScriptSelect();
    Task StartConnectScriptSelect();
    Task StartFileScriptSelect();
    Task StartDefaultScriptSelect();
    Task StartConnectScriptPlay(); // what was chosen last
    Task StartFileScriptPlay();
    Task StartBackSelect();
    Task StartFigureSelect();
    Task StartServerSettingInput(); // "SERVER_SETTING_INPUT_OK" or "…_CANCEL"
    Task StartSignupInput();        // "SIGNUP_INPUT_OK", "TAKEOVER_INPUT_OK", or nothing
    void RequestSignup();           // "REQUEST_OK", whatever comes of it
    void SetupTakeover();           // "SETUP_OK"
    Task StartConnectWebView();
    Task startSetUserServerTime();
    Task StartEventVoicePlay();
    Task StartReceiptSelect();
    Task StartSoundTest();
    Task StartSoundCheck();
    Task StartTestRequest(); // a new servant introduces itself

    // ---- stories from elsewhere: shown as text first, or played at once, from a line on if it isn't -1. The callback
    // runs at the end, and after a failure that the developer was told.
    void StartFileScript(std::string playPath, std::string objectPath, Callback endCallback, int32_t jumpLine,
                         bool isView);
    void StartConnectScript(std::string connectPath, std::string objectPath, Callback endCallback, int32_t jumpLine,
                            bool isView);
    static void scriptEscapeURL(std::string& url); // of files; others stay as they are
    static std::string failureOf(const WebRequest& request);
    static std::vector<std::string> linesOf(std::string text, bool isCutAtReturns = false);
    COMPONENT(DebugTestRootComponent)

private:
    struct Script {
        std::string title, failure, scriptData, orgScriptData;
        int32_t jumpLine;
    };
    Task RequestConnectListCR(std::string address, int32_t jumpLine, bool isView, Callback endCallback);
    Task tryScript(Script script, bool isView, Callback endCallback);
    Task ScriptCheckAndStart(Script script, std::function<void(bool isPlayed)> told); // false: its branches were left
    void showInfo();
    Ref<DebugTestSceneJumpInfo> sceneJumpInfo;
    std::string settingConnectPath; // the page that was looked at last
    void leaveFor(bool isLeaving);
};
}
