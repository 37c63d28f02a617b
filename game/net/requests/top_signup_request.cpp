#include "game/net/requests/top_signup_request.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/userdata/seen_records.h"

namespace game {
void TopSignupRequest::beginRequest() {
    for (auto key : {"nickname", "sgtype", "sgtag"}) addField(key, engine::Preferences::plain().getText(key));
    send();
}

std::string TopSignupRequest::succeeded(const ResponseData& record) {
    engine::notBuilt("TutorialFlag.SetProgress"); // of the new player's record
    UserServantNewManager::LoginProcess();
    UserServantCollectionManager::LoginProcess();
    engine::notBuilt("ServantCommentManager.LoginProcess");
    UserEquipNewManager::LoginProcess();
    engine::notBuilt("ZqGameSdk.createRole");
    engine::notBuilt("ZqGameSdk.AppsFlyerTrackEvent_CreateRole");
    return OkRequest::succeeded(record);
}
}
