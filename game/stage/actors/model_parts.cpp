#include "game/stage/actors/model_parts.h"
#include "engine/core/random.h"
#include "engine/core/world.h"
#include "engine/scene/clip_player.h"
#include "engine/view/particles.h"
#include "game/common/helpers/game_object_extensions.h"

namespace game {
FIELDS(BattleNoSynchroAnime)
FIELDS(BattleActorEffectMesh, particles, type, topNodeName, meshObjName)
FIELDS(BattleActorNodeLookAt, type, lookWorldVec, lookTargetObj, speed)

void BattleNoSynchroAnime::start() {
    for (auto player : gameObject().allBelow<ClipPlayer>(false)) {
        for (auto& state : player->states()) {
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
        system.gameObject().position(mesh->gameObject().toWorld((body.min + body.max) / 2.0f));
    }
}

void BattleActorNodeLookAt::lateUpdate() {
    if (type == Type::WorldLook) return gameObject().eulerAngles(lookWorldVec);
    if (!lookTargetObj || glm::distance(lookTargetObj->position(), gameObject().position()) <= 0.001f) return;
    auto before = gameObject().rotation();
    LookAt(&gameObject(), lookTargetObj);
    float part = std::clamp(float(world().clock.delta) * speed, 0.0f, 1.0f);
    gameObject().rotation(glm::slerp(before, gameObject().rotation(), part));
}
}
