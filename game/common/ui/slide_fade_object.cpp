/*
 * Slides an object between its resting place and a spot beside it. Every public slide ends in
 * slide(), which hands the move to a MoveObject, follows its x and records the state when it is
 * done. move() comes first everywhere, because it creates that helper and notes the resting place.
 */
#include "game/common/ui/slide_fade_object.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/manager_config.h"

namespace game {
FIELDS(SlideFadeObject)

MoveObject& SlideFadeObject::move() { // also before it was ever shown
    if (!mMoveObject) {
        mMoveObject = &gameObject().ensure<MoveObject>();
        // Has to happen before the object is moved, or a place off the screen would count as its
        // rest.
        Refresh();
    }
    return *mMoveObject;
}
void SlideFadeObject::Refresh() {
    mInitPos = gameObject().localPosition();
    mLeftPos = {-ManagerConfig::WIDTH, mInitPos.y, 0};
    mRightPos = {ManagerConfig::WIDTH, mInitPos.y, 0};
    mSlideState = SLIDE_STATE::NONE;
}
void SlideFadeObject::slide(Vec3 from, Vec3 to, float time, float delay, SLIDE_STATE end, Callback endAct) {
    mSlideState = SLIDE_STATE::NONE;
    move().Play(from, to, time, whileAlive([this] { SetLocalPositionX(this, mMoveObject->Now().x); }),
                whileAlive([this, end, endAct = std::move(endAct)] {
                    // Set before the callback, which so sees the finished state and may start
                    // another slide without having its NONE overwritten.
                    mSlideState = end;
                    Call(endAct);
                }),
                delay, Easing::TYPE::EXPONENTIAL_OUT);
}
void SlideFadeObject::SlideIn(STYLE style, float time, float delay, Callback endAct) {
    move();
    // The style is the direction of travel: moving LEFT, it comes in from the right.
    SlideIn(style == STYLE::LEFT ? mRightPos : mLeftPos, time, delay, std::move(endAct));
}
void SlideFadeObject::SlideIn(float out_pos_ofs_x, float time, float delay, Callback endAct) {
    move();
    // Relative to the rest: with a rest at 100, an offset of -50 starts at 50.
    SlideIn(mInitPos + Vec3(out_pos_ofs_x, 0, 0), time, delay, std::move(endAct));
}
void SlideFadeObject::SlideIn(Vec3 startPos, float time, float delay, Callback endAct) {
    move();
    // Placed there at once, so that it waits out a delay at the start and not at its rest.
    SetPosition(startPos);
    slide(startPos, mInitPos, time, delay, SLIDE_STATE::IN_COMPLETE, std::move(endAct));
}
void SlideFadeObject::SlideOut(STYLE style, float time, float delay, Callback endAct) {
    move();
    SlideOut(style == STYLE::RIGHT ? mRightPos : mLeftPos, time, delay, std::move(endAct));
}
void SlideFadeObject::SlideOut(float out_pos_ofs_x, float time, float delay, Callback endAct) {
    move();
    SlideOut(mInitPos + Vec3(out_pos_ofs_x, 0, 0), time, delay, std::move(endAct));
}
void SlideFadeObject::SlideOut(Vec3 endPos, float time, float delay, Callback endAct) {
    move();
    // Begins at the rest, wherever the object is now.
    slide(mInitPos, endPos, time, delay, SLIDE_STATE::OUT_COMPLETE, std::move(endAct));
}
}
