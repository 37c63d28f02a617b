#pragma once
// The scene with all that the player owns. It is left to where it was opened from, or for one of a servant's quests.
#include "game/cards/chara_graph_list_menu.h"
#include "game/common/scene_root_component.h"

namespace game {
class TitleInfoControl;

class ServantListRootComponent : public SceneRootComponent {
public:
    Ptr<Sprite> backSkinSprite, bgTxtSprite;
    Wired<CharaGraphListMenu> charaGraphListMenu;
    Wired<TitleInfoControl> titleInfo;

    void beginInitialize() override;
    void beginStartUp() override;
    void beginFinish() override;
    using SceneRootComponent::beginStartUp;

    void Init(); // for the state machine
    COMPONENT(ServantListRootComponent)

private:
    void SelectServantList(CharaGraphListMenu::ResultKind result);
};
}
