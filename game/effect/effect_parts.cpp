/*
 * Gives effects their small behaviours: ending after a time, rewinding particles for the pool,
 * playing clips in coarse steps, falling into step with others and drawing one set by weight. Each
 * component works alone, from the engine's calls and its own fields. Those that synchronize look
 * through everything below their root for a partner each time they are enabled.
 */
#include "game/effect/effect_parts.h"
#include "engine/core/random.h"
#include "engine/core/world.h"
#include "game/common/helpers/basic_helper.h"
#include "game/common/weight_rate.h"

namespace game {
FIELDS(AutoDestroyObjectComponent, lostTime)
FIELDS(SpawnerEventHandler, isReset)
CALLABLE(SpawnerEventHandler, OnSpawn, OnDespawn)
FIELDS(BattleEffectForceFPS, targetFps)
FIELDS(EffectSynchronize, syncAnimStr, selfAnimStr)
FIELDS(TweenSynchronize)
FIELDS(BattleSwitchData, weight, initValue, hitValue)
FIELDS(BattleRandomSwitchObj)

void AutoDestroyObjectComponent::update() {
    elapsedTime += float(world().clock.delta);
    if (elapsedTime > lostTime) destroy(&gameObject());
}

void SpawnerEventHandler::Init() {
    // Whichever of OnSpawn and OnDespawn comes first collects the particles, once; systems added
    // later are not rewound.
    if (std::exchange(isInitilized, true)) return;
    for (auto particles : gameObject().allBelow<ParticleSystem>(false)) particleArray.emplace_back(particles);
}
void SpawnerEventHandler::OnDespawn() {
    Init();
    for (auto& particles : particleArray) {
        // A system may have been destroyed since it was collected.
        if (isReset && particles) particles->time(0);
    }
}

// ---- clips
// A simple player, where there is one, stands for all others.
static std::vector<ClipPlayer*> playersOf(GameObject& object) {
    auto simple = object.allBelow<SimpleClipPlayer>();
    return simple.empty() ? object.allBelow<ClipPlayer>() : std::vector<ClipPlayer*>(simple.begin(), simple.end());
}
static ClipPlayer* playerOn(const Component& c) {
    ClipPlayer* simple = c.get<SimpleClipPlayer>();
    return simple ? simple : c.get<ClipPlayer>();
}
void BattleEffectForceFPS::wake() {
    for (auto player : playersOf(gameObject())) players.emplace_back(player);
}
void BattleEffectForceFPS::lateUpdate() {
    if (players.empty() || targetFps <= 0) return;
    // One running total serves all players, and the steps are cut from it anew each frame, so
    // rounding errors don't add up.
    progressDeltaTime += float(world().clock.delta);
    for (auto& player : players) {
        if (!player || !player->clip()) continue;
        auto state = player->state(player->clip()->name());
        if (!state) continue;
        if (!state->isPlaying) player->play(state->name);
        state->speed = 0; // its time is set here alone
        // Cut down to whole steps: at 30 a second, 0.05 s is 1.5 steps, so the clip stands at 1/30
        // s.
        state->time = std::trunc(targetFps * progressDeltaTime) / targetFps;
        if (state->isLooping() && state->length() > 0) state->time = std::fmod(state->time, state->length());
        // A clip that doesn't loop holds its last picture.
        state->time = std::min(state->time, state->length());
        player->sample();
    }
}
void EffectSynchronize::enable() {
    auto own = playerOn(*this);
    if (!own || !own->play(selfAnimStr)) return;
    auto length = [&](ClipPlayer& player, const std::string& clip) {
        // Lengths are compared in whole seconds, so 1.2 and 1.9 match. A missing clip gives -1 and
        // matches no clip that exists.
        auto state = player.state(clip);
        return state ? int32_t(state->length()) : -1;
    };
    for (auto other : gameObject().root().allBelow<EffectSynchronize>(false)) {
        auto player = playerOn(*other);
        if (!player || player == own || !player->isPlaying() || !player->isLive()) continue;
        if (length(*player, syncAnimStr) != length(*own, selfAnimStr)) continue;
        BasicHelper::SynchronizeAnimation(*own, selfAnimStr, syncAnimStr, *player);
        // The first match is enough; without one, the clip simply runs from its own start.
        return;
    }
}
void TweenSynchronize::enable() {
    auto own = get<Tween>();
    for (auto other : gameObject().root().allBelow<TweenSynchronize>(false)) {
        auto tween = other->get<Tween>();
        // Unlike clips, tweens must agree exactly in their duration.
        if (!own || !tween || tween == own || tween->duration != own->duration) continue;
        own->adopt(*tween);
        return;
    }
}

void BattleRandomSwitchObj::wake() {
    WeightRate<BattleSwitchData*> sets;
    auto show = [](BattleSwitchData& set, bool isOn) {
        for (auto child : set.gameObject().children()) child->isActive(isOn);
    };
    // All sets get their first state and their weight before the draw, since the total must be
    // complete. If nothing is drawn, they stay that way.
    for (auto set : gameObject().allBelow<BattleSwitchData>()) {
        sets.setWeight(set->weight, set);
        show(*set, set->initValue);
    }
    if (auto drawn = sets.getData(randomRange(0, sets.getTotalWeight()))) show(*drawn, drawn->hitValue);
}
}
