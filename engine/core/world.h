#pragma once
// The frame loop and what it needs to know. One per process, on the main thread.
//
// Order in a frame: clocks; results from other threads; touches; start() of new components; update(), tasks and delayed
// calls that are due; tweens and state machines; clips and particles; lateUpdate(); drawing; tasks that wait for the
// end of the frame; destructions.
#include "engine/core/clock.h"
#include "engine/core/object.h"
#include <mutex>

namespace engine {
class World {
public:
    Clock clock;
    Jobs jobs;
    std::function<void()> input = [] {}; // reads the window's events and sends pointer messages
    std::function<void()> draw = [] {};

    bool isStepped = false; // a test moves the clock: while it is held, frames take no time
    void frame(double realSeconds);

    // Runs `result` on the main thread at the start of a later frame. The only operation that other threads may call.
    void post(std::function<void()> result);

    GameObject& addRoot(GameObject* root); // takes it over, wakes it
    const std::vector<GameObject*>& roots() const { return roots_; }
    template<class T> T* find() const { // the first such component in the loaded scenes, hidden ones too
        for (auto root : roots_) {
            if (auto found = root->getBelow<T>()) return found;
        }
        return nullptr;
    }
    // By its path, which may leave out the scene's root, "/BattleScene/Actors/Actor1" or "/Actors/Actor1", or the
    // first of a name; hidden ones too.
    GameObject* findObject(std::string_view path) const;
    void destroy(Object& o);
    void destroyNow(Object& o);
    void clear(); // destroys all roots at once

    void appPause(bool paused) {
        tellAll([=](Component& c) { c.appPause(paused); }, "appPause");
    }
    void appFocus(bool focused) {
        tellAll([=](Component& c) { c.appFocus(focused); }, "appFocus");
    }
    void appQuit() {
        tellAll([](Component& c) { c.appQuit(); }, "appQuit");
    }

    void keepSeed(GameObject& scene, GameObject* seed) { seeds_.emplace_back(&scene, seed); } // as long as the scene
    void report(const Object* at, std::string_view what, std::exception_ptr failure);

private:
    friend class GameObject;
    friend class Component;
    struct Later {
        Component* component;
        std::string operation;
        double due, interval;
        uint64_t since;
        bool cancelled = false;
    };
    void guarded(const std::function<void()>& step, const char* name);
    void guarded(Component& c, void (Component::*callback)(), const char* name);
    void tellAll(const std::function<void(Component&)>& call, const char* name);
    void list(Component& c);
    void results();
    void starts();
    void pass(Component::Frame which, void (Component::*callback)(), const char* name);
    void delayedCalls();
    void release();

    std::vector<GameObject*> roots_;
    std::vector<Component*> toStart_, running_, added_; // running_: parents first, then by age
    std::vector<std::unique_ptr<Later>> later_;
    std::vector<Object*> doomed_;
    std::vector<std::pair<Ptr<GameObject>, std::unique_ptr<GameObject>>> seeds_;
    std::mutex postLock_;
    std::vector<std::function<void()>> posted_;
    uint32_t serial_ = 0;
    bool unsorted_ = false;
};
World& world();
}
