/*
 * Draws a textured quad, or a mesh that was handed in, stretched over the area of a widget.
 * build() has to come first, because much of the rest uses the filter and renderer it finds or
 * adds. Pictures given directly and those loaded by name meet in SetTexture(), which puts them on
 * the material and calls ReScale(). That asks fitToScreen() for the size and writes the mesh only
 * if something changed, so it can be called often.
 */
#include "game/figure/ex_ui_mesh_renderer.h"
#include "engine/view/screen.h"
#include "game/common/manager_config.h"

namespace game {
FIELDS(ExUIMeshRenderer, meshFilter, meshRenderer, defaultTexture, uvSize, uvOffset, isRescale)
CALLABLE(ExUIMeshRenderer, ClearImage, ReScale)
FIELDS(ExUIUserMeshRenderer)

GameObject& ExUIMeshRenderer::build() {
    if (!meshFilter) meshFilter = &gameObject().ensure<MeshFilter>();
    if (!meshRenderer) meshRenderer = &gameObject().ensure<MeshRenderer>();
    return gameObject();
}
void ExUIMeshRenderer::start() {
    if (defaultTexture) SetImage(defaultTexture);
    ReScale();
}
Material* ExUIMeshRenderer::material() const {
    if (!meshRenderer) return nullptr;
    // Made at first use, so a widget without a material in its layout can still take a picture.
    if (!meshRenderer->sharedMaterial())
        meshRenderer->material(Material::create(Shader::find("Unlit/Transparent Colored")));
    return meshRenderer->material();
}
void ExUIMeshRenderer::material(Ptr<Material> material) { meshRenderer->material(material); }

// ---- its texture
void ExUIMeshRenderer::SetTexture(Ptr<Texture> texture) {
    if (auto own = material()) own->mainTexture(texture);
    ReScale();
}
void ExUIMeshRenderer::SetImage(Ptr<Texture> texture) {
    SetTexture(texture);
    // Comes after the new picture is on the material, so a caller still waiting for an earlier one
    // hears of it when the change is done.
    assets.finish();
}
void ExUIMeshRenderer::ClearImage() {
    if (auto own = material()) own->mainTexture(nullptr);
    assets.finish();
}
void ExUIMeshRenderer::SetAssetImage(const std::string& assetName, Callback callback) {
    SetAssetImage(assetName, {}, std::move(callback));
}
void ExUIMeshRenderer::SetAssetImage(const std::string& assetName, const std::string& label, Callback callback) {
    // Kept for showAsset(), which reads it when the asset is there.
    assetLabel = label;
    assets.loadOrTell({assetName}, callback);
}
void ExUIMeshRenderer::showAsset() {
    auto& entry = *assets.entry();
    // SetTexture() and not SetImage(), which would end the very request that is being answered.
    SetTexture(assetLabel.empty() ? entry.GetObject<Texture>() : entry.GetObject<Texture>(assetLabel));
}

// ---- its mesh
bool ExUIMeshRenderer::fitToScreen() {
    bool isNew = std::exchange(isFirst, false);
    // The size before any growth is kept once, and each later size is worked out from it. Taken
    // from the current width, the factor would be applied again at every call.
    if (isNew) {
        baseWidth = width();
        baseHeight = height();
    }
    float factor = 1;
    if (isRescale)
        factor = std::max(factor, float(Screen::height() * ManagerConfig::WIDTH) /
                                      float(Screen::width() * ManagerConfig::HEIGHT));
    auto wide = int32_t(factor * float(baseWidth)), high = int32_t(factor * float(baseHeight));
    // The first call reports a change even if the size fits, because no mesh has been written yet.
    if (!isNew && width() == wide && height() == high) return false;
    size({wide, high});
    return true;
}
void ExUIMeshRenderer::writeQuad(Mesh& mesh) const {
    auto a = area();
    mesh.vertices = {{a.left, a.bottom, 0}, {a.right, a.top, 0}, {a.right, a.bottom, 0}, {a.left, a.top, 0}};
    auto low = uvOffset, high = uvOffset + uvSize;
    // In the order of the vertices: lower left, upper right, lower right, upper left. An offset of
    // 0.25 with a size of 0.5 draws the texture from 0.25 to 0.75.
    mesh.uv = {low, high, {high.x, low.y}, {low.x, high.y}};
    mesh.triangles() = {0, 1, 2, 1, 0, 3};
}
void ExUIMeshRenderer::ReScale() {
    if (fitToScreen()) writeQuad(*meshFilter->mesh());
}

// ---- tweens
void ExUIMeshRenderer::SetTweenColor(Colour c) {
    colour(c);
    if (auto own = material(); own && own->has(Material::MainColour)) own->colour(c);
    // Fully transparent, it needn't be drawn at all; any alpha above 0 turns it on again.
    if (meshRenderer) meshRenderer->isEnabled(c.a > 0);
}
void ExUIMeshRenderer::SetTweenVolume(float v) {
    volume = v;
    if (auto own = material(); own && own->has("_Volume")) own->number("_Volume", v);
}

// ---- any mesh
void ExUIUserMeshRenderer::SetUserMesh(std::vector<Vec3> vertices, std::vector<Vec2> uvs,
                                       std::vector<int32_t> triangles) {
    baseVertexs = std::move(vertices);
    baseUvs = std::move(uvs);
    baseTriangles = std::move(triangles);
    // Makes ReScale() write the mesh although the size is the same.
    isChangeMesh = true;
    ReScale();
}
void ExUIUserMeshRenderer::ClearUserMesh() {
    // Has to be asked before the lists are emptied; without a mesh of the user's there is nothing
    // to replace.
    isChangeMesh = HaveUserMesh();
    baseVertexs.clear();
    baseUvs.clear();
    baseTriangles.clear();
    ReScale();
}
void ExUIUserMeshRenderer::ReScale() {
    // Called on its own line because it also resizes the widget, which must happen even when the
    // mesh changed anyway.
    bool isOtherSize = fitToScreen();
    if (!std::exchange(isChangeMesh, false) && !isOtherSize) return;
    auto& mesh = *meshFilter->mesh();
    mesh.clear();
    if (!HaveUserMesh()) return writeQuad(mesh);
    auto a = area();
    Vec3 scale(a.width(), a.height(), 1), shift(a.left, a.bottom, 1);
    // With the left edge at -100 and a width of 200, an x of 0.25 lands at -50.
    for (auto v : baseVertexs) mesh.vertices.push_back(v * scale + shift);
    for (auto uv : baseUvs) mesh.uv.push_back(uvOffset + uv * uvSize);
    mesh.triangles() = baseTriangles;
}
}
