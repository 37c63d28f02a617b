#pragma once
// Small marks that blink or shine on icons. All blink in step: one manager works out two pulses and hands them to every
// mark that is on.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Atlas;
class Widget;
}
namespace game {
class FlashingIconComponent : public BaseMonoBehaviour {
public:
    static constexpr bool plainPart = true;
    Ptr<Widget> widget; // its own when nobody says otherwise; enabled while the mark is on

    void Set() { turnOn(false); }
    void Set(bool isDisp) { isDisp ? Set() : Clear(); }
    void SetFast() { turnOn(true); }
    void SetFast(bool isDisp) { isDisp ? SetFast() : Clear(); }
    void Clear();
    bool UpdateIcon(float alpha); // false: there is nothing left to blink

    GameObject& build() override;
    void wake() override;
    void destroyed() override { Clear(); }
    COMPONENT(FlashingIconComponent)

private:
    void turnOn(bool isFast);
    bool isSet = false;
};

class FlashingIconManager : public SingletonMonoBehaviour<FlashingIconManager> {
public:
    static constexpr float FAST_CYCLE_TIME = 0.5f, NORMAL_CYCLE_TIME = 1; // of a way up or down

    void Reboot();
    void AddIcon(FlashingIconComponent* icon, bool isFast);
    void RemoveIcon(const FlashingIconComponent* icon);
    void update() override;
    COMPONENT(FlashingIconManager)

private:
    using Icons = std::vector<Ptr<FlashingIconComponent>>;
    static float pulse(double time, float cycle); // from 0 up to 1 and back
    static void show(Icons& icons, float alpha);
    float normalAlpha = 0, fastAlpha = 0;
    double dispTime = 0;
    Icons normalList, fastList;
};

class ShiningIconComponent : public BaseMonoBehaviour {
public:
    static constexpr bool plainPart = true;
    Ptr<Widget> widget;

    void Set();
    void Set(bool isDisp) { isDisp ? Set() : Clear(); }
    void Set(const std::string& spriteName); // of that picture's size
    void Set(const char* spriteName) { Set(std::string(spriteName)); }
    void Clear();

    GameObject& build() override;
    void wake() override;
    void destroyed() override { Clear(); }
    COMPONENT(ShiningIconComponent)

private:
    bool isSet = false;
};

class ShiningIconManager : public SingletonMonoBehaviour<ShiningIconManager> {
public:
    Ptr<Atlas> shiningIconAtlas;
    static void Reboot() {}
    static void Initialize() {}
    COMPONENT(ShiningIconManager)
};
}
