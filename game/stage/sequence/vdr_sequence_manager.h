#pragma once
// What the events of a treasure device reach the battle through: its cameras, its places, its ground, and what lies
// over the battlefield while one plays: a sheet that flashes or darkens, and the way past it.
//
// There is one for each device, and it goes with it. Nodes are found by name and only while they are shown.
#include "engine/core/type.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Camera;
class Sprite;
}
namespace game {
class BattlePerformance;

class VDRSequenceManager : public BaseMonoBehaviour {
public:
    Wired<Sprite> faderObject;
    Wired<GameObject> way; // the button

    void setup(BattlePerformance& performance);
    Camera* mainCamera() const;                                    // sees people and ground: the one that events change
    GameObject* getCameraTransform(const std::string& name) const; // of the camera's rig
    GameObject* getCharacterPosition(const std::string& name) const; // of the field

    Colour colour() const; // of the sheet
    void colour(Colour colour);
    void leave(Colour colour, float time); // the sheet fades from this colour, then all of it goes
    void OnClickSkip();                    // what is still to come happens at once
    COMPONENT(VDRSequenceManager)

private:
    Ptr<BattlePerformance> performance_;
};
}
