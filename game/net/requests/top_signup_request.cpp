#include "game/net/requests/top_signup_request.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/user_game.h"

namespace game {
void TopSignupRequest::beginRequest() {
    for (auto key : {"nickname", "sgtype", "sgtag"}) addField(key, engine::Preferences::plain().getText(key));
    send();
}

std::string TopSignupRequest::succeeded(const ResponseData& record) {
    auto player = UserGameMaster::getSelfUserGame();
    if (!player) return OkRequest::succeeded(record);
    TutorialFlag::SetProgress(player->tutorialProgress);
    UserServantNewManager::LoginProcess();
    UserServantCollectionManager::LoginProcess();
    ServantCommentManager::LoginProcess();
    UserEquipNewManager::LoginProcess();
    engine::notBuilt("ZqGameSdk.createRole");
    engine::notBuilt("ZqGameSdk.AppsFlyerTrackEvent_CreateRole");
    return OkRequest::succeeded(record);
}
}
