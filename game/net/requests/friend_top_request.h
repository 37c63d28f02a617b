#pragma once
// Asks for friends, offers and followers.
#include "game/net/request_base.h"

namespace game {
class FriendTopRequest : public OkRequest<wire::action::FriendTop> {};
}
