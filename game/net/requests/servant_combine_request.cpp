#include "game/net/requests/servant_combine_request.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/common/signed_in.h"
#include "game/publisher/zq_game_sdk.h"

namespace game {
std::string ServantCombineRequest::succeeded(const ResponseData& record) {
    if (record.number("isTutorial") == 1)
        ZqGameSdk::AppsFlyerTrackEvent_Tutorial(std::to_string(userId()),
                                                engine::Preferences::plain().getText("nickname", "Unknow"));
    return record.text("successResult");
}
}
