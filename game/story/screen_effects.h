#pragma once
// Effects over the whole stage of a story.
#include "game/effect/program_effect_manager.h"
#include "game/figure/ex_ui_mesh_renderer.h"

namespace game {
// A patterned light sweeps over the screen, which stays white.
class FlashEffectComponent : public ProgramEffectComponent {
public:
    Colour flashColor{0};
    std::string wipeName = "circleIn"; // of the pattern
    Wired<ExUIMeshRenderer> backFlashMesh;

    void FlashStart();
    void EndLoadWipe();
    void OnEndEffect();
    void SetTweenColor(Colour c) override;
    void SetTweenVolume(float v) override;
    void update() override;
    void destroyed() override;
    COMPONENT(FlashEffectComponent)

private:
    static constexpr float SweepTime = 5, FadeTime = 1, Gradation = 0.2f, WholeSweep = 1.2039217f;
    void EffectResume() override;
    bool isWaitEndEffect = false; // until the screen is white
    HeldAssets wipeData{*this, [] {}};
};

// A still of the stage parts in the middle.
class CuttingEffectComponent : public ProgramEffectComponent {
public:
    Wired<ExUIMeshRenderer> leftMeshRenderer, rightMeshRenderer;
    void CuttingStart(Ptr<Texture> texture);
    void OnEndEffect() { Stop(); }
    COMPONENT(CuttingEffectComponent)

private:
    static constexpr float HalfWidth = 512, UsualTime = 0.5f;
    void EffectResume() override;
};
}
