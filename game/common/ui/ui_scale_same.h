#pragma once
// Keeps what lies on a map equally large on the screen, however far its camera zooms.
#include "engine/view/camera.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class UIScaleSame : public BaseMonoBehaviour {
public:
    void SetCamera(Camera* cam) { mCamera = cam; }
    void update() override;
    COMPONENT(UIScaleSame)

private:
    Ptr<Camera> mCamera;
};
}
