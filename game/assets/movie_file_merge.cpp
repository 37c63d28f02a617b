/*
 * Fetches a movie as parts with checksums, joins them into one file and plays it. Initialize sets
 * the address and the paths that later steps share. CRCDownloadAndCheck fetches the list, fills
 * the dictionary of all parts and works out which are still needed; DownloadMovie goes through the
 * needed ones, Merge through all. checkMergedFile runs before fetching and after joining, and
 * removes the list once the joined file matches it. A movie file without a list beside it
 * therefore counts as finished.
 */
#include "game/assets/movie_file_merge.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "engine/device/web_request.h"
#include "game/assets/download_failure.h"
#include "game/common/application.h"
#include "game/common/format_text.h"
#include "game/common/helpers/aside.h"
#include "game/common/manager_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/movie/cri_movie_player.h"
#include "game/net/network_manager.h"
#include "game/net/network_ui.h"
#include "game/net/wire/crc32.h"
#include "game/publisher/plugin_scripts.h"
#include <charconv>

namespace game {
namespace fs = std::filesystem;
FIELDS(MovieFileMerge)

static constexpr const char *DiskFull = "Disk full", *DiskFullKey = "NETWORK_ERROR_DISK_FULL";

static bool isThere(const fs::path& path) {
    // With an error code, exists gives false for a path that can't be looked at, where the other
    // overload would throw.
    std::error_code none;
    return fs::exists(path, none);
}
static std::string withoutSlash(std::string folderUrl) {
    while (folderUrl.ends_with('/')) folderUrl.pop_back();
    return folderUrl;
}
// The movie's name. Nothing for an address that names none: its files would lie among the others'.
static std::string nameOf(const std::string& folderUrl) {
    auto url = withoutSlash(folderUrl);
    auto name = url.substr(url.rfind('/') + 1);
    return name == "." || name == ".." ? "" : name;
}
static fs::path folderOf(const std::string& name) { return fs::path(MovieFileMerge::GetLocalDataPath()) / name; }
static fs::path movieIn(const fs::path& folder) { return folder / (folder.filename().string() + ".usm"); }

std::string MovieFileMerge::GetLocalDataPath() { return Application::persistentDataPath() + "/extend-data/movie"; }
std::string MovieFileMerge::GetLocalFolderPath() const { return folderOf(assetFolder).string(); }

void MovieFileMerge::Initialize(const std::string& folderUrl) {
    AllDownLoadFilePathCRCDictionary.clear();
    RequireDownLoadFilePathCRCDictionary.clear();
    downloadProgress = 0;
    isDownloadCancel = false;
    // Dropped, so that the questions about matching and merging don't answer for the movie before.
    mergeClass = nullptr;
    crcCheckerClass = nullptr;
    assetFolderURL = withoutSlash(folderUrl);
    // An address such as "/movie/opening" has no scheme and gets the data server's in front. No
    // slash is put between them.
    if (assetFolderURL.find("://") == assetFolderURL.npos)
        assetFolderURL = NetworkManager::getDataServerUrl() + assetFolderURL;
    assetFolder = nameOf(folderUrl);
    if (assetFolder.empty()) throw std::invalid_argument("no movie: " + folderUrl);
    auto folder = folderOf(assetFolder);
    outputSplitFileFolder = folder / "SplitFile";
    outputMergeFile = movieIn(folder);
    outputMergeFileCRC = folder / FileMergeAndSplit::PathCRCFileName;
}
bool MovieFileMerge::ExistCRCCheckedMovieFile(const std::string& folderUrl) const {
    auto name = nameOf(folderUrl);
    auto folder = folderOf(name);
    // The list comes before the parts and goes after a match. If the game stops between joining
    // and checking, the list is still there and the movie doesn't count as ready.
    return !name.empty() && !isThere(folder / FileMergeAndSplit::PathCRCFileName) && isThere(movieIn(folder));
}
void MovieFileMerge::Delete(const std::string& folderUrl) {
    auto name = nameOf(folderUrl);
    // An empty name would make folderOf give the folder of all movies, and the whole of it would
    // be removed.
    if (!name.empty()) files::remove(folderOf(name));
}
void MovieFileMerge::Delete() { files::remove(GetLocalDataPath()); }

float MovieFileMerge::GetDownloadProgress() const {
    auto count = RequireDownLoadFilePathCRCDictionary.size();
    // 2 of 4 parts give 0.5. When nothing is needed this stays 0, also after DownloadMovie.
    return count == 0 ? 0 : float(downloadProgress) / float(count);
}
double MovieFileMerge::GetDownloadSize() const {
    return double(RequireDownLoadFilePathCRCDictionary.size()) * FileMergeAndSplit::SplitSize;
}
double MovieFileMerge::GetTotalRequireSize() const {
    // Parts and joined file lie side by side for a while. With 1 of 3 parts missing that is (1 +
    // 3) × 1,048,576 = 4,194,304 bytes.
    return GetDownloadSize() + double(AllDownLoadFilePathCRCDictionary.size()) * FileMergeAndSplit::SplitSize;
}

// ---- what is there, and what is missing
std::optional<MovieFileMerge::Parts> MovieFileMerge::CreateDic(const fs::path& list) {
    auto text = files::read(list);
    if (!text) return std::nullopt;
    Parts parts;
    std::string_view rest = *text;
    while (!rest.empty()) {
        auto line = rest.substr(0, rest.find('\n'));
        // The last line may lack its line feed; line.size() + 1 would then be one more than there
        // is left, which remove_prefix must not be given.
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        if (line.ends_with('\r')) line.remove_suffix(1);
        if (line.empty()) continue;
        auto comma = line.find(',');
        if (comma == line.npos) return std::nullopt;
        auto name = line.substr(0, comma), number = line.substr(comma + 1);
        uint32_t crc = 0;
        auto [end, fault] = std::from_chars(number.begin(), number.end(), crc);
        // One bad line turns down the whole list: a checksum that is no number or exceeds 32 bits,
        // or a path that leads out of the movie's folder.
        if (fault != std::errc() || files::inside(list.parent_path(), name).empty()) return std::nullopt;
        if (!parts.add(std::string(name), crc)) return std::nullopt;
    }
    return parts;
}

Task MovieFileMerge::CRCDownloadAndCheck() {
    AllDownLoadFilePathCRCDictionary.clear();
    RequireDownLoadFilePathCRCDictionary.clear();
    crcCheckerClass = nullptr;
    co_await Download(FileMergeAndSplit::PathCRCFileName, 0);
    auto parts = CreateDic(outputMergeFileCRC);
    // Both dictionaries are empty by now, so a DownloadMovie that follows has nothing to fetch.
    if (!parts) {
        log::warn("no sound list of parts at " + assetFolderURL);
        co_return;
    }
    AllDownLoadFilePathCRCDictionary = *parts;
    // Comes before the search for missing parts: if the joined file already matches, that search
    // returns at once and nothing is fetched.
    co_await checkMergedFile();
    co_await GetNeedDownloadDictionary();
}
Task MovieFileMerge::checkMergedFile() {
    std::vector<uint32_t> crcs;
    // The checker reads the file from its start, so this has to run in the list's order. Sorted by
    // name, 10.opening would come before 2.opening.
    for (auto& part : AllDownLoadFilePathCRCDictionary) crcs.push_back(part.second);
    auto checker = make<FileMergeAndSplit::CRCChecker>(outputMergeFile, std::move(crcs));
    crcCheckerClass = checker;
    co_await checker->Run();
    if (!checker->IsCRCMatch()) co_return;
    // The parts go before the list. If the game stops in between, the list remains and the next
    // check finishes the job; the other way round, the movie would count as ready with its parts
    // left behind.
    files::remove(outputSplitFileFolder);
    files::remove(outputMergeFileCRC);
}
Task MovieFileMerge::GetNeedDownloadDictionary() {
    if (IsCRCMatch()) co_return;
    // Works on copies, as the members may be cleared or set anew while this runs.
    Aside looking([folder = fs::path(GetLocalFolderPath()), all = AllDownLoadFilePathCRCDictionary] {
        Parts needed;
        for (auto& [name, crc] : all) {
            auto bytes = files::read(folder / name);
            if (bytes && Crc32::Compute(*bytes) == crc) continue;
            // Joining doesn't look at checksums, so a damaged part left here could end up in the
            // movie. A missing one makes the join fail.
            if (bytes) files::remove(folder / name);
            needed.set(name, crc);
        }
        return needed;
    });
    co_await until([&looking] { return looking.isDone(); });
    RequireDownLoadFilePathCRCDictionary = looking.result();
}

// ---- fetching the parts
Task MovieFileMerge::DownloadMovie() {
    isDownloading = true;
    // Download counts the list as well. Without this reset, three needed parts would end at 4/3.
    downloadProgress = 0;
    // Goes through a copy, because the dictionary may change while a download is waited for.
    for (auto& [name, crc] : Parts(RequireDownLoadFilePathCRCDictionary)) {
        if (isDownloadCancel || NetworkManager::IsRebootBlock()) break;
        co_await Download(name, crc);
    }
    isDownloading = false;
}

Task MovieFileMerge::Download(std::string fileName, uint32_t crc) {
    auto url = assetFolderURL + "/" + fileName;
    int32_t autoRetryCount = 0;
    while (true) {
        // A slow download is a good one as long as it moves on.
        WebRequest request({.url = url, .silence = ManagerConfig::TIMEOUT});
        // Waiting for the cancel too lets it take effect in the middle of a transfer.
        co_await until([this, &request] { return request.isDone() || isDownloadCancel; });
        if (isDownloadCancel) co_return;

        std::string failure, key;
        bool isAutoRetry = false, isCrcError = false;
        if (request.isSuccess()) {
            auto found = Crc32::Compute(request.bytes());
            auto free = CommonServicePluginScript::GetFreeSize(GetLocalFolderPath());
            // Compared before anything is written, so bytes with a wrong checksum don't reach the
            // disk.
            if (crc != 0 && found != crc) {
                isCrcError = true;
                failure = formatText("({0})\n\nAssetBundle file check sum error\nlist crc ({1})\nfile crc ({2})", url,
                                     crc, found);
            } else if (free > 0 && free < ManagerConfig::LIMIT_FREE_SIZE) {
                failure = DiskFull;
                key = DiskFullKey;
            } else {
                auto path = fs::path(GetLocalFolderPath()) / fileName;
                // The bytes still belong to the request, which has to outlive the writing. That is
                // why the next wait doesn't end early on a cancel.
                Aside writing([path, &bytes = request.bytes()] { return files::write(path, bytes); });
                co_await until([&writing] { return writing.isDone(); });
                // The one way out of the loop that counts the file as come; the other exits return
                // before the counter.
                if (writing.result()) break;
                failure = "cannot write " + path.string();
            }
        } else if (request.isTimeOut()) {
            failure = formatText("({0})\n\nAssetBundle file download time over", url);
        } else if (request.status() == 503) { // too much to do there
            isAutoRetry = true;
            failure = formatText("({0})\n\n503 Auto retry count {1}", url, ++autoRetryCount);
        } else {
            failure = formatText("({0})\n\n{1}", url, request.error());
        }

        if (isCrcError)
            log::error(failure);
        else
            DownloadFailure::AssetLoadLogError(failure);
        co_await DownloadFailure::tellDeveloper(failure);
        // The wait grows with each 503 for this file: the third waits three times
        // DOWNLOAD_RETRY_DELAY_TIME.
        if (isAutoRetry) co_await realSeconds(double(ManagerConfig::DOWNLOAD_RETRY_DELAY_TIME) * autoRetryCount);
        if (isCrcError) co_await realSeconds(1);
        // Asked before the dialog, so that no question appears during a reboot block, and again
        // after it, as things may have changed while the player thought.
        if (NetworkManager::IsRebootBlock()) co_return;
        if (!isAutoRetry) co_await DownloadFailure::askToRetry(key);
        if (isDownloadCancel || NetworkManager::IsRebootBlock()) co_return;
    }
    ++downloadProgress;
}

// ---- one file of them
Task MovieFileMerge::Merge() {
    std::vector<fs::path> splitFileList;
    // Takes all parts and not just the needed ones, since some may lie here from an earlier run.
    // Their order is the order of the bytes in the movie.
    for (auto& part : AllDownLoadFilePathCRCDictionary)
        splitFileList.push_back(fs::path(GetLocalFolderPath()) / part.first);
    auto merge = make<FileMergeAndSplit::Merge>(std::move(splitFileList), outputMergeFile);
    mergeClass = merge;
    bool isTold = false;
    co_await merge->Run([&isTold](const std::string& message) {
        DownloadFailure::AssetLoadLogError(message);
        isTold = message == DiskFull;
        if (!isTold) return;
        NetworkUi::current().openDialog(NetworkUi::Dialog::Error, "", text(DiskFullKey), [](bool isDecide) {
            if (!isDecide) DownloadFailure::leaveGame();
        });
    });
    // A join without error is still checked against the list. A missing part calls nothing back
    // and a failed write leaves isTold false, so both end in the general message.
    if (!merge->IsError())
        co_await checkMergedFile();
    else if (!isTold)
        NetworkUi::current().openDialog(NetworkUi::Dialog::Error, "", text("ASSET_LOADER_ERROR_TIME_OVER_MESSAGE"),
                                        [](bool) {});
}

// ---- playing
Task MovieFileMerge::PlayMP4() { co_await PlayMP4(outputMergeFile.string()); }
Task MovieFileMerge::PlayMP4(std::string path) {
    if (path.empty()) co_return;
    co_await PlayUsmMovie(path);
    co_await endOfFrame();
    co_await endOfFrame();
}
Task MovieFileMerge::PlayUsmMovie(std::string path) {
    // The lambda may hold path by reference, as this coroutine's frame keeps it while the answer
    // is awaited.
    co_await answer<Told>(
        [&](auto tell) { CRIMoviePlayer::Play(path, {.isCanSkip = true, .isCanControl = true}, tell); });
}
}
