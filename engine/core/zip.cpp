/*
 * Opens zip archives through libzip, either from bytes in memory or from a Fetch function that
 * delivers ranges on request, and unpacks their parts by index. Source answers the library's
 * commands for the second way. Opening records the name and stated size of the parts and a limit
 * for unpacking; whole reads are held against both. Reads of one archive take turns under its
 * mutex.
 */
#include "engine/core/zip.h"
#include <algorithm>
#include <zip.h>

namespace engine {
static constexpr uint64_t LargestArchive = 512u << 20; // all its contents together
static constexpr uint64_t HighestPacking = 1100;       // no packed byte can stand for more

// ---- bytes that lie elsewhere, as the library asks for them
namespace {
struct Source {
    uint64_t size;
    ZipArchive::Fetch fetch;
    uint64_t at = 0;
    zip_error_t failure{};

    zip_int64_t answer(void* data, zip_uint64_t length, zip_source_cmd_t command) {
        switch (command) {
        case ZIP_SOURCE_OPEN: at = 0; return 0;
        case ZIP_SOURCE_READ: {
            // The inner min keeps the subtraction from wrapping. With size 100, at 90 and length
            // 64, wanted is 10; at the end it is 0, which tells the library that no more comes,
            // and nothing is fetched.
            auto wanted = std::min(length, size - std::min(at, size));
            auto bytes = wanted ? fetch(at, size_t(wanted)) : std::string();
            // A short answer counts as a failure, and `at` stays where it was. The library asks
            // for the reason with ZIP_SOURCE_ERROR.
            if (bytes.size() != wanted) {
                zip_error_set(&failure, ZIP_ER_READ, 0);
                return -1;
            }
            std::ranges::copy(bytes, static_cast<char*>(data));
            at += wanted;
            return zip_int64_t(wanted);
        }
        case ZIP_SOURCE_SEEK: {
            auto place = zip_source_seek_compute_offset(at, size, data, length, &failure);
            if (place < 0) return -1;
            at = uint64_t(place);
            return 0;
        }
        case ZIP_SOURCE_TELL: return zip_int64_t(at);
        case ZIP_SOURCE_STAT: {
            auto& about = *static_cast<zip_stat_t*>(data);
            zip_stat_init(&about);
            about.size = size;
            about.valid = ZIP_STAT_SIZE;
            return sizeof about;
        }
        case ZIP_SOURCE_ERROR: return zip_error_to_data(&failure, data, length);
        // The library's last command: the Source frees itself, so it must have been made with new.
        case ZIP_SOURCE_FREE: delete this; return 0;
        case ZIP_SOURCE_SUPPORTS:
            return zip_source_make_command_bitmap(ZIP_SOURCE_OPEN, ZIP_SOURCE_READ, ZIP_SOURCE_CLOSE, ZIP_SOURCE_SEEK,
                                                  ZIP_SOURCE_TELL, ZIP_SOURCE_STAT, ZIP_SOURCE_ERROR, ZIP_SOURCE_FREE,
                                                  ZIP_SOURCE_SUPPORTS, -1);
        // ZIP_SOURCE_CLOSE ends here too: nothing is to be done, and 0 means success.
        default: return 0;
        }
    }
};
}

// ---- archives
std::unique_ptr<ZipArchive> ZipArchive::open(uint64_t size, Fetch fetch) {
    auto answer = [](void* source, void* data, zip_uint64_t length, zip_source_cmd_t command) {
        return static_cast<Source*>(source)->answer(data, length, command);
    };
    zip_error_t failure{};
    auto bytes = std::make_unique<Source>(size, std::move(fetch));
    auto source = zip_source_function_create(answer, bytes.get(), &failure);
    // If no source was made, the unique_ptr still frees the Source.
    if (source) bytes.release(); // it frees them
    return open(source, size);
}
std::unique_ptr<ZipArchive> ZipArchive::open(std::string_view bytes) {
    zip_error_t failure{};
    // The 0 leaves the bytes with the caller, uncopied, so they must outlive the archive.
    return open(zip_source_buffer_create(bytes.data(), bytes.size(), 0, &failure), bytes.size());
}
std::unique_ptr<ZipArchive> ZipArchive::open(zip_source* source, uint64_t size) {
    zip_error_t failure{};
    auto archive = source ? zip_open_from_source(source, ZIP_RDONLY, &failure) : nullptr;
    if (!archive) {
        // A failed open does not take the source over, so it is freed here.
        zip_source_free(source);
        return {};
    }
    std::unique_ptr<ZipArchive> made(new ZipArchive);
    made->archive_ = archive;
    // An archive of 1000 bytes may unpack to 1,100,000 at most.
    made->largest_ = std::min(LargestArchive, size * HighestPacking);
    for (zip_int64_t i = 0, count = zip_get_num_entries(archive, 0); i < count; ++i) {
        zip_stat_t about;
        bool isKnown = zip_stat_index(archive, zip_uint64_t(i), 0, &about) == 0;
        // An entry without details still gets its place, so that indexes in parts_ match the
        // library's. Its size lies above any limit, and read(part) gives null for it.
        made->parts_.push_back({isKnown && about.name ? about.name : "", isKnown ? about.size : UINT64_MAX});
    }
    return made;
}
ZipArchive::~ZipArchive() { zip_discard(archive_); }

std::string ZipArchive::read(size_t part, size_t length, bool isWhole) {
    std::scoped_lock lock(mutex_);
    auto file = zip_fopen_index(archive_, part, 0);
    if (!file) return {};
    std::string content(length, '\0');
    auto count = zip_fread(file, content.data(), length);
    char end;
    // One more byte is asked for: 0 means that the part ends where stated and its checksum fits. A
    // longer or damaged part yields an empty string.
    bool isSound = !isWhole || zip_fread(file, &end, 1) == 0; // its checksum is compared at the end
    zip_fclose(file);
    content.resize(isSound && count > 0 ? size_t(count) : 0);
    return content;
}
std::shared_ptr<const std::string> ZipArchive::read(size_t part) {
    auto size = parts_.at(part).size;
    // Comes before the memory is taken, as the size is merely what the archive states. An index
    // past the end throws in at().
    if (size > largest_) return nullptr;
    auto content = std::make_shared<std::string>(read(part, size_t(size), true));
    return content->size() == size ? content : nullptr;
}
// Gives the first bytes of a part, fewer if it is shorter, without comparing the checksum.
std::string ZipArchive::begin(size_t part, size_t length) {
    return read(part, size_t(std::min<uint64_t>(length, parts_.at(part).size)), false);
}

std::optional<std::vector<ZipPart>> readZip(std::string_view bytes) {
    auto archive = ZipArchive::open(bytes);
    if (!archive) return {};
    std::vector<ZipPart> parts;
    auto left = archive->largest();
    for (size_t i = 0; i < archive->parts().size(); ++i) {
        auto& part = archive->parts()[i];
        // Parts share one allowance: with 100 left and sizes 60, 50 and 40, the first and third
        // are read, and the second keeps its name with null content.
        auto content = part.size <= left ? archive->read(i) : nullptr;
        if (content) left -= content->size();
        parts.push_back({part.name, std::move(content)});
    }
    return parts;
}
}
