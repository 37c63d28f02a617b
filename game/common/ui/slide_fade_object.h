#pragma once
// Slides its object in from beside the screen and out again, along x only.
//
// The place where the object stood when it was first shown is where it rests; Refresh() takes the present one instead.
#include "game/common/ui/easing_object.h"

namespace game {
class SlideFadeObject : public BaseMonoBehaviour {
public:
    enum class STYLE : int32_t { LEFT, RIGHT }; // which way it moves
    enum class SLIDE_STATE : int32_t { NONE, IN_COMPLETE, OUT_COMPLETE };

    Vec3 InitPosition() const { return mInitPos; }
    void Refresh();
    void SlideIn(STYLE style, float time, float delay = 0, Callback endAct = {});
    void SlideIn(float out_pos_ofs_x, float time, float delay = 0, Callback endAct = {});
    void SlideIn(Vec3 startPos, float time, float delay = 0, Callback endAct = {});
    void SlideOut(STYLE style, float time, float delay = 0, Callback endAct = {});
    void SlideOut(float out_pos_ofs_x, float time, float delay = 0, Callback endAct = {});
    void SlideOut(Vec3 endPos, float time, float delay = 0, Callback endAct = {});
    void Skip() { move().Skip(); }
    SLIDE_STATE GetSlideState() const { return mSlideState; }
    void ResetPosition() { SetPosition(mInitPos); }
    void SetPosition(Vec3 pos) { gameObject().localPosition(pos); }

    void wake() override { move(); }
    COMPONENT(SlideFadeObject)

private:
    MoveObject& move();
    void slide(Vec3 from, Vec3 to, float time, float delay, SLIDE_STATE end, Callback endAct);
    Ptr<MoveObject> mMoveObject;
    Vec3 mInitPos{}, mLeftPos{}, mRightPos{};
    SLIDE_STATE mSlideState = SLIDE_STATE::NONE;
};
}
