#pragma once
// Plays treasure devices: cut-scenes whose tracks are bound to the battle as it is.
//
//     player->playDevice(actor, [] { … });
//
// One plays at a time. Whoever starts one is called back once, at its end, also when there is no sequence for the
// device or it cannot be loaded: then its owner comes before the battlefield and strikes as he strikes.
//
// Tracks name whom they move: "/Actor" who plays it, "/BattleActors/1" the first whom it strikes, "/BattleCamera"; any
// other track has this object. A player who has seen enough taps "skip", and all that is to come happens at once.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Timeline;
}
namespace game {
class BattleActorControl;
class BattlePerformance;
class DeviceOverlay;

class BattleSequenceManager : public SingletonMonoBehaviour<BattleSequenceManager> {
public:
    using Callback = std::function<void()>;

    void playDevice(BattleActorControl& actor, Callback callback);
    void skip();
    bool IsPlaying() const { return isPlaying_; }
    bool IsDemoMode() const { return isDemo_; }                // only to be looked at
    GameObject* SingleTarget() const { return singleTarget_; } // of the device that plays; nothing for several
    BattleActorControl* actor() const { return actor_; }
    DeviceOverlay* overlay() const { return overlay_; }
    void FadeBattleUI(float time, float targetAlpha); // all that lies over the battle but the numbers
    float NowTargetAlpha() const { return nowTargetAlpha_; }
    COMPONENT(BattleSequenceManager)

private:
    Task play(Ptr<BattleActorControl> actor, Callback callback);
    Task load(Ptr<BattleActorControl> actor);
    Task strikeAlone();
    void bind(Timeline& sequence);
    void showName();
    void restore();
    Ptr<BattleActorControl> actor_;
    Ptr<GameObject> singleTarget_, seqObject_;
    Ptr<DeviceOverlay> overlay_;
    float nowTargetAlpha_ = 1;
    bool isPlaying_ = false, isDemo_ = false;
};
}
