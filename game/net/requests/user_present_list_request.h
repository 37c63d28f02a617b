#pragma once
// Asks for the presents that wait.
#include "game/net/request_base.h"

namespace game {
class UserPresentListRequest : public OkRequest<wire::action::UserPresentList> {};
}
