#pragma once
// What a player can pay with. Whoever can't pay is refused; what is given stops at the most that a player may hold.
#include "server/call.h"

namespace server {
// The kinds of items and prices that are balances of the player and not things in the bag.
namespace item {
enum Type : int64_t {
    QP = 1,
    STONE = 2,
    AP_RECOVER = 3,
    AP_ADD = 4,
    MANA = 5,
    FRIEND_POINT = 13,
    EVENT_POINT = 14,
    QUEST_REWARD_QP = 16,
    CHARGE_STONE = 17,
    RP_ADD = 18,
    RARE_PRI = 22,
    ITEM_SELECT = 24,
    DICE = 26,
};
}

void payQp(Call& call, int64_t amount);
void payStone(Call& call, int64_t amount); // free ones first
void payChargeStone(Call& call, int64_t amount);
void payMana(Call& call, int64_t amount);
void payRarePri(Call& call, int64_t amount);
void payFriendPoint(Call& call, int64_t amount);
void payItem(Call& call, int64_t itemId, int64_t num); // also the items that stand for a balance
// A cost row of the master data: "itemIds" with "itemNums" beside them, and "qp" unless another price is told.
void payCost(Call& call, const Row& cost);
void payCost(Call& call, const Row& cost, int64_t qp);

void giveQp(Call& call, int64_t amount);
void giveMana(Call& call, int64_t amount);
void giveRarePri(Call& call, int64_t amount);
void giveStone(Call& call, int64_t freeOnes, int64_t chargedOnes);
void giveFriendPoint(Call& call, int64_t amount);
void giveItem(Call& call, int64_t itemId, int64_t num);
// How much more of it the player may hold; of a balance by its kind alone.
int64_t roomFor(const Call& call, item::Type kind, int64_t itemId = 0);

// Action and raid points grow by themselves; the record holds the moment when they are full.
int64_t actionPoints(const Call& call);
void payActionPoints(Call& call, int64_t amount);
void giveActionPoints(Call& call, int64_t amount); // what is too much is carried over
int64_t raidPoints(const Call& call);
void payRaidPoints(Call& call, int64_t amount);
void giveRaidPoints(Call& call, int64_t amount);
int64_t commandSpells(const Call& call);
void payCommandSpells(Call& call, int64_t amount);
// Who paid on a later day, before the clock was turned back, would wait for that day: all is full at once.
void mendPoints(Call& call);
}
