/*
 * Open addressing with linear probing: a row sits at the slot that its hash picks or in the
 * unbroken run behind it, and a search ends at the first empty slot. So adding makes room first,
 * which keeps a slot empty, and removing closes the gap it leaves.
 */
#include "game/masterdata/row_lookup.h"
#include "game/masterdata/master_table.h"
#include <bit>

namespace game {
void RowLookup::reserve(size_t rows) {
    // The size is a power of two so that a mask can replace the remainder: 7 rows give 7 + 1 = 8
    // slots, 8 rows give 8 + 2 = 10 and so 16.
    auto size = std::bit_ceil(std::max<size_t>(rows + rows / 4, 8)); // at most four fifths are taken
    if (size <= slots_.size()) return;
    auto old = std::exchange(slots_, std::vector<Slot>(size));
    for (auto& slot : old) {
        if (!slot.row) continue;
        auto i = slot.hash & (size - 1);
        while (slots_[i].row) i = (i + 1) & (size - 1);
        slots_[i] = slot;
    }
}

size_t RowLookup::slotOf(const Key& key, size_t hash) const {
    auto last = slots_.size() - 1;
    auto i = hash & last;
    while (slots_[i].row && (slots_[i].hash != hash || slots_[i].row->getPrimarykey() != key)) i = (i + 1) & last;
    return i;
}
DataEntityBase* RowLookup::find(const Key& key) const {
    return slots_.empty() ? nullptr : slots_[slotOf(key, key.hash())].row;
}
DataEntityBase* RowLookup::add(DataEntityBase* row) {
    // Room comes first, because growing would leave the reference to the slot dangling.
    reserve(count_ + 1);
    auto key = row->getPrimarykey();
    auto hash = key.hash();
    auto& slot = slots_[slotOf(key, hash)];
    if (slot.row) return slot.row;
    slot = {hash, row};
    ++count_;
    return nullptr;
}
DataEntityBase* RowLookup::remove(const Key& key) {
    if (slots_.empty()) return nullptr;
    auto last = slots_.size() - 1;
    auto gap = slotOf(key, key.hash());
    auto removed = std::exchange(slots_[gap].row, nullptr);
    if (!removed) return nullptr;
    --count_;
    // Rows behind the gap move up, unless they would get before the place where their search begins.
    for (auto i = (gap + 1) & last; slots_[i].row; i = (i + 1) & last) {
        auto home = slots_[i].hash & last;
        // With 8 slots and the gap at 7, a row at 1 whose home is 0 stays (1 < 2), and one whose
        // home is 7 moves (2 < 2 fails).
        if (((i - home) & last) < ((i - gap) & last)) continue;
        slots_[gap] = std::exchange(slots_[i], {});
        gap = i;
    }
    return removed;
}
}
