#pragma once
// "LOADING" on the covered screen, for whoever waits before it longer than a moment and is told nothing else, or reads
// it already when the screen goes dark: then it stays until it is light again. It takes no touches, and goes as soon as
// something opens in front of the cover.
#include "game/common/base_mono_behaviour.h"

namespace game {
class CoverSign : public BaseMonoBehaviour {
public:
    Wired<GameObject> sign;
    void update() override;
    COMPONENT(CoverSign)

private:
    double coveredSince_ = 0;
};
}
