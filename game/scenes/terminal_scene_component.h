#pragma once
// The root of the hub, where the player stands between quests. The hub's own lists and maps join it here.
#include "game/common/scene_root_component.h"

namespace game {
class TerminalSceneComponent : public SceneRootComponent {
public:
    void beginInitialize() override;
    using SceneRootComponent::beginStartUp;
    void beginStartUp() override;
    COMPONENT(TerminalSceneComponent)

private:
    void askForName(); // of a new player, until the story does
};
}
