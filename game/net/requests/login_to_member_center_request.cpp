#include "game/net/requests/login_to_member_center_request.h"
#include "engine/core/log.h"
#include "game/net/network_manager.h"

namespace game {
std::string LoginToMemberCenterRequest::succeeded(const ResponseData& record) {
    if (record.find("dataVer")) engine::notBuilt("DataManager.setMasterVersion"); // with "dateVer", 0 when absent
    auto user = record.text("userId");
    if (!user.empty()) {
        bool isOther = NetworkManager::UserId() != -1 && std::to_string(NetworkManager::UserId()) != user;
        NetworkManager::SetAuth(user, record.text("authKey"), record.text("secretKey"));
        NetworkManager::WriteAuth();
        if (isOther) engine::notBuilt("UserSaveData.ChangeUserDeleteData");
    }
    return OkRequest::succeeded(record);
}
}
