#pragma once
// The gauge of an event's activity points: a bar, and the emblem of the stage that the player has reached. It keeps on
// the device what it showed last, and plays the difference wherever it is shown next.
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class AssetData;
struct EventDetailEntity;

class EventInfoPointGaugeComponent : public BaseMonoBehaviour {
public:
    enum class GaugeState : int32_t { NONE, CLOSE, OPEN }; // higher stages follow
    enum class AnimeState : int32_t { NONE, PLAY };

    float gaugeAnimationTime = 0.8f;
    Ptr<GameObject> gaugeBaseObj, gaugeObj; // hidden without a gauge
    Ptr<Sprite> iconImg, gaugeBgSprite, gaugeFrameSprite;
    Wired<Sprite> gaugeBarSprite;
    std::string addEffectNameList = "bit_gauge_add_01,bit_gauge_add_02",
                subEffectNameList = "bit_gauge_sub_01,bit_gauge_sub_02";
    int32_t MainPoint = 0, BufferPoint = 0; // what the bar shows, and what is still to come
    GaugeState GaugeStateId = GaugeState::CLOSE;

    void Setup(GaugeState state, int32_t point);
    void SetGaugeBarHeightByPoint(int32_t point);
    void ChangeDispGauge(GaugeState state);
    void PlayGaugeAnime(Callback callback); // moves what is to come into the bar
    bool IsPlayingAnime() const { return animeState == AnimeState::PLAY; }
    float GetPointBarUpPositionY() const; // the bar's top, in the world
    static std::vector<std::string> names(const std::string& list);
    void wake() override;
    COMPONENT(EventInfoPointGaugeComponent)

private:
    void SetGaugeBarHeight(int32_t height);
    int32_t heightOf(int32_t point) const;
    void EndGaugeAnime();
    int32_t maxPoint = 1;
    float gaugeHeight = 0;
    AnimeState animeState = AnimeState::NONE;
    Callback endCallback;
};

class EventInfoPointGaugeControl : public BaseMonoBehaviour {
public:
    static constexpr const char *EVENT_POINT_GAUGE_EFFECT_CHANGE = "bit_gauge_change", *BATTLE_MODE_SUFFIX = "_battle";
    static constexpr Vec3 EVENT_POINT_GAUGE_POSITION{-31, -371, 0};
    using Detail = Ref<EventDetailEntity>;
    using State = EventInfoPointGaugeComponent::GaugeState;
    using Place = std::optional<Vec3>;

    void SetRootObject(GameObject* root) { eventRoot = root; }
    void LoadEventInfoAssetData(Callback callback);
    void LoadEventPointGaugeEffect(int32_t eventId, Callback callback = {});
    static bool IsEventPointGaugeOpen(int32_t eventId);
    static State GetEventPointGaugeState(int32_t eventId);
    void SetupEventPointGaugeDisp(const Detail& detail, bool isActive, Place place = {});
    void SetupEventPointGaugeAndPlayEffect(const Detail& detail, bool isActive, Callback callback, Place place = {});
    void SetupEventPointGaugeComponent(int32_t eventId, bool isActive, Place place = {});
    void PlayEventPointGaugeEffect(int32_t eventId, Callback callback);
    void PlayEventPointGaugeChangeEffect(GameObject* parent, const std::string& name, State before, State after,
                                         Callback callback);
    // `effectState`: a gain or a loss, as TerminalPramsManager keeps it.
    void PlayEventPointGaugeAddEffect(State stage, int32_t effectState, int32_t basePoint, int32_t addPoint,
                                      Callback callback, bool isBattle);
    void DestroyEventPointGaugeChangeEffect();
    void DestroyEventPointGaugeEffect();
    void DestroyEventInfo(); // the gauge
    void ReleaseAsset();
    EventInfoPointGaugeComponent* EventPointGaugeComponent() const { return gauge_; }
    void destroyed() override { ReleaseAsset(); }
    COMPONENT(EventInfoPointGaugeControl)

private:
    static void keep(int32_t point, State stage);
    Ref<AssetData> eventInfoAssetData, eventPointGaugeEffectAssetData;
    Ptr<GameObject> eventPointGaugeObj, eventPointGaugeChangeEffectPrefab, eventRoot;
    std::vector<Ptr<GameObject>> eventPointGaugeEffectPrefabList;
    Ptr<EventInfoPointGaugeComponent> gauge_;
};
}
