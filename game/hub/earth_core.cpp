/*
 * Gives the globe and the cylinder their geometry and movement on top of GlobeCore: where a
 * latitude and longitude lie, how the body turns, and how it zooms. A zoom captures its start and
 * end, then returns a Step that computes the look for each `part`, stores it in `now` and passes
 * it to stand. Zooming in needs mFocusEarthPoint to be set, and on the cylinder zooming out does
 * too. The globe's zoomIn keeps the rotation in mResumeQua, to which its zoomOut returns.
 */
#include "game/hub/earth_core.h"
#include "engine/view/camera.h"
#include "game/common/ui/easing.h"

namespace game {
FIELDS(EarthCore)
FIELDS(EarthPoint)
FIELDS(CylinderCore)
FIELDS(CylinderPoint)
using Curve = Easing::TYPE;

// ---- the globe
void EarthCore::wake() {
    mCoreType = CORE_TYPE::EARTH;
    // The type and scales are set before the base class wakes, so it finds them ready.
    gameObject().localScale(Vec3(CORE_SCL));
    root().localScale(Vec3(1));
    GlobeCore::wake();
}
GlobeCore::Rest EarthCore::rest(bool isFocusIn) const {
    return isFocusIn ? Rest{FOCUS_IN_POS, FOCUS_IN_SCL} : Rest{FOCUS_OUT_POS, FOCUS_OUT_SCL};
}
Vec3 EarthCore::placeOf(float latitude, float longitude) const {
    float up = glm::radians(latitude), around = glm::radians(longitude + GREENWICH_OFFSET);
    // In the globe's own units, before its scale: latitude 90 gives (0, 0.5, 0), and longitude
    // -9.5 on the equator gives (0.5, 0, 0).
    return EARTH_RADIUS * Vec3(std::cos(up) * std::cos(around), std::sin(up), std::cos(up) * std::sin(around));
}
void EarthCore::turn(float degrees) {
    // Multiplied on the right, the turn goes about the globe's own axis, whatever its tilt.
    gameObject().localRotation(gameObject().localRotation() * glm::angleAxis(glm::radians(degrees), Vec3(0, 1, 0)));
}
void EarthCore::stand(const Rest& at) {
    root().localPosition(at.place);
    root().localScale(Vec3(at.scale));
}
GlobePoint& EarthCore::makePoint(GameObject& object) { return object.ensure<EarthPoint>(); }

// From one look of the globe to another: `part` 0 is the first.
static void between(GameObject& root, GameObject& core, std::pair<Rotation, Rotation> of,
                    std::pair<Rotation, Rotation> to, float part) {
    // The root goes first: these are world rotations, and turning a parent afterwards would carry
    // the core away from its own.
    root.rotation(glm::slerp(of.first, to.first, part));
    core.rotation(glm::slerp(of.second, to.second, part));
}
GlobeCore::Step EarthCore::zoomIn() {
    mResumeQua = gameObject().rotation();
    // At the end the root is upright and the core's rotation shows the mark in front, at the
    // origin and at scale 6.
    std::pair from{root().rotation(), mResumeQua}, to{Rotation(1, 0, 0, 0), mFocusEarthPoint->FocusQua};
    return [this, from, to, begin = now](float part) {
        float v = Easing::Func(0, 1, part, Curve::QUADRATIC_IN), way = float(StepFunc::DecSin(v));
        between(root(), gameObject(), from, to, way);
        stand(now = {glm::mix(begin.place, Vec3(), way), glm::mix(begin.scale, ZOOM_IN_SCL, float(StepFunc::Acc5(v)))});
    };
}
GlobeCore::Step EarthCore::zoomOut() {
    std::pair from{root().rotation(), gameObject().rotation()}, to{mRootQua, mResumeQua};
    return [this, from, to, begin = now, end = goal](float part) {
        // v runs backwards, from 1 to 0, so the near look is the one at 1; that is why `to` and
        // `end` come first below.
        float v = Easing::Func(1, 0, part, Curve::QUADRATIC_IN_OUT), way = float(StepFunc::DecSin(v));
        between(root(), gameObject(), to, from, way);
        stand(
            now = {glm::mix(end.place, begin.place, way), glm::mix(end.scale, begin.scale, float(StepFunc::Acc5(v)))});
    };
}
bool EarthPoint::isInSight() const {
    // Only the left edge of the view counts: a mark beyond it is out of sight. Without a camera it
    // counts as seen.
    return !earthEffectCamera || earthEffectCamera->worldToViewport(gameObject().position()).x >= 0;
}

// ---- the cylinder
void CylinderCore::wake() {
    mCoreType = CORE_TYPE::CYLINDER;
    gameObject().localScale(Vec3(CORE_SCL));
    GlobeCore::wake();
}
Vec3 CylinderCore::placeOf(float latitude, float longitude) const {
    float around = glm::radians(longitude + GREENWICH_OFFSET - MODEL_OFFSET);
    // Latitude becomes height in a straight line, not along a curve: 45 gives 60, and 90 gives
    // 120.
    return {EARTH_RADIUS * std::cos(around), latitude / 90 * LATITUDE_SPECTRUM, EARTH_RADIUS * std::sin(around)};
}
GlobePoint& CylinderCore::makePoint(GameObject& object) {
    auto& point = object.ensure<CylinderPoint>();
    auto place = object.localPosition();
    // Taken from the object's place, which must be set before this call. It lies between -180 and
    // 180, with 0 at +x.
    point.Deg = glm::degrees(std::atan2(place.z, place.x));
    return point;
}
void CylinderCore::turn(float degrees) {
    auto angles = gameObject().localEulerAngles();
    gameObject().localEulerAngles({angles.x, angles.y + degrees, angles.z});
    // Every turn also restores the root's resting tilt.
    root().localEulerAngles({BASE_ROT_X, 0, BASE_ROT_Z});
}
void CylinderCore::stand(const Rest& at) {
    // Depth becomes size: z 0 gives 1.2554, z 94 about 1.12, z -624 about 5.89. z must stay above
    // -EYE_DISTANCE, or the division fails. The Rest's own scale isn't read.
    float size = UNITS_AT_0 * EYE_DISTANCE / (EYE_DISTANCE + at.place.z);
    root().localPosition({at.place.x * size, at.place.y * size, 0});
    root().localScale(Vec3(size));
}
Vec3 CylinderCore::nearFocus() const {
    // Moves the root against the mark's height: a mark at 60 puts the root at y -243.
    return ZOOM_IN_POS - Vec3(0, mFocusEarthPoint->gameObject().localPosition().y, 0);
}
static float in(float part) { return std::clamp(part, 0.0f, 1.0f); }
// Makes 327 into -33, so that levelling takes the short way to 0.
static float upright(float degrees) { return degrees > 180 ? degrees - 360 : degrees; }
GlobeCore::Step CylinderCore::zoomIn() {
    auto focus = static_cast<CylinderPoint*>(mFocusEarthPoint.get())->Deg;
    float from = gameObject().localEulerAngles().y;
    if (std::abs(from - focus) > 180) from -= 360;
    auto tilt = root().localEulerAngles();
    tilt = {upright(tilt.x), tilt.y, upright(tilt.z)};
    return [=, this, begin = now.place, end = nearFocus()](float part) {
        stand(now = {{Easing::Func(begin.x, end.x, part, Curve::QUADRATIC_IN_OUT),
                      Easing::Func(begin.y, end.y, part, Curve::SINUSOIDAL_IN_OUT),
                      Easing::Func(begin.z, end.z, part, Curve::QUADRATIC_IN)}});
        // Deg + 90 brings the mark round to -z, towards the viewer: one at +x, with Deg 0, needs a
        // turn of 90.
        gameObject().localEulerAngles({0, Easing::Func(from, focus + 90, in(part), Curve::CUBIC_IN_OUT), 0});
        // Half as fast again as the rest, so the root is level at two thirds of the zoom; the
        // clamp holds it there.
        root().localEulerAngles(Easing::Func(tilt, Vec3(), in(part * 1.5f), Curve::QUADRATIC_IN_OUT));
    };
}
GlobeCore::Step CylinderCore::zoomOut() {
    auto focus = static_cast<CylinderPoint*>(mFocusEarthPoint.get())->Deg;
    // The angle adds up from call to call, so it lives outside the closure, and copies of the Step
    // share it.
    auto angle = std::make_shared<float>(focus + 90);
    return [=, this, begin = nearFocus(), end = goal.place](float part) {
        stand(now = {{Easing::Func(begin.x, end.x, part, Curve::QUADRATIC_IN_OUT),
                      Easing::Func(begin.y, end.y, part, Curve::SINUSOIDAL_IN_OUT),
                      Easing::Func(begin.z, end.z, part, Curve::QUADRATIC_OUT)}});
        *angle += ROTATE_AUTO_SPD * Easing::Func(0, 1, part, Curve::CUBIC_OUT); // it begins to turn again
        gameObject().localEulerAngles({0, *angle, 0});
        // The mirror of zoomIn: level for the first third, then back to the resting tilt at the
        // end.
        root().localEulerAngles(
            Easing::Func({BASE_ROT_X, 0, BASE_ROT_Z}, Vec3(), in((1 - part) * 1.5f), Curve::QUADRATIC_IN_OUT));
    };
}
}
