/*
 * Keeps one loaded entry with the summon effects and makes reward objects from it; a small helper
 * at the end shows or hides a text sprite by a flag. LoadSummonAssets() has to finish before
 * InstantiateSvtGetPrefab() can find anything, and UnloadSummonAssets() gives the entry back.
 */
#include "game/assets/summon_asset_manager.h"
#include "engine/view/sprite.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/reward/servant_reward_action.h"
#include "game/ui/common/busy_sign.h"

namespace game {
FIELDS(SummonAssetManager)

void SummonAssetManager::LoadSummonAssets(std::function<void()> onLoad) {
    if (!onLoad) onLoad = [] {};
    if (summonAssets && !summonAssets->IsEmpty()) return onLoad();
    BusySign busy(ConnectMark::Mode::LOAD); // somebody is to be shown
    bool isComing =
        AssetManager::loadAssetStorage("Effect/Summon", whileAlive([this, onLoad, busy](auto& entry) {
                                           // Two calls may both start loading before the first one
                                           // ends. The second then finds the same entry and gives
                                           // one use back, so a single unload is enough.
                                           if (summonAssets == entry)
                                               AssetManager::releaseAsset(entry); // asked for twice: one user
                                           summonAssets = entry;
                                           onLoad();
                                       }));
    if (!isComing) onLoad(); // who wants to show it finds nothing, and goes on
}
ServantRewardAction* SummonAssetManager::InstantiateSvtGetPrefab(GameObject* parent, bool isForBattle) {
    auto name = isForBattle ? "Servant_get_prefab_for_battle" : "Servant_get_prefab";
    auto seed = summonAssets ? summonAssets->GetObject<GameObject>(name) : nullptr;
    if (!seed) return nullptr;
    return &createObject(seed, parent)->ensure<ServantRewardAction>();
}
bool SummonAssetManager::CheckSvtGetPrefabIsNull() {
    LoadSummonAssets();
    // True only if the entry is there and lacks the prefab; while it is still loading the answer
    // is false.
    return summonAssets && !summonAssets->GetObject<GameObject>("Servant_get_prefab");
}
void SummonAssetManager::UnloadSummonAssets() {
    // Emptied at once, so a second call releases nothing.
    if (summonAssets) AssetManager::releaseAsset(std::exchange(summonAssets, nullptr));
}
bool BgTxtManager::IsActiveBgTxt() { return ServantCommentManager::GetUiFlag() != 1; }
void BgTxtManager::show(Sprite* bgTxtSprite) {
    if (bgTxtSprite) bgTxtSprite->gameObject().isActive(IsActiveBgTxt());
}
}
