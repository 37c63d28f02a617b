/*
 * Puts effects into the scene at a node of a target and adjusts how they look.
 * `EffectAction::place()` does the shared work: it fetches the object, sets it at the node, moves
 * it to the field if it shouldn't follow, and switches it on. The `ShowBattleEffect` steps end at
 * once and let `finishLooks()` turn or flip the result. `ShowSkillEffect` takes its effect from
 * the actor's record and can wait until it is gone.
 */
#include "game/stage/actions/effect_actions.h"
#include "game/common/helpers/transform_helper.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/stage/effects/effect_mesh.h"

namespace game {
FIELDS(EffectAction, actObject, targetObject, attachNodename, position, sideflip, isParent, storeObject)
FIELDS(ShowBattleEffect, effectId, isAbsScale, isXFlip, isZFlip, isWait)
FIELDS(ShowBattleEffectA, isZFlip2018, isEffectServant)
FIELDS(ShowBattleEffectEx)
FIELDS(ShowBattleEffectWithSetRotation, xRotFlip, sideflip2018, xAngle, yAngle, zAngle, space)
FIELDS(ShowSkillEffect, effectIndex, isWait)

static void turn(GameObject& effect, Vec3 degrees) {
    // Multiplied on the right, so the turn is about the effect's own axes.
    effect.localRotation(effect.localRotation() * glm::quat(glm::radians(degrees)));
}

BattleActorControl* EffectAction::actor() const {
    return actObject.get() ? actObject.get()->get<BattleActorControl>() : nullptr;
}
GameObject* EffectAction::place(int32_t effectId, bool useNewRule, bool isInNode) {
    constexpr float LOST_TIME = 1;
    auto target = targetObject.get();
    if (!actObject.get() || !target) return nullptr;
    auto& effect = BattleEffectUtility::getEffectObjectSafe(effectId, actObject.get(), true, LOST_TIME);
    auto& node = getNodeFromLvName(target, attachNodename.get(), -1, useNewRule);
    effect.parent(&node);
    // In the node, `position` is set before the effect may leave for the field. Otherwise it is
    // added afterwards, along the axes of the final parent and scaled by the actor: (1, 0, 0) at a
    // base scale of 2 moves it by 2.
    effect.localPosition(isInNode ? position.get() : Vec3(0));
    effect.eulerAngles({});
    effect.localScale(Vec3(1));
    if (isEnemys() && sideflip.get()) turn(effect, {0, 180, 0});
    auto field = actor() ? actor()->getFieldRoot() : nullptr;
    if (!isParent.get() && field) effect.parent(field, true);
    if (!isInNode)
        effect.localPosition(effect.localPosition() + position.get() * (actor() ? actor()->getBaseScale() : Vec3(1)));
    effect.localScale(Vec3(1));
    effect.layerOfAll(layerOf("Battle2D"));
    if (auto mesh = actor() ? effect.get<BattleChangeSpecialShader>() : nullptr) {
        mesh->SetTargetId(actor()->uniqueID());
        mesh->Execute();
    }
    effect.isActive(true);
    storeObject = &effect;
    return &effect;
}

void ShowBattleEffect::enter() {
    finish();
    // `isAbsScale` chooses the rule for finding the node here, not a scale.
    if (auto effect = place(effectId.get(), isAbsScale.get())) finishLooks(*effect);
}
void ShowBattleEffect::finishLooks(GameObject& effect) {
    if (isEnemys()) effect.localScale({isXFlip.get() ? -1 : 1, 1, isZFlip.get() ? -1 : 1});
}
void ShowBattleEffectA::finishLooks(GameObject& effect) {
    auto looks = actor() && isEffectServant ? actor()->get<ActorLooks>() : nullptr;
    if (looks && (looks->isShadowServant() || looks->isChocoServant()))
        BattleEffectUtility::ChangeServantView(&effect, looks->isShadowServant(), looks->isChocoServant());
    if (isEnemys()) effect.localScale({1, 1, isZFlip2018.get() ? -1 : 1});
}
void ShowBattleEffectWithSetRotation::finishLooks(GameObject& effect) {
    ShowBattleEffect::finishLooks(effect);
    bool isOwn = space == Space::self;
    auto angles = isOwn ? effect.localEulerAngles() : effect.eulerAngles();
    // Only angles that are set replace the present ones: (10, 20, 30) with `yAngle` 90 alone
    // becomes (10, 90, 30).
    for (auto& [angle, value] : {std::pair(&xAngle, &angles.x), {&yAngle, &angles.y}, {&zAngle, &angles.z}}) {
        if (angle->isSet()) *value = angle->get();
    }
    isOwn ? effect.localEulerAngles(angles) : effect.eulerAngles(angles);
    // The flips come after the angles, or writing those would undo them.
    if (isEnemys() && sideflip2018.get()) turn(effect, {0, 180, 0});
    if (isEnemys() && xRotFlip.get()) turn(effect, {180, 0, 0});
}

void ShowSkillEffect::enter() {
    auto motions = actObject.get() ? actObject.get()->get<ActorMotions>() : nullptr;
    auto record = motions ? motions->ActionData() : nullptr;
    // -1 means no effect, whether the record is missing or says so itself; nothing is placed then
    // and the step ends.
    int32_t effect = record ? record->getEffect(effectIndex.get()) : -1;
    effectObject = effect != -1 ? place(effect, false, true) : nullptr;
    // An unset `isWait` means waiting; only an explicit false ends the step while the effect still
    // plays.
    if (!effectObject || (isWait.isSet() && !isWait.get())) finish();
}
void ShowSkillEffect::update() {
    if (!effectObject || !effectObject->isActive()) finish(); // gone, or back in the pool
}
}
