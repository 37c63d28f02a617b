/*
 * Drives the frame and the life of components and objects. A component waits in toStart_, gets its
 * start() in starts(), passes through added_ into the sorted running_, and is then called by each
 * pass() that its frame_ bits name. destroy() merely marks and queues; release() ends, unlinks and
 * deletes, as the last step of a frame or at once for destroyNow() and clear(). Exceptions from
 * callbacks are caught one by one and logged, so one failure does not stop the rest.
 */
#include "engine/core/world.h"
#include "engine/core/asked.h"
#include "engine/core/asset.h"
#include "engine/core/log.h"
#include <algorithm>

namespace engine {
World& world() {
    static World w;
    return w;
}
void destroy(Object* o) {
    if (o) world().destroy(*o);
}
void destroyNow(Object* o) {
    if (o) world().destroyNow(*o);
}

void World::report(const Object* at, std::string_view what, std::exception_ptr failure) {
    auto c = dynamic_cast<const Component*>(at);
    std::string line = c ? c->gameObject().path() + ": " + c->classType().name + "." : std::string();
    line += std::string(what) + ": ";
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& e) {
        line += e.what();
    } catch (...) {
        line += "failure of an unknown kind";
    }
    log::error(line);
}
void World::guarded(Component& c, void (Component::*callback)(), const char* name) {
    try {
        (c.*callback)();
    } catch (...) {
        report(&c, name, std::current_exception());
    }
}
void World::tellAll(const std::function<void(Component&)>& call, const char* name) {
    // Goes over a copy, as a callback may add or remove roots. Unlike pass() it asks for woken_
    // and not for live_.
    for (auto root : std::vector(roots_)) {
        for (auto c : root->allBelow<Component>()) {
            if (!c->woken_ || c->ended_) continue;
            try {
                call(*c);
            } catch (...) {
                report(c, name, std::current_exception());
            }
        }
    }
}

GameObject& World::addRoot(GameObject* root) {
    root->inWorld_ = true;
    roots_.push_back(root);
    ++GameObject::treeVersion_;
    // Comes last, so that whatever it sets off already finds the root in roots_.
    root->refresh();
    return *root;
}
GameObject* World::findObject(std::string_view path) const {
    if (path.starts_with('/')) path.remove_prefix(1);
    if (path.empty()) return nullptr;
    auto slash = path.find('/');
    for (auto root : roots_) {
        // "/BattleScene/Actors/Actor1" has lost its first slash here: the root BattleScene is
        // asked for the child "Actors/Actor1", other roots for the whole rest. Without a slash,
        // find() looks for the bare name. The first root with a match wins.
        bool isRoot = root->name() == path.substr(0, slash);
        auto found = slash == path.npos ? root->find(path) : root->child(isRoot ? path.substr(slash + 1) : path);
        if (found) return asked("object", path, found);
    }
    return asked<GameObject*>("object", path, nullptr);
}
void World::post(std::function<void()> result) {
    std::lock_guard lock(postLock_);
    posted_.push_back(std::move(result));
}

// ---- the frame
void World::frame(double realSeconds) {
    clock.advance(isStepped && clock.isHeld() ? 0 : realSeconds);
    results();
    guarded(input, "input");
    starts();
    pass(Component::Update, &Component::update, "update");
    jobs.goOn(Wait::Frames);
    delayedCalls();
    pass(Component::Animate, &Component::animate, "animate");
    pass(Component::LateUpdate, &Component::lateUpdate, "lateUpdate");
    guarded(draw, "draw");
    jobs.goOn(Wait::EndOfFrame);
    release();
}
void World::guarded(const std::function<void()>& step, const char* name) {
    try {
        step();
    } catch (...) {
        report(nullptr, name, std::current_exception());
    }
}
void World::results() {
    std::vector<std::function<void()>> arrived;
    {
        std::lock_guard lock(postLock_);
        // Takes the results out under the lock but runs them without it, so a result may itself
        // call post(); what it posts waits for the next frame.
        arrived.swap(posted_);
    }
    for (auto& result : arrived) guarded(result, "a result");
}
// Components without frame callbacks stay out, and listed_ prevents a second entry. The way leads
// through added_, so that running_ does not grow in the middle of a pass.
void World::list(Component& c) {
    if (!c.frame_ || c.listed_) return;
    c.listed_ = true;
    added_.push_back(&c);
}
void World::starts() {
    for (size_t i = 0; i < toStart_.size(); ++i) { // grows while it runs
        auto& c = *toStart_[i];
        if (!c.live_ || c.started_) continue;
        // Set before the call, so a start() that throws is not tried again.
        c.started_ = true;
        list(c);
        guarded(c, &Component::start, "start");
    }
    toStart_.clear();
    std::erase_if(running_, [](auto c) {
        if (c->live_) return false;
        // Lets list() take the component once more if it comes back to life.
        c->listed_ = false;
        return true;
    });
    if (added_.empty() && !unsorted_) return;
    running_.insert(running_.end(), added_.begin(), added_.end());
    added_.clear();
    unsorted_ = false;
    // Compares depth first, then serial: (1, 9) runs before (2, 3).
    std::ranges::sort(running_, {}, [](auto c) { return std::pair(c->object_->depth_, c->serial_); });
}
void World::pass(Component::Frame which, void (Component::*callback)(), const char* name) {
    for (size_t i = 0; i < running_.size(); ++i) {
        if (auto& c = *running_[i]; c.frame_ & which && c.live_) guarded(c, callback, name);
    }
}
void World::delayedCalls() {
    for (size_t i = 0, n = later_.size(); i < std::min(n, later_.size()); ++i) { // calls may add and remove some
        auto& later = *later_[i];
        // A call asked for in this frame waits for a later one, even with no delay.
        if (later.cancelled || later.since == clock.frame || !clock.isDue(later.due)) continue;
        if (later.interval < 0)
            later.cancelled = true;
        else
            later.due += later.interval;
        // Copied, and the entry brought up to date above, before the call: the operation may
        // destroy its component at once, and release() would then free `later`. The next time
        // counts from the last due time, not from now: due 2.0 with interval 0.5, run at 2.1,
        // gives 2.5.
        Ptr<Component> component = later.component;
        auto operation = later.operation;
        try {
            if (!component->call(operation)) log::error(component->gameObject().path() + ": no operation " + operation);
        } catch (...) {
            report(component, operation, std::current_exception());
        }
    }
    std::erase_if(later_, [](auto& later) { return later->cancelled; });
}

