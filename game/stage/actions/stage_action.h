#pragma once
// The base of the steps that the graphs of a battle are made of: those of actors, of the field and of the camera.
//
//     VDRActorMotion actorObject=ActorObject targetObject=TargetObject motion=STEP sendEvent=ARRIVED
//
// Most act and are done at once; what they start answers later with the event that they name. They count as done before
// they act: the next record may arrive within the act, and one that fails must not hold its state. Without the actor or
// director that they name they do nothing.
#include "engine/scene/graph.h"

namespace game {
using namespace engine;
class BattlePerformance;

class StageAction : public Action {
public:
    void enter() override;
    static BattlePerformance* directorOf(GameObject* object); // an actor's, else the object's own
    COMPONENT(StageAction)

protected:
    virtual void act() {}
    void answer(const std::string& event); // to its machine, unless none is named
};
}
