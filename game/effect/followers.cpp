/*
 * In each late update these components copy a field of view or a placement from one object to
 * another, and do nothing while the other one is absent.
 */
#include "game/effect/followers.h"

namespace game {
FIELDS(FOVSync, observeCamera)
FIELDS(FlipEffectUpdater, ConnectTarget)
FIELDS(SyncTransformComponent, isEnable, child)

void FOVSync::lateUpdate() {
    auto own = get<Camera>();
    if (own && observeCamera) own->fieldOfView(observeCamera->fieldOfView());
}

void FlipEffectUpdater::lateUpdate() {
    if (!ConnectTarget) return;
    auto& o = gameObject();
    auto parent = o.parent();
    // As an unscaled, unturned child the object coincides with the target, mirroring included.
    // Going back with `true` keeps that placement under the old parent.
    o.parent(ConnectTarget, true);
    o.localPosition({});
    o.localRotation({1, 0, 0, 0});
    o.localScale({1, 1, 1});
    o.parent(parent, true);
}

void SyncTransformComponent::setChild(GameObject* object) {
    child = object;
    isEnable = true;
    sync();
}
void SyncTransformComponent::sync() {
    // Once the child is gone, following switches itself off.
    isEnable = isEnable && child;
    if (!child) return;
    child->position(gameObject().position());
    child->rotation(gameObject().rotation());
    child->localScale(gameObject().localScale());
}
void SyncTransformComponent::lateUpdate() {
    if (isEnable) sync();
}
}
