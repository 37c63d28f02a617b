#pragma once
// An arrow at a list's edge: there is more this way. It bobs, in step with all other arrows, and fades in and out.
#include "engine/scene/tween.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class ScrollArrowComponent : public BaseMonoBehaviour {
public:
    enum class DirectionType : int32_t { Left, Right, Top, Bottom };
    static constexpr int32_t MOVE_RANGE = 20;
    static constexpr float MOVE_TIME = 2.5f;
    static constexpr float TGT_ALP_SPD_RATE = 0.25f; // of what is left, each frame

    DirectionType directionType = DirectionType::Left;
    int32_t moveRange = MOVE_RANGE; // units
    float moveTime = MOVE_TIME;     // seconds

    void SetDisp(bool is_disp, bool is_force = false);

    void wake() override;
    void enable() override;
    void update() override;
    void destroyed() override;
    COMPONENT(ScrollArrowComponent)

private:
    static inline std::vector<ScrollArrowComponent*> _arrowList;
    std::optional<float> mTgtAlp; // its widget's own alpha until somebody says more
};
}
