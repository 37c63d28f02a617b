#pragma once
// The scene of the player's own room: its life, its background and its music.
//
// On the same object stand MyRoomControl, which knows what is open, MyRoomFavourite, who stands there, and
// MyRoomDisplay, which clears the room away. Pages are objects of their own (my_room_page.h).
#include "game/common/scene_root_component.h"

namespace game {
class ExUITexture;

class MyRoomRootComponent : public SceneRootComponent {
public:
    static constexpr const char* MYROOM_STATE_NEW_MATERIAL = "JumpNewMaterial"; // a jump to the story read last
    Wired<ExUITexture> backTexture;

    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override; // a SceneJumpInfo may lead further
    void beginFinish() override;
    void beginResume(const Ref<Record>& data) override; // the room goes on as it was left
    using SceneRootComponent::beginResume;
    using SceneRootComponent::beginStartUp;
    COMPONENT(MyRoomRootComponent)
};
}
