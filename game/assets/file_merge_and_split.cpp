/*
 * Cuts a file into parts of SplitSize bytes with a list of their checksums, and joins or checks
 * such parts again. Split works straight through and throws when a file can't be read or written.
 * Merge and CRCChecker hand the disk work to an Aside with copies of their paths, then wait for it
 * frame by frame. Their results reach the flags after that work is done.
 */
#include "game/assets/file_merge_and_split.h"
#include "engine/device/files.h"
#include "game/common/format_text.h"
#include "game/common/helpers/aside.h"
#include "game/net/wire/crc32.h"
#include "game/publisher/plugin_scripts.h"
#include <algorithm>
#include <atomic>
#include <fstream>

namespace game {
namespace fs = std::filesystem;

// Split and CRCChecker both read through here, so they cut at the same offsets. A file of
// 2,097,153 bytes gives 1,048,576, 1,048,576 and 1 bytes, then an empty string.
static std::string readPart(std::ifstream& file) {
    std::string bytes(FileMergeAndSplit::SplitSize, '\0');
    file.read(bytes.data(), std::streamsize(bytes.size()));
    bytes.resize(size_t(file.gcount()));
    return bytes;
}

void FileMergeAndSplit::Split(const fs::path& target, const fs::path& outputFolder) {
    auto name = target.stem().string();
    auto folder = outputFolder / name;
    files::remove(folder / "SplitFile");
    std::ifstream file(target, std::ios::binary);
    if (!file) throw std::runtime_error("cannot read " + target.string());
    std::string list;
    for (int32_t number = 1;; ++number) {
        auto part = readPart(file);
        if (part.empty()) break;
        auto partName = formatText("{0}{1}{2}", number, std::string(1, Separator), name);
        if (!files::write(folder / "SplitFile" / partName, part)) throw std::runtime_error("cannot write " + partName);
        list += formatText("SplitFile/{0},{1}\n", partName, Crc32::Compute(part));
    }
    if (!files::write(folder / PathCRCFileName, list)) throw std::runtime_error("cannot write " + folder.string());
}

// Gives what went wrong: nothing after a success.
static std::optional<std::string> join(const std::vector<fs::path>& parts, const fs::path& output,
                                       std::atomic<size_t>& count) {
    files::Writer writer(output);
    for (auto& path : parts) {
        auto part = files::read(path);
        // The empty text is still a failure, but one that Run reports through isError alone,
        // without calling back.
        if (!part) return ""; // missing
        ++count;
        if (!writer.write(*part)) return "cannot write " + output.string();
    }
    if (!writer.commit()) return "cannot write " + output.string();
    return {};
}
Task FileMergeAndSplit::Merge::Run(ErrorCallback errorCallBack) {
    isError = splitFileList.empty(); // nobody knows what it is made of
    if (isError) co_return;
    auto folder = outputFilePath.parent_path();
    // The old output goes first, so that its room counts as free in the check below.
    files::remove(outputFilePath);
    auto free = CommonServicePluginScript::GetFreeSize(folder.string());
    // A size below 1 isn't taken for a full disk. The product is made in 64 bits, since 2048 parts
    // already exceed int32_t.
    if (free >= 1 && free < int64_t(splitFileList.size()) * SplitSize) {
        isError = true;
        errorCallBack("Disk full");
        co_return;
    }
    isMerge = true;
    auto count = std::make_shared<std::atomic<size_t>>(0);
    Aside joining([parts = splitFileList, output = outputFilePath, count] { return join(parts, output, *count); });
    while (true) {
        // Asked before the count is read: the last round then sees the final count, where the
        // other order could end at 2/3.
        bool isDone = joining.isDone();
        progress = splitFileList.empty() ? 0 : float(*count) / float(splitFileList.size());
        if (isDone) break;
        co_await nextFrame();
    }
    auto failure = joining.result();
    isMerge = false;
    isError = failure.has_value();
    if (failure && !failure->empty()) errorCallBack(*failure);
}

Task FileMergeAndSplit::CRCChecker::Run() {
    enum Result { Missing, Different, Same };
    Aside checking([path = outputFilePath, crcs = crcList] {
        std::ifstream file(path, std::ios::binary);
        if (!file) return Missing;
        return std::ranges::all_of(crcs, [&](uint32_t crc) { return Crc32::Compute(readPart(file)) == crc; })
                   ? Same
                   : Different;
    });
    co_await until([&checking] { return checking.isDone(); });
    auto result = checking.result();
    isCRCMatch = result == Same;
    isCRCCheckEnd = result != Missing;
}
}
