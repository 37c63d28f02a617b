#include "game/masterdata/master_table.h"
#include <algorithm>

namespace game {
DataMasterBase::Lookup& DataMasterBase::lookup() const {
    if (!lookup_) {
        lookup_ = std::make_unique<Lookup>();
        lookup_->reserve(list_.size());
        for (auto& row : list_) {
            if (!row->getPrimarykey()) break;
            lookup_->insert(row.get());
        }
    }
    return *lookup_;
}
DataEntityBase* DataMasterBase::find(const Key& key) const {
    auto found = lookup().find(key);
    return found == lookup().end() ? nullptr : *found;
}
void DataMasterBase::Clear() {
    lookup_.reset();
    list_.clear();
}
void DataMasterBase::add(Ref<DataEntityBase> row) {
    if (lookup_) lookup_->insert(row.get());
    list_.push_back(std::move(row));
}

void DataMasterBase::load(std::string_view bytes, const std::function<void()>& pause) {
    Clear();
    auto& type = rowType();
    RecordPlan plan(type, recordDescriptor(type.name));
    auto& known = lookup();
    WireReader in(bytes);
    while (!in.isAtEnd()) {
        if (in.number() != (1 << 3 | 2)) throw WireError("not a list of records");
        Ref<DataEntityBase> row(static_cast<DataEntityBase*>(type.create()));
        plan.fill(*row, in.block());
        if (!row->getPrimarykey()) break;
        if (known.insert(row.get()).second) {
            row->Init();
            list_.push_back(std::move(row));
        }
        if (pause) pause();
    }
    ++revision_;
}

// ---- sections of replies
std::vector<Ref<DataEntityBase>> DataMasterBase::build(const Value& source) const {
    if (!source) engine::throwMissing("rows");
    std::vector<Ref<DataEntityBase>> rows;
    auto value = source.isText() ? engine::json::parse(source.asText()) : source;
    if (source.isText() && source.asText().empty()) return rows;
    rows.reserve(value.items().size());
    for (auto& item : value.items()) {
        Ref<DataEntityBase> row(static_cast<DataEntityBase*>(rowType().create()));
        JsonManager::CreateByDictInside(*row, item.isText() ? engine::json::parse(item.asText()) : item);
        rows.push_back(std::move(row));
    }
    return rows;
}
void DataMasterBase::remove(const std::vector<DataEntityBase*>& rows) {
    if (rows.empty()) return;
    std::unordered_set<DataEntityBase*> gone(rows.begin(), rows.end());
    std::erase_if(list_, [&](auto& row) { return gone.contains(row.get()); });
}
bool DataMasterBase::Replaced(const Value& source) {
    auto rows = build(source);
    Clear();
    list_ = std::move(rows);
    ++revision_;
    return true;
}
bool DataMasterBase::Updated(const Value& source) {
    auto rows = build(source);
    for (auto& row : rows) {
        if (!row->getPrimarykey()) return false;
    }
    auto& known = lookup();
    std::vector<DataEntityBase*> old;
    for (auto& row : rows) { // of two rows with one key the later one stays
        auto [place, isNew] = known.insert(row.get());
        if (isNew) continue;
        old.push_back(*place);
        known.erase(place);
        known.insert(row.get());
    }
    list_.insert(list_.end(), rows.begin(), rows.end());
    remove(old);
    if (!rows.empty()) ++revision_;
    return true;
}
bool DataMasterBase::Deleted(const Value& source) {
    auto rows = build(source);
    for (auto& row : rows) {
        if (!row->getPrimarykey()) return false;
    }
    auto& known = lookup();
    std::vector<DataEntityBase*> gone;
    for (auto& row : rows) {
        auto place = known.find(row->getPrimarykey());
        if (place == known.end()) continue;
        gone.push_back(*place);
        known.erase(place);
    }
    remove(gone);
    if (!gone.empty()) ++revision_;
    return true;
}
}
