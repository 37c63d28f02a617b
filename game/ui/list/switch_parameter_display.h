#pragma once
// Icons that have several values to show in one place change from one to the next together: 2 s shown, half a second
// fading out, half a second fading in.
//
// An icon joins the clock when it has several values and leaves it by answering false, or when it goes.
#include "game/common/base_mono_behaviour.h"

namespace game {
class SwitchParameterDisplayComponent : public BaseMonoBehaviour {
public:
    virtual bool ParameterChange(int32_t) { return false; } // the count of changes: shows value count % values
    virtual bool UpdateAlpha(float) { return false; }
    COMPONENT(SwitchParameterDisplayComponent)
};

struct SwitchParameterDisplayManager {
    enum class State : int32_t { FADE_IN, DISP, FADE_OUT };
    static constexpr float FADE_TIME = 0.5f, DISP_TIME = 2;

    static int32_t Count() { return count; }
    static float Alpha() { return alpha; } // for who joins while the others are fading
    static void Initialize() {}
    static void AddComponent(SwitchParameterDisplayComponent* component);
    static void RemoveComponent(const SwitchParameterDisplayComponent* component);
    static void Reset();         // begins with the first values
    static void Reboot();        // and forgets all icons
    static void UpdateManager(); // each frame

private:
    template<class F> static void ask(F question); // whoever answers false leaves
    static inline State state = State::DISP;
    static inline float dispTime = 0, alpha = 0;
    static inline int32_t count = 0;
    static inline std::vector<Ptr<SwitchParameterDisplayComponent>> componentList;
};
}
