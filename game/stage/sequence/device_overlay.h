#pragma once
// What lies over the battlefield while a treasure device plays: a sheet that flashes or darkens, what its owner says,
// and the way past it.
#include "engine/core/type.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class DeviceOverlay : public BaseMonoBehaviour {
public:
    Wired<Sprite> fader;
    Wired<GameObject> way; // the button
    Wired<Label> caption;
    Colour colour() const; // of the sheet
    void colour(Colour colour);
    void showCaption(const std::string& text); // empty: none
    void leave(Colour colour);                 // the sheet fades from this colour, then all of it goes
    void OnClickSkip();                        // what is still to come happens at once
    COMPONENT(DeviceOverlay)
};
}
