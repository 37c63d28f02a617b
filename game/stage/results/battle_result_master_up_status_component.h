#pragma once
// A value before and after.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
}
namespace game {
class BattleResultMasterUpStatusComponent : public BaseMonoBehaviour {
public:
    Ptr<Label> titleParamLabel, oldParamLabel, newParamLabel;
    void setData(int32_t oldVal, int32_t newVal);
    void setTitle(const std::string& key); // without a text of that name the layout's stays
    COMPONENT(BattleResultMasterUpStatusComponent)
};
}
