#pragma once
// What the events of a treasure device reach the battle through: its cameras, its places, its ground, and what lies
// over the battlefield while one plays: a sheet that flashes or darkens, and the way past it.
//
// There is one for each device, and it goes with it. Nodes are found by name and only while they are shown.
#include "engine/core/type.h"
#include "game/common/base_mono_behaviour.h"
#include "game/effect/colour_effect.h"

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
    Camera* mainCamera() const; // sees people and ground: the one that events change

    // ---- from where it looks. Whoever took it last has it: one that lets go of what another has taken changes
    // nothing.
    void look(GameObject& place);                  // cuts there, and follows it for a second
    void ride(Component& rider, GameObject& root); // it goes with the root
    bool isRidden(const Component& rider) const { return rider_.get() == &rider; }
    void getOff(Component& rider); // it looks again from where it did before
    void shake(Vec3 offset);       // beside wherever it is now
    void lookBack();               // as before the device, also the colours

    GameObject* getCameraTransform(const std::string& name) const;   // of the camera's rig
    GameObject* getCharacterPosition(const std::string& name) const; // of the field

    Colour colour() const; // of the sheet
    void colour(Colour colour);
    void leave(Colour colour, float time); // the sheet fades from this colour, then all of it goes
    void OnClickSkip();                    // what is still to come happens at once
    void lateUpdate() override;
    COMPONENT(VDRSequenceManager)

private:
    struct View { // in the place where the camera hangs between rides
        Vec3 position{};
        glm::quat rotation{1, 0, 0, 0};
    };
    void show(const View& view);
    View current() const;
    View before_, view_;
    ColourEffect::Look coloursBefore_;
    Vec3 shake_{};
    Ptr<GameObject> cameraRoot_, place_;
    Ptr<Component> rider_;
    double followsUntil_ = 0;
    Ptr<BattlePerformance> performance_;
};
}
