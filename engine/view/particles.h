#pragma once
// Many small pictures that are born, move, change and fade by a few numbers, in game time.
//
// Stopping ends the births; what lives goes on. The operations reach the particle systems below too, unless they are
// told otherwise. A system plays by itself when its object is shown, and stands still while that is hidden.
#include "engine/core/random.h"
#include "engine/view/atlas.h"
#include "engine/view/renderer.h"

namespace engine {
struct ParticleRange { // from one to the other, by chance
    float least = 0, most = 0;
};

class ParticleSystem : public Renderer {
public:
    static constexpr bool animated = true;
    enum class Shape : int32_t { Point, Circle, Box, Cone };
    enum class Culling : int32_t { Automatic, AlwaysSimulate };

    // How it runs.
    float duration = 5, startDelay = 0, simulationSpeed = 1;
    bool isLooping = true, isPrewarmed = false, playsOnWake = true, isInWorldSpace = false;
    Culling culling = Culling::Automatic;
    int32_t maxParticles = 1000;
    // What is born.
    float rate = 10;   // a second
    int32_t burst = 0; // at once, each time it begins
    Shape emitter = Shape::Cone;
    float radius = 10, angle = 25; // of the circle or the cone's foot; the cone's opening in degrees
    Vec3 box{100, 100, 0};
    float lifetimeLeast = 1, lifetimeMost = 1, speedLeast = 50, speedMost = 50, sizeLeast = 10, sizeMost = 10,
          turnLeast = 0, turnMost = 0;
    Colour startColour{1}, endColour{1, 1, 1, 0}; // over a life
    float endSize = 1;                            // times the first
    float gravity = 0, spin = 0, drag = 0; // units a second squared, degrees a second, part of the speed a second
    std::string spriteName;                // of a loaded atlas; else the material's texture
    void range(float& least, float& most, ParticleRange r) {
        least = r.least;
        most = r.most;
    }

    void play(bool withChildren = true);
    void stop(bool withChildren = true, bool andClear = false);
    void pause(bool withChildren = true);
    void clear(bool withChildren = true);
    void simulate(float seconds, bool withChildren = true, bool fromTheStart = true); // then it is paused
    bool isPlaying() const { return isRunning_; }
    bool isPaused() const { return isPaused_; }
    bool isStopped() const { return !isRunning_ && !isPaused_; }
    bool isEmitting() const { return isRunning_ && isBearing_; }
    bool isAlive(bool withChildren = true) const; // something lives or will be born
    int32_t particleCount() const { return int32_t(particles_.size()); }
    float time() const { return time_; }
    void time(float seconds) { time_ = seconds; }

    void enable() override;
    void animate() override;
    Bounds localBounds() const override;
    Texture* standardTexture() const override;
    bool isInFrontOfItsPanel() const override { return true; }
    void shape(Triangles& out, const Camera& camera) override;
    COMPONENT(ParticleSystem)

private:
    struct Particle {
        Vec3 place, speed;
        float age, life, size, turn;
    };
    void step(float seconds);
    void bear(int32_t count, float seconds);
    template<class F> void each(bool withChildren, F call);
    std::vector<Particle> particles_;
    float time_ = 0, owed_ = 0; // owed: parts of a particle not yet born
    bool isRunning_ = false, isPaused_ = false, isBearing_ = false, hasBurst_ = false;
};
}
