#pragma once
// Asks for the players that this one has blocked: "friendOfferList" holds their ids.
#include "game/net/request_base.h"

namespace game {
class BlacklistTopRequest : public JsonRequest<wire::action::BlacklistTop> {};
}
