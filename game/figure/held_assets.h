#pragma once
// What a picture shows of the asset storage. The entries in use stay until others have taken their place, so something
// is always seen; each is given back exactly once.
//
//     HeldAssets assets{*this, [this] { SetTexture(); }};   // called when the entries are there, to show them
//     assets.load({"CharaFigure/1001000"}, callback);
//
// A load for the names under way joins it, one for the names that are shown already shows them again at once, and any
// other takes the place of the one under way, whose callbacks then wait for the new one. A load that can't be had
// leaves what is shown as it is.
#include "game/assets/asset_data.h"
#include "game/common/helpers/action_extensions.h"

namespace game {
class HeldAssets {
public:
    using Names = std::vector<std::string>;
    HeldAssets(Component& owner, Callback show) : owner_(owner), show_(std::move(show)) {}
    ~HeldAssets(); // a component that was never shown is destroyed without being told

    // False: the storage has no such names. Only the caller's own callback is then left out.
    bool load(Names names, Callback callback);
    // Also tells the caller when there was nothing to load.
    void loadOrTell(Names names, const Callback& callback) {
        if (!load(std::move(names), callback) && callback) callback();
    }
    bool isLoading() const { return !pending_.empty(); }
    bool isPending(const Names& names) const { return isLoading() && pending_ == names; }
    bool isShown(const Names& names) const { return !isLoading() && isHeld(names); }
    const std::vector<Ref<AssetData>>& entries() const { return entries_; }
    const Ref<AssetData>& entry() const; // the first one; nothing when none is held

    void release(); // callbacks still wait, for the next load that ends
    void finish();  // tells them, too

private:
    bool isHeld(const Names& names) const;
    void arrived();
    void callOff();
    void runCallbacks();

    Component& owner_;
    Callback show_;
    std::vector<Ref<AssetData>> entries_;
    Names pending_;
    std::vector<Callback> callbacks_;
    uint32_t loads_ = 0; // tells a late arrival from the present one
};
}
