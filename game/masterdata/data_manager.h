#pragma once
// All tables, by their classes and by the server's names.
//
//     auto& quests = table<QuestMaster>();
//     auto quest = quests.getEntityFromId(questId);
//
// There is one table of each class for the whole run; it is emptied and filled again, never replaced.
#include "game/common/signed_in.h"
#include "game/masterdata/master_table.h"

namespace engine {
class Task;
}
namespace game {
struct DataManager {
    static void Initialize(); // makes the tables, or empties them

    static DataMasterBase& getMasterData(const std::type_info& table); // a failure for one without TABLE(…)
    static DataMasterBase* findTable(std::string_view cacheName);      // nothing when the server means none of ours
    static std::vector<DataMasterBase*> tables();                      // in the order in which they load
    static int32_t getRevisionTotal();                                 // changes whenever a table did

    static void load(std::string_view container); // fills every table from the master data's bytes, at once

    // ---- what the server tells about itself and its data
    static inline int32_t serverId = 1001; // the game server that the player chose
    static inline int32_t isLsm = 0;       // not 0: replies are signed, and others are refused
    static inline bool isLogin = false;    // the publisher knows the player
    static inline std::string assetStorageVersion, bandAidVer, isCloseSvtGetEffect = "0000";
    static inline int32_t VoiceLabelSet = 0, NpVoiceLabelSet = 0; // 0: voices show no texts, and the option is hidden
    static inline List<int32_t> closeAttackHaveMoreBUff{}; // servants whose attacks don't run their side effects twice

    // Switches of single behaviours, as the server set them last; the next start begins with them.
    enum class ServerControlFlag : int32_t {
        TYPE_GACHA_NOTICE = 1,
        APPLICATION_QUIT = 2,
        TYPE_CLOSE_FREE_URL = 4,
        TYPE_OPEN_PROJECT_CHANGE_SCENE_ERROR = 8,
        TYPE_SETTINGS_SETFPS_HIDE = 16,
        TYPE_LOADALLASSETS_ASYNV_HIDE = 32,
        TYPE_SKIP_CACHE_ASSETBUNDLE_DEPENDENCIES = 64,
        TYPE_CRASH_REPORT = 128,
        TYPE_CLOSE_FIX_INJECT = 256,
        TYPE_CLOSE_INDICIDUALITIES_FIX = 512,
        TYPE_CLOSE_FIX_CODE_MISSION = 1024,
        TYPE_CLOSE_FIX_CODE_TEMP2 = 2048
    };
    static int32_t serverControlFlag();
    static void serverControlFlag(int32_t flags);
    static bool ServerControlHasFlag(ServerControlFlag typeFlag) { return serverControlFlag() & int32_t(typeFlag); }

    // An enciphered packet with the addresses of the game's web pages. What is none changes nothing.
    static void setWebViewData(const std::string& packet);
    static void updateWebViewData();

    // ---- the master data on this device
    enum class ReadMasterVersionResult : int32_t { BUSY, OK, CRYPT_ERROR, JSON_ERROR, READ_ERROR, EMPTY_MASTER_ERROR };
    enum class UpdateMasterDataResult : int32_t {
        BUSY,
        OK,
        CRYPT_ERROR,
        JSON_ERROR,
        WRITE_ERROR,
        EMPTY_MASTER_ERROR,
        EMPTY_MASTER_DATA_ERROR
    };
    // Which version is installed; 0 when its file is missing, damaged or another build's.
    static void readMasterVersion();
    static ReadMasterVersionResult getReadMasterVersionResult();
    static int32_t getMasterDataVersion() { return dataVersion; }
    static int64_t getMasterDateVersion() { return dateVersion; }
    static void setMasterVersion(int32_t dataVer, int64_t dateVer) { // in memory only
        dataVersion = dataVer;
        dateVersion = dateVer;
    }
    // Takes over a downloaded file, which the next updateProtobufData() installs. One of the installed version is not
    // used. When it is damaged that is a failure, and the old version stays.
    static void setMasterData(int32_t dataVer, int64_t dateVer, const std::string& path);
    // Installs what waits and fills all tables, over several frames. `isUseTips` lets the loading screen show profiles.
    static engine::Task updateProtobufData(bool isUseTips);
    static UpdateMasterDataResult getUpdateMasterDataResult();

    static std::string getCachePath();
    static std::string getFixPatchPath();
    static std::string getOldEnvCachePath();
    static std::string getCacheVersionFileName();
    static std::string getCachePBFileName();
    static void ClearCacheAll();
    static void ClearOldEnvCacheAll();
    static void ClearFixCacheAll();

    // The rows that a reply brought: deleted, then updated, then replaced ones. Unknown tables are passed over.
    static void updateJsonData(const Value& cache);
    static void setServerHash(std::string_view text); // without a line feed at its end
    static const std::string& getServerHash();

private:
    static std::string installedData(); // installs what waits first
    static void finishInstall();
    static inline int32_t dataVersion = 0;
    static inline int64_t dateVersion = 0;
};

template<class Row> Ref<Row> TypedTable<Row>::getUserIdEntity() const { return getEntityFromId(userId()); }

template<class Table> Table& table() {
    static Table& only = static_cast<Table&>(DataManager::getMasterData(typeid(Table)));
    return only;
}
}
