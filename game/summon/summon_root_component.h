#pragma once
// The scene in which the player summons servants, equipment and command codes.
#include "game/common/scene_jump_info.h"
#include "game/common/scene_root_component.h"
#include "game/figure/held_assets.h"

namespace game {
class SummonControl;
class TitleInfoControl;

class SummonRootComponent : public SceneRootComponent {
public:
    Wired<TitleInfoControl> titleInfo;
    Wired<SummonControl> summonCtr;
    Wired<GameObject> bgRoot;

    void beginInitialize() override;
    void beginStartUp() override;
    void beginFinish() override;
    using SceneRootComponent::beginStartUp;

    // ---- for the state machine; "MENU_CANCEL" when another change bars the way
    void TerminalScene();
    void FormationScene();
    void CombineScene();
    void ShopScene();
    void GoToSellServant();
    COMPONENT(SummonRootComponent)

private:
    void go(SceneList::Type scene, Ref<SceneJumpInfo> jump = {});
    HeldAssets background{*this, [] {}};
    Ptr<GameObject> bgGo;
};
}
