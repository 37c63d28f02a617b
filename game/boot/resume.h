#pragma once
// After the login: a battle or a story that the end of the game interrupted is offered again; else the hub opens.
#include "engine/core/task.h"

namespace game {
engine::Task resumeOrEnterHub();
}
