#pragma once
// Hands what a camera has drawn to shaders that mirror it, such as the water of a battle's ground. It works only while
// the downloaded texts have "CameraPass", and only while something with such a shader is there.
//
//     Pass::SetCamera(camera);  …  Pass::SetState(ground);
#include "game/effect/camera_effect.h"

namespace game {
class GrabPass : public CameraEffect { // gives "_CustomGrabTexture", as large as the picture
public:
    static constexpr const char *ShaderName = "VDR_BG_Flow/Watertemp", *TextureName = "_CustomGrabTexture";
    void render(RenderTexture& source, RenderTexture* destination) override;
    void disable() override;
    COMPONENT(GrabPass)

private:
    Ptr<RenderTexture> copy_;
};

struct Pass {
    static Camera* SetCamera(Camera* camera); // gives it back
    static void SetState(GameObject* object); // what was just put before the cameras
    static bool FindShader(GameObject* object, std::string_view shaderName);
};
}
