/*
 * Marks the hub's data as stale before the request completes, even if it failed.
 */
#include "game/net/requests/tutorial_event_set_request.h"
#include "game/net/requests/top_home_request.h"

namespace game {
void TutorialEventSetRequest::requestCompleted(const ResponseList& responses) {
    TopHomeRequest::clearExpirationDate();
    OkRequest::requestCompleted(responses);
}
}
