/*
 * Controls the sheet, caption and skip button over the battlefield, until leave() hides the button
 * and caption, fades the sheet and destroys the whole object.
 */
#include "game/stage/sequence/device_overlay.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/stage/sequence/battle_sequence_manager.h"

namespace game {
FIELDS(DeviceOverlay, fader, way, caption)
CALLABLE(DeviceOverlay, OnClickSkip)

Colour DeviceOverlay::colour() const { return fader->colour(); }
void DeviceOverlay::colour(Colour colour) { fader->colour(colour); }
void DeviceOverlay::showCaption(const std::string& text) {
    caption->text(text);
    caption->gameObject().isActive(!text.empty());
}
void DeviceOverlay::leave(Colour left) {
    constexpr float TIME = 0.2f;
    way->isActive(false);
    showCaption("");
    colour(left);
    // A sheet with an alpha below 0.01 has nothing to fade, so the object goes at once.
    if (left.a < 0.01f) return destroy(&gameObject());
    // Only alpha changes, so the sheet keeps its tint while it fades.
    ColourTween::begin(fader->gameObject(), TIME, {left.r, left.g, left.b, 0}).onFinished.add(whileAlive([this] {
        destroy(&gameObject());
    }));
}
void DeviceOverlay::OnClickSkip() {
    if (auto player = BattleSequenceManager::Instance()) player->skip();
}
}
