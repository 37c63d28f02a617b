#pragma once
// Brings the master missions up to date.
#include "game/net/request_base.h"

namespace game {
class MasterMissionRefreshRequest : public JsonRequest<wire::action::MasterMissionRefresh> {};
}
