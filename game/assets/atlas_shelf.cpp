/*
 * Keeps the downloaded atlases of one kind and answers which of them holds a sprite. A load asks
 * for the kind's entries, gathers its callers in callbacks_ while it is on its way, and has take
 * fill atlases_ and the index places_ before the callbacks run. A release empties both again and
 * withdraws a load that hasn't ended. The built-in atlas comes from the program's resources and
 * needs no load.
 */
#include "game/assets/atlas_shelf.h"
#include "engine/core/tell_each.h"
#include "engine/scene/resources.h"
#include "game/assets/asset_manager.h"
#include "game/common/helpers/common_helper.h"

namespace game {
namespace {
struct About {
    const char* entries;           // what their names begin with
    const char* atlases;           // what the names of the entries' atlases begin with
    const char* builtIn = nullptr; // its path
    bool staysWhereIsRoom = false;
};
// Rows are picked by the number of the AtlasKind, so their order must be that of the enum. Both
// command code kinds draw on the same entries and take different atlases out of them.
constexpr About kinds[size_t(AtlasKind::Count)] = {
    {"Items/DownloadItem", "DownloadItemAtlas", "AtlasManager/Items/ItemAtlas"},
    {"ClassIcons/DownloadClassIcons", "DownloadClassIconsAtlas", "AtlasManager/ClassIcons/ClassIconsAtlas"},
    {"SkillIcons/DownloadSkillIcon", "DownloadSkillIconAtlas", "AtlasManager/SkillIcons/SkillIconAtlas"},
    {"Marks/DownloadMark", "DownloadMark", "AtlasManager/Marks/MarkAtlas"},
    {"CardLevel/DownloadCardLevel", "DownloadCardLevelAtlas", "AtlasManager/CardLevel/CardLevelAtlas"},
    {"Faces/DownloadFace", "DownloadFaceAtlas", "AtlasManager/Faces/FaceAtlas"},
    {"FaceBattle/DownloadFaceBattle", "DownloadFaceBattleAtlas", "AtlasManager/Faces/FaceAtlas"},
    {"CharaGraphOption/CharaGraphOption", "CharaGraphOption"},
    {"EquipFaces/DownloadEquipFace", "DownloadEquipFaceAtlas", "AtlasManager/EquipFaces/EquipFaceAtlas", true},
    {"CommandCodes/DownloadCommandCode", "DownloadCommandCodeAtlas", "AtlasManager/CommandCodes/CommandCodeAtlas",
     true},
    {"CommandCodes/DownloadCommandCode", "DownloadCommandCodeMiniAtlas",
     "AtlasManager/CommandCodes/CommandCodeMiniAtlas"},
    {"BuffIcons/DownloadBuffIcon", "DownloadBuffIconAtlas", "AtlasManager/BuffIcons/BuffIconAtlas"},
    {"Banner/DownloadBanner", "DownloadBannerAtlas", nullptr, true},
    {"ShopBanners/DownloadShopBanner", "DownloadShopBannerAtlas", nullptr, true},
    {"EventUI/DownloadEventUI", "DownloadEventUIAtlas", nullptr, true},
    {"Enemys/DownloadEnemy", "DownloadEnemyAtlas", "AtlasManager/Enemys/EmenyAtlas", true},
    {"Bond/DownloadBond", "DownloadBondAtlas", nullptr, true},
    {"Event/DownloadEvent", "DownloadEventAtlas"},
    {"EventReward/EventRewardAtlas", "EventRewardAtlas"},
    {"Notification/DownloadNotification", "DownloadNotification"},
    {"MyRoomSound/DownloadMyRoomSound", "DownloadMyRoomSoundAtlas"},
    {"MyRoom/DownloadMyRoom", "DownloadMyRoomAtlas"},
};
}

bool AtlasShelf::staysWhenReleased() const {
    return kinds[size_t(kind_)].staysWhereIsRoom && CommonHelper::bHoldMoreAtlas();
}
Atlas* AtlasShelf::builtIn() const {
    auto path = kinds[size_t(kind_)].builtIn;
    return path ? Resources::asset<Atlas>(path) : nullptr;
}
std::vector<std::string> AtlasShelf::names() const {
    return AssetManager::getAssetStorageList(kinds[size_t(kind_)].entries);
}
Atlas* AtlasShelf::holding(const std::string& spriteName) const {
    auto place = places_.find(spriteName);
    return place == places_.end() ? nullptr : atlases_[place->second].get();
}

void AtlasShelf::load(Callback callback) {
    if (isLoaded_) {
        if (callback) callback();
        return;
    }
    if (callback) callbacks_.push_back(std::move(callback));
    // A caller that comes during a load only joins the list, and the running load tells it too.
    if (isLoading_) return;
    isLoading_ = true;
    // The Ref keeps the shelf alive until the load has ended.
    auto end = [self = Ref(this)] {
        // What was released on its way brings nothing, and the next load asks again.
        if (std::exchange(self->isLoading_, false)) self->take();
        // The list is emptied before the first call, so a callback that loads again adds to a
        // fresh one.
        tellEach(std::exchange(self->callbacks_, {})); // may start the next load
    };
    if (!AssetManager::loadAssetStorage(names(), end)) end();
}
void AtlasShelf::take() {
    forget();
    isLoaded_ = true;
    for (auto& name : names()) {
        auto entry = AssetManager::getAssetStorage(name);
        if (!entry) continue;
        for (auto atlas : entry->CreateUIAtlasListFromAssetData(kinds[size_t(kind_)].atlases)) {
            // The size is the index that this atlas gets on the next line. An earlier entry is
            // kept: a sprite in atlases 0 and 2 stays at 0.
            for (auto& sprite : atlas->names()) places_.try_emplace(sprite, atlases_.size());
            atlases_.push_back(atlas);
        }
    }
}
void AtlasShelf::forget() {
    isLoaded_ = false;
    atlases_.clear();
    places_.clear();
}
void AtlasShelf::release() {
    if (staysWhenReleased() || (!isLoaded_ && !isLoading_)) return;
    // A load on its way then takes nothing when it ends, but its callbacks still run.
    isLoading_ = false;
    AssetManager::releaseAssetStorage(names());
    forget();
}
}
