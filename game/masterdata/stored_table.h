#pragma once
// A large table of which single rows are asked for. Each is read from its record when somebody first asks for it, and
// stays; the others stay in the file.
//
//     struct SkillLvMaster : StoredTable<SkillLvEntity> {
//         SkillLvMaster() : StoredTable("skillId", "lv") {}
//     };
//
// Its key is one or two numbers, the columns that the table names.
#include "game/masterdata/master_table.h"

namespace game {
// A row of the master data; nothing, and a line in the log, when what it holds makes no sense.
Ref<DataEntityBase> readRow(const engine::reflect::Type& type, const RecordPlan& plan, WireReader record);

class StoredRecords {
public:
    using Key = std::array<const char*, 2>;                               // the second may be missing
    using Fetch = std::function<std::string(uint64_t at, size_t length)>; // bytes of the list, again and later
    static Fetch keep(std::string_view listMessage);                      // from memory
    StoredRecords() = default;
    // Finds the key of each record; long work for any thread. Damaged bytes throw WireError.
    StoredRecords(const engine::reflect::Type& row, Key key, std::string_view listMessage, Fetch fetch);
    Ref<DataEntityBase> make(int32_t first, int32_t second); // once; nothing when there is none, or no longer
    std::vector<Ref<DataEntityBase>> makeAll();              // the rest, in row order

private:
    struct Place {
        int32_t first, second;
        uint32_t at, length; // of its record; the length is Made once there is a row
    };
    static constexpr uint32_t Made = UINT32_MAX;
    Ref<DataEntityBase> make(Place& place, std::string_view record);
    const engine::reflect::Type* row_ = nullptr;
    std::shared_ptr<const RecordPlan> plan_;
    Fetch fetch_;
    size_t size_ = 0;
    std::vector<Place> places_; // by their keys
};

class StoredRows { // what the loading and replies need of every such table
public:
    virtual ~StoredRows() = default;
    virtual StoredRecords read(std::string_view listMessage, StoredRecords::Fetch fetch) const = 0; // on any thread
    virtual void take(StoredRecords records) = 0; // in place of all that the table has
    virtual void makeAll() const = 0;             // for who asks for the rows as a list
};

template<class Row> class StoredTable : public MasterTable<Row>, public StoredRows {
    using Base = MasterTable<Row>;

public:
    explicit StoredTable(const char* first, const char* second = nullptr) : key_{first, second} {}
    Ref<Row> getEntityFromId(int32_t first, int32_t second = 0) const {
        if (auto known = key_[1] ? Base::getEntityFromId(first, second) : Base::getEntityFromId(first)) return known;
        Ref<Row> row = static_cast<Row*>(records_.make(first, second).get());
        if (row) enter(row);
        return row;
    }
    bool isEntityExistsFromId(int32_t first, int32_t second = 0) const { return bool(getEntityFromId(first, second)); }
    bool TryGetEntityFromId(Ref<Row>& result, int32_t first, int32_t second = 0) const {
        return bool(result = getEntityFromId(first, second));
    }
    Ref<Row> getEntityFromKey(std::string_view text) const = delete;
    typename Base::Rows rows() const {
        makeAll();
        return Base::rows();
    }
    std::vector<Ref<Row>> getEntitys() const {
        makeAll();
        return Base::getEntitys();
    }

    void Clear() override {
        records_ = {};
        Base::Clear();
    }
    StoredRecords read(std::string_view listMessage, StoredRecords::Fetch fetch) const override {
        return {Row::staticType(), key_, listMessage, std::move(fetch)};
    }
    void take(StoredRecords records) override {
        Clear();
        records_ = std::move(records);
    }
    void makeAll() const override {
        for (auto& row : records_.makeAll()) {
            if (!this->find(row->getPrimarykey())) enter(row); // a reply may have brought a newer one
        }
    }

private:
    void enter(Ref<DataEntityBase> row) const { const_cast<StoredTable*>(this)->add(std::move(row)); }
    StoredRecords::Key key_;
    mutable StoredRecords records_;
};
}
