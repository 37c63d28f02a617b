/*
 * Swaps in the data and version files by way of neighbours ending in .fresh: run() writes both,
 * finish() renames them.
 */
#include "game/masterdata/master_data_install.h"
#include "engine/device/files.h"

namespace game {
namespace files = engine::files;

static std::string freshOf(const std::string& path) { return path + ".fresh"; }

void MasterDataInstall::finish() const {
    if (!std::filesystem::exists(freshOf(version))) return;
    // The version goes last: its fresh file is the mark finish() looks for, so a stop between the
    // renames can still be resumed.
    for (auto& path : {data, version}) {
        // An interrupted pass may have moved the data already.
        if (std::filesystem::exists(freshOf(path)) && !files::rename(freshOf(path), path))
            throw std::runtime_error("the installed files cannot be replaced");
    }
}
std::string MasterDataInstall::run() const {
    auto bytes = files::read(newData.empty() ? data : newData);
    if (!bytes) throw std::runtime_error("there are none");
    if (newData.empty()) return std::move(*bytes);
    files::remove(newData);
    if (!files::write(freshOf(data), *bytes) || !files::write(freshOf(version), newVersion(*bytes)))
        throw std::runtime_error("no room for them");
    finish();
    return std::move(*bytes);
}
}
