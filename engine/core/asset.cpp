/*
 * Keeps a list of the living assets, one loader per type, and the sweep that destroys what nobody
 * holds. Construction and destruction keep the list up to date. A type without a loader loads
 * nothing, which is reported through asked() like a failed search.
 */
#include "engine/core/asset.h"
#include "engine/core/asked.h"
#include <algorithm>
#include <unordered_map>

namespace engine {
constinit Type Asset::type_{"Asset", nullptr, nullptr, 0, nullptr, 0, true, false};

static auto& assets() {
    static auto known = new std::vector<Asset*>; // outlives the assets that other static objects hold
    return *known;
}
Asset::Asset() { assets().push_back(this); }
Asset::~Asset() { std::erase(assets(), this); }
const std::vector<Asset*>& Asset::all() { return assets(); }

static auto& loaders() {
    static std::unordered_map<const Type*, Asset::Loader> known;
    return known;
}
void Asset::loadWith(const Type& type, Loader loader) { loaders()[&type] = std::move(loader); }
Asset* Asset::load(const Type& type, std::string_view name) {
    auto found = loaders().find(&type);
    return asked(type.name, name, found == loaders().end() ? nullptr : found->second(name));
}

size_t releaseUnusedAssets() {
    size_t released = 0;
    for (bool again = true; again;) {
        again = false;
        // Goes over a copy, because a destroyed asset erases itself from the list. The rounds
        // repeat until one finds nothing, since each release may free others.
        for (auto asset : std::vector(assets())) {
            if (asset->isHeld()) continue;
            destroyNow(asset); // it may wait to be destroyed at the end of this frame
            ++released;
            again = true;
        }
    }
    return released;
}
}
