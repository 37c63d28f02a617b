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

    // ---- what the server tells about itself and its data
    static inline int32_t serverId = 1001; // the game server that the player chose
    static inline int32_t isLsm = 0;       // not 0: replies are signed, and others are refused
    static inline bool isLogin = false;    // the publisher knows the player
    static inline std::string assetStorageVersion, bandAidVer, isCloseSvtGetEffect = "0000";
    static inline int32_t VoiceLabelSet = 0, NpVoiceLabelSet = 0; // 0: voices show no texts, and the option is hidden
    static inline List<int32_t> closeAttackHaveMoreBUff{}; // servants whose attacks don't run their side effects twice

    // The installed master data.
    static int32_t getMasterDataVersion() { return dataVersion; }
    static int64_t getMasterDateVersion() { return dateVersion; }
    static void setMasterVersion(int32_t dataVer, int64_t dateVer) { // in memory only
        dataVersion = dataVer;
        dateVersion = dateVer;
    }

    // The rows that a reply brought: deleted, then updated, then replaced ones. Unknown tables are passed over.
    static void updateJsonData(const Value& cache);

private:
    static inline int32_t dataVersion = 0;
    static inline int64_t dateVersion = 0;
};

template<class Row, DataNameKind::Kind K> Ref<Row> TypedTable<Row, K>::getUserIdEntity() const {
    return getEntityFromId(userId());
}
}
