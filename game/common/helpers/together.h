#pragma once
// Equal gifts as one, with their number, so that eight of a kind are told once:
//
//     together(presents, &UserPresentBoxEntity::giftType)  // by this and their objectId
#include "engine/core/record.h"
#include <algorithm>
#include <cstdint>
#include <vector>

namespace game {
template<class T, class Rows>
std::vector<engine::Ref<T>> together(const Rows& rows, int32_t T::* type) { // in the order of their first
    std::vector<engine::Ref<T>> sums;
    for (const engine::Ref<T>& row : rows) {
        auto sum = std::ranges::find_if(sums, [&](auto& known) {
            return (*known).*type == (*row).*type && known->objectId == row->objectId &&
                   int64_t(known->num) + row->num <= INT32_MAX;
        });
        if (sum == sums.end())
            sums.push_back(engine::make<T>(*row));
        else
            (*sum)->num += row->num;
    }
    return sums;
}
}
