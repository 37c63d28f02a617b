#pragma once
// One cell of the carousel in which a player chooses between figures.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/gender.h"

namespace engine {
class Sprite;
}

namespace game {
class GenderSelectControl : public Component {
public:
    int32_t genderType = 0; // a Gender::Type
    Ptr<Sprite> genderImg;

    int32_t idx() const { return idx_; }
    void setIdx(int32_t childIdx) { idx_ = childIdx; }
    int32_t getGenderType() const { return genderType; }
    COMPONENT(GenderSelectControl)

private:
    int32_t idx_ = 0;
};
}
