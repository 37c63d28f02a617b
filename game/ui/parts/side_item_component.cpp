/*
 * Names the sprite and label as the item's fields.
 */
#include "game/ui/parts/side_item_component.h"

namespace game {
FIELDS(SideItemComponent, sprite, label)
}
