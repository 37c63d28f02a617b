#include "game/assets/file_merge_and_split.h"
#include "engine/device/files.h"
#include "game/common/format_text.h"
#include "game/net/wire/crc32.h"
#include "game/publisher/plugin_scripts.h"
#include <fstream>

namespace game {
namespace fs = std::filesystem;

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

Task FileMergeAndSplit::Merge::Run(ErrorCallback errorCallBack) {
    auto fail = [&](const std::string& message) {
        isMerge = false;
        isError = true;
        if (!message.empty()) errorCallBack(message);
    };
    auto folder = outputFilePath.parent_path();
    files::remove(outputFilePath);
    auto free = CommonServicePluginScript::GetFreeSize(folder.string());
    if (free >= 1 && free < int64_t(splitFileList.size()) * SplitSize) {
        fail("Disk full");
        co_return;
    }
    isMerge = true;
    files::Writer output(outputFilePath);
    FrameWork work;
    size_t count = 0;
    for (auto& path : splitFileList) {
        std::error_code none;
        if (!fs::exists(path, none)) {
            fail("");
            co_return;
        }
        progress = float(++count) / float(splitFileList.size());
        auto part = files::read(path);
        if (!part || !output.write(*part)) {
            fail((part ? "cannot write " + outputFilePath.string() : "cannot read " + path.string()));
            co_return;
        }
        if (!work.isOver()) continue;
        co_await nextFrame();
        work.restart();
    }
    if (output.commit())
        isMerge = false;
    else
        fail("cannot write " + outputFilePath.string());
}

Task FileMergeAndSplit::CRCChecker::Run() {
    std::ifstream file(outputFilePath, std::ios::binary);
    if (!file) co_return;
    FrameWork work;
    for (auto crc : crcList) {
        if (Crc32::Compute(readPart(file)) != crc) {
            isCRCCheckEnd = true;
            co_return;
        }
        if (!work.isOver()) continue;
        co_await nextFrame();
        work.restart();
    }
    isCRCMatch = isCRCCheckEnd = true;
}
}
