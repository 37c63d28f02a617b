#pragma once
// Puts the members of a line where they belong. The other steps that turn and move things are known to graphs alone.
#include "game/stage/actions/stage_action.h"

namespace game {
// Puts an object where another one is; a move that still runs ends. Parts of a larger combatant stay in its body, and
// the body stays where a treasure device has placed it for the part that it strikes.
class SetPositionEx : public StageAction {
public:
    Bound<GameObject*> gameObject, spawnPoint;
    Bound<Vec3> addposition;
    Bound<bool> flipX; // the other side of the field
    void act() override;
    COMPONENT(SetPositionEx)
};

// Parts of a treasure device's show that stay hidden until it brings them.
class ForceDisableObject : public Component {
public:
    WiredList<GameObject> disableObjects{0};
    void start() override;
    void DisableAllObjects();
    COMPONENT(ForceDisableObject)

private:
    std::vector<Ptr<GameObject>> objects_; // some may go meanwhile
};
}
