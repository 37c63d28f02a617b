#pragma once
// Looks at the scenes from its object, along the z axis, and draws the layers it is given.
//
// Cameras draw in the order of their depths. A straight one whose `straightSize` is 0 shows the whole design, 1024 x
// 576 units, whatever the screen's shape. Layers that no camera has ever drawn are drawn by a standard camera of that
// kind, so a scene without cameras is seen too.
//
// Screen places are pixels from the lower left corner, viewport places go from 0 to 1.
#include "engine/view/bounds.h"
#include "engine/view/texture.h"
#include "engine/view/view_part.h"
#include <glm/vec4.hpp>

namespace engine {
class Camera : public Component {
public:
    static constexpr bool plainPart = true;
    static constexpr uint8_t viewPart = view_part::Camera;
    enum class Clear : int32_t { Nothing, Depth, Colour };

    ~Camera() override;
    float depth() const { return depth_; }
    void depth(float d) { depth_ = d; }
    uint32_t layers() const { return uint32_t(layers_); } // a bit for each
    void layers(uint32_t mask) { layers_ = int32_t(mask); }
    bool draws(int32_t layer) const { return layers() >> layer & 1; }
    void draws(int32_t layer, bool on) { layers(on ? layers() | 1u << layer : layers() & ~(1u << layer)); }

    bool isStraight() const { return isStraight_; } // without perspective
    void isStraight(bool on) { isStraight_ = on; }
    // Half the height that it sees, in units, and the angle from bottom to top: where the design just fits. On a
    // narrower screen more is seen above and below, never less beside.
    float straightSize() const;
    float seenHalf() const; // of a straight one, on this screen
    void straightSize(float half) { straightSize_ = half; }
    float fieldOfView() const { return fieldOfView_; } // degrees
    void fieldOfView(float degrees) { fieldOfView_ = degrees; }
    float nearest() const { return nearest_; }
    void nearest(float distance) { nearest_ = distance; }
    float farthest() const { return farthest_; }
    void farthest(float distance) { farthest_ = distance; }
    // Among what lies in one panel the nearer is in front, widgets too; depths only count where both are as near.
    bool isByDistance() const { return isByDistance_; }
    void isByDistance(bool on) { isByDistance_ = on; }
    float aspect() const;                           // width by height
    bool isMirrored() const { return isMirrored_; } // left and right change places
    void isMirrored(bool on) { isMirrored_ = on; }

    Clear clear() const { return clear_; }
    void clear(Clear c) { clear_ = c; }
    Colour background() const { return background_; }
    void background(Colour c) { background_ = c; }
    glm::vec4 viewport() const { return viewport_; } // left, bottom, width and height, 0 to 1
    void viewport(glm::vec4 part) { viewport_ = part; }
    RenderTexture* target() const { return target_; } // nothing: the screen
    void target(Ptr<RenderTexture> texture) { target_ = texture; }
    int32_t pixelWidth() const;
    int32_t pixelHeight() const;

    Matrix worldToCamera() const;
    Matrix projection() const;
    void projection(const Matrix& own) { ownProjection_ = own; } // instead of the settings above
    Vec3 worldToViewport(Vec3 world) const;                      // z is the distance in front of the camera
    Vec3 viewportToWorld(Vec3 place) const;
    Vec3 worldToScreen(Vec3 world) const;
    Vec3 screenToWorld(Vec3 pixels) const;
    Ray rayAt(Vec2 pixels) const; // begins at the nearest distance

    // Called around each of its pictures. A camera with `afterDraw` or an effect draws every frame.
    std::vector<std::function<void(Camera&)>> beforeDraw, afterDraw;
    // Each takes the picture drawn so far and brings it to where it belongs; nothing stands for the screen.
    std::vector<std::function<void(RenderTexture& source, RenderTexture* destination)>> effects;

    void draw(); // now, into its target, also when it is disabled

    static const std::vector<Camera*>& all(); // the live ones, by depth; good until the next call
    static Camera& of(int32_t layer);         // the last live one that draws it on the screen, else a standard one
    // For the layers that no other has ever drawn: one for most, and one in front for "SystemUI".
    static std::array<Camera*, 2> standards();
    static uint32_t claimedLayers();

    void wake() override;
    COMPONENT(Camera)

private:
    float fit() const;
    friend class Canvas;
    float depth_ = 0, straightSize_ = 0, fieldOfView_ = 60, nearest_ = 0.3f, farthest_ = 1000;
    int32_t layers_ = -1, everDrawn_ = 0;
    bool isStraight_ = false, isMirrored_ = false, isByDistance_ = false;
    Clear clear_ = Clear::Depth;
    Colour background_{0, 0, 0, 1};
    glm::vec4 viewport_{0, 0, 1, 1};
    Ptr<RenderTexture> target_;
    std::optional<Matrix> ownProjection_;
};
}
