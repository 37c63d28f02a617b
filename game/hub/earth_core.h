/*
 * Declares two bodies that fill in GlobeCore's steps, each with its own kind of mark. A body's
 * makePoint adds the matching mark, and CylinderCore casts its focus to CylinderPoint without a
 * check, so body and mark must stay paired. The constants hold the measures that the placing,
 * resting and zooming share.
 */
#pragma once
// The world as a globe, with a mark for each war, and as a cylinder for the chapter that plays among the stars.
#include "game/hub/globe_core.h"

namespace game {
class EarthCore : public GlobeCore {
public:
    static constexpr float CORE_SCL = 350, ZOOM_IN_SPD_TIME = 1, ZOOM_OUT_SPD_TIME = 1, ZOOM_IN_SCL = 6;
    // The radius is measured before CORE_SCL: 0.5 times 350 makes 175 units.
    static constexpr float EARTH_RADIUS = 0.5f, GREENWICH_OFFSET = 9.5f;
    // Where the root rests, near and far. The globe's size is given apart from its place, by the
    // scales below.
    static constexpr Vec3 FOCUS_IN_POS{-265, -170, 0}, FOCUS_OUT_POS{-265, -200, 0};
    static constexpr float FOCUS_IN_SCL = 1, FOCUS_OUT_SCL = 0.95f;
    void wake() override;
    COMPONENT(EarthCore)

protected:
    Rest rest(bool isFocusIn) const override;
    Vec3 placeOf(float latitude, float longitude) const override;
    void turn(float degrees) override;
    void stand(const Rest& at) override;
    Step zoomIn() override;
    Step zoomOut() override;
    GlobePoint& makePoint(GameObject& object) override;
};
class EarthPoint : public GlobePoint {
public:
    static constexpr const char* EFFECT_NAME = "ef_difference11";
    std::string GetEffectName() const override { return EFFECT_NAME; }
    COMPONENT(EarthPoint)

protected:
    // World angles, so the mark stays upright to the viewer however the globe has turned.
    void faceViewer() override { gameObject().eulerAngles({}); }
    bool isInSight() const override;
};

class CylinderCore : public GlobeCore {
public:
    static constexpr float CORE_SCL = 1, ZOOM_IN_SPD_TIME = 1.5f, ZOOM_OUT_SPD_TIME = 1.5f;
    // LATITUDE_SPECTRUM is the height at latitude 90, so marks lie between -120 and 120. The two
    // offsets together add 102 degrees to a longitude.
    static constexpr float EARTH_RADIUS = 143, LATITUDE_SPECTRUM = 120, GREENWICH_OFFSET = 192, MODEL_OFFSET = 90;
    // The root's tilt at rest, in degrees; zooming in takes it to 0.
    static constexpr float BASE_ROT_X = -32.7327f, BASE_ROT_Z = 5.897f;
    // Here z is a depth that stand turns into size, so moving from 94 to 5 makes the cylinder
    // larger.
    static constexpr Vec3 FOCUS_IN_POS{-140, -160, 5}, FOCUS_OUT_POS{-169, -180, 94}, ZOOM_IN_POS{0, -183, -624};
    // The interface is seen without perspective: what is near is drawn larger instead.
    static constexpr float EYE_DISTANCE = 792.8712f, UNITS_AT_0 = 1.2554f;
    void wake() override;
    COMPONENT(CylinderCore)

protected:
    // No scale is given, since stand works it out from z.
    Rest rest(bool isFocusIn) const override { return {isFocusIn ? FOCUS_IN_POS : FOCUS_OUT_POS}; }
    Vec3 placeOf(float latitude, float longitude) const override;
    bool turnsUnderFinger() const override { return true; }
    void turn(float degrees) override;
    void stand(const Rest& at) override;
    const char* zoomSound() const override { return "wo11"; }
    float zoomTime() const override { return ZOOM_IN_SPD_TIME; }
    Step zoomIn() override;
    Step zoomOut() override;
    GlobePoint& makePoint(GameObject& object) override;

private:
    // Needs a focused mark, and its result changes with that mark's height.
    Vec3 nearFocus() const; // the root's place, with the mark in the middle
};
class CylinderPoint : public GlobePoint {
public:
    static constexpr const char* EFFECT_NAME = "ef_difference21";
    static constexpr Vec3 FORWARD_VEC{0, 0, -1};
    // In degrees, filled in by makePoint; both zooms aim at it.
    float Deg = 0; // around the cylinder
    std::string GetEffectName() const override { return EFFECT_NAME; }
    COMPONENT(CylinderPoint)

protected:
    void faceViewer() override { gameObject().localEulerAngles(FORWARD_VEC); }
};
}
