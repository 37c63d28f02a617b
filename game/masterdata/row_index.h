#pragma once
// The rows of a table by something else than their key, in row order. The index follows every change of the table.
//
//     RowIndex<QuestReleaseEntity> byQuest_{[](auto& row) { return row.questId; }};
//     for (auto row : byQuest_.of(*this, questId)) …
#include "game/masterdata/master_table.h"

namespace game {
template<class Row, class K = int64_t> class RowIndex {
public:
    using Rows = std::vector<Row*>; // valid until the table changes
    explicit RowIndex(K (*keyOf)(const Row&)) : keyOf_(keyOf) {}

    const Rows& of(const DataMasterBase& table, K key) const {
        static const Rows none;
        refresh(table);
        auto found = rows_.find(key);
        return found == rows_.end() ? none : found->second;
    }

private:
    void refresh(const DataMasterBase& table) const {
        auto& list = table.getEntityList();
        if (revision_ == table.Revision() && size_ == list.size()) return;
        revision_ = table.Revision();
        size_ = list.size(); // a table that is being loaded grows
        rows_.clear();
        for (auto& row : list) rows_[keyOf_(static_cast<Row&>(*row))].push_back(static_cast<Row*>(row.get()));
    }
    K (*keyOf_)(const Row&);
    mutable std::unordered_map<K, Rows> rows_;
    mutable int32_t revision_ = -1;
    mutable size_t size_ = 0;
};

// Two numbers as one key.
constexpr int64_t pairKey(int32_t a, int32_t b) { return int64_t(a) << 32 | uint32_t(b); }
}
