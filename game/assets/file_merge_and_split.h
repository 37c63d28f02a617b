#pragma once
// Large files that travel in parts of one size, with a list of the parts' checksums: made by whoever publishes them,
// joined and checked on the device.
//
//     out/opening/PathCRC                 one line a part, in order: "SplitFile/1.opening,2831471926"
//     out/opening/SplitFile/1.opening …
//
// Joining and checking don't hold up the picture; ask how far they are meanwhile.
#include "engine/core/list.h"
#include "engine/core/task.h"
#include <filesystem>
#include <functional>

namespace game {
using namespace engine;

struct FileMergeAndSplit {
    static constexpr int32_t SplitSize = 1'048'576; // bytes of a part; the last one may hold less
    static constexpr char Separator = '.';
    static constexpr const char* PathCRCFileName = "PathCRC";

    static void Split(const std::filesystem::path& target, const std::filesystem::path& outputFolder);

    // Joins the parts into one file, which appears when it is whole.
    class Merge : public Record {
    public:
        using ErrorCallback = std::function<void(const std::string& message)>;
        Merge(std::vector<std::filesystem::path> splitFileList, std::filesystem::path outputFilePath)
            : splitFileList(std::move(splitFileList)),
              outputFilePath(std::move(outputFilePath)) {}
        Task Run(ErrorCallback errorCallBack); // told why, unless a part is missing
        float GetProgress() const { return progress; }
        bool IsMerge() const { return isMerge; }
        bool IsError() const { return isError; }

    private:
        std::vector<std::filesystem::path> splitFileList;
        std::filesystem::path outputFilePath;
        float progress = 0;
        bool isMerge = false, isError = false;
    };

    // Compares a joined file with the checksums, part by part. What follows the last one doesn't count.
    class CRCChecker : public Record {
    public:
        CRCChecker(std::filesystem::path outputFilePath, std::vector<uint32_t> crcList)
            : outputFilePath(std::move(outputFilePath)),
              crcList(std::move(crcList)) {}
        Task Run();
        bool IsCRCMatch() const { return isCRCMatch; }
        bool IsCRCCheck() const { return isCRCCheckEnd; } // it ended; never for a missing file

    private:
        std::filesystem::path outputFilePath;
        std::vector<uint32_t> crcList;
        bool isCRCMatch = false, isCRCCheckEnd = false;
    };
};
}
