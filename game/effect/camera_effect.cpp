/*
 * Puts a camera's effects in the order of its object's components by building the whole list anew
 * whenever one of them is switched; blur goes through one temporary picture, given back at the
 * end.
 */
#include "game/effect/camera_effect.h"

namespace game {
FIELDS(CameraEffect)

void CameraEffect::arrange(bool isOn) {
    auto camera = get<Camera>();
    if (!camera) return;
    camera->effects.clear();
    for (auto component : gameObject().components()) {
        auto effect = dynamic_cast<CameraEffect*>((Object*)component);
        // For the effect being switched isOn decides, whatever its own isLive() says.
        if (!effect || !(effect == this ? isOn : effect->isLive())) continue;
        camera->effects.push_back(
            [self = Ptr<CameraEffect>(effect)](RenderTexture& source, RenderTexture* destination) {
                // An effect that has gone since still passes the picture on, or the chain would
                // end there.
                self ? self->render(source, destination) : graphics().copy(&source, destination);
            });
    }
}

void blur(Texture& source, RenderTexture& destination, Material& material) {
    auto half = RenderTexture::temporary(destination.width(), destination.height(), false);
    graphics().copy(&source, half, &material, 0);
    graphics().copy(half, &destination, &material, 1);
    RenderTexture::release(half);
}
}
