#pragma once
// One of the player's servants, standing at the left of the screen. It slides in and out, and hears taps.
#include "engine/view/collider.h"
#include "game/common/base_mono_behaviour.h"
#include <functional>

namespace game {
class UIStandFigureR;
struct UserServantEntity;

class StandFigureSlideComponent : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    enum class STATE : int32_t { NONE, READY, SLIDE, SIZEOF }; // no figure yet; at rest; on its way
    static constexpr float FRAME_IN_POS_X = -540, FRAME_OUT_POS_X = -1024, BASE_POS_Y = 288;
    static constexpr float POS_SPD_RATE = 0.35f, ALP_IN_SPD_RATE = 0.175f, ALP_OUT_SPD_RATE = 0.45f; // of what is left
    static constexpr float TGT_MOVE_END_DIF = 0.25f; // a smaller step is the last one

    void Setup(const Ref<UserServantEntity>& usd, int32_t depth, Callback end_act); // also without a servant
    // Ignored while it goes that way already. Before the figure is there, it only remembers.
    void SlideIn(Callback end_act = {});
    void SlideOut(Callback end_act = {}, bool is_force = false);
    void ToggleSlide();
    void EndSlide(); // at once, where it was going
    void SetBtnAct(Callback btn_act) { mBtnAct = std::move(btn_act); }
    void OnClickBtn();
    void SetEnable(bool is_enable);
    bool IsEnable() const { return mIsEnable; }
    bool IsFrameIn() const { return mIsFrameIn; }
    bool IsLoding() const { return mIsLoading; }
    bool IsMoving() const { return mState == STATE::SLIDE; }
    STATE GetState() const { return mState; }
    void Destroy();

    void wake() override;
    void update() override;
    void destroyed() override { Destroy(); }

    Ptr<Collider> mBtnColl;
    COMPONENT(StandFigureSlideComponent)

private:
    void slide(bool isIn, Callback end_act);
    void showAlpha(float alpha);
    Ptr<UIStandFigureR> mUIStandFigureR;
    STATE mState = STATE::NONE;
    Callback mBtnAct, mSlideEndAct;
    float mTgtPosX = FRAME_OUT_POS_X, mTgtAlp = 0, mNowAlp = 0, mSpdRateAlp = ALP_OUT_SPD_RATE;
    bool mIsFrameIn = false, mIsLoading = false, mIsEnable = true;
};

// Lets a texture run on without an end.
class UVScrollAnimation : public BaseMonoBehaviour {
public:
    static constexpr float offsetMaxX = 1, offsetMaxY = 1;
    float offsetXPerSec = 0, offsetYPerSec = 0; // in widths and heights of the texture
    void update() override;
    COMPONENT(UVScrollAnimation)
};
}
