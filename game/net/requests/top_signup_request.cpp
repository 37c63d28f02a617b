/*
 * Sends the stored entries of a new player and, on success, takes over the tutorial progress, runs
 * the login steps for the save data and reports the new role.
 */
#include "game/net/requests/top_signup_request.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/boot/user_save_data.h"
#include "game/common/tutorial_flag.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/userdata/user_game.h"

namespace game {
void TopSignupRequest::beginRequest() {
    // Each preference goes out under its own name.
    for (auto key : {"nickname", "sgtype", "sgtag"}) addField(key, engine::Preferences::plain().getText(key));
    send();
}

std::string TopSignupRequest::succeeded(const ResponseData& record) {
    auto player = UserGameMaster::getSelfUserGame();
    // Without the player's row the local steps are skipped, yet the request still succeeds.
    if (!player) return OkRequest::succeeded(record);
    TutorialFlag::SetProgress(player->tutorialProgress);
    UserSaveData::LoginProcess();
    auto id = std::to_string(player->userId);
    ZqGameSdk::createRole(player->name, id);
    ZqGameSdk::AppsFlyerTrackEvent_CreateRole(id, player->name);
    return OkRequest::succeeded(record);
}
}
