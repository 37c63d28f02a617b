/*
 * Drives a turning body with the marks of wars on it. Setup() makes the marks and puts the body at
 * its rest; from then on update() turns it and lets it glide, but only in STATE::MAIN. A zoom is a
 * state of its own, run by an EasingObject or skipped, and ends in goNext(), which sets NONE and
 * sends the state graph on. The place and scale in now follow those in goal, and stand() applies
 * them. Marks fade by how far they face the viewer, and the body is drawn as one flat quad.
 */
#include "game/hub/globe_core.h"
#include "engine/scene/graph.h"
#include "engine/view/affine.h"
#include "engine/view/camera.h"
#include "engine/view/particles.h"
#include "engine/view/window.h"
#include "game/common/ui/easing_object.h"
#include "game/common/ui/touch.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(GlobeCore)
FIELDS(GlobeRenderer, texture, isCylinder, radius, height)
FIELDS(GlobePoint)
FIELDS(EarthTouch)
CALLABLE(EarthTouch, OnPress)

static float eachFrame(float at30) { return at30 * 30 / float(engine::Window::frameRate()); }

// ---- what stands there
void GlobeCore::wake() {
    mMeshRenderer = get<GlobeRenderer>();
    mRootQua = root().localRotation();
    SetDisp(true);
}
void GlobeCore::SetDisp(bool isShown) {
    if (mMeshRenderer) mMeshRenderer->isEnabled(isShown);
    mEarthPointRoot->isActive(isShown);
}
void GlobeCore::FocusInOut(bool isFocusIn, bool force) {
    mIsFocusIn = isFocusIn;
    goal = rest(isFocusIn);
    // Without force only the goal changes, and glide() covers the way over the next frames.
    if (force) stand(now = goal);
}
void GlobeCore::Setup(const Wars& warInfoList, bool isFocusIn) {
    SetTerminalData();
    // During a zoom the pose belongs to the easing; resetting it here would make the body jump.
    if (state != STATE::ZOOM_IN && state != STATE::ZOOM_OUT) {
        root().localRotation(mRootQua);
        gameObject().localEulerAngles({});
        FocusInOut(isFocusIn, true);
    }
    auto lastWar = ConstantMaster::getValue("LAST_WAR_ID");
    for (auto& war : warInfoList) {
        auto row = war->GetMine();
        if (!row || row->IsFolder() || (row->id > lastWar && !row->IsEvent())) continue;
        auto coordinates = row->GetPrioredCoordinates();
        // Both the list and the pair need two entries: mCoreType picks the pair and must be 0 or 1
        // for this check to cover it.
        if (!coordinates || coordinates.size() < 2) continue;
        auto place = coordinates[size_t(mCoreType)];
        if (!place || place.size() < 2) continue;
        bool isActive = IsWarOpen(*war);
        // Setup() may run again; a mark that exists is only shown or hidden, so no war gets two.
        if (auto known = GetEarthPoint(row->id)) {
            known->gameObject().isActive(isActive);
            continue;
        }
        auto object = createObject(mEarthPointPrefab, mEarthPointRoot);
        object->name(BaseEarthPoint::NAME_PREFIX + std::to_string(row->id));
        object->localPosition(placeOf(place[0], place[1]));
        makePoint(*object).Setup(isActive, mEarthEffCamera);
    }
}

