/*
 * Declares one component with two looks, a health bar and a defeat counter, chosen by
 * isRaidDefeatCount; bar() and totalLabel() return the widgets of the current look, so shared
 * drawing code need not ask. Setup must come first, as it loads the raid's row and the flags the
 * rest relies on. After a battle the order is SetDamageAnimation, optionally setBeforeMovePos,
 * then StartDamageAnimation.
 */
#pragma once
// The boss of a raid in the header: what all players together have left of it, as health or as a number of defeats.
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/header/title_info_event_info.h"
#include "game/masterdata/tables/event/event_raid.h"

namespace game {
class AssetData;
struct EventBossStatusUiEntity;

class TitleInfoEventRaidBossComponent : public TitleInfoEventInfoComponent {
public:
    static constexpr const char *RAIDBOSS_ICON_SPNAME_PREFIX = "raid_boss_icon_",
                                *RAIDBOSS_CLEAR_EFFECT_PREFAB = "TitleInfoEventRaidBossEffect_Dead";
    static constexpr Vec3 RAIDBOSS_ANIM_ROOT_POS{0, 78, 0};
    // Durations are in seconds. After a defeat the end callback follows 1.8 + 0.5 = 2.3 seconds
    // after EndDeletion, or 1.8 + 1.5 = 3.3 in a jumble raid.
    static constexpr float REST_TIME_UPDATE_INTERVAL_SEC = 1, RAIDBOSS_DEFEAT_COUNT_POS_X = 226,
                           ANIM_DURATION_FRAME_IN_BOSS = 0.3f, ANIM_DURATION_HP_CUT = 0,
                           ANIM_DURATION_SPLIT_ALPHA = 0.5f, CLEAR_CALLBACK_DELAY = 1.8f,
                           CLEAR_END_CALLBACK_DELAY = 0.5f, CLEAR_END_CALLBACK_DELAY_JUMBLE_RAID = 1.5f;
    Wired<GameObject> hpBarParent, defeatCntBarParent;
    Wired<Sprite> raidBossIconSp, hpFrame, hpBg, hpBar, defeatCntFrame, defeatCntBg, defeatCntBar, defeatCntBarSplitter;
    Ptr<Sprite> defeatCntBarSliderWhiteSp, lastBattleSpr;
    Wired<ProgressBar> hpBarSlider, defeatCntBarSlider;
    Ptr<ProgressBar> defeatCntBarSliderWhite;
    Wired<Label> totalHpLabel, restTimeLabel, totalDefeatCntLabel, modeName;
    Ptr<Label> bossName;

    void Setup(int32_t eventId, int32_t warId, int32_t day, bool isJumbleRaid, bool isSingleRaid); // day < 0: today's
    void SetDisp();
    void UpdateRestTime(bool isForce);
    void SetDamageAnimation(Callback onClear); // shows what was before the player's battle
    void setBeforeMovePos();
    void StartDamageAnimation(const Ref<AssetData>& mapEffects, Callback end);
    // False as long as Setup has found no row for its day.
    bool IsTargetRaid(int32_t event, int32_t day) const { return raid() && eventId == event && raid()->day == day; }
    // Set by DoClear and held until the next Setup.
    bool IsClear() const { return isRaidClear; }
    bool IsDispPossible() override { return isRaidDefeatCount ? isDefeatRaidDisp : isEncountRaidBoss; }
    void UpdateDisp() override {}
    bool IsEventRaidBoss() override { return true; }
    void update() override { UpdateRestTime(false); }
    // These three are steps of the animation, started by name through callLater; OnEndAnimation is
    // also called directly when the boss still stands.
    void EndDeletion();
    void DoClear();
    void OnEndAnimation();
    COMPONENT(TitleInfoEventRaidBossComponent)

private:
    // Null before Setup and when the event has no row for the day.
    const Ref<EventRaidEntity>& raid() const { return eventRaidEntity; }
    bool isCountedAsNumber() const { return isJumbleRaid || isSingleRaid; }
    std::string getModeName(int64_t totalDamage) const;
    std::string getRestText(int64_t rest, int64_t total) const;
    int64_t totalDamage() const;
    int64_t ownDamage() const; // of the player, not yet in the total
    bool isDefeated() const;
    void placeSplitters();
    ProgressBar& bar() const { return isRaidDefeatCount ? *defeatCntBarSlider : *hpBarSlider; }
    Label& totalLabel() const { return isRaidDefeatCount ? *totalDefeatCntLabel : *totalHpLabel; }

    int32_t eventId = 0, warId = 0;
    Ref<EventRaidEntity> eventRaidEntity;
    Ref<EventBossStatusUiEntity> eventBossStatusUiEntity;
    // Index 0 is the wired splitter, the others are its copies.
    std::vector<Ptr<Sprite>> hpBarSplitters;
    double restTimeUpdateSec = 0;
    bool isEncountRaidBoss = false, isRaidDefeatCount = false, isJumbleRaid = false, isSingleRaid = false,
         isLastBattleRelease = false, isRaidClear = false, isDefeatRaidDisp = false;
    // Shares of health left, from 0 to 1, before and after the player's battle; isDefeated reads
    // HPto.
    float HPfrom = 0, HPto = 0;
    // The resting place, from which the slide's raised start is worked out.
    Vec3 originPos{};
    Callback animEndCall, onClearCall;
    Ref<AssetData> effects_;
};
}
