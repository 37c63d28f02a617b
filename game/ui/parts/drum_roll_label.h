#pragma once
// A counter of three digits that roll like drums.
//
// Each digit has two labels: its clip "cpcount" moves one out and the next in. While it rolls it takes no new number,
// so fast counts skip some; the last one always arrives.
#include "engine/core/event_list.h"

namespace engine {
class Label;
}
namespace game {
using namespace engine;

class DigitRollLabel : public Component {
public:
    Ptr<Label> nowlabel, nextlabel; // the digit that leaves, and the one that comes

    void startChange(const std::string& text);
    void endChange(const std::string& text); // it has come, without a roll
    void changeText(const std::string& text);
    void changeSpeed(float speed);
    void ChangeColor(Colour colour); // the alpha stays
    GameObject& build() override;
    void wake() override;
    COMPONENT(DigitRollLabel)

private:
    std::string nexttext;
};

class DrumRollLabel : public Component {
public:
    using CompleteEventHandler = std::function<void()>;
    WiredList<DigitRollLabel> diglabel{3}; // ones, tens, hundreds
    float changetime = 0.3f;
    EventList callComplete;

    void setParam(int32_t param) { nowvalue = nextvalue = param; } // the digits stay as they are
    void changeParam(int32_t nextparam, bool isRapid = false, CompleteEventHandler callevent = {}, float delay = 0);
    void ChangeParamNonAnimation(int32_t nextParam, bool isAllChange);
    void SetLabelColor(Colour color);
    int32_t getCount() const { return nowvalue; }       // what is shown now
    int32_t getFinalCount() const { return nextvalue; } // what it rolls to

    void updateValues(int32_t value);
    void completeValues();
    COMPONENT(DrumRollLabel)

private:
    std::string digitOf(int32_t value, size_t place) const; // a blank before the first one
    int32_t nowvalue = 0, nextvalue = 0;
};
}
