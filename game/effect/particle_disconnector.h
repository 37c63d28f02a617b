#pragma once
// What becomes of effects whose model shrinks to nothing or goes.
#include "engine/view/particles.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
// Hides the effect on its object while the watched bone is scaled to nothing, and shows it again at full size; between
// the two nothing changes, so it doesn't flicker.
class ObjectScaleEnabler : public Component {
public:
    Ptr<GameObject> visibleCheckTarget;
    bool suddenDeath = true; // its children go at once; else the effect plays its end
    void update() override;
    COMPONENT(ObjectScaleEnabler)

private:
    void show(bool isShown);
    bool isChildVisible = true;
};

// Takes the particles of an object that is about to go, lets the living ones end, and goes with the last.
class ParticleDisconnector : public BaseMonoBehaviour {
public:
    static ParticleDisconnector& DisconnectParticles(GameObject& globalParent, GameObject& object);
    void Initialize(GameObject& object);
    void update() override;
    void destroyed() override;
    COMPONENT(ParticleDisconnector)

private:
    std::vector<Ptr<ParticleSystem>> particles;
};
}
