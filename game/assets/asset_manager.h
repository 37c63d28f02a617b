#pragma once
// The asset storage: everything that is downloaded, by name.
//
//     AssetManager::loadAssetStorage("Back/back10000", [this](auto& entry) { show(entry->GetObject<Texture>()); });
//     …
//     AssetManager::releaseAssetStorage("Back/back10000");
//
// Each load that was accepted adds a user, and each needs its release. A callback runs exactly once for an accepted
// call, at once when the entry is in memory, and with an empty entry when the load was dropped; after a call that gives
// false it never runs. An entry without users goes at the end of the frame, so what the next screen takes over stays.
#include "game/assets/asset_loader.h"
#include "game/assets/asset_table.h"
#include "game/common/application.h"

namespace game {
struct AssetDataListInfo;
class AssetManager : public SingletonMonoBehaviour<AssetManager> {
public:
    using LoadEndDataHandler = AssetLoader::LoadEndDataHandler;
    using Names = std::vector<std::string>;
    struct PlayerPrefs : Application::PlayerPrefs::File {};

    // ---- set-up
    void Initialize();
    void InitializeAssetStorage();
    bool IsInitializeAssetStorage() const { return isInitEnd; }
    void SetupAssetStorageAll(); // queues all that needs a download
    Task SetCacheAssetBundleDependencies();

    // ---- where it comes from: what ships with the app, then the data server
    static constexpr const char *SAVE_KEY = "Assets", *SAVE_DATA_OFFLINE = "offline", *SAVE_DATA_ONLINE = "online";
    static bool IsOnline();
    static bool SetOnlineStatus(); // true when it was not
    static void SetOfflineStatus();
    static void DeleteContinueData();
    static const std::string& DataServerAddress();
    static std::string ConfigFileAddress();
    static const std::string& CachePathName() { return cachePathName; }
    static const std::string& CacheListFile() { return cacheListFileName; }
    static std::string getUrlString(const std::string& url); // never from a cache on the way
    static std::string getShaName(const std::string& text);

    // ---- versions of the list
    static bool CheckVersion(const std::string& masterVersion, const std::string& dateVersion);
    static bool CheckDateVersion(std::string_view dateVersion) {
        return assetBundleDateVersion.starts_with(dateVersion);
    }
    static const std::string& GetMasterVersion() { return assetBundleMasterVersion; }
    static const std::string& GetDateVersion() { return assetBundleDateVersion; }

    // ---- questions
    static bool isExistAssetStorage(const std::string& name);
    static bool isExistAssetStorage(const Names& nameList);
    static bool compAssetStorage(const std::string& name1, const std::string& name2) { return name1 == name2; }
    static bool compAssetStorage(const Ref<AssetData>& data, const std::string& name);
    static bool compAssetStorageList(const Names& list1, const Names& list2) { return list1 == list2; }
    static bool compAssetStorageList(const std::vector<Ref<AssetData>>& assetList, const Names& list);
    static void resetAssetStorageVersion(const std::string& path);      // all below it are downloaded again
    static Names getAssetStorageList(const std::string& path);          // names that begin with it
    static std::vector<Ref<AssetData>> entriesOf(AssetData::Type type); // loaded or not
    static bool isNeedDownload(const std::string& name);
    static bool isNeedDownload(const Names& nameList);

    // ---- loading. The first two bring along what an entry depends on, the others load it alone.
    static bool loadAssetStorage(const std::string& name, LoadEndDataHandler callbackFunc);
    static bool loadAssetStorage(const Names& nameList, Callback callbackFunc);
    bool LoadAssetStorage(const std::string& name, LoadEndDataHandler callbackFunc, int32_t loadParallelMax);
    bool LoadAssetStorage(const Names& nameList, Callback callbackFunc, int32_t loadParallelMax); // runs it in any case
    static bool loadAsset(AssetData::Type type, const std::string& name, LoadEndDataHandler callbackFunc);
    bool LoadAsset(const std::string& name, LoadEndDataHandler callbackFunc);
    static Ref<AssetData> loadAssetResource(const std::string& name);

    // ---- only downloading: no user is added
    static bool downloadAssetStorage(const std::string& name, LoadEndDataHandler callbackFunc);
    static bool downloadAssetStorage(const Names& nameList, Callback callbackFunc);
    bool DownloadAssetStorage(const std::string& name, LoadEndDataHandler callbackFunc, int32_t loadParallelMax);
    bool DownloadAssetStorage(const Names& nameList, Callback callbackFunc, int32_t loadParallelMax);

    // ---- what is in memory: no user is added
    static Ref<AssetData> getAssetStorage(const std::string& name);
    static std::vector<Ref<AssetData>> getAssetStorage(const Names& nameList);
    static bool getAssetStorage(const std::string& name, LoadEndDataHandler callbackFunc); // joins a load under way
    static Ref<AssetData> getAsset(AssetData::Type type, const std::string& name);         // also what isn't loaded
    static bool getAsset(AssetData::Type type, const std::string& name, LoadEndDataHandler callbackFunc);
    static bool getAsset(const std::string& name, LoadEndDataHandler callbackFunc);
    static Ref<AssetData> getAssetResource(const std::string& name);
    Ref<AssetData> GetAsset(const std::string& name); // of the storage, or else a built-in one