// ---- each frame
void EarthTouch::OnPress(bool isPressed) {
    if (auto hub = TerminalSceneComponent::Instance()) isPressed ? hub->OnCorePress() : hub->OnCoreRelease();
}
void GlobeCore::update() {
    if (state != STATE::MAIN) return;
    spin();
    glide();
    // Taken up after this frame's turn and glide, and cleared in the same step so that one request
    // gives one zoom.
    if (!std::exchange(mIsReqZoomIn, false)) return;
    EndSlideServant();
    SetState(STATE::ZOOM_IN);
}
void GlobeCore::OnPress() {
    mIsTouch = true;
    // Keeps the speed from before the press, as spin() overwrites inertialSpd while the finger is
    // down.
    inertialSpdOld = inertialSpd;
}
void GlobeCore::spin() {
    float byItself = eachFrame(ROTATE_AUTO_SPD);
    // The finger counts only in focus and at rest; mIsFocusMoving is still the last frame's, since
    // glide() runs after this.
    if (mIsTouch && mIsFocusIn && !mIsFocusMoving) {
        auto way = CTouch::getScrPosDelta().x, wayBefore = CTouch::getScrPosDeltaOld().x;
        // The longer of the last two ways counts, so a finger that slows as it lifts still leaves
        // its swing: 3 now and 10 before give 10 * -0.2 = -2. A press without a drag stops the
        // body.
        inertialSpd = CTouch::isDrag() ? (std::abs(way) < std::abs(wayBefore) ? wayBefore : way) * DRAG_SPD_RATE : 0;
        if (!turnsUnderFinger()) byItself = 0;
    } else {
        // A speed of 2 falls to 1.76, then to about 1.55, and is cut to 0 below 0.004, which it
        // would otherwise only approach.
        inertialSpd *= INERTIAL_SPD_RATE;
        if (std::abs(inertialSpd) < INERTIAL_SPD_END) inertialSpd = 0;
    }
    turn(byItself + inertialSpd);
}
void GlobeCore::glide() {
    constexpr float LastStep = 0.25f, LastGrowth = 0.01f;
    // At 30 frames a second the rate is 0.35: of a way of 10 the first step takes 3.5 and the next
    // 2.275 of the 6.5 left.
    float rate = eachFrame(FOCUS_SPD_RATE), growth = (goal.scale - now.scale) * rate;
    auto step = (goal.place - now.place) * rate;
    // Steps that shrink like this never quite arrive, so once all of them are small the body is
    // put on the goal itself.
    mIsFocusMoving =
        std::max({std::abs(step.x), std::abs(step.y), std::abs(step.z)}) >= LastStep || std::abs(growth) >= LastGrowth;
    now = mIsFocusMoving ? Rest{now.place + step, now.scale + growth} : goal;
    stand(now);
}

// ---- into a war, and out
void GlobeCore::mcbfStartZoomIn() { // as soon as it turns; at once for who comes back to a war
    mIsReqZoomIn = !TerminalPramsManager::IsAutoResume;
    if (!mIsReqZoomIn) SetState(STATE::ZOOM_IN);
}
void GlobeCore::SetState(STATE next) {
    // Set before the zoom begins: without a mark, or on an auto resume, goNext() can set NONE
    // within this same call, and a later assignment would undo that.
    state = next;
    if (next == STATE::MAIN) inertialSpd = 0;
    if (next == STATE::ZOOM_IN) beginZoomIn();
    if (next == STATE::ZOOM_OUT) beginZoomOut();
}
void GlobeCore::play(Step step, std::function<void()> then) {
    auto& easing = gameObject().ensure<EasingObject>();
    easing.Play(
        TerminalPramsManager::GetIntpTime_AutoResume(zoomTime()), [step, &easing] { step(easing.Now()); },
        std::move(then));
}
void GlobeCore::beginZoomIn() {
    if (TerminalPramsManager::IsAutoResume) {
        // Coming back to a war jumps to the end of the way, with neither sound nor white.
        if (mFocusEarthPoint) zoomIn()(1);
        return goNext();
    }
    std::function<void()> fade = whileAlive([this] {
        CommonUI::Instance()->maskFadeout(MaskFade::Kind::WHITE, ZOOM_IN_WHITE_FADE_TIME,
                                          whileAlive([this] { goNext(); }));
    });
    SoundManager::playSe(zoomSound());
    // Without a mark there is no way to travel, so the white starts at once and leads on to
    // goNext().
    if (!mFocusEarthPoint) return fade();
    isWhitening = false; // the white is whole as the way ends
    play(
        [this, step = zoomIn(), fade](float part) {
            step(part);
            // If the fade took a quarter of zoomTime(), it would start at part 0.75. The condition
            // holds for all later frames too, so the flag lets only the first one through.
            if (part * zoomTime() >= zoomTime() - ZOOM_IN_WHITE_FADE_TIME && !std::exchange(isWhitening, true)) fade();
        },
        {});
}
void GlobeCore::beginZoomOut() {
    mTerminalScene->IsReq_InitEarthRotateY = false;
    mTerminalScene->Fadein_WorldDisp(ZOOM_OUT_WHITE_FADE_TIME, {});
    if (!mFocusEarthPoint) return goNext();
    goal = rest(mIsFocusIn);
    play(zoomOut(), [this] {
        // Setting now as well leaves glide() no way to cover when MAIN begins.
        stand(now = goal);
        goNext();
    });
}
void GlobeCore::goNext() {
    // NONE comes first, so that a state set in answer to the message is not overwritten.
    SetState(STATE::NONE);
    if (auto graph = mTerminalMap ? mTerminalMap->get<engine::StateMachine>() : nullptr) graph->send("GO_NEXT");
}

