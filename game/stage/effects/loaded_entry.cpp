/*
 * Holds one asset entry at a time and gives it back even when it arrives after nobody wants it any
 * more. Holder and callback share a Load, so the answer may come when the holder is already gone.
 * Templates found by object() become visible copies through showInFront().
 */
#include "game/stage/effects/loaded_entry.h"
#include "engine/view/panel.h"
#include "game/assets/asset_manager.h"
#include "game/common/helpers/game_object_extensions.h"

namespace game {
void LoadedEntry::load(const std::string& path) {
    release();
    if (!AssetManager::isExistAssetStorage(path)) return;
    auto load = load_ = std::make_shared<Load>(path);
    bool isComing = AssetManager::loadAssetStorage(path, [load](const Ref<AssetData>& data) {
        load->isHere = true;
        load->data = data;
        // A release() during loading can't give the entry back yet; it clears isWanted and leaves
        // that to this line.
        if (!load->isWanted) AssetManager::releaseAssetStorage(load->path); // nobody waited for it
    });
    // Nothing was begun, so no release is owed, and isBusy() must not wait for an answer.
    if (!isComing) load_ = nullptr;
}
void LoadedEntry::release() {
    auto load = std::exchange(load_, nullptr);
    if (!load) return;
    load->isWanted = false;
    if (load->isHere) AssetManager::releaseAssetStorage(load->path);
}
GameObject* LoadedEntry::object(const std::string& name) const {
    return data() ? data()->GetObject<GameObject>(name) : nullptr;
}
GameObject* showInFront(GameObject* seed, GameObject* place) {
    auto shown = createObject(seed, place);
    if (!shown) return nullptr;
    auto ground = place->getAbove<Panel>();
    // On a ground of depth 5, panels of depth 0 and 2 come to 6 and 8: above the ground, and still
    // in their own order.
    for (auto panel : shown->allBelow<Panel>(false)) panel->depth(panel->depth() + (ground ? ground->depth() : 0) + 1);
    shown->isActive(true);
    return shown;
}
}
