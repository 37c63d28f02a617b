/*
 * Gives the meshes of an effect the look of an actor on the field. Execute finds him through
 * GetModelBattleActor and hands him to ChangeShader, which darkens the meshes or gives them the
 * chocolate shader; the derived class first copies his body's texture. With isNPEffect this runs
 * by itself in start. Otherwise someone has to call Execute, after SetTargetId if isCheckUniqueId
 * is on. When no actor is found, nothing changes.
 */
#include "game/stage/effects/effect_mesh.h"
#include "engine/core/world.h"
#include "engine/view/renderer.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/sequence/battle_sequence_manager.h"

namespace game {
FIELDS(BattleChangeSpecialShader, sourceServantId, isCheckUniqueId, targetRendererList, isNPEffect, isCreateShadowAura,
       shadowAuraNodeName)
FIELDS(BattleEffectChangeTexture, searchMeshWord)

void BattleChangeSpecialShader::start() {
    if (isNPEffect) Execute();
}
void BattleChangeSpecialShader::destroyed() { destroy(aura_); }
BattleActorControl* BattleChangeSpecialShader::GetModelBattleActor() const {
    if (isNPEffect) {
        auto device = BattleSequenceManager::Instance();
        return device ? device->actor() : nullptr;
    }
    for (auto scene : world().roots()) {
        for (auto actor : scene->allBelow<BattleActorControl>()) {
            // The servant data is tested first, so the id is asked only of actors that have it.
            bool isHe = actor->BattleSvtData() && actor->getServantId() == sourceServantId;
            if (isHe && (!isCheckUniqueId || actor->checkID(targetId))) return actor;
        }
    }
    return nullptr;
}
void BattleChangeSpecialShader::Execute() {
    if (auto actor = GetModelBattleActor()) ChangeShader(*actor);
}
std::vector<SkinnedMeshRenderer*> BattleChangeSpecialShader::bodies() const {
    std::vector<SkinnedMeshRenderer*> all;
    for (size_t i = 0; i < targetRendererList.size(); ++i) {
        // Other kinds of renderer in the list are passed over here, though the derived class gives
        // its texture to them as well.
        if (auto body = dynamic_cast<SkinnedMeshRenderer*>(&targetRendererList[i])) all.push_back(body);
    }
    return all;
}
void BattleChangeSpecialShader::ChangeShader(const BattleActorControl& actor) {
    auto looks = actor.get<ActorLooks>();
    if (looks && looks->isShadowServant()) {
        auto loader = ServantAssetLoadManager::Instance();
        // Made once: a repeated Execute finds aura_ set and only hangs it up anew.
        if (isCreateShadowAura && loader && !aura_) aura_ = loader->createShadowEffect(0);
        if (aura_) {
            auto node = FindDeep(actor.actorObject(), shadowAuraNodeName);
            aura_->parent(node ? node : &gameObject(), true);
            aura_->localPosition({});
            aura_->localScale(Vec3(1));
        }
        for (auto body : bodies()) {
            if (auto material = body->material()) material->colour({0.05f, 0.05f, 0.05f, 1});
        }
    }
    // The two looks don't exclude each other. When both hold, chocolate is written last, and it
    // goes through all materials of a body, where the shadow colours just the one that material()
    // gives.
    if (looks && looks->isChocoServant()) {
        auto shader = Shader::find("Custom/SoftEdgeUnlitCutZ_Choco");
        Ptr<Texture> chocolate = Texture::load("Shaders/ChocoMap");
        for (auto body : bodies()) {
            for (auto& material : body->materials()) {
                if (!material) continue;
                material->shader(shader);
                material->colour("_Color", Colour(1));
                material->colour("_AddColor", Colour(0));
                material->texture("_ChocoTex", chocolate);
            }
        }
    }
}

void BattleEffectChangeTexture::Execute() {
    auto actor = GetModelBattleActor();
    if (!actor) return;
    auto model = actor->actorObject();
    for (auto body : model ? model->allBelow<SkinnedMeshRenderer>(true) : std::vector<SkinnedMeshRenderer*>()) {
        // The first enabled mesh with the word in its name and a material decides the texture, and
        // the search ends with it; "body_level3" would fit "body_level". If there is none, the
        // targets keep the texture of their template and ChangeShader still follows.
        bool isWorn = body->isEnabled() && body->gameObject().name().find(searchMeshWord) != std::string::npos;
        if (!isWorn || !body->sharedMaterial()) continue;
        Ptr<Texture> worn = body->sharedMaterial()->mainTexture();
        for (size_t i = 0; i < targetRendererList.size(); ++i) {
            if (auto material = targetRendererList[i].material()) material->mainTexture(worn);
        }
        break;
    }
    ChangeShader(*actor);
}
}
