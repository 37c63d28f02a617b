/*
 * The common ground of the hub's bodies and the marks on them. A body finds its marks by name
 * below mEarthPointRoot, and a mark finds its body two levels up. In Setup a mark reads the body's
 * scale and rotation, loads its effect and works out the angles that bring it to the front. An
 * active mark also writes PointInitAngle back to the body, which SetRotateY_PointInitAngle applies
 * later. A mark must therefore be parented and in place before its Setup.
 */
#include "game/hub/base_core.h"
#include "engine/view/camera.h"
#include "engine/view/particles.h"
#include "engine/view/sprite.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/stand_figure_slide_component.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/quest/quest_tree.h"
#include <cmath>

namespace game {
FIELDS(BaseCore, mEarthRoot, mEarthPointRoot, mEarthPointPrefab)
FIELDS(BaseEarthPoint)
using Status = MapControl::WarInfo::Status;
static constexpr Vec3 BACK{0, 0, -1};

void BaseCore::SetTerminalData() {
    mTerminalScene = TerminalSceneComponent::Instance();
    // Without the scene, the map and the camera keep what they held before.
    if (!mTerminalScene) return;
    mTerminalMap = &mTerminalScene->TerminalMap()->gameObject();
    mEarthEffCamera = mTerminalScene->EarthEffectCamera();
}
BaseEarthPoint* BaseCore::GetEarthPoint(int32_t warId) const {
    // The object's name is the key: war 100 is looked for as "EarthPoint_100".
    auto point =
        mEarthPointRoot ? mEarthPointRoot->child(BaseEarthPoint::NAME_PREFIX + std::to_string(warId)) : nullptr;
    return point ? point->get<BaseEarthPoint>() : nullptr;
}
// A war without a mark clears the focus to null.
void BaseCore::SetFocusEarthPoint(int32_t warId) { mFocusEarthPoint = GetEarthPoint(warId); }
bool BaseCore::IsWarOpen(MapControl::WarInfo& war) {
    if (war.IsEvent()) { // one that is only announced has a board already, but no light
        auto event = table<EventMaster>().getEntityFromId(war.GetEventId());
        // An event's war needs both: the event must be running and the quest tree must count the
        // war as active.
        return event && event->IsEventPeriod(0) && QuestTree::Instance().IsActiveEventWar(war.GetMine());
    }
    return war.GetStatus() == Status::Normal || war.GetStatus() == Status::New;
}
void BaseCore::SetRotateY_PointInitAngle() {
    auto angles = gameObject().localEulerAngles();
    gameObject().localEulerAngles({angles.x, PointInitAngle, angles.z});
}
void BaseCore::EndSlideServant() {
    auto servant = mTerminalScene ? mTerminalScene->TerminalServant() : nullptr;
    if (servant && servant->IsMoving()) servant->EndSlide();
}

// ---- marks
void BaseEarthPoint::Setup(bool isActive, Camera* effectCamera) {
    auto& o = gameObject();
    if (auto sprite = get<Sprite>()) sprite->isEnabled(false);
    o.isActive(isActive);
    mWidget = get<Widget>();
    auto body = o.parent() ? o.parent()->parent() : nullptr;
    mEarthCore = body ? body->get<BaseCore>() : nullptr;
    // A mark without a body stops here, with no effect, angles or camera.
    if (!mEarthCore) return;
    // A body scaled by 350 gives its marks 1/350, and the product is 1 again.
    o.localScale(Vec3(1 / body->localScale().x)); // as large on every body
    // Loaded at the first active Setup and kept after it; a load that failed is tried again next
    // time.
    if (isActive && !mParticleSystemObj) {
        mParticleSystemObj = ServantAssetLoadManager::loadCommonEffect(GetEffectName());
        if (mParticleSystemObj) {
            mParticleSystemObj->parent(&o);
            mParticleSystemObj->localPosition({});
            mParticleSystemObj->localScale(Vec3(1));
            mParticleSystem = mParticleSystemObj->getBelow<ParticleSystem>();
        }
    }
    Vec3 direction;
    FocusAng = GetDotXZ_Deg(direction);
    // The arc cosine knows no side, so x supplies the sign: 30 degrees on the negative side become
    // -30, and PointInitAngle 15. With several active marks, the last one set up decides.
    if (direction.x < 0) FocusAng = -FocusAng;
    if (isActive) mEarthCore->PointInitAngle = FocusAng + 45;
    // The look rotation points +z from the mark to the centre, so its inverse brings the mark to
    // -z. A mark at the centre has no direction and keeps the old FocusQua.
    if (auto place = o.localPosition(); place != Vec3()) // the body's own turn that brings this place to the front
        FocusQua = glm::inverse(glm::quatLookAtLH(glm::normalize(-place), Vec3(0, 1, 0)));
    earthEffectCamera = effectCamera;
}
static Vec3 fromAbove(Vec3 v) {
    v.y = 0;
    // Something straight above the centre has no direction from here; it stays zero, as
    // normalizing it would give NaN.
    return v == Vec3() ? v : glm::normalize(v);
}
float BaseEarthPoint::GetDotXZ_Deg(Vec3& direction) const {
    direction = fromAbove(gameObject().localPosition());
    return Cos2Deg(glm::dot(direction, mEarthCore->gameObject().rotation() * BACK));
}
float BaseEarthPoint::GetDotXZ(Vec3& direction) const {
    direction = fromAbove(gameObject().position() - mEarthCore->gameObject().position());
    // 1 is nearest to the viewer, 0 at either side, -1 behind the body.
    return glm::dot(direction, BACK);
}
// Rounding can push a cosine just past 1, where acos gives NaN; the clamp makes that 0 degrees.
float BaseEarthPoint::Cos2Deg(float cosine) { return std::acos(std::clamp(cosine, -1.0f, 1.0f)) * 57.295776f; }
}
