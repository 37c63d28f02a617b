/*
 * Reads lists of named pictures and finds the pictures again by name. The pixels are either parts
 * of one texture or a PNG file for each picture, which gets its texture only when texture() is
 * first asked for it. load() looks for an atlas that is already there before it reads anything;
 * holding() searches the atlases for a name. One counter covers them all and rises with each atlas
 * made or destroyed and each picture added.
 */
#include "engine/view/atlas.h"
#include "engine/core/content.h"
#include <algorithm>
#include <sstream>

namespace engine {
ASSET_TYPE(Atlas, Asset)

static uint32_t changes = 1;
uint32_t Atlas::version() { return changes; }
Atlas::Atlas() { ++changes; }
Atlas::~Atlas() { ++changes; }

static const bool loadable = [] {
    Asset::loadWith(Atlas::type_, [](std::string_view name) { return Atlas::load(name).get(); });
    return true;
}();

Ptr<Atlas> Atlas::load(std::string_view path) {
    // An asset of another class can have the same name and is passed over.
    for (auto asset : Asset::all()) {
        if (asset->name() == path) {
            if (auto known = dynamic_cast<Atlas*>(asset)) return known;
        }
    }
    auto place = "resources/" + std::string(path);
    auto list = readContent(place + ".txt");
    if (list.empty()) return {};
    if (auto texture = Texture::load(path)) return read(list, texture, std::string(path));
    if (contentPath(place).empty()) return {};
    // Holds its own copy of the path, as it is called after load() has returned.
    auto files = [place](std::string_view name) {
        return std::make_shared<const std::string>(readContent(place + "/" + std::string(name) + ".png"));
    };
    return read(list, Files(files), std::string(path));
}
Ptr<Atlas> Atlas::read(std::string_view list, Files files, std::string name) {
    auto atlas = read(list, Ptr<Texture>(), std::move(name));
    atlas->files_ = std::move(files);
    return atlas;
}
Ptr<Atlas> Atlas::read(std::string_view list, Ptr<Texture> texture, std::string name) {
    auto atlas = create(texture, std::move(name));
    std::istringstream lines{std::string(list)};
    std::string line;
    while (std::getline(lines, line)) {
        std::istringstream words(line);
        SpritePicture p;
        // A picture is its name, x, y, width and height, then left, right, top and bottom. With
        // fewer than four of the latter, all are 0. A width or height of 0 or less leaves the
        // picture out.
        if (words >> p.name >> p.x >> p.y >> p.width >> p.height) {
            if (!(words >> p.left >> p.right >> p.top >> p.bottom)) p.left = p.right = p.top = p.bottom = 0;
            if (p.width > 0 && p.height > 0) atlas->add(std::move(p));
        } else if (float unit = 0; std::istringstream(line) >> unit && unit > 0) {
            // A line with just 100 fails as a picture, since the number was taken for a name, so
            // it is read afresh.
            atlas->pixelsPerUnit_ = unit;
        }
    }
    return atlas;
}
Ptr<Atlas> Atlas::create(Ptr<Texture> texture, std::string name) {
    auto atlas = new Atlas;
    atlas->texture_ = texture;
    atlas->name(std::move(name));
    return atlas;
}

Texture* Atlas::texture(const SpritePicture& picture) const {
    if (!files_) return texture_;
    if (!picture.own) {
        // Copies, so that the texture can read its file without the atlas.
        auto file = [files = files_, name = picture.name] { return files(name); };
        picture.own = Texture::fromFile({picture.width, picture.height}, file, picture.name);
    }
    return picture.own;
}
const SpritePicture* Atlas::find(std::string_view name) const {
    auto found = pictures_.find(name);
    return found == pictures_.end() ? nullptr : &found->second;
}
void Atlas::add(SpritePicture picture) {
    ++changes;
    auto name = picture.name;
    pictures_.insert_or_assign(std::move(name), std::move(picture));
}
std::vector<std::string> Atlas::names() const {
    std::vector<std::string> out;
    for (auto& [name, picture] : pictures_) out.push_back(name);
    std::ranges::sort(out);
    return out;
}
Atlas* Atlas::holding(std::string_view name) {
    static Ptr<Atlas> common = load("Common"); // the interface's own, for the whole run
    if (common && common->has(name)) return common;
    auto& all = Asset::all();
    // From the back, so of two atlases with the name the one later in the list wins.
    for (auto asset = all.rbegin(); asset != all.rend(); ++asset) {
        auto atlas = (*asset)->classType().is(type_) ? static_cast<Atlas*>(*asset) : nullptr;
        if (atlas && atlas->has(name)) return atlas;
    }
    return nullptr;
}
}
