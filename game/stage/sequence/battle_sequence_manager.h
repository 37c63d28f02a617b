#pragma once
// Plays treasure devices: cut-scenes whose tracks are bound to the battle as it is.
//
// One plays at a time. Whoever starts one is called back once, at its end, also when there is no sequence for the
// device or it cannot be loaded: the blow itself then comes without its show.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleActorControl;
class BattlePerformance;

class BattleSequenceManager : public SingletonMonoBehaviour<BattleSequenceManager> {
public:
    using Callback = std::function<void()>;

    // Loads the actor's sequence, binds it, plays it and restores the battle.
    void playDevice(BattleActorControl& actor, Callback callback);
    bool IsPlaying() const { return isPlaying_; }
    bool IsDemoMode() const { return false; }
    GameObject* SingleTarget() const { return singleTarget_; } // of the device that plays; nothing for several
    BattleActorControl* actor() const { return actor_; }
    void FadeBattleUI(float time, float targetAlpha); // all that lies over the battle but the numbers
    float NowTargetAlpha() const { return nowTargetAlpha_; }
    COMPONENT(BattleSequenceManager)

private:
    Task play(Ptr<BattleActorControl> actor, Callback callback);
    Ptr<BattleActorControl> actor_;
    Ptr<GameObject> singleTarget_;
    float nowTargetAlpha_ = 1;
    bool isPlaying_ = false;
};
}
