#pragma once
// The one way into the game, from the title and from a new start: signs the player in, offers to go on with what he was
// in the middle of, and leads to it or to the hub. `refused` runs instead when he could not be signed in.
#include "engine/core/task.h"

namespace game {
engine::Task enterGame(std::function<void()> refused);
}
