#pragma once
// What the globe and the cylinder share: they turn by themselves and under the finger, glide to where there is room for
// them beside the servant, and lead into the mark of a war and out again.
//
// Speeds are per frame, at 30 in a second.
#include "engine/view/renderer.h"
#include "game/hub/base_core.h"

namespace game {
class GlobePoint;

class GlobeCore : public BaseCore {
public:
    static constexpr float DRAG_SPD_RATE = -0.2f, INERTIAL_SPD_RATE = 0.88f, INERTIAL_SPD_END = 0.004f;
    static constexpr float FOCUS_SPD_RATE = 0.35f; // of the way that is left

    void FocusInOut(bool isFocusIn, bool force) override;
    void OnPress() override;
    void Setup(const Wars& warInfoList, bool isFocusIn) override;
    void mcbfStartMain() override { SetState(STATE::MAIN); }
    void mcbfStartZoomOut() override { SetState(STATE::ZOOM_OUT); }
    void mcbfStartZoomIn() override;
    void SetDisp(bool isShown) override;
    STATE GetState() const override { return state; }
    void SetState(STATE next) override;
    float GetStateMainInertialSpdOld() const override { return inertialSpdOld; }
    void wake() override;
    void update() override;
    COMPONENT(GlobeCore)

protected:
    struct Rest { // where the root stands while nobody looks at a war
        Vec3 place{};
        float scale = 1;
    };
    using Step = std::function<void(float now)>;
    virtual Rest rest(bool) const { return {}; }
    virtual Vec3 placeOf(float, float) const { return {}; } // of a mark, from latitude and longitude
    virtual bool turnsUnderFinger() const { return false; } // also by itself
    virtual void turn(float) {}                             // degrees
    virtual void stand(const Rest& at) = 0;
    virtual const char* zoomSound() const { return "wo1"; }
    virtual float zoomTime() const { return 1; }
    virtual Step zoomIn() = 0; // how it looks on its way into mFocusEarthPoint, from 0 to 1
    virtual Step zoomOut() = 0;
    virtual GlobePoint& makePoint(GameObject& object) = 0;
    GameObject& root() const { return *mEarthRoot; }
    Rest now, goal;

private:
    void spin();
    void glide();
    void beginZoomIn();
    void beginZoomOut();
    void play(Step step, std::function<void()> then);
    void goNext();
    STATE state = STATE::NONE;
    bool isWhitening = false;
    float inertialSpd = 0, inertialSpdOld = 0;
};

// Draws the body: a sphere of diameter 1 or a cylinder, with a texture around it, lit from the upper left.
class GlobeRenderer : public engine::Renderer {
public:
    Ptr<engine::Texture> texture;
    bool isCylinder = false;
    float radius = 0.5f, height = 0; // of a cylinder, from its middle
    engine::Bounds localBounds() const override;
    engine::Texture* standardTexture() const override { return texture; }
    void shape(engine::Triangles& out, const engine::Camera& camera) override;
    void wake() override;
    COMPONENT(GlobeRenderer)
};

// Hands the finger on a place of the hub to the globe behind it.
class EarthTouch : public engine::Component {
public:
    static constexpr bool plainPart = true;
    void OnPress(bool isPressed);
    COMPONENT(EarthTouch)
};

// A mark that shines while it looks at the player.
class GlobePoint : public BaseEarthPoint {
public:
    void lateUpdate() override;
    COMPONENT(GlobePoint)

protected:
    virtual void faceViewer() {}                    // turns it flat to him
    virtual bool isInSight() const { return true; } // else its light may rest
};
}
