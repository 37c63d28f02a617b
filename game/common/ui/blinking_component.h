#pragma once
// Shows and hides its object by turns, by its scale, in real time. It blinks whenever it is enabled; stopped, it stays
// hidden.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BlinkingComponent : public BaseMonoBehaviour {
public:
    static constexpr float ITVL_TIME = 0.75f; // seconds
    void Play();                              // changes at once
    void Stop();

    void wake() override { mOrgScl = gameObject().localScale(); }
    void enable() override { Play(); }
    void update() override;
    COMPONENT(BlinkingComponent)

private:
    void show(bool isDisp);
    Vec3 mOrgScl{1};
    double mOldTime = 0;
    bool mIsPlay = false, mIsDisp = false;
};
}
