#include "game/stage/actions/move_actions.h"
#include "engine/scene/tween.h"
#include "game/stage/actors/battle_actor_control.h"

namespace game {
FIELDS(SetPositionEx, gameObject, spawnPoint, addposition, flipX)
FIELDS(SimpleMoveToAction, gameObject, transformPosition, vectorPosition, time, delay, speed, easeType)

void SetPositionEx::act() {
    auto object = gameObject.get(), place = spawnPoint.get();
    auto actor = object ? object->get<BattleActorControl>() : nullptr;
    if (!object || !place || (actor && actor->isPartOfAnother())) return;
    if (auto move = object->get<PositionTween>()) move->isEnabled(false);
    auto there = place->position();
    object->position(flipX.get() ? Vec3(-there.x, there.y, there.z) : there);
    if (!flipX.get()) object->localPosition(object->localPosition() + addposition.get());
}

void SimpleMoveToAction::reset() { easeType = Ease::Linear; }
void SimpleMoveToAction::enter() {
    auto object = gameObject.get() ? gameObject.get() : &machine().gameObject();
    auto place = transformPosition.get();
    auto there = vectorPosition.get() + (place ? place->position() : Vec3());
    float seconds = time.isSet() ? time.get() : 1;
    if (speed.isSet() && speed.get() > 0) seconds = glm::distance(object->position(), there) / speed.get();
    auto& move = PositionTween::begin(*object, seconds, there, true);
    move.ease = easeType;
    move.delay = delay.get();
    move.ignoresTimeScale = false;
}
}
