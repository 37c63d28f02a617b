/*
 * Reports a finished tutorial step to tracking when the request succeeds; flag 7 becomes "id_7".
 */
#include "game/net/requests/tutorial_set_request.h"
#include "engine/core/log.h"
#include "game/publisher/ad_manager.h"

namespace game {
std::string TutorialSetRequest::succeeded(const ResponseData& record) {
    AdManager::TrackEvent("tutorial", "id_" + std::to_string(flagId_));
    return OkRequest::succeeded(record);
}
}
