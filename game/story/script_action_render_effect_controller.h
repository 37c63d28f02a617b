#pragma once
// Distorts or blurs the whole stage of a story, one effect at a time. It moves the values of the stage's material; its
// shader is the player's choice.
//
// Each effect goes on from what is seen, also from the middle of another one, which it ends without its callback.
#include "engine/view/material.h"
#include <functional>

namespace game {
using namespace engine;

// The values of an effect, and how they lie on a material. A value that the material's shader doesn't read is left out.
struct EffectParamBase {
    static constexpr int32_t SampleRangeMax = 4;
    static float GetFloatProperty(const Material& material, const char* key);
    static void SetFloatProperty(Material& material, const char* key, float value);
    static int32_t GetSampleRange(const Material& material); // 1 when none is set
    static void SetSampleRange(Material& material, int32_t range);
    static std::string GetSampleRangeKeyword(int32_t range);
};
struct DistortionParam : EffectParamBase {
    float centerX = 0.5f, centerY = 0.5f, strength = 0, range = 0, coefficient = 100;
    static DistortionParam CreateMaterialValue(const Material& material);
    static DistortionParam CreateStopMaterial(const Material& material);
    static void ReflectionMaterial(Material& material, const DistortionParam& src, const DistortionParam& dest,
                                   float rate);
};
struct GaussianBlurParam : EffectParamBase {
    int32_t sampleRange = 1;
    float sigma = 0;
    static GaussianBlurParam CreateByMaterialValue(const Material& material);
    static GaussianBlurParam CreateStopByMaterial(const Material& material);
    static void ReflectionMaterial(Material& material, const GaussianBlurParam& src, const GaussianBlurParam& dest,
                                   float rate);
    // The weights of all places at the same distance, the nearest first; just one when nothing is blurred.
    static std::vector<float> GetBlurFactors(int32_t sampleRange, float sigma);
};
struct MotionBlurParam : EffectParamBase {
    int32_t sampleRange = 1;
    float sigma = 0.01f, centerX = 0.5f, centerY = 0.5f, range = 0, coefficient = 0;
    static MotionBlurParam CreateByMaterialValue(const Material& material);
    static MotionBlurParam CreateStopByMaterial(const Material& material);
    static void ReflectionMaterial(Material& material, const MotionBlurParam& src, const MotionBlurParam& dest,
                                   float rate);
    static std::vector<float> GetBlurFactors(int32_t sampleRange, float sigma);
};

class ScriptActionRenderEffectController : public Record {
public:
    using ReflectionFunction = std::function<void(float rate)>;
    using StopFunction = std::function<void()>;

    explicit ScriptActionRenderEffectController(Material* material) : material_(material) {}
    void Update(float delta);
    bool IsBusy() const { return isEnable; }
    void SetDisable() { isEnable = false; } // the picture stays as it is
    void Skip();                            // to the end; what never ends begins anew

    // A count other than 0 goes there and back so many times, without end below 0.
    void StartDistortion(float sec, int32_t count, float centerX, float centerY, float strength, float range,
                         float coefficient);
    void StopDistortion(float sec, StopFunction stopFunc = {});
    void StartGaussianBlur(float sec, int32_t sampleRange, float sigma);
    void StopGaussianBlur(float sec, StopFunction stopFunc = {});
    void StartMotionBlur(float sec, int32_t sampleRange, float sigma, float centerX, float centerY, float range,
                         float coefficient);
    void StopMotionBlur(float sec, StopFunction stopFunc = {});
    void SetGaussianBlur(int32_t sampleRange, float sigma); // at once
    void SetMotionBlur(int32_t sampleRange, float sigma);

    void Start(float sec, int32_t count, bool isStop, ReflectionFunction func, StopFunction stopFunc);

private:
    template<class Param>
    void fade(float sec, int32_t count, bool isStop, const Param& src, const Param& dest, StopFunction stopFunc = {});
    void OnStop(bool isRequest);
    void Reflection(float rate);

    Ptr<Material> material_;
    float timerCount = 0, timerMax = -1;
    int32_t loopCount = 0; // passes after this one; below 0: without end
    ReflectionFunction reflectionFunction;
    StopFunction stopFunction;
    bool isEnable = false, requestStop = false;
};
}
