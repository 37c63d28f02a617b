/*
 * Holds the registry of classes and the tree of game objects with their components. Classes enter
 * by name, and fields and operations are looked up from a class up through its parents. Changes to
 * an object's place in the tree or its state go through refresh(), which works out whether it is
 * shown and passes that down to components and children; from there components wake, go live and
 * stop. Callbacks may change the tree at any step, so the walks test their state again as they go.
 * Deleting an object deletes its children and components.
 */
#include "engine/core/asked.h"
#include "engine/core/log.h"
#include "engine/core/type_list.h"
#include "engine/core/world.h"
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <glm/gtc/matrix_transform.hpp>
#include <stdexcept>
#include <unordered_map>

namespace engine {
// ---- classes by name
static auto& types() {
    // Made at the first call, so that classes can enter while the statics of other files are still
    // being set up. The keys are views of the type names, which must stay as long as the process.
    static std::unordered_map<std::string_view, Type*> known;
    return known;
}
const Type* findType(std::string_view name) {
    auto found = types().find(name);
    return found == types().end() ? nullptr : found->second;
}
std::vector<const Type*> typesBelow(const Type& base) {
    std::vector<const Type*> found;
    for (auto& [name, type] : types()) {
        if (type != &base && type->is(base)) found.push_back(type);
    }
    // The map has no order of its own; sorting by name gives the same list each time.
    std::ranges::sort(found, {}, [](auto type) { return std::string_view(type->name); });
    return found;
}
[[noreturn]] static void badClass(const Type& type, const char* why) {
    std::fprintf(stderr, "%s: %s\n", type.name, why);
    std::abort();
}
bool enterType(Type& type, const void* asObject, const void* asClass) {
    // Both pointers are one object, seen as its engine base and as its class. They are equal only
    // when the base lies at offset zero.
    if (asObject != asClass) badClass(type, "its engine base must come first");
    // A second entry under the same name would leave one class that findType() could not reach.
    if (!types().emplace(type.name, &type).second) badClass(type, "two classes have this name");
    return true;
}
const Field* Type::field(std::string_view wanted) const {
    // The class itself comes before its parents, so its own field hides an inherited one of the
    // same name.
    for (auto type = this; type; type = type->parent) {
        for (size_t i = 0; i < type->fieldCount; ++i) {
            if (type->fields[i].name == wanted) return type->fields + i;
        }
    }
    return nullptr;
}
bool Type::has(std::string_view wanted, size_t arguments) const {
    for (auto type = this; type; type = type->parent) {
        for (auto& operation : type->operations) {
            if (operation.name == wanted && operation.arguments == arguments) return true;
        }
    }
    return false;
}
// Tries every operation of that name, from the class upwards, until one accepts the arguments. One
// that does not fit leaves the search going: if a class takes two arguments and its parent one, a
// call with one reaches the parent's. Misfit means that the name exists but nothing took the
// arguments, Unknown that there is no such name.
Type::Answer Type::call(Object& o, std::string_view wanted, std::span<const Arg> arguments) const {
    Answer answer = Unknown;
    for (auto type = this; type; type = type->parent) {
        for (auto& operation : type->operations) {
            if (operation.name != wanted) continue;
            if (operation.arguments == arguments.size() && operation.call(o, operation.method, arguments)) return Done;
            answer = Misfit;
        }
    }
    return answer;
}

// ---- objects
constinit Type GameObject::type_{
    "GameObject", nullptr, nullptr, 0, [] { return static_cast<Object*>(new GameObject); }, 0, true, false};
// constinit has the types filled in before any code runs, so initialisers in other files may
// already use them.
constinit Type Component::type_{"Component", nullptr, nullptr, 0, creatorOf<Component>(), 0, true, false};
static const bool entered =
    enterType(GameObject::type_, nullptr, nullptr) && enterType(Component::type_, nullptr, nullptr);

// Children go first, then the components, the last attached before the earlier ones.
GameObject::~GameObject() {
    for (auto o : children_) delete o;
    for (auto c = components_.rbegin(); c != components_.rend(); ++c) delete *c;
}
std::string GameObject::path() const { return parent_ ? parent_->path() + "/" + name_ : name_; }
GameObject& GameObject::root() {
    auto o = this;
    while (o->parent_) o = o->parent_;
    return *o;
}
void GameObject::layerOfAll(int32_t number) {
    layer_ = number;
    for (auto o : children_) o->layerOfAll(number);
}
// depth_ is stored, not worked out on demand, so every move in the tree must renew it for all that
// hangs below.
void GameObject::sink(int32_t depth) {
    depth_ = depth;
    for (auto o : children_) o->sink(depth + 1);
}
// A window that closes may be flat: an axis without length counts as one of length 1, so that places stay numbers.
static Matrix inverseOf(Matrix m) {
    // An axis of length zero is replaced by the unit normal of the other two, without which there
    // is no inverse. If those two give no normal, because they are parallel or zero as well, the
    // plain axis serves. A scale of (0, 0, 0) thus ends as the three unit axes.
    for (int32_t i = 0; i < 3; ++i) {
        if (Vec3(m[i]) != Vec3()) continue;
        auto across = glm::cross(Vec3(m[(i + 1) % 3]), Vec3(m[(i + 2) % 3]));
        Vec3 axis{};
        axis[i] = 1;
        m[i] = Colour(across == Vec3() ? axis : glm::normalize(across), 0);
    }
    return glm::inverse(m);
}
static Vec3 scaleIn(const Matrix& m, Rotation r) { // with its signs: a mirrored object stays mirrored
    // Undoing the rotation leaves the scale on the diagonal. What lies beside it, the shear that
    // turned and unevenly scaled parents cause, is dropped.
    auto stretched = glm::transpose(glm::mat3_cast(r)) * glm::mat3(m);
    return {stretched[0][0], stretched[1][1], stretched[2][2]};
}
void GameObject::parent(GameObject* p, bool keepWorldPlace) {
    if (p == parent_) return;
    // Walks up from the new parent. Meeting this object there would close a ring, so it throws
    // before anything has changed.
    for (auto o = p; o; o = o->parent_) {
        if (o == this) throw std::logic_error(path() + ": cannot hang below itself");
    }
    // Place and turn come from the chain of parents, so they must be read while the old parent is
    // still set.
    auto place = worldMatrix();
    auto turn = rotation();
    if (parent_)
        std::erase(parent_->children_, this);
    else if (inWorld_)
        std::erase(world().roots_, this);
    parent_ = p;
    // True for roots only; an object below another is in the world by way of its parent.
    inWorld_ = !p;
    (p ? p->children_ : world().roots_).push_back(this);
    ++treeVersion_;
    if (keepWorldPlace) {
        // The world place seen from the new parent. When it is not kept, the local values stay and
        // the object moves along with its new parent.
        auto local = p ? inverseOf(p->worldMatrix()) * place : place;
        position_ = Vec3(local[3]);
        rotation_ = p ? glm::inverse(p->rotation()) * turn : turn;
        scale_ = scaleIn(local, rotation_);
    }
    sink(p ? p->depth_ + 1 : 0);
    world().unsorted_ = true;
    // Comes last because it runs callbacks, which should find place, depth and lists already in
    // order.
    refresh();
}
size_t GameObject::siblingIndex() const {
    if (!parent_ && !inWorld_) return 0;
    auto& all = parent_ ? parent_->children_ : world().roots_;
    return size_t(std::ranges::find(all, this) - all.begin());
}
void GameObject::siblingIndex(size_t index) {
    if (!parent_ && !inWorld_) return;
    auto& all = parent_ ? parent_->children_ : world().roots_;
    // Taken out first, so index counts places among the others. An index beyond the end puts it
    // last.
    std::erase(all, this);
    all.insert(all.begin() + ptrdiff_t(std::min(index, all.size())), this);
    ++treeVersion_;
}
GameObject& GameObject::addChild(std::string name) {
    auto o = new GameObject(std::move(name));
    o->layer_ = layer_;
    o->parent(this);
    return *o;
}
// Follows the path and makes what is missing: for "a/b" with only a there, it adds b below a and
// returns b.
GameObject& GameObject::childOrNew(std::string_view path) {
    auto slash = path.find('/');
    auto o = child(path.substr(0, slash));
    if (!o) o = &addChild(std::string(path.substr(0, slash)));
    return slash == path.npos ? *o : o->childOrNew(path.substr(slash + 1));
}

// ---- places
Matrix GameObject::localMatrix() const {
    auto m = glm::mat4_cast(rotation_);
    // Scaling the columns of the rotation means that scale acts first, then rotation, then
    // position.
    m[0] *= scale_.x;
    m[1] *= scale_.y;
    m[2] *= scale_.z;
    m[3] = Colour(position_, 1);
    return m;
}
// Multiplied anew along the whole chain at each call; nothing is stored, so the cost grows with
// the depth.
Matrix GameObject::worldMatrix() const { return parent_ ? parent_->worldMatrix() * localMatrix() : localMatrix(); }
Vec3 GameObject::toWorld(Vec3 local) const { return Vec3(worldMatrix() * Colour(local, 1)); }
Vec3 GameObject::toLocal(Vec3 inWorld) const { return Vec3(inverseOf(worldMatrix()) * Colour(inWorld, 1)); }
// Takes a place in the world and keeps the local one, which is why it goes through the parent.
void GameObject::position(Vec3 p) { position_ = parent_ ? parent_->toLocal(p) : p; }
Rotation GameObject::rotation() const { return parent_ ? parent_->rotation() * rotation_ : rotation_; }
void GameObject::rotation(Rotation r) { rotation_ = parent_ ? glm::inverse(parent_->rotation()) * r : r; }
Vec3 GameObject::lossyScale() const { return scaleIn(worldMatrix(), rotation()); }
// Turned about z first, then x, then y, so that flat objects read their own angle in z.
static Rotation fromAngles(Vec3 degrees) {
    auto a = glm::radians(degrees);
    return glm::angleAxis(a.y, Vec3(0, 1, 0)) * glm::angleAxis(a.x, Vec3(1, 0, 0)) * glm::angleAxis(a.z, Vec3(0, 0, 1));
}
static Vec3 toAngles(Rotation r) {
    auto m = glm::mat3_cast(r);
    // fromAngles() leaves minus the sine of x in this cell. Rounding can push it just past 1,
    // where asin gives no number.
    float sine = std::clamp(-m[2][1], -1.0f, 1.0f);
    Vec3 a{std::asin(sine), 0, 0};
    // Near 90 degrees the cosine of x is almost 0, and both arguments of each atan2 below vanish
    // with it. The limit lies at about 89.7 degrees.
    if (std::abs(sine) < 0.99999f) {
        a.y = std::atan2(m[2][0], m[2][2]);
        a.z = std::atan2(m[0][1], m[1][1]);
    } else { // looking straight up or down: all of the turn is in y
        a.y = std::atan2(-m[0][2], m[0][0]);
    }
    a = glm::degrees(a);
    for (int32_t i = 0; i < 3; ++i) {
        // -90 reads as 270.
        if (a[i] < 0) a[i] += 360;
    }
    return a;
}
Vec3 GameObject::localEulerAngles() const { return toAngles(rotation_); }
void GameObject::localEulerAngles(Vec3 degrees) { rotation_ = fromAngles(degrees); }
Vec3 GameObject::eulerAngles() const { return toAngles(rotation()); }
void GameObject::eulerAngles(Vec3 degrees) { rotation(fromAngles(degrees)); }

// ---- finding
void (*onAsked)(std::string_view kind, std::string_view name, bool isThere);

GameObject* GameObject::child(std::string_view path) const {
    auto slash = path.find('/');
    for (auto o : children_) {
        // Only the first child with a fitting name is followed: when a second one of that name has
        // the rest of the path, it is not found.
        if (o->name_ == path.substr(0, slash)) return slash == path.npos ? o : o->child(path.substr(slash + 1));
    }
    return nullptr;
}
// Searches this object first, then each child with all below it before the next child. Hidden
// objects are found, too.
GameObject* GameObject::find(std::string_view name) {
    if (name_ == name) return this;
    for (auto o : children_) {
        if (auto found = o->find(name)) return found;
    }
    return nullptr;
}
Component* GameObject::get(const Type& type) const {
    for (auto c : components_) {
        // A class derived from the wanted one fits as well, and the first attached wins.
        if (c->classType().is(type)) return c;
    }
    return nullptr;
}
Component& GameObject::attach(const Type& type) {
    if (!type.create) throwMissing(type.name);
    auto c = static_cast<Component*>(type.create());
    c->object_ = this;
    c->serial_ = ++world().serial_;
    c->frame_ = type.frame;
    // From here on the object owns it. Nothing wakes it here: that happens in a refresh().
    components_.push_back(c);
    ++treeVersion_;
    return *c;
}

// ---- life cycle
// Callbacks may turn the flag back or change the lists: each step asks anew, and a step that is done does nothing.
void GameObject::refresh() {
    // A root is shown by being in the world, any other object by its parent being shown.
    bool shown = active_ && !ending_ && (parent_ ? parent_->shown_ : inWorld_);
    if (shown == shown_) return;
    shown_ = shown;
    // Goes by index because a callback may attach components, and stops as soon as one has turned
    // the state back.
    for (size_t i = 0; i < components_.size() && shown_ == shown; ++i) components_[i]->refresh();
    // After the components have been disabled, their tasks end. hasJobs_ spares objects that never
    // started one the walk through all jobs.
    if (!shown && hasJobs_) {
        hasJobs_ = false;
        world().jobs.stop([this](auto& job) { return &static_cast<Component*>(job.owner)->gameObject() == this; });
    }
    if (children_.empty()) return;
    // A copy, since callbacks may move children; those that hang elsewhere by now are left to
    // their new parent.
    auto children = children_;
    for (auto o : children) {
        if (shown_ == shown && o->parent_ == this) o->refresh();
    }
}
void GameObject::end() {
    // Set before refresh(), which thereby hides the object, so components are disabled before they
    // hear that they are destroyed.
    ending_ = true;
    refresh();
    for (size_t i = 0; i < components_.size(); ++i) {
        auto c = components_[i];
        if (c->ended_) continue;
        // Set before the callback, so that a second end() from within passes this component over.
        c->ended_ = true;
        // One that never woke has nothing to undo and is not told.
        if (c->woken_) world().guarded(*c, &Component::destroyed, "destroyed");
    }
    auto children = children_;
    for (auto o : children) {
        if (o->parent_ == this) o->end();
    }
}
void Component::refresh() {
    // Waking happens once, the first time the object is shown, even when the component itself is
    // disabled.
    if (object_->shown_ && !woken_ && !ended_) {
        // A surplus one goes without ever waking, and so without the destroyed callback.
        if (isSurplus()) {
            enabled_ = false;
            ++GameObject::treeVersion_;
            return destroy(this);
        }
        woken_ = true;
        world().guarded(*this, &Component::wake, "wake");
    }
    // Worked out after wake(), which may have disabled the component or hidden the object.
    bool live = enabled_ && object_->shown_ && !ended_;
    if (live == live_) return;
    // Noted before the callbacks, so that a refresh() from within one finds nothing left to do.
    live_ = live;
    if (live) {
        // One that has not started yet waits in toStart_; one that was live before goes straight
        // back into the lists.
        if (started_)
            world().list(*this);
        else
            world().toStart_.push_back(this);
        world().guarded(*this, &Component::enable, "enable");
    } else {
        world().guarded(*this, &Component::disable, "disable");
    }
}

// ---- messages, delayed calls, tasks
bool GameObject::send(std::string_view operation, std::span<const Arg> arguments) {
    bool any = false;
    // |= does not stop at the first success: every component gets the message.
    for (size_t i = 0; i < components_.size(); ++i) any |= components_[i]->call(operation, arguments);
    return any;
}
void GameObject::broadcast(std::string_view operation, std::initializer_list<Arg> arguments) {
    send(operation, arguments);
    auto children = children_;
    for (auto o : children) {
        if (o->parent_ == this) o->broadcast(operation, arguments);
    }
}
bool Component::call(std::string_view operation, std::span<const Arg> arguments) {
    auto answer = classType().call(*this, operation, arguments);
    // Wrong arguments are logged as an error, an unknown name is not. For asked() the operation
    // counts as there in both the fitting and the misfitting case.
    if (answer == Type::Misfit) {
        log::error(object_->path() + ": " + classType().name + "." + std::string(operation) +
                   " does not take these arguments");
    }
    return asked("operation", operation, answer != Type::Unknown);
}
void Component::callLater(std::string operation, double delay, double interval) {
    auto& w = world();
    // Entries lie on the heap one by one, so their addresses hold while later_ grows.
    w.later_.push_back(std::make_unique<World::Later>(
        World::Later{this, std::move(operation), w.clock.time + delay, interval, w.clock.frame}));
}
void Component::cancelCalls(std::string_view operation) {
    for (auto& later : world().later_) {
        // Only marked, not erased, so the list keeps its shape for whoever is walking through it.
        // An empty name cancels every call of this component.
        if (later->component == this && (operation.empty() || later->operation == operation)) later->cancelled = true;
    }
}
bool Component::isCallPending(std::string_view operation) const {
    return std::ranges::any_of(world().later_, [&](auto& later) {
        return later->component == this && !later->cancelled && later->operation == operation;
    });
}
uint32_t Component::run(Task task, std::string name) {
    if (!object_->shown_) {
        // The task will not be handed to jobs, so its frame has to be freed here. The 0 tells the
        // caller that nothing runs.
        task.frame().destroy();
        log::warn(object_->path() + ": a hidden object starts no task " + name);
        return 0;
    }
    // Without this mark refresh() would not stop the task when the object is hidden.
    object_->hasJobs_ = true;
    return world().jobs.start(*this, task, std::move(name));
}
// Goes by number alone, whichever component owns the task; by name, below, only its own are
// stopped.
void Component::stop(uint32_t task) {
    world().jobs.stop([=](auto& job) { return job.id == task; });
}
void Component::stop(std::string_view name) {
    world().jobs.stop([=, this](auto& job) { return job.owner == this && job.name == name; });
}
// Where the innermost tasksCalledBy() collects its numbers; null while nobody collects.
static std::vector<uint32_t>* calledTasks = nullptr;
void startCalled(Object& component, Task task) {
    auto listeners = std::exchange(calledTasks, nullptr); // what the task itself calls is its own affair
    auto number = static_cast<Component&>(component).run(task);
    calledTasks = listeners;
    // A task that a hidden object refused has the number 0 and is not listed.
    if (listeners && number) listeners->push_back(number);
}
std::vector<uint32_t> tasksCalledBy(const std::function<void()>& call) {
    std::vector<uint32_t> tasks;
    // Calls may nest: the inner one collects for itself, and the outer list is put back on both
    // ways out, also when the call throws.
    auto outer = std::exchange(calledTasks, &tasks);
    try {
        call();
    } catch (...) {
        calledTasks = outer;
        throw;
    }
    calledTasks = outer;
    return tasks;
}

// ---- layers
static auto& layers() {
    // Default is there from the start and has number 0. Names are only ever appended, so a number
    // once given keeps its meaning.
    static std::vector<std::string> names{"Default"};
    return names;
}
bool isLayerFree(std::string_view name) {
    // A name that already has a layer counts as free even when all 32 are taken, since it needs no
    // new one.
    return layers().size() < 32 || std::ranges::find(layers(), name) != layers().end();
}
int32_t layerOf(std::string_view name) {
    auto found = std::ranges::find(layers(), name);
    // A known name gives its place; a new one is appended, so the first after Default gets 1.
    if (found != layers().end()) return int32_t(found - layers().begin());
    if (!isLayerFree(name)) throw std::length_error("no free layer for " + std::string(name));
    layers().emplace_back(name);
    return int32_t(layers().size() - 1);
}
std::string layerName(int32_t number) {
    // A number without a name is given as its digits.
    return number >= 0 && size_t(number) < layers().size() ? layers()[size_t(number)] : std::to_string(number);
}
}
