#pragma once
// One banner: it slides in from above, stands for two seconds and slides out. A tap sends it away; a finger may drag it
// and throw it off.
#include "game/common/base_mono_behaviour.h"
#include "game/common/ui/state_manager.h"

namespace engine {
class Atlas;
class ClipPlayer;
class Label;
class ProgressBar;
class Sprite;
}

namespace game {
class ItemIconComponent;
class NoticeNumberComponent;
struct MissionNotifyDispInfo;

class MissionNotifyComponent : public BaseMonoBehaviour {
public:
    enum class STATE : int32_t { NONE, FRAME_IN, SHOWING, FRAME_OUT, SIZEOF };
    using Next = std::function<MissionNotifyComponent*()>;
    using Gone = std::function<void(MissionNotifyComponent&)>;
    static constexpr float READING_TIME = 1, SHOWING_TIME = 2, FRAME_IN_TIME = 0.5f, FRAME_OUT_TIME = 0.25f;
    static constexpr int32_t BASE_DEPTH = 150, FRAME_OUT_OFS_DEPTH = -50;
    static constexpr float FRAME_IN_POS_OFS_Y = 1, FRAME_OUT_INERTIA_SPD_MAX = 15; // units, units per frame
    static constexpr float DRAG_DONE_ALP_SPD_RATE = 0.15f, DRAG_DONE_MV_SPD_RATE = 0.88f;
    static constexpr int32_t MISSION_NAME_SIZE_DEFAULT = 462, MISSION_NAME_SIZE_WITH_ITEM = 392;

    Wired<Sprite> baseSp, clearSp, typeSp;
    Wired<GameObject> noRoot, progressBarRoot, rewardMessage;
    Wired<Label> noLabel, missionNameLabel, masterMissionNameLabel, progressLabel;
    Wired<ProgressBar> progressBarUpSlider, progressBarNowSlider; // with what came now, and without
    Wired<ItemIconComponent> itemIcon;
    Template<NoticeNumberComponent> noticeNumberPrefab;
    Template<ClipPlayer> clearEffectPrefab;

    Ref<MissionNotifyDispInfo> news; // what it tells

    // `dragged` runs when a finger takes it, `leaves` when it begins to go and gives the banner that follows, `gone`
    // at its end.
    void SetupAndPlay(const MissionNotifyDispInfo& news, Callback dragged, Next leaves, Gone gone);
    STATE GetState() const { return STATE(mFSM.getState()); }
    bool IsBusy() const { return GetState() == STATE::FRAME_IN || GetState() == STATE::SHOWING; }
    bool IsPress() const { return mIsPress; }
    bool IsRead() const; // it has stood long enough for that
    void Leave();        // at once, also while it still comes

    void OnClick();
    void OnPress(bool isPressed);
    void OnDragStart();
    void wake() override;
    void update() override { mFSM.update(); }
    COMPONENT(MissionNotifyComponent)

private:
    struct StateFrameIn;
    struct StateShowing;
    struct StateFrameOut;
    void SetState(STATE state) { mFSM.setState(state); }
    void FrameInOut(bool isIn, Callback end);
    void place(bool isIn, float part);
    void prepareEffect();

    CStateManager<MissionNotifyComponent> mFSM{*this, int32_t(STATE::SIZEOF)};
    Ptr<ClipPlayer> mClearEffect;
    Ptr<Atlas> baseAtlas;
    double mShownSince = 0; // real time; 0: it still comes
    float mFrameInPosY = 0, mFrameOutPosY = 0;
    bool mIsPress = false, mIsDragDone = false;
    Vec2 mInertiaSpd{}; // units per frame
    Callback mDragStartAct;
    Next mFrameOutStartFunc;
    Gone mFrameOutEndAct;
};
}
