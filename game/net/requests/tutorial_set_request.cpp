#include "game/net/requests/tutorial_set_request.h"
#include "engine/core/log.h"

namespace game {
std::string TutorialSetRequest::succeeded(const ResponseData& record) {
    engine::notBuilt("AdManager.TrackEvent"); // "tutorial", "id_" + flagId_
    return OkRequest::succeeded(record);
}
}