// ---- destruction
void World::destroy(Object& o) {
    auto object = dynamic_cast<GameObject*>(&o);
    auto asset = dynamic_cast<Asset*>(&o);
    // What is neither GameObject nor Asset must be a Component, as this cast is unchecked. The
    // flag keeps an object from being queued twice.
    bool& doomed = object ? object->doomed_ : asset ? asset->doomed_ : static_cast<Component&>(o).doomed_;
    if (doomed) return;
    doomed = true;
    doomed_.push_back(&o);
}
void World::destroyNow(Object& o) {
    // Sets the other doomed objects aside, so that release() deals with this one and with what its
    // callbacks doom; they go back into the queue afterwards.
    auto others = std::exchange(doomed_, {});
    destroy(o);
    if (doomed_.empty()) doomed_.push_back(&o); // it was doomed already
    std::erase(others, &o);
    release();
    doomed_ = std::move(others);
}
void World::release() {
    while (!doomed_.empty()) {
        auto batch = std::exchange(doomed_, {});
        for (int32_t twice = 0; twice < 2; ++twice) { // a callback may have moved something in
            for (auto o : batch) {
                if (auto object = dynamic_cast<GameObject*>(o)) {
                    object->end();
                    continue;
                }
                if (dynamic_cast<Asset*>(o)) continue;
                auto& c = static_cast<Component&>(*o);
                c.enabled_ = false;
                c.refresh();
                // ended_ lets destroyed() run once despite the two rounds, and for woken
                // components alone.
                if (!std::exchange(c.ended_, true) && c.woken_) guarded(c, &Component::destroyed, "destroyed");
            }
        }
        // The work lists drop their pointers while the components can still be read, before the
        // deletes below.
        auto gone = [](auto c) { return c->ended_; };
        std::erase_if(toStart_, gone);
        std::erase_if(running_, gone);
        std::erase_if(added_, gone);
        std::erase_if(later_, [](auto& later) { return later->component->ended_; });
        jobs.stop([](auto& job) { return static_cast<Component*>(job.owner)->ended_; });
        // Unlinks the whole batch before deleting any of it: parent and child may both be in it,
        // and unlinking the child reads the parent.
        for (auto o : batch) {
            if (auto object = dynamic_cast<GameObject*>(o))
                std::erase(object->parent_ ? object->parent_->children_ : roots_, object);
            else if (!dynamic_cast<Asset*>(o))
                std::erase(static_cast<Component*>(o)->object_->components_, o);
        }
        ++GameObject::treeVersion_;
        // Walks up from each newly doomed object to one that is ending. If there is one, the entry
        // must leave the queue, or the next round would touch a deleted object.
        std::erase_if(doomed_, [](Object* o) { // what callbacks destroyed below the batch goes with it
            if (dynamic_cast<Asset*>(o)) return false;
            auto above = dynamic_cast<GameObject*>(o);
            if (!above) above = &static_cast<Component*>(o)->gameObject();
            while (above && !above->ending_) above = above->parent_;
            return above != nullptr;
        });
        for (auto o : batch) delete o;
        std::erase_if(seeds_, [](auto& seed) { return !seed.first; });
    }
}
void World::clear() {
    // destroy() only marks, so roots_ does not change under this loop.
    for (auto o : roots_) destroy(*o);
    release();
    jobs.goOn(Wait::EndOfFrame); // those that ended let go of what they waited for, while all else still stands
}
}
