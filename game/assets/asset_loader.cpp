#include "game/assets/asset_loader.h"
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "game/assets/asset_bundle.h"
#include "game/assets/asset_list.h"
#include "game/assets/asset_manager.h"
#include "game/assets/asset_storage_cache.h"
#include "game/assets/checked_download.h"
#include "game/assets/download_failure.h"
#include "game/assets/sealed_file.h"
#include "game/common/helpers/aside.h"
#include "game/common/manager_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/net/network_ui.h"
#include "game/net/wire/crc32.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/publisher/plugin_scripts.h"
#include <algorithm>
#include <fstream>

namespace game {
FIELDS(AssetLoader)

void AssetLoader::AddCallback(LoadEndDataHandler callbackFunc) {
    if (callbackFunc) endCallback2.push_back(std::move(callbackFunc));
}
void AssetLoader::StartLoad(LoadEndHandler callbackFunc) {
    endCallback = std::move(callbackFunc);
    isDownload = isRequestDownload = data->IsNeedUpdateVersion();
    loading = run(LoadDataCR());
}

// Whoever waits may fail; the job ends all the same.
template<class Call, class... With> static void tell(const Call& call, const AssetData& entry, const With&... with) {
    try {
        if (call) call(with...);
    } catch (const std::exception& failure) {
        log::error("after loading " + entry.Name() + ": " + failure.what());
    }
}
void AssetLoader::Abandon() {
    stop(loading);
    for (auto& callback : std::exchange(endCallback2, {})) tell(callback, *data, data); // with an empty entry
    destroy(this);
}
int32_t AssetLoader::LoadSize() const {
    if (!isDownload) return data->Size();
    int32_t loaded = progress ? int32_t(progress() * float(data->Size())) : 0;
    return std::max(0, std::min(loaded, data->Size() - 1)); // all of it only once the file is found good
}

Task AssetLoader::LoadDataCR() {
    while (true) {
        if (isDownload) {
            if (data->Url().empty()) break; // the server has it no longer, and no other try helps
            co_await download();
            if (outcome == Outcome::Abandoned || NetworkManager::IsRebootBlock()) co_return;
            if (outcome == Outcome::Again && AssetManager::isExistAssetStorage(data->Name())) continue;
        }
        if (isDownload || data->EntryCount() < 1) break;
        co_await readBack();
        if (outcome == Outcome::Done) break;
        data->ResetVersion(); // the cached copy is gone or damaged
        isDownload = isRequestDownload = true;
    }
    EndLoad();
}

// ---- from the data server into the cache
Task AssetLoader::download() {
    outcome = Outcome::Again;
    auto free = CommonServicePluginScript::GetFreeSize(AssetStorageCache::GetPath());
    if (free >= 1 && free < ManagerConfig::LIMIT_FREE_SIZE) {
        DownloadFailure::AssetLoadLogError("Disk full");
        co_await DownloadFailure::tellDeveloper("Disk full");
        co_await DownloadFailure::askToRetry("NETWORK_ERROR_DISK_FULL");
        co_return;
    }
    auto url = data->Url();
    bool isTried = data->IsAssetBundle() && data->EntryCount() > 0; // a bundle that is needed must decipher, too
    std::shared_ptr web = WebRequestFileWithCrcCheck::CreateRequest(
        url, data->Path(), isTried, data->Key(), ManagerConfig::TIMEOUT, size_t(std::max(data->Size(), 0)));
    auto& request = web->request;
    auto& handler = *web->handler;
    progress = [web] { return web->request.progress(); };
    co_await until([&request] { return request.isDone(); });

    if (request.isTimeOut()) {
        auto failure = "(" + url + ")\n\nAssetBundle file download time over";
        DownloadFailure::AssetLoadLogError(failure);
        co_await DownloadFailure::tellDeveloper(failure);
        co_await DownloadFailure::useNextServer("02");
        co_return;
    }
    if (request.isSuccess()) handler.CompleteContent();
    if (!request.isSuccess() || !handler.error().empty()) {
        log::info("(" + url + ")\n\n" + (handler.error().empty() ? request.error() : handler.error()));
        co_await DownloadFailure::useNextServer("01");
        co_return;
    }
    if (handler.Crc() != data->Crc()) {
        auto failure = "(" + url + ")\n\nAssetBundle file check sum error\nlist crc (" + std::to_string(data->Crc()) +
                       ")\nfile crc (" + std::to_string(handler.Crc()) + ")";
        DownloadFailure::AssetLoadLogError(failure);
        co_await DownloadFailure::tellDeveloper(failure);
        if (!NetworkManager::IsRebootBlock()) co_await checkList();
        co_return;
    }
    Aside keeping([handler = web->handler] { return handler->commit(); }); // waits for the disk
    co_await until([&keeping] { return keeping.isDone(); });
    if (!keeping.result()) {
        co_await DownloadFailure::useNextServer("01");
        co_return;
    }
    if (handler.Crc() != data->Crc()) co_return; // a new list came meanwhile
    data->UpdateVersion();
    progress = nullptr;
    isDownload = false;
    outcome = Outcome::Done;
}

// A file that doesn't fit the list: is the server's file damaged, or is the list old?
Task AssetLoader::checkList() {
    auto url = AssetManager::ConfigFileAddress();
    WebRequest request({.url = url, .silence = ManagerConfig::TIMEOUT});
    co_await until([&request] { return request.isDone(); });
    bool isRemote = url.starts_with("http");
    std::string failure;
    std::string text;
    AssetDataListInfo list;
    if (request.isTimeOut()) {
        failure = "AssetStorageList download time over";
    } else if (!request.isSuccess()) {
        if (isRemote) failure = request.error();
    } else {
        text = DidAviZerevEvoz::MouseGame3(request.bytes()).value_or("");
        auto fault = text.empty() ? AssetDataListInfo::Fault::None : AssetDataListInfo::read(text, list);
        bool isSound = fault == AssetDataListInfo::Fault::None || fault == AssetDataListInfo::Fault::NoHeader;
        if (text.empty()) failure = "AssetStorageList download error";
        if (!isSound) failure = "AssetStorageList download data error";
    }
    if (!failure.empty()) {
        co_await DownloadFailure::tellDeveloper(failure);
        co_await DownloadFailure::useNextServer("04");
        co_return;
    }
    auto own = std::ranges::find(list.dataList, data->Name(), &AssetDataListInfo::Entry::name);
    bool isListSame = !list.hasHeader || AssetManager::CheckVersion(list.masterVersion, list.dateVersion);
    if (isListSame && own != list.dataList.end() && own->crc == data->Crc()) {
        co_await DownloadFailure::useNextServer("03");
        co_return;
    }
    askForReboot();
    outcome = Outcome::Abandoned;
}

// ---- from the cache into memory
Task AssetLoader::readBack() {
    outcome = Outcome::Again;
    if (data->IsAssetBundle()) {
        auto file = std::make_shared<SealedFile>(data->Path(), data->Key());
        Aside reading([file, crc = data->Crc()] {
            auto fetch = [file](uint64_t at, size_t length) { return file->read(at, length); };
            bool isSound = file->size() && file->crc() == crc;
            return std::pair(isSound, isSound ? AssetBundle::unpack(file->size(), fetch) : std::nullopt);
        });
        co_await nextFrame(); // however quick it is, whoever asked hears of it later
        if (!DataManager::ServerControlHasFlag(DataManager::ServerControlFlag::TYPE_LOADALLASSETS_ASYNV_HIDE))
            co_await until([&reading] { return reading.isDone(); });
        auto [isSound, parts] = reading.result(); // else the frame waits for it
        if (!isSound) co_return;
        if (!parts) log::error("not a bundle: " + data->Name());
        if (parts && data->EntryCount() > 0 && data->IsEmpty())
            data->SetAssetBundleData(AssetBundle::read(*parts, data->Name()));
    } else {
        co_await until([] { return !AssetManager::InProgressUnloadUnusedAssets(); });
        WebRequest request({.url = WebRequest::fileAddress(data->Path())});
        co_await until([&request] { return request.isDone(); });
        if (!request.isSuccess() || Crc32::Compute(request.bytes()) != data->Crc()) co_return;
        if (data->EntryCount() > 0) data->SetData(request.bytes());
    }
    outcome = Outcome::Done;
}

void AssetLoader::askForReboot() {
    auto& ui = NetworkUi::current();
    auto key = ui.isDuringStartup() ? "NETWORK_ERROR_ASSET_UPDATE_BOOT" : "NETWORK_ERROR_ASSET_UPDATE";
    ui.openDialog(NetworkUi::Dialog::Error, "", text(key), [](bool) { DownloadFailure::leaveGame(); });
}

void AssetLoader::EndLoad() {
    tell(endCallback, *data, this);
    for (auto& callback : endCallback2) tell(callback, *data, data);
    log::info("endload:" + data->Name());
    destroy(this);
}

// ---- the journal
void AssetLoader::ConfigWrite() const { // a torn record is no record, so nobody waits for the disk
    std::ofstream(data->Path() + ".data", std::ios::binary) << data->toRecord();
}
std::function<Ref<AssetData>()> AssetLoader::ConfigRead() {
    struct Reader {
        std::vector<files::Path> records;
        size_t next = 0;
        Ref<AssetData> operator()() {
            if (next > 0) files::remove(records[next - 1]);
            for (; next < records.size(); files::remove(records[next++])) {
                auto file = records[next];
                if (!std::filesystem::exists(file.replace_extension())) continue; // what it tells of is gone
                auto bytes = files::read(records[next]);
                auto entry = bytes ? AssetData::fromRecord(*bytes) : nullptr;
                if (!entry) continue;
                ++next;
                return entry;
            }
            next = 0;
            records.clear();
            return {};
        }
    };
    return Reader{files::list(AssetManager::CachePathName(), "*.data")};
}
}
