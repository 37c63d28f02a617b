/*
 * Scans a serialized list once for the key and position of each record, and builds rows from those
 * positions later. The places are sorted by key, so that a single row is found by binary search
 * and just its bytes are fetched; makeAll fetches the whole list at once for the rest. A place
 * whose record has been read carries Made as its length and isn't read again.
 */
#include "game/masterdata/stored_table.h"
#include "game/masterdata/record_list.h"
#include <algorithm>
#include <google/protobuf/descriptor.h>

namespace game {
static constexpr auto Gone = "the master data can no longer be read";

// Columns are compared with the JSON names, which protobuf by default derives in camel case:
// skill_id becomes skillId.
static uint64_t numberOf(const google::protobuf::Descriptor& record, std::string_view column) {
    for (int32_t i = 0; i < record.field_count(); ++i) {
        if (record.field(i)->json_name() == column) return uint64_t(record.field(i)->number());
    }
    engine::throwMissing("key column of a record");
}

StoredRecords::Fetch StoredRecords::keep(std::string_view listMessage) {
    // The function owns a copy of the bytes, so it still works when the caller's buffer is gone.
    return [kept = std::string(listMessage)](uint64_t at, size_t length) { return kept.substr(at, length); };
}
StoredRecords::StoredRecords(const engine::reflect::Type& row, Key key, std::string_view listMessage, Fetch fetch)
    : row_(&row),
      fetch_(std::move(fetch)),
      size_(listMessage.size()) {
    auto& record = recordDescriptor(row.name);
    plan_ = std::make_shared<const RecordPlan>(row, record);
    auto first = numberOf(record, key[0]), second = key[1] ? numberOf(record, key[1]) : 0;
    WireReader list(listMessage);
    while (auto bytes = nextRecord(list)) {
        // The keys start at 0 because a record leaves a 0 out. The position counts from the start
        // of the list, which is what a later fetch needs.
        Place place{0, 0, uint32_t(bytes->data() - listMessage.data()), uint32_t(bytes->size())};
        for (WireReader in(*bytes); !in.isAtEnd();) {
            auto tag = in.number();
            // A tag is the field number times 8 plus the wire type, and plain numbers have type 0:
            // field 8 has the tag 64. Without a second column the comparison below is with 0,
            // which no valid tag has, as field numbers begin at 1.
            if (tag == first << 3)
                place.first = int32_t(in.number());
            else if (tag == second << 3)
                place.second = int32_t(in.number());
            else
                in.skip(uint32_t(tag & 7));
        }
        places_.push_back(place);
    }
    places_.shrink_to_fit();
    auto byKey = [](auto& place) { return std::pair(place.first, place.second); };
    // The sort must be stable: unique keeps the front one of equal keys, which is then the
    // earliest in the list.
    std::ranges::stable_sort(places_, {}, byKey);
    auto again = std::ranges::unique(places_, {}, byKey); // the first row of a key stays
    places_.erase(again.begin(), again.end());
}

Ref<DataEntityBase> StoredRecords::make(Place& place, std::string_view record) {
    if (record.size() != place.length) throw WireError(Gone);
    auto row = readRow(*row_, *plan_, WireReader(record));
    // Set after reading, so that a record that throws isn't marked as made. One that gives no row
    // is marked too and isn't tried again.
    place.length = Made;
    return row;
}
Ref<DataEntityBase> StoredRecords::make(int32_t first, int32_t second) {
    auto isBefore = [](auto& place, auto& key) { return std::pair(place.first, place.second) < key; };
    auto place = std::lower_bound(places_.begin(), places_.end(), std::pair(first, second), isBefore);
    bool isThere = place != places_.end() && place->first == first && place->second == second;
    return isThere && place->length != Made ? make(*place, fetch_(place->at, place->length)) : nullptr;
}
std::vector<Ref<DataEntityBase>> StoredRecords::makeAll() {
    // Made places go first, since their length no longer tells the size of a record.
    std::erase_if(places_, [](auto& place) { return place.length == Made; });
    std::ranges::sort(places_, {}, &Place::at);
    std::vector<Ref<DataEntityBase>> rows;
    if (places_.empty()) return rows;
    auto list = fetch_(0, size_);
    if (list.size() != size_) throw WireError(Gone);
    for (auto& place : places_)
        if (auto row = make(place, std::string_view(list).substr(place.at, place.length))) rows.push_back(row);
    places_.clear();
    return rows;
}
}
