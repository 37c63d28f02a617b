#pragma once
// Two groups of numbers that take turns in one place; a tap shows the other one at once.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Panel;
}
namespace game {
class ShopInfoIndicator : public BaseMonoBehaviour {
public:
    static constexpr float HoldTime = 3, FadeTime = 0.5f; // seconds
    Wired<Panel> informationPanel;
    Wired<GameObject> info1, info2;

    void enable() override { StartInformationChange(); }
    void StartInformationChange(); // with the second group
    void OnClick();
    COMPONENT(ShopInfoIndicator)

private:
    Task rotate();
    void show(bool isFirst);
};
}
