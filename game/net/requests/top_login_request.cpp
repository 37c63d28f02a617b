/*
 * Logs the player in with the auth key and brings the local state in line with the reply. On
 * success the reply is kept as JSON text, the switches, friend code and login times are updated,
 * and tracking and the platform SDK are told. Two times per player, of the last login and of the
 * next reset, answer the static questions; 0 in either means that there is none.
 */
#include "game/net/requests/top_login_request.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/boot/user_save_data.h"
#include "game/common/per_player.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/net/network_manager.h"
#include "game/net/wire/reply.h"
#include "game/publisher/plugin_scripts.h"
#include "game/publisher/stone_orders.h"
#include "game/publisher/zq_callback_listener.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/userdata/user_game.h"

namespace game {
static int64_t &accessTime = perPlayer<int64_t>(), &resetTime = perPlayer<int64_t>();

// resetTime stays, so isResetTimeOver() still answers for the last login.
void TopLoginRequest::ResetAccesTime() { accessTime = 0; }
bool TopLoginRequest::isExpired() { return accessTime == 0; }
bool TopLoginRequest::isResetTimeOver() { return resetTime != 0 && serverTime() >= resetTime; }
void TopLoginRequest::forget() { accessTime = 0, resetTime = 0; }

void TopLoginRequest::beginRequest() {
    addField("authKey", NetworkManager::authKey());
    send();
}

std::optional<std::string> TopLoginRequest::resultOfRefusal(const ResponseFailData& fail) {
    // A refusal that asks for a sign-up becomes the request's result; for others the empty
    // optional says that there is none.
    if (fail.action != wire::fail::DoSignup) return {};
    return fail.action;
}

std::string TopLoginRequest::succeeded(const ResponseData& record) {
    // This comes before anything is stored, so a throw leaves the preferences and both times as
    // they were.
    auto player = UserGameMaster::getSelfUserGame();
    if (!player) throw std::runtime_error("the player's own row is missing"); // else he would be led as a beginner
    auto result = JsonRequest::succeeded(record);
    engine::Preferences::plain().setText("announcement", result);
    DataManager::isLsm = int32_t(record.number("daderazu"));
    // Without the key the earlier setting stays.
    if (record.find("platformManagement")) NetworkManager::setPlatformManagement(record.text("platformManagement"));
    auto user = record.text("sguid");
    ZqGameSdk::AppsFlyerTrackEvent_Login(user);
    Crashlytics::setUserIdentifier(user);

    if (!player->friendCode.empty() && NetworkManager::SetFriendCode(player->friendCode)) // for the next start's card
        NetworkManager::WriteFriendCode();
    UserSaveData::LoginProcess();
    ServantCommentManager::UpdateChapter();
    accessTime = serverTime();
    // From this moment on isResetTimeOver() is true, until the next login or forget().
    resetTime = NetworkManager::getNextDayTime(BalanceConfig::RequestTopLoginResetTime1);
    NetworkManager::IsLogin(true);
    NetworkManager::setTopLoginResult(result);
    StoneOrders::reportAll();
    ZqGameSdk::notifyZone(ZqGameSdk::SERVER_ID, ZqGameSdk::SERVER_NAME, user, record.text("nickname"));
    ZqGameSdk::dCInit(ZqGameSdk::MERCHANT_ID, ZqGameSdk::SERVER_ID, ZqGameSdk::APP_ID, ZqCallbackListerner::User_id);
    return result;
}
}
