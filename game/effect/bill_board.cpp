/*
 * Turns flat objects towards a camera by setting their rotation in lateUpdate(). The variants
 * differ in the target or direction they choose; face() and look() do the turning. Members of a
 * group report to the manager in update() and ask it for their common direction in lateUpdate(),
 * so all reports have to be in before the first question.
 */
#include "game/effect/bill_board.h"

namespace game {
FIELDS(BillBoardBase, targetCamera, searchCameraName, rotationFlip, enableRotationZ)
CALLABLE(BillBoardBase, setFlip, ResetFlip, UpdateBillboard)
FIELDS(BillBoard)
FIELDS(BillBoardVariant, enableRotationX, enableRotationY)
FIELDS(BillBoardGrouped, grouping)
FIELDS(BillBoardGroupManager)

static constexpr float Nothing = 1e-10f; // squared

void BillBoardBase::start() {
    // Keeps the flip that the layout set, for ResetFlip().
    saveFlipFlag = rotationFlip;
    // A camera that was set before the start wins over both searches.
    if (targetCamera) return;
    if (searchCameraName.empty()) {
        targetCamera = &Camera::of(gameObject().layer());
        return;
    }
    for (auto camera : Camera::all()) {
        // The first camera of that name is taken. If there is none, the pointer stays null and
        // UpdateBillboard() does nothing.
        if (!targetCamera && camera->gameObject().name() == searchCameraName) targetCamera = camera;
    }
}
void BillBoardBase::setFlip(bool flag, bool isInit) {
    rotationFlip = flag;
    if (isInit) saveFlipFlag = flag;
}
void BillBoardBase::look(Vec3 direction) {
    // A direction shorter than about 0.00001 can't be normalized, so the old rotation stays.
    if (glm::dot(direction, direction) < Nothing) return;
    gameObject().rotation(glm::quatLookAtLH(glm::normalize(direction), Vec3(0, 1, 0)));
}
void BillBoardBase::face(Vec3 target) {
    auto& o = gameObject();
    // Read before look() overwrites the rotation. It is put back around the object's own z axis,
    // which doesn't change where it faces.
    float roll = enableRotationZ ? o.localEulerAngles().z : 0;
    auto way = target - o.position();
    look(rotationFlip ? -way : way);
    if (roll != 0) o.localRotation(o.localRotation() * glm::angleAxis(glm::radians(roll), Vec3(0, 0, 1)));
}

void BillBoard::UpdateBillboard() {
    if (!targetCamera) return;
    auto eye = targetCamera->gameObject().position();
    // The target gets the object's own height, so the way to it is level and the object doesn't
    // tilt.
    face({eye.x, gameObject().position().y, eye.z});
}
void BillBoardVariant::UpdateBillboard() {
    if (!targetCamera) return;
    auto eye = targetCamera->gameObject().position(), own = gameObject().position();
    // Taking its own coordinate makes that difference 0, so the camera's movement along it has no
    // effect; z counts in either case.
    face({enableRotationY ? eye.x : own.x, enableRotationX ? eye.y : own.y, eye.z});
}

// ---- groups
Vec3 BillBoardGrouped::GetDimensioned(Vec3 v) const { return enableRotationZ ? v : Vec3(v.x, 0, v.z); }
void BillBoardGrouped::update() {
    auto manager = grouping >= 2 ? BillBoardGroupManager::Instance() : nullptr;
    if (manager) manager->AddData(grouping, targetCamera, gameObject());
}
void BillBoardGrouped::lateUpdate() {
    if (grouping == 0) return look({0, 0, -1});
    if (grouping == 1 && targetCamera)
        return look(GetDimensioned(targetCamera->gameObject().rotation() * Vec3(0, 0, -1)));
    auto manager = grouping >= 2 ? BillBoardGroupManager::Instance() : nullptr;
    auto shared = manager ? manager->GetLookVec(grouping, !enableRotationZ) : Vec3();
    // No shared direction comes for numbers below 0, for 1 without a camera, or without a manager;
    // these turn on their own.
    glm::dot(shared, shared) < Nothing ? UpdateBillboard() : look(shared);
}

void BillBoardGroupManager::AddData(int32_t groupId, Camera* camera, GameObject& object) {
    // Clears the groups of the last frame, including those whose members are gone. They take the
    // camera of the member that comes first.
    if (std::exchange(frame, world().clock.frame) != world().clock.frame) { // the first of a new frame
        for (auto& [id, group] : datas) group = {camera, {}, {}};
    }
    auto& group = datas.try_emplace(groupId, GroupData{camera, {}, {}}).first->second;
    group.objs.emplace_back(&object);
}
Vec3 BillBoardGroupManager::GetLookVec(int32_t groupId, bool disableZRot) {
    auto group = datas.find(groupId);
    if (group == datas.end()) return {};
    auto v = group->second.GetLookVec();
    return disableZRot ? Vec3(v.x, 0, v.z) : v;
}
Vec3 BillBoardGroupManager::GroupData::GetLookVec() {
    if (!cam) return {};
    auto eye = cam->gameObject().position(), axis = cam->gameObject().rotation() * Vec3(0, 0, 1);
    // Taking the members out means that the first question of a frame adds them up and later ones
    // get the same sum.
    for (auto& o : std::exchange(objs, {})) {
        auto way = o ? eye - o->position() : Vec3();
        if (glm::dot(way, way) < Nothing) continue;
        way = glm::normalize(way);
        // The weight depends on the angle between the camera's axis and the way to the member.
        // Rounding can push the product past 1, where acos() gives NaN, hence the clamp.
        resVec += GetMagnifier(std::acos(std::clamp(glm::dot(axis, -way), -1.0f, 1.0f))) * way;
    }
    return resVec;
}
float BillBoardGroupManager::GetMagnifier(float angle) {
    // Brings angles from a half turn on to the other side: 350 degrees count as 10.
    if (angle >= glm::pi<float>()) angle -= 2 * glm::pi<float>();
    angle = std::abs(angle);
    // Stretches 0 to 40 degrees to a quarter wave: 20 gives cos(45°) = 0.707. Beyond 40 the cosine
    // would turn negative, so a tiny weight replaces it.
    return angle >= glm::radians(targetFov) ? 1e-5f : std::cos(angle * 90 / targetFov);
}
}
