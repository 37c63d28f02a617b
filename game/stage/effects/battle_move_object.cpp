/*
 * Moves a piece frame by frame in two ways: a fall in world space, and a timed flight in local
 * space. update runs the fall while dropflg is set and the flight while its time is above 0;
 * starting a flight ends the fall. OnSpawn clears both, because a piece from the pool still
 * carries the state of its last use.
 */
#include "game/stage/effects/battle_move_object.h"
#include "engine/core/random.h"

namespace game {
FIELDS(BattleMoveObject)
CALLABLE(BattleMoveObject, OnSpawn)

void BattleMoveObject::OnSpawn() {
    type = TYPE::NONE;
    easingType = EASING::EASEINQUART;
    dropflg = false;
    velocity = {};
    notTweenInfo = {};
}

// ---- down to the floor
void BattleMoveObject::setAction(Vec3 vec) {
    floor_ = vec.y + randomRange(0.09f, 0.12f);
    dropflg = true;
}
void BattleMoveObject::fall(float seconds) {
    velocity.y += GRAVITY * seconds;
    auto place = gameObject().position() + velocity * seconds;
    dropflg = place.y >= floor_;
    if (!dropflg) place.y = floor_;
    gameObject().position(place);
}

// ---- to its counter
float BattleMoveObject::easeInQuart(float start, float end, float value) {
    return (end - start) * value * value * value * value + start;
}
float BattleMoveObject::easeInBack(float start, float end, float value) {
    // At 0.5 this is 0.25 * (1.35079 - 1.70158), about -0.088 of the way; it turns positive at
    // about 0.63.
    return (end - start) * value * value * (2.70158f * value - 1.70158f) + start;
}
void BattleMoveObject::StartNotTweenMove(Vec3 from, Vec3 to, float time, float delay, Callback callback) {
    double now = world().clock.time;
    // The time is kept above 0, since 0 means no move and fly divides by it. The clock starts now
    // and not after the delay: with time 0.3 and delay 0.1 the piece stands still for 0.1 and then
    // goes on from a third of its time.
    notTweenInfo = {from, to, std::max(time, 1e-3f), now, now + delay, std::move(callback)};
    dropflg = false;
}
void BattleMoveObject::fly() {
    double now = world().clock.time;
    if (now < notTweenInfo.visibleFrom) return;
    float part = float(now - notTweenInfo.startTime) / notTweenInfo.time;
    if (part >= 1) {
        // Emptied before the callback runs, so that the callback can start the next move without
        // having it wiped.
        auto ended = std::exchange(notTweenInfo, {});
        gameObject().localPosition(ended.to);
        if (ended.callback) ended.callback(gameObject());
        return;
    }
    float way = easingType == EASING::EASEINBACK ? easeInBack(0, 1, part) : easeInQuart(0, 1, part);
    // The share is held to 0..1, so the piece stays at its start while easeInBack is negative.
    gameObject().localPosition(glm::mix(notTweenInfo.from, notTweenInfo.to, std::clamp(way, 0.0f, 1.0f)));
}
void BattleMoveObject::update() {
    if (dropflg) fall(float(world().clock.delta));
    if (isMoving()) fly();
}
}
