/*
 * Keeps the rows of a table in a list, with a lookup by key beside it that is built on demand.
 * Bytes of the master data come in one row at a time through Loading, while sections of replies
 * pass through build(), which finishes all new rows before the table changes. The lookup is handed
 * plain pointers to rows the list owns, so the two must change together. A rising revision_ tells
 * whoever derives something from the rows that it is out of date.
 */
#include "game/masterdata/master_table.h"
#include "engine/core/log.h"
#include "game/masterdata/record_list.h"
#include "game/masterdata/stored_table.h"
#include <algorithm>
#include <unordered_set>

namespace game {
RowLookup& DataMasterBase::lookup() const {
    if (!lookup_) {
        lookup_ = std::make_unique<RowLookup>();
        lookup_->reserve(list_.size());
        for (auto& row : list_) {
            // A row without a key ends the indexing; where the row type defines no key, the first
            // row does so and the lookup stays empty.
            if (!row->getPrimarykey()) break;
            lookup_->add(row.get());
        }
    }
    return *lookup_;
}
DataEntityBase* DataMasterBase::find(const Key& key) const { return lookup().find(key); }
void DataMasterBase::Clear() {
    ++revision_; // whoever keeps rows by something else asks anew
    lookup_.reset();
    list_.clear();
}
void DataMasterBase::add(Ref<DataEntityBase> row) {
    // A lookup not yet built needs nothing here: it will find this row in the list.
    if (lookup_) lookup_->add(row.get());
    list_.push_back(std::move(row));
}

// ---- rows of the master data
// Somebody's slip costs one row, and keeps nobody out.
Ref<DataEntityBase> readRow(const engine::reflect::Type& type, const RecordPlan& plan, WireReader record) {
    try {
        Ref<DataEntityBase> row(static_cast<DataEntityBase*>(type.create()));
        plan.fill(*row, record);
        row->Init();
        return row;
    } catch (const WireError&) { // the whole is damaged
        throw;
    } catch (const std::exception& failure) {
        engine::log::error(std::string("a row of ") + type.name + " is left out: " + failure.what());
        return nullptr;
    }
}
DataMasterBase::Loading::Loading(DataMasterBase& table, std::string_view listMessage)
    : table_(table),
      plan_(table.rowType(), recordDescriptor(table.rowType().name)),
      records_(listMessage) {
    // The plan is made before this, so a row type that doesn't fit its record throws while the old
    // rows are still there.
    table.Clear();
    size_t count = 0;
    // Counts on a copy of the reader, so that records_ still stands at the first record for
    // next().
    for (auto list = records_; nextRecord(list);) ++count;
    table.list_.reserve(count);
    table.lookup().reserve(count);
}
bool DataMasterBase::Loading::next() {
    if (isOver_) return false;
    if (auto record = nextRecord(records_)) {
        auto row = readRow(table_.rowType(), plan_, WireReader(*record));
        // True here means "go on", not "a row was added"; the same holds for a repeated key.
        if (!row) return true;
        if (row->getPrimarykey()) {
            if (table_.lookup().add(row.get())) return true; // its key is taken
            table_.list_.push_back(row);
            return true;
        }
    }
    // Reached at the end of the list or at a row without a key, which is not kept. The second
    // raise, after the one in Clear(), outdates what was derived from a half-loaded table.
    isOver_ = true;
    ++table_.revision_;
    return false;
}
void DataMasterBase::load(std::string_view listMessage) {
    Loading loading(*this, listMessage);
    while (loading.next()) {
    }
}

// ---- sections of replies
// Of a row with an odd value the others count: it would come at every start, and nobody would get in.
static void readAlone(const char* table, DataEntityBase& row, const Value::Member& column) {
    try {
        JsonManager::CreateByDictInside(row, Value::dictionary({column}));
    } catch (const std::exception& failure) {
        engine::log::error(std::string(table) + "." + column.first + " can't be read: " + failure.what());
    }
}
std::vector<Ref<DataEntityBase>> DataMasterBase::build(const Value& source) const {
    if (!source) engine::throwMissing("rows");
    std::vector<Ref<DataEntityBase>> rows;
    auto value = source.isText() ? engine::json::parse(source.asText()) : source;
    if (source.isText() && source.asText().empty()) return rows;
    rows.reserve(value.items().size());
    for (auto& item : value.items()) {
        Ref<DataEntityBase> row(static_cast<DataEntityBase*>(rowType().create()));
        auto given = item.isText() ? engine::json::parse(item.asText()) : item;
        try {
            JsonManager::CreateByDictInside(*row, given);
        } catch (const std::exception&) {
            if (!given.isDictionary()) {
                engine::log::error(std::string("what is no row of ") + getCacheName() + " is left out");
                continue;
            }
            // The failed attempt may have filled some columns, so a new row takes them one by one.
            row = Ref<DataEntityBase>(static_cast<DataEntityBase*>(rowType().create()));
            for (auto& column : given.members()) readAlone(getCacheName(), *row, column);
        }
        rows.push_back(std::move(row));
    }
    return rows;
}
void DataMasterBase::remove(const std::vector<DataEntityBase*>& rows) {
    if (rows.empty()) return;
    std::unordered_set<DataEntityBase*> gone(rows.begin(), rows.end());
    // Goes by address, not by key, because the list can hold several rows with one key. The
    // callers have taken these rows out of the lookup already.
    std::erase_if(list_, [&](auto& row) { return gone.contains(row.get()); });
}
bool DataMasterBase::Replaced(const Value& source) {
    auto rows = build(source);
    Clear(); // and so raises the revision
    list_ = std::move(rows);
    return true;
}
bool DataMasterBase::Updated(const Value& source) {
    auto rows = build(source);
    for (auto& row : rows) {
        if (!row->getPrimarykey()) return false;
    }
    // Has to come before the insert below, or a lookup built only then would already contain the
    // new rows.
    auto& known = lookup();
    std::vector<DataEntityBase*> old;
    for (auto& row : rows) { // of two rows with one key the later one stays
        if (!known.add(row.get())) continue;
        // The displaced row may come from this very section. With 2b in the table and 2d, 2e
        // arriving, d displaces b and e displaces d; the list gains d and e, then loses b and d.
        // That is why the insert precedes the removal.
        old.push_back(known.remove(row->getPrimarykey()));
        known.add(row.get());
    }
    list_.insert(list_.end(), rows.begin(), rows.end());
    remove(old);
    if (!rows.empty()) ++revision_;
    return true;
}
bool DataMasterBase::Deleted(const Value& source) {
    auto rows = build(source);
    for (auto& row : rows) {
        // Checked for all rows first, so that a refusal leaves the table untouched.
        if (!row->getPrimarykey()) return false;
    }
    std::vector<DataEntityBase*> gone;
    for (auto& row : rows) {
        if (auto known = lookup().remove(row->getPrimarykey())) gone.push_back(known);
    }
    remove(gone);
    if (!gone.empty()) ++revision_;
    return true;
}
}
