/*
 * Registers the base of the event panels, with no fields listed.
 */
#include "game/header/title_info_event_info.h"

namespace game {
FIELDS(TitleInfoEventInfoComponent)
}
