/*
 * Copies a camera's picture into a texture that all materials can read, then passes the picture on
 * unchanged. SetCamera puts a switched-off pass on a camera, and SetState switches the passes of
 * all cameras by the shaders found below one object. A camera therefore has to go through
 * SetCamera before SetState can reach it.
 */
#include "game/effect/grab_pass.h"
#include "engine/core/world.h"
#include "engine/view/renderer.h"
#include "game/masterdata/localization_manager.h"

namespace game {
FIELDS(GrabPass)

static bool isOpen() { return !text("CameraPass", "").empty(); }

void GrabPass::render(RenderTexture& source, RenderTexture* destination) {
    // The copy is kept from frame to frame and replaced only when the picture has another size.
    if (!copy_ || copy_->width() != source.width() || copy_->height() != source.height()) {
        RenderTexture::release(copy_);
        copy_ = RenderTexture::temporary(source.width(), source.height(), false);
    }
    graphics().copy(&source, copy_);
    auto& all = Material::globals();
    all.texture(TextureName, copy_);
    // The remainder stays below 1000, so a float still resolves small steps after hours: 7203.5
    // becomes 203.5.
    all.number("_WaterTime", float(std::fmod(world().clock.time, 1000)));
    graphics().copy(&source, destination);
}
void GrabPass::disable() {
    CameraEffect::disable();
    // The global entry is cleared first, so that no material still names the texture when it is
    // released.
    Material::globals().texture(TextureName, nullptr);
    RenderTexture::release(copy_);
    copy_ = nullptr;
}

Camera* Pass::SetCamera(Camera* camera) {
    if (camera && isOpen() && !camera->gameObject().getBelow<GrabPass>(false))
        camera->gameObject().add<GrabPass>().isEnabled(false);
    return camera;
}
bool Pass::FindShader(GameObject* object, std::string_view shaderName) {
    if (!object) return false;
    for (auto renderer : object->allBelow<Renderer>()) {
        for (auto& material : renderer->sharedMaterials()) {
            if (material && material->shader() && material->shader()->name() == shaderName) return true;
        }
    }
    return false;
}
void Pass::SetState(GameObject* object) {
    if (!isOpen()) return;
    bool isNeeded = FindShader(object, GrabPass::ShaderName);
    for (auto camera : std::vector(Camera::all())) {
        if (auto pass = camera->gameObject().getBelow<GrabPass>(false)) pass->isEnabled(isNeeded);
    }
}
}
