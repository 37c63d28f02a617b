#pragma once
// One of the hub's banners. Side by side they form an endless strip: what leaves it at one end comes back at the other.
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class QuestBoardListViewItemDraw;

class TerminalBannerComponent : public BaseMonoBehaviour {
public:
    enum class DIR : int32_t { NONE, L, R };
    static constexpr const char* BANNER_PREFIX = "terminal_banner_";
    static constexpr float BANNER_INTERVAL_POS = 480; // units from one to the next
    static constexpr float BANNER_AUTO_MOVE_TIME_START = 4, BANNER_AUTO_MOVE_TIME_INTERVAL = 3; // seconds
    static constexpr float TGT_SPD_RATE = 0.25f; // of what is left, each thirtieth of a second

    Wired<Sprite> LoadingSp, BannerTex;

    void Setup(int32_t idx, int32_t bannerId, int32_t bannerCount);
    void StartLoadAndDisp();
    int32_t Idx() const { return mIdx; }
    float GetPos() const { return gameObject().localPosition().x; }
    void SetPos(float x);
    int32_t GetPosIdx() const; // the nearest place of the strip
    bool IsFocus() const { return GetPosIdx() == 0; }
    void SetTgtPos_ByPosIdx(int32_t posIdx) { mTgtPos = BANNER_INTERVAL_POS * float(posIdx); }
    void StartAutoMove(DIR dir); // NONE: to the nearest place
    void StartAutoMoveL() { StartAutoMove(DIR::L); }
    void StartAutoMoveR() { StartAutoMove(DIR::R); }
    void OnPress() { mTgtPos = GetPos(); }              // stops it
    void OnPull(const QuestBoardListViewItemDraw& row); // a flick pushes it on
    void Move(const QuestBoardListViewItemDraw& row);   // each frame
    COMPONENT(TerminalBannerComponent)

private:
    int32_t mIdx = 0, mBannerId = 0;
    float mTgtPos = 0, mPosMin = 0, mPosMax = 0;
};
}
