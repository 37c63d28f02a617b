#pragma once
// The grid of a list: where its first, second, hundredth cell lies. Rows of columns that grow downwards, or columns of
// rows that grow to the side; the first row is centred on the seed.
#include "engine/view/affine.h"
#include "game/ui/list/item_seed.h"

namespace game {
class ListViewItemSeed : public ItemSeed {
public:
    enum class Arrangement : int32_t { Horizontal, Vertical };
    Arrangement arrangement = Arrangement::Vertical;
    Vec2 arrangementVolume{1, 1}; // cells in a row (x) or in a column (y)
    Vec2 arrangementPich{1, 1};   // from cell to cell; a negative y goes down

    using ItemSeed::GetLocalPosition;
    using ItemSeed::GetPosition;
    using ItemSeed::SetTransform;
    Vec3 GetPosition(int32_t index) const { return gameObject().toWorld(cell(index)); }
    Vec3 GetLocalPosition(int32_t index) const { return toParent().point(cell(index)); }
    Vec3 cell(int32_t index) const; // in the seed's own space
    Affine toParent() const;        // for who asks for many
    void SetTransform(GameObject& obj, int32_t index) const { place(obj, GetLocalPosition(index)); }
    Vec3 GetBlank(const GameObject& obj) const; // what is free between two cells like this one
    COMPONENT(ListViewItemSeed)
};
}
