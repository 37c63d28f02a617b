#pragma once
// The players themselves: faces, figures and full figures, by gender and outfit, and the figures of enemy masters.
//
// A picture fetches what it shows and tells when it is there; it belongs to whoever asked for it. An outfit without a
// picture shows the gender's usual one.
#include "game/assets/asset_manager.h"
#include "game/common/any_kind.h"

namespace game {
class UIMasterFaceRender;
class UIMasterFaceTexture;
class UIMasterFigureRenderOld;
class UIMasterFigureTextureOld;
class UIMasterFullFigureRender;
class UIMasterFullFigureTexture;

// The entries that a look shows, for whoever wants them without a widget. flat_figure.h has the renderers.
template<class Render, class... Look> struct LookAssets {
    using Names = AssetManager::Names;
    static Names GetAssetName(Look... look) { return Render::GetAssetNameList(number(look)...); }
    static void DownloadAsset(Look... look, Callback callback) {
        AssetManager::downloadAssetStorage(GetAssetName(look...), std::move(callback));
    }
    static void LoadAsset(Look... look, Callback callback) {
        AssetManager::loadAssetStorage(GetAssetName(look...), std::move(callback));
    }
    static void ReleaseAsset(Look... look) { AssetManager::releaseAssetStorage(GetAssetName(look...)); }

private:
    static int32_t number(AnyKind kind) { return kind.value(); }
    static int32_t number(int32_t id) { return id; }
};

// By display type, gender and outfit; figures by the last two.
class MasterFaceManager : public SingletonMonoBehaviour<MasterFaceManager>,
                          public LookAssets<UIMasterFaceRender, AnyKind, AnyKind, int32_t> {
public:
    Template<UIMasterFaceTexture> masterFacePrefab;
    static UIMasterFaceTexture* CreatePrefab(GameObject* parent);
    static UIMasterFaceTexture* CreatePrefab(GameObject* parent, AnyKind dispType, AnyKind genderType, int32_t equipId,
                                             int32_t depth, Callback callbackFunc);
    COMPONENT(MasterFaceManager)
};

class MasterFigureManagerOld : public SingletonMonoBehaviour<MasterFigureManagerOld>,
                               public LookAssets<UIMasterFigureRenderOld, AnyKind, int32_t> {
public:
    Template<UIMasterFigureTextureOld> masterFigurePrefab;
    static UIMasterFigureTextureOld* CreatePrefab(GameObject* parent);
    static UIMasterFigureTextureOld* CreatePrefab(GameObject* parent, AnyKind dispType, AnyKind genderType,
                                                  int32_t equipId, int32_t depth, Callback callbackFunc);
    static UIMasterFigureTextureOld* CreateEnemyPrefab(GameObject* parent, int32_t enemyFaceId,
                                                       int32_t enemyMasterBattleId, int32_t depth,
                                                       Callback callbackFunc);
    COMPONENT(MasterFigureManagerOld)
};

class MasterFullFigureManager : public SingletonMonoBehaviour<MasterFullFigureManager>,
                                public LookAssets<UIMasterFullFigureRender, AnyKind, int32_t> {
public:
    Template<UIMasterFullFigureTexture> masterFigurePrefab;
    static UIMasterFullFigureTexture* CreatePrefab(GameObject* parent);
    static UIMasterFullFigureTexture* CreatePrefab(GameObject* parent, AnyKind dispType, AnyKind genderType,
                                                   int32_t equipId, int32_t depth, Callback callbackFunc);
    COMPONENT(MasterFullFigureManager)
};
}
