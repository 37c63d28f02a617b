/*
 * Makes the panel a scene field and lets clips call both switches by name.
 */
#include "game/stage/effects/battle_panel_event.h"

namespace game {
FIELDS(BattlePanelEvent, Panel)
CALLABLE(BattlePanelEvent, SetPanelActive, SetPanelDisable)
}
