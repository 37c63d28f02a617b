#pragma once
// Effects on the map of a war: one that stands still on the screen while the map moves below it, one that a decoration
// is made of, and one that shakes the map.
#include "game/effect/common_effect_component.h"

namespace game {
class MapCamera;

class MapEffectComponent : public CommonEffectComponent {
public:
    bool isCameraFollow = false;
    float OffestPositionY = 0;
    void Setup(GameObject* parent, MapCamera* camera);
    void lateUpdate() override;
    COMPONENT(MapEffectComponent)

private:
    Ptr<MapCamera> mapCamera;
};

class MapGimmickEffectComponent : public CommonEffectComponent { // its clips may have names of their own
public:
    std::string startAnimationName, loopAnimationName, endAnimationName;
    COMPONENT(MapGimmickEffectComponent)

protected:
    std::string GetAnimationName(Status stage) const override;
};

class MapShakerComponent : public BaseMonoBehaviour { // moves the whole map while it is enabled
public:
    enum class ShakeType : int32_t { RANDOM_COORDINATE, FLAGED_RANDOM, FREQUENTIZED_RANDOM };
    float MagnitudeXMax = 6, MagnitudeXMin = 1, MagnitudeYMax = 6, MagnitudeYMin = 1;
    ShakeType shakeType = ShakeType::FLAGED_RANDOM; // any side, or from side to side
    Ptr<GameObject> toShake;                        // the map's own root when nobody says otherwise
    void start() override;
    void update() override;
    void disable() override;
    COMPONENT(MapShakerComponent)

private:
    int32_t flag = 1;
};
}
