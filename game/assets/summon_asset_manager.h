#pragma once
// Keeps the effects that show a new servant or command code while a screen may need them.
#include "game/assets/asset_manager.h"

namespace engine {
class Sprite;
}
namespace game {
class ServantRewardAction;

class SummonAssetManager : public SingletonMonoBehaviour<SummonAssetManager> {
public:
    void LoadSummonAssets(std::function<void()> onLoad = {}); // calls back in any case
    // A new presentation, or nothing when there is none.
    ServantRewardAction* InstantiateSvtGetPrefab(GameObject* parent, bool isForBattle = false);
    bool CheckSvtGetPrefabIsNull(); // they are there, and show nobody
    void UnloadSummonAssets();
    COMPONENT(SummonAssetManager)

private:
    Ref<AssetData> summonAssets;
};

struct BgTxtManager {
    static bool IsActiveBgTxt();           // menus have quiet lettering behind them until the story's second part
    static void show(Sprite* bgTxtSprite); // or hides it; a layout may have none
};
}
