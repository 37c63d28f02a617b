// What treasure devices show, and how defeated actors and those of chocolate are drawn.
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/scene/resources.h"
#include "engine/view/renderer.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/stage/actors/battle_servant_dead_component.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/stage/sequence/device_camera.h"
#include "game/stage/sequence/device_shows.h"

namespace game {
using std::to_string;

// ---- treasure devices
void ServantAssetLoadManager::LoadUltimar(GameObject* parent, int32_t svtId, int32_t limitCount, int32_t treasureDvcId,
                                          int32_t treasureDvcLv, std::function<void(GameObject*)> callback) {
    // Without a manager the callback still runs, at once and with nothing, so a caller can rely on
    // an answer.
    auto manager = Instance();
    if (manager)
        manager->run(manager->loadUltimarCoroutine(parent, svtId, limitCount, treasureDvcId, treasureDvcLv,
                                                   std::move(callback)));
    else if (callback)
        callback(nullptr);
}
// The callback runs in any case; false when there is no such entry.
bool ServantAssetLoadManager::loadForUltimar(const std::string& name, Callback callback) {
    bool isThere = AssetManager::loadAssetStorage(name, [callback](auto&) { callback(); });
    // Only known names are noted, so that releaseUltimar hands back just what was taken here.
    if (isThere)
        ultimarEntries.push_back(name);
    else
        callback();
    return isThere;
}
// The exchange empties each list while handing it over, so a second call in a row has nothing left
// to release twice.
void ServantAssetLoadManager::releaseUltimar() {
    AssetManager::releaseAssetStorage(std::exchange(ultimarEntries, {}));
    unloadTargetPathAssets(std::exchange(nobleEffectList, {}));
}
void ServantAssetLoadManager::LoadBg(const Names& names, Callback callback) {
    // One more than there are names, and the last line of the method takes that one away: two
    // names count 3, 2, 1, 0. So an empty list still calls back, and entries that answer at once
    // can't end the count before the others have been asked for.
    auto left = std::make_shared<size_t>(names.size() + 1);
    auto count = [left, callback] {
        if (--*left == 0 && callback) callback();
    };
    for (auto& name : names) loadForUltimar("Bg/" + name, count);
    count();
}
// Works in a fixed order: the previous device's assets go, the bundles of the new one come, the
// sequence is placed and made inactive, then its backgrounds and effects are loaded. The callback
// gets the inactive sequence, or nothing when there is none; activating it is left to the caller.
Task ServantAssetLoadManager::loadUltimarCoroutine(Ptr<GameObject> parent, int32_t svtId, int32_t limitCount,
                                                   int32_t treasureDvcId, int32_t treasureDvcLv,
                                                   std::function<void(GameObject*)> callback) {
    // Must come first: the new names go into the same lists, and a later release would take them
    // away together with the old ones.
    releaseUltimar();
    auto device = table<TreasureDvcMaster>().getEntityFromId(treasureDvcId);
    // A device that isn't in the table counts as its own sequence number.
    int32_t id = !device                ? treasureDvcId
                 : device->IsRandomTD() ? device->getRandomSeqIdEachLimit(limitCount)
                                        : device->getSeqId(limitCount);
    // With id 12 and servant 34, "Ultimar/12" is taken if the storage lists it, else "Ultimar/34".
    // The second path isn't checked, which does no harm, since loadForUltimar answers for unknown
    // names too and neither wait below hangs on it.
    auto pathOf = [id, svtId](const std::string& folder) {
        auto path = folder + to_string(id);
        return AssetManager::isExistAssetStorage(path) ? path : folder + to_string(svtId);
    };
    auto sequencePath = pathOf("Ultimar/Sequence/");
    auto sequenceCame = answer<Told>([&](auto tell) { loadForUltimar(sequencePath, tell); });
    co_await answer<Told>([&](auto tell) { loadForUltimar(pathOf("Ultimar/"), tell); });
    co_await sequenceCame;

    Ptr<GameObject> sequence = place(getAssetObject<GameObject>(sequencePath, "ChrSequence1"), parent, {});
    if (sequence) {
        sequence->isActive(false);
        Names grounds;
        // Only backgrounds marked for loading ahead are fetched. LoadBg notes them among
        // ultimarEntries, so they leave with the next releaseUltimar.
        for (auto change : sequence->allBelow<USVDRChangeBgEvent>()) {
            if (change->aheadLoad) grounds.push_back(change->bgName);
        }
        co_await answer<Told>([&](auto tell) { LoadBg(grounds, tell); });
        // Effects come from two sources: the functions of the device's level, and the battle
        // actions within the sequence. A level that isn't in the table leaves just the second.
        std::vector<int32_t> effects;
        if (auto level = table<TreasureDvcLvMaster>().getEntityFromId(treasureDvcId, treasureDvcLv))
            BattleEffectUtility::AddRelatedFunctionEffectIdList(level->funcId, effects);
        for (auto action : sequence->allBelow<USVDRActorBattleActionEvent>()) action->AddHasAllEffectIds(effects);
        nobleEffectList = preloadBattleCommonEffect(List<int32_t>(effects));
        // Holds the callback back until checkLoad reports nothing more to wait for, so the
        // sequence isn't handed over while the effects requested above are still loading.
        co_await until([] { return !checkLoad(); });
    }
    if (callback) callback(sequence);
}
GameObject* ServantAssetLoadManager::loadUltimarEffect(int32_t treasureDeviceId, int32_t limit,
                                                       const std::string& name) {
    auto device = table<TreasureDvcMaster>().getEntityFromId(treasureDeviceId);
    // A random device is asked for its cached number here, not for one by limit as in
    // loadUltimarCoroutine.
    int32_t id = !device                ? treasureDeviceId
                 : device->IsRandomTD() ? device->getCacheRandomSeqId()
                                        : device->getSeqId(limit);
    auto path = "Ultimar/" + to_string(id);
    // Falls back to the number with its last digit set to zero, 1234 to 1230, and not to the
    // servant's id as the loading does.
    if (!AssetManager::isExistAssetStorage(path)) path = "Ultimar/" + to_string(id / 10 * 10);
    return getAssetObject<GameObject>(path, name);
}

// ---- shaders
static ServantAssetLoadManager::ShaderRule ruleOf(GameObject* model,
                                                  Shader* (BattleServantDeadComponent::*own)(Shader*, Shader*) const) {
    // No model, or one without this component, gives a rule that answers with the standard shader
    // whatever the present one is.
    auto rule = Ptr(model ? model->getBelow<BattleServantDeadComponent>() : nullptr);
    return
        [rule, own](Shader* present, Shader* standard) { return rule ? ((*rule).*own)(present, standard) : standard; };
}
ServantAssetLoadManager::ShaderRule ServantAssetLoadManager::GetReplaceDeadShaderFunc(GameObject* obj) {
    return ruleOf(obj, &BattleServantDeadComponent::getReplaceDeadShader);
}
ServantAssetLoadManager::ShaderRule ServantAssetLoadManager::GetReplaceChocoShaderFunc(GameObject* obj) {
    return ruleOf(obj, &BattleServantDeadComponent::getReplaceChocoShader);
}

namespace {
// What sets the three changes of shader apart. The rule picks the shader for each material,
// isChocolate adds a texture, and isDissolving prepares the bounds by which the model is clipped.
struct Swap {
    const char* shader;
    ServantAssetLoadManager::ShaderRule rule;
    bool isChocolate, isDissolving;
};
// All materials take the colours of the first one.
void swapShaders(GameObject* model, const Swap& swap) {
    auto renderers = Ptr(model)->allBelow<SkinnedMeshRenderer>(false);
    auto standard = Shader::find(swap.shader);
    // Read before the loop overwrites the materials. These defaults stay when the first renderer
    // has no material or the material lacks the property.
    Colour colour(1), added(0);
    if (auto first = renderers.empty() ? nullptr : renderers[0]->material()) {
        if (first->has("_Color")) colour = first->colour("_Color");
        if (first->has("_AddColor")) added = first->colour("_AddColor");
    }
    Ptr<Texture> chocolate = swap.isChocolate ? Texture::load("Shaders/ChocoMap") : nullptr;
    auto base = model->find("joint_all_Base");
    for (auto renderer : renderers) {
        for (auto& material : renderer->materials()) {
            if (!material) continue;
            // The rule sees each material's own present shader, so the parts of one model may end
            // up with different ones.
            material->shader(swap.rule(material->shader(), standard));
            material->colour("_Color", colour);
            material->colour("_AddColor", added);
            if (swap.isChocolate) material->texture("_ChocoTex", chocolate);
            if (material->has("_Use_alphawidth")) material->number("_Use_alphawidth", 1);
        }
        if (!swap.isDissolving) continue;
        // It dissolves from the feet up: by the height in the whole model, or else in each part.
        auto bounds = renderer->localBounds();
        auto& name = renderer->gameObject().name();
        // Body and weapon parts are hung on the common base bone, so that their heights are
        // measured from one origin. This needs both bones; a part without a root bone takes the
        // other branch.
        if (base && renderer->rootBone() && (name.starts_with("body") || name.starts_with("weapon"))) {
            // Bounds are relative to the root bone, so they must move when that bone is replaced.
            // With the base at local zero and the old root 2 above it, a height of -1 to 1 becomes
            // 1 to 3. Work this out before rootBone changes, or the distance between the two is
            // lost.
            auto offset = base->toLocal(renderer->rootBone()->position()) - base->localPosition();
            renderer->localBounds({bounds.min + offset, bounds.max + offset});
            renderer->rootBone(base);
        } else {
            // These parts keep their own root bone, so each material is told the lower edge of its
            // own renderer instead.
            for (auto& material : renderer->materials()) {
                if (material) material->number("_ClipSharpnessY", bounds.min.y);
            }
        }
    }
}
}
void ServantAssetLoadManager::changeDeadShader(GameObject* obj) {
    swapShaders(obj, {"Custom/SoftEdgeUnlitCutZ (SoftClip)", GetReplaceDeadShaderFunc(obj), false, true});
}
// Uses the same rule for the dead as changeDeadShader; only the standard shader and the chocolate
// texture differ.
void ServantAssetLoadManager::changeChocoDeadShader(GameObject* obj) {
    swapShaders(obj, {"Custom/SoftEdgeUnlitCutZ_Choco (SoftClip)", GetReplaceDeadShaderFunc(obj), true, true});
}
// Nothing dissolves here, so bounds and root bones stay untouched.
void ServantAssetLoadManager::changeChocoSahder(GameObject* obj) {
    swapShaders(obj, {"Custom/SoftEdgeUnlitCutZ_Choco", GetReplaceChocoShaderFunc(obj), true, false});
}

// ---- shadows
GameObject* ServantAssetLoadManager::createShadowEffect(int32_t tp) {
    // tp counts from 0: tp 0 gives "effect/ef_shadow01".
    auto path = "effect/ef_shadow0" + to_string(tp + 1);
    // A reference into the map, so the object loaded on the first call is kept there and later
    // calls only copy it.
    auto& kept = releaseAssets[path];
    if (!kept) kept = Resources::object(path);
    return createObject(kept, nullptr);
}
}
