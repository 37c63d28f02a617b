#pragma once
// Keeps one object in step with another that lies elsewhere in the tree. All follow after everything has moved.
#include "engine/view/camera.h"

namespace game {
using namespace engine;

class FOVSync : public Component { // the camera beside it sees as wide as the observed one
public:
    Ptr<Camera> observeCamera;
    void lateUpdate() override;
    COMPONENT(FOVSync)
};

class FlipEffectUpdater : public Component { // lies on its target like a child of it, also when that is mirrored
public:
    Ptr<GameObject> ConnectTarget;
    void lateUpdate() override;
    COMPONENT(FlipEffectUpdater)
};

class SyncTransformComponent : public Component { // leads another object, until that is gone
public:
    bool isEnable = false;
    Ptr<GameObject> child;
    void setChild(GameObject* object); // it comes at once
    void sync();
    void lateUpdate() override;
    COMPONENT(SyncTransformComponent)
};
}
