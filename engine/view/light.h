#pragma once
// The light of the scenes in space. Interfaces are not lit.
#include "engine/view/material.h"

namespace engine {
struct Fog {
    enum class Mode : int32_t { Linear = 1, Exponential, ExponentialSquared };
    bool isOn = false;
    Colour colour{0.5f, 0.5f, 0.5f, 1};
    float start = 0, end = 300; // distances from the camera, for an even one
    Mode mode = Mode::Linear;
    float density = 0.01f; // of the others
};

class SceneLight {
public:
    static Colour ambient() { return ambient_; }
    static void ambient(Colour c) {
        ambient_ = c;
        Material::globals().colour("_Ambient", c);
    }
    static const Fog& fog() { return fog_; }
    static void fog(const Fog& fog) {
        fog_ = fog;
        Material::globals().colour("_FogColor", fog.colour);
        Material::globals().vector("_FogRange", {fog.start, fog.end, fog.isOn ? float(fog.mode) : 0, fog.density});
    }

private:
    static inline Colour ambient_{1};
    static inline Fog fog_;
};
}
