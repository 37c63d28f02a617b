#pragma once
// The charge of a treasure device: a stack of lines that fill one after another, each a full charge, and a percentage.
// A sound marks each line that becomes full.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}
namespace game {
class BattleNpGaugeSystemComponent : public Component {
public:
    WiredList<ProgressBar> sliderlist{3}; // the first line first
    Ptr<Sprite> fullGauge, overGauge;     // all lines are full; the first one is
    Wired<Label> label;
    Ptr<Sprite> frameSprite;
    bool isPercent = true;

    void InitSliderValue(); // as the layout has them
    void resetSlider();
    void setUseNp(bool flg); // grey: nothing charges it
    void setLineCount(int32_t count) { lineCount = count; }
    void setMaxParam(int32_t param) { maxparam = param; } // of all lines together
    void setNowParam(int32_t param);                      // drawn at once
    void changeParam(int32_t param);                      // rolls there
    void updateNpGauge(int32_t now);
    COMPONENT(BattleNpGaugeSystemComponent)

private:
    int32_t maxparam = 0, nowparam = 0, prevparam = 0, lineCount = 1;
    bool isNew_ = true; // somebody's charge is shown for the first time: nothing has become full just now
    std::vector<float> sliderDefaultValue;
};
}
