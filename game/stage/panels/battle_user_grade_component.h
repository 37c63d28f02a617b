#pragma once
// The player's grade, on his picture in the battle. Whoever has none shows nothing.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Sprite;
}
namespace game {
class UserGradeComponent;

class BattleUserGradeComponent : public Component {
public:
    Ptr<Sprite> masterIconBg;
    Wired<UserGradeComponent> gradeComp;
    void Initialize();
    COMPONENT(BattleUserGradeComponent)
};
}
