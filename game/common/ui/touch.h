#pragma once
// One finger, for screens that follow it themselves: maps, boards, "tap the screen".
//
// A press goes PUSH (one frame), KEEP, RELEASE (one frame), NONE. Whoever reads it calls process() once in its update;
// only the first call in a frame counts. A second finger interrupts the press, which goes on when one of them lifts.
// Fingers that went down on the frame around the game don't count at all.
//
// Places are asked in units of the interface. They stay 0 until a camera is set.
#include "engine/core/event_list.h"
#include "engine/view/input.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Camera;
}

namespace game {
class CTouch {
public:
    enum class TCH_STATE : int32_t { NONE, PUSH, KEEP, RELEASE };

    static void init();                           // switches it on, once until the next reboot()
    static void reboot() { mIsInitDone = false; } // the game starts anew
    static void setParam(float flick_len, float drag_len, Camera* screen_cam); // only after init()
    static void setScreenCamera(Camera* cam) { mScreenCam = cam; }
    static void SetClassEnabled(bool isEnabled) { mIsClassEnabled = isEnabled; } // off: the last frame's answers stay
    // Off: one finger at a time reaches the game, from the next touch on.
    static void SetMultiTouchEnabled(bool is_enabled) { mIsReq_MultiTouchEnabled = is_enabled; }
    static void process();
    static inline EventList OnTouchPressEvent, OnTouchReleaseEvent;

    static TCH_STATE getTouchState() { return mState; }
    static bool isTouchNone() { return mState == TCH_STATE::NONE; }
    static bool isTouchPush() { return mState == TCH_STATE::PUSH; }
    static bool isTouchKeep() { return mState == TCH_STATE::KEEP; }
    static bool isTouchRelease() { return mState == TCH_STATE::RELEASE; }

    static Vec2 getPosNow() { return mPosNow; } // pixels
    static Vec2 getScreenPosition() { return mScrPosNow; }
    static Vec2 getScrPosDelta() { return mScrPosDelta; } // since the last frame, and the same one frame ago
    static Vec2 getScrPosDeltaOld() { return mScrPosDeltaOld; }
    static float getScrPosDeltaLen() { return glm::length(mScrPosDelta); }
    static float getScrPosDeltaLenOld() { return glm::length(mScrPosDeltaOld); }

    // A drag starts when the finger is DRAG_LEN away from where it went down, and lasts until the next press.
    static bool isDragMode() { return mDragFrameCnt >= 0; }
    static bool isDrag() { return isDragMode() && isTouchKeep(); }
    static int32_t getDragFrameCnt() { return mDragFrameCnt; } // -1: none; 0 in the frame in which it starts
    // A flick is a finger that still moves while it lifts. Its direction is -1 or 1, 0 when it goes mostly another way.
    static bool isFlick() { return isFlick(FLICK_LEN); }
    static bool isFlick(float flickLen) { return isTouchRelease() && getScrPosDeltaLen() >= flickLen; }
    static int32_t getFlickDirX();
    static int32_t getFlickDirY(); // up is 1

    static int32_t GetValidTouchCount();
    static int32_t GetValidTouchLastID(bool isReverse = true); // its place in Input::touches(); -1 without one
    static Vec2 GetTouchPos();                                 // pixels; 0,0 unless exactly one finger counts
    static std::vector<int32_t>& GetIgnoreFingerIDList() { return ignoreFingerIDList; }

    // In units, as the screen's camera sees them: a place in pixels; where the finger is right now.
    static Vec2 getScreenPosition(Vec2 tch_pos);
    static Vec2 getScreenPosition(const Camera*) { return getScreenPosition(GetTouchPos()); }

private:
    static void follow();
    static inline float FLICK_LEN = 5, DRAG_LEN = 15; // units
    static constexpr int32_t NoFinger = INT32_MIN;
    static inline int32_t mFinger = NoFinger; // that counted alone in the last frame
    static inline bool mIsTchNow = false;     // a press is going on
    static inline TCH_STATE mState = TCH_STATE::NONE;
    static inline Vec2 mPosNow{}, mScrPosNow{}, mScrPosPush{}, mScrPosDelta{}, mScrPosDeltaOld{};
    static inline int32_t mDragFrameCnt = -1;
    static inline Ptr<Camera> mScreenCam;
    static inline bool mIsClassEnabled = false, mIsReq_MultiTouchEnabled = false, mIsInitDone = false;
    static inline std::vector<int32_t> ignoreFingerIDList;
    static inline uint64_t mProcessOldFrameCount = 0;
};

// The frame that is drawn around the game: a finger that goes down on it doesn't count until it lifts.
class OuterFrameController : public SingletonMonoBehaviour<OuterFrameController> {
public:
    void OnPressOuterFrame();
    void start() override { CTouch::GetIgnoreFingerIDList().clear(); }
    void update() override;
    COMPONENT(OuterFrameController)
};
}
