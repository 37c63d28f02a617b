/*
 * Runs the developers' scene: the operations that its state machine calls, from login and cache
 * clearing to small windows and scene changes. Short operations act at once, and several report
 * their outcome with sendMessage. Those that wait for an answer are tasks, in which answer() turns
 * a callback into something to co_await. The small windows are DebugOpened locals, so a task that
 * ends takes its window away, and one opened inside another covers it meanwhile. showInfo runs
 * again after steps that can change the account or the server, so that the labels follow.
 */
#include "game/debug/debug_test_root_component.h"
#include "engine/core/answer.h"
#include "engine/view/label.h"
#include "game/assets/asset_manager.h"
#include "game/assets/asset_storage_cache.h"
#include "game/boot/management_manager.h"
#include "game/boot/user_save_data.h"
#include "game/common/application.h"
#include "game/common/format_text.h"
#include "game/common/manager_config.h"
#include "game/common/tutorial_flag.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/debug/debug_signup_menu.h"
#include "game/debug/debug_window.h"
#include "game/debug/figure_view_list_view_menu.h"
#include "game/debug/memory_info.h"
#include "game/debug/script_asset_list_view_menu.h"
#include "game/debug/script_branch_menu.h"
#include "game/debug/script_file_player_menu.h"
#include "game/debug/server_setting_menu.h"
#include "game/debug/sound_check_menu.h"
#include "game/debug/sound_test_menu.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_voice_play.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/top_home_request.h"
#include "game/net/requests/top_signup_request.h"
#include "game/publisher/accounting_manager.h"
#include "game/publisher/plugin_scripts.h"
#include "game/publisher/stone_orders.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/developer_overlays.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/web_view_manager.h"
#include "game/userdata/event_reward_save_data.h"

