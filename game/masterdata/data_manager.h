#pragma once
// All tables, by kind and by the server's names.
//
//     auto& quests = DataManager::getMasterData<QuestMaster>();
//
// There is one table of each class for the whole run; it is emptied and filled again, never replaced.
#include "game/common/signed_in.h"
#include "game/masterdata/master_table.h"

namespace game {
struct DataManager {
    static void Initialize(); // makes the tables, or empties them

    template<class Table> static Table& getMasterData() {
        static Table& table = dynamic_cast<Table&>(getMasterData(Table::kind));
        return table;
    }
    static DataMasterBase& getMasterData(DataNameKind::Kind kind); // a failure for a kind without a table
    static DataMasterBase* findTable(std::string_view cacheName);  // nothing when the server means none of ours
    static std::vector<DataMasterBase*> tables();                  // in the order in which they load
    static int32_t getRevisionTotal();                             // changes whenever a table did

    // Fills every table from the master data's bytes. `pause` is called when it is time for the next frame.
    static void load(std::string_view container, const std::function<void()>& pause = {});
    // The rows that a reply brought: deleted, then updated, then replaced ones. Unknown tables are passed over.
    static void updateJsonData(const Value& cache);
};

template<class Row, DataNameKind::Kind K> Ref<Row> TypedTable<Row, K>::getUserIdEntity() const {
    return getEntityFromId(userId());
}
}
