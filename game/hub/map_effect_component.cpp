/*
 * Fits an effect to the map camera's scroll and zoom, picks the clip names of a decoration's
 * effect, and jolts the map's root each frame. The first follows nothing until Setup has given it
 * a camera; the shaker finds its root through the hub.
 */
#include "game/hub/map_effect_component.h"
#include "engine/core/random.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/hub/map_camera.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"

namespace game {
FIELDS(MapEffectComponent, isCameraFollow, OffestPositionY)
FIELDS(MapGimmickEffectComponent, startAnimationName, loopAnimationName, endAnimationName)
FIELDS(MapShakerComponent, MagnitudeXMax, MagnitudeXMin, MagnitudeYMax, MagnitudeYMin, shakeType, toShake)

void MapEffectComponent::Setup(GameObject* parent, MapCamera* camera) {
    SafeSetParent(this, parent);
    mapCamera = camera;
}
void MapEffectComponent::lateUpdate() {
    if (!isCameraFollow || !mapCamera) return;
    float size = mapCamera->Zoom().GetZoomSize();
    SetLocalScale(this, size, size);
    auto pos = mapCamera->Scrl().GetScrlPos();
    SetLocalPosition(this, pos.x, pos.y + OffestPositionY);
}

std::string MapGimmickEffectComponent::GetAnimationName(Status stage) const {
    auto& own = stage == Status::START  ? startAnimationName
                : stage == Status::LOOP ? loopAnimationName
                                        : endAnimationName;
    // A name of its own counts only if the player has such a state; otherwise the base class names
    // the clip.
    bool isThere = !own.empty() && player() && player()->state(own);
    return isThere ? own : CommonEffectComponent::GetAnimationName(stage);
}

void MapShakerComponent::start() {
    auto hub = TerminalSceneComponent::Instance();
    if (!toShake && hub) toShake = hub->TerminalMap()->getDispRoot();
}
void MapShakerComponent::update() {
    // Asked again each frame, as the hub may not have been there at the start.
    start();
    if (!toShake) return;
    auto side = [] { return randomRange(0, 2) ? 1 : -1; };
    auto pos = toShake->localPosition();
    if (shakeType == ShakeType::RANDOM_COORDINATE) flag = side();
    // This replaces the old place instead of adding to it, so the map can't drift. With the
    // default type and magnitudes, x and y lie between 1 and 6 in one frame and between -6 and -1
    // in the next.
    pos.x = randomRange(MagnitudeXMin, MagnitudeXMax) * float(flag);
    if (shakeType == ShakeType::RANDOM_COORDINATE) flag = side();
    pos.y = randomRange(MagnitudeYMin, MagnitudeYMax) * float(flag);
    toShake->localPosition(pos);
    if (shakeType != ShakeType::RANDOM_COORDINATE) flag = -flag;
}
void MapShakerComponent::disable() {
    if (toShake) toShake->localPosition({});
}
}
