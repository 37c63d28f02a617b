/*
 * Gives touches a mesh of the actor's present pose: asking for the bounds bakes the enabled bodies
 * into one shape, in this object's space, and sets it as the collider's mesh. The same mesh is
 * refilled the next time, so touches do not pile up new ones.
 */
#include "game/stage/actors/actor_touch.h"
#include "engine/view/renderer.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/stage/actors/battle_actor_control.h"

namespace game {
FIELDS(ActorTouch)

// Some are drawn wider than their model says.
static float widthOf(SkinnedMeshRenderer& body, const BattleActorControl& actor) {
    auto material = body.material();
    // The factor counts for the listed servants alone; the others keep 1 even if their material
    // has the number.
    if (!material || !material->has("_xscale")) return 1;
    auto wide = orEmpty(table<ConstantStrMaster>().GetValueArray("X_SCALE_APPLY_SVTIDS"));
    return std::ranges::find(wide, actor.getServantId()) == wide.end() ? 1 : material->number("_xscale");
}
Ptr<Mesh> ActorTouch::BakeMesh() const {
    Ptr<Mesh> shape(sharedMesh()), part = Mesh::create(); // meshes stay until somebody destroys them
    if (!shape) shape = Mesh::create();
    shape->clear();
    auto actor = get<BattleActorControl>();
    auto model = actor ? actor->actorObject() : nullptr;
    auto to = Affine::of(gameObject()).inverse();
    for (auto body : model ? model->allBelow<SkinnedMeshRenderer>(false) : std::vector<SkinnedMeshRenderer*>()) {
        if (!body->isEnabled()) continue;
        body->bake(*part);
        auto from = Affine::of(body->gameObject());
        float width = widthOf(*body, *actor);
        auto first = int32_t(shape->vertices.size());
        // From the body's space through the world into this object's, and widened there: at 1.2 an
        // x of 0.5 becomes 0.6.
        for (auto place : part->vertices) shape->vertices.push_back(to.point(from.point(place)) * Vec3(width, 1, 1));
        for (auto& triangles : part->parts) {
            // Corners count from the body's own first vertex: after 100 earlier vertices, 0, 1, 2
            // become 100, 101, 102.
            for (int32_t corner : triangles) shape->triangles().push_back(first + corner);
        }
    }
    destroy(part.get());
    return shape;
}
Bounds ActorTouch::localBounds() const { // each touch asks for it first
    const_cast<ActorTouch*>(this)->sharedMesh(BakeMesh());
    return MeshCollider::localBounds();
}
}
