#pragma once
// Chooses a number of things: a slider with a button for one less and one for one more.
#include "engine/view/bars.h"

namespace engine {
class Label;
}
namespace game {
using namespace engine;
class UICommonButton;

class UISliderWithButton : public Slider {
public:
    static constexpr bool plainPart = false;
    enum Change : int32_t { ValueNone = 0, ValuePlus = 1, ValueMinus = -1 };
    Ptr<UICommonButton> plusButton, minusButton;
    Ptr<Label> minValue, maxValue, minLabel, maxLabel;

    void init(int32_t maximum); // from 1
    void OnClickPlusButton() { step(ValuePlus); }
    void OnClickMinusButton() { step(ValueMinus); }
    int32_t sliderValueChange(); // for whoever hears that it moved: the number it stands at now
    void normalMode() { setMode(true); }
    void grayMode() { setMode(false); }
    float sliderValue() const { return value(); }
    void sliderValue(float v) { value(v); }

    void OnPress(bool isPressed) override;
    void OnDrag(Vec2 delta) override;
    GameObject& build() override;
    COMPONENT(UISliderWithButton)

private:
    void step(Change direction);
    void setMode(bool isNormal);
    int32_t maxStep = 1, minStep = 1, nowStep = 1;
    Change valueChange = ValueNone;
    bool isTouchEnable = true;
};
}
