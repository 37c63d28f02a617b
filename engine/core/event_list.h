#pragma once
// Callbacks that run in the order in which they were added. A callback may add, remove and run others, also itself;
// what one throws is logged, and the others go on.
#include "engine/core/object.h"

namespace engine {
class EventList {
public:
    int32_t add(std::function<void()> call, bool isOnce = false); // gives a number for remove()
    // An operation of a component, by name. Adding one that is there already changes nothing; one whose component is
    // destroyed is dropped.
    void add(Component* target, std::string operation, bool isOnce = false);
    void set(std::function<void()> call); // instead of all others
    void set(Component* target, std::string operation);
    bool remove(int32_t number);
    bool remove(const Component* target, std::string_view operation);
    void clear() { calls_.clear(); }
    size_t size() const;
    bool isEmpty() const { return !size(); }
    void run();

private:
    struct Call {
        int32_t number;
        std::function<void()> function;
        PtrBase target;
        std::string operation;
        bool isOnce;
        bool isAlive() const { return function || target; }
    };
    std::vector<Call> calls_;
    int32_t last_ = 0;
};
}
