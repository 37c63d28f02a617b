#pragma once
// Steps that put objects somewhere and move them: members of a line, the camera.
#include "game/stage/actions/stage_action.h"

namespace game {
// Puts an object where another one is; a move that still runs ends. Parts of a larger combatant stay in its body, and
// so does everybody whom a treasure device has placed.
class SetPositionEx : public StageAction {
public:
    Bound<GameObject*> gameObject, spawnPoint;
    Bound<Vec3> addposition;
    Bound<bool> flipX; // the other side of the field
    void act() override;
    COMPONENT(SetPositionEx)
};

// Moves an object to a place. There is one move of an object: a new one goes on from where the last one is. The state
// is left by an event, never by the move's end.
class SimpleMoveToAction : public Action {
public:
    Bound<GameObject*> gameObject, transformPosition;
    Bound<Vec3> vectorPosition;      // added to the place
    Bound<float> time, delay, speed; // seconds; a speed in units a second counts instead of the time
    Ease easeType = Ease::Linear;
    void reset() override;
    void enter() override;
    COMPONENT(SimpleMoveToAction)
};
}
