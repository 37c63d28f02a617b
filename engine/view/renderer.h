#pragma once
// What draws shapes instead of widgets: meshes, posed models, pictures in the world, lines, particles.
//
// A renderer below a panel is drawn with that panel, in front of the widget on its own object, or in front of all its
// widgets when there is none. Others are drawn by distance, before all panels. A sorting order counts before both, and
// a material's render queue, when it has one, puts the renderer behind the widget with that place in the picture.
#include "engine/view/geometry.h"
#include "engine/view/material.h"
#include "engine/view/mesh.h"
#include "engine/view/view_part.h"

namespace engine {
class Camera;

class Triangles { // in the world's space
public:
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    struct Part {
        size_t firstIndex;
        int32_t material;
    };
    std::vector<Part> parts;
    void begin(int32_t material) { parts.push_back({indices.size(), material}); } // what follows is drawn with it
    void quad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);
};

class Renderer : public Component {
public:
    static constexpr bool plainPart = true;
    static constexpr uint8_t viewPart = view_part::Renderer;

    // The materials that it shares with others, and its own copies, made at the first touch.
    Material* sharedMaterial(size_t i = 0) const { return i < shared_.size() ? shared_[i].get() : nullptr; }
    void sharedMaterial(Ptr<Material> material, size_t i = 0);
    std::vector<Ptr<Material>> sharedMaterials() const { return shared_; }
    void sharedMaterials(std::vector<Ptr<Material>> materials);
    Material* material(size_t i = 0);
    void material(Ptr<Material> material, size_t i = 0);
    std::vector<Ptr<Material>> materials();

    int32_t sortingOrder() const { return sortingOrder_; }
    void sortingOrder(int32_t n) { sortingOrder_ = n; }
    virtual Bounds localBounds() const { return {}; }
    Bounds bounds() const; // in the world

    std::vector<std::function<void(Camera&)>> beforeDraw; // each frame in which a camera sees it

    virtual void shape(Triangles& out, const Camera& camera) = 0;
    virtual Texture* standardTexture() const { return nullptr; } // for materials without one
    virtual bool isInFrontOfItsPanel() const { return false; }
    enum class Mask : uint8_t { None, Inside, Outside, Write };
    virtual Mask mask() const { return Mask::None; } // a material's "_StencilComp" says it too

    ~Renderer() override;
    void wake() override;
    COMPONENT(Renderer)

protected:
    int32_t sortingOrder_ = 0;
    Ptr<Material> material_; // what a layout gives: the first of the shared ones

private:
    std::vector<Ptr<Material>> shared_;
    std::vector<bool> isOwn_;
};

class MeshFilter : public Component { // holds the mesh that the renderer beside it draws
public:
    static constexpr bool plainPart = true;
    Mesh* sharedMesh() const { return mesh_; }
    void sharedMesh(Ptr<Mesh> mesh) {
        mesh_ = mesh;
        isOwn_ = false;
    }
    Mesh* mesh(); // its own copy, made at the first touch
    void mesh(Ptr<Mesh> mesh) {
        mesh_ = mesh;
        isOwn_ = true;
    }
    COMPONENT(MeshFilter)

private:
    Ptr<Mesh> mesh_;
    bool isOwn_ = false;
};

class MeshRenderer : public Renderer {
public:
    Bounds localBounds() const override;
    void shape(Triangles& out, const Camera& camera) override;
    COMPONENT(MeshRenderer)
};

class SkinnedMeshRenderer : public Renderer { // a mesh that follows its bones
public:
    Mesh* sharedMesh() const { return mesh_; }
    void sharedMesh(Ptr<Mesh> mesh) { mesh_ = mesh; }
    std::vector<Ptr<GameObject>> bones; // as many as the mesh has bind poses
    GameObject* rootBone() const { return rootBone_; }
    void rootBone(Ptr<GameObject> bone) { rootBone_ = bone; }
    Bounds localBounds() const override;
    void localBounds(Bounds own) { ownBounds_ = own; } // around the root bone
    void bake(Mesh& out) const;                        // the present pose, in the renderer's space
    void shape(Triangles& out, const Camera& camera) override;
    COMPONENT(SkinnedMeshRenderer)

private:
    std::vector<Vec3> pose() const; // in the world
    Ptr<Mesh> mesh_;
    Ptr<GameObject> rootBone_;
    Bounds ownBounds_;
};

class SpriteRenderer : public Renderer { // a texture, or a part of it, standing in the world
public:
    enum class Masking : int32_t { None, Inside, Outside };
    Texture* texture() const { return texture_; }
    void texture(Ptr<Texture> texture) { texture_ = texture; }
    void part(Vec2 uvOrigin, Vec2 uvSize) { // of the texture
        uvOrigin_ = uvOrigin;
        uvSize_ = uvSize;
    }
    float pixelsPerUnit() const { return pixelsPerUnit_; }
    void pixelsPerUnit(float n) { pixelsPerUnit_ = n; }
    Vec2 pivot() const { return pivot_; } // 0,0 is the lower left corner
    void pivot(Vec2 p) { pivot_ = p; }
    Colour colour() const { return colour_; }
    void colour(Colour c) { colour_ = c; }
    bool isFlippedX() const { return isFlippedX_; }
    void isFlippedX(bool on) { isFlippedX_ = on; }
    bool isFlippedY() const { return isFlippedY_; }
    void isFlippedY(bool on) { isFlippedY_ = on; }
    Masking masking() const { return masking_; } // by the masks in front of which it is drawn
    void masking(Masking m) { masking_ = m; }
    Mask mask() const override { return Mask(int32_t(masking_)); }

    Bounds localBounds() const override;
    Texture* standardTexture() const override { return texture_; }
    void shape(Triangles& out, const Camera& camera) override;
    COMPONENT(SpriteRenderer)

private:
    Ptr<Texture> texture_;
    Vec2 uvOrigin_{0}, uvSize_{1}, pivot_{0.5f};
    float pixelsPerUnit_ = 100;
    Colour colour_{1};
    bool isFlippedX_ = false, isFlippedY_ = false;
    Masking masking_ = Masking::None;
};

// Where its picture is not clear, what is drawn later with Masking::Inside shows; with Outside it doesn't.
class SpriteMask : public SpriteRenderer {
public:
    Mask mask() const override { return Mask::Write; }
    COMPONENT(SpriteMask)
};

class LineRenderer : public Renderer {
public:
    std::vector<Vec3> points;
    bool isInWorldSpace() const { return isInWorldSpace_; }
    void isInWorldSpace(bool on) { isInWorldSpace_ = on; }
    bool isLoop() const { return isLoop_; }
    void isLoop(bool on) { isLoop_ = on; }
    void width(float start, float end) {
        startWidth_ = start;
        endWidth_ = end;
    }
    void colour(Colour start, Colour end) {
        startColour_ = start;
        endColour_ = end;
    }
    Bounds localBounds() const override;
    void shape(Triangles& out, const Camera& camera) override;
    COMPONENT(LineRenderer)

private:
    float startWidth_ = 1, endWidth_ = 1;
    Colour startColour_{1}, endColour_{1};
    bool isInWorldSpace_ = true, isLoop_ = false;
};
}
