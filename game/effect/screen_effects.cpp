/*
 * Plays effects on a captured picture, timed by the frame number that the caller sets. A start
 * only notes the length and enables the effect; the next render call takes the picture if needed,
 * fixes the first and last frame and draws by progress. The blur then keeps its still until it is
 * stopped, while the cross fade disables itself at the end.
 */
#include "game/effect/screen_effects.h"

namespace game {
FIELDS(ScreenEffect)
FIELDS(ScreenEffectBlur, curve, intensity, material)
FIELDS(ScreenEffectCrossFade, blurCurve, fadeCurve, intensity, blurMaterial, fadeMaterial)
CALLABLE(ScreenEffectBlur, StartBlur, StopBlur)
CALLABLE(ScreenEffectCrossFade, StartCrossFade)

static float along(const Curve& curve, float part) { return curve.isEmpty() ? part : curve.at(part); }
static Ptr<Material> own(const Ptr<Material>& given, const char* standard) { // what it changes is its own
    return given ? Material::copy(*given) : Material::create(Shader::find(standard));
}

// ---- what both share
ScreenEffect::~ScreenEffect() {
    RenderTexture::release(captureTexture);
    RenderTexture::release(blurTexture);
}
void ScreenEffect::begin(int32_t frames) {
    // -1 means that nothing is pending, so a negative length must become 0 and not be stored as it
    // is.
    durationFrame = std::max(frames, 0);
    isEnabled(true);
}
float ScreenEffect::progress(RenderTexture& source, bool captures) {
    for (auto texture : {&captureTexture, &blurTexture}) {
        if (!*texture) *texture = RenderTexture::temporary(source.width(), source.height(), false);
    }
    if (isPending()) {
        if (captures) graphics().copy(&source, captureTexture);
        // The frames count from the first render after the start, not from the start itself. Begun
        // at frame 100 with a length of 20, frame 110 gives 0.5.
        startFrame = nowFrame;
        endFrame = nowFrame + durationFrame;
        durationFrame = -1;
    }
    // This also keeps the division below from dividing by zero.
    if (endFrame <= startFrame) return 1; // one without a length has ended
    return std::clamp(float(nowFrame - startFrame) / float(endFrame - startFrame), 0.0f, 1.0f);
}

// ---- a blurred still
void ScreenEffectBlur::wake() {
    material = own(material, "Hidden/Blur");
    // If a start came before wake, the state is already set and the effect stays enabled.
    isEnabled(state != State::NONE);
}
void ScreenEffectBlur::StartBlur(int32_t frames) {
    state = State::START;
    begin(frames);
}
void ScreenEffectBlur::StopBlur(int32_t frames) {
    state = State::STOP;
    begin(frames);
}
void ScreenEffectBlur::render(RenderTexture& source, RenderTexture* destination) {
    // Stopping takes no new picture: it clears up the still that the start captured.
    float part = progress(source, state == State::START);
    if (state == State::START || state == State::STOP) {
        float strength = state == State::START ? part : 1 - part;
        material->number("_Intensity", intensity * along(curve, strength));
        // At zero strength the still is copied without the blur.
        strength > 0 ? blur(*captureTexture, *blurTexture, *material) : graphics().copy(captureTexture, blurTexture);
    }
    // In KEEP nothing is computed anew; the last blurred picture is shown again.
    graphics().copy(blurTexture, destination);
    if (part < 1) return;
    if (state == State::START) state = State::KEEP;
    if (state != State::STOP) return;
    state = State::NONE;
    isEnabled(false);
}

// ---- from the old picture to the new one
void ScreenEffectCrossFade::wake() {
    blurMaterial = own(blurMaterial, "Hidden/Blur");
    fadeMaterial = own(fadeMaterial, "Hidden/Fade");
    // A fade that was started before wake is still pending here and stays enabled.
    isEnabled(isPending());
}
void ScreenEffectCrossFade::StartCrossFade(int32_t frames) { begin(frames); }
void ScreenEffectCrossFade::render(RenderTexture& source, RenderTexture* destination) {
    float part = progress(source, true);
    blurMaterial->number("_Intensity", intensity * along(blurCurve, part));
    part > 0 ? blur(*captureTexture, *blurTexture, *blurMaterial) : graphics().copy(captureTexture, blurTexture);
    // Without a curve the value falls from 1 to 0 as the fade proceeds. The clamp holds back
    // curves that overshoot.
    fadeMaterial->number("_Alpha", std::clamp(fadeCurve.isEmpty() ? 1 - part : fadeCurve.at(part), 0.0f, 1.0f));
    fadeMaterial->texture("_BlurTex", blurTexture);
    graphics().copy(&source, destination, fadeMaterial);
    if (part >= 1) isEnabled(false);
}
}
