/*
 * Turns an effect number into an object: the table row gives a folder and a name, templateOf finds
 * the template there, and getEffectObject copies it or takes it from the pool, plays its sound,
 * tints it and hides it. loadEffectToNode builds on that and hangs the result on a node of the
 * target. Other helpers list what a battle has to load, splitting names by the same rule as the
 * lookup, and recolour an actor as a shadow. Battle assets are looked up under the id given to
 * setBattleEffectId, so that has to be set first.
 */
#include "game/stage/effects/battle_effect_utility.h"
#include "engine/scene/resources.h"
#include "engine/view/renderer.h"
#include "engine/view/widget.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/assets/spawner.h"
#include "game/common/helpers/transform_helper.h"
#include "game/effect/effect_component.h"
#include "game/effect/effect_parts.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/aura_effect_pos_overwrite.h"
#include "game/masterdata/tables/battle/effect.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/battle_actor_control.h"

namespace game {
using Loader = ServantAssetLoadManager;

static Ref<EffectEntity> rowOf(int32_t id) { return table<EffectMaster>().getEntityFromId(id); }

// ---- templates
static GameObject* weaponEffect(const BattleActorControl& actor, const std::string& name) {
    static constexpr std::array SCALES{"", "_S", "_M", "_L"};
    // The scale is cut to a whole number that picks the suffix: 2.7 gives 2 and "_M", 5 is held to
    // 3 and "_L", and below 1 there is no suffix. Negative scales are raised to 0 first, because a
    // float of -1 or less has no defined value as size_t.
    auto scale = std::clamp(size_t(std::max(actor.getWeaponScale(), 0.0f)), size_t(0), SCALES.size() - 1);
    return Loader::loadWeaponGroupEffect(name + SCALES[scale], actor.getWeaponGroup(true), actor.getEffectFolder());
}
static GameObject* templateOf(const EffectEntity& row, const BattleActorControl* actor) {
    using Folder = BattleEffectUtility::EffectFolderType;
    std::string path, name;
    switch (Folder(row.folderType)) {
    case Folder::COMMON: return Resources::object("effect/" + row.name);
    // Noble and weapon effects come from whoever acts, so without an actor they have no template.
    // An unknown folder number falls out of the switch to the same answer.
    case Folder::NOBLE: return actor ? actor->getActorEffect(row.name) : nullptr;
    case Folder::WEAPON: return actor ? weaponEffect(*actor, row.name) : nullptr;
    case Folder::BATTLEASSET:
        return Loader::getAssetObject<GameObject>(
            "Battle/Effect/" + std::to_string(BattleEffectUtility::getBattleEffectId()), row.name);
    case Folder::BATTLECOMMON:
        BattleEffectUtility::GetBattleCommonEffectPathAndName(row.name, path, name);
        return Loader::loadBattleCommonEffect(path, name);
    }
    return nullptr;
}
GameObject* BattleEffectUtility::spawn(GameObject* seed) {
    constexpr int32_t AT_ONCE = 4;
    auto pool = Spawner::Instance();
    if (!seed || !pool || !seed->get<EffectComponent>()) return engine::createObject(seed, nullptr); // would not return
    // The first request for a template fills the pool with four copies before Spawn; later ones go
    // straight to it.
    if (!pool->ContainCache(seed)) {
        pool->Precache(seed, AT_ONCE);
        pool->HasCached();
    }
    return pool->Spawn(seed);
}
GameObject* BattleEffectUtility::getEffectObject(int32_t effectId, GameObject* procObject, bool isPlaySe,
                                                 bool isPooled) {
    auto row = rowOf(effectId);
    if (!row) return nullptr;
    auto actor = procObject ? procObject->get<BattleActorControl>() : nullptr;
    auto seed = templateOf(*row, actor);
    // The sound comes before the test of the copy, so a row whose template is missing is still
    // heard, while an unknown number has already left in silence.
    if (isPlaySe && row->isSe()) SoundManager::playSe("Battle", row->se);
    auto made = isPooled ? spawn(seed) : engine::createObject(seed, nullptr);
    if (!made) return nullptr;
    if (EffectFolderType(row->folderType) == EffectFolderType::WEAPON) {
        // Done on each request, since a pooled copy may last have served an actor with another
        // weapon colour. The actor needs no test, as templateOf gives a weapon template only when
        // there is one.
        for (auto widget : made->allBelow<Widget>()) widget->colour(actor->getWeaponColor());
    }
    made->isActive(false);
    return made;
}
GameObject& BattleEffectUtility::getEffectObjectSafe(int32_t effectId, GameObject* procObject, bool isPlaySe,
                                                     float lostTime) {
    if (auto effect = getEffectObject(effectId, procObject, isPlaySe)) return *effect;
    auto& empty = world().addRoot(new GameObject("Effect Default"));
    empty.add<AutoDestroyObjectComponent>().lostTime = lostTime;
    return empty;
}
GameObject* BattleEffectUtility::getEffectObject(ResourceFolder folder, const std::string& name,
                                                 GameObject* actorObject) {
    // Unlike the overload by number, this hands out the template itself: nothing is copied, hidden
    // or heard, so a caller has to copy it before changing it.
    if (folder == ResourceFolder::BATTLE_EFFECT) return Resources::object("effect/" + name);
    if (folder == ResourceFolder::COMMON_EFFECT) return Resources::object("Battle/CommonEffects/" + name);
    auto actor = actorObject ? actorObject->get<BattleActorControl>() : nullptr;
    return actor ? actor->getActorEffect(name) : nullptr;
}

// ---- where they belong
GameObject* BattleEffectUtility::loadEffectToNode(GameObject* targetObject, int32_t effectId, GameObject* procObject,
                                                  int32_t svtId, int32_t limitCount, Vec3 offset) {
    auto effect = getEffectObject(effectId, procObject, true);
    // Without a target the effect is still returned, hidden and hung nowhere. Past this point the
    // row is known to exist, because an effect was made from it.
    if (!effect || !targetObject) return effect;
    std::string node = rowOf(effectId)->nodeName;
    Vec3 angles{0, 1, 0};
    auto own = table<AuraEffectPosOverwriteMaster>().getEntityFromId(effectId, svtId, limitCount);
    // An entry for this effect, servant and limit count replaces node, offset and angles together,
    // so the offset the caller passed is then dropped.
    if (own) {
        node = own->nodeName;
        offset = own->GetOffset();
        angles = own->GetRotation();
    }
    effect->parent(&getNodeFromLvName(targetObject, node, limitCount, bool(own)));
    // Set after the parent, since these values count from it.
    effect->localPosition(offset);
    effect->eulerAngles(angles);
    effect->localScale(Vec3(1));
    return effect;
}
std::string BattleEffectUtility::getEffectSeName(int32_t effectId) {
    auto row = rowOf(effectId);
    return row ? row->se : "";
}
std::string BattleEffectUtility::getNodeNameFromEffectEntity(int32_t id) {
    auto row = rowOf(id);
    return row && !row->nodeName.empty() ? row->nodeName : "en_body";
}

// ---- marks on the status panels
std::string BattleEffectUtility::GetSideEffectPath(int32_t effectId) {
    return "Effect/SideEffect/" + std::to_string(effectId);
}
GameObject* BattleEffectUtility::loadActivateSideEffect() {
    return engine::createObject(Resources::object("effect/ef_sideeffect01"), nullptr);
}

// ---- what has to be loaded
void BattleEffectUtility::AddRelatedFunctionEffectIdList(const Ids& funcIds, std::vector<int32_t>& effectIdList) {
    for (int32_t id : orEmpty(funcIds)) {
        auto function = table<FunctionMaster>().getEntityFromId(id);
        for (int32_t effect : function ? function->getEffectList() : Ids::empty()) {
            // What the caller already had in the list counts too: with 5 in it, functions that
            // bring 5, 7 and 7, 9 leave 5, 7, 9.
            if (std::ranges::find(effectIdList, effect) == effectIdList.end()) effectIdList.push_back(effect);
        }
    }
}
std::vector<std::string> BattleEffectUtility::GetBattleCommonEffectPathList(const std::vector<int32_t>& effectIdList) {
    std::vector<std::string> paths;
    for (int32_t id : effectIdList) {
        auto row = rowOf(id);
        if (!row || EffectFolderType(row->folderType) != EffectFolderType::BATTLECOMMON) continue;
        std::string path, name;
        GetBattleCommonEffectPathAndName(row->name, path, name);
        // Effects from one folder share a path, which is listed once.
        if (std::ranges::find(paths, path) == paths.end()) paths.push_back(path);
    }
    return paths;
}
void BattleEffectUtility::GetBattleCommonEffectPathAndName(const std::string& baseName, std::string& path,
                                                           std::string& name) {
    // Split at the last slash: "a/b/c" gives the path "Effect/BattleCommon/a/b" and the name "c".
    // Without a slash rfind gives npos and substr takes the whole, so "c" serves twice, as the
    // path "Effect/BattleCommon/c" and the name "c".
    auto slash = baseName.rfind('/');
    path = "Effect/BattleCommon/" + baseName.substr(0, slash);
    name = slash == baseName.npos ? baseName : baseName.substr(slash + 1);
}

// ---- looks
GameObject* BattleEffectUtility::ChangeServantView(GameObject* actorObj, bool isShadow, bool isChoco) {
    // Stays null when no shadow is asked for, when the model has no "en_waist" or when there is no
    // loader. The darkening below doesn't depend on it.
    GameObject* shadow = nullptr;
    auto waist = isShadow ? FindDeep(actorObj, "en_waist") : nullptr;
    auto loader = Loader::Instance();
    if (waist && loader) shadow = loader->createShadowEffect(0);
    if (shadow) {
        shadow->parent(waist);
        ResetTransform(shadow);
    }
    if (isChoco) Loader::changeChocoSahder(actorObj);
    // White when it is no shadow, so a later call with isShadow off takes the darkness away again.
    // The shadow's effect from the earlier call isn't touched by that.
    Colour colour = isShadow ? Colour(0.05f, 0.05f, 0.05f, 1) : Colour(1);
    for (auto renderer : Ptr(actorObj)->allBelow<Renderer>(false)) {
        bool isBody = dynamic_cast<SkinnedMeshRenderer*>(renderer) || dynamic_cast<MeshRenderer*>(renderer);
        if (!isBody) continue; // the lights around it shine on
        for (auto& material : renderer->materials()) {
            if (material) material->colour(colour);
        }
    }
    return shadow;
}
}
