/*
 * Two ways to end effects along with their model. The first watches the scale of a bone and stops
 * or restarts what lies below its own object. The second moves particle systems below a lasting
 * parent, stops them and counts their particles in each update; when none is left it destroys
 * itself, and its destruction takes the moved objects along.
 */
#include "game/effect/particle_disconnector.h"
#include "game/effect/common_effect_component.h"

namespace game {
FIELDS(ObjectScaleEnabler, visibleCheckTarget, suddenDeath)
FIELDS(ParticleDisconnector)

void ObjectScaleEnabler::update() {
    constexpr float Gone = 0.001f;
    if (!visibleCheckTarget) return;
    // Only z is read. At 0.5 neither condition holds, so a shrinking effect is still visible there
    // and a growing one still hidden.
    float size = visibleCheckTarget->localScale().z;
    if (size <= Gone && isChildVisible) show(false);
    if (size >= 1 && !isChildVisible) show(true);
}
void ObjectScaleEnabler::show(bool isShown) {
    isChildVisible = isShown;
    auto& o = gameObject();
    if (suddenDeath) {
        for (auto child : std::vector(o.children())) child->isActive(isShown);
        return;
    }
    if (auto effect = get<CommonEffectComponent>()) {
        isShown ? effect->ForceStart() : effect->Stop(false);
        return;
    }
    for (auto system : o.allBelow<ParticleSystem>(false)) isShown ? system->play(false) : system->stop(false);
    // Simple players take precedence: the other clip players are used only if there is not one
    // simple player.
    auto simple = o.allBelow<SimpleClipPlayer>(false);
    auto players =
        simple.empty() ? o.allBelow<ClipPlayer>(false) : std::vector<ClipPlayer*>(simple.begin(), simple.end());
    for (auto player : players) isShown ? void(player->play()) : player->stop();
}

ParticleDisconnector& ParticleDisconnector::DisconnectParticles(GameObject& globalParent, GameObject& object) {
    auto& disconnector = globalParent.add<ParticleDisconnector>();
    disconnector.Initialize(object);
    return disconnector;
}
void ParticleDisconnector::Initialize(GameObject& object) {
    for (auto system : object.allBelow<ParticleSystem>()) particles.emplace_back(system);
    // All systems are collected before the first one moves, because moving them changes the tree
    // that the search walks through.
    for (auto& system : particles) {
        auto& o = system->gameObject();
        if (!o.isShown()) o.isActive(false); // it stays hidden outside its hidden parent
        // A system out of view has to go on ageing its particles, or the count in update() might
        // not reach zero.
        system->culling = ParticleSystem::Culling::AlwaysSimulate;
        o.parent(&gameObject(), true);
        system->stop(false);
    }
}
void ParticleDisconnector::update() {
    int32_t living = 0;
    for (auto& system : particles) {
        if (!system) continue;
        system->stop(false);
        if (system->gameObject().isShown()) living += system->particleCount(); // hidden ones never end
    }
    if (!living) destroy(this);
}
void ParticleDisconnector::destroyed() {
    for (auto& system : particles) {
        if (system) destroy(&system->gameObject());
    }
}
}
