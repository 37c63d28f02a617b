/*
 * Slides a servant's figure in and out at the left of the screen, fading it on the way; a second
 * class keeps a texture scrolling. Setup brings the figure and ends in READY. SlideIn and SlideOut
 * only set targets, which update() nears frame by frame until EndSlide settles them and calls the
 * callback. While the state is NONE, a slide stores its targets without moving.
 */
#include "game/hub/stand_figure_slide_component.h"
#include "engine/core/world.h"
#include "engine/view/renderer.h"
#include "engine/view/window.h"
#include "game/assets/stand_figure_manager.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_script.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(StandFigureSlideComponent, mBtnColl)
CALLABLE(StandFigureSlideComponent, OnClickBtn)
FIELDS(UVScrollAnimation, offsetXPerSec, offsetYPerSec)

static float rate(float at30) { return at30 * 30 / float(Window::frameRate()); } // for each frame

void StandFigureSlideComponent::wake() {
    SetLocalPositionY(this, BASE_POS_Y);
    SetEnable(true);
    // A tap there calls the figure back too, so the place that takes it doesn't leave with the figure.
    if (!mBtnColl || !gameObject().parent()) return;
    auto& place = mBtnColl->gameObject();
    // The place's offset from the figure is added to the figure's position in frame: (10, 20)
    // becomes (-530, 308).
    auto inFrame = place.localPosition() + Vec3(FRAME_IN_POS_X, BASE_POS_Y, 0);
    place.parent(gameObject().parent());
    place.localPosition(inFrame);
}
// While disabled, new slides are ignored, but one under way runs on, since update() doesn't look
// at mIsEnable.
void StandFigureSlideComponent::SetEnable(bool is_enable) {
    mIsEnable = is_enable;
    if (mBtnColl) mBtnColl->isEnabled(is_enable);
}
void StandFigureSlideComponent::OnClickBtn() {
    if (mState != STATE::NONE) Call(mBtnAct);
}

// ---- the figure
void StandFigureSlideComponent::Setup(const Ref<UserServantEntity>& usd, int32_t depth, Callback end_act) {
    auto ready = [this, end_act] {
        mState = STATE::READY;
        Call(end_act);
        // Cleared after the callback, so IsLoding() is still true inside it.
        mIsLoading = false;
    };
    mIsLoading = true;
    mState = STATE::NONE;
    if (!usd) return ready();
    auto limitCount = usd->getFigureImageLimitCount();
    auto& scripts = table<ServantScriptMaster>();
    // The same figure is kept as it stands instead of being loaded again.
    if (mUIStandFigureR && mUIStandFigureR->Id() == scripts.getId(usd->svtId, limitCount)) return ready();
    Destroy();
    // Destroy or the line above left the state at NONE, so this puts the object at x = -1024 and
    // notes the targets without starting to move. While disabled it does nothing.
    SlideOut({}, true);
    mUIStandFigureR = StandFigureManager::CreateRenderPrefab(&gameObject(), usd->svtId, limitCount,
                                                             ServantScriptEntity::OffsetKind::MYROOM,
                                                             Face::Type::NORMAL, depth, whileAlive([this, ready] {
                                                                 mNowAlp = 0;
                                                                 showAlpha(0);
                                                                 ready();
                                                             }));
    if (!mUIStandFigureR) return ready(); // nobody makes figures here
    showAlpha(0);
}
void StandFigureSlideComponent::Destroy() {
    if (!mUIStandFigureR) return;
    destroy(&mUIStandFigureR->gameObject());
    mUIStandFigureR = nullptr;
    mState = STATE::NONE;
}
void StandFigureSlideComponent::showAlpha(float alpha) {
    if (mUIStandFigureR) mUIStandFigureR->SetAlpha(std::clamp(alpha, 0.0f, 1.0f));
}

// ---- in and out
void StandFigureSlideComponent::SlideIn(Callback end_act) {
    // An ignored call drops its end_act. If the figure is already in and at rest, the slide ends
    // at the next update and end_act still runs.
    if (mIsEnable && !(IsMoving() && mIsFrameIn)) slide(true, std::move(end_act));
}
void StandFigureSlideComponent::SlideOut(Callback end_act, bool is_force) {
    if (!mIsEnable || (IsMoving() && !mIsFrameIn)) return;
    if (is_force) SetLocalPositionX(this, FRAME_OUT_POS_X);
    slide(false, std::move(end_act));
}
void StandFigureSlideComponent::ToggleSlide() { mIsFrameIn ? SlideOut() : SlideIn(); }
void StandFigureSlideComponent::slide(bool isIn, Callback end_act) {
    mIsFrameIn = isIn;
    mTgtPosX = isIn ? FRAME_IN_POS_X : FRAME_OUT_POS_X;
    mTgtAlp = isIn ? 1 : 0;
    mSpdRateAlp = isIn ? ALP_IN_SPD_RATE : ALP_OUT_SPD_RATE;
    // Turning round midway replaces the first slide's callback without calling it.
    mSlideEndAct = std::move(end_act);
    if (mState != STATE::NONE) mState = STATE::SLIDE;
}
void StandFigureSlideComponent::update() {
    if (!IsMoving()) return;
    // At 60 frames a second 0.35 becomes 0.175: from -1024 to -540 the first step is 484 * 0.175 =
    // 84.7, and later ones shrink.
    float step = (mTgtPosX - GetLocalPositionX(this)) * rate(POS_SPD_RATE);
    AddLocalPositionX(this, step);
    mNowAlp += (mTgtAlp - mNowAlp) * rate(mSpdRateAlp);
    showAlpha(mNowAlp);
    // Position alone decides the end. Alpha has its own rate, slower than the movement on the way
    // in and faster on the way out, and EndSlide sets what it still lacks.
    if (std::abs(step) < TGT_MOVE_END_DIF) EndSlide();
}
void StandFigureSlideComponent::EndSlide() {
    SetLocalPositionX(this, mTgtPosX);
    showAlpha(mTgtAlp);
    // At rest before the callback runs, so that it can start another slide.
    mState = STATE::READY;
    callOnce(mSlideEndAct);
}

void UVScrollAnimation::update() {
    auto renderer = gameObject().getBelow<Renderer>();
    // getBelow may find a child's renderer; only the object's own is used.
    auto material = renderer && &renderer->gameObject() == &gameObject() ? renderer->material() : nullptr;
    if (!material || !material->has(Material::MainTexture)) return isEnabled(false);
    // Brings an offset into the range from 0 up to most, negative ones too: 2.25 becomes 0.25 and
    // -0.25 becomes 0.75.
    auto wrapped = [](double offset, float most) { return float(offset - std::floor(offset / most) * most); };
    auto now = world().clock.time;
    material->textureOffset(Material::MainTexture,
                            {wrapped(now * offsetXPerSec, offsetMaxX), wrapped(now * offsetYPerSec, offsetMaxY)});
}
}
