#pragma once
// Opens an archive of sounds in the device's cache. Another thread reads it; the clock of a test waits for that.
#include "engine/core/record.h"
#include "engine/core/zip.h"
#include <filesystem>
#include <future>

namespace game {
class ArchiveBinder : public engine::Record {
public:
    explicit ArchiveBinder(std::filesystem::path file); // begins at once
    ~ArchiveBinder() override;

    bool isDone(); // once it is, the rest can be asked
    bool isBroken() const { return !parts_; }
    int64_t size(std::string_view name) const; // of a file inside; -1 when there is none
    std::string_view content(std::string_view name) const;

private:
    using Parts = std::optional<std::vector<engine::ZipPart>>;
    std::future<Parts> reading_;
    Parts parts_;
};
}
