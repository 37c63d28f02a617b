#pragma once
// Moves the map's camera across the map: with a finger, on by itself after a flick, or to a place that the hub shows.
//
// The view springs back from the map's rim and never leaves the map. Places are those of the camera's object, in pixels
// of the map's picture from its middle.
#include "game/common/ui/easing.h"
#include "game/common/ui/rect.h"
#include <functional>

namespace game {
class MapCamera;
using engine::Vec3;
using Vec2 = glm::vec2;

class MapScroll {
public:
    explicit MapScroll(MapCamera& owner) : mMapCamera(&owner) {}
    bool IsTouchEnable() const { return mIsTouchEnable; }
    void IsTouchEnable(bool is) { mIsTouchEnable = is; }

    Vec2 GetScrlPos() const { return Vec2(GetScrlPosVec3()); }
    Vec3 GetScrlPosVec3() const;
    void SetScrlPos(Vec2 pos);
    Vec2 GetScrlTgtPos() const { return mTgt; } // where it glides to
    void SetScrlTgtPos(Vec2 pos) { mTgt = pos; }

    void Stop(bool is_force); // forced: at its target, else it glides there
    bool IsStop() const { return mSpd == Vec2(0); }

    // Eased to `screenPos`, or as near as the map's rim allows. The end is told once, by the frame that reaches it.
    // With no time the view only glides there, and no end is told.
    void StartAutoMove(Vec3 screenPos, float sec, Easing::TYPE easeType, std::function<void()> endAct,
                       bool ignoreLimit = false);
    void Process(bool is_tch_enable); // each frame

    // Whether the view reaches beyond the soft rim; with a rate above 0 the target moves back by that part instead.
    bool BrakeMv(float spd_rate);
    bool BrakeMv(const Rect& cam_rect, float spd_rate);
    Vec2 LimitMv(Vec2 pos, const Rect& cam_rect, float rebound_rate); // the nearest place that shows only the map
    void LimitMv();

private:
    bool processAutoMove();
    bool drag(bool isTouchAllowed);
    void glide(bool isTouchAllowed);

    static constexpr float INERTIA_RATE = 0.88f, BRAKE_RATE = 0.45f, FOLLOW_RATE = 0.75f, STOP_SPEED = 0.01f;
    MapCamera* mMapCamera;
    Vec2 mTgt{}, mSpd{}, mInertiaSpd{};
    Vec2 mTchDif{}, mTchDifOld{}; // the finger's last two steps, on the map
    Vec2 mPosNow{}, mPosOld{};    // the finger
    bool mIsTouchNow = false, mIsTouchEnable = false;

    Vec2 mAutoMvStPos{}, mAutoMvEdPos{};
    float mAutoMvTime = 0, mAutoMvDuration = 0;
    Easing::TYPE mAutoMvEaseType = Easing::TYPE::LINER;
    std::function<void()> mAutoMvEndAct;
    bool mIsIgnoreLimitInAutoMv = false;
};
}
