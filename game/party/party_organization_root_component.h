#pragma once
#include "game/common/scene_root_component.h"
namespace game {
struct BattleSetupInfo;
class PartyOrganizationRootComponent : public SceneRootComponent {
public:
    const Ref<BattleSetupInfo>& GetBattleSetupInfo() const { return battleSetupInfo; }
    COMPONENT(PartyOrganizationRootComponent)
private:
    Ref<BattleSetupInfo> battleSetupInfo;
};
}
