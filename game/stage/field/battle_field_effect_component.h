#pragma once
// Weather and light over the whole field, which graphs change by number: one of the listed effects at a time, and one of
// the listed colours for all that stands there.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleFieldEffectComponent : public BaseMonoBehaviour {
public:
    Ptr<GameObject> root2D;
    std::string fieldeffect; // built-in templates, separated by commas
    std::string ambientlist; // colours, separated by commas

    std::vector<std::string> getFieldEffects() const;
    void setFieldEffect(int32_t index); // -1 or any other that isn't there: none
    int32_t getAmbientColors() const;
    void setAmbientColor(int32_t index);
    void destroyed() override;
    COMPONENT(BattleFieldEffectComponent)

private:
    Ptr<GameObject> viewobject;
};
}
