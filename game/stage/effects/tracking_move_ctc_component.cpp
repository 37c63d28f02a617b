/*
 * Carries a place seen by one camera over to the other and sets this object there, again in every
 * late update while it is active. Set() must name cameras and target before startAct(); with one
 * of them gone, the object stays where it is. shift() changes the wanted offset, and lateUpdate()
 * lets the real one follow.
 */
#include "game/stage/effects/tracking_move_ctc_component.h"

namespace game {
FIELDS(TrackingMoveCtCComponent)

void TrackingMoveCtCComponent::Set(Camera* from, Camera* to, GameObject* followed, Vec3 added, Vec3 offset) {
    before = from;
    after = to;
    targetObject = followed;
    addpos = added;
    // Both start equal, so the object doesn't slide at first; shift() alone parts them.
    offset_ = wantedOffset_ = offset;
}
void TrackingMoveCtCComponent::startAct() {
    updateFlg = true;
    upDatePos();
}
Vec3 TrackingMoveCtCComponent::carryOver(const Camera& before, const Camera& after, Vec3 place) {
    auto seen = before.worldToViewport(place);
    // Height is measured from the middle and scaled by the aspects, as if both views were equally
    // wide. From aspect 1.6 to 1.2, a height of 0.75 becomes 0.25 / 1.6 * 1.2 + 0.5 = 0.6875.
    return after.viewportToWorld({seen.x, (seen.y - 0.5f) / before.aspect() * after.aspect() + 0.5f, seen.z});
}
void TrackingMoveCtCComponent::upDatePos() {
    if (!before || !after || !targetObject) return;
    auto there = carryOver(*before, *after, targetObject->position() + addpos) + offset_;
    gameObject().position({there.x, there.y, gameObject().position().z}); // panels decide what lies in front
}
void TrackingMoveCtCComponent::lateUpdate() {
    if (!updateFlg) return;
    static constexpr float QUICKNESS = 16;
    // A frame of 1/32 second covers half of what is left. From 1/16 second on it is the whole way,
    // and the limit of 1 keeps a slow frame from overshooting.
    offset_ += (wantedOffset_ - offset_) * std::min(float(world().clock.delta) * QUICKNESS, 1.0f);
    upDatePos();
}
}
