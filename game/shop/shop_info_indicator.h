#pragma once
// What the player has of each currency. Two groups take turns in one place; a tap shows the other one at once.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Panel;
}
namespace game {
class ShopPriceComponent;

class ShopInfoIndicator : public BaseMonoBehaviour {
public:
    static constexpr float HoldTime = 3, FadeTime = 0.5f; // seconds
    Wired<Panel> informationPanel;
    Wired<GameObject> info1, info2;
    WiredList<ShopPriceComponent> purse{5}; // fragments and tokens; stones and both prisms

    void RefreshInfo(); // after it changed

    void enable() override { StartInformationChange(); }
    void StartInformationChange(); // with the second group
    void OnClick();
    COMPONENT(ShopInfoIndicator)

private:
    Task rotate();
    void show(bool isFirst);
};
}
