#pragma once
// Copies of short-lived things, made while a battle loads and used again and again: effects, damage numbers, marks.
//
//     spawner->Precache(damageNumber, 20);            // when the battle starts
//     if (spawner->HasCached()) …                     // once a frame, until it holds
//     auto number = spawner->Spawn(damageNumber);     // shown, at the template's own place
//     spawner->Despawn(number, true);                 // hidden again, and back here
//
// Whoever spawns a thing may move and re-parent it as it likes, and gives it back when it is done. Things that the pool
// cannot supply are copied on the spot and destroyed when they come back. All of them end with the pool's scene.
#include "game/common/base_mono_behaviour.h"
#include <memory>

namespace game {
enum class SpawnerOverflowPolicy : int32_t {
    Instantiate, // when all are in use, a fresh copy
    Recycle      // when all are in use, one of those
};

class Spawner : public SingletonMonoBehaviour<Spawner> {
public:
    static constexpr int32_t DefaultCacheSize = 0;
    using Policy = SpawnerOverflowPolicy;

    Spawner();
    ~Spawner() override;

    // The first size and policy of a template hold.
    void Precache(GameObject* seed, int32_t cacheSize = DefaultCacheSize, Policy overflowPolicy = Policy::Instantiate);
    void Precache(const std::string& path, int32_t cacheSize = DefaultCacheSize, // of a built-in template
                  Policy overflowPolicy = Policy::Instantiate);
    // Copies some more of what is still to be made; true when nothing is.
    bool HasCached();
    bool ContainCache(const GameObject* seed) const;

    // Each component of the thing and below it hears "OnSpawn". Nothing without a template.
    GameObject* Spawn(GameObject* seed);
    GameObject* Spawn(GameObject* seed, Vec3 position, Rotation rotation); // in the world
    GameObject* Spawn(const std::string& path);
    GameObject* Spawn(const std::string& path, Vec3 position, Rotation rotation);
    // With `sendsDespawn` they hear "OnDespawn" first. What came from here and hangs below it goes back as well.
    // Nothing happens to a thing that was given back before.
    void Despawn(GameObject* object, bool sendsDespawn);
    static void giveBack(GameObject* object); // wherever it came from: what nobody can take back is destroyed

    class ResourcePrecacher { // holds built-in templates, so that they stay loaded
    public:
        bool Precache(const std::string& path); // false for one it had before
        GameObject* find(const std::string& path) const;
        bool HasElements() const { return !elements.empty(); }
        std::vector<std::string> Paths() const;
        void UnloadAndClear() { elements.clear(); }

    private:
        std::unordered_map<std::string, Ptr<GameObject>> elements; // nothing under a path that is wrong
    };
    ResourcePrecacher resourcePrecacher;
    COMPONENT(Spawner)

private:
    class SpawnerImpl;
    struct RequestByPath {
        std::string path;
        int32_t cacheSize;
        Policy overflowPolicy;
    };
    GameObject* seedOf(const std::string& path) const;

    std::vector<RequestByPath> requestsByPath; // that no cache was made for yet
    std::unique_ptr<SpawnerImpl> spawnerImpl;
};
}
