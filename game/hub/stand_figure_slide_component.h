#pragma once
// One of the player's servants, standing at the left of the screen. It slides in and out, and hears taps.
#include "game/common/base_mono_behaviour.h"
#include <functional>

namespace game {
struct UserServantEntity;

class StandFigureSlideComponent : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    using Callback = std::function<void()>;
    void Setup(const Ref<UserServantEntity>& usd, int32_t depth, Callback end_act); // also without a servant
    void SlideIn(Callback end_act = {});
    void SlideOut(Callback end_act = {}, bool is_force = false);
    void SetBtnAct(Callback btn_act) { mBtnAct = std::move(btn_act); }
    void OnClickBtn();
    bool IsFrameIn() const { return mIsFrameIn; }
    bool IsLoding() const { return mIsLoading; }
    bool IsMoving() const;
    COMPONENT(StandFigureSlideComponent)

private:
    Callback mBtnAct;
    bool mIsFrameIn = false, mIsLoading = false;
};
}
