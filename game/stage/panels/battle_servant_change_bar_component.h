#pragma once
// The skin of an HP bar: which one of a stack it is, a boss's own, and marks where an event's HP are divided.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Sprite;
}
namespace game {
class BattleHpGaugeBarComponent;

class BattleServantChangeBarComponent : public BaseMonoBehaviour {
public:
    Ptr<Sprite> hpframe, frontHpBart, backHpBar, damageHpBart;
    Ptr<Sprite> splitSprite; // one mark
    Ptr<GameObject> splitTr;
    bool isBoss = true;

    void cover(const BattleHpGaugeBarComponent& bar);      // whose looks it changes
    void setBarType(int32_t type, int32_t shiftIndex = 0); // the index counts the bars still below this one
    void setSplitHp(const List<int64_t>& split, int64_t maxHp);
    COMPONENT(BattleServantChangeBarComponent)

private:
    std::vector<Ptr<GameObject>> splitList;
};
}
