/*
 * Turns a cell's index into a place on the grid and measures the gap between neighbouring cells.
 */
#include "game/ui/list/list_view_item_seed.h"
#include "engine/view/collider.h"

namespace game {
FIELDS(ListViewItemSeed, arrangement, arrangementVolume, arrangementPich)

Vec3 ListViewItemSeed::cell(int32_t index) const {
    bool isVertical = arrangement == Arrangement::Vertical;
    int32_t perLine = std::max(1, int32_t(isVertical ? arrangementVolume.x : arrangementVolume.y));
    float line = std::floor(float(index) / float(perLine)); // an endless list goes on before its first row
    float inLine = float(index) - line * float(perLine) - float(perLine - 1) / 2;
    return Vec3((isVertical ? Vec2(inLine, line) : Vec2(line, inLine)) * arrangementPich, 0);
}
// Goes through world space, so the seed may lie anywhere; parent must be set.
Affine ListViewItemSeed::toParent() const { return Affine::of(*parent).inverse() * Affine::of(gameObject()); }
Vec3 ListViewItemSeed::GetBlank(const GameObject& obj) const {
    auto collider = obj.get<Collider>();
    auto free = arrangementPich - (collider ? Vec2(collider->size()) : obj.size);
    return arrangement == Arrangement::Vertical ? Vec3(0, free.y, 10) : Vec3(free.x, 0, 0);
}
}
