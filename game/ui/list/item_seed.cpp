#include "game/ui/list/item_seed.h"

namespace game {
FIELDS(ItemSeed, parent, prefab)

GameObject& ItemSeed::Prefab(const Type& cellClass) {
    struct AnyTemplate : TemplateBase {
        static GameObject& made(TemplateBase& of, Component& user, const Type& type) {
            return (of.*&AnyTemplate::seedOf)(user, type);
        }
    };
    return AnyTemplate::made(prefab, *this, cellClass);
}
void ItemSeed::SetTransform(GameObject& obj) const { place(obj, GetLocalPosition()); }
void ItemSeed::place(GameObject& obj, Vec3 at) const {
    obj.localPosition(at);
    obj.localRotation(gameObject().localRotation());
    obj.localScale(gameObject().localScale());
    obj.send("SetBaseTransform");
}
}
