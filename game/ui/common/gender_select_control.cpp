/*
 * Registers the cell's gender type and picture as its fields.
 */
#include "game/ui/common/gender_select_control.h"
#include "engine/view/sprite.h"

namespace game {
FIELDS(GenderSelectControl, genderType, genderImg)
}
