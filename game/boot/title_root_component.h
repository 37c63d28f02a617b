#pragma once
// The title screen: a tap logs the player in and leads to the hub, or back to where he was when the game ended.
#include "game/common/scene_root_component.h"

namespace engine {
class Collider;
}
namespace game {
class TitleRootComponent : public SceneRootComponent {
public:
    Ptr<Collider> tapArea;

    void beginInitialize() override;
    using SceneRootComponent::beginStartUp;
    void beginStartUp() override;
    void SetBoxCLient(bool isEnabled); // whether a tap is heard
    static void SetBoxclientBack();    // the publisher refused the player: he may tap again
    void OnClickTitle();
    COMPONENT(TitleRootComponent)

private:
    Task enter();
};
}
