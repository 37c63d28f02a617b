#pragma once
// How much of the map is seen: the size is the number of screens, along each side, that the view covers.
//
// Two fingers change it. Beyond the usual range they feel a resistance, and the view springs back when they lift. Drawn
// wide enough the whole map fits the screen: there it stays until somebody comes nearer.
#include "engine/view/input.h"
#include "game/common/ui/easing.h"
#include <functional>

namespace game {
class MapCamera;

class MapZoom {
public:
    static constexpr float ZOOM_DEFAULT = 1, ZOOM_MIN = 0.45f;
    static constexpr float ZOOM_BASE_MAX_X = 1.675f, ZOOM_BASE_MAX_Y = 1.95277f; // of maps that fit by width, by height
    static constexpr float ZOOM_MARGIN = 0.2f, ZOOM_TIME_MIN = 0.001f;
    static constexpr int32_t TOUCH_NUM = 2;

    explicit MapZoom(MapCamera& owner) : mMapCamera(&owner) {}
    void Init() { SetZoomSize(ZOOM_MIN, true); }
    bool IsTouchEnable() const { return mIsTouchEnable; }
    void IsTouchEnable(bool is) { mIsTouchEnable = is; }
    bool IsTouchNow() const { return mIsTouchNow; } // two fingers are at it
    bool IsZoomMaxFit() const { return mIsZoomMaxFit; }
    void IsZoomMaxFit(bool is) { mIsZoomMaxFit = is; }
    bool IsZoomMaxFitPosFix() const { return mIsZoomMaxFitPosFix; } // the map is held in the middle
    void IsZoomMaxFitPosFix(bool is) { mIsZoomMaxFitPosFix = is; }

    float GetZoomSize() const { return mSize; }
    void SetZoomSize(float size, bool is_tgt_update);
    void SetZoomRate(float rate, bool xBaseUse); // the range, for a map of that size
    float GetZoomRate() const;                   // 0 nearest, 1 widest

    void Stop(bool is_force); // forced: at its target
    bool IsStop() const { return mSpd == 0; }
    void StartAutoZoom(float zoom, float sec, Easing::TYPE easeType,
                       std::function<void()> endAct); // tells its end once
    bool IsAutoZoom() const { return mIsAutoZoom; }
    void Process(bool is_tch_enable); // each frame

    static int32_t GetTouchCount();
    float CalcSpeed(); // what the two fingers ask for in this frame
    void Limit(float spd_rate);
    void MouseScrollWheel();

private:
    bool processAutoZoom();
    static constexpr float LIMIT_RATE = 0.45f, FOLLOW_RATE = 0.75f, STOP_SPEED = 0.01f, PINCH_RATE = 0.01f,
                           WHEEL_STEP = 0.25f;
    MapCamera* mMapCamera;
    float mSize = 0, mTgt = 0, mSpd = 0;
    float mZoomMax = 0, mZoomRange = 0, mZoomMargin = 0;
    float mLenOld = 0; // between the fingers; 0: they have not moved yet
    bool mIsTouchNow = false, mIsTouchEnable = false, mIsZoomMaxFit = false, mIsZoomMaxFitPosFix = false;

    float mAutoZmStVal = 0, mAutoZmEdVal = 0, mAutoZmTime = 0, mAutoZmDuration = 0;
    Easing::TYPE mAutoZmEaseType = Easing::TYPE::LINER;
    std::function<void()> mAutoZmEndAct;
    bool mIsAutoZoom = false;
};
}
