/*
 * Gives a cell the seed's place, turn and scale under the list's parent.
 */
#include "game/ui/list/item_seed.h"

namespace game {
FIELDS(ItemSeed, parent, prefab)

void ItemSeed::SetTransform(GameObject& obj) const { place(obj, GetLocalPosition()); }
void ItemSeed::place(GameObject& obj, Vec3 at) const {
    obj.localPosition(at);
    obj.localRotation(gameObject().localRotation());
    obj.localScale(gameObject().localScale());
    // Sent last, so that receivers find the cell already in place.
    obj.send("SetBaseTransform");
}
}
