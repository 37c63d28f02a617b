#include "game/story/screen_effects.h"
#include "game/assets/asset_manager.h"
#include "game/story/script_manager.h"

namespace game {
FIELDS(FlashEffectComponent, flashColor, wipeName, backFlashMesh)
FIELDS(CuttingEffectComponent, leftMeshRenderer, rightMeshRenderer)

static void whiten(float seconds) {
    if (auto story = ScriptManager::Instance()) story->StartFade("white", false, seconds);
}

void FlashEffectComponent::FlashStart() {
    duration = SweepTime;
    if (isSkip) {
        whiten(0);
        return Stop();
    }
    auto whenLoaded = whileAlive([this](const Ref<AssetData>& data) { EndLoadWipe(data); });
    if (!AssetManager::loadAssetStorage("Wipe/" + wipeName, whenLoaded)) OnEndEffect(); // there is no such pattern
}
void FlashEffectComponent::EndLoadWipe(const Ref<AssetData>& data) {
    if (wipeData) AssetManager::releaseAsset(wipeData);
    wipeData = data;
    backFlashMesh->material(Material::create(Shader::find("Custom/BackFlashSheder")));
    backFlashMesh->SetImage(data ? data->GetObject<Texture>() : nullptr);
    backFlashMesh->SetTweenColor(flashColor);
    backFlashMesh->material()->number("_Gradation", Gradation);
    started();
}
void FlashEffectComponent::EffectResume() {
    SetTweenVolume(WholeSweep);
    auto& sweep = TweenRenderVolume::Begin(gameObject(), duration, 0);
    sweep.ease = Ease::InSine;
    sweep.onFinished.set(whileAlive([this] { OnEndEffect(); }));
}
void FlashEffectComponent::OnEndEffect() {
    whiten(FadeTime);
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
    auto story = ScriptManager::Instance();
    if (isWaitEndEffect && !(story && story->isExecuteFade)) Stop();
}
void FlashEffectComponent::destroyed() {
    ProgramEffectComponent::destroyed();
    if (auto held = std::exchange(wipeData, nullptr)) AssetManager::releaseAsset(held);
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
        auto& tween = PositionTween::begin(half, duration, half.localPosition() + Vec3(way, 0, 0));
        tween.ease = Ease::InSine;
        return tween;
    };
    slide(rightMeshRenderer->gameObject(), HalfWidth);
    slide(leftMeshRenderer->gameObject(), -HalfWidth).onFinished.set(whileAlive([this] { OnEndEffect(); }));
}
}
