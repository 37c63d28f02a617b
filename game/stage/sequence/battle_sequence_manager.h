#pragma once
// Plays treasure devices: cut-scenes whose tracks are bound to the battle as it is.
//
//     player->playDevice(actor, [] { … });
//
// One plays at a time. Whoever starts one is called back once, at its end, also when there is no sequence for the
// device or it cannot be loaded: then its owner comes before the battlefield and strikes as he strikes.
//
// Tracks name whom they move:
//
//     /Actor                who plays the device; /Actor/chr/NODE: a node of his model
//     /BattleActors/1       the first whom it strikes; with several such tracks the one in that slot
//     /BattleCamera         the camera
//     /AllEffects/NAME      an effect of the device's own entry, or a built-in one; /NAME/CHILD: a part of it
//     /CutIns/NAME          the same, before the whole battlefield
//     /Actors/Actor1 to 6   the party and the enemies of a short battle scene
//     any other             the player itself
//
// A player who has seen enough taps "skip", and all that is to come happens at once. Afterwards everybody stands, looks
// and is seen as before.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Camera;
class Timeline;
class TimelineTrack;
}
namespace game {
class BattleActorControl;
class BattlePerformance;
class DeviceOverlay;
class DeviceSounds;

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
    DeviceSounds& sounds() const;
    void FadeBattleUI(float time, float targetAlpha); // all that lies over the battle but the numbers
    float NowTargetAlpha() const { return nowTargetAlpha_; }

    // ---- for its events
    void hold(); // it stands still for something that loads, until each hold() has had its goOn()
    void goOn();
    GameObject* created(const std::string& path) const; // an effect of this device, "NAME" or "NAME/CHILD"
    GameObject* create(const std::string& name);        // hidden, until the device ends; nothing when there is none
    GameObject* place(const std::string& name) const;   // a named place of the field or of the camera's rig
    std::vector<Camera*> cameras() const;               // that see the battle
    COMPONENT(BattleSequenceManager)

private:
    struct Stood { // how somebody was before the device
        Ptr<BattleActorControl> actor;
        Vec3 position, scale;
        glm::quat rotation;
        bool isActive;
    };
    Task play(Ptr<BattleActorControl> actor, Callback callback);
    Task load(Ptr<BattleActorControl> actor);
    Task strikeAlone();
    void showName();
    void takeTargets();
    void bringToMiddle();
    void bind(Timeline& sequence);
    GameObject* whomMeans(const std::string& path, bool hasSeveralTargets);
    GameObject* nodeOfActor(std::string path) const;
    void remember();
    void restore();
    Timeline* sequence() const;
    Ptr<BattleActorControl> actor_;
    Ptr<GameObject> singleTarget_, seqObject_;
    Ptr<DeviceOverlay> overlay_;
    std::vector<Ptr<BattleActorControl>> targets_; // on the other side
    std::vector<Ptr<GameObject>> created_;
    std::vector<Stood> before_;
    int32_t holds_ = 0;
    float nowTargetAlpha_ = 1;
    bool isPlaying_ = false, isDemo_ = false, isSkipped_ = false;
};
}
