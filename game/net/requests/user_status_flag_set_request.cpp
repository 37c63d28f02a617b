/*
 * Makes the hub's data stale first, so the completion already finds them so.
 */
#include "game/net/requests/user_status_flag_set_request.h"
#include "game/net/requests/top_home_request.h"

namespace game {
void UserStatusFlagSetRequest::requestCompleted(const ResponseList& responses) {
    TopHomeRequest::clearExpirationDate();
    OkRequest::requestCompleted(responses);
}
}
