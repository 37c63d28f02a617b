/*
 * Runs two effects: a flash that sweeps through a pattern, and a picture whose two halves slide
 * apart. Both prepare their meshes first and move only in EffectResume. The flash loads its
 * pattern, sweeps its volume to 0 and begins a white fade, and update stops it when that fade is
 * done.
 */
#include "game/story/screen_effects.h"
#include "game/story/script_manager.h"

namespace game {
FIELDS(FlashEffectComponent, flashColor, wipeName, backFlashMesh)
FIELDS(CuttingEffectComponent, leftMeshRenderer, rightMeshRenderer)

void FlashEffectComponent::FlashStart() {
    duration = SweepTime;
    // A skipped flash loads nothing: its white fade takes no time and the effect stops at once.
    if (isSkip) {
        ScriptManager::Fade("white", false, 0);
        return Stop();
    }
    wipeData.loadOrTell({"Wipe/" + wipeName}, whileAlive([this] { EndLoadWipe(); }));
}
void FlashEffectComponent::EndLoadWipe() {
    // The sweep is left out then, but the closing fade still leads to Stop.
    if (!wipeData.entry()) return OnEndEffect(); // there is no such pattern
    backFlashMesh->material(Material::create(Shader::find("Custom/BackFlashSheder")));
    backFlashMesh->SetImage(wipeData.entry()->GetObject<Texture>());
    backFlashMesh->SetTweenColor(flashColor);
    backFlashMesh->material()->number("_Gradation", Gradation);
    SetTweenVolume(WholeSweep); // nothing is white yet, also while it is paused
    started();
}
void FlashEffectComponent::EffectResume() {
    auto& sweep = TweenRenderVolume::Begin(gameObject(), duration, 0);
    sweep.ease = Ease::InSine;
    sweep.onFinished.set(whileAlive([this] { OnEndEffect(); }));
}
void FlashEffectComponent::OnEndEffect() {
    ScriptManager::Fade("white", false, FadeTime);
    // Set only now, so that update does not stop the effect while the sweep runs and no fade is
    // busy.
    isWaitEndEffect = true;
}
void FlashEffectComponent::SetTweenColor(Colour c) {
    ProgramEffectComponent::SetTweenColor(c);
    backFlashMesh->SetTweenColor(c);
}
void FlashEffectComponent::SetTweenVolume(float v) {
    volume = v;
    backFlashMesh->SetTweenVolume(v);
}
void FlashEffectComponent::update() {
    ProgramEffectComponent::update();
    if (isWaitEndEffect && !ScriptManager::IsBusyFade()) Stop();
}
void FlashEffectComponent::destroyed() {
    ProgramEffectComponent::destroyed();
    wipeData.release();
}

void CuttingEffectComponent::CuttingStart(Ptr<Texture> texture) {
    if (duration <= 0) duration = UsualTime;
    if (isSkip) return Stop();
    for (auto half : {leftMeshRenderer.get(), rightMeshRenderer.get()}) {
        half->SetImage(texture);
        half->SetTweenColor(Colour(1));
    }
    started();
}
void CuttingEffectComponent::EffectResume() {
    auto slide = [this](GameObject& half, float way) -> PositionTween& {
        // The goal counts from where the half stands now, HalfWidth to the right or to the left.
        auto& tween = PositionTween::begin(half, duration, half.localPosition() + Vec3(way, 0, 0));
        tween.ease = Ease::InSine;
        return tween;
    };
    slide(rightMeshRenderer->gameObject(), HalfWidth);
    // One half is enough to report the end, as both take the same duration.
    slide(leftMeshRenderer->gameObject(), -HalfWidth).onFinished.set(whileAlive([this] { OnEndEffect(); }));
}
}
