/*
 * Gives the renderer on this object its own copies of its materials and keeps them in step with
 * the panel. start() makes the copies and hooks beforeDraw() into the renderer; before each
 * drawing that hook takes over the widget's queue, picks the shader for the panel's kind of
 * clipping and hands over the clip values. The copies live until destroyed().
 */
#include "game/figure/ui_unity_renderer_enable_clip.h"
#include <stdexcept>

namespace game {
FIELDS(UIUnityRendererEnableClip)

// ---- the renderer's materials
Renderer* UIUnityRendererEnableClip::cachedRenderer() const {
    if (!mRenderer) mRenderer = get<Renderer>();
    return mRenderer;
}
// Runs its work once: a filled mMats marks it as done. material() may ask for the copies before
// start() does.
void UIUnityRendererEnableClip::makeCopies() const {
    auto renderer = cachedRenderer();
    if (!renderer || !mMats.empty()) return;
    auto shared = renderer->sharedMaterials();
    // With nothing but empty places mMats stays empty, so a later call can still copy materials
    // that are set afterwards.
    if (std::ranges::none_of(shared, [](auto& material) { return bool(material); })) return;
    for (auto& original : shared) {
        auto copy = original ? Material::copy(*original) : nullptr;
        if (copy) copy->name(original->name() + " (Copy)");
        // Empty places are kept, so that each copy has the same index as its original.
        mMats.push_back(copy);
    }
    renderer->sharedMaterials(mMats);
}
Material* UIUnityRendererEnableClip::material() const {
    makeCopies();
    return mMats.empty() ? nullptr : mMats.front().get();
}
void UIUnityRendererEnableClip::material(Ptr<Material>) {
    throw std::logic_error("UIUnityRendererEnableClip has no material setter");
}
Shader* UIUnityRendererEnableClip::shader() const {
    auto first = material();
    return first ? first->shader() : nullptr;
}
void UIUnityRendererEnableClip::shader(Ptr<Shader>) {
    throw std::logic_error("UIUnityRendererEnableClip has no shader setter");
}
void UIUnityRendererEnableClip::destroyed() {
    for (auto& copy : std::exchange(mMats, {})) destroy(copy);
}

// ---- its place in the picture
void UIUnityRendererEnableClip::start() {
    makeCopies();
    if (auto renderer = cachedRenderer())
        renderer->beforeDraw.emplace_back(whileAlive([this](Camera&) { beforeDraw(); }));
}
void UIUnityRendererEnableClip::fill(Geometry& g) { // seen by nobody
    constexpr Vec3 FarAway(10000, 10000, 0);
    // All four corners share one point, so the quad has no area.
    for (auto uv : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) g.add(FarAway, uv, g.colour);
}
void UIUnityRendererEnableClip::followClipping(const Panel* panel) {
    auto clipping = panel ? panel->clipping() : Panel::Clipping::None;
    // Shaders are looked up again only when the kind of clipping has changed.
    if (std::exchange(currentClipping, clipping) == clipping) return;
    std::string ending = clipping == Panel::Clipping::SoftClip      ? " (SoftClip)"
                         : clipping == Panel::Clipping::TextureMask ? " (TextureClip)"
                                                                    : "";
    for (auto& copy : mMats) {
        if (!copy || !copy->shader()) continue;
        auto name = copy->shader()->name();
        for (std::string_view old : {" (SoftClip)", " (TextureClip)"}) {
            // The old ending goes first, or endings would pile up: "Particles/Additive (SoftClip)"
            // becomes "Particles/Additive" and then gets " (TextureClip)".
            if (auto at = name.find(old); at != name.npos) name.erase(at, old.size());
        }
        copy->shader(Shader::find(name + ending));
    }
}
void UIUnityRendererEnableClip::beforeDraw() {
    auto panel = this->panel();
    followClipping(panel);
    // A negative queue means none yet; the one taken over last then stays.
    if (Widget::renderQueue() >= 0) renderQueue = Widget::renderQueue();
    for (auto& copy : mMats) {
        if (!copy) continue;
        if (renderQueue >= 0) copy->renderQueue(renderQueue);
        if (!panel || !panel->isCutting()) continue;
        auto r = panel->drawCallClipRange();
        // Takes a point from this object's space to the world and from there into the panel's
        // space, where the clip range is given.
        copy->matrix("_PanelSpaceMatrix", glm::inverse(panel->gameObject().worldMatrix()) * gameObject().worldMatrix());
        if (currentClipping == Panel::Clipping::TextureMask) {
            auto turn = panel->clipTextureRotateInfo();
            copy->vector("_ClipRange0", {-r.x / r.z, -r.y / r.w, 1 / r.z, 1 / r.w});
            copy->vector("_ClipRotateInfo", {-turn.x / r.z, -turn.y / r.w, turn.z, 0});
            copy->texture("_ClipTex", panel->clipTexture());
        } else {
            constexpr float HardEdge = 1000;
            auto soft = panel->clipSoftness();
            // Scale, then offset, so that the edges land on -1 and 1: with centre x 100 and half
            // width 200, x = 300 gives 300 * 0.005 - 0.5 = 1.
            copy->vector("_PanelReplace", {1 / r.z, 1 / r.w, -r.x / r.z, -r.y / r.w});
            // Half width 200 with softness 4 gives 50. Softness 0 would divide by zero and takes
            // HardEdge instead.
            copy->vector("_ClipSharpness",
                         {soft.x > 0 ? r.z / soft.x : HardEdge, soft.y > 0 ? r.w / soft.y : HardEdge, 0, 0});
        }
    }
}
}
