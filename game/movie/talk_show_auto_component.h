#pragma once
// Shows texts one after another, each after its time. The label beside it says them all when it appears:
//
//     1.5:the first words@2:the next ones, two seconds later
#include "game/common/base_mono_behaviour.h"

namespace game {
class TalkShowAutoComponent : public BaseMonoBehaviour {
public:
    void enable() override;
    void disable() override { stop("texts"); }
    COMPONENT(TalkShowAutoComponent)

private:
    static constexpr double RestTime = 3;    // seconds that the last one stays
    static constexpr double UntoldTime = 30; // of an effect around texts without times
    struct Entry {
        double delay = 0;
        std::string text;
    };
    Task show(std::vector<Entry> wordArray);
    std::string word;
};
}
