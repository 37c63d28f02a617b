#pragma once
// Makes all that a camera has drawn paler, harsher or grey. At its usual values it costs nothing: it disables itself.
#include "game/effect/camera_effect.h"

namespace game {
class ColourEffect : public CameraEffect {
public:
    struct Filter { // keeps its values while it is off
        float saturation = 1, contrast = 1;
        bool isOn = true;
    };
    struct Look {
        float grey = 0; // 1: without any colour
        Filter pale, harsh;
    };
    const Look& look() const { return look_; }
    void look(const Look& look);
    static ColourEffect& of(Camera& camera); // its own, added at the first call
    void render(RenderTexture& source, RenderTexture* destination) override;
    COMPONENT(ColourEffect)

private:
    float saturation() const;
    float contrast() const;
    Look look_;
    Ptr<Material> material_;
};
}
