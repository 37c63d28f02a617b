/*
 * Moves the size of the view towards a target and hands it to the camera. In each frame Process
 * runs a timed zoom if there is one; otherwise the wheel and two fingers shift the target, and the
 * size follows by three quarters of what is left. Changes of the size go through SetZoomSize,
 * which cuts them to the range. SetZoomRate has to come first, as the limits are 0 until then.
 */
#include "game/hub/map_zoom.h"
#include "engine/core/world.h"
#include "engine/view/camera.h"
#include "engine/view/screen.h"
#include "game/common/manager_config.h"
#include "game/common/ui/touch.h"
#include "game/hub/map_camera.h"

namespace game {
using engine::Input;

void MapZoom::SetZoomSize(float size, bool is_tgt_update) {
    size = std::max(size, ZOOM_MIN - mZoomMargin);
    // At the widest size the target is set as well, even if the caller did not ask for it, or the
    // next frame would pull the view back.
    if (size >= mZoomMax + mZoomMargin) {
        size = mTgt = mZoomMax + mZoomMargin;
        mIsZoomMaxFit = mIsZoomMaxFitPosFix = true;
    }
    mSize = size;
    if (is_tgt_update) mTgt = size;
    constexpr float Least = 0.001f; // a camera that sees nothing would see everything
    mMapCamera->GetCamera()->straightSize(std::max(size, Least) * MapCamera::SCREEN_H_HALF);
}
void MapZoom::SetZoomRate(float rate, bool xBaseUse) {
    // A rate of 1 by width gives a maximum of 1.675, a margin of 0.2 and a range of 1.225, so the
    // whole map fits at 1.875.
    mZoomMax = (xBaseUse ? ZOOM_BASE_MAX_X : ZOOM_BASE_MAX_Y) * rate;
    mZoomMargin = ZOOM_MARGIN * rate;
    mZoomRange = mZoomMax - ZOOM_MIN;
    mIsZoomMaxFit = mIsZoomMaxFitPosFix = false;
}
float MapZoom::GetZoomRate() const { // a tiny map has no range
    // The size may lie in the margin, so it is clamped to keep the result between 0 and 1. The
    // range is tested first because std::clamp needs bounds in order.
    return mZoomRange > 0 ? (std::clamp(mSize, ZOOM_MIN, mZoomMax) - ZOOM_MIN) / mZoomRange : 0;
}
void MapZoom::Stop(bool is_force) {
    mSpd = 0;
    if (is_force) SetZoomSize(mTgt, false);
}
void MapZoom::Limit(float spd_rate) {
    if (mIsZoomMaxFit) return;
    if (mTgt < ZOOM_MIN)
        mTgt += (ZOOM_MIN - mTgt) * spd_rate;
    else if (mTgt > mZoomMax)
        mTgt += (mZoomMax - mTgt) * spd_rate;
}

// ---- by itself
void MapZoom::StartAutoZoom(float zoom, float sec, Easing::TYPE easeType, std::function<void()> endAct) {
    mTgt = zoom;
    Stop(false);
    mAutoZmTime = 0;
    mAutoZmDuration = std::max(sec, ZOOM_TIME_MIN);
    mAutoZmStVal = mSize;
    mAutoZmEdVal = zoom;
    mAutoZmEaseType = easeType;
    mAutoZmEndAct = std::move(endAct);
    mIsAutoZoom = true;
    mIsZoomMaxFit = mIsZoomMaxFitPosFix = false; // a move that starts with it must get where it goes
}
bool MapZoom::processAutoZoom() {
    mIsAutoZoom = mAutoZmDuration > 0;
    if (!mIsAutoZoom) return false;
    mAutoZmTime += float(engine::world().clock.delta);
    float size = mAutoZmEdVal;
    if (mAutoZmTime < mAutoZmDuration) {
        size = Easing::Func(mAutoZmStVal, mAutoZmEdVal, mAutoZmTime / mAutoZmDuration, mAutoZmEaseType);
    } else {
        // Cleared before the callback, so that a zoom started in there keeps its own duration.
        mAutoZmDuration = 0;
        callOnce(mAutoZmEndAct);
        mIsAutoZoom = true;
    }
    SetZoomSize(size, false);
    return true;
}

// ---- with two fingers
int32_t MapZoom::GetTouchCount() { return CTouch::GetValidTouchCount(); }
float MapZoom::CalcSpeed() {
    std::vector<Input::Touch> fingers;
    auto& ignored = CTouch::GetIgnoreFingerIDList();
    for (auto& touch : Input::touches()) {
        if (!std::ranges::count(ignored, touch.finger)) fingers.push_back(touch);
    }
    bool hasMoved = std::ranges::any_of(fingers, [](auto& touch) { return touch.phase == Input::Phase::Moved; });
    if (fingers.size() != TOUCH_NUM || !hasMoved) return 0;
    float length =
        glm::distance(CTouch::getScreenPosition(fingers[0].position), CTouch::getScreenPosition(fingers[1].position));
    float before = std::exchange(mLenOld, length);
    // Fingers that go from 100 to 120 apart give (100 - 120) * 0.01 = -0.2, which is nearer. The
    // first move only notes the length.
    float step = before == 0 ? 0 : (before - length) * PINCH_RATE;
    float wanted = mTgt + step;
    float over = wanted < ZOOM_MIN ? ZOOM_MIN - wanted : std::max(wanted - mZoomMax, 0.0f);
    // With a wanted size of 0.35, 0.1 under the minimum, nine tenths of the step remain; from 1
    // beyond the range nothing does.
    step *= 1 - std::min(over, 1.0f);
    if (step < 0) mIsZoomMaxFit = false;
    return step;
}
void MapZoom::Process(bool is_tch_enable) {
    if (processAutoZoom()) return;
    if (mIsTouchEnable && is_tch_enable) MouseScrollWheel();
    float size = mSize;
    bool isPinched = GetTouchCount() == TOUCH_NUM && mIsTouchEnable && is_tch_enable;
    if (mIsTouchNow) {
        if (isPinched)
            mTgt += CalcSpeed();
        else
            mIsTouchNow = false;
    }
    if (!mIsTouchNow) {
        Limit(LIMIT_RATE);
        if (isPinched) {
            mLenOld = 0;
            mIsTouchNow = true;
        }
        if (!mIsZoomMaxFit) mIsZoomMaxFitPosFix = false;
    }
    mSpd = (mTgt - size) * FOLLOW_RATE;
    SetZoomSize(size + mSpd, false);
    // Following by shares would take long to arrive, so the last small step jumps to the target.
    if (mSpd != 0 && std::abs(mSpd) < STOP_SPEED) Stop(true);
}
void MapZoom::MouseScrollWheel() {
    auto mouse = Input::position();
    bool isInside = mouse.x >= 0 && mouse.y >= 0 && mouse.x <= float(engine::Screen::width()) &&
                    mouse.y <= float(engine::Screen::height());
    if (!isInside || Input::wheel() == 0) return;
    bool isNearer = Input::wheel() > 0;
    if (isNearer) mIsZoomMaxFit = false;
    mTgt += isNearer ? -WHEEL_STEP : WHEEL_STEP;
}
}
