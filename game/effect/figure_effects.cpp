/*
 * Sweeps a volume across a story figure or picture, whose shader turns it into dissolving,
 * appearing or a wipe. A start method takes the target and sets the shader, then loads what is
 * needed and reports started(); EffectResume() runs the tween. For figures, the tween's end only
 * sets a flag, and update() stops the effect once sub effects and fades are done. destroyed()
 * gives the target its own shader back and settles whether it is seen.
 */
#include "game/effect/figure_effects.h"
#include "game/effect/common_effect_manager.h"
#include "game/story/script_manager.h"

namespace game {
FIELDS(FigureEffectComponent, subEffectBase, subEffectName)
FIELDS(CharaErasureEffectComponent, erasureColor)
FIELDS(CharaErasureReverseEffectComponent)
FIELDS(CharaAppearanceEffectComponent, erasureColor)
FIELDS(CharaAppearanceReverseEffectComponent)
FIELDS(CharaWipeEffectComponent, wipeColor, wipeName)
FIELDS(CharaWipeTimeEffectComponent)
FIELDS(CharaWipeTimeReverseEffectComponent)
FIELDS(CharaFlashEffectComponent, flashColor, backFlashMesh)
FIELDS(CharaCutEffectComponent)

// ---- what all do with their figure
void FigureEffectComponent::take(UIStandFigureM& target, Sweep wanted) {
    // Figure and sweep are stored before the test for skipping, because destroyed() needs both to
    // leave the figure as a finished effect would.
    figure = &target;
    sweep = std::move(wanted);
    if (isSkip) return Stop();
    // A figure that is to appear is made opaque first; from here on the sweep alone hides it.
    if (sweep.isSeenAfter) figure->SetAlpha(1);
    figure->SetSharder(sweep.shader, sweep.filter);
    figure->SetGradation(Gradation);
    SetTweenVolume(sweep.from);
}
// started() is called either way: at once without a sub effect, otherwise when that has been
// created, so that both begin together.
void FigureEffectComponent::addSubEffect() {
    if (!subEffectBase || subEffectName.empty()) return started();
    CommonEffectManager::Create(subEffectBase, "Talk/" + subEffectName, {}, whileAlive([this](auto effect) {
                                    childEffect = effect;
                                    started();
                                }));
}
void FigureEffectComponent::EffectResume() {
    // The volume is already set, but the sub effect came after take() and is put in its place only
    // by this call.
    SetTweenVolume(volume);
    auto& tween = TweenRenderVolume::Begin(gameObject(), duration, sweep.to);
    tween.ease = Ease::InSine;
    tween.onFinished.set(whileAlive([this] { OnEndEffect(); }));
}
void FigureEffectComponent::SetTweenColor(Colour c) {
    ProgramEffectComponent::SetTweenColor(c);
    if (figure) figure->SetTweenColor(c);
}
void FigureEffectComponent::SetTweenVolume(float v) {
    volume = v;
    if (figure) figure->SetVolume(v);
    if (!childEffect) return;
    // The sub effect follows while the volume is above addVolume, then it is stopped and
    // forgotten, so this happens once. Dissolving goes from 1.2039 to 0 and loses it at 0.2.
    // Appearing starts at 0.2 with a limit of 1.2039, so the first call after its creation ends
    // it.
    if (volume > addVolume) return moveWithSweep(childEffect->gameObject());
    childEffect->Stop(true);
    childEffect = nullptr;
}
bool FigureEffectComponent::isBusy() const { return CommonEffectManager::IsBusy(subEffectBase); }
void FigureEffectComponent::update() {
    ProgramEffectComponent::update();
    // After the sweep, the sub effects are told to stop in each frame until nothing is busy; only
    // then does the effect itself end.
    if (!isWaitEndEffect) return;
    CommonEffectManager::Stop(subEffectBase);
    if (!isBusy()) Stop();
}
void FigureEffectComponent::destroyed() {
    ProgramEffectComponent::destroyed();
    // Emptying the pointer first means that a second call finds nothing to restore.
    auto target = std::exchange(figure, {});
    if (!target) return;
    target->RecoverSharder();
    // The flag becomes the alpha: 1 for a figure that has come, 0 for one that has gone.
    target->SetAlpha(sweep.isSeenAfter);
}
std::string FigureEffectComponent::erasureShader() const {
    return std::string("Custom/Sprite-ScriptActionFigureErasure") + (isUpwards() ? "Reverse" : "");
}

// ---- dissolving and appearing
static constexpr float UsualErasureTime = 2;

void CharaErasureEffectComponent::ErasureStart(UIStandFigureM& target) {
    // Written this way round, the test catches zero, negative numbers and NaN alike.
    if (!(duration > 0)) duration = UsualErasureTime;
    take(target, {erasureShader(), erasureColor, WholeSweep, 0, false});
    if (subEffectBase && gameObject().parent()) { // the sub effect begins where the figure does
        auto layer = gameObject().parent()->localPosition();
        subEffectBase->localPosition({-layer.x, -layer.y, 0});
    }
    if (!isSkip) addSubEffect();
}
void CharaErasureEffectComponent::moveWithSweep(GameObject& effect) {
    // What is left of the way runs from about 1 to 0. Downwards, y goes from about 0 to minus the
    // body's height, upwards the other way. With a height of 600 and a volume of 0.7, 0.5 is left
    // and both give -300.
    float left = volume - addVolume;
    effect.localPosition({0, (isUpwards() ? -left : left - 1) * figure->GetBodySize().y, 0});
}
void CharaAppearanceEffectComponent::AppearanceStart(UIStandFigureM& target) {
    if (!(duration > 0)) duration = UsualErasureTime;
    addVolume = WholeSweep; // the sub effect announces the figure, and goes when it comes
    take(target, {erasureShader(), erasureColor, Gradation, 1, true});
    if (!isSkip) addSubEffect();
}

// ---- wipes
void CharaWipeEffectComponent::WipeStart(UIStandFigureM& target) {
    auto wanted = plan();
    // Skipping needs no pattern, so nothing is loaded; take() stores the figure and stops.
    if (isSkip) return take(target, wanted);
    // The figure may be destroyed while the pattern loads, so it is held by a Ptr and tested
    // again.
    auto whenLoaded = whileAlive([this, target = Ptr(&target), wanted] {
        if (!target) return Stop();
        take(*target, wanted);
        auto pattern = wipeData.entry() ? wipeData.entry()->GetObject<Texture>() : nullptr;
        target->SetWipeTexture(pattern);
        showPattern(pattern);
        // take() has set the volume before showPattern() gave a flash its material, so it is
        // passed on once more.
        SetTweenVolume(volume);
        addSubEffect();
    });
    wipeData.loadOrTell({"Wipe/" + wipeName}, whenLoaded);
}
auto CharaWipeEffectComponent::plan() -> Sweep {
    // The plain wipe overrides the duration it was given; the two timed kinds below keep theirs.
    duration = UsualTime;
    return {"Custom/Sprite-ScriptActionFigureWipe", wipeColor, WholeSweep, 0, false};
}
auto CharaWipeTimeEffectComponent::plan() -> Sweep {
    // effectRange shortens the sweep at its full end: with 0.25 it starts at about 0.954 instead
    // of 1.204. The reverse kind stops there instead.
    return {"Custom/Sprite-ScriptActionFigureWipe", wipeColor, WholeSweep - effectRange, 0, false};
}
auto CharaWipeTimeReverseEffectComponent::plan() -> Sweep {
    return {"Custom/Sprite-ScriptActionFigureWipe", wipeColor, 0, WholeSweep - effectRange, true};
}
void CharaWipeEffectComponent::destroyed() {
    // The figure gives up the wipe shader before the pattern it draws with is released.
    FigureEffectComponent::destroyed();
    wipeData.release();
}

// ---- the flash, which ends in a white screen
void CharaFlashEffectComponent::FlashStart(UIStandFigureM& target) {
    // A skipped flash must still leave the screen white, so the fade is made here with time 0,
    // before WipeStart() ends the effect.
    if (isSkip) ScriptManager::Fade("white", false, 0);
    WipeStart(target);
}
auto CharaFlashEffectComponent::plan() -> Sweep {
    duration = UsualTime;
    return {"Custom/Sprite-ScriptActionFigureFlash", flashColor, WholeSweep, 0, false};
}
void CharaFlashEffectComponent::showPattern(Ptr<Texture> pattern) {
    backFlashMesh->material(Material::create(Shader::find("Custom/BackFlashSheder")));
    backFlashMesh->SetImage(pattern);
    backFlashMesh->SetTweenColor(flashColor);
    backFlashMesh->material()->number("_Gradation", Gradation);
}
void CharaFlashEffectComponent::SetTweenColor(Colour c) {
    FigureEffectComponent::SetTweenColor(c);
    backFlashMesh->SetTweenColor(c);
}
void CharaFlashEffectComponent::SetTweenVolume(float v) {
    FigureEffectComponent::SetTweenVolume(v);
    backFlashMesh->SetTweenVolume(v);
}
void CharaFlashEffectComponent::OnEndEffect() {
    // The fade starts before the end is flagged, so isBusy() already sees it and the effect waits
    // until the screen is white.
    ScriptManager::Fade("white", false, 1);
    FigureEffectComponent::OnEndEffect();
}
bool CharaFlashEffectComponent::isBusy() const {
    return FigureEffectComponent::isBusy() || ScriptManager::IsBusyFade();
}

// ---- cut-ins
void CharaCutEffectComponent::CutinStart(UIImageM& target, const std::string& wipeName, float mgd) {
    image = &target;
    // A negative width counts as no edge.
    edge = std::max(mgd, 0.0f);
    // Busy covers loading and each sweep. It is cleared before started(), since EffectResume()
    // sets it again if there is a sweep to run.
    isCutBusy = true;
    wipeData.loadOrTell({"Wipe/" + wipeName}, whileAlive([this] {
                            isCutBusy = false;
                            started();
                        }));
}
TweenRenderVolume& CharaCutEffectComponent::sweepTo(float end, float time) {
    isCutBusy = true;
    auto& tween = TweenRenderVolume::Begin(gameObject(), time, end);
    tween.ease = Ease::InSine;
    return tween;
}
void CharaCutEffectComponent::EffectResume() {
    if (!image) return Stop();
    // The sign of the duration matters: -2 sweeps for two seconds as 2 does, but leaves the
    // picture's alpha as it was.
    if (duration > 0) image->SetAlpha(1);
    image->SetSharder("Custom/Sprite-ScriptActionFigureCut", Colour(1));
    if (wipeData.entry()) image->SetWipeTexture(wipeData.entry()->GetObject<Texture>());
    image->SetGradation(edge);
    // The sweep has to pass the soft edge too: an edge of 0.2 gives about 1.2039, the same as
    // WholeSweep; without an edge it ends just above 1.
    float whole = edge + 256.0f / 255, time = isSkip ? 0 : std::abs(duration);
    if (time <= 0) return SetTweenVolume(whole);
    SetTweenVolume(0);
    sweepTo(whole, time).onFinished.set(whileAlive([this] { isCutBusy = false; }));
}
void CharaCutEffectComponent::CutoutStart(float time, bool isSkipped) {
    if (time <= 0 || isSkipped) return Stop();
    // Runs back from the present volume to 0, and the effect ends with it.
    sweepTo(0, time).onFinished.set(whileAlive([this] { Stop(); }));
}
void CharaCutEffectComponent::SetTweenColor(Colour c) {
    ProgramEffectComponent::SetTweenColor(c);
    if (image) image->SetTweenColor(c);
}
void CharaCutEffectComponent::SetTweenVolume(float v) {
    volume = v;
    if (image) image->SetVolume(v);
}
void CharaCutEffectComponent::destroyed() {
    ProgramEffectComponent::destroyed();
    wipeData.release();
    auto target = std::exchange(image, {});
    if (!target) return;
    target->RecoverSharder();
    // However the effect ends, the picture is left unseen, also when no cut-out was asked for.
    target->SetAlpha(0);
}
}
