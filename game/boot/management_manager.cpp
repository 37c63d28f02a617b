/*
 * Carries the game from the first frame to the title by way of one long task: startUp repeats
 * prepare until it ends without an exception, and handOver then picks the scene. The steps of
 * prepare run strictly one after another, since later ones use the addresses, options and data
 * that earlier ones set up. A failing step asks the player through answered and loops where it
 * stands. TryNewTextCDNUrl works beside that task: it moves dataServer on and collects callers in
 * waitingForServers while a dialog is open. reboot stops the task, resets the managers and runs
 * startUp again, with isDuringStartup keeping two starts from overlapping.
 */
#include "game/boot/management_manager.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/core/tell_each.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "engine/device/web_request.h"
#include "engine/scene/resources.h"
#include "engine/view/window.h"
#include "game/assets/asset_manager.h"
#include "game/assets/asset_storage_cache.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/movie_file_merge.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/assets/stand_figure_manager.h"
#include "game/boot/logo_main.h"
#include "game/boot/way_in.h"
#include "game/common/android_util.h"
#include "game/common/application.h"
#include "game/common/format_text.h"
#include "game/common/manager_config.h"
#include "game/common/option_manager.h"
#include "game/common/settings.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/network_ui.h"
#include "game/net/reply.h"
#include "game/net/request_queue.h"
#include "game/net/requests/top_game_data_request.h"
#include "game/publisher/accounting_manager.h"
#include "game/publisher/plugin_scripts.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/list/switch_parameter_display.h"
#include <fstream>

