#pragma once
// Effects that code moves: they sweep over the screen, or over one figure of a story, and go by themselves. Each is a
// built-in layout named like the effect, below "Effect/Program/" or "Effect/Program/Chara/".
//
// What runs below an object are its direct children. Without an object, or without a name, see CommonEffectManager.
#include "game/common/base_mono_behaviour.h"
#include "game/figure/tween_renderer.h"

namespace game {
class ProgramEffectComponent : public UITweenRenderer {
public:
    std::string effectName;
    const std::string& EffectName() const { return effectName; }
    bool IsStart() const { return isStart; } // it is prepared; a paused one waits for Resume
    void Init(float time, Colour color, float range, bool isSkip, bool isPause);
    virtual void Resume(bool isSkip);
    virtual void Stop();
    void update() override;
    COMPONENT(ProgramEffectComponent)

protected:
    virtual void EffectResume() {} // it moves from here on
    void started();                // prepared: it moves unless it is paused
    Colour effectColor{1};
    float effectRange = 0, duration = 0, totalTime = 0; // seconds
    bool isSkip = false, isPause = false, isStart = false;
};

class ProgramEffectManager {
public:
    using Name = const std::string&;
    static std::vector<ProgramEffectComponent*> Get(GameObject* parent, Name effectName = {});
    static bool IsBusy(GameObject* parent, Name effectName = {}) { return !Get(parent, effectName).empty(); }
    static bool IsStart(GameObject* parent, Name effectName = {});
    // Nothing when there is no such effect.
    static GameObject* CreateMainEffect(GameObject* parent, Name effectName, Vec3 pos, float time, Colour color,
                                        float range, bool isSkip, bool isPause);
    static GameObject* CreateCharaEffect(GameObject* parent, Name effectName, Vec3 pos, float time, Colour color,
                                         float range, bool isSkip, bool isPause);
    static void Resume(GameObject* parent, Name effectName, bool isSkip);
    static void Stop(GameObject* parent, Name effectName = {});
    static void Destory(GameObject* parent, Name effectName = {}) { Stop(parent, effectName); }
};
}
