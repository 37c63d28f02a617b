/*
 * Declares two views of one EventSuperBossEntity: a health display for the header, and a status
 * row with an icon and a collider for taps. Both take the boss through Setup and answer the
 * questions of their common base, such as IsDispPossible, for themselves. For a battle just
 * fought, the health display is first given the damage from before it by SetDamageAnimation, and
 * StartDamageAnimation then moves on, so the two are called in that order. The row has a similar
 * pair in SetClearAnim and StartClearAnim, and slides with FrameIn and FrameOut.
 */
#pragma once
// A boss that each player fights alone: its health in the header, and a row beside the map that says whether it stands.
#include "engine/view/bars.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/header/title_info_event_info.h"
#include "game/masterdata/tables/event/event_super_boss.h"

namespace game {
class AssetData;

class TitleInfoSuperBossComponent : public TitleInfoEventInfoComponent {
public:
    static constexpr const char *SUPERBOSS_ICON_SPNAME_PREFIX = "event_superboss_icon_",
                                *SUPERBOSS_SPLIT_EFFECT_PREFAB = "TitleInfoEventSuperBossEffect_Split",
                                *SUPERBOSS_CLEAR_EFFECT_PREFAB = "TitleInfoEventSuperBossEffect_Dead";
    static constexpr Vec3 SUPERBOSS_ANIM_ROOT_POS{0, 78, 0}, SUPERBOSS_SPLIT_POS_DELTA{-0.5f, 10, 0};
    static constexpr int32_t SUPERBOSS_HP_BAR_LENGTH = 264;
    static constexpr float ANIM_DURATION_FRAME_IN_BOSS = 0.3f, ANIM_DURATION_HP_NAME_ALPHA = 0.4f,
                           ANIM_DURATION_HP_CUT = 1.2f, ANIM_DURATION_SPLIT_ALPHA = 0.5f,
                           ANIM_DURATION_HP_DELETION = 0.7f, CLEAR_CALLBACK_DELAY = 1.8f,
                           CLEAR_END_CALLBACK_DELAY = 1.5f;
    Wired<Sprite> superBossIconSp, superBossHpFrame, superBossHpBg, hpBarUnderSprite, hpBarUpperSprite,
        hpBarWhiteSprite, hpBarSplitter,
        hpBarSplitPoint; // the last two: a mark at a part of the health, copied for each
    Wired<ProgressBar> hpBarSlider, hpBarSliderUnder, hpBarSliderWhite;
    Wired<Label> totalHpLabel;
    bool IsShowClearEvent = false; // the player has just fought it

    void Setup(const Ref<EventSuperBossEntity>& boss);
    void SetDisp();
    void SetDamageAnimation(int64_t damageBefore, Callback onClear);        // shows what was before the battle
    void StartDamageAnimation(const Ref<AssetData>& effects, Callback end); // leads over to the present
    // False before a boss is set as well as after it is beaten, so a false answer alone does not
    // mean a victory. The null test has to stand first, since the second half follows the
    // reference.
    bool IsAlive() const { return eventSuperBossEntity && !eventSuperBossEntity->IsCleard(); }
    // Either flag is enough: a boss that has just been fought stays on show even when
    // isEncountSuperBoss is false.
    bool IsDispPossible() override { return IsShowClearEvent || isEncountSuperBoss; }
    void UpdateDisp() override {}
    bool IsEventRaidBoss() override { return false; }
    // Takes the damage done, not the health left: 250 of 1000 gives 0.75. The division runs in
    // double and is narrowed at the end, which keeps large health values from being rounded early.
    // A maximum of 0 or less gives 0 instead of a division by zero. The result is not clamped, so
    // damage of 1200 on 1000 gives -0.2.
    static float ConvertHpToRate(int64_t damage, int64_t maxHp) {
        return maxHp > 0 ? float(1 - double(damage) / double(maxHp)) : 0;
    }
    static float GetHpSplitPositionX(int64_t split, int64_t maxHp);
    void PlayHpDeletion();
    void DoClearCallback();
    void OnEndAnimation();
    COMPONENT(TitleInfoSuperBossComponent)

private:
    void PlayHpNameAlpha();
    void PlayHpCut();
    void showCut(float t);
    void setHpText(int64_t hp);
    int64_t damageNow() const;
    Ref<EventSuperBossEntity> eventSuperBossEntity;
    Ref<EventBossStatusUiEntity> eventBossStatusUiEntity;
    bool isEncountSuperBoss = false;
    std::vector<Ptr<Sprite>> hpBarSplitterList, hpBarSplitPointList;
    // HPsplitPoint starts at -1, which ConvertHpToRate can't give for damage between 0 and the
    // maximum, so it differs from the real rate 0.
    float HPfrom = 0, HPto = 0, HPsplitPoint = -1;
    int32_t HPsplitNo = -1;
    Vec3 originPos{};
    Callback animEndCall, onClearCall;
    Ref<AssetData> effects_;
};

class TitleInfoSuperBossStatusComponent : public TitleInfoEventInfoComponent {
public:
    static constexpr const char *SUPERBOSS_ICON_SPNAME_PREFIX_BATTLE = "event_superboss_status_battle_",
                                *SUPERBOSS_ICON_SPNAME_PREFIX_WIN = "event_superboss_status_win_";
    static constexpr Vec3 FRAME_ANIM_OUT_POS_DELTA{-70, 0, 0};
    static constexpr float FRAME_ANIM_DURATION = 0.3f, ENTRY_ANIM_DELAY = 0.5f;
    Wired<Sprite> superBossIconSp;
    Vec3 bossGridPosition{-72, -60, 0};
    int32_t backBtnDepth = 22;
    Wired<Collider> boxCollider;

    void Setup(const Ref<EventSuperBossEntity>& boss, float offsetY);
    void UpdateDisp() override;
    void SetClickCallBack(Callback callback) { clickCallBack = std::move(callback); }
    void onClick();
    void SetEntryAnim(); // comes in after a while, lower rows later
    void EntryAnim() { FrameIn(); }
    void FrameIn(Callback end = {});
    void FrameOut(Callback end = {});
    void SetClearAnim(); // looks as if it still stood
    void StartClearAnim();
    Sprite* GetIconSprite() const { return superBossIconSp; }
    Vec3 GetBossGridPosition() const { return bossGridPosition; }
    int32_t GetBackBtnDepth() const { return backBtnDepth; }
    // Unlike the health display, the row makes no condition of its own.
    bool IsDispPossible() override { return true; }
    bool IsEventRaidBoss() override { return false; }
    COMPONENT(TitleInfoSuperBossStatusComponent)

private:
    void takePlaces();
    void showIcon(const char* prefix);
    Ref<EventSuperBossEntity> superBossEntity;
    Vec3 inPos{}, outPos{};
    float offsetY = 0;
    bool isPlaced_ = false;
    Callback clickCallBack;
};
}
