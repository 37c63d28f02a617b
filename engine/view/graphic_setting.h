#pragma once
// What a device can afford of a map: how far shadows reach at each of their resolutions, and how its ground is drawn.
#include "engine/core/type.h"
#include "engine/view/material.h"

namespace engine {
class ShadowSetting : public Component {
public:
    enum class Resolution : int32_t { Low, Medium, High, VeryHigh };
    static inline Resolution current = Resolution::Medium; // this device's
    Resolution resolution = Resolution::Low;
    float distanceMin = 0, distanceMax = 0;
    COMPONENT(ShadowSetting)
};

class GraphicSetting : public Component {
public:
    WiredList<ShadowSetting> shadowSettings{0};
    float shadowTargetDistanceMin = 0, shadowTargetDistanceMax = 0;

    static GraphicSetting* Instance() { return instance_; } // the one that woke last
    // For the device's resolution; without one the setting before, and nothing while there was none.
    ShadowSetting* GetShadowSetting();
    float ShadowDistanceMin() { return GetShadowSetting() ? current_->distanceMin : 0; }
    float ShadowDistanceMax() { return GetShadowSetting() ? current_->distanceMax : 0; }
    void wake() override { instance_ = this; }
    COMPONENT(GraphicSetting)

private:
    static inline Ptr<GraphicSetting> instance_;
    Ptr<ShadowSetting> current_;
};

class RenderOption : public Component {
public:
    enum class Grade : int32_t { Normal, Low };
    Ptr<Material> mat;

    Grade Setting() const { return setting_; }
    void Setting(Grade grade); // without a material nothing changes
    COMPONENT(RenderOption)

private:
    Grade setting_ = Grade::Normal;
};
}
