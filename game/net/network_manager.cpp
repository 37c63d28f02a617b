/*
 * Holds the reboot block, the last login's result and the platform switches as state of the whole
 * process, and passes requests on to the game's one queue. Initialize() resets the queue and the
 * login state and opens the way for new work; after that update() moves the queue on in each
 * frame. A new day or a wrong server time closes the way again and leads to startAnew().
 */
#include "game/net/network_manager.h"
#include "game/common/manager_config.h"
#include "game/common/settings.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/failure_action.h"
#include "game/net/request_queue.h"
#include "game/net/requests/top_login_request.h"
#include "game/publisher/meridel_notification_manager.h"
#include "game/publisher/plugin_scripts.h"

namespace game {
FIELDS(NetworkManager)

namespace {
bool isRebootBlock = true; // until the first start is ready
std::optional<std::string> topLoginResult;
std::array<int32_t, 12> platformManagement = [] {
    std::array<int32_t, 12> all;
    all.fill(1);
    return all;
}();
}

void NetworkManager::Initialize() {
    // Requests left from before a reboot go first, and the block is lifted last, so nobody who
    // heeds it starts work on a half-made state.
    RequestQueue::ofTheGame().clear();
    DataManager::Initialize();
    MeridelNotificationManager::Initialize();
    IsLogin(false);
    forgetServerTimeError();
    TopLoginRequest::forget();
    SetServerSetting("DEFAULT", ManagerConfig::ReleaseNetworkSecurity, "", "", "");
    if (ManagerConfig::UseAppServer) NetworkServicePluginScript::CheckService();
    isRebootBlock = false;
}

void NetworkManager::update() { RequestQueue::ofTheGame().update(); }
void NetworkManager::appPause(bool isPaused) {
    if (!isPaused) CheckServerLimitTime(); // who knows how long the game slept
}
void NetworkManager::startRequest(engine::Ref<RequestBase> request) {
    RequestQueue::ofTheGame().add(std::move(request));
}
bool NetworkManager::CommunicationIsBusy() { return RequestQueue::ofTheGame().isBusy(); }

void NetworkManager::SetBaseField(RequestBase& request, bool isRefreshTime) {
    request.addField("userId", UserId());
    request.addField("appVer", settings::text("app.version"));
    request.addField("dataVer", DataManager::getMasterDataVersion());
    request.addField("dateVer", DataManager::getMasterDateVersion());
    if (isRefreshTime) request.addField("lastAccessTime", getTime());
}

bool NetworkManager::IsRebootBlock() { return isRebootBlock; }
void NetworkManager::IsRebootBlock(bool isBlocked) { isRebootBlock = isBlocked; }
void NetworkManager::GoToTitleDialog() {
    if (isRebootBlock) return;
    // Set before the dialog opens, so a second call returns at once and doesn't stack another one.
    isRebootBlock = true;
    auto message = text("SYSTEM_ERROR_SERVER_TIME_LIMIT_OVER");
    NetworkUi::current().openDialog(NetworkUi::Dialog::Error, "", message, [](bool) { startAnew(false); });
}

// The answer is true even when no dialog opens because a new start is already pending; callers
// only learn that the day is over.
bool NetworkManager::TellNewDay() {
    if (!TopLoginRequest::isResetTimeOver()) return false;
    if (!std::exchange(isRebootBlock, true)) // a second notice would outlive the start that the first one leads to
        NetworkUi::current().openDialog(NetworkUi::Dialog::Error, "", text("SYSTEM_NEW_DAY"),
                                        [](bool) { startAnew(true); });
    return true;
}

void NetworkManager::RequestLogin(ResultCallbackFunc callback, bool isEnforce) {
    // Comes before `isEnforce` is looked at, and the callback is dropped: the new start logs in by
    // itself.
    if (TopLoginRequest::isResetTimeOver()) return startAnew(true);
    if (!isEnforce && !TopLoginRequest::isExpired()) {
        IsLogin(true);
        // The result may have been cleared since the login; then the plain Done is the answer.
        return callback(topLoginResult.value_or(RequestBase::Done));
    }
    getRequest<TopLoginRequest>(std::move(callback))->beginRequest();
}
const std::optional<std::string>& NetworkManager::GetTopLoginResult() { return topLoginResult; }
void NetworkManager::ClearTopLoginResult() { topLoginResult.reset(); }
void NetworkManager::setTopLoginResult(const std::string& result) { topLoginResult = result; }

void NetworkManager::EntryService(ResultCallbackFunc callback) {
    // Answers before it returns, with an empty text when the app server is unused or gives no
    // result.
    callback(ManagerConfig::UseAppServer ? NetworkServicePluginScript::EntryService("").value_or("") : "");
}

std::array<int32_t, 12>& NetworkManager::PlatformManagement() { return platformManagement; }
void NetworkManager::setPlatformManagement(const std::string& pairs) {
    // Goes from comma to comma; "3:0,12:5" sets index 2 to 0 and index 11 to 5. After the last
    // pair `at` becomes size + 1, which ends the loop.
    for (size_t at = 0; at < pairs.size(); at = std::min(pairs.find(',', at), pairs.size()) + 1) {
        int32_t number = 0, value = 0;
        auto end = pairs.data() + pairs.size();
        auto colon = std::from_chars(pairs.data() + at, end, number).ptr;
        bool isPair = colon != end && *colon == ':' && std::from_chars(colon + 1, end, value).ec == std::errc();
        // Pairs that can't be read or whose number is outside 1 to 12 are skipped, and switches
        // that aren't named keep their values. A missing or overflowing number stays 0 and fails
        // here too.
        if (isPair && number >= 1 && number <= int32_t(platformManagement.size()))
            platformManagement[number - 1] = value;
    }
}
}
