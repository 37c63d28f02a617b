#pragma once
// Makes all that a camera has drawn paler, harsher or grey. At its usual values it costs nothing: it disables itself.
#include "game/effect/camera_effect.h"

namespace game {
class ColourEffect : public CameraEffect {
public:
    struct Look {
        float grey = 0, saturation = 1, contrast = 1; // grey: 1 is without any colour
        bool operator==(const Look&) const = default;
    };
    const Look& look() const { return look_; }
    void look(const Look& look);
    static ColourEffect& of(Camera& camera); // its own, added at the first call
    void render(RenderTexture& source, RenderTexture* destination) override;
    COMPONENT(ColourEffect)

private:
    Look look_;
    Ptr<Material> material_;
};
}
