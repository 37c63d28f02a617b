/*
 * Four small behaviours for models in battle. One scatters the start times of looping clips, one
 * fits particle emitters to a mesh, one turns an object, and one swaps materials to a smear shader
 * and feeds it positions. The two that must see the frame's final poses work in lateUpdate. The
 * smear keeps the shaders it replaced, so switching it on and off has to go through SetBulrFlag.
 */
#include "game/stage/actors/model_parts.h"
#include "engine/core/random.h"
#include "engine/core/world.h"
#include "engine/scene/clip_player.h"
#include "engine/view/particles.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/effect/fixed_steps.h"

namespace game {
FIELDS(BattleNoSynchroAnime)
FIELDS(ChrBulr, targetObj, _frameLag)
FIELDS(ChrBlurSetMatrix)
CALLABLE(ChrBulr, SetBulrFlag, SetFrameLag)
static constexpr const char* SMEARED = "VDR_Noble/GrabPassBlur";
FIELDS(BattleActorEffectMesh, particles, type, topNodeName, meshObjName)
FIELDS(BattleActorNodeLookAt, type, lookWorldVec, lookTargetObj, speed)

void BattleNoSynchroAnime::start() {
    for (auto player : gameObject().allBelow<ClipPlayer>(false)) {
        for (auto& state : player->states()) {
            // Clips that play once keep their start; only a loop can begin anywhere without losing
            // a part.
            if (state->isLooping()) state->time = randomRange(0.0f, state->length());
        }
    }
}

static Renderer* meshBelow(GameObject& model, bool isSkinned, const std::string& name) {
    for (auto renderer : model.allBelow<Renderer>(false)) {
        bool isMesh = isSkinned ? dynamic_cast<SkinnedMeshRenderer*>(renderer) != nullptr
                                : dynamic_cast<MeshRenderer*>(renderer) != nullptr;
        if (isMesh && renderer->gameObject().name().find(name) != std::string::npos) return renderer;
    }
    return nullptr;
}
void BattleActorEffectMesh::update() {
    auto above = gameObject().parent();
    if (hangsOn_.get() == above) return;
    // Noted before the search, so the hierarchy is walked once for each new parent and not in each
    // frame.
    hangsOn_ = above;
    auto model = &gameObject();
    while (model && model->name() != topNodeName) model = model->parent();
    auto mesh = model ? meshBelow(*model, type == MeshType::SkinnedMesh, meshObjName) : nullptr;
    if (!mesh) return;
    auto body = mesh->localBounds();
    for (size_t i = 0; i < particles.size(); ++i) {
        auto& system = particles[i];
        system.emitter = ParticleSystem::Shape::Box;
        system.box = body.max - body.min;
        // The box is in the mesh's own space, so its middle goes through the mesh's object to
        // become a world position.
        system.gameObject().position(mesh->gameObject().toWorld((body.min + body.max) / 2.0f));
    }
}

void BattleActorNodeLookAt::lateUpdate() {
    if (type == Type::WorldLook) return gameObject().eulerAngles(lookWorldVec);
    // At nearly the same place there is no direction to look in.
    if (!lookTargetObj || glm::distance(lookTargetObj->position(), gameObject().position()) <= 0.001f) return;
    // LookAt turns the object at once. The old rotation is kept so that slerp can go only a part
    // of the way to the new one.
    auto before = gameObject().rotation();
    LookAt(&gameObject(), lookTargetObj);
    // At speed 8 a frame of 0.05 s covers 0.4 of the angle that is left, so the turn slows as it
    // nears its end. From 0.125 s on it is done in one go.
    float part = std::clamp(float(world().clock.delta) * speed, 0.0f, 1.0f);
    gameObject().rotation(glm::slerp(before, gameObject().rotation(), part));
}

void ChrBulr::SetBulrFlag(bool flg) {
    if (std::exchange(_blur, flg) == flg) return;
    // Old positions would stretch the next trail back to where the last one ended.
    _recentPositions.clear();
    if (!flg) {
        for (auto& [material, shader] : std::exchange(drawnWith_, {})) {
            bool isOurs = material && material->shader() && material->shader()->name() == SMEARED; // else it dissolves
            if (isOurs) material->shader(shader);
        }
        return;
    }
    for (auto renderer : gameObject().allBelow<SkinnedMeshRenderer>(false)) {
        for (auto& material : renderer->sharedMaterials()) { // a figure's parts share theirs
            // A material that has this property already is not stored, so switching off doesn't
            // touch it.
            if (!material || material->has("_PrevPosition")) continue;
            drawnWith_.emplace_back(material, material->shader());
            material->shader(Shader::find(SMEARED));
        }
    }
}
void ChrBulr::lateUpdate() {
    if (!_blur) return;
    auto now = (targetObj ? *targetObj : gameObject()).position();
    // Positions are stored per fixed step, not per frame, so the trail's length doesn't hang on
    // the frame rate. With a lag of 5 the list holds up to 7, and its front is 6 steps older than
    // the newest.
    for (int32_t steps = fixedSteps(world().clock); steps > 0; --steps) _recentPositions.push_back(now);
    while (_recentPositions.size() > size_t(_frameLag) + 2) _recentPositions.pop_front();
    auto before = _recentPositions.empty() ? now : _recentPositions.front();
    for (auto& [material, shader] : drawnWith_) {
        if (!material) continue;
        material->vector("_Position", {now, 0});
        material->vector("_PrevPosition", {before, 0});
    }
}
}
