#include "game/net/requests/login_to_member_center_request.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/assets/download_failure.h"
#include "game/boot/title_root_component.h"
#include "game/boot/user_save_data.h"
#include "game/common/manager_config.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/stored_login.h"

namespace game {
using engine::Preferences;

// Whose data lie on this device. It outlives the login, which a refusal may delete.
static constexpr const char* OwnerKey = "account.owner";
static std::string whoIsIn() {
    auto user = NetworkManager::UserId();
    return user == -1 ? "" : std::to_string(DataManager::serverId) + "/" + std::to_string(user);
}

void LoginToMemberCenterRequest::storeLogin() {
    Preferences::plain().setText(OwnerKey, whoIsIn());
    Preferences::plain().save();
    if (NetworkManager::WriteAuth() || ManagerConfig::UseMock) return;
    DownloadFailure::openRetryDialog("NETWORK_ERROR_DISK_FULL", storeLogin);
}

std::string LoginToMemberCenterRequest::succeeded(const ResponseData& record) {
    // Of newer data than are installed nothing is taken over: the server has to hear that they are still missing.
    if (record.number("dataVer") == DataManager::getMasterDataVersion())
        DataManager::setMasterVersion(DataManager::getMasterDataVersion(), record.number("dateVer"));
    auto user = record.text("userId");
    if (!user.empty() && !isUserId(user)) throw std::runtime_error("the user id is no number");
    if (!user.empty()) {
        auto owner = Preferences::plain().getText(OwnerKey, whoIsIn());
        NetworkManager::SetAuth(user, record.text("authKey"), record.text("secretKey"));
        // The device changes its owner last: a kill on the way leaves nothing of the former player to the next.
        if (!owner.empty() && owner != whoIsIn()) UserSaveData::ChangeUserDeleteData();
        storeLogin();
    }
    return OkRequest::succeeded(record);
}
// Nobody goes on as the player before. A tap on the title asks the publisher again.
void LoginToMemberCenterRequest::failed() {
    DataManager::isLogin = false;
    TitleRootComponent::SetBoxclientBack();
    OkRequest::failed();
}
}
