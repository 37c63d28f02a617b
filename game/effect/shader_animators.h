#pragma once
// Bring numbers that clips change to the material, mesh or shader beside them, in every frame.
//
// Each of the first four gives the material the keyword and the value of its name; picture.frag says what they do.
#include "engine/view/particles.h"
#include "engine/view/renderer.h"

namespace game {
using namespace engine;

class MaterialAnimator : public Component { // on the renderer's own material, from the start on
public:
    void start() override;
    void update() override;
    COMPONENT(MaterialAnimator)

protected:
    virtual void begin(Material&) {}
    virtual void write(Material& material) = 0;

private:
    Ptr<Renderer> _renderer;
};

class VDR_color0anim : public MaterialAnimator { // a colour
public:
    Colour customColor{1};
    COMPONENT(VDR_color0anim)

protected:
    void begin(Material& material) override;
    void write(Material& material) override;
};
class VDR_param1anim : public MaterialAnimator { // how far round the picture is seen
public:
    float one_value = 0;
    COMPONENT(VDR_param1anim)

protected:
    void begin(Material& material) override;
    void write(Material& material) override;
};
class VDR_param2anim : public MaterialAnimator { // between which distances from the middle
public:
    Vec2 two_value{};
    COMPONENT(VDR_param2anim)

protected:
    void begin(Material& material) override;
    void write(Material& material) override;
};
class VDR_param3anim : public MaterialAnimator { // how far it drifts, and fades
public:
    Vec3 three_value{};
    COMPONENT(VDR_param3anim)

protected:
    void begin(Material& material) override;
    void write(Material& material) override;
};

// The place of a picture on its surface: "0" of the main texture, "1" of the second.
class VDR_uv0anim : public MaterialAnimator {
public:
    Vec2 m_Offset{};
    COMPONENT(VDR_uv0anim)

protected:
    void write(Material& material) override;
};
class VDR_uv1anim : public MaterialAnimator {
public:
    Vec2 m_Offset{};
    COMPONENT(VDR_uv1anim)

protected:
    void write(Material& material) override;
};
class VDRUv0Anim : public Component {
public:
    Vec2 m_Offset{};
    bool isShared = false; // moves it on everything with that material
    void update() override;
    COMPONENT(VDRUv0Anim)
};
class VDRUv1Anim : public Component {
public:
    Vec2 m_Offset{};
    bool isShared = false;
    void update() override;
    COMPONENT(VDRUv1Anim)
};
class UVScroll : public Component {
public:
    Vec2 m_Offset{};
    void update() override;
    COMPONENT(UVScroll)
};

class VDRStandFigureMColor : public Component { // one colour for several, when it changes
public:
    Colour color{1};
    WiredList<MeshRenderer> renderers{0};
    void start() override { backupColor = color; }
    void update() override;
    COMPONENT(VDRStandFigureMColor)

private:
    Colour backupColor{1, 0, 0, 1};
};

class VDREffectSheetAnimation : public Component { // pictures of one texture, row by row from its upper left corner
public:
    int32_t uvAnimationTileX = 2, uvAnimationTileY = 4;
    float framesPerSecond = 10;
    void update() override;
    COMPONENT(VDREffectSheetAnimation)
};

class changeVColor : public Component { // every corner of the mesh
public:
    Colour color{0};
    void lateUpdate() override;
    COMPONENT(changeVColor)
};

class FadeOutScript : public Component { // by so much in each frame
public:
    Colour alpha{0, 0, 0, 0.01f};
    void update() override;
    COMPONENT(FadeOutScript)
};

// Particles of a shader that has a form "(Custom)" are drawn with it, and told where they are and who looks.
class EffectRenderBehaviour : public Component {
public:
    void wake() override;
    COMPONENT(EffectRenderBehaviour)

private:
    static bool _isCustomShader(const Shader* shader);
    static Ptr<Shader> _getCustomShader(const Shader* shader);
    bool mbCustomShader = false;
};
class EffectSystemBehaviour : public Component { // gives each shown particle system below it one of those
public:
    void wake() override;
    COMPONENT(EffectSystemBehaviour)
};
}
