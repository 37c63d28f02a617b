#pragma once
// Sparks where the player touches the screen, and further ones along the way of a finger. Whoever covers the screen
// with something else blocks them for so long:
//
//     TouchEffectManager::SetBlock(true);
//
// A few effects take turns, so that no touch creates anything.
#include "game/effect/common_effect_component.h"

namespace game {
class TouchEffectManager : public SingletonMonoBehaviour<TouchEffectManager> {
public:
    static constexpr int32_t CREATE_EFFECT_MAX = 5;
    Wired<GameObject> effectParent, tapPrefab, dragPrefab; // of the last only the size counts
    float dragUnitLong = 100;                              // pixels from one to the next; 0: none

    static void Press(Vec2 position);
    static void Drag(Vec2 delta);
    static void UnPress();
    static void SetBlock(bool isBlock); // each block needs its end
    void StopLocal();
    void CreateLocal(const GameObject* seed, Vec2 position);

    void start() override;
    void destroyed() override;
    COMPONENT(TouchEffectManager)

private:
    int32_t blockCount = 0;
    float dragCount = -1; // pixels since the last one; below 0: nothing is pressed
    std::vector<Ptr<CommonParticleControlComponent>> effectList;
    size_t effectIdx = 0; // whose turn it is
};

// Shows the effects of the menus' look once: "one,two|another" for the first and for the second look.
class UISkinnedEffectLoad : public BaseMonoBehaviour {
public:
    std::string skinEffects;
    bool SetDepthZero = false;
    void enable() override;
    void SetEffects();
    COMPONENT(UISkinnedEffectLoad)

private:
    bool setted = false;
};
}
