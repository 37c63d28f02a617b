/*
 * Keeps ready-made copies of templates and lends them out, so that a battle need not create and
 * destroy them over and over. Precaching merely registers a template; the copies are made by
 * HasCached(), which has to be polled until it returns true. Spawn() takes an idle copy from the
 * template's cache or makes a loose one, and Despawn() tells the two apart by managedObjects:
 * cached copies are hidden and hung below the pool, loose ones are destroyed. The component itself
 * resolves paths to templates and passes everything else to SpawnerImpl.
 */
#include "game/assets/spawner.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/resources.h"
#include "game/common/format_text.h"
#include <algorithm>

namespace game {
FIELDS(Spawner)

static constexpr int32_t CacheCountPerFrame = 32; // copies, before a poll leaves the rest to the next one
// The least time between two sweeps of destroyedUnmanagedObjects.
static constexpr double GCInterval = 59;          // seconds of real time

class Spawner::SpawnerImpl {
public:
    explicit SpawnerImpl(Spawner& pool) : pool(pool) {}
    void Precache(GameObject* seed, int32_t cacheSize, Policy overflowPolicy);
    bool HasCached();
    bool ContainCache(const GameObject* seed) const { return cacheOf(seed) != nullptr; }
    GameObject* Spawn(GameObject* seed, const Vec3* position, const Rotation* rotation);
    void Despawn(GameObject* object, bool sendsDespawn);

private:
    struct ObjectCache { // of one template
        Ptr<GameObject> seed;
        int32_t cacheSize;
        Policy overflowPolicy;
        // Means that its turn came, not that copies exist: it is also set when the template was
        // gone or the size is 0.
        bool isInitialized = false;
        std::vector<Ptr<GameObject>> objects;
        size_t cacheIndex = 0; // where the search for an idle one begins
        Vec3 defaultLocalPosition{}, defaultLocalScale{};
        Rotation defaultLocalRotation{};
    };
    // An address alone may come back with another object, so each entry knows whom it means.
    struct Pooled {
        // Becomes empty when the object is destroyed, which is how pooled() notices an entry left
        // over from an earlier object at the same address.
        Ptr<GameObject> object;
        bool isHandedOut;
    };

    ObjectCache* cacheOf(const GameObject* seed) const;
    void initialize(ObjectCache& cache);
    GameObject* addPooled(ObjectCache& cache);
    GameObject* GetNextObjectInCache(ObjectCache& cache);
    GameObject* createClone(GameObject& seed);
    Pooled* pooled(GameObject* object);
    bool isAlive(GameObject* object);
    void DeactivateCachedObject(GameObject& object);
    void DestroyUnmanagedObject(GameObject& object);

