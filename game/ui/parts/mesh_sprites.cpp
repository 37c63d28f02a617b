/*
 * Draws atlas pictures through other corners than the plain rectangle's. A shape is a list of
 * corners in a unit square, which addShape stretches both over the sprite's area and over its part
 * of the atlas. Without a picture or a texture the base class draws instead. One more sprite
 * leaves the corners alone and hands out a material of its own.
 */
#include "game/ui/parts/mesh_sprites.h"
#include "engine/view/material.h"

namespace game {
FIELDS(UIMeshSprite, meshType)
FIELDS(UIRotSprite)
FIELDS(UISpriteAltMat)

namespace {
struct Corner {
    Vec2 place, uv; // both in a square from 0,0 to 1,1
};
// Four corners are a quad. The pictures' edges are left out by a hair, or their neighbours in the atlas shine through.
constexpr float low = 0.0001f, high = 0.9999f;
// The index is the SpriteMeshType, so the order must follow that enum. The second shape is two
// quads: a full one up to about 0.925 of the height, and above it one that narrows to the stretch
// from 0.075 to 0.924 of the width.
const std::vector<Corner> shapes[] = {
    {{{1, 0}, {high, low}}, {{0, 0}, {low, low}}, {{0, 1}, {low, high}}, {{1, 1}, {high, high}}},
    {{{0.998827f, 0.924621f}, {0.998727f, 0.924535f}},
     {{0, 0.925107f}, {low, 0.925021f}},
     {{0.0747645f, 1}, {0.07485f, high}},
     {{0.924097f, 1}, {0.924013f, 0.999899f}},
     {{1, 0}, {high, low}},
     {{0, 0}, {low, low}},
     {{0, 0.925107f}, {low, 0.925021f}},
     {{0.998827f, 0.924621f}, {0.998727f, 0.924535f}}},
    {{{1, 0}, {1, 0.185f}}, {{0, 0}, {0, 0.185f}}, {{0, 1}, {0, 0.815f}}, {{1, 1}, {1, 0.815f}}},
    {{{1, 0}, {1, 0}}, {{0, 0}, {0, 0}}, {{0, 1}, {0, 1}}, {{1, 1}, {1, 1}}},
};

void addShape(Geometry& g, const std::vector<Corner>& shape, Area place, Area uv) {
    auto colour = Tint(g.colour).premultiplied();
    auto in = [](Area a, Vec2 p) { return Vec2(std::lerp(a.left, a.right, p.x), std::lerp(a.bottom, a.top, p.y)); };
    for (auto& corner : shape) g.vertices.push_back({Vec3(in(place, corner.place), 0), in(uv, corner.uv), colour});
}
}

void UIMeshSprite::fill(Geometry& g) {
    auto type = size_t(meshType);
    // As size_t a negative type becomes a huge number, so this one comparison catches both ends of
    // the range.
    if (!picture() || !texture() || type >= std::size(shapes)) return Sprite::fill(g);
    addShape(g, shapes[type], area(), drawingUv());
}
void UIRotSprite::fill(Geometry& g) {
    if (!picture() || !texture()) return Sprite::fill(g);
    static const std::vector<Corner> diamond{
        {{0.5f, 0}, {0.5f, 0}}, {{0, 0.5f}, {0, 0.5f}}, {{0.5f, 1}, {0.5f, 1}}, {{1, 0.5f}, {1, 0.5f}}};
    addShape(g, diamond, area(), drawingUv());
}

void UISpriteAltMat::SetMaterialKeepTexture(Ptr<Material> material) {
    exMaterial = material;
    if (exMaterial && texture()) exMaterial->mainTexture(texture());
}
}
