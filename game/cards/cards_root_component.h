#pragma once
// What the scenes share that show the player's own cards: their looks, and the way out, back to where they were opened
// from or to a servant's quest that he has chosen on the way.
#include "game/common/scene_root_component.h"
#include "game/header/title_info_control.h"

namespace game {
class CardsRootComponent : public SceneRootComponent {
public:
    Ptr<Sprite> backSkinSprite;
    Wired<TitleInfoControl> titleInfo;

    void beginInitialize() override;
    void beginStartUp() override;
    void beginFinish() override;
    using SceneRootComponent::beginStartUp;

    virtual void Init() {} // for the state machine: the cards slide in
    COMPONENT(CardsRootComponent)

protected:
    virtual TitleInfoControl::TitleKind titleKind() const { return {}; }
    virtual void OnClickBack() {}
    virtual void Quit() {}
    void leave(bool isForQuest);
};
}
