#pragma once
// The rows of a table by their keys. Of rows with the same key the first one that was added counts. The table owns the
// rows; here are only pointers, side by side, so that a large table is searched as fast as a small one.
#include "game/masterdata/key.h"
#include <vector>

namespace game {
class DataEntityBase;

class RowLookup {
public:
    void reserve(size_t rows);
    DataEntityBase* find(const Key& key) const; // nothing when no row has it
    // Adds the row. When its key is taken nothing changes, and the row that has it is given back.
    DataEntityBase* add(DataEntityBase* row);
    DataEntityBase* remove(const Key& key); // the row that had it

private:
    struct Slot {
        size_t hash = 0;
        DataEntityBase* row = nullptr;
    };
    size_t slotOf(const Key& key, size_t hash) const; // where the key is, or where it would go
    std::vector<Slot> slots_;                         // a power of two, never full
    size_t count_ = 0;
};
}
