#pragma once
// bzip2 and gzip for whole texts, and for the master data's file.
//
// Bytes that are not so compressed, are cut short or would unpack to more than `MaxUnpacked` are a failure that reaches
// the caller.
#include <filesystem>
#include <string>
#include <string_view>

namespace game {
namespace wire {
inline constexpr size_t MaxUnpacked = 256u << 20;

std::string bzip2(std::string_view bytes);
std::string bunzip2(std::string_view bytes);
std::string gzip(std::string_view bytes);
std::string gunzip(std::string_view bytes);
}

struct MdcStr {
    // Unpacks a bzip2 file into a new temporary file, deletes the packed one and gives the new file's path. When it
    // fails the packed file stays and no other is left.
    static std::filesystem::path DeCompressZip(const std::filesystem::path& path, size_t largest = wire::MaxUnpacked);
};
}
