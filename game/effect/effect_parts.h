#pragma once
// Small components that effects carry.
#include "engine/scene/clip_player.h"
#include "engine/scene/tween.h"
#include "engine/view/particles.h"

namespace game {
using namespace engine;

class AutoDestroyObjectComponent : public Component { // takes its object away after some seconds
public:
    float lostTime = 1;
    void update() override;
    COMPONENT(AutoDestroyObjectComponent)

private:
    float elapsedTime = 0;
};

class SpawnerEventHandler : public Component { // an effect that comes back from the pool begins anew
public:
    bool isReset = true;
    void OnSpawn() { Init(); }
    void OnDespawn();
    COMPONENT(SpawnerEventHandler)

private:
    void Init();
    std::vector<Ptr<ParticleSystem>> particleArray;
    bool isInitilized = false;
};

class BattleEffectForceFPS : public Component { // plays the clips below it in steps, like drawn frames
public:
    float targetFps = 30;
    void wake() override;
    void lateUpdate() override;
    COMPONENT(BattleEffectForceFPS)

private:
    std::vector<Ptr<ClipPlayer>> players;
    float progressDeltaTime = 0;
};

// Something that is shown anew falls into step with its like in the scene: marks that blink, loops of buffs.
class EffectSynchronize : public Component {
public:
    std::string syncAnimStr, selfAnimStr; // the others' clip and the own
    void enable() override;
    COMPONENT(EffectSynchronize)
};
class TweenSynchronize : public Component {
public:
    void enable() override;
    COMPONENT(TweenSynchronize)
};

// Shows one of several sets of objects, by chance, once for each copy. Each set is a child with a BattleSwitchData.
class BattleSwitchData : public Component {
public:
    static constexpr bool plainPart = true;
    int32_t weight = 0;
    bool initValue = false, hitValue = true; // whether its children are shown before, and when it is drawn
    COMPONENT(BattleSwitchData)
};
class BattleRandomSwitchObj : public Component {
public:
    void wake() override;
    COMPONENT(BattleRandomSwitchObj)
};
}
