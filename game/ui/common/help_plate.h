#pragma once
// The downloaded plate on which a screen explains its entries. It comes when the window opens and goes with it; until
// it is there, and where it can't be had, the window's own frame is seen.
#include "engine/view/texture_widget.h"
#include "game/figure/held_assets.h"

namespace game {
class HelpPlate : public TextureWidget {
public:
    void enable() override;
    void disable() override;
    COMPONENT(HelpPlate)

private:
    void showPlate();
    HeldAssets assets{*this, [this] { showPlate(); }};
};
}
