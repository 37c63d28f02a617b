#pragma once
// A row of dots that tells which page is shown. A single page shows none.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Atlas;
class Sprite;
}

namespace game {
class ScrollPageIndicator : public Component {
public:
    using OnPageChangeCallback = std::function<void(int32_t index)>;
    Template<Sprite> PageIndicatorPrefab;
    std::string OnIndicatorSpriteName = "page_on", OffIndicatorSpriteName = "page_off";
    Ptr<Atlas> IndicatorAtlas;
    int32_t IndicatorStep = 48; // units from one dot to the next
    OnPageChangeCallback onPageChange;

    void Init(); // no dots
    void CreateIndicator(int32_t count);
    void UpdateIndicator(int32_t idx);
    COMPONENT(ScrollPageIndicator)

private:
    void light(int32_t index, bool isOn);
    std::vector<Ptr<Sprite>> Indicator_;
    int32_t nowIndex_ = 0;
};

// Lets go of the pictures below its object when that is destroyed, so that they can be freed.
class AutoDestroySprites : public Component {
public:
    bool IsRoot = true;
    void start() override;
    void destroyed() override;
    COMPONENT(AutoDestroySprites)
};

// Turns the pages of profiles with a sideways stroke over the card.
class ProfileArrowInfoTouchComponent : public Component {
public:
    void OnDragStart();
    void OnDrag(Vec2 delta);
    void OnDragEnd();
    COMPONENT(ProfileArrowInfoTouchComponent)

private:
    Vec2 vec_{};
};
}
