#include "engine/core/zip.h"
#include <zip.h>

namespace engine {
static constexpr size_t LargestArchive = 512u << 20; // all its contents together
static constexpr size_t HighestPacking = 1100;       // no packed byte can stand for more

static std::shared_ptr<const std::string> readPart(zip_t* archive, zip_uint64_t index, size_t limit) {
    zip_stat_t about;
    if (zip_stat_index(archive, index, 0, &about) != 0 || about.size > limit) return nullptr;
    auto file = zip_fopen_index(archive, index, 0);
    if (!file) return nullptr;
    auto content = std::make_shared<std::string>(about.size, '\0');
    auto count = zip_fread(file, content->data(), content->size());
    bool isWhole = zip_fclose(file) == 0 && count == zip_int64_t(content->size());
    return isWhole ? content : nullptr;
}

std::optional<std::vector<ZipPart>> readZip(std::string_view bytes) {
    zip_error_t failure;
    zip_error_init(&failure);
    auto source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &failure);
    if (!source) return {};
    auto archive = zip_open_from_source(source, ZIP_RDONLY, &failure);
    if (!archive) {
        zip_source_free(source);
        return {};
    }
    std::vector<ZipPart> parts;
    size_t left = std::min(LargestArchive, bytes.size() * HighestPacking);
    for (zip_int64_t i = 0, count = zip_get_num_entries(archive, 0); i < count; ++i) {
        auto name = zip_get_name(archive, zip_uint64_t(i), 0);
        auto content = readPart(archive, zip_uint64_t(i), left);
        if (content) left -= content->size();
        parts.push_back({name ? name : "", std::move(content)});
    }
    zip_discard(archive);
    return parts;
}
}
