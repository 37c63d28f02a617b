/*
 * Loads a picture and its mask while enabled and shows the one through the other.
 */
#include "game/ui/common/help_plate.h"
#include "game/ui/common/masked_picture.h"

namespace game {
FIELDS(HelpPlate)

static constexpr const char *HELP_BASE_SPRITE_PATH = "Tutorial/tutorial_0006", *HELP_BASE_SPRITE_NAME = "tutorial_0006",
                            *HELP_BASE_ALPHA_PATH = "Tutorial/tutorial_alpha", *HELP_BASE_ALPHA_NAME = "tutorial_alpha";

void HelpPlate::enable() { assets.load({HELP_BASE_SPRITE_PATH, HELP_BASE_ALPHA_PATH}, {}); }
void HelpPlate::disable() {
    // Taken off before the textures it may use are released.
    material(nullptr);
    assets.release();
}
void HelpPlate::showPlate() {
    auto& entries = assets.entries();
    // The entries follow the order of the paths in enable(): picture, then mask.
    MaskedPicture::show(*this, entries[0]->GetObject<Texture>(HELP_BASE_SPRITE_NAME),
                        entries[1]->GetObject<Texture>(HELP_BASE_ALPHA_NAME));
}
}
