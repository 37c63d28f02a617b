#include "game/net/requests/servant_combine_request.h"
#include "engine/core/log.h"

namespace game {
std::string ServantCombineRequest::succeeded(const ResponseData& record) {
    if (record.number("isTutorial") == 1) engine::notBuilt("ZqGameSdk.AppsFlyerTrackEvent_Tutorial");
    return record.text("successResult");
}
}
