/*
 * Makes the widgets that show masters' faces, figures and full figures, from the templates held by
 * the singleton managers. The short CreatePrefab makes a bare widget below the parent; the longer
 * ones build on it, name the object, hand the look and the callback to the widget and then set its
 * depth. Without a manager instance the short one gives null, and the others pass that on.
 */
#include "game/assets/master_figure_managers.h"
#include "game/assets/widget_template.h"
#include "game/figure/flat_figure.h"

namespace game {
FIELDS(MasterFaceManager, masterFacePrefab)
FIELDS(MasterFigureManagerOld, masterFigurePrefab)
FIELDS(MasterFullFigureManager, masterFigurePrefab)

static std::string lookName(const char* kind, AnyKind genderType, int32_t equipId) {
    // Gender 1 with outfit 205 gives "UIMasterFace(1-205)". The display type isn't part of it, so
    // faces that differ in that alone share a name.
    return std::string(kind) + "(" + std::to_string(genderType.value()) + "-" + std::to_string(equipId) + ")";
}

// ---- faces
UIMasterFaceTexture* MasterFaceManager::CreatePrefab(GameObject* parent) {
    auto manager = Instance();
    return manager ? &makeWidget(manager->masterFacePrefab, *manager, parent, "UIMasterFace") : nullptr;
}
UIMasterFaceTexture* MasterFaceManager::CreatePrefab(GameObject* parent, AnyKind dispType, AnyKind genderType,
                                                     int32_t equipId, int32_t depth, Callback callbackFunc) {
    auto face = CreatePrefab(parent);
    // On null the callback is dropped without a call, so whoever waits for it has to look at the
    // result first.
    if (!face) return nullptr;
    face->gameObject().name(lookName("UIMasterFace", genderType, equipId));
    face->SetCharacter(dispType.value(), genderType.value(), equipId, std::move(callbackFunc));
    face->SetDepth(depth);
    return face;
}

// ---- figures
UIMasterFigureTextureOld* MasterFigureManagerOld::CreatePrefab(GameObject* parent) {
    auto manager = Instance();
    return manager ? &makeWidget(manager->masterFigurePrefab, *manager, parent, "UIMasterFigureOld") : nullptr;
}
UIMasterFigureTextureOld* MasterFigureManagerOld::CreatePrefab(GameObject* parent, AnyKind dispType, AnyKind genderType,
                                                               int32_t equipId, int32_t depth, Callback callbackFunc) {
    auto figure = CreatePrefab(parent);
    if (!figure) return nullptr;
    figure->gameObject().name(lookName("UIMasterFigureOld", genderType, equipId));
    // The display type goes to the widget, though this manager's LookAssets goes by gender and
    // outfit alone.
    figure->SetCharacter(dispType.value(), genderType.value(), equipId, std::move(callbackFunc));
    figure->SetDepth(depth);
    return figure;
}
UIMasterFigureTextureOld* MasterFigureManagerOld::CreateEnemyPrefab(GameObject* parent, int32_t enemyFaceId,
                                                                    int32_t enemyMasterBattleId, int32_t depth,
                                                                    Callback callbackFunc) {
    auto figure = CreatePrefab(parent);
    if (!figure) return nullptr;
    // Face 12 gives "UIMasterFigureOld-Enemy(12)"; the battle's id goes to SetEnemy but not into
    // the name.
    figure->gameObject().name("UIMasterFigureOld-Enemy(" + std::to_string(enemyFaceId) + ")");
    figure->SetEnemy(enemyFaceId, enemyMasterBattleId, std::move(callbackFunc));
    figure->SetDepth(depth);
    return figure;
}

// ---- full figures
UIMasterFullFigureTexture* MasterFullFigureManager::CreatePrefab(GameObject* parent) {
    auto manager = Instance();
    // This template shares its field name with the one of MasterFigureManagerOld, but makes
    // another widget type.
    return manager ? &makeWidget(manager->masterFigurePrefab, *manager, parent, "UIMasterFullFigure") : nullptr;
}
UIMasterFullFigureTexture* MasterFullFigureManager::CreatePrefab(GameObject* parent, AnyKind dispType,
                                                                 AnyKind genderType, int32_t equipId, int32_t depth,
                                                                 Callback callbackFunc) {
    auto figure = CreatePrefab(parent);
    if (!figure) return nullptr;
    figure->gameObject().name(lookName("UIMasterFullFigure", genderType, equipId));
    figure->SetCharacter(dispType.value(), genderType.value(), equipId, std::move(callbackFunc));
    figure->SetDepth(depth);
    return figure;
}
}
