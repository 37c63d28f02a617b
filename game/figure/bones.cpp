/*
 * Poses bones anew in each lateUpdate by turning them about z, with angle 0 pointing down the
 * parent. BentLimb solves the triangle of thigh, shin and foot and keeps nothing between frames.
 * LooseBone carries its end point and speed along in world space, so a moving parent leaves the
 * end behind and a spring pulls it back.
 */
#include "game/figure/bones.h"
#include "engine/core/world.h"
#include "engine/view/affine.h"
#include <algorithm>

namespace game {
FIELDS(BentLimb, shin, sole, foot)
FIELDS(LooseBone, length, stiffness, damping, limit, wind, gravity)

static Affine placeAround(const GameObject& o) { return o.parent() ? Affine::of(*o.parent()) : Affine(); }
static void turn(GameObject& bone, float angle) { bone.localRotation(glm::angleAxis(angle, Vec3(0, 0, 1))); }

void BentLimb::lateUpdate() {
    if (!shin || !sole || !foot) return;
    auto& thigh = gameObject();
    auto way = placeAround(thigh).inverse().point(foot->position()) - thigh.localPosition();
    float upper = glm::length(Vec2(shin->localPosition())), lower = glm::length(Vec2(sole->localPosition()));
    if (upper <= 0 || lower <= 0) return;
    // Keeps the triangle solvable and far above 0, as it is divided by. Halves of 0.5 and 0.4 with
    // the foot 1.2 away give 0.9, a straight leg.
    float far = std::clamp(glm::length(Vec2(way)), std::abs(upper - lower) + 0.001f, upper + lower);
    auto angleAt = [](float a, float b, float opposite) {
        return std::acos(std::clamp((a * a + b * b - opposite * opposite) / (2 * a * b), -1.0f, 1.0f));
    };
    turn(thigh, std::atan2(way.x, -way.y) + angleAt(upper, far, lower));
    // Halves of 3 and 4 with far 5: the thigh leans 53 degrees off the line to the foot, and the
    // knee turns 90 - 180 = -90 back onto it.
    turn(*shin, angleAt(upper, lower, far) - glm::pi<float>());
    // Comes last, since turning the thigh and shin carries the sole along.
    sole->rotation(foot->rotation());
}

void LooseBone::lateUpdate() {
    auto& bone = gameObject();
    auto around = placeAround(bone);
    auto& clock = world().clock;
    // Neighbours don't flutter alike.
    float breeze = glm::radians(wind) * float(std::sin(clock.time * 2.1 + around.origin.x * 1.7f + length * 9));
    auto toGround = around.inverse().direction({0, -1, 0});
    Vec2 down = glm::mix(Vec2(0, -1), Vec2(toGround) / std::max(glm::length(Vec2(toGround)), 0.001f), gravity);
    float lean = std::atan2(down.x, -down.y) + breeze;
    auto rest = around.point(bone.localPosition() + Vec3(std::sin(lean), -std::cos(lean), 0) * length);
    constexpr float Jump = 1.5f; // set down elsewhere, not moved
    if (isNew_ || glm::distance(rest, end_) > Jump) {
        end_ = rest;
        speed_ = {};
        isNew_ = false;
    }
    // Short steps keep a stiff spring from overshooting: a frame of 0.06 s is run as 0.025, 0.025
    // and 0.01.
    constexpr float Longest = 1 / 40.0f;
    for (float left = std::min(float(clock.delta), 0.2f); left > 0; left -= Longest) {
        float step = std::min(left, Longest);
        speed_ += ((rest - end_) * stiffness - speed_ * damping) * step;
        end_ += speed_ * step;
    }
    auto way = around.inverse().point(end_) - bone.localPosition();
    float most = glm::radians(limit);
    turn(bone, std::clamp(std::atan2(way.x, -way.y), -most, most));
}
}
