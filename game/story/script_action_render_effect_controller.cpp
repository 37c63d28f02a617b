/*
 * Moves the numbers of a material from their present values to wanted ones within some seconds.
 * The methods that start or stop an effect read the present values as the source, and fade packs
 * source and target into a function of a rate. Start stores that function with its time. Update
 * has to be called with the time that has passed and hands the rate on through Reflection, until
 * OnStop writes the end and calls back if a stop was asked for. There is one timer and one stored
 * function, so a new effect replaces the running one.
 */
#include "game/story/script_action_render_effect_controller.h"
#include <cmath>

namespace game {
static float between(float from, float to, float rate) { return from + (to - from) * rate; }

// ---- a material's values
float EffectParamBase::GetFloatProperty(const Material& material, const char* key) {
    if (material.has(key)) return material.number(key);
    // Compared as a string_view, since == on two char pointers would compare addresses. A missing
    // centre counts as 0.5, the middle; anything else missing counts as 0.
    std::string_view name = key;
    return name == "_CenterX" || name == "_CenterY" ? 0.5f : 0;
}
void EffectParamBase::SetFloatProperty(Material& material, const char* key, float value) {
    if (material.has(key)) material.number(key, value);
}
std::string EffectParamBase::GetSampleRangeKeyword(int32_t range) { return "SAMPLERANGE_" + std::to_string(range); }
int32_t EffectParamBase::GetSampleRange(const Material& material) {
    // The lowest range that is switched on wins.
    for (int32_t range = 1; range <= SampleRangeMax; ++range) {
        if (material.hasKeyword(GetSampleRangeKeyword(range))) return range;
    }
    return 1;
}
void EffectParamBase::SetSampleRange(Material& material, int32_t wanted) {
    // Switches the other ranges off too, so at most one stays on. A range outside 1 to 4 switches
    // off all of them, and GetSampleRange then answers 1.
    for (int32_t range = 1; range <= SampleRangeMax; ++range)
        material.keyword(GetSampleRangeKeyword(range), range == wanted);
}

DistortionParam DistortionParam::CreateMaterialValue(const Material& material) {
    auto value = [&](const char* key) { return GetFloatProperty(material, key); };
    // The first {} is for the base, which counts as a member in this kind of initialisation.
    return {{}, value("_CenterX"), value("_CenterY"), value("_Strength"), value("_Range"), value("_Coefficient")};
}
DistortionParam DistortionParam::CreateStopMaterial(const Material& material) {
    auto still = CreateMaterialValue(material);
    // Centre and coefficient stay, so the distortion dies down where it is instead of wandering
    // off.
    still.strength = still.range = 0;
    return still;
}
void DistortionParam::ReflectionMaterial(Material& material, const DistortionParam& src, const DistortionParam& dest,
                                         float rate) {
    // Rate 0 gives src and rate 1 gives dest: a strength going from 0 to 0.8 is 0.2 at rate 0.25.
    SetFloatProperty(material, "_CenterX", between(src.centerX, dest.centerX, rate));
    SetFloatProperty(material, "_CenterY", between(src.centerY, dest.centerY, rate));
    SetFloatProperty(material, "_Strength", between(src.strength, dest.strength, rate));
    SetFloatProperty(material, "_Range", between(src.range, dest.range, rate));
    SetFloatProperty(material, "_Coefficient", between(src.coefficient, dest.coefficient, rate));
}

// How much a place counts at the squared distance; without any spread only the middle does.
static float weight(float squaredDistance, float sigma) {
    // Kept apart because the formula below would divide by zero.
    if (sigma == 0) return squaredDistance == 0 ? 1 : 0;
    // The bell curve without its constant factor, as the callers divide by the sum anyway. With
    // sigma 1 a squared distance of 1 weighs 0.607.
    return std::exp(-squaredDistance / (2 * sigma * sigma));
}
static bool isBlurred(int32_t sampleRange) {
    return sampleRange >= 1 && sampleRange <= EffectParamBase::SampleRangeMax;
}

GaussianBlurParam GaussianBlurParam::CreateByMaterialValue(const Material& material) {
    return {{}, GetSampleRange(material), GetFloatProperty(material, "_Sigma")};
}
GaussianBlurParam GaussianBlurParam::CreateStopByMaterial(const Material& material) {
    // With sigma 0 only the middle place has any weight, which is the sharp picture. The range
    // stays as it is on the material.
    return {{}, GetSampleRange(material), 0};
}
void GaussianBlurParam::ReflectionMaterial(Material& material, const GaussianBlurParam& src,
                                           const GaussianBlurParam& dest, float rate) {
    auto sigma = between(src.sigma, dest.sigma, rate);
    SetFloatProperty(material, "_Sigma", sigma);
    // The range is a whole number and isn't blended; that of dest holds from the first step on.
    material.numbers("_BlurFactor", GetBlurFactors(dest.sampleRange, sigma));
}
std::vector<float> GaussianBlurParam::GetBlurFactors(int32_t sampleRange, float sigma) {
    if (!isBlurred(sampleRange)) return {1};
    struct Ring {
        float squaredDistance;
        int32_t places, fromRange; // how many there are, and which ranges reach them
    };
    // A place belongs to a range if its steps across and down add up to no more than that range.
    // Squared distance 5 is one step and two steps, eight places in all, from range 3 on. So the
    // ranges reach 5, 13, 25 and 41 places. The order of the rings is the order of the factors in
    // _BlurFactor.
    static constexpr Ring rings[] = {{0, 1, 1}, {1, 4, 1}, {2, 4, 2},  {4, 4, 2}, {5, 8, 3},
                                     {9, 4, 3}, {8, 4, 4}, {10, 8, 4}, {16, 4, 4}};
    float sum = 0;
    std::vector<float> factors;
    for (auto& ring : rings) {
        factors.push_back(weight(ring.squaredDistance, sigma));
        // All nine weights go into the list, but only the rings within the range count for the
        // sum. It cannot be 0, as the middle always adds 1.
        if (ring.fromRange <= sampleRange) sum += factors.back() * float(ring.places);
    }
    // The places in range now add up to 1, which keeps the brightness. Range 1 with sigma 1 sums
    // to 1 + 4 * 0.607 = 3.43, giving 0.292 for the middle and 0.177 for each of its four
    // neighbours.
    for (auto& factor : factors) factor /= sum;
    return factors;
}

MotionBlurParam MotionBlurParam::CreateByMaterialValue(const Material& material) {
    auto value = [&](const char* key) { return GetFloatProperty(material, key); };
    return {{},
            GetSampleRange(material),
            value("_Sigma"),
            value("_CenterX"),
            value("_CenterY"),
            value("_Range"),
            value("_Coefficient")};
}
MotionBlurParam MotionBlurParam::CreateStopByMaterial(const Material& material) {
    auto still = CreateByMaterialValue(material);
    // The default of 0.01 is small enough that every weight but the middle one vanishes, so the
    // factors become 1, 0, 0, 0, 0.
    still.sigma = MotionBlurParam().sigma;
    still.range = still.coefficient = 0;
    return still;
}
void MotionBlurParam::ReflectionMaterial(Material& material, const MotionBlurParam& src, const MotionBlurParam& dest,
                                         float rate) {
    auto sigma = between(src.sigma, dest.sigma, rate);
    SetFloatProperty(material, "_Sigma", sigma);
    material.numbers("_BlurFactor", GetBlurFactors(dest.sampleRange, sigma));
    SetFloatProperty(material, "_CenterX", between(src.centerX, dest.centerX, rate));
    SetFloatProperty(material, "_CenterY", between(src.centerY, dest.centerY, rate));
    SetFloatProperty(material, "_Range", between(src.range, dest.range, rate));
    SetFloatProperty(material, "_Coefficient", between(src.coefficient, dest.coefficient, rate));
}
std::vector<float> MotionBlurParam::GetBlurFactors(int32_t sampleRange, float sigma) {
    if (!isBlurred(sampleRange)) return {1};
    float sum = 0;
    std::vector<float> factors;
    for (int32_t step = 0; step <= SampleRangeMax; ++step) {
        factors.push_back(weight(float(step * step), sigma));
        // The places lie on a line, and each step but the middle has one on both sides. Range 2
        // with sigma 1 sums to 1 + 2 * 0.607 + 2 * 0.135 = 2.48, giving 0.403, 0.244 and 0.054.
        if (step <= sampleRange) sum += factors.back() * (step ? 2.0f : 1.0f);
    }
    for (auto& factor : factors) factor /= sum;
    return factors;
}

// ---- the effects
template<class Param>
void ScriptActionRenderEffectController::fade(float sec, int32_t count, bool isStop, const Param& src,
                                              const Param& dest, StopFunction stopFunc) {
    // Source and target are copied, because the function outlives this call and runs on later
    // updates.
    auto write = [material = material_, src, dest, isPulse = count != 0](float rate) {
        // Makes one pass go there and back: rate 0.25 becomes 0.5, 0.5 becomes 1, and 1 becomes 0.
        // Such an effect therefore ends at the values it began with.
        if (isPulse) rate = (0.5f - std::abs(0.5f - rate)) * 2;
        if (material) Param::ReflectionMaterial(*material, src, dest, rate);
    };
    Start(sec, count, isStop, write, std::move(stopFunc));
}
void ScriptActionRenderEffectController::StartDistortion(float sec, int32_t count, float centerX, float centerY,
                                                         float strength, float range, float coefficient) {
    if (!material_) return;
    fade(sec, count, false, DistortionParam::CreateMaterialValue(*material_),
         DistortionParam{{}, centerX, centerY, strength, range, coefficient});
}
void ScriptActionRenderEffectController::StopDistortion(float sec, StopFunction stopFunc) {
    // Without a material nothing starts, and stopFunc isn't called.
    if (!material_) return;
    fade(sec, 0, true, DistortionParam::CreateMaterialValue(*material_),
         DistortionParam::CreateStopMaterial(*material_), std::move(stopFunc));
}
void ScriptActionRenderEffectController::StartGaussianBlur(float sec, int32_t sampleRange, float sigma) {
    if (!material_) return;
    fade(sec, 0, false, GaussianBlurParam::CreateByMaterialValue(*material_),
         GaussianBlurParam{{}, sampleRange, sigma});
}
void ScriptActionRenderEffectController::StopGaussianBlur(float sec, StopFunction stopFunc) {
    if (!material_) return;
    fade(sec, 0, true, GaussianBlurParam::CreateByMaterialValue(*material_),
         GaussianBlurParam::CreateStopByMaterial(*material_), std::move(stopFunc));
}
void ScriptActionRenderEffectController::StartMotionBlur(float sec, int32_t sampleRange, float sigma, float centerX,
                                                         float centerY, float range, float coefficient) {
    if (!material_) return;
    fade(sec, 0, false, MotionBlurParam::CreateByMaterialValue(*material_),
         MotionBlurParam{{}, sampleRange, sigma, centerX, centerY, range, coefficient});
}
void ScriptActionRenderEffectController::StopMotionBlur(float sec, StopFunction stopFunc) {
    if (!material_) return;
    fade(sec, 0, true, MotionBlurParam::CreateByMaterialValue(*material_),
         MotionBlurParam::CreateStopByMaterial(*material_), std::move(stopFunc));
}
void ScriptActionRenderEffectController::SetGaussianBlur(int32_t sampleRange, float sigma) {
    if (!material_) return;
    // The range keyword and the factors belong together, as the factors are worked out for that
    // range. The timer isn't touched, so a blur that is still fading writes over this at its next
    // step.
    EffectParamBase::SetSampleRange(*material_, sampleRange);
    material_->numbers("_BlurFactor", GaussianBlurParam::GetBlurFactors(sampleRange, sigma));
}
void ScriptActionRenderEffectController::SetMotionBlur(int32_t sampleRange, float sigma) {
    if (!material_) return;
    EffectParamBase::SetSampleRange(*material_, sampleRange);
    material_->numbers("_BlurFactor", MotionBlurParam::GetBlurFactors(sampleRange, sigma));
}

// ---- their time
void ScriptActionRenderEffectController::Start(float sec, int32_t count, bool isStop, ReflectionFunction func,
                                               StopFunction stopFunc) {
    reflectionFunction = std::move(func);
    stopFunction = std::move(stopFunc);
    requestStop = isStop;
    // No time to fade: the end is written at once, and a stop calls back before this returns.
    if (sec <= 0) return OnStop(isStop);
    timerCount = 0;
    timerMax = sec;
    loopCount = count;
    isEnable = true;
}
void ScriptActionRenderEffectController::Update(float delta) {
    if (!isEnable || timerMax <= 0 || !material_) return;
    timerCount += delta;
    if (timerCount < timerMax) return Reflection(timerCount / timerMax);
    // A stop ends with its first pass and doesn't look at the count.
    if (requestStop) return OnStop(true);
    // With a count of 2 the first end leaves 1 and goes on, and the second leaves 0 and stops. A
    // count of 0 stops at the first end; one below 0 never gets to 0.
    if (loopCount > 0) --loopCount;
    if (loopCount == 0) return OnStop(false);
    // The time beyond the end goes into the next pass, so the rhythm doesn't drift: 1.1 of 1
    // second goes on at 0.1.
    timerCount = std::fmod(timerCount, timerMax);
    Reflection(timerCount / timerMax);
}
void ScriptActionRenderEffectController::Skip() {
    if (!isEnable) return;
    timerCount = timerMax;
    // Passes that are left are dropped, so Update ends the effect. A count below 0 stays, and
    // Update wraps the time to 0.
    loopCount = std::min(loopCount, 0);
    Update(0);
}
void ScriptActionRenderEffectController::OnStop(bool isRequest) {
    timerCount = timerMax;
    // The last update seldom falls exactly on the end, so the final values are written here.
    Reflection(1);
    isEnable = requestStop = false;
    // Everything is reset and the callback taken out before it is called, since it may start the
    // next effect; resetting afterwards would stop that one.
    auto whenStopped = std::exchange(stopFunction, nullptr);
    if (isRequest && whenStopped) whenStopped();
}
void ScriptActionRenderEffectController::Reflection(float rate) {
    if (reflectionFunction) reflectionFunction(std::clamp(rate, 0.0f, 1.0f));
}
}
