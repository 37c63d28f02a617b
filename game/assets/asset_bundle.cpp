#include "game/assets/asset_bundle.h"
#include "engine/core/log.h"
#include "engine/scene/resources.h"
#include "engine/view/atlas.h"
#include "engine/view/texture.h"
#include "game/assets/data_asset.h"
#include <algorithm>
#include <zip.h>

namespace game {
using namespace engine;

static constexpr size_t LargestPart = 256u << 20; // a damaged archive may claim anything

PtrBase readObject(std::string_view ending, std::string bytes, const std::string& name) {
    auto isOneOf = [&](std::initializer_list<std::string_view> endings) {
        return std::ranges::find(endings, ending) != endings.end();
    };
    if (isOneOf({"png", "jpg", "jpeg"})) return PtrBase(Texture::fromFile(std::move(bytes), name).get());
    if (isOneOf({"txt", "htm", "html", "xml"})) return PtrBase(DataAsset::ofText(std::move(bytes), name).get());
    if (ending == "bytes") return PtrBase(DataAsset::ofBytes(std::move(bytes), name).get());
    return {};
}

namespace {
struct Archive {
    zip_t* zip = nullptr;
    explicit Archive(std::string_view bytes) {
        zip_error_t failure;
        zip_error_init(&failure);
        auto source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &failure);
        if (!source) return;
        zip = zip_open_from_source(source, ZIP_RDONLY, &failure);
        if (!zip) zip_source_free(source);
    }
    ~Archive() {
        if (zip) zip_discard(zip);
    }
    std::optional<std::string> read(zip_uint64_t index) const {
        zip_stat_t about;
        if (zip_stat_index(zip, index, 0, &about) != 0 || about.size > LargestPart) return {};
        auto file = zip_fopen_index(zip, index, 0);
        if (!file) return {};
        std::string bytes(about.size, '\0');
        auto count = zip_fread(file, bytes.data(), bytes.size());
        bool isWhole = zip_fclose(file) == 0 && count == zip_int64_t(bytes.size());
        return isWhole ? std::optional(std::move(bytes)) : std::nullopt;
    }
};
}

std::unique_ptr<AssetBundle> AssetBundle::read(std::string_view bytes, const std::string& bundleName) {
    uint32_t length = 0;
    if (bytes.size() < sizeof length) return nullptr;
    for (size_t i = sizeof length; i-- > 0;) length = length << 8 | uint8_t(bytes[i]);
    bytes.remove_prefix(sizeof length);
    if (length > bytes.size()) return nullptr;
    Archive archive(bytes.substr(0, length));
    if (!archive.zip) return nullptr;

    auto bundle = std::make_unique<AssetBundle>();
    auto& objects = bundle->objects;
    for (zip_int64_t i = 0, count = zip_get_num_entries(archive.zip, 0); i < count; ++i) {
        std::string file = zip_get_name(archive.zip, zip_uint64_t(i), 0);
        auto content = archive.read(zip_uint64_t(i));
        auto dot = file.find('.');
        auto name = file.substr(0, dot), kind = dot == file.npos ? "" : file.substr(dot + 1);
        PtrBase object;
        if (content && kind == "template.txt") {
            bundle->templates.push_back(buildTemplate(*content, name));
            object = PtrBase(bundle->templates.back().get());
        } else if (content && kind == "atlas") {
            // Its picture stands in front of it under the same name and is the atlas's from here on.
            auto isPicture = [&](const LoadedObject& o) {
                return o.name == name && dynamic_cast<Texture*>(o.object.object());
            };
            auto picture = std::ranges::find_if(objects, isPicture);
            if (picture != objects.end()) {
                Ptr<Texture> texture = static_cast<Texture*>(picture->object.object());
                objects.erase(picture);
                object = PtrBase(Atlas::read(*content, texture, name).get());
            }
        } else if (content) {
            object = readObject(kind, std::move(*content), name);
        }
        if (object)
            objects.push_back({name, object});
        else
            log::warn("the bundle " + bundleName + " holds a damaged or unknown part: " + file);
    }
    return bundle;
}
}
