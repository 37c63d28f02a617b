#pragma once
// Rows and tables. A table is its row, its key and its own questions:
//
//     struct SkillLvEntity : DataEntityBase {                              // skill_lv.h
//         int32_t skillId = 0, lv = 0;
//         List<std::string> svals;
//         Key getPrimarykey() const override { return key(skillId, lv); }
//         REFLECTED(SkillLvEntity)
//     };
//     class SkillLvMaster : public MasterTable<SkillLvEntity> {};
//
//     REFLECT(SkillLvEntity, skillId, lv, svals)                           // skill_lv.cpp
//     TABLE(SkillLvMaster, "mstSkillLv")                                   // enters the registry, by the server's name
//
// That is all: table<SkillLvMaster>() is there, and replies reach it.
//
// MasterTable for what the master data brings, PlayerTable for what only replies bring. Fields are named like the
// record's columns, or their json_name in the schema; a column that is left out stays 0 in silence, so a test lists
// them. A column of JSON text lands parsed: in a Value, or in records. Rows are reached through table<X>()
// (data_manager.h).
//
// Callers hold rows in Refs. A reply replaces a row by a new one; the old one stays whole for whoever shows it.
#include "game/masterdata/json_manager.h"
#include "game/masterdata/key.h"
#include "game/masterdata/record_plan.h"
#include "game/masterdata/row_lookup.h"

namespace game {
class DataEntityBase : public Record {
public:
    virtual Key getPrimarykey() const { return {}; }
    virtual void Init() {} // once, when the master data brought the row; rows from replies go without
};

class DataMasterBase {
public:
    DataMasterBase() = default;
    DataMasterBase(const DataMasterBase&) = delete;
    virtual ~DataMasterBase() = default;
    const char* getCacheName() const { return cacheName_; } // the server's name of the table, from TABLE(…)
    virtual const engine::reflect::Type& rowType() const = 0;
    virtual bool isFromMasterData() const = 0;

    // ---- hooks of the tables
    virtual void Clear();                       // a table with caches of its own drops them too
    virtual bool preProcess() { return false; } // builds indexes when all tables are loaded; true: it did work
    virtual void OnRevisionAction() {}          // after every load and every section of a reply that names the table
    virtual uint32_t priority() const { return 999; }   // higher ones load first
    virtual uint32_t WaitCount() const { return 3000; } // rows between two pauses of the loading

    // ---- changes
    // Rows from the table's bytes in the master data, all at once or one with each next(). The first row of a key
    // stays. Damaged bytes throw WireError.
    void load(std::string_view listMessage);
    class Loading {
    public:
        Loading(DataMasterBase& table, std::string_view listMessage); // empties the table; the bytes must stay
        bool next();                                                  // false: all are in

    private:
        DataMasterBase& table_;
        RecordPlan plan_;
        WireReader records_;
        bool isOver_ = false;
    };
    // A section of a reply: a JSON list of rows. All rows are built before anything changes.
    bool Replaced(const Value& rows);
    bool Updated(const Value& rows); // insert or overwrite; a row that is there moves to the end
    bool Deleted(const Value& rows);
    int32_t Revision() const { return revision_; } // raised by every change
    bool Modified(int32_t revision) const { return revision != revision_; }

    // ---- questions of any table
    const std::vector<Ref<DataEntityBase>>& getEntityList() const { return list_; }
    DataEntityBase* find(const Key& key) const; // nothing when no row has it
    bool isSingleEntityExists() const { return list_.size() == 1; }

protected:
    void add(Ref<DataEntityBase> row); // for tables that get rows by other ways

private:
    friend struct TableEntry;
    RowLookup& lookup() const;
    std::vector<Ref<DataEntityBase>> build(const Value& rows) const;
    void remove(const std::vector<DataEntityBase*>& rows);

    const char* cacheName_ = "";
    std::vector<Ref<DataEntityBase>> list_;
    mutable std::unique_ptr<RowLookup> lookup_; // built when first asked; the first row of a key
    int32_t revision_ = 0;
};

template<class Row> class TypedTable : public DataMasterBase {
public:
    using Entity = Row;
    const engine::reflect::Type& rowType() const override { return Row::staticType(); }

    // The row with these key columns, numbers or texts; nothing when there is none.
    template<class... A> Ref<Row> getEntityFromId(const A&... columns) const {
        return static_cast<Row*>(find(key(columns...)));
    }
    Ref<Row> getEntityFromKey(std::string_view text) const { return static_cast<Row*>(find(Key::fromText(text))); }
    template<class... A> bool isEntityExistsFromId(const A&... columns) const { return find(key(columns...)); }
    template<class... A> bool TryGetEntityFromId(Ref<Row>& result, const A&... columns) const {
        return bool(result = getEntityFromId(columns...));
    }
    Ref<Row> getSingleEntity() const {
        return getEntityList().empty() ? nullptr : static_cast<Row*>(getEntityList().front().get());
    }
    Ref<Row> getUserIdEntity() const; // the signed-in player's row; include data_manager.h

    // All rows, in row order: for (auto& row : table.rows())
    class Rows {
    public:
        struct Iterator {
            const Ref<DataEntityBase>* at;
            Row& operator*() const { return static_cast<Row&>(**at); }
            Row* operator->() const { return static_cast<Row*>(at->get()); }
            Iterator& operator++() {
                ++at;
                return *this;
            }
            bool operator==(const Iterator&) const = default;
        };
        explicit Rows(const std::vector<Ref<DataEntityBase>>& list) : list_(list) {}
        Iterator begin() const { return {list_.data()}; }
        Iterator end() const { return {list_.data() + list_.size()}; }
        size_t size() const { return list_.size(); }
        Row& operator[](size_t i) const {
            if (i >= list_.size()) engine::throwMissing("row");
            return static_cast<Row&>(*list_[i]);
        }

    private:
        const std::vector<Ref<DataEntityBase>>& list_;
    };
    Rows rows() const { return Rows(getEntityList()); }
    std::vector<Ref<Row>> getEntitys() const {
        std::vector<Ref<Row>> all;
        for (auto& row : rows()) all.push_back(&row);
        return all;
    }
};
template<class Row> class MasterTable : public TypedTable<Row> {
public:
    bool isFromMasterData() const override { return true; }
};
template<class Row> class PlayerTable : public TypedTable<Row> {
public:
    bool isFromMasterData() const override { return false; }
};

// The list, or an empty one when it is absent.
template<class T> List<T> orEmpty(const List<T>& list) { return list ? list : List<T>(std::vector<T>()); }

// A table of the registry, which makes it when somebody first asks for any. The server's names follow no rule: some are
// misspelt, and stay so.
struct TableEntry {
    const std::type_info& type;
    const char* cacheName;
    std::unique_ptr<DataMasterBase> (*make)();

    std::unique_ptr<DataMasterBase> makeNamed() const {
        auto table = make();
        table->cacheName_ = cacheName;
        return table;
    }
    template<class Table> static bool enter(const char* cacheName) {
        return enter(
            {typeid(Table), cacheName, []() -> std::unique_ptr<DataMasterBase> { return std::make_unique<Table>(); }});
    }
    static bool enter(TableEntry entry);
};
#define TABLE(M, cacheName) static const bool M##_entered = ::game::TableEntry::enter<M>(cacheName);
}
