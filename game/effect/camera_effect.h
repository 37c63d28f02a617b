#pragma once
// An effect on all that the camera beside it has drawn. Several on one object follow each other; each costs a picture
// of the camera's size, so one that shows nothing disables itself.
#include "engine/view/camera.h"
#include "engine/view/graphics.h"
#include "engine/view/material.h"

namespace game {
using namespace engine;

class CameraEffect : public Component {
public:
    // Brings the source, changed or not, to the destination; nothing stands for the screen.
    virtual void render(RenderTexture& source, RenderTexture* destination) = 0;
    void enable() override { arrange(true); }
    void disable() override { arrange(false); }
    COMPONENT(CameraEffect)

private:
    void arrange(bool isOn);
};

// Blurs a picture into another of its size: both directions, one after the other.
void blur(Texture& source, RenderTexture& destination, Material& material);
}
