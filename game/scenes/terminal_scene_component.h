#pragma once
// The root of the hub, where the player stands between quests. The hub's own lists and maps join it here.
#include "game/common/scene_root_component.h"
#include "game/quest/battle_outcome.h"

namespace game {
class TerminalSceneComponent : public SceneRootComponent {
public:
    Ref<TerminalTransitionInfo> TransitionInfo;                     // the mission that sent the player here
    static TerminalSceneComponent* Instance() { return instance_; } // nothing while the hub isn't loaded

    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override;
    void beginStartUp() override;
    COMPONENT(TerminalSceneComponent)

private:
    static inline Ptr<TerminalSceneComponent> instance_;
    void askForName(); // of a new player, until the story does
};
}
