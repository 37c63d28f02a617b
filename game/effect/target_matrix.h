#pragma once
// Tell the materials of an effect where somebody is, so that their shaders can draw in his space: light that clings to
// him, a pattern that turns with him. Whoever plays the effect may name him: SetTargetObj.
//
//     cloud MultiplyTargetMatrix ParticleSystem material=VDR_Battle/Particle/Clinging
#include "engine/view/renderer.h"

namespace game {
using namespace engine;

class MultiplyTargetMatrix : public Component { // out of his space and into it, for all that the effect shows
public:
    Ptr<GameObject> targetObj;
    std::string targetObjPath; // below its own object, when nobody was named
    std::string mainMatrix = "_rootMatrix", invertMatrix = "_invrootMatrix";
    void SetTargetObj(GameObject* obj) { targetObj = obj; }
    void start() override;
    void lateUpdate() override;
    COMPONENT(MultiplyTargetMatrix)
};

class SetTargetObjectMatrix : public Component { // into his space, for what its own object shows: "_targetMatrix"
public:
    Ptr<GameObject> targetObj;
    void lateUpdate() override;
    COMPONENT(SetTargetObjectMatrix)
};
}
