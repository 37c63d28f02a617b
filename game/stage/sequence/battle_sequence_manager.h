#pragma once
// Plays treasure devices: cut-scenes whose tracks are bound to the battle as it is. BattleDevices and the short battle
// scenes of stories use it in this order:
//
//     player->init(actor);
//     co_await player->loadSequence({…});
//     player->setup(false);
//     co_await player->play();
//
// One plays at a time. play() ends in any case: without a sequence its owner comes before the battlefield and strikes
// as he strikes.
//
// Tracks name whom they move:
//
//     /Actor                who plays the device; /Actor/chr/NODE: a node of his model
//     /BattleActors/1       the first whom it strikes; with several such tracks the one in that slot
//     /BattleCamera         the camera
//     /AllEffects/NAME      an effect of the device's own entry, or a built-in one; /NAME/CHILD: a part of it
//     /CutIns/NAME          the same, before the whole battlefield
//     /Actors/Actor1 to 6   the party and the enemies of a short battle scene
//     /VDRSequenceManager   the device's own scene
//
// A player who has seen enough taps "skip", and all that is to come happens at once. Afterwards everybody stands, looks
// and is seen as before.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Texture;
class Timeline;
}
namespace game {
class BattleActorControl;
class BattlePerformance;
class DeviceSounds;
class VDRSequenceManager;

class BattleSequenceManager : public SingletonMonoBehaviour<BattleSequenceManager> {
public:
    struct Wanted {
        int32_t chrId, treasureDeviceId, limitCount, overwriteSvtVoiceId, treasureDeviceLv;
    };
    void init(BattleActorControl& actor); // the interface fades
    Task loadSequence(Wanted wanted);
    void setup(bool isDemoMode); // binds it. In demo mode there is no record: the device is only to be looked at
    Task play();
    void skip();
    void restore(); // as before init(); play() does it at its end

    bool IsPlaying() const { return isPlaying_; }
    bool IsDemoMode() const { return isDemo_; }
    bool isSkipped() const { return isSkipped_; }              // what happens now is neither seen nor heard
    GameObject* SingleTarget() const { return singleTarget_; } // of the device that plays; nothing for several
    BattleActorControl* actor() const { return actor_; }
    VDRSequenceManager* scene() const { return scene_; }
    DeviceSounds& sounds() const;
    void SetBattleTargetAuraFilip(bool isReset);
    void FadeBattleUI(float time, float targetAlpha); // all that lies over the battle but the numbers
    float NowTargetAlpha() const { return nowTargetAlpha_; }

    // ---- for its events
    void hold(); // it stands still for something that loads, until each hold() has had its goOn()
    void goOn();
    GameObject* created(const std::string& path) const; // an effect of this device, "NAME" or "NAME/CHILD"
    GameObject* create(const std::string& name);        // hidden, until the device ends; nothing when there is none
    bool isAside(const GameObject& object) const;       // he lay there when the device began, and isn't seen in it
    bool hasPlaced(const GameObject& object) const;     // a body whose part stands in the middle, since it is struck
    COMPONENT(BattleSequenceManager)

private:
    struct Stood { // how somebody was before the device
        Ptr<BattleActorControl> actor;
        Vec3 position, localPosition, scale;
        glm::quat rotation;
        bool isActive, isAside;
    };
    Task strikeAlone();
    Task watch(double seconds); // or until the player has seen enough
    void ShowNobleInfo();
    void SetupTargetInfo();
    void SearchTargetAndModifyPositions();
    void SetShaderUltimarMode(bool isStart);
    void bind(Timeline& sequence);
    GameObject* whomMeans(const std::string& path, bool hasSeveralTargets);
    GameObject* targetOf(int32_t place, bool hasSeveralTargets);
    GameObject* nodeOfActor(std::string path) const;
    void remember();
    void keepLooks();
    void stands(BattleActorControl& actor);
    Timeline* sequence() const;
    Wanted wanted_{};
    Ptr<BattleActorControl> actor_;
    Ptr<BattlePerformance> performance_;
    Ptr<GameObject> singleTarget_, seqObject_;
    Ptr<VDRSequenceManager> scene_;
    std::vector<Ptr<BattleActorControl>> battleTargetList_; // on the other side
    std::vector<Ptr<GameObject>> createdObjects_;
    std::vector<Stood> before_;
    std::vector<Ptr<Texture>> looks_; // of all who fight, and of who comes forward
    int32_t holds_ = 0;
    float nowTargetAlpha_ = 1;
    bool isPlaying_ = false, isDemo_ = false, isSkipped_ = false;
};
}
