/*
 * Writes an object's matrix or its inverse into materials after the frame's updates, so that they
 * fit where it has moved. Without a target nothing is written.
 */
#include "game/effect/target_matrix.h"
#include "engine/view/affine.h"

namespace game {
FIELDS(MultiplyTargetMatrix, targetObj, targetObjPath, mainMatrix, invertMatrix)
CALLABLE(MultiplyTargetMatrix, SetTargetObj)
FIELDS(SetTargetObjectMatrix, targetObj)

void MultiplyTargetMatrix::start() {
    // A target named before start wins over the path; one named later is used from the next
    // lateUpdate on.
    if (!targetObj && !targetObjPath.empty()) targetObj = gameObject().child(targetObjPath);
    // Written at once, without waiting for the first lateUpdate.
    lateUpdate();
}
void MultiplyTargetMatrix::lateUpdate() {
    if (!targetObj) return;
    auto own = Affine::of(*targetObj);
    for (auto renderer : gameObject().allBelow<Renderer>(false)) {
        for (auto& material : renderer->materials()) {
            if (!material) continue;
            material->matrix(mainMatrix, own.matrix());
            material->matrix(invertMatrix, own.inverse().matrix());
        }
    }
}
void SetTargetObjectMatrix::lateUpdate() {
    auto renderer = get<Renderer>();
    if (!targetObj || !renderer) return;
    auto inverse = Affine::of(*targetObj).inverse().matrix();
    for (auto& material : renderer->materials()) {
        if (material) material->matrix("_targetMatrix", inverse);
    }
}
}
