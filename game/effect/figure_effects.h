#pragma once
// Effects that sweep over one figure of a story: it appears, dissolves, is wiped away or flashes up.
//
//     auto object = ProgramEffectManager::CreateCharaEffect(anchor, "erasure", {}, 2, Colour(0), 0, false, false);
//     if (auto erasure = object ? object->get<CharaErasureEffectComponent>() : nullptr) erasure->ErasureStart(figure);
//
// The effect has the figure's shader until it ends, however it ends: then the figure has its own again, and is seen or
// not, as the effect's kind wants. A sub effect of the layout may go with the sweep; the end waits for it.
#include "game/effect/common_effect_component.h"
#include "game/effect/program_effect_manager.h"
#include "game/figure/ex_ui_mesh_renderer.h"
#include "game/figure/stand_figure_m.h"
#include "game/figure/story_image.h"

namespace game {
class FigureEffectComponent : public ProgramEffectComponent {
public:
    static constexpr bool plainPart = false;
    Ptr<GameObject> subEffectBase;
    std::string subEffectName; // without its "Talk/"; empty: none

    void SetTweenColor(Colour c) override;
    void SetTweenVolume(float v) override;
    void update() override;
    void destroyed() override;
    COMPONENT(FigureEffectComponent)

protected:
    static constexpr float Gradation = 0.2f, WholeSweep = 1.2039217f; // the soft edge; what a sweep needs to pass it
    struct Sweep {
        std::string shader;
        Colour filter;
        float from, to;
        bool isSeenAfter;
    };
    void take(UIStandFigureM& target, Sweep wanted); // and starts, unless it is to be skipped
    void addSubEffect();
    void EffectResume() override;
    virtual void OnEndEffect() { isWaitEndEffect = true; }
    virtual bool isBusy() const; // something besides the sweep still runs
    virtual void moveWithSweep(GameObject&) {}
    virtual bool isUpwards() const { return false; }
    std::string erasureShader() const;
    Ptr<UIStandFigureM> figure;
    Ptr<CommonEffectComponent> childEffect;
    float addVolume = Gradation; // where the sub effect stops following

private:
    Sweep sweep{};
    bool isWaitEndEffect = false;
};

// ---- from head to foot, or the other way round
class CharaErasureEffectComponent : public FigureEffectComponent {
public:
    Colour erasureColor{0};
    void ErasureStart(UIStandFigureM& target);
    COMPONENT(CharaErasureEffectComponent)

protected:
    void moveWithSweep(GameObject& effect) override;
};
class CharaErasureReverseEffectComponent : public CharaErasureEffectComponent {
    COMPONENT(CharaErasureReverseEffectComponent)
protected:
    bool isUpwards() const override { return true; }
};
class CharaAppearanceEffectComponent : public FigureEffectComponent {
public:
    Colour erasureColor{0};
    void AppearanceStart(UIStandFigureM& target);
    COMPONENT(CharaAppearanceEffectComponent)
};
class CharaAppearanceReverseEffectComponent : public CharaAppearanceEffectComponent {
    COMPONENT(CharaAppearanceReverseEffectComponent)
protected:
    bool isUpwards() const override { return true; }
};

// ---- through a pattern of the asset storage
class CharaWipeEffectComponent : public FigureEffectComponent {
public:
    Colour wipeColor{0};
    std::string wipeName = "circleOut";
    void WipeStart(UIStandFigureM& target);
    void destroyed() override;
    COMPONENT(CharaWipeEffectComponent)

protected:
    static constexpr float UsualTime = 5;
    virtual Sweep plan();
    virtual void showPattern(Ptr<Texture>) {}

private:
    HeldAssets wipeData{*this, [] {}};
};
class CharaWipeTimeEffectComponent : public CharaWipeEffectComponent { // as long and as far as it is told
    COMPONENT(CharaWipeTimeEffectComponent)
protected:
    Sweep plan() override;
};
class CharaWipeTimeReverseEffectComponent : public CharaWipeEffectComponent { // the same, and the figure comes
    COMPONENT(CharaWipeTimeReverseEffectComponent)
protected:
    Sweep plan() override;
};
class CharaFlashEffectComponent : public CharaWipeEffectComponent { // the story's screen stays white
public:
    Colour flashColor{1};
    Wired<ExUIMeshRenderer> backFlashMesh; // shines behind the figure
    CharaFlashEffectComponent() { wipeName = "circleIn"; }
    void FlashStart(UIStandFigureM& target);
    void SetTweenColor(Colour c) override;
    void SetTweenVolume(float v) override;
    COMPONENT(CharaFlashEffectComponent)

protected:
    Sweep plan() override;
    void showPattern(Ptr<Texture> pattern) override;
    void OnEndEffect() override;
    bool isBusy() const override;
};

// ---- a picture that is cut in, stays, and is cut out
class CharaCutEffectComponent : public ProgramEffectComponent {
public:
    void CutinStart(UIImageM& target, const std::string& wipeName, float mgd); // the width of its edge
    void CutoutStart(float time, bool isSkip);
    bool IsBusyCut() const { return isCutBusy; }
    void SetTweenColor(Colour c) override;
    void SetTweenVolume(float v) override;
    void destroyed() override;
    COMPONENT(CharaCutEffectComponent)

private:
    void EffectResume() override;
    TweenRenderVolume& sweepTo(float end, float time);
    Ptr<UIImageM> image;
    HeldAssets wipeData{*this, [] {}};
    float edge = 0;
    bool isCutBusy = false;
};
}
