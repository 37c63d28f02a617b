#pragma once
// Pictures of an atlas in other shapes than a plain rectangle, or drawn in another way.
#include "engine/view/sprite.h"

namespace game {
using namespace engine;

class UIMeshSprite : public Sprite {
public:
    enum class SpriteMeshType : int32_t {
        NormalRect,
        TopCutFace,         // without its upper corners
        ServantEquipRect,   // only its middle band, stretched over the whole
        ServantEquipBigRect // all of it, to the very edge
    };
    SpriteMeshType meshType = SpriteMeshType::TopCutFace;
    void Initialize() {} // its shapes need none
    void fill(Geometry& g) override;
    COMPONENT(UIMeshSprite)
};

// Cut to the diamond between the middles of its edges.
class UIRotSprite : public Sprite {
public:
    void fill(Geometry& g) override;
    COMPONENT(UIRotSprite)
};

// Drawn with a material of its own, which shows the atlas' picture.
class UISpriteAltMat : public Sprite {
public:
    Material* material() const override { return exMaterial; }
    void SetMaterialKeepTexture(Ptr<Material> material);
    void ResetMaterial() { exMaterial = nullptr; }
    COMPONENT(UISpriteAltMat)

private:
    Ptr<Material> exMaterial;
};
}
