/*
 * Finishes a strengthening: reports it to tracking if it belongs to the tutorial, marks the
 * strengthened servant as no longer new, writes that down and gives "successResult" to the
 * callback.
 */
#include "game/net/requests/servant_combine_request.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/common/signed_in.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/userdata/seen_records.h"

namespace game {
std::string ServantCombineRequest::succeeded(const ResponseData& record) {
    if (record.number("isTutorial") == 1)
        ZqGameSdk::AppsFlyerTrackEvent_Tutorial(std::to_string(userId()),
                                                engine::Preferences::plain().getText("nickname", "Unknow"));
    // The id was kept by beginRequest, so the reply need not repeat it.
    UserServantNewManager::SetOld(baseId_); // whom the player strengthens he knows
    UserServantNewManager::WriteData();
    return record.text("successResult");
}
}
