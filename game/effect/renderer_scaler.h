#pragma once
// The camera draws a smaller picture, which is then enlarged to the screen: less work for weak devices.
#include "engine/view/camera.h"

namespace game {
using namespace engine;

class RendererScaler : public Component {
public:
    enum class RenderScale : int32_t { S12 = 12, S25 = 25, S50 = 50, S75 = 75, S100 = 100 }; // per cent of the screen
    RenderScale scale = RenderScale::S100;
    Ptr<Camera> cam; // else the one beside it

    static void CreateRendererScaler(Camera& camera); // the one on the camera, or a new one
    void ChangeRenderSize();                          // after `scale` has changed
    void start() override;
    void destroyed() override;
    COMPONENT(RendererScaler)

private:
    void release();
    Ptr<RenderTexture> renderTex;
    bool isCopying_ = false;
};
}
