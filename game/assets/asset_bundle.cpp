/*
 * Turns a bundle's bytes into objects of the game in two halves. unpack() opens the archive behind
 * the length and gives a list of parts, with their bytes or, for large pictures, a way to read
 * them later. read() then goes through that list in order and makes textures, sounds, atlases and
 * texts, and at the end the templates, which may refer to the rest. The order of the parts carries
 * through both halves, since an atlas without a folder looks for its picture among what was made
 * before it.
 */
#include "game/assets/asset_bundle.h"
#include "engine/core/log.h"
#include "engine/scene/resources.h"
#include "engine/sound/audio_clip.h"
#include "engine/view/atlas.h"
#include "engine/view/font.h"
#include "engine/view/texture.h"
#include "game/assets/data_asset.h"
#include "game/common/helpers/aside.h"
#include <algorithm>

namespace game {
using namespace engine;

static bool isPicture(std::string_view ending) { return ending == "png" || ending == "jpg" || ending == "jpeg"; }
// The ending must match exactly, in lower case and without the dot. Anything else gives an empty
// pointer, which callers take as a failure.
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

// Counts from the first dot, so "hero.template.txt" gives "template.txt" and not "txt". A name
// without a dot has an empty ending.
static std::string_view endingOf(std::string_view file) {
    auto dot = file.find('.');
    return dot == file.npos ? "" : file.substr(dot + 1);
}
// Fills in size and reader for a large picture and returns true, so that its content stays unread.
// The reader holds the archive, which therefore lives as long as the reader does.
static bool staysStored(AssetBundle::Part& part, const std::shared_ptr<ZipArchive>& archive, size_t place) {
    constexpr size_t Header = 1024;
    if (archive->parts()[place].size < MuchWork || !isPicture(endingOf(part.name))) return false;
    // The first kilobyte is enough to look for the picture's measures without unpacking the whole.
    auto size = pictureSize(archive->begin(place, Header));
    if (!size) return false; // it is damaged, or tells its size later
    part.size = *size;
    part.stored = [archive, place] { return archive->read(place); };
    return true;
}
// What an atlas reads its pictures with; nothing when they don't lie in a folder.
static Atlas::Files picturesOf(const std::string& atlas, const std::shared_ptr<ZipArchive>& archive) {
    // "ui.atlas" looks in "ui/", and a picture it calls "gold" is read from "ui/gold.png".
    auto folder = atlas.substr(0, atlas.find('.')) + "/";
    auto isInside = [&](const ZipArchive::Part& part) { return part.name.starts_with(folder); };
    if (std::ranges::none_of(archive->parts(), isInside)) return {};
    return [archive, folder](std::string_view name) -> std::shared_ptr<const std::string> {
        auto& parts = archive->parts();
        auto part = std::ranges::find(parts, folder + std::string(name) + ".png", &ZipArchive::Part::name);
        return part == parts.end() ? nullptr : archive->read(size_t(part - parts.begin()));
    };
}
std::optional<AssetBundle::Parts> AssetBundle::unpack(uint64_t size, const ZipArchive::Fetch& fetch) {
    constexpr uint64_t Front = sizeof(uint32_t);
    auto front = fetch(0, Front);
    uint32_t length = 0;
    if (front.size() < Front) return {};
    // The length has its lowest byte first, so the loop starts at the last: 10 02 00 00 in hex
    // becomes 0x210, which is 528. The cast keeps bytes above 127 from being taken as negative.
    for (size_t i = Front; i-- > 0;) length = length << 8 | uint8_t(front[i]);
    if (length > size - Front) return {};
    // The archive counts from its own start, so its byte 0 is byte 4 of the bundle.
    std::shared_ptr archive =
        ZipArchive::open(length, [fetch](uint64_t at, size_t count) { return fetch(Front + at, count); });
    if (!archive) return {};
    Parts parts;
    // A budget for the listed sizes of all parts together. With 100 left, parts of 60, 50 and 30
    // leave the second without content, while the third still fits.
    auto left = archive->largest();
    for (size_t i = 0; i < archive->parts().size(); ++i) {
        auto& [name, bytes] = archive->parts()[i];
        if (name.find('/') != name.npos) continue; // its atlas reads it
        // Added before its bytes are read, so that a part that fails is still in the list and
        // read() can name it in the log.
        auto& part = parts.emplace_back(Part{.name = name});
        if (endingOf(name) == "atlas") part.pictures = picturesOf(name, archive);
        if (bytes > left) continue;
        left -= bytes;
        if (!staysStored(part, archive, i)) part.content = archive->read(i);
    }
    return parts;
}

// Pictures are large: the bytes of a part that nobody else holds are taken over, not copied.
static std::string take(const std::shared_ptr<const std::string>& content) {
    if (content.use_count() > 1) return *content;
    // This empties the string inside the caller's parts, so one list of parts is good for one
    // read().
    return std::move(*std::const_pointer_cast<std::string>(content));
}

AssetBundle AssetBundle::read(const Parts& parts, const std::string& bundleName) {
    AssetBundle bundle;
    auto& objects = bundle.objects;
    std::vector<const std::string*> templates; // made last, since they may name what lies beside them
    for (auto& [file, content, size, picture, pictures] : parts) {
        auto name = file.substr(0, file.find('.'));
        auto kind = endingOf(file);
        PtrBase object;
        if (content && kind == "template.txt") {
            templates.push_back(content.get());
            // An empty object keeps the template's place in the order until it can be made.
            objects.push_back({name, {}});
            continue;
        }
        if (content && pictures) {
            object = Atlas::read(*content, pictures, name);
        } else if (content && kind == "atlas") {
            // Its picture stands in front of it under the same name and is the atlas's from here on.
            auto isItsPicture = [&](const LoadedObject& o) {
                return o.name == name && dynamic_cast<Texture*>(o.object.object());
            };
            auto found = std::ranges::find_if(objects, isItsPicture);
            if (found != objects.end()) {
                // Taken out before erase(), which ends the life of the entry that `found` points
                // to. Without a texture of that name in front, the object stays empty and the part
                // is logged.
                Ptr<Texture> texture = static_cast<Texture*>(found->object.object());
                objects.erase(found);
                object = Atlas::read(*content, texture, name);
            }
        } else if (picture) {
            object = Texture::fromFile(size, picture, name);
        } else if (content) {
            object = readObject(kind, take(content), name);
        }
        if (object)
            objects.push_back({name, object});
        else
            log::warn("the bundle " + bundleName + " holds a damaged or unknown part: " + file);
    }
    // Gathered before the first template is made, so templates find the assets around them but not
    // one another. Whatever isn't an Asset gives a null entry.
    std::vector<Ptr<Asset>> beside;
    for (auto& each : objects) beside.emplace_back(dynamic_cast<Asset*>(each.object.object()));
    auto text = templates.begin();
    for (auto& each : objects) {
        // Only templates have left empty objects, and in the same order as their texts, so the
        // next empty object belongs to the next text.
        if (each.object) continue;
        bundle.templates.push_back(buildTemplate(**text++, each.name, beside));
        // The bundle's list of templates owns the object; this entry only refers to it.
        each.object = PtrBase(bundle.templates.back().get());
    }
    return bundle;
}
}