    Spawner& pool; // idle things hang below it
    std::vector<std::unique_ptr<ObjectCache>> caches;
    std::unordered_map<GameObject*, Pooled> managedObjects;
    // Lets a second Despawn() in the same frame be recognised while the object can still be
    // reached. Once the pointer is empty, the entry no longer counts.
    std::unordered_map<GameObject*, Ptr<GameObject>> destroyedUnmanagedObjects; // that the frame's end will take
    std::unordered_map<GameObject*, int32_t> serialNumbers;
    double lastGCAt = 0;
};

// ---- the component
Spawner::Spawner() : spawnerImpl(std::make_unique<SpawnerImpl>(*this)) {}
// Defined here because the header knows SpawnerImpl by name only, and unique_ptr needs the whole
// class to delete it.
Spawner::~Spawner() = default;

void Spawner::Precache(GameObject* seed, int32_t cacheSize, Policy overflowPolicy) {
    spawnerImpl->Precache(seed, cacheSize, overflowPolicy);
}
void Spawner::Precache(const std::string& path, int32_t cacheSize, Policy overflowPolicy) {
    // A path that was requested before is not queued again, so its first size and policy stay.
    if (resourcePrecacher.Precache(path)) requestsByPath.push_back({path, cacheSize, overflowPolicy});
}
bool Spawner::HasCached() {
    // The list is taken out before the loop, so each request is handled once, and one that arrives
    // during the loop goes into a fresh list for the next poll.
    for (auto& request : std::exchange(requestsByPath, {})) {
        spawnerImpl->Precache(seedOf(request.path), request.cacheSize, request.overflowPolicy);
    }
    return spawnerImpl->HasCached();
}
bool Spawner::ContainCache(const GameObject* seed) const { return spawnerImpl->ContainCache(seed); }
GameObject* Spawner::seedOf(const std::string& path) const {
    auto seed = resourcePrecacher.find(path);
    // Falls back to loading for paths that were not precached, and for those whose stored pointer
    // is empty.
    return seed ? seed : Resources::object(path);
}

bool Spawner::ResourcePrecacher::Precache(const std::string& path) {
    // The test comes first so that a known path does not load its template again. A path that
    // yielded nothing is remembered too and counts as known.
    return !elements.contains(path) && elements.emplace(path, Resources::object(path)).second;
}
GameObject* Spawner::ResourcePrecacher::find(const std::string& path) const {
    auto known = elements.find(path);
    return known == elements.end() ? nullptr : known->second.get();
}
std::vector<std::string> Spawner::ResourcePrecacher::Paths() const {
    std::vector<std::string> paths;
    for (auto& element : elements) paths.push_back(element.first);
    return paths;
}

GameObject* Spawner::Spawn(GameObject* seed) { return spawnerImpl->Spawn(seed, nullptr, nullptr); }
GameObject* Spawner::Spawn(GameObject* seed, Vec3 position, Rotation rotation) {
    return spawnerImpl->Spawn(seed, &position, &rotation);
}
GameObject* Spawner::Spawn(const std::string& path) { return Spawn(seedOf(path)); }
GameObject* Spawner::Spawn(const std::string& path, Vec3 position, Rotation rotation) {
    return Spawn(seedOf(path), position, rotation);
}
void Spawner::Despawn(GameObject* object, bool sendsDespawn) { spawnerImpl->Despawn(object, sendsDespawn); }
void Spawner::giveBack(GameObject* object) {
    if (!object) return;
    if (auto spawner = Instance())
        spawner->Despawn(object, true);
    else
        destroy(object);
}

// ---- making copies ahead of time
void Spawner::SpawnerImpl::Precache(GameObject* seed, int32_t cacheSize, Policy overflowPolicy) {
    if (!seed || cacheOf(seed)) return;
    // The three values fill the first three fields of ObjectCache in the order of their
    // declaration, so a new field has to go behind them.
    caches.push_back(std::make_unique<ObjectCache>(seed, cacheSize, overflowPolicy));
}
Spawner::SpawnerImpl::ObjectCache* Spawner::SpawnerImpl::cacheOf(const GameObject* seed) const {
    // The test for a null seed keeps it from matching a cache whose own template is gone and so
    // reads as null as well.
    auto found = std::ranges::find_if(caches, [seed](auto& cache) { return seed && cache->seed.get() == seed; });
    return found == caches.end() ? nullptr : found->get();
}
// Fills whole caches until at least CacheCountPerFrame copies were made. With sizes 20, 20 and 5
// the first call makes 40 and returns false, the second makes 5 and returns true. One cache is not
// split, so a size of 100 is made in a single call, and reaching the limit with the last cache
// still takes one more call to get true.
bool Spawner::SpawnerImpl::HasCached() {
    int32_t made = 0;
    for (size_t i = 0; i < caches.size(); ++i) { // a copy that wakes may register more
        // The reference survives the growth of the vector, since the vector holds pointers and the
        // caches themselves do not move.
        auto& cache = *caches[i];
        if (cache.isInitialized) continue;
        initialize(cache);
        made += cache.cacheSize;
        if (made >= CacheCountPerFrame) return false;
    }
    return true;
}
void Spawner::SpawnerImpl::initialize(ObjectCache& cache) {
    // Set before copying, so that a copy that polls HasCached() as it wakes does not start this
    // cache again.
    cache.isInitialized = true;
    if (!cache.seed) return; // its template went before its turn came
    for (int32_t i = 0; i < cache.cacheSize; ++i) cache.objects.push_back(addPooled(cache));
    // With size 0 there is no first copy to read the pose from; each Spawn() of this template then
    // makes a loose copy.
    if (cache.objects.empty()) return;
    cache.defaultLocalPosition = cache.objects[0]->localPosition();
    cache.defaultLocalRotation = cache.objects[0]->localRotation();
    cache.defaultLocalScale = cache.objects[0]->localScale();
}
GameObject* Spawner::SpawnerImpl::addPooled(ObjectCache& cache) {
    auto clone = createClone(*cache.seed);
    // Must come before DeactivateCachedObject(), whose lookup would otherwise add an entry without
    // an object, and pooled() would take the copy for a loose one. It also overwrites what an
    // earlier object left at this address.
    managedObjects[clone] = {clone, false};
    DeactivateCachedObject(*clone);
    return clone;
}
GameObject* Spawner::SpawnerImpl::createClone(GameObject& seed) {
    auto& clone = copy(seed, &pool.gameObject().root()); // the scene's own, so that it ends with the scene
    // Cached and loose copies share one count for each template: "hit" gives "hit(1)", then
    // "hit(2)".
    clone.name(formatText("{0}({1})", seed.name(), ++serialNumbers[&seed]));
    return &clone;
}

// ---- handing out
GameObject* Spawner::SpawnerImpl::Spawn(GameObject* seed, const Vec3* position, const Rotation* rotation) {
    if (!seed) return nullptr;
    auto cache = cacheOf(seed);
    auto object = cache ? GetNextObjectInCache(*cache) : nullptr;
    if (object)
        managedObjects[object].isHandedOut = true;
    else
        object = createClone(*seed);
    // The pose is set while a cached copy is still hidden, so it appears in its place and
    // "OnSpawn" already finds it there.
    if (position) object->position(*position);
    if (rotation) object->rotation(*rotation);
    object->isActive(true);
    object->broadcast("OnSpawn");
    return object;
}
// Looks for an idle copy from cacheIndex on, once around at most. With three copies, index 1 and
// only copy 0 idle, it passes 1 and 2, takes 0 and leaves the index at 1. Null tells Spawn() to
// make a loose copy.
GameObject* Spawner::SpawnerImpl::GetNextObjectInCache(ObjectCache& cache) {
    auto count = cache.objects.size();
    if (count == 0) return nullptr;
    GameObject* object = nullptr;
    for (size_t examined = 0; examined < count; ++examined) {
        auto& slot = cache.objects[cache.cacheIndex];
        // The template is still there at this point, because Spawn() found the cache by it.
        if (!slot) slot = addPooled(cache); // somebody destroyed it
        object = slot;
        if (!pooled(object)->isHandedOut) break;
        cache.cacheIndex = (cache.cacheIndex + 1) % count;
    }
    // All are in use, and the index is back where it began. Starting at 1 of three, the last one
    // examined is copy 0; Recycle takes that one and moves the index to 2, so the next call takes
    // copy 1, and so on in turn. The old holder gets no word beyond the "OnDespawn" that the
    // copy's components hear.
    if (pooled(object)->isHandedOut) {
        if (cache.overflowPolicy == Policy::Instantiate) return nullptr;
        Despawn(object, true);
    }
    cache.cacheIndex = (cache.cacheIndex + 1) % count;
    // The parent comes first, since the local values that follow are relative to it. They undo
    // whatever the last user did to the pose.
    object->parent(&pool.gameObject().root());
    object->localPosition(cache.defaultLocalPosition);
    object->localRotation(cache.defaultLocalRotation);
    object->localScale(cache.defaultLocalScale);
    return object;
}

// ---- taking back
Spawner::SpawnerImpl::Pooled* Spawner::SpawnerImpl::pooled(GameObject* object) {
    auto known = managedObjects.find(object);
    return known != managedObjects.end() && known->second.object ? &known->second : nullptr;
}
// True for what may still be given back: a cached copy while it is handed out, a loose object
// until it was destroyed here. Objects that the pool has not seen count as alive, so they can be
// despawned too.
bool Spawner::SpawnerImpl::isAlive(GameObject* object) {
    if (!object) return false;
    if (auto own = pooled(object)) return own->isHandedOut;
    auto destroyed = destroyedUnmanagedObjects.find(object);
    return destroyed == destroyedUnmanagedObjects.end() || !destroyed->second;
}
void Spawner::SpawnerImpl::Despawn(GameObject* object, bool sendsDespawn) {
    if (!isAlive(object)) return;
    if (sendsDespawn) object->broadcast("OnDespawn");
    if (!isAlive(object)) return; // who heard it gave it back
    // What callers attached below it goes back first, the deepest before the rest.
    std::vector<GameObject*> tree{object};
    // Collects parents before their children, so walking backwards meets the deepest first:
    // children a and b with c below a give object, a, b, c, handled as c, b, a. The list is
    // complete before anything moves, because giving back a copy changes the children of its
    // parent.
    for (size_t i = 0; i < tree.size(); ++i) {
        auto& below = tree[i]->children();
        tree.insert(tree.end(), below.begin(), below.end());
    }
    for (size_t i = tree.size() - 1; i > 0; --i) {
        // Cached copies must leave the tree before a loose object at its top is destroyed, or they
        // would go with it. Loose things below stay attached and share the fate of what they hang
        // on.
        if (pooled(tree[i])) DeactivateCachedObject(*tree[i]);
    }
    if (pooled(object))
        DeactivateCachedObject(*object);
    else
        DestroyUnmanagedObject(*object);
}
void Spawner::SpawnerImpl::DeactivateCachedObject(GameObject& object) {
    object.isActive(false);
    for (auto player : object.allBelow<ClipPlayer>()) player->stop(); // one that was nearly over begins anew next time
    managedObjects[&object].isHandedOut = false;
    object.parent(&pool.gameObject());
}
// Notes the object so that isAlive() refuses it until the frame's end. Entries that have become
// empty are swept out on occasion: with the last sweep at 0, a call at second 60 sweeps, one at
// 100 does not, one at 120 does. Until then they take up nothing but memory.
void Spawner::SpawnerImpl::DestroyUnmanagedObject(GameObject& object) {
    destroy(&object);
    destroyedUnmanagedObjects[&object] = &object;
    auto now = world().clock.realTime;
    if (now - lastGCAt <= GCInterval) return;
    lastGCAt = now;
    std::erase_if(destroyedUnmanagedObjects, [](auto& entry) { return !entry.second; });
}
}