namespace game {
FIELDS(ManagementManager, downloadParallelMax)

static const auto processStart = std::chrono::steady_clock::now();
// 4 << 20 is 4194304 bytes.
static constexpr std::streamoff LargestLog = 4 << 20;
static constexpr int32_t FrameRate = 30, HighFrameRate = 60;
// StartTask and WaitTask are the names that run and stop share, so a task can be ended by code
// that holds no handle to it.
static constexpr const char *VersionKey = "AppVersion", // the version that was started last
    *ServerKey = "GameServer", *StartTask = "start", *WaitTask = "wait";

// ---- the way through
// A dialog that the start waits for: again, or the end of the game.
static Answer<Told> answered(NetworkUi::Dialog dialog, const std::string& message) {
    // Bridges the dialog's callback to co_await. tell also runs after Quit, so the waiting task is
    // released whichever button was pressed.
    return answer<Told>([&](auto tell) {
        NetworkUi::current().openDialog(dialog, "", message, [tell](bool isAgain) {
            if (!isAgain) Application::Quit();
            tell();
        });
    });
}
void ManagementManager::wake() {
    // Set before start runs, so that a reboot asked for in between returns at once.
    isDuringStartup = true;
    // Opening truncates, so the log covers one run. Being static, path, file and listener are set
    // up once, and a second wake neither empties the log nor listens twice.
    static const auto path = Application::persistentDataPath() + "/Log.txt";
    static std::ofstream file(path);
    static const auto listener = log::listen([](log::Level, const std::string& line) {
        // The size is checked before writing, so the file may pass the limit by one line before it
        // begins anew from empty.
        if (std::streamoff(file.tellp()) > LargestLog)
            file = std::ofstream(path); // an error in each frame would fill the device
        // endl flushes, so the last lines before a crash are not lost in the stream's buffer.
        file << line << std::endl;
    });
    (void)listener;
    Crashlytics::init();
    ZqGameSdk::initWithSettings();
}
void ManagementManager::start() { run(startUp(false), StartTask); }
static void storePreferences() {
    Preferences::plain().save();
    Preferences::sealed().save();
}
void ManagementManager::appPause(bool isPaused) {
    if (isPaused) storePreferences();
}
void ManagementManager::appQuit() { storePreferences(); }

int32_t ManagementManager::DownloadParallelMax() {
    auto manager = Instance();
    return manager ? manager->downloadParallelMax : 1;
}

Task ManagementManager::startUp(bool isLogin) {
    isDuringStartup = true;
    // Were the flag left set, TryNewTextCDNUrl would take a dialog for open and merely queue its
    // callers, with nobody to answer for them.
    isErrorDialog = false; // a question that was still open went with its window, and so did those who waited
    waitingForServers.clear();
    for (bool isReady = false; !isReady;) {
        try {
            co_await prepare();
            isReady = true;
        } catch (const std::exception& failure) {
            // C++ forbids co_await inside a handler, so this one only logs, and the dialog follows
            // below, reached because isReady is still false.
            log::error(std::string("the start failed: ") + failure.what());
        }
        if (isReady) break;
        co_await answered(NetworkUi::Dialog::ServerRetry, "啟動失敗");
        co_await nextFrame();
    }
    // processStart is taken when the process loads, so the figure would mean nothing for a later
    // start. 1.25 seconds are logged as 1250.
    if (isFirst) {
        std::chrono::duration<double> time = std::chrono::steady_clock::now() - processStart;
        log::info(formatText("ready after {0} ms", int64_t(time.count() * 1000)));
    }
    isFirst = false;
    // Cleared before handOver, so from here a reboot is let through; its stop(StartTask) then ends
    // a handOver that is still waiting.
    isDuringStartup = false;
    co_await handOver(isLogin);
}
Task ManagementManager::prepare() {
    // Has to come first: choosing a game server here sets the addresses for the requests further
    // down.
    co_await fetchServerList();
    LocalizationManager::Initialize();
    SoundManager::initialize();
    co_await nextFrame(); // each of these takes its time
    NetworkManager::Initialize();
    co_await nextFrame();
    AssetManager::Instance()->Initialize();
    OptionManager::Initialize();
    if (auto atlases = AtlasManager::Instance()) atlases->setupBootSkin();
    // Has to follow OptionManager::Initialize, as the choice between 60 and 30 is read from the
    // options.
    Window::frameRate(OptionManager::GetHighFPS() ? HighFrameRate : FrameRate);
    co_await nextFrame();
    AndroidUtil::TransitionSaveData();
    NetworkManager::ReadAuth();
    NetworkManager::ReadSignup();
    NetworkManager::ReadFriendCode();
    TerminalPramsManager::Load_SaveData();
    // Room is checked before master data and assets are fetched.
    co_await checkFreeSpace();
    // Stands before the two updates, so what it clears is fetched again within the same start.
    CheckAppVersion();
    co_await updateMasterData();
    DataManager::updateWebViewData();
    co_await updateAssets();
    co_await initializeManagers();
    // Ends the sign that updateAssets left running for initializeManagers; showThatItLoads does
    // not end by itself once its sign is up.
    stop(WaitTask);
    if (auto ui = CommonUI::Instance()) {
        // Only the first start holds here for a tap, and only while a loading screen other than
        // DEFAULT is still busy. Otherwise the screen goes back to DEFAULT at once.
        if (isFirst && ui->IsBusyLoad() && !ui->IsLoadMode(ConnectMark::Mode::DEFAULT)) { // profiles are being read
            ui->InitMaskClick();
            co_await until([ui] { return ui->IsMaskClick(); });
        }
        ui->SetLoadMode(ConnectMark::Mode::DEFAULT);
    }
}

// ---- servers
Task ManagementManager::fetchServerList() {
    while (true) {
        // The addresses are tried in the order of the settings, and the first readable list wins.
        // In a form, {0} is the platform, {1} the app version and {2} the text 1. The player is
        // asked only after the whole round has failed.
        for (auto& form : settings::value("app.serverLists").items()) {
            auto address = formatText(form.asText(), ManagerConfig::PlatformName, settings::text("app.version"), "1");
            WebRequest request({.url = AssetManager::getUrlString(address), .silence = ManagerConfig::TIMEOUT});
            NetworkUi::current().SetConnect(true); // so that the player sees what he waits for
            co_await until([&request] { return request.isDone(); });
            NetworkUi::current().SetConnect(false);
            // A list that arrived but cannot be read counts like a failed request: the next
            // address gets its turn.
            auto list = request.isSuccess() ? ServerList::read(request.bytes()) : std::nullopt;
            if (!list) {
                log::warn("no server list: " + (request.isSuccess() ? "it is damaged" : request.error()));
                continue;
            }
            servers_ = *list;
            // The old index belonged to the old list and could lie beyond the end of the new one.
            dataServer = 0;
            // The record keeps two characters for each data server, so three servers begin with
            // 000000, and the code of server 1 sits at offset 2.
            AssetLoader::tryNewLineErrorCode.clear();
            for (size_t i = 0; i < servers_.dataServers.size(); ++i) AssetLoader::tryNewLineErrorCode += "00";
            NetworkManager::setupWebViewAddress(servers_.webViewBase, "", servers_.webViewPages);
            // The choice is stored by name, so it survives a list in another order. An unknown or
            // empty name falls back to index 0, which exists because ServerList::read refuses a
            // list without game servers.
            auto chosen = Preferences::plain().getText(ServerKey);
            auto server = std::ranges::find(servers_.gameServers, chosen, &ServerList::GameServer::name);
            chooseGameServer(server == servers_.gameServers.end() ? 0 : size_t(server - servers_.gameServers.begin()));
            co_return;
        }
        co_await answered(NetworkUi::Dialog::ServerRetry, "下載伺服器列表失敗");
        co_await nextFrame();
    }
}
size_t ManagementManager::gameServer() { return gameServer_; }
void ManagementManager::chooseGameServer(size_t index) {
    // at throws for an index out of range, before the choice or the preferences have been touched.
    auto& server = servers_.gameServers.at(index);
    gameServer_ = index;
    // With a single server there is no choice to remember, and an earlier one stays stored.
    if (servers_.gameServers.size() > 1) Preferences::plain().setText(ServerKey, server.name);
    // A name of 12 gives the id 12. If the name does not begin with a number, from_chars leaves
    // serverId as it was.
    std::from_chars(server.name.data(), server.name.data() + server.name.size(), DataManager::serverId);
    NetworkManager::setRedirectAddress(server.url, servers_.dataServers[dataServer], "", servers_.version);
}
void ManagementManager::TryNewTextCDNUrl(const std::string& errorCode, bool isgonggao, std::function<void()> again) {
    auto& servers = servers_.dataServers;
    auto& record = AssetLoader::tryNewLineErrorCode;
    // With three servers, code 04 on server 1 turns 000000 into 000400. Codes need exactly two
    // characters, or the places behind would shift. The size check covers a call before any list
    // was read.
    if (errorCode != "00" && record.size() >= dataServer * 2 + 2) record.replace(dataServer * 2, 2, errorCode);
    // Wraps around: with three servers, 2 is followed by 0. Arriving at 0 is the sign that the
    // round is complete, so with one server the first failure already completes it.
    dataServer = servers.empty() ? 0 : (dataServer + 1) % servers.size();
    if (!servers.empty())
        NetworkManager::setRedirectAddress(NetworkManager::getGameServerUrl(), servers[dataServer], "",
                                           servers_.version);
    // Remembers whether a question was open before this call. With three servers the first two
    // failures try again at once and the third asks. While the question is open, further callers
    // wait instead, except those with isgonggao.
    bool isAsked = isErrorDialog;
    if (isgonggao || (dataServer != 0 && !isAsked)) {
        if (again) again();
        return;
    }
    if (again) waitingForServers.push_back(std::move(again));
    // One dialog serves all who wait; its answer runs their callbacks too.
    if (isAsked) return;
    isErrorDialog = true;
    // The code of the call that opened the dialog decides isList; the codes of those who joined
    // later play no part.
    auto answered = [isList = errorCode == "04"](bool isRetry) {
        if (!isRetry) return Application::Quit();
        // Reset before the callbacks run, so that one which fails again can open a new dialog.
        isErrorDialog = false;
        // The list is emptied before anyone is told. A callback that fails and queues itself again
        // thus lands in the new list and not in the one being walked through.
        auto goOn = [](const std::string&) { tellEach(std::exchange(waitingForServers, {})); };
        // Except after code 04 the waiting ones go on at once. After 04 they go on when the
        // request has answered, whatever it says, since goOn ignores the text.
        if (!isList) return goOn("");
        // By now there may be another list, and the one that was asked for gone.
        NetworkManager::getRequest<TopGameDataRequest>(goOn)->beginRequest(false);
    };
    NetworkUi::current().openDialog(NetworkUi::Dialog::ServerRetry, "", "下載資源文件失敗(" + record + ")", answered);
}

// ---- data
Task ManagementManager::checkFreeSpace() {
    while (true) {
        auto folder = Application::persistentDataPath();
        auto free = CommonServicePluginScript::GetFreeSize(folder);
        // A negative size does not block the start; the trial file then decides alone.
        bool isRoom = free < 0 || free >= ManagerConfig::LIMIT_FREE_SIZE;
        auto trial = folder + "/trial";
        // Free space does not prove that the folder can be written, so a small file is written and
        // removed. When room is lacking, the write is not even tried.
        if (isRoom && files::write(trial, "1") && files::remove(trial)) co_return;
        // With room enough, it can only have been the trial file that failed.
        auto reason = isRoom ? "NETWORK_ERROR_DISK_LOCKED" : "NETWORK_ERROR_DISK_FULL";
        co_await answered(NetworkUi::Dialog::RetryBoot, text(reason));
    }
}
static std::string majorAndMinor(const std::string& version) {
    // Cuts before the second dot: 2.10.3 gives 2.10. With fewer than two dots the second search
    // finds nothing, and the whole text stays.
    return version.substr(0, version.find('.', std::min(version.find('.'), version.size() - 1) + 1));
}
void ManagementManager::CheckAppVersion() {
    auto& preferences = Preferences::plain();
    auto& version = settings::text("app.version");
    auto last = preferences.getText(VersionKey);
    if (last == version) return;
    // From 2.10.3 to 2.10.4 the downloads are kept, to 2.11.0 they go. An empty last version means
    // that none was stored, and then nothing is cleared.
    if (!last.empty() && majorAndMinor(last) != majorAndMinor(version)) {
        AssetStorageCache::ClearCacheAll(true);
        DataManager::ClearCacheAll();
        DataManager::ClearFixCacheAll();
        NetworkManager::updateAddresses(); // the storage begins anew with what the app ships with
    }
    // Stored after the clearing, so a start that is cut off in the middle clears again next time.
    preferences.setText(VersionKey, version);
    preferences.save();
}
void ManagementManager::clearCaches() {
    // Goes further than CheckAppVersion with movies and servant comments, but leaves out
    // ClearFixCacheAll and the stored version.
    DataManager::ClearCacheAll();
    AssetStorageCache::ClearCacheAll(true);
    MovieFileMerge::Delete();
    ServantCommentManager::SetForceReadNewComments(true);
}

Task ManagementManager::updateMasterData() {
    // The first failure is repeated without a word; from the second on, the player is asked before
    // another try. The one way out of the loop is an update with the result OK.
    for (bool isAgain = false;; isAgain = true) {
        DataManager::Initialize();
        // Read before the request: if the installed version cannot be read properly, the cache is
        // dropped first and not built upon.
        DataManager::readMasterVersion();
        if (DataManager::getReadMasterVersionResult() != DataManager::ReadMasterVersionResult::OK)
            DataManager::ClearCacheAll();
        // A request without success skips the block, and so also the clearing inside it.
        if (co_await replyTo<TopGameDataRequest>()) {
            bool isCardDue = isFirst && !LogoMain::IsPLayLogo(); // nothing flashes before the logo
            auto update = run(DataManager::updateProtobufData(isCardDue));
            co_await finished(update);
            if (DataManager::getUpdateMasterDataResult() == DataManager::UpdateMasterDataResult::OK) co_return;
            DataManager::ClearCacheAll(); // they are damaged. While the server is shut, what is installed stays
        }
        DataManager::Initialize();
        NetworkUi::current().SetConnect(false); // the failed step left it on
        if (!isAgain) continue;                 // damaged ones are simply fetched anew
        co_await answered(NetworkUi::Dialog::RetryBoot, text("NETWORK_ERROR_TIME_OVER_MESSAGE"));
    }
}

// For whoever waits long before a black screen. A card that he may read meanwhile stays.
static Task showThatItLoads() {
    // Whoever stops this task within half a second has shown no sign at all, which spares short
    // waits a flicker.
    co_await seconds(0.5);
    auto ui = CommonUI::Instance();
    if (!ui || !ui->IsLoadMode(ConnectMark::Mode::DEFAULT)) co_return;
    BusySign busy(ConnectMark::Mode::LOAD);
    // Keeps the local busy, and with it the sign, alive until stop(WaitTask).
    co_await until([] { return false; }); // it is stopped
}

Task ManagementManager::updateAssets() {
    auto& assets = *AssetManager::Instance();
    auto ui = CommonUI::Instance();
    auto isReady = [] { return AssetManager::Instance()->IsInitializeAssetStorage(); };
    bool isLogoShown = false;
    // The logo starts here and is awaited near the end, so the storage is read while it plays.
    auto logo = answer<Told>([&](auto tell) { isLogoShown = isFirst && ui && ui->PlayLogo(tell); });
    if (!isLogoShown) run(showThatItLoads(), WaitTask);
    assets.InitializeAssetStorage();
    co_await until(isReady);
    // The storage is initialized twice on this path: first for the shipped content, then again
    // after the switch to online and the new addresses. The switch waits until no download is left
    // over.
    if (!AssetManager::IsOnline()) { // a fresh install begins with what the app ships with
        assets.DownloadAssetStorageAttribute("SYSTEM", downloadParallelMax);
        co_await until([] { return AssetManager::getDownloadSize() < 1; });
        AssetManager::SetOnlineStatus();
        NetworkManager::updateAddresses();
        assets.InitializeAssetStorage();
        co_await until(isReady);
    }
    // The sign has to be gone before the next call, which may open a dialog.
    stop(WaitTask);
    co_await assets.DownloadAssetStorageAttributeWithCheckDialog("SYSTEM", downloadParallelMax);
    if (isLogoShown) co_await until([ui] { return !ui->maskFadeIsBusy(); });
    // The bar appears only if something is left to load, and not before the logo's fade has ended.
    if (ui && AssetManager::getDownloadSize() > 0) {
        ui->SetLoadMode(ConnectMark::Mode::LOAD_BAR_PROFILE_BOOT);
        co_await until([ui] { return !ui->IsBusyLoad(); });
        ui->SetLoadMode(ConnectMark::Mode::DEFAULT);
    }
    // Needed besides the wait for the bar, which is skipped without a ui; what follows needs the
    // downloads complete.
    co_await until([] { return AssetManager::getDownloadSize() < 1; });
    co_await logo;
    // Runs on beyond this method, through initializeManagers, until prepare stops it.
    run(showThatItLoads(), WaitTask);
    LocalizationManager::LoadAssetData();
    co_await until([] { return !LocalizationManager::IsBusySetAssetData(); });
    co_await assets.SetCacheAssetBundleDependencies();
}

Task ManagementManager::initializeManagers() {
    // The managers come up in turn, with a wait for each that is busy, so no two of them load at
    // once.
    AtlasManager::Initialize();
    co_await until([] { return !AtlasManager::IsBusyInitialize(); });
    SoundManager::initializeAssetStorage();
    co_await until([] { return !SoundManager::Instance()->IsBusy(); });
    if (auto scripts = ScriptManager::Instance()) {
        scripts->Initialize();
        co_await until([scripts] { return !scripts->IsBusyInitialize(); });
    }
    auto& accounting = *AccountingManager::Instance();
    // When Initialize returns false there is nothing to wait for.
    if (accounting.Initialize()) co_await until([&accounting] { return !accounting.IsBusyInitialize(); });
    // A store that fails is only logged; the game starts without it.
    if (auto result = accounting.GetInitializeResult(); result != 0)
        log::warn("the store did not start: " + std::to_string(result));
}

// ---- into the game
Task ManagementManager::handOver(bool isLogin) {
    // This setting wins over isLogin.
    if (ManagerConfig::ServerDefaultType == "SCRIPT") {
        MeridelSceneManager::transitionScene(SceneList::Type::DebugTest);
        co_return;
    }
    auto toTitle = [] { MeridelSceneManager::transitionScene(SceneList::Type::Title); };
    // A player goes straight in only if the caller wished it, a user id is known and the data
    // still counts him as logged in; otherwise the title opens.
    if (isLogin && NetworkManager::UserId() != -1 && DataManager::isLogin)
        co_await enterGame(toTitle);
    else
        toTitle();
}

void ManagementManager::reboot(bool isLogin) {
    auto manager = Instance();
    // exchange tests and sets the flag in one step, so a second call during the resets below
    // returns here. Without a manager the flag is not touched, as nobody would clear it again.
    if (!manager || std::exchange(isDuringStartup, true)) return;
    manager->stop(StartTask); // which may still be leading the player in
    RequestQueue::ofTheGame().clear();
    NetworkManager::IsRebootBlock(true); // until the client is ready again
    if (auto scripts = ScriptManager::Instance()) scripts->reboot();
    MeridelSceneManager::reboot();
    world().clock.scale = 1; // a battle may have hurried it, and a film slowed it down
    AndroidBackKeyManager::ToastEnabled = false;
    MissionNotifyManager::Instance().Reboot();
    if (auto ui = CommonUI::Instance()) ui->Reboot();
    MainMenuBar::setMainMenuBar(MainMenuBar::Kind::NONE, 1);
    AtlasManager::Reboot();
    SoundManager::reboot();
    if (auto marks = FlashingIconManager::Instance()) marks->Reboot();
    SwitchParameterDisplayManager::Reboot();
    AccountingManager::Reboot();
    if (auto figures = StandFigureManager::Instance()) figures->Reboot();
    if (auto servants = ServantAssetLoadManager::Instance()) servants->EndRetryTransition();
    // Comes after the resets, when what they let go of is no longer in use.
    Resources::releaseUnused();
    // isFirst is false by now, so this start shows no logo and does not wait for a tap.
    manager->run(manager->startUp(isLogin), StartTask);
}
void ManagementManager::fadeAndReboot() {
    // The resets begin when the fade calls back, so the player does not see the scene being taken
    // apart.
    MeridelSceneManager::fadeOut(MeridelSceneManager::FadeType::BLACK, MeridelSceneManager::DEFAULT_FADE_TIME,
                                 [] { reboot(false); });
}
}