    // ---- releasing
    static void releaseAssetStorage(const std::string& name); // with what it depends on
    static void releaseAssetStorage(const Names& nameList);
    static void releaseAsset(AssetData::Type type, const std::string& name);
    static void releaseAsset(AssetData::Type type, const Names& nameList);
    static void releaseAsset(const Ref<AssetData>& assetInfo);
    static void releaseAsset(const std::vector<Ref<AssetData>>& assetInfoList);
    static void releaseAssetResource(const std::string& name);
    static void ReleaseReservation(Ref<AssetData> info); // its last user went

    // ---- the queue
    void AddLoadWaitStatus(Ref<AssetData> info, LoadEndDataHandler callbackFunc = {});
    void AddLoadWaitStatus(Callback callbackFunc); // runs when its turn comes
    bool AddEntryLoadStatus(AssetData::Type type, const std::string& name, LoadEndDataHandler callbackFunc);
    bool AddCallbackLoadStatus(AssetData::Type type, const std::string& name, LoadEndDataHandler callbackFunc);
    bool CheckEntryLoadStatus(AssetData::Type type, const std::string& name); // it is on its way
    bool LoadStart();
    static bool LoadIsBusy();
    static bool DownloadIsBusy(); // it waits for the server: what is only read from the device is soon there

    // ---- freeing what nobody uses
    void RequestUnloadUnusedAssets(Callback callback = {});
    static bool InProgressUnloadUnusedAssets();
    Task WaitForExecutionUnloadUnuseAssets(); // until nothing is asked for or under way

    // ---- downloads by attribute
    void DownloadAssetStorageAttribute(const std::string& attrib, int32_t loadParallelMax);
    void DownloadAssetStorageAttribute(const Names& attribList, int32_t loadParallelMax);
    Task DownloadAssetStorageAttributeWithCheckDialog(std::string attrib, int32_t loadParallelMax); // asks the player
    bool isDownloadAssetStorageCheck(const std::string& attrib) const;
    static int64_t getDownloadSize(); // bytes still to come
    std::string GetDownloadSizeString() const { return ConvertDownloadSizeToString(getDownloadSize()); }
    static std::string ConvertDownloadSizeToString(int64_t size);
    static void pauseDownloadAssetStorage();
    static void resumeDownloadAssetStorage();
    static void cancelDownloadAssetStorage(); // those that have not begun and nobody waits for
    void DownloadAssetStorageAll(int32_t loadParallelMax);
    void CancelDownloadAssetStorageAll();

    void ConfigWriteRequest();  // writes the local list, by another thread
    void lateUpdate() override; // lets go of what has no user
    COMPONENT(AssetManager)

private:
    struct LoadWaitStatus {
        Ref<AssetData> data; // nothing: a marker
        Callback callbackFunc;
        std::vector<LoadEndDataHandler> callbackFunc2;
    };
    Task InitCR();
    Task readLocalList(std::shared_ptr<std::string> failure);
    Task MergeConfig();
    Task applyServerList(std::shared_ptr<const AssetDataListInfo> list);
    Task failOver(std::string failure);
    Task tellDeveloper(std::string failure);
    void ConfigWrite();
    Task writeList(std::string body);
    Ref<AssetData> join(AssetData::Type type, const std::string& name, LoadEndDataHandler callbackFunc);
    Task DelayLoadStart();
    Task unloadUnused();
    void OnEndLoadAssetStorage(AssetLoader* loader);
    void buildDependencies(const Ref<AssetData>& manifest);
    bool isTaken(const AssetData& entry, const Names& attributes) const;
    void queueWhere(const std::function<bool(const AssetData&)>& isWanted); // but for what is on its way already
    void queueAttributes(const Names& attributes);
    template<class Load> static bool withDependencies(const std::string& name, LoadEndDataHandler callback, Load load);
    template<class Load> static bool allOf(const Names& nameList, Callback callback, Load load);

    AssetTable assetBundleDic, assetResourceDic;
    Dict<std::string, Ref<AssetData>> assetBundleReleaseDic;
    Dict<std::string, Names> Cache; // what entries depend on, at any distance
    Ref<AssetData> assetBundleManifestData;
    std::deque<LoadWaitStatus> downLoadWaitList;
    std::vector<Ptr<AssetLoader>> downLoadList;
    std::vector<Callback> unloadCallbacks;
    std::string requestConfigWriteData;
    int64_t downloadSize = 0;
    int32_t loadParallelMax = 1;
    uint32_t initCRW = 0;
    bool isInitEnd = true, isErrorDialog = false, isPauseDownload = false, isWritingList = false;
    bool requestUnloadUnusedAssets = false, inProgressUnloadUnusedAssets = false;

    static inline std::string cachePathName, cacheListFileName, createCacheListFileName, backCacheListFileName;
    static inline std::string assetBundleMasterVersion, assetBundleDateVersion, assetBundleBuildVersion;
};
}
