#pragma once
// The way into everything that the player arranges: parties, his cards, what he lends to others, the storage. Beside
// the entries stands a servant of his party; a tap brings the next one.
//
// New players are led on from here to their first party, and back to the hub after it.
#include "game/common/scene_root_component.h"

namespace engine {
class Sprite;
}
namespace game {
class StandFigureSlideComponent;
class TitleInfoControl;
class UICommonButton;
struct UserServantEntity;

class FormationRootComponent : public SceneRootComponent {
public:
    Ptr<Sprite> backSkinSprite;
    Wired<TitleInfoControl> titleInfo;
    Wired<StandFigureSlideComponent> mStandServant;
    Wired<UICommonButton> svtFormationBtn, svtListBtn, supportSelectBtn, warehouseBtn;

    void beginInitialize() override;
    void beginStartUp() override;
    void beginFinish() override;
    using SceneRootComponent::beginStartUp;

    // ---- for the state machine. A way out that another change bars sends "MENU_CANCEL".
    void Init(); // sends "GO_NEXT" when the scene is to be seen
    void closeArrowMark();
    void PartyOrganizationScene();
    void ServantListScene();
    void SupportSelectScene();
    void WarehouseScene();
    void TerminalScene();
    COMPONENT(FormationRootComponent)

private:
    void listen(UICommonButton& button, const char* event);
    void lock(bool isLocked, UICommonButton* but); // all that a guide doesn't point at
    void guide();
    void findServants();
    void SetupStandServant(std::function<void()> endAction);
    void showNextServant();

    bool isTutorial1 = false, isTutorial2 = false; // which pointer is open: to the parties, or back to the hub
    std::vector<Ref<UserServantEntity>> mStandSvtDatas;
    size_t mStandSvtIdx = 0;
};
}
