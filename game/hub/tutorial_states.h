#pragma once
// Where the hub's part of the opening tutorial points: a place, its quest, the menu, the summons, the enhancements.
// Each state opens an arrow, lets the player tap that one thing, and goes on once the arrow has closed.
#include "game/common/ui/state_manager.h"
#include <memory>

namespace game {
class TerminalSceneComponent;
std::unique_ptr<CStateManager<TerminalSceneComponent>> makeTutorialStates(TerminalSceneComponent& hub);
}
