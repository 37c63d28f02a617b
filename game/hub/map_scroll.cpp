/*
 * Keeps a target place and lets the camera follow it; the finger, a flick and the soft rim all
 * work on that target. Process drives each frame. A timed move takes the frame over and touch is
 * ignored; otherwise drag or glide shifts the target, the camera goes towards it, and LimitMv
 * brings it back from the hard rim last.
 */
#include "game/hub/map_scroll.h"
#include "engine/core/world.h"
#include "engine/view/camera.h"
#include "game/common/ui/touch.h"
#include "game/hub/map_camera.h"

namespace game {
static bool isSlow(Vec2 speed, float least) { return std::abs(speed.x) < least && std::abs(speed.y) < least; }

Vec3 MapScroll::GetScrlPosVec3() const { return mMapCamera->GetCamera()->gameObject().localPosition(); }
void MapScroll::SetScrlPos(Vec2 pos) { mMapCamera->GetCamera()->gameObject().localPosition({pos, GetScrlPosVec3().z}); }
// Both ways end the inertia. Unforced, the target stays, so the camera still eases towards it.
void MapScroll::Stop(bool is_force) {
    if (is_force) {
        SetScrlPos(mTgt);
        mSpd = {};
    }
    mInertiaSpd = {};
}

// ---- the rims
bool MapScroll::BrakeMv(float spd_rate) { return BrakeMv(mMapCamera->CameraRect(), spd_rate); }
// An axis on which the view is at least as large as the soft rim is left out, as it could not fit.
// With the rim at -898 and the view at -940, `over` is 42, and a rate of 0.45 moves the target by
// 18.9.
bool MapScroll::BrakeMv(const Rect& view, float spd_rate) {
    auto& rim = mMapCamera->MvBrakeRect();
    Vec2 over{};
    if (view.width < rim.width) {
        if (view.x < rim.x)
            over.x = rim.x - view.x;
        else if (view.x + view.width > rim.x + rim.width)
            over.x = rim.x + rim.width - view.x - view.width;
    }
    if (view.height < rim.height) {
        if (view.y + view.height > rim.y + rim.height)
            over.y = rim.y + rim.height - view.y - view.height;
        else if (view.y < rim.y)
            over.y = rim.y - view.y;
    }
    if (spd_rate <= 0) return over != Vec2(0);
    mTgt += over * spd_rate;
    return false;
}
Vec2 MapScroll::LimitMv(Vec2 pos, const Rect& view, float rebound_rate) {
    auto& rim = mMapCamera->MvLimitRect();
    auto push = [&](int32_t axis, float way) {
        pos[axis] += way;
        mTgt[axis] = pos[axis];
        mInertiaSpd[axis] *= rebound_rate;
    };
    if (view.x < rim.x)
        push(0, rim.x - view.x);
    else if (view.x + view.width > rim.x + rim.width)
        push(0, rim.x + rim.width - view.x - view.width);
    if (view.y + view.height > rim.y + rim.height)
        push(1, rim.y + rim.height - view.y - view.height);
    else if (view.y < rim.y)
        push(1, rim.y - view.y);

    if (mMapCamera->Zoom().IsZoomMaxFitPosFix()) { // the map fills the screen along this axis
        if (mMapCamera->MapBgRateW() <= mMapCamera->MapBgRateH()) pos.x = mTgt.x = 0;
        if (mMapCamera->MapBgRateW() >= mMapCamera->MapBgRateH()) pos.y = mTgt.y = 0;
    }
    return pos;
}
void MapScroll::LimitMv() { // a flick against the rim bounces a little, more so from near
    // At zoom rate 1 this is -0.001, at 0 it is -0.125: a speed of 8 into the rim then comes back
    // as 1.
    float rebound = -((1 - mMapCamera->Zoom().GetZoomRate()) * 0.124f + 0.001f);
    SetScrlPos(LimitMv(GetScrlPos(), mMapCamera->CameraRect(), rebound));
}

// ---- by itself
void MapScroll::StartAutoMove(Vec3 screenPos, float sec, Easing::TYPE easeType, std::function<void()> endAct,
                              bool ignoreLimit) {
    mTgt = Vec2(screenPos);
    Stop(false);
    // Rate 1 takes back the whole overshoot, seen from the target and not from the camera. It has
    // to come before the target is copied as the end place.
    BrakeMv(mMapCamera->GetWorldRect({mTgt, 0}), 1);
    mAutoMvTime = 0;
    mAutoMvDuration = sec;
    mAutoMvStPos = GetScrlPos();
    mAutoMvEdPos = mTgt;
    mAutoMvEaseType = easeType;
    mAutoMvEndAct = std::move(endAct);
    mIsIgnoreLimitInAutoMv = ignoreLimit;
}
bool MapScroll::processAutoMove() {
    if (mAutoMvDuration <= 0) return false;
    mAutoMvTime += float(engine::world().clock.delta);
    auto view = mMapCamera->CameraRect();
    if (mAutoMvTime < mAutoMvDuration) {
        auto pos = Vec2(
            Easing::Func(Vec3(mAutoMvStPos, 0), Vec3(mAutoMvEdPos, 0), mAutoMvTime / mAutoMvDuration, mAutoMvEaseType));
        SetScrlPos(mIsIgnoreLimitInAutoMv ? pos : LimitMv(pos, view, 0));
        return true;
    }
    // Cleared before the end action runs, so that a move started there keeps its duration.
    mAutoMvDuration = 0;
    auto end = mAutoMvEdPos; // what the end action starts has an end of its own
    callOnce(mAutoMvEndAct);
    mIsIgnoreLimitInAutoMv = false;
    SetScrlPos(LimitMv(end, view, 0));
    return true;
}

// ---- with a finger
void MapScroll::Process(bool is_tch_enable) {
    if (processAutoMove()) return;
    auto pos = GetScrlPos();
    bool isTouchAllowed = mIsTouchEnable && is_tch_enable;
    mPosOld = mPosNow;
    bool isOneFinger = CTouch::GetValidTouchCount() == 1;
    mPosNow = isOneFinger ? CTouch::getScreenPosition(CTouch::GetTouchPos()) : CTouch::getScreenPosition();

    bool isDragged = mIsTouchNow && drag(isTouchAllowed);
    if (!mIsTouchNow) glide(isTouchAllowed);

    // A dragged map follows the finger fully. Otherwise 40 pixels of distance give a step of 30,
    // then 7.5, until the step is slow enough to snap to the target.
    mSpd = mTgt - pos;
    if (!isDragged) mSpd *= FOLLOW_RATE;
    SetScrlPos(pos + mSpd);
    if (!IsStop() && isSlow(mSpd, STOP_SPEED)) Stop(true);
    // Measures from the camera's new place, so it has to follow the steps above.
    LimitMv();
}
bool MapScroll::drag(bool isTouchAllowed) {
    if (CTouch::isTouchKeep() && isTouchAllowed) {
        Stop(false);
    } else {
        mIsTouchNow = false;
        // The larger of the last two steps becomes the flick, so a finger that slows down while
        // lifting still throws the map: steps of 12 and 2 give 12.
        bool wasFaster = glm::dot(mTchDifOld, mTchDifOld) > glm::dot(mTchDif, mTchDif);
        mInertiaSpd += wasFaster ? mTchDifOld : mTchDif;
    }
    if (!CTouch::isDrag() || !isTouchAllowed) return false;
    mTchDifOld = mTchDif;
    // Old minus new, as the camera moves against the finger. From 300 to 280 at zoom size 0.5 the
    // camera goes 10 to the right, or 5 beyond the soft rim.
    mTchDif = (mPosOld - mPosNow) * mMapCamera->Zoom().GetZoomSize();
    if (BrakeMv(0)) mTchDif *= 0.5f;
    mTgt += mTchDif;
    return true;
}
void MapScroll::glide(bool isTouchAllowed) {
    // A speed of 10 adds 10, then 8.8, then 7.7, about 83 in all.
    mTgt += mInertiaSpd;
    mInertiaSpd *= INERTIA_RATE;
    if (isSlow(mInertiaSpd, STOP_SPEED)) Stop(false);
    if (!mMapCamera->Zoom().IsZoomMaxFitPosFix()) BrakeMv(BRAKE_RATE);
    if (!CTouch::isTouchPush() || !isTouchAllowed) return;
    // Forgets the steps of the last drag, so that a mere tap doesn't throw the map again.
    mTchDif = mTchDifOld = {};
    mIsTouchNow = true;
}
}
