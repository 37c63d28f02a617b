/*
 * Keeps and draws two tables of loaded entries, one for the storage and one for the built-in
 * folders. Each lateUpdate notes the scene, has getAssetInfo bring both tables in line with the
 * entries of AssetManager, and then prints them as text without the names in ignoreList.
 */
#include "game/assets/assets_info.h"
#include "engine/view/debug_overlay.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/scenes/meridel_scene_manager.h"
#include <unordered_set>

namespace game {
FIELDS(AssetsInfo)

static constexpr std::string_view ignoreList[] = {"Faces/DownloadFace",
                                                  "EquipFaces/DownloadEquipFace",
                                                  "Items/DownloadItem",
                                                  "ClassIcons/DownloadClassIcons",
                                                  "SkillIcons/DownloadSkillIcon",
                                                  "Banner/DownloadBanner",
                                                  "Marks/DownloadMark",
                                                  "ShopBanners/DownloadShopBanner",
                                                  "CharaGraphOption/CharaGraphOption",
                                                  "CharaFigure/8001000"};

std::string AssetsInfo::dataInfo::ToString() const { return formatText("({0}) - {1}", count, initScene); }
std::string AssetsInfo::AssetsInfoData::getString(const Table& table) {
    std::string text;
    for (auto& [name, info] : table) {
        // Names must match in full, so other entries under Faces/ are still shown.
        if (std::ranges::find(ignoreList, name) == std::end(ignoreList))
            text += formatText("{0}:{1}\n", name, info.ToString());
    }
    return text;
}

void AssetsInfo::getAssetInfo(const std::vector<Ref<AssetData>>& list, Table& table) const {
    Table next;
    std::unordered_set<std::string> loaded;
    for (auto& entry : list) {
        if (entry->IsEmpty()) continue;
        loaded.insert(entry->Name());
        // add leaves a row that exists as it is, so initScene keeps the scene of the first sight;
        // the count is renewed by the next line each time.
        table.add(entry->Name(), {sceneName, 0});
        table[entry->Name()].count = entry->EntryCount();
    }
    // Rows are copied rather than removed, so the table isn't changed while it is walked. An entry
    // that comes back later gets a new row with the scene of that time.
    for (auto& [name, info] : table) {
        if (loaded.contains(name)) next.set(name, info);
    }
    table = std::move(next);
}
void AssetsInfo::getAssetsInfo() {
    sceneName = MeridelSceneManager::getNowSceneName();
    getAssetInfo(AssetManager::entriesOf(AssetData::Type::ASSET_STORAGE), currentAssets.assets);
    getAssetInfo(AssetManager::entriesOf(AssetData::Type::ASSET_RESOURCE), currentResouces.assets);
}
void AssetsInfo::lateUpdate() {
    getAssetsInfo();
    auto text = currentAssets.ToString() + "\n\n<Resouce>" + currentResouces.ToString();
    DebugOverlay::box(5, 5, 310, 825);
    DebugOverlay::text(10, 5, 1000, 825, text);
}
}
