#pragma once
// What a battle brought: shown after the victory, until the player goes on.
#include "game/battle/battle_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
}
namespace game {
class ItemIconComponent;

class BattleResultComponent : public BaseMonoBehaviour {
public:
    WiredList<ItemIconComponent> drop{0};
    Wired<Label> turnsLabel;
    Ptr<GameObject> nothing; // in place of the drops
    void open(const BattleData& battle, std::function<void()> closed);
    void OnClickNext();
    COMPONENT(BattleResultComponent)

private:
    std::function<void()> closed_;
};
}
