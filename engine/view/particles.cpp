/*
 * Moves particles through their lives and turns them into quads that face the camera. animate
 * passes the frame's time to step, which ages and moves the living, removes the dead and lets bear
 * add new ones; shape later reads the same list. Three flags steer this: isRunning_ lets time
 * pass, isBearing_ lets new particles come, and isPaused_ remembers that play should go on instead
 * of starting afresh.
 */
#include "engine/view/particles.h"
#include "engine/core/world.h"
#include "engine/view/affine.h"
#include "engine/view/camera.h"
#include <algorithm>

namespace engine {
FIELDS(ParticleSystem, duration, startDelay, simulationSpeed, isLooping, isPrewarmed, playsOnWake, isInWorldSpace,
       culling, maxParticles, rate, burst, emitter, radius, angle, box, lifetimeLeast, lifetimeMost, speedLeast,
       speedMost, sizeLeast, sizeMost, turnLeast, turnMost, startColour, endColour, endSize, gravity, spin, drag,
       spriteName)

static float chance() { return randomRange(0.0f, 1.0f); }
static float between(float least, float most) { return least + (most - least) * chance(); }

template<class F> void ParticleSystem::each(bool withChildren, F call) {
    if (!withChildren) return call(*this);
    // With children, this system itself is reached only through allBelow's list.
    for (auto system : gameObject().allBelow<ParticleSystem>()) call(*system);
}
void ParticleSystem::play(bool withChildren) {
    each(withChildren, [](ParticleSystem& s) {
        if (s.isRunning_ && s.isBearing_) return;
        // A paused system goes on with its time, owed births and burst as they were. One that was
        // stopped starts its round anew, and particles still alive from before stay.
        bool isFresh = !s.isPaused_;
        s.isRunning_ = s.isBearing_ = true;
        s.isPaused_ = false;
        if (!isFresh) return;
        s.time_ = s.owed_ = 0;
        s.hasBurst_ = false;
        if (!s.isPrewarmed || !s.isLooping) return;
        for (float t = 0; t < s.duration; t += 1 / 30.0f) s.step(1 / 30.0f); // as if it had run a whole round
    });
}
void ParticleSystem::stop(bool withChildren, bool andClear) {
    each(withChildren, [=](ParticleSystem& s) {
        s.isBearing_ = s.isPaused_ = false;
        if (andClear) s.particles_.clear();
        // Without clearing, the living particles keep the system running until step finds the last
        // one gone.
        s.isRunning_ = !s.particles_.empty();
    });
}
void ParticleSystem::pause(bool withChildren) {
    each(withChildren, [](ParticleSystem& s) {
        // A second pause must not lose the first, and a stopped system doesn't become paused, so
        // its next play is a fresh start.
        s.isPaused_ = s.isRunning_ || s.isPaused_;
        s.isRunning_ = false;
    });
}
void ParticleSystem::clear(bool withChildren) {
    each(withChildren, [](ParticleSystem& s) { s.particles_.clear(); });
}
void ParticleSystem::simulate(float seconds, bool withChildren, bool fromTheStart) {
    if (fromTheStart) {
        stop(withChildren, true);
        play(withChildren);
    }
    each(withChildren, [=](ParticleSystem& s) {
        // Cut into short steps, as drag and births are worked out once for each: 0.05 seconds
        // makes one step of 1/30 and one of 1/60. Unlike animate, this leaves simulationSpeed out.
        for (float left = seconds; left > 0; left -= 1 / 30.0f) s.step(std::min(left, 1 / 30.0f));
    });
    pause(withChildren);
}
bool ParticleSystem::isAlive(bool withChildren) const {
    // A system still waiting out its startDelay is alive too, though it has no particles yet.
    if (!particles_.empty() || (isBearing_ && (isRunning_ || isPaused_))) return true;
    if (!withChildren) return false;
    for (auto system : gameObject().allBelow<ParticleSystem>()) {
        if (system != this && system->isAlive(false)) return true;
    }
    return false;
}

void ParticleSystem::enable() {
    if (playsOnWake && isStopped()) play(false);
}
void ParticleSystem::animate() {
    if (isRunning_) step(float(world().clock.delta) * simulationSpeed);
}

void ParticleSystem::step(float seconds) {
    if (seconds <= 0) return;
    for (auto& p : particles_) {
        p.age += seconds;
        p.speed.y -= gravity * seconds;
        // Held at 0, because a strong drag in a long step would otherwise turn the speed around:
        // drag 40 over 1/30 second would give -0.33.
        p.speed *= std::max(0.0f, 1 - drag * seconds);
        p.place += p.speed * seconds;
        p.turn += spin * seconds;
    }
    std::erase_if(particles_, [](auto& p) { return p.age >= p.life; });
    // Births come after the ageing above, since bear gives new particles their own age within this
    // step.
    if (isBearing_) {
        float before = time_;
        time_ += seconds;
        if (time_ > startDelay) {
            if (!std::exchange(hasBurst_, true)) bear(burst, 0);
            // Fractions are carried over: a rate of 10 adds a third of a particle in 1/30 second,
            // so about every third step bears one. In the step that passes startDelay only the
            // time after it counts.
            owed_ += rate * std::min(seconds, time_ - startDelay);
            auto count = int32_t(owed_);
            owed_ -= float(count);
            bear(count, seconds);
        }
        if (before < startDelay + duration && time_ >= startDelay + duration) {
            isBearing_ = isLooping;
            // A loop goes back to the end of the delay, not to 0, so the delay is waited out once.
            // With delay 1 and duration 5, a time of 6.02 becomes 1.02. The least divisor keeps
            // fmod from dividing by 0.
            time_ = startDelay + std::fmod(time_ - startDelay, std::max(duration, 0.01f));
            // A looping system gets its burst again in the next round.
            hasBurst_ = !isLooping;
        }
    }
    // A system that bears no more ends here, with its last particle.
    if (!isBearing_ && particles_.empty()) isRunning_ = false;
}

void ParticleSystem::bear(int32_t count, float seconds) {
    // In world space particles are placed once and stay behind when the object moves; otherwise
    // they keep local places and go along with it.
    auto world = isInWorldSpace ? Affine::of(gameObject()) : Affine();
    // Births beyond maxParticles are dropped, not made up for later.
    for (int32_t i = 0; i < count && int32_t(particles_.size()) < maxParticles; ++i) {
        // The root spreads places evenly over the circle's area: a chance of 0.25 gives half the
        // radius, and the circle within that has a quarter of the area.
        float around = between(0, 2 * float(M_PI)), out = std::sqrt(chance()) * radius;
        Vec3 place{}, way{0, 1, 0};
        switch (emitter) {
        case Shape::Point: way = {std::cos(around), std::sin(around), 0}; break;
        case Shape::Circle:
            way = {std::cos(around), std::sin(around), 0};
            place = way * out;
            break;
        case Shape::Box:
            place = {between(-0.5f, 0.5f) * box.x, between(-0.5f, 0.5f) * box.y, between(-0.5f, 0.5f) * box.z};
            break;
        case Shape::Cone: { // it opens upwards
            float lean = glm::radians(between(-angle, angle));
            way = {std::sin(lean), std::cos(lean), 0};
            place = {between(-radius, radius), 0, 0};
            break;
        }
        }
        Particle p{world.point(place),
                   world.direction(way) * between(speedLeast, speedMost),
                   0,
                   std::max(between(lifetimeLeast, lifetimeMost), 0.01f),
                   between(sizeLeast, sizeMost),
                   between(turnLeast, turnMost)};
        // Spreads the births of one step along their paths, so they don't leave in clumps. A burst
        // passes 0 seconds and starts all at once.
        p.age = seconds * chance(); // born somewhere on the way
        p.place += p.speed * p.age;
        particles_.push_back(p);
    }
}

// ---- drawing
static std::pair<const SpritePicture*, Texture*> pictureOf(const std::string& name) {
    auto atlas = name.empty() ? nullptr : Atlas::holding(name);
    auto picture = atlas ? atlas->find(name) : nullptr;
    return {picture, picture ? atlas->texture(*picture) : nullptr};
}
Texture* ParticleSystem::standardTexture() const { return pictureOf(spriteName).second; }
Bounds ParticleSystem::localBounds() const {
    Bounds all;
    auto inverse = isInWorldSpace ? Affine::of(gameObject()).inverse() : Affine();
    // Only the centres count, not the particles' sizes.
    for (auto& p : particles_) all.include(inverse.point(p.place));
    return all;
}
void ParticleSystem::shape(Triangles& out, const Camera& camera) {
    if (particles_.empty()) return;
    Vec2 low{0}, high{1};
    if (auto [p, texture] = pictureOf(spriteName); texture) {
        Vec2 whole(texture->width(), texture->height());
        // Atlas places count from the top and texture places from the bottom: a picture 64 high at
        // the top of a texture 256 high runs from 0.75 to 1.
        low = {float(p->x) / whole.x, 1 - float(p->y + p->height) / whole.y};
        high = {float(p->x + p->width) / whole.x, 1 - float(p->y) / whole.y};
    }
    auto world = isInWorldSpace ? Affine() : Affine::of(gameObject());
    // The object's scale is taken from its x axis alone and applied to both sides of the quad.
    float scale = isInWorldSpace ? 1 : glm::length(world.x);
    auto turn = camera.gameObject().rotation(); // they face the camera
    auto right = turn * Vec3(1, 0, 0), up = turn * Vec3(0, 1, 0);
    out.begin(0);
    for (auto& p : particles_) {
        // Halfway through its life, with endSize 0.5, a particle of size 2 is drawn 1.5 wide, so
        // half is 0.75 at scale 1.
        float part = p.age / p.life, half = p.size * std::lerp(1.0f, endSize, part) * scale / 2,
              angle = glm::radians(p.turn);
        auto c = Tint(glm::mix(startColour, endColour, part)).premultiplied();
        auto across = (right * std::cos(angle) + up * std::sin(angle)) * half,
             along = (up * std::cos(angle) - right * std::sin(angle)) * half;
        auto at = world.point(p.place);
        out.quad({at - across - along, low, c}, {at + across - along, {high.x, low.y}, c},
                 {at + across + along, high, c}, {at - across + along, {low.x, high.y}, c});
    }
}
}
