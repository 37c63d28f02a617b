#pragma once
// The players themselves: faces, figures and full figures, by gender and outfit, and the figures of enemy masters.
//
// A picture fetches what it shows and tells when it is there; it belongs to whoever asked for it. An outfit without a
// picture shows the gender's usual one.
#include "game/assets/asset_manager.h"
#include "game/common/any_kind.h"

namespace game {
class UIMasterFaceTexture;
class UIMasterFigureTextureOld;
class UIMasterFullFigureTexture;

class MasterFaceManager : public SingletonMonoBehaviour<MasterFaceManager> {
public:
    Template<UIMasterFaceTexture> masterFacePrefab;
    static UIMasterFaceTexture* CreatePrefab(GameObject* parent);
    static UIMasterFaceTexture* CreatePrefab(GameObject* parent, AnyKind dispType, AnyKind genderType, int32_t equipId,
                                             int32_t depth, Callback callbackFunc);
    COMPONENT(MasterFaceManager)
};

class MasterFigureManagerOld : public SingletonMonoBehaviour<MasterFigureManagerOld> {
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

class MasterFullFigureManager : public SingletonMonoBehaviour<MasterFullFigureManager> {
public:
    Template<UIMasterFullFigureTexture> masterFigurePrefab;
    static UIMasterFullFigureTexture* CreatePrefab(GameObject* parent);
    static UIMasterFullFigureTexture* CreatePrefab(GameObject* parent, AnyKind dispType, AnyKind genderType,
                                                   int32_t equipId, int32_t depth, Callback callbackFunc);
    COMPONENT(MasterFullFigureManager)
};
}
