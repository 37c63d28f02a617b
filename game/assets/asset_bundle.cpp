#include "game/assets/asset_bundle.h"
#include "engine/core/log.h"
#include "engine/scene/resources.h"
#include "engine/sound/audio_clip.h"
#include "engine/view/atlas.h"
#include "engine/view/font.h"
#include "engine/view/texture.h"
#include "game/assets/aside.h"
#include "game/assets/data_asset.h"
#include <algorithm>

namespace game {
using namespace engine;

static bool isPicture(std::string_view ending) { return ending == "png" || ending == "jpg" || ending == "jpeg"; }
PtrBase readObject(std::string_view ending, std::string bytes, const std::string& name) {
    auto isOneOf = [&](std::initializer_list<std::string_view> endings) {
        return std::ranges::find(endings, ending) != endings.end();
    };
    if (isPicture(ending)) return Texture::fromFile(std::move(bytes), name);
    if (isOneOf({"ogg", "wav"})) return AudioClip::fromFile(std::move(bytes), name);
    if (isOneOf({"txt", "htm", "html", "xml"})) return DataAsset::ofText(std::move(bytes), name);
    if (isOneOf({"ttf", "otf"})) return Font::fromFile(std::move(bytes), name);
    if (ending == "bytes") return DataAsset::ofBytes(std::move(bytes), name);
    return {};
}

std::optional<AssetBundle::Parts> AssetBundle::unpack(std::string_view bytes) {
    uint32_t length = 0;
    if (bytes.size() < sizeof length) return {};
    for (size_t i = sizeof length; i-- > 0;) length = length << 8 | uint8_t(bytes[i]);
    bytes.remove_prefix(sizeof length);
    if (length > bytes.size()) return {};
    return readZip(bytes.substr(0, length));
}

// Pictures are large: the bytes of a part that nobody else holds are taken over, not copied.
static std::string take(const std::shared_ptr<const std::string>& content) {
    if (content.use_count() > 1) return *content;
    return std::move(*std::const_pointer_cast<std::string>(content));
}

static Ptr<Texture> storedPicture(const ZipPart& part, const AssetBundle::Stored& stored, const std::string& name) {
    auto size = pictureSize(*part.content);
    if (!size) return {};
    return Texture::fromFile(
        *size,
        [stored, file = part.name]() -> std::shared_ptr<const std::string> {
            auto parts = stored();
            auto found = parts ? std::ranges::find(*parts, file, &ZipPart::name) : AssetBundle::Parts::iterator{};
            return parts && found != parts->end() ? found->content : nullptr;
        },
        name);
}

AssetBundle AssetBundle::read(const Parts& parts, const std::string& bundleName, const Stored& stored) {
    AssetBundle bundle;
    auto& objects = bundle.objects;
    std::vector<const std::string*> templates; // made last, since they may name what lies beside them
    for (auto& part : parts) {
        auto& [file, content] = part;
        auto dot = file.find('.');
        auto name = file.substr(0, dot), kind = dot == file.npos ? "" : file.substr(dot + 1);
        PtrBase object;
        if (content && kind == "template.txt") {
            templates.push_back(content.get());
            objects.push_back({name, {}});
            continue;
        }
        if (content && kind == "atlas") {
            // Its picture stands in front of it under the same name and is the atlas's from here on.
            auto isItsPicture = [&](const LoadedObject& o) {
                return o.name == name && dynamic_cast<Texture*>(o.object.object());
            };
            auto picture = std::ranges::find_if(objects, isItsPicture);
            if (picture != objects.end()) {
                Ptr<Texture> texture = static_cast<Texture*>(picture->object.object());
                objects.erase(picture);
                object = Atlas::read(*content, texture, name);
            }
        } else if (content && stored && content->size() > MuchWork && isPicture(kind)) {
            object = storedPicture(part, stored, name);
        } else if (content) {
            object = readObject(kind, take(content), name);
        }
        if (object)
            objects.push_back({name, object});
        else
            log::warn("the bundle " + bundleName + " holds a damaged or unknown part: " + file);
    }
    std::vector<Ptr<Asset>> beside;
    for (auto& each : objects) beside.emplace_back(dynamic_cast<Asset*>(each.object.object()));
    auto text = templates.begin();
    for (auto& each : objects) {
        if (each.object) continue;
        bundle.templates.push_back(buildTemplate(**text++, each.name, beside));
        each.object = PtrBase(bundle.templates.back().get());
    }
    return bundle;
}
}
