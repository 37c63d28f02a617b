#pragma once
// Lists and dictionaries as the game's data uses them: a wrong index or key is a failure that reaches the caller.
#include "engine/core/record.h"
#include <initializer_list>
#include <unordered_map>
#include <vector>

namespace engine {
// A list that can be absent, which is not the same as empty. Copies share their elements: a row hands out its own
// list, and who changes it changes the row's. copy() gives an independent one. Only what empty() gives is different: it
// takes no memory and becomes a list of its own with the first element.
template<class T> class List {
    struct Body {
        int32_t holders = 1;
        std::vector<T> items;
    };

public:
    using value_type = T;
    List() = default;
    List(std::initializer_list<T> items) : body_(new Body{1, items}) {}
    explicit List(std::vector<T> items) : body_(new Body{1, std::move(items)}) {}
    List(const List& o) : body_(o.body_) {
        if (body_) ++body_->holders;
    }
    List(List&& o) noexcept : body_(std::exchange(o.body_, nullptr)) {}
    ~List() {
        if (body_ && --body_->holders == 0) delete body_;
    }
    List& operator=(List o) noexcept {
        std::swap(body_, o.body_);
        return *this;
    }
    static List empty() {
        List list;
        list.body_ = &none_;
        ++none_.holders;
        return list;
    }
    static List sized(size_t n, const T& value = T()) { return List(std::vector<T>(n, value)); }

    explicit operator bool() const { return body_; } // false: absent
    bool isEmpty() const { return !body_ || body_->items.empty(); }
    size_t size() const { return content().size(); }
    typename std::vector<T>::reference operator[](size_t i) const {
        auto& all = content();
        if (i >= all.size()) throwMissing("list index");
        return all[i];
    }
    auto begin() const { return content().begin(); }
    auto end() const { return content().end(); }
    std::vector<T>& items() const { // throws when the list is absent
        content();
        return const_cast<List*>(this)->own();
    }
    std::vector<T>& own() { // an absent list becomes an empty one
        if (!body_ || body_ == &none_) *this = List(std::vector<T>());
        return body_->items;
    }
    void add(T item) { own().push_back(std::move(item)); }
    List copy() const { return body_ ? List(body_->items) : List(); }
    bool operator==(const List& o) const {
        return body_ == o.body_ || (body_ && o.body_ && body_->items == o.body_->items);
    }

private:
    std::vector<T>& content() const {
        if (!body_) throwMissing("list");
        return body_->items;
    }
    inline static Body none_{1 << 30, {}}; // for good, also when threads miscount its holders
    Body* body_ = nullptr;
};

// A dictionary that keeps the order in which keys came.
template<class K, class V> class Dict {
public:
    using value_type = std::pair<K, V>;
    Dict() = default;
    Dict(std::initializer_list<value_type> entries) {
        for (auto& [key, value] : entries) set(key, value);
    }

    size_t size() const { return entries_.size(); }
    bool isEmpty() const { return entries_.empty(); }
    bool contains(const K& key) const { return places_.contains(key); }
    const V* find(const K& key) const {
        auto place = places_.find(key);
        return place == places_.end() ? nullptr : &entries_[place->second].second;
    }
    V* find(const K& key) { return const_cast<V*>(std::as_const(*this).find(key)); }
    V& operator[](const K& key) { return const_cast<V&>(std::as_const(*this)[key]); } // never adds: see set()
    const V& operator[](const K& key) const {
        auto value = find(key);
        if (!value) throwMissing("dictionary key");
        return *value;
    }
    // The value of a key, which is added with a default when it is new.
    V& at(const K& key) {
        auto [place, isNew] = places_.try_emplace(key, entries_.size());
        if (isNew) entries_.emplace_back(key, V());
        return entries_[place->second].second;
    }
    void set(const K& key, V value) { at(key) = std::move(value); }
    bool add(const K& key, V value) { // false, and no change, when the key is there
        if (contains(key)) return false;
        set(key, std::move(value));
        return true;
    }
    bool remove(const K& key) {
        auto place = places_.find(key);
        if (place == places_.end()) return false;
        auto index = place->second;
        places_.erase(place);
        entries_.erase(entries_.begin() + index);
        for (size_t i = index; i < entries_.size(); ++i) places_[entries_[i].first] = i;
        return true;
    }
    void clear() {
        entries_.clear();
        places_.clear();
    }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }

private:
    std::vector<value_type> entries_;
    std::unordered_map<K, size_t> places_;
};

// Whole numbers divide like this wherever the divisor comes from data: by zero it is a failure, not a crash.
template<class N> N divide(N a, N b) {
    if (b == 0) throw std::domain_error("division by zero");
    if (b == N(-1)) return N(0) - a; // the smallest number wraps
    return N(a / b);
}
}
