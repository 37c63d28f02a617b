/*
 * Makes a ring of effects at the start and restarts the next one for a press, or after enough way
 * of a finger. The static callbacks reach the instance through getInstance and do nothing without
 * one. dragCount carries the state between them: Press sets it to 0, Drag adds to it and UnPress
 * puts it below 0. The second class loads the effects of the chosen menu look, once per object.
 */
#include "game/effect/touch_effect_manager.h"
#include "engine/view/pointer.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/effect/common_effect_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant_comment.h"

namespace game {
FIELDS(TouchEffectManager, effectParent, tapPrefab, dragPrefab, dragUnitLong)
FIELDS(UISkinnedEffectLoad, skinEffects, SetDepthZero)

void TouchEffectManager::start() {
    for (int32_t i = 0; i < CREATE_EFFECT_MAX; ++i) {
        auto object = createObject(tapPrefab, effectParent);
        SafeSetParent(object, effectParent.get());
        object->name("TouchEffect");
        auto& particles = object->ensure<CommonParticleControlComponent>();
        particles.init(effectParent->layer());
        effectList.emplace_back(&particles);
    }
    Pointer::onPress = Press;
    Pointer::onDrag = Drag;
    Pointer::onRelease = UnPress;
}
void TouchEffectManager::destroyed() {
    Pointer::onPress = Pointer::onDrag = nullptr;
    Pointer::onRelease = nullptr;
}

void TouchEffectManager::Press(Vec2 position) {
    auto manager = getInstance();
    if (!manager) return;
    manager->CreateLocal(manager->tapPrefab, position);
    manager->dragCount = 0;
}
void TouchEffectManager::Drag(Vec2 delta) {
    auto manager = getInstance();
    if (!manager || manager->dragUnitLong <= 0 || manager->dragCount < 0) return;
    manager->dragCount += glm::length(delta);
    // With 100 as the unit, ten moves of 10 reach exactly 100 and show nothing; the eleventh does.
    // What goes beyond is dropped, and one long move gives one effect.
    if (manager->dragCount <= manager->dragUnitLong) return;
    manager->CreateLocal(manager->dragPrefab, Pointer::lastTouchPosition());
    manager->dragCount = 0;
}
void TouchEffectManager::UnPress() {
    if (auto manager = getInstance()) manager->dragCount = -1;
}
void TouchEffectManager::SetBlock(bool isBlock) {
    auto manager = getInstance();
    if (!manager) return;
    auto& blocks = manager->blockCount;
    // Surplus ends can't push the count below 0, where they would swallow a later block.
    blocks = std::max(blocks + (isBlock ? 1 : -1), 0);
    if (isBlock && blocks == 1) manager->StopLocal();
}
void TouchEffectManager::StopLocal() {
    for (auto& effect : effectList) effect->particleAllStop(true);
}
void TouchEffectManager::CreateLocal(const GameObject* seed, Vec2 position) {
    if (!seed || blockCount > 0 || effectList.empty()) return;
    auto& effect = *effectList[effectIdx];
    // After the last one the first is taken again, even if it still runs.
    effectIdx = (effectIdx + 1) % effectList.size();
    auto& object = effect.gameObject();
    object.position(Pointer::worldPoint(position, gameObject()));
    object.localScale(seed->localScale());
    effect.particleStart(true);
}

void UISkinnedEffectLoad::enable() {
    if (!std::exchange(setted, true)) SetEffects();
}
void UISkinnedEffectLoad::SetEffects() {
    auto looks = script::split(skinEffects, '|');
    auto skin = size_t(ServantCommentManager::GetUiFlag());
    // For "one,two|another" the flag 1 gives "another". A flag beyond the list shows nothing, and
    // so does a negative one, which turns into a huge size_t.
    if (skin >= looks.size()) return;
    CommonEffectManager::LoadSkinEffects(whileAlive([this, names = script::split(looks[skin], ',')] {
        CommonEffectManager::SetSkinEffects(names, &gameObject(), SetDepthZero);
    }));
}
}
