#pragma once
// What the player has paid for and the game server hasn't answered yet.
//
// An order is on disk before anything else happens to it. It is reported by the purchase that waits for it and after
// every sign-in of its player, and forgotten only with the server's answer; so a lost report, a killed game or another
// account cost nobody anything. Receipts of a device's own store are handed in again at the same moment.
#include "engine/core/value.h"
#include "game/common/per_player.h"

namespace game {
struct PaidOrder {
    std::string order, payment; // the game's number, and the publisher's
    int64_t userId = 0;
    int32_t productId = 0; // 0: not known
};

class PaidOrders {
public:
    static void keep(const PaidOrder& order);
    static void report(const PaidOrder& order); // the purchase manager hears the end
    static void reportAll();                    // the player has just signed in
    static std::vector<PaidOrder> all();
    static inline bool& SendReceiptErrorFlag = perPlayer(false); // developers: the next report gets lost

private:
    friend class PaidOrderReport;
    static void answered(const PaidOrder& order, bool isPaid);
    static bool store(const std::vector<PaidOrder>& orders);
};
}
