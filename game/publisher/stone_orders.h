#pragma once
// The player's orders of stones for real money, until the game server has delivered them.
//
// An order is on disk before the publisher is asked to take the payment. Whatever comes later, however late or often,
// also after the game was killed or another player has signed in, is held against that record: its player, its product
// and its price count. The server is asked by the purchase that waits for it, and after every sign-in of its player. An
// order ends once, with the server's "ok". When nobody has paid for it, it rests, and a payment that comes after all
// wakes it. Receipts of a device's own store are handed in again at the same moment.
#include "game/common/per_player.h"
#include "game/masterdata/json_manager.h"

namespace game {
struct StoneOrder : Record {
    std::string order, payment; // the game's number, and the publisher's; empty while no payment is known
    int64_t userId = 0;         // 0: of whoever signs in; nobody knows
    int32_t productId = 0, price = 0;
    int64_t time = 0; // of the order
    bool isPaid = false, isCancelled = false;
    bool isResting = false; // nobody has paid, and the server is asked no more
    REFLECTED(StoneOrder)
};

class StoneOrders {
public:
    static bool place(const Ref<StoneOrder>& order); // false: it isn't on disk, and must not be paid for
    static void paid(const std::string& order, const std::string& payment);
    static void cancelled(const std::string& order);             // unless it turns out to be paid after all
    static void report(const std::string& order);                // asks the server; the purchase manager hears the end
    static void reportAll();                                     // the player has just signed in
    static List<Ref<StoneOrder>> open();                         // of which the server is still asked
    static inline bool& SendReceiptErrorFlag = perPlayer(false); // developers: the next report gets lost

private:
    static void send(const StoneOrder& order);
    static void answered(const std::string& order, const std::string& result, bool wasPaid);
};
}
