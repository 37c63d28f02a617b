#pragma once
// Carries numbers from a component's fields into the material of the renderer beside it, each frame: clips change the
// fields, and so what a shader draws.
#include "engine/view/material.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class ShaderParamAnimation : public BaseMonoBehaviour { // properties of any shader, named by the layout
public:
    enum class FloatCountType : int32_t { Float_0, Float_1, Float_2, Float_3, Float_4 };
    enum class VectorCountType : int32_t { Vector_0, Vector_1, Vector_2, Vector_3, Vector_4 };
    FloatCountType FloatType = FloatCountType::Float_0; // how many of A to D count
    VectorCountType VectorType = VectorCountType::Vector_0;
    std::string FloatNameA = "_oneValue", FloatNameB = "_twoValue0", FloatNameC = "_twoValue1",
                FloatNameD = "_threeValue0";
    float FloatValueA = 0, FloatValueB = 0, FloatValueC = 0, FloatValueD = 0;
    std::string Vector2NameA = "_MainTex", Vector2NameB = "_SubTex", Vector2NameC = "_ThreeTex",
                Vector2NameD = "_FourTex";                                   // textures
    Vec2 Vector2ValueA{}, Vector2ValueB{}, Vector2ValueC{}, Vector2ValueD{}; // their offsets

    void SetupMaterial(); // takes the renderer's own material and the names as they are now
    void UpdateMaterial();
    void start() override { SetupMaterial(); }
    void update() override { UpdateMaterial(); }
    COMPONENT(ShaderParamAnimation)

private:
    Ptr<Material> material;
    std::vector<Property> floats_, textures_;
};

class ShaderCutoutDisplayProgress : public BaseMonoBehaviour { // uncovers a picture from one of its edges
public:
    enum class DisplayStartPosition : int32_t { Left, Top, Right, Bottom };
    DisplayStartPosition startPos = DisplayStartPosition::Top;
    float transmissionRatioRange = 0.5f; // width of the soft edge, as a part of the picture
    bool isSharedMaterial = false;       // changes the picture of all who share the material
    float displayProgress = 0;           // 0 to 1
    Colour multiplySyntheticColor{1};

    void wake() override;
    void update() override;
    COMPONENT(ShaderCutoutDisplayProgress)

private:
    Ptr<Material> shaderMaterial;
};
}
