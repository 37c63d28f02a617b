#pragma once
// Two sides that gather points, or one against a boss: a gauge between them, and a row beside the map for each period.
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/header/title_info_event_info.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/quest/battle_outcome.h"
#include "game/ui/common/mask_fade.h"

namespace engine {
class ParticleSystem;
}
namespace game {
class AssetData;

// Sparks along the gauge, in the colours of both sides and as wide as their parts.
class TitleInfoEventLeagueVsGaugeEffect : public BaseMonoBehaviour {
public:
    WiredList<ParticleSystem> gaugeParticle{4}; // the second and the first side, then the same against a boss
    float GAUGE_SIZE_DEF = 63.4f, GAUGE_SIZE_FACTOR = 0.9f;
    void setup(int64_t point1, int64_t point2, bool isBoss);
    COMPONENT(TitleInfoEventLeagueVsGaugeEffect)
};

// The gauge flashes in the colour of the side for which the player fought.
class TitleInfoEventLeagueVsGaugeFlashEffect : public BaseMonoBehaviour {
public:
    WiredList<ProgressBar> gaugeBar{2};
    void setup(int32_t joinGroupId, int64_t point1, int64_t point2, std::function<void()> callback);
    void endAnim(); // its clip calls it
    COMPONENT(TitleInfoEventLeagueVsGaugeFlashEffect)

private:
    std::function<void()> endCallBack;
};

class TitleInfoEventLeagueVsComponent : public TitleInfoEventInfoComponent {
public:
    using Period = Ref<EventPointEntity>;
    static constexpr Vec3 RAIDBOSS_ANIM_ROOT_POS{0, 80, 0};
    static constexpr float ANIM_DURATION_FRAME_IN = 0.3f;
    WiredList<Sprite> hpBar{2}, groupIcon{2}; // the second side first
    WiredList<ProgressBar> hpBarSlider{2};
    Wired<Label> restTimeLabel;
    Ptr<Sprite> modeName, baseWindow, hpFrame, hpBack, splitIcon, maskSp, colliderSp;
    Wired<GameObject> resultPanel, gaugeEffectPanel;
    Ptr<MaskFade> maskFade;

    void Setup(const Period& period, int32_t eventId, const Ref<AssetData>& effects, bool isDispRestTime);
    const Period& getEventPointEntity() const { return evPointEnt; }
    void FrameIn(Callback callback);
    void FrameOut();
    void gaugeEvent(int32_t groupId, int32_t eventId, const Ref<AssetData>& effects, Callback callback);
    void ResultEffect(EventPointVsResultAction::GROUP_WIN winType, const Ref<AssetData>& effects, Callback callback);
    static void OpenResultPointDialog(const Period& period, const Ref<EventPointWinReward>& reward, Callback callback);
    bool IsDispPossible() override { return true; }
    void UpdateDisp() override {}
    bool IsEventRaidBoss() override { return false; }
    void update() override { restTimeUpdate(); }
    COMPONENT(TitleInfoEventLeagueVsComponent)

private:
    void restTimeUpdate();
    Period evPointEnt;
    Vec3 originPos{};
    int64_t endTime = 0;
    bool isDispRestTime = false;
};

class TitleInfoEventLeagueVsStatusComponent : public TitleInfoEventInfoComponent {
public:
    static constexpr Vec3 FRAME_ANIM_OUT_POS_DELTA{-70, 0, 0};
    static constexpr float FRAME_ANIM_DURATION = 0.3f, ENTRY_ANIM_DELAY = 0.3f;
    Wired<Widget> Root; // fades
    Ptr<Sprite> title, backGround, statusName;

    void setup(const Ref<EventPointEntity>& period, int32_t eventId);
    static std::string statusOf(const EventPointEntity& period, int32_t eventId); // as pictures are named
    void SetEntryAnim();
    void EntryAnim() { FrameIn(); }
    void FrameIn(Callback end = {});
    void FrameOut(Callback end = {});
    void SetClearAnim() { gameObject().isActive(true); }
    void StartClearAnim(Callback callback);
    void FadeOut();
    bool IsDispPossible() override { return true; }
    void UpdateDisp() override {}
    bool IsEventRaidBoss() override { return false; }
    COMPONENT(TitleInfoEventLeagueVsStatusComponent)

private:
    void takePlaces();
    Vec3 inPos{}, outPos{};
};
}
