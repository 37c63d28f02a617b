#pragma once
// Counts steps of the game for advertising. Purchases are not counted here.
#include "game/common/kinds/shop_kinds.h"
#include <string>

namespace game {
struct AdManager {
    static void TrackEvent(const std::string& name, const std::string& value); // "tutorial" or "story", "id_" + number
    static void DoEvent(AdstoreAction action);
    static void SetUserProfile(const std::string& key, const std::string& value);
    static void DoPurchaseEvent(int32_t) {}
    static void TrackPurchase(int32_t, double, const std::string&) {}
};
}
