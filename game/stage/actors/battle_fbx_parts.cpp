// Which parts of a battle model are seen, the effects that belong to them, and their materials.
#include "engine/view/particles.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/effect/particle_disconnector.h"
#include "game/effect/weapon_trail.h"
#include "game/masterdata/script.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/actors/model_parts.h"

namespace game {
static constexpr const char *prefabMarker = "prefabn_", *chrnodeMarker = "chrnode_",
                            *sideflipMarker = "joint_sideflip_", *enItemMarker = "en_item_",
                            *enWeaponMarker = "en_weapon_";

// In "body_level_1_3" the marker begins at 4 and is 6 long, so the stages are read from 4 + 6 + 1
// = 11: "1_3". A name that ends right after the marker has none, and min keeps the start inside
// it. Whatever follows a space is dropped, so "body_level_1 (2)" belongs to stage 1 alone.
bool BattleFBXComponent::isOfLevel(const std::string& name, int32_t level) {
    auto marker = name.find(levelMarker);
    if (marker == name.npos) return false;
    auto levels = name.substr(std::min(marker + std::string_view(levelMarker).size() + 1, name.size()));
    return std::ranges::any_of(script::split(levels.substr(0, levels.find(' ')), '_'),
                               [&](auto& one) { return script::readNumber(one) == level; });
}
// When none is for this stage, the last one of each is.
void BattleFBXComponent::SetEvolutionLevel(int32_t svtId, int32_t limitcount) {
    // Effects of the looks before go first, even when there is no model any more. The list is
    // emptied before they are destroyed.
    for (auto& [name, effect] : std::exchange(actorEffectDict, {})) destroy(effect);
    renderers_.clear();
    if (!rootTransform) return;
    auto actor = get<BattleActorControl>();
    int32_t image = ServantAssetLoadManager::GetLimitImageIndex(svtId, limitcount, 1);
    std::map<std::string, SkinnedMeshRenderer*> parts;
    bool isSeen = false;
    for (auto part : GetChildren(*rootTransform, true)) {
        auto& name = part->name();
        // Set for both sides, and outside the choice of stages: these joints are mirrored for an
        // enemy and plain otherwise, also when there is no actor.
        if (name.starts_with(sideflipMarker)) part->localScale({actor && actor->IsEnemy() ? -1 : 1, 1, 1});
        auto marker = name.find(levelMarker);
        // A part without a marker belongs to all stages and is left as it is.
        if (name.starts_with(sideflipMarker) || marker == name.npos) continue;
        bool isOn = isOfLevel(name, image);
        if (isOn && (name.starts_with(prefabMarker) || name.starts_with(chrnodeMarker)))
            makePrefabNode(*part, svtId, limitcount);
        auto renderer = part->get<SkinnedMeshRenderer>();
        if (!renderer) continue;
        renderer->isEnabled(isOn);
        part->layer(layerOf("Battle2D"));
        // Later parts replace earlier ones of the same name before the marker, so the last one
        // remains for the case that none fits.
        parts[name.substr(0, marker)] = renderer;
        renderers_.emplace_back(renderer);
        isSeen |= isOn;
    }
    // One mesh of this stage is enough to leave the rest hidden. With body_level_1 and
    // body_level_2 at stage 3, body_level_2 is shown; if there is also a hat_level_3, only the hat
    // is. An effect for the stage doesn't count as seen.
    for (auto& [name, renderer] : parts) {
        if (!isSeen) renderer->isEnabled(true);
    }
    // Renderers of other kinds aren't switched here, but their materials have to be found by
    // materials() as well.
    for (auto renderer : rootTransform->allBelow<Renderer>(false)) {
        if (!dynamic_cast<SkinnedMeshRenderer*>(renderer)) renderers_.emplace_back(renderer);
    }
    aimItems();
}
void BattleFBXComponent::ChangeActorLimitCount() {
    if (auto actor = get<BattleActorControl>()) SetEvolutionLevel(actor->getServantId(), actor->getLimitCount());
}
// Lets each item look at the weapon beside it that has the same ending: en_item_r turns to the
// sibling en_weapon_r. An item without such a sibling is left alone. The look-at component is
// reused when there is one, so it can run again for the same model.
void BattleFBXComponent::aimItems() {
    constexpr float AT_ONCE = 100;
    for (auto item : GetChildren(*rootTransform, true)) {
        if (item->name().find(enItemMarker) == std::string::npos) continue;
        auto suffix = item->name().substr(std::string_view(enItemMarker).size());
        auto weapon = item->parent()->child(enWeaponMarker + suffix);
        if (!weapon) continue;
        auto& look = item->ensure<BattleActorNodeLookAt>();
        look.type = BattleActorNodeLookAt::Type::TargetLook;
        look.lookTargetObj = weapon;
        look.speed = AT_ONCE;
    }
}

// ---- effects that belong to its parts
void BattleFBXComponent::makePrefabNode(GameObject& part, int32_t svtId, int32_t limitcount) {
    // "prefabn_fire_level_1" gives "fire". The name is cut at each underscore, so the effect's own
    // name can't contain one.
    auto words = script::split(part.name(), '_');
    auto seed = ServantAssetLoadManager::loadActorEffectFromActor(svtId, limitcount, 0, words[1]);
    // It hangs beside the part, not below it, which is why the watcher needs the part as its
    // target.
    auto effect = createObject(seed, part.parent());
    if (!effect) return;
    effect->name(words[1]);
    // Stays off until the watcher has its target and has looked at it once.
    effect->isActive(false);
    ResetTransform(effect);
    effect->layerOfAll(layerOf("Battle2D"));
    auto& watcher = effect->ensure<ObjectScaleEnabler>();
    watcher.visibleCheckTarget = &part;
    watcher.update();
    effect->isActive(true);
    auto actor = get<BattleActorControl>();
    if (actor && actor->IsEnemy() && words[1].find("spiral") != std::string::npos) {
        // Mirroring and half a turn together reverse depth alone: a point at (1, 0, 2) comes to
        // lie at (1, 0, -2).
        effect->localScale({-1, 1, 1});
        effect->localEulerAngles({0, 180, 0});
    }
    // A second part of the same name gets a key of its own, so that its effect isn't lost.
    // SetActiveActorEffectFromEffectName reaches both, SetActiveActorEffectFromNodeName only the
    // first.
    if (!actorEffectDict.emplace(part.name(), effect).second) actorEffectDict.emplace(part.name() + "_aDd", effect);
}
GameObject* BattleFBXComponent::GetPrefabNode(const std::string& name) const {
    for (auto& [part, effect] : actorEffectDict) {
        // Effects may have been destroyed elsewhere while their entries remain. Of several with
        // the same name, the first in the order of part names is returned.
        if (effect && effect->name() == name) return effect;
    }
    return nullptr;
}
void BattleFBXComponent::SetConnectPrefabNode(const std::string& name, bool isConnect) {
    SetConnectPrefabNode(GetPrefabNode(name), isConnect);
}
void BattleFBXComponent::SetConnectPrefabNode(GameObject* effect, bool isConnect) {
    auto watcher = effect ? effect->get<ObjectScaleEnabler>() : nullptr;
    // The way back leads through the watcher's part, so an effect can't be connected once that
    // part is gone. Letting go needs no watcher.
    if (!effect || (isConnect && !(watcher && watcher->visibleCheckTarget))) return;
    effect->parent(isConnect ? watcher->visibleCheckTarget->parent() : gameObject().parent(), true);
    // Under the new parent only the scale is set anew; place and turn aren't reset.
    if (isConnect) effect->localScale(Vec3(1));
    // The looks' list of renderers has to follow, so that the effect is treated with the actor
    // only while it hangs on it.
    if (auto looks = get<ActorLooks>())
        isConnect ? looks->AddChildNodesRenderer(effect) : looks->RemoveChildNodesRenderer(effect);
}
void BattleFBXComponent::SetActiveActorEffectFromNodeName(const std::string& nodeName, bool isActive) {
    if (auto found = actorEffectDict.find(nodeName); found != actorEffectDict.end() && found->second)
        found->second->isActive(isActive);
}
// Searches the part's name, not the effect's: "fire" reaches prefabn_fire_level_1 and
// prefabn_firering_level_1 alike.
void BattleFBXComponent::SetActiveActorEffectFromEffectName(const std::string& effectName, bool isActive) {
    for (auto& [part, effect] : actorEffectDict) {
        if (effect && part.find(effectName) != std::string::npos) effect->isActive(isActive);
    }
}
void BattleFBXComponent::stopParticle() {
    for (auto system : gameObject().allBelow<ParticleSystem>(false)) system->stop(false);
}

void BattleFBXComponent::changeActiveEffect(bool active) {
    for (auto trail : gameObject().allBelow<WeaponTrail>()) trail->isEnabled(active);
}

// ---- values of its materials for a while
std::vector<Ptr<Material>> BattleFBXComponent::materials() const {
    std::vector<Ptr<Material>> found;
    for (auto& renderer : renderers_) {
        // Renderers may have gone since they were gathered. A material that several renderers
        // share comes up once for each.
        if (renderer && renderer->material()) found.emplace_back(renderer->material());
    }
    return found;
}
bool BattleFBXComponent::IsYTransparenceShader() const {
    static constexpr std::string_view yTransparenceShaderNames[] = {
        "VDR_CH/AlphaBlendSingle", "VDR_Battle/Particle/Base", "Hidden/Particle/MultiplyAdd",
        "Hidden/Particle/MultiplyAdd1Pass", "VDR_CH/AlphaBlendSingleFlat"};
    // One such material is enough for the whole model.
    return std::ranges::any_of(materials(), [](auto& material) {
        return material->shader() && std::ranges::find(yTransparenceShaderNames, material->shader()->name()) !=
                                         std::end(yTransparenceShaderNames);
    });
}
void BattleFBXComponent::SetTempShaderFloatProperty(float value, const std::string& propertyName) {
    for (auto& material : materials()) {
        auto isSaved = [&](auto& saved) { return saved.material.get() == material && saved.property == propertyName; };
        if (!material->has(propertyName)) continue;
        // Only the value before the first change is kept. If 1 is set to 0.5 and then to 0.2, the
        // saved value is still 1, and that is what comes back. It must be read before the new one
        // is written.
        if (std::ranges::none_of(tempMaterialPropertyDict, isSaved))
            tempMaterialPropertyDict.push_back({material, propertyName, material->number(propertyName)});
        material->number(propertyName, value);
    }
}
void BattleFBXComponent::RevertShaderFloatProperty() {
    // The list is emptied as it is used, so the next change saves afresh. Materials that went with
    // an earlier model are skipped.
    for (auto& saved : std::exchange(tempMaterialPropertyDict, {})) {
        if (saved.material) saved.material->number(saved.property, saved.value);
    }
}
}
