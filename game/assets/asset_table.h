#pragma once
// Entries by name, in their order. The storage has tens of thousands, so their names are kept once, by themselves.
#include "game/assets/asset_data.h"

namespace game {
class AssetTable {
public:
    size_t size() const { return entries_.size(); }
    bool isEmpty() const { return entries_.empty(); }
    bool contains(std::string_view name) const { return places_.contains(name); }
    Ref<AssetData> find(std::string_view name) const { // nothing when there is none
        auto place = places_.find(name);
        return place == places_.end() ? nullptr : entries_[place->second];
    }
    void set(Ref<AssetData> entry) { // takes the place of the one with its name
        auto known = places_.extract(entry->Name());
        auto place = known ? known.mapped() : entries_.size();
        if (!known) entries_.emplace_back();
        places_.emplace(entry->Name(), place);
        entries_[place] = std::move(entry);
    }
    void remove(std::string_view name) {
        auto gone = places_.extract(name);
        if (!gone) return;
        for (auto& [other, place] : places_) place -= place > gone.mapped();
        entries_.erase(entries_.begin() + long(gone.mapped()));
    }
    void clear() { *this = {}; }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

private:
    std::unordered_map<std::string_view, size_t> places_;
    std::vector<Ref<AssetData>> entries_;
};
}
