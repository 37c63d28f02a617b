/*
 * Turns the engine's list of touches into the state of a single press. process() first lets
 * OuterFrameController mark the fingers to ignore, then follow() works out state, place, movement
 * and drag from the others, and the getters read what it left. All of this is static: every screen
 * shares one press, one camera and one list of ignored fingers.
 */
#include "game/common/ui/touch.h"
#include "engine/view/camera.h"
#include "engine/view/screen.h"
#include <algorithm>

namespace game {
FIELDS(OuterFrameController)
CALLABLE(OuterFrameController, OnPressOuterFrame)

using Phase = Input::Phase;
static bool isOver(const Input::Touch& touch) { return touch.phase == Phase::Ended || touch.phase == Phase::Cancelled; }

void CTouch::init() {
    // A second call must not undo what SetClassEnabled() and SetMultiTouchEnabled() have set
    // since. reboot() lifts only this guard; camera, listeners and the last state stay.
    if (mIsInitDone) return;
    mIsInitDone = mIsReq_MultiTouchEnabled = mIsClassEnabled = true;
}
void CTouch::setParam(float flick_len, float drag_len, Camera* screen_cam) {
    if (!mIsInitDone) return;
    FLICK_LEN = flick_len;
    DRAG_LEN = drag_len;
    mScreenCam = screen_cam;
}

// ---- the fingers that count
static bool isValid(const Input::Touch& touch) {
    return !std::ranges::count(CTouch::GetIgnoreFingerIDList(), touch.finger);
}
int32_t CTouch::GetValidTouchCount() { return int32_t(std::ranges::count_if(Input::touches(), isValid)); }
int32_t CTouch::GetValidTouchLastID(bool isReverse) {
    auto& touches = Input::touches();
    int32_t found = -1;
    for (int32_t i = 0; i < int32_t(touches.size()); ++i) {
        // Keeps overwriting for the last valid finger, or stops at the first. With an ignored
        // finger at 0 and valid ones at 1 and 2, the answer is 2, or 1 when isReverse is false.
        if (isValid(touches[size_t(i)]) && (isReverse || found < 0)) found = i;
    }
    return found;
}
Vec2 CTouch::GetTouchPos() {
    return GetValidTouchCount() == 1 ? Input::touches()[size_t(GetValidTouchLastID())].position : Vec2(0);
}
Vec2 CTouch::getScreenPosition(Vec2 tch_pos) {
    if (!mScreenCam) return {};
    return Vec2(mScreenCam->rayAt(tch_pos).origin) / Vec2(mScreenCam->gameObject().lossyScale());
}

// ---- each frame
void CTouch::process() {
    auto frame = world().clock.frame;
    if (!mIsInitDone || !mIsClassEnabled || mProcessOldFrameCount == frame) return;
    mProcessOldFrameCount = frame;
    // The ignored fingers must be known before follow() counts. The controller's own update may
    // run in the same frame too; a second run changes nothing.
    if (auto outside = OuterFrameController::getInstance()) outside->update(); // whoever asks may come first
    // Switching on works at once; switching off waits until no finger is down, so that a touch
    // under way isn't cut.
    if (mIsReq_MultiTouchEnabled || !Input::touchCount()) Input::hasMultiTouch(mIsReq_MultiTouchEnabled);
    follow();
}
void CTouch::follow() {
    bool isAlone = GetValidTouchCount() == 1;
    auto touch = isAlone ? Input::touches()[size_t(GetValidTouchLastID())] : Input::Touch();
    auto isDown = [](auto& t) { return isValid(t) && !isOver(t); };
    mState = TCH_STATE::NONE;
    mPosNow = touch.position;
    auto before = std::exchange(mScrPosNow, getScreenPosition(mPosNow));

    // Only a finger that has just gone down, alone, starts a press. Two that go down in the same
    // frame start none, even after one of them lifts.
    if (isAlone && !mIsTchNow && touch.phase == Phase::Began) {
        mIsTchNow = true;
        mState = TCH_STATE::PUSH;
        mScrPosPush = mScrPosNow;
        mDragFrameCnt = -1;
        // Listeners run before the movement below is updated: getScrPosDelta() still gives the
        // last frame's to them, on release as well.
        OnTouchPressEvent.run();
    } else if (mIsTchNow && std::ranges::none_of(Input::touches(), isDown)) {
        // Asks for fingers still down rather than for an Ended phase, so a press also ends when
        // its finger just vanishes from the list.
        mIsTchNow = false;
        mState = TCH_STATE::RELEASE;
        OnTouchReleaseEvent.run();
    } else if (mIsTchNow && isAlone) {
        mState = TCH_STATE::KEEP;
    }

    if (mState == TCH_STATE::KEEP) {
        // The distance is taken from the place of the press, so a slow finger gets there too. Once
        // begun, the drag goes on even if the finger returns: at 15 units, a press at 100 starts
        // it at 115 and keeps it back at 100.
        if (isDragMode())
            ++mDragFrameCnt;
        else if (glm::distance(mScrPosNow, mScrPosPush) >= DRAG_LEN)
            mDragFrameCnt = 0;
    }
    // Where another finger comes or goes, nothing has moved: what follows the movement must not jump.
    auto last = std::exchange(mFinger, isAlone ? touch.finger : NoFinger);
    // Began is tested as well because a finger's number can come back: lifting and pressing
    // elsewhere is no movement.
    bool isSame = isAlone && touch.finger == last && touch.phase != Phase::Began;
    mScrPosDeltaOld = std::exchange(mScrPosDelta, isSame ? mScrPosNow - before : Vec2(0));
}

// How far `along` goes in a direction that is mostly its own.
static int32_t directionOf(float along, Vec2 all) {
    // The first test also keeps out a movement of 0,0, whose division gives NaN; that isn't below
    // 0.75 and would pass as 1. An even diagonal has a share of 0.71 on both axes and so gives 0
    // for both.
    if (along == 0 || std::abs(along) / glm::length(all) < 0.75f) return 0;
    return along < 0 ? -1 : 1;
}
int32_t CTouch::getFlickDirX() { return isFlick() ? directionOf(mScrPosDelta.x, mScrPosDelta) : 0; }
int32_t CTouch::getFlickDirY() { return isFlick() ? directionOf(mScrPosDelta.y, mScrPosDelta) : 0; }

// ---- the frame around the game
void OuterFrameController::OnPressOuterFrame() {
    if (!Input::touchCount()) return;
    auto& ignored = CTouch::GetIgnoreFingerIDList();
    auto finger = Input::touches().back().finger;
    // update() may have noted this finger already; each number stands in the list once.
    if (!std::ranges::count(ignored, finger)) ignored.push_back(finger);
}
static bool isOnFrame(Vec2 pixels) {
    // Distance from the middle, in units, against half the design size. Where 1280 units are
    // visible and 1024 designed, 560 lies on the frame and 500 doesn't.
    auto fromMiddle = glm::abs(pixels / Vec2(Screen::width(), Screen::height()) - 0.5f);
    return fromMiddle.x * Screen::unitsWide() > Screen::DesignWidth / 2.0f ||
           fromMiddle.y * Screen::unitsHigh() > Screen::DesignHeight / 2.0f;
}
void OuterFrameController::update() {
    auto& ignored = CTouch::GetIgnoreFingerIDList();
    for (auto& touch : Input::touches()) {
        // Only the place where a finger goes down matters: one that slides onto the frame later
        // keeps counting.
        bool isNew = touch.phase == Phase::Began && !std::ranges::count(ignored, touch.finger);
        if (isNew && isOnFrame(touch.position)) ignored.push_back(touch.finger);
    }
    // Also drops numbers whose fingers went without an Ended phase; a later finger with such a
    // number would be ignored.
    if (!Input::touchCount()) ignored.clear();
    for (auto& touch : Input::touches()) {
        // The finger counts again in the very frame in which it lifts. That starts no press, since
        // a press needs Began.
        if (isOver(touch)) std::erase(ignored, touch.finger);
    }
}
}
