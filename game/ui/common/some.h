/*
 * Keeps its own vector of whatever it is given, through constructors that convert implicitly, so a
 * callee loops over one value or many alike.
 */
#pragma once
// One thing or several, for operations that take either: f(place), f({place1, place2}), f(list).
#include "engine/core/list.h"

namespace game {
template<class T> class Some {
public:
    Some() = default;
    Some(T one) : items_{std::move(one)} {}
    Some(std::initializer_list<T> items) : items_(items) {}
    Some(std::vector<T> items) : items_(std::move(items)) {}
    Some(const engine::List<T>& items) {
        // A null list counts as empty.
        if (items) items_ = items.items();
    }
    bool isEmpty() const { return items_.empty(); }
    size_t size() const { return items_.size(); }
    // Throws std::out_of_range past the end.
    const T& operator[](size_t i) const { return items_.at(i); }
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

private:
    std::vector<T> items_;
};
}
