#pragma once
// Products that are paid with money.
#include "server/call.h"

namespace server {
struct Delivery {
    int64_t freeStones = 0, chargeStones = 0;
};
Delivery deliverProduct(Call& call, const Row& product); // more stones while the first purchase of its kind is open
}
