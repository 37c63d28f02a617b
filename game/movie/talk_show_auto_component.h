#pragma once
// Shows texts one after another, each after its time. The label beside it says them all when it appears:
//
//     1.5:the first words@2:the next ones, two seconds later
#include "game/common/base_mono_behaviour.h"

namespace game {
class TalkShowAutoComponent : public BaseMonoBehaviour {
public:
    std::function<double()> clock; // seconds of what they belong to, which may stand still or go back; else the game's
    void enable() override;
    void update() override;
    COMPONENT(TalkShowAutoComponent)

private:
    static constexpr double RestTime = 3;    // seconds that the last one stays
    static constexpr double UntoldTime = 30; // of an effect around texts without times
    struct Entry {
        double from = 0;
        std::string text;
    };
    std::vector<Entry> entries;
    double begun = 0;
};
}
