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
        float saturation() const;
        float contrast() const;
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

// A camera's template names these for the two filters, which are on as long as they are.
class SaturationImageEffect : public Component {
public:
    float saturation = 1;
    void enable() override { filter(true); }
    void disable() override { filter(false); }
    COMPONENT(SaturationImageEffect)

protected:
    virtual void set(ColourEffect::Look& look, bool isOn) const { look.pale = {saturation, 1, isOn}; }

private:
    void filter(bool isOn) const;
};
class ContrastImageEffect : public SaturationImageEffect {
public:
    float contrast = 1;
    COMPONENT(ContrastImageEffect)

protected:
    void set(ColourEffect::Look& look, bool isOn) const override { look.harsh = {saturation, contrast, isOn}; }
};
}