// ---- the marks
void GlobePoint::lateUpdate() {
    if (!mWidget || !mEarthCore) return;
    Vec3 direction;
    float facing = GetDotXZ(direction);
    // The old value is kept to catch the one frame in which the mark turns away, when its
    // particles are cleared.
    bool wasForward = std::exchange(mIsForward, facing > 0);
    auto colour = mWidget->colour();
    colour.a = std::max(facing, 0.0f);
    mWidget->colour(colour);
    if (mIsForward) faceViewer();
    if (!mParticleSystem) return;
    mParticleSystem->startColour = colour;
    if (wasForward && !mIsForward) mParticleSystem->clear();
    if (!mIsForward || !isInSight()) {
        IsParticleDisp = false;
    } else if (!std::exchange(IsParticleDisp, true)) {
        // Switching the object off and on restarts its particles, once each time the mark comes
        // back into view.
        mParticleSystemObj->isActive(false);
        mParticleSystemObj->isActive(true);
    }
}

// ---- the body
engine::Bounds GlobeRenderer::localBounds() const {
    engine::Bounds all;
    float high = isCylinder ? height : radius;
    all.include({-radius, -high, -radius});
    all.include({radius, high, radius});
    return all;
}
void GlobeRenderer::wake() {
    Renderer::wake();
    auto shader = engine::Shader::find(isCylinder ? "Unlit/Cylinder" : "Unlit/Globe");
    // A material that is already set is kept.
    if (!sharedMaterial()) sharedMaterial(engine::Material::create(shader));
}
void GlobeRenderer::shape(engine::Triangles& out, const engine::Camera&) {
    static const engine::Property ToGlobe("_ToGlobe"), Radius("_Radius"), Height("_Height");
    auto world = engine::Affine::of(gameObject());
    auto& look = *sharedMaterial();
    look.matrix(ToGlobe, world.inverse().matrix());
    look.number(Radius, radius);
    look.number(Height, height);
    // Half the body's extent along one world axis, whatever its rotation and scale. An upright,
    // unscaled cylinder of radius 0.5 and height 2 reaches 0.5 on axis 0 and 0 + 1 * 2 = 2 on axis
    // 1.
    auto reach = [&](int32_t axis) {
        float x = world.x[axis] * radius, y = world.y[axis], z = world.z[axis] * radius;
        return isCylinder ? std::hypot(x, z) + std::abs(y) * height : std::hypot(x, y * radius, z);
    };
    float wide = reach(0), high = reach(1);
    // The quad lies flat at the origin's z and just covers the outline seen along that axis; the
    // roundness is left to the shader, which gets the matrix and sizes above.
    auto corner = [&](float x, float y) { return engine::Vertex{world.origin + Vec3(x * wide, y * high, 0), {}, {}}; };
    out.begin(0);
    out.quad(corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1));
}
}