namespace game {
FIELDS(DebugTestRootComponent, userInfoObject, assetbundleInfoObject, returnButtonObject, debugBase, scriptPlayerBase,
       scriptPlayerButtonObject, serverInfoLabel, userInfoLabel, versionInfoLabel, folderInfoLabel, topMenu,
       scriptSelectMenu, connectScriptMenu, playScriptFileMenu, playScriptDefaultFileMenu, scriptBranchMenu,
       backSelectMenu, figureSelectMenu, serverSettingMenu, debugSignupMenu, soundTestMenu, soundCheckMenu)
CALLABLE(DebugTestRootComponent, Login, RequestLogin, ClearAssetStorageCache, ClearMasterDataCache, ClearUserInfo,
         ClearReboot, Reboot, ClientTutorialComplete, EntryService, ReleaseService, TestService, SwitchingAllocMem,
         BootSelect, RecoverActionPoints, OrganizationScene, TitleScene, StartScriptSelect, StartConnectScriptSelect,
         StartFileScriptSelect, StartDefaultScriptSelect, StartConnectScriptPlay, StartFileScriptPlay, StartBackSelect,
         StartFigureSelect, StartServerSettingInput, StartSignupInput, RequestSignup, SetupTakeover,
         StartConnectWebView, startSetUserServerTime, StartEventVoicePlay, StartReceiptSelect, StartTestRequest,
         StartSoundTest, StartSoundCheck, SwitchingBattleDebug, StartTopInput, TestScene, SwitchingAssetLoad, Done)
using Scenes = MeridelSceneManager;

void DebugTestRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    setMainMenuBar(int32_t(MainMenuBar::Kind::NONE));
    showInfo();
    bool isForScripts = ManagerConfig::ServerDefaultType == "SCRIPT";
    returnButtonObject->isActive(!isForScripts);
    scriptPlayerButtonObject->isActive(isForScripts);
    // The script player's base needs both settings, and debugBase takes the opposite state, so
    // exactly one of the two is active. With SCRIPT but no network mock it is debugBase, together
    // with the script player's button.
    scriptPlayerBase->isActive(isForScripts && ManagerConfig::IsNetworkMock);
    debugBase->isActive(!scriptPlayerBase->isActive());
    sceneJumpInfo = nullptr;
    SoundManager::stopBgm();
    Scenes::endInitialize(this);
}
void DebugTestRootComponent::beginStartUp(const Ref<Record>& data) {
    sceneJumpInfo = data.as<DebugTestSceneJumpInfo>();
    SceneRootComponent::beginStartUp(data);
}
void DebugTestRootComponent::beginResume(const Ref<Record>& data) {
    SoundManager::stopBgm();
    SceneRootComponent::beginResume(data);
}
void DebugTestRootComponent::StartTopInput() {
    // The exchange reads the request and withdraws it in one step, so a second call with the same
    // info sends nothing.
    if (sceneJumpInfo && std::exchange(sceneJumpInfo->isFirstServerSetting, false))
        sendMessage("DEBUG_MENU_SETTING_SERVER");
}
void DebugTestRootComponent::showInfo() {
    userInfoObject->isActive(false);
    assetbundleInfoObject->isActive(!ManagerConfig::UseMock);
    // With mock data both info objects stay hidden and the labels are left as they are, so no
    // login or version has to be read.
    if (ManagerConfig::UseMock) return;
    // The user's block appears only if the stored login can be read and holds a positive id.
    // Otherwise it stays hidden as set above, while version and folder are still written.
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
    // Each of these conditions ends the task quietly: mock data, a login already made, no positive
    // user id, or a failed check of the account's server.
    if (ManagerConfig::UseMock || NetworkManager::IsLogin() || NetworkManager::UserId() < 1 ||
        !NetworkManager::CheckUserCreateServer())
        co_return;
    // The top request goes out only after the login has been answered, and the labels are
    // refreshed after both.
    co_await answer<Reply>([](auto tell) { NetworkManager::RequestLogin(tell, true); });
    co_await replyTo<TopHomeRequest>();
    showInfo();
}
void DebugTestRootComponent::RequestLogin() {
    NetworkManager::RequestLogin(whileAlive([this](const std::string& result) {
                                     // Only do_signup leads to the sign-up message; whatever else
                                     // comes back counts as REQUEST_OK.
                                     bool isUnknown = result == "do_signup";
                                     sendMessage(isUnknown ? "REQUEST_DO_SIGNUP" : "REQUEST_OK");
                                 }),
                                 true);
}
Task DebugTestRootComponent::StartServerSettingInput() {
    bool isStored = co_await answer<bool>([this](auto tell) { serverSettingMenu->Open(tell); });
    showInfo();
    sendMessage(isStored ? "SERVER_SETTING_INPUT_OK" : "SERVER_SETTING_INPUT_CANCEL");
}
Task DebugTestRootComponent::StartSignupInput() {
    using Result = DebugSignupMenu::Result;
    auto result = co_await answer<Result>([this](auto tell) { debugSignupMenu->Open(tell); });
    // A cancelled form sends no message at all, unlike the server settings above, which report a
    // cancel too.
    if (result != Result::CANCEL) sendMessage(result == Result::SIGNUP ? "SIGNUP_INPUT_OK" : "TAKEOVER_INPUT_OK");
}
void DebugTestRootComponent::RequestSignup() {
    NetworkManager::getRequest<TopSignupRequest>(whileAlive([this](const std::string&) {
        sendMessage("REQUEST_OK");
    }))->beginRequest();
}
void DebugTestRootComponent::SetupTakeover() {
    debugSignupMenu->SetupTakeover();
    showInfo();
    sendMessage("SETUP_OK");
}
void DebugTestRootComponent::ClientTutorialComplete() { TutorialFlag::CompleteProgress(); }
Task DebugTestRootComponent::RecoverActionPoints() {
    auto ui = CommonUI::Instance();
    // The menu's answer carries a value that does not matter here, so the inner lambda drops it
    // and only wakes the task, which then closes the menu.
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
Task DebugTestRootComponent::SwitchingAllocMem() {
    // The measurement is registered before the notes are copied, so that the list can include the
    // present one.
    MemoryInfo::RegistCurrentMemory("MB");
    std::vector<DebugRow> rows;
    for (auto& note : MemoryInfo::stackMemoryInfoList) rows.push_back({note.ToString()});
    DebugOpened<DebugListWindow> list(*this);
    // The index of the last note, 2 for three of them, is counted from the source list because
    // rows is being moved in the same call and arguments have no fixed order of evaluation.
    list->Show("記憶體用量", std::move(rows), int32_t(MemoryInfo::stackMemoryInfoList.size()) - 1);
    list->SetButtons({"常駐顯示\n記憶體", "常駐顯示\n素材", "常駐顯示\n聲音", "常駐顯示\n記錄"});
    auto shown = CommonUI::Instance()->get<ReporterShow>();
    // The log's state is kept in a local because the component may not exist yet. The fourth
    // button creates it on demand through ensure and switches it to the opposite of this value.
    bool isLogShown = shown && shown->isEnabled();
    while (DebugPick pick = co_await list->pick()) {
        auto& ui = *CommonUI::Instance();
        if (pick.isButton(0)) ui.switchingAllocMem();
        if (pick.isButton(1)) ui.switchingAssetsInfo();
        if (pick.isButton(2)) ui.switchingSoundInfo();
        if (!pick.isButton(3)) continue;
        auto& log = ui.gameObject().ensure<ReporterShow>();
        log.isEnabled(isLogShown = !isLogShown);
    }
}
Task DebugTestRootComponent::SwitchingAssetLoad() {
    std::vector<DebugRow> rows;
    for (auto& entry : AssetManager::entriesOf(AssetData::Type::ASSET_STORAGE)) {
        if (entry->EntryCount() > 0) rows.push_back({entry->Name(), std::to_string(entry->EntryCount())});
    }
    DebugOpened<DebugListWindow> list(*this);
    list->Show("使用中的素材", std::move(rows));
    // Rows have no action here: any pick but a close counts as true and simply asks again, which
    // keeps the window open.
    while (co_await list->pick()) {
    }
}
Task DebugTestRootComponent::Done() { co_await tellPlayer("", "完成。"); }
Task DebugTestRootComponent::SwitchingBattleDebug() {
    // A reference, so the switch changes the setting itself and lasts after this task.
    auto& isOn = ManagerConfig::UseBattleDebugCommand;
    isOn = !isOn;
    co_await tellPlayer("", isOn ? "戰鬥中會顯示除錯按鈕。" : "戰鬥中不再顯示除錯按鈕。");
}
Task DebugTestRootComponent::BootSelect() {
    if (co_await askPlayer(text("DEBUG_TEST_EXIT_APPLICATION_TITLE"), text("DEBUG_TEST_EXIT_APPLICATION_DITAIL")))
        Application::Quit();
}

// ---- stories and what they are made of
Task DebugTestRootComponent::StartScriptSelect() {
    AssetManager::resetAssetStorageVersion("ScriptActionEncrypt"); // the newest, please
    co_await scriptSelectMenu->Open();
}
Task DebugTestRootComponent::StartConnectScriptSelect() { return connectScriptMenu->Open(); }
Task DebugTestRootComponent::StartFileScriptSelect() { return playScriptFileMenu->Open(); }
Task DebugTestRootComponent::StartDefaultScriptSelect() { return playScriptDefaultFileMenu->Open(); }
Task DebugTestRootComponent::StartConnectScriptPlay() {
    // The task waits until tell, handed over as the end callback, has run; -1 asks for no jump and
    // false for playing without the text view.
    co_await answer<Told>([this](auto tell) {
        StartConnectScript(ScriptChecker::GetScriptServerSetting(), ScriptChecker::GetScriptObjectSetting(), tell, -1,
                           false);
    });
}
Task DebugTestRootComponent::StartFileScriptPlay() {
    co_await answer<Told>([this](auto tell) {
        StartFileScript(ScriptChecker::GetScriptPlayerPathSetting(), ScriptChecker::GetScriptPlayerObjectSetting(),
                        tell, -1, false);
    });
}
Task DebugTestRootComponent::StartBackSelect() { return backSelectMenu->Open(); }
Task DebugTestRootComponent::StartFigureSelect() { return figureSelectMenu->Open(); }
Task DebugTestRootComponent::StartSoundTest() { return soundTestMenu->Open(); }
Task DebugTestRootComponent::StartSoundCheck() { return soundCheckMenu->Open(); }

Task DebugTestRootComponent::StartTestRequest() {
    co_await answer<Told>([](auto tell) { ScriptManager::PlayGacha(100100, 0, true, "Test", tell, 0); });
    CommonUI::Instance()->maskFadein(0.1f);
}

// ---- small windows
Task DebugTestRootComponent::StartConnectWebView() {
    enum Row : int32_t { PATH, OPEN };
    DebugOpened<DebugWindow> form(*this);
    form->Setup("網頁", {{"網址", DebugWindow::Type::STR_EDIT, settingConnectPath},
                         {"開啟", DebugWindow::Type::PUSH_ONLY, ""}});
    while (DebugPick pick = co_await form->pick()) {
        // Every pick except the close stores the typed address, so it is there when the window is
        // opened again, even if the page was never visited.
        settingConnectPath = form->GetItem(PATH)->Str();
        if (!pick.isButton(OPEN)) continue;
        // The cover hides the form until the web view has called tell. It goes at the end of this
        // round, before the form is asked again.
        DebugCover cover(*this);
        co_await answer<Told>([&](auto tell) { WebViewManager::OpenView("", settingConnectPath, tell); });
    }
}
Task DebugTestRootComponent::startSetUserServerTime() {
    if (NetworkManager::UserId() == -1) {
        co_await tellPlayer("", "用戶ID不存在，無法進行設定。");
        co_return;
    }
    using namespace std::chrono;
    using Type = DebugWindow::Type;
    auto now = NetworkManager::getLocalDateTime();
    // Splits the local time at midnight: 14:30 on 3 May gives that date and 14 hours 30 minutes,
    // which fill rows 0 to 4. Row 5 is the button.
    year_month_day date(floor<days>(now));
    hh_mm_ss time(now - floor<days>(now));
    DebugOpened<DebugWindow> form(*this);
    form->Setup("伺服器時間", {{"年", Type::VAL_EDIT, int32_t(date.year())},
                               {"月", Type::VAL_EDIT, int32_t(uint32_t(date.month()))},
                               {"日", Type::VAL_EDIT, int32_t(uint32_t(date.day()))},
                               {"時", Type::VAL_EDIT, int32_t(time.hours().count())},
                               {"分", Type::VAL_EDIT, int32_t(time.minutes().count())},
                               {"套用到下次連線", Type::PUSH_ONLY, ""}});
    auto value = [&](int32_t row) { return form->GetItem(row)->Val(); };
    while (DebugPick pick = co_await form->pick()) {
        year_month_day day(year(value(0)), month(uint32_t(value(1))), std::chrono::day(uint32_t(value(2))));
        // Judged anew after each pick, so 30 February or an hour of 24 disables the button. The
        // condition two lines on also keeps such a time from being applied.
        bool isTime = day.ok() && value(3) >= 0 && value(3) < 24 && value(4) >= 0 && value(4) < 60;
        form->GetItem(5)->SetEnable(isTime);
        if (!pick.isButton(5) || !isTime) continue;
        auto wanted = NetworkManager::getTime(local_days(day) + hours(value(3)) + minutes(value(4)));
        // Moves the server time by the distance from the local time to the wanted one, which keeps
        // the offset between the two clocks. With server 1000, local 900 and 1500 wanted, it
        // becomes 1600.
        NetworkManager::setServerTime(serverTime() + wanted - NetworkManager::getLocalTime());
        co_return;
    }
}
Task DebugTestRootComponent::StartEventVoicePlay() {
    using Save = EventRewardSaveData;
    DebugOpened<DebugListWindow> list(*this);
    auto fill = [&] {
        std::vector<DebugRow> rows;
        auto& voices = table<EventVoicePlayMaster>();
        for (auto& event : table<EventMaster>().GetEnableExistEventRewardEntityList()) {
            for (auto& row : voices.GetTargetEventIdEntityList(event->id)) {
                // The count is read from the shared EventVoicePlayCount, so each row must be
                // formatted before the next one is loaded.
                Save::LoadEventVoicePlayCount(row->eventId, row->slot, row->idx, row->guideImageId);
                rows.push_back(
                    {formatText("eventId : {0}, slot : {1}, idx : {2}, guideImageId : {3}, count : {4}", row->eventId,
                                row->slot, row->idx, row->guideImageId, Save::EventVoicePlayCount)});
            }
        }
        list->Show("活動語音播放次數", std::move(rows));
    };
    list->SetButtons({"歸零"});
    fill();
    while (DebugPick pick = co_await list->pick()) {
        if (!pick.isButton(0)) continue;
        Save::DeletePlayCount();
        // The rows hold text made from the old counts, so the list is built again after the
        // deletion.
        fill();
    }
}
Task DebugTestRootComponent::StartReceiptSelect() {
    auto& store = *AccountingManager::Instance();
    auto names = store.GetPaymentHistoryList();
    DebugOpened<DebugListWindow> list(*this);
    list->Show("付款紀錄", DebugListWindow::lastParts(names));
    // Refers to the flag in StoneOrders, so a press takes effect at once and outlasts this window,
    // while the button's label has to be set again by showSwitch.
    auto& isNextLost = StoneOrders::SendReceiptErrorFlag;
    auto showSwitch = [&] { list->SetButtons({isNextLost ? "✓ 下次回報遺失" : "□ 下次回報遺失"}); };
    showSwitch();
    while (DebugPick pick = co_await list->pick()) {
        if (pick.isButton(0)) {
            isNextLost = !isNextLost;
            showSwitch();
        }
        // The row's index is used directly in names, so the rows must keep that order. A button
        // pick, or a history that yields no text, goes back to the list.
        auto text = pick.isRow() ? store.ReadHistory(names.at(size_t(pick.index))) : std::nullopt;
        if (!text) continue;
        // Opening this second window hides the list, and its end with this round brings the list
        // back, so only one of them is on show at a time.
        DebugOpened<DebugListWindow> view(*this);
        std::vector<DebugRow> lines;
        for (auto& line : linesOf(*text)) lines.push_back({line});
        view->Show(names.at(size_t(pick.index)), std::move(lines));
        while (co_await view->pick()) {
        }
    }
}

// ---- ways out
void DebugTestRootComponent::leaveFor(bool isLeaving) {
    // Only a transition that reports false sends a message, since the developer then stays in this
    // scene.
    if (!isLeaving) sendMessage("MENU_CANCEL");
}
void DebugTestRootComponent::OrganizationScene() { leaveFor(Scenes::transitionScene("OrganizationScene")); }
void DebugTestRootComponent::TestScene(std::string sceneName) { leaveFor(Scenes::transitionScene(sceneName)); }
void DebugTestRootComponent::TitleScene() { leaveFor(Scenes::transitionScene(SceneList::Type::Title)); }
}
