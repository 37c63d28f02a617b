/*
 * Keeps callbacks in the order of adding, as functions or as operation names on a component, and
 * runs them from a copy. Numbers rise from 1, so 0 can tell that nothing was added. Whoever adds a
 * function keeps its number for remove(); operations are found by component and name.
 */
#include "engine/core/event_list.h"
#include "engine/core/world.h"
#include <algorithm>

namespace engine {
int32_t EventList::add(std::function<void()> call, bool isOnce) {
    if (!call) return 0;
    calls_.push_back({++last_, std::move(call), {}, {}, isOnce});
    return last_;
}
void EventList::add(Component* target, std::string operation, bool isOnce) {
    if (!target) return;
    for (auto& call : calls_) {
        if (call.target.object() == target && call.operation == operation) return;
    }
    calls_.push_back({++last_, {}, PtrBase(target), std::move(operation), isOnce});
}
void EventList::set(std::function<void()> call) {
    clear();
    add(std::move(call));
}
void EventList::set(Component* target, std::string operation) {
    clear();
    add(target, std::move(operation));
}
bool EventList::remove(int32_t number) {
    return std::erase_if(calls_, [=](auto& call) { return call.number == number; });
}
bool EventList::remove(const Component* target, std::string_view operation) {
    return target && std::erase_if(calls_, [=](auto& call) {
               return call.target.object() == target && call.operation == operation;
           });
}
size_t EventList::size() const { return size_t(std::ranges::count_if(calls_, &Call::isAlive)); }

void EventList::run() {
    if (calls_.empty()) return;
    // A callback removed during the run is still called, for the copy holds it.
    auto now = calls_; // the list may be changed, or destroyed, on the way
    // Before the calls, so that a callback that runs the list again does not meet the ones meant
    // for once.
    std::erase_if(calls_, [](auto& call) { return call.isOnce || !call.isAlive(); });
    for (auto& call : now) {
        // Asked anew at each step: a component destroyed by an earlier callback is passed over.
        auto target = static_cast<Component*>(call.target.object());
        try {
            if (call.function)
                call.function();
            else if (target)
                target->call(call.operation);
        } catch (...) {
            world().report(target, call.operation.empty() ? "a callback" : call.operation, std::current_exception());
        }
    }
}
}
