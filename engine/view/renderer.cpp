/*
 * Turns meshes, posed meshes, sprites and lines into coloured triangles in the world's space. A
 * shape opens a part of Triangles for a material and then adds vertices and indices to it, while
 * localBounds gives a box in the renderer's own space that Renderer::bounds carries into the
 * world. Renderer keeps its materials in slots, with a parallel list that tells which are its own
 * copies; a shared one is copied when material asks for it, so a change leaves its other users
 * alone.
 */
#include "engine/view/renderer.h"
#include "engine/view/affine.h"
#include "engine/view/camera.h"

namespace engine {
ASSET_TYPE(Mesh, Asset)
FIELDS(Renderer, material_, sortingOrder_)
FIELDS(MeshFilter, mesh_)
FIELDS(MeshRenderer)
FIELDS(SkinnedMeshRenderer, mesh_, rootBone_)
FIELDS(SpriteRenderer, texture_, pixelsPerUnit_, pivot_, colour_, isFlippedX_, isFlippedY_, masking_)
FIELDS(SpriteMask)
FIELDS(LineRenderer, startWidth_, endWidth_, startColour_, endColour_, isInWorldSpace_, isLoop_)

// ---- meshes
static const bool loadable = [] { // "Quad" is one unit wide and high
    Asset::loadWith(Mesh::type_,
                    [](std::string_view name) { return name == "Quad" ? Mesh::quad({1, 1}).get() : nullptr; });
    return true;
}();
Ptr<Mesh> Mesh::create(std::string name) {
    auto mesh = new Mesh;
    mesh->name(std::move(name));
    return mesh;
}
Ptr<Mesh> Mesh::copy(const Mesh& original) {
    auto mesh = create(original.name());
    mesh->vertices = original.vertices;
    mesh->uv = original.uv;
    mesh->colours = original.colours;
    mesh->weights = original.weights;
    mesh->bindPoses = original.bindPoses;
    mesh->parts = original.parts;
    return mesh;
}
Ptr<Mesh> Mesh::quad(Vec2 size, Vec2 uvOrigin, Vec2 uvSize) {
    auto mesh = create("Quad");
    // The corners go round from the lower left, centred on zero: with a size of 2 by 4 the second
    // is at (1, -2). The indices below rely on this order.
    for (auto corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
        mesh->vertices.push_back({(corner - 0.5f) * size, 0});
        mesh->uv.push_back(uvOrigin + corner * uvSize);
    }
    mesh->triangles() = {0, 1, 2, 0, 2, 3};
    return mesh;
}
void Mesh::clear() {
    vertices.clear();
    uv.clear();
    colours.clear();
    weights.clear();
    parts.assign(1, {});
}
Bounds Mesh::bounds() const {
    Bounds all;
    for (auto v : vertices) all.include(v);
    return all;
}

// ---- renderers
void Triangles::quad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    // The indices count from the vertices already there: after 4 others the two triangles are 4,
    // 5, 6 and 4, 6, 7.
    auto first = uint32_t(vertices.size());
    for (auto v : {&a, &b, &c, &d}) vertices.push_back(*v);
    for (uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
}

// Own copies go with the renderer; shared materials are left to their other users.
Renderer::~Renderer() {
    for (size_t i = 0; i < shared_.size(); ++i) {
        if (isOwn_[i] && shared_[i]) destroy(shared_[i]);
    }
}
void Renderer::wake() {
    // Materials set by code before this win over the one from the layout.
    if (shared_.empty() && material_) sharedMaterial(material_);
}
// Slots that are skipped over stay null. isOwn_ grows along, since both lists are read at the same
// index.
void Renderer::sharedMaterial(Ptr<Material> material, size_t i) {
    if (i >= shared_.size()) {
        shared_.resize(i + 1);
        isOwn_.resize(i + 1);
    }
    shared_[i] = material;
    isOwn_[i] = false;
}
void Renderer::sharedMaterials(std::vector<Ptr<Material>> materials) {
    shared_ = std::move(materials);
    isOwn_.assign(shared_.size(), false);
}
Material* Renderer::material(size_t i) {
    auto shared = sharedMaterial(i);
    // isOwn_ is read only once a material was found, which proves that i is within both lists.
    if (!shared || isOwn_[i]) return shared;
    shared_[i] = Material::copy(*shared);
    shared_[i]->name(shared->name() + " (Instance)");
    isOwn_[i] = true;
    return shared_[i];
}
void Renderer::material(Ptr<Material> material, size_t i) { sharedMaterial(material, i); }
std::vector<Ptr<Material>> Renderer::materials() {
    for (size_t i = 0; i < shared_.size(); ++i) material(i);
    return shared_;
}
Bounds Renderer::bounds() const {
    auto local = localBounds();
    Bounds world;
    if (local.isEmpty()) return world;
    auto place = Affine::of(gameObject());
    // The box may be turned in the world, so its eight corners are moved and boxed again. Each bit
    // picks an axis: corner 5, binary 101, is max x, min y, max z.
    for (int32_t corner = 0; corner < 8; ++corner) {
        world.include(place.point({corner & 1 ? local.max.x : local.min.x, corner & 2 ? local.max.y : local.min.y,
                                   corner & 4 ? local.max.z : local.min.z}));
    }
    return world;
}

// places holds the mesh's vertices, already moved into the world. A vertex without uv gets zero,
// one without a colour the default Tint. Part n is drawn with material n.
static void addMesh(Triangles& out, const Mesh& mesh, const std::vector<Vec3>& places) {
    auto first = uint32_t(out.vertices.size());
    for (size_t i = 0; i < places.size(); ++i) {
        auto colour = i < mesh.colours.size() ? Tint(mesh.colours[i]).premultiplied() : Tint();
        out.vertices.push_back({places[i], i < mesh.uv.size() ? mesh.uv[i] : Vec2(), colour});
    }
    for (size_t part = 0; part < mesh.parts.size(); ++part) {
        out.begin(int32_t(part));
        auto& triangles = mesh.parts[part];
        for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
            auto isThere = [&](size_t k) { return triangles[k] >= 0 && size_t(triangles[k]) < places.size(); };
            // A triangle that names a missing vertex is left out whole, so the indices stay in
            // threes.
            if (!isThere(i) || !isThere(i + 1) || !isThere(i + 2)) continue;
            for (size_t k = i; k < i + 3; ++k) out.indices.push_back(first + uint32_t(triangles[k]));
        }
    }
}
Mesh* MeshFilter::mesh() {
    if (!isOwn_) {
        // Without a mesh this makes an empty one, so the caller has something to fill.
        mesh_ = mesh_ ? Mesh::copy(*mesh_) : Mesh::create();
        isOwn_ = true;
    }
    return mesh_;
}
Bounds MeshRenderer::localBounds() const {
    auto filter = get<MeshFilter>();
    return filter && filter->sharedMesh() ? filter->sharedMesh()->bounds() : Bounds();
}
void MeshRenderer::shape(Triangles& out, const Camera&) {
    auto filter = get<MeshFilter>();
    auto mesh = filter ? filter->sharedMesh() : nullptr;
    if (!mesh) return;
    auto world = Affine::of(gameObject());
    // Kept between calls to spare the allocation; all mesh renderers share it, so two calls must
    // not overlap.
    static std::vector<Vec3> places;
    places.clear();
    for (auto v : mesh->vertices) places.push_back(world.point(v));
    addMesh(out, *mesh, places);
}

