// The manager's set-up: the local list, what was downloaded since, the server's list, and what entries depend on.
#include "game/assets/asset_manager.h"
#include "engine/core/asked.h"
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "engine/device/web_request.h"
#include "game/assets/asset_list.h"
#include "game/assets/asset_storage_cache.h"
#include "game/assets/data_asset.h"
#include "game/assets/download_failure.h"
#include "game/common/android_util.h"
#include "game/common/helpers/aside.h"
#include "game/common/manager_config.h"
#include "game/common/settings.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/net/wire/digest.h"
#include "game/publisher/plugin_scripts.h"
#include <sstream>

namespace game {
FIELDS(AssetManager)

static constexpr int32_t FILE_READ_RETRY_COUNT = 3;

void AssetManager::Initialize() {
    stop(std::exchange(initCRW, 0));
    isInitEnd = true;
    assetBundleReleaseDic.clear();
    bool isFreeing = false;
    for (auto table : {&assetBundleDic, &assetResourceDic}) {
        for (auto& entry : *table) isFreeing |= entry->ReleaseData();
        table->clear();
    }
    if (isFreeing) RequestUnloadUnusedAssets();
    for (auto& job : std::exchange(downLoadList, {})) {
        if (job) job->Abandon();
    }
    CancelDownloadAssetStorageAll();
    downloadSize = 0;
    isPauseDownload = isErrorDialog = false;
    cachePathName = AssetStorageCache::GetPath();
    cacheListFileName = cachePathName + AndroidUtil::ConvertFileNameIfNeed("AssetStorage.txt");
    createCacheListFileName = cachePathName + AndroidUtil::ConvertFileNameIfNeed("AssetStorageCreate.txt");
    backCacheListFileName = cachePathName + AndroidUtil::ConvertFileNameIfNeed("AssetStorageBack.txt");
}
void AssetManager::InitializeAssetStorage() {
    if (!isInitEnd) return;
    isInitEnd = false;
    initCRW = run(InitCR());
}
void AssetManager::SetupAssetStorageAll() {
    queueWhere([](auto& entry) { return entry.IsNeedUpdateVersion(); });
}

// ---- addresses
bool AssetManager::IsOnline() { return PlayerPrefs::GetString(SAVE_KEY, SAVE_DATA_OFFLINE) == SAVE_DATA_ONLINE; }
bool AssetManager::SetOnlineStatus() {
    if (IsOnline()) return false;
    PlayerPrefs::SetString(SAVE_KEY, SAVE_DATA_ONLINE);
    return true;
}
void AssetManager::SetOfflineStatus() { PlayerPrefs::SetString(SAVE_KEY, SAVE_DATA_OFFLINE); }
void AssetManager::DeleteContinueData() { PlayerPrefs::DeleteKey(SAVE_KEY); }
const std::string& AssetManager::DataServerAddress() { return NetworkManager::getDataUrl(); }
std::string AssetManager::ConfigFileAddress() {
    auto version = IsOnline() ? DataManager::assetStorageVersion : "";
    return DataServerAddress() + "AssetStorage." + (version.empty() ? "" : version + ".") + "txt";
}
std::string AssetManager::getUrlString(const std::string& url) {
    if (url.starts_with("file://") || url.starts_with("jar:file://")) return url;
    return url + (url.find('?') == url.npos ? "?t=" : "&t=") + std::to_string(NetworkManager::getTime());
}
std::string AssetManager::getShaName(const std::string& text) {
    auto digest = wire::sha1(text);
    static const auto mask = char(settings::number("net.fileNameMask"));
    for (auto& byte : digest) byte ^= mask;
    return wire::hex(digest) + ".bin";
}

// ---- versions and questions
bool AssetManager::CheckVersion(const std::string& masterVersion, const std::string& dateVersion) {
    return masterVersion == assetBundleMasterVersion && dateVersion == assetBundleDateVersion;
}
bool AssetManager::isExistAssetStorage(const std::string& name) {
    auto manager = Instance();
    return asked("entry", name, manager && manager->assetBundleDic.contains(name));
}
bool AssetManager::isExistAssetStorage(const Names& nameList) {
    return Instance() && std::ranges::all_of(nameList, [](auto& name) { return isExistAssetStorage(name); });
}
bool AssetManager::compAssetStorage(const Ref<AssetData>& data, const std::string& name) {
    return (data ? data->Name() : "") == name;
}
bool AssetManager::compAssetStorageList(const std::vector<Ref<AssetData>>& assetList, const Names& list) {
    return std::ranges::equal(assetList, list, [](auto& entry, auto& name) { return compAssetStorage(entry, name); });
}
void AssetManager::resetAssetStorageVersion(const std::string& path) {
    auto manager = Instance();
    if (!manager) return;
    for (auto& entry : manager->assetBundleDic) {
        if (entry->Name().starts_with(path)) entry->ResetVersion();
    }
}
AssetManager::Names AssetManager::getAssetStorageList(const std::string& path) {
    Names names;
    auto manager = Instance();
    if (!manager) return names;
    for (auto& entry : manager->assetBundleDic) {
        if (entry->Name().starts_with(path)) names.push_back(entry->Name());
    }
    return names;
}

std::vector<Ref<AssetData>> AssetManager::entriesOf(AssetData::Type type) {
    auto manager = Instance();
    if (!manager) return {};
    auto& table = type == AssetData::Type::ASSET_RESOURCE ? manager->assetResourceDic : manager->assetBundleDic;
    return {table.begin(), table.end()};
}

// ---- set-up. Lists are long: other threads read and write them.
using Fault = AssetDataListInfo::Fault;
struct ListWithText : AssetDataListInfo { // its entries are parts of the text
    std::string text;
    Fault fault = Fault::EmptyFirstLine;
};
static std::shared_ptr<const ListWithText> readList(std::optional<std::string> text) {
    auto list = std::make_shared<ListWithText>();
    list->text = std::move(text).value_or("");
    if (!list->text.empty()) list->fault = AssetDataListInfo::read(list->text, *list);
    return list;
}

Task AssetManager::InitCR() {
    co_await until([this] { return !isWritingList; });
    std::error_code ignored;
    std::filesystem::create_directories(cachePathName, ignored);
    if (assetBundleDic.isEmpty() && std::filesystem::exists(cacheListFileName, ignored)) {
        auto failure = std::make_shared<std::string>();
        co_await readLocalList(failure);
        if (!failure->empty()) { // then all of it counts as new
            assetBundleDic.clear();
            assetBundleMasterVersion = assetBundleDateVersion = assetBundleBuildVersion = "";
            co_await tellDeveloper(*failure);
        }
        co_await MergeConfig();
    }
    auto url = ConfigFileAddress();
    WebRequest request({.url = url, .silence = ManagerConfig::TIMEOUT});
    co_await until([&request] { return request.isDone(); });
    if (request.isSuccess()) {
        Aside reading([&bytes = request.bytes()] { return readList(DidAviZerevEvoz::MouseGame3(bytes)); });
        co_await until([&reading] { return reading.isDone(); });
        auto list = reading.result();
        if (list->fault != Fault::None) {
            if (list->fault == Fault::WrongChecksum) log::warn("AssetStorageList download crc error");
            co_await failOver(list->text.empty() ? "AssetStorageList download error : " + url
                                                 : "AssetStorageList download data error");
            co_return;
        }
        co_await applyServerList(list);
    } else if (url.starts_with("http")) { // the app's own files may be without one
        co_await failOver(request.isTimeOut() ? "AssetStorageList download time over" : request.error());
        co_return;
    }
    co_await endOfFrame();
    isInitEnd = true;
    initCRW = 0;
    LoadStart(); // what was asked for meanwhile
}

Task AssetManager::failOver(std::string failure) {
    co_await tellDeveloper(failure);
    isErrorDialog = true;
    co_await DownloadFailure::useNextServer("04");
    isErrorDialog = false;
    initCRW = run(InitCR()); // once more, from the next server
}
Task AssetManager::tellDeveloper(std::string failure) {
    log::warn(failure);
    if (ManagerConfig::ServerDefaultType == "SCRIPT") co_return;
    isErrorDialog = true;
    co_await DownloadFailure::tellDeveloper(failure);
    isErrorDialog = false;
}

Task AssetManager::readLocalList(std::shared_ptr<std::string> failure) {
    Aside reading([file = cacheListFileName] {
        std::optional<std::string> bytes;
        for (int32_t tries = 0; !bytes && tries < FILE_READ_RETRY_COUNT; ++tries) bytes = files::read(file);
        return readList(bytes ? DidAviZerevEvoz::MouseGame8(*bytes) : std::nullopt);
    });
    co_await until([&reading] { return reading.isDone(); });
    auto list = reading.result();
    switch (list->fault) {
    case Fault::None: break;
    case Fault::EmptyFirstLine:
        *failure = list->text.empty() ? "the local list of assets does not decipher"
                                      : "AssetStorage boot load error : ファイル先頭の１行目の内容が空";
        co_return;
    case Fault::NoChecksum:
        *failure = "AssetStorage boot load error : 読み込んだファイルの先頭がチェックサムデータではなかった";
        co_return;
    case Fault::WrongChecksum: *failure = "AssetStorage boot load crc error : チェックサム値が不一致"; co_return;
    case Fault::NoHeader: *failure = "AssetStorage boot load error : アセットバンドルリスト作成失敗"; co_return;
    }
    assetBundleMasterVersion = list->masterVersion;
    assetBundleDateVersion = list->dateVersion;
    assetBundleBuildVersion = list->buildVersion;
    TimeSlice slice;
    for (auto& line : list->dataList) {
        std::string version(line.version);
        assetBundleDic.set(make<AssetData>(AssetData::Type::ASSET_STORAGE, std::string(line.name), version, version,
                                           std::string(line.attrib), line.size, line.crc, std::string(line.keyType),
                                           line.unloadTrue));
        if (slice.isOver()) co_await nextFrame();
    }
}

// What was downloaded since the list was written last.
Task AssetManager::MergeConfig() {
    bool isEmpty = true;
    auto next = AssetLoader::ConfigRead();
    TimeSlice slice;
    while (auto record = next()) {
        assetBundleDic.set(record);
        isEmpty = false;
        if (slice.isOver()) co_await nextFrame();
    }
    if (isEmpty) co_return;
    ConfigWriteRequest();
    co_await endOfFrame();
}

// Entries that the server no longer names are forgotten; their files stay until the cache is cleared.
Task AssetManager::applyServerList(std::shared_ptr<const AssetDataListInfo> list) {
    if (list->masterVersion != assetBundleMasterVersion) assetBundleDic.clear(); // all of it is new
    AssetTable next;
    TimeSlice slice;
    for (auto& line : list->dataList) {
        if (slice.isOver()) co_await nextFrame();
        std::string name(line.name), version(line.version), attrib(line.attrib), keyType(line.keyType);
        if (version.size() < 2) continue; // it says where the file is
        if (auto known = assetBundleDic.find(name)) {
            known->SetUpdateInfo(version, attrib, line.size, line.crc, keyType, line.unloadTrue);
            next.set(known);
        } else if (!next.contains(name)) {
            next.set(make<AssetData>(AssetData::Type::ASSET_STORAGE, name, "", version, attrib, line.size, line.crc,
                                     keyType, line.unloadTrue));
        }
    }
    assetBundleDic = std::move(next);
    assetBundleMasterVersion = list->masterVersion;
    assetBundleDateVersion = list->dateVersion;
    assetBundleBuildVersion = list->buildVersion;
    co_await nextFrame(); // putting the list into words is a frame's work of its own
    ConfigWriteRequest();
}

// ---- writing the local list
void AssetManager::ConfigWriteRequest() {
    if (assetBundleDic.isEmpty()) return;
    std::string body = "@" + assetBundleMasterVersion;
    if (!assetBundleDateVersion.empty()) {
        body += "," + assetBundleDateVersion;
        if (!assetBundleBuildVersion.empty()) body += "," + assetBundleBuildVersion;
    }
    body += "\n";
    body.reserve(assetBundleDic.size() * 120);
    for (auto& entry : assetBundleDic) body += entry->ToString();
    requestConfigWriteData = std::move(body);
    ConfigWrite();
}
void AssetManager::ConfigWrite() {
    if (requestConfigWriteData.empty() || isErrorDialog || isWritingList) return;
    isWritingList = true;
    run(writeList(std::exchange(requestConfigWriteData, "")));
}
Task AssetManager::writeList(std::string body) {
    auto free = CommonServicePluginScript::GetFreeSize(cachePathName);
    bool isFull = free > 0 && free < ManagerConfig::LIMIT_FREE_SIZE;
    Aside writing([=, body = std::move(body), list = cacheListFileName, created = createCacheListFileName,
                   back = backCacheListFileName] {
        if (isFull || !files::write(created, DidAviZerevEvoz::CatGame8(AssetDataListInfo::withChecksum(body))))
            return false;
        // The list is there at any moment: the old one, kept under a second name, until the new one takes its place.
        std::error_code ignored;
        std::filesystem::remove(back, ignored);
        std::filesystem::create_hard_link(list, back, ignored);
        return files::rename(created, list);
    });
    co_await until([&writing] { return writing.isDone(); });
    isWritingList = false;
    if (writing.result()) co_return ConfigWrite(); // another one may be asked for by now
    isErrorDialog = true;
    auto failure = isFull ? "Disk full" : "cannot write " + cacheListFileName;
    if (ManagerConfig::ServerDefaultType != "SCRIPT") DownloadFailure::tellDeveloper(failure);
    DownloadFailure::openRetryDialog(isFull ? "NETWORK_ERROR_DISK_FULL" : "", whileAlive([this] {
                                         isErrorDialog = false;
                                         ConfigWriteRequest();
                                     }));
}

// ---- what entries depend on
Task AssetManager::SetCacheAssetBundleDependencies() {
    bool isSkipped =
        DataManager::ServerControlHasFlag(DataManager::ServerControlFlag::TYPE_SKIP_CACHE_ASSETBUNDLE_DEPENDENCIES);
    log::info(std::string("TYPE_SKIP_CACHE_ASSETBUNDLE_DEPENDENCIES:") + (isSkipped ? "True" : "False"));
    if (isSkipped) co_return;
    assetBundleManifestData = nullptr;
    bool isStarted = loadAssetStorage(ManagerConfig::PlatformName, [this](auto& entry) { buildDependencies(entry); });
    if (isStarted) co_await until([this] { return bool(assetBundleManifestData); });
}
// The manifest: a line for each entry that needs others, "entry: other, other", at any distance.
void AssetManager::buildDependencies(const Ref<AssetData>& manifest) {
    assetBundleManifestData = manifest;
    Cache.clear();
    std::istringstream lines(manifest->GetObjectText("AssetBundleManifest").value_or(""));
    std::string line;
    while (std::getline(lines, line)) {
        auto colon = line.find(':');
        if (colon == line.npos || !assetBundleDic.contains(line.substr(0, colon))) continue;
        Names needed;
        std::istringstream names(line.substr(colon + 1));
        for (std::string name; std::getline(names >> std::ws, name, ',');) {
            if (assetBundleDic.contains(name)) needed.push_back(name);
        }
        if (!needed.empty()) Cache.set(line.substr(0, colon), needed);
    }
}
}
