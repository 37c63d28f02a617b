#pragma once
// Movies of stories: each lies on a server as a folder of parts, and here as one file once all have come. An address
// without a server means the data server.
//
//     movies->Initialize(folderUrl);
//     if (!movies->ExistCRCCheckedMovieFile(folderUrl)) {
//         co_await movies->CRCDownloadAndCheck();       // what is missing?
//         co_await movies->DownloadMovie();             // ask IsDownload() and GetDownloadProgress() meanwhile
//         co_await movies->Merge();
//     }
//     co_await movies->PlayMP4();
//
// One movie at a time. A part that arrived stays, whatever stops the download, and isn't fetched again. What fails asks
// the player, who tries again or leaves the game; then the waiting task never ends.
#include "game/assets/file_merge_and_split.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class MovieFileMerge : public BaseMonoBehaviour {
public:
    void Initialize(const std::string& folderUrl);
    bool ExistCRCCheckedMovieFile(const std::string& folderUrl) const; // whole and checked, ready to play
    static std::string GetLocalDataPath();
    std::string GetLocalFolderPath() const;

    Task CRCDownloadAndCheck();
    Task DownloadMovie();
    Task Merge();
    Task PlayMP4();
    Task PlayMP4(std::string path);
    void DownloadCancel() { isDownloadCancel = true; }
    static void Delete(const std::string& folderUrl);
    static void Delete(); // all movies

    bool IsCRCMatch() const { return crcCheckerClass && crcCheckerClass->IsCRCMatch(); }
    bool IsCRCCheckEnd() const { return crcCheckerClass && crcCheckerClass->IsCRCCheck(); }
    bool IsDownload() const { return isDownloading; }
    bool IsDownloadCancel() const { return isDownloadCancel; }
    float GetDownloadProgress() const;
    bool IsMerge() const { return mergeClass && mergeClass->IsMerge(); }
    bool IsMergeError() const { return mergeClass && mergeClass->IsError(); }
    float GetMergeProgress() const { return mergeClass ? mergeClass->GetProgress() : 0; }
    double GetTotalRequireSize() const; // bytes that the device needs at most, until the parts are joined
    double GetDownloadSize() const;     // bytes to come, at most
    COMPONENT(MovieFileMerge)

private:
    using Parts = Dict<std::string, uint32_t>; // checksums by path below the movie's folder

    Task Download(std::string fileName, uint32_t crc); // 0: any content is right
    Task GetNeedDownloadDictionary();
    Task checkMergedFile();
    Task PlayUsmMovie(std::string path);
    static std::optional<Parts> CreateDic(const std::filesystem::path& list);

    std::string assetFolderURL, assetFolder; // the movie's folder on the server, and its last name: the movie's
    std::filesystem::path outputSplitFileFolder, outputMergeFile, outputMergeFileCRC;
    bool isDownloadCancel = false, isDownloading = false;
    Parts AllDownLoadFilePathCRCDictionary, RequireDownLoadFilePathCRCDictionary;
    int32_t downloadProgress = 0; // parts that came
    Ref<FileMergeAndSplit::Merge> mergeClass;
    Ref<FileMergeAndSplit::CRCChecker> crcCheckerClass;
};
}
