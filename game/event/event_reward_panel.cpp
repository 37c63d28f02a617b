#include "game/event/event_reward_panel.h"

namespace game {
FIELDS(EventRewardPanel)
}