// ---- posed meshes
std::vector<Vec3> SkinnedMeshRenderer::pose() const {
    std::vector<Vec3> places;
    auto own = Affine::of(gameObject());
    places.reserve(mesh_->vertices.size());
    if (mesh_->weights.size() < mesh_->vertices.size() || bones.empty()) { // nothing to follow
        for (auto v : mesh_->vertices) places.push_back(own.point(v));
        return places;
    }
    std::vector<Affine> moves;
    for (size_t i = 0; i < bones.size(); ++i) {
        auto bone = bones[i] ? Affine::of(*bones[i]) : own;
        // An all-zero place sends every point to the world's origin, so triangles that hang on
        // this bone alone shrink to nothing.
        if (bones[i] && !bones[i]->isActive()) bone = {{}, {}, {}, {}}; // what hangs on it is not seen
        moves.push_back(i < mesh_->bindPoses.size() ? bone * Affine(mesh_->bindPoses[i]) : bone);
    }
    for (size_t i = 0; i < mesh_->vertices.size(); ++i) {
        auto& w = mesh_->weights[i];
        Vec3 place{};
        for (size_t k = 0; k < 4; ++k) {
            // A negative bone number turns huge as size_t and is skipped like one past the end.
            // Weights are used as they stand: 0.75 at x 4 and 0.25 at x 8 give 5, and a sum below
            // 1 draws the vertex towards the origin.
            if (w.weights[k] == 0 || size_t(w.bones[k]) >= moves.size()) continue;
            place += moves[size_t(w.bones[k])].point(mesh_->vertices[i]) * w.weights[k];
        }
        places.push_back(place);
    }
    return places;
}
Bounds SkinnedMeshRenderer::localBounds() const {
    if (!ownBounds_.isEmpty()) return ownBounds_;
    return mesh_ ? mesh_->bounds() : Bounds();
}
// pose answers in the world, so the places go back through the inverse. out must not be mesh_
// itself, which clear would empty before pose reads it.
void SkinnedMeshRenderer::bake(Mesh& out) const {
    out.clear();
    if (!mesh_) return;
    auto toOwn = Affine::of(gameObject()).inverse();
    for (auto place : pose()) out.vertices.push_back(toOwn.point(place));
    out.uv = mesh_->uv;
    out.colours = mesh_->colours;
    out.parts = mesh_->parts;
}
void SkinnedMeshRenderer::shape(Triangles& out, const Camera&) {
    if (mesh_) addMesh(out, *mesh_, pose());
}

