#pragma once
// Reads ZIP archives. They may come from anywhere: what is damaged, or claims to be larger than it can be, has no
// content.
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct zip;
struct zip_source;

namespace engine {
struct ZipPart {
    std::string name;
    std::shared_ptr<const std::string> content; // nothing when it is damaged
};
std::optional<std::vector<ZipPart>> readZip(std::string_view bytes); // in their order; nothing for other bytes

// An archive that stays where it lies: only the bytes of what is asked for are fetched. Any thread may ask.
class ZipArchive {
public:
    using Fetch = std::function<std::string(uint64_t at, size_t length)>; // fewer bytes: a failure
    static std::unique_ptr<ZipArchive> open(uint64_t size, Fetch fetch);  // nothing for other bytes
    static std::unique_ptr<ZipArchive> open(std::string_view bytes);      // which must stay
    ~ZipArchive();

    struct Part {
        std::string name;
        uint64_t size = 0; // as it says itself
    };
    const std::vector<Part>& parts() const { return parts_; }
    uint64_t largest() const { return largest_; }         // all contents together may not be larger
    std::shared_ptr<const std::string> read(size_t part); // nothing when it is damaged
    std::string begin(size_t part, size_t length);        // its first bytes, unchecked

private:
    static std::unique_ptr<ZipArchive> open(zip_source* source, uint64_t size);
    std::string read(size_t part, size_t length, bool isWhole);
    std::mutex mutex_;
    zip* archive_ = nullptr;
    std::vector<Part> parts_;
    uint64_t largest_ = 0;
};
}
