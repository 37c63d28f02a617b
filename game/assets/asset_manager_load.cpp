// The manager's queue: loading, downloading and releasing entries.
#include "engine/core/answer.h"
#include "engine/core/asked.h"
#include "engine/core/log.h"
#include "engine/core/tell_each.h"
#include "engine/scene/resources.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/net/network_ui.h"

namespace game {
using Type = AssetData::Type;

// ---- loading
bool AssetManager::LoadAssetStorage(const std::string& name, LoadEndDataHandler callbackFunc, int32_t parallel) {
    // A name due to be freed at the end of the frame is taken back here, so a screen that asks for
    // what the last one let go of finds it still in memory.
    assetBundleReleaseDic.remove(name);
    // Asked before the entry itself, because one on its way is still empty and would otherwise be
    // queued a second time. Joining also adds the user, so this return must come before AddEntry
    // below.
    if (AddEntryLoadStatus(Type::ASSET_STORAGE, name, callbackFunc)) return true;
    auto entry = asked("entry", name, assetBundleDic.find(name));
    if (!entry) return false;
    // The user is added before the callback runs or the request is queued. A callback may thus
    // release the entry at once, and cancelDownloadAssetStorage spares the request because it
    // counts users.
    entry->AddEntry();
    if (!entry->IsEmpty()) {
        if (callbackFunc) callbackFunc(entry);
        return true;
    }
    AddLoadWaitStatus(entry, std::move(callbackFunc));
    // One limit serves the whole queue, so the latest call decides for everything that still
    // waits, also for what others queued.
    loadParallelMax = parallel;
    LoadStart();
    return true;
}

// The named one comes last, so that what it needs is there.
template<class Load>
bool AssetManager::withDependencies(const std::string& name, LoadEndDataHandler callback, Load load) {
    auto manager = Instance();
    if (!manager) return false;
    // Cache already holds the needs at any distance, so one pass over it is enough and each name
    // is loaded alone. Without an entry there, the callback goes straight to the single load.
    auto needed = manager->Cache.find(name);
    if (!needed) return load(*manager, name, std::move(callback));
    // A copy, since the name itself is added and Cache must keep only the needs. If Cache gives b
    // and c for a, the order of asking is b, c, a.
    auto names = *needed;
    names.push_back(name);
    // The full count is set before the first load, because a callback can run inside the load when
    // the entry is in memory. Counting up on the way would reach zero too early.
    auto left = std::make_shared<size_t>(names.size());
    auto count = [left, callback](const Ref<AssetData>& entry) {
        if (--*left == 0 && callback) callback(entry);
    };
    // all_of stops at the first name that is refused. The names from there on never count down, so
    // the callback does not run after false.
    return std::ranges::all_of(names, [&](auto& each) { return load(*manager, each, count); });
}
template<class Load> bool AssetManager::allOf(const Names& nameList, Callback callback, Load load) {
    // With no names nothing would ever count down, so the callback has to be run here.
    if (nameList.empty()) {
        if (callback) callback();
        return true;
    }
    auto left = std::make_shared<size_t>(nameList.size());
    auto count = [left, callback](const Ref<AssetData>&) {
        if (--*left == 0 && callback) callback();
    };
    // With three names of which the second is refused, the count goes from 3 to 2 at the lowest,
    // as the third is never asked for. The callback stays silent and the caller gets false.
    return std::ranges::all_of(nameList, [&](auto& name) { return load(name, count); });
}
bool AssetManager::loadAssetStorage(const std::string& name, LoadEndDataHandler callbackFunc) {
    return withDependencies(name, std::move(callbackFunc), [](auto& manager, auto& each, auto callback) {
        return manager.LoadAssetStorage(each, std::move(callback), 1);
    });
}
bool AssetManager::loadAssetStorage(const Names& nameList, Callback callbackFunc) {
    return allOf(nameList, std::move(callbackFunc),
                 [](auto& name, auto callback) { return loadAssetStorage(name, std::move(callback)); });
}
bool AssetManager::LoadAssetStorage(const Names& nameList, Callback callbackFunc, int32_t parallel) {
    // One more than the names: the list is complete only once all were asked for.
    auto left = std::make_shared<size_t>(1);
    // Runs once for each accepted name and once for the list itself. With two names already in
    // memory the count goes 1, 2, 1, 2, 1 and reaches 0 only in the call after the loop, which
    // then queues the marker.
    auto finish = [this, left, callbackFunc, parallel] {
        if (--*left > 0) return;
        // The callback goes into the queue as a marker instead of being called here, so requests
        // queued earlier get their turn first.
        AddLoadWaitStatus(callbackFunc);
        loadParallelMax = parallel;
        LoadStart();
    };
    bool isWhole = true;
    for (auto& name : nameList) {
        ++*left;
        isWhole = LoadAssetStorage(name, [finish](auto&) { finish(); }, parallel);
        if (isWhole) continue;
        // A refused name never calls finish, so its count is taken back by hand. Otherwise the
        // marker would never be queued and the callback would be lost. The names after it are not
        // asked for.
        --*left;
        break;
    }
    finish();
    return isWhole;
}
bool AssetManager::loadAsset(Type type, const std::string& name, LoadEndDataHandler callbackFunc) {
    // The storage branch loads the entry alone, without what it depends on. Types other than the
    // two handled here give false and leave the callback unused.
    if (type == Type::ASSET_STORAGE)
        return Instance() && Instance()->LoadAssetStorage(name, std::move(callbackFunc), 1);
    auto entry = type == Type::ASSET_RESOURCE ? loadAssetResource(name) : nullptr;
    if (entry && callbackFunc) callbackFunc(entry);
    return bool(entry);
}
bool AssetManager::LoadAsset(const std::string& name, LoadEndDataHandler callbackFunc) {
    // Trying the second kind with the same callback works because a load that gives false has not
    // run it. It is passed as a copy, so it is still there for the second try.
    return loadAsset(Type::ASSET_STORAGE, name, callbackFunc) || loadAsset(Type::ASSET_RESOURCE, name, callbackFunc);
}
Ref<AssetData> AssetManager::loadAssetResource(const std::string& name) {
    auto manager = Instance();
    if (!manager) return {};
    auto& table = manager->assetResourceDic;
    if (!table.contains(name)) {
        auto entry = make<AssetData>(Type::ASSET_RESOURCE, name);
        // A name without a resource returns before the table is touched, so a later call tries
        // again and the table gains no entry for it.
        if (!entry->SetResource()) return {};
        table.set(entry);
    }
    auto entry = table.find(name);
    entry->AddEntry();
    return entry;
}

// ---- downloading
bool AssetManager::DownloadAssetStorage(const std::string& name, LoadEndDataHandler callbackFunc, int32_t parallel) {
    if (AddCallbackLoadStatus(Type::ASSET_STORAGE, name, callbackFunc)) return true;
    auto entry = asked("entry", name, assetBundleDic.find(name));
    if (!entry) return false;
    // An entry that is up to date needs no place in the queue and answers at once. No user is
    // added in either case, so cancelDownloadAssetStorage may drop the request as long as nobody
    // else uses the entry.
    if (entry->IsNeedUpdateVersion()) {
        AddLoadWaitStatus(entry, std::move(callbackFunc));
        loadParallelMax = parallel;
        LoadStart();
    } else if (callbackFunc) {
        callbackFunc(entry);
    }
    return true;
}
bool AssetManager::downloadAssetStorage(const std::string& name, LoadEndDataHandler callbackFunc) {
    return withDependencies(name, std::move(callbackFunc), [](auto& manager, auto& each, auto callback) {
        return manager.DownloadAssetStorage(each, std::move(callback), 1);
    });
}
bool AssetManager::downloadAssetStorage(const Names& nameList, Callback callbackFunc) {
    return allOf(nameList, std::move(callbackFunc),
                 [](auto& name, auto callback) { return downloadAssetStorage(name, std::move(callback)); });
}
bool AssetManager::DownloadAssetStorage(const Names& nameList, Callback callbackFunc, int32_t parallel) {
    bool isWhole = std::ranges::all_of(nameList, [&](auto& name) {
        auto entry = asked("entry", name, assetBundleDic.find(name));
        if (entry) AddLoadWaitStatus(entry);
        return bool(entry);
    });
    // The marker stands behind the entries queued above and goes in even if a name was not found,
    // so the callback gets its turn either way. The names after the missing one are not queued.
    AddLoadWaitStatus(std::move(callbackFunc));
    loadParallelMax = parallel;
    LoadStart();
    return isWhole;
}

// ---- what is in memory
Ref<AssetData> AssetManager::getAsset(Type type, const std::string& name) {
    auto manager = Instance();
    if (!manager || type == Type::ASSET_AUDIO) return {};
    // This is a plain look into the table: the entry may be empty. The callers that need its
    // contents go through ifLoaded.
    return (type == Type::ASSET_STORAGE ? manager->assetBundleDic : manager->assetResourceDic).find(name);
}
static Ref<AssetData> ifLoaded(Ref<AssetData> entry) { return entry && !entry->IsEmpty() ? entry : nullptr; }
Ref<AssetData> AssetManager::getAssetStorage(const std::string& name) {
    return ifLoaded(getAsset(Type::ASSET_STORAGE, name));
}
Ref<AssetData> AssetManager::getAssetResource(const std::string& name) {
    return ifLoaded(getAsset(Type::ASSET_RESOURCE, name));
}
std::vector<Ref<AssetData>> AssetManager::getAssetStorage(const Names& nameList) {
    std::vector<Ref<AssetData>> entries;
    for (auto& name : nameList) entries.push_back(getAssetStorage(name));
    return entries;
}
bool AssetManager::getAssetStorage(const std::string& name, LoadEndDataHandler callbackFunc) {
    auto manager = Instance();
    // A load under way comes first, as its entry may not be filled yet. The callback is copied
    // because it is needed again below when there is nothing to join.
    if (manager && manager->AddCallbackLoadStatus(Type::ASSET_STORAGE, name, callbackFunc)) return true;
    auto entry = getAssetStorage(name);
    if (entry && callbackFunc) callbackFunc(entry);
    return bool(entry);
}
bool AssetManager::getAsset(Type type, const std::string& name, LoadEndDataHandler callbackFunc) {
    auto manager = Instance();
    if (manager && manager->AddCallbackLoadStatus(type, name, callbackFunc)) return true;
    auto entry = getAsset(type, name);
    if (entry && callbackFunc) callbackFunc(entry);
    return bool(entry);
}
bool AssetManager::getAsset(const std::string& name, LoadEndDataHandler callbackFunc) {
    return getAsset(Type::ASSET_STORAGE, name, callbackFunc) || getAsset(Type::ASSET_RESOURCE, name, callbackFunc);
}
Ref<AssetData> AssetManager::GetAsset(const std::string& name) {
    auto entry = getAsset(Type::ASSET_STORAGE, name);
    // A storage entry wins over a built-in one of the same name even when it is not loaded,
    // because only its presence in the table counts here.
    return entry ? entry : getAsset(Type::ASSET_RESOURCE, name);
}

// ---- releasing
void AssetManager::releaseAssetStorage(const std::string& name) {
    auto entry = getAsset(Type::ASSET_STORAGE, name);
    if (!entry) return;
    entry->RemoveEntry();
    // The counterpart of loadAssetStorage, which added a user to each of these names. What was
    // loaded alone by LoadAssetStorage belongs to releaseAsset instead, which touches only the
    // entry itself; mixing the two upsets the counts of the dependencies.
    auto needed = Instance()->Cache.find(name); // the whole way down, as it was loaded
    if (!needed) return;
    // Walks over a copy, so the loop does not rely on Cache staying as it is while users are
    // removed.
    for (auto& each : Names(*needed)) {
        if (auto other = getAsset(Type::ASSET_STORAGE, each)) other->RemoveEntry();
    }
}
void AssetManager::releaseAssetStorage(const Names& nameList) {
    for (auto& name : nameList) releaseAssetStorage(name);
}
void AssetManager::releaseAsset(Type type, const std::string& name) {
    auto entry = getAsset(type, name);
    // Only built-in entries leave their table. Storage entries must stay listed, since the table
    // also tells what can be downloaded.
    if (entry && entry->RemoveEntry() && type == Type::ASSET_RESOURCE) Instance()->assetResourceDic.remove(name);
}
void AssetManager::releaseAsset(Type type, const Names& nameList) {
    for (auto& name : nameList) releaseAsset(type, name);
}
void AssetManager::releaseAsset(const Ref<AssetData>& assetInfo) {
    if (assetInfo) releaseAsset(assetInfo->DataType(), std::string(assetInfo->Name()));
}
void AssetManager::releaseAsset(const std::vector<Ref<AssetData>>& assetInfoList) {
    for (auto& entry : assetInfoList) releaseAsset(entry);
}
void AssetManager::releaseAssetResource(const std::string& name) { releaseAsset(Type::ASSET_RESOURCE, name); }

void AssetManager::ReleaseReservation(Ref<AssetData> info) {
    auto manager = Instance();
    // Nothing is freed here, the entry is only noted for lateUpdate. Until then a new load can
    // take it over without reading it again.
    if (manager && info->EntryCount() <= 0 && !info->IsEmpty()) manager->assetBundleReleaseDic.add(info->Name(), info);
}
void AssetManager::lateUpdate() {
    if (assetBundleReleaseDic.isEmpty()) return;
    bool isFreeing = false;
    // The list is swapped for an empty one first, so entries noted while this loop runs go to the
    // next frame and don't disturb it.
    for (auto& [name, entry] : std::exchange(assetBundleReleaseDic, {})) {
        // The count is checked again, because the entry may have gained a user since it was noted.
        if (entry->EntryCount() <= 0 && !entry->IsEmpty()) isFreeing |= entry->ReleaseData();
    }
    if (isFreeing) RequestUnloadUnusedAssets();
}

// ---- the queue
void AssetManager::AddLoadWaitStatus(Ref<AssetData> info, LoadEndDataHandler callbackFunc) {
    // The size must be read before info is moved away on the next line, and info must not be
    // empty. What is added here goes off again when the job ends or the request is dropped.
    downloadSize += info->Size();
    LoadWaitStatus request{std::move(info), {}, {}};
    if (callbackFunc) request.callbackFunc2.push_back(std::move(callbackFunc));
    downLoadWaitList.push_back(std::move(request));
}
void AssetManager::AddLoadWaitStatus(Callback callbackFunc) {
    downLoadWaitList.push_back({{}, std::move(callbackFunc), {}});
}

Ref<AssetData> AssetManager::join(Type type, const std::string& name, LoadEndDataHandler callbackFunc) {
    // Running jobs are searched before the waiting requests. An empty result means that the entry
    // is not on its way, and then the callback was not kept by anyone.
    for (auto& job : downLoadList) {
        if (!job || !job->IsSame(type, name)) continue;
        job->AddCallback(std::move(callbackFunc));
        return job->Info();
    }
    for (auto& request : downLoadWaitList) {
        if (!request.data || !request.data->IsSame(type, name)) continue;
        if (callbackFunc) request.callbackFunc2.push_back(std::move(callbackFunc));
        return request.data;
    }
    return {};
}
bool AssetManager::AddCallbackLoadStatus(Type type, const std::string& name, LoadEndDataHandler callbackFunc) {
    return bool(join(type, name, std::move(callbackFunc)));
}
bool AssetManager::CheckEntryLoadStatus(Type type, const std::string& name) { return bool(join(type, name, {})); }
bool AssetManager::AddEntryLoadStatus(Type type, const std::string& name, LoadEndDataHandler callbackFunc) {
    auto entry = join(type, name, std::move(callbackFunc));
    // Joining a load counts as a load of its own, so each caller that joined owes a release just
    // like the one that began it.
    if (entry) entry->AddEntry();
    return bool(entry);
}

bool AssetManager::LoadStart() { // while the lists are read, nobody knows yet what is where
    // At most one job starts per call. Markers take no place, so the loop goes on past them, and
    // the conditions are tested anew each round because a marker's callback may pause the queue or
    // add to it.
    while (!NetworkManager::IsRebootBlock() && isInitEnd && !isPauseDownload && !downLoadWaitList.empty() &&
           int32_t(downLoadList.size()) < loadParallelMax) {
        // The request leaves the queue before its callback runs, since the callback may queue more
        // and a reference into the deque would not survive that.
        auto request = std::move(downLoadWaitList.front());
        downLoadWaitList.pop_front();
        if (!request.data) {
            if (request.callbackFunc) request.callbackFunc();
            continue;
        }
        // Arranges the next try for the following frame. With a limit of 3 and five requests, jobs
        // start in three successive frames, if none ends meanwhile, and the others wait for
        // OnEndLoadAssetStorage.
        run(DelayLoadStart());
        auto& job = gameObject().add<AssetLoader>();
        // The job is listed before it starts, so that it counts towards the limit and
        // OnEndLoadAssetStorage finds it even if it ends at once.
        downLoadList.push_back(&job);
        job.Init(request.data);
        for (auto& callback : request.callbackFunc2) job.AddCallback(std::move(callback));
        job.StartLoad([this](AssetLoader* loader) { OnEndLoadAssetStorage(loader); });
        return true;
    }
    return false;
}
Task AssetManager::DelayLoadStart() { // one more each frame, until all places are taken
    co_await nextFrame();
    LoadStart();
}
void AssetManager::OnEndLoadAssetStorage(AssetLoader* loader) {
    // The job goes first, as LoadStart below needs the free place. Jobs that no longer exist are
    // swept out with it.
    std::erase_if(downLoadList, [&](auto& job) { return !job || job.get() == loader; });
    // The whole size goes off now that getDownloadSize no longer subtracts the job's progress.
    // With 300 bytes queued and a job of 100 fully loaded, it gives 300 - 100 before this method
    // and 200 - 0 after it.
    downloadSize -= loader->Size();
    if (loader->IsRequestDownload()) loader->ConfigWrite();
    LoadStart();
}
bool AssetManager::LoadIsBusy() {
    auto manager = Instance();
    // Requests that only wait don't count, so a paused queue is not busy once its running jobs
    // have ended.
    return manager && (!manager->isInitEnd || !manager->downLoadList.empty());
}
bool AssetManager::DownloadIsBusy() {
    auto manager = Instance();
    return manager && (!manager->isInitEnd || std::ranges::any_of(manager->downLoadList, [](auto& job) {
               return job && job->IsRequestDownload();
           }));
}

// ---- freeing
void AssetManager::RequestUnloadUnusedAssets(Callback callback) {
    if (callback) unloadCallbacks.push_back(std::move(callback));
    // While a pass is pending, later requests only add their callback and share that pass.
    if (std::exchange(requestUnloadUnusedAssets, true)) return;
    run(unloadUnused());
}
// Waits until no job runs, so that nothing is swept away in the middle of a load.
Task AssetManager::unloadUnused() {
    while (LoadIsBusy()) co_await endOfFrame();
    inProgressUnloadUnusedAssets = true;
    AssetData::releaseUnusedTemplates();
    Resources::releaseUnused();
    // The flags are cleared before the callbacks run, so a callback that asks for another pass
    // gets a new one instead of joining this finished one.
    requestUnloadUnusedAssets = inProgressUnloadUnusedAssets = false;
    tellEach(std::exchange(unloadCallbacks, {}));
}
bool AssetManager::InProgressUnloadUnusedAssets() {
    auto manager = Instance();
    return manager && manager->inProgressUnloadUnusedAssets;
}
Task AssetManager::WaitForExecutionUnloadUnuseAssets() {
    while (requestUnloadUnusedAssets || inProgressUnloadUnusedAssets) co_await endOfFrame();
}

// ---- downloads by attribute
bool AssetManager::isTaken(const AssetData& entry, const Names& attributes) const {
    // An old version on the device is taken whatever its attribute; the attributes only choose
    // among the entries that need an update.
    return entry.IsDownloadOldVersion() ||
           (entry.IsNeedUpdateVersion() && std::ranges::find(attributes, entry.Attrib()) != attributes.end());
}
void AssetManager::queueWhere(const std::function<bool(const AssetData&)>& isWanted) {
    std::unordered_set<const AssetData*> underWay;
    for (auto& job : downLoadList) {
        if (job) underWay.insert(job->Info().get());
    }
    // Markers put a null pointer into the set, which does no harm because no entry of the table is
    // null.
    for (auto& request : downLoadWaitList) underWay.insert(request.data.get());
    for (auto& entry : assetBundleDic) {
        if (isWanted(*entry) && !underWay.contains(entry.get())) AddLoadWaitStatus(entry);
    }
}
void AssetManager::queueAttributes(const Names& attributes) {
    queueWhere([&](auto& entry) { return isTaken(entry, attributes); });
}
void AssetManager::DownloadAssetStorageAttribute(const std::string& attrib, int32_t parallel) {
    queueAttributes({attrib});
    DownloadAssetStorageAll(parallel);
}
void AssetManager::DownloadAssetStorageAttribute(const Names& attribList, int32_t parallel) {
    // Returns before anything is queued, since isTaken would pick old versions even with no
    // attributes.
    if (attribList.empty()) return;
    queueAttributes(attribList);
    DownloadAssetStorageAll(attribList.size() == 1 ? 1 : parallel);
}
Task AssetManager::DownloadAssetStorageAttributeWithCheckDialog(std::string attrib, int32_t parallel) {
    // Queued before the question, because the size shown in the dialog is the sum that queueing
    // builds up. Nothing is started here until the player has agreed.
    queueAttributes({attrib});
    bool isFetching = std::ranges::any_of(
        downLoadWaitList, [](auto& request) { return request.data && request.data->IsNeedUpdateVersion(); });
    if (isFetching) {
        auto title = text("NETWORK_ERROR_DATA_UPDATE_TITLE", "資源更新");
        auto message =
            text("NETWORK_ERROR_DATA_UPDATE_EXP", " 是否確認進行遊戲資源更新。\n\n※推薦在連接Wi-Fi的環境下進行更新。");
        bool isWanted = co_await answer<bool>([&](auto tell) {
            NetworkUi::current().openDialog(NetworkUi::Dialog::DataUpdate, title,
                                            formatText(message, GetDownloadSizeString()), tell);
        });
        if (!isWanted) co_return Application::Quit();
        co_await until([] { return !NetworkUi::current().isBusyDataUpdateDialog(); });
    }
    DownloadAssetStorageAll(parallel);
}
bool AssetManager::isDownloadAssetStorageCheck(const std::string& attrib) const {
    return std::ranges::any_of(assetBundleDic, [&](auto& each) { return isTaken(*each, {attrib}); });
}
int64_t AssetManager::getDownloadSize() {
    auto manager = Instance();
    if (!manager) return 0;
    auto size = manager->downloadSize;
    for (auto& job : manager->downLoadList) {
        // Running jobs are still in the sum with their full size, so what they already have is
        // taken off: 300 bytes in all with 40 loaded leave 260.
        if (job) size -= job->LoadSize();
    }
    return size;
}
std::string AssetManager::ConvertDownloadSizeToString(int64_t size) {
    static constexpr const char* units[] = {"B", "KB", "MB", "GB", "TB"};
    double value = double(size);
    size_t unit = 0;
    // Steps are of 1000, not 1024: 1234567 becomes 1.234567 after two steps and gives 1.23MB. At
    // TB the loop stops, so larger values keep growing there.
    for (; value >= 1000 && unit + 1 < std::size(units); ++unit) value /= 1000;
    char text[40];
    std::snprintf(text, sizeof text, "%.2f", value);
    // The format always ends in a separator and two digits, so the last three characters are split
    // off and only the whole part is grouped.
    std::string number(text), decimals = number.substr(number.size() - 3);
    return groupDigits(number.substr(0, number.size() - 3)) + decimals + units[unit];
}
bool AssetManager::isNeedDownload(const std::string& name) {
    auto entry = getAsset(Type::ASSET_STORAGE, name);
    return entry && entry->IsNeedUpdateVersion();
}
bool AssetManager::isNeedDownload(const Names& nameList) {
    return std::ranges::any_of(nameList, [](auto& name) { return isNeedDownload(name); });
}

void AssetManager::pauseDownloadAssetStorage() {
    // Only new starts are held back: jobs that are running go on to their end, and requests can
    // still be queued.
    if (auto manager = Instance()) manager->isPauseDownload = true;
}
void AssetManager::resumeDownloadAssetStorage() {
    auto manager = Instance();
    // The queue is set going again here, because the delayed tries made during the pause found it
    // closed and did not repeat themselves. Without a pause before it, the call does nothing.
    if (manager && std::exchange(manager->isPauseDownload, false)) manager->LoadStart();
}
// Whoever waits for what is dropped hears the end too, with an entry that holds nothing.
template<class Requests> static void tellDropped(const Requests& dropped) {
    auto guarded = [](auto& call, auto&&... with) {
        // Each callback is guarded by itself, so one that throws a standard exception does not
        // keep the rest from hearing. Counters such as those in allOf rely on every call coming.
        try {
            if (call) call(with...);
        } catch (const std::exception& failure) {
            log::error(std::string("after a load that was dropped: ") + failure.what());
        }
    };
    for (auto& request : dropped) {
        guarded(request.callbackFunc);
        for (auto& callback : request.callbackFunc2) guarded(callback, request.data);
    }
}
void AssetManager::cancelDownloadAssetStorage() {
    auto manager = Instance();
    if (!manager) return;
    auto& list = manager->downLoadWaitList;
    auto isNeeded = [](auto& request) { return !request.data || request.data->EntryCount() >= 1; };
    // The stable form keeps the order of what stays, so a marker still comes after the needed
    // entries queued before it. Markers count as needed, which is why each dropped request below
    // has data.
    auto firstDropped = std::stable_partition(list.begin(), list.end(), isNeeded);
    std::vector<LoadWaitStatus> dropped(firstDropped, list.end());
    list.erase(firstDropped, list.end());
    for (auto& request : dropped) manager->downloadSize -= request.data->Size();
    // Told last, when the queue and the size are settled, as a callback may queue something new.
    tellDropped(dropped);
}
void AssetManager::DownloadAssetStorageAll(int32_t parallel) {
    loadParallelMax = parallel;
    LoadStart();
}
void AssetManager::CancelDownloadAssetStorageAll() {
    // The sum is rebuilt from the running jobs before any callback runs, so that what a callback
    // queues is added to the new sum.
    downloadSize = 0; // but for what runs on
    for (auto& job : downLoadList) {
        if (job) downloadSize += job->Size();
    }
    // Here markers are dropped too and their callbacks run at once. The queue is emptied first, so
    // requests made by those callbacks land in the new one and are kept.
    tellDropped(std::exchange(downLoadWaitList, {}));
}
}
