#pragma once
// The scene in which an outfit is chosen for a party. It stores nothing: the choice goes back in the record with which
// the party has opened it.
#include "game/common/scene_jump_info.h"
#include "game/common/scene_root_component.h"

namespace game {
class MasterFormationComponent;
class TitleInfoControl;

class MasterFormationRootComponent : public SceneRootComponent {
public:
    Wired<TitleInfoControl> titleInfo;
    Wired<MasterFormationComponent> mstFormationComp;

    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override;
    using SceneRootComponent::beginStartUp;

    // ---- for the state machine
    void showMasterFormation();
    void closeMasterFormation(); // "GO_NEXT" when the screen is dark
    void gotoBack();
    COMPONENT(MasterFormationRootComponent)

private:
    int64_t* equipOfRecord() const; // nothing without a party
    Ref<SceneJumpInfo> jumpInfo;
};
}
