#pragma once
// Triangles with places in a texture and colours, made by code or read from a model.
#include "engine/core/asset.h"
#include "engine/view/bounds.h"

namespace engine {
struct BoneWeights {
    std::array<int32_t, 4> bones{};
    std::array<float, 4> weights{1, 0, 0, 0};
};

class Mesh : public Asset {
public:
    static Ptr<Mesh> create(std::string name = {});
    static Ptr<Mesh> copy(const Mesh& original);
    static Ptr<Mesh> quad(Vec2 size, Vec2 uvOrigin = {0, 0}, Vec2 uvSize = {1, 1}); // around the origin

    // Lists of other lengths than the vertices' are read as far as they go: places 0, colours white.
    std::vector<Vec3> vertices;
    std::vector<Vec2> uv;
    std::vector<Colour> colours;
    std::vector<BoneWeights> weights;
    std::vector<Matrix> bindPoses;
    std::vector<std::vector<int32_t>> parts{1}; // triangles, three vertices each; one list for each material
    std::vector<int32_t>& triangles() { return parts[0]; }
    void clear();
    Bounds bounds() const;

    ASSET(Mesh)

private:
    Mesh() = default;
};
}
