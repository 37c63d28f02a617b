/*
 * Gives the camera a smaller target texture and copies it to the screen after drawing.
 * ChangeRenderSize always releases the old texture first, so it can be called again after each
 * change of scale.
 */
#include "game/effect/renderer_scaler.h"
#include "engine/view/graphics.h"
#include "engine/view/screen.h"

namespace game {
FIELDS(RendererScaler, scale, cam)

void RendererScaler::start() {
    if (!cam) cam = get<Camera>();
    if (!renderTex) ChangeRenderSize();
}
void RendererScaler::CreateRendererScaler(Camera& camera) {
    auto& scaler = camera.gameObject().ensure<RendererScaler>();
    scaler.cam = &camera;
    scaler.ChangeRenderSize();
}
void RendererScaler::release() {
    // The target is reset only if it is still this texture; one that was set by others stays.
    if (cam && renderTex && cam->target() == renderTex.get()) cam->target(nullptr);
    RenderTexture::release(renderTex);
    renderTex = nullptr;
}
void RendererScaler::ChangeRenderSize() {
    release();
    auto part = int32_t(scale);
    if (!cam || part >= 100) return;
    // Multiplying comes first, since 75 / 100 alone would be 0 in whole numbers: 1920 * 75 / 100
    // is 1440.
    renderTex = RenderTexture::temporary(Screen::width() * part / 100, Screen::height() * part / 100);
    cam->target(renderTex);
    // The first one stays with the camera and shows whatever picture there is.
    if (!isCopying_)
        cam->afterDraw.push_back(whileAlive([this](Camera&) {
            // At full scale there is no texture, and the callback does nothing.
            if (renderTex) graphics().copy(renderTex, nullptr);
        }));
    isCopying_ = true;
}
void RendererScaler::destroyed() { release(); }
}
