#pragma once
// Weighted choice.
#include "engine/core/random.h"
#include <algorithm>
#include <cstdint>
#include <span>
#include <vector>

namespace game {
// Values with weights, in the order in which they were set. Each value owns a band of keys as wide as its weight; the
// first one owns the top band.
template<class T> class WeightRate {
public:
    void setWeight(int32_t weight, T value) {
        entries_.push_back({weight, std::move(value)});
        total_ += weight;
    }
    int32_t getTotalWeight() const { return total_; }
    int32_t getCount() const { return int32_t(entries_.size()); }
    bool checkWeight() const { return total_ > 0; }

    // The value that owns the key, drawn from 0 to the total less one; a default T when there is none.
    T getData(int32_t key) const {
        if (key < 0) return T();
        int32_t rest = total_;
        for (auto& entry : entries_) {
            rest -= entry.weight;
            if (key >= rest) return entry.value;
        }
        return T();
    }
    void removeWeight(const T& value) {
        std::erase_if(entries_, [&](auto& entry) { return entry.value == value; });
        addUp();
    }
    void SetAdjust() { // gives a value without weight a small chance
        for (auto& entry : entries_) ++entry.weight;
        addUp();
    }
    void ReverseWeight() { // the heaviest value gets the lightest weight, and so on
        std::ranges::stable_sort(entries_, std::ranges::greater(), &Entry::weight);
        for (size_t first = 0, last = entries_.size(); first + 1 < last; ++first)
            std::swap(entries_[first].weight, entries_[--last].weight);
    }

private:
    struct Entry {
        int32_t weight;
        T value;
    };
    void addUp() {
        total_ = 0;
        for (auto& entry : entries_) total_ += entry.weight;
    }
    std::vector<Entry> entries_;
    int32_t total_ = 0;
};

struct RandomUtility {
    // An index, each as likely as its share of all weights; `fallback` when there are none.
    static int32_t GetRandomRangeIndex(std::span<const int32_t> weights, int32_t fallback) {
        if (weights.empty()) return fallback;
        int32_t rest = 0;
        for (auto weight : weights) rest += weight;
        int32_t drawn = engine::randomRange(0, rest);
        for (size_t i = 0; i < weights.size(); ++i) {
            rest -= weights[i];
            if (rest <= drawn) return int32_t(i);
        }
        return 0;
    }
};
}
