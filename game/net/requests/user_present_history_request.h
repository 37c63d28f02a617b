#pragma once
// Asks for the presents that were received.
#include "game/net/request_base.h"

namespace game {
class UserPresentHistoryRequest : public OkRequest<wire::action::UserPresentHistory> {};
}
