#pragma once
// A widget that draws a mesh of its size with a material of its own: for wipes, flashes, captured screens and whatever
// else a shader sweeps over a picture. Its texture is given, or fetched by name.
//
// A texture that is asked for is told to its caller once: when it is shown, or when another picture, or none, has taken
// its place. The one before stays until then.
#include "engine/view/renderer.h"
#include "game/figure/held_assets.h"
#include "game/figure/tween_renderer.h"

namespace game {
class ExUIMeshRenderer : public UITweenRenderer {
public:
    Ptr<MeshFilter> meshFilter; // both on the same object unless a layout names others
    Ptr<MeshRenderer> meshRenderer;
    Ptr<Texture> defaultTexture;
    Vec2 uvSize{1}, uvOffset{0}; // the part of the texture that is drawn
    bool isRescale = false;      // grows on screens that are narrower than the design, to reach all edges

    Material* material() const override;
    void material(Ptr<Material> material);

    void SetImage(Ptr<Texture> texture);
    void SetTexture(Ptr<Texture> texture); // without ending what is on its way
    void ClearImage();
    void SetAssetImage(const std::string& assetName, Callback callback = {});
    void SetAssetImage(const std::string& assetName, const std::string& label,
                       Callback callback); // no label: the first
    virtual void ReScale();                // to be called after a change of size
    void SetTweenColor(Colour c) override;
    void SetTweenVolume(float v) override;

    GameObject& build() override;
    void start() override;
    void destroyed() override { assets.release(); }
    COMPONENT(ExUIMeshRenderer)

protected:
    // The size to have on this screen. True when the widget didn't have it, or has no mesh yet.
    bool fitToScreen();
    void writeQuad(Mesh& mesh) const;

private:
    HeldAssets assets{*this, [this] { showAsset(); }};
    void showAsset();
    std::string assetLabel;
    bool isFirst = true;
    int32_t baseWidth = 0, baseHeight = 0;
};

// May draw any mesh, given in a space that reaches from 0 to 1 across the widget.
class ExUIUserMeshRenderer : public ExUIMeshRenderer {
public:
    void SetUserMesh(std::vector<Vec3> vertices, std::vector<Vec2> uvs, std::vector<int32_t> triangles);
    void ClearUserMesh();
    bool HaveUserMesh() const { return !baseVertexs.empty() && !baseUvs.empty() && !baseTriangles.empty(); }
    void ReScale() override;
    COMPONENT(ExUIUserMeshRenderer)

private:
    std::vector<Vec3> baseVertexs;
    std::vector<Vec2> baseUvs;
    std::vector<int32_t> baseTriangles;
    bool isChangeMesh = false;
};
}
