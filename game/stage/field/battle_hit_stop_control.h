#pragma once
// Freezes some for a moment, so that a heavy blow is felt: graphs name them and say how long.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleHitStopControl : public BaseMonoBehaviour {
public:
    void setTargetObject(GameObject* obj) { stopobjlist.emplace_back(obj); }
    void Clear() { stopobjlist.clear(); }
    Task actWait(float time); // they stand still for so many seconds, and go on
    COMPONENT(BattleHitStopControl)

private:
    void tell(const std::vector<Ptr<GameObject>>& objects, const char* operation);
    std::vector<Ptr<GameObject>> stopobjlist;
};
}
