/*
 * Keeps the list of cameras, picks the one for a layer, and converts between world, viewport and
 * screen. Cameras enter the list in wake() and leave it when destroyed; all() sorts the live ones
 * by depth, and of() falls back to the standard cameras. The conversions build on worldToCamera()
 * and projection(), with the viewport's part of the picture added for screen places, so a change
 * to either matrix moves drawing sizes and touches alike.
 */
#include "engine/view/camera.h"
#include "engine/view/affine.h"
#include "engine/view/canvas.h"
#include "engine/view/screen.h"
#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

namespace engine {
FIELDS(Camera, depth_, layers_, isStraight_, isByDistance_, straightSize_, fieldOfView_, nearest_, farthest_,
       isMirrored_, clear_, background_)

static std::vector<Camera*>& woken() { // also hidden ones
    static std::vector<Camera*> cameras;
    return cameras;
}
void Camera::wake() { woken().push_back(this); }
Camera::~Camera() { std::erase(woken(), this); }

const std::vector<Camera*>& Camera::all() {
    static std::vector<Camera*> live;
    live.clear();
    for (auto camera : woken()) { // put in order on the way: there are few
        if (!camera->isLive()) continue;
        // Goes in before the first camera that is deeper, so cameras of equal depth keep the order
        // in which they woke.
        auto isBehind = [=](Camera* other) { return other->depth_ > camera->depth_; };
        live.insert(std::ranges::find_if(live, isBehind), camera);
    }
    return live;
}
Camera& Camera::of(int32_t layer) {
    auto& live = all();
    // From the back, since the last drawn lies on top. Cameras that draw into a texture don't
    // count.
    for (auto camera = live.rbegin(); camera != live.rend(); ++camera) {
        if ((*camera)->draws(layer) && !(*camera)->target()) return **camera;
    }
    return *standards()[layer == layerOf("SystemUI")];
}
uint32_t Camera::claimedLayers() {
    uint32_t claimed = 0;
    // Adds up what each camera had at any of these calls, so a hidden camera, or one that dropped
    // a layer, keeps its claim until it is destroyed.
    for (auto camera : woken()) claimed |= uint32_t(camera->everDrawn_ |= camera->layers_);
    return claimed;
}
std::array<Camera*, 2> Camera::standards() {
    static const auto made = [] { // on objects of their own, in no scene, for the whole run
        std::array<Camera*, 2> cameras;
        for (auto& camera : cameras) {
            camera = static_cast<Camera*>(&(new GameObject("Camera"))->attach(type_));
            camera->isStraight_ = true;
            camera->clear_ = Clear::Depth;
        }
        return cameras;
    }();
    // The cameras are made once, but their layers are worked out anew at each call, as claims grow
    // and vanish.
    uint32_t unclaimed = ~claimedLayers(), system = 1u << layerOf("SystemUI");
    made[0]->layers(unclaimed & ~system);
    made[1]->layers(unclaimed & system);
    return made;
}
void Camera::draw() { Canvas::shared().drawNow(*this); }

int32_t Camera::pixelWidth() const {
    return int32_t(float(target_ ? target_->width() : Screen::width()) * viewport_.z);
}
int32_t Camera::pixelHeight() const {
    return int32_t(float(target_ ? target_->height() : Screen::height()) * viewport_.w);
}
float Camera::aspect() const { return float(std::max(pixelWidth(), 1)) / float(std::max(pixelHeight(), 1)); }
float Camera::straightSize() const {
    if (straightSize_ > 0) return straightSize_;
    // The larger of the two needs wins: at 16:9 it is 576 / 2 = 288, at 4:3 it is 1024 / 1.333 / 2
    // = 384, so that the width still fits.
    return std::max(float(Screen::DesignHeight), float(Screen::DesignWidth) / aspect()) / 2;
}

float Camera::fit() const { return target_ ? 1 : Screen::unitsHigh() / float(Screen::DesignHeight); }
// A size of its own is widened by fit(); the automatic one already follows the screen's shape and
// would be widened twice.
float Camera::seenHalf() const { return straightSize_ > 0 ? straightSize_ * fit() : straightSize(); }

Matrix Camera::worldToCamera() const { // its object's scale doesn't count
    auto& o = gameObject();
    auto turn = glm::mat4_cast(glm::conjugate(o.rotation()));
    // Moves first and turns afterwards; the conjugate undoes a rotation of unit length.
    return glm::translate(turn, -o.position());
}
Matrix Camera::projection() const {
    // Replaces everything below, mirroring too.
    if (ownProjection_) return *ownProjection_;
    Matrix m;
    if (isStraight_) {
        float half = seenHalf(), wide = half * aspect();
        // Interfaces lay their parts far apart in z to order them; nothing of that may fall out of the picture.
        float depth = std::max(farthest_, 20000.0f);
        m = glm::orthoLH_NO(-wide, wide, -half, half, -depth, depth);
    } else {
        float half = glm::radians(std::clamp(fieldOfView_, 1.0f, 179.0f)) / 2;
        // The height seen goes with the tangent, not the angle: 60 degrees at a fit of 1.333
        // become about 75.2, not 80.
        float angle = 2 * std::atan(std::tan(half) * fit());
        m = glm::perspectiveLH_NO(angle, aspect(), std::max(nearest_, 0.001f), std::max(farthest_, nearest_ + 0.01f));
    }
    if (isMirrored_) m = glm::scale(Matrix(1), {-1, 1, 1}) * m;
    return m;
}

Vec3 Camera::worldToViewport(Vec3 world) const {
    auto seen = worldToCamera() * glm::vec4(world, 1);
    auto p = projection() * seen;
    // Avoids dividing by zero in the camera's own plane. z is the distance before projection, so
    // it is negative behind the camera.
    float w = p.w == 0 ? 1 : p.w;
    return {(p.x / w + 1) / 2, (p.y / w + 1) / 2, seen.z};
}
Vec3 Camera::viewportToWorld(Vec3 place) const {
    auto toScreen = projection();
    // Projects a point at the wanted distance to learn its depth and w; multiplying x and y by
    // that w undoes the perspective division before the inverse is applied.
    auto depth = toScreen * glm::vec4(0, 0, place.z, 1);
    glm::vec4 p{(place.x * 2 - 1) * depth.w, (place.y * 2 - 1) * depth.w, depth.z, depth.w};
    return Vec3(glm::inverse(toScreen * worldToCamera()) * p);
}
Vec3 Camera::worldToScreen(Vec3 world) const {
    auto p = worldToViewport(world);
    float wide = float(target_ ? target_->width() : Screen::width()),
          high = float(target_ ? target_->height() : Screen::height());
    // A viewport that starts at 0.5 and is 0.5 wide, on 1000 pixels, puts its middle at (0.5 + 0.5
    // * 0.5) * 1000 = 750.
    return {(viewport_.x + p.x * viewport_.z) * wide, (viewport_.y + p.y * viewport_.w) * high, p.z};
}
Vec3 Camera::screenToWorld(Vec3 pixels) const {
    float wide = float(target_ ? target_->width() : Screen::width()),
          high = float(target_ ? target_->height() : Screen::height());
    return viewportToWorld(
        {(pixels.x / wide - viewport_.x) / viewport_.z, (pixels.y / high - viewport_.y) / viewport_.w, pixels.z});
}
Ray Camera::rayAt(Vec2 pixels) const {
    // Two points under the same pixel, one unit apart in depth, give the direction for both kinds
    // of camera. It is normalized, so Bounds::hit() answers in world units.
    auto from = screenToWorld({pixels, isStraight_ ? 0 : nearest_});
    auto to = screenToWorld({pixels, (isStraight_ ? 0 : nearest_) + 1});
    return {from, glm::normalize(to - from)};
}
}
