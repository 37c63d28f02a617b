#pragma once
// The plants of an event: an icon for each level that the player bought, and how much faster points come in.
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class AssetData;
struct EventDetailEntity;
struct ShopEntity;

class TitleInfoEventFactoryUnit : public BaseMonoBehaviour { // one plant
public:
    static constexpr const char* SPRITE_NAME_ICON = "factory_{0}_{1}";
    Wired<Grid> grid;
    Wired<Sprite> iconSprite; // copied for each level
    Wired<GameObject> lvBase;
    Wired<Label> lvLabel;
    Ptr<Label> lvLeftLabel;
    float lvUpAnimetionTime = 0.3f;

    void Open(int32_t eventId, int32_t factoryId, int32_t level);
    void LvUp(int32_t count);
    Vec3 GetLvUpEffectOffset() const; // the place of the next icon
    int32_t level() const { return lv; }
    COMPONENT(TitleInfoEventFactoryUnit)

private:
    void CreateIcon(int32_t count, bool isAnimated);
    int32_t lv = 0;
};

class TitleInfoEventFactory : public BaseMonoBehaviour {
public:
    static constexpr const char *SPRITE_NAME_TITLE = "factory_title_chocolate",
                                *SPRITE_NAME_POSSIBLE = "factory_icon_possible", *SPRITE_NAME_LINE = "factory_line",
                                *SPRITE_NAME_BG_RATE = "factory_bg_rate", *OBJECT_NAME_EFFECT_1 = "ef_factory_open",
                                *OBJECT_NAME_EFFECT_2 = "ef_factory_flash",
                                *EFFECT_ANIMATION_START_1 = "ef_factory_open1",
                                *EFFECT_ANIMATION_START_2 = "ef_factory_flash1";
    enum class EffectId : int32_t { NONE, FACTORY, RATE };
    Ptr<Sprite> titleSprite, lineSprite, bgRateSprite;
    Wired<Sprite> createSprite; // copied for each plant that the player could buy
    Wired<Grid> grid;
    Wired<GameObject> RateBase;
    Wired<Label> rateLabel;
    Template<TitleInfoEventFactoryUnit> titleInfoEventFactoryUnitPrefab;
    Vec3 lvUpAnimetionOffset{};
    float lvUpIconCreateTime = 0.5f, rateChangeTime = 0.3f; // seconds into the effects
    float rowWidth = 296, plantWidth = 56;                  // of them all, and of the last picture with its level

    void Setup(const Ref<EventDetailEntity>& detail) { eventDetailEntity = detail; }
    void Open();
    void Close();
    void StartLvUpEffect(const Ref<ShopEntity>& shop, int32_t buyCount, Callback callback,
                         const Ref<AssetData>& effects);
    int32_t rate() const; // in thousandths
    void LvUpIconCreate();
    void RateChange();
    void OnClickPlate(); // to where the plants are built
    void update() override;
    COMPONENT(TitleInfoEventFactory)

private:
    void makeRoom();
    void StartRateEffect();
    void endEffect();
    Ref<EventDetailEntity> eventDetailEntity;
    std::map<int32_t, Ptr<TitleInfoEventFactoryUnit>> unitDictionary;
    Ref<AssetData> effectAsset;
    Ptr<GameObject> effect_;
    Callback animationEndCallback;
    EffectId effectIndex = EffectId::NONE;
    int32_t lvUpIndex = 0, lvUpCount = 0;
};
}