// ---- pictures in the world
Bounds SpriteRenderer::localBounds() const {
    // A texture of 200 by 100 at 100 pixels per unit, with its pivot in the middle, spans (-1,
    // -0.5) to (1, 0.5).
    if (!texture_) return {};
    auto size = Vec2(texture_->width(), texture_->height()) * glm::abs(uvSize_) / std::max(pixelsPerUnit_, 0.001f);
    return {Vec3(-size * pivot_, 0), Vec3(size * (1.0f - pivot_), 0)};
}
void SpriteRenderer::shape(Triangles& out, const Camera&) {
    auto box = localBounds();
    if (box.isEmpty()) return;
    auto world = Affine::of(gameObject());
    Vec2 low = uvOrigin_, high = uvOrigin_ + uvSize_;
    // Flipping swaps the edges of the picture and not the corners, so the box and the corners'
    // order stay the same.
    if (isFlippedX_) std::swap(low.x, high.x);
    if (isFlippedY_) std::swap(low.y, high.y);
    auto c = Tint(colour_).premultiplied();
    out.begin(0);
    out.quad({world.flat(box.min.x, box.min.y), low, c}, {world.flat(box.max.x, box.min.y), {high.x, low.y}, c},
             {world.flat(box.max.x, box.max.y), high, c}, {world.flat(box.min.x, box.max.y), {low.x, high.y}, c});
}

// ---- lines: a ribbon that turns its face to the camera
Bounds LineRenderer::localBounds() const {
    Bounds all;
    // Renderer::bounds moves this box into the world, so points that are there already are taken
    // back first. The line's width isn't counted.
    auto inverse = isInWorldSpace_ ? Affine::of(gameObject()).inverse() : Affine();
    for (auto p : points) all.include(inverse.point(p));
    return all;
}
void LineRenderer::shape(Triangles& out, const Camera& camera) {
    if (points.size() < 2) return;
    auto world = isInWorldSpace_ ? Affine() : Affine::of(gameObject());
    std::vector<Vec3> line;
    for (auto p : points) line.push_back(world.point(p));
    if (isLoop_) line.push_back(line.front());
    auto eye = camera.gameObject().position(), ahead = camera.gameObject().rotation() * Vec3(0, 0, 1);
    out.begin(0);
    Vertex before[2];
    for (size_t i = 0; i < line.size(); ++i) {
        // The direction runs from the point before to the point after, so neighbouring pieces
        // share one edge at a bend; at both ends the point itself stands in for the missing
        // neighbour.
        auto along = line[std::min(i + 1, line.size() - 1)] - line[i ? i - 1 : 0];
        auto across = glm::cross(along, camera.isStraight() ? ahead : line[i] - eye);
        float length = glm::length(across), part = float(i) / float(line.size() - 1);
        // Half the width goes to each side: from 1 to 3 the middle point gets 2, so 1 on either
        // side. Where the line runs straight along the view, length is zero and so is the width.
        if (length > 0) across *= std::lerp(startWidth_, endWidth_, part) / 2 / length;
        auto c = Tint(glm::mix(startColour_, endColour_, part)).premultiplied();
        Vertex now[2] = {{line[i] - across, {part, 0}, c}, {line[i] + across, {part, 1}, c}};
        if (i) out.quad(before[0], now[0], now[1], before[1]);
        before[0] = now[0];
        before[1] = now[1];
    }
}
}
