#pragma once
// What the player has to draw with, below the banners and below whom a draw brought. What the summon doesn't take is
// grey.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class SummonPurse : public BaseMonoBehaviour {
public:
    Wired<Label> currentStoneNumLb, currentPointNumLb;
    Wired<Sprite> stoneNumInfo, pointNumInfo;
    void show(bool isForPoints);
    COMPONENT(SummonPurse)
};
}
