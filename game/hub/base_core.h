#pragma once
// The body behind the hub's world, a globe or a cylinder, with a mark for each war.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BaseCore : public BaseMonoBehaviour {
public:
    bool IsFocusIn() const { return mIsFocusIn; }         // near
    bool IsFocusMoving() const { return mIsFocusMoving; } // on its way there or back
    void FocusIn(bool force) { FocusInOut(true, force); }
    void FocusOut(bool force) { FocusInOut(false, force); }
    virtual void FocusInOut(bool isFocusIn, bool /*force*/) { mIsFocusIn = isFocusIn; }
    virtual void OnPress() {}
    void OnRelease() { mIsTouch = false; }
    virtual float GetStateMainInertialSpdOld() const { return 0; } // it still turns from the last touch
    void SetRotateY_PointInitAngle();                              // back to where it began
    float PointInitAngle = 0;                                      // degrees
    COMPONENT(BaseCore)

protected:
    bool mIsFocusIn = false, mIsFocusMoving = false, mIsTouch = false;
};
}
