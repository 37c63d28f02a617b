/*
 * Loads named entries, shows them and gives them back. load() either joins, shows again or starts
 * afresh, and arrived() swaps the new entries in. Callbacks gather in one list, which is emptied
 * when a load ends, fails to start or is finished by the owner.
 */
#include "game/figure/held_assets.h"
#include "engine/core/tell_each.h"
#include "game/assets/asset_manager.h"

namespace game {
HeldAssets::~HeldAssets() {
    // The manager may already be gone when the game shuts down.
    if (AssetManager::getInstance()) release();
}
const Ref<AssetData>& HeldAssets::entry() const {
    static const Ref<AssetData> none;
    return entries_.empty() ? none : entries_.front();
}
bool HeldAssets::isHeld(const Names& names) const {
    return !entries_.empty() && AssetManager::compAssetStorageList(entries_, names);
}
bool HeldAssets::load(Names names, Callback callback) {
    // A new start of the game took them: there is nothing to show again, nor to give back.
    if (std::ranges::any_of(entries_, [](auto& entry) { return entry->IsEmpty(); })) entries_.clear();
    if (isPending(names)) {
        callbacks_.push_back(std::move(callback));
        return true;
    }
    if (isShown(names)) {
        show_();
        if (callback) callback();
        return true;
    }
    callOff();
    if (names.empty() || !AssetManager::isExistAssetStorage(names)) {
        runCallbacks(); // of what was called off: nothing is on its way for them any more
        return false;
    }
    callbacks_.push_back(std::move(callback));
    pending_ = std::move(names);
    // arrived() empties pending_, so the manager is given a copy that outlasts it.
    auto wanted = pending_; // an entry in memory arrives before this returns
    // The number is captured so that the arrival of a load since replaced does nothing.
    AssetManager::loadAssetStorage(wanted, owner_.whileAlive([this, load = ++loads_] {
        if (load == loads_ && isLoading()) arrived();
    }));
    return true;
}
void HeldAssets::arrived() {
    auto names = std::exchange(pending_, {});
    auto found = AssetManager::getAssetStorage(names);
    bool isWhole = found.size() == names.size() && std::ranges::all_of(found, [](auto& entry) { return bool(entry); });
    if (isWhole) {
        // The old entries are released only after show_() has put the new ones in their place.
        auto before = std::exchange(entries_, std::move(found));
        show_();
        if (!before.empty()) AssetManager::releaseAsset(before);
    } else {
        AssetManager::releaseAssetStorage(names);
    }
    runCallbacks();
}
// Emptied before the calls, so a callback can start another load.
void HeldAssets::runCallbacks() { tellEach(std::exchange(callbacks_, {})); }
void HeldAssets::callOff() {
    if (isLoading()) AssetManager::releaseAssetStorage(std::exchange(pending_, {}));
}
void HeldAssets::release() {
    if (!entries_.empty()) AssetManager::releaseAsset(std::exchange(entries_, {}));
    callOff();
}
void HeldAssets::finish() {
    release();
    runCallbacks();
}
}
